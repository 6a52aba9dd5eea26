import type { FastifyInstance } from "fastify";
import { texts } from "../../fields";
import { organisationStructure } from "../../state/administration/organisationTree";
import { demandSystemRight } from "../../state/administration/systemRights";
import type { State } from "../../state/State";

/** The tree of all organisations: users belong to them, and scheduled reports are narrowed by its groups. */
export function organisationStructureRoutes(app: FastifyInstance, state: State): void {
  app.get("/api/admin/users/structure", ({ session, query }) => {
    demandSystemRight(session.person, "canManageSystemUsers", "canAdministerSystem", "canManageReportConfig");
    return organisationStructure(state, texts(query, "isFetchAll", "ccgId"));
  });
}
