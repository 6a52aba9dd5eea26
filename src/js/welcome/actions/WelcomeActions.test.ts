/*
 * Tests the actions of the invitation wizard on a real store before a stubbed server. Usually
 * `startWizard` fills in the fields, and the test then dispatches an action, waits for what the
 * user is told and checks where the browser is sent. Some actions go on only once their message is
 * closed, so the tests start them without awaiting, close the message and await them afterwards;
 * awaiting at once would block.
 */
import { beforeEach, describe, expect, test, vi } from "vitest";
import { failure, startWith } from "../../common/actions/fixture";
import { UIActions } from "../../common/actions/UIActions";
import { createImmutableStore } from "../../common/immutable-store";
import * as reducers from "../reducers/reducers";
import { WelcomeActions, type WelcomeApplicationState } from "./WelcomeActions";

// Requests that no test answers need a whole address.
vi.hoisted(() => vi.stubEnv("VITE_SERVER_ADDRESS", "http://server.test"));

const { AcceptTAndC, FetchedInvitation, FetchInvitation, RequestPhoneVerificationCode, ResetPassword, UpdateField } =
  WelcomeActions.Actions;

/**
 * The slash in the code shows that it is encoded in the addresses below, and the blanks in the
 * number that they are taken out before it is sent.
 */
const INVITATION = { code: "a/b", phoneNumber: "07700 900 123", username: "Ann@vornalix.test" };
const FINISH = "post /welcome/invitations/a%2Fb";
const RESET = "post /welcome/password/a%2Fb";
const SIGN_IN = "post /login/authenticate";
const PIN = "get /welcome/verifyPhoneNumber/a%2Fb";

/**
 * Shared by all the tests, so their calls have to be cleared after each one.
 */
const assign = vi.fn();
const setItem = vi.fn();

beforeEach(() => {
  vi.stubGlobal("window", { location: { assign } });
  vi.stubGlobal("localStorage", { setItem });
  // Vitest runs a function returned from `beforeEach` as the clean-up after the test.
  return () => {
    vi.unstubAllGlobals();
    vi.clearAllMocks();
  };
});

/** A wizard whose fields are filled in, before a server whose answers are given. */
async function startWizard(answers: Record<string, unknown>) {
  // The test's own answers are spread last, so they may replace the one for the PIN.
  const { requests } = startWith({ [PIN]: { challenge: "c1" }, ...answers });
  const { dispatch, getState } = createImmutableStore<WelcomeApplicationState>(reducers);
  dispatch(FetchedInvitation(INVITATION));
  // Needs the invitation in the store, whose code and number it sends. It is also the first
  // request on record, so the tests look for their own from index 1.
  await dispatch(RequestPhoneVerificationCode());
  for (const [key, value] of [
    ["password", "Secret words 1"],
    ["q1", " 1999 "],
    ["q2", "Rex"],
  ] as const) {
    dispatch(UpdateField({ key, value }));
  }
  const message = () => getState().getIn(["ui", "showErrorMessage"]);
  const closeMessage = () => dispatch(UIActions.Actions.HideErrorModal());
  return { dispatch, getState, requests, message, closeMessage };
}

test.each([400, 403, 404, 410])(
  "whoever opens a link that is over (%i) hears so before the sign-in page comes",
  async (status) => {
    const address = "get /welcome/invitations/old";
    const { dispatch, message, closeMessage } = await startWizard({ [address]: failure(status) });
    const fetched = dispatch(FetchInvitation("old"));
    await vi.waitFor(() => expect(message()).toContain("too old"));
    expect(assign).not.toHaveBeenCalled();
    closeMessage();
    await fetched;
    expect(assign.mock.calls).toEqual([["/"]]);
  },
);

test("an invitation that a server is away for opens once somebody tries again", async () => {
  // The first request takes the failure and the second the invitation.
  const answers = [failure(503), INVITATION];
  const { dispatch, getState } = await startWizard({ "get /welcome/invitations/new": () => answers.shift() });
  // The wizard already holds the expected username, so another one is put in first; otherwise the
  // last check would pass without any fetch.
  dispatch(FetchedInvitation({ ...INVITATION, username: "before" }));
  const fetched = dispatch(FetchInvitation("new"));
  await vi.waitFor(() => expect(getState().getIn(["ui", "showConfirmation"])).toBeTruthy());
  dispatch(UIActions.Actions.HideConfirmation(true));
  await fetched;
  expect(getState().getIn(["welcome", "invitation", "username"])).toBe(INVITATION.username);
  expect(assign).not.toHaveBeenCalled();
});

