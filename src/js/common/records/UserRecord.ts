export type Id = number | string;

/** A practice, service, clinical commissioning group or hospital that the user belongs to. */
export type OrganisationEntry = {
  id: Id;
  name: string;
  isAdmin?: boolean;
  isDoctor?: boolean;
  isDoctorAssistant?: boolean;
  isSpecialist?: boolean;
};

export type User = {
  id: Id;
  username: string;
  firstName?: string;
  surname?: string;
  fullname?: string;
  email?: string;
  phoneNumber?: string | null;
  isDoctor?: boolean;
  isDoctorAssistant?: boolean;
  isSpecialist?: boolean;
  isSecretary?: boolean;
  isAdmin?: boolean;
  practices?: OrganisationEntry[];
  managingPractices?: OrganisationEntry[];
  managingServices?: OrganisationEntry[];
};

/** The server's answer to "who is signed in": the user, and what holds for this session. */
export type UserRecord = {
  user: User;
  role?: string;
  currentPracticeId?: Id;
  currentManagingPracticeId?: Id;
  currentManagingServiceId?: Id;
};
