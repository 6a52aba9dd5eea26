/*
 * Lets a make-believe phone send tokens and notifications through `setupFcm` into a working store,
 * and looks at what comes out. `startOnPhone` catches the listeners that are registered and gives
 * them back as `report`, so a test speaks as the phone would. Results are read from the address,
 * the recorded actions, the store's state or the mocks. Phone and store are made anew before each
 * test.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { PushNotification } from "../platform/push";
import { UIActions } from "./actions/UIActions";
// Loaded when the phone's token arrives, and a large module: not while a test waits for it.
import "./actions/UserActions";
import { setBadgeCount, setupFcm } from "./fcm";
import { createImmutableStore } from "./immutable-store";
import { ui } from "./reducers/ui";
import { user } from "./reducers/user";
import { ANDROID_STORE_ADDRESS, IOS_STORE_ADDRESS } from "./utils/server/settings";
import type { PlainAction } from "./utils/store/buildActions";

// A plain action is enough here: it lands in the store's record with its arguments instead of
// asking a server.
vi.mock("../doctor/actions/MessageListActions", async () => {
  const { buildActions, SimpleAction } = await import("./utils/store/buildActions");
  return { MessageListActions: buildActions({ FetchMessages: SimpleAction<unknown>() }) };
});

let phone: ReturnType<typeof startOnPhone>;

/** The page of an application on a phone, and the ways in which the phone reports to it. */
function startOnPhone() {
  const location = { hash: "" };
  vi.stubGlobal("window", { location });
  const openInApp = vi.fn();
  const shell = { platform: "iOS", version: "17.4", openInApp };
  // These do nothing until `setupFcm` registers its listeners, which replace them; so call through
  // `report` and do not keep a member from before.
  const report = { token: (_: string): void => {}, notification: (_: PushNotification): void => {} };
  const handle = {
    onRegistration: (listener: typeof report.token) => {
      report.token = listener;
    },
    onNotification: (listener: typeof report.notification) => {
      report.notification = listener;
    },
    onError: vi.fn(),
    setBadgeCount: vi.fn().mockRejectedValue(new Error("no badges here")),
  };
  vi.stubGlobal("PLATFORM", { phoneShell: shell, push: { init: () => handle } });

  const actions: PlainAction[] = [];
  // As a slice of its own, this reducer sees each plain action and can note it. Deferred ones are
  // run by the middleware and do not get here.
  const record = (_: null | undefined, action: PlainAction): null => {
    actions.push(action);
    return null;
  };
  const { dispatch, getState } = createImmutableStore({ ui, user, record });
  setupFcm(dispatch);
  return { shell, handle, report, openInApp, location, actions, dispatch, getState };
}

beforeEach(() => {
  vi.spyOn(console, "log").mockReturnValue();
  vi.spyOn(console, "error").mockReturnValue();
  phone = startOnPhone();
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

// The id becomes one segment of the path: the slash, question mark and hash in the fourth row turn
// into `%2F`, `%3F` and `%23`. An empty address means that no link was followed.
test.each([
  { event: { event: "home" }, address: "/" },
  { event: { event: "outstanding" }, address: "/consultations/outstanding" },
  { event: { event: "complete-case", "event-args": '{"id":42}' }, address: "/cases/42" },
  { event: { event: "complete-case", "event-args": '{"id":"../users?a#b"}' }, address: "/cases/..%2Fusers%3Fa%23b" },
  { event: { event: "complete-case", "event-args": "42, please" }, address: "" },
  { event: { event: "complete-case" }, address: "" },
  { event: { event: "something-new" }, address: "" },
  { event: {}, address: "" },
])("$event leads to the address '$address'", ({ event, address }) => {
  phone.report.notification({ title: "Vornalix", message: "Something happened", additionalData: event });
  // No wait is needed: without `foreground`, nothing is awaited before the link is followed.
  expect(phone.location.hash).toBe(address);
});

test.each([
  ["review", "drafts"],
  ["completed", "completed"],
])("%s fetches the first page of the list %s", async (event, period) => {
  // Without `additionalData` the notification itself is read as the payload.
  phone.report.notification({ event });
  await vi.waitFor(() => expect(phone.actions).toContainEqual({ type: "FetchMessages", args: { period, offset: 0 } }));
});

test.each([
  ["iOS", [[IOS_STORE_ADDRESS, "_system"]]],
  ["Android", [[ANDROID_STORE_ADDRESS, "_system"]]],
  ["another phone", []],
])("a new version is in the store of %s", (platform, opened) => {
  // This is the same object that `PLATFORM` holds, and its platform is read only when the store is
  // opened.
  phone.shell.platform = platform;
  phone.report.notification({ event: "new-version" });
  expect(phone.openInApp.mock.calls).toEqual(opened);
});

test("who is using the application is asked first, unless there is nothing to read", async () => {
  const { ShowConfirmation, HideConfirmation } = UIActions.Keys;
  const answer = async (confirmed: boolean): Promise<void> => {
    phone.dispatch(UIActions.Actions.HideConfirmation(confirmed));
    // What follows the question goes on in microtasks; a timer lets them finish first.
    await new Promise((resolve) => setTimeout(resolve));
  };
  const notification = {
    title: "New answer",
    additionalData: { event: "home", foreground: true, title: "not this one", message: "Your case was answered." },
  };

  phone.report.notification(notification);
  const question = phone.getState().getIn(["ui", "showConfirmation"]);
  // The notification's own title goes before the one in the payload; the message is only in the
  // payload.
  expect([question?.get("title"), question?.get("message")]).toEqual(["New answer", "Your case was answered."]);
  await answer(false);
  expect(phone.location.hash).toBe("");

  phone.report.notification(notification);
  await answer(true);
  expect(phone.location.hash).toBe("/");

  phone.report.notification({ additionalData: { event: "outstanding", foreground: true } });
  // There is no message to ask about, so the address changes at once even in the foreground.
  expect(phone.location.hash).toBe("/consultations/outstanding");
  // Two questions for three notifications. Other actions, such as the first one that Redux itself
  // sends, are filtered out.
  expect(phone.actions.map(({ type }) => type).filter((type) => type.endsWith("Confirmation"))).toEqual([
    ShowConfirmation,
    HideConfirmation,
    ShowConfirmation,
    HideConfirmation,
  ]);
});

test("the phone's token reaches the user's actions and never the log", async () => {
  phone.report.token("the-token");
  await vi.waitFor(() => expect(phone.getState().getIn(["user", "pushToken"])).toBe("the-token"));
  expect(JSON.stringify(vi.mocked(console.log).mock.calls)).not.toContain("the-token");
});

test("a phone that shows no badges is no error", async () => {
  setBadgeCount(3);
  expect(phone.handle.setBadgeCount).toHaveBeenCalledWith(3);
  // Gives a rejection that nobody caught the time to surface and fail the run.
  await new Promise((resolve) => setTimeout(resolve));
});
