import { List } from "immutable";
import type { PracticeRecord, PracticeUserEntry } from "../../common/records/PracticeRecord";
import type { Id } from "../../common/records/UserRecord";
import type { Persistent } from "../../common/utils/persistent";

type Person = Persistent<PracticeUserEntry>;

/** A practice's clinicians, then its other people, everybody once. Who has left as a clinician may still be among the others. */
export function peopleOf(practice: Persistent<PracticeRecord>): List<Person> {
  const admins = practice.get("admins") ?? List<Person>();
  const known = new Set<Id>();
  return (practice.get("doctors") ?? List<Person>())
    .concat(admins)
    .filter((person) => !known.has(person.get("id")) && known.add(person.get("id")))
    .map((person) => (person.get("removed") && admins.find((one) => one.get("id") === person.get("id"))) || person);
}
