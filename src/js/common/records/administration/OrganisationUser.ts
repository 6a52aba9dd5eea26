import type { Id } from "../people/UserRecord";

type Organisation = { id: Id; name: string; hospitalName?: string };

/** One whose clinical roles somebody can have. */
export type ClinicalEntity = Organisation & { roles?: { id: Id; name: string }[] };

/** What somebody may administer, by rights whose names begin with "can". */
export type AdministrativeRights = {
  type: "system" | "ccg" | "practice" | "hospitalDepartment";
  ccg?: Organisation;
  practice?: Organisation;
  hospitalDepartment?: Organisation;
} & { [right: `can${string}`]: boolean | undefined };

/** A user as the system's administrators see them; rows of lists hold some of it. */
export type OrganisationUserEntry = {
  /** Null until a new one is saved. */
  id: Id | null;
  username?: string;
  email?: string;
  firstName?: string;
  surname?: string;
  fullname?: string;
  introduction?: string | null;
  hasAvatar?: boolean;
  version?: number;
  phoneNumber?: string | null;
  smartCardUuid?: string | null;
  canSmartCardAuthentication?: boolean;
  onboarded?: boolean;
  lastInvitationDate?: string | null;
  enabled?: boolean;
  locked?: boolean;
  sendOnBoardingReminder?: boolean;
  type?: "Doctor" | "Specialist";

  isDoctor?: boolean;
  isSpecialist?: boolean;
  isPracticeAdmin?: boolean;
  isServiceAdmin?: boolean;
  isCcgAdmin?: boolean;
  isSystemAdmin?: boolean;

  practices?: ClinicalEntity[];
  practiceRoles?: { id: Id }[];
  departments?: ClinicalEntity[];
  specialistRoles?: { id: Id }[];
  permissions?: AdministrativeRights[];
};

export type UserSearchPage = { users: OrganisationUserEntry[]; count: number; offset: number; max: number };
