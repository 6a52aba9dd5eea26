/*
 * Runs `later` in a browser page with fetches that fail, wait or succeed on demand. A screen
 * leaves the module's shared set only once it has been fetched. The exact counts in the last test
 * therefore need the first two tests to have got theirs.
 */
import { afterEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { fetchScreensAhead, later } from "./later";

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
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

test("what comes second is fetched when the page has nothing else to do", async () => {
  // The spy keeps the callbacks without running them, so the idle moment comes only when the loop
  // below calls them.
  const idle = vi.spyOn(window, "requestIdleCallback").mockReturnValue(0);
  const fetchScreen = vi.fn().mockResolvedValue(() => <p>Her profile</p>);
  const Profile = later(fetchScreen, { second: true });
  await render(<Profile />);
  expect(fetchScreen).not.toHaveBeenCalled();
  for (const [callback] of idle.mock.calls) callback({ didTimeout: false, timeRemaining: () => 10 });
  await expect.element(page.getByText("Her profile")).toBeVisible();
});

test("a press fetches the screens ahead a few at a time, and again what has failed", async () => {
  const answers: (() => void)[] = [];
  const fetchScreen = () => new Promise<never>((_, reject) => answers.push(() => reject(new Error("offline"))));
  for (let count = 0; count < 6; count++) later(fetchScreen);
  // Of six screens four are fetched at once, and the second call finds the first still at work: 4
  // answers, then 6 once those fail. Failed screens stay ahead, so the second round makes it 10,
  // then 12.
  for (const times of [1, 2]) {
    fetchScreensAhead();
    fetchScreensAhead();
    expect(answers).toHaveLength(6 * times - 2);
    for (const fail of answers) fail();
    await expect.poll(() => answers).toHaveLength(6 * times);
    for (const fail of answers) fail();
    // Lets the `finally` clear `isFetching` first, or the next round's call would return at once.
    await new Promise((resolve) => setTimeout(resolve));
  }
});
