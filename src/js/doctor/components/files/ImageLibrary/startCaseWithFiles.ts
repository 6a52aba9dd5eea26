import type { List } from "immutable";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { claimWizard } from "../../../actions/caseInWizard";
import type { LibraryFile } from "./groupFiles";

/** The NHS number of the patient to whom all of the files belong. */
export function patientOfAll(files: List<LibraryFile>): string | undefined {
  const numbers = files.map((file) => file.getIn(["patient", "nhsNumber"])).toSet();
  return numbers.size === 1 ? numbers.first() : undefined;
}

/** A new case for the patient of these files, into whose folder they will be copied. */
export async function startCaseWithFiles(
  dispatch: Dispatch,
  files: List<LibraryFile>,
  areOwnFiles: boolean,
): Promise<void> {
  const nhsNumber = patientOfAll(files);
  if (!nhsNumber) return;
  // The other applications show files too, but have no new cases.
  const { LiveCallActions } = await import("../../../actions/LiveCallActions");
  const { Cancel, FetchNHSNumberDetail, MobileStartNewCase, VerifyGPPatientRecord } = LiveCallActions.Actions;

  if (!(await dispatch(Cancel()))) return;
  const isSameCase = claimWizard.join();
  dispatch(MobileStartNewCase({ ifMobile: false }));
  const filePatientRecordId = files.first()?.getIn(["patientRecord", "id"]);
  if (!areOwnFiles && filePatientRecordId !== undefined) {
    await dispatch(VerifyGPPatientRecord({ nhsNumber, filePatientRecordId }));
  }
  if (isSameCase()) await dispatch(FetchNHSNumberDetail({ nhsNumber, stagedFiles: files }));
}
