/*
 * Runs the account actions in a store whose server answers are scripted per request, then checks
 * the state, the recorded requests and the callbacks. An answer is a plain value, a failure or a
 * function that supplies a new one at each call. Tests that need a signed-in user put RECORD into
 * the store through UserFetched first.
 */
import { beforeEach, describe, expect, onTestFinished, test, vi } from "vitest";
import type { UserRecord } from "../../records/people/UserRecord";
import { failure, startWith } from "../fixture";
import { UIActions } from "../UIActions";
import { UserActions } from ".";

const {
  IsOrganisationEmail,
  RequestPasswordChange,
  SaveProfile,
  SetCallPin,
  ToggleTrainingMode,
  UpdateUserAvatarRotate,
  UserFetched,
} = UserActions.Actions;
const { HideErrorModal, HidePrompt } = UIActions.Actions;

/**
 * Other values here depend on these: id 7 is part of the upload address, and "Ann" is the name
 * that has to survive a failed save.
 */
const RECORD: UserRecord = { user: { id: 7, username: "a b@nhs.test", firstName: "Ann", phoneNumber: "07700900123" } };

beforeEach(() => {
  vi.spyOn(console, "error").mockReturnValue();
  vi.stubGlobal("window", {});
  // Vitest runs the function returned from beforeEach after the test, which takes the stubbed
  // window away again.
  return () => vi.unstubAllGlobals();
});

test.each([
  ["sent", { success: true }, "Instruction for changing your password has been sent to your mailbox."],
  [
    "asked for twice",
    failure(409),
    "You have recently requested to reset your password. Please check your mailbox for instruction or try again in 5 minutes.",
  ],
  [
    "refused",
    { success: false },
    "The instruction for changing your password could not be sent. Please try again later.",
  ],
  ["lost", failure(), "The instruction for changing your password could not be sent. Please try again later."],
])("a password mail that was %s", async (_what, answer, message) => {
  // The space and the @ of the username have to arrive as %20 and %40; an address that was not
  // escaped would not match this key.
  const { dispatch, getState } = startWith({ "get /login/password/a%20b%40nhs.test": answer });
  await dispatch(RequestPasswordChange("a b@nhs.test"));
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe(message);
  expect(getState().getIn(["ui", "busy"])).toBe(false);
});

describe("saving the profile", () => {
  const save = async (answer: unknown) => {
    const run = startWith({ "upload /user/7/profile": answer }, "specialist");
    const onSuccess = vi.fn();
    const onError = vi.fn();
    // Without a user in the store there would be no old name to compare with after the save.
    run.dispatch(UserFetched(RECORD));
    await run.dispatch(SaveProfile({ id: 7, changeSet: { firstName: "Anna" }, onSuccess, onError }));
    return { ...run, onSuccess, onError, firstName: run.getState().getIn(["user", "firstName"]) };
  };

  test("takes over the server's record", async () => {
    const saved = { user: { ...RECORD.user, firstName: "Anna" } };
    const { onSuccess, onError, firstName, requests } = await save(saved);
    // The app id given to startWith travels along with the changed fields, while the id goes into
    // the address and not into the body.
    expect(requests).toEqual([["upload /user/7/profile", { firstName: "Anna", appId: "specialist" }]]);
    expect(onSuccess.mock.calls).toEqual([[saved]]);
    expect(onError).not.toHaveBeenCalled();
    expect(firstName).toBe("Anna");
  });

  test.each([
    ["a failure", failure(500)],
    ["a refusal", { success: false }],
  ])("%s is no success", async (_what, answer) => {
    // A refusal is an ordinary answer with success set to false, so it has to be recognised by its
    // content. It must end like the 500: onError once, and the name in the store still "Ann".
    const { onSuccess, onError, firstName } = await save(answer);
    expect(onSuccess).not.toHaveBeenCalled();
    expect(onError).toHaveBeenCalledOnce();
    expect(firstName).toBe("Ann");
  });
});

