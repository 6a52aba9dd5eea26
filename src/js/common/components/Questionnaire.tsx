/*
 * Shows a completed questionnaire in a dialog, as a form that can be read but not changed. The
 * patient's answers are first merged into the form's own fields, and the result goes to the same
 * grid that draws forms elsewhere. Closing is left to the caller through `onHide`.
 */
import { Button } from "antd";
import { type ReactElement, useMemo } from "react";
import type { CompletedQuestionnaire } from "../records/CompletedQuestionnaire";
import type { ReferralForm } from "../records/ReferralForm";
import { isSameId } from "../reducers/caseRows";
import type { Dispatch } from "../utils/buildActions";
import type { Persistent } from "../utils/persistent";
import { useIdentityKey } from "../utils/useIdentityKey";
import { Dialog, FOCUS_FIRST } from "./Dialog";
import { PatientInfoInline } from "./PatientBanner/PatientInfoInline";
import { PatientInfoHeader } from "./PatientInfoHeader";
import classes from "./Questionnaire.module.css";
import { ReferralFormGrid } from "./ReferralFormGrid";
import { momentOf } from "./TableCells/dateTexts";

type QuestionnaireProps = {
  questionnaire: Persistent<CompletedQuestionnaire>;
  onHide: () => void;
  dispatch?: Dispatch;
};

/** What a patient has answered, to be read. */
export function Questionnaire({ questionnaire, onHide, dispatch }: QuestionnaireProps): ReactElement {
  // The merge makes a new form each time it runs, so it is kept until another questionnaire comes;
  // otherwise the grid would get a new form on every render.
  const form = useMemo(() => answeredForm(questionnaire), [questionnaire]);
  const key = useIdentityKey(questionnaire);
  return (
    <Dialog
      title="Questionnaire"
      size="lg"
      onDismiss={onHide}
      footer={
        <Button className={classes.close} {...FOCUS_FIRST} onClick={onHide}>
          Close
        </Button>
      }
    >
      <PatientInfoHeader>
        <PatientInfoInline compact patient={questionnaire.get("patient")} dispatch={dispatch} />
      </PatientInfoHeader>
      <p className={classes.completed}>
        Completed on {momentOf(questionnaire.get("dateCompleted"))?.format("DD MMM YYYY h:mm a")}
      </p>
      <ReferralFormGrid key={key} form={form} responsive readonly />
    </Dialog>
  );
}

/** A field that the patient left out keeps what the form itself says. */
function answeredForm(questionnaire: Persistent<CompletedQuestionnaire>): Persistent<ReferralForm> {
  // Answers are matched by field id, not by position. If two answers name the same field, the
  // first counts, and an answer to a field that the form lacks is dropped.
  const answers = questionnaire.get("fields");
  return questionnaire.get("form").update("fields", (fields) =>
    fields.map((field) => {
      const answer = answers.find((given) => isSameId(given.getIn(["field", "id"]), field.get("id")));
      // The test is whether an answer exists, not whether it holds something: an answer with an
      // empty value still replaces the value in the form.
      return answer ? field.set("value", answer.get("value")) : field;
    }),
  );
}
