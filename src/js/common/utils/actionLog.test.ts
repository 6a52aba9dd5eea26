/*
 * Checks that masking goes by a field's name, through nested objects and lists, and that a
 * persisted state comes back as plain data.
 */
import { expect, test } from "vitest";
import { withoutSecrets } from "./actionLog";
import { persist } from "./persistent";

test("the development log shows the state without its secrets, at any depth", () => {
  const state = persist({
    user: {
      username: "referrer@vornalix.test",
      pin: "123456",
      pushToken: "abc",
      changingMobileNumber: { phoneNumber: "07700900000", verificationCode: "654321" },
    },
    attempts: [{ password: "hunter2" }, { password: "" }],
  });
  // The phone number stays readable, and the empty password stays empty, which shows that none was
  // entered.
  expect(withoutSecrets(state)).toEqual({
    user: {
      username: "referrer@vornalix.test",
      pin: "•••",
      pushToken: "•••",
      changingMobileNumber: { phoneNumber: "07700900000", verificationCode: "•••" },
    },
    attempts: [{ password: "•••" }, { password: "" }],
  });
});
