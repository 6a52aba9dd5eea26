/*
 * Turns the state of the room into the sentences that the patient reads, in an element with the
 * role "status" so that changes are read out. After a lost connection Reconnecting rejoins without
 * a press; after "replaced" or "error" the patient has to press the button of Trouble. All three
 * end in room.onRejoin. The notice about the patient's own camera does not depend on the status,
 * so it can stand beside another message.
 */
import { Button } from "antd";
import { type ReactElement, type ReactNode, useEffect, useState, useSyncExternalStore } from "react";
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
  // The message gets the low class only while there is a picture to leave free. Connected with the
  // clinician's camera on and microphone off, for example, it is low and tells of the microphone
  // alone.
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
      {status === "replaced" && (
        <Trouble retryLabel="Continue here" onRetry={room.onRejoin}>
          This consultation was opened in another tab or on another device, and continues there. You can close this
          page.
        </Trouble>
      )}
      {status === "error" && (
        <Trouble retryLabel="Try again" onRetry={room.onRejoin}>
          {room.microphoneFailed
            ? "We cannot find a microphone, so your clinician would not hear you. Please connect one, or allow it for this page in the settings of your phone or browser."
            : "The call cannot start. Please check that you are connected to the internet, and that this page may use your camera and microphone."}
        </Trouble>
      )}
      {status === "connected" && !remoteAudioEnabled && <p>Your clinician’s microphone is off.</p>}
      {status === "connected" && !remoteVideoEnabled && <p>Your clinician’s camera is off.</p>}
      {room.cameraFailed && <p>Your camera could not be opened.</p>}
    </div>
  );
}

/**
 * Kept outside the component so that it is the same function at each render: useSyncExternalStore
 * would otherwise unsubscribe and subscribe again every time.
 */
function watchSight(onChange: () => void): () => void {
  document.addEventListener("visibilitychange", onChange);
  return () => document.removeEventListener("visibilitychange", onChange);
}

/**
 * Back into the room as soon as the server can be reached and somebody looks at the page: they may have gone on with
 * another device meanwhile.
 */
function Reconnecting({ news, onRejoin }: { news: unknown; onRejoin: () => void }): ReactElement {
  // useState keeps the value of the first render, so this is the news at the moment the connection
  // was lost. The component is mounted only while the status is "lost", so the next loss starts
  // from its own value.
  const [former] = useState(news);
  const isSeen = useSyncExternalStore(watchSight, () => !document.hidden);
  // Lost with news A, this stays false while A is still passed. If B arrives while the page is
  // hidden it is still false, and it becomes true when the page is shown.
  const isBack = news !== former && isSeen;
  // biome-ignore lint/correctness/useExhaustiveDependencies: joins once
  useEffect(() => {
    // Further news leaves isBack true and does not join again. Hiding the page makes it false, so
    // showing it again while still lost joins once more.
    if (isBack) onRejoin();
  }, [isBack]);
  return <p>The connection was lost. You are still in the consultation: please stay, we are connecting you again.</p>;
}

/**
 * The caller gives the explanation as children and the words for the button, as "Continue here"
 * and "Try again" lead to the same call.
 */
type TroubleProps = { retryLabel: string; onRetry: () => void; children: ReactNode };

function Trouble({ retryLabel, onRetry, children }: TroubleProps): ReactElement {
  return (
    <>
      <p>{children}</p>
      <Button type="primary" size="large" onClick={onRetry}>
        {retryLabel}
      </Button>
    </>
  );
}
