/*
 * Ties the addresses of the practice page to the actions that show their screens. Patterns are
 * tried in order, so a narrower one has to stand before a wider one: "^/admin" has no end mark and
 * would also take "/admin/forms". Groups in a pattern reach the handler as the case or tab to
 * open.
 */
import type { RouteHandler, RouteTable } from "../common/utils/pages/history";
import type { Dispatch } from "../common/utils/store/buildActions";
import { PRACTICE_TABS, tabFrom } from "../service/utils/analyticsAddress";
import { PracticeActions } from "./actions/PracticeActions";
import type { PracticePageState } from "./store";

const { FetchPractice, ShowAdmin, ShowAnalytics, ShowApiKey, ShowDraftCases, ShowFiles, ShowHistoricalCases } =
  PracticeActions.Actions;
const { OpenCompletedReport, SelectPracticeAnalyticsTab, ShowInbox, ShowReferralFormsAdmin } = PracticeActions.Actions;

/**
 * Makes a handler of an action that needs nothing from the address; its result is not handed on.
 */
const to =
  (show: typeof ShowAdmin): RouteHandler<PracticePageState> =>
  (dispatch) => {
    dispatch(show());
  };

/**
 * The tab is chosen only after the analytics have reported that they are open; otherwise the
 * second action is never dispatched.
 */
async function showAnalyticsTab(dispatch: Dispatch, tab: string): Promise<void> {
  const isOpen = await dispatch(ShowAnalytics());
  if (isOpen) await dispatch(SelectPracticeAnalyticsTab(tabFrom(tab, PRACTICE_TABS)));
}

/** What an address that the user arrives at does; the first match wins. */
export const routes: RouteTable<PracticePageState> = {
  "^/$": (dispatch) => {
    dispatch(FetchPractice());
  },
  "^/reports/(.*)$": (dispatch, _state, [, caseId = ""]) => {
    dispatch(FetchPractice());
    // Dispatched at once, without waiting for the practice to arrive.
    dispatch(OpenCompletedReport(caseId));
  },
  "^/admin/forms": to(ShowReferralFormsAdmin),
  "^/admin": to(ShowAdmin),
  "^/analytics/(.*)$": (dispatch, _state, [, tab = ""]) => showAnalyticsTab(dispatch, tab),
  // Back from one of the tabs to where the figures were opened.
  "^/analytics$": (dispatch, state) =>
    state.get("ui").get("view") === "analytics" ? showAnalyticsTab(dispatch, "") : dispatch(ShowAnalytics()),
  "^/draftCases/(.*)$": (dispatch, _state, [, caseId = ""]) => {
    dispatch(ShowDraftCases(caseId));
  },
  "^/draftCases$": (dispatch) => {
    dispatch(ShowDraftCases());
  },
  "^/historicalCases$": to(ShowHistoricalCases),
  "^/inbox$": to(ShowInbox),
  "^/files$": to(ShowFiles),
  "^/apiKey$": to(ShowApiKey),
};
