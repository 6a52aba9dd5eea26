import { camera } from "../../platform/camera";
import type { UploadFileEntry, UploadReviewRequest } from "../records/files/ImageEditing";
import { ACCEPT_LISTS, type CaptureHint, type CaptureMode, MODE_PHOTO, MODE_VIDEO } from "../utils/files/captureModes";
import { chooseFiles, type FileChoice } from "../utils/files/chooseFiles";
import type { HandlerContext } from "../utils/store/buildActions";
import { CAMERA, PHOTO_LIBRARY, recordVideo, selectPhotoInApp } from "./MobileUpload";
import { dropCopies } from "./sendEach";

type Gathering = {
  mode: CaptureMode;
  captureHint?: CaptureHint;
  /** Files that are there already; without any the user is asked for the first ones. */
  files?: Blob[];
  /** What the list holds for a new file. */
  toEntry?: (blob: Blob) => UploadFileEntry;
  review: Pick<UploadReviewRequest, "title" | "okButton" | "imageClassifications">;
};

/** On their way from the moment when the user begins to choose; null when they give up. */
export type ChosenFiles = Promise<UploadFileEntry[] | null>;

/** Files that the user takes or chooses, adds to and looks over. */
export async function gatherFiles(
  dispatch: HandlerContext["dispatch"],
  { mode, captureHint, files: given = [], toEntry = (blob) => ({ blob }), review }: Gathering,
): ChosenFiles {
  async function capture(): Promise<UploadFileEntry[]> {
    const taken = await captureFiles(dispatch, mode, { capture: captureHint });
    return taken.map((file) => ({ ...file, ...toEntry(file.blob) }));
  }

  let files = given.length > 0 ? given.map(toEntry) : await capture();
  while (files.length > 0) {
    const answer = await reviewed(dispatch, { ...review, files });
    if (!answer.files) dropCopies(files);
    if (!answer.wantsMore) return answer.files;
    files = [...answer.files, ...(await capture())];
  }
  return null;
}

/** From the phone's camera or library, elsewhere from the device's files; none when the user gives up. */
export async function captureFiles(
  dispatch: HandlerContext["dispatch"],
  mode: CaptureMode,
  choice?: FileChoice,
): Promise<UploadFileEntry[]> {
  if (!camera()) return (await chooseFiles(ACCEPT_LISTS[mode], choice)).map((blob) => ({ blob }));
  return new Promise((resolve) => {
    const deliver = (blob: Blob): Promise<void> => new Promise((dropCopy) => resolve([{ blob, dropCopy }]));
    const finished =
      mode === MODE_VIDEO
        ? recordVideo(deliver, dispatch)
        : selectPhotoInApp(deliver, mode === MODE_PHOTO ? CAMERA : PHOTO_LIBRARY, dispatch);
    finished.then(() => resolve([]));
  });
}

type Reviewed = { wantsMore: true; files: UploadFileEntry[] } | { wantsMore: false; files: UploadFileEntry[] | null };

async function reviewed(dispatch: HandlerContext["dispatch"], request: UploadReviewRequest): Promise<Reviewed> {
  const { ImageActions } = await import("./ImageActions");
  return new Promise((resolve) => {
    // The review closes only after it has called back: what follows has to wait for the next turn.
    const answer = (reviewed: Reviewed): unknown => setTimeout(() => resolve(reviewed));
    dispatch(
      ImageActions.Actions.EditImages({
        ...request,
        collectAttachmentMetadata: true,
        addMoreCallback: (files) => answer({ wantsMore: true, files }),
        callback: (files) => answer({ wantsMore: false, files }),
      }),
    );
  });
}
