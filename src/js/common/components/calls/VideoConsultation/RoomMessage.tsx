/*
 * Chooses what the clinician reads on the stage from the status of the room: a problem with a way
 * to retry, a hint about permissions, the waiting list, or notes about a connected call. The
 * checks run in order and each returns, so the part at the end deals with a connected room alone.
 * The retries end in the room's onRejoin, and the two that follow a lost or replaced connection
 * also fetch the consultation, because it may have changed in the meantime.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { UserActions } from "../../../actions/UserActions";
import type { OpenVideoConsultation } from "../../../actions/UserActions/videoConsultations";
import { classNames } from "../../../utils/screen/styled";
import type { Dispatch } from "../../../utils/store/buildActions";
import { MaterialIcon } from "../../controls/MaterialIcon";
import { TextLink } from "../../controls/TextLink";
import { MEDIA_DEVICE_ERROR, WENT_ON } from "../RoomVisit";
import type { ConsultationRoom } from "./useConsultationRoom";
import classes from "./VideoConsultation.module.css";
import { WaitingChecklist } from "./WaitingChecklist";

const { AdmitPatientToVideoCall, FetchPatientVideoCall, RefetchPatientVideoCall } = UserActions.Actions;

type RoomMessageProps = { consultation: OpenVideoConsultation; room: ConsultationRoom; dispatch: Dispatch };

/** What the clinician has to know in place of a picture, or about it. */
export function RoomMessage({ consultation, room, dispatch }: RoomMessageProps): ReactElement | null {
  const { status, remoteAudioEnabled, remoteVideoEnabled } = room;

  // The rejoin depends on the answer: if the fetch fails, the room stays replaced and the button
  // can be pressed again, so nobody goes on with old notes.
  async function goOn(): Promise<void> {
    const address = { patientRecordId: consultation.get("patient").get("id"), id: consultation.get("id") };
    // Its notes may have gone on elsewhere, too.
    if (await dispatch(FetchPatientVideoCall(address))) room.onRejoin();
  }
  // Unlike in goOn, the result of the fetch is not awaited, so a slow or failed answer does not
  // hold up the rejoin.
  function connectAgain(): void {
    // Another device may have taken over while the line was lost. The patient doesn't wait for its notes.
    dispatch(RefetchPatientVideoCall());
    room.onRejoin();
  }
  // This can also appear while the consultation is still pending, because the dialog shows this
  // component for an error whatever the consultation's status is.
  if (status === "error") return <Trouble text={MEDIA_DEVICE_ERROR} retryLabel="Try again" onRetry={room.onRejoin} />;
  if (status === "lost") {
    const text = "The connection to the consultation was lost.";
    return <Trouble text={text} retryLabel="Connect again" onRetry={connectAgain} />;
  }
  if (status === "replaced") {
    return <Trouble text={WENT_ON} retryLabel="Go on here" onRetry={goOn} />;
  }
  // Covers the time before the room is joined, when the browser may still be asking for
  // permission.
  if (status === "offline") {
    return (
      <p role="status" className={classes.asking}>
        If you are asked about your camera and microphone, please choose “Allow”.
      </p>
    );
  }
  if (status === "waiting") {
    return (
      <WaitingChecklist
        consultation={consultation}
        onStart={() => dispatch(AdmitPatientToVideoCall({ videoConsultation: consultation }))}
      />
    );
  }
  if (status !== "connected") return null;
  // Sound without a picture gives the avatar, a picture without sound gives the muted line over
  // it, and neither gives the muted line by itself with the extra class. With both there is
  // nothing but the recording mark, if that applies.
  return (
    <>
      {consultation.get("recorded") && (
        <p className={classes.recording}>
          <MaterialIcon name="fiber_manual_record" /> Recording
        </p>
      )}
      {remoteAudioEnabled && !remoteVideoEnabled && <RemoteAvatar consultation={consultation} room={room} />}
      {!remoteAudioEnabled && (
        <p role="status" className={classNames(classes.muted, !remoteVideoEnabled && classes.alone)}>
          <MaterialIcon name="pause_circle_filled" /> {invitedName(consultation)} has muted the microphone
        </p>
      )}
    </>
  );
}

type TroubleProps = { text: string; retryLabel: string; onRetry: () => void };

/**
 * The alert role makes screen readers announce the problem when it appears.
 */
function Trouble({ text, retryLabel, onRetry }: TroubleProps): ReactElement {
  return (
    <div className={classes.box} role="alert">
      <MaterialIcon name="warning" className={classes.picture} />
      <p>{text}</p>
      <Button type="primary" size="large" block onClick={onRetry}>
        {retryLabel}
      </Button>
    </div>
  );
}

type RemoteAvatarProps = Pick<RoomMessageProps, "consultation" | "room">;

/** The others can be heard, but not seen. */
function RemoteAvatar({ consultation, room }: RemoteAvatarProps): ReactElement {
  const participant = consultation.get("proxy") ? "participant" : "patient";
  return (
    <div className={classes.voiceCall}>
      <MaterialIcon name="person" className={classNames(classes.avatar, room.remoteSpeaking && classes.pulsing)} />
      <p>
        You are in a voice call with {invitedName(consultation)}.
        <br />
        <br />
        <TextLink onClick={room.onToggleVideo}>Press here</TextLink> to ask the {participant} to convert to a video
        call. The video will come on when the {participant} accepts the video call request.
      </p>
    </div>
  );
}

/**
 * A proxy without a name gives an empty string and not the patient's name, so the patient is not
 * named as the one on the line.
 */
function invitedName(consultation: OpenVideoConsultation): string {
  const name = consultation.get("proxy") ? consultation.get("proxyName") : consultation.get("patient").get("fullName");
  return name ?? "";
}
