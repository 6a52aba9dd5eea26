import { afterEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { later } from "./later";

afterEach(() => {
  vi.useRealTimers();
});

test("a screen that cannot be fetched is tried again, and the page goes on without it", async () => {
  vi.useFakeTimers();
  const fetchScreen = vi.fn().mockRejectedValueOnce(new Error("offline"));
  fetchScreen.mockResolvedValue(({ name }: { name: string }) => <p>Hello {name}</p>);
  const Greeting = later<{ name: string }>(fetchScreen);
  await render(
    <>
      <p>The page</p>
      <Greeting name="Amelia" />
    </>,
  );
  await vi.advanceTimersByTimeAsync(5000);
  vi.useRealTimers();
  await expect.element(page.getByText("Hello Amelia")).toBeVisible();
  await expect.element(page.getByText("The page")).toBeVisible();
  expect(fetchScreen).toHaveBeenCalledTimes(2);
});
