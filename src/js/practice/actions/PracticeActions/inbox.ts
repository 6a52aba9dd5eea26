/*
 * Keeps the three case lists of the practice, and the clinicians and services on offer for them,
 * in step with the server. A change of filters is stored first; it then leads to
 * FetchPracticeConsultations, after a delay when it is a search and at once when it narrows what
 * was found. The fetch reads the filters back from the store, puts the lists it is asked for into
 * one request and hands each list its part of the answer. The timers in searches are shared: a
 * list with an entry there has a search ahead of it, and answers that arrive meanwhile are
 * dropped. A list without choices counts as newly searched.
 */
import { loader } from "../../../common/actions/loader";
import { UIActions } from "../../../common/actions/UIActions";
import { wholeBehind } from "../../../common/actions/whileBusy";
import type {
  PracticeConsultationFilterAnswer,
  PracticeConsultationsAnswer,
  PracticeInboxFilter,
  PracticeInboxList,
} from "../../../common/records/cases/PracticeInbox";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { plain } from "../../../common/utils/store/persistent";
import { offerAnew } from "../../../common/utils/store/ticks";
import { inboxPeriod } from "../../../common/utils/times/inboxPeriod";
import { daysWithin } from "../../../common/utils/times/periods";
import type { PracticePageState } from "../../store";
import { deletedCaseNotice } from "../../utils/deletedCaseNotice";
import { managedPractice, practiceAddress } from "../../utils/managedPractice";
import { type InboxChoices, type InboxPage, idOf, type OfferedCases, offeredIn, pageIn } from "../inboxPages";
import { PracticeActions } from ".";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;
/**
 * The filter as it stood when the fetch began, with its days worked out.
 */
type Asked = { list: PracticeInboxList; filter: PracticeInboxFilter };
/**
 * Holds only the fields that change; the others stay as they are in the store.
 */
type ListChange = { list: PracticeInboxList } & Partial<PracticeInboxFilter>;
/** Without a count it could not be loaded. */
type ShownPage = Omit<InboxPage, "count"> & { list: PracticeInboxList; offset: number; count: number | null };

/**
 * Its length also matters: requestLists takes a request for this many lists as one that refreshes
 * the choices.
 */
const ALL_LISTS: PracticeInboxList[] = ["inbox", "awaiting", "deleted"];

/**
 * One loader for each list, so that one can fail or be loaded again without the others.
 */
const loadCases = {
  inbox: loader("practiceInbox.inbox"),
  awaiting: loader("practiceInbox.awaiting"),
  deleted: loader("practiceInbox.deleted"),
};
const loadOffered = loader("practiceInbox.offered");

/** A row of changes becomes one search. */
const SEARCH_DELAY = 500;
/**
 * An entry has two uses: the timer can be cancelled through it, and its presence tells show that
 * an answer is out of date.
 */
const searches = new Map<PracticeInboxList, ReturnType<typeof setTimeout>>();

function cancelSearch(list: PracticeInboxList): void {
  clearTimeout(searches.get(list));
  // Clearing the timer is not enough. An entry left behind would make show drop each later answer
  // for this list.
  searches.delete(list);
}

