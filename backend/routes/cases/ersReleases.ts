/*
 * Gives a service's managers the lists of its referrals to e-RS and the three actions on them:
 * release, give up and settle by hand. Lists first find the service through the session, which
 * also checks the canBookErs right, and then describe one page of rows. Actions build a situation
 * from the case's id and leave the decision to caseSteps. A step that declines to abandon or
 * resolve becomes a refusal with 400, while a failed release is told in the body of an ordinary
 * answer.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import type { ErsListName, ErsListPage } from "../../../src/js/common/records/cases/ErsLists";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import { jsonIn, texts } from "../../fields";
import { describePage } from "../../paging";
import { count, id, listOf, optionalText, type Reader, recordOf } from "../../readers";
import { existingCase } from "../../state/cases/caseAccess";
import { caseSteps, type Situation } from "../../state/cases/caseSteps";
import { describeReferral, filterReferrals, listReferrals } from "../../state/cases/ersLists";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { serviceManagedBy } from "../../state/services/servicePeople";

/**
 * Pairs the last part of each address with the name under which filterReferrals knows the list.
 */
const FILTERED_LISTS: [path: string, list: ErsListName][] = [
  ["failedConsultation", "failed"],
  ["submittedErsConsultations", "submitted"],
  ["resolveConsultation", "resolve"],
];

/** How a service's managers send its cases on to the e-Referral Service, and follow what becomes of them. */
export function ersReleaseRoutes(app: FastifyInstance, state: State): void {
  /** Lists name no service: it is the one that the page works for. */
  const serviceOf = ({ session: { person, current } }: FastifyRequest) =>
    serviceManagedBy(state, person, String(current.currentManagingServiceId), "canBookErs");
  // The case is looked up by its id without regard to the person, so whether they may act on it is
  // left to the steps, which get both.
  const situationIn = ({ session: { person } }: FastifyRequest, fields: unknown): Situation => ({
    state,
    person,
    consultation: existingCase(state, texts(fields, "id").id),
  });

  app.get("/api/admin/ers/consultation", (request) => {
    const { query, session } = request;
    const { submitted, idOnly } = texts(query, "submitted", "idOnly");
    const service = serviceOf(request);
    const rows = listReferrals(state, service, submitted === "true" ? "submitted" : "unsubmitted");
    const page = describePage(query, rows, (row) =>
      idOnly === "true" ? row.consultation.id : describeReferral(state, session.person, row),
    );
    // Counted over the whole list of failures, whichever list and page were asked for.
    return { ...page, failedCount: listReferrals(state, service, "failed").length };
  });

  for (const [path, list] of FILTERED_LISTS) {
    app.post(`/api/admin/ers/${path}`, (request): ErsListPage => {
      const filter = filterIn(jsonIn(texts(request.body, "filter").filter));
      // The choices are what the page offers for ticking; they are sent next to the rows and not
      // cut to the page.
      const { selected, choices } = filterReferrals(state, serviceOf(request), list, filter);
      return {
        ...describePage(filter, selected, (row) => describeReferral(state, request.session.person, row)),
        ...choices,
      };
    });
  }

  app.post("/api/ers/submitCaseToErs", (request, reply) => {
    const answer = caseSteps.submitToErs(situationIn(request, request.body), request.session);
    // The HTTP status stays 200 here, so a caller has to read the status in the body to notice a
    // failed release.
    if (answer.status !== 200)
      return { status: answer.status, error: { code: String(answer.status), text: answer.error } };
    if (answer.isLost) {
      // Takes the answer out of Fastify's hands, which would otherwise complete it. The socket is
      // destroyed in the callback of write, after the first character was handed over.
      reply.hijack();
      // Browsers silently repeat a request to which nothing was answered: this answer breaks off after its beginning.
      reply.raw.writeHead(200, { "content-type": "application/json" });
      reply.raw.write("{", () => request.raw.socket.destroy());
      return reply;
    }
    return { status: 200, ubrn: answer.ubrn };
  });

  app.post("/api/ers/abandonSubmission", (request) => {
    if (!caseSteps.abandonSubmission(situationIn(request, request.body))) refuse();
    return { status: 200 };
  });

  app.post("/api/admin/ers/resolveFailedErsConsultation/:id", (request) => {
    const { ersOutcome } = texts(request.body, "ersOutcome");
    // The id comes from the address and the explanation from the body. Trimming turns a blank
    // explanation into an empty one.
    if (!caseSteps.resolveFailure(situationIn(request, request.params), ersOutcome.trim())) refuse();
    return { status: 200 };
  });
}

/** Nothing selected is no restriction. */
const selection: Reader<Id[] | undefined> = (given) => {
  const selected = listOf(id)(given);
  return selected.length > 0 ? selected : undefined;
};

const filterIn = recordOf({
  offset: count,
  max: count,
  from: optionalText,
  to: optionalText,
  submitFrom: optionalText,
  submitTo: optionalText,
  searchKey: optionalText,
  types: selection,
  clinicians: selection,
  pathways: selection,
  outcomes: selection,
});

function refuse(): never {
  throw new Refusal(400, "The case does not wait for this.");
}
