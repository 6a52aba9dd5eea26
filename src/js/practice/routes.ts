import type { RouteHandler, RouteTable } from "../common/utils/history";
import { PracticeActions } from "./actions/PracticeActions";
import type { PracticePageState } from "./store";

const { FetchPractice, ShowAdmin, ShowAnalytics, ShowApiKey, ShowDraftCases, ShowFiles, ShowHistoricalCases } =
  PracticeActions.Actions;
const { OpenCompletedReport, ShowInbox, ShowReferralFormsAdmin } = PracticeActions.Actions;

const to =
  (show: typeof ShowAdmin): RouteHandler<PracticePageState> =>
  (dispatch) => {
    dispatch(show());
  };

/** What an address that the user arrives at does; the first match wins. */
export const routes: RouteTable<PracticePageState> = {
  "^/$": (dispatch) => {
    dispatch(FetchPractice());
  },
  "^/reports/(.*)$": (dispatch, _state, [, caseId = ""]) => {
    dispatch(FetchPractice());
    dispatch(OpenCompletedReport(caseId));
  },
  "^/admin/forms": to(ShowReferralFormsAdmin),
  "^/admin": to(ShowAdmin),
  "^/analytics": to(ShowAnalytics),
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
