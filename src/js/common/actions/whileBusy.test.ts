/*
 * Runs the waits against a real store with the `ui` reducer, so the tests cover what the helpers
 * dispatch together with what the reducer makes of it. The answers are released by hand, which
 * lets waits overlap and end in a chosen order while `busy` is read in between.
 */
import { expect, test } from "vitest";
import { createImmutableStore } from "../immutable-store";
import type { CommonState } from "../reducers/CommonState";
import { ui } from "../reducers/ui";
import { laterAnswer } from "./fixture";
import { UIActions } from "./UIActions";
import { behind, uncover, whileBusy, whileCancellable } from "./whileBusy";

function start() {
  const store = createImmutableStore<Pick<CommonState, "ui">>({ ui });
  // The helpers under test use nothing of the context but `dispatch`, so that is all it holds, and
  // the cast makes up for the rest.
  const context = { dispatch: async (action: never) => store.dispatch(action) } as unknown as Parameters<
    typeof whileBusy
  >[0];
  return { context, isBusy: () => store.getState().getIn(["ui", "busy"]), store };
}

test("the page stays covered until the last of several waits has ended", async () => {
  const { context, isBusy } = start();
  const [first, second] = [laterAnswer<void>(), laterAnswer<void>()];
  const ends = [first, second].map(({ answer }) => whileBusy(context, () => answer));
  // Ending the first wait takes away its own entry alone; the second still covers the page.
  first.give();
  await ends[0];
  expect(isBusy()).toBe(true);
  second.give();
  await ends[1];
  expect(isBusy()).toBe(false);
});

test("who lets go early, or works behind the page, covers nothing; who was let go of takes no cover from others", async () => {
  const { context, isBusy } = start();
  const [former, next] = [laterAnswer<void>(), laterAnswer<void>()];
  await whileBusy(context, async (letGo) => {
    // `whileBusy` calls the same function again when the work ends, so letting go twice must do no
    // harm.
    letGo();
    expect(isBusy()).toBe(false);
  });
  await whileBusy(behind(context), async () => expect(isBusy()).toBe(false));

  const left = whileBusy(context, () => former.answer);
  // `uncover` names no wait and so ends them all. When `former` ends later, it names a wait that
  // has already gone, and the cover of `next` has to survive that.
  uncover(context);
  expect(isBusy()).toBe(false);
  const shown = whileBusy(context, () => next.answer);
  former.give();
  await left;
  expect(isBusy()).toBe(true);
  next.give();
  await shown;
  expect(isBusy()).toBe(false);
});

test("Cancel ends the work that it was offered for, also after a short wait of others", async () => {
  const { context, isBusy, store } = start();
  // This work ends through the abort signal alone, so the last `await` would hang if "Cancel"
  // didn't reach it.
  const cancelled = whileCancellable(
    context,
    (signal) => new Promise((resolve) => signal.addEventListener("abort", resolve)),
  );
  // A plain wait on top takes the offer to cancel away while it lasts. After it, the offer must be
  // back for the dispatch below to work.
  await whileBusy(context, async () => expect(store.getState().getIn(["ui", "cancellable"])).toBe(false));
  store.dispatch(UIActions.Actions.CancelBusy());
  expect([isBusy(), store.getState().getIn(["ui", "cancelled"])]).toEqual([false, true]);
  await cancelled;
});
