/*
 * Offers a phone's user the camera, the video camera or the stored files, and reports the choice
 * as a capture mode. It holds no state: the parent shows it and takes it away.
 */
import type { ReactElement } from "react";
import { announceVideo } from "../../actions/announceVideo";
import { type CaptureMode, MODE_GALLERY, MODE_PHOTO, MODE_VIDEO } from "../../utils/files/captureModes";
import type { Dispatch } from "../../utils/store/buildActions";
import { BottomDrawer, BottomDrawerItem } from "../frame/BottomDrawer";

type MobileUploadDrawerProps = {
  /**
   * Has to close the drawer as well, since the photo and gallery items call nothing else.
   */
  onSelectMode: (mode: CaptureMode) => void;
  onHide: () => void;
  dispatch: Dispatch;
};

/** Asks where in the phone a new file is to come from. */
export function MobileUploadDrawer({ onSelectMode, onHide, dispatch }: MobileUploadDrawerProps): ReactElement {
  function takeVideo(): void {
    // The drawer goes first, because onSelectMode is called only when announceVideo runs its
    // callback, and the drawer would stay open until then.
    onHide();
    announceVideo(dispatch, () => onSelectMode(MODE_VIDEO));
  }
  return (
    <BottomDrawer label="Add a file">
      <BottomDrawerItem icon="photo_camera" onClick={() => onSelectMode(MODE_PHOTO)}>
        Take a photo
      </BottomDrawerItem>
      <BottomDrawerItem icon="videocam" onClick={takeVideo}>
        Take a video
      </BottomDrawerItem>
      <BottomDrawerItem icon="photo_library" onClick={() => onSelectMode(MODE_GALLERY)}>
        Select from device
      </BottomDrawerItem>
      <BottomDrawerItem icon="close" onClick={onHide}>
        Cancel
      </BottomDrawerItem>
    </BottomDrawer>
  );
}
