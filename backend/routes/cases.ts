/*
 * Lets referrers act on their own cases, and people read the cases that they may see. The entries
 * of `STEPS` become POST routes that share one course: `ownCase` finds the case, the step says
 * whether the case could take it, a success is announced, and the case is described in the answer
 * either way. Reading and mailing a report go through `readableCase` instead. The two steps that
 * have to gather more from the request, `askFurther` and `changeDraft`, stand below the routes.
 */
import type { FastifyInstance } from "fastify";
import type { CaseRecord } from "../../src/js/common/records/CaseRecord";
import type { FieldAnswer } from "../../src/js/common/records/ReferralForm";
import type { Id } from "../../src/js/common/records/UserRecord";
import { type Fields, isUpload, jsonIn, textList, texts } from "../fields";
import type { Case } from "../state/Case";
import { ownCase, readableCase } from "../state/caseAccess";
import { currentCall, deskOf } from "../state/caseLists";
import { isSecureAddress, mailReport, remindSpecialists } from "../state/caseMails";
import { announce } from "../state/caseNews";
import { describeCase } from "../state/caseRecord";
import { caseSettingsOf } from "../state/choice";
import { answersOn } from "../state/formAnswers";
import type { Person } from "../state/people";
import { Refusal } from "../state/Refusal";
import type { State } from "../state/State";

type Step = { state: State; own: Case; person: Person; body: unknown };

/** What the referrer does with a case; each tells whether the case could take that step. */
const STEPS: Record<string, (step: Step) => boolean> = {
  rate: ({ own, body }) => own.rate(Number(texts(body, "rating").rating)),
  markAsRead: ({ own }) => own.markAsRead(),
  remind: ({ state, own }) => remindSpecialists(state, own),
  retract: ({ own }) => own.retract(),
  resubmit: ({ own }) => own.send(),
  retractLastQuestion: ({ own }) => own.withdrawQuestion(),
  submitRecord: ({ own, body }) => own.reflect(texts(body, "record").record),
  addAdditionalQuestions: askFurther,
  updateDraftText: changeDraft,
  delete({ state, own }) {
    // A case that has been sent stays. After the removal the route still announces and describes
    // this same object, so it has to remain usable.
    if (own.stage !== "draft") return false;
    state.cases.remove(own);
    return true;
  },
};

export function caseRoutes(app: FastifyInstance, state: State): void {
  // The key is part of the address: `rate` answers at /consultation/rate. A new entry gets the
  // ownership check and the announcement from this loop and need not repeat them.
  for (const [name, step] of Object.entries(STEPS)) {
    app.post(`/consultation/${name}`, ({ session: { person }, body }) => {
      const own = ownCase(state, person, texts(body, "id").id);
      const success = step({ state, own, person, body });
      if (success) announce(state, own);
      // A step that the case could not take is no error status: the page gets `success: false` and
      // the case as it stands.
      return { success, consultation: describeCase(state, person, own) };
    });
  }

  app.get("/consultation/call", ({ session, query }) => callAnswer(session.person, texts(query, "id").id));
  app.get("/consultation/case/:id", ({ session, params }) => callAnswer(session.person, texts(params, "id").id));

  app.route({
    method: ["GET", "POST"],
    url: "/consultation/current",
    handler({ session: { person } }): { call: CaseRecord | null } {
      const current = currentCall(state, person, deskOf(state, person));
      return { call: current ? describeCase(state, person, current) : null };
    },
  });

  for (const shares of [true, false]) {
    app.post(`/consultation/${shares ? "shareConsultation" : "unshareConsultation"}`, ({ session, body }) => {
      const { consultationId, sharedId } = texts(body, "consultationId", "sharedId");
      // The two cases are held to different rules: the one that changes has to be the person's
      // own, the earlier one need only be readable.
      const own = ownCase(state, session.person, consultationId);
      const earlier = readableCase(state, session.person, sharedId);
      // Compared by identity, so this relies on the cases of one patient holding the same patient
      // object.
      if (earlier.patient !== own.patient) throw new Refusal(403, "This is another patient's case.");
      if (shares) own.sharedCases.add(earlier);
      else own.sharedCases.delete(earlier);
      announce(state, own);
      return { success: true, consultation: describeCase(state, session.person, own) };
    });
  }

  app.post("/consultation/emailReport", ({ session, body }) => {
    const { id, emailAddress } = texts(body, "id", "emailAddress");
    mailReport(state, readableCase(state, session.person, id), emailAddress);
    return { success: true };
  });

  app.post("/consultation/verifySecureEmails", ({ body }) => {
    // One bad address fails the whole list; an empty list passes.
    const isSecure = textList(body, "emails").every(isSecureAddress);
    return isSecure ? { success: true } : { success: false, message: "invalid email" };
  });

  function callAnswer(person: Person, id: string): { call: CaseRecord } {
    return { call: describeCase(state, person, readableCase(state, person, id)) };
  }
}

/** Files of the case's folder come by their ids, others with the request; neither are listed among the case's own. */
function askFurther({ state, own, person, body }: Step): boolean {
  // Several questions become one text: ["How long?", "Which dose?"] is asked as two lines.
  // Anything that is not a list gives an empty text, and the step is refused.
  const questions = jsonIn(texts(body, "questions").questions);
  const text = Array.isArray(questions) ? questions.join("\n").trim() : "";
  // This comes before the uploads are stored, so a question refused here leaves no files behind in
  // the folder.
  if (!own.isReplyable || !text) return false;
  const attached = textList(body, "fileIds").map((id) => own.folder.file(Number(id)));
  const brought = Object.values(body as Fields)
    .filter(isUpload)
    .map((upload) => state.folders.store(own.folder, upload, { hidden: true }));
  return own.ask(person, text, [...attached, ...brought]);
}

/** The form's answers come as JSON texts with `id` and `value`; with `post` the draft is sent. */
function changeDraft({ own, body }: Step): boolean {
  if (own.stage !== "draft") return false;
  // Ids become text, so 7 and "7" are the same key. If an id comes twice, the later answer wins.
  const answers = new Map(
    textList(body, "inputForms").map((text) => {
      const { id, value } = (jsonIn(text) ?? {}) as { id?: Id; value?: FieldAnswer };
      return [String(id), value];
    }),
  );
  const form = own.choice && caseSettingsOf(own.choice).inputForm;
  // A request without answers leaves the stored ones alone, so sending a draft does not empty it.
  if (answers.size > 0) own.fieldValues = answersOn(form, (id) => answers.get(id));
  // Saving alone counts as done. With `post` the result is that of `send()`, which runs after the
  // answers are in place.
  return texts(body, "post").post !== "true" || own.send();
}
