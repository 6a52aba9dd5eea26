/*
 * Fetches further cases for the shared inbox and the worklist, searches the past ones, and leads
 * the phone from case to case. The list handlers give a loader a request and a `show`, which
 * passes the answer on in a Fetched action. FetchIncompleteCases instead goes through
 * FetchDashboard and opens the first case of the answer. Handlers read the dashboard's state when
 * they need it rather than keeping a copy, since other requests may change it while one is under
 * way.
 */
import { loader } from "../../../common/actions/loader";
import { UIActions } from "../../../common/actions/UIActions";
import type { DashboardData, HistoricalCasesAnswer } from "../../../common/records/cases/DashboardData";
import type { Id } from "../../../common/records/people/UserRecord";
import { isApp } from "../../../common/utils/screen/device";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { plain } from "../../../common/utils/store/persistent";
import type { CaseSearch, SharedFilter } from "../../reducers/dashboard/DashboardState";
import type { SpecialistState } from "../../store";
import { deletedCaseNotice } from "../../utils/deletedCaseNotice";
import { ownServices } from "../../utils/ownServices";
import { LiveCallActions } from "../LiveCallActions";
import { SpecialistDashboardActions } from ".";
import * as requests from "./requests";

const loadHistorical = loader("historicalCases");
const loadMoreIncomplete = loader("dashboard.moreIncompleteCases");
const loadMoreUnclaimed = loader("dashboard.moreUnclaimedCases");

