/*
 * Fetches pages of the practice's draft lists and historical cases into the store. Each list's
 * fetch action first puts its query into the slice with dispatchMe; fetchPage then reads that list
 * back, adds the list's fixed flags and hands the whole to the list's loader. The answer returns
 * to the slice as the matching Fetched action. The order matters, since the request is built from
 * what the slice holds and not from the arguments of the call.
 */
import { loader } from "../../../common/actions/loader";
import { wholeBehind } from "../../../common/actions/whileBusy";
import { http } from "../../../common/utils/server/http";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { plain } from "../../../common/utils/store/persistent";
import type { CaseListName, CasePage } from "../../reducers/practice/caseLists";
import type { PracticePageState } from "../../store";
import { managedPractice, practiceAddress } from "../../utils/managedPractice";
import { PracticeActions } from ".";

/** What is left out stays as it was asked for last. */
type Offset = Partial<Pick<CasePage, "offset">>;
type AssignedQuery = Offset & Pick<CasePage, "mineAssignedDrafts">;
type SentQuery = Offset & Pick<CasePage, "mine">;

type FetchedPage = Pick<CasePage, "items" | "count" | "offset">;

/**
 * The loader is made once for each list, while the module loads, so later fetches of that list
 * share it. A 409 is asked again after a pause of 2000, with no limit on the number of requests.
 */
const listOf = (name: CaseListName, address: string, flags: Record<string, boolean> = {}) => ({
  address,
  flags,
  load: loader(name, { repetition: { statuses: [409], pause: 2000, requests: Number.POSITIVE_INFINITY } }),
});

/**
 * The three draft lists share one address and differ in the flags they send; historicalCases sends
 * none.
 */
const LISTS = {
  unassignedDraftCases: listOf("unassignedDraftCases", "drafts", { assigned: false }),
  assignedDraftCases: listOf("assignedDraftCases", "drafts", { assigned: true, sent: false }),
  sentDraftCases: listOf("sentDraftCases", "drafts", { assigned: false, sent: true }),
  historicalCases: listOf("historicalCases", "historicalCases"),
};

/** Drafts that clinicians have left to the practice's secretaries, and cases of an earlier system. */
export const caseListHandlers = {
  async FetchPracticeDraftCases(context: HandlerContext, offset: number | undefined): Promise<void> {
    const { FetchPracticeAssignedDraftCases, FetchPracticeSentDraftCases, FetchPracticeUnassignedDraftCases } =
      PracticeActions.Actions;
    context.dispatchMe();
    // One offset serves the three lists, which load side by side. mineAssignedDrafts and mine are
    // set to true here, whatever was chosen for those lists before.
    await Promise.all([
      context.dispatch(FetchPracticeUnassignedDraftCases(offset)),
      context.dispatch(FetchPracticeAssignedDraftCases({ offset, mineAssignedDrafts: true })),
      context.dispatch(FetchPracticeSentDraftCases({ offset, mine: true })),
    ]);
  },

  /** For whoever comes back to them: nothing tells of a new draft. */
  async RefreshPracticeDraftCases(context: HandlerContext): Promise<void> {
    await wholeBehind(context).dispatch(PracticeActions.Actions.FetchPracticeDraftCases());
  },

  async FetchPracticeUnassignedDraftCases(context: HandlerContext<Offset>, offset: number | undefined): Promise<void> {
    // Must come before fetchPage, which takes the offset from the slice and is not given this
    // argument.
    context.dispatchMe({ offset });
    await fetchPage(context, "unassignedDraftCases", PracticeActions.Actions.FetchedPracticeUnassignedDraftCases);
  },
  FetchedPracticeUnassignedDraftCases: SimpleAction<FetchedPage>(),

  /** Claimed by a secretary, and not sent yet. */
  async FetchPracticeAssignedDraftCases(context: HandlerContext<AssignedQuery>, query: AssignedQuery): Promise<void> {
    context.dispatchMe(query);
    await fetchPage(context, "assignedDraftCases", PracticeActions.Actions.FetchedPracticeAssignedDraftCases);
  },
  FetchedPracticeAssignedDraftCases: SimpleAction<FetchedPage>(),

  async FetchPracticeSentDraftCases(context: HandlerContext<SentQuery>, query: SentQuery): Promise<void> {
    context.dispatchMe(query);
    await fetchPage(context, "sentDraftCases", PracticeActions.Actions.FetchedPracticeSentDraftCases);
  },
  FetchedPracticeSentDraftCases: SimpleAction<FetchedPage>(),

  async FetchPracticeHistoricalCases(context: HandlerContext<Offset>, offset: number | undefined): Promise<void> {
    context.dispatchMe({ offset });
    await fetchPage(context, "historicalCases", PracticeActions.Actions.FetchedPracticeHistoricalCases);
  },
  FetchedPracticeHistoricalCases: SimpleAction<FetchedPage>(),
};

/** The one that the slice names. */
async function fetchPage(
  context: Pick<HandlerContext, "currentState" | "dispatch">,
  name: CaseListName,
  show: (page: FetchedPage) => DeferredAction<unknown>,
): Promise<void> {
  // Without a managed practice there is no address to ask, so the items shown stay as they are.
  const practiceId = managedPractice(context);
  if (!practiceId) return;
  const { address, flags, load } = LISTS[name];
  const list = context.currentState<PracticePageState>().get("practice").get(name);
  // The items and count belong to the former answer and must not go out with the query; whatever
  // else the list's record holds does.
  const { items: _items, count: _count, ...page } = plain<CasePage>(list);
  // The flags are spread last and so win over a field of the same name. With offset 20 in the
  // slice, sentDraftCases asks with offset 20, assigned false and sent true, besides its other
  // fields such as mine.
  await load(
    context,
    { ...page, ...flags },
    {
      // Uses the practice id read at the start, so a repeated request still goes to the same
      // practice. When shown, absent items become an empty list and an absent count null, and the
      // offset is not taken from the answer.
      request: (query) => http.get<CasePage>(`${practiceAddress(practiceId)}/${address}`, query),
      show: ({ items = [], count = null }, { offset }) => context.dispatch(show({ items, count, offset })),
    },
  );
}
