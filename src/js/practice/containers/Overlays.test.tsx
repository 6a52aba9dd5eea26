/*
 * Tests in a browser page that the overlays follow the user's rights and the newest state of a
 * report. Each test opens the part with its own server answers, dispatches an action that opens a
 * case, and then looks at the page, the store or the requests that were sent.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import { persist } from "../../common/utils/store/persistent";
import { ADDRESS, MANAGER } from "../actions/fixture";
import { PracticeActions } from "../actions/PracticeActions";
import { openPart } from "./fixture";
import { Overlays } from "./Overlays";

test.each([
  [{ canReport: true, canWrite: true }, 1],
  [{ canReport: true }, 0],
])("whoever looks after the practice's cases can take one back: %j", async (rights, count) => {
  const { dispatch } = await openPart(Overlays, { [`get ${ADDRESS}`]: { id: 6, ...rights } });
  await dispatch(
    PracticeActions.Actions.OpenRequest(persist<CaseRecord>({ id: 12, type: "TEXT", status: "ASSIGNED" })),
  );
  // Waiting for this button shows that the dialog has been drawn; otherwise a count of 0 would
  // also hold on a page still empty.
  await expect.element(page.getByRole("button", { name: "Print a copy" })).toBeVisible();
  expect(page.getByRole("button", { name: "Retract case" }).elements()).toHaveLength(count);
});

test.each([
  ["its referrer", MANAGER.user.id, [["post /consultation/markAsRead", { id: 12, reports: 2 }]]],
  ["somebody else, who marks nothing", 8, []],
])("a report that has been added to since is shown anew to %s", async (_who, id, marks) => {
  const report: CaseRecord = { id: 12, type: "TEXT", status: "COMPLETED", doctor: { id }, summary: {} };
  const { dispatch, getState, sent } = await openPart(Overlays, {
    "get /consultation/case/12": { call: { ...report, responses: [{}, {}] } },
    "post /consultation/markAsRead": { success: true },
  });
  await dispatch(PracticeActions.Actions.OpenReport(persist<CaseRecord>({ ...report, responses: [{}] })));
  // The report is opened with one response while the server answers with two, so reaching 2 means
  // that the fetched copy has replaced the opened one.
  await expect.poll(() => getState().get("practice").get("selectedReport")?.get("responses")?.size).toBe(2);
  await expect.poll(sent).toEqual(marks);
  expect(getState().get("ui").get("showErrorMessage")).toBeFalsy();
});
