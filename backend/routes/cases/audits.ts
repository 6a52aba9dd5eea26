/*
 * Registers POST and GET routes on a service's path that show entries of its audit trail. Two of
 * them page through entries about cases; the other two share trailIn, which gathers entries about
 * people, and answer with a page or a CSV file. Each request first goes to managingIn, which
 * settles the service from the request and the rights named, and only then is the trail filtered
 * by the body or query.
 */
import type { FastifyInstance, FastifyReply, FastifyRequest } from "fastify";
import type { AuditPage } from "../../../src/js/common/records/cases/AuditRecord";
import type { UserEntry } from "../../../src/js/common/records/people/UserEntry";
import { describePage } from "../../paging";
import { auditCases, auditPeople, describeEntryFor, listEntries, peopleOfTrail } from "../../state/cases/auditTrail";
import type { Entry } from "../../state/journal";
import { serviceKey } from "../../state/people/organisations";
import type { State } from "../../state/State";
import { sendFile } from "../../uploads";
import { peopleIn } from "../figures/reportFilter";
import { managingIn, SERVICE_PATH } from "../services/managedServices";
import { trailFilterIn } from "../trailFilter";

/** Who did what with a service's cases: beside its inbox, and beside its figures and its referrals through e-RS. */
export function auditRoutes(app: FastifyInstance, state: State): void {
  // The first element is the last part of the path and the rest are the rights spread into
  // managingIn, so a further list with the same answer needs only a row here.
  for (const [name, ...rights] of [
    ["caseAudits", "canRead"],
    ["audits", "canBookErs", "canReport"],
  ] as const) {
    app.post(`${SERVICE_PATH}/${name}`, (request): AuditPage => {
      const { service } = managingIn(state, request, ...rights);
      const entries = auditCases(state, service, trailFilterIn(request.body));
      return describePage(request.body, entries, describeEntryFor(state, request.session.person));
    });
  }

  app.post(`${SERVICE_PATH}/adminAudits`, (request): AuditPage & { users: UserEntry[] } => {
    // The users returned are those of the whole trail, even when the request chose only a few of
    // them.
    const { users, entries } = trailIn(request, request.body);
    return { ...describePage(request.body, entries, describeEntryFor(state, request.session.person)), users };
  });

  app.get(
    `${SERVICE_PATH}/adminAuditsDownload`,
    (request, reply): FastifyReply =>
      sendFile(reply, listEntries("Audit trail.csv", trailIn(request, request.query).entries)),
  );

  /** What the service's people did. Who has chosen nobody sees everybody. */
  function trailIn(request: FastifyRequest, fields: unknown): { users: UserEntry[]; entries: Entry[] } {
    const organisation = serviceKey(managingIn(state, request, "canRead").service);
    const users = peopleOfTrail(state, organisation);
    const chosen = [...peopleIn(fields, "doctorIds")];
    // An empty choice widens to everybody: with users 3 and 7 and nobody chosen, the filter gets
    // "3" and "7". Both sources end as strings.
    const userIds = (chosen.length > 0 ? chosen : users.map(({ id }) => id)).map(String);
    // The spread comes first, so these userIds win over any that trailFilterIn might return.
    const filter = { ...trailFilterIn(fields), userIds };
    return { users, entries: auditPeople(state, organisation, filter) };
  }
}
