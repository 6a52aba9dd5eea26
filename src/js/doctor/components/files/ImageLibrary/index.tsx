/*
 * Puts the file library together: search area, upload period, grouped files, page buttons and the
 * viewer. Search fields, results and selection live in the store, and this component turns what
 * its parts report into actions on it; just the id of the opened file is its own state. A search
 * stores its fields first and then fetches from an offset, which also closes the viewer. The
 * grouping is worked out from the files at hand, for the list as well as for stepping through the
 * viewer.
 */
import { List, type MapOf } from "immutable";
import { type ReactElement, useState } from "react";
import { ImageActions } from "../../../../common/actions/ImageActions";
import { DrawerButton } from "../../../../common/components/DrawerButton";
import { EmptyListNotice } from "../../../../common/components/lists/EmptyListNotice";
import { Loaded } from "../../../../common/components/lists/Loaded";
import { PageButtons } from "../../../../common/components/lists/PagedTable/PageButtons";
import type { StoreProps } from "../../../../common/immutable-store";
import type { Id } from "../../../../common/records/people/UserRecord";
import type { CommonState } from "../../../../common/reducers/CommonState";
import { isSameId } from "../../../../common/reducers/caseRows";
import { type ImageSearchFields, type ImagesState, uploadDays } from "../../../../common/reducers/images";
import { loadOf } from "../../../../common/reducers/loads";
import { later } from "../../../../common/utils/pages/later";
import { useStepBack } from "../../../../common/utils/pages/useStepBack";
import { isPhoneDevices } from "../../../../common/utils/screen/device";
import { useSteadyProps } from "../../../../common/utils/screen/useSteadyProps";
import { useOverTime } from "../../../../common/utils/times/useOverTime";
import { FileGroups } from "./FileGroups";
import { groupFiles, type LibraryFile } from "./groupFiles";
import { SearchForm } from "./SearchForm";
import type { Clinicians } from "./SearchOptions";
import { SelectionActions, type SelectionSettings } from "./SelectionActions";
import { UploadPeriod } from "./UploadPeriod";

export { SearchWell } from "../../../../common/components/lists/SearchWell";

const { DeselectImage, FetchImages, SelectImage, ShowImages, UpdateSearchFields } = ImageActions.Actions;

/**
 * Imported by a function instead of at the top, which keeps the viewer's code out of this module's
 * own imports. A static import of it would undo that.
 */
const LibraryViewer = later(async () => (await import("./LibraryViewer")).LibraryViewer);

type ImageLibraryProps = StoreProps<Pick<CommonState, "ui" | "user"> & { images: MapOf<ImagesState> }> &
  SelectionSettings & {
    fromDoctorPage?: boolean;
    /** An administrator sees the files of a service and of its clinicians. */
    fromAdminPage?: boolean;
    clinicians?: Clinicians;
    /** Files can be looked at, and nothing else. */
    disabledFeatures?: boolean;
    /** Whose files are listed is settled; every other change of the search takes effect at once. */
    disableNhsNumberSearch?: boolean;
    disableDeleted?: boolean;
    disableConsent?: boolean;
    disableActions?: boolean;
  };

