import { type RefObject, useEffect, useRef, useState } from "react";
import type { Id } from "../../../records/people/UserRecord";
import { watchMeetings } from "../../../utils/session/otherTabs";
import { turnedOffIn } from "../../../utils/session/pressedCall";
import { useIsCovered } from "../../../utils/session/useIsCovered";
import { ConsultationCall, type ConsultationState, startOfCall } from "./ConsultationCall";

type ConsultationOptions = {
  id: Id | undefined;
  /** Without one, before the consultation and after it, camera and microphone are off. */
  token: string | undefined;
  startsWithCamera?: boolean;
  /** For clinicians, once they have let the patient in: they leave when they meet somebody in another tab. */
  isLetIn?: boolean;
  /** Where the own picture appears. Both are to be there as long as the screen is, hidden or not. */
  own: RefObject<HTMLElement | null>;
  /** Where the others are seen and heard. */
  others: RefObject<HTMLElement | null>;
};

export type ConsultationRoom = ConsultationState & {
  onToggleAudio: () => void;
  onToggleVideo: () => void;
  /** To "user", "environment", or the id of one of the `devices`. */
  onSwitchCamera: (target: string) => void;
  /** After "lost" or "replaced", or once there is a camera after "error". */
  onRejoin: () => void;
};

/** A clinician's or patient's place in the room of their consultation. Another consultation needs another key. */
export function useConsultationRoom(options: ConsultationOptions): ConsultationRoom {
  const { startsWithCamera = false, isLetIn = false, own, others } = options;
  const room = `consultation ${options.id}`;
  const [state, setState] = useState(() => startOfCall(startsWithCamera, turnedOffIn(room)));
  const [attempt, setAttempt] = useState(0);
  const call = useRef<ConsultationCall>(undefined);
  const isLocked = useIsCovered();
  // Who went on in another place is not to be called back from there by the password here.
  const [isElsewhere, setIsElsewhere] = useState(false);
  if (state.status === "replaced" && !isElsewhere) setIsElsewhere(true);
  const offeredToken = isLocked || isElsewhere ? undefined : options.token;
  // The server may sign another one with each answer: whoever is in the room stays there.
  const [token, setToken] = useState(offeredToken);
  if (Boolean(token) !== Boolean(offeredToken)) setToken(offeredToken);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt joins anew
  useEffect(() => {
    if (!token) return;
    const places = { own: () => own.current, others: () => others.current };
    const pressed = call.current?.pressed ?? turnedOffIn(room);
    const current = new ConsultationCall({ room, startsWithCamera, ...places }, setState, pressed);
    call.current = current;
    current.join(token);
    return () => {
      current.close();
      setState(startOfCall(startsWithCamera, current.pressed));
    };
  }, [token, room, startsWithCamera, own, others, attempt]);

  useEffect(() => (isLetIn ? watchMeetings(() => setIsElsewhere(true)) : undefined), [isLetIn]);

  function onRejoin(): void {
    setIsElsewhere(false);
    setToken(offeredToken);
    setAttempt(attempt + 1);
  }
  return {
    ...state,
    ...(isElsewhere && { status: "replaced" }),
    onToggleAudio: () => call.current?.toggleAudio(),
    onToggleVideo: () => call.current?.toggleVideo(),
    onSwitchCamera: (target) => call.current?.switchCamera(target),
    onRejoin,
  };
}
