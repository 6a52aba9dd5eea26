import type { PatientFolderRecord } from "../../records/files/PatientFolderRecord";
import type { Id } from "../../records/people/UserRecord";
import type { PatientProof } from "../../utils/files/fileAddresses";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { attempt, type FailureText, NOT_COMPLETED, notCompleted } from "../attempt";
import { holdFiles } from "../holdFiles";
import { placeOnScreen } from "../placeOnScreen";
import {
  deleteFile,
  deselectFile,
  type FilesToShare,
  type FolderOfConsultation,
  selectFile,
  uploadVirtualFiles,
} from "../virtualFolderRequests";
import { UserActions } from ".";

/** The files of a video consultation, and whether one of them is open. */
export type FileView = { folder: PatientFolderRecord | null; showLightbox: boolean };

type Deselection = FolderOfConsultation &
  PatientProof & {
    /** The consultation is over, and its files are shown from the list. */
    fromDoctorPage?: boolean;
  };

type Selection = Deselection & { fileId: Id; showLightbox: boolean };

type Upload = {
  /** Of the patient's link; otherwise the files go to the open consultation. */
  callCode?: string;
  dateOfBirth?: string;
  /** Also such as are still being chosen. */
  file: FilesToShare | Promise<FilesToShare | null>;
  onUpload?: () => void;
};

const claimViewer = placeOnScreen();

/** Files that clinician and patient look at together. */
export const consultationFileHandlers = {
  async VCSelectFile(context: HandlerContext<Selection>, selection: Selection): Promise<void> {
    const { VCSelectedFile, VCSelectedVCFile } = UserActions.Actions;
    const { fileId, showLightbox, fromDoctorPage } = selection;
    const isWanted = claimFolder(context, selection);
    const select = async (): Promise<void> => {
      const view = { folder: await selectFile(selection, fileId, selection), showLightbox };
      if (isWanted()) await context.dispatch(fromDoctorPage ? VCSelectedVCFile(view) : VCSelectedFile(view));
    };
    context.dispatchMe(selection);
    await attempt(context, select, failureTextFor(selection));
  },

  async VCDeselectFile(context: HandlerContext<Deselection>, deselection: Deselection): Promise<void> {
    const { VCDeselectedFile, VCDeselectedVCFile } = UserActions.Actions;
    const isWanted = claimFolder(context, deselection);
    const deselect = async (): Promise<void> => {
      const folder = await deselectFile(deselection, deselection);
      if (!isWanted()) return;
      await context.dispatch(
        deselection.fromDoctorPage
          ? VCDeselectedVCFile({ folder: null, showLightbox: false })
          : VCDeselectedFile({ folder, showLightbox: false }),
      );
    };
    context.dispatchMe(deselection);
    await attempt(context, deselect, failureTextFor(deselection));
  },

  VCSelectedFile: SimpleAction<FileView>(),
  VCDeselectedFile: SimpleAction<FileView>(),
  VCSelectedVCFile: SimpleAction<FileView>(),
  VCDeselectedVCFile: SimpleAction<FileView>(),

  async DeleteFile(context: HandlerContext, file: Parameters<typeof deleteFile>[0]): Promise<void> {
    await attempt(context, () => deleteFile(file));
  },

  /** Whoever has to know of its success hears it through `onUpload`. */
  async UploadFile(context: HandlerContext, { callCode, dateOfBirth, file, onUpload }: Upload): Promise<void> {
    const code = callCode || context.currentState().getIn(["user", "videoConsultation", "code"]);
    const files = await file;
    if (!files) return;
    const send = async (): Promise<void> => {
      await uploadVirtualFiles({ code, dateOfBirth }, true, files);
      for (const { dropCopy } of files) dropCopy?.();
      onUpload?.();
    };
    await attempt(context, send, failureTextFor({ code: callCode })).finally(holdFiles());
  },
};

/** The answer counts as long as no other file was asked for since, and no other consultation was opened. */
function claimFolder(
  { currentState }: Pick<HandlerContext, "currentState">,
  { fromDoctorPage }: Deselection,
): () => boolean {
  const openId = (): unknown => currentState().getIn(["user", "videoConsultation", "id"]);
  const isLatest = claimViewer();
  const own = openId();
  return () => isLatest() && (fromDoctorPage || openId() === own);
}

/** A patient's page has nothing else that would tell of a refused request. */
function failureTextFor({ code }: PatientProof): FailureText {
  return code ? () => NOT_COMPLETED : notCompleted;
}
