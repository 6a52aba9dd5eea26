import { Button } from "antd";
import { type ReactElement, type ReactNode, useEffect, useState } from "react";
import type { ConsultationRoom } from "../../common/components/calls/VideoConsultation/useConsultationRoom";
import { classNames } from "../../common/utils/screen/styled";
import { NotForEmergencies } from "./NotForEmergencies";
import classes from "./VideoConsultation.module.css";

type CallMessageProps = {
  room: ConsultationRoom;
  /** Another one each time the server has answered. */
  news: unknown;
};

/** What the patient has to know in place of the clinician's picture, or below it. */
export function CallMessage({ room, news }: CallMessageProps): ReactElement {
  const { status, remoteAudioEnabled, remoteVideoEnabled } = room;
  const isSeen = status === "connected" && remoteVideoEnabled;
  return (
    <div role="status" className={classNames(classes.message, isSeen && classes.low)}>
      {status === "offline" && <p>If you are asked about your camera and microphone, please choose “Allow”.</p>}
      {status === "connecting" && <p>Connecting you with your clinician…</p>}
      {status === "waiting" && (
        <>
          <p>Your clinician will be with you in a moment. Please stay on this page.</p>
          <NotForEmergencies />
        </>
      )}
      {status === "lost" && <Reconnecting news={news} onRejoin={room.onRejoin} />}
      {status === "error" && (
        <Trouble onRetry={room.onRejoin}>
          The call cannot start. Please check that you are connected to the internet, and that this page may use your
          camera and microphone.
        </Trouble>
      )}
      {status === "connected" && !remoteAudioEnabled && <p>Your clinician’s microphone is off.</p>}
      {status === "connected" && !remoteVideoEnabled && <p>Your clinician’s camera is off.</p>}
      {room.cameraFailed && <p>Your camera could not be opened.</p>}
    </div>
  );
}

/** Back into the room as soon as the server can be reached. */
function Reconnecting({ news, onRejoin }: { news: unknown; onRejoin: () => void }): ReactElement {
  const [former] = useState(news);
  const isBack = news !== former;
  // biome-ignore lint/correctness/useExhaustiveDependencies: joins once
  useEffect(() => {
    if (isBack) onRejoin();
  }, [isBack]);
  return <p>The connection was lost. You are still in the consultation: please stay, we are connecting you again.</p>;
}

function Trouble({ onRetry, children }: { onRetry: () => void; children: ReactNode }): ReactElement {
  return (
    <>
      <p>{children}</p>
      <Button type="primary" size="large" onClick={onRetry}>
        Try again
      </Button>
    </>
  );
}