/** The practice's cases, whoever sent them. */
export const inboxHandlers = {
  /** Under the filters as they stand. All lists together come with what they can be narrowed to by now. */
  async FetchPracticeConsultations(context: HandlerContext, lists: PracticeInboxList[] = ALL_LISTS): Promise<void> {
    const practiceId = managedPractice(context);
    if (!practiceId) return;
    const { FetchedPracticeConsultations, NarrowPracticeConsultations } = PracticeActions.Actions;
    context.dispatchMe();
    // This request carries the latest filters, so a waiting search would only repeat it. The
    // entries also have to go before the answer comes, or show would ignore it.
    lists.forEach(cancelSearch);

    const asked = lists.map((list) => ({ list, filter: filterOf(context, list) }));
    // Sent once and shared: each list's loader waits for this same promise and takes its own part.
    const answer = requestLists(context, practiceId, asked);
    const expected = new Set(lists);
    const load = ({ list, filter }: Asked): Promise<void> =>
      loadCases[list](context, filter, {
        async request(filter) {
          // What has to be asked for again comes alone.
          const isExpected = expected.delete(list);
          // delete returns true only the first time, so the first request of each list uses the
          // shared answer. If the loader requests the inbox again, delete returns false and a new
          // request goes out for the inbox alone, with the filter that the loader passes in.
          const lists = await (isExpected ? answer : requestLists(context, practiceId, [{ list, filter }]));
          return { ...pageIn[list](lists), deletedCaseId: lists.deletedCaseId };
        },
        async show({ items = [], count = null, choices, deletedCaseId }, { offset, ...filter }) {
          // Another search is about to begin.
          if (searches.has(list)) return;
          // Once for a search, not with each of its pages.
          if (deletedCaseId && isNewSearch(context, list)) {
            context.dispatch(UIActions.Actions.ShowConfirmation(deletedCaseNotice(deletedCaseId)));
          }
          // Has to be read before FetchedPracticeConsultations replaces the choices. Without
          // former ones, or without any in the answer, there is nothing to compare, and the page
          // takes the choices as they came.
          const former = plain<InboxChoices>(inboxOf(context).get(list).get("choices"));
          const anew = former && choices && offerAnew(former, choices, filter, idOf);
          const page = { list, offset, items, count, choices: anew?.offered ?? choices };
          // Stored before the narrowing below. With choices in place that request no longer counts
          // as a new search and doesn't ask for them again, which keeps the two actions from
          // calling each other without end. Passing the offset along keeps the page.
          await context.dispatch(FetchedPracticeConsultations(page));
          if (anew?.ticks) await context.dispatch(NarrowPracticeConsultations({ list, offset, ...anew.ticks }));
        },
      });
    await Promise.all(asked.map(load));
  },
  FetchedPracticeConsultations: SimpleAction<ShownPage>(),

  /** For whoever comes back to them: nothing tells of an answer. */
  async RefreshPracticeConsultations(context: HandlerContext): Promise<void> {
    await wholeBehind(context).dispatch(PracticeActions.Actions.FetchPracticeConsultations());
  },

  /** Looks anew, a moment after the last change. */
  SearchPracticeConsultations(context: HandlerContext<ListChange>, change: ListChange): void {
    const { list } = change;
    // The change goes into the store at once and only the request waits. Several changes within
    // the delay therefore add up, and the search reads them all when it begins.
    context.dispatchMe(change);
    cancelSearch(list);
    const search = (): void => {
      // The timer has run, but its entry still has to go, also when the search is given up on the
      // next line.
      cancelSearch(list);
      // The user may have gone to another view within the 500 ms.
      if (context.currentState().get("ui").get("view") !== "inbox") return;
      context.dispatch(PracticeActions.Actions.FetchPracticeConsultations([list]));
    };
    searches.set(list, setTimeout(search, SEARCH_DELAY));
  },

  /** Looks within what was found: at another page, or at some of it. */
  async NarrowPracticeConsultations(context: HandlerContext<ListChange>, change: ListChange): Promise<void> {
    context.dispatchMe(change);
    await context.dispatch(PracticeActions.Actions.FetchPracticeConsultations([change.list]));
  },

  async FetchPracticeConsultationFilter(context: HandlerContext): Promise<void> {
    const practiceId = managedPractice(context);
    if (!practiceId) return;
    const address = `${practiceAddress(practiceId)}/practiceConsultationFilter`;
    context.dispatchMe();
    await loadOffered(
      context,
      { practiceId },
      {
        request: () => http.get<PracticeConsultationFilterAnswer>(address),
        // After an error the former offer stays as it is.
        show(answer, _query, error) {
          if (!error) offer(context, offeredIn(answer as PracticeConsultationFilterAnswer));
        },
      },
    );
  },
  FetchedPracticeConsultationFilter: SimpleAction<OfferedCases>(),
};

const inboxOf = ({ currentState }: Context) =>
  currentState<PracticePageState>().get("practice").get("practiceConsultations");

function filterOf(context: Context, list: PracticeInboxList): PracticeInboxFilter {
  const filter = plain<PracticeInboxFilter>(inboxOf(context).get(list).get("filter"));
  // The days come last and replace those in the stored filter. They are worked out for each
  // request, since they depend on the date and on the search key: on 31 March 2024 an inbox with
  // no chosen days starts at 01/03/2024, with a search key at 01/01/2000.
  return { ...filter, ...daysWithin(inboxPeriod(list, filter.searchKey), filter) };
}

/** Whoever joins comes ticked, and so do services with a first case. */
function offer(context: Context, latest: OfferedCases): void {
  const { FetchedPracticeConsultationFilter, SearchPracticeConsultations } = PracticeActions.Actions;
  const known = context.currentState<PracticePageState>().get("practice").get("practiceConsultationFilter");
  // The first time there is nothing to compare with. The latest offer is then compared with
  // itself, so nobody counts as new.
  const former = plain<OfferedCases>(known) ?? latest;
  // For example, with 1 and 2 known, only 1 ticked and 3 new, the ticks become [1, 3]. Both lists
  // are compared before the dispatch below replaces the known offer.
  const anew = (list: "inbox" | "awaiting") => offerAnew(former[list], latest[list], filterOf(context, list));
  const [inbox, awaiting] = [anew("inbox"), anew("awaiting")];
  context.dispatch(FetchedPracticeConsultationFilter({ inbox: inbox.offered, awaiting: awaiting.offered }));
  if (inbox.ticks) context.dispatch(SearchPracticeConsultations({ list: "inbox", ...inbox.ticks }));
  if (awaiting.ticks) context.dispatch(SearchPracticeConsultations({ list: "awaiting", ...awaiting.ticks }));
}

/** What its cases can be narrowed to is not known yet. */
const isNewSearch = (context: Context, list: PracticeInboxList): boolean => !inboxOf(context).get(list).get("choices");

/** In one request. */
function requestLists(context: Context, practiceId: Id, asked: Asked[]): Promise<PracticeConsultationsAnswer> {
  // Lists that aren't asked for are sent as null. The flag is true or null, never false: true for
  // all lists together or as soon as one of them is newly searched, so a mere change of page
  // leaves the choices alone.
  return http.query<PracticeConsultationsAnswer>(`${practiceAddress(practiceId)}/practiceConsultations`, {
    inboxFilter: null,
    awaitingFilter: null,
    deletedFilter: null,
    ...Object.fromEntries(asked.map(({ list, filter }) => [`${list}Filter`, asJson(filter)])),
    refreshPathwayAndOutcome:
      asked.length === ALL_LISTS.length || asked.some(({ list }) => isNewSearch(context, list)) || null,
  });
}

/** What restricts nothing is left out. */
const asJson = (filter: PracticeInboxFilter): string => JSON.stringify(filter, (_key, value) => value ?? undefined);
