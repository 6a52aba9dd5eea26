import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { recordActions } from "../../common/actions/fixture";
import { LiveCallActions } from "./LiveCallActions";
import { showUndoNotice } from "./undoNotice";

recordActions(LiveCallActions.Actions, "CancelSubmittedSummary");

test("a sent report is taken back by its notice, once; one for the e-RS outbox is not", async () => {
  const dispatch = vi.fn();
  showUndoNotice({ dispatch }, 5);
  await page.getByRole("button", { name: "Click here to undo." }).click();
  expect(dispatch.mock.calls).toEqual([[["CancelSubmittedSummary", { id: 5 }]]]);
  showUndoNotice({ dispatch }, 6, true);
  await page.getByText("Case sent to eRS outbox").click();
  expect(dispatch).toHaveBeenCalledTimes(1);
});
