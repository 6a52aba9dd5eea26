import type { MapOf } from "immutable";
import { expect, test, vi } from "vitest";
import { StatsActions } from "../actions/StatsActions";
import { createImmutableStore } from "../immutable-store";
import { http } from "../utils/http";
import { type MessageListState, messageList } from "./messageList";
import { type StatsState, stats } from "./stats";

const { FetchStats } = StatsActions.Actions;

test("each answer replaces the counters that it holds, and ends the refreshing", async () => {
  const { dispatch, getState } = createImmutableStore<{
    stats: MapOf<StatsState>;
    messageList: MapOf<MessageListState>;
  }>({ stats, messageList });
  const counters = () => getState().get("stats").toJS();
  const get = vi.spyOn(http, "get").mockResolvedValue({ calls: { live: 1 }, messages: { drafts: 2 } });

  const fetched = dispatch(FetchStats({ refreshing: true }));
  expect(counters()).toMatchObject({ refreshing: true });
  await fetched;
  expect(get).toHaveBeenCalledWith("/user/stats", { training: true });

  get.mockResolvedValue({ calls: { unread: 3 } });
  await dispatch(FetchStats());
  expect(counters()).toMatchObject({ refreshing: false, calls: { unread: 3 }, messages: { drafts: 2 } });
  expect(counters().calls).not.toHaveProperty("live");
});
