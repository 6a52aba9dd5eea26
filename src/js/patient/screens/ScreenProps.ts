import type { StoreProps } from "../../common/immutable-store";
import type { PatientPageState } from "../reducers/PatientState";

/** What every screen of the patient's page is given. */
export type ScreenProps = StoreProps<Pick<PatientPageState, "patient">>;
