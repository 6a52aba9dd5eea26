/*
 * Runs both assistant checks on the same user, which shows that each follows its own list and
 * current id and ignores the other's.
 */
import { expect, test } from "vitest";
import { INITIAL_USER_STATE, type UserState } from "../../reducers/user";
import { patch, persist } from "../store/persistent";
import { isAdminPageAssistantDoctor, isAssistantDoctor } from "./assistants";

/**
 * The first practice lacks the field altogether, which has to come out as false and not as
 * undefined.
 */
const ASSISTS_IN_2 = persist([
  { id: 1, name: "Hill Surgery" },
  { id: 2, name: "Lake Surgery", isDoctorAssistant: true },
]);

test.each<[string, Partial<UserState> | null, boolean, boolean]>([
  ["in the assisted practice", { practices: ASSISTS_IN_2, currentPracticeId: 2 }, true, false],
  ["in another practice", { practices: ASSISTS_IN_2, currentPracticeId: 1 }, false, false],
  ["in a practice that is not listed", { practices: ASSISTS_IN_2, currentPracticeId: 3 }, false, false],
  ["managing the practice", { managingPractices: ASSISTS_IN_2, currentManagingPracticeId: 2 }, false, true],
  ["not known yet", null, false, false],
])("%s: assistant %s, on the administration page %s", (_where, fields, assistant, onAdministrationPage) => {
  // Null passes through unpatched, so the last row reaches the checks without a user.
  const user = fields && patch(INITIAL_USER_STATE, fields);
  expect(isAssistantDoctor(user)).toBe(assistant);
  expect(isAdminPageAssistantDoctor(user)).toBe(onAdministrationPage);
});
