import type { ReactElement } from "react";
import type { PatientFileRecord, PatientFolderRecord } from "../../records/PatientFolderRecord";
import { patientFile, patientFileLink, patientFileThumbnail } from "../../utils/fileAddresses";
import { ImageLightbox, RotateButton } from "../ImageLightbox";
import type { PatientFolderProps } from ".";

type FolderLightboxProps = Omit<PatientFolderProps, "folder"> & {
  folder: PatientFolderRecord;
  /** Those that can be seen, in their order. */
  files: PatientFileRecord[];
  current: PatientFileRecord;
};

/** The open file of a folder; the files before and after it come round in a circle. */
export function FolderLightbox(props: FolderLightboxProps): ReactElement {
  const { dispatch, folder, files, current, masked, onSelectFile, onDeselectFile, onRotateImage } = props;
  const index = files.indexOf(current);
  const next = files[(index + 1) % files.length] ?? current;
  const previous = files.at(index - 1) ?? current;
  const pictureOf = (file: PatientFileRecord): string => patientFileThumbnail(folder.id, file);
  const isPicture = current.contentType?.startsWith("image/");

  async function makeSensitive(): Promise<void> {
    const { ImageActions } = await import("../../../doctor/actions/ImageActions");
    // Selected again, the file comes back with its flag.
    const callback = (): void => onSelectFile(folder.id, current.id);
    dispatch(ImageActions.Actions.MakeImageSensitive({ id: current.id, callback }));
  }

  return (
    <ImageLightbox
      mainSrc={pictureOf(current)}
      nextSrc={pictureOf(next)}
      prevSrc={pictureOf(previous)}
      imageTitle={`${current.name} - ID: ${current.id}`}
      metadata={current.metadata}
      contentType={current.contentType}
      streamingSrc={masked ? undefined : patientFile(folder.id, current)}
      downloadSrc={masked ? undefined : patientFileLink(folder.id, current)}
      hasPid={current.hasPid}
      sensitiveFlag={current.sensitiveFlag}
      disabledFeatures={props.disabledFeatures}
      toolbarButtons={
        onRotateImage && isPicture
          ? [<RotateButton key="rotate" onClick={() => onRotateImage({ id: current.id, folderId: folder.id })} />]
          : []
      }
      onMakeImageSensitive={makeSensitive}
      onCloseRequest={() => onDeselectFile(folder.id)}
      onMoveNextRequest={() => onSelectFile(folder.id, next.id)}
      onMovePrevRequest={() => onSelectFile(folder.id, previous.id)}
    />
  );
}
