/*
 * Runs the catch-up against canned answers and compares the names of the requests it sends, in
 * order: first with the case list on the screen, then with a live case over it.
 */
import { expect, test } from "vitest";
import { BootstrapActions } from "./BootstrapActions";
import { startReferrer } from "./fixture";
import { LiveCallActions } from "./LiveCallActions";
import { MessageListActions } from "./MessageListActions";

const BOOKING = "get /consultation/currentBooking";
const CASES = "get /consultation";
const COUNTERS = "get /user/stats";
const LIVE_CASE = "post /consultation/current";

test("whoever was away learns what has changed, each thing once and without losing their place", async () => {
  const { dispatch, getState, requests } = startReferrer({
    [BOOKING]: {},
    [CASES]: { cases: [], count: 0 },
    [COUNTERS]: {},
    [LIVE_CASE]: { call: null },
  });
  const asked = async (): Promise<string[]> => {
    // Emptied in place, so that only the requests of this catch-up are counted.
    requests.length = 0;
    await dispatch(BootstrapActions.Actions.CatchUp());
    return requests.map(([name]) => name);
  };
  // Sets the period, by which the catch-up tells that a list is shown.
  await dispatch(MessageListActions.Actions.FetchMessages({ period: "bookings" }));
  dispatch(MessageListActions.Actions.FilterMessageList({ mode: "day" }));

  expect(await asked()).toEqual([LIVE_CASE, CASES, COUNTERS, BOOKING]);
  expect(getState().getIn(["messageList", "filter", "mode"])).toBe("day");

  await dispatch(LiveCallActions.Actions.Opened());
  // The period is still set, but the live case goes before it: the counters are then fetched by
  // themselves.
  expect(await asked(), "the new-case view lies over the list").toEqual([LIVE_CASE, COUNTERS, BOOKING]);
});
