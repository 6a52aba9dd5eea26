/*
 * Runs the statistics actions and their reducer together in a real store, with the HTTP call
 * replaced by a spy. It shows how successive answers are stored, and that a refused request is
 * followed by another.
 */
import type { MapOf } from "immutable";
import { expect, onTestFinished, test, vi } from "vitest";
import { StatsActions } from "../actions/StatsActions";
import { createImmutableStore } from "../immutable-store";
import { http } from "../utils/server/http";
import { type MessageListState, messageList } from "./messageList";
import { type StatsState, stats } from "./stats";

const { FetchStats } = StatsActions.Actions;

const start = () =>
  createImmutableStore<{ stats: MapOf<StatsState>; messageList: MapOf<MessageListState> }>({ stats, messageList });

test("each answer replaces the counters that it holds, and ends the refreshing", async () => {
  const { dispatch, getState } = start();
  const counters = () => getState().get("stats").toJS();
  const get = vi.spyOn(http, "get").mockResolvedValue({ calls: { live: 1 }, messages: { drafts: 2 } });

  const fetched = dispatch(FetchStats({ refreshing: true }));
  expect(counters()).toMatchObject({ refreshing: true });
  await fetched;
  expect(get).toHaveBeenCalledWith("/user/stats", { training: true });

  get.mockResolvedValue({ calls: { unread: 3 } });
  // This answer has no messages, so the drafts of the first one must survive it.
  await dispatch(FetchStats());
  expect(counters()).toMatchObject({ refreshing: false, calls: { unread: 3 }, messages: { drafts: 2 } });
  // A group is replaced whole rather than merged, or the old live count would linger.
  expect(counters().calls).not.toHaveProperty("live");
});

test("counters that were refused are asked for again: nothing else may tell of a new report", async () => {
  // The clock is faked before anything is dispatched, so that the repeated request runs on it and
  // needs no real waiting.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { dispatch, getState } = start();
  vi.spyOn(http, "get")
    .mockRejectedValueOnce(new Error("500"))
    .mockResolvedValue({ calls: { unread: 1 } });
  await expect(dispatch(FetchStats())).rejects.toThrow();
  await vi.advanceTimersByTimeAsync(5000);
  expect(getState().get("stats").toJS()).toMatchObject({ calls: { unread: 1 } });
});
