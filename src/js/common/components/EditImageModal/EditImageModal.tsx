/*
 * The dialog in which one file is edited, flagged and labelled before it is sent. The request
 * comes from the store; the opened picture and its edits come from useOpenedPicture, while pen,
 * label and flag are state of the editor. The tools and the picture area change the edits through
 * one shared function. Saving checks label and crop, renders the picture and dispatches the
 * result; cancelling dispatches null. The canvas ref is shared with the picture area, because its
 * width gives the scale for rendering.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import { type ReactElement, useEffect, useRef, useState } from "react";
import { attempt } from "../../actions/attempt";
import { UIActions } from "../../actions/UIActions";
import type { EditedImageResult, ImageEditRequest, ImageMetadata } from "../../records/files/ImageEditing";
import type { ImageClassification } from "../../records/services/ServiceRecord";
import { isImage, isVideo } from "../../utils/files/mimeTypes";
import { useIdentityKey } from "../../utils/screen/useIdentityKey";
import type { Dispatch } from "../../utils/store/buildActions";
import { centred } from "../../utils/texts/markup";
import { MaximisedModal } from "../dialogs/MaximisedModal";
import { ButtonBar, ImageLabelSelect, Tool } from "./ButtonBar";
import { SensitiveConfirmModal } from "./ConfirmModals";
import { DrawingTools } from "./DrawingTools";
import classes from "./EditImageModal.module.css";
import { Lightbulb } from "./Lightbulb";
import { PictureArea } from "./PictureArea";
import { renderPicture } from "./picture";
import type { Pen } from "./segments";
import { trackClick } from "./trackClick";
import { useOpenedPicture } from "./useOpenedPicture";

const { ShowAlert } = UIActions.Actions;

const CHOOSE_LABEL = centred("Please select an image label before continuing.");
const CROP_FIRST = centred("Please crop the image to highlight the important feature before continuing.");

type EditImageModalProps = { editing: MapOf<ImageEditRequest>; dispatch: Dispatch };

/** One file before it is sent: a picture can be drawn on, cropped, turned and labelled, and all can be flagged. */
export function EditImageModal(props: EditImageModalProps): ReactElement {
  // React mounts a new Editor when the key changes, so pen, label, flag and an open confirmation
  // don't carry over to the next request.
  const key = useIdentityKey(props.editing);
  return <Editor key={key} {...props} />;
}

