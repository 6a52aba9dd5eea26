import { attempt, notCompleted, quietly } from "../../../common/actions/attempt";
import type { CaseInHand } from "../../../common/actions/caseInHand";
import { confirmed } from "../../../common/actions/confirmed";
import {
  attachFile,
  type BatchPosition,
  batchProgress,
  uploadFile,
  uploadRefused,
} from "../../../common/actions/folderRequests";
import type { ChosenFiles } from "../../../common/actions/gatherFiles";
import { holdWhileAsked } from "../../../common/actions/holdFiles";
import { type Arrival, onceInFolder } from "../../../common/actions/onceInFolder";
import { pastFailure } from "../../../common/actions/pastFailure";
import { placeOnScreen } from "../../../common/actions/placeOnScreen";
import { dropCopies, reviewMissing, type Sent, sendEach, tellNotAttached } from "../../../common/actions/sendEach";
import { UIActions } from "../../../common/actions/UIActions";
import { behind, whileBusy } from "../../../common/actions/whileBusy";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { UploadFileEntry } from "../../../common/records/files/ImageEditing";
import type { PatientFolderRecord } from "../../../common/records/files/PatientFolderRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { isMinor } from "../../../common/utils/cases/patientDates";
import { http } from "../../../common/utils/server/http";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { plain } from "../../../common/utils/store/persistent";
import { copyIn } from "../../reducers/livecall/LiveCallState";
import type { DoctorState } from "../../store";
import { CONSENT_MESSAGE, CONSENT_NOTE, CONSENT_STATEMENT, CONSENT_TITLE } from "../../utils/consentTexts";
import { caseInHand, folderInHand, isInHand, type ReferrersCase } from "../caseInHand";
import { claimWizard } from "../caseInWizard";
import { chosenFiles } from "../chosenFiles";
import { MessageListActions } from "../MessageListActions";
import { LiveCallActions } from ".";

type FolderFile = { folderId: Id; fileId: Id };

type SharedFile = FolderFile & { shared: boolean };

type ChangedFolder = { folder: PatientFolderRecord; consultation?: CaseRecord };

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/** A step back closes it also while the next file is on its way. */
const claimViewer = placeOnScreen();

