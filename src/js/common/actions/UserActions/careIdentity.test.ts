/*
 * Checks the sign-in with NHS Care Identity without opening a window: signInInWindow is mocked,
 * and each test decides what it returns. The store starts with a signed-in user, and the tests
 * read the alert, the busy flag and the recorded requests.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { signInInWindow } from "../../utils/session/signInWindow";
import { startWith } from "../fixture";
import { UIActions } from "../UIActions";
import { UserActions } from ".";

const { InitiateLoginToCareIdentity, LoginToCareIdentity, UserFetched } = UserActions.Actions;

// Vitest moves this call above the imports, so the handlers receive the mock as well.
vi.mock("../../utils/session/signInWindow");

const USER = { id: 7, username: "a@nhs.test", phoneNumber: "07700900123" };
const LINKED = "is now linked to your Vornalix account";
const SIGNED_IN = "You have signed in to NHS Care Identity.";

/**
 * The given fields change the user in the store; the server's answer stays the plain USER.
 */
function start(user = {}) {
  const run = startWith({
    "get /login/ajaxSuccess": { success: true, id: USER.id },
    "get /user/current": { user: USER },
  });
  run.dispatch(UserFetched({ user: { ...USER, ...user } }));
  // With no message in the store this gives the text "null", which is what the tables below expect
  // where nothing may be shown.
  return { ...run, alert: () => String(run.getState().getIn(["ui", "showErrorMessage"])) };
}

beforeEach(() => {
  vi.stubGlobal("window", {});
  return () => vi.unstubAllGlobals();
});

test.each([
  ["linking the account", { register: true }, LINKED],
  ["signing in", { register: false }, SIGNED_IN],
  ["opening the lock", { register: false, hidePrompt: true }, "null"],
])("%s fetches the user and goes on", async (_what, signIn, message) => {
  vi.mocked(signInInWindow).mockResolvedValue({ success: true });
  const { dispatch, alert, requests } = start();
  // Checked at the moment of the call: the fetch of the user must by then be the latest request.
  const callback = vi.fn(() => expect(requests.at(-1)?.[0]).toBe("get /user/current"));
  await dispatch(LoginToCareIdentity({ ...signIn, callback }));
  expect(callback).toHaveBeenCalledOnce();
  expect(alert()).toContain(message);
});

test.each([false, true])("the page waits for the window, unless the lock has opened it: %s", (hidePrompt) => {
  // A promise that does not settle stands for a window left open. The dispatch is therefore not
  // awaited, and the busy flag is read in the meantime.
  vi.mocked(signInInWindow).mockReturnValue(new Promise(() => {}));
  const { dispatch, getState } = start();
  dispatch(LoginToCareIdentity({ register: false, hidePrompt }));
  expect(getState().getIn(["ui", "busy"])).toBe(!hidePrompt);
});

test.each([
  ["closed", null, "null"],
  ["refused", { error: true }, "Unable to complete your request"],
  ["blocked", { error: true, code: "popupBlocked" }, "Please allow pop-up windows"],
])("a window that was %s signs nobody in", async (_what, result, message) => {
  vi.mocked(signInInWindow).mockResolvedValue(result);
  const { dispatch, getState, alert, requests } = start();
  const callback = vi.fn();
  await dispatch(LoginToCareIdentity({ register: false, callback }));
  expect(callback).not.toHaveBeenCalled();
  // Without a successful sign-in neither the session nor the user is asked for.
  expect(requests).toEqual([]);
  expect(alert()).toContain(message);
  expect(getState().getIn(["ui", "busy"])).toBe(false);
});

test("an account without an identity is linked only after a yes", async () => {
  vi.mocked(signInInWindow).mockResolvedValue({ success: true });
  // Both fields are needed to count as linked. The second user below has the right but no
  // smartCardUuid, and so gets the question first.
  const linked = start({ canSmartCardAuthentication: true, smartCardUuid: "u1" });
  linked.dispatch(InitiateLoginToCareIdentity());
  await vi.waitFor(() => expect(linked.alert()).toContain(SIGNED_IN));

  const unlinked = start({ canSmartCardAuthentication: true });
  unlinked.dispatch(InitiateLoginToCareIdentity());
  expect(unlinked.getState().getIn(["ui", "showConfirmation"])).toBeTruthy();
  unlinked.dispatch(UIActions.Actions.HideConfirmation(true));
  await vi.waitFor(() => expect(unlinked.alert()).toContain(LINKED));
});
