/*
 * Gathers the files of a case from its folder, its earlier responses and its further questions,
 * and shows them in one panel, or nothing if there are none to show. The folder and the responses
 * share one set of viewer properties, whose handlers turn selecting, deselecting and rotating into
 * store actions. Files of further questions have their own list, where selecting one marks it as
 * read.
 */
import type { MapOf } from "immutable";
import { type ReactElement, useMemo } from "react";
import { CollapsiblePanel } from "../../../common/components/frame/CollapsiblePanel";
import { IntermediateFiles, MediateLabel } from "../../../common/components/IntermediateFiles";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import { PatientFolder } from "../../../common/components/PatientFolder";
import { ReplyFiles } from "../../../common/components/ReplyFiles";
import type { FurtherQuestion } from "../../../common/records/cases/CaseRecord";
import type { PatientFileRecord, PatientFolderRecord } from "../../../common/records/files/PatientFolderRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import type { CommonState } from "../../../common/reducers/CommonState";
import type { ImagesState } from "../../../common/reducers/images";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { mapOf, persist } from "../../../common/utils/store/persistent";
import { LiveCallActions } from "../../actions/LiveCallActions";
import { personAt } from "./AnswerBlock";
import type { Referral } from "./referral";
import classes from "./sections.module.css";

const { DeselectFile, MarkConversationQuestionFileAsRead, SelectFile } = LiveCallActions.Actions;

type SharedFilesPanelProps = {
  call: Referral;
  ui: CommonState["ui"];
  images: MapOf<ImagesState>;
  dispatch: Dispatch;
};

/** Every file that came with the case: the referrer's, those of earlier reports, and those of further questions. */
export function SharedFilesPanel({ call, ui, images, dispatch }: SharedFilesPanelProps): ReactElement | null {
  const { id, doctor, practice, folder, showLightbox, masked = false } = call;
  // Converted again only when the case brings another folder, so other renders hand the viewers
  // the same object.
  const persistentFolder = useMemo(() => folder && persist<PatientFolderRecord>(folder), [folder]);
  // A case without a description counts as shared whatever its flag says. With a description and
  // no flag, the folder is left out even if it has files.
  const isShared = Boolean(call.folderShared || !call.description);
  // A folder with nothing but hidden files counts as empty.
  const hasSharedFiles = isShared && Boolean(folder?.files?.some(({ hidden }) => !hidden));
  // Responses without files go here, so each one left has a first file whose id can be its key
  // below.
  const responses = call.responses?.filter(({ files }) => files?.length) ?? [];
  const hasReplyFiles = Boolean(call.request?.question?.some(({ files }) => files?.length));
  // The notice below that no files are available can therefore only stand beside files of
  // responses or replies.
  if (responses.length === 0 && !hasReplyFiles && !hasSharedFiles) return null;

  const viewer = {
    ...viewerHandlers(dispatch),
    folder: persistentFolder,
    mode: "specialist" as const,
    readOnly: true,
    noBorder: true,
    showLightbox,
    masked,
    dispatch,
  };
  function markAsRead(question: FurtherQuestion, file: PatientFileRecord): void {
    // The action names the question by its id, so without one nothing is marked.
    if (question.id === undefined) return;
    dispatch(MarkConversationQuestionFileAsRead({ consultationId: id, questionId: question.id, fileId: file.id }));
  }
  return (
    <CollapsiblePanel header="Shared Files" collapsible defaultExpanded>
      <div className={classes.files}>
        {hasSharedFiles && (
          <div data-testid="sharedFiles">
            {responses.length > 0 && <MediateLabel name={personAt(doctor?.name, practice)} />}
            <PatientFolder {...viewer} store={mapOf({ ui, images })} />
          </div>
        )}
        {responses.map(({ responder, department, files }) => (
          <div key={files?.[0]?.id}>
            <MediateLabel name={personAt(responder?.name, department?.name)} />
            <IntermediateFiles {...viewer} files={files} />
          </div>
        ))}
        {hasReplyFiles && <MediateLabel name="Reply" />}
        <ReplyFiles call={call} onSelectFile={markAsRead} />
        {!isShared && <EmptyListNotice glyph="warning">No files available</EmptyListNotice>}
      </div>
    </CollapsiblePanel>
  );
}

function viewerHandlers(dispatch: Dispatch) {
  return {
    onSelectFile(folderId: Id, fileId: Id): void {
      dispatch(SelectFile({ folderId, fileId }));
    },
    onDeselectFile(folderId: Id): void {
      dispatch(DeselectFile(folderId));
    },
    // The image actions are loaded when a picture is turned. If loading fails, the promise rejects
    // and nothing is dispatched.
    async onRotateImage({ id, folderId }: { id: Id; folderId: Id }): Promise<void> {
      const { ImageActions } = await import("../../../common/actions/ImageActions");
      // Selected again, the picture comes back as it is now.
      const callback = (): unknown => dispatch(SelectFile({ folderId, fileId: id, again: true }));
      dispatch(ImageActions.Actions.RotateImage({ id, callback }));
    },
  };
}
