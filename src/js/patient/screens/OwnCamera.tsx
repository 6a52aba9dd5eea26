/*
 * Shows the patient's own picture in a corner of the call, with a button to change cameras on
 * devices that are not desktops. The parent owns the element for the picture through ref, and the
 * room decides whether it is visible.
 */
import type { ReactElement, Ref } from "react";
import type { ConsultationRoom } from "../../common/components/calls/VideoConsultation/useConsultationRoom";
import { MaterialIcon } from "../../common/components/controls/MaterialIcon";
import { isDesktop } from "../../common/utils/screen/device";
import { classNames } from "../../common/utils/screen/styled";
import classes from "./VideoConsultation.module.css";

type OwnCameraProps = { ref: Ref<HTMLDivElement>; room: ConsultationRoom };

/** What the clinician sees of the patient; a phone can show them something with its other camera. */
export function OwnCamera({ ref, room }: OwnCameraProps): ReactElement {
  const { status, paused, facingMode } = room;
  // Outside these states, or while paused, the corner is hidden but stays in the document, so the
  // parent's ref keeps its element.
  const isInRoom = status === "waiting" || status === "connected";
  // Only the "user" camera is mirrored, so writing shown with the other one stays readable. The
  // button asks for whichever is not in use.
  const isFacing = facingMode === "user";
  return (
    <div className={classes.corner} hidden={paused || !isInRoom}>
      <div ref={ref} className={classNames(classes.own, isFacing && classes.mirrored)} />
      {!isDesktop() && (
        <button
          type="button"
          aria-label="Use the other camera"
          className={classes.turn}
          onClick={() => room.onSwitchCamera(isFacing ? "environment" : "user")}
        >
          <MaterialIcon name="flip_camera_ios" />
        </button>
      )}
    </div>
  );
}
