import type { List } from "immutable";
import type { StoreProps } from "../../common/immutable-store";
import type { PatientRecord } from "../../common/records/PatientRecord";
import type { PdsPatient } from "../../common/records/PdsPatient";
import type { TransportOptionGroup } from "../../common/records/TransportOption";
import type { Id } from "../../common/records/UserRecord";
import type { Dispatch } from "../../common/utils/buildActions";
import type { Persistent } from "../../common/utils/persistent";
import type { DoctorState } from "../store";

type TransportOptionsSelectorProps = {
  transportOptions?: List<Persistent<TransportOptionGroup>> | null;
  patient?: PatientRecord;
  /** Leave out the question whether the patient needs an ambulance. */
  hidePatient?: boolean;
  caseId?: Id;
  dispatch: Dispatch;
};

/** The place of the choice between the ways of bringing a patient to a clinic. */
export function TransportOptionsSelector(_props: TransportOptionsSelectorProps): null {
  return null;
}

type TransportOptionsTabProps = StoreProps<DoctorState> & {
  /** Who needs transport; without a patient the dialog is closed. */
  patient: PdsPatient | null;
  onChange: (patient: null) => void;
};

/** The place of the dialog that arranges transport outside a case. */
export function TransportOptionsTab(_props: TransportOptionsTabProps): null {
  return null;
}
