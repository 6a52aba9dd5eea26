import type { LocalTrack } from "./LocalTrack";
import { MediaTrack } from "./MediaTrack";
import type { RoomEvents } from "./video";

type Signal = {
  description?: RTCSessionDescriptionInit | null;
  candidate?: RTCIceCandidateInit | null;
  /** Of this kind something comes from now on, perhaps turned off for the time being, or nothing any more. */
  sent?: { kind: string; isSent: boolean; isEnabled: boolean };
  /** A picture or sound was turned on or off. */
  turned?: { kind: string; isEnabled: boolean };
};

/**
 * The line to one other browser in the room, with a place for a sound and one for a picture in each direction. It is
 * agreed on once, by an offer of the newcomer: after two offers at once Chromium may never find the way.
 */
export class VideoPeer {
  readonly #connection = new RTCPeerConnection();
  readonly #published = new Map<LocalTrack, () => void>();
  readonly #received = new Map<string, MediaTrack>();
  #agree = (): void => {};
  readonly #agreed = new Promise<void>((resolve) => {
    this.#agree = resolve;
  });
  /** Signals count in the order in which they came. */
  #handled: Promise<void> = Promise.resolve();

  constructor(
    isNewcomer: boolean,
    private readonly send: (signal: Signal) => void,
    private readonly events: RoomEvents,
  ) {
    this.#connection.onicecandidate = ({ candidate }) => send({ candidate });
    if (!isNewcomer) return;
    for (const kind of ["audio", "video"]) this.#connection.addTransceiver(kind);
    this.#describe().catch(report);
  }

  publish(track: LocalTrack): void {
    if (this.#published.has(track)) return;
    this.#published.set(
      track,
      track.whenTurned((isEnabled) => this.send({ turned: { kind: track.kind, isEnabled } })),
    );
    this.#fill(track.kind, track.media);
  }

  unpublish(track: LocalTrack): void {
    if (!this.#published.has(track)) return;
    this.#forget(track);
    this.#fill(track.kind, null);
  }

  receive(signal: Signal): void {
    this.#handled = this.#handled.then(() => this.#take(signal)).catch(report);
  }

  close(): void {
    for (const track of this.#published.keys()) this.#forget(track);
    this.#connection.close();
    for (const kind of this.#received.keys()) this.#hide(kind);
  }

  #forget(track: LocalTrack): void {
    this.#published.get(track)?.();
    this.#published.delete(track);
  }

  #place(kind: string): RTCRtpTransceiver | undefined {
    return this.#connection.getTransceivers().find(({ receiver }) => receiver.track.kind === kind);
  }

  #fill(kind: string, media: MediaStreamTrack | null): void {
    const fill = async (): Promise<void> => {
      await this.#place(kind)?.sender.replaceTrack(media);
      this.send({ sent: { kind, isSent: media !== null, isEnabled: media?.enabled ?? false } });
    };
    this.#agreed.then(fill).catch(report);
  }

  async #describe(): Promise<void> {
    await this.#connection.setLocalDescription();
    this.send({ description: this.#connection.localDescription });
    this.#agree();
  }

  async #take({ description, candidate, sent, turned }: Signal): Promise<void> {
    if (this.#connection.signalingState === "closed") return;
    if (description) await this.#takeDescription(description);
    if (candidate) await this.#connection.addIceCandidate(candidate);
    if (sent?.isSent) this.#show(sent.kind, sent.isEnabled);
    else if (sent) this.#hide(sent.kind);
    if (turned) this.#turn(turned.kind, turned.isEnabled);
  }

  async #takeDescription(description: RTCSessionDescriptionInit): Promise<void> {
    await this.#connection.setRemoteDescription(description);
    if (description.type !== "offer") return;
    for (const place of this.#connection.getTransceivers()) place.direction = "sendrecv";
    await this.#describe();
  }

  #show(kind: string, isEnabled: boolean): void {
    const place = this.#place(kind);
    if (!place) return;
    const track = new MediaTrack(place.receiver.track);
    track.media.enabled = isEnabled;
    this.#received.set(kind, track);
    this.events.onTrack(track);
  }

  #turn(kind: string, isEnabled: boolean): void {
    const track = this.#received.get(kind);
    // What is turned before it is there arrives turned.
    if (!track) return;
    track.media.enabled = isEnabled;
    this.events.onTurned(kind, isEnabled);
  }

  #hide(kind: string): void {
    const track = this.#received.get(kind);
    if (!track) return;
    this.#received.delete(kind);
    track.detach();
    this.events.onTrackEnded();
  }
}

function report(error: unknown): void {
  console.error("The line to somebody in the video room", error);
}