/** The patient's files that go with the case. A call-back takes the folder as the server has it. */
export const fileHandlers = {
  /** Gets the patient's folder for the case, with the files that were chosen before. */
  PrepareFiles: prepareFolder,

  /** The same behind the page. The case takes the folder only with the files that were copied into it. */
  ConsultByMailCase: (context: HandlerContext<PatientFolderRecord>, given: string | undefined): Promise<void> =>
    prepareFolder(behind(context), given),

  /** For a case that has its folder already. */
  async PrepareMyFiles(context: HandlerContext, given: string | undefined): Promise<void> {
    const { folderId, nhsNumber } = caseInHand(context);
    if (!folderId) return;
    await copyStagedFiles(context, { nhsNumber: given ?? nhsNumber, folderId });
  },

  FetchedPrepareFiles: SimpleAction<PatientFolderRecord>(),
  SetUploadedFiles: SimpleAction<PatientFolderRecord>(),

  /** Also for files that are still being chosen: they go to the case on which that began. */
  async UploadFile(context: HandlerContext, chosen: UploadFileEntry[] | ChosenFiles): Promise<void> {
    const work = caseInHand(context);
    const files = await chosen;
    if (!files) return;
    const consented = await confirmed(context, {
      title: CONSENT_TITLE,
      message: CONSENT_MESSAGE,
      boolean: CONSENT_STATEMENT,
      defaultChecked: true,
      note: isMinor(work.patient?.dateOfBirth) ? CONSENT_NOTE : undefined,
      // The page shows another one by now.
      patient: isInHand(context, work) ? undefined : work.patient,
      okLabel: "Confirm",
      cancelLabel: "Cancel",
    }).finally(holdWhileAsked(() => context.currentState().getIn(["ui", "showConfirmation", "callback"])));
    if (consented === null) return dropCopies(files);

    let target: FolderToFill | undefined;
    const send = async (left: UploadFileEntry[]): Promise<void> => {
      target ??= await folderToFill(context, work);
      const sent = target ? await upload(target, left) : { stored: [], refused: [], missing: left };
      await reviewMissing(context, sent, { patient: work.patient ?? { nhsNumber: work.nhsNumber }, sendAgain: send });
    };
    const upload = ({ once, ...owner }: FolderToFill, left: UploadFileEntry[]) =>
      fillFolder(context, owner, left, ({ blob, metadata, sensitiveFlag }, position) => {
        const file = { file: blob, consented, metadata, sensitiveFlag };
        return once(blob, () => uploadFile(owner, file, batchProgress(context, position)));
      });
    await send(files);
  },

  /** Copies files of the user's library into the folder. */
  async ShowLinkFile(context: HandlerContext, nhsNumber: string | undefined): Promise<void> {
    const work = caseInHand(context);
    const staged = liveCallOf(context).get("stagedFiles");
    const fileIds = await chosenFiles(context, nhsNumber);
    if (!fileIds) return;
    const present = work.folder?.files?.find(({ id }) => fileIds.some((fileId) => isSameId(fileId, id)));
    if (present) {
      await context.dispatch(UIActions.Actions.ShowAlert(`File already selected: ID ${present.id}`));
      return;
    }
    const target = await folderToFill(context, work);
    if (!target) return;
    const sent = await fillFolder(context, target, fileIds, (fileId, position) => {
      // The case began with it, and its copy has failed.
      const isTeachingRefused = staged.find((file) => isSameId(file.get("id"), fileId))?.get("isTeachingRefused");
      return target.once(fileId, () => attachFile(context, target, { fileId, isTeachingRefused }, position));
    });
    await tellNotAttached(context, sent, (fileId) => `ID ${fileId}`);
  },

  UploadedFile: SimpleAction<PatientFolderRecord>(),

  /** The specialist of a live case sees which file is open. */
  async SelectFile(context: HandlerContext, { folderId, fileId }: FolderFile): Promise<void> {
    const { SelectedFile } = LiveCallActions.Actions;
    const work = caseWith(context, folderId);
    const consultationId = work?.caseId;
    if (consultationId) {
      const fields = { folderId, fileId, consultationId };
      const isWanted = claimViewer();
      const show = (folder: PatientFolderRecord) => (isWanted() ? SelectedFile(folder) : null);
      await changeFolder(context, work, "selectFileInPatientFolder", fields, show);
    } else if (work?.folder) {
      context.dispatch(SelectedFile({ ...work.folder, selectedFileId: fileId }));
    }
  },

  SelectedFile: SimpleAction<PatientFolderRecord>(),

  /** Its viewer closes whatever the server says. */
  async DeselectFile(context: HandlerContext, folderId: Id): Promise<void> {
    const work = caseWith(context, folderId);
    if (!work?.folder) return;
    claimViewer();
    context.dispatch(LiveCallActions.Actions.DeselectedFile({ ...work.folder, selectedFileId: null }));
    const { caseId: consultationId } = work;
    if (!consultationId) return;
    const fields = { folderId, consultationId };
    await quietly(behind(context), () => http.post("/consultation/deselectFileInPatientFolder", fields));
  },

  DeselectedFile: SimpleAction<PatientFolderRecord>(),

  /** Shows a file to the specialist, or withholds it. */
  async ShareFile(context: HandlerContext, file: SharedFile): Promise<void> {
    const work = caseWith(context, file.folderId);
    if (work) await shareFile(context, work, file);
  },

  SharedFile: SimpleAction<PatientFolderRecord>(),

  async DeleteFile(context: HandlerContext, { folderId, fileId }: FolderFile): Promise<void> {
    const { DeletedFile, StageFiles } = LiveCallActions.Actions;
    const work = caseInHand(context);
    const fields = { folderId, fileId, consultationId: work.caseId };
    const staged = liveCallOf(context).get("stagedFiles");
    context.dispatch(StageFiles(staged.filterNot((file) => isSameId(copyIn(file, folderId), fileId))));
    const look = () => findDeleted(context, work, fileId);
    const show = (folder: PatientFolderRecord) => DeletedFile(knownShared(context, work, folder));
    await changeFolder(context, work, "deleteFileFromPatientFolder", fields, show, look);
  },

  DeletedFile: SimpleAction<PatientFolderRecord>(),

  /** The patient's folders, to choose another one for the case. */
  async ShowFolders(context: HandlerContext): Promise<void> {
    const work = caseInHand(context);
    const answer = await quietly(context, () =>
      http.get<{ folders: PatientFolderRecord[] }>("/consultation/listFolders", { nhsNumber: work.nhsNumber }),
    );
    if (answer && isInHand(context, work)) context.dispatch(LiveCallActions.Actions.ShownFolders(answer.folders));
  },

  ShownFolders: SimpleAction<PatientFolderRecord[]>(),

  HideFolders({ dispatch }: HandlerContext): void {
    dispatch(LiveCallActions.Actions.HiddenFolders());
  },

  HiddenFolders: SimpleAction(),

  async SelectFolder(context: HandlerContext, folderId: Id): Promise<void> {
    const { SelectedFolder } = LiveCallActions.Actions;
    const livecall = liveCallOf(context);
    const consultationId = livecall.getIn(["call", "id"]) ?? livecall.getIn(["newCall", "pendingCall", "id"]);
    if (consultationId) {
      const fields = { consultationId, folderId };
      const work = caseInHand(context);
      await changeFolder(context, work, "switchConsultationCurrentFolder", fields, SelectedFolder);
      return;
    }
    const chosen = livecall.getIn(["newCall", "folders"])?.find((folder) => isSameId(folder.get("id"), folderId));
    if (chosen) context.dispatch(SelectedFolder(plain<PatientFolderRecord>(chosen)));
  },

  SelectedFolder: SimpleAction<PatientFolderRecord>(),

  /** The specialist gets a link that unlocks the files. */
  async IssueAccessCode(context: HandlerContext<Id>, id: Id): Promise<void> {
    const isIssued = await quietly(context, async () => {
      await http.get("/consultation/issueAccessCode", { id }, { repeatable: false });
      return true;
    });
    if (!isIssued) return;
    context.dispatchMe(id);
    const message = "An e-mail has been sent to the specialist with a link to unlock shared files.";
    await context.dispatch(UIActions.Actions.ShowAlert(message));
  },
};

