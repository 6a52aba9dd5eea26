/*
 * Shows a completed questionnaire read-only in a dialog, under the patient's details and the time
 * of completion. The answers arrive apart from the form, so they are first written into the form's
 * fields, and the result goes to the same grid that draws referral forms. Closing, by the button
 * or by stepping back, goes through onHide.
 */
import { Button } from "antd";
import { type ReactElement, useMemo } from "react";
import type { CompletedQuestionnaire } from "../../records/forms/CompletedQuestionnaire";
import type { ReferralForm } from "../../records/forms/ReferralForm";
import { isSameId } from "../../reducers/caseRows";
import { useStepBack } from "../../utils/pages/useStepBack";
import { useIdentityKey } from "../../utils/screen/useIdentityKey";
import type { Dispatch } from "../../utils/store/buildActions";
import type { Persistent } from "../../utils/store/persistent";
import { Dialog, FOCUS_FIRST } from "../dialogs/Dialog";
import { ReferralFormGrid } from "../ReferralFormGrid";
import { momentOf } from "../TableCells/dateTexts";
import { PatientInfoInline } from "./PatientBanner/PatientInfoInline";
import { PatientInfoHeader } from "./PatientInfoHeader";
import classes from "./Questionnaire.module.css";

type QuestionnaireProps = {
  questionnaire: Persistent<CompletedQuestionnaire>;
  onHide: () => void;
  dispatch?: Dispatch;
};

/** What a patient has answered, to be read. */
export function Questionnaire({ questionnaire, onHide, dispatch }: QuestionnaireProps): ReactElement {
  // Merging walks through all fields, so it is repeated only for another questionnaire.
  const form = useMemo(() => answeredForm(questionnaire), [questionnaire]);
  // A changed key makes React mount a new grid, so nothing that the old one held can stand under
  // the next patient's name.
  const key = useIdentityKey(questionnaire);
  useStepBack(onHide);
  // If the completion date gives no moment, the text ends after "Completed on" and the dialog
  // still opens.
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
  // The loop below runs over the form's fields and not over the answers, so the form sets the
  // order, and an answer to a field that the form doesn't have is passed over.
  const answers = questionnaire.get("fields");
  return questionnaire.get("form").update("fields", (fields) =>
    fields.map((field) => {
      // The first match wins if a field was answered twice.
      const answer = answers.find((given) => isSameId(given.getIn(["field", "id"]), field.get("id")));
      // What counts is that an answer exists, not what it holds: an empty answer still replaces
      // the form's own value.
      return answer ? field.set("value", answer.get("value")) : field;
    }),
  );
}