test("a web filter's page in the server's place says nothing about the link", async () => {
  // The status is one that ends a link in the test above, but the body is not the server's. The
  // user has to be offered another try instead of being told that the link is too old.
  vi.stubGlobal("fetch", async () => new Response("<html>Blocked</html>", { status: 403 }));
  const { dispatch, getState } = createImmutableStore<WelcomeApplicationState>(reducers);
  // Not awaited, since nobody answers the confirmation here.
  dispatch(FetchInvitation("new"));
  await vi.waitFor(() => expect(getState().getIn(["ui", "showConfirmation"])).toBeTruthy());
});

// The last column is the answer as it is sent: the set-up trims " 1999 " to "1999", while the
// reset sends it as it was typed.
describe.each([
  ["the account set-up", AcceptTAndC, FINISH, "1999"],
  ["the password reset", ResetPassword, RESET, " 1999 "],
])("%s", (_what, finish, request, answer1) => {
  test.each([
    ["a refusal", { success: false, error: "This invitation <b>is over</b>." }, "This invitation <b>is over</b>."],
    ["a refusal without a word", { success: false }, "This could not be saved. Please try again later."],
    ["no answer", failure(), "There was an unexpected error (0). Please try again later."],
  ])("%s is told, and nothing typed is lost", async (_case, answer, text) => {
    // After a lost answer the action tries to sign in, to learn whether the password was saved
    // after all. That has to be refused here for the error to be told.
    const { dispatch, getState, message, closeMessage } = await startWizard({
      [request]: answer,
      [SIGN_IN]: { success: false, code: "badCredentials" },
    });
    const typed = getState().get("welcome");
    const finished = dispatch(finish());
    await vi.waitFor(() => expect(message()).toBe(text));
    closeMessage();
    await finished;
    // Compares by identity: the slice must be the very same object, not merely an equal one.
    expect(getState().get("welcome")).toBe(typed);
    expect(assign).not.toHaveBeenCalled();
  });

  test("is saved when its answer was lost, its link is over and the new password signs in", async () => {
    // While false, both requests fail. Once true, the link counts as expired but the new password
    // signs in, just as if the first attempt had been saved and only its answer lost.
    let isConnected = false;
    const { dispatch, requests, message, closeMessage } = await startWizard({
      [request]: () => (isConnected ? { success: false, error: "expired" } : failure()),
      [SIGN_IN]: () => (isConnected ? { success: true, targetUrl: "/doctor?id=1" } : failure()),
    });
    const first = dispatch(finish());
    await vi.waitFor(() => expect(message()).toContain("unexpected error (0)"));
    closeMessage();
    await first;
    isConnected = true;
    dispatch(finish());
    // Each round closes whatever message is open, then checks again until the browser has been
    // sent on.
    await vi.waitFor(() => {
      if (message()) closeMessage();
      expect(assign.mock.calls).toEqual([["/doctor?id=1"]]);
    });
    // Leaves out the PIN request of `startWizard`. Each attempt is one save followed by one
    // sign-in.
    expect(requests.slice(1).map(([address]) => address)).toEqual([request, SIGN_IN, request, SIGN_IN]);
  });

  test.each([
    ["asks for a code", { success: true, challenge: "c2", targetUrl: "/doctor" }, "/login/auth"],
    ["is refused", { success: false, code: "accountDisabled" }, "/login/auth"],
    ["gets no answer", failure(), "/login/auth"],
    ["succeeds", { success: true, targetUrl: "/doctor?id=1" }, "/doctor?id=1"],
  ])("is saved, and the sign-in after it %s", async (_case, signedIn, address) => {
    const { dispatch, requests, message, closeMessage } = await startWizard({
      [request]: { success: true, username: "Ann@vornalix.test" },
      [SIGN_IN]: signedIn,
    });
    dispatch(finish());
    await vi.waitFor(() => {
      if (message()) closeMessage();
      expect(assign.mock.calls).toEqual([[address]]);
    });
    // "c1" is the challenge that came with the PIN in `startWizard`.
    expect(requests[1]).toEqual([request, expect.objectContaining({ verificationRequestCode: "c1", answer1 })]);
    expect(requests[2]).toEqual([SIGN_IN, { username: "Ann@vornalix.test", password: "Secret words 1" }]);
    expect(setItem).toHaveBeenCalledWith("vornalix_username", "Ann@vornalix.test");
  });

  test("sends a new PIN when the first one has expired", async () => {
    const { dispatch, getState, requests, message, closeMessage } = await startWizard({
      [request]: { success: false, error: "phone" },
    });
    const finished = dispatch(finish());
    await vi.waitFor(() => expect(message()).toContain("already expired"));
    closeMessage();
    await finished;
    // The last request asks for a PIN again, with "07700 900 123" sent as "07700900123".
    expect(requests.at(-1)).toEqual([PIN, { phoneNumber: "07700900123" }]);
    expect(getState().getIn(["welcome", "step"])).toBe("phoneVerification");
    // Only the step goes back; the password typed before is still there.
    expect(getState().getIn(["welcome", "password"])).toBe("Secret words 1");
  });
});
