/*
 * Drives the e-RS actions through a store with a table of server answers, and checks the dialog's
 * state, the requests and the notices. The token, which otherwise arrives on the live channel, is
 * dispatched by hand. The cases follow the way from the prompt for the card to the operation, then
 * the repetition after a refusal, and last the signing out.
 */
import { beforeEach, describe, expect, test, vi } from "vitest";
import type { UserRecord } from "../../records/people/UserRecord";
import { failure, startWith } from "../fixture";
import { UserActions } from ".";
import type { RetryWithErsSession } from "./eReferral";

const {
  CancelSmartCardAuthentication,
  DeleteErsSession,
  ObtainedSmartCardToken,
  ObtainSmartCardToken,
  UserFetched,
  WithErsSession,
} = UserActions.Actions;

const CLINICIAN = "REFERRING_CLINICIAN";
const role = (businessFunction: string, orgIdentifier = "A1") => ({ businessFunction, orgIdentifier });
/**
 * The status inside the answer counts here: 200 lets the handlers go on to the choice of a role.
 */
const session = (...permissions: object[]) => ({ status: 200, id: "s1", user: { permissions } });
const userWith = (ersSession: UserRecord["ersSession"]): UserRecord => ({
  user: { id: 7, username: "a@nhs.test", phoneNumber: "07700900123" },
  ersSession,
});

/**
 * Answers for a run in which everything succeeds. A test replaces single ones by giving `start`
 * the same key.
 */
const SERVER = {
  "post /api/ers/promptForSmartcardToken": "",
  "post /api/ers/createProfessionalSession": session(role(CLINICIAN), role("ADMIN")),
  "post /api/ers/selectProfessionalSession": { status: 200 },
  "post /api/ers/deleteProfessionalSession": "",
  "get /user/current": userWith({ businessFunction: CLINICIAN }),
};

/**
 * `vi.mock` is moved above the imports, so the function that it uses has to be hoisted as well.
 */
const notify = vi.hoisted(() => vi.fn());
vi.mock("../notify", () => ({ notify }));

function start(answers = {}) {
  const run = startWith({ ...SERVER, ...answers });
  // Reads the state at each call. It gives undefined while no dialog was ever opened, and null
  // after one was closed.
  return { ...run, dialog: () => run.getState().getIn(["user", "smartCardAuthentication"]) };
}

beforeEach(() => {
  vi.spyOn(console, "error").mockReturnValue();
  vi.stubGlobal("window", {});
  notify.mockClear();
  // Vitest runs the returned function after each test, so the stubbed window does not leak into
  // the next one.
  return () => vi.unstubAllGlobals();
});

