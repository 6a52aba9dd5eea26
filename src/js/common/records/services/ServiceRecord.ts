import type { OutcomeDefinition } from "../cases/OutcomeDefinition";
import type { Place, Position } from "../figures/ReferrerStatistics";
import type { ReferralForm } from "../forms/ReferralForm";
import type { Id, ServiceRights } from "../people/UserRecord";
import type { RoleWorkingHoursEntry, WorkingTime } from "./WorkingTime";

export type CallStrategy =
  "Sequential" | "Parallel" | "Random" | "FirstOnCall" | "FirstOnCallRandom" | "FirstOnCallSequential";

/** A label that referrers give to their pictures. */
export type ImageClassification = { id?: Id; name: string; minimumUploads: number; requiresTagging: boolean };

/** A telephone that the service's specialists pass on to each other. The highest priority is rung first. */
export type BatonPhone = { id?: Id; name: string; phoneNumber: string; enabled: boolean; priority?: number | null };

/** A service of the e-Referral Service that cases can be referred to. Its id is there once it is saved. */
export type ErsServiceLink = {
  id?: Id;
  serviceId?: Id;
  serviceLabel?: string;
  specialityCode?: string | null;
  specialityLabel?: string | null;
  clinicTypeCode?: string | null;
  clinicTypeLabel?: string | null;
  priority?: "ROUTINE" | "URGENT" | "TWO_WEEK_WAIT" | null;
  rasService?: boolean;
  enabled?: boolean;
  /** For outcomes that name none. */
  ifDefault?: boolean;
  /** It goes with the next save. */
  ifDelete?: boolean;
};

/**
 * What a service, each of its pathways and each of their triage hubs may set. One that is absent, null or an empty
 * list is taken from the parent.
 */
export type ServiceSettings = {
  supportsCall?: boolean | null;
  supportsVideo?: boolean | null;
  supportsCallBack?: boolean | null;
  supportsMail?: boolean | null;
  supportsBooking?: boolean | null;
  supportsVideoBooking?: boolean | null;
  supportsChat?: boolean | null;
  callStrategy?: CallStrategy | null;
  promptForReasonOfCall?: boolean | null;
  /** What referrers read where no way of contact is offered; HTML. */
  signposting?: string | null;
  openAttachmentsOnDesktop?: boolean | null;
  minimumAttachments?: number | null;
  attachmentPrompt?: string | null;
  collectAttachmentMetadata?: boolean | null;
  imageClassifications?: ImageClassification[];
  specialistOutcomes?: OutcomeDefinition[];
  outcomes?: OutcomeDefinition[];
  /** At the end of a call the specialist is asked for the outcome, where the report asks nothing else. */
  ivrPromptForOutcome?: boolean | null;
  batonPhones?: BatonPhone[];
  externalEmailAddresses?: string[];
  /** The mail that takes cases to a service outside the system; HTML with placeholders. */
  externalEmailTemplate?: string | null;
  inputForm?: ReferralForm | null;
  outputForm?: ReferralForm | null;
  chatForm?: ReferralForm | null;
  prescreenForm?: ReferralForm | null;
};

export type ServiceRole = {
  id: Id;
  name: string;
  firstOnCallUserId?: Id | null;
  callAssignmentOrder?: number;
  callDescription?: string | null;
};

/** One of a service's specialists or administrators, with what they may do for it. */
export type ServiceUserEntry = ServiceRights & {
  id: Id;
  name?: string;
  fullname: string;
  surname?: string;
  /** The address that the user signs in with. */
  username: string;
  email?: string;
  hasAvatar?: boolean;
  version?: number;
  /** The job title. */
  introduction?: string | null;
  isSpecialist?: boolean;
  isServiceAdmin?: boolean;
  /** Their reports may name patients. */
  canGenerateReportWithPID?: boolean;
  roles?: ServiceRole[];
  /** The services that they belong to. */
  departments?: { id?: Id; name: string }[];
  onboarded?: boolean;
  lastInvitationDate?: string | null;
  /** They are reminded every seven days, until the account is set up. */
  sendOnBoardingReminder?: boolean;
  locked?: boolean;
  /** Their account is closed: they deal with no case any more. */
  archived?: boolean;
  /** They are on holiday from the service today, or have the day off: a case that is given to them waits unseen. */
  isAway?: boolean;
  /** False while they hold cases that are not completed. */
  canRemove?: boolean;
  /** Cases are reassigned by the specialist's own rules, not by the service's. */
  ifCustomerRule?: boolean;
};

type ServiceNode = ServiceSettings & {
  id: Id;
  name: string;
  /** HTML. */
  description?: string | null;
  /** A new one is a data address until it is saved. */
  picture?: { id: Id } | string | null;
};

