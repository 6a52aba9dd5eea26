/*
 * Works on two folders of the open case: the one received with it, and the draft that goes with
 * the reply. Selecting and deleting post through `changeFolder`, which shows the folder from the
 * answer. Uploads and library copies note their case before the first wait and pass each file
 * through `sendEach`; after a lost answer the server's folder tells whether the file was stored.
 * Answers are put on screen only while their own case is open. Opening and closing the viewer
 * share one claim, so the latest of them wins.
 */
import { attempt, notCompleted, quietly, reportFailure } from "../../../common/actions/attempt";
import type { CaseInHand } from "../../../common/actions/caseInHand";
import { batchProgress } from "../../../common/actions/folderRequests";
import type { ChosenFiles } from "../../../common/actions/gatherFiles";
import { onceInFolder } from "../../../common/actions/onceInFolder";
import { pastFailure } from "../../../common/actions/pastFailure";
import { placeOnScreen } from "../../../common/actions/placeOnScreen";
import { reviewMissing, sendEach, tellNotAttached } from "../../../common/actions/sendEach";
import { UIActions } from "../../../common/actions/UIActions";
import { persistence } from "../../../common/actions/untilAnswered";
import { behind, whileBusy, whileCancellable } from "../../../common/actions/whileBusy";
import type { UploadFileEntry } from "../../../common/records/files/ImageEditing";
import type { PatientFolderRecord } from "../../../common/records/files/PatientFolderRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { isApp } from "../../../common/utils/screen/device";
import { http } from "../../../common/utils/server/http";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { plain } from "../../../common/utils/store/persistent";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { caseInHand, isOpen, openCase } from "../openCase";
import { LiveCallActions } from ".";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

type FolderFile = { folderId: Id; fileId: Id };
/** `again`: it has changed while it was open. */
type OpenedFile = FolderFile & { again?: boolean };
/** Also of files that are still being chosen: they go to the case on which that began. */
type Upload = { files: UploadFileEntry[] | ChosenFiles; consented?: boolean };
type QuestionFile = { consultationId: Id; questionId: Id; fileId: Id };
type ChangedFolder = { folder: PatientFolderRecord };
/**
 * The upload answers in this shape, and `upload` turns it into a `ChangedFolder`, so that uploads
 * and library copies can share `onceInReply`.
 */
type ReplyFolder = { draftSpecialistFolder: PatientFolderRecord };

/** A step back closes it also while the next file is on its way. */
const claimViewer = placeOnScreen();

