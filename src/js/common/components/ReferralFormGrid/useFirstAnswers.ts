import { useEffect, useRef } from "react";
import type { AnswerChange } from "../../utils/cases/referralForm";

/**
 * Tells what the fields of a form say before anybody has touched them from what is answered later. What comes back takes
 * both. Another form, or one that was emptied, needs another `key`.
 */
export function useFirstAnswers(
  onStart: (answers: AnswerChange[]) => void,
  onChange?: (answer: AnswerChange) => void,
): (answer: AnswerChange) => void {
  // The fields are created, and have told their first answers, before their form has.
  const starting = useRef<AnswerChange[] | null>([]);
  const start = useRef(onStart);
  useEffect(() => {
    const answers = starting.current;
    starting.current = null;
    if (answers?.length) start.current(answers);
  }, []);

  return (answer) => {
    if (starting.current) starting.current.push(answer);
    else onChange?.(answer);
  };
}
