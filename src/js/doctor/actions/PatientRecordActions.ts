import { buildActions, SimpleAction } from "../../common/utils/buildActions";
import type { PatientPhoneEdit } from "../reducers/patientRecord";

/** The telephone number of a patient, proved by a code that is sent to it. */
export const PatientRecordActions = buildActions({
  OpenPatientPhoneEditModal: SimpleAction<PatientPhoneEdit>(),
  CancelPatientPhoneEditing: SimpleAction(),
  UpdatePatientPhoneNumber: SimpleAction<string>(),
  UpdatePatientPhoneVerificationCode: SimpleAction<string>(),
  /** The server's challenge; none when the number was refused. */
  RequestPatientPhoneVerification: SimpleAction<string | undefined>(),
  ClearPatientPhoneVerification: SimpleAction(),
  /** The number that the case being built can count on. */
  UpdateTempPatientPhoneNumber: SimpleAction<string | null>(),
});
