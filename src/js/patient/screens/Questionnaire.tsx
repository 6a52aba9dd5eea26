/*
 * Shows a whole form on one page and hands its answers on when it is submitted. The form is picked
 * by the index in the store and then copied into the state of Answers, which renders it. A change
 * goes both to the store and to that copy; the copy is what gets drawn and what
 * CompletedQuestionnaire receives in the end. Above the form stand the files that this set of
 * questions is about.
 */
import { Button } from "antd";
import { Map as ImmutableMap, List, type MapOf } from "immutable";
import { type ReactElement, useState } from "react";
import { ReferralFormGrid } from "../../common/components/ReferralFormGrid";
import type { AnswerChange } from "../../common/utils/cases/referralForm";
import { checkIfShowByDependentField } from "../../common/utils/dependentFieldUtil";
import { PatientActions } from "../actions/PatientActions";
import type { AnswerSet, PatientState } from "../reducers/PatientState";
import { type Form, formOf } from "../reducers/questions";
import { ChosenFiles } from "./ChosenFiles";
import { Page } from "./Page";
import classes from "./questions.module.css";
import type { ScreenProps } from "./ScreenProps";
import { addStep, wayBack } from "./wayBack";

/** Without those to questions that are no longer asked. */
function answersOf(form: Form): AnswerSet {
  // A field with id 7 is put under "fields_7". The key of a question that is not shown stays in
  // the map with undefined as its value, so an answer typed before the question vanished does not
  // go along.
  const fields = form.get("fields");
  return ImmutableMap(
    fields.map((field) => [
      `fields_${field.get("id")}`,
      checkIfShowByDependentField(field, fields) ? field.get("value") : undefined,
    ]),
  );
}

/** Which of the files the questions are about. */
function filesFor(patient: MapOf<PatientState>, index: number): PatientState["images"] {
  const files = patient.get("images");
  if (!patient.get("interaction")?.get("secondaryQuestionnaire")) return files;
  // With three files and the mode "Once", index 0 gives the first file and index 1 the second and
  // third together. In another mode index 1 gives the second alone. Without a secondary
  // questionnaire the one form is about all the files.
  const isAboutTheRest = index === 1 && patient.get("interaction")?.get("secondaryQuestionnaireMode") === "Once";
  return isAboutTheRest ? files.skip(1) : List(files.slice(index, index + 1));
}

/** A whole form at once; the further files may have one of their own. */
export function Questionnaire(props: ScreenProps): ReactElement | null {
  const index = props.store.get("patient").get("questionnaireIndex");
  const form = formOf(props.store.get("patient"), index);
  // The key makes a new Answers for each index. Its state takes the form only when it is mounted,
  // so without the key the second form would open with the fields of the first.
  return form ? <Answers key={index} start={form} index={index} {...props} /> : null;
}

function Answers({ store, dispatch, start, index }: ScreenProps & { start: Form; index: number }): ReactElement {
  const patient = store.get("patient");
  const [form, setForm] = useState(start);
  const back = wayBack(patient);

  const answer = (change: AnswerChange): void => {
    const { id, value } = change;
    // Whoever goes back, by whichever button, finds it again.
    dispatch(PatientActions.Actions.UpdateAnswer(change));
    // The update starts from the current state and not from the rendered form, so that two changes
    // before the next render are both kept.
    setForm((current) =>
      current.update("fields", (fields) =>
        fields.map((field) => (field.get("id") === id ? field.set("value", value) : field)),
      ),
    );
  };
  const goOn = async (): Promise<void> => {
    // The step is added only after the dispatch has settled, and not at all if it rejects.
    await dispatch(PatientActions.Actions.CompletedQuestionnaire({ fields: answersOf(form) }));
    addStep();
  };
  const actions = (
    <Button type="primary" size="large" block htmlType="submit">
      Continue
    </Button>
  );
  return (
    <Page
      wide
      title={form.get("name") || "Please answer these questions"}
      onBack={back && (() => dispatch(back))}
      actions={actions}
      onSubmit={goOn}
    >
      <ChosenFiles files={filesFor(patient, index)} />
      <div className={classes.question}>
        <ReferralFormGrid responsive form={form} disableSpeechRecognition disableOcr onFieldChange={answer} />
      </div>
    </Page>
  );
}
