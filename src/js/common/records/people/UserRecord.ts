import type { SharedInboxSort } from "../cases/DashboardData";
import type { ReportDelivery } from "../cases/ReportDestination";
import type { TransportOptionGroup } from "../patients/TransportOption";

export type Id = number | string;

/** What the user may do for one of their services besides answering cases. */
export type ServiceRights = {
  canRead?: boolean;
  canReport?: boolean;
  canBookErs?: boolean;
  canConfigureReferralForms?: boolean;
  canManageConfiguration?: boolean;
  canManagePatientFlow?: boolean;
};

/** A practice, service, clinical commissioning group or hospital that the user belongs to. */
export type OrganisationEntry = ReportDelivery &
  ServiceRights & {
    id: Id;
    name: string;
    hospitalName?: string;
    /** The user may give a service's cases to others. */
    canWrite?: boolean;
    /** The practice's logo. */
    picture?: { id: Id } | null;
    version?: number;
    isAdmin?: boolean;
    isDoctor?: boolean;
    isDoctorAssistant?: boolean;
    isSpecialist?: boolean;
    favourite?: boolean;
    /** Not a real organisation: for trying things out. */
    testing?: boolean;
    demo?: boolean;
    /** The commissioning groups: names for a service, records for a practice. */
    ccgs?: (string | { name: string })[];
    parentCcgDetails?: string | { name: string } | null;
    numberOfOnboardedUsers?: number;
    numberOfNonOnboardedUsers?: number;
    enabledVirtualConsultation?: boolean;
    enabledPatientUpload?: boolean;
    /** Its clinicians are asked what they learned from a call. */
    cpdRecord?: boolean;
    /** Its patients are searched for by name and birth date first. */
    searchByDetails?: boolean;
    questionnaireForms?: QuestionnaireForm[] | null;
    /** Its patients are invited by a questionnaire that makes a case. */
    questionnairePractice?: boolean;
    patientSmsFeatureConfig?: { canInputPhoneNumber?: boolean };
    /** How reports reach the practice's GP system: "RequiresApproval", "SyncImmediately" or not at all. */
    emisReportMode?: string;
    systemOneReportMode?: string;
    /** A service that takes calls and video calls. */
    supportsRealtimeCalls?: boolean;
    /** The services that see this one's cases first. */
    intermediateServices?: { id: Id; name: string; hospitalName?: string }[];
    /** The service's administrator has given the user a role there. */
    hasSpecialistRole?: boolean;
  };

/** A service whose cases the user answers. */
export type HospitalDepartment = {
  id: Id;
  name: string;
  picture?: { id: Id; version?: number } | null;
  /** Its specialists keep their rota themselves. */
  freeRoster?: boolean;
};

/** A questionnaire that a patient can be asked to answer. */
export type QuestionnaireForm = { id: Id; name: string };

/** What the user wants to hear about, and how; an absent setting counts as off. */
export type NotificationSettings = {
  receiveEmailNotificationOnNewCase?: boolean;
  receiveNotificationOnNewCase?: boolean;
  receiveEmailNotificationOnRedirect?: boolean;
  receiveSmsNotificationOnRedirect?: boolean;
  receiveEmailSecretarialCaseNotifications?: boolean;
  receiveSmsSecretarialCaseNotifications?: boolean;
  sendEmailOnReportCompleted?: boolean;
  sendNotificationOnReportCompleted?: boolean;
  sendEmailOnQuestionnaireReturn?: boolean;
  sendNotificationOnQuestionnaireReturn?: boolean;
  /** Calls are put through without asking whether an answering machine took them. */
  disableAMD?: boolean;
  /** Mail about new secretarial cases goes to this address instead of the user's own. */
  receiveGroupInboxEmail?: string;
};

/** What the user may do for their practice besides seeing patients. */
export type PracticeRights = {
  canRead?: boolean;
  canWrite?: boolean;
  canManageDraftCases?: boolean;
  canManageHistoricalCases?: boolean;
  canReport?: boolean;
  canConfigureReferralForms?: boolean;
};

