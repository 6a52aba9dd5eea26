import type { ReferralForm } from "../forms/ReferralForm";
import type { Id, PracticeRights } from "../people/UserRecord";

/** Somebody who works for a practice, with what they may do there. */
export type PracticeUserEntry = PracticeRights & {
  id: Id;
  firstName?: string;
  surname?: string;
  fullname: string;
  email?: string;
  /** The job title. */
  introduction?: string | null;
  /** The regulator: "GMC", "NMC" ... */
  professionalIdType?: string | null;
  professionalId?: string | null;
  /** The three levels: clinician, administrator, and by `canManageDraftCases` secretary. */
  isDoctor?: boolean;
  isManager?: boolean;
  /** Two names for one right: to send cases for a clinician. */
  canCreateDoctorCase?: boolean;
  isAssistant?: boolean;
  /** Which of the practice's roles they have. */
  roles?: { id: Id; name: string }[];
  /** Their reports may name patients. */
  canReadPid?: boolean;
  /** "Pending" until the account is set up. */
  subscription?: string | null;
  locked?: boolean;
  /** They have left, and are still listed. */
  removed?: boolean;
  onboarded?: boolean;
  lastInvitationDate?: string | null;
  /** They are reminded every seven days, until the account is set up. */
  sendOnBoardingReminder?: boolean;
  /** They hear of new colleagues, and of those who are locked out. */
  newUserAddedReminder?: boolean;
  userLockedAddedReminder?: boolean;
  hasAvatar?: boolean;
  version?: number;
};

/** The practice's link to its GP system. Passwords and keys are never told: a placeholder stands for one that is set. */
export type GpSystemConfig = {
  type: "EMIS" | "SystemOne" | "Disabled";
  organisationId?: string | null;
  serverAddress?: string | null;
  username?: string | null;
  apiPassword?: string | null;
  apiKey?: string | null;
};

/** A practice as the server tells it to one of its people, with their rights there. */
export type PracticeRecord = PracticeRights & {
  id: Id;
  name: string;
  odsCode?: string;
  /** Its lines are divided by commas. */
  address?: string;
  contactEmail?: string;
  /** Where its reports go. */
  reportEmailAddress?: string;
  directDialNumber?: string;
  primaryCareNetwork?: string;
  locality?: string;
  lat?: number | string | null;
  lng?: number | string | null;
  /** The logo. */
  picture?: { id: Id } | null;
  version?: number;
  systemConfig?: GpSystemConfig | null;
  /** "RequiresApproval" or "SyncImmediately": how reports reach the GP system. */
  emisReportMode?: string;
  systemOneReportMode?: string;
  /** Somebody may be in both lists. */
  doctors?: PracticeUserEntry[];
  admins?: PracticeUserEntry[];
  roles?: { id: Id; name: string }[];
  softwareLicenseAcceptUserName?: string;
  softwareLicenseAcceptTime?: string;
  dataProtectionProtocolAcceptUserName?: string;
  dataProtectionProtocolAcceptTime?: string;
  /** For its patients. */
  forms?: ReferralForm[];
  /** Those in use. */
  questionnaireForms?: ReferralForm[];
  templateKeys?: string[];
};

/** A practice as the system's administrators see it. */
export type AdministeredPractice = PracticeRecord & {
  removed?: boolean;
  demo?: boolean;
  testing?: boolean;
  organisationType?: string | null;
  parentCcg?: Id | null;
  /** To which it can belong. */
  ccgs?: { id: Id; name: string }[];
};
