import { afterEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { announceSaved } from "./announceSaved";

afterEach(() => void vi.useRealTimers());

test("the second of two quick saves is still told when the notice of the first one goes", async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  const notices = page.getByText("Changes saved");
  for (const save of [0, 1]) {
    await announceSaved();
    await expect.element(notices.nth(save)).toBeInTheDocument();
    // Its time begins once it has been drawn.
    await new Promise((resolve) => setTimeout(resolve, 200));
    vi.setSystemTime(Date.now() + 2000);
  }
  await expect.poll(() => notices.elements().length).toBe(1);
  vi.setSystemTime(Date.now() + 2000);
  await expect.element(notices).not.toBeInTheDocument();
});
