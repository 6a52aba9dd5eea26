import type { Case } from "./Case";
import type { Person } from "./people";

/** A slot that a referrer booked with a specialist; times in milliseconds since 1970. */
export type Booking = { id: number; from: number; to: number; specialist: Person; consultation: Case };

const SOON = 15 * 60_000;

export const isOver = ({ to }: Booking) => to < Date.now();

/** It is time to be ready for it. */
export const isDue = (booking: Booking) => booking.from - Date.now() < SOON && !isOver(booking);

export class Bookings {
  #bookings: Booking[] = [];
  #lastId = 0;

  add(booking: Omit<Booking, "id">): void {
    this.#lastId += 1;
    this.#bookings.push({ ...booking, id: this.#lastId });
  }

  /** Those to come in their order, then those that are over, the latest first. */
  list(): Booking[] {
    return this.#bookings.toSorted((a, b) => {
      if (isOver(a) !== isOver(b)) return isOver(a) ? 1 : -1;
      return isOver(a) ? b.from - a.from : a.from - b.from;
    });
  }

  withId(id: number): Booking | undefined {
    return this.#bookings.find((booking) => booking.id === id);
  }

  remove({ id }: Booking): void {
    this.#bookings = this.#bookings.filter((booking) => booking.id !== id);
  }
}
