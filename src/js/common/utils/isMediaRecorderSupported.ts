/*
 * Speech counts as recordable in the phone application, and elsewhere where the browser offers
 * both MediaRecorder and getUserMedia.
 */
import { isApp } from "./device";

/** Whether speech can be recorded here. */
export function isMediaRecorderSupported(): boolean {
  const canRecord = "MediaRecorder" in window && typeof navigator.mediaDevices?.getUserMedia === "function";
  if (!isApp() && !canRecord) console.log("this browser cannot record speech");
  return isApp() || canRecord;
}
