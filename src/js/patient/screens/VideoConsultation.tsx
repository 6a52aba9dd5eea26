/*
 * Shows the talk and lets the patient open the shared files or end the consultation. The room hook
 * gets the interaction's id and token and two elements to work with; what it returns goes on to
 * the buttons, the message and the patient's own picture. Meanwhile useConsultationNews keeps
 * asking the server, and whether it is reached decides what ConnectionNotice is told.
 */
import { type ReactElement, useRef, useState } from "react";
import { confirmed } from "../../common/actions/confirmed";
import { useConsultationRoom } from "../../common/components/calls/VideoConsultation/useConsultationRoom";
import { later } from "../../common/utils/pages/later";
import { classNames } from "../../common/utils/screen/styled";
import { PatientActions } from "../actions/PatientActions";
import { CallButtons } from "./CallButtons";
import { CallMessage } from "./CallMessage";
import { ConnectionNotice } from "./ConnectionNotice";
import { OwnCamera } from "./OwnCamera";
import { Page } from "./Page";
import type { ScreenProps } from "./ScreenProps";
import { useAwakeScreen } from "./useAwakeScreen";
import { useConsultationNews } from "./useConsultationNews";
import classes from "./VideoConsultation.module.css";

const LEAVE = {
  title: "Leave the consultation?",
  message: "This ends it for you and your clinician.",
  okLabel: "Leave",
  okStyle: "danger",
  cancelLabel: "Stay",
} as const;

const SharedFiles = later(async () => (await import("./SharedFiles")).SharedFiles);

/** Where the patient and their clinician see and hear each other. */
export function VideoConsultation(props: ScreenProps): ReactElement {
  const { store, dispatch } = props;
  const patient = store.get("patient");
  const interaction = patient.get("interaction");
  // React fills both refs once the elements are on the page, so they are null during the first
  // render. The others' element stays mounted without a remote picture and only gets a class, so
  // the ref keeps pointing to the same element.
  const own = useRef<HTMLDivElement>(null);
  const others = useRef<HTMLDivElement>(null);
  // Undefined as long as there is no interaction; the hook below is called all the same, since
  // hooks must run in the same order on every render.
  const token = interaction?.get("twilioVideoToken");
  const room = useConsultationRoom({ id: interaction?.get("id"), token, startsWithCamera: true, own, others });
  const isReached = useConsultationNews(props);
  const [hasFilesOpen, setHasFilesOpen] = useState(false);
  useAwakeScreen();

  async function leave(): Promise<void> {
    // Whoever chooses to stay changes nothing: the action that completes the call is dispatched
    // only after a yes.
    if (!(await confirmed({ dispatch }, LEAVE))) return;
    dispatch(PatientActions.Actions.CompleteVideoCall({ dateOfBirth: patient.get("dateOfBirth") ?? "" }));
  }

  const actions = <CallButtons room={room} onOpenFiles={() => setHasFilesOpen(true)} onLeave={leave} />;
  return (
    <Page title="Video consultation" wide actions={actions}>
      <ConnectionNotice isReached={isReached} />
      <div className={classes.stage}>
        <div ref={others} className={classNames(classes.others, !room.remoteVideoEnabled && classes.unseen)} />
        <CallMessage room={room} news={interaction} />
        <OwnCamera ref={own} room={room} />
      </div>
      {hasFilesOpen && <SharedFiles {...props} onClose={() => setHasFilesOpen(false)} />}
    </Page>
  );
}
