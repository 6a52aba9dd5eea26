import { attempt } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseRecord, PreviousConsultations } from "../../../common/records/CaseRecord";
import type { PatientFolderRecord } from "../../../common/records/PatientFolderRecord";
import type { Id } from "../../../common/records/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { http } from "../../../common/utils/http";
import type { DoctorState } from "../../store";
import { claimWizard } from "../caseInWizard";
import { MessageListActions } from "../MessageListActions";
import { attachFile, uploadRefused } from "../MessageListActions/folderRequests";
import { LiveCallActions } from ".";

/** Where in the slice the list lies that shows an earlier case. */
type PreviousCasesPath =
  | readonly ["call", "previousConsultations", "cases"]
  | readonly ["newCall", "previousConsultations", "cases"]
  | readonly ["newCall", "pendingCall", "previousConsultations", "cases"];

export type PreviousCase = { id: Id; path?: PreviousCasesPath };

/** `hasPid`: the file shows who the patient is. */
type SharedFile = { folderId: Id; fileId: Id; shared: boolean; hasPid?: boolean | null };

/** The patient's folder and the earlier cases that go with the case. */
export const fileHandlers = {
  /** Gets the patient's folder for the case, with the files that were chosen before. */
  async PrepareFiles(context: HandlerContext<PatientFolderRecord>, given: string | undefined): Promise<void> {
    const newCall = context.currentState<DoctorState>().getIn(["livecall", "newCall"]);
    const nhsNumber = given ?? newCall.getIn(["patient", "nhsNumber"]);
    const isSameCase = claimWizard.join();
    const answer = await attempt(
      context,
      () => http.get<{ folder: PatientFolderRecord }>("/consultation/createPatientFolder", { nhsNumber }),
      uploadRefused,
    );
    if (!answer || !isSameCase()) return;
    context.dispatchMe(answer.folder);
    await copyStagedFiles(context, { nhsNumber, folderId: answer.folder.id }, isSameCase);
  },

  FetchedPrepareFiles: SimpleAction<PatientFolderRecord>(),
  SetUploadedFiles: SimpleAction<PatientFolderRecord>(),
  GetShareFolder: SimpleAction<PatientFolderRecord>(),

  /** Shows a file to the specialist, or withholds it. Before the case exists only its own copy of the folder changes. */
  async ShareFile(context: HandlerContext, file: SharedFile): Promise<void> {
    const { SharedFile } = LiveCallActions.Actions;
    const { AttachedFileChanged } = MessageListActions.Actions;
    const livecall = context.currentState<DoctorState>().get("livecall");
    const consultationId = caseIdOf(livecall);
    if (!consultationId) {
      const folder = livecall.getIn(["newCall", "folder"])?.toJS() as PatientFolderRecord | undefined;
      if (folder) context.dispatch(SharedFile(withShared(folder, file)));
      return;
    }
    const { folderId, fileId, shared } = file;
    const number = livecall.getIn([livecall.get("call") ? "call" : "newCall", "patient", "nhsNumber"]);
    const nhsNumber = number ?? livecall.getIn(["newCall", "nhsNumber"]);
    const answer = await attempt(context, () =>
      http.post<{ folder: PatientFolderRecord; consultation?: CaseRecord }>(
        shared ? "/consultation/shareFileInPatientFolder" : "/consultation/unshareFileInPatientFolder",
        { folderId, fileId, shared, nhsNumber, consultationId },
      ),
    );
    if (!answer) return;
    const isStillShown = isSameId(caseIdOf(context.currentState<DoctorState>().get("livecall")), consultationId);
    if (isStillShown) context.dispatch(SharedFile(answer.folder));
    if (answer.consultation) context.dispatch(AttachedFileChanged({ consultation: answer.consultation }));
  },

  UploadedFile: SimpleAction<PatientFolderRecord>(),
  SharedFile: SimpleAction<PatientFolderRecord>(),
  DeletedFile: SimpleAction<PatientFolderRecord>(),
  SelectedFile: SimpleAction<PatientFolderRecord>(),
  DeselectedFile: SimpleAction<PatientFolderRecord>(),
  IssueAccessCode: SimpleAction<Id>(),

  ShownFolders: SimpleAction<PatientFolderRecord[]>(),
  HiddenFolders: SimpleAction(),
  SelectedFolder: SimpleAction<PatientFolderRecord>(),

  ShowUploadShareFiles: SimpleAction<{ id: Id; nhsNumber: string }>(),
  CloseUploadShareFiles: SimpleAction(),

  PreparePreviousConsultations: SimpleAction<PreviousConsultations>(),
  FetchedPreviousConsultations: SimpleAction<PreviousConsultations>(),
  GetPreviousConsultations: SimpleAction<PreviousConsultations>(),
  SharedPreviousConsultation: SimpleAction<PreviousCase>(),
  UnsharedPreviousConsultation: SimpleAction<PreviousCase>(),
};

function caseIdOf(livecall: DoctorState["livecall"]): Id | undefined {
  const built = livecall.get("newCall");
  return livecall.getIn(["call", "id"]) ?? built.get("id") ?? built.getIn(["pendingCall", "id"]);
}

function withShared(folder: PatientFolderRecord, { fileId, shared, hasPid }: SharedFile): PatientFolderRecord {
  const files = folder.files?.map((file) =>
    isSameId(file.id, fileId)
      ? { ...file, shared, version: (file.version ?? 0) + 1, ...(typeof hasPid === "boolean" && { hasPid }) }
      : file,
  );
  return { ...folder, files };
}

/** Each leaves the list once it is copied; a copy that fails keeps it and the rest there. */
async function copyStagedFiles(
  context: Pick<HandlerContext, "currentState" | "dispatch">,
  target: { nhsNumber?: string; folderId: Id },
  isSameCase: () => boolean,
): Promise<void> {
  const { ShareFile, StageFiles, UploadedFile } = LiveCallActions.Actions;
  const { dispatch, currentState } = context;
  const staged = currentState<DoctorState>().getIn(["livecall", "stagedFiles"]);
  const startTime = Date.now();
  for (const [index, file] of staged.entries()) {
    const position = { index, total: staged.size, startTime };
    const stored = await attempt(
      context,
      () => attachFile(context, { fileId: file.get("id"), ...target }, position),
      uploadRefused,
    );
    if (!stored || !isSameCase()) break;
    dispatch(UploadedFile(stored.folder));
    dispatch(StageFiles(staged.skip(index + 1)));
    await dispatch(ShareFile({ folderId: stored.folder.id, fileId: stored.file.id, shared: true }));
  }
  // However the batch ends, nothing waits for it any more.
  if (staged.size > 0) dispatch(UIActions.Actions.ProgressList({ percentage: "100", timeStamp: startTime }));
}
