/*
 * Checks how the page learns who its user is, how signing out ends and how the idle lock closes
 * and reopens a session. Server answers are scripted by request, as a value or as a function that
 * hands out the next one from a list. Timers are fake throughout, so retries and the final change
 * of page happen only when a test moves the clock. Window, storage and the host shell are stubs
 * whose calls the tests inspect.
 */
import { beforeEach, describe, expect, onTestFinished, test, vi } from "vitest";
import type { SignInAnswer } from "../../records/people/SignInAnswer";
import type { UserRecord } from "../../records/people/UserRecord";
import { http } from "../../utils/server/http";
import { holdWork } from "../../utils/typing/unsavedWork";
import { failure, laterAnswer, startWith } from "../fixture";
import { UserActions } from ".";

const { FetchUser, Logout, ReestablishSession, TerminateSession, UserFetched } = UserActions.Actions;

/**
 * The user and practice that most comparisons start from; tests spread it and change single
 * fields.
 */
const RECORD: UserRecord = {
  user: { id: 7, username: "referrer@nhs.test", isDoctor: true, phoneNumber: "07700900123" },
  currentPracticeId: 1,
};
const ORGANISATIONS = { managingServices: [], managingPractices: [{ id: 1, name: "Elm" }], managingCcgs: [] };

/**
 * Created once and shared by all tests, so their calls have to be cleared after each one.
 */
const assign = vi.fn();
const postMessage = vi.fn();
const bootstrapped = vi.fn();
const tellTabs = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, "error").mockReturnValue();
  vi.stubGlobal("PLATFORM", { hostShell: { postMessage } });
  vi.stubGlobal("localStorage", { getItem: () => null, setItem: tellTabs });
  // A new object for each test, so an alreadyLoggedOut set in one cannot leak into the next.
  vi.stubGlobal("window", {
    location: { assign },
    addEventListener: vi.fn(),
    // Has the shape of an action creator: the call gives a function to dispatch, and only running
    // that counts as bootstrapped.
    BOOTSTRAPPED_ACTION: () => async () => bootstrapped(),
  });
  return () => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    vi.clearAllMocks();
  };
});

