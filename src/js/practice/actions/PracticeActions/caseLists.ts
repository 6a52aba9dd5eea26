import { loader, type Repetition } from "../../../common/actions/loader";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { http } from "../../../common/utils/http";
import { plain } from "../../../common/utils/persistent";
import type { CaseListName, CasePage } from "../../reducers/practice/caseLists";
import type { PracticePageState } from "../../store";
import { managedPractice, practiceAddress } from "../../utils/managedPractice";
import { PracticeActions } from ".";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/** What is left out stays as it was asked for last. */
type Offset = Partial<Pick<CasePage, "offset">>;
type AssignedQuery = Offset & Pick<CasePage, "mineAssignedDrafts">;
type SentQuery = Offset & Pick<CasePage, "mine">;

type FetchedPage = Pick<CasePage, "items" | "count" | "offset">;

const repetition: Repetition = { statuses: [409], pause: 2000, requests: Number.POSITIVE_INFINITY };

const load: Record<CaseListName, ReturnType<typeof loader>> = {
  unassignedDraftCases: loader("unassignedDraftCases", { repetition }),
  assignedDraftCases: loader("assignedDraftCases", { repetition }),
  sentDraftCases: loader("sentDraftCases", { repetition }),
  historicalCases: loader("historicalCases", { repetition }),
};

/** Drafts that clinicians have left to the practice's secretaries, and cases of an earlier system. */
export const caseListHandlers = {
  async FetchPracticeDraftCases(context: HandlerContext, offset: number | undefined): Promise<void> {
    const { FetchPracticeAssignedDraftCases, FetchPracticeSentDraftCases, FetchPracticeUnassignedDraftCases } =
      PracticeActions.Actions;
    context.dispatchMe();
    await Promise.all([
      context.dispatch(FetchPracticeUnassignedDraftCases(offset)),
      context.dispatch(FetchPracticeAssignedDraftCases({ offset, mineAssignedDrafts: true })),
      context.dispatch(FetchPracticeSentDraftCases({ offset, mine: true })),
    ]);
  },

  async FetchPracticeUnassignedDraftCases(context: HandlerContext<Offset>, offset: number | undefined): Promise<void> {
    const { FetchedPracticeUnassignedDraftCases } = PracticeActions.Actions;
    context.dispatchMe({ offset });
    await fetchDrafts(context, "unassignedDraftCases", { assigned: false }, FetchedPracticeUnassignedDraftCases);
  },
  FetchedPracticeUnassignedDraftCases: SimpleAction<FetchedPage>(),

  /** Claimed by one of them, and not sent yet. */
  async FetchPracticeAssignedDraftCases(context: HandlerContext<AssignedQuery>, query: AssignedQuery): Promise<void> {
    const { FetchedPracticeAssignedDraftCases } = PracticeActions.Actions;
    context.dispatchMe(query);
    const flags = { assigned: true, sent: false };
    await fetchDrafts(context, "assignedDraftCases", flags, FetchedPracticeAssignedDraftCases);
  },
  FetchedPracticeAssignedDraftCases: SimpleAction<FetchedPage>(),

  async FetchPracticeSentDraftCases(context: HandlerContext<SentQuery>, query: SentQuery): Promise<void> {
    const { FetchedPracticeSentDraftCases } = PracticeActions.Actions;
    context.dispatchMe(query);
    await fetchDrafts(context, "sentDraftCases", { assigned: false, sent: true }, FetchedPracticeSentDraftCases);
  },
  FetchedPracticeSentDraftCases: SimpleAction<FetchedPage>(),

  async FetchPracticeHistoricalCases(context: HandlerContext<Offset>, offset: number | undefined): Promise<void> {
    const { FetchedPracticeHistoricalCases } = PracticeActions.Actions;
    context.dispatchMe({ offset });
    await fetchPage(context, "historicalCases", "historicalCases", {}, FetchedPracticeHistoricalCases);
  },
  FetchedPracticeHistoricalCases: SimpleAction<FetchedPage>(),
};

type Show = (page: FetchedPage) => DeferredAction<unknown>;

const fetchDrafts = (context: Context, name: CaseListName, flags: Record<string, boolean>, show: Show): Promise<void> =>
  fetchPage(context, name, "drafts", flags, show);

/** The one that the slice names. */
async function fetchPage(context: Context, name: CaseListName, address: string, flags: object, show: Show) {
  const practiceId = managedPractice(context);
  if (!practiceId) return;
  const list = context.currentState<PracticePageState>().get("practice").get(name);
  const { items: _items, count: _count, ...query } = plain<CasePage>(list);
  await load[name](
    context,
    { ...query, ...flags },
    {
      request: (query) => http.get<CasePage>(`${practiceAddress(practiceId)}/${address}`, query),
      show: ({ items = [], count = null }, { offset }) => context.dispatch(show({ items, count, offset })),
    },
  );
}
