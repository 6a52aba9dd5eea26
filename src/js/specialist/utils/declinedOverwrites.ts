import type { NewSchedule } from "../../common/records/ScheduleEntry";
import { formEntries } from "../../common/utils/formEncode";

/** So long the server takes a time that it has refused, and that is sent again, for consent to overwrite others. */
const CONSENT = 60_000;

const declined = new Map<string, { message: string; at: number }>();

/** The same for a time from the form and one from a grid. */
const keyOf = (slot: NewSchedule): string => formEntries(slot).toSorted().join();

/** What the specialist was told when they last kept the others; nothing once the server would tell it again. */
export function declinedMessage(slot: NewSchedule): string | undefined {
  const last = declined.get(keyOf(slot));
  return last && Date.now() - last.at < CONSENT ? last.message : undefined;
}

export function noteDeclined(slot: NewSchedule, message: string): void {
  declined.set(keyOf(slot), { message, at: Date.now() });
}

export function forgetDeclined(slot: NewSchedule): void {
  declined.delete(keyOf(slot));
}
