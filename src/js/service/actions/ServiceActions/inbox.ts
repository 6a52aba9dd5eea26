/*
 * Loads the four inbox lists of the managed service and the counts on their tabs. A change of
 * filter or page is first written to the store and then fetched, since each request reads its
 * filter from there. The open list takes its count from its own answer, while the other tabs are
 * counted by separate requests. `requests` is shared by both ways, so that loading a list
 * overrules a count of it that is still under way.
 */
import { quietly } from "../../../common/actions/attempt";
import { latestAnswer } from "../../../common/actions/latestAnswer";
import { loader } from "../../../common/actions/loader";
import { placeOnScreen } from "../../../common/actions/placeOnScreen";
import { tellOutdated } from "../../../common/actions/tellOutdated";
import type {
  InboxCounts,
  InboxListAnswer,
  InboxListFilter,
  InboxListType,
} from "../../../common/records/cases/ServiceInbox";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { plain } from "../../../common/utils/store/persistent";
import { offerAnew } from "../../../common/utils/store/ticks";
import { inboxPeriod } from "../../../common/utils/times/inboxPeriod";
import { daysWithin } from "../../../common/utils/times/periods";
import { managedService, selectedService, serviceState } from "../../utils/managedService";
import { ServiceActions } from ".";

type ListChange = { listType: InboxListType } & Partial<InboxListFilter>;

const requestsFor = (listType: InboxListType) => ({
  load: loader(`inbox.${listType}`),
  latestCount: latestAnswer<InboxCounts>(),
  /** A list brings its own count: one that was asked for before may be of a former filter. */
  claimCount: placeOnScreen(),
});

/**
 * Built once for the module: a count and a load notice each other only because they use the same
 * entry. Separate entries keep a load of one list from overruling the count of another.
 */
const requests: Record<InboxListType, ReturnType<typeof requestsFor>> = {
  shared: requestsFor("shared"),
  worklist: requestsFor("worklist"),
  ers: requestsFor("ers"),
  completed: requestsFor("completed"),
};

/** The lists whose tabs tell how many cases they hold. */
const COUNTED = [
  { listType: "shared", right: "canReport", count: "sharedCount" },
  { listType: "worklist", right: "canReport", count: "worklistCount" },
  { listType: "ers", right: "canBookErs", count: "ersCount" },
] as const;

