import { UIActions } from "../../../common/actions/UIActions";
import type { PatientRecord } from "../../../common/records/patients/PatientRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { centred } from "../../../common/utils/texts/markup";

const DECEASED = centred("The patient has been recorded as deceased.");

/** Hands the patient's number to the new case, in digits alone; for somebody who has died there is none. */
export function startCase(
  record: Persistent<PatientRecord>,
  dispatch: Dispatch,
  onCreateCase?: (nhsNumber: string) => void,
): void {
  if (record.get("dateOfDeath")) dispatch(UIActions.Actions.ShowAlert(DECEASED));
  else onCreateCase?.((record.get("nhsNumber") ?? "").replaceAll("-", ""));
}
