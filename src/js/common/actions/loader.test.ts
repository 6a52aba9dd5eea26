/*
 * Checks `loader` by how far the store says the load is and by which rows were shown last. `start`
 * builds a list whose requests take prepared answers from a queue, in the order they are made,
 * under a clock that the tests move by hand. `took` is shared by the whole module, so a test that
 * sets it has to put it back.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { loadOf } from "../reducers/loads";
import { failure, laterAnswer, startWith } from "./fixture";
import { loader, type Repetition } from "./loader";
import { claimMainView, placeOnScreen } from "./placeOnScreen";

vi.mock("../utils/server/http", async (importOriginal) => ({
  ...(await importOriginal<object>()),
  // Reads `took` only when called: the factory is hoisted above it, and a test changes it between
  // requests.
  durationOf: () => took,
}));

/** The last request, until it failed. */
let took = 0;

type Query = { word?: string; offset?: number; max?: number };
type Page = { items: string[]; count: number };

const pageOf = (...items: string[]): Page => ({ items, count: items.length });

/** A list before a server that gives these answers, one after the other. */
function start(answers: unknown[], options?: { place?: typeof claimMainView; repetition?: Repetition }) {
  // Noon, because the loader puts the day into its question: the tests that only advance the
  // timers stay within one day.
  vi.useFakeTimers({ now: new Date("2026-03-04T12:00") });
  vi.spyOn(console, "error").mockReturnValue();
  onTestFinished(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });
  const place = placeOnScreen();
  const asked: Query[] = [];
  const request = async (query: Query): Promise<Page> => {
    asked.push(query);
    const answer = await answers.shift();
    if (answer instanceof Error) throw answer;
    return answer as Page;
  };
  const { dispatch, getState } = startWith({});
  const context = { currentState: getState, dispatch: async (action: never) => dispatch(action) } as never;
  // With a `place` the list counts as sharing its spot, and what was pressed for isn't repeated
  // after an outage. An explicit `place: undefined` in the options overrides this default, and the
  // main view decides instead.
  const load = loader("list", { place, ...options });
  let shown: unknown = "nothing";
  const show = ({ items }: Partial<Page>, { word, offset }: Query): void => {
    // "none" is the empty answer that is put in after a failure, while "nothing" means that `show`
    // was never called.
    shown = [word ?? offset, items?.join() ?? "none"];
  };
  return {
    asked,
    place,
    isBusy: () => getState().get("ui").get("busy"),
    ask: (query: Query, isStillShown?: () => boolean, onOutdated?: () => void) =>
      load(context, query, { request, show, isStillShown, onOutdated }),
    /** How far the list is, and what stands in it. */
    state: () => [loadOf(getState(), "list"), shown],
  };
}

test.each([
  ["the same", "a", ["loaded", ["a", "ann"]]],
  ["something else", "b", ["failed", ["b", "none"]]],
])("what is shown survives a failure only when %s was asked for", async (_what, word, expected) => {
  const { ask, state } = start([pageOf("ann"), failure(502), pageOf("bob")]);
  await ask({ word: "a" });
  const asking = ask({ word });
  // `load` notes "waiting" before it first pauses, but leaves "loaded" alone when the question is
  // the same.
  expect(state()[0]).toBe(word === "a" ? "loaded" : "waiting");
  await asking;
  expect(state()).toEqual(expected);
  await ask({ word });
  expect(state()).toEqual(["loaded", [word, "bob"]]);
});

// The day is part of what was asked, so the second request is no refresh, and its failure clears
// yesterday's rows.
test("on the next day the same question is another one", async () => {
  const { ask, state } = start([pageOf("ann"), failure(502)]);
  await ask({ word: "today" });
  vi.setSystemTime(new Date("2026-03-05T08:00"));
  await ask({ word: "today" });
  expect(state()).toEqual(["failed", ["today", "none"]]);
});

test("of several answers the one to the latest request is shown; an older one to the same when that fails", async () => {
  const [first, second, other] = [laterAnswer(), laterAnswer(), laterAnswer()];
  const { ask, state } = start([first.answer, second.answer, other.answer, pageOf("cleo")]);
  const asking = [ask({ word: "a" }), ask({ word: "a" })];
  // This answer is held back until the second request is decided; had that succeeded, "old" would
  // not be shown.
  first.give(pageOf("old"));
  second.give(failure(502));
  await Promise.all(asking);
  expect(state()).toEqual(["loaded", ["a", "old"]]);

  const overtaken = ask({ word: "b" });
  await ask({ word: "c" });
  other.give(pageOf("bob"));
  await overtaken;
  expect(state()).toEqual(["loaded", ["c", "cleo"]]);
});

test("a late answer for a view that is gone changes nothing", async () => {
  const late = laterAnswer();
  const { ask, place, state } = start([late.answer]);
  const asking = ask({ word: "a" });
  place();
  late.give(pageOf("ann"));
  await asking;
  expect(state()).toEqual(["waiting", "nothing"]);
});

