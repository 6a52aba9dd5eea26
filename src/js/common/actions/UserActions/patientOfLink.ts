import type { NhsNumberPromptOptions, PromptedPatient } from "../../records/dialogs";
import type { PatientRecord } from "../../records/patients/PatientRecord";
import { REAL_PATIENTS_BARRED, trialOf } from "../../utils/cases/realPatientsBarred";
import { pageHas } from "../../utils/pages/abilities";
import { http } from "../../utils/server/http";
import { mustSucceed } from "../../utils/server/mustSucceed";
import { currentPractice } from "../../utils/session/currentOrganisation";
import type { HandlerContext } from "../../utils/store/buildActions";
import { centred } from "../../utils/texts/markup";
import { placeOverPage } from "../placeOnScreen";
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

const claimLookUp = placeOverPage();

/**
 * Asks for the patient whom the link is for, unless another program has named them. Referrers in training, or of a
 * practice that only tries things out, reach test patients alone. Specialists' pages know neither, though their users may
 * be referrers, too.
 */
export async function patientFor(
  context: Pick<HandlerContext, "currentState" | "dispatch">,
  { nhsNumber, noConfirmation }: PatientLinkRequest,
  question: Pick<NhsNumberPromptOptions, "title" | "icon">,
): Promise<PromptedPatient | null> {
  const isLatest = claimLookUp.join();
  const patient = await promptedPatient(context, { ...question, consent: false, nhsNumber, noConfirmation });
  // Nobody has chosen them, and the next link is followed by now.
  if (noConfirmation && !isLatest()) return null;
  const user = context.currentState().get("user");
  const trial = pageHas("ownCases") && trialOf(user.get("trainingMode"), currentPractice(user)?.toObject());
  if (!patient || patient.test || !trial) return patient;
  await context.dispatch(UIActions.Actions.ShowAlert(centred(REAL_PATIENTS_BARRED[trial])));
  return null;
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
