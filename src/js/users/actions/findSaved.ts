/*
 * Finds out whether a save did reach the server although it seemed to fail. A known id is fetched
 * at once, a new user is first looked up by username, and the record counts only if it holds what
 * was typed.
 */
import type { OrganisationUserEntry, UserSearchPage } from "../../common/records/administration/OrganisationUser";
import type { Id } from "../../common/records/people/UserRecord";
import { http } from "../../common/utils/server/http";
import { holdsTyped } from "../../common/utils/store/holdsTyped";
import { searchText } from "../../common/utils/texts/searchText";
import type { UserFields } from "../reducers/userManagement";
import { fetchDetails, type UserAnswer } from "./editor";

/** "+447700900123" is kept as "07700900123". */
const withoutCountry = <Fields extends UserFields>({ phoneNumber, ...fields }: Fields) => ({
  ...fields,
  phoneNumber: phoneNumber?.replace(/^\+44/, "0"),
});

/** The user, or a new one with this address, if the server has all that was typed. */
export async function findSaved(id: Id | null, typed: UserFields): Promise<UserAnswer | undefined> {
  const savedId = id ?? (await idOf(typed.username));
  // Nobody has this username, so nothing shows that the save was made.
  if (!savedId) return undefined;
  const user = await fetchDetails(savedId);
  return holdsTyped<OrganisationUserEntry>(withoutCountry(user), withoutCountry(typed)) ? { user } : undefined;
}

async function idOf(username = ""): Promise<Id | null | undefined> {
  // A keyword can also hit other users, so the whole username is compared among the ten at most
  // that come back.
  const search = { keyword: username, offset: 0, max: 10 };
  const { users } = await http.query<UserSearchPage>("/api/admin/users/organisations/", search);
  return users.find((user) => searchText(user.username) === searchText(username))?.id;
}
