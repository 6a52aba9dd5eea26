/*
 * Fetches pages of the user's CPD cases, opens a case for reflection or as a report, and saves the
 * reflection. The `cpdList` slice is the shared state: the handlers read the shown page, the
 * search and the open review from it. Lists come through FetchCPDs; paging and a successful save
 * call it again with what the slice remembers. The counters are fetched after a list is shown, or
 * alone when a save fetches no list.
 */
import type { MapOf } from "immutable";
import type { CaseListAnswer } from "../records/cases/CaseListAnswer";
import type { CaseRecord } from "../records/cases/CaseRecord";
import { isSameId } from "../reducers/caseRows";
import type { CPDListState } from "../reducers/cpdList";
import { http } from "../utils/server/http";
import { path } from "../utils/server/path";
import { buildActions, type HandlerContext, SimpleAction } from "../utils/store/buildActions";
import type { Persistent } from "../utils/store/persistent";
import { attempt, isToldByThePage, reportFailure } from "./attempt";
import { loader } from "./loader";
import { claimMainView } from "./placeOnScreen";
import { StatsActions } from "./StatsActions";
import { UIActions } from "./UIActions";

type CPDRequest = { state?: string; offset?: number; keyword?: string };

type CPDPage = { cpds: CaseRecord[]; state: string; offset: number; count: number; keyword: string };

const loadCPDs = loader("cpds", { place: claimMainView });

/** The user's records of continuing professional development: past cases with the user's reflections. */
export const CPDListActions = buildActions({
  async FetchCPDs(context: HandlerContext<CPDRequest>, request: CPDRequest = {}): Promise<void> {
    const { FetchedCPDs } = CPDListActions.Actions;
    const { dispatch, dispatchMe, updateHistory } = context;
    const { state = "UNASSIGNED", offset = 0, keyword = "" } = request;
    const max = cpdList(context).get("max");
    dispatchMe(request);
    await loadCPDs(
      context,
      { offset, max, state, keyword },
      {
        request: (page) => http.get<CaseListAnswer>("/consultation/cpds", page),
        // On an error no FetchedCPDs is dispatched, so the former list keeps its state and offset.
        // An error that the page tells of itself raises no second alert.
        async show({ cases: cpds = [], count = 0 }, page, error) {
          if (error) {
            if (!isToldByThePage(error)) dispatch(UIActions.Actions.ShowAlert("CPD cases loading failure"));
            return;
          }
          dispatch(FetchedCPDs({ cpds, state, offset: page.offset, count, keyword }));
          dispatch(UIActions.Actions.HideMenu());
          await updateHistory(path`/cpds/${state.toLowerCase()}`);
          dispatch(StatsActions.Actions.FetchStats()).catch(reportFailure);
        },
      },
    );
  },

  FetchedCPDs: SimpleAction<CPDPage>(),

  async FetchCPDsAtOffset(context: HandlerContext<number>, offset: number): Promise<void> {
    const { FetchCPDs } = CPDListActions.Actions;
    context.dispatchMe(offset);
    // The offset comes after the spread and so replaces the shown one: CLINICAL with "skin" at 0
    // becomes the same search at 20.
    await context.dispatch(FetchCPDs({ ...shownPage(context), offset }));
  },

  /** The reflection stays open, as it was written, until the server has it. */
  async SaveCPD(context: HandlerContext<Persistent<CaseRecord>>, call: Persistent<CaseRecord>): Promise<void> {
    const { FetchCPDs, HideCPDReview } = CPDListActions.Actions;
    const { dispatch, dispatchMe } = context;
    // Read before the request, since the slice may hold another page by the time the answer is
    // there.
    const page = shownPage(context);
    const isUntouched = claimMainView.join();
    dispatchMe(call);
    const answer = await attempt(context, () => http.post("/consultation/cpd", call.toJS()), "CPD unsaved ");
    // `attempt` gives undefined for a save that failed, and leaving here keeps the review open
    // with its text.
    if (answer === undefined) return;
    // Another case may have been opened during the save: when 12 is saved while 13 is under
    // review, 13 stays open.
    if (isSameId(cpdList(context).getIn(["cpdReview", "id"]), call.get("id"))) dispatch(HideCPDReview());
    // A case of another list is reviewed over that list, which stays; the counters are fetched with either.
    if (page.state && isUntouched()) dispatch(FetchCPDs(page));
    else dispatch(StatsActions.Actions.FetchStats()).catch(reportFailure);
  },

  ShowCPDReview: SimpleAction<Persistent<CaseRecord>>(),
  HideCPDReview: SimpleAction(),
  ShowCPDReport: SimpleAction<Persistent<CaseRecord>>(),
  HideCPDReport: SimpleAction(),
  FieldValueChanged: SimpleAction<{ index: number; valueField: string; value: unknown }>(),
  QuestionValueChanged: SimpleAction<{ index: number; value: string }>(),
});

function cpdList({ currentState }: Pick<HandlerContext, "currentState">): MapOf<CPDListState> {
  return currentState<{ cpdList: MapOf<CPDListState> }>().get("cpdList");
}

/**
 * A null becomes undefined because the defaults in FetchCPDs fill in only for undefined. Before
 * any list is fetched `state` is undefined, which SaveCPD takes as having no list to fetch again.
 */
function shownPage(context: Pick<HandlerContext, "currentState">): CPDRequest {
  const list = cpdList(context);
  return {
    state: list.get("state") ?? undefined,
    keyword: list.get("keyword") ?? undefined,
    offset: list.get("offset"),
  };
}