test("a refresh takes nothing from the page that was asked for before it", async () => {
  const next = laterAnswer();
  const { ask, asked, state } = start([pageOf("ann"), next.answer, pageOf("anna")]);
  await ask({ word: "a" });
  const turning = ask({ word: "b" });
  // Returns without a request, because "b" is still waiting in the same place; "anna" stays in the
  // queue.
  await ask({ word: "a" }, () => true);
  next.give(pageOf("bob"));
  await turning;
  expect(state()).toEqual(["loaded", ["b", "bob"]]);
  expect(asked).toHaveLength(2);
});

// 20 rows at 10 a page make two pages, the last one at offset (2 - 1) * 10 = 10. The empty page at
// 20 lies beyond it, so the loader asks again at 10.
test("when the last page is empty by now, the one before it is shown", async () => {
  const { ask, asked, state } = start([
    { items: [], count: 20 },
    { items: ["last"], count: 20 },
  ]);
  await ask({ offset: 20, max: 10 });
  expect(asked.map(({ offset }) => offset)).toEqual([20, 10]);
  expect(state()).toEqual(["loaded", [10, "last"]]);
});

test("a conflict is waited out behind the page, for as long as nothing else is asked for", async () => {
  const { ask, asked, isBusy, state } = start([failure(409), failure(409), pageOf("ann"), failure(409), pageOf("bob")]);
  const asking = ask({ word: "a" });
  expect(isBusy()).toBe(true);
  await asking;
  expect([isBusy(), ...state()]).toEqual([false, "waiting", "nothing"]);
  // The repeats come 500 ms apart: the second request fails at 500, and the third brings "ann" at
  // 1000.
  await vi.advanceTimersByTimeAsync(1000);
  expect(state()).toEqual(["loaded", ["a", "ann"]]);

  await ask({ word: "b" });
  await ask({ word: "c" });
  await vi.advanceTimersByTimeAsync(5000);
  // Three for "a" and one each for "b" and "c": the repeat planned for "b" finds another search in
  // its place and asks nothing.
  expect(asked).toHaveLength(5);
});

test("what the page can't do without says that it failed, and comes when it can", async () => {
  const repetition = { statuses: [500], pause: 5000, requests: 2 };
  const { ask, state } = start([failure(500), pageOf("ann")], { repetition });
  await ask({ word: "a" });
  expect(state()[0]).toBe("failed");
  await vi.advanceTimersByTimeAsync(5000);
  expect(state()).toEqual(["loaded", ["a", "ann"]]);
});

test("a server that takes long to fail is left alone for three times as long", async () => {
  onTestFinished(() => {
    // Left at 60 s, it would stretch the pauses in the tests below beyond the 10 s that they wait.
    took = 0;
  });
  took = 10_000;
  const { ask, asked } = start([pageOf("ann"), failure(503), failure(503), pageOf("bob")], { place: undefined });
  await ask({ word: "a" });
  await ask({ word: "a" });
  await vi.advanceTimersByTimeAsync(29_000);
  expect(asked).toHaveLength(2);
  // Set before the third request fails, as the pause is worked out at each failure. The first was
  // 3 * 10 = 30 s; this one would be 180 s, but is held to 60.
  took = 60_000;
  await vi.advanceTimersByTimeAsync(1000);
  expect(asked).toHaveLength(3);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(asked, "but not for more than a minute").toHaveLength(4);
});

type Given = {
  place?: typeof claimMainView;
  isStillShown?: () => boolean;
  onOutdated?: () => void;
  answer?: unknown;
  isLeft?: true;
};

// Four requests are the first load, the failed refresh, one failed repeat and the one that brings
// "bob"; two mean that nothing was repeated.
test.each<[what: string, given: Given, requests: number]>([
  ["asked for until the server is back", {}, 4],
  ["asked for where it shares its place, too", { place: claimMainView, isStillShown: () => true }, 4],
  ["left alone if it was pressed for there: it would open over what is done by then", { place: claimMainView }, 2],
  ["left alone once another view is there", { isLeft: true }, 2],
  ["left alone if its reader is told", { onOutdated: () => {} }, 2],
  ["left alone if the server has refused it", { answer: { success: false } }, 2],
  ["left alone after a fault of the page's own", { answer: new TypeError("x is undefined") }, 2],
])("a list on the screen that could not be brought up to date is %s", async (_what, given, requests) => {
  const { place, isStillShown, onOutdated, answer = failure(503), isLeft } = given;
  const { ask, asked, state } = start([pageOf("ann"), answer, failure(), pageOf("bob")], { place });
  await ask({ word: "a" });
  await ask({ word: "a" }, isStillShown, onOutdated);
  // The repeat is already planned by now, and looks again at whether the view is still there when
  // its time comes.
  if (isLeft) claimMainView();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(asked).toHaveLength(requests);
  expect(state()).toEqual(["loaded", ["a", requests === 4 ? "bob" : "ann"]]);
});
