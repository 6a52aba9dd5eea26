/*
 * Plays the server and a wrong computer clock against `noteServerTime` and `serverNow`. Each
 * answer moves a simulated server time on, sets the faked clock beside it and hands over the date
 * header, after which the estimate is compared with the simulated time.
 */
import { beforeEach, expect, test, vi } from "vitest";

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const NOON = Date.UTC(2026, 5, 1, 12);

type Answer = {
  /** By how much the computer's clock is ahead of the server's when the answer comes. */
  ahead: number;
  /** And when it was asked for. */
  aheadBefore?: number;
  /** How long it took until the answer was dated, and from then on. */
  there?: number;
  back?: number;
};

beforeEach(() => {
  // The module keeps its estimate in variables of its own, so each test has to import a fresh
  // copy.
  vi.resetModules();
  // `performance.now()` stays real: to the module, every `setSystemTime` looks like a clock being
  // set.
  vi.useFakeTimers({ toFake: ["Date"] });
  return () => void vi.useRealTimers();
});

// `error` is how far off the result may stay: a clock 4 seconds ahead is within the tolerance and
// is left uncorrected.
test.each<{ what: string; answers: Answer[]; error: number }>([
  { what: "a clock that is ahead", answers: [{ ahead: 30 * SECOND }], error: 0 },
  { what: "a clock that is behind", answers: [{ ahead: -3 * MINUTE }], error: 0 },
  { what: "one that is hardly wrong", answers: [{ ahead: 4 * SECOND }], error: 4 * SECOND },
  { what: "an answer that was long on its way", answers: [{ ahead: 0, back: MINUTE }], error: 0 },
  { what: "an answer that was long in the making", answers: [{ ahead: 0, there: MINUTE }], error: 0 },
  {
    what: "a slow answer to a wrong clock",
    answers: [{ ahead: 3 * MINUTE }, { ahead: 3 * MINUTE, there: 10 * MINUTE, back: 10 * MINUTE }],
    error: 0,
  },
  { what: "a clock that has been put right", answers: [{ ahead: 3 * MINUTE }, { ahead: 0 }], error: 0 },
  {
    what: "a clock that is put right before the answer comes",
    answers: [{ ahead: 3 * MINUTE }, { ahead: 0, aheadBefore: 3 * MINUTE }, { ahead: 0 }],
    error: 0,
  },
])("the server's time is known by $what", async ({ answers, error }) => {
  const { noteServerTime, serverNow } = await import("./serverNow");
  let time = NOON;
  for (const { ahead, aheadBefore = ahead, there = 0, back = 0 } of answers) {
    const askedAt = time + aheadBefore;
    const date = new Date(time + there).toUTCString();
    // From here on `time` is the server's moment at which the answer arrives.
    time += there + back;
    vi.setSystemTime(time + ahead);
    noteServerTime(date, askedAt);
  }
  // The header has whole seconds.
  expect(Math.abs(serverNow() - time - error)).toBeLessThanOrEqual(SECOND);
});

test("an answer without a date changes nothing", async () => {
  const { noteServerTime, serverNow } = await import("./serverNow");
  vi.setSystemTime(NOON);
  noteServerTime(undefined, NOON);
  expect(serverNow()).toBe(NOON);
});

test.each([
  ["ahead", 3 * MINUTE],
  ["behind", -3 * MINUTE],
])(
  "a clock that was %s is believed as soon as it is put right, but not because the computer has slept",
  async (_what, ahead) => {
    const { noteServerTime, serverNow } = await import("./serverNow");
    vi.setSystemTime(NOON + ahead);
    noteServerTime(new Date(NOON).toUTCString(), Date.now());
    // Date moves on by ten minutes and `performance.now()` hardly at all, as after a sleep. That
    // differs from the noted lead of about three minutes, so the correction stays.
    vi.setSystemTime(NOON + 10 * MINUTE + ahead);
    expect(Math.abs(serverNow() - NOON - 10 * MINUTE)).toBeLessThanOrEqual(SECOND);
    vi.setSystemTime(NOON);
    expect(serverNow()).toBe(NOON);
  },
);
