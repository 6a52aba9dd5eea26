/*
 * Drives the tab in a browser against canned answers, each keyed by method and path, and judges it
 * by the requests it sends, the rows it shows and the admin state it leaves. The first test walks
 * through paging, filtering and searching of deleted cases, where each step builds on the filters
 * that the one before left. The other two answer deletion requests; there the answers change the
 * request's status as they are given, so that a list fetched afterwards shows a different row.
 */
import dayjs from "dayjs";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure } from "../../common/actions/fixture";
import { anyTime, last30Days } from "../../common/utils/times/periods";
import { DeleteCaseTab } from "./DeleteCaseTab";
import { openPart } from "./fixture";

const [DELETED, REQUESTS] = ["post /api/admin/deleteCase/deletedCase", "post /api/admin/deleteCase/request"];
const REJECTION = "post /api/admin/deleteCase/rejectRequest/5";

/**
 * Both `latest` and `admin` are functions because requests are added and the state is replaced
 * while a test runs; a value taken once would soon be out of date.
 */
async function open(answers: Record<string, unknown>) {
  const { requests, getState } = await openPart(DeleteCaseTab, answers);
  const latest = () => requests.at(-1);
  return { requests, latest, admin: () => getState().get("vornalixAdmin") };
}

/**
 * Takes the last button of that exact name, since a dialog or dropdown may bring one that is named
 * like a button already on the page.
 */
const press = (name: string) => userEvent.click(page.getByRole("button", { name, exact: true }).last());

test("deleted cases are narrowed without leaving the page, and searched from the first one", async () => {
  const items = [{ id: 900, caseId: 12, type: "CALL", pathway: "Chest pain", triageHub: "North", hasPdf: false }];
  const services = [
    { value: 31, label: "Cardiology" },
    { value: 32, label: "Dermatology" },
  ];
  const { latest, admin } = await open({
    [DELETED]: { items, count: 25, filterServices: services, filterOutcomes: [], filterPathways: [] },
  });
  // Nobody has chosen days yet, so the requests are expected to carry the last 30 days, although
  // the panel's first search names none.
  const days = { from: last30Days.start, to: last30Days.end };
  await expect.element(page.getByRole("cell", { name: "Direct Call" })).toBeVisible();
  await userEvent.click(page.getByRole("button", { name: "3", exact: true }));
  // With ten cases to a page, the third page of the 25 starts at offset 20.
  await vi.waitFor(() => expect(latest()).toMatchObject([DELETED, { offset: 20, ...days }]));

  await press("Filter By service");
  await userEvent.click(page.getByRole("checkbox", { name: "Dermatology" }));
  // Both services are ticked at first, so a click on Dermatology (32) unticks it and leaves 31.
  // The offset stays at 20, unlike after a change of type.
  await vi.waitFor(() => expect(latest()).toMatchObject([DELETED, { offset: 20, selectedServicesIds: [31] }]));
  await press("Filter By type");
  await userEvent.click(page.getByRole("checkbox", { name: "Video Call" }));
  // Unticking one of the three types goes back to offset 0. The chosen service still goes along,
  // because it is kept in the store and not with the search.
  const narrowed = { offset: 0, types: ["TEXT", "CALL"], selectedServicesIds: [31], ...days };
  await vi.waitFor(() => expect(latest()).toMatchObject([DELETED, narrowed]));

  await userEvent.keyboard("{Escape}");
  await press("Delete case by ID");
  expect(admin().get("showDeleteCasePopup")).toBe(true);
  // The callback is run by hand here, in place of a real deletion, to see which list it would
  // fetch.
  admin().get("deleteCaseCallback")?.callback?.();
  // After a deletion the types and services are sent as null, so the filters set above no longer
  // hide anything, while the days stay.
  const everything = { offset: 0, types: null, selectedServicesIds: null, ...days };
  await vi.waitFor(() => expect(latest()).toMatchObject([DELETED, everything]));

  await userEvent.fill(page.getByRole("searchbox"), "12");
  await press("Search");
  // A search text without chosen days widens the period from the last 30 days to any time.
  await vi.waitFor(() => expect(latest()).toMatchObject([DELETED, { searchKey: "12", from: anyTime.start }]));
  await press("Filter By date range");
  await press("Last 3 months");
  // The period starts with a whole month: on 20 May, three months back is 20 February, which gives
  // 01/02.
  const from = dayjs().subtract(3, "month").startOf("month").format("DD/MM/YYYY");
  await vi.waitFor(() => expect(latest()).toMatchObject([DELETED, { from }]));
});

test("a request is rejected only once that is confirmed; the case of an accepted one is read first", async () => {
  const request = { id: 5, caseId: 12, dateCreated: 0, user: { fullname: "Nadia Rahman" }, status: "Requesting" };
  const { requests, admin } = await open({
    [DELETED]: { items: [], count: 0 },
    // A function, so that each fetch reads the request as it is then, with the status that the
    // rejection below has set.
    [REQUESTS]: () => ({ items: [request], count: 1 }),
    [REJECTION]: () => {
      request.status = "Reject";
      return { success: true };
    },
    "get /consultation/searchCase/12": { call: { id: 12 } },
  });
  const asked = () => requests.map(([name]) => name);
  await userEvent.click(page.getByRole("tab", { name: "Delete request" }));
  await press("Accept");
  await vi.waitFor(() => expect(admin().get("selectedReport")?.get("id")).toBe(12));
  // False marks a deletion that somebody asked for, in contrast to one that is started by case
  // number.
  expect(admin().get("deleteCaseCallback")?.fromAdmin).toBe(false);

  await press("Reject");
  await expect.element(page.getByText("Are you sure you want to reject request?")).toBeVisible();
  // Escape dismisses the question, which must count as a no: the rejection may not be among the
  // requests sent.
  await userEvent.keyboard("{Escape}");
  await expect.element(page.getByText("Are you sure you want to reject request?")).not.toBeInTheDocument();
  expect(asked()).not.toContain(REJECTION);
  await press("Reject");
  await press("OK");
  await expect.element(page.getByRole("cell", { name: "Rejected" })).toBeVisible();
});

test("the row of a request that a colleague has answered follows", async () => {
  const request = { id: 5, caseId: 12, dateCreated: 0, user: { fullname: "Nadia Rahman" }, status: "Requesting" };
  // Copies the request for every answer, so that a later change of its status reaches the page
  // through a new fetch alone.
  const rows = () => ({ items: [{ ...request }], count: 1 });
  await open({
    [DELETED]: { items: [], count: 0 },
    [REQUESTS]: rows,
    [REJECTION]: () => {
      request.status = "Cancel";
      return failure(400);
    },
    "get /consultation/searchCase/12": () => {
      // The colleague's answer becomes visible in the same moment as the failure, so the fetch
      // that follows it finds the row changed.
      request.status = "Accept";
      return failure(400, "case has been deleted");
    },
  });
  await userEvent.click(page.getByRole("tab", { name: "Delete request" }));
  await press("Accept");
  await expect.element(page.getByText("Case 12 has been deleted.")).toBeVisible();
  await press("OK");
  await expect.element(page.getByRole("cell", { name: "Case Deleted" })).toBeVisible();

  // Puts the request back to unanswered. Pressing the tab that is already open reads the list
  // again, which brings back the button to reject.
  request.status = "Requesting";
  await userEvent.click(page.getByRole("tab", { name: "Delete request" }));
  await press("Reject");
  await press("OK");
  await expect.element(page.getByText("This request has been withdrawn or answered meanwhile.")).toBeVisible();
  await press("OK");
  await expect.element(page.getByRole("cell", { name: "Cancel" })).toBeVisible();
});