/** The patient's files that came with the case, and those that go with the reply. Each action stays with its case. */
export const fileHandlers = {
  async SelectFile(context: HandlerContext, { folderId, fileId, again = false }: OpenedFile): Promise<void> {
    const call = openCase(context);
    // A picture that was turned is asked for late, when its case may have left the screen, or its viewer been closed.
    if (!isSameId(call?.getIn(["folder", "id"]), folderId) || (again && !call?.get("showLightbox"))) return;
    // Somebody who looks at them on the desktop still has to see there which ones are new.
    const markAsRead = !(call?.get("openAttachmentsOnDesktop") && isApp()) && !isActedFor(context);
    const fields = { folderId, fileId, consultationId: call?.get("id"), markAsRead };
    // Claimed before the request goes out: if another file is selected or the viewer closed
    // meanwhile, `isWanted` turns false.
    const isWanted = claimViewer();
    // Judged when the answer arrives and not when the request is sent; null then means that there
    // is nothing to show.
    const show = (folder: PatientFolderRecord) => (isWanted() ? LiveCallActions.Actions.SelectedFile(folder) : null);
    await changeFolder(context, "selectFileInPatientFolder", fields, show);
  },

  SelectedFile: SimpleAction<PatientFolderRecord>(),

  /** Its viewer covers the report, and closes whatever the server says. */
  async DeselectFile(context: HandlerContext<Id>, folderId: Id): Promise<void> {
    const call = openCase(context);
    const folder = plain<PatientFolderRecord>(call?.get("folder"));
    if (!folder || !isSameId(folder.id, folderId)) return;
    // Makes a `SelectFile` that still waits for its answer drop it; without this the viewer would
    // open again.
    claimViewer();
    // Built from the folder the page already has, with only the selection cleared, so closing
    // needs nothing from the request below.
    context.dispatch(LiveCallActions.Actions.DeselectedFile({ ...folder, specialistSelectedFileId: null }));
    const fields = { folderId, consultationId: call?.get("id") };
    await quietly(behind(context), () => http.post("/consultation/deselectFileInPatientFolder", fields));
  },

  DeselectedFile: SimpleAction<PatientFolderRecord>(),

  /** Others have added to it, or taken from it. */
  RefreshedFolder: SimpleAction<PatientFolderRecord>(),

  async DeleteFile(context: HandlerContext, { folderId, fileId }: FolderFile): Promise<void> {
    const consultationId = openCase(context)?.get("id");
    const fields = { folderId, fileId, consultationId, fromIntermediate: true };
    // Asked a second time, the server knows none to delete.
    const look = async (): Promise<ChangedFolder | undefined> => {
      // If the file is gone, the fetched folder serves as the answer to the delete. If it is still
      // there, undefined keeps the failure from passing for a success.
      const folder = await fetchReplyFolder(consultationId);
      return folder.files?.some(({ id }) => isSameId(id, fileId)) ? undefined : { folder };
    };
    await changeFolder(context, "deleteFileFromPatientFolder", fields, LiveCallActions.Actions.DeletedFile, look);
  },

  DeletedFile: SimpleAction<PatientFolderRecord>(),

  async UploadIntermediateImage(context: HandlerContext, { files: chosen, consented }: Upload): Promise<void> {
    // The case, its draft and the department are read before the wait for the files, because
    // another case may be open by the time they are chosen.
    const work = caseInHand(context);
    const call = plain<OpenCase>(openCase(context));
    const departmentId = context.currentState().get("user").get("currentManagingServiceId");
    const files = await chosen;
    if (!work || !files) return;
    // Made once, outside `send`, so that a later round for the files left over uses the same one.
    const once = onceInReply(work, call);
    const untilAnswered = persistence();
    const showStored = () => untilAnswered(() => showLatestReply(context, work)).catch(reportFailure);
    // Is handed on as its own `sendAgain`, so what failed goes through the same steps with a new
    // count: if one of two files failed, the next round has a total of 1.
    const send = async (left: UploadFileEntry[]): Promise<void> => {
      const sendAll = () =>
        sendEach(left, async (file, index) => {
          const position = { index, total: left.length };
          const answer = () => upload(context, work, { ...file, consented, departmentId }, position);
          // Shown after each file and not at the end, so that a later failure does not hide those
          // already stored.
          showReplyFolder(context, work, (await once(file.blob, answer)).folder);
        });
      const sent = await whileBusy(context, sendAll);
      await reviewMissing(context, sent, { patient: call?.patient?.patientRecord, sendAgain: send, showStored });
    };
    await send(files);
  },

  UploadedFile: SimpleAction<PatientFolderRecord>(),

  /** Copies files of the library into the reply. */
  async ShowLinkFile(context: HandlerContext): Promise<void> {
    const work = caseInHand(context);
    const call = plain<OpenCase>(openCase(context));
    // The case's own: the reply may have no folder yet. Without a number the library would offer other patients' files.
    const nhsNumber = work?.nhsNumber?.replaceAll("-", "");
    if (!work || !call || !nhsNumber) return;
    const { chosenFiles } = await import("../../../doctor/actions/chosenFiles");
    const fileIds = await chosenFiles(context, nhsNumber);
    if (!fileIds) return;
    const received = call.folder?.files ?? [];
    // Only files that came with the case are compared, not those in the draft. A single match ends
    // the whole action: if 8 was received and 8 and 9 are picked, neither is copied.
    const present = received.find(({ id }) => fileIds.some((fileId) => isSameId(fileId, id)));
    if (present) {
      await context.dispatch(UIActions.Actions.ShowAlert(`File already selected: ID ${present.id}`));
      return;
    }
    // One value for the batch, given to each file's progress and to the closing 100.
    const startTime = Date.now();
    const once = onceInReply(work, call);
    let folder: PatientFolderRecord | undefined;
    const attachAll = () =>
      sendEach(fileIds, async (fileId, index) => {
        // Without a draft the first copy names no folder, and later ones name the folder that its
        // answer gave.
        const folderId = folder?.id ?? call.draftSpecialistFolder?.id;
        const fields = { fileId, nhsNumber: work.nhsNumber, ...(folderId && { folderId }) };
        const onProgress = batchProgress(context, { index, total: fileIds.length, startTime });
        const address = "/consultation/uploadFileToPatientIntermediateFolder";
        const copy = () => http.upload<ChangedFolder>(address, fields, { onProgress });
        folder = (await once(fileId, copy)).folder;
      });
    const sent = await whileBusy(context, attachAll);
    // Does not depend on all files having been copied; those that were not are told next.
    context.dispatch(UIActions.Actions.ProgressList({ percentage: "100", timeStamp: startTime }));
    await tellNotAttached(context, sent, (fileId) => `ID ${fileId}`);
    if (!folder) return;
    // A file that also came with the case keeps its `shared` value, and any other becomes shared.
    // If file 1 was received with false, it stays false, while a new file 8 gets true. `has` is
    // asked because the kept value may itself be false or missing. Ids become strings because a
    // Map would hold 8 and "8" for different keys.
    const shared = new Map(received.map((file) => [String(file.id), file.shared]));
    const files = folder.files?.map((file) => {
      const id = String(file.id);
      return { ...file, shared: shared.has(id) ? shared.get(id) : true };
    });
    showReplyFolder(context, work, { ...folder, files });
  },

  async MarkConversationQuestionFileAsRead(context: HandlerContext<QuestionFile>, file: QuestionFile): Promise<void> {
    // Returns before the dispatch, so neither the page nor the server takes the file for read.
    if (isActedFor(context)) return;
    context.dispatchMe(file);
    await quietly(context, () => http.post("/consultation/markConversationQuestionFileAsRead", file));
  },
};