describe("the smart card", () => {
  test("opens the session for the one role that fits, and then the operation runs", async () => {
    const { dispatch, dialog, requests } = start();
    const operation = vi.fn();
    dispatch(WithErsSession({ role: CLINICIAN, callback: operation }));
    // No waiting is needed: the dialog opens in the same turn, before the server has answered the
    // prompt.
    expect(dialog()?.get("step")).toBe(1);

    await dispatch(ObtainedSmartCardToken("t1"));

    // The first request, left out here, is the prompt for the card. Of the two roles only one is
    // the clinician's, so it is selected without a question.
    expect(requests.slice(1)).toEqual([
      ["post /api/ers/createProfessionalSession", { token: "t1" }],
      [
        "post /api/ers/selectProfessionalSession",
        { token: "t1", sessionKey: "s1", orgIdentifier: "A1", businessFunction: CLINICIAN },
      ],
      ["get /user/current", {}],
    ]);
    expect(dialog()).toBeNull();
    expect(operation).toHaveBeenCalledOnce();
  });

  test("is asked for once, though its operation was begun twice", async () => {
    const { dispatch, requests } = start();
    dispatch(WithErsSession({ callback: vi.fn() }));
    dispatch(WithErsSession({ callback: vi.fn() }));
    // The second operation finds the dialog at step 1, where a card is already awaited, and sends
    // no prompt of its own.
    expect(requests.map(([name]) => name)).toEqual(["post /api/ers/promptForSmartcardToken"]);
  });

  // Each row gives the answer to the token, the step that the dialog reaches, and the status of
  // its error. Several fitting roles lead to a choice without an error. The 404 comes from the
  // handler itself, as the server did answer with a session, and 0 stands for no answer at all.
  test.each([
    ["several roles", session(role(CLINICIAN), role(CLINICIAN, "B2")), 3, undefined],
    ["no role that fits", session(role("ADMIN")), 10, 404],
    ["a refusal", { status: 403, error: "no" }, 10, 403],
    ["a server in trouble", failure(502), 10, 502],
    ["a server out of reach", failure(), 10, 0],
  ])("with %s leaves the user a choice", async (_what, answer, step, status) => {
    const { dispatch, dialog } = start({ "post /api/ers/createProfessionalSession": answer });
    dispatch(ObtainSmartCardToken({ role: CLINICIAN }));
    await dispatch(ObtainedSmartCardToken("t1"));
    expect(dialog()?.get("step")).toBe(step);
    expect(dialog()?.getIn(["error", "status", "status"])).toBe(status);
  });

  test("is asked for by nobody: a token without a dialog goes nowhere", async () => {
    const { dispatch, requests } = start();
    await dispatch(ObtainedSmartCardToken("t1"));
    expect(requests).toEqual([]);
  });

  test("answers a dialog that was closed meanwhile with nothing", async () => {
    const { dispatch, dialog, requests } = start();
    dispatch(ObtainSmartCardToken());
    // Left running on purpose, so that the cancelling comes while the token's answer is still on
    // its way. The dialog's token is gone when it arrives, and no role is selected.
    const late = dispatch(ObtainedSmartCardToken("t1"));
    await dispatch(CancelSmartCardAuthentication());
    await late;
    expect(dialog()).toBeNull();
    expect(requests.map(([name]) => name)).not.toContain("post /api/ers/selectProfessionalSession");
  });
});

describe("an operation within a session", () => {
  test("runs at once in a session for its role, and only there", () => {
    const { dispatch, dialog } = start();
    const operation = vi.fn();
    // Puts a session into the state without going through the card.
    dispatch(UserFetched(userWith({ businessFunction: CLINICIAN })));
    dispatch(WithErsSession({ role: CLINICIAN, callback: operation }));
    // An operation that names no role is content with any session.
    dispatch(WithErsSession({ callback: operation }));
    expect(operation).toHaveBeenCalledTimes(2);
    expect(dialog()).toBeUndefined();

    dispatch(WithErsSession({ role: "ADMIN", callback: operation }));
    expect(operation).toHaveBeenCalledTimes(2);
    // The count starts at -1, so the first prompt has 0: the card was not asked for before.
    expect(dialog()?.get("retries")).toBe(0);
  });

  test("asks for the card again, with the refusal, as often as it is refused", async () => {
    const { dispatch, dialog } = start();
    // Asks again each time it runs. The first prompt has `retries` 0; after `t1` the operation
    // runs and is refused, which opens the dialog with 1, and after `t2` with 2.
    const refused = vi.fn((retry: RetryWithErsSession) => retry(401));
    dispatch(WithErsSession({ role: CLINICIAN, callback: refused }));
    for (const attempt of [1, 2]) {
      await dispatch(ObtainedSmartCardToken(`t${attempt}`));
      expect(dialog()?.toObject()).toMatchObject({ step: 1, retries: attempt, lastError: 401 });
    }
  });
});

// An empty answer means that the session has ended. The other two rows differ in how the failure
// arrives: as a failed request, or as an answer that carries a status of 500.
test.each([
  ["the server ended", "", "plain", "You are now signed out of e-RS."],
  ["the server did not end", failure(500), "warning", "Your e-RS session may still be open."],
  ["e-RS did not end", { status: 500 }, "warning", "Your e-RS session may still be open."],
])("signing out of a session that %s", async (_what, answer, kind, text) => {
  const { dispatch, requests } = start({ "post /api/ers/deleteProfessionalSession": answer });
  dispatch(UserFetched(userWith({ businessFunction: CLINICIAN })));
  await dispatch(DeleteErsSession());
  expect(notify.mock.calls).toEqual([[kind, expect.stringContaining(text), expect.anything()]]);
  // The user is fetched again however the ending went.
  expect(requests.at(-1)?.[0]).toBe("get /user/current");
});
