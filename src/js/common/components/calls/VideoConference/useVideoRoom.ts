import { type RefObject, useEffect, useRef, useState } from "react";
import { browserBoxes } from "../../../../platform/browserBoxes";
import type { RoomEvents } from "../../../../platform/video";
import { MEDIA_DEVICE_ERROR, RoomVisit } from "../RoomVisit";

/**
 * "offline": camera and microphone are asked for. "waiting": nobody else can be seen. "error": there are none, or the
 * room can't be joined. "lost": it has gone, but can be joined once more.
 */
export type RoomStatus = "offline" | "connecting" | "waiting" | "connected" | "remote-muted" | "error" | "lost";

/** How long the news that a call is over may come after the end of its room. */
const NEWS_DELAY = 5000;

type Places = { own: RefObject<HTMLElement | null>; others: RefObject<HTMLElement | null> };

/** In the room as long as the screen is. Whatever happens, camera and microphone are off afterwards. */
export function useVideoRoom(offeredToken: string | undefined, { own, others }: Places, muted: boolean): RoomStatus {
  const [status, setStatus] = useState<RoomStatus>("offline");
  const current = useRef<RoomVisit>(undefined);
  const isMuted = useRef(muted);
  // The server may sign another one with each answer: whoever is in the room stays there.
  const [token, setToken] = useState(offeredToken);
  if (!token && offeredToken) setToken(offeredToken);

  useEffect(() => {
    if (!token) return;
    const visit = new RoomVisit();
    current.current = visit;
    let isShown = true;
    const show = (next: RoomStatus): void => {
      if (isShown) setStatus(next);
    };
    let hasTurnedOff = false;
    const events: RoomEvents = {
      /** Nobody is filmed for others before there is somebody to see it. */
      onArrived() {
        visit.tellOfFirstMeeting();
        visit.publish();
      },
      onTrack(track) {
        others.current?.append(track.attach());
        // Whoever comes back muted would be a black picture without a word.
        show(track.isEnabled ? "connected" : "remote-muted");
      },
      onTrackEnded() {
        if (!others.current?.hasChildNodes()) show("waiting");
      },
      onTurned(_kind, isEnabled) {
        // Only the first time: later the picture itself tells it. Whoever is there again is always seen.
        if (isEnabled || !hasTurnedOff) show(isEnabled ? "connected" : "remote-muted");
        hasTurnedOff ||= !isEnabled;
      },
      onEnded() {
        visit.end();
        setTimeout(() => show("lost"), NEWS_DELAY);
      },
    };

    async function startVideoCall(token: string): Promise<void> {
      try {
        const tracks = await visit.open({ audio: true, video: true });
        if (visit.isOver) return;
        if (isMuted.current) for (const track of tracks) track.disable();
        const camera = tracks.find(({ kind }) => kind === "video");
        if (camera) own.current?.append(camera.attach());
      } catch (error) {
        console.error("local track error", error);
        show("error");
        if (isShown) browserBoxes().alert(MEDIA_DEVICE_ERROR);
        return;
      }
      show("connecting");
      try {
        await visit.join(token, events);
        show("waiting");
      } catch (error) {
        console.error("connect to video room error", error);
        visit.end();
        show("error");
      }
    }
    startVideoCall(token);
    return () => {
      isShown = false;
      visit.end();
    };
  }, [token, own, others]);

  useEffect(() => {
    isMuted.current = muted;
    for (const track of current.current?.tracks() ?? []) {
      if (muted) track.disable();
      else track.enable();
    }
  }, [muted]);
  return status;
}
