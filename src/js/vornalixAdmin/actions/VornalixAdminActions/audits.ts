/*
 * Loads two audit trails a page at a time and opens one of them as a download. Both fetch handlers
 * come from the same factory, which is given a name, an address and the action that takes the
 * page. A call completes the filter, queries the address and dispatches the items with the offset
 * and page size that were asked for.
 */
import { loader } from "../../../common/actions/loader";
import type { AuditFilter, AuditList, AuditPage } from "../../../common/records/cases/AuditRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { openBrowser } from "../../../common/utils/detectBroswer";
import { formEncode } from "../../../common/utils/server/formEncode";
import { http } from "../../../common/utils/server/http";
import { SERVER_ADDRESS } from "../../../common/utils/server/settings";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { wholeFilter } from "../../../common/utils/times/trailFilter";
import { VornalixAdminActions } from ".";

type Trail = {
  /** Of the list. */
  name: string;
  address: string;
  fetched: (page: AuditList) => DeferredAction<unknown>;
};

/** Who did what: this week, unless other days are given. */
export const auditHandlers = {
  /** In the whole system. Without users everybody is meant. */
  FetchSystemManagerAudit: fetching<AuditFilter & { userIds?: Id[] }>({
    name: "systemAudits",
    address: "/api/admin/system/audit",
    // Wrapped in a function because the action set is built from these handlers and does not exist
    // yet while this module is evaluated. The written return type keeps type inference from
    // running in a circle.
    fetched: (page): DeferredAction<unknown> => VornalixAdminActions.Actions.FetchedSystemManagerAudit(page),
  }),
  FetchedSystemManagerAudit: SimpleAction<AuditList>(),

  /** About the deletion of cases. */
  FetchCaseManagerAudit: fetching<AuditFilter>({
    name: "deletionAudits",
    address: "/api/admin/deleteCase/audit",
    fetched: (page): DeferredAction<unknown> => VornalixAdminActions.Actions.FetchedCaseManagerAudit(page),
  }),
  FetchedCaseManagerAudit: SimpleAction<AuditList>(),

  /** The same as a table, with all its pages. */
  DownloadCaseManagerAudit(_context: HandlerContext, filter: Required<Omit<AuditFilter, "offset">>): void {
    const { from, to, searchKey } = filter;
    // Picked one by one, so that nothing else the filter may carry at run time gets into the
    // address.
    const query = formEncode({ from, to, searchKey });
    openBrowser(`${SERVER_ADDRESS}/api/admin/deleteCase/auditDownload?${query}`, "_system");
  },
};

function fetching<Filter extends AuditFilter>({ name, address, fetched }: Trail) {
  // Made once for each handler, not for each call, so that successive fetches share one loader.
  const load = loader(name);
  return async (context: HandlerContext, filter: Filter): Promise<void> => {
    context.dispatchMe();
    await load(context, wholeFilter(filter), {
      request: (query) => http.query<AuditPage>(address, query),
      show: ({ items = [], count = null }, { offset, max }) => context.dispatch(fetched({ items, count, offset, max })),
    });
  };
}
