import type { CaseType } from "../../../src/js/common/records/cases/CaseRecord";
import type { Case } from "../cases/Case";
import type { Patient } from "../patients/patients";
import type { Person } from "../people/people";
import type { Choice } from "../services/choice";

/** Times in milliseconds since 1970. */
type Times = { from: number; to: number };

/** A slot that a referrer booked with a specialist. */
export type Booking = Times & {
  id: number;
  specialist: Person;
  consultation: Case;
  isReminded?: boolean;
  /** Since when one of the two has left, or its specialist is away on that day. */
  awaySince?: number;
};

/** One for a Live Chat, whose case is still to be written. */
export type Reservation = Times & {
  id: number;
  made: number;
  specialist: Person;
  requester: Person;
  patient: Patient;
  choice: Choice;
};

const SOON = 15 * 60_000;
/** As long as the form of a case may take whose draft could not be saved. */
const HELD = 30 * 60_000;

/** It lapses: its case may never come. */
const isHeld = ({ made }: Reservation) => Date.now() < made + HELD;

/** Until a Live Chat is sent, its time is only taken: nobody else reads it, and nobody has to be ready for it. */
export const isSettled = ({ consultation: { type, stage } }: Pick<Booking, "consultation">) =>
  type !== "TEXT" || stage !== "draft";

export const isOver = ({ to }: Pick<Booking, "to">) => to < Date.now();

/** It is time to be ready for it. */
export const isDue = (booking: Booking) => booking.from - Date.now() < SOON && !isOver(booking);

export class Bookings {
  #bookings: Booking[] = [];
  #reservations: Reservation[] = [];
  #lastId = 0;

  add(booking: Omit<Booking, "id">): Booking {
    const added = { ...booking, id: this.#nextId() };
    this.#bookings.push(added);
    return added;
  }

  reserve(reservation: Omit<Reservation, "id" | "made">): Reservation {
    const added = { ...reservation, id: this.#nextId(), made: Date.now() };
    this.#reservations = [...this.#reservations.filter(isHeld), added];
    return added;
  }

  /** A written case that is begun takes the newest slot that was reserved for its patient and service. */
  takeReservation(consultation: Case): void {
    const { requester, patient, choice } = consultation;
    const taken = this.#reservations.findLast(
      (each) =>
        isHeld(each) &&
        each.requester.id === requester.id &&
        each.patient.nhsNumber === patient.nhsNumber &&
        each.choice.service.id === choice?.service.id,
    );
    if (!taken) return;
    this.#reservations = this.#reservations.filter((each) => each !== taken);
    const { id, from, to, specialist } = taken;
    this.#bookings.push({ id, from, to, specialist, consultation });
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

  of(consultation: Case): Booking | undefined {
    return this.#bookings.find((booking) => booking.consultation === consultation);
  }

  remove({ id }: Booking): void {
    this.#bookings = this.#bookings.filter((booking) => booking.id !== id);
  }

  /** When this specialist, or this referrer, is taken already. */
  timesOf({ id }: Person): (Times & { requester: Person })[] {
    const booked = this.#bookings.map(({ consultation, ...booking }) => ({
      ...booking,
      requester: consultation.requester,
    }));
    return [...booked, ...this.#reservations.filter(isHeld)].filter((each) =>
      [each.specialist.id, each.requester.id].includes(id),
    );
  }

  #nextId(): number {
    this.#lastId += 1;
    return this.#lastId;
  }
}

/** The specialist answers at another time than the written case's own service would. */
export const bookedType = (type: string): CaseType => (type === "CALL" || type === "VIDEO" ? type : "TEXT");
