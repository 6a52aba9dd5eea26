/*
 * Checks the text for a case's location against a table of expected texts and cases. The sample
 * cases build on one another, from practice to service to specialist to answer, and each row
 * changes as little as it needs.
 */
import { expect, test } from "vitest";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import { whereabouts } from "./whereabouts";

const AT_PRACTICE: CaseListEntry = { id: 12, type: "TEXT", status: "COMPLETED", practice: "Elm Road" };
const AT_SERVICE: CaseListEntry = { ...AT_PRACTICE, department: "Cardiology" };
/**
 * A specialist with an id is what moves a case from the shared inbox to a worklist.
 */
const HELD: CaseListEntry = { ...AT_SERVICE, specialist: { id: 5 } };
const ANSWERED: CaseListEntry = { ...HELD, summary: {} };

// Several rows fix which rule wins: the answered case counts as completed, but with an `ersStatus`
// it is at e-RS, and once clarified it is back on the worklist unless it is an addendum.
test.each<[string, CaseListEntry]>([
  ["Awaiting response (Elm Road)", { ...AT_PRACTICE, subType: "PatientQuestionnaire" }],
  ["Shared inbox (Cardiology)", { ...AT_SERVICE, subType: "PatientQuestionnaire" }],
  ["Awaiting response (Elm Road)", { ...AT_SERVICE, subType: "Email" }],
  ["Inbox (Elm Road)", { ...ANSWERED, subType: "Email" }],
  ["Drafts (Elm Road)", { ...AT_SERVICE, status: "TERMINATED" }],
  ["Drafts (Elm Road)", { ...AT_SERVICE, type: "CALL", status: "HUNGUP" }],
  ["e-RS (Cardiology)", { ...ANSWERED, ersStatus: "Submitted" }],
  ["Completed cases (Cardiology)", ANSWERED],
  ["Worklist (Cardiology)", { ...ANSWERED, clarified: true }],
  ["Completed cases (Cardiology)", { ...ANSWERED, clarified: true, isAddendum: true }],
  ["Worklist (Cardiology)", HELD],
  ["Shared inbox (Cardiology)", AT_SERVICE],
  ["(Elm Road)", AT_PRACTICE],
  ["Case 12 has been deleted", { ...HELD, archived: true }],
])("%s", (text, call) => expect(whereabouts(call)).toBe(text));
