/*
 * Shows the doctor's main panels in a real browser with a live call in the store, and follows that
 * call through waiting, talking and rating. Server answers are set by `startWith`, further news is
 * told to the store as actions, and the clocks are faked only as far as a case needs. The
 * expectations look at the page, the store's state and the requests that were sent.
 */
import type { ReactElement } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { laterAnswer, startWith } from "../../../../common/actions/fixture";
import { connectStore, type StoreProps } from "../../../../common/immutable-store";
import type { CaseRecord } from "../../../../common/records/cases/CaseRecord";
import { noteServerTime, serverNow } from "../../../../common/utils/server/serverNow";
import { MessageListActions } from "../../../actions/MessageListActions";
import { MainPanels } from "../../../containers/MainPanels";
import { storeAfter } from "../../../reducers/fixture";
import type { DoctorState } from "../../../store";
// Loaded only once it is shown, it would cost the first case minutes of its clock.
import "./index";

const CALL: CaseRecord = { id: 70, type: "CALL", status: "CALLED", department: "Dermatology", numberOfSpecialists: 2 };

const refreshed = (call: CaseRecord) => ({ type: "RefreshedLiveCall", args: { call } }) as const;

const Frame = (props: StoreProps<DoctorState>): ReactElement => <MainPanels {...props} searchBox={null} />;

/**
 * The actions in `before` come first and the call last, so the call is laid upon the state they
 * have made. The store is returned for telling further news.
 */
async function show(call: CaseRecord, ...before: Parameters<typeof storeAfter>) {
  const store = storeAfter(...before, refreshed(call));
  const Root = connectStore(Frame, store);
  await render(<Root />);
  return store;
}

// A case that fails halfway would otherwise leave its fake clock to the next one.
afterEach(() => {
  vi.useRealTimers();
});

test.each<[string, () => Partial<CaseRecord>]>([
  ["a specialist gets through", () => ({ status: "ASSIGNED" })],
  ["it was asked for again in another window", () => ({ calledDateTime: serverNow() })],
])("a call-back's end is asked about once, by the server's clock, until %s", async (_, news) => {
  const { requests } = startWith({ "post /api/gpc/carerecord": {} });
  // setTimeout stays real here, so waiting for the page goes on while the countdown stands still.
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval", "Date"] });
  // The server is three minutes behind this machine. The call-back is 18 minutes old by the
  // server, but 21 by the machine, which would already be past the 20 minutes.
  noteServerTime(new Date(Date.now() - 180_000).toUTCString(), Date.now());
  const callback: CaseRecord = { ...CALL, callback: true, calledDateTime: serverNow() - 18 * 60_000 };
  const { tell, subscribe, getState } = await show(callback);
  // The store reports many changes while one question is open. A set counts that same question
  // once.
  const prompts = new Set<unknown>();
  subscribe(() => {
    const prompt = getState().getIn(["ui", "showPrompt"]);
    if (prompt) prompts.add(prompt);
  });

  await expect.element(page.getByText("02:00 minutes remaining")).toBeVisible();
  // 119 of the remaining 120 seconds pass. News about the call at this point must neither restart
  // the countdown nor ask too early.
  vi.advanceTimersByTime(119_000);
  tell(refreshed({ ...callback, numberOfSpecialists: 1 }));
  await expect.element(page.getByText("00:01 minutes remaining")).toBeVisible();
  expect(prompts.size).toBe(0);

  vi.advanceTimersByTime(2000);
  await expect.element(page.getByText("minutes remaining")).not.toBeInTheDocument();
  // The same request is told again after its end, and time goes on: neither may bring a second
  // question.
  tell(refreshed(callback));
  vi.advanceTimersByTime(2000);
  await expect.element(page.getByText("There are currently 2")).toBeVisible();
  expect(prompts.size).toBe(1);

  // Either news makes the open question pointless, so it has to go by itself.
  tell(refreshed({ ...callback, ...news() }));
  await vi.waitFor(() => expect(getState().getIn(["ui", "showPrompt"])).toBeNull());
  // A question that is taken away is not an answer: it must not be treated like "Cancel", which
  // interrupts the call.
  expect(requests.map(([name]) => name)).not.toContain("post /consultation/interrupt");
});

test("whoever waits for a call reads since when by the server's clock", async () => {
  noteServerTime(new Date(Date.now() - 180_000).toUTCString(), Date.now());
  // Ten minutes by the server's clock; the machine's own would make it thirteen. The seconds are
  // left open below, since drawing takes time.
  await show({ ...CALL, calledDateTime: serverNow() - 600_000 });
  await expect.element(page.getByText(/You have been waiting for 10:\d\d minutes/)).toBeVisible();
});

test.each([
  { what: "its own call hangs that up", callback: false, buttons: 1 },
  { what: "another patient's call-back leaves it alone", callback: true, buttons: 0 },
])("while the browser is on the line, the page of $what", async ({ callback, buttons }) => {
  // The browser is connected in both rows, so only the call's `callback` decides about the button.
  await show({ ...CALL, status: "ASSIGNED", callback }, { type: "Connected" });
  await expect.element(page.getByText("You are now in a live consultation")).toBeVisible();
  expect(page.getByRole("button", { name: "Hang Up" }).elements()).toHaveLength(buttons);
});

/**
 * It has no rating yet, so the stars are offered.
 */
const ENDED: CaseRecord = { ...CALL, status: "COMPLETED", specialist: { id: 8, name: "Samuel Osei" } };
const rating = page.getByRole("radio", { name: "4 stars" });

test.each([
  { what: "gives way", success: true, next: undefined, shown: undefined },
  { what: "leaves alone the call that has come in meanwhile", success: true, next: 71, shown: 71 },
  { what: "stays when the rating was refused", success: false, next: undefined, shown: 70 },
])("a rated case $what", async ({ success, next, shown }) => {
  vi.spyOn(console, "error").mockReturnValue();
  const { requests } = startWith({
    "post /consultation/rate": { success },
    "get /consultation/case/70": { call: ENDED },
    "get /consultation": { cases: [], count: 0 },
    "get /user/stats": {},
  });
  const { tell, getState } = await show(ENDED);
  // Faked only after the page is drawn, so that the half second for which the chosen stars stay
  // can be passed by hand.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  await rating.click();
  await expect.poll(() => requests).toContainEqual(["post /consultation/rate", { id: 70, rating: 4 }]);
  // The next call comes in after the rating was sent, but before that half second is over.
  if (next) tell(refreshed({ ...CALL, id: next }));
  await vi.advanceTimersByTimeAsync(500);
  expect(getState().getIn(["livecall", "call", "id"])).toBe(shown);
  // A refused rating must not look as if it had been kept.
  if (!success) await expect.element(rating).not.toBeChecked();
});

test("whoever asks for a list right after the rating gets that one, however late it comes", async () => {
  const list = laterAnswer<object>();
  const { requests } = startWith({
    "post /consultation/rate": { success: true },
    "get /consultation": () => list.answer,
    "get /user/stats": {},
  });
  const { dispatch, getState } = await show(ENDED);
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  await rating.click();
  await expect.poll(() => requests).toContainEqual(["post /consultation/rate", { id: 70, rating: 4 }]);
  // The list is asked for within the half second and answered after it, so the panel's own leaving
  // would have its chance to get in between.
  const isShown = dispatch(MessageListActions.Actions.FetchMessages({ period: "completed" }));
  await vi.advanceTimersByTimeAsync(500);
  list.give({ cases: [], count: 0 });
  await isShown;
  expect(getState().getIn(["messageList", "period"])).toBe("completed");
});
