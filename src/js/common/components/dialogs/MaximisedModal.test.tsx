/*
 * Checks in a real browser which finger movements the maximised dialog cancels, and that the store
 * knows whether it is up. Touches go through the DevTools protocol, so the browser scrolls as it
 * would for a finger.
 */
import type {} from "@vitest/browser-playwright";
import { expect, test } from "vitest";
import { cdp, page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { createImmutableStore } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import * as reducers from "../../reducers/reducers";
import { MaximisedModal } from "./MaximisedModal";

/** Moves a finger up from the middle of the element. Gives whether the page cancelled the movement. */
async function swipeUp(element: Element): Promise<boolean> {
  // Set once and kept: a single cancelled movement among the ten is enough.
  let cancelled = false;
  const note = (event: TouchEvent): void => {
    cancelled ||= event.defaultPrevented;
  };
  // Listeners on one target run in the order they were added, so this one sees the dialog's
  // decision only if the dialog is already mounted.
  window.addEventListener("touchmove", note);

  // The tests' frame is scaled to fit the window.
  const scale = (window.frameElement?.getBoundingClientRect().width ?? innerWidth) / innerWidth;
  const { left, top, width, height } = element.getBoundingClientRect();
  // A frame 1280 wide inside but drawn 640 wide has a scale of 0.5: a middle at 400 is touched at
  // 200.
  const [x, y] = [(left + width / 2) * scale, (top + height / 2) * scale];
  await cdp().send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: [{ x, y }] });
  for (let moved = 20; moved <= 200; moved += 20) {
    await cdp().send("Input.dispatchTouchEvent", {
      type: "touchMove",
      touchPoints: [{ x, y: Math.max(0, y - moved) }],
    });
  }
  await cdp().send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });

  window.removeEventListener("touchmove", note);
  return cancelled;
}

test("a finger scrolls the dialog's body, and the page under it keeps still", async () => {
  const store = createImmutableStore<CommonState>(reducers);
  const isUp = () => store.getState().getIn(["ui", "maximisedModal"]);
  const { unmount } = await render(
    <MaximisedModal show title="Letter" dispatch={store.dispatch}>
      <div data-testid="letter" style={{ height: 3000 }} />
    </MaximisedModal>,
  );
  expect(isUp()).toBe(true);

  const body = page.getByTestId("letter").element().parentElement as Element;
  expect(await swipeUp(body)).toBe(false);
  // Polled, because the browser may still be scrolling after the last touch event.
  await expect.poll(() => body.scrollTop).toBeGreaterThan(50);
  expect(await swipeUp(page.getByText("Letter").element())).toBe(true);

  await unmount();
  expect(isUp()).toBe(false);
});
