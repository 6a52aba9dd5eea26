/*
 * Lets a clinician begin a written case, make one of a patient's questionnaire, save it as often
 * as needed and send it. An existing case is looked up with readableCase before a handler touches
 * it, and what the form holds goes into the case through the shared fillIn. After that a handler
 * may pass the draft on, ask for a review or send it. The answer is then described from the case
 * as it stands after these steps, not from the form. The order matters, since a step can end the
 * person's right to go on with the draft.
 */
import type { FastifyInstance } from "fastify";
import type { CaseRecord, PreviousConsultations } from "../../../src/js/common/records/cases/CaseRecord";
import type { NewCall } from "../../../src/js/common/records/cases/NewCall";
import type { PatientFolderRecord } from "../../../src/js/common/records/files/PatientFolderRecord";
import { textList, texts } from "../../fields";
import type { Case } from "../../state/cases/Case";
import { hasReferrer, ownFolder, readableCase } from "../../state/cases/caseAccess";
import { askForReview } from "../../state/cases/caseMails";
import { describeCase, describeFolder } from "../../state/cases/caseRecord";
import { caseSteps, type Situation } from "../../state/cases/caseSteps";
import { describeDraft, describeNewCall } from "../../state/cases/draftRecord";
import { answersIn, beginCase, referralIn, sendWritten } from "../../state/cases/newCase";
import { describePreviousCases, previousCases } from "../../state/cases/previousCases";
import type { Person } from "../../state/people/people";
import type { Session } from "../../state/people/sessions";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

type CaseAnswer = { call: CaseRecord & { newCall: Partial<NewCall> } };

type TextCaseAnswer = CaseAnswer & { folder: PatientFolderRecord; previousConsultations: PreviousConsultations };

/**
 * Answers both a form from a session that the case's review does not know and a fillIn that the
 * case's steps turned down.
 */
const CHANGED = "This case is no draft any more, or somebody else has changed it since.";

/** The written case from its first letter until it is sent. */
export function draftRoutes(app: FastifyInstance, state: State): void {
  /** With its folder, and the first page of the patient's earlier cases. */
  app.post("/consultation/createTextCase", ({ session, body }): TextCaseAnswer => {
    const { person } = session;
    const consultation = beginCase(state, person, "TEXT", body);
    fillIn(session, consultation, body);
    return withFolder(person, consultation, body);
  });

  /** A patient's questionnaire becomes a case. */
  app.post("/consultation/updateQuestionCase", ({ session, body }): TextCaseAnswer => {
    const { person } = session;
    const consultation = readableCase(state, person, texts(body, "id").id);
    // With another service's form, what was written elsewhere since would be lost.
    if (!consultation.review.isKnownTo(session)) throw new Refusal(400, CHANGED);
    // The referral is read on behalf of the case's requester where it has a referrer, and
    // otherwise of whoever makes the case now.
    const clinician = hasReferrer(state, consultation) ? consultation.requester : person;
    // The choice is split off because turnIntoCase takes it; the other fields are put on the case
    // further down, once that step has succeeded.
    const { choice, ...others } = referralIn(state, consultation.patient.practice, clinician, body);
    const isTaken = caseSteps.turnIntoCase({ state, person, consultation }, choice);
    if (!isTaken) throw new Refusal(400, "No case can be made of this questionnaire.");
    // Comes after the check, so that a refused questionnaire keeps its reservation and its old
    // referral fields.
    state.bookings.takeReservation(consultation);
    Object.assign(consultation, others);
    fillIn(session, consultation, body);
    return withFolder(person, consultation, body);
  });

  // The form is filled in before the draft is passed on, because unClaimDraftCase may give it
  // back, and the person could not write to it afterwards.
  app.post("/consultation/saveDraft", ({ session, body }): CaseAnswer => {
    const { person } = session;
    const consultation = readableCase(state, person, texts(body, "id").id);
    fillIn(session, consultation, body);
    passToSecretaries({ state, person, consultation }, body);
    if (texts(body, "requiresDoctorReview").requiresDoctorReview === "true") askForReview(state, consultation, person);
    return answer(person, consultation);
  });

  // Stores the text first, as sendWritten works on the case and not on the form. When there is no
  // service to send it to, this handler does not take the stored text back.
  app.post("/consultation/submitDraft", ({ session, body }): CaseAnswer => {
    const { person } = session;
    const consultation = readableCase(state, person, texts(body, "id").id);
    fillIn(session, consultation, body);
    if (!sendWritten({ state, person, consultation })) throw new Refusal(400, "This case has no service to go to.");
    return answer(person, consultation);
  });

  // Reading does more than describe: it notes the session at the case's review, which
  // updateQuestionCase asks before it accepts a form.
  for (const url of ["/consultation/readDraft/:id", "/consultation/readQuestionCase/:id"]) {
    app.get(url, ({ session, params }): NewCall => {
      const { person } = session;
      const consultation = readableCase(state, person, texts(params, "id").id);
      consultation.review.noteReader(session);
      return describeDraft(state, person, consultation);
    });
  }

  // Shared by the routes that write. A case of another type becomes a written one first, then
  // takes the answers, and the ticked cases are shared last, when the answers have been accepted.
  function fillIn(session: Session, consultation: Case, body: unknown): void {
    const { person } = session;
    const situation = { state, person, consultation, session };
    if (consultation.type !== "TEXT") caseSteps.becomeWritten(situation);
    const isFilledIn = caseSteps.fillIn(situation, answersIn(body), answersIn(body, "prescreenForms"));
    if (!isFilledIn) throw new Refusal(400, CHANGED);
    for (const id of textList(body, "sharedConsultations")) {
      // Deleted since it was ticked, or taken back, and then perhaps a colleague's draft.
      const isDeleted = state.cases.deleted.some((each) => String(each.id) === id);
      if (isDeleted || state.cases.withId(Number(id))?.stage === "draft") continue;
      // An id that belongs to no case at all gets here too, as the test above passes over deleted
      // cases and drafts alone.
      const earlier = readableCase(state, person, id);
      // Only a new tick shares it again, which comes by itself.
      if (!consultation.withheldCases.has(earlier)) caseSteps.share(situation, earlier, true);
    }
  }

  function withFolder(person: Person, consultation: Case, body: unknown): TextCaseAnswer {
    const folder = ownFolder(state, person, String(consultation.folder.id));
    const cases = previousCases(state, person, consultation.patient, consultation);
    return {
      ...answer(person, consultation),
      folder: describeFolder(state, person, folder),
      previousConsultations: describePreviousCases(state, person, consultation, cases, body),
    };
  }

  function answer(person: Person, consultation: Case): CaseAnswer {
    const newCall = describeNewCall(state, consultation);
    return { call: { ...describeCase(state, person, consultation), newCall } };
  }
}

/** Or back from them. Automatic saves leave it open, which changes nothing. */
export function passToSecretaries(situation: Situation, body: unknown): void {
  const { requiresSecretarialReview, unClaimDraftCase } = texts(body, "requiresSecretarialReview", "unClaimDraftCase");
  // The field is text, so "false" counts as given and calls wantReview with false, while an empty
  // one skips the step.
  if (requiresSecretarialReview) caseSteps.wantReview(situation, requiresSecretarialReview === "true");
  // Last: whoever did not begin it may do nothing with it then.
  if (unClaimDraftCase === "true") caseSteps.returnDraft(situation);
}
