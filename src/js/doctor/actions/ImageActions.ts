/*
 * Opens the referrer's file library and declares the actions by which its selection, its picker
 * and the image editor change the store. Only ShowImages does more than carry its argument: it
 * claims the main view, passes on the address and closes the menu. The rest are plain messages, so
 * their effects lie in whatever listens to them.
 */
import { claimMainView } from "../../common/actions/placeOnScreen";
import { UIActions } from "../../common/actions/UIActions";
import type {
  EditedImageResult,
  ImageEditRequest,
  UploadFileEntry,
  UploadReviewRequest,
} from "../../common/records/ImageEditing";
import type { PatientFileRecord } from "../../common/records/PatientFolderRecord";
import type { EmbeddedLibrary, FilePicker, ImagePage, ImageSearchFields } from "../../common/reducers/images";
import { buildActions, type HandlerContext, SimpleAction } from "../../common/utils/buildActions";
import type { Persistent } from "../../common/utils/persistent";

/**
 * Undefined when the library is opened without an address; otherwise a part of the fields may be
 * missing, and the keyword may be null.
 */
type LibraryAddress = (Partial<EmbeddedLibrary> & { keyword?: string | null }) | undefined;

/** The library "My Files". */
export const ImageActions = buildActions({
  ShowImages({ dispatch, dispatchMe }: HandlerContext<LibraryAddress>, address: LibraryAddress): void {
    // The returned check isn't needed, as nothing is awaited here. The claim itself matters: a
    // list still loading for another view finds itself outdated and stays off the screen.
    claimMainView();
    dispatchMe(address);
    dispatch(UIActions.Actions.HideMenu());
  },

  FetchedImages: SimpleAction<ImagePage>(),
  UpdateSearchFields: SimpleAction<Partial<ImageSearchFields>>(),

  SelectImage: SimpleAction<Persistent<PatientFileRecord>>(),
  DeselectImage: SimpleAction<Persistent<PatientFileRecord>>(),
  DeleteSelectedImages: SimpleAction(),

  /** The library as a picker, for linking files from it. */
  ShowImagesModal: SimpleAction<FilePicker>(),
  HideImagesModal: SimpleAction(),

  EditImage: SimpleAction<ImageEditRequest>(),
  EditedImage: SimpleAction<EditedImageResult | null>(),
  EditImages: SimpleAction<UploadReviewRequest>(),
  EditedImages: SimpleAction<UploadFileEntry[] | null>(),
  AddMoreImage: SimpleAction<UploadFileEntry[]>(),
});