export type User = NotificationSettings &
  PracticeRights & {
    id: Id;
    username: string;
    firstName?: string;
    surname?: string;
    fullname?: string;
    email?: string;
    /** The job title. */
    introduction?: string | null;
    /** Somebody at the practice completes drafts for the user. */
    secretaryAvailable?: boolean;
    company?: string;
    address?: string;
    qualification?: string;
    /** The user's own words about themselves; HTML. */
    profile?: string;
    /** The regulator and the registration number. */
    professionalIdType?: string | null;
    professionalId?: string | null;
    /** Counts the user's changes; part of the photo's address. */
    version?: number;
    hasAvatar?: boolean;
    /** The main mobile number. */
    phoneNumber?: string | null;
    additionalPhoneNumbers?: string[];
    /** How many devices sign in without an access code. */
    rememberedDevices?: number;
    /** The ways of bringing a patient to a clinic that the user can arrange. */
    transportOptions?: TransportOptionGroup[];
    /** Instructions to patients that the user keeps for the next time. */
    inviteTemps?: string[];
    isDoctor?: boolean;
    isDoctorAssistant?: boolean;
    isSpecialist?: boolean;
    isSecretary?: boolean;
    isAdmin?: boolean;
    practices?: OrganisationEntry[];
    managingPractices?: OrganisationEntry[];
    managingServices?: OrganisationEntry[];
    managingCcgs?: OrganisationEntry[];
    hospitalDepartments?: HospitalDepartment[];
    /** One for each organisation. */
    roles?: string[];
    /** How the shared inbox is sorted at first. */
    sortType?: SharedInboxSort;
    /** Each report that the user sends comes to them by e-mail too. */
    receiveReportByEmail?: boolean;
    /** How many there are to choose from; the lists may be shorter. */
    managingPracticesCount?: number;
    managingServicesCount?: number;
    managingCcgsCount?: number;
    trainingMode?: boolean;
    /** Letters and correspondence are offered; the session's `canUseExperimentalFeatures` says the same. */
    useExperimentalFeatures?: boolean;
    allowsFeedback?: boolean;
    /** The administrator who acts as this user. */
    switchFromUser?: { fullName: string } | null;
    /** The account may be linked to an NHS Care Identity, and is once it has the card's id. */
    canSmartCardAuthentication?: boolean;
    smartCardUuid?: string | null;
  };

/** The server's answer to "who is signed in": the user, and what holds for this session. */
export type UserRecord = {
  user: User;
  role?: string;
  currentPracticeId?: Id;
  currentManagingPracticeId?: Id;
  currentManagingServiceId?: Id;
  currentManagingHospitalId?: Id;
  currentManagingCcgId?: Id;
  /** The specialist's availability: "Online" while on call. */
  status?: string;
  onlineTill?: string;
  /** Milliseconds since the epoch, as in `pauses`. */
  pausedTill?: number;
  pauses?: { id: Id; till: number }[];
  isFirstOnCall?: boolean;
  departmentId?: Id;
  /** In the first answer after a sign-in only. */
  justSignedIn?: boolean;
  canUseExperimentalFeatures?: boolean;
  canManageSystemUsers?: boolean;
  canManageSystemPractices?: boolean;
  canReportUsage?: boolean;
  canAdministerSystem?: boolean;
  canDeleteCase?: boolean;
  canManageReportConfig?: boolean;
  /** Gives others their rights in the system. */
  canGrantPermission?: boolean;
  /** Files that patients sent and nobody has opened. */
  unreadFilesCount?: number;
  ersSession?: ErsSession | null;
  /** Absent and null count as accepted. */
  acceptedEula?: boolean | null;
  statuePageUrl?: string;
  /** The title of the current service-status alert. */
  betterUptimeAlertTitle?: string;
  validEmailDomains?: string[];
};

/** The professional session with the e-Referral Service, opened with a smart card for one role. */
export type ErsSession = { businessFunction: string };
