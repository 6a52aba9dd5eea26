import { expect, test } from "vitest";
import { INITIAL_USER_STATE } from "../../reducers/user";
import { type Ability, registerAbilities } from "../pages/abilities";
import { patch, persist } from "../store/persistent";
import { letterheadOf } from "./letterhead";

test.each<[where: string, ability: Ability, logo: string | null]>([
  ["a practice bears the logo of that one", "ownCases", "/api/admin/practices/3/logos/30?version=1"],
  ["a hospital bears no practice's logo", "namedViews", null],
])("what somebody writes for %s", (_where, ability, logo) => {
  registerAbilities([ability]);
  const practices = persist([2, 3].map((id) => ({ id, name: "Surgery", picture: { id: id * 10 }, version: 1 })));
  const user = patch(INITIAL_USER_STATE, { practices, currentPracticeId: 3 });
  expect(letterheadOf(user).logo).toBe(logo);
});
