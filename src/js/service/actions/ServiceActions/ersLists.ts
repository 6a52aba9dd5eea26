/*
 * Handles the actions behind the outbox and the filtered lists of e-RS cases. The filtered lists
 * share handler factories: a change goes into the store through `setFilter`, then a fetch reads
 * the whole filter back from there and sends it, so the order of those dispatches matters. Loaded
 * pages return to the store through the `fetched` actions. Abandoning and resolving send one case
 * and, when that fails, look up what has become of it before a failure is told; both fetch their
 * list again afterwards.
 */
import { attempt } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { Finding } from "../../../common/actions/Finding";
import { loader } from "../../../common/actions/loader";
import { pastFailure } from "../../../common/actions/pastFailure";
import { tellOutdated } from "../../../common/actions/tellOutdated";
import { whereabouts } from "../../../common/actions/whereabouts";
import type { ErsListFilter, ErsListName, ErsListPage, ErsOutboxEntry } from "../../../common/records/cases/ErsLists";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { isReported } from "../../../common/utils/cases/isReported";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { plain } from "../../../common/utils/store/persistent";
import { ERS_LIST_PARAMS, type ErsListParams, type FilteredErsList } from "../../reducers/service/ersLists";
import { serviceState } from "../../utils/managedService";
import { fetchManagedCase } from "../managedCase";
import { ServiceActions } from ".";
import { actionsOf } from "./ersListActions";

type Filter = Partial<ErsListFilter>;

type OutboxPage = { offset?: number; submitted: boolean };
/** Without the patient's name for those who must not learn it. */
type AbandonedCase = { id: Id; patientName?: string };
type Resolution = {
  id: Id;
  /** What was done instead of sending it. */
  ersOutcome: string;
  /** Runs once it is saved. */
  callback: () => void;
};

