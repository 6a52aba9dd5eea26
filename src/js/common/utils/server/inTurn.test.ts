/*
 * Checks with fake timers that a request which never settles holds up the next one for exactly the
 * patience given, and no longer.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { FILE_PATIENCE, inTurn } from "./inTurn";

test("whoever has a limited patience isn't held up for ever by something that never ends", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const afterFormer = inTurn(FILE_PATIENCE);
  const next = vi.fn(async () => {});
  // It never settles, so only the time limit can let `next` start.
  afterFormer(() => new Promise(() => {}));
  afterFormer(next);
  await vi.advanceTimersByTimeAsync(FILE_PATIENCE - 1);
  expect(next).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(next).toHaveBeenCalledOnce();
});
