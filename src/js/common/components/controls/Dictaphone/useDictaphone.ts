/*
 * Opens the microphone when its owner mounts, records between `start` and `stop`, and closes it on
 * unmount. Each piece of sound becomes a WAV file of its own and is dispatched for transcription,
 * while start and stop are announced as messages without a transcript. Failures before recording
 * end up in `error`; those during it stop the recording and go to `onBreakOff`. The refs hold the
 * true state, which late callbacks of the device also consult.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { microphone, type Recorder, SAMPLE_RATE } from "../../../../platform/microphone";
import { UserActions } from "../../../actions/UserActions";
import type { Dispatch } from "../../../utils/store/buildActions";
import { WavAudioEncoder } from "../../../utils/typing/WavAudioEncoder";

const NOT_PERMITTED = "Permission to use the microphone must be granted.";
const BROKEN_OFF = "The microphone has stopped. Press it again to keep dictating.";
const DISCONNECTED =
  "The connection to Vornalix is interrupted, so that nothing of what you say would be written. Please dictate again once it is back.";

export type DictaphoneProps = {
  dispatch: Dispatch;
  /** Records as soon as the microphone is open. */
  autoStart?: boolean;
  /** What was said would be lost from here on: the microphone has gone, or nothing reaches the server. */
  onBreakOff?: (reason: string) => void;
};

type Dictaphone = {
  /** Why nothing can be recorded. */
  error: string | null;
  recording: boolean;
  start: () => void;
  stop: () => void;
};

/** A recorder for as long as its owner is there. What it hears becomes text in the page's fields. */
export function useDictaphone({ dispatch, autoStart = false, onBreakOff }: DictaphoneProps): Dictaphone {
  const { TranscribedSpeech, TranscribeSpeech } = UserActions.Actions;
  const [error, setError] = useState<string | null>(null);
  const [recording, setRecording] = useState(false);
  const recorder = useRef<Recorder>(null);
  // The same as `recording`, but readable at once: callbacks given to the device keep the state of
  // the render they were made in.
  const isRecording = useRef(false);

  function start(): void {
    if (isRecording.current || !recorder.current) return;
    mark(true);
    // Announced before the recorder runs, so that no sound is dispatched ahead of the start
    // message.
    dispatch(TranscribedSpeech({ transcript: null, partial: true, start: true }));
    recorder.current.start();
  }

  function stop(): void {
    if (!isRecording.current) return;
    // Marked first, so that a failure reported while the recorder stops finds nothing left to
    // break off.
    mark(false);
    recorder.current?.stop();
    dispatch(TranscribedSpeech({ transcript: null, partial: true, stop: true }));
  }

  function breakOff(reason = BROKEN_OFF): void {
    // Several pieces may be under way when the connection goes, and each answers false. The first
    // one stops the recording and reports; the others end here.
    if (!isRecording.current) return;
    stop();
    onBreakOff?.(reason);
  }

  function mark(isOn: boolean): void {
    isRecording.current = isOn;
    setRecording(isOn);
    microphone().keepAwake?.(isOn);
  }

  async function send(samples: Float32Array): Promise<void> {
    // A new encoder for each piece gives it its own header, so it can be read without those before
    // it.
    const encoder = new WavAudioEncoder(SAMPLE_RATE, 1);
    encoder.encode([samples]);
    // Only an explicit false ends the recording; after any other answer it goes on.
    if ((await dispatch(TranscribeSpeech(encoder.finish()))) === false) breakOff(DISCONNECTED);
  }

  const prepare = useEffectEvent(async (isWanted: () => boolean): Promise<void> => {
    try {
      const opened = await openMicrophone(send, breakOff);
      // The owner may have gone while permission was asked or the device opened. Its cleanup found
      // no recorder then, so the late one has to be closed here.
      if (!isWanted()) return opened.close();
      recorder.current = opened;
      if (autoStart) start();
    } catch (reason) {
      setError(reason instanceof Error ? reason.message : String(reason));
    }
  });

  const release = useEffectEvent((): void => {
    // Stops before the ref is cleared, since `stop` needs the recorder and also announces the end.
    stop();
    recorder.current?.close();
    recorder.current = null;
  });

  useEffect(() => {
    let isThere = true;
    void prepare(() => isThere);
    return () => {
      // Set before the release, so that an opening still pending closes its recorder instead of
      // keeping it.
      isThere = false;
      release();
    };
  }, []);

  return { error, recording, start, stop };
}

async function openMicrophone(
  onSound: (samples: Float32Array) => void,
  onFailure: (reason?: string) => void,
): Promise<Recorder> {
  const device = microphone();
  if (device.askPermission && !(await device.askPermission())) throw new Error(NOT_PERMITTED);
  return device.open({ onSound, onFailure });
}
