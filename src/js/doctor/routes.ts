/*
 * Maps the addresses of the referrer application to the actions that they set off. Each key is a
 * pattern, and its handler receives dispatch, the state and the match, whose first element is the
 * whole text and is skipped. Links from other programs come in several forms for one purpose, so
 * patientLinks builds those entries around a shared opening function. Links that ask something of
 * a patient first leave the current case and go on only if that succeeds. As the first match wins,
 * the order of the entries is part of their meaning.
 */
import { ImageActions } from "../common/actions/ImageActions";
import { UIActions } from "../common/actions/UIActions";
import { UserActions } from "../common/actions/UserActions";
import type { PatientLinkRequest } from "../common/actions/UserActions/patientOfLink";
import { addressRecorder, type RouteHandler, type RouteTable } from "../common/utils/pages/history";
import { path } from "../common/utils/server/path";
import type { Dispatch } from "../common/utils/store/buildActions";
import { html } from "../common/utils/texts/markup";
import { LiveCallActions } from "./actions/LiveCallActions";
import { MessageListActions } from "./actions/MessageListActions";
import { PatientListActions } from "./actions/PatientListActions";
import type { PatientLookUp } from "./actions/patientAnswer";
import type { DoctorState } from "./store";

const { Cancel, FetchNHSNumberDetailByWizard, Open, OpenUseKey, ShowDraftCase, StartCaseFor } = LiveCallActions.Actions;
const { FetchMessages, OpenReport } = MessageListActions.Actions;
const { FetchPatient, FetchPatients } = PatientListActions.Actions;
const { ShowImages, UpdateSearchFields } = ImageActions.Actions;
const {
  ArrangePatientFileUpload,
  ArrangePatientImageRequest,
  ArrangePatientVideoCall,
  ComposeLetter,
  FetchPatientVideoCall,
  ShowCorrespondence,
  ShowLearningZone,
  ShowVirtualConsultations,
} = UserActions.Actions;

const SMS_NOT_ENABLED = html`<div class="text-center">The SMS feature is not enabled in your account.<br>Please contact your system administrator.</div>`;

type Route = RouteHandler<DoctorState>;

const openHome: Route = (dispatch) => {
  dispatch(Open());
};
/** The referrer still confirms whom an assistant's case is about. */
const startAssistantCase = (dispatch: Dispatch, patient: PatientLookUp): void => {
  // Neither dispatch is awaited: the home page is opened first, and the look-up of the patient
  // begins straight after it.
  dispatch(Open());
  dispatch(FetchNHSNumberDetailByWizard(patient));
};
const startNewCase = (dispatch: Dispatch, patient: PatientLookUp): void => {
  // The outcome of Cancel is not awaited, so StartCaseFor is dispatched in any case. The links
  // built with arrange differ in this: they wait for the answer.
  dispatch(Cancel(true));
  dispatch(StartCaseFor(patient));
};
const leaveCase: Route = (dispatch) => {
  dispatch(Cancel());
};
/** The referrer may stay with the case that they are writing: the link's patient leaves the address before that. */
const leaveForPatient = (dispatch: Dispatch) => {
  // This comes before Cancel, so the address reads "/live" even when the referrer then declines to
  // leave.
  addressRecorder(dispatch)("/live");
  // Callers await this result and go on only when it is truthy.
  return dispatch(Cancel());
};
/**
 * Turns an action creator into the opening function that patientLinks expects. The parameter has
 * the type of the video call's creator, so the creators for images and uploads must accept the
 * same request.
 */
const arrange =
  (request: typeof ArrangePatientVideoCall) => async (dispatch: Dispatch, patient: PatientLinkRequest) => {
    if (await leaveForPatient(dispatch)) await dispatch(request({ ...patient, noConfirmation: true }));
  };

/** Other programs open the page for a patient by them. "/emis/" ends with that program's own number of the request. */
const patientLinks = (
  name: string,
  open: (dispatch: Dispatch, patient: PatientLookUp & PatientLinkRequest) => unknown,
): RouteTable<DoctorState> => ({
  // The default keeps nhsNumber a string for the type checker, as a match may lack a group.
  [`^/app/${name}/(.*)$`]: (dispatch, _state, [, nhsNumber = ""]) => open(dispatch, { nhsNumber }),
  [`^/systemone/${name}/(.*)$`]: (dispatch, _state, [, nhsNumber = ""]) =>
    open(dispatch, { nhsNumber, systemOneInitiatedCase: true }),
  // The first group is greedy, so the last slash divides the two: "/emis/newcase/9434765919/77"
  // gives the number 9434765919 and the request 77.
  [`^/emis/${name}/(.*)/(.*)$`]: (dispatch, _state, [, nhsNumber = "", emisInitiatedCase]) =>
    open(dispatch, { nhsNumber, emisInitiatedCase }),
});

