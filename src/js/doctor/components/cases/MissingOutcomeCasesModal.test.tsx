/*
 * These tests drive the modal in a browser, with a real store and a made-up server. Each test goes
 * through greet, which fills the server, draws the modal and then asks for the first list. What
 * greet hands back lets a test send actions and look up which offsets were asked for. Rating
 * removes a case on the server side, so a later read shows whether the screen follows.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../../common/actions/fixture";
import { connectStore } from "../../../common/immutable-store";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import { http } from "../../../common/utils/server/http";
import { MessageListActions } from "../../actions/MessageListActions";
import { storeAfter } from "../../reducers/fixture";
import { MissingOutcomeCasesModal } from "./MissingOutcomeCasesModal";

/**
 * Ids run from 1 in list order, so case 3 stands at index 2 as long as nothing was removed. The
 * rating handler below finds its case that way.
 */
const CASES: CaseListEntry[] = [1, 2, 3, 4, 5, 6, 7].map((id) => ({
  id,
  type: "TEXT",
  status: "COMPLETED",
  departmentId: 1,
  specialistId: 4,
  summary: {},
}));

/** After sign-in, with this many cases that the referrer has not rated. */
async function greet(count: number) {
  await page.viewport(1280, 800);
  // A copy for this call alone: rating takes cases out of it, and CASES must stay whole for the
  // next test.
  const waiting = CASES.slice(0, count);
  const { requests } = startWith({
    "get /consultation": ({ offset, max }: { offset: number; max: number }) => ({
      cases: waiting.slice(offset, offset + max),
      count: waiting.length,
    }),
    "post /consultation/rate": ({ id }: { id: number }) => {
      waiting.splice(id - 1, 1);
      return { success: true };
    },
  });
  const store = storeAfter();
  const Root = connectStore(MissingOutcomeCasesModal, store);
  await render(<Root />);
  await store.dispatch(MessageListActions.Actions.PromptingForCaseOutcomes());
  const offsets = () =>
    requests
      .filter(([name]) => name === "get /consultation")
      .map(([, fields]) => (fields as { offset: number }).offset);
  return { ...store, offsets };
}

const dialog = () => page.getByRole("dialog");

test("five cases are listed at a time", async () => {
  const { offsets } = await greet(7);
  expect(page.getByRole("radiogroup").elements()).toHaveLength(5);
  await page.getByRole("button", { name: "Next" }).click();
  // Seven cases less the five of the first page.
  await expect.poll(() => page.getByRole("radiogroup").elements().length).toBe(2);
  expect(offsets()).toEqual([0, 5]);
});

test("it goes once the last case is rated, and does not come without any", async () => {
  await greet(1);
  await page.getByRole("radio", { name: "5 stars" }).click();
  await expect.element(dialog()).not.toBeInTheDocument();

  await greet(0);
  await expect.element(dialog()).not.toBeInTheDocument();
});

test("it does not cover a call", async () => {
  const { tell } = await greet(1);
  tell({ type: "RefreshedLiveCall", args: { call: { id: 9, type: "CALL", status: "ASSIGNED" } } });
  await expect.element(dialog()).not.toBeInTheDocument();
  // The modal was merely not drawn during the call. Its prompt is still in the store, so it
  // returns without another dispatch of the prompt.
  tell({ type: "Open" });
  await expect.element(dialog()).toBeVisible();
});

test("after a report was opened the list is read again, unless the prompt was closed", async () => {
  // Just setTimeout is faked, so the delay before the list is read again can be skipped by hand.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  onTestFinished(() => {
    vi.useRealTimers();
  });
  const { offsets } = await greet(2);
  const open = () => page.getByRole("button", { name: "Unread report" }).first().click();
  await open();
  vi.advanceTimersByTime(1000);
  expect(offsets()).toEqual([0, 0]);

  await open();
  await page.getByText("Close", { exact: true }).click();
  // The timer of the second report still fires here, but finds the prompt closed and asks for
  // nothing, so the offsets stay at two.
  vi.advanceTimersByTime(1000);
  expect(offsets()).toEqual([0, 0]);
  await expect.element(dialog()).not.toBeInTheDocument();
});

test("it stays closed when its list comes late", async () => {
  const { dispatch } = await greet(2);
  const refresh = dispatch(MessageListActions.Actions.PromptingForCaseOutcomes(0));
  // Closes the prompt while the request is still under way; its answer must not open it again.
  dispatch(MessageListActions.Actions.CancelPromptForCaseOutcomes());
  await refresh;
  await expect.element(dialog()).not.toBeInTheDocument();
});

test("a report that was read looks so, also after a page that was asked for before", async () => {
  const { dispatch, tell } = await greet(2);
  const unread = page.getByRole("button", { name: "Unread report" });
  tell({ type: "MarkReportAsRead", args: 1 });
  await expect.poll(() => unread.elements().length).toBe(1);
  // The server's answer knows nothing of the report that was read, so case 1 would look unread
  // again if the page simply replaced what the store had.
  await dispatch(MessageListActions.Actions.PromptingForCaseOutcomes(0));
  await expect.element(page.getByRole("button", { name: "Report", exact: true })).toBeVisible();
  expect(unread.elements()).toHaveLength(1);
});

test("it leaves whoever is typing a number by then to it, and lists nothing that was rated meanwhile", async () => {
  await render(<input aria-label="NHS number" />);
  await userEvent.type(page.getByLabelText("NHS number"), "943476");
  const greeting = greet(2);
  // Whichever settles first wins: the greeting with its object, or false after half a second.
  // False therefore proves that the prompt is still waiting.
  const isOpen = await Promise.race([greeting, new Promise<false>((resolve) => setTimeout(resolve, 500, false))]);
  expect(isOpen).toBe(false);
  await http.post("/consultation/rate", { id: 1 });
  // Moves the clock three seconds on without waiting for them. The list must be read after this,
  // as it shows one case and not the two from before the rating.
  const later = vi.spyOn(performance, "now").mockReturnValue(performance.now() + 3000);
  await greeting;
  later.mockRestore();
  await expect.element(dialog()).toBeVisible();
  expect(page.getByRole("radiogroup").elements()).toHaveLength(1);
});
