/*
 * Checks what the development log lets through: first the masking of a nested persistent state by
 * field name, then the middleware's choice between masking an argument whole and masking it field
 * by field, read off a stubbed console.
 */
import { expect, test, vi } from "vitest";
import { logActions, withoutSecrets } from "./actionLog";
import { persist } from "./persistent";

test("the development log shows the state without its secrets, at any depth", () => {
  const state = persist({
    user: {
      username: "referrer@vornalix.test",
      pin: "123456",
      pushToken: "abc",
      changingMobileNumber: { phoneNumber: "07700900000", verificationCode: "654321", challenge: "c1" },
    },
    attempts: [{ password: "hunter2" }, { password: "" }, { sftpPwd: "hunter2" }],
    voip: { prompt: "Enter 123 456 when prompted" },
    practice: { apiKey: { id: 6, apiKey: "7f3a" }, systemConfig: '{"type":"SystemOne","apiKey":"7f3a"}' },
  });
  // The name decides, not the value: phoneNumber stays while the code beside it is masked, an
  // empty password stays empty, and under practice the whole apiKey object, id included, becomes
  // one mask.
  expect(withoutSecrets(state)).toEqual({
    user: {
      username: "referrer@vornalix.test",
      pin: "•••",
      pushToken: "•••",
      changingMobileNumber: { phoneNumber: "07700900000", verificationCode: "•••", challenge: "•••" },
    },
    attempts: [{ password: "•••" }, { password: "" }, { sftpPwd: "•••" }],
    voip: { prompt: "•••" },
    practice: { apiKey: "•••", systemConfig: "•••" },
  });
});

// UpdateField is masked by its type, since neither "key" nor "value" is a telling name; a missing
// argument stays undefined.
test.each([
  [{ type: "FetchInvitation", args: "ab12" }, "•••"],
  [{ type: "UpdateField", args: { key: "q1", value: "Rex" } }, "•••"],
  [{ type: "FetchPatient", args: { id: 5 } }, { id: 5 }],
  [{ type: "Busy", args: undefined }, undefined],
])("of %j it shows the argument as %j", (action, shown) => {
  const log = vi.spyOn(console, "log").mockReturnValue();
  vi.spyOn(console, "groupCollapsed").mockReturnValue();
  logActions({ dispatch: vi.fn(), getState: () => ({}) })((passed) => passed)(action);
  expect(log).toHaveBeenCalledWith("args", shown);
});
