import type { FastifyInstance } from "fastify";
import type { AuditPage } from "../../src/js/common/records/AuditRecord";
import { texts } from "../fields";
import { describePage } from "../paging";
import { auditCases, describeEntry } from "../state/cases/auditTrail";
import type { State } from "../state/State";
import { managingIn, SERVICE_PATH } from "./managedServices";

/** Who did what with a service's cases: one trail beside its inbox, the other beside its referrals through e-RS. */
export function auditRoutes(app: FastifyInstance, state: State): void {
  for (const [name, right] of [
    ["caseAudits", "canRead"],
    ["audits", "canBookErs"],
  ] as const) {
    app.post(`${SERVICE_PATH}/${name}`, (request): AuditPage => {
      const { service } = managingIn(state, request, right);
      const entries = auditCases(state, service, texts(request.body, "from", "to", "searchKey"));
      return describePage(request.body, entries, describeEntry);
    });
  }
}
