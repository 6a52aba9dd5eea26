import { facility } from "./facility";
import { createLocalTracks, type LocalTrack, listCameras } from "./LocalTrack";
import { joinLocalRoom } from "./localVideoRoom";
import type { MediaTrack } from "./MediaTrack";
import { joinProviderRoom } from "./providerVideoRoom";

export type RemoteTrack = Pick<MediaTrack, "kind" | "isEnabled" | "attach">;

export type RoomEvents = {
  /** Somebody else is in the room; told also of those who were there before. */
  onArrived(): void;
  /** Somebody else's picture or sound can be shown. */
  onTrack(track: RemoteTrack): void;
  /** One has ended, perhaps because its owner has left. Its elements have gone. */
  onTrackEnded(): void;
  /** Somebody else has turned their picture or sound on or off. */
  onTurned(kind: string, isEnabled: boolean): void;
  /** The room has gone, for whatever reason. "replaced": the same person has joined it in another place. */
  onEnded(reason?: "replaced"): void;
};

export type VideoRoom = {
  /** Twice does nothing. */
  publish(track: LocalTrack): void;
  unpublish(track: LocalTrack): void;
  leave(): void;
};

export type JoinRoom = (token: string, events: RoomEvents) => Promise<VideoRoom>;

type RoomOptions = {
  /** It alone opens the room. */
  token: string;
  /** They go out at once. */
  tracks: LocalTrack[];
  serverAddress: string;
};

/** Video calls. */
export type Video = {
  createLocalTracks(constraints: MediaStreamConstraints): Promise<LocalTrack[]>;
  /** They have names once the user has allowed one of them. */
  listCameras(): Promise<MediaDeviceInfo[]>;
  /** The events begin once the room has been handed over. */
  connect(options: RoomOptions, events: RoomEvents): Promise<VideoRoom>;
};

export const video = facility("video", {
  createLocalTracks,
  listCameras,
  async connect({ token, tracks, serverAddress }, events) {
    // Only the local back-end's tokens begin so.
    const join = token.startsWith("local:") ? joinLocalRoom(serverAddress) : joinProviderRoom;
    const room = await join(token, events);
    for (const track of tracks) room.publish(track);
    return room;
  },
});
