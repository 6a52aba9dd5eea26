/*
 * Checks which earlier cases are ticked for sharing, and where a report counts as read.
 * `ticksAfter` plays actions into a fresh store and reads the ticks twice: as the ids kept on the
 * case, and as the flags in the rows of the page on show. The two have to agree, and ids from
 * other pages may only appear in the first. The last test follows one report through two slices,
 * the live call's and the message list's.
 */
import { describe, expect, test } from "vitest";
import type { CaseListEntry, CaseRecord, PreviousConsultations } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Plain } from "../../../common/reducers/fixture";
import { persist } from "../../../common/utils/store/persistent";
import { storeAfter } from "../fixture";

/**
 * Without the second argument the row carries no tick of its own. The expected rows still say
 * `false`, because the reducer writes the flag into each row.
 */
const row = (id: Id, shared?: boolean): CaseListEntry => ({
  id,
  type: "TEXT",
  status: "COMPLETED",
  shared,
  summary: {},
});
/**
 * Two rows to a page and four in all, so offsets 0 and 2 are the whole list.
 */
const page = (offset: number, ...cases: CaseListEntry[]): PreviousConsultations => ({
  cases,
  offset,
  max: 2,
  count: 4,
});

function ticksAfter(...actions: Plain[]) {
  const newCall = storeAfter({ type: "Opened" }, ...actions)
    .getState()
    .getIn(["livecall", "newCall"]);
  const rows = newCall.getIn(["previousConsultations", "cases"]);
  // Both are read from `newCall`. Ticks that went to `pendingCall` or `call` would not show up
  // here.
  return {
    sharedCaseIds: newCall.get("sharedCaseIds")?.toJS(),
    rows: rows?.map((one) => [one.get("id"), one.get("shared")]).toJS(),
  };
}

describe("the ticks at a patient's earlier cases", () => {
  test("stay with their cases when the list turns its pages", () => {
    const first: Plain = { type: "PreparePreviousConsultations", args: page(0, row(1), row(2)) };
    const turned: Plain[] = [
      first,
      { type: "SharedPreviousConsultation", args: { id: 2 } },
      { type: "PreparePreviousConsultations", args: page(2, row(3), row(4, true)) },
    ];
    // Sharing 2 gives [2]; the next page brings 4 already ticked, which makes [2, 4]. Case 2 is
    // kept although its row is no longer on show.
    expect(ticksAfter(...turned)).toEqual({
      sharedCaseIds: [2, 4],
      rows: [
        [3, false],
        [4, true],
      ],
    });
    // The first page comes again with no ticks in its rows, and 2 gets its tick back from the ids.
    // It isn't taken for a case that was given up.
    expect(ticksAfter(...turned, first)).toEqual({
      sharedCaseIds: [2, 4],
      rows: [
        [1, false],
        [2, true],
      ],
    });
  });

  test("go where the screen says, and are taken back there", () => {
    // This is the way to the rows; the reducer cuts off the last two names to reach the case that
    // holds them.
    const path = ["newCall", "previousConsultations", "cases"] as const;
    // The id is the text "1" while the row has the number 1, and both must mean the same case. The
    // tick is taken back with the number.
    const shared: Plain[] = [
      { type: "FetchedPreviousConsultations", args: page(0, row(1), row(2)) },
      { type: "SharedPreviousConsultation", args: { id: "1", path } },
    ];
    expect(ticksAfter(...shared).rows).toEqual([
      [1, true],
      [2, false],
    ]);
    expect(ticksAfter(...shared, { type: "UnsharedPreviousConsultation", args: { id: 1, path } })).toEqual({
      sharedCaseIds: [],
      rows: [
        [1, false],
        [2, false],
      ],
    });
  });

  // `GetPreviousConsultations` replaces the ids instead of adding to them: after case 71 only 2 is
  // left, where adding would give [1, 2].
  test("are those of the case whose files are shown, not of the one shown before", () => {
    const show = (id: Id, shared: CaseListEntry[]): Plain[] => [
      { type: "ShowUploadShareFiles", args: { id, nhsNumber: "9434765919" } },
      { type: "GetPreviousConsultations", args: page(0, ...shared) },
    ];
    expect(ticksAfter(...show(70, [row(1, true), row(2)]), ...show(71, [row(1), row(2, true)]))).toEqual({
      sharedCaseIds: [2],
      rows: [
        [1, false],
        [2, true],
      ],
    });
  });

  test("are given up with the form", () => {
    const ticks = ticksAfter(
      { type: "EditDraftConsultation", args: { id: 40, step: 5, sharedCaseIds: [1] } },
      { type: "GoBack" },
      { type: "FetchedPreviousConsultations", args: page(0, row(1), row(2)) },
    );
    // The list is empty and not undefined, because storing a page starts from an empty list when
    // the case has no ids yet.
    expect(ticks.sharedCaseIds).toEqual([]);
  });

  test.each(["text", "callBack"] as const)(
    "belong to the new case when %s is chosen in place of a booking",
    (option) => {
      // The booking leaves a `pendingCall`, which would be the first to take the list. Both
      // options set it to null, so the tick goes to `newCall`.
      const ticks = ticksAfter(
        { type: "CreatedCallBooking", args: { call: { id: 80, type: "CALL", status: "CREATED" } } },
        { type: "SelectConsultationOption", args: option },
        { type: "FetchedPreviousConsultations", args: page(0, row(1), row(2)) },
        { type: "SharedPreviousConsultation", args: { id: 1 } },
      );
      expect(ticks.sharedCaseIds).toEqual([1]);
    },
  );
});

// `ReadReport` brings a record that says it was read, but the lists must wait for
// `MarkReportAsRead`.
test("a report counts as read wherever its case is listed, and not before it was seen", () => {
  const { tell, getState } = storeAfter(
    { type: "FetchedPreviousConsultations", args: page(0, row(1), row(2)) },
    { type: "FetchedMessages", args: { messages: [row(1), row(2)], period: "completed", offset: 0, count: 2 } },
    { type: "ReadReport", set: "MessageList", args: persist<CaseRecord>({ ...row(1), readByRequester: true }) },
  );
  const isRead = (one: { toJS(): unknown }): unknown => (one.toJS() as CaseListEntry).summary?.readByRequester;
  const lists = () => [
    getState().getIn(["livecall", "newCall", "previousConsultations", "cases"])?.map(isRead).toJS(),
    getState().getIn(["messageList", "messages"]).map(isRead).toJS(),
  ];
  expect(lists().flat()).not.toContain(true);
  tell({ type: "MarkReportAsRead", args: "1" });
  // The id comes as text and still finds row 1 in both slices; row 2 stays unmarked.
  expect(lists()).toEqual([
    [true, undefined],
    [true, undefined],
  ]);
});
