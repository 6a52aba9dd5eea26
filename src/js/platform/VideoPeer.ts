import type { LocalTrack } from "./LocalTrack";
import { MediaTrack } from "./MediaTrack";
import type { RoomEvents } from "./video";

type Signal = {
  description?: RTCSessionDescriptionInit | null;
  candidate?: RTCIceCandidateInit | null;
  /** A picture or sound was turned on or off. */
  isEnabled?: boolean;
};

/** The line to one other browser in the room. */
export class VideoPeer {
  readonly #connection = new RTCPeerConnection();
  readonly #sent = new Map<LocalTrack, () => void>();
  readonly #received = new Set<MediaTrack>();
  #isOffering = false;
  #isIgnoring = false;
  /** Signals count in the order in which they came. */
  #handled: Promise<void> = Promise.resolve();

  constructor(
    /** When both make an offer at once, the other one's counts. */
    private readonly isPolite: boolean,
    private readonly send: (signal: Signal) => void,
    private readonly events: RoomEvents,
  ) {
    this.#connection.onicecandidate = ({ candidate }) => send({ candidate });
    this.#connection.ontrack = ({ track, streams }) => this.#show(new MediaTrack(track), streams);
    this.#connection.onnegotiationneeded = () => this.#offer();
  }

  publish(track: LocalTrack): void {
    if (this.#sent.has(track)) return;
    const sender = this.#connection.addTrack(track.media, new MediaStream([track.media]));
    const stopListening = track.whenTurned((isEnabled) => this.send({ isEnabled }));
    this.#sent.set(track, () => {
      stopListening();
      if (this.#connection.signalingState !== "closed") this.#connection.removeTrack(sender);
    });
  }

  unpublish(track: LocalTrack): void {
    this.#sent.get(track)?.();
    this.#sent.delete(track);
  }

  receive(signal: Signal): void {
    this.#handled = this.#handled.then(() => this.#take(signal)).catch((error) => console.error("Video signal", error));
  }

  close(): void {
    for (const track of this.#sent.keys()) this.unpublish(track);
    this.#connection.close();
    for (const track of this.#received) this.#hide(track);
  }

  #show(track: MediaTrack, streams: readonly MediaStream[]): void {
    this.#received.add(track);
    // Each goes out in a stream of its own.
    for (const stream of streams) stream.onremovetrack = () => this.#hide(track);
    this.events.onTrack(track);
  }

  #hide(track: MediaTrack): void {
    if (!this.#received.delete(track)) return;
    track.detach();
    this.events.onTrackEnded();
  }

  async #offer(): Promise<void> {
    this.#isOffering = true;
    try {
      await this.#connection.setLocalDescription();
      this.send({ description: this.#connection.localDescription });
    } finally {
      this.#isOffering = false;
    }
  }

  async #take({ description, candidate, isEnabled }: Signal): Promise<void> {
    if (this.#connection.signalingState === "closed") return;
    if (isEnabled !== undefined) this.events.onTurned(isEnabled);
    if (description) await this.#takeDescription(description);
    if (candidate && !this.#isIgnoring) await this.#connection.addIceCandidate(candidate);
  }

  async #takeDescription(description: RTCSessionDescriptionInit): Promise<void> {
    const isOffer = description.type === "offer";
    const isCollision = isOffer && (this.#isOffering || this.#connection.signalingState !== "stable");
    this.#isIgnoring = isCollision && !this.isPolite;
    if (this.#isIgnoring) return;
    await this.#connection.setRemoteDescription(description);
    if (!isOffer) return;
    await this.#connection.setLocalDescription();
    this.send({ description: this.#connection.localDescription });
  }
}