/** The cases of the service, whoever holds them. */
export const inboxHandlers = {
  SetServiceInboxSpecialists: SimpleAction(),

  async FetchServiceInboxCases(
    context: HandlerContext<{ listType: InboxListType }>,
    { listType }: { listType: InboxListType } = { listType: "shared" },
  ): Promise<void> {
    const ids = managedService(context);
    if (!ids) return;
    context.dispatchMe({ listType });
    // Comes before the request, so that a count already under way for this list is void from now
    // on, even if it answers first.
    requests[listType].claimCount();
    await requests[listType].load(
      context,
      { ...filterOf(context, listType), serviceId: ids.serviceId },
      {
        // `serviceId` is part of what is loaded but belongs in the path, so it is taken out of the
        // filter that is sent.
        request: ({ serviceId, ...filter }) =>
          http.query<InboxListAnswer>(path`/api/admin/getHospitalDepartmentCases/${serviceId}`, filter),
        async show(answer, { offset, selectedPathwayIds }) {
          const former = plain<InboxListAnswer["pathways"]>(inboxOf(context).get(listType).get("pathways"));
          // An answer may come without pathways. The former ones then stand in, so that nothing
          // looks new or gone.
          const { pathways = former } = answer;
          const { offered, ticks } = offerAnew({ pathways: former }, { pathways }, { pathways: selectedPathwayIds });
          const page = { ...answer, ...offered, listType, offset };
          await context.dispatch(ServiceActions.Actions.FetchedServiceInboxCases(page));
          // New pathways came while some were left out, so the rows lack their cases: with [0]
          // ticked and 2 new, the list is asked for again with [0, 2] on the same page. The answer
          // has to be stored first, because the next round compares with the stored pathways and
          // would otherwise find the same ones new again.
          if (ticks) await fetchUnder(context, { listType, offset, selectedPathwayIds: ticks.pathways });
        },
        onOutdated: tellOutdated(context),
      },
    );
  },
  FetchedServiceInboxCases: SimpleAction<Partial<InboxListAnswer> & { listType: InboxListType; offset: number }>(),

  /** Of each list under its own filter. The open one brings its count by itself. */
  async FetchServiceInboxCaseCount(context: HandlerContext): Promise<void> {
    const ids = managedService(context);
    if (!ids) return;
    context.dispatchMe();
    const service = selectedService(context);
    const open = serviceState(context).get("openInboxList");
    // With shared open and both rights given, worklist and ers are asked for. Without `canBookErs`
    // only worklist is.
    const wanted = COUNTED.filter(({ listType, right }) => listType !== open && service?.get(right));
    await Promise.all(wanted.map((list) => countCases(context, ids.serviceId, list)));
  },
  FetchedServiceInboxCasesCount: SimpleAction<Partial<InboxCounts>>(),

  UpdateServiceInboxFilter: SimpleAction<ListChange>(),

  /** Another filter begins on its first page. */
  async FetchServiceInboxCasesByUpdateFilter(context: HandlerContext<ListChange>, change: ListChange): Promise<void> {
    context.dispatchMe(change);
    // `offset` stands after the spread, so it also replaces one that came with the change.
    await fetchUnder(context, { ...change, offset: 0 });
  },

  async FetchServiceInboxCasesByUpdatePage(
    context: HandlerContext<ListChange>,
    page: { listType: InboxListType; offset: number },
  ): Promise<void> {
    context.dispatchMe(page);
    await fetchUnder(context, page);
  },
};

async function fetchUnder({ dispatch }: Pick<HandlerContext, "dispatch">, change: ListChange): Promise<void> {
  const { FetchServiceInboxCases, UpdateServiceInboxFilter } = ServiceActions.Actions;
  // Must come first: `FetchServiceInboxCases` is told only the list and takes the rest from the
  // stored filter.
  dispatch(UpdateServiceInboxFilter(change));
  await dispatch(FetchServiceInboxCases({ listType: change.listType }));
}

type Counted = (typeof COUNTED)[number];

async function countCases(context: HandlerContext, serviceId: Id, { listType, count }: Counted): Promise<void> {
  const { latestCount, claimCount } = requests[listType];
  // Joined before the request goes out. A load of the same list that starts meanwhile makes the
  // claim anew, and the check below then turns false.
  const isUnderSameFilter = claimCount.join();
  const filter = filterOf(context, listType);
  const counts = await quietly(context, () =>
    latestCount(http.query<InboxCounts>(path`/api/admin/getHospitalDepartmentCasesCount/${serviceId}`, filter)),
  );
  if (!counts || !isUnderSameFilter()) return;
  // The answer has a field for each tab, but it was asked for under the filter of this list, so
  // only this list's number is passed on.
  await context.dispatch(ServiceActions.Actions.FetchedServiceInboxCasesCount({ [count]: counts[count] }));
}

const inboxOf = (context: Pick<HandlerContext, "currentState">) => serviceState(context).get("serviceInbox");

/**
 * The stored filter keeps just the days that were chosen; the others are filled in here at each
 * request. For completed on 1 April 2024 that gives 2 March to 1 April, or a start in 2000 once
 * there is a search key.
 */
function filterOf(context: Pick<HandlerContext, "currentState">, listType: InboxListType): InboxListFilter {
  const filter = plain<InboxListFilter>(inboxOf(context).get(listType).get("filter"));
  return { ...filter, ...daysWithin(inboxPeriod(listType, filter.searchKey), filter) };
}
