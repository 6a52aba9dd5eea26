/*
 * Pins how durations and case types are worded in the case tables, with the edge cases at which a
 * wording changes.
 */
import { expect, test } from "vitest";
import type { AnalyticsCaseRow } from "../../../../common/records/figures/AnalyticsCases";
import { persist } from "../../../../common/utils/store/persistent";
import { caseTypeLabel, emptyValue, hhmmss } from "./values";

// Zero is shown like a missing duration, fractions of a second are cut off and not rounded, and
// hours run past 99 without becoming days.
test.each([
  [0, " - "],
  [null, " - "],
  [59.9, "00:00:59"],
  [3725, "01:02:05"],
  [360_000, "100:00:00"],
])("%s seconds are shown as %s", (seconds, shown) => {
  expect(emptyValue(hhmmss(seconds))).toBe(shown);
});

// The last row shows that a callback flag changes the label of a CALL but not of a VIDEO.
test.each<[Partial<AnalyticsCaseRow>, string | null]>([
  [{ type: "TEXT", subType: "Email" }, "Email to external provider"],
  [{ type: "TEXT" }, "dEvedude"],
  [{ type: "CALL", callback: true }, "Call Me Back"],
  [{ type: "CALL" }, "Direct Call"],
  [{ type: "VIDEO", callback: true }, "Video Call"],
])("the case %j is called %s", (fields, label) => {
  expect(caseTypeLabel(persist({ id: 1, ...fields } as AnalyticsCaseRow))).toBe(label);
});
