import { UIActions } from "../../../common/actions/UIActions";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { PracticeActions } from "../../actions/PracticeActions";
import { getPermissionLevelArray, type PermissionLevel } from "../../utils/permissionLevels";
import type { PracticeUser } from "../../utils/userStatus";

const {
  AssociateDoctorWithPractice,
  UnlinkDoctorFromPractice,
  UpdatePracticeUserAdminRights,
  UpdatePracticeUserManageDraftCasesRights,
} = PracticeActions.Actions;

/**
 * Gives the level, or takes it. Of clinician and secretary nobody is both: the old one goes once the new one is there,
 * because without any level the person would be in no list.
 */
export async function changeLevel(
  dispatch: Dispatch,
  practiceId: Id,
  user: PracticeUser,
  level: PermissionLevel,
): Promise<void> {
  const levels = getPermissionLevelArray(user);
  const isGiven = !levels.includes(level);
  if (!isGiven && levels.length === 1) {
    dispatch(UIActions.Actions.ShowAlert("Please select at least one permission level."));
    return;
  }
  const id = user.get("id");
  const doctor = { practiceId, doctorId: id };
  const setSecretary = (manageDraftCases: boolean) =>
    dispatch(UpdatePracticeUserManageDraftCasesRights({ id, practiceId, manageDraftCases }));

  if (level === "Admin") await dispatch(UpdatePracticeUserAdminRights({ id, practiceId, access: isGiven }));
  else if (level === "Secretary") {
    const isSecretary = (await setSecretary(isGiven)) && isGiven;
    if (isSecretary) await dispatch(UnlinkDoctorFromPractice(doctor));
  } else if (isGiven) await dispatch(AssociateDoctorWithPractice({ ...doctor, doctorRole: true }));
  else await dispatch(UnlinkDoctorFromPractice(doctor));
}
