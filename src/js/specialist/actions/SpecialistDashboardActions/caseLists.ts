import { quietly } from "../../../common/actions/attempt";
import { latestAnswer } from "../../../common/actions/latestAnswer";
import { UIActions } from "../../../common/actions/UIActions";
import { whileBusy } from "../../../common/actions/whileBusy";
import type { DashboardData, HistoricalCasesAnswer } from "../../../common/records/DashboardData";
import type { Id } from "../../../common/records/UserRecord";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { isApp } from "../../../common/utils/device";
import type { CaseSearch, SharedFilter } from "../../reducers/dashboard/DashboardState";
import type { SpecialistState } from "../../store";
import { deletedCaseNotice } from "../../utils/deletedCaseNotice";
import { ownServices } from "../../utils/ownServices";
import { LiveCallActions } from "../LiveCallActions";
import { SpecialistDashboardActions } from ".";
import { PAST_CONFLICTS, repeating } from "./loading";
import * as requests from "./requests";

const latestSearch = latestAnswer<HistoricalCasesAnswer>();

/** The shared inbox, the worklist and the search for past cases. */
export const caseListHandlers = {
  FetchMoreUnclaimedCases(
    context: HandlerContext<{ offset: number; unclaimedCaseSortType?: string }>,
    page: { offset: number; unclaimedCaseSortType?: string },
  ): Promise<void> {
    const { FetchDashboard, FetchedMoreUnclaimedCases } = SpecialistDashboardActions.Actions;
    const { dispatch, dispatchMe } = context;
    const sharedInbox = () => requests.dashboardOf(context).get("unclaimedCases").get("items");
    const load = async (): Promise<void> => {
      dispatchMe(page);
      const asked = sharedInbox();
      const answer = await requests.fetchUnclaimedCasesData(requests.dashboardOf(context), page);
      const hasMoved = sharedInbox() !== asked;
      dispatch(FetchedMoreUnclaimedCases({ ...answer, unclaimedCasesShowAll: true }));
      // A case that came or left meanwhile has moved others across the edge of the page.
      if (hasMoved) {
        dispatch(FetchDashboard({ unclaimedCases: true, refreshOnly: true, ifFetchService: false, noBusy: true }));
      }
    };
    return whileBusy(context, () => repeating(load, PAST_CONFLICTS));
  },

  FetchedMoreUnclaimedCases: SimpleAction<DashboardData & { unclaimedCasesShowAll: true }>(),

  FetchMoreIncompleteCases(context: HandlerContext): Promise<void> {
    const { FetchedMoreIncompleteCases } = SpecialistDashboardActions.Actions;
    const load = async (): Promise<void> => {
      context.dispatchMe();
      context.dispatch(FetchedMoreIncompleteCases(await requests.fetchIncompleteCasesData()));
    };
    return whileBusy(context, () => repeating(load, PAST_CONFLICTS));
  },

  FetchedMoreIncompleteCases: SimpleAction<DashboardData>(),

  RemoveCaseFromLocalIncompleteCases: SimpleAction<Id>(),
  RemoveCaseFromLocalUmclaimedCases: SimpleAction<Id>(),
  ToggleUnclaimedCasesShowAll: SimpleAction<boolean>(),
  ChangeSharedFilter: SimpleAction<Partial<SharedFilter>>(),

  FetchDashboardFilter({ dispatchMe }: HandlerContext<{ serviceIds: Id[] }>, serviceIds: Id[]): void {
    dispatchMe({ serviceIds });
  },

  /** The shared inbox begins with all services that the user answers for, in the order that the user prefers. */
  InitFilterData({ currentState, dispatch, dispatchMe }: HandlerContext): void {
    const { ChangeSharedFilter, FetchDashboardFilter } = SpecialistDashboardActions.Actions;
    const user = currentState().get("user");
    const sortType = user.get("sortType");
    dispatchMe();
    dispatch(FetchDashboardFilter([...new Set(ownServices(user).map((service) => service.get("id")))]));
    if (sortType) dispatch(ChangeSharedFilter({ sortType }));
  },

  /**
   * On the phone the cases are opened one after the other. The callback gets the one that is opened, or null when
   * there is none, or the user is at something else.
   */
  async FetchIncompleteCases(context: HandlerContext, callback?: (next: { id: Id } | null) => void): Promise<void> {
    if (!isApp()) return console.log("FetchIncompleteCases is only enabled for app");
    const { FetchDashboard } = SpecialistDashboardActions.Actions;
    const { currentState, dispatch, dispatchMe } = context;
    let answer: DashboardData | undefined;
    dispatchMe();
    await dispatch(
      FetchDashboard({
        refreshOnly: true,
        incompleteCases: true,
        ifFetchService: false,
        // Nobody has pressed for the first one: it comes after signing in.
        noBusy: !callback,
        callback: (data) => {
          answer = data;
        },
      }),
    );
    const { items = [], count } = answer?.incompleteCases ?? {};
    const state = currentState<SpecialistState>();
    const isAtCase = state.get("ui").get("view") === "call" && !state.get("livecall").get("cardMode");
    const [next] = items;
    if (!next || !count || isAtCase || String(next.id) === localStorage.getItem("lastCardModeCase")) {
      callback?.(null);
      return;
    }
    callback?.(next);
    await dispatch(LiveCallActions.Actions.StartCompleteReport({ id: next.id, cardMode: count, code: "" }));
  },

  UpdateHistoricalCasesSearchField: SimpleAction<Partial<CaseSearch>>(),

  async FetchHistoricalCases(context: HandlerContext, fields: Partial<CaseSearch>): Promise<void> {
    const { FetchedHistoricalCases, UpdateHistoricalCasesSearchField } = SpecialistDashboardActions.Actions;
    const { dispatch } = context;
    dispatch(UpdateHistoricalCasesSearchField(fields));
    const search = requests.dashboardOf(context).get("historicalCases").get("filter").toObject();
    const answer = await quietly(context, () => latestSearch(requests.fetchHistoricalCases(search)));
    if (!answer) return;
    if (answer.deleteCaseId === undefined) await dispatch(FetchedHistoricalCases(answer));
    else await dispatch(UIActions.Actions.ShowConfirmation(deletedCaseNotice(answer.deleteCaseId)));
  },

  FetchedHistoricalCases: SimpleAction<Extract<HistoricalCasesAnswer, { items: unknown }>>(),
};