/** The shared inbox, the worklist and the search for past cases. */
export const caseListHandlers = {
  async FetchMoreUnclaimedCases(
    context: HandlerContext<{ offset: number; unclaimedCaseSortType?: string }>,
    page: { offset: number; unclaimedCaseSortType?: string },
  ): Promise<void> {
    const { FetchDashboard, FetchedMoreUnclaimedCases } = SpecialistDashboardActions.Actions;
    const { dispatch, dispatchMe } = context;
    const sharedInbox = () => requests.dashboardOf(context).get("unclaimedCases").get("items");
    // The inbox as it was when the page was asked for. `show` compares it by identity, so any
    // replacement of the list counts as a change.
    let asked = sharedInbox();
    dispatchMe(page);
    await loadMoreUnclaimed(context, page, {
      request() {
        // Taken again when the request goes out, so that a change before that moment doesn't count
        // as a move.
        asked = sharedInbox();
        return requests.fetchUnclaimedCasesData(requests.dashboardOf(context), page);
      },
      show(answer, _page, error) {
        // A failed page leaves the inbox as it is and asks for no refresh.
        if (error) return;
        // This must come before the dispatch below, which adds cases to the same list and would
        // make an undisturbed page look moved.
        const hasMoved = sharedInbox() !== asked;
        dispatch(FetchedMoreUnclaimedCases({ ...answer, unclaimedCasesShowAll: true }));
        // A case that came or left meanwhile has moved others across the edge of the page.
        if (hasMoved) {
          // With 1 to 5 shown, a new case 8 in front can make the next page repeat 4 and lack 5.
          // The refresh asks for as many cases as are now shown and so puts both right. It isn't
          // awaited, and it runs without the overlay.
          dispatch(FetchDashboard({ unclaimedCases: true, refreshOnly: true, ifFetchService: false, noBusy: true }));
        }
      },
    });
  },

  FetchedMoreUnclaimedCases: SimpleAction<DashboardData & { unclaimedCasesShowAll: true }>(),

  // Takes no offset, unlike the inbox: the answer holds the worklist from its first case on. A
  // refresh of a worklist shown whole uses the same request.
  async FetchMoreIncompleteCases(context: HandlerContext): Promise<void> {
    const { FetchedMoreIncompleteCases } = SpecialistDashboardActions.Actions;
    context.dispatchMe();
    await loadMoreIncomplete(
      context,
      {},
      {
        request: requests.fetchIncompleteCasesData,
        show: (answer) => context.dispatch(FetchedMoreIncompleteCases(answer)),
      },
    );
  },

  FetchedMoreIncompleteCases: SimpleAction<DashboardData>(),

  RemoveCaseFromLocalIncompleteCases: SimpleAction<Id>(),
  RemoveCaseFromLocalUmclaimedCases: SimpleAction<Id>(),
  ToggleUnclaimedCasesShowAll: SimpleAction<boolean>(),
  ChangeSharedFilter: SimpleAction<Partial<SharedFilter>>(),

  // Callers pass the bare ids, but the action carries them as { serviceIds }.
  FetchDashboardFilter({ dispatchMe }: HandlerContext<{ serviceIds: Id[] }>, serviceIds: Id[]): void {
    dispatchMe({ serviceIds });
  },

  /** The shared inbox begins with all services that the user answers for, in the order that the user prefers. */
  InitFilterData({ currentState, dispatch, dispatchMe }: HandlerContext): void {
    const { ChangeSharedFilter, FetchDashboardFilter } = SpecialistDashboardActions.Actions;
    const user = currentState().get("user");
    const sortType = user.get("sortType");
    dispatchMe();
    // A service that is listed twice counts once, at its first place: 3, 5, 3 becomes 3, 5.
    dispatch(FetchDashboardFilter([...new Set(ownServices(user).map((service) => service.get("id")))]));
    // Without a preference the order already in the filter stands.
    if (sortType) dispatch(ChangeSharedFilter({ sortType }));
  },

  /**
   * On the phone the cases are opened one after the other. The callback gets the one that is opened, or null when
   * there is none, or the user is at something else.
   */
  async FetchIncompleteCases(context: HandlerContext, callback?: (next: { id: Id } | null) => void): Promise<void> {
    // The callback isn't called on this path, not even with null.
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
        // FetchDashboard returns nothing, so its answer is caught here. If none has come by the
        // end of the await, `answer` stays undefined and is treated below like an empty worklist.
        callback: (data) => {
          answer = data;
        },
      }),
    );
    const { items = [], count } = answer?.incompleteCases ?? {};
    const state = currentState<SpecialistState>();
    // In card mode the call view is part of the series, which has to go on. Only a case opened
    // outside it keeps the next one away.
    const isAtCase = state.get("ui").get("view") === "call" && !state.get("livecall").get("cardMode");
    const [next] = items;
    // Storage holds text, so the id is turned into text first: 3 has to match "3". A count of zero
    // or null ends the series as well, because it would be passed on as cardMode, where a falsy
    // value means that there is no series.
    if (!next || !count || isAtCase || String(next.id) === localStorage.getItem("lastCardModeCase")) {
      callback?.(null);
      return;
    }
    // The callback hears of the case before it is opened, not after.
    callback?.(next);
    // The server's count becomes cardMode and includes the case being opened: with two cases
    // waiting it is 2.
    await dispatch(LiveCallActions.Actions.StartCompleteReport({ id: next.id, cardMode: count, code: "" }));
  },

  UpdateHistoricalCasesSearchField: SimpleAction<Partial<CaseSearch>>(),

  async FetchHistoricalCases(context: HandlerContext, fields: Partial<CaseSearch>): Promise<void> {
    const { FetchedHistoricalCases, UpdateHistoricalCasesSearchField } = SpecialistDashboardActions.Actions;
    const { dispatch } = context;
    // Stored first and read back on the next line, so that a call with the offset alone keeps the
    // rest of the search.
    dispatch(UpdateHistoricalCasesSearchField(fields));
    const search = plain<CaseSearch>(requests.dashboardOf(context).get("historicalCases").get("filter"));
    await loadHistorical(context, search, {
      request: requests.fetchHistoricalCases,
      show({ items = [], count = 0, deleteCaseId }, { offset }) {
        // The search has met a deleted case: the notice appears, and the list shown before stays.
        if (deleteCaseId) {
          return dispatch(UIActions.Actions.ShowConfirmation(deletedCaseNotice(deleteCaseId)));
        }
        // The offset comes from the search that was answered, so that page and cases agree even if
        // the filter has changed meanwhile.
        dispatch(UpdateHistoricalCasesSearchField({ offset }));
        return dispatch(FetchedHistoricalCases({ items, count }));
      },
    });
  },

  FetchedHistoricalCases: SimpleAction<Extract<HistoricalCasesAnswer, { items: unknown }>>(),
};
