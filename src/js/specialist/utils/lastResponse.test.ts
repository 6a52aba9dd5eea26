/*
 * Checks the label that tells why a case waits again, laying the request, summary and responses of
 * each row over a completed case. Only the label is compared, not the icon or the redirection
 * flag.
 */
import { expect, test } from "vitest";
import type { CaseListEntry } from "../../common/records/cases/CaseRecord";
import { persist } from "../../common/utils/store/persistent";
import { lastResponse } from "./lastResponse";

/**
 * Being a doctor with a practice makes the asker a referrer; `SPECIALIST` has neither.
 */
const REFERRER = { id: 7, isDoctor: true, practices: [{ id: 3 }] };
const SPECIALIST = { id: 9, isDoctor: false };
/**
 * Its id makes it count. The service named in the label is taken from the last response instead,
 * as in "from Dermatology".
 */
const REDIRECTED = { redirectedDepartment: { id: 4, name: "Cardiology" } };
const ANSWER = { user: SPECIALIST };

test.each<[label: string, call: Partial<CaseListEntry>]>([
  ["Additional information from requester", { request: { question: [{ user: REFERRER, answer: [] }] } }],
  ["dEvedude", { request: { question: [{ user: REFERRER, answer: [ANSWER] }] } }],
  ["dEvedude", { request: { question: [{ user: SPECIALIST }] } }],
  [
    "Additional information from requester",
    { ifAnswerLastQueston: false, request: { question: [{ user: SPECIALIST }] } },
  ],
  ["Addendum", { request: { question: [{ user: REFERRER, addendumDate: "22/12/2026" }] } }],
  ["Redirected by Dr Osei", { summary: REDIRECTED, request: { question: [{ user: REFERRER }] } }],
  [
    "Redirected from Dermatology by Dr Osei",
    {
      summary: {},
      responses: [{ department: { name: "Renal" } }, { department: { name: "Dermatology" } }],
      request: { question: [{ answer: [{ ...ANSWER, ...REDIRECTED }] }, { user: REFERRER }] },
    },
  ],
  // The report after the redirection counts.
  [
    "Additional information from requester",
    { summary: REDIRECTED, request: { question: [{ answer: [ANSWER] }, { user: REFERRER }] } },
  ],
])("a case is back in the inbox: %s", (label, call) => {
  // The same in each row; its name ends the labels of redirected cases.
  const lastResponder = { id: 9, name: "Dr Osei" };
  expect(
    lastResponse(persist<CaseListEntry>({ id: 1, type: "TEXT", status: "COMPLETED", lastResponder, ...call })).label,
  ).toBe(label);
});
