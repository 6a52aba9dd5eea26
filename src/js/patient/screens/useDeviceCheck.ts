import { type RefObject, useEffect, useState } from "react";
import { RoomVisit } from "../../common/components/calls/RoomVisit";
import { watchSpeaking } from "../../common/components/calls/VideoConsultation/watchSpeaking";

type DeviceCheck = {
  /** "unseen": there is only the microphone. */
  status: "asking" | "ready" | "unseen" | "failed";
  /** The microphone has picked something up. */
  isHeard: boolean;
  onRetry: () => void;
};

/** Shows the patient their own picture and listens to them; nothing of it leaves the device. */
export function useDeviceCheck(own: RefObject<HTMLElement | null>): DeviceCheck {
  const [status, setStatus] = useState<DeviceCheck["status"]>("asking");
  const [isHeard, setHeard] = useState(false);
  const [attempt, setAttempt] = useState(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt asks anew
  useEffect(() => {
    const visit = new RoomVisit();
    let stopListening = (): void => {};
    async function check(): Promise<void> {
      try {
        await visit.openForTalk();
        if (visit.isOver) return;
        const cameras = visit.tracks("video");
        for (const camera of cameras) own.current?.append(camera.attach());
        setStatus(cameras.length > 0 ? "ready" : "unseen");
        const sound = new MediaStream(visit.tracks("audio").map(({ media }) => media));
        stopListening = watchSpeaking(sound, (isSpeaking) => isSpeaking && setHeard(true));
      } catch (error) {
        console.error("Camera and microphone can't be tried out", error);
        // Without a level they can still talk.
        if (!visit.isOver && visit.tracks().length === 0) setStatus("failed");
      }
    }
    check();
    return () => {
      stopListening();
      visit.end();
    };
  }, [own, attempt]);

  function onRetry(): void {
    setStatus("asking");
    setAttempt(attempt + 1);
  }
  return { status, isHeard, onRetry };
}
