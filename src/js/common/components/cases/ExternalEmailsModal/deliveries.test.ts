/*
 * Checks the rows that `deliveryRows` makes of a case: their order, which addresses are left out,
 * and what is said of delivery. Each set of fields is tried twice, as a persisted record and as a
 * plain object, and must give the same rows.
 */
import { expect, test } from "vitest";
import type { CaseListEntry, ExternalEmailEntry } from "../../../records/cases/CaseRecord";
import { persist } from "../../../utils/store/persistent";
import { deliveryRows } from "./deliveries";

/**
 * The service's own entry; the cases below override its status where they need another.
 */
const MAIN: ExternalEmailEntry = { email: "clinic@nhs.net", type: "TO", status: "Delivered" };

/** [label's beginning, address, tracked, delivered] of each row that says something. */
function rowsOf(fields: Partial<CaseListEntry>, hold: (call: CaseListEntry) => unknown = persist) {
  const call = hold({ id: 7, type: "TEXT", status: "COMPLETED", ...fields });
  return deliveryRows(call as CaseListEntry)
    .filter(({ email }) => email)
    .map(({ label, email, isTracked, delivered }) => [label.split(" ")[0], email, isTracked, delivered]);
}

test.each<[what: string, Partial<CaseListEntry>, rows: unknown[][]]>([
  [
    "the destinations in their own order, the last address for each",
    {
      summaryDecision: "PatientPractice",
      summaryMailbox: "elm@nhs.net",
      optionalSummaryDecisions: [
        { decision: { name: "ReferrerPractice" }, email: "old@nhs.net" },
        { decision: { name: "ReferrerMailbox" } },
        { decision: { name: "ReferrerPractice" }, email: "oak@nhs.net" },
      ],
      externalHospitalEmails: [MAIN],
    },
    [
      ["Specialist", "clinic@nhs.net", true, "Yes"],
      ["Requesting", "oak@nhs.net", false, undefined],
      ["Patient's", "elm@nhs.net", false, undefined],
    ],
  ],
  [
    "copies, unless they went to a destination; tracked ones always",
    {
      summaryDecision: "ReferrerMailbox",
      summaryMailbox: "gp@nhs.net",
      externalHospitalEmails: [
        { email: "gp@nhs.net", type: "CC" },
        { email: "gp@nhs.net", type: "ADDITIONAL", status: "Undelivered" },
        { email: "ward@nhs.net", type: "CC", success: true },
        { ...MAIN, status: "Pending" },
      ],
    },
    [
      ["Specialist", "clinic@nhs.net", true, "Pending"],
      ["Requester’s", "gp@nhs.net", false, undefined],
      ["Referral", "gp@nhs.net", true, "No"],
      ["Referral", "ward@nhs.net", false, undefined],
    ],
  ],
  [
    "without a status, whether the e-mail went out",
    { externalHospitalEmails: [{ ...MAIN, status: undefined, success: false }] },
    [["Specialist", "clinic@nhs.net", true, "No"]],
  ],
])("a sent case lists %s", (_what, fields, rows) => {
  expect(rowsOf(fields)).toEqual(rows);
  // The same fields unwrapped, since `deliveryRows` takes either form.
  expect(rowsOf(fields, (call) => call)).toEqual(rows);
});
