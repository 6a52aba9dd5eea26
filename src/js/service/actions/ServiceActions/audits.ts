import { changeLogOf } from "../../../common/actions/changeLog";
import { loader } from "../../../common/actions/loader";
import type { ConfigurationChangeLog } from "../../../common/records/administration/ConfigurationChange";
import type { AuditFilter, AuditList, AuditPage } from "../../../common/records/cases/AuditRecord";
import type { UserEntry } from "../../../common/records/people/UserEntry";
import type { Id } from "../../../common/records/people/UserRecord";
import { nodeAddress } from "../../../common/utils/cases/nodeAddress";
import { openBrowser } from "../../../common/utils/detectBroswer";
import { formEncode, type RequestFields } from "../../../common/utils/server/formEncode";
import { http } from "../../../common/utils/server/http";
import { SERVER_ADDRESS } from "../../../common/utils/server/settings";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { ticksOf } from "../../../common/utils/store/ticks";
import { askedPeriod } from "../../../common/utils/times/reportingPeriod";
import { idsAt } from "../../utils/configurationNode";
import { managedService, ownServiceAddress, serviceAddress, serviceState } from "../../utils/managedService";
import { ServiceActions } from ".";

/** `users`: those whose actions it can be narrowed to. */
type PeoplesAuditList = AuditList & { users?: UserEntry[] };

type Trail = {
  /** Of the list, and at the end of its address. */
  name: "audits" | "caseAudits" | "adminAudits";
  fetched: (page: PeoplesAuditList) => DeferredAction<unknown>;
  /** Sent with each request. */
  fieldsOf?: (context: Pick<HandlerContext, "currentState">) => RequestFields;
};

const PAGE_SIZE = 10;

/** Who did what with the service's cases, and what its people did. */
export const auditHandlers = {
  /** Beside its referrals through e-RS, and beside its figures. */
  FetchServiceAuditTrail: fetching({
    name: "audits",
    fetched: (page): DeferredAction<unknown> => ServiceActions.Actions.FetchedServiceAuditTrail(page),
    fieldsOf: () => ({ training: null }),
  }),
  FetchedServiceAuditTrail: SimpleAction<AuditList>(),

  /** Beside its inbox. */
  FetchServiceCasesAuditTrail: fetching({
    name: "caseAudits",
    fetched: (page): DeferredAction<unknown> => ServiceActions.Actions.FetchedServiceCasesAuditTrail(page),
  }),
  FetchedServiceCasesAuditTrail: SimpleAction<AuditList>(),

  /** Of its people. When nobody is named everybody is meant, also who has joined since. */
  FetchServiceAdminAuditTrail: fetching({
    name: "adminAudits",
    fetched: (page): DeferredAction<unknown> => ServiceActions.Actions.FetchedServiceAdminAuditTrail(page),
    fieldsOf: (context) => ({ doctorIds: [...(trailOf(context).get("selectedDoctors") ?? [])] }),
  }),
  FetchedServiceAdminAuditTrail: SimpleAction<PeoplesAuditList>(),

  async UpdateSelectUsers(
    context: HandlerContext<Id[]>,
    { items, ...filter }: AuditFilter & { items: Id[] },
  ): Promise<void> {
    context.dispatchMe(items);
    await context.dispatch(ServiceActions.Actions.FetchServiceAdminAuditTrail(filter));
  },

  /** As a table, with the actions of those who are ticked. */
  DownloadServiceAdminAuditTrail(
    context: HandlerContext,
    { from, to, searchKey }: Required<Omit<AuditFilter, "offset">>,
  ): void {
    const users = trailOf(context)
      .get("users")
      .map((user) => user.get("id"));
    const doctorIds = ticksOf(users.toArray(), trailOf(context).get("selectedDoctors")).join(",");
    const query = formEncode({ from, to, searchKey, doctorIds });
    openBrowser(`${SERVER_ADDRESS}${ownServiceAddress(context)}/adminAuditsDownload?${query}`, "_system");
  },

  /** Of the service itself, or of the pathway or triage hub that is chosen. */
  FetchServiceChangeLog: changeLogOf({
    address: changeLogAddress,
    users: (context) => serviceState(context).get("changeLog").get("users"),
    fetched: (log): DeferredAction<unknown> => ServiceActions.Actions.FetchedServiceChangeLog(log),
  }),
  FetchedServiceChangeLog: SimpleAction<ConfigurationChangeLog>(),
};

const trailOf = (context: Pick<HandlerContext, "currentState">) => serviceState(context).get("auditLogsParams");

/** The server has an address for each node's log, and calls what a node is not part of 0. */
function changeLogAddress(context: Pick<HandlerContext, "currentState">): string {
  const logs = serviceState(context).get("configurationLogs");
  const tree = logs.get("tree");
  const { pathwayId = 0, triageHubId = 0 } = tree ? idsAt(tree, logs.get("selectedKey")) : {};
  return `${ownServiceAddress(context)}${nodeAddress({ pathwayId, triageHubId })}/records`;
}

function fetching({ name, fetched, fieldsOf }: Trail) {
  const load = loader(name);
  return async (context: HandlerContext<number>, filter: AuditFilter): Promise<void> => {
    const ids = managedService(context);
    if (!ids) return;
    const { start: from, end: to } = askedPeriod(serviceState(context));
    context.dispatchMe(filter.offset);
    await load(
      context,
      { ...ids, from, to, ...filter, max: PAGE_SIZE, ...fieldsOf?.(context) },
      {
        request: ({ hospitalId, serviceId, ...query }) =>
          http.query<AuditPage & Pick<PeoplesAuditList, "users">>(
            `${serviceAddress({ hospitalId, serviceId })}/${name}`,
            query,
          ),
        show: ({ items = [], count = null, users }, { offset, max }) =>
          context.dispatch(fetched({ items, count, offset, max, ...(users && { users }) })),
      },
    );
  };
}
