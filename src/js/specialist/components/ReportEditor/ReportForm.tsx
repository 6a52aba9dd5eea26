import { type ReactElement, useEffect, useRef } from "react";
import { ReferralFormGrid } from "../../../common/components/ReferralFormGrid";
import type { ReferralForm } from "../../../common/records/ReferralForm";
import type { Dispatch } from "../../../common/utils/buildActions";
import type { Persistent } from "../../../common/utils/persistent";
import type { AnswerChange } from "../../../common/utils/referralForm";

type ReportFormProps = {
  /** With the answers in it. Another form, or one that was emptied, needs another `key`. */
  form: Persistent<ReferralForm>;
  dispatch: Dispatch;
  /** What the fields say before anybody has touched them. */
  onStart: (answers: AnswerChange[]) => void;
  onChange: (answer: AnswerChange) => void;
};

/** What the specialist fills in. */
export function ReportForm({ form, dispatch, onStart, onChange }: ReportFormProps): ReactElement {
  // The fields are created, and have told their first answers, before this form has.
  const starting = useRef<AnswerChange[] | null>([]);
  const start = useRef(onStart);
  useEffect(() => {
    const answers = starting.current;
    starting.current = null;
    if (answers?.length) start.current(answers);
  }, []);

  function takeAnswer(answer: AnswerChange): void {
    if (starting.current) starting.current.push(answer);
    else onChange(answer);
  }
  return <ReferralFormGrid form={form} responsive onFieldChange={takeAnswer} dispatch={dispatch} />;
}