/** Cases that go to the e-Referral Service, and what became of them there. */
export const ersListHandlers = {
  async FetchErsConsultation(context: HandlerContext<OutboxPage>, query: OutboxPage): Promise<void> {
    const { FetchedErsConsultation } = ServiceActions.Actions;
    const { submitted } = query;
    // Read before `dispatchMe` passes the query on: a call without an offset, as after an
    // abandonment, keeps the one held until then.
    const { offset, max } = serviceState(context).get("ersParams").toJSON();
    context.dispatchMe(query);
    await loadList[submitted ? "submitted" : "unsubmitted"](
      context,
      { offset: query.offset ?? offset, max, submitted, idOnly: false },
      {
        request: (fields) => http.get<ErsListPage>("/api/admin/ers/consultation", fields),
        show: (answer, shown) => context.dispatch(FetchedErsConsultation({ ...pageOf(answer, shown), submitted })),
        onOutdated: tellOutdated(context),
      },
    );
  },

  FetchedErsConsultation: SimpleAction<ShownPage & { submitted: boolean }>(),

  async AbandonErsCase(context: HandlerContext<{ caseId: Id }>, { id, patientName }: AbandonedCase): Promise<void> {
    const { FetchErsConsultation } = ServiceActions.Actions;
    // With a name the sentence reads "It is about …, and goes back", without one "It goes back".
    const about = patientName ? `is about ${patientName}, and ` : "";
    const message = `Are you sure you want to abandon submitting case ${id} to e-RS? It ${about}goes back to its specialist, who has to choose another outcome.`;
    // A declined question ends here, so nothing is sent and no list is loaded again.
    if (!(await confirmed(context, { message }))) return;
    context.dispatchMe({ caseId: id });
    const send = () => http.post<unknown>("/api/ers/abandonSubmission", { id });
    await attempt(context, () => pastFailure(send, () => findAbandoned(id)));
    // Runs after a failure, too: `attempt` tells of it instead of throwing, and the case may have
    // left the outbox meanwhile.
    await context.dispatch(FetchErsConsultation({ submitted: false }));
  },

  async ResolveFailedErsConsultation(context: HandlerContext<{ id: Id }>, resolution: Resolution): Promise<void> {
    const { id, ersOutcome, callback } = resolution;
    context.dispatchMe({ id });
    const send = () => http.post<unknown>(path`/api/admin/ers/resolveFailedErsConsultation/${id}`, { ersOutcome });
    /** Whoever has dealt with it: the note is of no use any more. */
    let isOver = false;
    // Asked only when sending has failed. A value means that it is done after all, undefined lets
    // the first failure stand, and a `Finding` tells what was found instead.
    const look = async (): Promise<unknown> => {
      const resolved = await findResolved(context, id);
      // When "By letter. " was sent and "By letter." is found, the note counts as this very one,
      // saved although its answer was lost.
      if (resolved?.ersOutcome === ersOutcome.trim()) return resolved;
      const call = resolved ?? (await fetchManagedCase(id));
      if (call?.ersStatus === "Failed") return undefined;
      // Set before the throw, because `attempt` gives undefined for a `Finding` just as for a
      // plain failure; only this flag tells them apart when the callback is due.
      isOver = true;
      throw new Finding(
        resolved ? `Case ${id} has been resolved already: ${resolved.ersOutcome}` : whereabouts(id, call),
      );
    };
    const answer = await attempt(context, () => pastFailure(send, look));
    // After a refusal, too: a colleague may have been quicker.
    context.dispatch(ServiceActions.Actions.FetchFailedErsConsultation());
    if (answer !== undefined || isOver) callback();
  },

  FetchFailedErsConsultation: fetching("failed"),
  FetchedFailedErsConsultation: SimpleAction<ShownPage>(),
  UpdateFailedErsParams: SimpleAction<Filter>(),
  UpdateFailedErsConsultation: changing("failed", "fetch"),
  UpdateFailedErsConsultationAndParams: changing("failed", "refetch"),
  RefetchFailedErsConsultation: refetching("failed"),
  RefreshFailedErsConsultation: resetting("failed"),
  RefreshFailedErsConsultationParams: tickingAll("failed"),

  FetchSubmittedErsConsultation: fetching("submitted"),
  FetchedSubmittedErsConsultation: SimpleAction<ShownPage>(),
  UpdateSubmittedErsParams: SimpleAction<Filter>(),
  UpdateSubmittedErsConsultation: changing("submitted", "fetch"),
  UpdateSubmittedErsConsultationAndParams: changing("submitted", "refetch"),
  RefetchSubmitedErsConsultation: refetching("submitted"),
  RefreshSubmittedErsConsultation: resetting("submitted"),
  RefreshSubmittedErsConsultationParams: tickingAll("submitted"),

  FetchResolveErsConsultation: fetching("resolve"),
  FetchedResolveErsConsultation: SimpleAction<ShownPage>(),
  UpdateResolveErsParams: SimpleAction<Filter>(),
  UpdateResolveErsConsultation: changing("resolve", "fetch"),
  UpdateResolveErsConsultationAndParams: changing("resolve", "refetch"),
  RefetchResolveErsConsultation: refetching("resolve"),
  RefreshResolveErsConsultation: resetting("resolve"),
  RefreshResolveErsConsultationParams: tickingAll("resolve"),
};

async function findResolved(
  context: Pick<HandlerContext, "currentState">,
  id: Id,
): Promise<ErsOutboxEntry | undefined> {
  // Starts from the list's original filter, not the one in use, since a date or clinician chosen
  // there could hide the case.
  const filter = { ...filterOf(context, "resolve").originParams, searchKey: String(id) };
  const { items } = await http.query<ErsListPage>(ADDRESSES.resolve, { filter: written(filter) });
  // The id is searched for as text, so other cases may match; only the one with this id counts.
  return items.find((item) => isSameId(item.id, id));
}

/** It is its specialist's again then, and those who only work the referrals can't read it any more. */
async function findAbandoned(id: Id): Promise<{ success: true } | undefined> {
  const call = await fetchManagedCase(id);
  // Still waiting or still failed: the abandonment has not happened, and undefined lets the first
  // failure stand.
  if (call?.ersStatus === "Queued" || call?.ersStatus === "Failed") return undefined;
  if (call?.ersStatus === "Submitted") {
    throw new Finding(`Case ${id} has already been released to eRS, and the GP has its report.`);
  }
  if (call && isReported(call)) throw new Finding(whereabouts(id, call));
  return { success: true };
}