const liveCallOf = ({ currentState }: Pick<HandlerContext, "currentState">): DoctorState["livecall"] =>
  currentState<DoctorState>().get("livecall");

async function prepareFolder(context: HandlerContext<PatientFolderRecord>, given: string | undefined): Promise<void> {
  const nhsNumber = given ?? liveCallOf(context).getIn(["newCall", "patient", "nhsNumber"]);
  const isSameCase = claimWizard.join();
  const folder = await attempt(context, () => gatherFolder(nhsNumber), uploadRefused);
  if (!folder || !isSameCase()) return;
  const staged = liveCallOf(context).get("stagedFiles");
  const isStaged = (id: Id): boolean => staged.some((file) => isSameId(copyIn(file, folder.id), id));
  const files = folder.files?.map((file) => (isStaged(file.id) ? { ...file, shared: true } : file));
  context.dispatchMe({ ...folder, files });
  await copyStagedFiles(context, { nhsNumber, folderId: folder.id });
}

/** The same one until a case of this patient takes it. */
async function gatherFolder(nhsNumber: string | undefined): Promise<PatientFolderRecord> {
  return (await http.get<ChangedFolder>("/consultation/createPatientFolder", { nhsNumber })).folder;
}

/**
 * For what may be asked late, when a picture was turned: nothing once the screen has no longer the case that the folder
 * belongs to.
 */
