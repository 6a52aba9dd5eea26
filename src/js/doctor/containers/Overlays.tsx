/*
 * Mounts the dialogs that lie over the doctor's page, each one for as long as its part of the
 * store is set. Closing or submitting dispatches an action, and the dialog goes when the store
 * changes, not by any state held here. Several can be open at once, and their order in the markup
 * is their order on the screen. Most read the user, the live call or the message list, and the
 * shared overlays for clinicians come last.
 */
import type { ReactElement } from "react";
import { UserActions } from "../../common/actions/UserActions";
import { ClinicianOverlays } from "../../common/components/frame/ClinicianOverlays";
import type { StoreProps } from "../../common/immutable-store";
import { isSameId } from "../../common/reducers/caseRows";
import { later } from "../../common/utils/pages/later";
import { currentPractice } from "../../common/utils/session/currentOrganisation";
import { LiveCallActions } from "../actions/LiveCallActions";
import { MessageListActions } from "../actions/MessageListActions";
import { isInTalk, isTalking } from "../reducers/livecall/LiveCallState";
import type { DoctorState } from "../store";
import { caseFolderHandlers } from "../utils/caseFolderHandlers";

const { AddFurtherQuestion, HideFurtherQuestionModal } = MessageListActions.Actions;
const { CloseElectronicSign, ElectronicSignConfirm } = UserActions.Actions;

const EditPatientMobilePhoneModal = later(
  async () => (await import("../components/patients/EditPatientMobilePhoneModal")).EditPatientMobilePhoneModal,
);
const DoctorUploadShareFilesModal = later(
  async () => (await import("../components/files/DoctorUploadShareFilesModal")).DoctorUploadShareFilesModal,
);
const ElectronicalSign = later(async () => (await import("../components/frame/ElectronicalSign")).ElectronicalSign);

/**
 * This one and the next serve the same request. A current practice with questionnairePractice set
 * gets the new dialog; any other, or none, gets this one.
 */
const ImageRequestModal = later(
  async () => (await import("../../common/components/patients/ImageRequest/ImageRequestModal")).ImageRequestModal,
);
const NewImageRequestModal = later(
  async () => (await import("../../common/components/patients/ImageRequest/NewImageRequestModal")).NewImageRequestModal,
);

/**
 * Keyed by the case's id in Overlays. When another case takes its place the dialog is mounted
 * anew, so a reply typed for case 70 can't turn up under case 71.
 */
const ConsultationReplyModal = later(
  async () => (await import("../components/cases/ConsultationReplyModal")).ConsultationReplyModal,
);
/**
 * Stays mounted for as long as a reflected call is in the store, even when that call is not the
 * one on the screen. Overlays then passes isShown as false, so the dialog can step back without
 * losing what was typed.
 */
const ReflectionDialog = later(
  async () => (await import("../components/cases/ActiveCasePanel/ReflectionDialog")).ReflectionDialog,
);
/**
 * Its key is the case's id, so fresh data for the same case leaves the typed comment alone, and a
 * different case starts empty.
 */
const CommentedCase = later(async () => (await import("./CommentedCase")).CommentedCase);
/**
 * Mounted when the prompt is to be shown or when it holds cases, so clearing show alone does not
 * unmount it while cases are left.
 */
const MissingOutcomeCasesModal = later(
  async () => (await import("../components/cases/MissingOutcomeCasesModal")).MissingOutcomeCasesModal,
);
const WarningDialog = later(async () => (await import("./WarningDialog")).WarningDialog);
/**
 * Has no key of its own in Overlays, unlike the reply and the comment. Another report therefore
 * reaches the same instance as a changed prop.
 */
const OpenedReport = later(async () => (await import("./OpenedReport")).OpenedReport);

/** Everything that can lie over the page; later ones lie above earlier ones. */
export function Overlays(props: StoreProps<DoctorState>): ReactElement {
  const { store, dispatch } = props;
  const ui = store.get("ui");
  const user = store.get("user");
  const livecall = store.get("livecall");
  // May be missing, hence the optional reads below. It is the call on the screen, and need not be
  // the one in reflectedCall or commentCall.
  const call = livecall.get("call");
  const openedReport = store.get("messageList").get("openedReport");
  const replied = store.get("messageList").get("consultationOfFurtherQuestion");
  const missingOutcomes = store.get("messageList").get("missingOutcomesPrompt");
  const commented = livecall.get("commentCall");
  const reflectedCall = livecall.get("reflectedCall");
  // May be undefined. The image request then falls to the ordinary dialog, since only a practice
  // with the questionnaire flag selects the other.
  const practice = currentPractice(user);
  // Two comparisons here depend on the call. A note on call 70 has isShown true while call 70 is
  // on the screen and false once 71 is there. The clinicians' overlays get an id as liveCall only
  // while isTalking accepts the call's status or its follow-up status; otherwise they get
  // undefined.
  return (
    <>
      {user.get("showElectronicSign") && (
        <ElectronicalSign
          message={user.get("electronicSignMessage")}
          electronicalSign={user.get("fullname") ?? ""}
          onHidden={() => dispatch(CloseElectronicSign())}
          onSubmit={() => dispatch(ElectronicSignConfirm())}
        >
          {user.get("electronicSignComponent")}
        </ElectronicalSign>
      )}
      {user.get("showWarningDialog") && <WarningDialog user={user} dispatch={dispatch} />}
      {(missingOutcomes.get("show") || missingOutcomes.get("cases")) && <MissingOutcomeCasesModal {...props} />}
      {livecall.get("showUploadShareFiles") && (
        <DoctorUploadShareFilesModal
          {...props}
          {...caseFolderHandlers(livecall.getIn(["newCall", "folder"]), dispatch)}
          newCall={livecall.get("newCall")}
          onCloseUploadShareFiles={() => dispatch(LiveCallActions.Actions.CloseUploadShareFiles())}
        />
      )}
      {openedReport && <OpenedReport report={openedReport} me={user} busy={ui.get("busy")} dispatch={dispatch} />}
      {replied && (
        <ConsultationReplyModal
          key={replied.get("id")}
          call={replied}
          busy={ui.get("busy")}
          dispatch={dispatch}
          onCancel={() => dispatch(HideFurtherQuestionModal())}
          onSubmit={(reply) => dispatch(AddFurtherQuestion(reply))}
        />
      )}
      {commented && (
        <CommentedCase key={commented.get("id")} commented={commented} busy={ui.get("busy")} dispatch={dispatch} />
      )}
      {reflectedCall && (
        <ReflectionDialog
          key={reflectedCall.get("id")}
          call={reflectedCall}
          isShown={isSameId(call?.get("id"), reflectedCall.get("id"))}
          isInTalk={isInTalk(livecall)}
          isAside={livecall.get("isReflectionAside")}
          dispatch={dispatch}
        />
      )}
      {store.get("patientRecord").get("updatingPatientMobileNumber") && <EditPatientMobilePhoneModal {...props} />}
      {user.get("imageRequest") &&
        (practice?.get("questionnairePractice") ? (
          <NewImageRequestModal {...props} practice={practice} />
        ) : (
          <ImageRequestModal {...props} />
        ))}
      <ClinicianOverlays
        {...props}
        liveCall={isTalking(call?.get("status"), call?.get("followupCallStatus")) ? call?.get("id") : undefined}
      />
    </>
  );
}