describe("fetching the user", () => {
  test("a failure leaves the former record and calls nobody", async () => {
    const { dispatch, getState, requests } = startWith({ "get /user/current": failure(500) });
    dispatch(UserFetched(RECORD));
    const afterwards = vi.fn();

    await dispatch(FetchUser(afterwards));
    // Gives a retry the chance to show itself. With a record already known there must be none, so
    // the count stays at one.
    await vi.runAllTimersAsync();

    expect(requests).toHaveLength(1);
    expect(afterwards).not.toHaveBeenCalled();
    expect(getState().getIn(["user", "username"])).toBe("referrer@nhs.test");
    expect(getState().getIn(["ui", "busy"])).toBe(false);
  });

  test("an answer that a later one has overtaken changes nothing", async () => {
    // Both answers are held back, so that the test can decide which arrives first.
    const [early, late] = [laterAnswer<UserRecord>(), laterAnswer<UserRecord>()];
    const answers = [early.answer, late.answer];
    const { dispatch, getState } = startWith({ "get /user/current": () => answers.shift() });
    const afterwards = vi.fn();
    const fetched = [dispatch(FetchUser(afterwards)), dispatch(FetchUser(afterwards))];

    // The second request is answered before the first. The number ending in 124 must survive the
    // older answer that follows, yet both callers are still called back.
    late.give({ ...RECORD, user: { ...RECORD.user, phoneNumber: "07700900124" } });
    early.give(RECORD);
    await Promise.all(fetched);
    await vi.runAllTimersAsync();
    expect(getState().getIn(["user", "phoneNumber"])).toBe("07700900124");
    expect(afterwards).toHaveBeenCalledTimes(2);
  });

  test.each([
    ["asks until it is, and then goes on as usual", 502, 3],
    ["asks no more once the server has refused", 401, 1],
  ])("a page whose user is not known yet %s", async (_what, status, count) => {
    // With 502 the page fails twice and gets the record at the third request. With 401 it stops
    // after the first, and the other two answers are never used.
    const answers = [failure(status), failure(), RECORD];
    const { dispatch, requests } = startWith({ "get /user/current": () => answers.shift() });

    await dispatch(FetchUser());
    // Dispatching returns after one request; further ones wait for the timers.
    expect(requests).toHaveLength(1);
    await vi.runAllTimersAsync();

    expect(requests).toHaveLength(count);
    expect(bootstrapped).toHaveBeenCalledTimes(count === 3 ? 1 : 0);
  });

  test.each([
    ["GPs' page keeps the practice that it was opened for", "doctor", 1],
    ["specialists' page has no practice", "specialist", undefined],
  ] as const)("the %s, whatever other tabs have opened since", async (_what, app, practiceId) => {
    // Another tab has moved to practice 2. Company and address go with the workplace, while the
    // surname belongs to the person.
    const elsewhere = { ...RECORD.user, company: "Oak", address: "2 Oak Road", surname: "Bell" };
    const { dispatch, getState } = startWith({ "get /user/current": { user: elsewhere, currentPracticeId: 2 } }, app);
    dispatch(UserFetched({ ...RECORD, user: { ...RECORD.user, company: "Elm", address: "1 Elm Road" } }));

    await dispatch(FetchUser());

    const { currentPracticeId, company, address, surname } = getState().get("user").toObject();
    // The workplace fields keep their values from this page and only the surname is taken over.
    // The specialists' page ends without a practice although both records name one.
    expect([currentPracticeId, company, address, surname]).toEqual([practiceId, "Elm", "1 Elm Road", "Bell"]);
  });

  test("who has no organisation yet is offered theirs before anything else goes on", async () => {
    const { dispatch, getState, requests } = startWith(
      {
        "get /user/current": { ...RECORD, currentPracticeId: undefined },
        "get /user/organisations": ORGANISATIONS,
      },
      "doctor",
    );
    // The check sits inside the callback because the order matters: the prompt must already be in
    // the state when the caller goes on.
    const afterwards = vi.fn(() => {
      expect(getState().getIn(["user", "promptForOrganisation", "defaultType"])).toBe("practice");
    });

    await dispatch(FetchUser(afterwards));

    expect(afterwards).toHaveBeenCalled();
    expect(requests[0]).toEqual(["get /user/current", { app: "doctor" }]);
    expect(getState().getIn(["user", "switchablePractices", 0, "name"])).toBe("Elm");
  });

  test("somebody else's record never reaches the page", async () => {
    // The id differs from the 7 already on the page, so the answer is dropped whole and the caller
    // is not called back.
    const { dispatch, getState } = startWith({ "get /user/current": { user: { id: 8, username: "other@nhs.test" } } });
    dispatch(UserFetched(RECORD));
    const afterwards = vi.fn();

    await dispatch(FetchUser(afterwards));

    expect(afterwards).not.toHaveBeenCalled();
    expect(getState().getIn(["user", "id"])).toBe(7);
  });

  test("a number that is being typed survives the next fetch", async () => {
    // The record comes without a number both times. The second fetch must not replace the entry
    // being typed with an empty one.
    const { dispatch, getState } = startWith({ "get /user/current": { user: { ...RECORD.user, phoneNumber: null } } });
    await dispatch(FetchUser());
    dispatch(UserActions.Actions.UpdateNewPhoneNumber("07 700"));

    await dispatch(FetchUser());

    expect(getState().getIn(["user", "changingMobileNumber", "phoneNumber"])).toBe("07 700");
  });
});

describe("signing out", () => {
  // Each row gives the address that the page ends at and the answers to the attempts. A 401 counts
  // as signed out, since there is no session left to end, while two failures lead to the error
  // address.
  test.each([
    ["at the second attempt", "/", [failure(), {}]],
    ["of a session that was over already", "/", [failure(401)]],
    ["that the server does not confirm", "/login/auth?logout_error", [failure(), failure(500)]],
  ])("%s ends at %s", async (_which, address, answers) => {
    // Counted beforehand, because the requests empty the list.
    const tries = answers.length;
    const { dispatch, getState, requests } = startWith({ "get /logout": () => answers.shift() });

    await dispatch(Logout());

    expect(requests).toEqual(Array(tries).fill(["get /logout", { isApp: false, manual: true }]));
    expect(window.alreadyLoggedOut).toBe(true);
    expect(getState().getIn(["ui", "busy"]), "until the page is left").toBe(true);
    expect(postMessage).toHaveBeenCalledWith("logout");
    // The shell hears of it at once, but the page is left only after a full second: not at 999 ms,
    // but at 1000.
    vi.advanceTimersByTime(999);
    expect(assign).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1);
    expect(assign.mock.calls).toEqual([[address]]);
  });

  test("gives an administrator who acted as another user their own session back", async () => {
    const { dispatch, requests } = startWith({});
    // The mark of an administrator acting as someone else changes the way out: no logout request,
    // only the switch address.
    dispatch(UserFetched({ user: { ...RECORD.user, switchFromUser: { fullName: "Ada Admin" } } }));

    await dispatch(Logout());
    vi.runAllTimers();

    expect(requests).toEqual([]);
    expect(assign.mock.calls).toEqual([["/logout/switch"]]);
  });
});

