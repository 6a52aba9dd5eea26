/*
 * Runs actions through a whole store and inspects the slice of the case list that results. The
 * cases follow state that has to survive a later action: attachments, the filter of a request, the
 * files of a booked case and the read mark of a report.
 */
import { describe, expect, test } from "vitest";
import type { CaseRecord } from "../records/cases/CaseRecord";
import { persist } from "../utils/store/persistent";
import { type Plain, storeAfter } from "./fixture";

const CASE: CaseRecord = { id: 1, type: "TEXT", status: "COMPLETED" };

const listAfter = (...actions: Plain[]) =>
  storeAfter(...actions)
    .getState()
    .get("messageList");

// An attachment goes to the further question if there is one, otherwise to the opened report. So
// file 10 lands on case 1, files 11 and 12 on case 2, and removing index 0 there takes 11 and
// leaves 12.
test("files go with the reply that is being written, also over an open report", () => {
  const opened: Plain[] = [
    { type: "ReadReport", set: "MessageList", args: persist<CaseRecord>(CASE) },
    { type: "AttachFileToConsultationReply", args: { id: 10, name: "scan.pdf" } },
  ];
  const replying: Plain[] = [
    ...opened,
    { type: "ShowFurtherQuestionModal", args: persist<CaseRecord>({ ...CASE, id: 2 }) },
    { type: "AttachFileToConsultationReply", args: { id: 11, name: "knee.jpg" } },
    { type: "AttachFileToConsultationReply", args: { id: 12, name: "hip.jpg" } },
    { type: "RemoveAttachedFileFromConsultationReply", args: 0 },
  ];
  const list = listAfter(...replying);
  const ids = (target: "openedReport" | "consultationOfFurtherQuestion") =>
    list
      .getIn([target, "attachFiles"])
      ?.map((file) => file.get("id"))
      .toJS();
  expect(ids("openedReport")).toEqual([10]);
  expect(ids("consultationOfFurtherQuestion")).toEqual([12]);
});

// Requests are merged into `caseFilter`, so `global` stays true though the second one leaves it
// out, and `training` comes from the initial state. The filter of the bookings is replaced by each
// fetched page, and this page brings none.
test("a filter outlives every later request, that of the bookings no page", () => {
  const list = listAfter(
    { type: "FetchMessages", args: { period: "drafts", global: true } },
    { type: "FetchMessages", args: { period: "bookings", offset: 0 } },
    { type: "FilterMessageList", args: { date: "2026-03-01" } },
    { type: "FetchedMessages", args: { messages: [], period: "bookings", offset: 0, count: 0 } },
  );
  expect(list.get("caseFilter").toJS()).toMatchObject({ training: true, global: true });
  expect(list.get("filter")).toBeNull();
});

// The booking is found by the id of its consultation, 1, not by its own, 5.
test("a booking shows the files that its case has got", () => {
  const booking = {
    id: 5,
    type: "CALL",
    date: "2026-03-01",
    bookingFrom: 540,
    bookingTo: 555,
    consultation: CASE,
  } as const;
  const list = listAfter(
    { type: "FetchedMessages", args: { messages: [booking], period: "bookings", offset: 0, count: 1 } },
    { type: "AttachedFileChanged", args: { consultation: { ...CASE, hasUpload: true } } },
  );
  expect(list.getIn(["messages", 0])?.toJS()).toMatchObject({ id: 5, consultation: { id: 1, hasUpload: true } });
});

describe("the prompt for missing outcomes", () => {
  // The count decides, not the rows, which are empty both times.
  test.each([
    [0, false],
    [3, true],
  ])("with %i cases", (count, isShown) => {
    const list = listAfter({ type: "PromptingForCaseOutcomes", args: { cases: [], count, offset: 0 } });
    expect(list.getIn(["missingOutcomesPrompt", "show"])).toBe(isShown);
  });

  test.each([
    ["a page that was asked for before leaves a report read", 1, true],
    ["a new report is unread", 2, false],
  ])("%s", (_what, reports, isRead) => {
    // The server's page says unread every time; just the number of responses differs.
    const pageWith = (count: number): Plain => {
      const cases = [{ ...CASE, summary: { readByRequester: false }, responses: Array(count).fill({}) }];
      return { type: "PromptingForCaseOutcomes", args: { cases, count: 1, offset: 0 } };
    };
    const list = listAfter(pageWith(1), { type: "MarkReportAsRead", args: 1 }, pageWith(reports));
    const [row] = list.getIn(["missingOutcomesPrompt", "cases"]) ?? [];
    expect(row?.getIn(["summary", "readByRequester"])).toBe(isRead);
  });
});
