/*
 * Takes the current question from the patient's state and chooses the screen for it, one for
 * uploads and one for other answers.
 */
import type { ReactElement } from "react";
import { askedQuestions, currentQuestion, isUpload } from "../reducers/questions";
import { AnswerQuestion } from "./AnswerQuestion";
import type { ScreenProps } from "./ScreenProps";
import { UploadQuestion } from "./UploadQuestion";

/** One question of the questionnaire, on a screen of its own. */
export function Question({ store, dispatch }: ScreenProps): ReactElement | null {
  const patient = store.get("patient");
  const question = currentQuestion(patient);
  if (!question) return null;
  const asked = askedQuestions(patient);
  // The third of five asked questions gives "Question 3 of 5"; the total can change as answers do.
  const title = `Question ${asked.indexOf(question) + 1} of ${asked.size}`;
  const Screen = isUpload(question) ? UploadQuestion : AnswerQuestion;
  // A new key mounts the next question afresh, so its heading gets the focus and no state is
  // carried over.
  return <Screen key={question.get("id")} title={title} question={question} store={store} dispatch={dispatch} />;
}
