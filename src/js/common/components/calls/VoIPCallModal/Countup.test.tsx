/*
 * Checks the shown time around a full minute and beyond 99 minutes, where the minutes grow to
 * three digits.
 */
import { afterEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Countup } from "./Countup";

afterEach(() => {
  vi.useRealTimers();
});

test.each([
  { seconds: 59, shown: "00:59" },
  { seconds: 60, shown: "01:00" },
  { seconds: 6001, shown: "100:01" },
])("after $seconds seconds it shows $shown", async ({ seconds, shown }) => {
  // Only the interval is faked: the retries of expect.element need timeouts that really run.
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval"] });
  await render(<Countup renderer={(elapsed) => `${elapsed.minutes}:${elapsed.seconds}`} />);
  await expect.element(page.getByRole("timer")).toHaveTextContent("00:00");
  vi.advanceTimersByTime(seconds * 1000);
  await expect.element(page.getByRole("timer")).toHaveTextContent(shown);
});
