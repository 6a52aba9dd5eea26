export { IdentifiableDataDownloadConfirmModal, SensitiveConfirmModal } from "./ConfirmModals";
export { EditImageModal } from "./EditImageModal";
