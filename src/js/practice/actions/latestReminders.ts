/*
 * Works out both reminder settings to save for one person from three readings: what this page
 * shows, what the server holds by now, and what was chosen here. Where they clash, the choice made
 * here is taken.
 */
import type { Id } from "../../common/records/people/UserRecord";
import type { PracticeUserEntry } from "../../common/records/practices/PracticeRecord";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { mapOf, plain } from "../../common/utils/store/persistent";
import { withEdits } from "../../common/utils/store/withEdits";
import { addressIn, type InPractice, selectedPractice } from "../utils/managedPractice";
import { peopleOf } from "../utils/peopleOf";
import { latestPeople } from "./latestPeople";

/** Of what somebody is told. */
export type Reminders = { newUserAddedReminder: boolean; userLockedAddedReminder: boolean };

/** Both are saved together: the one that was not touched here stays as a colleague has left it. */
export async function latestReminders(
  context: Pick<HandlerContext, "currentState">,
  { id, practiceId }: InPractice & { id: Id },
  chosen: Partial<Reminders>,
): Promise<Reminders> {
  // Read before the await, so the comparison is with the record shown at the time of the call,
  // even if the page gets a newer one meanwhile.
  const practice = selectedPractice(context);
  const shown = practice && peopleOf(practice).find((person) => person.get("id") === id);
  const latest = (await latestPeople(addressIn({ practiceId }))).find((person) => person.id === id);
  const stored = remindersOf(plain<PracticeUserEntry>(shown));
  return withEdits(remindersOf(latest), stored, remindersOf(chosen), ({ own }) => own).toJSON();
}

/**
 * Missing flags read as false, so nobody found, or a person without these fields, gives false for
 * both.
 */
export const remindersOf = (person: Partial<Reminders> = {}) =>
  mapOf<Reminders>({
    newUserAddedReminder: Boolean(person.newUserAddedReminder),
    userLockedAddedReminder: Boolean(person.userLockedAddedReminder),
  });
