import type { ReactElement, Ref } from "react";
import { MaterialIcon } from "../../controls/MaterialIcon";
import type { ConsultationRoom } from "./useConsultationRoom";
import classes from "./VideoConsultation.module.css";

type OwnPictureProps = { ref: Ref<HTMLDivElement>; room: ConsultationRoom; isHidden: boolean };

/** How the others see the user. Its place is always there, so that the camera finds it. */
export function OwnPicture({ ref, room, isHidden }: OwnPictureProps): ReactElement {
  const { status, paused, cameraFailed } = room;
  const hasJoined = status === "waiting" || status === "connected";
  return (
    <div className={classes.own} hidden={isHidden || !hasJoined}>
      <div ref={ref} hidden={paused} />
      {paused && <MaterialIcon name="videocam_off" />}
      <p role="alert">{cameraFailed && "Your camera could not be opened. Please check it and try again."}</p>
    </div>
  );
}
