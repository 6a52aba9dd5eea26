import { get, Map as ImmutableMap, List, type MapOf } from "immutable";
import { arrangeFields } from "../../common/components/ReferralFormGrid/arrangeFields";
import type { FieldAnswer, ReferralForm, ReferralFormField } from "../../common/records/forms/ReferralForm";
import { inAskingOrder } from "../../common/utils/cases/formConditions";
import { hasHeadingsAbreast, placeIn } from "../../common/utils/cases/withPhonePlaces";
import { checkIfShowByDependentField } from "../../common/utils/dependentFieldUtil";
import { type Persistent, patch } from "../../common/utils/store/persistent";
import type { PatientState } from "./PatientState";
import {
  STEP_COMPLETED,
  STEP_NEW_CONFIRMATION,
  STEP_NEW_QUESTIONNAIRE,
  STEP_NEW_UPLOAD_COMPLETED,
  STEP_NEW_UPLOAD_PHOTO,
  STEP_UPLOAD_COMPLETED,
} from "./steps";

type State = MapOf<PatientState>;
export type Question = Persistent<ReferralFormField>;
export type Form = Persistent<ReferralForm>;

export const isUpload = (question: Question): boolean => question.get("fieldKey") === "FileUpload";
const isClosingText = (question: Question | undefined): boolean => question?.get("fieldKey") === "ThankPageText";

function questionsOf(state: State): List<Question> {
  return state.get("interaction")?.get("questionnaire")?.get("fields") ?? List();
}

/** Only this page has them: the questionnaire's, the older page's, and the files. */
export function hasUnsentAnswers(state: State): boolean {
  if ([STEP_COMPLETED, STEP_UPLOAD_COMPLETED, STEP_NEW_UPLOAD_COMPLETED].includes(state.get("step"))) return false;
  const isGiven = (answer: unknown): boolean => answer !== undefined && answer !== null && answer !== "";
  return (
    state.get("images").size > 0 ||
    questionsOf(state).some((question) => isGiven(question.get("value"))) ||
    state.get("responses").some((answers) => Boolean(answers?.some(isGiven)))
  );
}

/** It is shown once everything is sent. */
const withoutClosingText = (questions: List<Question>): List<Question> =>
  isClosingText(questions.last()) ? questions.butLast() : questions;

/** What the form asks, given the answers so far; a closing text is no question. */
export function askedQuestions(state: State): List<Question> {
  const questions = questionsOf(state);
  return withoutClosingText(questions).filter((question) => checkIfShowByDependentField(question, questions));
}

/** All questions for files fill one list: up to this one there are to be so many, and never more than all of them take. */
export function fileBounds(state: State, question: Question): { least: number; most: number } {
  const uploads = askedQuestions(state).filter(isUpload);
  const leastOf = (one: Question): number =>
    Math.max(Number(one.get("numericValueMin")) || 0, one.get("required") ? 1 : 0);
  const mostOf = (one: Question): number => Number(one.get("numericValueMax")) || Number.POSITIVE_INFINITY;
  const sum = (counts: List<number>): number => counts.reduce((total, count) => total + count, 0);
  return {
    least: sum(uploads.take(uploads.indexOf(question) + 1).map(leastOf)),
    most: sum(uploads.map(mostOf)),
  };
}

export function currentQuestion(state: State): Question | undefined {
  return questionsOf(state).get(state.get("currentFormFieldIndex"));
}

/** Stays where it is when the questionnaire has no such question. */
function showQuestion(state: State, index: number): State {
  const question = index < 0 ? undefined : questionsOf(state).get(index);
  if (!question) return state;
  return patch(state, {
    currentFormFieldIndex: index,
    step: isUpload(question) ? STEP_NEW_UPLOAD_PHOTO : STEP_NEW_QUESTIONNAIRE,
  });
}

/** Each question below its heading, as a phone shows the form: the form's own order is that of the Tab key at a desk. */
function inPhoneOrder(form: Form): Form {
  const { placed, unplaced, freeRow } = arrangeFields(form, { responsive: true, dependent: false });
  if (placed.length === 0 || hasHeadingsAbreast(List(placed), "mobile")) return form;
  const rowOf = (question: Question): number =>
    placed.includes(question) ? placeIn(question, "mobile") : freeRow.mobile;
  return form.set("fields", inAskingOrder(List([...placed, ...unplaced]).sortBy(rowOf)));
}

/** Answers given before stay. */
export function startQuestions(given: State): State {
  const form = given.get("interaction")?.get("questionnaire");
  const state = form ? given.setIn(["interaction", "questionnaire"], inPhoneOrder(form)) : given;
  const questions = questionsOf(state);
  const first = questions.findIndex((question) => checkIfShowByDependentField(question, questions));
  return showQuestion(patch(state, { currentFormFieldIndex: 0, step: STEP_NEW_QUESTIONNAIRE }), first);
}

