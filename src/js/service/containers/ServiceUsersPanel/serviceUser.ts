import type { ServiceUserEntry } from "../../../common/records/services/ServiceRecord";
import type { Persistent } from "../../../common/utils/store/persistent";

export type ServiceUser = Persistent<ServiceUserEntry>;

/** Whoever is no specialist belongs to the service by these; "canGenerateReportWithPID" goes with the last of them. */
const RIGHTS = [
  "canRead",
  "canReport",
  "canConfigureReferralForms",
  "canManagePatientFlow",
  "canManageConfiguration",
  "canBookErs",
] as const;

/** With their last right they leave the service. */
export function isAboutToBeUnlinked(user: ServiceUser): boolean {
  return !user.get("isSpecialist") && RIGHTS.filter((right) => user.get(right)).length === 1;
}
