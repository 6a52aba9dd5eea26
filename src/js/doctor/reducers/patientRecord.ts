import type { MapOf } from "immutable";
import type { PdsPatient } from "../../common/records/PdsPatient";
import type { Id } from "../../common/records/UserRecord";
import { createReducer } from "../../common/utils/createReducer";
import { isSameNhsNumber } from "../../common/utils/isSameNhsNumber";
import { mapOf, type Persistent, patch } from "../../common/utils/persistent";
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

type Verification = {
  /** The server's challenge for the code that it sent. */
  verification: string | null;
  verificationCode: string;
  /** Until when the code is awaited, in milliseconds since the epoch. */
  verificationExpiry?: number | null;
};

export type PatientRecordState = {
  updatingPatientMobileNumber: MapOf<PatientPhoneEdit & Verification> | null;
  /** The patient of the case being built, and the number that proved to be theirs. */
  patient?: MapOf<{ nhsNumber?: string; phoneNumber?: string | null }>;
};

export const INITIAL_PATIENT_RECORD_STATE = mapOf<PatientRecordState>({ updatingPatientMobileNumber: null });

type State = MapOf<PatientRecordState>;

const CODE_LIFETIME = 120_000;

function edit(state: State, fields: Partial<PatientPhoneEdit & Verification>): State {
  return state.update("updatingPatientMobileNumber", (open) => open && patch(open, fields));
}

const forgetPatient = (state: State): State => state.remove("patient");

function takePatient(state: State, nhsNumber: string): State {
  const isKnown = isSameNhsNumber(state.get("patient")?.get("nhsNumber"), nhsNumber);
  return isKnown ? state : state.set("patient", mapOf({ nhsNumber }));
}

/** The telephone number of a patient, proved by a code. */
export const patientRecord = createReducer(INITIAL_PATIENT_RECORD_STATE)
  .reactTo<typeof PatientRecordActions>({
    OpenPatientPhoneEditModal: (state, { patient, originalPhoneNumber, phoneNumber, actionType, consultationId }) =>
      state.set(
        "updatingPatientMobileNumber",
        mapOf({
          patient,
          originalPhoneNumber,
          phoneNumber,
          actionType,
          consultationId,
          verification: null,
          verificationCode: "",
        }),
      ),
    CancelPatientPhoneEditing: (state) => state.set("updatingPatientMobileNumber", null),
    UpdatePatientPhoneNumber: (state, phoneNumber) =>
      edit(state, { phoneNumber, verification: null, verificationCode: "", verificationExpiry: null }),
    UpdatePatientPhoneVerificationCode: (state, verificationCode) => edit(state, { verificationCode }),
    RequestPatientPhoneVerification: (state, challenge) =>
      edit(state, {
        verification: challenge ?? null,
        verificationExpiry: challenge ? Date.now() + CODE_LIFETIME : null,
      }),
    ClearPatientPhoneVerification: (state) => edit(state, { verificationExpiry: null }),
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
