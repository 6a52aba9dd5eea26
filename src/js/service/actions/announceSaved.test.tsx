import { afterEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { announceSaved } from "./announceSaved";

afterEach(() => void vi.useRealTimers());

/** Some three times as fast, in steps that leave slow frames enough of them: notices count their time by these. */
function hurryClock(now = performance.now(), before = now): void {
  if (!vi.isFakeTimers()) return;
  vi.setSystemTime(Date.now() + Math.min(3 * (now - before), 150));
  requestAnimationFrame((next) => hurryClock(next, now));
}

test("the second of two quick saves is still told when the notice of the first one goes", async () => {
  // A notice stays under the mouse, which another test may have left there.
  await userEvent.hover(document.documentElement, { position: { x: 1, y: 1 } });
  vi.useFakeTimers({ toFake: ["Date"] });
  hurryClock();
  const notices = page.getByText("Changes saved");
  await announceSaved();
  await expect.element(notices).toBeInTheDocument();
  const firstSave = Date.now();
  await expect.poll(() => Date.now() - firstSave).toBeGreaterThan(1500);
  await announceSaved();
  await expect.element(notices.nth(1)).toBeInTheDocument();
  await expect.poll(() => notices.elements().length).toBe(1);
  await expect.element(notices).not.toBeInTheDocument();
});
