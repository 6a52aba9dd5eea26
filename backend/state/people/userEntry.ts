import type { UserEntry } from "../../../src/js/common/records/people/UserEntry";
import type { Person } from "./people";

/** Somebody as lists and searches name them. */
export function userEntry({ id, fullname, username, photo, version, profile }: Person): UserEntry {
  return {
    id,
    fullname,
    firstName: profile.firstName,
    surname: profile.surname,
    email: username,
    hasAvatar: photo !== undefined,
    version,
  };
}

/** For lists in which people are ticked. */
export const entryWithTitle = (person: Person): UserEntry => ({
  ...userEntry(person),
  introduction: person.profile.introduction,
});