test("a photo that was not rotated says so", async () => {
  // An answer without a success flag has to count as a failed rotation.
  const { dispatch, getState } = startWith({ "post /api/user/rotate": {} });
  await dispatch(UpdateUserAvatarRotate());
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe(
    "There was an error rotating the image. Please try again later.",
  );
});

test("a call PIN is asked for until one is free", async () => {
  // mockReturnValueOnce goes before mockReturnValue: the first upload meets a 409, later ones get
  // RECORD.
  const answer = vi.fn().mockReturnValue(RECORD).mockReturnValueOnce(failure(409));
  const { dispatch, getState, requests } = startWith({ "upload /user/7/profile": answer });
  const asks = () => Boolean(getState().getIn(["ui", "showPrompt"]));
  dispatch(UserFetched(RECORD));

  // Not awaited, because the action goes on only when the prompt has been answered, which the next
  // line does.
  dispatch(SetCallPin(getState().get("user")));
  dispatch(HidePrompt("123 456"));
  await vi.waitFor(() => expect(getState().getIn(["ui", "showErrorModal"])).toBe(true));
  expect(String(getState().getIn(["ui", "showErrorMessage"]))).toContain("This PIN is already in use.");
  // Prompt and error take turns: the PIN is not asked for again until the error has been closed.
  expect(asks()).toBe(false);
  dispatch(HideErrorModal());
  expect(asks()).toBe(true);
  dispatch(HidePrompt("654 321"));
  await vi.waitFor(() => expect(getState().getIn(["ui", "busy"])).toBe(false));

  expect(asks()).toBe(false);
  // The space typed within the PIN is not sent: "123 456" goes out as "123456".
  expect(requests.map(([, fields]) => fields)).toEqual([{ callPin: "123456" }, { callPin: "654321" }]);

  dispatch(SetCallPin(getState().get("user")));
  // Null stands for a prompt closed without an answer; the two earlier requests remain the last
  // ones.
  dispatch(HidePrompt(null));
  expect(requests).toHaveLength(2);
});

// The content of the answer does not matter, which is why the first row holds an unrelated field
// set to false. A 404 and a lost connection both give false, and the callback is still called
// once.
test.each([
  ["belongs", { anything: false }, true],
  ["does not belong", failure(404), false],
  ["cannot be looked up", failure(), false],
])("an address that %s to the organisation", async (_what, answer, belongs) => {
  const { dispatch } = startWith({ "post /user/isOrganisationEmail": answer });
  const callback = vi.fn();
  await dispatch(IsOrganisationEmail({ email: "a@nhs.test", callback }));
  expect(callback.mock.calls).toEqual([[belongs]]);
});

test.each([
  { what: "here", modes: [false, true], sent: ["post /user/toggleTrainingMode"] },
  { what: "in another tab before", modes: [true, true], sent: [] },
])("training mode, chosen $what, gives up the case being built and counts the other mode's cases", async (chosen) => {
  // Copied because shift() empties the list. The first value answers the look at the server's
  // current mode, the second the fetch afterwards.
  const modes = [...chosen.modes];
  const { LiveCallActions } = await import("../../../doctor/actions/LiveCallActions");
  // The handler imports the same module instance and reads Cancel from the same Actions object, so
  // it picks up this spy.
  const giveUp = vi.spyOn(LiveCallActions.Actions, "Cancel").mockReturnValue(async () => true);
  onTestFinished(() => giveUp.mockRestore());
  const { dispatch, getState, requests } = startWith({
    "post /user/toggleTrainingMode": "",
    "get /user/current": () => ({ user: { ...RECORD.user, trainingMode: modes.shift() } }),
    "get /user/stats": {},
  });
  await dispatch(ToggleTrainingMode());
  expect(getState().getIn(["user", "trainingMode"])).toBe(true);
  // Holds for both rows: the case is given up even if no toggle had to be sent.
  expect(giveUp).toHaveBeenCalledOnce();
  expect(requests.map(([name]) => name)).toEqual([
    "get /user/current",
    ...chosen.sent,
    "get /user/current",
    "get /user/stats",
  ]);
});
