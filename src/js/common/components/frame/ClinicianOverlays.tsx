/*
 * Mounts what clinicians may need over any page: the call window, file dialogs, video
 * consultation, letter, questionnaire and patient prompt. Most of these follow the store,
 * appearing when an action sets their entry and leaving when it is cleared. Beside drawing, it
 * runs two things for as long as it is mounted, the activity hook and the watch on meetings, so
 * one of it per page is enough.
 */
import type { MapOf } from "immutable";
import { type ReactElement, useEffect } from "react";
import type { HoldsRecentPatients } from "../../../doctor/utils/recentPatients";
import { UserActions } from "../../actions/UserActions";
import { VoIPActions } from "../../actions/VoIPActions";
import type { StoreProps } from "../../immutable-store";
import type { Id } from "../../records/people/UserRecord";
import type { CommonState } from "../../reducers/CommonState";
import type { ImagesState } from "../../reducers/images";
import type { VoIPState } from "../../reducers/voip";
import { letterheadOf } from "../../utils/cases/letterhead";
import { later } from "../../utils/pages/later";
import { watchMeetings } from "../../utils/session/otherTabs";
import { passOnCalls } from "../../utils/session/pressedCall";
import { VoIPCallModal } from "../calls/VoIPCallModal";
import { FileOverlays } from "../files/FileOverlays";
import { useActivity } from "../InactivityMonitoringGrid/useActivity";

const { HangUp, PressedKey } = VoIPActions.Actions;

/**
 * Loaded through dynamic imports, unlike VoIPCallModal and FileOverlays, which are rendered every
 * time.
 */
const NhsNumberPrompt = later(async () => (await import("../../../doctor/components/NhsNumberPrompt")).NhsNumberPrompt);
const Questionnaire = later(async () => (await import("../patients/Questionnaire")).Questionnaire);
const SendLetterModal = later(async () => (await import("../patients/SendLetter")).SendLetterModal);
const VideoConsultationModal = later(
  async () => (await import("../calls/VideoConsultation/VideoConsultationModal")).VideoConsultationModal,
);

/**
 * The images and voip parts are needed beyond the common state: FileOverlays reads the first, the
 * call window and the activity hook the second.
 */
type ClinicianState = CommonState & { images: MapOf<ImagesState>; voip: MapOf<VoIPState> } & HoldsRecentPatients;

type ClinicianOverlaysProps = StoreProps<ClinicianState> & {
  /** The call that goes on now. */
  liveCall: Id | undefined;
};

/** What can lie over the page of everybody who works on cases, beside what lies over every page. */
export function ClinicianOverlays({ liveCall, ...props }: ClinicianOverlaysProps): ReactElement {
  // liveCall has been taken out of props, so the spreads below don't pass it on; only the letter
  // receives it.
  const { store, dispatch } = props;
  const ui = store.get("ui");
  const user = store.get("user");
  // The questionnaire and the letter are read into constants because each is both the condition
  // for its dialog and the value handed to it.
  const questionnaire = user.get("questionnaire");
  const letter = user.get("letter");
  // The hook is told whether a call is connected, as a plain boolean even when the entry is
  // missing.
  useActivity(Boolean(store.get("voip").get("connected")));
  // The empty list starts the watch once per mounting and not at each render. What watchMeetings
  // returns is the effect's cleanup, so the arrow must go on returning it.
  useEffect(() => watchMeetings(passOnCalls), []);
  return (
    <>
      <VoIPCallModal
        voip={store.get("voip")}
        onKeypadPressed={(character) => dispatch(PressedKey(character))}
        onHangUp={() => dispatch(HangUp())}
      />
      <FileOverlays {...props} />
      {user.get("videoConsultation") && <VideoConsultationModal {...props} />}
      {letter && (
        <SendLetterModal
          letter={letter}
          sender={letterheadOf(user)}
          liveCall={liveCall}
          dispatch={dispatch}
          onHide={() => dispatch(UserActions.Actions.CancelComposeLetter())}
        />
      )}
      {questionnaire && (
        <Questionnaire
          questionnaire={questionnaire}
          dispatch={dispatch}
          onHide={() => dispatch(UserActions.Actions.HideQuestionnaire())}
        />
      )}
      {ui.get("showNhsNumberPrompt") && <NhsNumberPrompt {...props} user={user} />}
    </>
  );
}
