/*
 * Gets a picture or video from the camera or the library and passes it to `deliver` as a blob.
 * `selectPhotoInApp` asks for permission, fetches the address and gives it to the handler from
 * `onSelectPhotoSuccess`, which resolves the file, transcodes a video, delivers and cleans up.
 * Failures before the handler runs are merely logged; the handler reports those of resolving,
 * reading and delivering itself.
 */
import type { LocalFile } from "../../../platform/camera";
import type { HandlerContext } from "../../utils/store/buildActions";
import { reportFailure } from "../attempt";
import { UIActions } from "../UIActions";
import { whileBusy } from "../whileBusy";
import {
  askPermissions,
  codeOf,
  type Deliver,
  fileUriOf,
  NOT_GRANTED,
  phone,
  read,
  removeFile,
  transcode,
} from "./device";

const { ShowAlert } = UIActions.Actions;

/**
 * This number and the next go to the camera service unchanged, as `sourceType`.
 */
export const PHOTO_LIBRARY = 0;
export const CAMERA = 1;
type PictureSource = typeof PHOTO_LIBRARY | typeof CAMERA;

const FILE_NOT_FOUND = 1;

/** Ends once the file is delivered and nothing of it is left on the device, or when there is none. */
export async function selectPhotoInApp(
  deliver: Deliver,
  source: PictureSource,
  dispatch: HandlerContext["dispatch"],
): Promise<void> {
  try {
    if (await askPermissions()) {
      await onSelectPhotoSuccess(deliver, source, dispatch)(await getPicture(source));
    } else {
      dispatch(ShowAlert(NOT_GRANTED));
    }
  } catch (error) {
    // Also when the user has backed out of the camera or the library.
    console.log("no picture was taken:", error);
  }
}

function getPicture(sourceType: PictureSource): Promise<string | null> {
  const service = phone();
  const options = {
    quality: 50,
    destinationType: 1,
    sourceType,
    saveToPhotoAlbum: false,
    correctOrientation: true,
    mediaType: 2,
    encodingType: 0,
  } as const;
  // Without `takePicture` on the service, `getPicture` serves the camera too, told so by
  // `sourceType`.
  return sourceType === CAMERA && service.takePicture ? service.takePicture(options) : service.getPicture(options);
}

/** Makes the handler that gets the address of the camera service's file. */
export function onSelectPhotoSuccess(
  deliver: Deliver,
  source: PictureSource,
  dispatch: HandlerContext["dispatch"],
): (address: string | null | undefined) => Promise<void> {
  return async (address) => {
    const taken = address && (await resolveTaken(fileUriOf(address), dispatch));
    // Ends quietly for an empty address; if the file could not be resolved, `resolveTaken` has
    // already reported that.
    if (!taken) return;
    // Declared outside the `try`, so that the transcoded copy can be removed after a failure as
    // well.
    let transcoded: LocalFile | undefined;
    try {
      const { type } = await taken.open();
      const blob = await whileBusy({ dispatch }, async () => {
        // A file of type "video/mp4" is transcoded first, while one of type "image/png" is read as
        // it is.
        if (type.startsWith("video/")) {
          const path = await transcode(fileUriOf(address), String(Date.now()));
          transcoded = await phone().resolveFile(fileUriOf(path));
        }
        return read(transcoded ?? taken, "image/jpeg");
      });
      await deliver(blob);
      // A file from the library is the user's own and stays on the device.
      if (source === CAMERA) await removeFile(taken, dispatch);
    } catch (error) {
      reportFailure(error);
    }
    if (transcoded) await removeFile(transcoded, dispatch);
  };
}

async function resolveTaken(fileUri: string, dispatch: HandlerContext["dispatch"]): Promise<LocalFile | undefined> {
  try {
    return await phone().resolveFile(fileUri);
  } catch (error) {
    reportFailure(error);
    if (codeOf(error) === FILE_NOT_FOUND) {
      dispatch(ShowAlert("This file is corrputed and can't be uploaded, please try another one."));
    }
    return undefined;
  }
}
