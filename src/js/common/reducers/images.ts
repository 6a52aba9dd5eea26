import { List, type MapOf } from "immutable";
import type { FavouriteSpecialistActions } from "../../doctor/actions/FavouriteSpecialistActions";
import type { LiveCallActions } from "../../doctor/actions/LiveCallActions";
import type { ImageActions } from "../actions/ImageActions";
import type { UserActions } from "../actions/UserActions";
import type { ImageEditRequest, UploadReviewRequest } from "../records/files/ImageEditing";
import type { ImagePage, PatientFileRecord } from "../records/files/PatientFolderRecord";
import type { Id } from "../records/people/UserRecord";
import { createReducer } from "../utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../utils/store/persistent";
import { SHOWN_DATE } from "../utils/times/dates";
import { ukTime } from "../utils/times/ukTime";
import { isSameId } from "./caseRows";
import { giveWay, type Views } from "./giveWay";

/** What the library is searched by. Filters that are empty or missing filter nothing. */
export type ImageSearchFields = {
  /** An NHS number, a name or a date of birth. */
  keyword: string | null;
  offset: number;
  /** "DD/MM/YYYY", as typed; null as long as nobody has chosen a day (`uploadDays`). */
  start: string | null;
  end: string | null;
  consented: string | null;
  /** The user's own files; false: those of the practice. */
  origin: boolean;
  filterConnection: string | null;
  /** Deleted files only. */
  hidden: boolean | string;
  groupBy: "date" | "patient" | "uploader" | "fileType";
  clinicians: Id | null;
  mimeTypes?: string;
  sensitiveFlag?: string;
};

/** From which GP system the library was opened, and on which of its patients. */
export type EmbeddedLibrary = {
  emisPatientNumber: string | null;
  embeddedConnection: string | null;
  /** The search is held to that patient. */
  lockSearch?: boolean;
};

/** The library as a picker: the callback gets the chosen files, or null when the user gives up. */
export type FilePicker = {
  nhsNumber?: string;
  /** Whole records are wanted rather than ids. */
  returnImages?: boolean;
  callback?: (chosen: (Id | PatientFileRecord)[] | null) => void;
};

export type ImagesState = ImageSearchFields &
  EmbeddedLibrary & {
    show: boolean;
    max: number;
    results: Persistent<ImagePage>;
    /** What the results were searched by, whichever page of them is shown. */
    search: string;
    selected: List<Persistent<PatientFileRecord>>;
    showModal: MapOf<FilePicker> | null;
    /** As it was before a picker took its search. */
    library?: MapOf<ImagesState>;
    editing: MapOf<ImageEditRequest> | null;
    editingImages: MapOf<UploadReviewRequest> | null;
    /** Files that did not arrive come back at any time. */
    nextReviews: List<MapOf<UploadReviewRequest>>;
  };

export const INITIAL_IMAGES_STATE = mapOf<ImagesState>({
  show: false,
  keyword: "",
  offset: 0,
  max: 18,
  start: null,
  end: null,
  consented: "",
  origin: true,
  filterConnection: null,
  results: persist<ImagePage>({ count: 0, items: [] }),
  search: "",
  selected: List(),
  showModal: null,
  editing: null,
  hidden: false,
  editingImages: null,
  nextReviews: List(),
  groupBy: "date",
  emisPatientNumber: null,
  embeddedConnection: null,
  clinicians: null,
});

/** Between which days the files were uploaded: within the last month, unless somebody has chosen others. */
export function uploadDays(images: MapOf<ImagesState>): { start: string; end: string } {
  return {
    start: images.get("start") ?? ukTime().subtract(1, "month").format(SHOWN_DATE),
    end: images.get("end") ?? ukTime().format(SHOWN_DATE),
  };
}

const hide = (state: MapOf<ImagesState>): MapOf<ImagesState> => state.set("show", false);

const showNextReview = (state: MapOf<ImagesState>): MapOf<ImagesState> =>
  patch(state, {
    editingImages: state.get("nextReviews").first() ?? null,
    nextReviews: state.get("nextReviews").shift(),
  });

/** The file library "My Files", and the editors of pictures on their way to the server. */
export const images = createReducer(INITIAL_IMAGES_STATE)
  .reactTo<typeof ImageActions>({
    ShowImages: (state, { emisPatientNumber, embeddedConnection, lockSearch } = {}) =>
      patch(state, {
        show: true,
        emisPatientNumber: emisPatientNumber ?? null,
        embeddedConnection: embeddedConnection ?? null,
        lockSearch,
      }),
    FetchedImages: (state, { search = "", ...page }) =>
      patch(state, {
        results: persist<ImagePage>(page),
        search,
        // What was ticked in another search would be out of sight.
        ...(search !== state.get("search") && { selected: List() }),
      }),
    UpdateSearchFields: (state, fields) =>
      patch(state, { ...fields, ...(fields.offset === undefined && { selected: List() }) }),

    SelectImage: (state, file) => state.update("selected", (selected) => selected.push(file)),
    DeselectImage: (state, file) =>
      state.update("selected", (selected) => selected.filterNot((one) => isSameId(one.get("id"), file.get("id")))),
    DeleteSelectedImages: (state) => state.set("selected", List()),

    ShowImagesModal: (state, picker) =>
      patch(state, {
        showModal: mapOf(picker),
        library: state.get("library") ?? state,
        selected: List(),
        results: INITIAL_IMAGES_STATE.get("results"),
        keyword: picker.nhsNumber ?? null,
        // Filters of the library would hide a patient's files out of sight.
        consented: null,
        hidden: false,
        mimeTypes: "",
        filterConnection: "",
        sensitiveFlag: "",
      }),
    HideImagesModal: (state) =>
      patch(state.get("library") ?? state, {
        show: state.get("show"),
        showModal: null,
        start: state.get("start"),
        end: state.get("end"),
        origin: state.get("origin"),
        editing: state.get("editing"),
        editingImages: state.get("editingImages"),
        nextReviews: state.get("nextReviews"),
      }),

    EditImage: (state, request) => state.set("editing", mapOf(request)),
    EditedImage: (state) => state.set("editing", null),
    EditImages: (state, request) =>
      state.get("editingImages")
        ? state.update("nextReviews", (reviews) => reviews.push(mapOf(request)))
        : state.set("editingImages", mapOf(request)),
    EditedImages: showNextReview,
    AddMoreImage: showNextReview,
  })
  .reactTo<typeof FavouriteSpecialistActions>({ FetchSpecialists: hide })
  .reactToEvery<typeof LiveCallActions>({ Opened: hide })
  .reactTo<typeof UserActions>({ ShowLearningZone: hide })
  // The specialists' list hides the library when it is asked for, not when it comes.
  .reactTo<Views>(giveWay(hide, ["ShowImages", "FetchedSpecialists"]))
  .build();
