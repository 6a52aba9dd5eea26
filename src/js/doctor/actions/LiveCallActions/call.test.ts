import { expect, test } from "vitest";
import { startReferrer } from "../fixture";
import { MessageListActions } from "../MessageListActions";
import { LiveCallActions } from ".";

const { Opened, RefreshLiveCall } = LiveCallActions.Actions;

test("a completed report reaches the list on the screen, and takes nobody out of a new case", async () => {
  const { dispatch, getState, requests } = startReferrer({
    "get /consultation": { cases: [{ id: 1 }], count: 1 },
    "get /user/stats": {},
    "post /consultation/current": { call: null },
  });
  const listsFetched = () => requests.filter(([name]) => name === "get /consultation").length;
  await dispatch(MessageListActions.Actions.FetchMessages({ period: "completed" }));

  await dispatch(RefreshLiveCall({ command: "completeSummarisation" }));
  expect(listsFetched()).toBe(2);

  await dispatch(Opened());
  await dispatch(RefreshLiveCall({ command: "completeSummarisation" }));
  expect(listsFetched()).toBe(2);
  expect(getState().getIn(["livecall", "livecall"])).toBe(true);
});
