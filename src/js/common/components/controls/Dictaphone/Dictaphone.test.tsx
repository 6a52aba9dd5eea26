import type { ReactElement } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { Microphone, Recorder } from "../../../../platform/microphone";
import { laterAnswer } from "../../../actions/fixture";
import { UserActions } from "../../../actions/UserActions";
import { storeAfter } from "../../../reducers/fixture";
import { Dictaphone } from ".";
import { useDictaphone } from "./useDictaphone";

const sent = vi.fn();
const calls = vi.fn();

/** Each announcement of the recorder by what it says. */
function connected() {
  const { dispatch, getState } = storeAfter();
  dispatch({ type: "UserFetched", args: { user: { id: 7 } } });
  dispatch({ type: "WebsocketConnected", args: { send: sent, disconnect() {} } });
  // Undefined until something has been announced, which shows that a recorder never started.
  const lastMessage = () => getState().getIn(["user", "transcription"])?.toJS();
  return { dispatch, lastMessage };
}

const recorder: Recorder = {
  start: () => calls("start"),
  stop: () => calls("stop"),
  close: () => calls("close"),
};

/** A phone's own microphone. */
function phone(parts: Partial<Microphone> = {}): void {
  const keepAwake = (isKept: boolean) => calls(isKept ? "awake" : "may sleep");
  // `parts` comes last, so a test can replace single functions of the device or add
  // `askPermission`, which is absent otherwise.
  globalThis.PLATFORM = { microphone: { isSupported: () => true, keepAwake, open: async () => recorder, ...parts } };
}

const called = () => calls.mock.calls.flat();

beforeEach(() => {
  sent.mockClear();
  calls.mockClear();
});
afterEach(() => {
  globalThis.PLATFORM = undefined;
});

test("the browser's microphone is heard in WAV files of 250 ms, until the recorder goes", async () => {
  const getUserMedia = vi.spyOn(navigator.mediaDevices, "getUserMedia");
  const { dispatch, lastMessage } = connected();
  const { unmount } = await render(<Dictaphone dispatch={dispatch} autoStart />);
  // More than two pieces show that sound keeps flowing, not just that one was sent.
  await expect.poll(() => sent.mock.calls.length).toBeGreaterThan(2);
  expect(lastMessage()).toEqual({ transcript: null, partial: true, start: true });

  const [destination, , body] = sent.mock.calls[0] as [string, object, string];
  // The body is the user's id, a colon and the sound in base64, which has no colon of its own.
  const [userId, sound = ""] = body.split(":");
  expect([destination, userId]).toEqual(["/app/transcribe", "7"]);
  const bytes = Uint8Array.from(atob(sound), (letter) => letter.charCodeAt(0));
  // A WAV header of 44 bytes and 11,025 samples of two bytes make 22,094 bytes. A quarter of a
  // second with 11,025 samples means 44,100 a second.
  expect(bytes.length).toBe(44 + 2 * 11_025);

  await unmount();
  const stream = (await getUserMedia.mock.results[0]?.value) as MediaStream;
  // An ended track means that the browser has let the microphone go; announcing the stop alone
  // would not do that.
  expect(stream.getTracks().map(({ readyState }) => readyState)).toEqual(["ended"]);
  expect(lastMessage()).toEqual({ transcript: null, partial: true, stop: true });
});

test("sound that finds the channel broken is dropped, and what follows is sent", async () => {
  const { dispatch } = connected();
  const speak = () => dispatch(UserActions.Actions.TranscribeSpeech(new Blob(["sound"])));
  // Only the first send throws. The mock counts that call too, hence two in the end, and the first
  // `speak` must not reject or the test would fail there.
  sent.mockImplementationOnce(() => {
    throw new TypeError("There is no underlying STOMP connection");
  });
  await speak();
  await speak();
  // The last piece of a recording before may still be on its way.
  expect(sent.mock.calls.filter(([, , body]) => body === `7:${btoa("sound")}`)).toHaveLength(2);
});

