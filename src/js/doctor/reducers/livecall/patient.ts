import type { NewCall } from "../../../common/records/cases/NewCall";
import { patch, persist } from "../../../common/utils/store/persistent";
import { INITIAL_ASSISTANT_SEARCH_STATE, type LiveCallSlice } from "./LiveCallState";
import { build, type LiveCallReactions, takePatient } from "./newCall";

const enterNumber = (state: LiveCallSlice, nhsNumber: string, except?: (keyof NewCall)[]): LiveCallSlice =>
  build(takePatient(state.set("startedFor", nhsNumber), nhsNumber, except), {
    showPatientCreationModal: false,
    showPatientSearchModal: false,
  });

/** Its first step asks about the patient, whom a link may have brought to a phone's home screen. */
const inWizard = (state: LiveCallSlice): LiveCallSlice => state.set("mobileHome", false);

/** Whom the case is about, and for which clinician an assistant writes it. */
export const patientReactions: LiveCallReactions = {
  FetchedRecentlyPatients: (state, { patients, count, max }) =>
    state.set("recentlyPatients", persist({ patients, count, max })),

  EnteredNHSNumber: (state, nhsNumber) => {
    // A record that was made by hand is that of the referral's patient, and brings a number of its own.
    const isJustCreated = state.getIn(["newCall", "showPatientCreationModal"]);
    const entered = enterNumber(state, nhsNumber, isJustCreated ? ["thirdFormData", "referralId"] : []);
    // The same number comes again when its services could not be had.
    return build(entered, { beganWithPatient: entered.getIn(["newCall", "beganWithPatient"]) ?? !isJustCreated });
  },
  EnteredStepNHSNumber: (state, nhsNumber) => build(enterNumber(state, nhsNumber), { beganWithPatient: false }),
  FetchedNHSNumberDetail: (state, patient) =>
    build(inWizard(takePatient(state, patient.nhsNumber)), { showPatientDetailConfirmationModal: patient }),
  ShowPatientCreationModal: (state, request) =>
    build(inWizard(takePatient(state, request.nhsNumber)), {
      showNhsNumberConfirmationModal: false,
      showPatientCreationModal: request,
      showPatientSearchModal: null,
    }),
  TogglePatientConsent: (state, { show, viewMode }) =>
    build(state, { showPatientConsent: show, patientConsentViewMode: show && viewMode }),
  AcceptPatientConsent: (state) => build(state, { acceptedPatientConsent: true }),

  StageFiles: (state, files) => state.set("stagedFiles", files),
  StageEmisCase: (state, patientNumber) => state.set("emisInitiatedCase", patientNumber ?? false),
  StageSystemOneCase: (state, isInitiated) => state.set("systemOneInitiatedCase", isInitiated ?? false),
  FetchedFormData: (state, { formData, referralId }) => build(state, { thirdFormData: formData, referralId }),

  SearchForDoctors: (state, { keyword }) =>
    state.update("assistantSearching", (search) => patch(search, { keyword, loading: true })),
  SearchedDoctors: (state, { items }) =>
    state.update("assistantSearching", (search) => patch(search, { results: persist(items), loading: false })),
  ResetSearchResult: (state) => state.set("assistantSearching", INITIAL_ASSISTANT_SEARCH_STATE),
  SelectDoctorToAssistant: (state, clinician) =>
    state.update("assistantSearching", (search) => patch(search, { selected: persist(clinician) })),
  ToggleRecheckAssistantModal: (state, isShown) => build(state, { showAssistantRecheckModal: isShown }),
};
