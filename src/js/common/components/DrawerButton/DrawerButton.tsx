import type { DoctorState } from "../../../doctor/store";
import type { StoreProps } from "../../immutable-store";
import type { PdsPatient } from "../../records/PdsPatient";

type DrawerButtonProps = StoreProps<DoctorState> & {
  /** Open from the start, and always. */
  autoShow?: boolean;
  fromDoctorPage?: boolean;
  dictationDisabled?: boolean;
  hasTransportOptions?: boolean;
  /** The patient who needs transport. */
  onTransportTabChanged: (patient: PdsPatient) => void;
};

/** The place of the round buttons that begin something about a patient without a case. */
export function DrawerButton(_props: DrawerButtonProps): null {
  return null;
}
