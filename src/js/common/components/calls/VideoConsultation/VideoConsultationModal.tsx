/*
 * Puts a whole consultation on the screen, from invitation to closing notice. The consultation in
 * the store decides the phase, and the hook useConsultationRoom, fed with its id, token and
 * status, supplies the state of the call; the two together select which parts are shown. The parts
 * report back either by dispatching, which changes the consultation, or by calling the room. Only
 * the open folder and the open notes are state of the dialog itself.
 */
import { type ReactElement, useRef, useState } from "react";
import { confirmed } from "../../../actions/confirmed";
import { UserActions } from "../../../actions/UserActions";
import type { OpenVideoConsultation } from "../../../actions/UserActions/videoConsultations";
import type { StoreProps } from "../../../immutable-store";
import type { CommonState } from "../../../reducers/CommonState";
import { classNames } from "../../../utils/screen/styled";
import { useIsShown } from "../../../utils/screen/useIsShown";
import { useIsPhone } from "../../../utils/screen/useMediaQuery";
import type { Dispatch } from "../../../utils/store/buildActions";
import { centred } from "../../../utils/texts/markup";
import { MaximisedModal } from "../../dialogs/MaximisedModal";
import { useActivity } from "../../InactivityMonitoringGrid/useActivity";
import { PatientBanner } from "../../patients/PatientBanner";
import { PatientInfoHeader } from "../../patients/PatientInfoHeader";
import { VirtualCallAttachModal } from "../../patients/PatientVirtualFolder/VirtualCallAttachModal";
import { ConsultationNotes } from "./ConsultationNotes";
import { EndedMessage } from "./EndedMessage";
import { InvitationForm } from "./InvitationForm";
import { OwnPicture } from "./OwnPicture";
import { RoomMessage } from "./RoomMessage";
import { useConsultationRoom } from "./useConsultationRoom";
import { VideoButtonGroup } from "./VideoButtonGroup";
import classes from "./VideoConsultation.module.css";

const { CancelPatientVideoCall, InvitePatientVideoCall, UpdatePatientVideoCallNotes } = UserActions.Actions;

/** Where a clinician invites a patient to a video consultation, admits them and talks with them. */
export function VideoConsultationModal({ store, dispatch }: StoreProps<CommonState>): ReactElement | null {
  const consultation = store.get("user").get("videoConsultation");
  if (!consultation) return null;
  // One that is fetched again goes on; another patient's begins afresh, with its own picture and sound.
  return <ConsultationDialog key={consultation.get("id")} consultation={consultation} dispatch={dispatch} />;
}

type ConsultationDialogProps = { consultation: OpenVideoConsultation; dispatch: Dispatch };

function ConsultationDialog({ consultation, dispatch }: ConsultationDialogProps): ReactElement {
  const status = consultation.get("status");
  // Every status that is neither pending nor ended counts as running, so "Invited", "Interacted"
  // and "Engaged" share one layout.
  const isPending = status === "Pending";
  const isEnded = status === "Completed" || status === "Cancelled";
  const isRunning = !isPending && !isEnded;

  // The elements behind both refs stay mounted in every phase and are merely hidden, so the room
  // finds a place for its pictures whenever a track arrives.
  const own = useRef<HTMLDivElement>(null);
  const others = useRef<HTMLDivElement>(null);
  // Taking the token away is what ends the call here: the room is left, and microphone and camera
  // are released, while the dialog stays open for the notes.
  const token = isEnded ? undefined : consultation.get("twilioVideoToken");
  // Being in the room is not enough: the clinician can wait there before the invited person has
  // been let in.
  const isLetIn = status === "Engaged";
  const room = useConsultationRoom({ id: consultation.get("id"), token, isLetIn, own, others });
  useActivity(room.status === "connected");

  const [hasFolderOpen, setHasFolderOpen] = useState(false);
  // Counts only while the consultation runs. Once it has ended the notes are always open and have
  // no toggle.
  const [hasNotesOpen, setHasNotesOpen] = useState(false);
  const isShown = useIsShown();
  const onPhone = useIsPhone();

  // Serves the dialog's own closing, the "End call" button and the closing notice. After the end
  // there is nothing left to lose, so no question is asked.
  async function close(): Promise<void> {
    if (isEnded) {
      dispatch(CancelPatientVideoCall());
      return;
    }
    const message = centred("Are you sure you want to end the virtual consultation?");
    // The dialog may have gone while the question was open. The action names no consultation, so a
    // late yes must not be dispatched from a dialog that is no longer shown.
    if ((await confirmed({ dispatch }, { message })) && isShown()) dispatch(CancelPatientVideoCall());
  }

  // A device error takes the place of the invitation form while the consultation is pending, and
  // removes the toolbar while it runs, so the retry is what remains on the stage.
  return (
    <MaximisedModal
      show
      dispatch={dispatch}
      title={`Virtual Consultation Room (ID: ${consultation.get("id")})`}
      onHide={close}
    >
      <div className={classes.consultation}>
        <PatientInfoHeader>
          {/* On a phone the picture needs the room. */}
          <PatientBanner patient={consultation.get("patient")} dispatch={dispatch} hideZone2={!isPending && onPhone} />
        </PatientInfoHeader>
        <div className={classNames(classes.room, isEnded && classes.ended)}>
          <div className={classNames(classes.stage, isRunning && classes.dark)}>
            {/* biome-ignore lint/a11y/noStaticElementInteractions: for the keyboard the notes have a button */}
            {/* biome-ignore lint/a11y/useKeyWithClickEvents: as above */}
            <div
              ref={others}
              hidden={!isRunning}
              className={classNames(
                classes.others,
                room.remoteSpeaking && classes.speaking,
                !room.remoteVideoEnabled && classes.unseen,
              )}
              onClick={() => setHasNotesOpen(false)}
            />
            {isEnded && <EndedMessage onClose={close} />}
            {isPending && room.status !== "error" && (
              <InvitationForm onInvite={(invitation) => dispatch(InvitePatientVideoCall(invitation))} />
            )}
            {(isRunning || room.status === "error") && (
              <RoomMessage consultation={consultation} room={room} dispatch={dispatch} />
            )}
            <OwnPicture ref={own} room={room} isHidden={!isRunning} />
            {isRunning && room.status !== "error" && (
              <VideoButtonGroup room={room} onOpenFolder={() => setHasFolderOpen(true)} onEnd={close} />
            )}
          </div>
          {/* As long as the consultation goes on elsewhere they are old here. */}
          {!isPending && (isEnded || room.status !== "replaced") && (
            <ConsultationNotes
              notes={consultation.get("notes") ?? ""}
              isOpen={isEnded || hasNotesOpen}
              onToggle={isEnded ? undefined : () => setHasNotesOpen(!hasNotesOpen)}
              onChange={(notes) => dispatch(UpdatePatientVideoCallNotes({ notes, videoConsultation: consultation }))}
            />
          )}
        </div>
      </div>
      {hasFolderOpen && (
        <VirtualCallAttachModal
          mode="doctor"
          folder={consultation.get("folder")}
          showLightbox={consultation.get("showLightbox")}
          dispatch={dispatch}
          onHide={() => setHasFolderOpen(false)}
        />
      )}
    </MaximisedModal>
  );
}
