import type { MapOf } from "immutable";
import { useEffect, useState } from "react";
import { readImageMetadata } from "../../../platform/imageMetadata";
import { reportFailure } from "../../actions/attempt";
import type { ImageMetadata, UploadFileEntry, UploadReviewRequest } from "../../records/files/ImageEditing";
import { isImage } from "../../utils/files/mimeTypes";
import { FILE_PATIENCE, inTurn } from "../../utils/server/inTurn";

export type Entry = UploadFileEntry & { metadata: ImageMetadata; sensitiveFlag: boolean };

type Entries = {
  entries: Entry[];
  /** An entry keeps its index for as long as the review is open. */
  change: (index: number, edit: (entry: Entry) => Partial<Entry>) => void;
};

export function useEntries(editing: MapOf<UploadReviewRequest>): Entries {
  const [entries, setEntries] = useState(() => editing.get("files").map(toEntry));

  const change: Entries["change"] = (index, edit) =>
    setEntries((current) => current.map((entry, at) => (at === index ? { ...entry, ...edit(entry) } : entry)));

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each request
  useEffect(() => {
    if (!editing.get("collectAttachmentMetadata")) return;
    // Each file is in memory as a whole while it is read.
    const afterFormerFile = inTurn(FILE_PATIENCE);
    editing
      .get("files")
      .map(toEntry)
      .forEach(async ({ blob, metadata }, index) => {
        if (!isImage(blob) || Object.keys(metadata).length > 0) return;
        const read = await afterFormerFile(() => readImageMetadata(blob)).catch(reportFailure);
        // The user may have labelled the picture meanwhile.
        change(index, (entry) => ({ metadata: { ...read, ...entry.metadata } }));
      });
  }, [editing]);

  return { entries, change };
}

const toEntry = (file: UploadFileEntry): Entry => ({
  ...file,
  metadata: file.metadata ?? {},
  sensitiveFlag: Boolean(file.sensitiveFlag),
});
