/*
 * Drives the dialer's actions through a real store with a fake voice device and fake timers, and
 * reads the outcome from the "voip" state. Each test plays the device's part by calling the
 * handlers that MakeVoIPCall passed to placeCall. Several tests also dispatch live call actions,
 * because a case and the telephone call made for it change the same dialer.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { VoiceDevice } from "../../platform/voiceDevice";
import type { CaseRecord } from "../records/cases/CaseRecord";
import { VoIPActions } from "./VoIPActions";

const { startReferrer } = await import("../../doctor/actions/fixture");
const { LiveCallActions } = await import("../../doctor/actions/LiveCallActions");

const { HangUp, MakeVoIPCall, Minimise, PressedKey, Setup } = VoIPActions.Actions;
const { AutoReset, CreatedCall, RefreshedLiveCall, RefreshLiveCall } = LiveCallActions.Actions;

const CALL: CaseRecord = { id: 70, type: "CALL", status: "CREATED" };
const MINUTE = 60_000;

// The dialer's closing and the PIN's expiry hang on timers, which the tests move on by hand.
beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

/** The referrer's page with a voice device whose calls the test answers and ends. */
function start(answers: Record<string, unknown> = {}, setUp: VoiceDevice["setUp"] = async () => {}) {
  const store = startReferrer(answers);
  const placeCall = vi.fn<VoiceDevice["placeCall"]>(() => ({ sendDigit: vi.fn(), hangUp: vi.fn() }));
  // Stubbed before anything is dialled, as the device is looked up anew for each set-up and each
  // call.
  vi.stubGlobal("PLATFORM", { voiceDevice: { setUp, placeCall } });
  const voip = () => store.getState().get("voip").toJS();
  // Joins the handlers given to the device with the object it returned, so call(0) can both end
  // the first call and show whether it was hung up. It holds nothing until that call has been
  // placed.
  const call = (index: number) => ({
    ...placeCall.mock.calls[index]?.[1],
    ...placeCall.mock.results[index]?.value,
  });
  return { ...store, placeCall, voip, call };
}

test("a redial within the second keeps its dialer, whatever is still heard of the first call", async () => {
  const { call, dispatch, voip } = start();
  await dispatch(MakeVoIPCall({}));
  call(0).onEnded();
  // The first call's closing is due at 1000 ms. The redial at 500 ms claims the dialer, so neither
  // that timer nor the repeated onEnded below may touch the second call.
  vi.advanceTimersByTime(500);
  await dispatch(MakeVoIPCall({ prompt: "Enter 123 456 when prompted" }));
  call(1).onConnected();
  call(0).onEnded();
  vi.advanceTimersByTime(5000);
  expect(voip()).toMatchObject({ opened: true, connected: true, prompt: "Enter 123 456 when prompted" });

  call(1).onEnded(new Error("the line broke"));
  // Counted from the second call's end: at 900 ms the dialer still stands, at 1000 ms it closes.
  vi.advanceTimersByTime(900);
  expect(voip()).toMatchObject({ opened: true, calling: false });
  vi.advanceTimersByTime(100);
  expect(voip().opened).toBe(false);
});

test("while a call lasts, dialling brings its dialer back", async () => {
  const { dispatch, placeCall, voip } = start();
  await dispatch(MakeVoIPCall({ prompt: "Calling 0161 496 0000" }));
  await dispatch(Minimise());
  await dispatch(MakeVoIPCall({ prompt: "Enter 123 456 when prompted" }));
  // The second dialling places no call, and its prompt is dropped in favour of the one for the
  // call that goes on.
  expect(placeCall).toHaveBeenCalledOnce();
  expect(voip()).toMatchObject({ opened: true, prompt: "Calling 0161 496 0000" });
});

// The rows are dialled alike except for the prompt, so the prompt decides whether the dialer gives
// way to the case.
test.each([
  ["the case's own call makes room for it", "Enter 123 456 when prompted", false, "Connected to specialist"],
  ["a number that was rung directly stays in sight", "Calling 0161 496 0000", true, "Calling 0161 496 0000"],
])("when a specialist answers, %s", async (_what, dialled, opened, prompt) => {
  const { call, dispatch, voip } = start();
  await dispatch(MakeVoIPCall({ prompt: dialled }));
  call(0).onConnected();
  await dispatch(RefreshedLiveCall({ call: { ...CALL, status: "ASSIGNED" } }));
  expect(voip()).toMatchObject({ opened, connected: true, prompt });
});