/** "My Files": the files of all patients that the user may see. */
export function ImageLibrary(props: ImageLibraryProps): ReactElement {
  const { store, dispatch, fromAdminPage, disableNhsNumberSearch, disableActions, disabledFeatures } = props;
  const images = store.get("images");
  const user = store.get("user");
  const results = images.get("results");
  const files = results.get("items");
  const page = { offset: images.get("offset"), max: images.get("max"), count: results.get("count") };
  // A new object for every move: the viewer waits to be drawn again, also when there is nowhere to move to.
  const [viewer, setViewer] = useState<{ fileId: Id } | null>(null);
  // Just the id is kept, not the file: after a rotation or a new fetch the record may be a
  // different object, and looking it up by id shows its current state.
  const openViewer = (file: LibraryFile): void => setViewer({ fileId: file.get("id") });
  const closeViewer = (): void => setViewer(null);
  // Files above it may come and go: it shows the same one, or none.
  const viewed = viewer && files.find((file) => isSameId(file.get("id"), viewer.fileId));
  // Setting state while drawing is allowed here because it ends at once: React draws again with
  // viewer null, and the condition no longer holds. Without the check a file that left the page
  // would pop open again if it came back.
  if (viewer && !viewed) closeViewer();
  // Called on every drawing, as hooks must be; the second argument says whether there is a viewer
  // to close.
  useStepBack(closeViewer, Boolean(viewed));

  // The offset is that of the first file wanted, so 0 goes back to the first page. The viewer
  // closes first, since its file may not be on the page that comes.
  function search(offset: number): void {
    closeViewer();
    dispatch(FetchImages(offset));
  }
  function change(fields: Partial<ImageSearchFields>): void {
    // FetchImages is handed no more than an offset, so the new fields have to be in the store
    // before search is called.
    dispatch(UpdateSearchFields(fields));
    // An underscore marks a place not yet filled in, as in "1_-__-____". Such a day is stored but
    // starts no search; changes to other fields have no day at all and pass. Where the keyword can
    // be searched, none of this fetches, and the user submits the form instead.
    const isTypingDate = [fields.start, fields.end].some((day) => day?.includes("_"));
    if (disableNhsNumberSearch && !isTypingDate) search(0);
  }
  function clearKeyword(): void {
    if (!fromAdminPage) {
      // Clearing also drops the GP system's connection and patient number and lifts lockSearch, so
      // the keyword can be typed again.
      dispatch(ShowImages({ keyword: "", emisPatientNumber: null, embeddedConnection: null, lockSearch: false }));
      return;
    }
    // The administrator's page has one address for the library, whatever is searched for.
    dispatch(UpdateSearchFields({ keyword: "" }));
    // UpdateSearchFields is followed by a fetch here, from the first page, because the results
    // still belong to the old keyword.
    search(0);
  }

  const load = loadOf(store, "images");
  const list = useSteadyProps({
    files,
    selected: images.get("selected"),
    groupBy: images.get("groupBy"),
    isOutdated: load === "waiting",
    onOpen: openViewer,
    // isSelected is the state wanted, not the one before the press: true adds the file to the
    // selection, false takes it out.
    onSelect: (file: LibraryFile, isSelected: boolean) => {
      dispatch(isSelected ? SelectImage(file) : DeselectImage(file));
    },
  });
  const hasDrawer = !isPhoneDevices() && !fromAdminPage && !disableActions;
  // The days that nobody has chosen follow the day.
  useOverTime(() => uploadDays(images));

  // The two date ranges behave differently. Days changed in the search form pass through change
  // and may fetch at once, while those in UploadPeriod are merely stored until its button is
  // pressed. Grouping fetches nothing and hands over the current offset, so the page stays the
  // same. The viewer gets the files flattened group by group: Anne, Bo, Anne by patient becomes
  // Anne, Anne, Bo, which is the order that its next and previous follow.
  return (
    <div>
      <SearchForm
        images={images}
        user={user}
        dispatch={dispatch}
        clinicians={fromAdminPage ? props.clinicians : undefined}
        disableNhsNumberSearch={disableNhsNumberSearch}
        disableDeleted={props.disableDeleted}
        disableConsent={props.disableConsent}
        disableActions={disableActions}
        onChange={change}
        onSearch={() => search(0)}
        onClear={clearKeyword}
        onGroup={(groupBy) => dispatch(UpdateSearchFields({ groupBy, offset: page.offset }))}
        actions={
          !disableActions &&
          !disabledFeatures && (
            <SelectionActions
              {...props}
              images={images}
              email={user.get("email")}
              dispatch={dispatch}
              onDeleted={closeViewer}
            />
          )
        }
      />
      <UploadPeriod
        {...uploadDays(images)}
        onChange={(days) => dispatch(UpdateSearchFields(days))}
        onSearch={() => search(0)}
      />
      <Loaded
        load={load}
        what="files"
        onRetry={() => search(page.offset)}
        isEmpty={files.isEmpty()}
        empty={<EmptyListNotice glyph="warning">No images matching the search criteria.</EmptyListNotice>}
      >
        <FileGroups {...list} />
        <PageButtons {...page} onFetchAtOffset={search} />
      </Loaded>
      {hasDrawer && (
        <DrawerButton
          store={store}
          dispatch={dispatch}
          autoShow
          dictationDisabled
          fromDoctorPage={props.fromDoctorPage}
        />
      )}
      {viewed && (
        <LibraryViewer
          // As they stand on the page, where the next one is mostly of the same group.
          files={List(groupFiles(files, images.get("groupBy")).flatMap((group) => group.files))}
          file={viewed}
          email={user.get("email")}
          disabledFeatures={disabledFeatures}
          dispatch={dispatch}
          onMove={openViewer}
          onClose={closeViewer}
        />
      )}
    </div>
  );
}
