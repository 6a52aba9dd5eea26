/*
 * Shows one library file in the shared lightbox and turns what is pressed there into store
 * actions, dialogs or calls to the page. It holds no state of its own: the page owns which file is
 * shown, hears of a move through onMove and answers with new props. The place of the file within
 * files yields the three pictures and both moves, so files has to stand in the order in which the
 * user sees it.
 */
import { List } from "immutable";
import type { ReactElement } from "react";
import { ImageActions } from "../../../../common/actions/ImageActions";
import { UserActions } from "../../../../common/actions/UserActions";
import { ImageLightbox, RotateButton } from "../../../../common/components/ImageLightbox";
import type { PatientFileRecord } from "../../../../common/records/files/PatientFolderRecord";
import { patientFile, patientFileLink, patientFileThumbnail } from "../../../../common/utils/files/fileAddresses";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { plain } from "../../../../common/utils/store/persistent";
import type { LibraryFile } from "./groupFiles";
import { deleteFiles, emailFiles } from "./selectionDialogs";

const { ShowQuestionnaire } = UserActions.Actions;
const { FetchImages, MakeImageSensitive, RotateImage } = ImageActions.Actions;

type LibraryViewerProps = {
  /** Those of the page. */
  files: List<LibraryFile>;
  /** The one of them that is shown. */
  file: LibraryFile;
  /** The user's own address. */
  email: string | null | undefined;
  disabledFeatures?: boolean;
  dispatch: Dispatch;
  onMove: (file: LibraryFile) => void;
  onClose: () => void;
};

/** One file of the page at full size. The previews go round in a circle; moving ends with the page. */
export function LibraryViewer({
  files,
  file,
  email,
  dispatch,
  onMove,
  onClose,
  ...props
}: LibraryViewerProps): ReactElement {
  const index = files.indexOf(file);
  const record = plain<PatientFileRecord>(file);
  const { id, folderId, contentType, masked } = record;
  // Rotating and flagging both alter the file, so each gets a callback that fetches the list
  // again.
  const change = { id, callback: () => dispatch(FetchImages()) };
  // With five files, position 5 becomes 5 % 5 = 0, the first one. Position -1 stays -1, which an
  // Immutable List reads as its last item. The same reading is why moveTo has to turn negative
  // positions away itself.
  const pictureAt = (position: number): string => {
    const neighbour = plain<PatientFileRecord>(files.get(position % files.size) as LibraryFile);
    return patientFileThumbnail(neighbour.folderId, neighbour);
  };

  /** At either end it stays where it is. */
  const moveTo = (position: number): void => onMove((position < 0 ? undefined : files.get(position)) ?? file);

  // The viewer closes after deleteFiles has resolved to a truthy value; otherwise the file stays
  // open.
  async function deleteFile(): Promise<void> {
    if (await deleteFiles(dispatch, List.of(file))) onClose();
  }

  // A masked file keeps its thumbnail but gets neither a streaming nor a download address.
  // Rotating is offered for images alone.
  return (
    <ImageLightbox
      mainSrc={pictureAt(index)}
      nextSrc={pictureAt(index + 1)}
      prevSrc={pictureAt(index - 1)}
      imageTitle={`${record.name} ID: ${id}`}
      metadata={record.metadata ?? {}}
      contentType={contentType}
      streamingSrc={masked ? undefined : patientFile(folderId, record)}
      downloadSrc={masked ? undefined : patientFileLink(folderId, record)}
      patient={record.patientRecord ?? {}}
      sensitiveFlag={record.sensitiveFlag}
      hasPid={record.hasPid}
      disabledFeatures={props.disabledFeatures}
      toolbarButtons={
        contentType?.startsWith("image/")
          ? [<RotateButton key="rotate" onClick={() => dispatch(RotateImage(change))} />]
          : []
      }
      onMakeImageSensitive={() => dispatch(MakeImageSensitive(change))}
      onViewQuestionnaire={(questionnaire) => dispatch(ShowQuestionnaire(questionnaire))}
      onEmail={() => emailFiles(dispatch, email, List.of(file))}
      onDelete={deleteFile}
      onMoveNextRequest={() => moveTo(index + 1)}
      onMovePrevRequest={() => moveTo(index - 1)}
      onCloseRequest={onClose}
    />
  );
}