const filterOf = (context: Pick<HandlerContext, "currentState">, list: FilteredErsList): ErsListParams =>
  plain<ErsListParams>(serviceState(context).get(ERS_LIST_PARAMS[list]));

/** As the server reads it: what isn't restricted is an empty list there, or an empty text. */
const written = (filter: ErsListFilter): string =>
  JSON.stringify(filter, (name, value) => (value === null ? (SELECTIONS.includes(name) ? [] : "") : value));

/**
 * Matched by name at any depth, so the lists inside `originParams` become `[]` as well; other
 * nulls, such as that of `from`, become "".
 */
const SELECTIONS = ["clinicians", "pathways", "outcomes"];

/** What the server has told of a page; nothing of its rows when it could not be loaded. */
export type ShownPage = Partial<ErsListPage> & Pick<ErsListPage, "items" | "offset" | "max">;

/**
 * The order of the spread matters: an empty answer leaves no rows and no count, while offset and
 * max come last and are those of the page shown, whatever the answer says. Clinicians are not
 * defaulted, so after a failure the store can keep those it has.
 */
const pageOf = (answer: Partial<ErsListPage>, { offset, max }: { offset: number; max: number }): ShownPage => ({
  items: [],
  count: undefined,
  ...answer,
  offset,
  max,
});

const loadList: Record<ErsListName, ReturnType<typeof loader>> = {
  unsubmitted: loader("ers.unsubmitted"),
  failed: loader("ers.failed"),
  submitted: loader("ers.submitted"),
  resolve: loader("ers.resolve"),
};

const ADDRESSES: Record<FilteredErsList, string> = {
  failed: "/api/admin/ers/failedConsultation",
  submitted: "/api/admin/ers/submittedErsConsultations",
  resolve: "/api/admin/ers/resolveConsultation",
};

/** The page that the list's filter describes. */
function fetching(list: FilteredErsList) {
  // The factories run while `ersListHandlers` is being built, before the constants `loadList`,
  // `ADDRESSES` and `filterOf` are set; using those outside the returned function would throw.
  return async (context: HandlerContext): Promise<void> => {
    context.dispatchMe();
    await loadList[list](context, filterOf(context, list), {
      request: (filter) => http.query<ErsListPage>(ADDRESSES[list], { filter: written(filter) }),
      // `shown` can differ from the filter that was asked for: offset 30 of 25 cases ends up as
      // 20, and that is what the store has to hold.
      show: (answer, shown) => context.dispatch(actionsOf(list).fetched(pageOf(answer, shown))),
      onOutdated: tellOutdated(context),
    });
  };
}

/** Without another page it is the first one: what is left may have no further ones. */
function changing(list: FilteredErsList, next: "fetch" | "refetch") {
  return async (context: HandlerContext<Filter>, changes: Filter): Promise<void> => {
    const actions = actionsOf(list);
    context.dispatchMe(changes);
    // `changes` comes last and wins: `{ clinicians: [2] }` goes to offset 0, `{ offset: 20 }` to
    // 20.
    context.dispatch(actions.setFilter({ offset: 0, ...changes }));
    // `fetch` keeps the ticks; `refetch` clears them, even those among the changes.
    await context.dispatch(actions[next]());
  };
}

/** With everything ticked. */
function refetching(list: FilteredErsList) {
  return async (context: HandlerContext): Promise<void> => {
    const { fetch, tickAll } = actionsOf(list);
    context.dispatchMe();
    // Has to come before the fetch, which reads the filter from the store.
    context.dispatch(tickAll());
    await context.dispatch(fetch());
  };
}

/** As the list was at first, but for the text that is searched for. */
function resetting(list: FilteredErsList) {
  return async (context: HandlerContext): Promise<void> => {
    const { refetch, setFilter } = actionsOf(list);
    context.dispatchMe();
    context.dispatch(setFilter(filterOf(context, list).originParams));
    await context.dispatch(refetch());
  };
}

function tickingAll(list: FilteredErsList) {
  return (context: HandlerContext): void => {
    context.dispatchMe();
    // Null stands for everything ticked; `written` turns it into the empty list that the server
    // reads.
    context.dispatch(actionsOf(list).setFilter({ clinicians: null, pathways: null, outcomes: null }));
  };
}
