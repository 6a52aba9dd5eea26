import type { ReactElement, ReactNode } from "react";
import { isApp } from "../../utils/screen/device";
import { DicomViewer } from "../DicomViewer";
import { ClickToDownload } from "./ClickToDownload";
import { downloadLoop } from "./downloadLoop";
import type { FileProps } from "./mediaTypes";
import { PdfLightbox } from "./PdfLightbox";
import { VideoPanel } from "./VideoPanel";

type MediumProps = {
  /** None for the files beside the current one, which are pictures only. */
  file?: FileProps;
  /** The address of the file's picture. */
  imageSrc: string;
  /** The file's picture as it is drawn while nothing can be done with it. */
  picture: ReactNode;
  /** The picture that can be zoomed: what there is to see of most files. */
  children: ReactElement;
};

/** A file in the way that suits its type. */
export function Medium({ file, imageSrc, picture, children }: MediumProps): ReactElement {
  if (!file) return children;
  const { contentType = "", streamingSrc, downloadSrc, code, dateOfBirth, metadata, triagehubs } = file;
  const isStudy =
    contentType === "application/dicom" || (contentType === "application/zip" && metadata?.dicomzip === "true");
  if (isStudy) return <DicomViewer key={streamingSrc} src={streamingSrc} metadata={metadata} />;
  const download = (): unknown => downloadLoop(downloadSrc, { code, dateOfBirth });
  if (contentType.startsWith("video/") && streamingSrc) {
    return <VideoPanel key={streamingSrc} src={streamingSrc} onDownload={downloadSrc ? download : undefined} />;
  }
  if (contentType.startsWith("image/") || triagehubs) return children;
  if (contentType.includes("pdf") && !isApp()) {
    return <PdfLightbox downloadSrc={downloadSrc} code={code} dateOfBirth={dateOfBirth} imageSrc={imageSrc} />;
  }
  return (
    <ClickToDownload label="Download file" onClick={download}>
      {picture}
    </ClickToDownload>
  );
}
