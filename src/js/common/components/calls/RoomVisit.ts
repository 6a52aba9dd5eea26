import type { LocalTrack } from "../../../platform/LocalTrack";
import { type RoomEvents, type VideoRoom, video } from "../../../platform/video";
import { SERVER_ADDRESS } from "../../utils/server/settings";
import { tellOfMeeting } from "../../utils/session/otherTabs";

export const MEDIA_DEVICE_ERROR =
  "Sorry, the video call cannot proceed without a functioning webcam and microphone. Please check if they are installed properly.";

export const WENT_ON = "You went on in another tab or on another device.";

/**
 * The user's camera, microphone and place in a video room. Once the visit is over all of it is given back, also what
 * is handed over only then.
 */
export class RoomVisit {
  readonly #tracks = new Set<LocalTrack>();
  #room: VideoRoom | undefined;
  #isOver = false;
  #hasMet = false;

  get isOver(): boolean {
    return this.#isOver;
  }

  get hasJoined(): boolean {
    return this.#room !== undefined;
  }

  tracks(kind?: string): LocalTrack[] {
    return [...this.#tracks].filter((track) => !kind || track.kind === kind);
  }

  /** Nobody in the room gets anything before it is published. */
  async open(constraints: MediaStreamConstraints): Promise<LocalTrack[]> {
    const tracks = await video().createLocalTracks(constraints);
    for (const track of tracks) this.#tracks.add(track);
    if (this.#isOver) this.release(tracks);
    return tracks;
  }

  /** Without a camera that opens there is the sound alone. */
  async openForTalk(camera: MediaTrackConstraints = {}): Promise<LocalTrack[]> {
    try {
      return await this.open({ audio: true, video: camera });
    } catch (error) {
      if (this.#isOver) throw error;
      console.error("Camera and microphone can't be opened together", error);
      return this.open({ audio: true });
    }
  }

  async join(token: string, events: RoomEvents): Promise<void> {
    const room = await video().connect({ token, tracks: [], serverAddress: SERVER_ADDRESS }, events);
    if (this.#isOver) room.leave();
    else this.#room = room;
  }

  /** Whoever comes back parts nobody: the user may wait for somebody else in another tab by now. */
  tellOfFirstMeeting(): void {
    if (!this.#hasMet) tellOfMeeting();
    this.#hasMet = true;
  }

  publish(): void {
    for (const track of this.#tracks) this.#room?.publish(track);
  }

  release(tracks: LocalTrack[]): void {
    for (const track of tracks) {
      this.#room?.unpublish(track);
      track.stop();
      track.detach();
      this.#tracks.delete(track);
    }
  }

  end(): void {
    this.#isOver = true;
    this.#room?.leave();
    this.#room = undefined;
    this.release(this.tracks());
  }
}
