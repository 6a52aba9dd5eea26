/*
 * Checks which header sections are offered, by the user's rights and by device. Each row lays its
 * rights over the same sample service, builds a user who is a specialist or not, and compares the
 * offered titles in their order.
 */
import { afterEach, expect, test, vi } from "vitest";
import type { ServiceRecord } from "../../common/records/services/ServiceRecord";
import { INITIAL_USER_STATE } from "../../common/reducers/user";
import { patch, persist } from "../../common/utils/store/persistent";
import { CARDIOLOGY } from "../actions/fixture";
import { sectionsOf } from "./sections";

// The phone is a stubbed global, so without this a browser row after a phone row would still run
// as a phone.
afterEach(() => vi.unstubAllGlobals());

/**
 * Being a specialist is no part of this, which is why the first two rows expect none of the
 * specialist's screens.
 */
const EVERY_RIGHT: Partial<ServiceRecord> = {
  canRead: true,
  canReport: true,
  canManagePatientFlow: true,
  canConfigureReferralForms: true,
  canManageConfiguration: true,
  canBookErs: true,
  supportsRealtimeCalls: true,
};
/**
 * The rota is kept out because it hangs on the service's roster: the row with realtime calls adds
 * it, the last row doesn't.
 */
const SPECIALIST = ["Home Page", "Live Call", "My Files", "Virtual Consultations"];

test.each<[who: string, service: Partial<ServiceRecord>, where: "browser" | "phone", offered: string[]]>([
  [
    "somebody with every right",
    EVERY_RIGHT,
    "browser",
    [
      "Service Shared Inbox",
      "Service Roster",
      "Service Outcomes",
      "Service Analytics",
      "Service Administration",
      "Service files",
      "Referral Form Configuration",
      "Service Configuration",
      "e-RS",
    ],
  ],
  ["the same person", EVERY_RIGHT, "phone", ["Service Roster", "Service Outcomes"]],
  [
    "whoever reads a service that nobody can ring",
    { canRead: true },
    "browser",
    ["Service Shared Inbox", "Service Administration", "Service files"],
  ],
  [
    "a specialist without a right",
    { isSpecialist: true, supportsRealtimeCalls: true },
    "phone",
    [...SPECIALIST, "My rota", "Service Roster"],
  ],
  // The server may leave out what does not hold.
  ["a specialist whom nobody can ring", { isSpecialist: true }, "browser", SPECIALIST],
])("the header offers %s (%j) in the %s what they may see", (_who, rights, where, offered) => {
  // This has to come before sectionsOf, which asks for the device when it is called.
  if (where === "phone") vi.stubGlobal("PLATFORM", { phoneShell: { platform: "iOS", version: "17.4" } });
  const user = patch(INITIAL_USER_STATE, { isSpecialist: rights.isSpecialist === true });
  const service = persist<ServiceRecord>({ ...CARDIOLOGY, ...rights });
  const sections = sectionsOf({ user, service, view: null }).filter((section) => section.offered);
  expect(sections.map(({ title }) => title)).toEqual(offered);
});
