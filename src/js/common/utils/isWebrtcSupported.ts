import { webrtcDetector } from "../../platform/webrtcDetector";
import { isApp } from "./screen/device";

/** Whoever waits for the survey must not wait for ever. */
const PATIENCE = 3000;

/** Has the detector look for camera and microphone. */
export function surveyDevices(): Promise<void> {
  return new Promise((done) => {
    setTimeout(done, PATIENCE);
    webrtcDetector().load(done);
  });
}

/** Whether this browser can hold a video call, by the last survey. */
export function isWebrtcSupported(): boolean {
  const { isWebrtcSupported: supported, hasWebcam, hasMicrophone } = webrtcDetector();
  return !isApp() && supported && hasWebcam && hasMicrophone;
}
