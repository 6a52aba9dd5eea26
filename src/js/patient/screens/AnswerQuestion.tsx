/*
 * Puts one question to the patient as a form and hands every change of its answer to the store.
 * The question is turned into a plain object, whose component type picks the control and whose
 * properties become the control's props. Continue submits the form, and Page lets goOn run only
 * once the fields are in order.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { FormField, type FormFieldProps } from "../../common/components/controls/FormField";
import { FieldPicture } from "../../common/components/ReferralFormGrid/FieldPicture";
import type { ReferralFormField } from "../../common/records/forms/ReferralForm";
import { classNames } from "../../common/utils/screen/styled";
import { plain } from "../../common/utils/store/persistent";
import { PatientActions } from "../actions/PatientActions";
import type { Question } from "../reducers/questions";
import { goOn } from "./goOn";
import { Page } from "./Page";
import classes from "./questions.module.css";
import type { ScreenProps } from "./ScreenProps";
import { wayBack } from "./wayBack";

export type QuestionProps = ScreenProps & { title: string; question: Question };

export function AnswerQuestion({ store, dispatch, title, question }: QuestionProps): ReactElement {
  // Without a way back, Page gets no onBack and shows no Back button.
  const back = wayBack(store.get("patient"));
  const record = plain<ReferralFormField>(question);
  // A component type that FormField does not know is shown as static text, so the screen still
  // renders.
  const Field = FormField[record.componentType] ?? FormField.StaticText;
  // The action carries the value alone, without the id of the question.
  const answer: FormFieldProps["onChange"] = ({ target }) => {
    dispatch(PatientActions.Actions.UpdateFieldValue(target.value));
  };
  const actions = (
    <Button type="primary" size="large" block htmlType="submit">
      Continue
    </Button>
  );
  return (
    <Page
      counting
      title={title}
      onBack={back && (() => dispatch(back))}
      actions={actions}
      onSubmit={() => goOn({ store, dispatch })}
    >
      <div className={classNames(classes.question, classes.alone)}>
        <FieldPicture field={question} layout="mobile" responsive />
        <Field {...record} prefix="question" onChange={answer} />
      </div>
    </Page>
  );
}
