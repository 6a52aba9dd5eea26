/*
 * Lists the files added to a case after it was sent, and lets them be downloaded, removed or added
 * to. Whether they can be changed hangs on the changes prop alone: without it there are no upload
 * buttons and no way to remove a file. Changes are handed to the parent's callbacks and nothing is
 * kept here, so a new file appears once the parent passes an updated case. Downloads are handled
 * in this module, errors included.
 */
import { type ReactElement, useState } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { captureFiles } from "../../../common/actions/gatherFiles";
import { ifRefused } from "../../../common/actions/lostAnswers";
import { UIActions } from "../../../common/actions/UIActions";
import { FileList, FileThumbnail } from "../../../common/components/ConversationList/fileTiles";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { MobileUploadDrawer } from "../../../common/components/files/MobileUploadDrawer";
import { FILE_TEXTS } from "../../../common/components/ImageLightbox/downloadLoop";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { UploadFileEntry } from "../../../common/records/files/ImageEditing";
import type { Id } from "../../../common/records/people/UserRecord";
import { type CaptureMode, MODE_GALLERY } from "../../../common/utils/files/captureModes";
import { requesterFileThumbnail } from "../../../common/utils/files/fileAddresses";
import { offerDownload } from "../../../common/utils/files/offerDownload";
import { isApp } from "../../../common/utils/screen/device";
import type { DownloadLink } from "../../../common/utils/server/awaitToken";
import { formEncode } from "../../../common/utils/server/formEncode";
import { http } from "../../../common/utils/server/http";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import classes from "../ConsultationCommentModal.module.css";

/**
 * What the parent does with a change. Removal is called after the user has confirmed it, so the
 * parent need not ask again.
 */
export type FileChanges = {
  onAttachFile: (file: UploadFileEntry) => void;
  /** From the user's library. */
  onLinkFile: () => void;
  onRemoveFile: (fileId: Id) => void;
};

type CommentFilesProps = {
  call: CaseRecord;
  dispatch: Dispatch;
  /** Without them the files can only be read. */
  changes?: FileChanges;
};

/** The files that the referrer has added to a case after sending it. */
export function CommentFiles({ call, dispatch, changes }: CommentFilesProps): ReactElement | null {
  const { id, requesterFiles: files = [] } = call;
  // An empty list is still drawn when changes are allowed, because it carries the upload buttons.
  if (!changes && files.length === 0) return null;

  async function remove(fileId: Id): Promise<void> {
    const message = "Are you sure you want to delete this file?";
    // Without a yes nothing happens, and the file stays.
    if (await confirmed({ dispatch }, { message })) changes?.onRemoveFile(fileId);
  }
  return (
    <section>
      {!changes && <h2 className="part-heading">Attached Files</h2>}
      <FileList>
        {files.map((file) => (
          <FileThumbnail
            key={file.id}
            file={file}
            thumbnailSrc={requesterFileThumbnail(id, file, 160)}
            onClick={() => download(dispatch, id, file.id)}
            onRemove={changes && (() => remove(file.id))}
          />
        ))}
        {changes && <UploadButtons changes={changes} dispatch={dispatch} />}
      </FileList>
    </section>
  );
}

function UploadButtons({ changes, dispatch }: { changes: FileChanges; dispatch: Dispatch }): ReactElement {
  const [showDrawer, setShowDrawer] = useState(false);

  // Hides the drawer before capturing, so it is gone whether or not a file follows. When no file
  // comes back, the first element is undefined and nothing is attached.
  async function selectMode(mode: CaptureMode): Promise<void> {
    setShowDrawer(false);
    const [file] = await captureFiles(dispatch, mode, { multiple: false });
    if (file) changes.onAttachFile(file);
  }
  // In the app the user first picks a way to capture in the drawer; elsewhere the gallery mode
  // starts straight away.
  return (
    <>
      <li>
        <button
          type="button"
          className={classes.upload}
          onClick={() => (isApp() ? setShowDrawer(true) : selectMode(MODE_GALLERY))}
        >
          <MaterialIcon name="cloud_upload" />
          Upload new file
        </button>
      </li>
      <li>
        <button type="button" className={classes.upload} onClick={changes.onLinkFile}>
          <MaterialIcon name="photo_library" />
          Select from my files
        </button>
      </li>
      {showDrawer && (
        <MobileUploadDrawer onSelectMode={selectMode} onHide={() => setShowDrawer(false)} dispatch={dispatch} />
      )}
    </>
  );
}

/**
 * Turns an error into the text for the alert, with this wording for a refusal.
 */
const notDownloaded = ifRefused("You do not have permission to download the file.");

/**
 * Catches its own errors, since the click handler does not wait for the promise and a failure
 * would otherwise go unnoticed by the user.
 */
async function download(dispatch: Dispatch, id: Id, fileId: Id): Promise<void> {
  try {
    await offerDownload({
      texts: { ...FILE_TEXTS, ready: "to download the file." },
      // Two steps: this asks for a link to the file, and addressOf below builds the download
      // address from the p it is given. The value is encoded, so special characters in it survive
      // the query string.
      request: () => http.get<DownloadLink>("/consultation/requesterFileLink", { id, fileId }),
      addressOf: (p) => `/consultation/requesterFileDownload?${formEncode({ p })}`,
    });
  } catch (error) {
    dispatch(UIActions.Actions.ShowAlert(notDownloaded(error)));
  }
}
