/*
 * Shows two questions with their answers, in one of two forms. For a new account both the question
 * and the answer can be edited, and the button leads on to the terms. For a reset the question is
 * a mere label, and the button saves the new password, since no step follows. Both forms share
 * Answer, so the checks on what is typed are the same.
 */
import { Input } from "antd";
import type { KeyboardEvent, ReactElement } from "react";
import { LabelledField } from "../../common/components/controls/LabelledField";
import { TextLink } from "../../common/components/controls/TextLink";
import { WelcomeActions } from "../actions/WelcomeActions";
import { isOwnQuestion, type QuestionIndex } from "../utils/securityQuestions";
import classes from "./SecurityQuestionsStep.module.css";
import { StepForm } from "./StepForm";
import type { StepProps } from "./steps";

const { AdvanceToTandCStep, GenerateSecurityQuestion, ResetPassword, UpdateField, UpdateSecurityQuestion } =
  WelcomeActions.Actions;

/** A new user writes the questions, or takes what is suggested; who resets the password answers them. */
export function SecurityQuestionsStep({ invitation, ...props }: StepProps): ReactElement {
  const { dispatch } = props;
  // The comparison turns a missing passwordReset into false.
  const isReset = invitation.get("passwordReset") === true;
  const goOn = (): void => {
    if (isReset) dispatch(ResetPassword());
    else dispatch(AdvanceToTandCStep());
  };
  // Both candidates are defined at module level, so the type stays the same between renders and
  // the inputs keep their focus.
  const Question = isReset ? KnownQuestion : NewQuestion;
  return (
    <StepForm action={isReset ? "Change password" : "Next"} confirmation={isReset} onSubmit={goOn}>
      <p>
        {isReset
          ? "Please answer the questions that you chose when you set up your account."
          : "If you ever forget your password, your answers will show that it is you."}
      </p>
      <Question index="q1" {...props} />
      <Question index="q2" {...props} />
    </StepForm>
  );
}

type QuestionProps = Pick<StepProps, "welcome" | "dispatch"> & { index: QuestionIndex };

function KnownQuestion(props: QuestionProps): ReactElement {
  // The server's question serves as the label of the answer field.
  const question = props.welcome.getIn(["securityQuestions", props.index, "question"]);
  return <Answer {...props} label={question} />;
}

function NewQuestion(props: QuestionProps): ReactElement {
  const { welcome, index, dispatch } = props;
  const question = welcome.getIn(["securityQuestions", index, "question"]);
  // When this is true, the text asks for a question and is not one itself. It then appears as the
  // placeholder over an empty value, so that required holds the form back until the user has
  // written something.
  const isOwn = isOwnQuestion(index, question);
  const position = index === "q1" ? "First" : "Second";
  return (
    <fieldset className={classes.question}>
      <LabelledField label={`${position} question`}>
        {(id) => (
          // Where the screen is narrow, a question takes two lines.
          <Input.TextArea
            id={id}
            size="large"
            required
            autoSize
            onPressEnter={submitForm}
            placeholder={isOwn ? question : undefined}
            value={isOwn ? "" : question}
            onChange={(event) => dispatch(UpdateSecurityQuestion({ index, question: event.target.value }))}
          />
        )}
      </LabelledField>
      <TextLink onClick={() => dispatch(GenerateSecurityQuestion(index))}>Suggest another question</TextLink>
      <Answer {...props} label={`${position} answer`} />
    </fieldset>
  );
}

/** As in a field of one line. */
function submitForm(event: KeyboardEvent<HTMLTextAreaElement>): void {
  // Without this, Enter would also put a line break into the question.
  event.preventDefault();
  // A click on the button runs the browser's checks and the submit handler, both of which
  // form.submit() would skip. Outside a form nothing happens.
  event.currentTarget.form?.querySelector<HTMLElement>("[type=submit]")?.click();
}

/**
 * The pattern for q1 wants a digit somewhere, so "1999" passes and "Rex" does not; the one for q2
 * wants a character that is not white space, so blanks alone fail. UpdateField with the key "q1"
 * or "q2" carries the answer, while the question has its own action.
 */
function Answer({ welcome, index, dispatch, label }: QuestionProps & { label: string }): ReactElement {
  const question = welcome.getIn(["securityQuestions", index]);
  return (
    <LabelledField label={label} error={question.get("error")}>
      {(id) => (
        <Input
          id={id}
          size="large"
          required
          autoComplete="off"
          // The first question has a number or a date for an answer.
          pattern={index === "q1" ? ".*\\d.*" : ".*\\S.*"}
          title={index === "q1" ? "A number or a date" : "Your answer"}
          value={question.get("answer")}
          onChange={(event) => dispatch(UpdateField({ key: index, value: event.target.value }))}
        />
      )}
    </LabelledField>
  );
}
