import type { CompletedQuestionnaire } from "../../../src/js/common/records/forms/CompletedQuestionnaire";
import type { Upload } from "../../fields";
import { textOfAnswers } from "../cases/answerText";
import { refersPatients, worksAt } from "../cases/caseAccess";
import { mailboxInstead } from "../cases/caseMails";
import { announce } from "../cases/caseNews";
import { textOfPatient } from "../cases/caseText";
import { written } from "../cases/exchangeRecord";
import { type Answers, answersOn, shownAnswers } from "../cases/formAnswers";
import { mustBeAccepted } from "../files/folders";
import { textPages } from "../files/textPages";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import type { Interaction, Response } from "./Interaction";
import { ownInteraction } from "./interactions";
import { describeWithPractice } from "./patientForCase";

/** Where a file names the answers that came with it. */
const QUESTIONNAIRE_ID = "Vornalix/QuestionnaireId";

type PatientSubmission = {
  uploads: Upload[];
  consented: boolean;
  /** For the questionnaire, and then for the secondary one, however often it was answered. */
  answers: Answers[];
};

/** Nobody else at a service sees what comes for one of its specialists, who may have left it. */
export function hasReceiver({ memberships }: State, { owner, patient: { practice } }: Interaction): boolean {
  return practice.kind !== "service" || memberships.atWork(owner, practice)?.roles.isSpecialist === true;
}

/** All that a patient sends comes at once; either everything is kept or nothing. */
export function receiveSubmission(state: State, interaction: Interaction, submission: PatientSubmission): void {
  const { uploads, consented, answers } = submission;
  const { invitation, folder, patient, questionnaireCase, owner } = interaction;
  const { questionnaire, secondaryQuestionnaire } = invitation;
  if (!interaction.isAwaited || !hasReceiver(state, interaction)) {
    throw new Refusal(409, "This link has been used already, or is no longer valid.");
  }
  const forms = answers.map((_, index) => (index === 0 ? questionnaire : secondaryQuestionnaire));
  const responses = answers.flatMap((given, index): Response[] => {
    const form = forms[index];
    return form ? [{ form, fieldValues: shownAnswers(answersOn(form, given)) }] : [];
  });
  if (uploads.length + responses.length === 0) throw new Refusal(400, "Nothing was sent.");
  uploads.forEach(mustBeAccepted);

  interaction.responses.push(...responses);
  interaction.complete();
  const marks = { consented, uploadFromPatient: true };
  for (const [index, upload] of uploads.entries()) {
    const set = Math.min(index, responses.length - 1);
    state.folders.store(folder, upload, { ...marks, metadata: set < 0 ? null : linkTo(interaction, set) });
  }
  const sheets = responses.map(({ form, fieldValues }, set) => {
    const text = [textOfPatient(patient), `Answered on ${written(Date.now())}`, textOfAnswers(fieldValues, form)];
    const sheet = textPages(`${form.name}.pdf`, form.name, text.join("\n\n"));
    // It tells whose answers they are, which nobody is taught with.
    const ownMarks = { ...marks, consented: false, hasPid: true };
    return state.folders.store(folder, sheet, { ...ownMarks, metadata: linkTo(interaction, set) });
  });

  if (questionnaireCase?.returnQuestionnaire(responses[0]?.fieldValues ?? [], sheets[0])) {
    announce(state, questionnaireCase);
    tellOwner(state, interaction, { type: "questionnaireCompleted" });
  }
  if (uploads.length > 0) state.topics.push(owner.id, { type: "newfile" });
  else state.changed(owner);
  const what = [...(responses.length > 0 ? ["answers"] : []), ...(uploads.length > 0 ? ["files"] : [])].join(" and ");
  if (!mailOwner(state, interaction, what)) tellPractice(state, interaction);
}

/** For how many milliseconds a questionnaire can be answered. */
export const LINK_LASTS = 7 * 24 * 60 * 60_000;

/** Whoever sent a questionnaire hears that its link no longer works, and may send it again. */
export function expireIfLate(state: State, interaction: Interaction): void {
  const { questionnaireCase, invited = Date.now(), isAwaited } = interaction;
  if (!questionnaireCase || !isAwaited || Date.now() - invited < LINK_LASTS) return;
  if (!questionnaireCase.expireQuestionnaire()) return;
  announce(state, questionnaireCase);
  tellOwner(state, interaction, { type: "expired", id: interaction.id });
}

/** Who the patient is reaches nobody who has left the practice. */
function tellOwner(
  state: State,
  { questionnaireCase, owner, patient }: Interaction,
  news: { type: string; id?: number },
): void {
  if (!worksAt(state, owner, patient.practice)) return;
  const { patientId, fullName: patientName, nationalNumber: nhsNumber } = patient;
  state.topics.push(owner.id, { ...news, caseId: questionnaireCase?.id, patientId, patientName, nhsNumber });
}

/**
 * Their page may be closed. What the patient has written, or who it is, is for the page alone. Tells whether they are
 * there to see to it, also if they want no mail about answers.
 */
function mailOwner(state: State, { type, questionnaireCase, owner, patient }: Interaction, what: string): boolean {
  const { practice } = patient;
  const isSpecialist = state.memberships.atWork(owner, practice)?.roles.isSpecialist;
  if (!isSpecialist && !refersPatients(state, owner, practice)) return false;
  if (type === "questionnaire" && owner.profile.sendEmailOnQuestionnaireReturn === false) return true;
  const place = questionnaireCase ? `, and as case ${questionnaireCase.id} on the patient's page` : "";
  const text = `A patient has sent you the ${what} that you had asked for. You find them under "My Files"${place}.`;
  state.outbox.send({ by: "email", to: owner.username, subject: "A patient has answered", text });
  return true;
}

/** Nobody else hears of what comes for a clinician who has left, or whose account is disabled. */
function tellPractice(state: State, { questionnaireCase, owner, patient }: Interaction): void {
  const to = mailboxInstead(state, { requester: owner, patient });
  if (!to) return;
  const place = questionnaireCase
    ? `Case ${questionnaireCase.id} is in the practice's inbox, under "Awaiting response". Another clinician can go on with it on the patient's page.`
    : "It is among the practice's files.";
  const text = `A patient has sent what ${owner.fullname} had asked for, who can't see it any more. ${place}`;
  state.outbox.send({ by: "email", to, subject: "A patient has answered", text });
}

/** The link's number; each further set of answers has one of its own. */
const linkTo = ({ id }: Interaction, set: number) => ({ [QUESTIONNAIRE_ID]: set === 0 ? String(id) : `${id}-${set}` });

/** By the number that the files carry. */
export function describeAnswers(state: State, person: Person, asked: string): CompletedQuestionnaire {
  const [id = "", set = "0"] = asked.split("-");
  const { responses, patient, ended = 0 } = ownInteraction(state, person, id);
  const response = responses[Number(set)];
  if (!response) throw new Refusal(404, "The patient has not answered yet.");
  const { form, fieldValues: fields } = response;
  return { form, fields, patient: describeWithPractice(state, patient), dateCompleted: written(ended) };
}
