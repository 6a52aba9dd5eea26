import dayjs from "dayjs";
import { ISO_DATE } from "../../../src/js/common/utils/times/dates";
import type { Person } from "../people/people";

/** A time on duty, within one day. */
export type RotaSlot = {
  readonly id: number;
  readonly specialist: Person;
  /** "YYYY-MM-DD". */
  readonly date: string;
  dailyMinutesFrom: number;
  dailyMinutesTo: number;
  /** Without it, the time is for all services of the specialist. */
  serviceId?: number;
  /** What a series has in common. */
  scheduledId?: number;
};

export type NewSlot = Omit<RotaSlot, "id" | "scheduledId">;

export const MIDNIGHT = 24 * 60;

export const timeOn = (date: string, minute: number): number => dayjs(date, ISO_DATE, true).minute(minute).valueOf();

/** By the clock, also on the days on which it changes. */
export const minuteAt = (moment: number): number => dayjs(moment).hour() * 60 + dayjs(moment).minute();

/** When specialists are on call, and can be booked. */
export class Rota {
  /** What people were last told would lie over other times, by their ids. */
  readonly refused = new Map<Person["id"], { wish: string; at: number }>();
  #slots: RotaSlot[] = [];
  #lastId = 0;

  add(slot: NewSlot): void {
    this.#slots.push({ ...slot, id: this.#nextId() });
  }

  /** They can be removed together. */
  addSeries(slots: NewSlot[]): void {
    const scheduledId = this.#nextId();
    for (const slot of slots) this.#slots.push({ ...slot, id: this.#nextId(), scheduledId });
  }

  /** From that day on. */
  of({ id }: Person, from: string, serviceId?: number): RotaSlot[] {
    return this.#slots.filter(
      (slot) => slot.specialist.id === id && slot.date >= from && isForService(slot, serviceId),
    );
  }

  withId(id: number): RotaSlot | undefined {
    return this.#slots.find((slot) => slot.id === id);
  }

  remove(slots: RotaSlot[]): void {
    this.#slots = this.#slots.filter((slot) => !slots.includes(slot));
  }

  seriesOf(slot: RotaSlot): RotaSlot[] {
    const { scheduledId } = slot;
    return scheduledId === undefined ? [slot] : this.#slots.filter((other) => other.scheduledId === scheduledId);
  }

  /** What the new time would lie over. */
  clashesWith(slot: NewSlot): RotaSlot[] {
    return this.of(slot.specialist, slot.date, slot.serviceId).filter(
      (other) =>
        other.date === slot.date &&
        other.dailyMinutesFrom < slot.dailyMinutesTo &&
        other.dailyMinutesTo > slot.dailyMinutesFrom,
    );
  }

  /** When the time on call ends that holds this moment; slots that follow one another are one time. */
  endOf(person: Person, moment: number, serviceId?: number): number | undefined {
    const [date, minute] = [dayjs(moment).format(ISO_DATE), minuteAt(moment)];
    const ends = this.of(person, date, serviceId)
      .filter((slot) => slot.date === date && slot.dailyMinutesFrom <= minute)
      .map(lastMinute)
      .filter((end) => end > minute);
    if (ends.length === 0) return undefined;
    const end = timeOn(date, Math.max(...ends));
    return this.endOf(person, end, serviceId) ?? end;
  }

  #nextId(): number {
    this.#lastId += 1;
    return this.#lastId;
  }
}

const isForService = (slot: RotaSlot, serviceId?: number) =>
  serviceId === undefined || slot.serviceId === undefined || slot.serviceId === serviceId;

/** The last minute that can be chosen stands for the end of the day. */
export const lastMinute = ({ dailyMinutesTo }: RotaSlot) =>
  dailyMinutesTo === MIDNIGHT - 1 ? MIDNIGHT : dailyMinutesTo;
