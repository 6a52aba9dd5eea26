/*
 * Lets the user look over chosen files before they are sent, and hands the result back through
 * store actions. The entries live in useEntries; opening a picture dispatches a request to the
 * editor, whose callback writes the result into the entry at the same index, while a video only
 * raises the question whether it is sensitive. Finishing sends the entries, cancelling sends null.
 * Everything relies on entries keeping their index while the review is open.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import { type ReactElement, useEffect, useState } from "react";
import { confirmed } from "../../actions/confirmed";
import { holdFiles, UNSENT } from "../../actions/holdFiles";
import type { EditedImageResult, UploadReviewRequest } from "../../records/files/ImageEditing";
import { isImage, isVideo } from "../../utils/files/mimeTypes";
import { isApp } from "../../utils/screen/device";
import { useIdentityKey } from "../../utils/screen/useIdentityKey";
import type { Dispatch } from "../../utils/store/buildActions";
import { MaterialIcon } from "../controls/MaterialIcon";
import { Dialog } from "../dialogs/Dialog";
import { SensitiveConfirmModal as FileConfirmModal } from "../EditImageModal/ConfirmModals";
import { trackClick } from "../EditImageModal/trackClick";
import { nameOf } from "../files/Thumbnail";
import { PatientInfo } from "../patients/PatientInfo";
import classes from "./EditImagesModal.module.css";
import { FileTile } from "./FileTile";
import { instruction } from "./instruction";
import { type Entry, useEntries } from "./useEntries";

/**
 * Passed on for modules that import them from here.
 */
export { isImage, isVideo };

/**
 * Loaded when first needed; later calls get the same module from the loader's cache.
 */
const imageActions = async () => (await import("../../actions/ImageActions")).ImageActions.Actions;

type EditImagesModalProps = { editing: MapOf<UploadReviewRequest>; dispatch: Dispatch };

/** The chosen files, to be looked over before they are sent. */
export function EditImagesModal(props: EditImagesModalProps): ReactElement {
  // Another key mounts Review anew. That is needed because its entries are built from the
  // request's files only on mount, so a new request would otherwise show the old files.
  const key = useIdentityKey(props.editing);
  return <Review key={key} {...props} />;
}

function Review({ editing, dispatch }: EditImagesModalProps): ReactElement {
  // Without a progressIndex, -1 lies below every index, so a resend marks no file as uploaded.
  const {
    title,
    patient,
    okButton,
    imageClassifications,
    resend,
    progressIndex = -1,
    addMoreCallback,
  } = editing.toJSON();
  const { entries, change } = useEntries(editing);
  /** The index of the video. */
  const [showConfirmSensitive, setShowConfirmSensitive] = useState<number | null>(null);

  // The empty list makes it run on mount only; what holdFiles returns is React's cleanup on
  // unmount.
  useEffect(holdFiles, []);

  async function open({ blob, metadata, sensitiveFlag }: Entry, index: number): Promise<void> {
    // Videos don't go to the editor. The index is kept so that the answer reaches the right entry,
    // and null, not 0, means that no question is open.
    if (isVideo(blob)) {
      setShowConfirmSensitive(index);
      return;
    }
    trackClick();
    const { EditImage } = await imageActions();
    dispatch(
      EditImage({
        file: blob,
        metadata,
        imageClassifications,
        sensitiveFlag,
        // A missing result leaves the entry as it was. The edit receives the entry as it is at
        // that moment and not the one that was opened, so metadata read in the meantime is kept.
        callback: (result) => result && change(index, (entry) => edited(entry, result)),
      }),
    );
  }

  function flagSensitive(index: number): void {
    // change merges this into the entry, so blob and metadata stay. The tile is disabled from then
    // on.
    change(index, () => ({ sensitiveFlag: true }));
    setShowConfirmSensitive(null);
  }

  // Sends the entries along with their edits and flags, so that work done so far isn't lost when
  // files are added.
  async function addMore(): Promise<void> {
    const { AddMoreImage } = await imageActions();
    dispatch(AddMoreImage(entries));
  }

  // A list means go on with these files, null means that the user gave up.
  async function finish(files: Entry[] | null): Promise<void> {
    const { EditedImages } = await imageActions();
    dispatch(EditedImages(files));
  }

  async function cancel(): Promise<void> {
    const question = "Are you sure you want to cancel the operation?";
    // After a broken-off upload, the notice about unsent files comes before the question.
    const message = resend ? `${UNSENT} ${question}` : question;
    // Any other answer changes nothing, and the review stays open.
    if (await confirmed({ dispatch }, { message })) await finish(null);
  }

  return (
    <Dialog
      title={title || "Edit images"}
      footer={
        <>
          <Button danger onClick={cancel}>
            Cancel
          </Button>
          <Button type="primary" onClick={() => finish(entries)}>
            {okButton || "Upload"}
          </Button>
        </>
      }
    >
      {patient && <PatientInfo {...patient} />}
      <p className="text-center">{instruction({ files: entries, resend, imageClassifications })}</p>
      <ul className={classes.tiles}>
        {entries.map((entry, index) => (
          <FileTile
            // biome-ignore lint/suspicious/noArrayIndexKey: the order never changes, and an edited file is another one
            key={index}
            entry={entry}
            uploaded={resend ? index <= progressIndex : undefined}
            onOpen={() => open(entry, index)}
          />
        ))}
        {addMoreCallback && (
          <li className={classes.tile}>
            <button type="button" className={classes.file} aria-label="Add more..." onClick={addMore}>
              <span className={classes.more}>
                <MaterialIcon name={isApp() ? "photo_camera" : "add_a_photo"} />
              </span>
              {!isApp() && <div className={classes.caption}>Add more...</div>}
            </button>
          </li>
        )}
      </ul>
      {showConfirmSensitive !== null && (
        <SensitiveConfirmModal
          onCancel={() => setShowConfirmSensitive(null)}
          onConfirm={() => flagSensitive(showConfirmSensitive)}
        />
      )}
    </Dialog>
  );
}

/**
 * The shared confirmation with its wording set to a video.
 */
export function SensitiveConfirmModal(choice: { onCancel: () => void; onConfirm: () => void }): ReactElement {
  return <FileConfirmModal {...choice} what="video" />;
}

/** The new picture keeps the name of the file that it came from. */
function edited({ blob, metadata }: Entry, result: EditedImageResult): Partial<Entry> {
  const { blob: picture } = result;
  // A plain Blob has no name, so it is wrapped in a File under the old one. The type is that of
  // the new picture: rash.png may thus hold image/jpeg.
  const named =
    picture instanceof File && picture.name ? picture : new File([picture], nameOf(blob), { type: picture.type });
  // Under the same name, the editor's metadata replaces the entry's. The flag is taken from the
  // result alone, so a result without one clears it.
  return {
    blob: named,
    metadata: { ...metadata, ...result.metadata },
    sensitiveFlag: Boolean(result.sensitiveFlag),
  };
}
