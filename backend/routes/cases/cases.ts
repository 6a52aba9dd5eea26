/*
 * Lets a person open a case, take a step on it or mail its report. Most steps of the referrer
 * stand in one table, from which caseRoutes makes a route for each entry: it looks the case up for
 * the person who asks, takes the step and answers with success and the case as it then is.
 * Sharing, the current call and the mailed report have routes of their own, as they need other
 * fields or another answer. The rules for a step are in caseSteps; here the request's texts are
 * only turned into its arguments.
 */
import type { FastifyInstance } from "fastify";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import { deskOf } from "../../askingPage";
import { type Fields, isUpload, jsonIn, textList, texts } from "../../fields";
import { describeDialling } from "../../state/calls/dialling";
import { readableCase, reportedCase } from "../../state/cases/caseAccess";
import { currentCall } from "../../state/cases/caseLists";
import { mailReport } from "../../state/cases/caseMails";
import { describeCase } from "../../state/cases/caseRecord";
import { caseSteps, type FurtherQuestion, type Situation } from "../../state/cases/caseSteps";
import { answersIn, sendWritten } from "../../state/cases/newCase";
import { describeOpenedCase } from "../../state/cases/openedCase";
import { describeOwnCall } from "../../state/cases/previousCases";
import type { Person } from "../../state/people/people";
import type { State } from "../../state/State";

/** What the referrer's requests ask for. */
const REQUESTS: Record<string, (situation: Situation, body: unknown) => boolean> = {
  rate: (situation, body) => caseSteps.rate(situation, Number(texts(body, "rating").rating)),
  updateOutcome: (situation, body) => caseSteps.recordOutcome(situation, texts(body, "outcomeId").outcomeId),
  resendExternalCaseEmails: (situation) => caseSteps.mailAgain(situation),
  markAsRead(situation, body) {
    // How many reports the reader had on the screen, which lets the step notice one that has come
    // since. Without it the step gets undefined, not a count of 0.
    const { reports } = texts(body, "reports");
    return caseSteps.markAsRead(situation, reports ? Number(reports) : undefined);
  },
  remind: (situation) => caseSteps.remind(situation),
  interrupt: (situation) => caseSteps.interrupt(situation),
  retract: (situation) => caseSteps.retract(situation),
  resubmit: (situation) => sendWritten(situation),
  delete: (situation) => caseSteps.delete(situation),
  retractLastQuestion: (situation) => caseSteps.withdrawQuestion(situation),
  submitRecord: (situation, body) => caseSteps.reflect(situation, texts(body, "record").record),
  addAdditionalQuestions: (situation, body) => caseSteps.ask(situation, questionIn(body)),
  updateDraftText(situation, body) {
    // Saving comes first, and a refused save ends it: nothing is sent then, even with post set,
    // and the answer is false. Without post the text just stays a draft.
    const isSaved = caseSteps.fillIn(situation, answersIn(body));
    return texts(body, "post").post === "true" ? isSaved && sendWritten(situation) : isSaved;
  },
};

export function caseRoutes(app: FastifyInstance, state: State): void {
  // The keys of the table are the last part of the address, so renaming one changes what clients
  // have to call: "rate" answers at /consultation/rate.
  for (const [name, takeStep] of Object.entries(REQUESTS)) {
    app.post(`/consultation/${name}`, ({ session, body }) => {
      const { person } = session;
      // The case is looked up for this person, not just by its id, before the step gets it.
      const consultation = readableCase(state, person, texts(body, "id").id);
      const success = takeStep({ state, person, consultation, session }, body);
      // Described after the step, so the client gets the current state even when the step was
      // refused.
      return { success, consultation: describeCase(state, person, consultation) };
    });
  }

  // Two routes with the same body, which differ only in the flag that they pass on.
  for (const shares of [true, false]) {
    app.post(`/consultation/${shares ? "shareConsultation" : "unshareConsultation"}`, ({ session, body }) => {
      const { person } = session;
      const { consultationId, sharedId } = texts(body, "consultationId", "sharedId");
      const consultation = readableCase(state, person, consultationId);
      // The earlier case goes through the same lookup, as its id comes from the client, too.
      const earlier = readableCase(state, person, sharedId);
      const success = caseSteps.share({ state, person, consultation }, earlier, shares);
      return { success, consultation: describeCase(state, person, consultation) };
    });
  }

  app.get("/consultation/call", ({ session, query }) => callAnswer(session.person, texts(query, "id").id));
  app.get("/consultation/case/:id", ({ session, params }) => callAnswer(session.person, texts(params, "id").id));

  app.route({
    method: ["GET", "POST"],
    url: "/consultation/current",
    handler(request): { call: CaseRecord | null } {
      const { person } = request.session;
      const desk = deskOf(request);
      // The client passes on the message that made it ask.
      const { type, id } = texts(request.body, "type", "id");
      // An id counts only if the message was about a call; that of another message would mean
      // something else.
      const current = currentCall(state, person, desk, type === "call" ? Number(id) : undefined);
      if (!current) return { call: null };
      // At the doctor's desk a call is described as the person's own, at others as an opened case.
      const describe = desk === "doctor" ? describeOwnCall : describeOpenedCase;
      return { call: describe(state, person, current) };
    },
  });

  app.post("/consultation/emailReport", ({ session, body }) => {
    const { id, emailAddress } = texts(body, "id", "emailAddress");
    const { person: by } = session;
    // A lookup of its own, as this needs a case with a report to mail.
    const consultation = reportedCase(state, by, id);
    mailReport(state, consultation, emailAddress, { type: "Email", by });
    state.journal.record({ event: "email_report", person: by, consultation });
    return { success: true };
  });

  function callAnswer(person: Person, id: string): { call: CaseRecord } {
    const consultation = readableCase(state, person, id);
    // Only the specialist who has the case gets the details for dialling; for others the spread of
    // false adds nothing.
    const isTheirsToDial = consultation.isToBeDialled && consultation.specialist?.id === person.id;
    return {
      call: {
        ...describeOpenedCase(state, person, consultation),
        ...(isTheirsToDial && describeDialling(state, consultation)),
      },
    };
  }
}

function questionIn(body: unknown): FurtherQuestion {
  // The questions come as a JSON list and become one text: ["Since when?", "Both eyes?"] gives two
  // lines. Anything but a list gives an empty text, which is left to the step to judge.
  const questions = jsonIn(texts(body, "questions").questions);
  return {
    text: Array.isArray(questions) ? questions.join("\n").trim() : "",
    fileIds: textList(body, "fileIds").map(Number),
    uploads: Object.values(body as Fields).filter(isUpload),
  };
}
