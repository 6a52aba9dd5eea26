import type { DeliveryType } from "../../../common/records/figures/AnalyticsCases";

/** To whom a case's report was delivered. */
export const SEND_RECORD_TYPE_LABELS: Record<DeliveryType, string> = {
  PatientPractice: "Patient's registered practice",
  ReferrerPractice: "Referrer's practice",
  ServiceOutcome: "Service outcome mailbox",
  Specialist: "Specialist",
  Email: "Sent manually",
  ReferrerDestination: "Referrer's chosen destination",
};
