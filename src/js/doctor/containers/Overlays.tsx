import type { ReactElement } from "react";
import { UIActions } from "../../common/actions/UIActions";
import { UserActions } from "../../common/actions/UserActions";
import { VoIPActions } from "../../common/actions/VoIPActions";
import { Dialogs } from "../../common/components/Dialogs";
import { Loading } from "../../common/components/Loading";
import { OrganisationSwitcher } from "../../common/components/OrganisationSwitcher";
import type { StoreProps } from "../../common/immutable-store";
import { later } from "../../common/utils/later";
import { LiveCallActions } from "../actions/LiveCallActions";
import { MessageListActions } from "../actions/MessageListActions";
import { MissingOutcomeCasesModal } from "../components/MissingOutcomeCasesModal";
import { TermsAndConditionsModal } from "../components/TermsAndConditionsModal";
import { VoIPCallModal } from "../components/VoIPCallModal";
import type { DoctorState } from "../store";
import { caseFolderHandlers } from "../utils/caseFolderHandlers";
import { WarningDialog } from "./WarningDialog";

const { HangUp, PressedKey } = VoIPActions.Actions;
const { AddFurtherQuestion, HideFurtherQuestionModal } = MessageListActions.Actions;
const { CloseElectronicSign, ElectronicSignConfirm } = UserActions.Actions;

const AddMobilePhoneModal = later(
  async () => (await import("../../common/components/AddMobilePhoneModal")).AddMobilePhoneModal,
);
const ChangeMobilePhoneModal = later(
  async () => (await import("../../common/components/ChangeMobilePhoneModal")).ChangeMobilePhoneModal,
);
const EditPatientMobilePhoneModal = later(
  async () => (await import("../components/EditPatientMobilePhoneModal")).EditPatientMobilePhoneModal,
);
const DoctorUploadShareFilesModal = later(
  async () => (await import("../components/DoctorUploadShareFilesModal")).DoctorUploadShareFilesModal,
);
const EditImagesModal = later(async () => (await import("../../common/components/EditImagesModal")).EditImagesModal);
const EditImageModal = later(async () => (await import("../../common/components/EditImageModal")).EditImageModal);
const FilePicker = later(async () => (await import("../components/FilePicker")).FilePicker);
const NhsNumberPrompt = later(async () => (await import("../components/NhsNumberPrompt")).NhsNumberPrompt);
const ElectronicalSign = later(async () => (await import("../components/ElectronicalSign")).ElectronicalSign);

const ConsultationReplyModal = later(
  async () => (await import("../components/ConsultationReplyModal")).ConsultationReplyModal,
);
const CommentedCase = later(async () => (await import("./CommentedCase")).CommentedCase);
const OpenedReport = later(async () => (await import("./OpenedReport")).OpenedReport);

/** Everything that can lie over the page; later ones lie above earlier ones. */
export function Overlays(props: StoreProps<DoctorState>): ReactElement {
  const { store, dispatch } = props;
  const ui = store.get("ui");
  const user = store.get("user");
  const livecall = store.get("livecall");
  const images = store.get("images");
  const openedReport = store.get("messageList").get("openedReport");
  const replied = store.get("messageList").get("consultationOfFurtherQuestion");
  const commented = livecall.get("commentCall");
  const editing = images.get("editing");
  const editingImages = images.get("editingImages");
  return (
    <>
      <VoIPCallModal
        voip={store.get("voip")}
        onKeypadPressed={(character) => dispatch(PressedKey(character))}
        onHangUp={() => dispatch(HangUp())}
      />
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
      <MissingOutcomeCasesModal {...props} />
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
      {images.get("showModal") && <FilePicker {...props} />}
      {editingImages && <EditImagesModal editing={editingImages} dispatch={dispatch} />}
      {editing && <EditImageModal editing={editing} dispatch={dispatch} />}
      {ui.get("showNhsNumberPrompt") && <NhsNumberPrompt {...props} user={user} />}
      <Dialogs {...props} />
      <OrganisationSwitcher {...props} />
      {user.get("changingMobileNumber") && <ChangeMobilePhoneModal {...props} />}
      {user.get("addingMobileNumber") && <AddMobilePhoneModal {...props} />}
      {store.get("patientRecord").get("updatingPatientMobileNumber") && <EditPatientMobilePhoneModal {...props} />}
      <Loading
        show={ui.get("busy")}
        cancellable={ui.get("cancellable")}
        onCancel={() => dispatch(UIActions.Actions.CancelBusy())}
        dispatch={dispatch}
      />
      {user.get("acceptedEula") === false && <TermsAndConditionsModal dispatch={dispatch} />}
    </>
  );
}
