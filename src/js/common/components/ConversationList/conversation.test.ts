/*
 * Checks how conversationOf turns a case into exchanges, and that each reply points at the right
 * page of the report. Small builders make the cases, and outline() condenses a conversation and
 * its pages into one string that a table of cases can compare. Two further tests cover what the
 * outline leaves out: redirections with the referral number, and the merged list of files.
 */
import { expect, test } from "vitest";
import type { CaseAnswer, CaseRecord, FurtherQuestion } from "../../records/cases/CaseRecord";
import type { FieldValue } from "../../records/forms/ReferralForm";
import { generateReportPages } from "../ReportPreview/generateReportPages";
import { typeReportPages } from "../ReportPreview/typeReportPages";
import { conversationOf } from "./conversation";
import { filesOf } from "./imageDetails";

const SPECIALIST = { id: 7, name: "Samuel Osei" };
const REDIRECTED = { redirectedDepartment: { name: "Cardiology" } };

const saying = (value: string): FieldValue[] => [{ field: { id: 1, componentType: "LongText" }, value }];
/**
 * The overrides are spread last, so a test can also take the author away with user: undefined.
 */
const answer = (value: string, fields?: CaseAnswer): CaseAnswer => ({
  user: SPECIALIST,
  fieldValues: saying(value),
  ...fields,
});
/**
 * Without answers the list is empty, so conversationOf finds no first answer and the exchange has
 * no reply.
 */
const asked = (question: string, ...answers: CaseAnswer[]): FurtherQuestion => ({ question, answer: answers });
const file = (id: number) => ({ id, name: `${id}.jpg` });

/**
 * Overrides replace whole top-level fields: a test that passes its own summary loses the default
 * one unless it spreads it in again.
 */
const caseWith = (fields: Partial<CaseRecord>, ...question: FurtherQuestion[]): CaseRecord => ({
  id: 12,
  type: "TEXT",
  status: "COMPLETED",
  doctor: { id: 3, name: "Amelia Hart" },
  summary: { responder: SPECIALIST, fieldValues: saying("first") },
  request: { question },
  ...fields,
});

/** What is shown: "ask" for each request, and the text of each reply with the type of the page that it opens. */
function outline(call: CaseRecord, includeDraft?: boolean): string {
  // The same includeDraft must go to the pages and to the conversation, because reply.page is a
  // position in exactly this list.
  const pages = typeReportPages(generateReportPages(call, includeDraft), call, includeDraft);
  const { exchanges } = conversationOf(call, includeDraft);
  const steps = exchanges.flatMap(({ isAsked, reply }) => {
    // A missing reply, or one whose page is -1, looks up pages[-1], which is undefined.
    const page = pages[reply?.page ?? -1];
    // This compares identity, not content, because conversationOf matches later replies to pages
    // by the same fieldValues array. Without a page both sides are undefined and the check passes.
    expect(page?.fieldValues).toBe(page && reply?.fieldValues);
    return [isAsked && "ask", reply && `${reply.fieldValues[0]?.value}:${page?.type}`];
  });
  return steps.filter(Boolean).join(" ");
}

const REPORTED = caseWith({});
/**
 * The draft names no responder, and it becomes a reply only when drafts are included.
 */
const DRAFT = caseWith({ summary: null, draftSummary: { fieldValues: saying("draft") } });
const TWICE = caseWith({}, asked("Why?", answer("second")), asked("And?", answer("third")));
/**
 * Being clarified makes the last question open, so its answer "draft" is left out unless drafts
 * are included.
 */
const OPEN = caseWith({ clarified: true }, asked("Why?", answer("second")), asked("And?", answer("draft")));

