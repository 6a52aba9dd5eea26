/*
 * Lists files as clickable thumbnails and reports a click through `onOpen`; without files it
 * renders nothing, not even the heading.
 */
import type { ReactElement } from "react";
import type { Id } from "../../records/people/UserRecord";
import { patientFileThumbnail } from "../../utils/files/fileAddresses";
import classes from "./ConversationList.module.css";
import type { AttachedFile } from "./conversation";
import { FileList, FileThumbnail } from "./fileTiles";

const THUMBNAIL_WIDTH = 80;

type AttachedFilesProps = {
  /**
   * The property is required though its value may be undefined, so a caller has to pass the folder
   * even when the case has none.
   */
  folderId: Id | undefined;
  files?: AttachedFile[];
  ofRequest?: boolean;
  /**
   * With this set, a file counts as unread whenever its `read` is falsy, which includes a missing
   * one.
   */
  showUnreadLabel?: boolean;
  onOpen: (file: AttachedFile) => void;
};

export function AttachedFiles(props: AttachedFilesProps): ReactElement | null {
  const { folderId, files = [], ofRequest, showUnreadLabel, onOpen } = props;
  if (files.length === 0) return null;
  return (
    <div className={classes.files}>
      <b>Attached files:</b>
      <FileList>
        {files.map((file) => (
          <FileThumbnail
            key={file.id}
            file={file}
            thumbnailSrc={patientFileThumbnail(folderId, file, THUMBNAIL_WIDTH)}
            ofRequest={ofRequest}
            unread={showUnreadLabel && !file.read}
            onClick={() => onOpen(file)}
          />
        ))}
      </FileList>
    </div>
  );
}
