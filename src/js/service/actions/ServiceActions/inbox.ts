import { quietly } from "../../../common/actions/attempt";
import { loader } from "../../../common/actions/loader";
import { tellOutdated } from "../../../common/actions/tellOutdated";
import type {
  InboxCounts,
  InboxListAnswer,
  InboxListFilter,
  InboxListType,
} from "../../../common/records/cases/ServiceInbox";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { plain } from "../../../common/utils/store/persistent";
import { last30Days } from "../../../common/utils/times/periods";
import { managedService, serviceState } from "../../utils/managedService";
import { ServiceActions } from ".";

type ListChange = { listType: InboxListType } & Partial<InboxListFilter>;

const loadCases: Record<InboxListType, ReturnType<typeof loader>> = {
  shared: loader("inbox.shared"),
  worklist: loader("inbox.worklist"),
  ers: loader("inbox.ers"),
  completed: loader("inbox.completed"),
};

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
    await loadCases[listType](
      context,
      { ...filterOf(context, listType), serviceId: ids.serviceId },
      {
        request: ({ serviceId, ...filter }) =>
          http.post<InboxListAnswer>(path`/api/admin/getHospitalDepartmentCases/${serviceId}`, filter),
        show: (answer, { offset }) =>
          context.dispatch(ServiceActions.Actions.FetchedServiceInboxCases({ ...answer, listType, offset })),
        onOutdated: tellOutdated(context),
      },
    );
  },
  FetchedServiceInboxCases: SimpleAction<Partial<InboxListAnswer> & { listType: InboxListType; offset: number }>(),

  /** Under the filter of the shared inbox. */
  async FetchServiceInboxCaseCount(context: HandlerContext): Promise<void> {
    const ids = managedService(context);
    if (!ids) return;
    context.dispatchMe();
    const counts = await quietly(context, () =>
      http.post<InboxCounts>(
        path`/api/admin/getHospitalDepartmentCasesCount/${ids.serviceId}`,
        filterOf(context, "shared"),
      ),
    );
    if (counts) await context.dispatch(ServiceActions.Actions.FetchedServiceInboxCasesCount(counts));
  },
  FetchedServiceInboxCasesCount: SimpleAction<InboxCounts>(),

  UpdateServiceInboxFilter: SimpleAction<ListChange>(),

  /** Another filter begins on its first page. */
  async FetchServiceInboxCasesByUpdateFilter(context: HandlerContext<ListChange>, change: ListChange): Promise<void> {
    context.dispatchMe(change);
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
  dispatch(UpdateServiceInboxFilter(change));
  await dispatch(FetchServiceInboxCases({ listType: change.listType }));
}

function filterOf(context: Pick<HandlerContext, "currentState">, listType: InboxListType): InboxListFilter {
  const filter = plain<InboxListFilter>(serviceState(context).get("serviceInbox").get(listType).get("filter"));
  return { ...filter, from: filter.from ?? last30Days.start, to: filter.to ?? last30Days.end };
}
