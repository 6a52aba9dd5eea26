/*
 * Asks one question of a questionnaire whose answer is files. The number of files in the store is
 * held against the bounds for this question on each render, so the problem is known before
 * Continue is pressed but shown only afterwards. Going on records the consent first and then
 * leaves the next step to goOn.
 */
import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { FormFieldLabel } from "../../common/components/controls/FormField";
import { FieldPicture } from "../../common/components/ReferralFormGrid/FieldPicture";
import { classNames } from "../../common/utils/screen/styled";
import { PatientActions } from "../actions/PatientActions";
import { fileBounds } from "../reducers/questions";
import type { QuestionProps } from "./AnswerQuestion";
import { FilePicker } from "./FilePicker";
import { goOn } from "./goOn";
import { Page } from "./Page";
import { Problem } from "./Problem";
import classes from "./questions.module.css";
import { TeachingConsent } from "./TeachingConsent";
import { useFileChoice } from "./useFileChoice";
import { wayBack } from "./wayBack";

const ACCEPT = "image/*,video/*,application/pdf";

const files = (count: number): string => `${count} ${count === 1 ? "file" : "files"}`;

/** What keeps the patient from going on with this many files. */
function problemWith(count: number, { least, most }: ReturnType<typeof fileBounds>): string | undefined {
  // Both bounds are allowed themselves. With least 2 and most 3, one file asks for "at least 2
  // files", four files for "no more than 3 files", and two or three give undefined, which lets the
  // patient go on.
  if (count < least) return `Please add at least ${files(least)}.`;
  return count > most ? `Please remove some: no more than ${files(most)} can be sent.` : undefined;
}

/** A question that is answered with files. */
export function UploadQuestion({ store, dispatch, title, question }: QuestionProps): ReactElement {
  const { SetConsented } = PatientActions.Actions;
  const patient = store.get("patient");
  const back = wayBack(patient);
  const choice = useFileChoice(ACCEPT, dispatch);
  const consented = patient.get("consented") ?? false;
  // This is a count and not a flag because it is also the key of the problem: another press with
  // the same mistake mounts the message anew.
  const [tries, setTries] = useState(0);
  const problem = problemWith(patient.get("images").size, fileBounds(patient, question));

  const consent = (given: boolean): void => {
    dispatch(SetConsented({ consented: given }));
  };
  const finish = (): void => {
    setTries(tries + 1);
    if (problem || choice.isPreparing) return;
    // For a patient who left the box alone this turns null into false. Review takes null to mean
    // that the notice on keeping files was not read yet, and would show it again.
    consent(consented);
    goOn({ store, dispatch });
  };
  const actions = (
    <Button type="primary" size="large" block disabled={choice.isPreparing} onClick={finish}>
      Continue
    </Button>
  );
  return (
    <Page counting title={title} onBack={back && (() => dispatch(back))} actions={actions}>
      <div className={classNames(classes.question, classes.alone)}>
        <FieldPicture field={question} layout="mobile" responsive />
        <FormFieldLabel text={question.get("name")} required={question.get("required")} />
      </div>
      {tries > 0 && problem && <Problem key={tries}>{problem}</Problem>}
      <FilePicker store={store} dispatch={dispatch} choice={choice} label="Take or choose pictures" />
      <TeachingConsent given={consented} onChange={consent} />
    </Page>
  );
}
