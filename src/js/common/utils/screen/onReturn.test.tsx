/*
 * Counts the fetches after each group of window events, with fake timers that run well past the
 * delay.
 */
import { afterEach, expect, test, vi } from "vitest";
import { coverOfPage } from "../session/sharedSession";
import { onReturn } from "./onReturn";

// The spies still call the real functions, so coverOfPage can be overruled just once.
vi.mock("../session/sharedSession", { spy: true });

afterEach(() => void vi.useRealTimers());

test("a list is fetched when its person comes back, but neither under the click that brings them nor behind the lock", () => {
  vi.useFakeTimers();
  const refresh = vi.fn();
  const end = onReturn(refresh);
  const after = (...events: string[]): number => {
    for (const event of events) window.dispatchEvent(new Event(event));
    vi.advanceTimersByTime(1000);
    return refresh.mock.calls.length;
  };
  expect(after("focus")).toBe(1);
  expect(after("focus", "pointerdown")).toBe(1);
  expect(after("pointerup")).toBe(2);
  expect(after("pointerdown", "pointerup"), "with each later click").toBe(2);
  // Holds for the next focus alone, whose fetch is dropped, not put off.
  vi.mocked(coverOfPage).mockReturnValueOnce("idle");
  expect(after("focus")).toBe(2);
  end();
  expect(after("focus")).toBe(2);
});
