/*
 * Runs small cases through `generateReportPages` and `typeReportPages` together and compares the
 * order of the page types. Two further tests look at the entries alone, at which service, pathway
 * and hub each report names. The cases are built from one report and one answer, varied by
 * spreading.
 */
import { expect, test } from "vitest";
import type { CaseAnswer, CaseRecord, CaseReport } from "../../records/cases/CaseRecord";
import { generateReportPages } from "./generateReportPages";
import { typeReportPages } from "./typeReportPages";

const SPECIALIST = { id: 7, name: "Samuel Osei" };
const REPORT: CaseReport = { responder: SPECIALIST, outcome: { id: 1, name: "Advice given" } };
const ANSWER: CaseAnswer = {
  user: SPECIALIST,
  outcome: { id: 1, name: "Advice given" },
  dateCreated: "01/12/2026 9:05 AM",
};
const ADDENDUM = { ...ANSWER, addendumDate: "02/12/2026" };
const REDIRECTED = { redirectedDepartment: { name: "Cardiology" } };

/**
 * Each answer gets a question of its own, given oldest first. The pages come out newest first, so
 * the last argument leads.
 */
const answered = (summary: CaseReport, ...answers: CaseAnswer[]): CaseRecord => ({
  id: 12,
  type: "TEXT",
  status: "COMPLETED",
  summary,
  request: { question: answers.map((answer) => ({ question: "And now?", answer: [answer] })) },
});

const file = { id: 1, name: "Rash.jpg" };

// An addendum doesn't count as a report, so the one behind it is still "final". An answer normally
// brings its question along, but not after a redirection, where the next service just goes on with
// the request: hence "final redirect dEvedude" without a replyQuestion.
test.each<[what: string, call: CaseRecord, types: string]>([
  ["one report", answered(REPORT), "final dEvedude"],
  ["attachments", { ...answered(REPORT), folder: { id: 1, files: [file] } }, "final dEvedude files"],
  [
    "deleted attachments",
    { ...answered(REPORT), folder: { id: 1, files: [{ ...file, hidden: true }] } },
    "final dEvedude",
  ],
  [
    "two answered questions",
    answered(REPORT, ANSWER, ANSWER),
    "final replyQuestion replyAnswer replyQuestion additional dEvedude",
  ],
  ["an addendum", answered(REPORT, ADDENDUM), "addendum final dEvedude"],
  [
    "an addendum before an answer",
    answered(REPORT, ADDENDUM, ANSWER),
    "final replyQuestion prevAddendum additional dEvedude",
  ],
  ["an addendum that redirects", answered(REPORT, { ...ADDENDUM, ...REDIRECTED }), "redirect final dEvedude"],
  ["a redirection that was answered", answered({ ...REPORT, ...REDIRECTED }, ANSWER), "final redirect dEvedude"],
  ["an outcome that redirects", answered({ ...REPORT, outcome: { id: "reassign" } }), "redirect dEvedude"],
  ["an answer still being written", { ...answered(REPORT, ANSWER), clarified: true }, "final dEvedude"],
  ["no report", answered(REPORT, ANSWER) && { ...answered(REPORT), summary: undefined }, ""],
])("a case with %s has its pages", (_what, call, types) => {
  // Built without drafts, which is why the answer still being written yields no page of its own.
  const pages = typeReportPages(generateReportPages(call), call);
  expect(pages.map(({ type }) => type).join(" ")).toBe(types);
});

test("each page names the service that wrote it, and where the case went", () => {
  // The first response belongs to the first report and the second to the answer. The first report
  // therefore takes its own pathway from response 0 and its target, Chest pain with Rapid access,
  // from response 1.
  const call: CaseRecord = {
    ...answered({ ...REPORT, ...REDIRECTED }, ANSWER),
    pathway: "Palpitations",
    responses: [
      { department: { id: 1, name: "Dermatology" }, pathway: { name: "Rashes" } },
      {
        department: { id: 2, name: "Cardiology" },
        pathway: { name: "Chest pain" },
        triageHub: { name: "Rapid access" },
      },
    ],
  };
  const [newest, first] = generateReportPages(call);
  // The case's own pathway, Palpitations, must not show up, since the response already names one.
  // The date also loses its capital " AM".
  expect(newest).toMatchObject({
    service: { name: "Cardiology" },
    pathway: { name: "Chest pain" },
    dateResponded: "01/12/2026 9:05am",
  });
  expect(first).toMatchObject({
    service: { name: "Dermatology" },
    pathway: { name: "Rashes" },
    redirectedPathway: { name: "Chest pain" },
    redirectedTriageHub: { name: "Rapid access" },
  });
});

test("a report that was written under no pathway names none, wherever the case is now", () => {
  // An empty name differs from no pathway at all. The object is there, so the newest report isn't
  // filled in from the case, and the name stays "". The hub's empty name is turned into undefined.
  const none = { pathway: { name: "" }, triageHub: { name: "" } };
  const call = { ...answered(REPORT, ANSWER), pathway: "Palpitations", triageHub: "Rapid access" };
  for (const page of generateReportPages({ ...call, responses: [none, none] })) {
    expect([page.pathway?.name, page.triageHub?.name]).toEqual(["", undefined]);
  }
});
