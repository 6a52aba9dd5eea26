/*
 * Turns the address in the page's hash into actions. specialistRoutes builds a table of patterns,
 * and the handler of the matching one dispatches with the parts that the pattern captured.
 * Handlers that need a module of their own show the view first, load the module, and go on only if
 * the user has not gone elsewhere meanwhile. The dashboard's routes share one refresher, which
 * keeps repeated visits from fetching again and again.
 */
import type { MapOf } from "immutable";
import { claimMainView } from "../common/actions/placeOnScreen";
import { UIActions } from "../common/actions/UIActions";
import { UserActions } from "../common/actions/UserActions";
import type { View } from "../common/reducers/ui";
import type { RouteHandler, RouteTable } from "../common/utils/pages/history";
import type { Dispatch } from "../common/utils/store/buildActions";
import { BootstrapActions } from "./actions/BootstrapActions";
import { LiveCallActions } from "./actions/LiveCallActions";
import { SpecialistDashboardActions } from "./actions/SpecialistDashboardActions";
import type { DashboardPlan } from "./actions/SpecialistDashboardActions/dashboardParts";
import { SpecialistScheduleActions } from "./actions/SpecialistScheduleActions";
import type { SpecialistState } from "./store";
import { firstInAWhile } from "./utils/firstInAWhile";
import { isIntermediate } from "./utils/isIntermediate";

type Route = RouteHandler<SpecialistState>;

/**
 * In milliseconds, counted from the last visit and not from the last fetch.
 */
const DASHBOARD_REST = 3000;

const DASHBOARD: DashboardPlan = { incompleteCases: {}, unclaimedCases: {}, additionInfo: {} };
/**
 * Leaves out additionInfo and the fetching of the service, which come with the catch-up instead.
 */
const CASES: DashboardPlan = { incompleteCases: { ifFetchService: false }, unclaimedCases: {} };

/**
 * Fetches the whole dashboard at once, and then not again before nobody has asked for three seconds. When the page
 * starts, the cases come first, and the rest with what the live channel has missed.
 */
function dashboardRefresher(): (dispatch: Dispatch, state: MapOf<SpecialistState>) => void {
  // Made once per refresher: inside the returned function it would be new at each visit, and each
  // visit would count as the first.
  const isFirst = firstInAWhile(DASHBOARD_REST);
  return (dispatch, state) => {
    // Asking also notes the time, so it has to happen on every visit. No key is given, so the
    // start page, reports and the rota share one pause.
    if (!isFirst()) return;
    // Where the service is intermediate everything is fetched at once, even if a catch-up is due.
    const restFollows = BootstrapActions.isCatchUpDue() && !isIntermediate(state.get("user"));
    dispatch(SpecialistDashboardActions.Actions.FetchSpecialistAllData(restFollows ? CASES : DASHBOARD));
  };
}

/** The answer tells whether the user is still on the way there. */
function show(dispatch: Dispatch, view: View): () => boolean {
  // Claimed before anything is awaited, so that the claims follow the order in which the user
  // arrived.
  const isLatest = claimMainView();
  dispatch(UIActions.Actions.SetCurrentView(view));
  return isLatest;
}

async function showCases(dispatch: Dispatch, period: string): Promise<void> {
  const isLatest = show(dispatch, "messagelist");
  const { MessageListActions } = await import("../doctor/actions/MessageListActions");
  // The import may take a while. If another view was claimed by then, the list is not fetched, as
  // its answer would belong to a page that the user has left.
  if (isLatest()) dispatch(MessageListActions.Actions.FetchMessages({ period, offset: 0 }));
}

async function showFiles(dispatch: Dispatch): Promise<void> {
  const isLatest = show(dispatch, "images");
  const { ImageActions } = await import("../common/actions/ImageActions");
  if (isLatest()) dispatch(ImageActions.Actions.ShowImages({}));
}

async function openReport(dispatch: Dispatch, caseId: string): Promise<void> {
  const { MessageListActions } = await import("../doctor/actions/MessageListActions");
  dispatch(MessageListActions.Actions.OpenReport(caseId));
}

/**
 * The address without a slash captures nothing and the one with a bare slash captures an empty
 * string; both become null, which the nullish operator would not do for the second.
 */
const openLiveCase: Route = (dispatch, _state, [, accessCode]) => {
  dispatch(LiveCallActions.Actions.Open(accessCode || null));
};

/** What an address that the user arrives at does; the first match wins. */
export function specialistRoutes(): RouteTable<SpecialistState> {
  const { FetchPatientVideoCall, ShowCorrespondence, ShowVirtualConsultations } = UserActions.Actions;
  const { FetchSchedules } = SpecialistScheduleActions.Actions;
  // Created with the table, so all its dashboard routes count the same visits.
  const refreshDashboard = dashboardRefresher();
  return {
    "^/$": (dispatch, state) => {
      refreshDashboard(dispatch, state);
      show(dispatch, "dashboard");
    },
    "^/reports/(.*)$": (dispatch, state, [, caseId = ""]) => {
      refreshDashboard(dispatch, state);
      openReport(dispatch, caseId);
    },
    "^/dashboard/rota$": (dispatch, state) => {
      show(dispatch, "dashboard");
      dispatch(SpecialistDashboardActions.Actions.OpenRotaPanel());
      refreshDashboard(dispatch, state);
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
      // Must stand before the general pattern below, which would also match and take
      // "day/2024-03-05" as the period. Without a date, "schedules/day" does fall through to it,
      // with weekOf null.
      dispatch(FetchSchedules({ period: "day", weekOf }));
    },
    "^/schedules/(.*)$": (dispatch, _state, [, period = ""]) => {
      // The word "any" in the address stands for the current week; other periods are passed on as
      // they are.
      dispatch(FetchSchedules({ period: period === "any" ? "thisweek" : period, weekOf: null }));
    },
    "^/live/(.*)$": openLiveCase,
    "^/live$": openLiveCase,
    "^/cases/([\\d]+)[/]?(.*)$": (dispatch, _state, [, id = "", code = ""]) => {
      // The slash and the code are optional: cases/123/abc gives id 123 and code abc, cases/123 an
      // empty code.
      dispatch(LiveCallActions.Actions.StartCompleteReport({ id, code }));
    },
    "^/tutorials$": (dispatch) => {
      show(dispatch, "learningZone");
    },
    "^/videoconsultation/([\\d]+)/([\\d]+)$": (dispatch, _state, [, patientRecordId = "", id = ""]) => {
      // The patient's record comes first in the address, then the call: 5/12 is call 12 of record
      // 5.
      dispatch(FetchPatientVideoCall({ patientRecordId, id }));
    },
  };
}
