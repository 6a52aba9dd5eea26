/*
 * Fills the room while the call isn't connected: an icon, a sentence chosen by status and by the
 * viewer's side, and a button to join again. The button appears just for the two statuses that
 * isOut accepts; in the others the text stands alone.
 */
import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import { MaterialIcon } from "../../controls/MaterialIcon";
import type { RoomStatus } from "./useVideoRoom";
import classes from "./VideoConference.module.css";

type VideoPlaceholderProps = { status: RoomStatus; requester: boolean; isTaken: boolean; onRejoin: () => void };

/** As long as there is nobody to be seen. */
export function VideoPlaceholder(props: VideoPlaceholderProps): ReactElement {
  return (
    <div role="status" className={classes.placeholder}>
      <MaterialIcon name="videocam" className={classes.picture} />
      <p>{textOf(props)}</p>
      {isOut(props.status) && (
        <Button type="primary" size="large" onClick={props.onRejoin}>
          Connect again
        </Button>
      )}
    </div>
  );
}

/** Nobody comes or goes before the room is joined anew. */
export function isOut(status: RoomStatus): boolean {
  return status === "error" || status === "lost";
}

function textOf({ status, requester, isTaken }: VideoPlaceholderProps): ReactNode {
  if (status === "lost") return "The connection to the call was lost.";
  if (status === "error") {
    return (
      <>
        There was a problem connecting to the video conference.
        <br />
        Please consult with the Vornalix user guide on network and device requirements.
      </>
    );
  }
  // Names the other side, not the viewer's: with requester true it reads "The specialist has
  // temporarily left the conference."
  if (status === "remote-muted") {
    return `The ${requester ? "specialist" : "referrer"} has temporarily left the conference.`;
  }
  // What is left, such as "offline", "connecting" and "waiting", shares one text for each side.
  // isTaken matters to the requester alone, as a referrer is already known to the specialist.
  if (!requester) return "Please wait while we connect you to the referrer...";
  return isTaken
    ? "Please wait while we are waiting for the specialist to connect..."
    : "Please wait while we connect you to an available specialist...";
}
