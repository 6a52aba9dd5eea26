import type { BookableSpecialist } from "../../src/js/common/records/SpecialistBooking";
import type { Person } from "./people";

/** The same hours on each day of a span. */
type RotaSlot = BookableSpecialist["availability"][number] & { specialist: Person };

/** When specialists can be booked. */
export class Rota {
  #slots: RotaSlot[] = [];

  add(slot: Omit<RotaSlot, "scheduledId">): void {
    this.#slots.push({ ...slot, scheduledId: this.#slots.length + 1 });
  }

  of({ id }: Person, from: string): RotaSlot[] {
    return this.#slots.filter(({ specialist, endDate }) => specialist.id === id && endDate >= from);
  }
}
