import type { UserEntry } from "../../../common/records/UserEntry";
import type { Id } from "../../../common/records/UserRecord";
import { SimpleAction } from "../../../common/utils/buildActions";

export type UserColumn = "surname" | "introduction";

/** An account that is about to be created. What a select has chosen is a text: "true", "false" or none yet. */
export type NewServiceUser = {
  hospitalId: Id;
  departmentId: Id;
  firstName: string;
  surname: string;
  /** Also the name that the user signs in with. */
  email: string;
  /** The job title. */
  introduction: string;
  specialist: boolean | string;
  administrative: boolean | string;
  reporting: boolean | string;
  /** Reports may name patients. */
  pid: boolean | string;
  /** The invitation goes out at once. */
  invitation: boolean | string;
};

/** The service's specialists and administrators. */
export const peopleHandlers = {
  ToggleSort: SimpleAction<{ key: "admin" | "specialist"; column: UserColumn }>(),

  CreatingServiceUser: SimpleAction<Partial<NewServiceUser>>(),
  CancelCreatingServiceUser: SimpleAction(),
  UpdateCreatingServiceUserFields: SimpleAction<Partial<NewServiceUser> & { roles?: Id[] }>(),

  InvitingAdmin: SimpleAction(),
  CancelInvitingAdmin: SimpleAction(),
  SelectUserToInviteAsAdmin: SimpleAction<UserEntry | null>(),
  SearchedUsers: SimpleAction<{ items: UserEntry[] }>(),
  InvitingSpecialist: SimpleAction(),
  CancelInvitingSpecialist: SimpleAction(),
  SelectUserToInviteAsSpecialist: SimpleAction<UserEntry | null>(),
  FollowingSpecialistRoster: SimpleAction(),
  CancelFollowingSpecialistRoster: SimpleAction(),
  SelectUserToFollowRoster: SimpleAction<UserEntry | null>(),
  SearchedSpecialists: SimpleAction<{ items: UserEntry[] }>(),
};
