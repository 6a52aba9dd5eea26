/*
 * Checks on fake timers when failed work is repeated, and what ends that. Each test calls
 * `persistence()` for itself, since the count of failures and the pending timer live in its
 * closure.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { failure } from "./fixture";
import { persistence } from "./untilAnswered";

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, "error").mockReturnValue();
});
afterEach(() => void vi.useRealTimers());

const SECOND = 1000;

test("what fails is done again until it succeeds, ever more seldom and by one for all", async () => {
  const untilAnswered = persistence();
  const times: number[] = [];
  const start = Date.now();
  const work = vi.fn(async () => {
    times.push((Date.now() - start) / SECOND);
    throw failure(500);
  });
  await expect(untilAnswered(work)).rejects.toThrow();
  await expect(untilAnswered(work), "more news meanwhile").rejects.toThrow();
  await vi.advanceTimersByTimeAsync(200 * SECOND);
  // Both direct calls run at 0, but the second sets no timer while one is pending. Pauses of 2, 4,
  // 8, 16 and 32 seconds lead to 62; the next would be 64, but is cut to 60, hence 122 and 182.
  expect(times).toEqual([0, 0, 2, 6, 14, 30, 62, 122, 182]);

  work.mockResolvedValue(undefined as never);
  await vi.advanceTimersByTimeAsync(60 * SECOND);
  // The tenth call is due at 242 seconds, before the clock reaches 260. It succeeds, so no other
  // follows.
  expect(work).toHaveBeenCalledTimes(10);
  await vi.advanceTimersByTimeAsync(600 * SECOND);
  expect(work).toHaveBeenCalledTimes(10);
});

test("a later request that succeeds ends it; what the session may not have is not asked for again", async () => {
  const untilAnswered = persistence();
  const refused = vi.fn().mockRejectedValue(failure(500));
  await expect(untilAnswered(refused)).rejects.toThrow();
  await untilAnswered(async () => {});
  refused.mockRejectedValue(failure(401));
  await expect(untilAnswered(refused)).rejects.toThrow();
  await vi.advanceTimersByTimeAsync(600 * SECOND);
  // One call for each direct request: the success between them cleared the timer of the first, and
  // a 401 sets none.
  expect(refused).toHaveBeenCalledTimes(2);
});
