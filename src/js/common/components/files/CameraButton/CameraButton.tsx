/*
 * Draws the button that starts adding files about a patient, or lets the caller draw controls of
 * its own through children. A press on a phone opens a drawer that asks for the capture mode, and
 * elsewhere goes straight to the gallery mode. The chosen mode then leads into one of the two
 * flows of addPatientFiles, which do the asking and uploading; the only state kept here is whether
 * the drawer is open.
 */
import { type ReactElement, type ReactNode, type SyntheticEvent, useState } from "react";
import { trackEvent } from "../../../mixpanel";
import type { AppId } from "../../../reducers/ui";
import { type CaptureHint, type CaptureMode, MODE_GALLERY } from "../../../utils/files/captureModes";
import { later } from "../../../utils/pages/later";
import { isApp } from "../../../utils/screen/device";
import type { Dispatch } from "../../../utils/store/buildActions";
import { MaterialIcon } from "../../controls/MaterialIcon";
import { ButtonContainer } from "../../DrawerButton/ButtonContainer";
import { RoundButton } from "../../DrawerButton/RoundButton";
import { RoundTooltip } from "../../DrawerButton/RoundTooltip";
import { addCapturedFiles, addFilesOfPatient } from "./addPatientFiles";

/** Only phones show it. */
const CaptureDrawer = later(async () => (await import("../MobileUploadDrawer")).MobileUploadDrawer);

type StartCapture = (event: SyntheticEvent, mode: CaptureMode, captureHint?: CaptureHint) => void;

type CameraButtonProps = {
  appId?: AppId;
  /** Of the patient whom the files are most likely about. */
  nhsNumber?: string;
  size?: "small";
  /** Draws the controls in place of the button. They start with the files, whatever the application. */
  children?: (capture: { onClick: StartCapture }) => ReactNode;
  dispatch: Dispatch;
};

/** Adds pictures, videos and documents about a patient to "My Files", outside any case. */
export function CameraButton({ appId, nhsNumber, size, children, dispatch }: CameraButtonProps): ReactElement {
  const [showDrawer, setShowDrawer] = useState(false);

  // This return comes after useState, so the hooks run in the same order with and without
  // children.
  if (children) {
    const onClick: StartCapture = (event, mode, captureHint) => {
      // Keeps the press from also reaching handlers of the elements around the caller's control.
      event.stopPropagation();
      addCapturedFiles(dispatch, { mode, captureHint, nhsNumber });
    };
    return <>{children({ onClick })}</>;
  }

  // Reached from the drawer and directly from begin; closing a drawer that isn't open changes
  // nothing.
  function selectMode(mode: CaptureMode): void {
    setShowDrawer(false);
    // Without an appId the patient is asked for first, as for any application but "doctor".
    const addFiles = appId === "doctor" ? addCapturedFiles : addFilesOfPatient;
    addFiles(dispatch, { mode, nhsNumber });
  }

  function begin(): void {
    trackEvent("Click Upload files");
    if (isApp()) setShowDrawer(true);
    else selectMode(MODE_GALLERY);
  }

  const label = isApp() ? "Take a photo or upload a file about a patient" : "Upload a file about a patient";
  return (
    <ButtonContainer className="camera-btn">
      <RoundTooltip title={label}>
        <RoundButton size={size} aria-label={label} onClick={begin}>
          <MaterialIcon name={isApp() ? "camera_alt" : "add_a_photo"} />
        </RoundButton>
      </RoundTooltip>
      {showDrawer && (
        <CaptureDrawer onSelectMode={selectMode} onHide={() => setShowDrawer(false)} dispatch={dispatch} />
      )}
    </ButtonContainer>
  );
}
