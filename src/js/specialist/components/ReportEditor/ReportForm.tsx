import type { ReactElement } from "react";
import { ReferralFormGrid } from "../../../common/components/ReferralFormGrid";
import { useFirstAnswers } from "../../../common/components/ReferralFormGrid/useFirstAnswers";
import type { ReportOutcome } from "../../../common/records/cases/CaseRecord";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { AnswerChange } from "../../../common/utils/cases/referralForm";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";

type ReportFormProps = {
  /** With the answers in it. Another form, or one that was emptied, needs another `key`. */
  form: Persistent<ReferralForm>;
  outcome?: ReportOutcome | null;
  dispatch: Dispatch;
  /** What the fields say before anybody has touched them. */
  onStart: (answers: AnswerChange[]) => void;
  onChange: (answer: AnswerChange) => void;
};

/** What the specialist fills in. */
export function ReportForm({ form, outcome, dispatch, onStart, onChange }: ReportFormProps): ReactElement {
  const takeAnswer = useFirstAnswers(onStart, onChange);
  return (
    <ReferralFormGrid
      form={form}
      responsive
      optional={outcome?.fieldOptional}
      onFieldChange={takeAnswer}
      dispatch={dispatch}
    />
  );
}
