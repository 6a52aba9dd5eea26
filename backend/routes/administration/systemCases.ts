/*
 * Serves the administrators' pages on cases: finding a case with its trail, deleting cases or
 * rejecting requests for that, and reading who did what. Each route is bound to one of two rights,
 * `canAdministerSystem` for finding and the system's trail, `canDeleteCase` for the rest. A
 * request passes the check of its right, then its id is turned into a `Case` where it names one,
 * and the state's functions do the work. Lists run through a filter read from the query or body
 * and then through `describePage`.
 */
import type { FastifyInstance, FastifyReply, FastifyRequest } from "fastify";
import type { AuditPage } from "../../../src/js/common/records/cases/AuditRecord";
import type { CaseListEntry, CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { DeletedCaseAnswer } from "../../../src/js/common/records/cases/DeletedCase";
import { textList, texts } from "../../fields";
import { describePage } from "../../paging";
import { refuseInWord } from "../../refuseInWord";
import { demandSystemRight } from "../../state/administration/systemRights";
import { auditCase, auditDeletions, auditSystem, describeEntryFor, listDeletions } from "../../state/cases/auditTrail";
import type { Case } from "../../state/cases/Case";
import { deleteCase } from "../../state/cases/caseDeletion";
import { describeDeletedCase, describeDeletedChoices, searchDeleted } from "../../state/cases/deletedCases";
import {
  describeDeletionRequest,
  listDeletionRequests,
  pendingRequest,
  rejectDeletion,
} from "../../state/cases/deletionRequests";
import { anyCase, describeFound, describeToDelete, isDeleted } from "../../state/cases/foundCase";
import type { SystemRight } from "../../state/people/people";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { sendFile } from "../../uploads";
import { systemFilterIn, trailFilterIn } from "../trailFilter";

const DELETION = "/api/admin/deleteCase";

/** What the system's administrators do with cases, and where they read who did what. */
export function systemCaseRoutes(app: FastifyInstance, state: State): void {
  const finding = forHoldersOf("canAdministerSystem");
  const deleting = forHoldersOf("canDeleteCase");

  app.get("/consultation/findCaseById/:id", finding, (request): { call: Partial<CaseListEntry> } => ({
    call: describeFound(state, request.session.person, caseIn(request)),
  }));

  app.get("/consultation/findCaseAuditById/:id", finding, (request): { audits: AuditPage } => {
    const entries = auditCase(state, caseIn(request), trailFilterIn(request.query));
    // Entries are described for the person who asks, so the same trail need not read alike for two
    // administrators.
    return { audits: describePage(request.query, entries, describeEntryFor(state, request.session.person)) };
  });

  app.post(
    "/api/admin/system/audit",
    finding,
    ({ session: { person }, body }): AuditPage =>
      describePage(body, auditSystem(state, systemFilterIn(body)), describeEntryFor(state, person)),
  );

  app.get("/consultation/searchCase/:id", deleting, (request, reply): FastifyReply | { call: CaseRecord } => {
    const found = caseIn(request);
    // A deleted case is refused here, since this route serves the choice of a case to delete.
    // `findCaseById` has no such check and describes deleted cases too.
    if (isDeleted(state, found)) return refuseInWord(reply, "case has been deleted");
    return { call: describeToDelete(state, request.session.person, found) };
  });

  app.post(DELETION, deleting, (request, reply): FastifyReply | { success: true } => {
    const { caseId, ...fields } = texts(request.body, "caseId", "requestEmail", "reasonForDeletion", "fromAdmin");
    // The checks go from the case to the request, the requester and the reason, and the first that
    // fails decides the answer. `deleteCase` comes after all of them, so a refused deletion
    // changes nothing.
    const consultation = caseWithId(caseId);
    if (isDeleted(state, consultation)) return refuseInWord(reply, "case has been deleted");
    // The list that the request was accepted from may be an old one.
    const isAccepted = fields.fromAdmin === "false";
    // A deletion that doesn't come from the list of requests skips this check and needs no
    // request.
    if (isAccepted && !pendingRequest(state, consultation)) return refuseInWord(reply, "not requested");
    const requester = state.people.named(fields.requestEmail);
    if (!requester) return refuseInWord(reply, "requester not found");
    // Trimmed before it is checked and stored: a reason of blanks alone becomes empty and is
    // refused.
    const reason = fields.reasonForDeletion.trim();
    if (!reason) throw new Refusal(400, "A reason is missing.");
    deleteCase(state, request.session.person, consultation, { requester, reason });
    return { success: true };
  });

  app.post(`${DELETION}/deletedCase`, deleting, ({ session: { person }, body }): DeletedCaseAnswer => {
    const filter = {
      ...trailFilterIn(body),
      types: selectionIn(body, "types"),
      services: selectionIn(body, "selectedServicesIds"),
      pathways: selectionIn(body, "selectedPathwayIds"),
      outcomes: selectionIn(body, "selectedOutcomeIds"),
    };
    const page = describePage(body, searchDeleted(state, filter), (row) => describeDeletedCase(state, person, row));
    // The choices are taken from the whole state and not from `filter`, so a narrow search doesn't
    // shrink what can be chosen next.
    return { ...page, ...describeDeletedChoices(state) };
  });

  app.post(`${DELETION}/request`, deleting, ({ body }) => {
    return describePage(body, listDeletionRequests(state, trailFilterIn(body)), describeDeletionRequest);
  });

  app.post(`${DELETION}/rejectRequest/:id`, deleting, (request) => {
    rejectDeletion(state, texts(request.params, "id").id);
    return { success: true };
  });

  app.post(`${DELETION}/audit`, deleting, ({ session: { person }, body }): AuditPage => {
    return describePage(body, auditDeletions(state, trailFilterIn(body)), describeEntryFor(state, person));
  });

  app.get(`${DELETION}/auditDownload`, deleting, ({ query }, reply): FastifyReply => {
    // Takes the same filter as the audit list but isn't cut into pages, so the file holds all
    // entries that match.
    return sendFile(reply, listDeletions("Deleted cases.csv", auditDeletions(state, trailFilterIn(query))));
  });

  // Defined below the routes that use it. This works because the handlers run only when a request
  // comes in, after this function has finished.
  const caseIn = ({ params }: FastifyRequest): Case => caseWithId(texts(params, "id").id);

  function caseWithId(id: string): Case {
    const found = anyCase(state, id);
    if (!found) throw new Refusal(404, "There is no such case.");
    return found;
  }
}

/** Each tab of their page has its right. */
const forHoldersOf = (right: SystemRight) => ({
  // Fastify runs `onRequest` before it parses the body and calls the handler, so somebody without
  // the right can't learn from the answer whether a case exists.
  onRequest: async ({ session }: FastifyRequest) => demandSystemRight(session.person, right),
});

/** Everything is asked for by an empty text; a list without entries is not sent at all. */
function selectionIn(body: unknown, name: string): string[] | null {
  const selected = textList(body, name);
  // A single empty text, `[""]`, becomes null for no restriction. `["TEXT"]` stays as it is, and
  // so does an empty list, which therefore doesn't mean everything.
  return selected.length === 1 && selected[0] === "" ? null : selected;
}
