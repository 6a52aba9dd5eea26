/*
 * Checks, without a screen or a server, which settings count as faulty and when a confirmation can
 * be asked for. Each row names only what differs from a complete set of settings; the two are
 * merged and made persistent before the function under test sees them.
 */
import { expect, test } from "vitest";
import type { TieSettings } from "../../../common/records/administration/HospitalTieMessageConfig";
import { persist } from "../../../common/utils/store/persistent";
import { canAskToConfirm, settingsFault } from "./tieSettings";

/**
 * Faultless and without `confirmed`, so a row's outcome comes from its own change.
 */
const COMPLETE: TieSettings = {
  available: true,
  paused: null,
  ip: "10.0.0.1",
  port: "2575",
  attachmentType: "",
  notifyEmail: "",
  confirmEmail: "it@nhs.net",
};
const IP_FAULT = "Invalid IP address or FQDN format.";
const EMAIL_FAULT = "Invalid email number format.";

// The second row has two faults and expects the email's, which is looked for first. The long names
// each go one over a limit: a label of 64 letters where 63 may stand, and 126 × 2 + 2 = 254
// characters where 253 may.
test.each<[change: Partial<TieSettings>, fault: string | undefined]>([
  [{ confirmEmail: "it@trust" }, EMAIL_FAULT],
  [{ confirmEmail: "it@trust.nhs.uk, me@nhs.net", ip: "no" }, EMAIL_FAULT],
  [{ confirmEmail: "", notifyEmail: "anything" }, undefined],
  [{ ip: "256.0.0.1" }, IP_FAULT],
  [{ ip: "10.0.0" }, IP_FAULT],
  [{ ip: "10.0.0.1." }, IP_FAULT],
  [{ ip: "255.249.100.0" }, undefined],
  [{ ip: "engine.trust.nhs.uk" }, undefined],
  [{ ip: "engine" }, IP_FAULT],
  [{ ip: "-engine.nhs.uk" }, IP_FAULT],
  [{ ip: "engine.nhs.u2" }, IP_FAULT],
  [{ ip: `${"a".repeat(64)}.nhs.uk` }, IP_FAULT],
  [{ ip: `${"a.".repeat(126)}uk` }, IP_FAULT],
  [{ ip: "999 nowhere" }, undefined],
  [{ ip: "", port: "25a" }, "Invalid port number format."],
  [{ ip: "", port: "" }, undefined],
])("settings with %j can be saved, or say what is wrong", (change, fault) => {
  expect(settingsFault(persist({ ...COMPLETE, ...change }), false)).toBe(fault);
});

// The single space is trimmed away, so it counts as no address.
test("nobody can be asked to confirm without an address", () => {
  expect(settingsFault(persist({ ...COMPLETE, confirmEmail: " " }), true)).toBe("Email required.");
});

// In the last row the settings are incomplete and confirmed, yet the port differs from the stored
// "1", which is enough.
test.each<[change: Partial<TieSettings>, stored: Partial<TieSettings>, can: boolean]>([
  [{}, {}, true],
  [{ available: false }, {}, false],
  [{ port: "" }, { port: "" }, false],
  [{ confirmed: false }, { confirmed: false }, true],
  [{ confirmed: true }, { confirmed: true }, false],
  [{ confirmed: true, ip: "10.0.0.2" }, { confirmed: true }, true],
  [{ confirmed: true, confirmEmail: "" }, { confirmed: true, port: "1" }, true],
])("with %j over %j somebody can be asked to confirm: %s", (change, stored, can) => {
  expect(canAskToConfirm(persist({ ...COMPLETE, ...change }), persist({ ...COMPLETE, ...stored }))).toBe(can);
});
