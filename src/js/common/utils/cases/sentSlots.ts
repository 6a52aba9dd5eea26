import type { NewSchedule } from "../../records/services/ScheduleEntry";
import { formEntries } from "../server/formEncode";

/** So long the server takes a time that it has refused, and that is sent again, for consent to overwrite others. */
const CONSENT = 60_000;

/** While the server's answer is not known, or names times that have changed since. */
const POSSIBLE_CLASH = "This time may lie over others.";

const STORED_AS = "sentSlots";

type Notes = Record<string, { message: string; at: number }>;

const keyOf = (slot: NewSchedule): string => formEntries(slot).sort().join();

function notes(): Notes {
  const all: Notes = JSON.parse(sessionStorage.getItem(STORED_AS) ?? "{}");
  return Object.fromEntries(Object.entries(all).filter(([, { at }]) => Date.now() - at < CONSENT));
}

/** A reload of the page must not turn the next request into consent. */
function keep(changed: Notes): void {
  sessionStorage.setItem(STORED_AS, JSON.stringify(changed));
}

/** What to ask about before this slot is sent again; nothing once the server would tell it anew. */
export function clashOf(slot: NewSchedule): string | undefined {
  return notes()[keyOf(slot)]?.message;
}

export function noteSent(slot: NewSchedule, message = POSSIBLE_CLASH): void {
  keep({ ...notes(), [keyOf(slot)]: { message, at: Date.now() } });
}

export function forgetSent(slot: NewSchedule): void {
  const { [keyOf(slot)]: _, ...others } = notes();
  keep(others);
}

/** The rota has changed: the times that the server named may be gone. */
export function outdateClashes(): void {
  keep(Object.fromEntries(Object.entries(notes()).map(([key, { at }]) => [key, { message: POSSIBLE_CLASH, at }])));
}