/** What an administrator opens in their name the specialist has still to see. */
const isActedFor = ({ currentState }: Context): boolean => Boolean(currentState().getIn(["user", "switchFromUser"]));

/**
 * Posts a change and shows the folder that comes back. `look` is for callers who can find out from
 * the server that a failed request took effect after all; the default finds nothing. `show` is
 * called only while the case is open, and may give null.
 */
async function changeFolder(
  context: Context,
  operation: string,
  fields: { consultationId?: Id; [field: string]: unknown },
  show: (folder: PatientFolderRecord) => DeferredAction<unknown> | null,
  look = async (): Promise<ChangedFolder | undefined> => undefined,
): Promise<void> {
  const send = () => http.post<ChangedFolder>(`/consultation/${operation}`, fields, { repeatable: true });
  // Asked again at each use, since the case can leave the screen while the request is under way.
  const isStillOpen = (): boolean => isOpen(context, fields.consultationId);
  // A failure gets its message only while the case is open; for one that has left the screen there
  // is none.
  const answer = await attempt(
    context,
    () => pastFailure(send, look),
    (error) => (isStillOpen() ? notCompleted(error) : undefined),
  );
  if (answer && isStillOpen()) context.dispatch(show(answer.folder));
}

/**
 * Uploads, copies and the later look at the server all show their folder through here, so the
 * check on the open case holds for each of them.
 */
function showReplyFolder(context: Context, { caseId }: CaseInHand, folder: PatientFolderRecord): void {
  if (isOpen(context, caseId)) context.dispatch(LiveCallActions.Actions.UploadedFile(folder));
}

/** What the server has of an upload that was cancelled: unseen, it would go with the report. */
async function showLatestReply(context: Context, work: CaseInHand): Promise<void> {
  if (!isOpen(context, work.caseId)) return;
  // Read before and after the request: an upload that replaces the folder meanwhile makes the two
  // differ.
  const held = () => openCase(context)?.get("draftSpecialistFolder");
  const before = held();
  const folder = await fetchReplyFolder(work.caseId);
  // In an older answer, what was added meanwhile would be missing.
  if (held() === before) showReplyFolder(context, work, folder);
}

/**
 * The draft's files as the page has them are the starting point, and the server is asked for the
 * folder as it is now. A file found only in the second is how an upload without an answer is
 * recognised.
 */
function onceInReply({ caseId: id }: CaseInHand, call: OpenCase | undefined): ReturnType<typeof onceInFolder> {
  return onceInFolder(call?.draftSpecialistFolder?.files ?? [], () => fetchReplyFolder(id));
}

async function fetchReplyFolder(id: Id | undefined): Promise<PatientFolderRecord> {
  const { call } = await http.get<{ call: OpenCase }>("/consultation/call", { id }, { tellsRefusal: true });
  // A case without a draft gives a folder without `files`, not undefined. `DeleteFile` thus finds
  // the file gone, and takes it as deleted.
  return call.draftSpecialistFolder ?? { id: "" };
}

function upload(
  context: Context,
  { nhsNumber, caseId }: CaseInHand,
  { blob, metadata, sensitiveFlag, consented, departmentId }: UploadFileEntry & Record<string, unknown>,
  { index, total }: { index: number; total: number },
): Promise<ChangedFolder> {
  const { Progress } = UIActions.Actions;
  // Each file has an equal part of the bar. With 4 files the share is 25, so the third (index 2)
  // at 50 percent gives 50 + 12.5, rounded to 63.
  const share = 100 / total;
  const fields = {
    file: blob,
    nhsNumber: nhsNumber?.replaceAll("-", ""),
    consented,
    sensitiveFlag,
    consultationId: caseId,
    departmentId,
    ...(metadata && { metadata: JSON.stringify(metadata) }),
  };
  const onProgress = (percentage: number): void => {
    context.dispatch(Progress(Math.round(share * index + (share * percentage) / 100)));
  };
  return whileCancellable(context, async (signal) => {
    // Moves the bar to where this file's part begins, before the first progress is reported: 50
    // for the second of two.
    onProgress(0);
    const address = "/consultation/uploadPatientIntermediateFiles";
    const options = { signal, onProgress, tellsFileType: true };
    const { draftSpecialistFolder } = await http.upload<ReplyFolder>(address, fields, options);
    return { folder: draftSpecialistFolder };
  });
}