test("a call that rings, or goes on, stays in sight when a specialist calls back about another patient", async () => {
  const { call, dispatch, voip } = start();
  // Another id than CALL's and marked as a call-back, so it is not the case that the dialer was
  // opened for.
  const callBack = { call: { ...CALL, id: 71, callback: true, status: "ASSIGNED" } } as const;
  await dispatch(MakeVoIPCall({ prompt: "Enter 123 456 when prompted" }));
  call(0).onConnected();
  await dispatch(RefreshedLiveCall(callBack));
  expect(voip()).toMatchObject({ opened: true, prompt: "Enter 123 456 when prompted" });

  // The dialer's own case is taken, which puts it out of sight; the next call-back brings it up
  // again with the new prompt.
  await dispatch(RefreshedLiveCall({ call: { ...CALL, status: "ASSIGNED" } }));
  expect(voip().opened).toBe(false);
  await dispatch(RefreshedLiveCall(callBack));
  expect(voip()).toMatchObject({ opened: true, prompt: "Connected to specialist" });
});

test("only the latest token makes the device ready", async () => {
  // Keeps the means to settle each set-up by its token, so that they can finish in any order.
  const ends: Record<string, (error?: Error) => void> = {};
  const setUp = ({ token }: { token: string }) =>
    new Promise<void>((resolve, reject) => {
      ends[token] = (error) => (error ? reject(error) : resolve());
    });
  const { dispatch, voip } = start({}, setUp);
  const first = dispatch(Setup({ token: "first" }));
  // Setup has to reach the device before it first waits; otherwise there would be nothing to
  // settle here and the next line would hang.
  ends.first?.();
  await first;
  expect(voip().ready).toBe(true);

  const second = dispatch(Setup({ token: "second" }));
  const third = dispatch(Setup({ token: "third" }));
  // The latest set-up fails and the older one succeeds after it. The older success must not count,
  // and the readiness won with the first token is gone too.
  ends.third?.(new Error("refused"));
  ends.second?.();
  await Promise.all([second, third]);
  expect(voip().ready).toBe(false);
});

// An interrupt is expected only for a ringing case that is no call-back, and only if the dialer
// was not used for a number rung directly. The last flag ends the call before the hanging up.
test.each<[string, Partial<CaseRecord>, interrupted: boolean, prompt?: string, isOver?: boolean]>([
  ["a case that rings", { status: "CALLED" }, true],
  ["a case that rings while another number is on the line", { status: "CALLED" }, false, "Calling 0161 496 0000"],
  ["a case that rings when another number has hung up", { status: "CALLED" }, false, "Calling 0161 496 0000", true],
  ["a case that a specialist has taken", { status: "ASSIGNED" }, false],
  ["a call-back that waits", { status: "CALLED", callback: true }, false],
])("hanging up with %s", async (_what, state, interrupted, prompt, isOver = false) => {
  const { call, dispatch, requests, voip } = start({
    "post /consultation/current": { call: { ...CALL, ...state } },
    "post /consultation/interrupt": {},
    "get /user/stats": {},
  });
  await dispatch(MakeVoIPCall({ prompt }));
  await dispatch(RefreshLiveCall());
  if (isOver) call(0).onEnded();
  await dispatch(HangUp());
  // A call that has already ended is no longer held, so there is nothing left to hang up. The
  // dialer still remembers that it was a direct one, and the case goes on ringing.
  expect(call(0).hangUp).toHaveBeenCalledTimes(isOver ? 0 : 1);
  expect(requests.some(([name]) => name === "post /consultation/interrupt")).toBe(interrupted);
  expect(voip()).toMatchObject({ opened: false, calling: false });
});

test("a call that ends before the case rings leaves the PIN the rest of its life", async () => {
  const { dispatch, getState } = start();
  const step = () => getState().getIn(["livecall", "newCall", "step"]);
  await dispatch(LiveCallActions.Actions.Opened());
  await dispatch(CreatedCall({ call: CALL }));
  // The PIN's life starts here and ends after five minutes. The call is hung up at minute 2: step
  // 4 at minute 4 shows that this did not cut the life short, step 1 at minute 5 that it did not
  // start it afresh.
  await dispatch(AutoReset());
  vi.advanceTimersByTime(2 * MINUTE);
  await dispatch(MakeVoIPCall({}));
  await dispatch(HangUp());
  vi.advanceTimersByTime(2 * MINUTE);
  expect(step()).toBe(4);
  vi.advanceTimersByTime(MINUTE);
  expect(step()).toBe(1);
});

test("only what a telephone has on its keys is sent, once somebody can hear it", async () => {
  const { call, dispatch } = start();
  await dispatch(MakeVoIPCall({}));
  await dispatch(PressedKey("0"));
  call(0).onConnected();
  // "12" and the empty string are refused because a key is exactly one character; the "0" above
  // came before the connection and is not sent later.
  for (const typed of ["1", "+", "a", "", "12", "*", "#"]) await dispatch(PressedKey(typed));
  expect(call(0).sendDigit.mock.calls).toEqual([["1"], ["*"], ["#"]]);
});
