/*
 * Lists the files and answers that are about to be sent, with a button beside each part that leads
 * back to where it can be changed. Answers come in one of two shapes: with newQuestionnaire set,
 * question by question, otherwise as one section for each entry in the responses. Both draw an
 * answer with the read-only form of its usual control. Nothing is edited here: the buttons only
 * dispatch, and SendButton does the sending.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { FormField } from "../../common/components/controls/FormField";
import type { ReferralFormField } from "../../common/records/forms/ReferralForm";
import { checkIfShowByDependentField } from "../../common/utils/dependentFieldUtil";
import { plain } from "../../common/utils/store/persistent";
import { PatientActions } from "../actions/PatientActions";
import type { PatientState } from "../reducers/PatientState";
import { askedQuestions, formOf, isUpload, type Question } from "../reducers/questions";
import { ChosenFiles } from "./ChosenFiles";
import { KeptInRecord } from "./KeptInRecord";
import { Page } from "./Page";
import classes from "./Review.module.css";
import type { ScreenProps } from "./ScreenProps";
import { SendButton } from "./SendButton";
import { wayBack } from "./wayBack";

/** Everything once more, before it goes. */
export function Review(props: ScreenProps): ReactElement {
  const { store, dispatch } = props;
  const patient = store.get("patient");
  const back = wayBack(patient);
  return (
    <Page
      title="Check before you send"
      onBack={back && (() => dispatch(back))}
      actions={<SendButton {...props} label="Send" />}
    >
      {/* Whoever was asked for files has read it there. */}
      {patient.get("consented") === null && <KeptInRecord />}
      <Files {...props} />
      {patient.get("newQuestionnaire") ? <EachAnswer {...props} /> : <AnswerSets {...props} />}
    </Page>
  );
}

function Files({ store, dispatch }: ScreenProps): ReactElement | null {
  const { BackToUpload, GotoFormFieldUploadPage } = PatientActions.Actions;
  const patient = store.get("patient");
  const files = patient.get("images");
  if (files.isEmpty()) return null;
  // In a questionnaire the files belong to an upload question, so the way back leads to its page
  // and not to the separate upload screen.
  const isPartOfForm = patient.get("interaction")?.get("type") === "questionnaire";
  return (
    <section className={classes.part}>
      <ChosenFiles files={files} />
      <ChangeButton what="files" onClick={() => dispatch(isPartOfForm ? GotoFormFieldUploadPage() : BackToUpload())} />
    </section>
  );
}

/**
 * Static text has nothing to answer, and the answers to upload questions are already listed by
 * Files.
 */
const isAnswered = (question: Question): boolean =>
  question.get("componentType") !== "StaticText" && !isUpload(question);

function EachAnswer({ store, dispatch }: ScreenProps): ReactElement {
  // The list stays unfiltered because the buttons number by it. If the first question is an upload
  // and the second a text, the text is labelled "Change answer 2", although it is the first one
  // listed.
  const questions = askedQuestions(store.get("patient"));
  return (
    <>
      {questions.filter(isAnswered).map((question) => (
        <section key={question.get("id")} className={classes.part}>
          <Answer question={question} />
          <ChangeButton
            what={`answer ${questions.indexOf(question) + 1}`}
            onClick={() => dispatch(PatientActions.Actions.GotoFormFieldPage(question))}
          />
        </section>
      ))}
    </>
  );
}

/**
 * The responses only tell how many sets there are. What is drawn comes from the form at the same
 * index, and EditQuestionnaire gets that index too, so the two must stay in the same order.
 */
function AnswerSets({ store, dispatch }: ScreenProps): ReactElement {
  const patient = store.get("patient");
  return (
    <>
      {patient
        .get("responses")
        .toArray()
        .map((_answers, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: an answer set is known by its place
          <section key={index} className={classes.part}>
            <div>
              {shownQuestions(patient, index).map((question) => (
                <Answer key={question.get("id")} question={question} />
              ))}
            </div>
            <ChangeButton
              what={`answers ${index + 1}`}
              onClick={() => dispatch(PatientActions.Actions.EditQuestionnaire(index))}
            />
          </section>
        ))}
    </>
  );
}

function shownQuestions(patient: MapOf<PatientState>, index: number): Question[] {
  // Conditions are checked against the whole list and not the filtered one, since a question may
  // depend on one that is not listed here. Without a form at this index the list is empty.
  const questions = formOf(patient, index)?.get("fields").toArray() ?? [];
  return questions.filter((question) => isAnswered(question) && checkIfShowByDependentField(question, questions));
}

/**
 * The question is turned into a plain record so that it can be spread as props. Radios are drawn
 * as Text, which leaves just the chosen value, and a component type that FormField does not know
 * falls back to StaticText.
 */
function Answer({ question }: { question: Question }): ReactElement {
  const record = plain<ReferralFormField>(question);
  // What was not chosen is of no interest here.
  const Field = FormField[record.componentType === "Radios" ? "Text" : record.componentType] ?? FormField.StaticText;
  return <Field {...record} prefix="review" readonly />;
}

/**
 * The visible text is the same on every such button, so the label has to tell a screen reader
 * which part it changes, as in "Change answers 2".
 */
function ChangeButton({ what, onClick }: { what: string; onClick: () => void }): ReactElement {
  return (
    <Button type="link" className={classes.change} aria-label={`Change ${what}`} onClick={onClick}>
      Change
    </Button>
  );
}
