import { MediaTrack } from "./MediaTrack";

/** This device's own camera or microphone. It runs until it is stopped, whoever shows it. */
export class LocalTrack extends MediaTrack {
  readonly #listeners = new Set<(isEnabled: boolean) => void>();

  enable(): void {
    this.#turn(true);
  }

  /** The others see nothing, or hear nothing, until it is enabled again. */
  disable(): void {
    this.#turn(false);
  }

  #turn(isEnabled: boolean): void {
    if (this.media.enabled === isEnabled) return;
    // First: the provider sends a copy, and turns it only when it finds the original as it was.
    for (const listener of this.#listeners) listener(isEnabled);
    this.media.enabled = isEnabled;
  }

  /** Returns how to stop listening. */
  whenTurned(listener: (isEnabled: boolean) => void): () => void {
    this.#listeners.add(listener);
    return () => this.#listeners.delete(listener);
  }

  stop(): void {
    this.media.stop();
  }
}

/** Asks the user for them. With a device in the constraints it is that one. */
export async function createLocalTracks(constraints: MediaStreamConstraints): Promise<LocalTrack[]> {
  const stream = await navigator.mediaDevices.getUserMedia(constraints);
  return stream.getTracks().map((media) => new LocalTrack(media));
}

export async function listCameras(): Promise<MediaDeviceInfo[]> {
  const devices = await navigator.mediaDevices.enumerateDevices();
  return devices.filter(({ kind }) => kind === "videoinput");
}
