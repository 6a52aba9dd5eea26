/*
 * Sends taps with made-up times and places to a button and compares the detail that its click
 * handler hears with the expected counts. The counting listeners stay on the window as long as the
 * page does, so the cases share the last tap counted. The platform has to be set before the
 * import, which would otherwise find no iPhone at loading.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";

window.PLATFORM = { phoneShell: { platform: "iOS", version: "17.4" } };
await import("../..");

type Press = { at: number; clickedAt?: number; x?: number; y?: number; detail?: number; pointerType?: string };

/** Of a case, long after the one before it. */
let start = 0;

// Each tap is measured from the one before: 700 follows 300 by 400 ms, so it counts as the third.
test.each<[string, Press[], number[]]>([
  ["quick taps belong together", [{ at: 0 }, { at: 300, x: 60, y: 60 }, { at: 700 }], [1, 2, 3]],
  ["slow ones don't", [{ at: 0 }, { at: 600 }], [1, 1]],
  ["a busy page makes no tap a slow one", [{ at: 0 }, { at: 200, clickedAt: 900 }], [1, 2]],
  ["neither do those on two buttons", [{ at: 0 }, { at: 100, x: 80 }], [1, 1]],
  ["a label clicks its field, too", [{ at: 0 }, { at: 0, x: 0 }, { at: 200 }, { at: 200, x: 0 }], [1, 1, 2, 2]],
  ["a key is no tap", [{ at: 0 }, { at: 100, detail: 0 }], [1, 0]],
  ["a mouse's clicks are counted already", [{ at: 0 }, { at: 100, pointerType: "mouse" }], [1, 1]],
])("on an iPhone %s", async (_what, presses, counted) => {
  start += 10_000;
  const heard: number[] = [];
  await render(
    <button type="button" onClick={({ detail }) => heard.push(detail)}>
      Remove
    </button>,
  );
  const button = page.getByRole("button").element();
  for (const { at, clickedAt = at, x = 50, y = 50, detail = 1, pointerType = "touch" } of presses) {
    const down = new PointerEvent("pointerdown", { pointerType, bubbles: true });
    const click = new MouseEvent("click", { clientX: x, clientY: y, detail, bubbles: true });
    // An event's timeStamp has only a getter; an own property hides it.
    button.dispatchEvent(Object.defineProperty(down, "timeStamp", { value: start + at }));
    button.dispatchEvent(Object.defineProperty(click, "timeStamp", { value: start + clickedAt }));
  }
  expect(heard).toEqual(counted);
});