/** What an address that the user arrives at does; the first match wins. */
export const routes: RouteTable<DoctorState> = {
  "^/$": openHome,
  "^/draftCase/(.*)$": (dispatch, _state, [, id = ""]) => {
    dispatch(ShowDraftCase(id));
  },
  "^/reports/(.*)$": (dispatch, _state, [, caseId = ""]) => {
    dispatch(Open());
    dispatch(OpenReport(caseId));
  },
  ...patientLinks("assistantCase", startAssistantCase),
  ...patientLinks("newcase", startNewCase),
  ...patientLinks("newvideo", arrange(ArrangePatientVideoCall)),
  ...patientLinks("newphoto", arrange(ArrangePatientImageRequest)),
  ...patientLinks("newupload", arrange(ArrangePatientFileUpload)),
  "^/app/newsms/(.*)$": async (dispatch, state, [, nhsNumber = ""]) => {
    // Leaving begins before the permission is looked at, so the address changes and Cancel is
    // dispatched even for a user who then only gets the alert.
    const leaving = leaveForPatient(dispatch);
    if (!state.getIn(["user", "canUseExperimentalFeatures"])) dispatch(UIActions.Actions.ShowAlert(SMS_NOT_ENABLED));
    else if (await leaving) {
      // Reached only when the user has the permission and leaving the case succeeded.
      dispatch(ComposeLetter({ text: "", correspondenceType: "SMS", nhsNumber, noConfirmation: true }));
    }
  },
  "^/consultations/(.*)$": (dispatch, _state, [, period = ""]) => {
    dispatch(FetchMessages({ period, offset: 0 }));
  },
  "^/patients$": (dispatch) => {
    dispatch(FetchPatients({ offset: 0 }));
  },
  "^/patients/(.*)$": (dispatch, _state, [, id = ""]) => {
    dispatch(FetchPatient({ id }));
  },
  "^/patientsReport/(.*)/(.*)$": (dispatch, _state, [, id = "", caseId = ""]) => {
    // The match arrives decoded, so path encodes the parts again: a slash within an id would
    // otherwise read as a further part of the address.
    dispatch(FetchPatient({ id, history: path`/patientsReport/${id}/${caseId}` }));
    dispatch(OpenReport(caseId));
  },
  "^/correspondence$": (dispatch) => {
    dispatch(ShowCorrespondence());
  },
  "^/virtualconsultations$": (dispatch) => {
    dispatch(ShowVirtualConsultations());
  },
  "^/cpds/(.*)$": openHome,
  "^/live$": openHome,
  "^/eers/(.*)$": (dispatch, _state, [, key = ""]) => {
    dispatch(OpenUseKey(key));
  },
  "^/cancel$": leaveCase,
  "^/learningzone/tutorial": (dispatch) => {
    // The pattern has no end mark, so longer addresses such as "/learningzone/tutorial/2" open the
    // same page.
    dispatch(ShowLearningZone("tutorial"));
  },
  "^/documents$": (dispatch) => {
    // The keyword is cleared in the search fields as well as in the search, so that the two agree.
    dispatch(UpdateSearchFields({ keyword: null }));
    dispatch(ShowImages({ keyword: null }));
  },
  "^/documents/(.*)/(.*)/(.*)$": (dispatch, _state, [, keyword = "", connection = "", patientNumber = ""]) => {
    // The last part counts only for EMIS. "/documents/9434765919/SystmOne/" therefore gives null
    // and not an empty string.
    const emisPatientNumber = connection === "EMIS" ? patientNumber : null;
    dispatch(ShowImages({ keyword, emisPatientNumber, embeddedConnection: connection, lockSearch: true }));
  },
  "^/documents/(.*)$": (dispatch, _state, [, keyword = ""]) => {
    // This pattern also matches addresses with further slashes, so it must stay below the one with
    // three parts. Above it, "9434765919/EMIS/8" would be taken as a single keyword.
    dispatch(ShowImages({ keyword, emisPatientNumber: null, embeddedConnection: null, lockSearch: true }));
  },
  "^/videoconsultation/([\\d]+)/([\\d]+)$": (dispatch, _state, [, patientRecordId = "", id = ""]) => {
    // Both parts must be digits; an address with anything else in them does not match this entry.
    dispatch(FetchPatientVideoCall({ patientRecordId, id }));
  },
};
