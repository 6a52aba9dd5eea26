/*
 * Binds the shared role handling to the practice: where its record lives, which list its people
 * are in, and how the record is fetched and taken in.
 */
import { rolesOf } from "../../../common/actions/people/roles";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import type { DeferredAction } from "../../../common/utils/store/buildActions";
import { ownPracticeAddress } from "../../utils/managedPractice";
import { PracticeActions } from ".";

const roles = rolesOf<PracticeRecord>({
  ownAddress: ownPracticeAddress,
  people: "doctors",
  // Wrapped in a function, so PracticeActions is read at the call and not while this module loads.
  fetch: (): DeferredAction<unknown> => PracticeActions.Actions.FetchPractice(),
  fetched: (practice): DeferredAction<unknown> => PracticeActions.Actions.FetchedPractice(practice),
});

/** What the practice's clinicians can be called as. */
export const roleHandlers = {
  AddPracticeRole: roles.add,
  RemovePracticeRole: roles.remove,
  UpdateDoctorRoles: roles.assign,
};
