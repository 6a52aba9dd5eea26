/*
 * Joins a room of the video provider and translates between its events and the application's.
 * Remote tracks come in through show and hide; local ones go out as the provider's own track
 * objects, each kept with the function that takes it back.
 */
import type { RemoteTrack, TwilioError } from "twilio-video";
import type { LocalTrack } from "./LocalTrack";
import type { JoinRoom } from "./video";

/** "Participant disconnected because of duplicate identity" */
const REPLACED = 53205;

export const joinProviderRoom: JoinRoom = async (token, events) => {
  const { connect, LocalAudioTrack, LocalVideoTrack } = await import("twilio-video");
  const room = await connect(token, { tracks: [] });
  const published = new Map<LocalTrack, () => void>();

  function show(track: RemoteTrack): void {
    // Data tracks have nothing to attach, so they are neither shown nor counted as ended.
    if (track.kind !== "data")
      events.onTrack({ kind: track.kind, isEnabled: track.isEnabled, attach: () => track.attach() });
  }
  function hide(track: RemoteTrack): void {
    if (track.kind === "data") return;
    for (const element of track.detach()) element.remove();
    events.onTrackEnded();
  }
  // Taken before the listeners are registered, with no await between, so that a track is not
  // reported both from this list and by its event. Publications without a track yet are left out
  // below; they follow as "trackSubscribed".
  const present = [...room.participants.values()];
  const shown = present.flatMap(({ tracks }) => [...tracks.values()].flatMap(({ track }) => track ?? []));
  // Whoever joins has the room first.
  setTimeout(() => {
    for (const _ of present) events.onArrived();
    for (const track of shown) show(track);
  });
  room.on("participantConnected", () => events.onArrived());
  room.on("trackSubscribed", show);
  room.on("trackUnsubscribed", hide);
  room.on("trackEnabled", ({ kind }) => events.onTurned(kind, true));
  room.on("trackDisabled", ({ kind }) => events.onTurned(kind, false));
  room.on("disconnected", (_room, error?: TwilioError) =>
    events.onEnded(error?.code === REPLACED ? "replaced" : undefined),
  );

  return {
    publish(track) {
      // Publishing twice would send a second copy and lose the function that takes back the first.
      if (published.has(track)) return;
      const Track = track.kind === "video" ? LocalVideoTrack : LocalAudioTrack;
      const sent = new Track(track.media);
      // The provider's object does not notice when the application's track is turned; without this
      // the others would not be told.
      const stopListening = track.whenTurned((isEnabled) => void sent.enable(isEnabled));
      published.set(track, () => {
        stopListening();
        room.localParticipant.unpublishTrack(sent);
      });
      room.localParticipant
        .publishTrack(sent)
        .catch((error) => console.error("The others don't get a picture or sound", error));
    },
    unpublish(track) {
      // Does nothing for a track that was not published.
      published.get(track)?.();
      published.delete(track);
    },
    leave: () => void room.disconnect(),
  };
};