function caseWith(context: Context, folderId: Id): ReferrersCase | undefined {
  const work = caseInHand(context);
  return isSameId(work.folderId, folderId) ? work : undefined;
}

/** Shows what the server made of the folder, unless another case has taken the screen. */
async function changeFolder(
  context: Context,
  work: ReferrersCase,
  operation: string,
  fields: Record<string, unknown>,
  show: (folder: PatientFolderRecord) => DeferredAction<unknown> | null,
  look = async (): Promise<ChangedFolder | undefined> => undefined,
): Promise<void> {
  const send = () => http.post<ChangedFolder>(`/consultation/${operation}`, fields, { repeatable: true });
  const answer = await attempt(
    context,
    () => pastFailure(send, look),
    (error) => (isInHand(context, work) ? notCompleted(error) : undefined),
  );
  if (!answer) return;
  if (isInHand(context, work)) context.dispatch(show(answer.folder));
  const { consultation } = answer;
  if (consultation) context.dispatch(MessageListActions.Actions.AttachedFileChanged({ consultation }));
}

/** New files are shared from the start: for them it only tells the lists what the case has. */
async function shareFile(context: Context, work: ReferrersCase, file: SharedFile): Promise<void> {
  const { SharedFile } = LiveCallActions.Actions;
  const { caseId: consultationId, nhsNumber } = work;
  const operation = file.shared ? "shareFileInPatientFolder" : "unshareFileInPatientFolder";
  const fields = { ...file, nhsNumber, consultationId };
  /** It may have been done all the same. */
  const look = async (): Promise<ChangedFolder | undefined> => {
    const folder = await fetchFolder(work.folderId);
    const found = folder.files?.find(({ id }) => isSameId(id, file.fileId));
    return found?.shared === file.shared ? { folder } : undefined;
  };
  /** Before there is a case, the page alone knows which file is open, and may be the only one to know which are shared. */
  const show = (folder: PatientFolderRecord) => {
    const known = knownShared(context, work, folder);
    const isChanged = (id: Id): boolean => !consultationId && isSameId(id, file.fileId);
    const files = known.files?.map((one) => (isChanged(one.id) ? { ...one, shared: file.shared } : one));
    return SharedFile({ ...known, files, selectedFileId: folderInHand(context, work)?.selectedFileId });
  };
  await changeFolder(context, work, operation, fields, show, look);
}

/** Files that were withheld stay so; new ones are for the specialist. */
function keepShared(folder: PatientFolderRecord, held?: PatientFolderRecord): PatientFolderRecord {
  const files = folder.files?.map((file) => {
    const known = held?.files?.find(({ id }) => isSameId(id, file.id));
    return { ...file, shared: known ? known.shared : true };
  });
  return { ...folder, files };
}

/** Before there is a case, a server may tell of no file that it is shared. */
const knownShared = (context: Context, work: ReferrersCase, folder: PatientFolderRecord): PatientFolderRecord =>
  work.caseId ? folder : keepShared(folder, folderInHand(context, work));

type FolderToFill = ReferrersCase & { once: ReturnType<typeof onceInFolder> };

async function folderToFill(context: Context, work: ReferrersCase): Promise<FolderToFill | undefined> {
  const target = await withFolder(context, work);
  if (!target) return undefined;
  const held = folderInHand(context, target) ?? target.folder;
  return { ...target, once: onceInFolder(held?.files, () => fetchFolder(target.folderId)) };
}

/** Where the folder could not be fetched before there was a case, it is asked for again with the first file. */
async function withFolder(context: Context, work: ReferrersCase): Promise<ReferrersCase | undefined> {
  if (work.folderId || work.caseId) return work;
  if (!isInHand(context, work)) {
    const folder = await quietly(context, () => gatherFolder(work.nhsNumber));
    return folder && { ...work, folderId: folder.id, folder };
  }
  await context.dispatch(LiveCallActions.Actions.PrepareFiles(work.nhsNumber));
  const folder = folderInHand(context, work);
  return folder && { ...work, folderId: folder.id, folder };
}

