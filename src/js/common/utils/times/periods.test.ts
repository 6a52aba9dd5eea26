/*
 * Checks which days the ready-made periods cover on a given day. The clock is faked for each test,
 * and periodsOn sets it before it reads the periods, because their days are worked out at the
 * moment of reading. The same period objects serve every case, so a day kept from an earlier
 * reading would show up.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { auditPeriods, periods } from "./periods";

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

/**
 * A period of a single day is written as one date, so "Today" has no dash.
 */
function periodsOn(moment: Date, listed = periods): Record<string, string> {
  vi.setSystemTime(moment);
  return Object.fromEntries(
    listed.map(({ label, start, end }) => [label, start === end ? start : `${start} - ${end}`]),
  );
}

test.each([
  {
    what: "the last minute of a month, a Sunday",
    moment: new Date(2026, 4, 31, 23, 59),
    expected: {
      Today: "31/05/2026",
      "This week": "25/05/2026 - 31/05/2026",
      "This month": "01/05/2026 - 31/05/2026",
      "Last 30 days": "01/05/2026 - 31/05/2026",
      "Last 3 months": "28/02/2026 - 31/05/2026",
      "Last 6 months": "30/11/2025 - 31/05/2026",
    },
  },
  {
    what: "two minutes later, with the page still open",
    moment: new Date(2026, 5, 1, 0, 1),
    expected: {
      Today: "01/06/2026",
      "This week": "01/06/2026 - 07/06/2026",
      "This month": "01/06/2026 - 30/06/2026",
      "Last 30 days": "02/05/2026 - 01/06/2026",
      "Last 3 months": "01/03/2026 - 01/06/2026",
      "Last 6 months": "01/12/2025 - 01/06/2026",
    },
  },
  {
    what: "a leap year",
    moment: new Date(2024, 4, 31, 12),
    expected: { "Last 3 months": "29/02/2024 - 31/05/2024" },
  },
  {
    what: "a week over the new year",
    moment: new Date(2027, 0, 1, 12),
    expected: { "This week": "28/12/2026 - 03/01/2027" },
  },
])("the periods of $what", ({ moment, expected }) => {
  expect(periodsOn(moment)).toMatchObject(expected);
});

// From 31 May, three months back is 28 February, and the start of that month is 01/02/2026; the
// ordinary period starts on the 28th itself.
test("those of audits go back by whole months", () => {
  expect(periodsOn(new Date(2026, 4, 31, 12), auditPeriods)).toMatchObject({
    "Last 30 days": "01/05/2026 - 31/05/2026",
    "Last 3 months": "01/02/2026 - 31/05/2026",
    "Last 6 months": "01/11/2025 - 31/05/2026",
  });
});
