import { type RefObject, useEffect, useRef, useState } from "react";
import type { LocalTrack } from "../../../platform/LocalTrack";
import { type RoomEvents, type VideoRoom, video } from "../../../platform/video";
import { SERVER_ADDRESS } from "../../utils/settings";

/** "offline": camera and microphone are asked for. "waiting": nobody else can be seen. */
export type RoomStatus = "offline" | "connecting" | "waiting" | "connected" | "remote-muted" | "error";

const MEDIA_DEVICE_ERROR =
  "Sorry, the video call cannot proceed without a functioning webcam and microphone. Please check if they are installed properly.";

/** How long the news that a call is over may come after the end of its room. */
const NEWS_DELAY = 5000;

type Places = { own: RefObject<HTMLElement | null>; others: RefObject<HTMLElement | null> };

type Room = { status: RoomStatus; muted: boolean; onToggleMute: () => void };

/** In the room as long as the screen is. Whatever happens, camera and microphone are off afterwards. */
export function useVideoRoom(offeredToken: string | undefined, { own, others }: Places): Room {
  const [status, setStatus] = useState<RoomStatus>("offline");
  const [muted, setMuted] = useState(false);
  const tracks = useRef<LocalTrack[]>([]);
  // The server may sign another one with each answer: whoever is in the room stays there.
  const [token, setToken] = useState(offeredToken);
  if (!token && offeredToken) setToken(offeredToken);

  useEffect(() => {
    if (!token) return;
    let isShown = true;
    let room: VideoRoom | undefined;
    const show = (next: RoomStatus): void => {
      if (isShown) setStatus(next);
    };
    function stop(): void {
      for (const track of tracks.current.splice(0)) {
        track.stop();
        track.detach();
      }
    }
    const turned = new Set<boolean>();
    const events: RoomEvents = {
      /** Nobody is filmed for others before there is somebody to see it. */
      onArrived() {
        for (const track of tracks.current) room?.publish(track);
      },
      onTrack(track) {
        others.current?.append(track.attach());
        show("connected");
      },
      onTrackEnded() {
        if (!others.current?.hasChildNodes()) show("waiting");
      },
      onTurned(isEnabled) {
        // Only the first time: later the picture itself tells it.
        if (!turned.has(isEnabled)) show(isEnabled ? "connected" : "remote-muted");
        turned.add(isEnabled);
      },
      onEnded() {
        stop();
        setTimeout(() => show("error"), NEWS_DELAY);
      },
    };

    async function startVideoCall(token: string): Promise<void> {
      try {
        tracks.current = await video().createLocalTracks({ audio: true, video: true });
      } catch (error) {
        console.error("local track error", error);
        show("error");
        if (isShown) window.alert(MEDIA_DEVICE_ERROR);
        return;
      }
      if (!isShown) return stop();
      const camera = tracks.current.find(({ kind }) => kind === "video");
      if (camera) own.current?.append(camera.attach());
      show("connecting");
      try {
        const joined = await video().connect({ token, tracks: [], serverAddress: SERVER_ADDRESS }, events);
        if (!isShown) return joined.leave();
        room = joined;
        show("waiting");
      } catch (error) {
        console.error("connect to video room error", error);
        stop();
        show("error");
      }
    }
    startVideoCall(token);
    return () => {
      isShown = false;
      room?.leave();
      stop();
    };
  }, [token, own, others]);

  function onToggleMute(): void {
    for (const track of tracks.current) {
      if (muted) track.enable();
      else track.disable();
    }
    setMuted(!muted);
  }
  return { status, muted, onToggleMute };
}
