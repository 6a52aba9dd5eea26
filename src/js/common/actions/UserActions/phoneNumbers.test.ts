/*
 * Drives the phone number actions through a store with scripted server answers, and checks what is
 * sent, what the state holds and what the user is told. startWith takes the answers by method and
 * path and gives back dispatch, getState and the list of requests. A test that saves a number
 * first opens its dialog, then types number and code into it and then submits, since the saving
 * handlers read both from the state and take no arguments. The mocks for notices, clock and window
 * are shared and set up afresh before each test.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { failure, startWith } from "../fixture";
import { UIActions } from "../UIActions";
import { UserActions } from ".";

const {
  AddingMobileNumber,
  AddPhoneNumber,
  ChangePhoneNumber,
  ChangingMobileNumber,
  RemoveMobileNumber,
  RequestAddPhoneNumberVerification,
  RequestNewPhoneNumberVerification,
  UpdateAddPhoneNumber,
  UpdateAddPhoneNumberVerificationCode,
  UpdateNewPhoneNumber,
  UpdateNewPhoneNumberVerificationCode,
} = UserActions.Actions;

const REQUEST = "get /user/requestPhoneVerificationCode";
const MOBILE = "07 700 900 123";
const USER = { user: { id: 7, username: "a@nhs.test", phoneNumber: "07700900123" } };
/**
 * A fixed clock lets the expiry be compared exactly: 1,000,000 + 120,000 = 1,120,000.
 */
const NOW = 1_000_000;

/**
 * Vitest lifts vi.mock above the imports, so the mock that its factory uses has to be lifted too.
 */
const notify = vi.hoisted(() => vi.fn());
vi.mock("../notify", () => ({ notify }));

beforeEach(() => {
  vi.spyOn(console, "error").mockReturnValue();
  vi.spyOn(Date, "now").mockReturnValue(NOW);
  vi.stubGlobal("window", {});
  notify.mockClear();
  // Vitest runs the returned function after each test, which takes the empty window away again.
  return () => vi.unstubAllGlobals();
});

test("a code is awaited for two minutes, and belongs to the number it was sent to", async () => {
  const { dispatch, getState, requests } = startWith({ [REQUEST]: { challenge: "c1" } });
  // Reads the state anew at each call; a value kept from before a dispatch would be out of date.
  const entry = () => getState().getIn(["user", "changingMobileNumber"])?.toObject();
  dispatch(ChangingMobileNumber(false));
  dispatch(UpdateNewPhoneNumber(MOBILE));

  await dispatch(RequestNewPhoneNumberVerification(MOBILE));
  expect(requests).toEqual([[REQUEST, { phoneNumber: "07700900123" }]]);
  expect(entry()).toMatchObject({ verification: "c1", verificationExpiry: NOW + 120_000 });

  // One changed digit is enough to drop the challenge, the typed code and the expiry together.
  dispatch(UpdateNewPhoneNumber("07 700 900 124"));
  expect(entry()).toMatchObject({ verification: null, verificationCode: "", verificationExpiry: null });

  // Not awaited, so that the number can change while the answer is under way. The c1 that then
  // arrives belongs to the number ending in 124 while the dialog shows 125, so it must not be
  // stored.
  const late = dispatch(RequestNewPhoneNumberVerification("07 700 900 124"));
  dispatch(UpdateNewPhoneNumber("07 700 900 125"));
  await late;
  expect(entry()?.verification).toBeNull();
});

// The further number may be a landline, so only an incomplete one can show its check at work; the
// main number also refuses a complete landline.
test.each([
  ["a landline as the main number", RequestNewPhoneNumberVerification, "01 234 567 890"],
  ["half a number", RequestNewPhoneNumberVerification, "07 700 9__ ___"],
  ["half a further number", RequestAddPhoneNumberVerification, "01 234 5__ ___"],
])("%s never reaches the server", async (_what, request, number) => {
  const { dispatch, getState, requests } = startWith({});
  dispatch(ChangingMobileNumber(false));
  await dispatch(request(number));
  expect(requests).toEqual([]);
  expect(String(getState().getIn(["ui", "showErrorMessage"]))).toContain("The mobile phone number is invalid!");
});

