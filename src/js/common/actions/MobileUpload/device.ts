import { type Camera, camera, type DeviceError, type LocalFile, type VideoInfo } from "../../../platform/camera";
import { isAndroid, isApp, systemVersion } from "../../utils/screen/device";
import type { HandlerContext } from "../../utils/store/buildActions";
import { html } from "../../utils/texts/markup";
import { reportFailure } from "../attempt";
import { UIActions } from "../UIActions";

/**
 * Gets each file that was taken or chosen; nothing when that failed or the user gave up. What it promises is waited for
 * before the phone's own copy is removed.
 */
export type Deliver = (file: Blob) => unknown;

export const NOT_GRANTED = "Please grant Vornalix the permissions to read and write from your device.";

/** Whoever asks for it is inside the phone application. */
export function phone(): Camera {
  const phoneCamera = camera();
  if (!phoneCamera) throw new Error("This device has no camera service");
  return phoneCamera;
}

/** From version 13 on, Android tells media apart from other files. */
const FORMER_PERMISSIONS = ["READ_EXTERNAL_STORAGE", "WRITE_EXTERNAL_STORAGE", "CAMERA"];
const PERMISSIONS = ["READ_MEDIA_IMAGES", "READ_MEDIA_VIDEO", "READ_MEDIA_AUDIO", "CAMERA"];

export function askPermissions(): Promise<boolean> {
  const isFormer = isApp() && isAndroid() && systemVersion() < 13;
  return phone().askPermissions(isFormer ? FORMER_PERMISSIONS : PERMISSIONS);
}

export const codeOf = (error: unknown): number | undefined => (error as DeviceError | null)?.code;

export const fileUriOf = (path: string): string => (path.startsWith("file://") ? path : `file://${path}`);

/** Small enough to be sent. Gives the new file's path. */
export function transcode(fileUri: string, outputFileName: string): Promise<string> {
  return phone().transcodeVideo({
    fileUri,
    outputFileName,
    outputFileType: "mpeg4",
    optimizeForNetworkUse: true,
    saveToLibrary: false,
    maintainAspectRatio: true,
    width: 640,
    progress: (done) => console.log("video compression", done),
  });
}

export async function read(file: LocalFile, typeOfUnknown: string): Promise<Blob> {
  const content = await file.open();
  return new Blob([await content.arrayBuffer()], { type: content.type || typeOfUnknown });
}

/** Nothing of a patient stays on the device unnoticed. */
export async function removeFile(
  file: LocalFile | Promise<LocalFile>,
  dispatch: HandlerContext["dispatch"],
): Promise<void> {
  try {
    await (await file).remove();
  } catch (error) {
    reportFailure(error);
    const message = html`There was an error removing the captured file from your device. <br>Please delete the file manually. [Code: ${codeOf(error) ?? "UNK"}]`;
    dispatch(UIActions.Actions.ShowAlert(message));
  }
}

export const sizeOf = ({ width, height, size }: VideoInfo): string =>
  `${width}x${height}, ${Math.round(size / 1024)} kB`;
