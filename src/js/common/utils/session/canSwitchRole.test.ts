/*
 * Lays each row's fields over the initial user state, where nothing offers a switch.
 */
import { expect, test } from "vitest";
import { INITIAL_USER_STATE } from "../../reducers/user";
import { type Fields, persist } from "../store/persistent";
import { canSwitchRole } from "./canSwitchRole";

/**
 * The highest counts that still leave no choice: the limit is more than one of a kind.
 */
const ONE_OF_EACH = { managingPracticesCount: 1, managingServicesCount: 1, managingCcgsCount: 1 };

test.each<[Fields, boolean]>([
  [{}, false],
  [{ ...ONE_OF_EACH, roles: ["doctor"] }, false],
  [{ ...ONE_OF_EACH, roles: ["doctor", "specialist"] }, true],
  [{ managingCcgsCount: 2 }, true],
  [{ canDeleteCase: true }, true],
])("%j: %s", (fields, expected) => {
  expect(canSwitchRole(INITIAL_USER_STATE.merge(persist(fields)))).toBe(expected);
});
