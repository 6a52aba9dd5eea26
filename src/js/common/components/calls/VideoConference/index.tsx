import { type ReactElement, useRef, useState } from "react";
import type { CaseRecord } from "../../../records/cases/CaseRecord";
import { classNames } from "../../../utils/screen/styled";
import { useActivity } from "../../InactivityMonitoringGrid/useActivity";
import { useVideoRoom } from "./useVideoRoom";
import { VideoButtons } from "./VideoButtons";
import classes from "./VideoConference.module.css";
import { VideoPlaceholder } from "./VideoPlaceholder";

export type VideoConferenceProps = {
  call: Pick<CaseRecord, "id" | "twilioVideoToken" | "nextInviteTime" | "specialistId">;
  /** The referrer's side, not the specialist's. */
  requester: boolean;
  /** Without a callback its button is left out. */
  onFinish?: () => unknown;
  onInvite?: () => unknown;
  onCancel?: () => unknown;
};

/** Where the referrer and the specialist of a case see and hear each other. */
export function VideoConference(props: VideoConferenceProps): ReactElement {
  return <VideoConferenceContainer key={props.call.id} {...props} />;
}

function VideoConferenceContainer(props: VideoConferenceProps): ReactElement {
  const { call, requester } = props;
  const own = useRef<HTMLDivElement>(null);
  const others = useRef<HTMLDivElement>(null);
  const { status, muted, onToggleMute } = useVideoRoom(call.twilioVideoToken, { own, others });
  const [isPointedAt, setIsPointedAt] = useState(false);
  const isConnected = status === "connected";
  useActivity(isConnected || status === "remote-muted");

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
      {!isConnected && <VideoPlaceholder status={status} requester={requester} isTaken={call.specialistId !== null} />}
      <div ref={own} className={classNames(classes.own, muted && classes.muted)} />
      <VideoButtons {...props} status={status} muted={muted} onToggleMute={onToggleMute} />
    </section>
  );
}
