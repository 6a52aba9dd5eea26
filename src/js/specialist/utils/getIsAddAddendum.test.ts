/*
 * Checks when the user may write an addendum, starting from a finished case that their service has
 * answered. Each row gives the change to that case, the expected verdict and the fields that carry
 * the change.
 */
import { expect, test } from "vitest";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import { persist } from "../../common/utils/store/persistent";
import { CARDIOLOGY, startSpecialist } from "../actions/fixture";
import { getIsAddAddendum } from "./getIsAddAddendum";

/**
 * Only the second response comes from the user's service, so one match among several is enough.
 * There is no `request`, so the verdict rests on `summary`, which is empty but present.
 */
const ANSWERED: CaseRecord = {
  id: 5,
  type: "TEXT",
  status: "COMPLETED",
  summary: {},
  responses: [{ department: { id: 99 } }, { department: { id: CARDIOLOGY } }],
};
const redirectedDepartment = { name: "Dermatology" };
const reply = { user: { id: 9 } };

test.each<[string, boolean, Partial<CaseRecord>]>([
  ["answered by the user's service", true, {}],
  ["by another service alone", false, { responses: [{ department: { id: 99 } }] }],
  ["asked about again", false, { clarified: true }],
  ["with a report still on its way", false, { summaryQueued: true }],
  ["referred", true, { ersStatus: "Submitted" }],
  ["about to be referred", false, { ersStatus: "Pending" }],
  ["passed on in the report", false, { summary: { redirectedDepartment } }],
  ["passed on later", false, { request: { question: [{ answer: [{ ...reply, redirectedDepartment }] }] } }],
  [
    "passed on before an addendum",
    false,
    {
      request: {
        question: [{ answer: [{ ...reply, redirectedDepartment }] }, { addendumDate: "01/02/2030", answer: [reply] }],
      },
    },
  ],
])("a case %s: %s", (_, expected, details) => {
  const user = startSpecialist({}).getState().get("user");
  // The spread is shallow: `responses` or `summary` in a row replaces the whole field.
  expect(getIsAddAddendum(persist<CaseRecord>({ ...ANSWERED, ...details }), user)).toBe(expected);
});
