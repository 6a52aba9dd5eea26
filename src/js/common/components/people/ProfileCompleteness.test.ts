/*
 * Feeds users through the reducer and checks the percentage from no step done to all three.
 */
import { expect, test } from "vitest";
import type { User } from "../../records/people/UserRecord";
import { user } from "../../reducers/user";
import { profilePercentage } from "./ProfileCompleteness";

const BIO = "<p>Skin cancer</p>";

// Blanks and the emptied text of the editor count as missing, so the second case has one step of
// three, rounded to 33.
test.each<[Partial<User>, number]>([
  [{}, 0],
  [{ hasAvatar: true, professionalId: "  ", profile: "<p><br></p>" }, 33],
  [{ hasAvatar: true, professionalId: "0000101", profile: " " }, 67],
  [{ hasAvatar: true, professionalId: "0000101", profile: BIO }, 100],
])("a profile with %o", (details, expected) => {
  const record = { user: { id: 9, username: "samuel", ...details } };
  expect(profilePercentage(user(undefined, { type: "UserFetched", args: record }))).toBe(expected);
});
