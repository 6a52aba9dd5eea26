/*
 * Pins down how action sets, slices and the store work together, using a set that adds to a
 * counter. A creator gives a deferred action; once that is dispatched, a handler can send its own
 * plain action through dispatchMe, and the slices compute the next state from it. The tests follow
 * names, results, failures and state identity along this path. Those that use the counter build a
 * store each, so their counts start at 0.
 */
import { describe, expect, test, vi } from "vitest";
import { createImmutableStore } from "../../immutable-store";
import { buildActions, type HandlerContext, SimpleAction } from "./buildActions";
import { createReducer } from "./createReducer";
import { mapOf } from "./persistent";

const Counting = buildActions({
  Add: SimpleAction<number>(),

  // One call has two results: the amount reaches the slices under the type AddLater, while "added"
  // goes only to whoever dispatched.
  AddLater({ dispatchMe }: HandlerContext<number>, amount: number): Promise<string> {
    dispatchMe(amount);
    return Promise.resolve("added");
  },

  // The inner promise is neither awaited nor returned, so its "added" is dropped and this handler
  // resolves to undefined.
  StartOtherWork({ dispatch }: HandlerContext): void {
    dispatch(Counting.Actions.AddLater(1));
  },

  RejectLater(): Promise<void> {
    return Promise.reject(new Error("later"));
  },

  ThrowAtOnce(): void {
    throw new Error("at once");
  },

  async Chain({ dispatch }: HandlerContext): Promise<unknown[]> {
    return [
      await dispatch(null),
      await dispatch(Counting.Actions.Add(2)),
      await dispatch(Counting.Actions.AddLater(3)),
    ];
  },
});

function countingStore() {
  const count = createReducer(0)
    .reactTo<typeof Counting>({
      Add: (total, amount) => total + amount,
      AddLater: (total, amount) => total + amount,
    })
    .build();
  const untouched = createReducer(mapOf({ items: 0 })).build();
  // The cast gets an entry that is no reducer past the type check; a test below expects the
  // state's keys to leave it out.
  return createImmutableStore<{ count: number; untouched: ReturnType<typeof untouched> }>({
    count,
    untouched,
    ...({ HELPER: "not a slice" } as object),
  });
}

describe("an action set", () => {
  // Save would generate SaveFailed, but the table has its own, so that name comes after
  // SaveInProgress and gets three suffixed names itself.
  test("generates the names that the table does not define itself, in the table's order", () => {
    const { Keys, Actions } = buildActions({ Save: SimpleAction(), SaveFailed: SimpleAction<string>() });
    const names = [
      "Save",
      "SaveCompleted",
      "SaveInProgress",
      "SaveFailed",
      "SaveFailedCompleted",
      "SaveFailedFailed",
      "SaveFailedInProgress",
    ];
    expect(Object.keys(Keys)).toEqual(names);
    expect(Object.keys(Actions)).toEqual(names);
  });
});

describe("dispatching", () => {
  test("a plain action gives the action itself, a handler a promise of its value", async () => {
    const { dispatch, getState } = countingStore();
    expect(dispatch(Counting.Actions.Add(4))).toEqual({ type: "Add", args: 4 });

    const run = dispatch(Counting.Actions.AddLater(5));
    // Read before anything is awaited: the handler runs within dispatch, so 4 + 5 is already 9.
    expect(getState().get("count"), "the handler's own plain action takes effect at once").toBe(9);
    await expect(run).resolves.toBe("added");
  });

  test("a handler that returns nothing has ended, whatever it started", async () => {
    const { dispatch } = countingStore();
    await expect(dispatch(Counting.Actions.StartOtherWork())).resolves.toBeUndefined();
    // A handler's dispatch passes on only what was promised: null and the plain Add give
    // undefined, AddLater(3) gives "added".
    await expect(dispatch(Counting.Actions.Chain())).resolves.toEqual([undefined, undefined, "added"]);
  });

  test("a failure reaches whoever dispatched, thrown or rejected", async () => {
    const { dispatch } = countingStore();
    await expect(dispatch(Counting.Actions.RejectLater())).rejects.toThrow("later");
    // The handler runs in a promise's executor, which turns the throw into a rejection; dispatch
    // itself doesn't throw.
    await expect(dispatch(Counting.Actions.ThrowAtOnce())).rejects.toThrow("at once");
  });
});

describe("the store", () => {
  test("renders anew after every plain action and keeps the slices that nothing changed", () => {
    const { dispatch, getState, subscribe } = countingStore();
    const listener = vi.fn();
    subscribe(listener);
    const before = getState();

    dispatch({ type: "NobodyReacts" });

    expect(listener).toHaveBeenCalledOnce();
    expect(getState()).not.toBe(before);
    // A slice without a matching reaction returns the very state it was given, so identity holds
    // here, not just equality.
    expect(getState().get("untouched")).toBe(before.get("untouched"));
    expect([...getState().keys()]).toEqual(["count", "untouched"]);
  });
});

test("a slice can tell the actions of two sets apart that share a name", async () => {
  const Practice = buildActions({ Select: SimpleAction<number>() }, "Practice");
  const Service = buildActions({ Select: SimpleAction<number>() });
  const practice = createReducer(0)
    .reactOnlyTo<typeof Practice>("Practice", { Select: (_, id) => id })
    .build();
  const latest = createReducer(0)
    .reactTo<typeof Service>({ Select: (_, id) => id })
    .build();
  const { dispatch, getState } = createImmutableStore<{ practice: number; latest: number }>({ practice, latest });
  // This action carries its set's name: practice finds "Practice.Select", while latest falls back
  // on the bare "Select", so both become 1.
  await dispatch(Practice.Actions.Select(1));
  // Without a set name only the bare "Select" is looked up, so practice keeps 1 and latest becomes
  // 2.
  await dispatch(Service.Actions.Select(2));
  expect(getState().toObject()).toEqual({ practice: 1, latest: 2 });
});
