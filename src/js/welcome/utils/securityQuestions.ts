/**
 * Offers sample questions in two lists and tells whether the chosen one is the entry for a
 * question of the user's own. Position carries meaning: the first of each list is the reducer's
 * initial choice, the last is that entry, so new samples belong between them.
 */
export type QuestionIndex = "q1" | "q2";

/** The last of each list stands for a question of the user's own. */
export const SAMPLE_QUESTIONS: Record<QuestionIndex, string[]> = {
  q1: [
    "Which year did you graduate from university?",
    "Which year did you start your first university degree?",
    "Which year did you get married?",
    "What is your father's date of birth?",
    "What is your mother's date of birth?",
    "What is your spouse's date of birth?",
    "Enter your own question with a numerical answer",
  ],
  q2: [
    "What is the name of your first school?",
    "What is your favourite sport?",
    "What is the name of your favourite song?",
    "What is your favourite colour?",
    "What is the name of your first employer?",
    "What is the name of your first pet?",
    "Enter your own question with a text answer",
  ],
};

/**
 * Compares the whole text with the last entry of the same list. The two endings differ, so q1's
 * "numerical answer" entry gives false under q2, as does any text that the user has put in its
 * place.
 */
export function isOwnQuestion(index: QuestionIndex, question: string): boolean {
  return question === SAMPLE_QUESTIONS[index].at(-1);
}
