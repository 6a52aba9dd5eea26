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
  /** Null while it is being read. */
  metadata: ImageMetadata | null;
};

export function useOpenedPicture(editing: MapOf<ImageEditRequest>, dispatch: Dispatch): OpenedPicture {
  const [edits, setEdits] = useState<Edits | null>();
  const [metadata, setMetadata] = useState<ImageMetadata | null>(null);

  useEffect(() => {
    const file = editing.get("file");
    const mode = editing.get("cropMode") ? "cropping" : "drawing";
    let isCurrent = true;

    async function open(): Promise<void> {
      const picture = await whileBusy({ dispatch }, () => openPicture(file)).catch(reportFailure);
      if (!isCurrent) return;
      setEdits(picture ? startEdits(picture, mode) : null);
      if (picture && mode === "cropping") trackClick(`switch mode ${mode}, `);

      const collects = editing.get("collectAttachmentMetadata");
      const read = collects ? await readImageMetadata(file).catch(reportFailure) : {};
      if (isCurrent) setMetadata({ ...editing.get("metadata"), ...read });
    }

    if (isImage(file)) open();
    return () => {
      isCurrent = false;
    };
  }, [editing, dispatch]);

  return { edits, change: (edit) => setEdits((current) => current && edit(current)), metadata };
}
