/*
 * Maps address patterns to the actions that open the matching view. Since the first match wins,
 * the analytics pattern with three parts has to stand before the one with a single part, whose
 * wildcard also matches slashes. Analytics addresses are handled in steps that wait for one
 * another, because tab and filter only apply once the view is open to the user. Most other
 * addresses just start one action.
 */
import type { RouteHandler, RouteTable } from "../common/utils/pages/history";
import type { Dispatch } from "../common/utils/store/buildActions";
import { ServiceActions } from "./actions/ServiceActions";
import type { ServicePageState } from "./store";
import { caseFilterFrom, SERVICE_TABS, tabFrom } from "./utils/analyticsAddress";

type Route = RouteHandler<ServicePageState>;

const { FetchService, ReadReport, ShowAnalytics, ShowConfigurationAdmin, ShowErs, ShowFiles, ShowOutcomes } =
  ServiceActions.Actions;
const { ShowReferralFormsAdmin, ShowRoster, ShowSharedInbox, ShowUserAdmin } = ServiceActions.Actions;
const { DeselectAnalyticsRole, SelectAnalyticsTab, UpdateAnalyticsFilter } = ServiceActions.Actions;

/**
 * The handler starts the action without returning its promise, so whoever calls it cannot wait for
 * the view.
 */
const to =
  (show: typeof ShowAnalytics): Route =>
  (dispatch) => {
    dispatch(show());
  };

/** Tells whether the user may see it. */
async function showAnalyticsTab(dispatch: Dispatch, tab: string): Promise<boolean> {
  // The answer is awaited first, so that no tab is selected in a view that did not open.
  const isOpen = await dispatch(ShowAnalytics());
  if (isOpen) await dispatch(SelectAnalyticsTab(tabFrom(tab, SERVICE_TABS)));
  return isOpen;
}

/** What an address that the user arrives at does; the first match wins. */
export const routes: RouteTable<ServicePageState> = {
  "^/$": (dispatch) => {
    dispatch(FetchService());
  },
  "^/reports/(.*)$": (dispatch, _state, [, caseId = ""]) => {
    // Neither action is awaited here, so the report is asked for without waiting for the service
    // to arrive.
    dispatch(FetchService());
    dispatch(ReadReport(caseId));
  },
  // Back from one of the tabs to where the figures were opened.
  "^/analytics$": (dispatch, state) =>
    state.get("ui").get("view") === "analytics" ? showAnalyticsTab(dispatch, "") : dispatch(ShowAnalytics()),
  "^/files": to(ShowFiles),
  "^/analytics/(.*)/(.*)/(.*)$": async (dispatch, _state, [, tab = "", caseType = "", type = ""]) => {
    // Without access the filter and the role stay as they were.
    if (!(await showAnalyticsTab(dispatch, tab))) return;
    // The offset goes back to 0, since a page reached under another filter may not exist under
    // this one. The role is deselected only after this has finished.
    await dispatch(UpdateAnalyticsFilter({ ...caseFilterFrom(caseType, type), offset: 0 }));
    await dispatch(DeselectAnalyticsRole());
  },
  "^/analytics/(.*)$": (dispatch, _state, [, tab = ""]) => showAnalyticsTab(dispatch, tab),
  "^/roster$": to(ShowRoster),
  "^/outcomes$": to(ShowOutcomes),
  "^/admin/users$": to(ShowUserAdmin),
  "^/admin/forms": to(ShowReferralFormsAdmin),
  "^/admin/configuration": to(ShowConfigurationAdmin),
  "^/ers$": to(ShowErs),
  "^/admin/inbox$": to(ShowSharedInbox),
};
