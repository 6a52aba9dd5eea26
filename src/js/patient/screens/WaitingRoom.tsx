/*
 * Keeps the patient informed while they wait, and lets them try their camera and microphone. The
 * device check puts the picture into an element of this screen and reports a status, from which
 * the hints, the problems and the list of checks follow. Independently of that,
 * useConsultationNews asks the server and moves the patient on once the consultation's status
 * changes, so a failed device check doesn't keep anybody from being let in.
 */
import { Button } from "antd";
import { type ReactElement, type ReactNode, useRef } from "react";
import { MaterialIcon } from "../../common/components/controls/MaterialIcon";
import { classNames } from "../../common/utils/screen/styled";
import { ConnectionNotice } from "./ConnectionNotice";
import { NotForEmergencies } from "./NotForEmergencies";
import { Page } from "./Page";
import { Problem } from "./Problem";
import type { ScreenProps } from "./ScreenProps";
import { useAwakeScreen } from "./useAwakeScreen";
import { useConsultationNews } from "./useConsultationNews";
import { useDeviceCheck } from "./useDeviceCheck";
import classes from "./WaitingRoom.module.css";

/** Until the clinician lets the patient in. */
export function WaitingRoom(props: ScreenProps): ReactElement {
  // The element is rendered in every status and merely hidden, because the check appends the
  // camera's picture before it sets "ready". If it were rendered only then, the ref would still be
  // null and the picture would be lost without an error.
  const own = useRef<HTMLDivElement>(null);
  // Trying again sets the status back to "asking", which takes the problem and its button away,
  // ends the former visit and opens the devices anew. What has been heard stays: isHeard isn't
  // reset.
  const { status, isHeard, onRetry } = useDeviceCheck(own);
  const isReached = useConsultationNews(props);
  useAwakeScreen();
  // The microphone's check also appears for "unseen", where sound is all there is; for "asking"
  // and "failed" the list is empty.
  const isSeen = status === "ready";
  return (
    <Page title="You are in the waiting room">
      <p>
        Your clinician will let you in: just keep this page open. If nobody has after 15 minutes, please ring the
        practice or hospital that invited you.
      </p>
      <NotForEmergencies />
      <ConnectionNotice isReached={isReached} />
      {status === "asking" && <p>If you are asked about your camera and microphone, please choose “Allow”.</p>}
      {status === "unseen" && (
        <DeviceProblem onRetry={onRetry}>
          We cannot open your camera. Your clinician will hear you, but not see you. To be seen, please allow the camera
          for this page in the settings of your phone or browser, and close other apps that may be using it.
        </DeviceProblem>
      )}
      {status === "failed" && (
        <DeviceProblem onRetry={onRetry}>
          We cannot open your camera and microphone. Please allow them for this page in the settings of your phone or
          browser, and close other apps that may be using them.
        </DeviceProblem>
      )}
      <div ref={own} className={classes.own} hidden={!isSeen} />
      <ul className={classes.checks} aria-live="polite">
        {isSeen && <Check isDone>Your camera works</Check>}
        {(isSeen || status === "unseen") && (
          <Check isDone={isHeard}>{isHeard ? "Your microphone works" : "Say something to try your microphone"}</Check>
        )}
      </ul>
    </Page>
  );
}

function DeviceProblem({ onRetry, children }: { onRetry: () => void; children: ReactNode }): ReactElement {
  return (
    <>
      <Problem>{children}</Problem>
      <Button type="primary" size="large" block onClick={onRetry}>
        Try again
      </Button>
    </>
  );
}

/**
 * The open state, with the microphone's icon, occurs for the microphone alone: the camera's check
 * is rendered only when it has succeeded.
 */
function Check({ isDone, children }: { isDone: boolean; children: ReactNode }): ReactElement {
  return (
    <li className={classNames(isDone && classes.done)}>
      <MaterialIcon name={isDone ? "check_circle" : "mic"} />
      {children}
    </li>
  );
}
