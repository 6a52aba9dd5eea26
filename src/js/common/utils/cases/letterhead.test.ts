/*
 * Checks whose logo a letter bears: the page's abilities decide between the current practice and
 * the current service, though the user has both.
 */
import { expect, test } from "vitest";
import { INITIAL_USER_STATE } from "../../reducers/user";
import { type Ability, registerAbilities } from "../pages/abilities";
import { patch, persist } from "../store/persistent";
import { letterheadOf } from "./letterhead";

test.each<[where: string, ability: Ability, serviceId: number, logo: string | null]>([
  ["a practice bears the logo of that one", "ownCases", 5, "/api/admin/practices/3/logos/30?version=1"],
  ["a service bears the logo of that one", "namedViews", 5, "/consultation/hospitalDepartmentLogo/5"],
  ["a service without a logo bears no practice's", "namedViews", 4, null],
])("what somebody writes for %s", (_where, ability, currentManagingServiceId, logo) => {
  // This must come before letterheadOf, which asks for the page's abilities when called.
  registerAbilities([ability]);
  // Practice 3 gets picture 30, so a logo taken from practice 2 would show as 20.
  const practices = persist([2, 3].map((id) => ({ id, name: "Surgery", picture: { id: id * 10 }, version: 1 })));
  const hospitalDepartments = persist([
    { id: 4, name: "Cardiology" },
    { id: 5, name: "Dermatology", picture: { id: 50 } },
  ]);
  const places = { practices, currentPracticeId: 3, hospitalDepartments, currentManagingServiceId };
  const user = patch(INITIAL_USER_STATE, places);
  expect(letterheadOf(user).logo).toBe(logo);
});
