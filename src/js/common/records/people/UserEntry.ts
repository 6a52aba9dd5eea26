import type { Id, User } from "./UserRecord";

/** A user as the searches for people answer one. */
export type UserEntry = Pick<User, "id" | "fullname" | "firstName" | "surname" | "email" | "version" | "hasAvatar"> & {
  practices?: { id: Id; name: string }[];
  /** The job title, where a list tells people apart by it. */
  introduction?: string | null;
};
