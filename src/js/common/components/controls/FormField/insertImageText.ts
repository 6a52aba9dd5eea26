/*
 * Lets the user pick a picture, crop it, and have its text put into a textarea. Capture, crop and
 * transcription run in turn through dispatched actions, and the insertion follows in a callback.
 * The promise does not wait for that callback. If no picture or no crop comes back, the field
 * stays as it was.
 */
import { captureFiles } from "../../../actions/gatherFiles";
import { UserActions } from "../../../actions/UserActions";
import type { EditedImageResult } from "../../../records/files/ImageEditing";
import { MODE_PHOTO } from "../../../utils/files/captureModes";
import type { Dispatch } from "../../../utils/store/buildActions";
import { getCursorPosition } from "../../../utils/typing/caret";

/** The text of a picture that the user takes or chooses, and cuts to what is wanted, goes in at the caret. */
export async function insertImageText(input: HTMLTextAreaElement, dispatch: Dispatch): Promise<void> {
  // Read before the first await, while the user's place in the text is still the current one.
  const caret = getCursorPosition(input);
  const [picture] = await captureFiles(dispatch, MODE_PHOTO, { multiple: false });
  const cut = picture && (await cutOut(picture.blob, dispatch));
  // Runs also when the crop was given up, but only after `cutOut`, which works on the picture.
  picture?.dropCopy?.();
  if (!cut) return;

  dispatch(
    UserActions.Actions.TranscribeImage({
      file: cut.blob,
      // "Take" before the caret and "5 mg" as the result give "Take 5 mg". The event is fired by
      // hand because `setRangeText` fires no input or change event.
      callback: ({ text }) => {
        const [before, behind] = [input.value.slice(0, caret), input.value.slice(caret)];
        input.setRangeText(gap(before, text) + text + gap(text, behind), caret, caret, "end");
        input.dispatchEvent(new Event("change", { bubbles: true }));
      },
    }),
  );
}

/** Else two figures could become one, also before ".5 mg". */
const gap = (before: string, behind: string): string =>
  /[^\s([]$/.test(before) && /^([^\s.,;:!?)\]]|[.,]\d)/.test(behind) ? " " : "";

/**
 * Turns the callback of `EditImage` into a promise, which settles only when that callback is
 * called.
 */
async function cutOut(file: Blob, dispatch: Dispatch): Promise<EditedImageResult | null> {
  const { ImageActions } = await import("../../../actions/ImageActions");
  return new Promise((callback) => {
    dispatch(ImageActions.Actions.EditImage({ file, cropMode: true, okButton: "Transcribe", callback }));
  });
}
