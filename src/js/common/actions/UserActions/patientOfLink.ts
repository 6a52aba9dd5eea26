import type { NhsNumberPromptOptions, PromptedPatient } from "../../records/dialogs";
import type { PatientRecord } from "../../records/PatientRecord";
import type { HandlerContext } from "../../utils/buildActions";
import { currentPractice } from "../../utils/currentOrganisation";
import { http } from "../../utils/http";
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

/** Asks the user for the patient; null when they give up. */
export function promptedPatient(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  { nhsNumber, noConfirmation }: PatientLinkRequest,
  question: Pick<NhsNumberPromptOptions, "title" | "icon">,
): Promise<PromptedPatient | null> {
  return new Promise((resolve) => {
    dispatch(
      UIActions.Actions.ShowNhsNumberPrompt({
        ...question,
        consent: false,
        nhsNumber,
        noConfirmation,
        callback: resolve,
      }),
    );
  });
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
  const { patient: record } = await http.post<{ patient: PatientRecord }>("/patients/create", {
    ...patient,
    practiceId: user.get("currentPracticeId"),
    departmentId: user.get("currentManagingServiceId"),
  });
  return record;
}