/** One file after the other. Those that arrived are shown, whatever became of the others. */
async function fillFolder<File>(
  context: Context,
  work: ReferrersCase,
  files: File[],
  send: (file: File, position: BatchPosition) => Promise<Arrival>,
): Promise<Sent<File>> {
  const { UploadedFile } = LiveCallActions.Actions;
  const startTime = Date.now();
  let last: Arrival | undefined;
  const store = async (): Promise<Sent<File>> => {
    const sent = await sendEach(files, async (file, index) => {
      last = await send(file, { index, total: files.length, startTime });
    });
    endBatch(context, startTime);
    if (last && isInHand(context, work)) {
      context.dispatch(UploadedFile(keepShared(last.folder, folderInHand(context, work))));
    }
    return sent;
  };
  const sent = await whileBusy(context, store);
  if (work.caseId && last?.fileId) {
    await shareFile(context, work, { folderId: last.folder.id, fileId: last.fileId, shared: true });
  }
  return sent;
}

/** A file may be gone all the same: asked a second time, the server knows none to delete. */
async function findDeleted(context: Context, work: ReferrersCase, fileId: Id): Promise<ChangedFolder | undefined> {
  const folder = await fetchFolder(work.folderId);
  const isThere = folder.files?.some(({ id }) => isSameId(id, fileId));
  return isThere ? undefined : { folder: keepShared(folder, folderInHand(context, work)) };
}

async function fetchFolder(id: Id | undefined): Promise<PatientFolderRecord> {
  const address = "/consultation/fetchPatientFolder";
  return (await http.get<ChangedFolder>(address, { id }, { tellsRefusal: true })).folder;
}

/** Whoever waits for uploads to end waits for this entry. */
function endBatch({ dispatch }: Context, startTime: number): void {
  dispatch(UIActions.Actions.ProgressList({ percentage: "100", timeStamp: startTime }));
}

/** They stay on the list: with another way of contact the patient's case gets another folder, and needs them there. */
async function copyStagedFiles(context: Context, work: CaseInHand): Promise<void> {
  const { ShareFile, StageFiles, UploadedFile } = LiveCallActions.Actions;
  const { dispatch } = context;
  const { caseId } = caseInHand(context);
  const isSameCase = claimWizard.join();
  let staged = liveCallOf(context).get("stagedFiles");
  const waiting = staged.toArray().filter((file) => !copyIn(file, work.folderId));
  if (waiting.length === 0) return;
  const startTime = Date.now();
  const once = onceInFolder(folderInHand(context, work)?.files, () => fetchFolder(work.folderId));
  const copyAll = () =>
    sendEach(waiting, async (file, index) => {
      if (!isSameCase()) return;
      const fileId = file.get("id");
      const position = { index, total: waiting.length, startTime };
      const isTeachingRefused = file.get("isTeachingRefused");
      const stored = await once(fileId, () => attachFile(context, work, { fileId, isTeachingRefused }, position));
      if (!stored.fileId || !isSameCase()) return;
      const copy = { folderId: stored.folder.id, fileId: stored.fileId };
      staged = staged.map((one) => (one === file ? one.setIn(["copies", String(copy.folderId)], copy.fileId) : one));
      dispatch(UploadedFile(knownShared(context, { ...work, caseId }, stored.folder)));
      dispatch(StageFiles(staged));
      if (caseId) await dispatch(ShareFile({ ...copy, shared: true }));
    });
  const sent = await whileBusy(context, copyAll);
  endBatch(context, startTime);
  if (isSameCase())
    await tellNotAttached(
      context,
      sent,
      (file) => `${file.get("fileName") ?? file.get("name")} (ID ${file.get("id")})`,
    );
}
