/*
 * Decides whether this tab may hold the video call of a case, and shows either a notice or the
 * room. OneCall learns the call's place from useCallPlace and keeps what must outlast a single
 * visit: the mute and the count of attempts. VideoConferenceContainer stands for one visit: it
 * hands the token to useVideoRoom, which fills its two picture boxes, and it is mounted anew to
 * join again.
 */
import { Button } from "antd";
import { type ReactElement, useRef, useState } from "react";
import type { CaseRecord } from "../../../records/cases/CaseRecord";
import { classNames } from "../../../utils/screen/styled";
import { noteTurnedOff, turnedOffIn } from "../../../utils/session/pressedCall";
import { useIsCovered } from "../../../utils/session/useIsCovered";
import { InOtherTab } from "../../frame/InOtherTab";
import { useActivity } from "../../InactivityMonitoringGrid/useActivity";
import { WENT_ON } from "../RoomVisit";
import { useCallPlace } from "./useCallPlace";
import { useVideoRoom } from "./useVideoRoom";
import { VideoButtons } from "./VideoButtons";
import classes from "./VideoConference.module.css";
import { VideoPlaceholder } from "./VideoPlaceholder";

export type VideoConferenceProps = {
  call: Pick<CaseRecord, "id" | "twilioVideoToken" | "nextInviteTime" | "specialistId">;
  /** The referrer's side, not the specialist's. */
  requester: boolean;
  /** In a room with a patient, who is not to be heard in this one. */
  isWithPatient?: boolean;
  /** Without a callback its button is left out. */
  onFinish?: () => unknown;
  onInvite?: () => unknown;
  onCancel?: () => unknown;
};

/** Where the referrer and the specialist of a case see and hear each other. */
export function VideoConference(props: VideoConferenceProps): ReactElement {
  // The key gives another call its own state: without it the mute, attempts and place of the
  // former call would stay, as their starting values are read at mounting only.
  return <OneCall key={props.call.id} {...props} />;
}

function OneCall(props: VideoConferenceProps): ReactElement {
  const { place, onGoOn } = useCallPlace(props.call.id);
  const [attempt, setAttempt] = useState(0);
  const room = `call ${props.call.id}`;
  const [muted, setMuted] = useState(() => Boolean(turnedOffIn(room).muted));
  const isLocked = useIsCovered();
  const isAway = isLocked || Boolean(props.isWithPatient);

  // Changes the state and the note kept under the room's name together, so that a later mount
  // starts with the same choice. The tracks follow through the muted prop, in useVideoRoom.
  function toggleMute(): void {
    setMuted(!muted);
    noteTurnedOff(room, { muted: !muted });
  }
  // Returning here takes the container off the page, and its cleanup ends the visit in this tab.
  if (place === "elsewhere") {
    return (
      <section aria-label="Video call">
        <InOtherTab text="You joined this video call in another tab." onGoOn={onGoOn} />
      </section>
    );
  }
  if (place === "nowhere" || place === "left") {
    // Cancel is offered to the requester alone, and only until a specialist has taken the case;
    // after that it is Finish.
    const isUnanswered = props.requester && props.call.specialistId === null;
    return (
      <section aria-label="Video call">
        <InOtherTab text={place === "left" ? WENT_ON : "This video call has begun."} onGoOn={onGoOn}>
          {isUnanswered && props.onCancel ? (
            <Button onClick={props.onCancel}>Cancel</Button>
          ) : (
            <Button onClick={props.onFinish}>Finish</Button>
          )}
        </InOtherTab>
      </section>
    );
  }
  // The key matters because useVideoRoom holds on to its first token, so withdrawing the token
  // would not end a visit. When the screen gets covered, "0 false" becomes "0 true" and the old
  // visit ends; uncovered, it is "0 false" again and a new one begins. While the place is
  // "unknown" the room is shown without being joined.
  return (
    <VideoConferenceContainer
      key={`${attempt} ${isAway}`}
      {...props}
      muted={muted}
      onToggleMute={toggleMute}
      isHere={place === "here" && !isAway}
      onRejoin={() => setAttempt(attempt + 1)}
    />
  );
}

type ContainerProps = VideoConferenceProps & {
  isHere: boolean;
  /** Stays so when the room is joined again. */
  muted: boolean;
  onToggleMute: () => void;
  onRejoin: () => void;
};

function VideoConferenceContainer({ isHere, muted, onToggleMute, onRejoin, ...props }: ContainerProps): ReactElement {
  const { call, requester } = props;
  const own = useRef<HTMLDivElement>(null);
  const others = useRef<HTMLDivElement>(null);
  // Without a token the hook opens neither camera nor room, and the status stays "offline".
  const token = isHere ? call.twilioVideoToken : undefined;
  const status = useVideoRoom(token, { own, others }, muted);
  const [isPointedAt, setIsPointedAt] = useState(false);
  const isConnected = status === "connected";
  useActivity(isConnected || status === "remote-muted");

  // Both picture boxes stay mounted whatever the status, since useVideoRoom appends elements to
  // them directly through the refs.
  return (
    <section
      aria-label="Video call"
      className={classNames(classes.room, isConnected && !isPointedAt && classes.watching)}
      onPointerEnter={() => setIsPointedAt(true)}
      // Where a button that was pressed gives way to the room, the pointer is inside without having entered.
      onPointerMove={() => setIsPointedAt(true)}
      onPointerLeave={() => setIsPointedAt(false)}
    >
      <div ref={others} className={classes.others} />
      {!isConnected && (
        <VideoPlaceholder
          status={status}
          requester={requester}
          isTaken={call.specialistId !== null}
          onRejoin={onRejoin}
        />
      )}
      <div ref={own} className={classNames(classes.own, muted && classes.muted)} />
      {isHere && <VideoButtons {...props} status={status} muted={muted} onToggleMute={onToggleMute} />}
    </section>
  );
}
