import type { NhsNumberPromptOptions, PromptedPatient } from "../../records/dialogs";
import type { PatientRecord } from "../../records/patients/PatientRecord";
import { http } from "../../utils/server/http";
import { mustSucceed } from "../../utils/server/mustSucceed";
import { currentPractice } from "../../utils/session/currentOrganisation";
import type { HandlerContext } from "../../utils/store/buildActions";
import { promptedPatient } from "../promptedPatient";
import { UIActions } from "../UIActions";

/** Whom it is about, where that is known, and which GP system has sent the user here. */
export type PatientLinkRequest = {
  nhsNumber?: string;
  /** The patient was chosen in that system already. */
  noConfirmation?: boolean;
  systemOneInitiatedCase?: boolean;
  /** That system's own number of the request. */
  emisInitiatedCase?: string;
};

const NOT_PERMITTED =
  "Your practice does not have permission to use this feature. Please contact the Vornalix support team.";

/** Asks for the patient whom the link is for, unless another program has named them. */
export function patientFor(
  context: Pick<HandlerContext, "dispatch">,
  { nhsNumber, noConfirmation }: PatientLinkRequest,
  question: Pick<NhsNumberPromptOptions, "title" | "icon">,
): Promise<PromptedPatient | null> {
  return promptedPatient(context, { ...question, consent: false, nhsNumber, noConfirmation });
}

/** Some practices have not booked everything; the user hears of it. */
export async function isPermitted(
  { currentState, dispatch }: Pick<HandlerContext, "currentState" | "dispatch">,
  feature: "enabledVirtualConsultation" | "enabledPatientUpload",
): Promise<boolean> {
  const user = currentState().get("user");
  if (!user.get("isDoctor") || currentPractice(user)?.get(feature) !== false) return true;
  await dispatch(UIActions.Actions.ShowAlert(NOT_PERMITTED));
  return false;
}

/** What the user's organisation holds about the patient from now on. */
export async function createPatientRecord(
  { currentState }: Pick<HandlerContext, "currentState">,
  patient: PromptedPatient,
): Promise<PatientRecord> {
  const user = currentState().get("user");
  const answer = await http.post<{ patient: PatientRecord }>("/patients/create", {
    ...patient,
    practiceId: user.get("currentPracticeId"),
    departmentId: user.get("currentManagingServiceId"),
  });
  return mustSucceed(answer).patient;
}