// Each word pair is the reply's text and its page type. A reply without a page ends in
// "undefined", as does the start of one whose form is empty; a questionnaire case without a
// departmentId shows no "ask" at all.
test.each<[what: string, call: CaseRecord, outline: string, includeDraft?: boolean]>([
  ["nobody has answered", DRAFT, "ask"],
  ["the first report is being written", DRAFT, "ask draft:final", true],
  ["two questions were answered", TWICE, "ask first:additional ask second:replyAnswer ask third:final"],
  ["a question is open", OPEN, "ask first:additional ask second:final ask"],
  ["its answer is being written", OPEN, "ask first:additional ask second:replyAnswer ask draft:final", true],
  [
    "its answer has no author yet",
    caseWith({ clarified: true }, asked("Why?", answer("draft", { user: undefined }))),
    "ask first:final ask draft:undefined",
    true,
  ],
  [
    "an addendum was made",
    caseWith({}, asked("Adding addendum to case report", answer("more", { addendumDate: "02/12/2026" }))),
    "ask first:final more:addendum",
  ],
  [
    "it went on to another service",
    caseWith({ summary: { ...REPORTED.summary, ...REDIRECTED } }, asked("Case redirected to", answer("second"))),
    "ask first:redirect second:final",
  ],
  [
    "the outcome said all",
    caseWith({
      summary: { responder: SPECIALIST, fieldValues: [] },
      responses: [{ outcome: { id: 5, name: "Unsuitable" } }],
    }),
    "ask undefined:final",
  ],
  ["it went outside the system", { ...REPORTED, isExternalHospital: true }, "ask"],
  ["the patient was asked, but no service", { ...DRAFT, subType: "PatientQuestionnaire" }, ""],
])("of a case where %s", (_what, call, expected, includeDraft) => {
  expect(outline(call, includeDraft)).toBe(expected);
});

test("a redirection names the pathway it led to, and the newest reply the referral", () => {
  const call = caseWith(
    {
      summary: { ...REPORTED.summary, ...REDIRECTED },
      pathway: "Heart failure",
      ersReferralUbrn: "0001",
      responses: [{ pathway: { name: "Rashes" } }, { pathway: { name: "Chest pain" }, triageHub: { name: "Rapid" } }],
    },
    asked("Case redirected to", answer("second", REDIRECTED)),
    asked("Case redirected to"),
  );
  const replies = (shown: CaseRecord) =>
    conversationOf(shown).exchanges.map(({ reply }) => [reply?.redirectedPathway?.name, reply?.ubrn]);
  // The first reply takes its pathway from the second response, "Chest pain". There is no third
  // response, so the second reply, next to last, takes the case's own "Heart failure". The last
  // entry has no answer, hence no reply to carry the number.
  expect(replies(call)).toEqual([
    ["Chest pain", undefined],
    ["Heart failure", undefined],
    [undefined, undefined],
  ]);
  // In a clarified case the last entry is still open, so the number moves to the reply before it,
  // at index 1.
  expect(replies({ ...call, clarified: true })[1]).toEqual(["Heart failure", "0001"]);
});

test("the files of all entries are one list, the unsent ones included, each from its own folder", () => {
  const call = caseWith(
    {
      clarified: true,
      folder: { id: 50, files: [file(1), { ...file(2), hidden: true }] },
      responses: [{ files: [file(3)] }],
      draftSpecialistFolder: { id: 60, files: [file(5)] },
    },
    { ...asked("Why?", answer("draft")), files: [file(4)] },
  );
  // The base address lets URL parse a src that has no origin of its own; only the folderId is
  // read.
  const listed = (includeDraft: boolean) =>
    filesOf(call, conversationOf(call, includeDraft).exchanges).map(
      ({ id, src }) => `${id} of ${new URL(src, "http://x").searchParams.get("folderId")}`,
    );
  // File 2 is hidden and stays out. File 5 belongs to the reply to the open question, which exists
  // only with drafts.
  expect(listed(false)).toEqual(["1 of 50", "3 of 50", "4 of 50"]);
  // The open question has no response yet, so its reply takes files and folder from
  // draftSpecialistFolder, 60 instead of 50.
  expect(listed(true)).toEqual(["1 of 50", "3 of 50", "4 of 50", "5 of 60"]);
});
