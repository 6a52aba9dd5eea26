/*
 * Holds the telephone number of the patient whose case is being built, and the dialog in which
 * that number is typed and proved by a code. The dialog's actions change
 * updatingPatientMobileNumber, and the number is stored under patient by an action of its own. The
 * live call actions keep this in step with the wizard: those that name a patient go through
 * takePatient, and those that begin or reopen a case forget the former one. So a number doesn't
 * pass from one patient to the next.
 */
import type { MapOf } from "immutable";
import type { PdsPatient } from "../../common/records/patients/PdsPatient";
import type { Id } from "../../common/records/people/UserRecord";
import {
  awaitCode,
  EMPTY_ENTRY,
  endWait,
  enterCode,
  enterNumber,
  type NumberEntry,
} from "../../common/reducers/numberEntry";
import { isSameNhsNumber } from "../../common/utils/cases/isSameNhsNumber";
import { createReducer } from "../../common/utils/store/createReducer";
import { mapOf, type Persistent } from "../../common/utils/store/persistent";
import type { LiveCallActions } from "../actions/LiveCallActions";
import type { CreatedCase } from "../actions/LiveCallActions/creation";
import type { PatientRecordActions } from "../actions/PatientRecordActions";
import { numberIn } from "./livecall/newCall";

/**
 * What the dialog is opened with; NumberEntry adds the state of typing and proving the number.
 */
export type PatientPhoneEdit = {
  patient: Persistent<PdsPatient>;
  originalPhoneNumber?: string;
  phoneNumber?: string;
  /** The number is to receive a case's report. */
  actionType?: "SEND_REPORT";
  consultationId?: Id;
};

export type PatientRecordState = {
  /**
   * Null while no number is being edited.
   */
  updatingPatientMobileNumber: MapOf<PatientPhoneEdit & NumberEntry> | null;
  /** The patient of the case being built, and the number that proved to be theirs. */
  patient?: MapOf<{ nhsNumber?: string; phoneNumber?: string | null }>;
};

export const INITIAL_PATIENT_RECORD_STATE = mapOf<PatientRecordState>({ updatingPatientMobileNumber: null });

type State = MapOf<PatientRecordState>;

/** A number that is still being typed was theirs, too. */
const forgetPatient = (state: State): State => state.remove("patient").set("updatingPatientMobileNumber", null);

/**
 * No number forgets the patient. The same patient leaves the state untouched, so a proved number
 * and an open dialog survive when the number is merely told again. Another patient starts with
 * nhsNumber alone, without the former one's telephone number.
 */
function takePatient(state: State, nhsNumber: string | null): State {
  if (!nhsNumber) return forgetPatient(state);
  const isKnown = isSameNhsNumber(state.get("patient")?.get("nhsNumber"), nhsNumber);
  return isKnown ? state : forgetPatient(state).set("patient", mapOf({ nhsNumber }));
}

/**
 * Unlike takePatient, a created case that has no number says nothing about the patient, so what is
 * held stays.
 */
function takeCreated(state: State, created: CreatedCase): State {
  const nhsNumber = numberIn(created);
  return nhsNumber ? takePatient(state, nhsNumber) : state;
}

/** The telephone number of a patient, proved by a code. */
export const patientRecord = createReducer(INITIAL_PATIENT_RECORD_STATE)
  .reactTo<typeof PatientRecordActions>({
    // EMPTY_ENTRY comes first so that nothing typed for an earlier request remains, and the
    // request is laid over it. A missing phoneNumber becomes an empty text.
    OpenPatientPhoneEditModal: (state, request) =>
      state.set(
        "updatingPatientMobileNumber",
        mapOf({ ...EMPTY_ENTRY, ...request, phoneNumber: request.phoneNumber ?? "" }),
      ),
    CancelPatientPhoneEditing: (state) => state.set("updatingPatientMobileNumber", null),
    // enterNumber, like enterCode and awaitCode below, is given its value first and returns the
    // function that update applies to the entry.
    UpdatePatientPhoneNumber: (state, number) => state.update("updatingPatientMobileNumber", enterNumber(number)),
    UpdatePatientPhoneVerificationCode: (state, code) => state.update("updatingPatientMobileNumber", enterCode(code)),
    RequestPatientPhoneVerification: (state, challenge) =>
      state.update("updatingPatientMobileNumber", awaitCode(challenge)),
    ClearPatientPhoneVerification: (state) => state.update("updatingPatientMobileNumber", endWait),
    // Creates patient if there is none yet, and leaves the dialog as it is: closing that takes an
    // action of its own.
    UpdateTempPatientPhoneNumber: (state, phoneNumber) => state.setIn(["patient", "phoneNumber"], phoneNumber),
  })
  .reactOnlyTo<typeof LiveCallActions>("ReferrerLiveCall", {
    Opened: forgetPatient,
    GoFirstStep: forgetPatient,
    // Moving to a later step is still about the same patient; step 1 is where another may be
    // entered.
    SwitchStep: (state, step) => (step === 1 ? forgetPatient(state) : state),
    // A refresh that brings a call forgets the patient, and one without a call changes nothing.
    RefreshedLiveCall: (state, { call }) => (call ? forgetPatient(state) : state),
    EditDraftConsultation: forgetPatient,
    EditQuestionConsultation: forgetPatient,

    EnteredNHSNumber: takePatient,
    EnteredStepNHSNumber: takePatient,
    TryAgain: takePatient,
    // These answers carry more than the number, and just the number is taken from them.
    FetchedNHSNumberDetail: (state, { nhsNumber }) => takePatient(state, nhsNumber),
    ShowPatientCreationModal: (state, { nhsNumber }) => takePatient(state, nhsNumber),
    MakingBookingCall: (state, { nhsNumber }) => takePatient(state, nhsNumber),
    CreatedCall: takeCreated,
    CreatedCallBooking: takeCreated,
  })
  .build();
