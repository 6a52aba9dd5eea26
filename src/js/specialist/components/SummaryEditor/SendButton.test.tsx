/*
 * Tries the send button with mouse, touch and keys, and checks whether a press submits the form,
 * and whether it counts as short or long. Some input goes through the browser's debugging
 * protocol, so that the browser makes its own clicks and gestures of it; the rest is dispatched as
 * made-up events. The button counts ticks of an interval, which is faked here, so tests set the
 * length of a press by advancing the clock between press and release.
 */
import type {} from "@vitest/browser-playwright";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { cdp, page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { SendButton } from "./SendButton";

/**
 * The two sides of the limit. The button starts at 1 tick and adds one every 150 ms: after 1400 ms
 * it has 10, and 10 * 150 = 1500 is not above 1500; after 1500 ms it has 11, and 1650 is.
 */
const SHORT = 1400;
const LONG = 1500;

const onRelease = vi.fn();
const onSubmit = vi.fn((event: { preventDefault(): void }) => event.preventDefault());
let button: HTMLElement;
let turnGrey: (isGrey: boolean) => Promise<void>;

const editor = (isGrey = false) => (
  <>
    <form id="report" onSubmit={onSubmit} />
    <SendButton form="report" label="Send response" disabled={isGrey} canPreview onRelease={onRelease} />
  </>
);

beforeEach(async () => {
  // setTimeout stays real, as the button submits from one after a mouse press and the tests wait
  // with it.
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval", "performance"] });
  const { rerender } = await render(editor());
  turnGrey = (isGrey) => rerender(editor(isGrey));
  button = page.getByRole("button").element() as HTMLElement;
});

afterEach(() => {
  vi.useRealTimers();
  vi.clearAllMocks();
});

/**
 * False when a handler has called preventDefault. The presses below use that to leave out the
 * click, as a browser would.
 */
const happens = (event: Event): boolean => button.dispatchEvent(event);
/**
 * The button takes a click for a pointer's when detail is above 0, and a made-up event would have
 * 0.
 */
const click = () => new MouseEvent("click", { bubbles: true, cancelable: true, detail: 1 });
const key = (type: string, name: string) => new KeyboardEvent(type, { bubbles: true, cancelable: true, key: name });

function pointIn({ x, y }: DOMRect): { x: number; y: number } {
  // The tests' frame is scaled to fit the window.
  const scale = (window.frameElement?.getBoundingClientRect().width ?? innerWidth) / innerWidth;
  // A little inside the top left corner. Just x and y of the place are used, so a DOMRect without
  // a size will do for a point.
  return { x: (x + 20) * scale, y: (y + 15) * scale };
}

/**
 * The default place is measured at the call, so it follows a button that has moved.
 */
async function mouse(type: "Pressed" | "Moved" | "Released", place = button.getBoundingClientRect()): Promise<void> {
  const press = { type: `mouse${type}`, button: "left", clickCount: 1 } as const;
  await cdp().send("Input.dispatchMouseEvent", { ...press, ...pointIn(place) });
}

/** As the browser itself gets it, which may make a gesture of it. */
async function finger(type: "touchStart" | "touchMove" | "touchEnd", place?: DOMRect): Promise<void> {
  // The protocol wants no points when the last finger is lifted.
  const touchPoints = place ? [pointIn(place)] : [];
  await cdp().send("Input.dispatchTouchEvent", { type, touchPoints });
}

function touch(type: string, { x, y } = button.getBoundingClientRect()): TouchEvent {
  const finger = new Touch({ identifier: 1, target: button, clientX: x + 5, clientY: y + 5 });
  return new TouchEvent(type, { bubbles: true, cancelable: true, changedTouches: [finger] });
}

/** A browser clicks after a touch, and for a key, unless it is told not to. */
const PRESSES = {
  mouse: [() => mouse("Pressed"), () => mouse("Released")],
  touch: [() => happens(touch("touchstart")), () => happens(touch("touchend")) && happens(click())],
  "the space bar": [() => happens(key("keydown", " ")), () => happens(key("keyup", " ")) && happens(click())],
  Enter: [() => happens(key("keydown", "Enter")) && happens(click()), () => happens(key("keyup", "Enter"))],
} as const;

test.each(Object.entries(PRESSES))("a press with %s is told from a longer one", async (_means, [press, release]) => {
  for (const [time, isLong] of [
    [SHORT, false],
    [LONG, true],
  ] as const) {
    // Both lengths run on the same button, so the calls of the short press must not count for the
    // long one.
    vi.clearAllMocks();
    await press();
    vi.advanceTimersByTime(time);
    await expect.element(page.getByRole("button")).toHaveTextContent(isLong ? "Release to preview" : "Please hold");
    expect(onSubmit).not.toHaveBeenCalled();
    await release();
    expect(onRelease).toHaveBeenCalledExactlyOnceWith(isLong);
    expect(onSubmit).toHaveBeenCalledOnce();
  }
});

test.each(Object.entries(PRESSES))("a press with %s ends on a grey button, too", async (_means, [press, release]) => {
  // Grey from the start, or turning grey while it is held: neither may leave a press running.
  for (const isGreyBefore of [true, false]) {
    await turnGrey(isGreyBefore);
    button.focus();
    await press();
    await turnGrey(true);
    await release();
    // Lets the submission that the button has put off with setTimeout take place, if there is one.
    await new Promise((resolve) => setTimeout(resolve));
    // An interval left running would bring the count above the hint's limit, and the label would
    // no longer be "Send response".
    vi.advanceTimersByTime(LONG);
    await turnGrey(false);
    expect(button).toHaveTextContent("Send response");
  }
  expect(onSubmit).not.toHaveBeenCalled();
});

test("a press that has left the button sends nothing, also when it comes back", async () => {
  await mouse("Pressed");
  vi.advanceTimersByTime(LONG);
  await mouse("Moved", new DOMRect(300, 300));
  await mouse("Moved");
  await mouse("Released");
  happens(touch("touchstart"));
  happens(touch("touchend", new DOMRect(500, 500)));
  expect(onSubmit).not.toHaveBeenCalled();

  // A new press has to clear what the abandoned one left behind.
  await mouse("Pressed");
  await mouse("Released");
  expect(onRelease).toHaveBeenCalledExactlyOnceWith(false);
});

test("a finger that scrolls the page sends nothing, and one that rests on the button previews", async () => {
  // Makes the page long enough to scroll, with the button well below the top.
  document.body.style.padding = "50vh 0 100vh";
  const place = button.getBoundingClientRect();
  await finger("touchStart", place);
  // The finger moves up in steps, far enough for the browser to take it for scrolling.
  for (const way of [20, 40, 60]) await finger("touchMove", new DOMRect(place.x, place.y - way));
  await vi.waitFor(() => expect(window.scrollY).toBeGreaterThan(0));
  await finger("touchEnd");
  await new Promise(requestAnimationFrame);
  expect(onSubmit).not.toHaveBeenCalled();

  // The page may move on by itself, until the button is out of the window.
  await vi.waitFor(async () => {
    const { scrollY } = window;
    await new Promise((resolve) => setTimeout(resolve, 100));
    expect(window.scrollY).toBe(scrollY);
  });
  button.scrollIntoView({ block: "center" });
  await finger("touchStart", button.getBoundingClientRect());
  // Real time for the browser, which may make a gesture of a resting finger; the faked clock below
  // then gives the button its ticks.
  await new Promise((resolve) => setTimeout(resolve, LONG));
  vi.advanceTimersByTime(LONG);
  await finger("touchEnd");
  await vi.waitFor(() => expect(onRelease).toHaveBeenCalledExactlyOnceWith(true));
  document.body.style.padding = "";
  window.scrollTo(0, 0);
});

test("a button that slips away under a hand that keeps still is pressed all the same", async () => {
  // Where the button was when pressed. After the slip this point is off the button but within its
  // old area, which counts as not having left.
  const place = button.getBoundingClientRect();
  const slip = (distance: number) => {
    document.body.style.paddingTop = `${distance}px`;
    return new Promise(requestAnimationFrame);
  };
  await mouse("Pressed");
  await slip(100);
  await mouse("Moved", new DOMRect(place.x + 1, place.y + 1));
  await mouse("Released", place);
  expect(onSubmit).toHaveBeenCalledTimes(1);

  await slip(0);
  happens(touch("touchstart"));
  await slip(100);
  happens(touch("touchend", place));
  expect(onSubmit).toHaveBeenCalledTimes(2);
  await slip(0);
});

test("a short press stays short while something else keeps the page busy", async () => {
  // Now performance runs on while the interval stands still, as on a page too busy to tick. After
  // 1500 real milliseconds the button still has 1 tick, so the press is short.
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval"] });
  await mouse("Pressed");
  await new Promise((resolve) => setTimeout(resolve, LONG));
  await mouse("Released");
  expect(onRelease).toHaveBeenCalledExactlyOnceWith(false);
});
