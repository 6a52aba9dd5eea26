import { facility } from "./facility";
import { resample } from "./resample";
import soundListener from "./soundListener.worklet?worker&url";

/** Samples a second, of one channel. */
export const SAMPLE_RATE = 44_100;

/** The browser gives its sound in pieces of 3 ms; so many seconds of it are handed on at a time. */
const BLOCK_SECONDS = 0.25;

/** Even silence arrives, and at once. */
const PATIENCE = 3000;
const NO_SOUND =
  "No sound arrives from the microphone. Some browsers need loudspeakers or headphones to be connected, too.";

type SoundReceiver = {
  /** A block of samples, each between -1 and 1. */
  onSound(samples: Float32Array): void;
  /** The microphone has gone, or its recording has broken off; the reason is for its user. */
  onFailure(reason?: string): void;
};

/** An open microphone, which hears only between `start` and `stop`. */
export type Recorder = {
  start(): void;
  /** Hands over what was heard last before it returns. */
  stop(): void;
  /** Lets the microphone go. */
  close(): void;
};

export type Microphone = {
  isSupported(): boolean;
  /** A phone's. Browsers ask by themselves when the microphone is opened. */
  askPermission?(): Promise<boolean>;
  open(receiver: SoundReceiver): Promise<Recorder>;
  /** Whether the screen stays on, for phones that can do that. */
  keepAwake?(isKept: boolean): void;
};

export const microphone = facility("microphone", {
  isSupported() {
    const needed = { "media devices": navigator.mediaDevices?.getUserMedia, "audio worklets": window.AudioWorkletNode };
    const missing = Object.entries(needed).filter(([, piece]) => !piece);
    for (const [name] of missing) console.log(`This browser has no ${name}`);
    return missing.length === 0;
  },

  async open({ onSound, onFailure }) {
    const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
    const context = new AudioContext();
    let silence: ReturnType<typeof setTimeout> | undefined;

    function close(): void {
      clearTimeout(silence);
      for (const track of stream.getTracks()) track.stop();
      void context.close();
    }

    try {
      await context.audioWorklet.addModule(soundListener);
      const source = context.createMediaStreamSource(stream);
      const listener = new AudioWorkletNode(context, "soundListener", {
        numberOfOutputs: 0,
        channelCount: 1,
        channelCountMode: "explicit",
      });
      let heard: number[] = [];
      listener.port.onmessage = ({ data }: MessageEvent<Float32Array>) => {
        clearTimeout(silence);
        heard.push(...data);
        if (heard.length >= BLOCK_SECONDS * context.sampleRate) handOver();
      };
      // Not every browser can hear a microphone at another rate than its device's.
      const handOver = (): void => {
        const samples = heard.splice(0, BLOCK_SECONDS * context.sampleRate);
        onSound(resample(samples, Math.round((samples.length * SAMPLE_RATE) / context.sampleRate)));
      };
      for (const track of stream.getTracks()) track.addEventListener("ended", () => onFailure());

      return {
        start() {
          heard = [];
          source.connect(listener);
          // Browsers hold sound back until the page has been touched.
          void context.resume();
          silence = setTimeout(() => onFailure(NO_SOUND), PATIENCE);
        },
        stop() {
          clearTimeout(silence);
          source.disconnect();
          if (heard.length > 0) handOver();
        },
        close,
      };
    } catch (error) {
      close();
      throw error;
    }
  },
});