test.each([
  ["the live channel is cut", "The connection to Vornalix is interrupted", false],
  // As in a browser on a computer without loudspeakers.
  ["the browser lets no sound through", "No sound arrives from the microphone", true],
])("while %s it says so, and nobody speaks in vain", async (_what, reason, isSilent) => {
  const { dispatch } = connected();
  // Nothing is ever posted to the port of this fresh channel, so the microphone opens but no
  // samples arrive. In the other case samples do arrive, but the store has no connection to send
  // them over.
  if (isSilent) vi.spyOn(AudioWorkletNode.prototype, "port", "get").mockReturnValue(new MessageChannel().port1);
  else dispatch({ type: "WebsocketDisconnected" });
  const onError = vi.fn();
  await render(<Dictaphone dispatch={dispatch} autoStart onError={onError} />);
  // Silence is noticed only after a while, hence the long limit. The reason must come once,
  // although several pieces of sound may fail one after another.
  await vi.waitFor(() => expect(onError).toHaveBeenCalledExactlyOnceWith(expect.stringContaining(reason)), 8000);
  expect(sent).not.toHaveBeenCalled();
  // Gives the audio node its real port back for the tests that follow.
  vi.restoreAllMocks();
});

test("a microphone granted after the recorder has gone is let go at once", async () => {
  const { answer, give } = laterAnswer<Recorder>();
  phone({ open: () => answer });
  const { dispatch, lastMessage } = connected();
  const { unmount } = await render(<Dictaphone dispatch={dispatch} autoStart />);
  // The owner goes while `open` is still pending; only then is the recorder handed over. It must
  // be closed without having been started, so no message reaches the store.
  await unmount();
  give(recorder);
  await expect.poll(called).toEqual(["close"]);
  expect(lastMessage()).toBeUndefined();
});

function Buttons(props: Parameters<typeof useDictaphone>[0]): ReactElement {
  const { error, recording, start, stop } = useDictaphone(props);
  return (
    <>
      <button type="button" onClick={start}>
        Start
      </button>
      <button type="button" onClick={stop}>
        Stop
      </button>
      <p role="status">{error ?? (recording ? "Recording" : "Silent")}</p>
    </>
  );
}

const press = (name: string) => page.getByRole("button", { name }).click();
const status = () => expect.element(page.getByRole("status"));

test("a phone stays awake while it records, and a recording that breaks off has stopped", async () => {
  let breakOff = (): void => {};
  phone({
    async open({ onFailure }) {
      breakOff = onFailure;
      return recorder;
    },
  });
  await render(<Buttons dispatch={connected().dispatch} />);
  // Stop before any start, and a second Start, must do nothing: the list below has each call once.
  await press("Stop");
  await press("Start");
  await press("Start");
  await status().toHaveTextContent("Recording");
  expect(called()).toEqual(["awake", "start"]);
  breakOff();
  await status().toHaveTextContent("Silent");
  await press("Stop");
  // Breaking off already stops the recorder and lets the phone sleep, so the later press of Stop
  // adds nothing.
  expect(called()).toEqual(["awake", "start", "may sleep", "stop"]);
});

test.each<[what: string, parts: Partial<Microphone>, error: string]>([
  ["permission", { askPermission: async () => false }, "Permission to use the microphone must be granted."],
  [
    "a microphone",
    { open: () => Promise.reject(new Error("Requested device not found")) },
    "Requested device not found",
  ],
])("without %s nothing is recorded, and it says why", async (_what, parts, error) => {
  phone(parts);
  await render(<Buttons dispatch={connected().dispatch} autoStart />);
  await status().toHaveTextContent(error);
  await press("Start");
  // There is no recorder after a failure, so neither `autoStart` nor the button gets as far as
  // keeping the phone awake.
  expect(called()).toEqual([]);
});
