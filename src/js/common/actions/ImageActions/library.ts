/*
 * Opens the file library and loads pages of files into it by the search fields in the store.
 * ShowImages writes the keyword first and then has FetchImages load from offset 0. FetchImages
 * takes no search terms itself: queryOf builds the query from the store and the path of the
 * browser's page, so a changed field has to be dispatched before it runs. What the server answers
 * goes back to the store through UpdateSearchFields and FetchedImages.
 */
import type { MapOf } from "immutable";
import type { DoctorState } from "../../../doctor/store";
import type { ImagePage, PatientFileRecord } from "../../records/files/PatientFolderRecord";
import { type EmbeddedLibrary, type ImageSearchFields, type ImagesState, uploadDays } from "../../reducers/images";
import type { UserState } from "../../reducers/user";
import { http } from "../../utils/server/http";
import { path } from "../../utils/server/path";
import { isAssistantDoctor } from "../../utils/session/assistants";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import type { Persistent } from "../../utils/store/persistent";
import { toIsoDate } from "../../utils/times/dates";
import { loader } from "../loader";
import { claimMainView } from "../placeOnScreen";
import { UIActions } from "../UIActions";
import { ImageActions } from ".";

/**
 * Undefined opens the library with no keyword, connection or patient.
 */
type LibraryAddress = (Partial<EmbeddedLibrary> & { keyword?: string | null }) | undefined;

const loadFiles = loader("images");

/** Searching the library, and choosing files in it. */
export const libraryHandlers = {
  async ShowImages(context: HandlerContext<LibraryAddress>, address: LibraryAddress): Promise<void> {
    const { FetchImages, HideImagesModal, UpdateSearchFields } = ImageActions.Actions;
    const { dispatch, dispatchMe, updateHistory } = context;
    claimMainView();
    // An open picker would show this patient's files for another one's case.
    dispatch(HideImagesModal(true));
    dispatchMe(address);
    updateHistory(addressOf(address ?? {}));
    dispatch(UIActions.Actions.HideMenu());
    // A missing keyword is written as null and not left out, so that the word of an earlier search
    // does not go into this query.
    dispatch(UpdateSearchFields({ keyword: address?.keyword ?? null }));
    await dispatch(FetchImages(0));
  },

  /** Without an offset the page that is shown. */
  async FetchImages(context: HandlerContext, offset: number | undefined): Promise<void> {
    const { FetchedImages, UpdateSearchFields } = ImageActions.Actions;
    // Compared with undefined because 0 is a real offset: a plain truth test would skip it, and
    // ShowImages would open on the offset of the former search.
    if (offset !== undefined) context.dispatch(UpdateSearchFields({ offset }));
    // Read after the dispatch above, so that the query carries the new offset.
    const state = context.currentState<DoctorState>();
    const query = queryOf(state.get("images"), state.get("user"));
    context.dispatchMe();
    await loadFiles(context, query, {
      request: (page) => http.get<ImagePage>("/api/images", page),
      show({ items = [], count = 0, ...owners }, { offset, ...search }) {
        context.dispatch(UpdateSearchFields({ offset }));
        // The search is kept as text without its offset: two pages of one search give the same
        // string, another keyword gives a different one.
        context.dispatch(FetchedImages({ items, count, ...owners, search: JSON.stringify(search) }));
      },
    });
  },

  FetchedImages: SimpleAction<ImagePage & { search?: string }>(),
  UpdateSearchFields: SimpleAction<Partial<ImageSearchFields>>(),
  SelectImage: SimpleAction<Persistent<PatientFileRecord>>(),
  DeselectImage: SimpleAction<Persistent<PatientFileRecord>>(),
};

/**
 * Keyword "knee", connection "abc" and number "12" give /documents/knee/abc/12. The connection
 * brings the slashes on both its sides, so the number follows it directly. With nothing given it
 * is /documents.
 */
function addressOf({ keyword, embeddedConnection, emisPatientNumber }: NonNullable<LibraryAddress>): string {
  const searched = keyword ? path`/${keyword}` : "";
  const connected = embeddedConnection ? path`/${embeddedConnection}/` : "";
  return `/documents${searched}${connected}${emisPatientNumber ? path`${emisPatientNumber}` : ""}`;
}

const FILTERS = ["consented", "mimeTypes", "hidden", "filterConnection", "sensitiveFlag"] as const;

/** Whose files are searched depends on the page as well. */
function queryOf(images: MapOf<ImagesState>, user: MapOf<UserState>) {
  const page = window.location.pathname;
  const managesPractice = page.includes("practice") || isAssistantDoctor(user);
  // Holds false or an id. Spreading a falsy value below adds no key, so the query names a practice
  // only if one is being managed. The service and the clinicians work in the same way.
  const practiceId = managesPractice && user.get("currentManagingPracticeId");
  const serviceId = page.includes("service") && user.get("currentManagingServiceId");
  const clinicians = images.get("clinicians");
  const { start, end } = uploadDays(images);
  // An empty string means that the filter is not set, and its name is left out of the query. The
  // test is for exactly that: a filter that is false is still sent.
  const filters = FILTERS.filter((name) => images.get(name) !== "").map((name) => [name, images.get(name)]);
  return {
    keyword: images.get("keyword"),
    from: typedDate(start),
    to: typedDate(end),
    offset: images.get("offset"),
    max: images.get("max"),
    origin: images.get("origin"),
    ...Object.fromEntries(filters),
    ...(practiceId && { practiceId }),
    ...(serviceId && { serviceId }),
    ...(clinicians && { clinicians }),
    ...(page.includes("doctor") && { isFromDoctorPage: true }),
  };
}

/** A date that is half typed, or none, does not narrow the search. */
const typedDate = (text: string): string | null => (toIsoDate(text) ? text : null);
