import type { PdsPatient } from "../patients/PdsPatient";
import type { FieldValue, ReferralForm } from "./ReferralForm";

/** What a patient has answered. */
export type CompletedQuestionnaire = {
  /** As it was asked, without the answers. */
  form: ReferralForm;
  fields: FieldValue[];
  patient: PdsPatient;
  /** In milliseconds, or as "DD/MM/YYYY hh:mm a". */
  dateCompleted: number | string;
};
