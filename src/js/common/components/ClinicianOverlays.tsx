/*
 * Draws the layers that can cover a clinician's page, chosen by flags and records in the store. It
 * reads the `ui`, `user`, `images` and `voip` branches on render and keeps no local state of its
 * own, so a layer goes away once a dispatched action changes its entry. Most modals sit behind
 * dynamic imports, while the call window, the dialogs, the organisation switcher and the busy
 * overlay are imported directly and rendered unconditionally.
 */
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import type { HoldsRecentPatients } from "../../doctor/utils/recentPatients";
import { UserActions } from "../actions/UserActions";
import { VoIPActions } from "../actions/VoIPActions";
import type { StoreProps } from "../immutable-store";
import type { CommonState } from "../reducers/CommonState";
import type { ImagesState } from "../reducers/images";
import type { VoIPState } from "../reducers/voip";
import { later } from "../utils/later";
import { letterheadOf } from "../utils/letterhead";
import { BusyOverlay } from "./BusyOverlay";
import { Dialogs } from "./Dialogs";
import { useActivity } from "./InactivityMonitoringGrid/useActivity";
import { OrganisationSwitcher } from "./OrganisationSwitcher";
import { VoIPCallModal } from "./VoIPCallModal";

const { HangUp, PressedKey } = VoIPActions.Actions;

/**
 * The import sits inside the function, so the module is requested only when that function runs and
 * not when this one loads. The component is picked out by its export name, so renaming the export
 * means changing it here too.
 */
const AddMobilePhoneModal = later(async () => (await import("./AddMobilePhoneModal")).AddMobilePhoneModal);
const ChangeMobilePhoneModal = later(async () => (await import("./ChangeMobilePhoneModal")).ChangeMobilePhoneModal);
const CurrentUserProfileModal = later(async () => (await import("./CurrentUserProfileModal")).CurrentUserProfileModal);
const EditImagesModal = later(async () => (await import("./EditImagesModal")).EditImagesModal);
const EditImageModal = later(async () => (await import("./EditImageModal")).EditImageModal);
const FilePicker = later(async () => (await import("../../doctor/components/FilePicker")).FilePicker);
const TermsAndConditionsModal = later(
  async () => (await import("../../doctor/components/TermsAndConditionsModal")).TermsAndConditionsModal,
);
const NhsNumberPrompt = later(async () => (await import("../../doctor/components/NhsNumberPrompt")).NhsNumberPrompt);
const PersonalSettingsModal = later(async () => (await import("./PersonalSettings")).PersonalSettingsModal);
const Questionnaire = later(async () => (await import("./Questionnaire")).Questionnaire);
const SendLetterModal = later(async () => (await import("./SendLetter")).SendLetterModal);
const VideoConsultationModal = later(
  async () => (await import("./VideoConsultation/VideoConsultationModal")).VideoConsultationModal,
);

/**
 * The store must carry `images` and `voip` besides the common state, because both are read on each
 * render, even with no layer open.
 */
type ClinicianState = CommonState & { images: MapOf<ImagesState>; voip: MapOf<VoIPState> } & HoldsRecentPatients;

/** What can lie over the page of everybody who works on cases. */
export function ClinicianOverlays(props: StoreProps<ClinicianState>): ReactElement {
  const { store, dispatch } = props;
  const ui = store.get("ui");
  const user = store.get("user");
  const images = store.get("images");
  const editing = images.get("editing");
  // `editing` and `editingImages` are separate entries, each with its own modal, so one being set
  // does not close the other.
  const editingImages = images.get("editingImages");
  const questionnaire = user.get("questionnaire");
  const letter = user.get("letter");
  // As a hook it has to run on each render, outside the conditions below. Boolean() turns a
  // missing connection state into false.
  useActivity(Boolean(store.get("voip").get("connected")));
  // The terms modal compares `acceptedEula` with false strictly, so a value that is still
  // undefined does not bring it up. The letterhead is worked out only while there is a letter to
  // send.
  return (
    <>
      <VoIPCallModal
        voip={store.get("voip")}
        onKeypadPressed={(character) => dispatch(PressedKey(character))}
        onHangUp={() => dispatch(HangUp())}
      />
      {user.get("showProfile") && <CurrentUserProfileModal {...props} />}
      {user.get("showPersonalSettings") && <PersonalSettingsModal {...props} />}
      {images.get("showModal") && <FilePicker {...props} />}
      {editingImages && <EditImagesModal editing={editingImages} dispatch={dispatch} />}
      {editing && <EditImageModal editing={editing} dispatch={dispatch} />}
      {user.get("videoConsultation") && <VideoConsultationModal {...props} />}
      {letter && (
        <SendLetterModal
          letter={letter}
          sender={letterheadOf(user)}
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
      <Dialogs {...props} />
      <OrganisationSwitcher {...props} />
      {user.get("changingMobileNumber") && <ChangeMobilePhoneModal {...props} />}
      {user.get("addingMobileNumber") && <AddMobilePhoneModal {...props} />}
      <BusyOverlay {...props} />
      {user.get("acceptedEula") === false && <TermsAndConditionsModal dispatch={dispatch} />}
    </>
  );
}
