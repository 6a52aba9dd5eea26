import type { ReactElement } from "react";
import { ReferralFormGrid } from "../../../common/components/ReferralFormGrid";
import { useFirstAnswers } from "../../../common/components/ReferralFormGrid/useFirstAnswers";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { AnswerChange } from "../../../common/utils/cases/referralForm";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";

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
  const takeAnswer = useFirstAnswers(onStart, onChange);
  return <ReferralFormGrid form={form} responsive onFieldChange={takeAnswer} dispatch={dispatch} />;
}
