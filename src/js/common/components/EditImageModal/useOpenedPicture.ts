/*
 * Opens the file of an edit request and keeps the editor's state for it. The picture comes first
 * and becomes the starting edits; only then is the metadata read, so drawing need not wait for it.
 * Later edits go through the returned change function, which works on the newest state.
 */
import type { MapOf } from "immutable";
import { useEffect, useState } from "react";
import { readImageMetadata } from "../../../platform/imageMetadata";
import { reportFailure } from "../../actions/attempt";
import { whileBusy } from "../../actions/whileBusy";
import type { ImageEditRequest, ImageMetadata } from "../../records/files/ImageEditing";
import { isImage } from "../../utils/files/mimeTypes";
import type { Dispatch } from "../../utils/store/buildActions";
import { type Edits, startEdits } from "./edits";
import { openPicture } from "./picture";
import { trackClick } from "./trackClick";

type OpenedPicture = {
  /** None while the picture is being opened, null when it can't be shown. */
  edits: Edits | null | undefined;
  change: (edit: (edits: Edits) => Edits) => void;
  /** Something was drawn, or the crop is another one. */
  isEdited: boolean;
  /** Null while it is being read. */
  metadata: ImageMetadata | null;
};

export function useOpenedPicture(editing: MapOf<ImageEditRequest>, dispatch: Dispatch): OpenedPicture {
  const [edits, setEdits] = useState<Edits | null>();
  const [firstCrop, setFirstCrop] = useState<Edits["cropArea"]>();
  const [metadata, setMetadata] = useState<ImageMetadata | null>(null);

  useEffect(() => {
    const file = editing.get("file");
    const mode = editing.get("cropMode") ? "cropping" : "drawing";
    // The cleanup clears this, so that a slow picture of a former request can't overwrite the
    // state of the present one.
    let isCurrent = true;

    async function open(): Promise<void> {
      const picture = await whileBusy({ dispatch }, () => openPicture(file)).catch(reportFailure);
      if (!isCurrent) return;
      const opened = picture ? startEdits(picture, mode) : null;
      setEdits(opened);
      // The very object that the edits hold, because isEdited compares by identity and not by
      // numbers.
      setFirstCrop(opened?.cropArea);
      if (picture && mode === "cropping") trackClick(`switch mode ${mode}, `);

      const collects = editing.get("collectAttachmentMetadata");
      const read = collects ? await readImageMetadata(file).catch(reportFailure) : {};
      // What was read from the file wins over what the request brought under the same name.
      if (isCurrent) setMetadata({ ...editing.get("metadata"), ...read });
    }

    if (isImage(file)) open();
    return () => {
      isCurrent = false;
    };
  }, [editing, dispatch]);

  // Before opening, both crop areas are undefined and therefore equal, so nothing counts as
  // edited.
  const isEdited = Boolean(edits?.segments.length) || edits?.cropArea !== firstCrop;
  // An edit that comes while there is no picture is dropped.
  return { edits, change: (edit) => setEdits((current) => current && edit(current)), isEdited, metadata };
}
