/*
 * Serves the audit trail of one practice at three addresses, which differ in the body field that
 * lists the people. A request must first come from somebody who may read the practice. Its filter
 * then picks the entries, and one page of them is described for the person signed in.
 */
import type { FastifyInstance } from "fastify";
import type { AuditPage } from "../../../src/js/common/records/cases/AuditRecord";
import { textList } from "../../fields";
import { describePage } from "../../paging";
import { auditPeople, describeEntryFor } from "../../state/cases/auditTrail";
import type { State } from "../../state/State";
import { trailFilterIn } from "../trailFilter";
import { managedPracticeIn, PRACTICE_PATH } from "./practices";

/** By their addresses, with the field that names those whose actions are meant. */
const TRAILS = { "manager/audits": "userIds", "user/audits": "userIds", audits: "doctorIds" };

/** Who did what in a practice. */
export function practiceLogRoutes(app: FastifyInstance, state: State): void {
  for (const [trail, people] of Object.entries(TRAILS)) {
    app.post(`${PRACTICE_PATH}/${trail}`, (request): AuditPage => {
      const practice = managedPracticeIn(state, request, "canRead");
      // Set after the spread, so the people named in this address's own field win.
      const filter = { ...trailFilterIn(request.body), userIds: textList(request.body, people) };
      return describePage(
        request.body,
        auditPeople(state, practice, filter),
        describeEntryFor(state, request.session.person),
      );
    });
  }
}
