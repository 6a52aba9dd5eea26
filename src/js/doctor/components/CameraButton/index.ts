export { BottomDrawer } from "../../../common/components/BottomDrawer";
export { MobileUploadDrawer } from "../../../common/components/MobileUploadDrawer";
export { MODE_GALLERY, MODE_PHOTO, MODE_PHOTO_OR_VIDEO, MODE_VIDEO } from "../../../common/utils/captureModes";
export { CameraButton } from "./CameraButton";
