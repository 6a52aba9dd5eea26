import type { PatientFolderRecord } from "../../../common/records/PatientFolderRecord";
import type { Id } from "../../../common/records/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { isMinor } from "../../../common/utils/patientDates";
import { plain } from "../../../common/utils/persistent";
import type { DoctorState } from "../../store";

type LiveCall = DoctorState["livecall"];

/** Whose files they are, and where they go. Taken once, when an action begins: another case may be shown at its end. */
export type TargetFolder = {
  nhsNumber?: string;
  folderId?: Id;
  caseId?: Id;
  /** What the screen held at the time. */
  held?: PatientFolderRecord;
  isMinor: boolean;
};

/** The active case; without one, the case being built. */
export function targetFolder(livecall: LiveCall): TargetFolder {
  const newCall = livecall.get("newCall");
  const call = livecall.get("call");
  const folder = call ? call.get("folder") : newCall.get("folder");
  const ofPatient = call ? call.getIn(["patient", "nhsNumber"]) : newCall.getIn(["patient", "nhsNumber"]);
  return {
    nhsNumber: ofPatient ?? newCall.get("nhsNumber") ?? undefined,
    folderId: folder?.get("id"),
    caseId: caseIdOf(livecall),
    held: plain<PatientFolderRecord>(folder),
    isMinor: isMinor(newCall.getIn(["patient", "dateOfBirth"])),
  };
}

export function caseIdOf(livecall: LiveCall): Id | undefined {
  const newCall = livecall.get("newCall");
  return livecall.getIn(["call", "id"]) ?? newCall.get("id") ?? newCall.getIn(["pendingCall", "id"]) ?? undefined;
}

/** Whether the screen still shows this folder. */
export function isShown({ folderId, caseId }: TargetFolder, livecall: LiveCall): boolean {
  const now = targetFolder(livecall);
  return isSameId(now.folderId, folderId) && isSameId(now.caseId, caseId);
}
