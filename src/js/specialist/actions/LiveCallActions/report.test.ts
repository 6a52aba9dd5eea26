import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { startSpecialist } from "../fixture";
import { LiveCallActions } from ".";

const { CancelSubmittedSummary, OpenedCompletedCall, SaveDraftNow } = LiveCallActions.Actions;

const notification = vi.hoisted(() => ({ destroy: vi.fn(), success: vi.fn() }));
vi.mock("../../../common/toasts", () => ({ notification }));

function startWithCase(answers: Record<string, unknown>) {
  const page = startSpecialist(answers, "#/cases/5");
  page.dispatch(OpenedCompletedCall({ call: { id: 5, type: "TEXT", status: "ASSIGNED" } }));
  const alert = () => String(page.getState().get("ui").get("showErrorMessage") ?? "");
  return { ...page, alert };
}

test("a case closes once its report is saved, and stays with a word when it is not", async () => {
  const answers = [failure(500), { success: true }];
  const { dispatch, alert, location } = startWithCase({ "post /consultation/draft": () => answers.shift() });
  await dispatch(SaveDraftNow());
  expect(alert()).toMatch("Unable to complete your request");
  expect(location.hash).toBe("#/cases/5");
  await dispatch(SaveDraftNow());
  expect(location.hash).toBe("/");
});

test.each([
  ["in time", { success: true }, true],
  ["too late", { success: false }, false],
  ["while the server is away", failure(), false],
])("a report that is taken back %s", async (_, answer, isCancelled) => {
  const { dispatch, alert } = startWithCase({ "post /consultation/undoSummary/5": answer });
  const callback = vi.fn();
  await dispatch(CancelSubmittedSummary({ id: 5, callback }));
  expect(notification.destroy).toHaveBeenCalledWith("undo5");
  expect(callback).toHaveBeenCalledWith(isCancelled);
  expect(alert()).toBe("");
  if (isCancelled) return;
  await dispatch(CancelSubmittedSummary({ id: 5 }));
  expect(alert()).toMatch("too late to undo");
});
