export { recordVideo } from "./recordVideo";
export { CAMERA, onSelectPhotoSuccess, PHOTO_LIBRARY, selectPhotoInApp } from "./selectPhotoInApp";
