/*
 * Shows the open file in the image viewer and turns the viewer's requests into calls of the
 * folder's handlers. Moving on merely asks for a neighbour to be selected; the picture changes
 * once another current file comes in as a prop. For masked folders the addresses for streaming and
 * downloading are left out, while the thumbnails remain.
 */
import type { ReactElement } from "react";
import type { PatientFileRecord, PatientFolderRecord } from "../../records/files/PatientFolderRecord";
import { patientFile, patientFileLink, patientFileThumbnail } from "../../utils/files/fileAddresses";
import { ImageLightbox, RotateButton } from "../ImageLightbox";
import type { FolderViewOptions } from "./FolderView";

type FolderLightboxProps = FolderViewOptions & {
  folder: PatientFolderRecord;
  /** Those that can be seen, in their order. */
  files: PatientFileRecord[];
  current: PatientFileRecord;
  /** From where the user goes on, if not from there. */
  position?: PatientFileRecord;
};

/** The open file of a folder; the files before and after it come round in a circle. */
export function FolderLightbox(props: FolderLightboxProps): ReactElement {
  const { dispatch, folder, files, current, position = current } = props;
  const { masked, onSelectFile, onDeselectFile, onRotateImage } = props;
  // In a list of three, the last file has index 2, and 3 % 3 leads back to the first. An empty
  // list yields undefined, so the file stands in for its own neighbour.
  const after = (file: PatientFileRecord): PatientFileRecord => files[(files.indexOf(file) + 1) % files.length] ?? file;
  // For the first file the index is -1, which at() counts from the end, giving the last file.
  const before = (file: PatientFileRecord): PatientFileRecord => files.at(files.indexOf(file) - 1) ?? file;
  const pictureOf = (file: PatientFileRecord): string => patientFileThumbnail(folder.id, file);
  // Files without a content type don't count as pictures and get no button for turning.
  const isPicture = current.contentType?.startsWith("image/");

  // The actions are loaded only when somebody marks a file. The callback selects the same file
  // once more, since the flag shown here comes from the record and not from this call.
  async function makeSensitive(): Promise<void> {
    const { ImageActions } = await import("../../actions/ImageActions");
    // Selected again, the file comes back with its flag.
    const callback = (): void => onSelectFile?.(folder.id, current.id);
    dispatch(ImageActions.Actions.MakeImageSensitive({ id: current.id, callback }));
  }

  // Steps start from the given position, or from the current file if there is none.
  return (
    <ImageLightbox
      mainSrc={pictureOf(current)}
      nextSrc={pictureOf(after(current))}
      prevSrc={pictureOf(before(current))}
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
      onCloseRequest={() => onDeselectFile?.(folder.id)}
      onMoveNextRequest={() => onSelectFile?.(folder.id, after(position).id)}
      onMovePrevRequest={() => onSelectFile?.(folder.id, before(position).id)}
    />
  );
}