/** To whom new cases are told, how passed-on ones are, and when somebody is reminded of either. */
type Reminders = {
  /** Pages write it as text. */
  sendNewShiftNotification?: boolean | "true" | "false" | null;
  reportReminder?: boolean | null;
  /** Minutes. */
  reportReminderInitialDelay?: number | null;
  reportReminderPeriod?: number | null;
  /** "$ID" stands for the case's id. */
  reportReminderTemplate?: string | null;
  newCaseNotificationMethod?:
    | "AllSpecialistsEmail"
    | "HospitalDepartmentEmail"
    | "SpecialistsMayChooseOnEmail"
    | "AllOnCallSpecialistsOnEmail"
    | ""
    | null;
  newCaseNotificationEmail?: string | null;
  newCaseAppNotificationMethod?: "AllSpecialistsApp" | "SpecialistsMayChoose" | "AllOnCallSpecialists" | "" | null;
  redirectCaseSmsNotificationMethod?: "Yes" | "No" | "SpecialistsMayChoose" | null;
  redirectCaseEmailNotificationMethod?: "Yes" | "No" | "SpecialistsMayChoose" | null;
  /** Days; null is never. */
  newCaseReleaseDay?: number | null;
  redirectedCaseReleaseDay?: number | null;
};

/** Somebody who is told of the gaps in the roster: of one role's, where the service has roles. */
export type RosterRoleNotifier = {
  user: { id: Id; fullName: string };
  role: { id: Id; name: string } | null;
};

/** How a call that reaches the baton phones finds its specialist, and in which order they ring. */
type BatonPhoneModes = {
  batonPhoneMode?:
    | "RandomAssignmentToOnCall"
    | "RandomAssignmentAllOnCall"
    | "PinAssignmentAllOnCall"
    | "PinAssignmentOnceThenSequential"
    | null;
  multiBatonPhoneMode?: "Sequential" | "Parallel" | null;
};

export type TriageHubRecord = ServiceNode & { urgent?: boolean; roles?: ServiceRole[] };

/** A box on a pathway's map, in pixels of the picture at its natural size. */
export type PathwayHotspot = {
  x: number;
  y: number;
  width: number;
  height: number;
  /** "TriageHub" chooses one; any other box only tells something. */
  type: string;
  triageHub?: { id: Id; name: string } | null;
  /** HTML. */
  content?: string | null;
};

export type PathwayRecord = ServiceNode & {
  urgent?: boolean;
  roles?: ServiceRole[];
  /** The referrer is asked why this pathway was chosen, with this question. */
  promptForSelectionReason?: boolean | null;
  promptForSelectionReasonText?: string | null;
  /** A picture that leads to its triage hubs. */
  map?: { id: Id } | null;
  hotspots?: PathwayHotspot[];
  triageHubs?: TriageHubRecord[];
};

/** A specialist service with its tree of pathways and triage hubs. */
export type ServiceRecord = ServiceNode &
  WorkingTime &
  ServiceRights &
  Reminders &
  BatonPhoneModes &
  Position & {
    hospitalId: Id;
    hospitalName: string;
    /** It answers by e-mail, outside the system. */
    isExternal?: boolean;
    roleWorkingHours?: RoleWorkingHoursEntry[];
    rosterNotificationType?: "None" | "SelectedUsers" | "" | null;
    rosterRoleNotifiers?: RosterRoleNotifier[];
    roles?: ServiceRole[];
    /** The user, for whom the record was made, may manage the service's people ... */
    canWrite?: boolean;
    /** ... and answers its cases. */
    isSpecialist?: boolean;
    /** Their address is secure enough for what names patients. */
    currentUserIsValidEmail?: boolean;
    supportsRealtimeCalls?: boolean;
    /** "YYYY-MM-DD". */
    firstCaseDate?: string;
    /** Somebody may be in both lists. */
    specialists?: ServiceUserEntry[];
    admins?: ServiceUserEntry[];
    /** All of its own, also those that nothing uses. */
    forms?: ReferralForm[];
    /** What its patients can be asked. */
    questionnaireForms?: ReferralForm[];
    /** The treatment function code of the NHS, as text. */
    erocCode?: string | null;
    parentCcgName?: string;
    secondaryCareSetting?: "SecondaryCare" | "NonSecondaryCare" | null;
    phoneNumber?: string | null;
    contactEmail?: string | null;
    address?: string | null;
    /** Where its patients go, if that is not the service's own address. */
    sites?: Place[];
    /** Under these codes cases and reports are filed in the patient's record. */
    snomedNewCase?: string | null;
    snomedReport?: string | null;
    /** What the e-Referral Service knows the service by. */
    ersAsid?: string | null;
    ersServiceLinks?: ErsServiceLink[];
    /** Referrers dial the service's number with a PIN. */
    supportsPinCall?: boolean | null;
    /** Its pathways are shown at once. */
    openByDefault?: boolean;
    /** Practice assistants may write to it for a clinician. */
    allowAssistant?: boolean;
    callWaitTimeoutSecs?: number | null;
    /** Hours. */
    dEvedudeResponseTime?: number | null;
    dEvedudeResponseTimeDescription?: string | null;
    /** The services that its cases are passed on to. */
    intermediateServices?: { id: Id; name: string; hospitalName: string }[];
    pathways?: PathwayRecord[];
  };
