import { loader } from "../../../common/actions/loader";
import type { AuditList, AuditPage } from "../../../common/records/AuditRecord";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { http } from "../../../common/utils/http";
import { last30Days } from "../../../common/utils/periods";
import { managedService, serviceAddress } from "../../utils/managedService";
import { ServiceActions } from ".";

/** Days are written "DD/MM/YYYY", as far as they are typed. */
export type AuditFilter = { offset: number; from?: string; to?: string; searchKey?: string };

type Trail = {
  /** Of the list, and at the end of its address. */
  name: "audits" | "caseAudits";
  fetched: "FetchedServiceAuditTrail" | "FetchedServiceCasesAuditTrail";
  /** Sent with each request. */
  fields?: { training: null };
};

const PAGE_SIZE = 10;

/** Who did what with the service's cases. */
export const auditHandlers = {
  /** Beside its referrals through e-RS. */
  FetchServiceAuditTrail: fetching({ name: "audits", fetched: "FetchedServiceAuditTrail", fields: { training: null } }),
  FetchedServiceAuditTrail: SimpleAction<AuditList>(),

  /** Beside its inbox. */
  FetchServiceCasesAuditTrail: fetching({ name: "caseAudits", fetched: "FetchedServiceCasesAuditTrail" }),
  FetchedServiceCasesAuditTrail: SimpleAction<AuditList>(),
};

function fetching({ name, fetched, fields }: Trail) {
  const load = loader(name);
  return async (context: HandlerContext<number>, filter: AuditFilter): Promise<void> => {
    const ids = managedService(context);
    if (!ids) return;
    const days = { from: last30Days.start, to: last30Days.end };
    context.dispatchMe(filter.offset);
    await load(
      context,
      { ...ids, ...days, ...filter, max: PAGE_SIZE },
      {
        request: ({ hospitalId, serviceId, ...query }) =>
          http.post<AuditPage>(`${serviceAddress({ hospitalId, serviceId })}/${name}`, { ...query, ...fields }),
        show: ({ items = [], count = null }, { offset, max }) =>
          context.dispatch(ServiceActions.Actions[fetched]({ items, count, offset, max })),
      },
    );
  };
}
