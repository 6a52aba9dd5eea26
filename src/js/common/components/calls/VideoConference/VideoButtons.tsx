/*
 * Chooses the buttons below a video call from the call, its status and the user's role. A
 * requester who is still alone can cancel or invite specialists; otherwise the call can be
 * finished. Muting is offered once somebody has been met. Cancel, Invite and Finish also need
 * their handler, so a caller leaves one out by not passing it.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { MaterialIcon } from "../../controls/MaterialIcon";
import type { VideoConferenceProps } from ".";
import { InviteButton } from "./InviteButton";
import type { RoomStatus } from "./useVideoRoom";
import classes from "./VideoConference.module.css";
import { isOut } from "./VideoPlaceholder";

type VideoButtonsProps = VideoConferenceProps & { status: RoomStatus; muted: boolean; onToggleMute: () => void };

/** There is always a way out, also of a room that could not be joined. */
export function VideoButtons(props: VideoButtonsProps): ReactElement {
  const { call, requester, status, muted, onToggleMute, onFinish, onInvite, onCancel } = props;
  const hasMet = status === "connected" || status === "remote-muted";
  // With `specialistId` null and status "waiting", a requester gets Cancel and Invite. As soon as
  // a specialist is set or the status is "connected", Finish takes their place.
  const isAlone = requester && call.specialistId === null && !hasMet;
  // A missing `nextInviteTime` counts as 0, long past, so inviting is possible at once.
  return (
    <div className={classes.buttons}>
      {isAlone && onCancel && (
        <Button title="Cancel the call" icon={<MaterialIcon name="close" />} onClick={onCancel}>
          Cancel
        </Button>
      )}
      {isAlone && onInvite && !isOut(status) && (
        <InviteButton nextInviteTime={call.nextInviteTime ?? 0} onInvite={onInvite} />
      )}
      {!isAlone && onFinish && (
        <Button icon={<MaterialIcon name="check" />} onClick={onFinish}>
          Finish
        </Button>
      )}
      {hasMet && (
        <Button
          danger={muted}
          type={muted ? "primary" : "default"}
          aria-pressed={muted}
          icon={<MaterialIcon name={muted ? "volume_off" : "volume_up"} />}
          onClick={onToggleMute}
        >
          {muted ? "Muted" : "Mute"}
        </Button>
      )}
    </div>
  );
}