function previousIndex(state: State): number {
  const questions = questionsOf(state);
  const current = state.get("currentFormFieldIndex");
  return questions.findLastIndex(
    (question, index) => index < current && checkIfShowByDependentField(question, questions),
  );
}

export const hasPreviousQuestion = (state: State): boolean => previousIndex(state) >= 0;

export function showPreviousQuestion(state: State): State {
  return showQuestion(state, previousIndex(state));
}

export function showNextQuestion(state: State): State {
  const questions = questionsOf(state);
  const current = state.get("currentFormFieldIndex");
  const next = questions.findIndex(
    (question, index) => index > current && checkIfShowByDependentField(question, questions),
  );
  if (next < 0) return complete(state, questions.size);
  // It is shown once everything is sent.
  if (next === questions.size - 1 && isClosingText(questions.get(next))) return complete(state, next);
  return showQuestion(state, next);
}

/**
 * Whoever has come to the end once and changes an answer need not go through all that follows again: the last question
 * before one that the change has brought up, or before the end.
 */
export function lastAnsweredBefore(state: State): Question | undefined {
  const answers = state.get("responses").get(state.get("questionnaireIndex"));
  if (!answers) return undefined;
  const questions = questionsOf(state);
  const current = state.get("currentFormFieldIndex");
  const former = questions.map((question) => question.set("value", answers.get(`fields_${question.get("id")}`)));
  const isNew = (question: Question, index: number): boolean =>
    index > current &&
    checkIfShowByDependentField(question, questions) &&
    !checkIfShowByDependentField(question, former);
  const next = questions.findIndex(isNew);
  const last = (next < 0 ? withoutClosingText(questions).size : next) - 1;
  return last > current ? questions.get(last) : undefined;
}

/** What is no longer asked keeps its answer in the form, should the patient change their mind again. */
function complete(state: State, index: number): State {
  const questions = questionsOf(state);
  const answers = ImmutableMap<string, FieldAnswer | undefined>(
    questions.map((question) => [
      `fields_${question.get("id")}`,
      checkIfShowByDependentField(question, questions) ? question.get("value") : undefined,
    ]),
  );
  return patch(state, {
    currentFormFieldIndex: index,
    responses: state.get("responses").set(state.get("questionnaireIndex"), answers),
    step: STEP_NEW_CONFIRMATION,
  });
}

export function showUpload(state: State): State {
  return showQuestion(state, questionsOf(state).findIndex(isUpload));
}

/** Not every form gives its fields a key. */
const keyOf = (question: Question): unknown =>
  get(question as unknown as Record<string, unknown>, "key", undefined) ?? question.get("id");

export function showSameQuestion(state: State, wanted: Question): State {
  return showQuestion(
    state,
    questionsOf(state).findIndex((question) => keyOf(question) === keyOf(wanted)),
  );
}

export function answerQuestion(state: State, value: FieldAnswer): State {
  const index = state.get("currentFormFieldIndex");
  const interaction = state.get("interaction");
  const questionnaire = interaction?.get("questionnaire");
  const question = questionnaire?.get("fields").get(index);
  if (!interaction || !questionnaire || !question) return state;
  const answered = questionnaire.update("fields", (fields) => fields.set(index, question.set("value", value)));
  return state.set("interaction", interaction.set("questionnaire", answered));
}

/** The older page: the form that an answer set belongs to, with what was answered before. */
function answeredForm(state: State, set: number): Form | undefined {
  const form = state.get("interaction")?.get(set === 0 ? "questionnaire" : "secondaryQuestionnaire");
  const answers = state.get("responses").get(set);
  return form?.update("fields", (fields) =>
    fields.map((field) => {
      const answer = answers?.get(`fields_${field.get("id")}`);
      return answer === undefined ? field : field.set("value", answer);
    }),
  );
}

/** The same as the patient is asked it. */
export const formOf = (state: State, set: number): Form | undefined =>
  answeredForm(state, set)?.update("fields", withoutClosingText);

function closingTextOf(questions: List<Question> = List()): string | undefined {
  const last = questions.last();
  return last && isClosingText(last) && checkIfShowByDependentField(last, questions) ? last.get("name") : undefined;
}

/** What the questionnaire says at its end, for a patient who has come that far. */
export function closingText(state: State): string | null {
  const index = state.get("currentFormFieldIndex");
  const questions = questionsOf(state);
  const isAtEnd = index > 0 && index === questions.size - 1;
  const answered = state.get("newQuestionnaire")
    ? [isAtEnd ? questions : undefined]
    : state.get("responses").map((_answers, set) => answeredForm(state, set)?.get("fields"));
  return [...answered].map(closingTextOf).find(Boolean) ?? null;
}
