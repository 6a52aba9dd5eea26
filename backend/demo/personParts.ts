import type { SmartCardRole } from "../../src/js/common/records/people/SmartCardSession";
import type { Membership, Rights } from "../state/people/memberships";
import type { OrganisationKey } from "../state/people/organisations";
import type { PersonDetails, Profile } from "../state/people/people";

export type DemoPerson = Omit<PersonDetails, "profile"> & {
  /** First name, surname and job title. */
  name: [string, string, string?];
  about?: Pick<Profile, "qualification" | "professionalIdType" | "professionalId" | "profile">;
  shows: string;
  /** For whom a manager has made an account that waits to be set up. */
  account?: "invited" | "not invited";
  /** Until a manager unlocks the account. */
  isLocked?: boolean;
  worksFor?: [OrganisationKey, Membership["roles"], Membership["rights"]?][];
  /** Where they are still listed. */
  hasLeft?: OrganisationKey[];
};

export const clinician: SmartCardRole = {
  businessFunction: "REFERRING_CLINICIAN",
  orgIdentifier: "RN1",
  orgName: "Northmoor General Hospital",
};
export const clerk: SmartCardRole = { ...clinician, businessFunction: "SERVICE_PROVIDER_CLINICIAN_ADMIN" };

/** Drafts are for a practice's secretaries: who has one is offered their help. */
export const PRACTICE_RIGHTS: Rights = {
  canRead: true,
  canWrite: true,
  canReport: true,
  canManageHistoricalCases: true,
  canConfigureReferralForms: true,
};

export const SERVICE_RIGHTS: Rights = {
  canReport: true,
  canManagePatientFlow: true,
  canConfigureReferralForms: true,
  canManageConfiguration: true,
  canBookErs: true,
  canGenerateReportWithPID: true,
};
