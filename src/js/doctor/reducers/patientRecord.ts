import type { MapOf } from "immutable";
import type { PdsPatient } from "../../common/records/PdsPatient";
import type { Id } from "../../common/records/UserRecord";
import {
  awaitCode,
  EMPTY_ENTRY,
  endWait,
  enterCode,
  enterNumber,
  type NumberEntry,
} from "../../common/reducers/numberEntry";
import { createReducer } from "../../common/utils/createReducer";
import { isSameNhsNumber } from "../../common/utils/isSameNhsNumber";
import { mapOf, type Persistent } from "../../common/utils/persistent";
import type { LiveCallActions } from "../actions/LiveCallActions";
import type { PatientRecordActions } from "../actions/PatientRecordActions";

export type PatientPhoneEdit = {
  patient: Persistent<PdsPatient>;
  originalPhoneNumber?: string;
  phoneNumber?: string;
  /** The number is to receive a case's report. */
  actionType?: "SEND_REPORT";
  consultationId?: Id;
};

export type PatientRecordState = {
  updatingPatientMobileNumber: MapOf<PatientPhoneEdit & NumberEntry> | null;
  /** The patient of the case being built, and the number that proved to be theirs. */
  patient?: MapOf<{ nhsNumber?: string; phoneNumber?: string | null }>;
};

export const INITIAL_PATIENT_RECORD_STATE = mapOf<PatientRecordState>({ updatingPatientMobileNumber: null });

type State = MapOf<PatientRecordState>;

const forgetPatient = (state: State): State => state.remove("patient");

function takePatient(state: State, nhsNumber: string): State {
  const isKnown = isSameNhsNumber(state.get("patient")?.get("nhsNumber"), nhsNumber);
  return isKnown ? state : state.set("patient", mapOf({ nhsNumber }));
}

/** The telephone number of a patient, proved by a code. */
export const patientRecord = createReducer(INITIAL_PATIENT_RECORD_STATE)
  .reactTo<typeof PatientRecordActions>({
    OpenPatientPhoneEditModal: (state, request) =>
      state.set(
        "updatingPatientMobileNumber",
        mapOf({ ...EMPTY_ENTRY, ...request, phoneNumber: request.phoneNumber ?? "" }),
      ),
    CancelPatientPhoneEditing: (state) => state.set("updatingPatientMobileNumber", null),
    UpdatePatientPhoneNumber: (state, number) => state.update("updatingPatientMobileNumber", enterNumber(number)),
    UpdatePatientPhoneVerificationCode: (state, code) => state.update("updatingPatientMobileNumber", enterCode(code)),
    RequestPatientPhoneVerification: (state, challenge) =>
      state.update("updatingPatientMobileNumber", awaitCode(challenge)),
    ClearPatientPhoneVerification: (state) => state.update("updatingPatientMobileNumber", endWait),
    UpdateTempPatientPhoneNumber: (state, phoneNumber) => state.setIn(["patient", "phoneNumber"], phoneNumber),
  })
  .reactTo<typeof LiveCallActions>({
    Opened: forgetPatient,
    GoFirstStep: forgetPatient,
    SwitchStep: (state, step) => (step === 1 ? forgetPatient(state) : state),
    RefreshedLiveCall: (state, { call }) => (call ? forgetPatient(state) : state),
    EditDraftConsultation: forgetPatient,
    EditQuestionConsultation: forgetPatient,

    EnteredNHSNumber: takePatient,
    EnteredStepNHSNumber: takePatient,
    TryAgain: takePatient,
    FetchedNHSNumberDetail: (state, { nhsNumber }) => takePatient(state, nhsNumber),
    ShowPatientCreationModal: (state, { nhsNumber }) => takePatient(state, nhsNumber),
    MakingBookingCall: (state, { nhsNumber }) => takePatient(state, nhsNumber),
  })
  .build();
