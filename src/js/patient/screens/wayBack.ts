import type { MapOf } from "immutable";
import { history } from "../../common/utils/pages/history";
import type { DeferredAction } from "../../common/utils/store/buildActions";
import { PatientActions } from "../actions/PatientActions";
import type { PatientState } from "../reducers/PatientState";
import { hasPreviousQuestion } from "../reducers/questions";
import * as steps from "../reducers/steps";

const { BackToUpload, EditQuestionnaire, ShowPrevFormField } = PatientActions.Actions;

/** What leads one step back from here, if anything does: for the screen's own button and for the phone's. */
export function wayBack(patient: MapOf<PatientState>): DeferredAction<unknown> | undefined {
  if (patient.get("busy")) return undefined;
  const interaction = patient.get("interaction");
  const toFiles = interaction?.get("type") === "questionnaire" ? undefined : BackToUpload();
  const answerSet = patient.get("questionnaireIndex");
  switch (patient.get("step")) {
    case steps.STEP_NEW_QUESTIONNAIRE:
    case steps.STEP_NEW_UPLOAD_PHOTO:
    case steps.STEP_NEW_CONFIRMATION:
    case steps.STEP_NEW_UPLOAD_ERROR:
      return hasPreviousQuestion(patient) ? ShowPrevFormField() : toFiles;
    case steps.STEP_QUESTIONNAIRE:
      return answerSet > 0 ? EditQuestionnaire(answerSet - 1) : toFiles;
    case steps.STEP_CONFIRMATION:
    case steps.STEP_UPLOAD_ERROR:
      return interaction?.get("questionnaire") ? EditQuestionnaire(answerSet) : toFiles;
    default:
      return undefined;
  }
}

/** So that the phone's Back leads to the step before and not away from the page. */
export function addStep(): void {
  history.push(crypto.randomUUID());
}
