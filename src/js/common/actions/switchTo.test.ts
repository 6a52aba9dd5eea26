/*
 * Runs `switchTo` against a small server in memory, whose state and number of requests can be read
 * afterwards. The table varies how the switch stands at first, whether the request takes effect
 * and whether its answer fails. Each row then compares the result, the final state and the number
 * of notices.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { failure } from "./fixture";
import { notify } from "./notify";
import { switchTo } from "./switchTo";

vi.mock("./notify", () => ({ notify: vi.fn() }));

beforeEach(() => {
  vi.mocked(notify).mockReset();
  vi.spyOn(console, "error").mockReturnValue();
});

/** A server that turns its switch when a request arrives, whatever becomes of the answer. */
function server(isOn: boolean, arrives: boolean, error?: Error) {
  const state = { isOn, turns: 0 };
  return {
    state,
    isOn: async () => state.isOn,
    async turn() {
      state.turns++;
      // The switch turns before the error is thrown, so `arrives: true` with an error is a request
      // that has worked though its answer was lost.
      if (arrives) state.isOn = !state.isOn;
      if (error) throw error;
    },
  };
}

test.each([
  { what: "pressed once", isOn: false, arrives: true, turns: 1, isDone: true, told: 0 },
  { what: "on an older page: a colleague has done it", isOn: true, arrives: true, turns: 0, isDone: true, told: 0 },
  { what: "its answer is lost", isOn: false, arrives: true, error: failure(), turns: 1, isDone: true, told: 0 },
  { what: "it never arrives", isOn: false, arrives: false, error: failure(504), turns: 1, isDone: false, told: 1 },
])("what is turned on is on, and nobody hears of a failure that was none: $what", async (given) => {
  const { state, ...turning } = server(given.isOn, given.arrives, given.error);
  expect(await switchTo(true, turning)).toBe(given.isDone);
  // `isDone` serves as the expected state too, because `true` is what is wanted in each row.
  expect(state).toEqual({ isOn: given.isDone, turns: given.turns });
  expect(notify).toHaveBeenCalledTimes(given.told);
});

test("a refusal stays one", async () => {
  const refused = failure(403);
  await expect(switchTo(true, server(false, false, refused))).rejects.toBe(refused);
});