// Each row gives the number, the server's answer, the notices expected and the error text; without
// a text the state must hold null. In the last row the answer has no challenge, so neither a
// notice nor an error appears.
test.each([
  [MOBILE, { challenge: "c1" }, [["info", "A PIN has been sent by text to the above number"]]],
  ["01 234 567 890", { challenge: "c1" }, [["info", "The above number will be called shortly, listen for the PIN"]]],
  [
    MOBILE,
    failure(409),
    [],
    "You have recently requested verification PIN for this number. Please wait for one minute and try again.",
  ],
  [MOBILE, failure(), [], "Unable to complete your request, please try again"],
  [MOBILE, {}, []],
])("asking for a code for the further number %s", async (number, answer, notices, told?: string) => {
  const { dispatch, getState } = startWith({ [REQUEST]: answer });
  dispatch(AddingMobileNumber());
  dispatch(UpdateAddPhoneNumber(number));
  await dispatch(RequestAddPhoneNumberVerification(number));
  expect(notify.mock.calls).toEqual(notices);
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe(told ?? null);
});

const addNumber = async (answer: unknown, code = "123 456") => {
  const run = startWith({ "post /user/addMobilePhoneNumber": answer, "get /user/current": USER });
  run.dispatch(AddingMobileNumber());
  run.dispatch(UpdateAddPhoneNumber(MOBILE));
  run.dispatch(UpdateAddPhoneNumberVerificationCode(code));
  await run.dispatch(AddPhoneNumber());
  // The dialog counts as open while its entry is not null, looked up once the submission has
  // finished.
  return { ...run, open: run.getState().getIn(["user", "addingMobileNumber"]) !== null };
};

test("a proven number is added without its blanks", async () => {
  const { open, requests } = await addNumber({ success: true });
  expect(open).toBe(false);
  // No code was requested in this run, so the verification is still null and is sent as such.
  expect(requests).toEqual([
    ["post /user/addMobilePhoneNumber", { phoneNumber: "07700900123", verificationCode: "123456", verification: null }],
    ["get /user/current", {}],
  ]);
});

// The columns after the answer are the typed code, the number of requests and whether an error
// shows. An incomplete code costs no request, and a single request after a refusal also proves
// that the user was not fetched again.
test.each([
  ["refused", { success: false }, "123 456", 1, true],
  ["half typed", { success: true }, "123 4__", 0, true],
  ["sent in vain", failure(), "123 456", 1, true],
])("with a code that was %s the number stays where it was typed", async (_what, answer, code, asked, told) => {
  const { open, requests, getState } = await addNumber(answer, code);
  expect(open).toBe(true);
  expect(requests).toHaveLength(asked);
  expect(getState().getIn(["ui", "showErrorModal"])).toBe(told);
});

test("a changed main number is confirmed, and the user fetched again", async () => {
  const { dispatch, getState } = startWith({
    "post /user/updateMobilePhoneNumber": { success: true },
    "get /user/current": USER,
  });
  dispatch(ChangingMobileNumber(true));
  dispatch(UpdateNewPhoneNumber(MOBILE));
  dispatch(UpdateNewPhoneNumberVerificationCode("123 456"));
  await dispatch(ChangePhoneNumber());
  expect(getState().getIn(["user", "changingMobileNumber"])).toBeNull();
  expect(getState().getIn(["user", "phoneNumber"])).toBe("07700900123");
  // Success is told through the same alert as errors, hence the field's name.
  expect(String(getState().getIn(["ui", "showErrorMessage"]))).toContain("successfully updated");
});

test("a number is removed only after a yes", async () => {
  const { dispatch, requests } = startWith({ "post /user/removeMobilePhoneNumber": "", "get /user/current": USER });
  for (const answer of [false, true]) {
    // Not awaited, because the handler is itself waiting for the answer that the next line gives.
    dispatch(RemoveMobileNumber("01234567890"));
    dispatch(UIActions.Actions.HideConfirmation(answer));
    // A turn of the event loop lets the handler run on after the answer, so that a request sent in
    // spite of a no would be seen.
    await new Promise((resolve) => setTimeout(resolve));
    expect(requests[0]).toEqual(
      answer ? ["post /user/removeMobilePhoneNumber", { phoneNumber: "01234567890" }] : undefined,
    );
  }
});
