/*
 * Checks the audit table through what a user sees: the cells, the links in a row, the drawer and
 * the fetch after a message is sent again. The tests start from one record of a deleted case and
 * override single fields or props, so each names only what matters to it.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { laterAnswer } from "../../../actions/fixture";
import type { AuditRecord } from "../../../records/cases/AuditRecord";
import { persist } from "../../../utils/store/persistent";
import { AuditTable, type AuditTableProps } from ".";

/**
 * Months count from 0, so 2 is March. The date is made in local time, which keeps the expected
 * text the same in any time zone.
 */
const DELETION: AuditRecord = {
  id: 7,
  level: "info",
  dateCreated: new Date(2024, 2, 5, 14, 5, 9).getTime(),
  user: { fullname: "Ann Bell", email: "ann@nhs.test" },
  event: "delete_case",
  payload: { reason: "Sent twice", caseId: "31", Zone: "North" },
  request: "<case/>",
  deleteCaseId: 5,
};

/**
 * The merge is shallow: a `payload` given here replaces the whole one, and does not add to it.
 */
const show = (audit: Partial<AuditRecord>, props: Partial<AuditTableProps> = {}) =>
  render(
    <AuditTable
      audits={persist({ items: [{ ...DELETION, ...audit }], count: 1, offset: 0, max: 10 })}
      load="loaded"
      onFetchAtOffset={() => {}}
      {...props}
    />,
  );

const textsOf = (role: "cell" | "row") =>
  page
    .getByRole(role)
    .elements()
    .map((element) => element.textContent);

test("a record's values and its exchange open beside the table", async () => {
  await show({});
  expect(textsOf("cell")).toEqual(["INFO", "05/03/2024 14:05:09 pm", "Ann Bell (ann@nhs.test)", "31", "Delete Case"]);
  await page.getByRole("button", { name: "Delete Case" }).click();
  const drawer = page.getByRole("dialog", { name: "Audit record (ID: 7)" });
  const rows = drawer
    .getByRole("row")
    .elements()
    .map((row) => row.textContent);
  // Names are sorted by character code, so the capital in `Zone` puts it before `caseId`. The
  // exchange follows the values, and there is no response row because the record has none.
  expect(rows).toEqual(["ZoneNorth", "caseId31", "reasonSent twice", "Request<case/>"]);
});

// The report link needs both the deletion event and a `deleteCaseId`: the third record still has
// the 5 but another event. An empty payload leaves no link at all, and `opensAll` does not help
// when there is no request either.
test.each([
  { what: "of a deleted case", audit: {}, links: ["Delete Case", "(download report)"] },
  { what: "whose report is not kept", audit: { deleteCaseId: null }, links: ["Delete Case"] },
  { what: "of something else", audit: { event: "create_case" }, links: ["Create a new case"] },
  { what: "without values", audit: { payload: {} }, links: [] },
  { what: "with nothing to tell", audit: { payload: {}, request: null }, opensAll: true, links: [] },
])("a record $what has the links $links", async ({ audit, opensAll, links }) => {
  // Replaced so that no window really opens, and the address can be read from the call.
  const open = vi.spyOn(window, "open").mockReturnValue(null);
  await show(audit, { user: persist({ id: 9 }), opensAll });
  expect(
    page
      .getByRole("button")
      .elements()
      .map((link) => link.textContent),
  ).toEqual(links);
  if (links.length < 2) return;
  await page.getByRole("button", { name: "(download report)" }).click();
  // The case is the 5 of `deleteCaseId`, not the 31 in the payload; the user is the one signed in,
  // not the one who deleted.
  const address = "/consultation/deletedReportZipDownload?caseId=5&downloadUser=9";
  expect(open).toHaveBeenCalledWith(expect.stringContaining(address), "_system");
});

test("values with a column of their own are cut short, and shown whole over it", async () => {
  const payload = {
    recipientEmail: "ann@nhs.test;bo@nhs.test",
    caseParticipantsEmails: "cy@nhs.test",
    reasonForDeletion: "Twenty-one characters",
  };
  const showPayloadFields = ["requestEmail", "recipientEmail", "caseParticipantsEmails", "reasonForDeletion"] as const;
  await show({ payload }, { showPayloadFields, hiddenUser: true, hiddenCase: true });
  // A missing value shows a dash, and of several addresses the first is shown. The reason has 21
  // characters, one more than fits, so 20 and the dots remain.
  const shown = [" - ", "ann@nhs.test ...", "cy@nhs.test", "Twenty-one character..."];
  // Leaves out level and date at the start and the description at the end; the user and case
  // columns are hidden.
  expect(textsOf("cell").slice(2, -1)).toEqual(shown);
  await page.getByRole("button", { name: "Twenty-one" }).hover();
  await expect.element(page.getByText("Twenty-one characters")).toBeVisible();
});

test("a drawer may tell all of a record, with names for its values, also when it has none", async () => {
  const titles = { payloadTitles: { caseId: "Case" }, opensAll: true, opensWhole: true };
  await show({ payload: {}, user: { fullname: "Ann Bell" } }, titles);
  await page.getByRole("button", { name: "Delete Case" }).click();
  const rows = page.getByRole("dialog").getByRole("row");
  // The fourth row, after ID, Level and Date. Without an email the name stands alone, with no
  // brackets.
  await expect.element(rows.nth(3)).toHaveTextContent(/^User\s*Ann Bell$/);
  await expect.element(rows.last()).toHaveTextContent("Request<case/>");
});

test("after a message was sent again, the trail is fetched as it is searched by then", async () => {
  // An answer that the test gives by hand, so that the table can be drawn again while the sending
  // is still under way.
  const sent = laterAnswer();
  const [fetchFormer, fetchPresent] = [vi.fn(), vi.fn()];
  const table = (onFetchAtOffset: AuditTableProps["onFetchAtOffset"]) => (
    <AuditTable
      audits={persist({ items: [{ ...DELETION, meshMessageId: 7 }], count: 1, offset: 0, max: 10 })}
      load="loaded"
      onPress={() => sent.answer}
      onFetchAtOffset={onFetchAtOffset}
    />
  );
  const { rerender } = await render(table(fetchFormer));
  await page.getByRole("button", { name: "(send again)" }).click();
  await rerender(table(fetchPresent));
  // Has to come after the second drawing: only then would a table that held on to the callback
  // from the time of the press call the former one.
  sent.give(undefined);
  await vi.waitFor(() => expect(fetchPresent).toHaveBeenCalledWith(0));
  expect(fetchFormer).not.toHaveBeenCalled();
});
