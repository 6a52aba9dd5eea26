/*
 * Opens the file picker and the image dialogs, and gives their results to the callback in the
 * request that opened them. A request is kept in the `images` slice; the closing handler finds the
 * callback there, calls it, and only then passes its own action on with `dispatchMe`. With no
 * request open, the optional calls do nothing.
 */
import type { DoctorState } from "../../../doctor/store";
import type {
  EditedImageResult,
  ImageEditRequest,
  UploadFileEntry,
  UploadReviewRequest,
} from "../../records/files/ImageEditing";
import type { PatientFileRecord } from "../../records/files/PatientFolderRecord";
import type { FilePicker } from "../../reducers/images";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { plain } from "../../utils/store/persistent";
import { LoadActions } from "../LoadActions";
import { ImageActions } from ".";

/** Dialogs that answer whoever opened them, once. The callback still sees its request in the state. */
export const handOffHandlers = {
  /** The library as a picker, for linking files from it. */
  async ShowImagesModal({ dispatch, dispatchMe }: HandlerContext<FilePicker>, picker: FilePicker): Promise<void> {
    // The picker must be in the state before the search starts, since the search is for the
    // picker's patient.
    dispatchMe(picker);
    dispatch(LoadActions.Actions.ForgetLoad("images"));
    await dispatch(ImageActions.Actions.FetchImages(0));
  },

  HideImagesModal({ currentState, dispatch, dispatchMe }: HandlerContext, isCancelled: boolean): void {
    // A snapshot from before the close: `show` is still read from it after `dispatchMe`.
    const images = currentState<DoctorState>().get("images");
    const picker = images.get("showModal");
    const selected = images.get("selected");
    // A picker gets whole files only if it asks for them with `returnImages`; otherwise it gets
    // their ids, such as [1, 2].
    const chosen = picker?.get("returnImages")
      ? plain<PatientFileRecord[]>(selected)
      : selected.map((file) => file.get("id")).toArray();
    picker?.get("callback")?.(isCancelled ? null : chosen);
    dispatchMe();
    // The picker's answer may still be on its way, and would be shown in the library.
    if (picker && images.get("show")) void dispatch(ImageActions.Actions.FetchImages());
  },

  EditImage: SimpleAction<ImageEditRequest>(),

  EditedImage({ currentState, dispatchMe }: HandlerContext, result: EditedImageResult | null): void {
    currentState<DoctorState>().getIn(["images", "editing", "callback"])?.(result);
    dispatchMe();
  },

  EditImages: SimpleAction<UploadReviewRequest>(),

  EditedImages({ currentState, dispatchMe }: HandlerContext, files: UploadFileEntry[] | null): void {
    currentState<DoctorState>().getIn(["images", "editingImages", "callback"])?.(files);
    dispatchMe();
  },

  // Calls `addMoreCallback`, so `callback` is left for EditedImages to answer.
  AddMoreImage({ currentState, dispatchMe }: HandlerContext, files: UploadFileEntry[]): void {
    currentState<DoctorState>().getIn(["images", "editingImages", "addMoreCallback"])?.(files);
    dispatchMe();
  },
};
