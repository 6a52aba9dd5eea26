import { facility } from "./facility";

export type Recording = {
  /** In seconds; infinite for a stream without an end. */
  length: number;
  position(): number;
  /** From the beginning when it has reached its end. */
  play(): void;
  pause(): void;
  seek(position: number): void;
};

export type RecordingPlayer = {
  /**
   * Fetches a recording until it can be played; the signal silences it and lets it go. `onStop` hears that it has
   * reached its end, or that the browser would not start it.
   */
  open(address: string, signal: AbortSignal, onStop: () => void): Promise<Recording>;
};

export const recordingPlayer = facility("recordingPlayer", {
  async open(address, signal, onStop) {
    const { Howl } = await import("howler");
    signal.throwIfAborted();

    let [isWanted, isStarting] = [false, false];
    let target: number | undefined;
    let id: number | undefined;

    /** While it starts, the library forgets a pause and lines up every position of a drag. */
    function settle(): void {
      if (isStarting) return;
      if (target !== undefined) sound.pause().seek(target);
      target = undefined;
      if (!isWanted) sound.pause();
      else if (!sound.playing()) {
        isStarting = true;
        id = sound.play(id);
      }
    }

    function started(): void {
      isStarting = false;
      settle();
    }

    function stopped(): void {
      [isWanted, isStarting] = [false, false];
      onStop();
    }

    const sound = new Howl({
      src: address,
      // An address need not end in the name of its format.
      format: "mp3",
      // Streams it, with the cookies that the browser has for the address.
      html5: true,
      onplay: started,
      onend: stopped,
      onplayerror: stopped,
    });
    signal.addEventListener("abort", () => sound.off().unload());
    await new Promise<void>((resolve, reject) => {
      sound.once("load", () => resolve()).once("loaderror", (_, error) => reject(error));
    });
    return {
      length: sound.duration(),
      position: () => target ?? sound.seek(),
      play() {
        isWanted = true;
        settle();
      },
      pause() {
        isWanted = false;
        settle();
      },
      seek(position) {
        target = position;
        settle();
      },
    };
  },
});
