/*
 * Draws the row of buttons below a consultation. What they show follows from the state of the
 * room: Mute and Camera call the room directly, while Files and Leave are left to the caller
 * through onOpenFiles and onLeave.
 */
import { Button, type ButtonProps } from "antd";
import type { ReactElement } from "react";
import type { ConsultationRoom } from "../../common/components/calls/VideoConsultation/useConsultationRoom";
import { MaterialIcon } from "../../common/components/controls/MaterialIcon";
import { classNames } from "../../common/utils/screen/styled";
import classes from "./CallButtons.module.css";

type CallButtonsProps = { room: ConsultationRoom; onOpenFiles: () => void; onLeave: () => void };

export function CallButtons({ room, onOpenFiles, onLeave }: CallButtonsProps): ReactElement {
  // Each label names what is on while its button is pressed: "Mute" is pressed when muted is true,
  // "Camera" when paused is false.
  const { status, muted, paused } = room;
  // In other states, such as "connecting" or "lost", Mute and Camera are disabled, but Files can
  // still be pressed.
  const isInRoom = status === "waiting" || status === "connected";
  return (
    <div className={classes.buttons}>
      <CallButton
        label="Mute"
        icon={muted ? "mic_off" : "mic"}
        isOff={muted}
        aria-pressed={muted}
        disabled={!isInRoom}
        onClick={room.onToggleAudio}
      />
      <CallButton
        label="Camera"
        icon={paused ? "videocam_off" : "videocam"}
        isOff={paused}
        aria-pressed={!paused}
        disabled={!isInRoom}
        onClick={room.onToggleVideo}
      />
      <CallButton label="Files" icon="folder" onClick={onOpenFiles} />
      {/* It would end the talk that goes on elsewhere. */}
      {status !== "replaced" && <CallButton label="Leave" icon="call_end" type="primary" danger onClick={onLeave} />}
    </div>
  );
}

/**
 * The icon is left out of antd's props because here it is the name of a MaterialIcon, not an
 * element.
 */
type CallButtonProps = Omit<ButtonProps, "icon"> & { label: string; icon: string; isOff?: boolean };

/**
 * The attributes are spread before className, so a className from the caller would be replaced.
 */
function CallButton({ label, icon, isOff, ...attributes }: CallButtonProps): ReactElement {
  return (
    <Button {...attributes} className={classNames(classes.button, isOff && classes.off)}>
      <MaterialIcon name={icon} />
      {label}
    </Button>
  );
}
