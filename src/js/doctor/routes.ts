import { UIActions } from "../common/actions/UIActions";
import { UserActions } from "../common/actions/UserActions";
import type { RouteHandler, RouteTable } from "../common/utils/history";
import { html } from "../common/utils/markup";
import { path } from "../common/utils/path";
import { ImageActions } from "./actions/ImageActions";
import { LiveCallActions } from "./actions/LiveCallActions";
import { MessageListActions } from "./actions/MessageListActions";
import { PatientListActions } from "./actions/PatientListActions";
import type { DoctorState } from "./store";

const { Cancel, Open, SimpleCancel } = LiveCallActions.Actions;
const { FetchMessages, OpenReport } = MessageListActions.Actions;
const { FetchPatient, FetchPatients } = PatientListActions.Actions;
const { ShowImages, UpdateSearchFields } = ImageActions.Actions;
const { ShowCorrespondence, ShowLearningZone, ShowVirtualConsultations } = UserActions.Actions;

const SMS_NOT_ENABLED = html`<div class="text-center">The SMS feature is not enabled in your account.<br>Please contact your system administrator.</div>`;

type Route = RouteHandler<DoctorState>;

const openHome: Route = (dispatch) => {
  dispatch(Open());
};
const startNewCase: Route = (dispatch) => {
  dispatch(SimpleCancel());
};
const leaveCase: Route = (dispatch) => {
  dispatch(Cancel());
};

/**
 * What an address that the user arrives at does; the first match wins. The families "/app/", "/emis/" and
 * "/systemone/" are links with which other programs open the page for a patient: each opens its view, and the view
 * takes the NHS number once it exists. "/emis/" ends with that program's own number of the request.
 */
export const routes: RouteTable<DoctorState> = {
  "^/$": openHome,
  "^/draftCase/(.*)$": openHome,
  "^/reports/(.*)$": (dispatch, _state, [, caseId = ""]) => {
    dispatch(Open());
    dispatch(OpenReport(caseId));
  },
  "^/(app|systemone)/assistantCase/(.*)$": openHome,
  "^/emis/assistantCase/(.*)/(.*)$": openHome,
  "^/(app|systemone)/newcase/(.*)$": startNewCase,
  "^/emis/newcase/(.*)/(.*)$": startNewCase,
  "^/(app|systemone)/(newvideo|newphoto|newupload)/(.*)$": leaveCase,
  "^/emis/(newvideo|newphoto|newupload)/(.*)/(.*)$": leaveCase,
  "^/app/newsms/(.*)$": (dispatch, state) => {
    dispatch(Cancel());
    if (!state.getIn(["user", "canUseExperimentalFeatures"])) dispatch(UIActions.Actions.ShowAlert(SMS_NOT_ENABLED));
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
    dispatch(FetchPatient({ id, history: path`/patientsReport/${id}/${caseId}` }));
    dispatch(OpenReport(caseId));
  },
  "^/correspondence$": (dispatch) => {
    dispatch(ShowCorrespondence());
  },
  "^/virtualconsultations$": (dispatch) => {
    dispatch(ShowVirtualConsultations());
  },
  "^/live$": openHome,
  "^/eers/(.*)$": openHome,
  "^/cancel$": leaveCase,
  "^/learningzone/tutorial": (dispatch) => {
    dispatch(ShowLearningZone("tutorial"));
  },
  "^/documents$": (dispatch) => {
    dispatch(UpdateSearchFields({ keyword: null }));
    dispatch(ShowImages({ keyword: null }));
  },
  "^/documents/(.*)/(.*)/(.*)$": (dispatch, _state, [, keyword = "", connection = "", patientNumber = ""]) => {
    const emisPatientNumber = connection === "EMIS" ? patientNumber : null;
    dispatch(ShowImages({ keyword, emisPatientNumber, embeddedConnection: connection, lockSearch: true }));
  },
  "^/documents/(.*)$": (dispatch, _state, [, keyword = ""]) => {
    dispatch(ShowImages({ keyword, emisPatientNumber: null, embeddedConnection: null, lockSearch: true }));
  },
};
