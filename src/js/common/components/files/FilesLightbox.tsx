import type { ReactElement } from "react";
import type { PatientFileRecord } from "../../records/files/PatientFolderRecord";
import type { Id } from "../../records/people/UserRecord";
import type { PatientProof } from "../../utils/files/fileAddresses";
import { later } from "../../utils/pages/later";
import { useStepBack } from "../../utils/pages/useStepBack";

const ImageLightbox = later(async () => (await import("../ImageLightbox")).ImageLightbox);

/** A file as the viewer shows it. */
export type LightboxItem = Pick<PatientFileRecord, "contentType" | "metadata" | "hasPid" | "sensitiveFlag"> & {
  id: Id;
  /** A picture of it. */
  src: string;
  /** Absent where the reader may not see what the file holds. */
  streamingSrc?: string;
  downloadLink?: string;
  caption: string;
};

type FilesLightboxProps = PatientProof & {
  items: LightboxItem[];
  /** Of the one that is open. */
  index: number;
  onMove: (step: 1 | -1) => void;
  onClose: () => void;
  toolbarButtons?: ReactElement[];
};

/** One of several files that are read together. */
export function FilesLightbox(props: FilesLightboxProps): ReactElement | null {
  const { items, index, onMove, onClose, ...viewer } = props;
  const item = items[index];
  useStepBack(onClose, item !== undefined);
  if (!item) return null;
  const { src, streamingSrc, downloadLink, caption, contentType, metadata, sensitiveFlag, hasPid } = item;
  return (
    <ImageLightbox
      {...viewer}
      mainSrc={src}
      nextSrc={items[(index + 1) % items.length]?.src}
      prevSrc={items.at(index - 1)?.src}
      contentType={contentType}
      streamingSrc={streamingSrc}
      downloadSrc={downloadLink}
      metadata={metadata}
      sensitiveFlag={sensitiveFlag}
      hasPid={hasPid}
      imageTitle={caption}
      onCloseRequest={onClose}
      onMoveNextRequest={() => onMove(1)}
      onMovePrevRequest={() => onMove(-1)}
    />
  );
}
