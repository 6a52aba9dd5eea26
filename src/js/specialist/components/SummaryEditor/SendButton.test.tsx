import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { SendButton } from "./SendButton";

const SHORT = 1400;
const LONG = 1500;

const onRelease = vi.fn();
const onSubmit = vi.fn((event: { preventDefault(): void }) => event.preventDefault());
let button: HTMLElement;

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval", "performance"] });
  await render(
    <>
      <form id="report" onSubmit={onSubmit} />
      <SendButton form="report" label="Send response" disabled={false} canPreview onRelease={onRelease} />
    </>,
  );
  button = page.getByRole("button").element() as HTMLElement;
});

afterEach(() => {
  vi.useRealTimers();
  vi.clearAllMocks();
});

const happens = (event: Event): boolean => button.dispatchEvent(event);
const pointer = (type: string) => new PointerEvent(type, { bubbles: true, pointerType: "mouse" });
const click = () => new MouseEvent("click", { bubbles: true, cancelable: true, detail: 1 });
const key = (type: string, name: string) => new KeyboardEvent(type, { bubbles: true, cancelable: true, key: name });

function touch(type: string, { x, y } = button.getBoundingClientRect()): TouchEvent {
  const finger = new Touch({ identifier: 1, target: button, clientX: x + 5, clientY: y + 5 });
  return new TouchEvent(type, { bubbles: true, cancelable: true, changedTouches: [finger] });
}

/** A browser clicks after a touch, and for a key, unless it is told not to. */
const PRESSES = {
  mouse: [() => happens(pointer("pointerdown")), () => happens(click())],
  touch: [() => happens(touch("touchstart")), () => happens(touch("touchend")) && happens(click())],
  "the space bar": [() => happens(key("keydown", " ")), () => happens(key("keyup", " ")) && happens(click())],
  Enter: [() => happens(key("keydown", "Enter")) && happens(click()), () => happens(key("keyup", "Enter"))],
} as const;

test.each(Object.entries(PRESSES))("a press with %s is told from a longer one", async (_means, [press, release]) => {
  for (const [time, isLong] of [
    [SHORT, false],
    [LONG, true],
  ] as const) {
    vi.clearAllMocks();
    press();
    vi.advanceTimersByTime(time);
    await expect.element(page.getByRole("button")).toHaveTextContent(isLong ? "Release to preview" : "Please hold");
    expect(onSubmit).not.toHaveBeenCalled();
    release();
    expect(onRelease).toHaveBeenCalledExactlyOnceWith(isLong);
    expect(onSubmit).toHaveBeenCalledOnce();
  }
});

test("a press that has left the button sends nothing, also when it comes back", () => {
  happens(pointer("pointerdown"));
  vi.advanceTimersByTime(LONG);
  // React hears of it by the pointer's way out.
  happens(new PointerEvent("pointerout", { bubbles: true, pointerType: "mouse", relatedTarget: document.body }));
  happens(click());
  happens(touch("touchstart"));
  happens(touch("touchend", new DOMRect(500, 500)));
  expect(onSubmit).not.toHaveBeenCalled();

  happens(pointer("pointerdown"));
  happens(click());
  expect(onRelease).toHaveBeenCalledExactlyOnceWith(false);
});

test("a short press stays short while something else keeps the page busy", () => {
  vi.useRealTimers();
  happens(pointer("pointerdown"));
  const end = performance.now() + LONG;
  while (performance.now() < end);
  happens(click());
  expect(onRelease).toHaveBeenCalledExactlyOnceWith(false);
});
