import { type CaseInHand, isSameCase } from "../../common/actions/caseInHand";
import type { PatientFolderRecord } from "../../common/records/files/PatientFolderRecord";
import type { PdsPatient } from "../../common/records/patients/PdsPatient";
import type { Id } from "../../common/records/people/UserRecord";
import { isSameId } from "../../common/reducers/caseRows";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../common/utils/store/persistent";
import type { DoctorState } from "../store";

type Context = Pick<HandlerContext, "currentState">;

/** `folder`: as it was when the work began. */
export type ReferrersCase = CaseInHand & { readonly patient?: PdsPatient; readonly folder?: PatientFolderRecord };

/** The active case; without one, the case being built. */
export function caseInHand({ currentState }: Context): ReferrersCase {
  const livecall = currentState<DoctorState>().get("livecall");
  const newCall = livecall.get("newCall");
  const call = livecall.get("call");
  const folder = plain<PatientFolderRecord>(call ? call.get("folder") : newCall.get("folder"));
  const patient: Persistent<PdsPatient> | null | undefined = call ? call.get("patient") : newCall.get("patient");
  // A case that was sent tells it in the patient's record.
  const dateOfBirth = patient?.get("dateOfBirth") ?? call?.getIn(["patient", "patientRecord", "dateOfBirth"]);
  const draftId = newCall.get("leavesQuestion") ? undefined : newCall.get("id");
  return {
    caseId: call?.get("id") ?? draftId ?? newCall.getIn(["pendingCall", "id"]) ?? undefined,
    folderId: folder?.id,
    nhsNumber: patient?.get("nhsNumber") ?? newCall.get("nhsNumber") ?? undefined,
    patient: patient ? { ...plain<PdsPatient>(patient), dateOfBirth } : undefined,
    folder,
  };
}

/** Whether the screen still has it. */
export function isInHand(context: Context, work: CaseInHand): boolean {
  return isSameCase(caseInHand(context), work);
}

/** The folder as it is by now; nothing once another case has taken the screen. */
export function folderInHand(context: Context, work: CaseInHand): PatientFolderRecord | undefined {
  const now = caseInHand(context);
  return isSameCase(now, work) ? now.folder : undefined;
}

/** The screen still has this call, and nobody talks again. */
export function isLeftOver({ currentState }: Context, id: Id): boolean {
  const call = currentState<DoctorState>().getIn(["livecall", "call"]);
  return isSameId(call?.get("id"), id) && call?.get("followupCallStatus") !== "CONNECTED";
}
