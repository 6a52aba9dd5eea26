export { MODE_GALLERY, MODE_PHOTO, MODE_PHOTO_OR_VIDEO, MODE_VIDEO } from "../../../utils/files/captureModes";
export { BottomDrawer } from "../../frame/BottomDrawer";
export { MobileUploadDrawer } from "../MobileUploadDrawer";
export { CameraButton } from "./CameraButton";
