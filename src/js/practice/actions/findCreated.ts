/*
 * Looks for a newly typed account among the practice's people, read afresh from the server, and
 * gives undefined unless somebody who is not removed matches both the e-mail and everything else
 * typed.
 */
import type { PracticeUserEntry } from "../../common/records/practices/PracticeRecord";
import { holdsTyped } from "../../common/utils/store/holdsTyped";
import { searchText } from "../../common/utils/texts/searchText";
import { levelFlags } from "../utils/permissionLevels";
import { latestPeople } from "./latestPeople";
import type { NewPracticeUser } from "./PracticeActions/newcomers";

type Typed = Omit<NewPracticeUser, "practiceId" | "invitationDate">;

/** Whoever belongs to the practice at this address with all that was typed for a new account. */
export async function findCreated(
  address: string,
  { email, levels, canCreateCase, ...texts }: Typed,
): Promise<PracticeUserEntry | undefined> {
  // The typed levels become the flags that a person's record holds. canCreateCase counts only
  // together with Secretary, so a leftover tick gives false.
  const typed = { ...texts, ...levelFlags(levels), canCreateDoctorCase: levels.includes("Secretary") && canCreateCase };
  return (await latestPeople(address)).find(
    (person) => !person.removed && searchText(person.email) === searchText(email) && holdsTyped(person, typed),
  );
}
