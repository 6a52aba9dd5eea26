/*
 * Changes the files in a patient's folder on the server and hands back the folder as it is
 * afterwards, without putting it into the state itself. Deleting, selecting, deselecting and
 * sharing go through one helper that posts to the consultation address; uploading and copying from
 * the library first need an answer from the user. The requests run inside attempt, whose empty
 * result means failure. Most handlers then return undefined, while linking files and sharing a
 * previous consultation throw.
 */
import { attempt } from "../../../common/actions/attempt";
import type { CaseInHand } from "../../../common/actions/caseInHand";
import { confirmed } from "../../../common/actions/confirmed";
import {
  attachFile,
  type NewFile,
  type StoredFile,
  uploadFile,
  uploadRefused,
} from "../../../common/actions/folderRequests";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { PatientFolderRecord } from "../../../common/records/files/PatientFolderRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { CONSENT_MESSAGE, CONSENT_STATEMENT, CONSENT_TITLE } from "../../utils/consentTexts";
import { caseInHand } from "../caseInHand";
import { chosenFiles } from "../chosenFiles";

type FolderFile = { folderId: Id; fileId: Id };

/** The folder as it is afterwards; nothing when the operation failed, or the user gave it up. */
type ChangedFolder = Promise<PatientFolderRecord | undefined>;

/** The files of a case's patient, changed from a case list. Whoever shows the folder keeps what comes back. */
export const fileHandlers = {
  async UploadFile(context: HandlerContext, file: NewFile & CaseInHand): ChangedFolder {
    // The answer has three values. Null gives the upload up, while false goes on and is sent as
    // consented: false, so a plain falsy check here would lose files whose owner only declined
    // teaching.
    const consented = await confirmed(context, {
      title: CONSENT_TITLE,
      message: CONSENT_MESSAGE,
      boolean: CONSENT_STATEMENT,
      defaultChecked: true,
      okLabel: "Confirm",
      cancelLabel: "Cancel",
    });
    if (consented === null) return undefined;
    const stored = await attempt(context, () => uploadFile(file, { ...file, consented }), uploadRefused);
    return stored?.folder;
  },

  async DeleteFile(context: HandlerContext, file: FolderFile & { consultationId: Id }): ChangedFolder {
    const { folderId, fileId, consultationId } = file;
    return changeFolder(context, "deleteFileFromPatientFolder", { folderId, fileId, consultationId });
  },

  async SelectFile(context: HandlerContext, file: FolderFile & { consultationId: Id }): ChangedFolder {
    // Only the named fields are posted; whatever else the caller's object carries stays out of the
    // request.
    const { folderId, fileId, consultationId } = file;
    return changeFolder(context, "selectFileInPatientFolder", { folderId, fileId, consultationId });
  },

  async DeselectFile(context: HandlerContext, folder: { folderId: Id; consultationId: Id }): ChangedFolder {
    const { folderId, consultationId } = folder;
    return changeFolder(context, "deselectFileInPatientFolder", { folderId, consultationId });
  },

  async ShareFile(context: HandlerContext, file: FolderFile & { shared: boolean; hasPid?: boolean }): ChangedFolder {
    // The flag picks the address, and is posted too, since the whole object becomes the fields.
    return changeFolder(context, file.shared ? "shareFileInPatientFolder" : "unshareFileInPatientFolder", file);
  },

  /** Fails when the server does not do it. */
  async SharePreviousConsultation(
    context: HandlerContext,
    { consultationId, sharedId, share }: { consultationId: Id; sharedId: Id; share: boolean },
  ): Promise<void> {
    const address = share ? "/consultation/shareConsultation" : "/consultation/unshareConsultation";
    const change = (): Promise<{ success: boolean }> => http.post(address, { consultationId, sharedId });
    if (!(await attempt(context, change))) throw new Error("The case shares what it did before");
  },

  /** Copies files of the user's library into the folder of the open case. Fails also when the user chooses none. */
  async ShowLinkFile(context: HandlerContext, nhsNumber: string): Promise<PatientFolderRecord | undefined> {
    // Read before the user is asked, so the files go to the folder of the case that was open at
    // the start, however long the choice takes.
    const { folderId } = caseInHand(context);
    const fileIds = await chosenFiles(context, nhsNumber);
    if (!fileIds) throw new Error("No file was chosen");
    const startTime = Date.now();
    // Awaiting each copy keeps them in order, and the last answer holds the folder with all of
    // them: for files 4, 5 and 6 it is the answer to 6. The spread yields an object even for an
    // empty list, which would otherwise look like a failure to the check below.
    const link = async (): Promise<Partial<StoredFile>> => {
      let stored: StoredFile | undefined;
      for (const [index, fileId] of fileIds.entries()) {
        const position = { index, total: fileIds.length, startTime };
        stored = await attachFile(context, { nhsNumber, folderId }, { fileId, hidden: false }, position);
      }
      return { ...stored };
    };
    const linked = await attempt(context, link);
    // Files copied before the failing one are not taken back.
    if (!linked) throw new Error("Not all of the files were linked");
    return linked.folder;
  },

  AttachedFileChanged: SimpleAction<{ consultation: CaseRecord }>(),
};

async function changeFolder(
  context: HandlerContext,
  operation: string,
  fields: Record<string, unknown>,
): ChangedFolder {
  // Wrapped in a function so that the request starts inside attempt, which can then deal with its
  // failure.
  const change = (): Promise<Partial<StoredFile>> => http.post(`/consultation/${operation}`, fields);
  const answer = await attempt(context, change);
  return answer?.folder;
}
