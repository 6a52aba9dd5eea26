/*
 * Registers the routes by which a signed-in specialist claims a case, reads what belongs to it,
 * saves drafts and sends or withdraws a report. The handlers go through situationOf, which joins
 * state, person and case into the situation that caseSteps works on. The report routes also build
 * a NewReport with reportIn, since the forms name the same things differently. A step comes back
 * as a success flag, while a refused claim is answered with a word that tells why.
 */
import type { FastifyInstance } from "fastify";
import { choicesIn, texts } from "../../fields";
import { pageIn } from "../../paging";
import { refuseInWord } from "../../refuseInWord";
import { describeDialling } from "../../state/calls/dialling";
import { answersFor, readableCase } from "../../state/cases/caseAccess";
import { caseSteps, type Situation } from "../../state/cases/caseSteps";
import { describeEarlierCases } from "../../state/cases/earlierCases";
import { describeOpenedCase } from "../../state/cases/openedCase";
import type { NewReport } from "../../state/cases/reporting";
import type { Person } from "../../state/people/people";
import type { State } from "../../state/State";
import { destinationIn } from "./handingOn";

const EARLIER_CASES_PAGE = 5;

/** How a specialist takes a case and answers it. */
export function specialistCaseRoutes(app: FastifyInstance, state: State): void {
  const situationOf = (person: Person, fields: unknown): Situation => ({
    state,
    person,
    consultation: readableCase(state, person, texts(fields, "id").id),
  });

  app.post("/consultation/claim", ({ session: { person }, body }, reply) => {
    // Looked up directly, before situationOf asks for a readable case, so that a case back among
    // the drafts is answered with the claim's own word. An id that is no number finds nothing here
    // and goes on to situationOf.
    const found = state.cases.withId(Number(texts(body, "id").id));
    // Its referrer has taken it back, and the service still had it on the screen.
    if (found?.stage === "draft" && answersFor(state, person, found.choice))
      return refuseInWord(reply, "case cannot be claimed");
    const situation = situationOf(person, body);
    const { consultation } = situation;
    if (caseSteps.claim(situation)) {
      // Described after the claim has gone through, so the answer shows the case as claimed.
      const dialling = describeDialling(state, consultation);
      return { call: { ...describeOpenedCase(state, person, consultation), ...dialling }, ...dialling };
    }
    // The claim has failed: a case that already has this person as its specialist was claimed
    // twice, say by a second click.
    const isTheirs = consultation.specialist?.id === person.id;
    return refuseInWord(reply, isTheirs ? "claim the case repeatedly" : "case cannot be claimed");
  });

  app.get("/consultation/requestAccessCode", ({ session: { person }, query }) => ({
    success: caseSteps.requestAccessCode(situationOf(person, query)),
  }));

  app.post("/consultation/markConversationQuestionFileAsRead", ({ session: { person }, body }) => {
    // This form calls the case consultationId, so it is renamed to the id that situationOf reads.
    const { consultationId: id, questionId, fileId } = texts(body, "consultationId", "questionId", "fileId");
    return { success: caseSteps.markAsOpened(situationOf(person, { id }), questionId, fileId) };
  });

  app.post("/consultation/relPatientCompletedCallByCallId", ({ session: { person }, body }) => {
    const { consultation } = situationOf(person, body);
    const { serviceIds } = texts(body, "serviceIds");
    // An empty list must become undefined, because splitting an empty text would give one empty
    // id; "3,7" gives 3 and 7.
    return describeEarlierCases(state, person, consultation, {
      serviceIds: serviceIds ? serviceIds.split(",") : undefined,
      pageOf: pageIn(body, EARLIER_CASES_PAGE),
    });
  });

  app.post("/consultation/draft", ({ session: { person }, body }) => ({
    success: caseSteps.saveDraft(situationOf(person, body), reportIn(body)),
  }));

  app.post("/consultation/draftanswer", ({ session: { person }, body }) => ({
    success: caseSteps.saveAnswer(situationOf(person, body), reportIn(body, "outcomeId")),
  }));

  app.post("/consultation/changeCaseForm", ({ session: { person }, body }) => ({
    success: caseSteps.changeForm(situationOf(person, body)),
  }));

  // The first report, and the answer to a further question.
  for (const [url, outcomeField] of [
    ["/consultation/summary", "outcome"],
    ["/consultation/answer", "outcomeId"],
  ] as const) {
    app.post(url, ({ session: { person }, body }) => ({
      success: caseSteps.queueReport(situationOf(person, body), reportIn(body, outcomeField)),
    }));
  }

  app.post("/consultation/undoSummary/:id", ({ session: { person }, params }) => ({
    success: caseSteps.undoReport(situationOf(person, params)),
  }));
}

function reportIn(body: unknown, outcomeField = "outcome"): NewReport {
  // A form without an outcome yields an empty text, not undefined.
  const { [outcomeField]: outcomeId = "", outcomeDate } = texts(body, outcomeField, "outcomeDate");
  const destination = destinationIn(body, "reassignment");
  return {
    outcomeId,
    outcomeDate,
    // Looked up on demand, as the fields depend on the form: answers("12") reads fields_12.
    answers: (fieldId) => texts(body, `fields_${fieldId}`)[`fields_${fieldId}`],
    // Saved answers name it apart from those that are sent.
    destination: destination.serviceId ? destination : destinationIn(body, "draft"),
    copiesTo: choicesIn(body, "emailAddresses"),
  };
}