function Editor({ editing, dispatch }: EditImageModalProps): ReactElement {
  const request = editing.toJSON();
  const { file, cropMode, okButton, imageClassifications = [], collectAttachmentMetadata } = request;
  const isAnImage = isImage(file);
  // The lightbulb is offered if metadata is to be collected or the request brought some along.
  const hasMetadata = collectAttachmentMetadata || Object.keys(request.metadata ?? {}).length > 0;

  // The edits have three states: undefined while the picture is being opened, null if it can't be
  // shown, and otherwise an object. The tools are there for the first and the last, the notice for
  // null alone.
  const { edits, change, isEdited, metadata } = useOpenedPicture(editing, dispatch);
  // An editor opened for cropping starts with the large pen.
  const [pen, setPen] = useState<Pen>({ penSize: cropMode ? 30 : 15, penColor: "black" });
  const [imageClassification, setImageClassification] = useState<ImageClassification>();
  const [sensitiveFlag, setSensitiveFlag] = useState(Boolean(request.sensitiveFlag));
  const [showConfirmSensitive, setShowConfirmSensitive] = useState(false);
  const surface = useRef<HTMLCanvasElement>(null);
  const isOpen = useRef(false);
  // The flag is set in the effect and not just as a starting value, since React's strict mode runs
  // cleanup and effect once more in development, after which it would stay false.
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  async function close(result: EditedImageResult | null): Promise<void> {
    const { ImageActions } = await import("../../actions/ImageActions");
    // Another file's editor may be open by now: this result is not for it.
    if (isOpen.current) dispatch(ImageActions.Actions.EditedImage(result));
  }

  function onCancel(): void {
    trackClick("cancel btn ");
    close(null);
  }

  // Gives the untouched file if there is nothing to edit, or nothing if rendering brought no blob.
  async function render(): Promise<Blob | undefined> {
    if (!edits) return file;
    const { width } = edits.picture;
    // Turns screen pixels into picture pixels, so that strokes come out as thick as they looked: a
    // picture 1600 wide on a canvas 800 wide gives 2. Without a canvas it is 1.
    const scale = width / (surface.current?.width ?? width);
    return attempt({ dispatch }, () => renderPicture({ ...edits, scale }));
  }

  async function onEditedImage(): Promise<void> {
    trackClick("save btn ");
    // Files that aren't images go out unchanged, with the request's own metadata, and skip the
    // label and crop checks.
    if (!isAnImage) {
      close({ ...request, blob: file, sensitiveFlag });
      return;
    }
    // A label is required as soon as there are any to choose from.
    if (imageClassifications.length > 0 && !imageClassification) {
      dispatch(ShowAlert(CHOOSE_LABEL));
      return;
    }
    // What can't be shown can't be cropped, either.
    if (imageClassification?.requiresTagging && edits && !edits.cropArea) {
      dispatch(ShowAlert(CROP_FIRST));
      return;
    }
    const blob = await render();
    // Without a blob the editor stays open and the edits are kept. The label is spread last, so it
    // wins over entries of the same name in the picture's metadata.
    if (blob) close({ blob, metadata: { ...metadata, ...labelling(imageClassification) }, sensitiveFlag });
  }

  function flagSensitive(): void {
    setSensitiveFlag(true);
    setShowConfirmSensitive(false);
  }

  // Applies to images alone; for other files the metadata isn't waited for.
  const isPending = isAnImage && !metadata;
  // Closing is limited to the buttons while there are edits or the flag differs from the one in
  // the request. A file that arrived flagged therefore doesn't count as changed.
  return (
    <MaximisedModal
      show
      title="Edit image"
      hideTitle
      onHide={() => close(null)}
      onlyByButton={isEdited || sensitiveFlag !== Boolean(request.sensitiveFlag)}
      footer={
        <>
          <Button danger onClick={onCancel}>
            Cancel
          </Button>
          <Button
            type="primary"
            disabled={isPending}
            title={isPending ? "Please wait while metadata of image is still being extracted." : undefined}
            onClick={onEditedImage}
          >
            {okButton || "Save"}
          </Button>
        </>
      }
    >
      <ButtonBar>
        {isAnImage && edits !== null && (
          <DrawingTools edits={edits} onChange={change} pen={pen} onPenChanged={setPen} dispatch={dispatch} />
        )}
        <Tool
          icon="visibility_off"
          title="Flagged as Sensitive"
          disabled={sensitiveFlag}
          onClick={() => {
            trackClick("sensitive ");
            // Opens the question and nothing more; the flag is set by flagSensitive after
            // confirmation, and the button is disabled from then on.
            setShowConfirmSensitive(true);
          }}
        >
          Flagged as Sensitive
        </Tool>
        {imageClassifications.length > 0 && (
          <ImageLabelSelect
            labels={imageClassifications}
            chosen={imageClassification}
            onChoose={setImageClassification}
          />
        )}
        {isAnImage && hasMetadata && <Lightbulb metadata={metadata} />}
      </ButtonBar>
      {edits && <PictureArea edits={edits} onChange={change} pen={pen} surface={surface} />}
      {edits === null && <p className={classes.notice}>This picture can't be shown here. You can still save it.</p>}
      {isVideo(file) && <i className={`fa fa-file-o ${classes.file}`} aria-hidden="true" />}
      {showConfirmSensitive && (
        <SensitiveConfirmModal onCancel={() => setShowConfirmSensitive(false)} onConfirm={flagSensitive} />
      )}
    </MaximisedModal>
  );
}

/**
 * Without a label this is an empty object, which adds nothing when spread into the metadata.
 */
const labelling = (label?: ImageClassification): ImageMetadata =>
  label ? { "Vornalix/ImageClassificationId": label.id, "Vornalix/ImageClassificationLabel": label.name } : {};
