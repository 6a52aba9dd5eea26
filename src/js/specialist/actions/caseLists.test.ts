/*
 * Drives the message list actions through a specialist's store and checks which lists are
 * requested again, and from which page, when news of cases comes. Each test starts a page over
 * prepared answers, dispatches actions in the order a reader would cause them, and then looks at
 * the recorded requests or the state. Where timing matters, `laterAnswer` holds an answer back
 * until the competing action is done.
 */
import { expect, test } from "vitest";
import { laterAnswer } from "../../common/actions/fixture";
import { startSpecialist } from "./fixture";
import { LiveCallActions } from "./LiveCallActions";

const { MessageListActions } = await import("../../doctor/actions/MessageListActions");

const { FetchMessages, FetchMessagesAtOffset, FetchSharedInboxPagingData, RefreshMessages } =
  MessageListActions.Actions;

/**
 * The first unclaimed case is 2 here and 21 in the shared inbox, so the id on top tells which
 * answer filled that list last.
 */
const LISTS = { cases: [{ id: 1 }], count: 12, unclaimedCases: [{ id: 2 }], unclaimedCount: 21 };

/** The worklist, with the shared inbox of two pages above it. */
async function openWorklist(...nextAnswers: unknown[]) {
  // The opening fetch below takes the first answer and later fetches take those passed in; once
  // they run out, each further one gets LISTS again.
  const answers = [LISTS, ...nextAnswers];
  const page = startSpecialist({
    "get /consultation": () => answers.shift() ?? LISTS,
    "get /api/specialist/shareInboxPagingData": { items: [{ id: 21 }], count: 21 },
    "get /user/stats": {},
  });
  page.dispatch({ type: "SetCurrentView", args: "messagelist" });
  await page.dispatch(FetchMessages({ period: "outstanding", offset: 0 }));
  const list = () => page.getState().get("messageList");
  return { ...page, list, firstUnclaimed: () => list().getIn(["unclaimedCases", 0, "id"]) };
}

test("news of a case leaves the reader on the pages of the worklist and of the shared inbox", async () => {
  const { dispatch, requests, list, firstUnclaimed } = await openWorklist();
  await dispatch(FetchMessagesAtOffset(10));
  await dispatch(FetchSharedInboxPagingData({ offset: 20 }));
  expect(firstUnclaimed()).toBe(21);
  // Forgets the requests for opening and paging, so that the slice below begins with what the
  // refresh asks for.
  requests.length = 0;

  await dispatch(RefreshMessages({ noBusy: true }));

  expect(requests.slice(0, 2)).toEqual([
    ["get /consultation", expect.objectContaining({ outstanding: true, offset: 10, appId: "specialist" })],
    ["get /api/specialist/shareInboxPagingData", { offset: 20 }],
  ]);
  expect(firstUnclaimed()).toBe(21);
  expect(list().get("offset")).toBe(10);

  dispatch({ type: "SetCurrentView", args: "messagelist" });
  await dispatch(FetchMessages({ period: "unclaimed", offset: 0 }));
  expect(firstUnclaimed(), "a list that is opened begins at its first page").toBe(2);
});

test("a page of the shared inbox that is turned to while the lists are refetched stays", async () => {
  const late = laterAnswer();
  const { dispatch, firstUnclaimed } = await openWorklist(late.answer);
  // Not awaited yet: its answer is held back until `late.give`, so waiting here would never end.
  // LISTS then arrives after the inbox page and must not put case 2 back in place of 21.
  const refresh = dispatch(RefreshMessages());
  await dispatch(FetchSharedInboxPagingData({ offset: 20 }));
  late.give(LISTS);
  await refresh;
  expect(firstUnclaimed()).toBe(21);
});

test.each([
  ["behind a case", "call", "outstanding"],
  ["on the way to a list", "messagelist", null],
])("%s no list is refetched", async (_where, view, period) => {
  // Each row lacks one condition for a refetch: in the first a list is known but a case is on the
  // screen, in the second the list view is set but no list has come.
  const { dispatch, getState, requests } = startSpecialist({});
  if (period) dispatch({ type: "FetchedMessages", args: { messages: [], period, offset: 0, count: 0 } });
  dispatch({ type: "SetCurrentView", args: view });
  await dispatch(RefreshMessages());
  expect(requests).toEqual([]);
  expect(getState().get("ui").get("view")).toBe(view);
});

test("a list that comes after a live call leaves it on the screen", async () => {
  const late = laterAnswer();
  const { dispatch, getState } = startSpecialist({
    "get /consultation": late.answer,
    "get /user/stats": {},
  });
  dispatch({ type: "SetCurrentView", args: "messagelist" });
  const opening = dispatch(FetchMessages({ period: "outstanding" }));

  // The live call comes while the list is still being fetched, so the list's answer lands last and
  // must not take the view back.
  await dispatch(LiveCallActions.Actions.RefreshedLiveCall({ call: { id: 5, type: "CALL", status: "ASSIGNED" } }));
  late.give({ cases: [], count: 0 });
  await opening;

  expect(getState().get("livecall").get("livecall")).toBe(true);
  expect(getState().get("ui").get("view")).toBe("call");
});
