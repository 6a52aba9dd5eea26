/*
 * Draws the toolbar under a running consultation and turns its clicks into calls on the room or on
 * the dialog's handlers. It keeps no state of its own: icons, titles and the pressed look are
 * derived from the room on each render, so a toggle shows once the room has changed. The
 * microphone and camera controls need a joined room, while ending the call is possible in every
 * state.
 */
import { Button, type ButtonProps, Dropdown } from "antd";
import type { ReactElement, Ref } from "react";
import { isDesktop } from "../../../utils/screen/device";
import { classNames } from "../../../utils/screen/styled";
import { useMenuFocus } from "../../../utils/screen/useMenuFocus";
import { MaterialIcon } from "../../controls/MaterialIcon";
import type { ConsultationRoom } from "./useConsultationRoom";
import classes from "./VideoButtonGroup.module.css";

type VideoButtonGroupProps = {
  room: ConsultationRoom;
  onOpenFolder: () => void;
  onEnd: () => void;
};

export function VideoButtonGroup({ room, onOpenFolder, onEnd }: VideoButtonGroupProps): ReactElement {
  const { status, muted, paused, localSpeaking, devices, facingMode } = room;
  const hasJoined = status === "waiting" || status === "connected";
  // Whatever is not "environment", a missing value included, leads to "environment", and from
  // there the next swap leads to "user".
  const otherFacing = facingMode === "environment" ? "user" : "environment";
  return (
    <div role="toolbar" aria-label="Video consultation" className={classes.bar}>
      {status === "connected" && (
        <IconButton title="Open attach folder" icon="folder" isActive onClick={onOpenFolder} />
      )}
      <IconButton
        title={muted ? "Turn on microphone" : "Turn off microphone"}
        icon={muted ? "mic_none" : "mic"}
        isActive={!muted}
        className={classNames(localSpeaking && !muted && classes.speaking)}
        disabled={!hasJoined}
        onClick={room.onToggleAudio}
      />
      <IconButton
        title={paused ? "Turn on video" : "Turn off video"}
        icon={paused ? "videocam_off" : "videocam"}
        isActive={!paused}
        disabled={!hasJoined}
        onClick={room.onToggleVideo}
      />
      {isDesktop() && devices.length > 1 && <CameraMenu room={room} disabled={!hasJoined} />}
      {!isDesktop() && (
        <IconButton
          title="Swap camera"
          icon="flip_camera_ios"
          disabled={!hasJoined}
          onClick={() => room.onSwitchCamera(otherFacing)}
        />
      )}
      <IconButton title="End call" icon="call_end" danger type="primary" onClick={onEnd} />
    </div>
  );
}

function CameraMenu({ room, disabled }: { room: ConsultationRoom; disabled: boolean }): ReactElement {
  // The ref and both handlers come from one call and belong to the same menu, so they have to be
  // passed on together.
  const { button, onClick, onOpenChange } = useMenuFocus();
  // Browsers leave a camera's label empty until access is granted, so the position stands in for
  // it: the first camera without a label becomes "Camera 1".
  const items = room.devices.map(({ deviceId, label }, index) => ({
    key: deviceId,
    label: label || `Camera ${index + 1}`,
    // The room takes a device id here and a facing mode from the swap button, through the same
    // method.
    onClick: () => room.onSwitchCamera(deviceId),
  }));
  return (
    <Dropdown
      trigger={["click"]}
      transitionName=""
      disabled={disabled}
      menu={{ items, onClick }}
      onOpenChange={onOpenChange}
    >
      <IconButton ref={button} title="Choose camera" icon="flip_camera_ios" disabled={disabled} />
    </Dropdown>
  );
}

/**
 * The icon is the name of a symbol here, not an element as in antd. The title is required because
 * it is also what screen readers read out.
 */
type IconButtonProps = Omit<ButtonProps, "icon"> & {
  ref?: Ref<HTMLButtonElement>;
  title: string;
  icon: string;
  isActive?: boolean;
};

/**
 * The order of the attributes matters: a caller may replace the aria-label, but className and icon
 * come after the spread and so are always built here. The ref, and what Dropdown adds to its child
 * to open the menu, reach the button only through the spread.
 */
function IconButton({ icon, isActive, className, ...attributes }: IconButtonProps): ReactElement {
  return (
    <Button
      size="large"
      aria-label={attributes.title}
      {...attributes}
      className={classNames(classes.button, isActive && classes.active, className)}
      icon={<MaterialIcon name={icon} />}
    />
  );
}