describe("the idle lock", () => {
  test("ends the session as soon as the server hears it", async () => {
    // The first logout fails, so a second request is needed to show that the lock keeps trying.
    const answers = [failure(), {}];
    const { dispatch, getState, requests } = startWith({ "get /logout": () => answers.shift(), "post /notes": {} });
    // Connected first, so that the false expected at the end is a real change.
    dispatch({ type: "WebsocketConnected", args: {} });
    // Registers unsaved notes and lets go of them when the test is over. They must be saved before
    // the logout, while the session can still take them.
    onTestFinished(holdWork(() => [{ name: "notes 1", save: () => http.post("/notes") }]));

    // Awaiting this at once would hang, as the retry waits for a timer that only the next line
    // moves.
    const over = dispatch(TerminateSession());
    await vi.runAllTimersAsync();
    await over;

    expect(getState().getIn(["ui", "connected"])).toBe(false);
    expect(window.alreadyLoggedOut).toBe(true);
    expect(requests).toEqual([
      ["post /notes", undefined],
      ["get /logout", { isApp: false, manual: false }],
      ["get /logout", { isApp: false, manual: false }],
    ]);
    expect(postMessage).toHaveBeenCalledWith("logout");
  });

  test("whoever comes back at once signs in after it, and does not wait for long", async () => {
    // The logout stays unanswered until the test gives the answer, which is what the sign-in has
    // to wait for.
    const { answer, give } = laterAnswer<object>();
    const { dispatch, requests } = startWith({ "get /logout": answer, "post /login/authenticate": { success: true } });
    const names = () => requests.map(([name]) => name);
    dispatch(TerminateSession());
    // Moving the clock by nothing still lets pending promises run, so the logout is sent before
    // the sign-in begins.
    await vi.advanceTimersByTimeAsync(0);
    const signIn = { password: "secret", callback: vi.fn() };
    dispatch(ReestablishSession(signIn));
    // After two seconds the sign-in still waits for the logout; by the third it goes ahead without
    // it.
    await vi.advanceTimersByTimeAsync(2000);
    expect(names()).toEqual(["get /logout"]);
    await vi.advanceTimersByTimeAsync(1000);
    expect(names()).toEqual(["get /logout", "post /login/authenticate"]);
    // Once the logout is answered the next sign-in needs no clock: one logout and two sign-ins
    // make three requests.
    give({});
    await dispatch(ReestablishSession(signIn));
    expect(names()).toHaveLength(3);
  });

  // Each row gives the server's answer and what the caller is told. A success that comes with a
  // challenge is passed on as not successful yet, and a missing answer becomes the code "error".
  test.each<[string, Partial<SignInAnswer> | Error, Partial<SignInAnswer>]>([
    ["the right password", { success: true }, { success: true }],
    ["a wrong password", { success: false, code: "badCredentials" }, { success: false, code: "badCredentials" }],
    ["a password that is not enough", { success: true, challenge: "c1" }, { success: false, challenge: "c1" }],
    ["no answer", failure(), { success: false, code: "error" }],
  ])("%s", async (_what, answer, told) => {
    const { dispatch, requests } = startWith({ "post /login/authenticate": answer });
    dispatch(UserFetched(RECORD));
    window.alreadyLoggedOut = true;
    const callback = vi.fn();

    await dispatch(ReestablishSession({ password: "secret", callback }));

    // The user types only the password; the username comes from the record in the state.
    expect(requests).toEqual([["post /login/authenticate", { username: "referrer@nhs.test", password: "secret" }]]);
    expect(callback.mock.calls).toEqual([[told]]);
    // Other tabs are told through storage only when the sign-in is complete.
    expect(tellTabs.mock.calls.length > 0, "the lock opens").toBe(told.success);
    // Even a refusal resets the mark, since the server did answer; only without an answer does it
    // stay.
    expect(window.alreadyLoggedOut).toBe(answer instanceof Error);
  });
});
