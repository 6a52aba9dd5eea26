/*
 * Pins down the order in which `caseView` weighs its three fields.
 */
import { expect, test } from "vitest";
import type { CaseRecord } from "../../../../common/records/cases/CaseRecord";
import { type CaseView, caseView } from "./caseView";

// Neighbouring rows differ in what decides: a completed follow-up doesn't end a case that is still
// CALLED, HUNGUP means something else for a video case, and a connected follow-up reopens a
// COMPLETED one.
test.each<[CaseRecord["type"], CaseRecord["status"], CaseRecord["followupCallStatus"], CaseView]>([
  ["CALL", "CALLED", undefined, "waiting"],
  ["CALL", "CALLED", "COMPLETED", "waiting"],
  ["CALL", "TERMINATED", undefined, "cancelled"],
  ["VIDEO", "TERMINATED", "CONNECTED", "cancelled"],
  ["CALL", "HUNGUP", undefined, "unanswered"],
  ["VIDEO", "HUNGUP", undefined, "consultation"],
  ["CALL", "ASSIGNED", undefined, "consultation"],
  ["CALL", "COMPLETED", undefined, "ended"],
  ["CALL", "COMPLETED", "CONNECTED", "consultation"],
  ["CALL", "ASSIGNED", "COMPLETED", "ended"],
])("a %s that is %s, its follow-up %s, shows as %s", (type, status, followupCallStatus, view) => {
  expect(caseView({ type, status, followupCallStatus })).toBe(view);
});
