import { claimMainView } from "../common/actions/placeOnScreen";
import { UIActions } from "../common/actions/UIActions";
import { UserActions } from "../common/actions/UserActions";
import type { View } from "../common/reducers/ui";
import type { Dispatch } from "../common/utils/buildActions";
import type { RouteHandler, RouteTable } from "../common/utils/history";
import { LiveCallActions } from "./actions/LiveCallActions";
import { SpecialistDashboardActions } from "./actions/SpecialistDashboardActions";
import { SpecialistScheduleActions } from "./actions/SpecialistScheduleActions";
import type { SpecialistState } from "./store";
import { firstInAWhile } from "./utils/firstInAWhile";

type Route = RouteHandler<SpecialistState>;

const DASHBOARD_REST = 3000;

/** Fetches the whole dashboard at once, and then not again before nobody has asked for three seconds. */
function dashboardRefresher(): (dispatch: Dispatch) => void {
  const isFirst = firstInAWhile(DASHBOARD_REST);
  return (dispatch) => {
    if (!isFirst()) return;
    const { FetchSpecialistAllData } = SpecialistDashboardActions.Actions;
    dispatch(FetchSpecialistAllData({ incompleteCases: {}, unclaimedCases: {}, additionInfo: {} }));
  };
}

/** The answer tells whether the user is still on the way there. */
function show(dispatch: Dispatch, view: View): () => boolean {
  const isLatest = claimMainView();
  dispatch(UIActions.Actions.SetCurrentView(view));
  return isLatest;
}

async function showCases(dispatch: Dispatch, period: string): Promise<void> {
  const isLatest = show(dispatch, "messagelist");
  const { MessageListActions } = await import("../doctor/actions/MessageListActions");
  if (isLatest()) dispatch(MessageListActions.Actions.FetchMessages({ period, offset: 0 }));
}

async function showFiles(dispatch: Dispatch): Promise<void> {
  const isLatest = show(dispatch, "images");
  const { ImageActions } = await import("../doctor/actions/ImageActions");
  if (isLatest()) dispatch(ImageActions.Actions.ShowImages({}));
}

async function openReport(dispatch: Dispatch, caseId: string): Promise<void> {
  const { MessageListActions } = await import("../doctor/actions/MessageListActions");
  dispatch(MessageListActions.Actions.OpenReport(caseId));
}

const openLiveCase: Route = (dispatch, _state, [, accessCode]) => {
  dispatch(LiveCallActions.Actions.Open(accessCode || null));
};

/** What an address that the user arrives at does; the first match wins. */
export function specialistRoutes(): RouteTable<SpecialistState> {
  const { FetchPatientVideoCall, ShowCorrespondence, ShowVirtualConsultations } = UserActions.Actions;
  const { FetchSchedules } = SpecialistScheduleActions.Actions;
  const refreshDashboard = dashboardRefresher();
  return {
    "^/$": (dispatch) => {
      refreshDashboard(dispatch);
      show(dispatch, "dashboard");
    },
    "^/reports/(.*)$": (dispatch, _state, [, caseId = ""]) => {
      refreshDashboard(dispatch);
      openReport(dispatch, caseId);
    },
    "^/dashboard/rota$": (dispatch) => {
      show(dispatch, "dashboard");
      dispatch(SpecialistDashboardActions.Actions.OpenRotaPanel());
      refreshDashboard(dispatch);
    },
    "^/documents": showFiles,
    "^/correspondence": (dispatch) => {
      dispatch(ShowCorrespondence());
    },
    "^/virtualconsultations": (dispatch) => {
      dispatch(ShowVirtualConsultations());
    },
    "^/unclaimed$": (dispatch) => showCases(dispatch, "unclaimed"),
    "^/consultations/(.*)$": (dispatch, _state, [, period = ""]) => showCases(dispatch, period),
    "^/schedules/day/(.*)$": (dispatch, _state, [, weekOf = ""]) => {
      dispatch(FetchSchedules({ period: "day", weekOf }));
    },
    "^/schedules/(.*)$": (dispatch, _state, [, period = ""]) => {
      dispatch(FetchSchedules({ period: period === "any" ? "thisweek" : period, weekOf: null }));
    },
    "^/live/(.*)$": openLiveCase,
    "^/live$": openLiveCase,
    "^/cases/([\\d]+)[/]?(.*)$": (dispatch, _state, [, id = "", code = ""]) => {
      dispatch(LiveCallActions.Actions.StartCompleteReport({ id, code }));
    },
    "^/tutorials$": (dispatch) => {
      show(dispatch, "learningZone");
    },
    "^/videoconsultation/([\\d]+)/([\\d]+)$": (dispatch, _state, [, patientRecordId = "", id = ""]) => {
      dispatch(FetchPatientVideoCall({ patientRecordId, id }));
    },
  };
}
