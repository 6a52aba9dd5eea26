import { List } from "immutable";
import type { Id } from "../../common/records/people/UserRecord";
import type { PracticeRecord } from "../../common/records/practices/PracticeRecord";
import type { Persistent } from "../../common/utils/store/persistent";
import type { PracticeUser } from "./userStatus";

/** A practice's clinicians, then its other people, everybody once. Who has left as a clinician may still be among the others. */
export function peopleOf(practice: Persistent<PracticeRecord>): List<PracticeUser> {
  const admins = practice.get("admins") ?? List<PracticeUser>();
  const known = new Set<Id>();
  return (practice.get("doctors") ?? List<PracticeUser>())
    .concat(admins)
    .filter((person) => !known.has(person.get("id")) && known.add(person.get("id")))
    .map((person) => (person.get("removed") && admins.find((one) => one.get("id") === person.get("id"))) || person);
}
