import { webrtcDetector } from "../../platform/webrtcDetector";
import { isApp } from "./device";

/** Whether this browser can hold a video call, by the detector's last survey: call its `load` first. */
export function isWebrtcSupported(): boolean {
  const { isWebrtcSupported: supported, hasWebcam, hasMicrophone } = webrtcDetector();
  return !isApp() && supported && hasWebcam && hasMicrophone;
}
