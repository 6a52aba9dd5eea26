import type { RouteTable } from "../common/utils/pages/history";
import { CcgActions } from "./actions/CcgActions";
import type { CcgPageState } from "./store";

const { FetchCcg, ShowDashboard } = CcgActions.Actions;

/** What an address that the user arrives at does; the first match wins. */
export const routes: RouteTable<CcgPageState> = {
  "^/$": (dispatch) => {
    dispatch(FetchCcg());
  },
  "^/dashboard": (dispatch) => {
    dispatch(ShowDashboard());
  },
};
