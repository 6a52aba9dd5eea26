/*
 * Lets a clinician and a patient view, select and download the files of one interaction's folder,
 * and lets the clinician delete them. sharingOf decides from the request which side is asking and
 * finds the interaction; fileIn then finds a file that this side may see. The routes that change
 * something finish in answer, which describes the folder the way that side gets to see it. The
 * patientFile route also serves case folders to people with a session.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import type { PatientFolderRecord } from "../../../src/js/common/records/files/PatientFolderRecord";
import { texts } from "../../fields";
import { viewableFolder, visibleFile } from "../../state/cases/caseAccess";
import { describeFolder } from "../../state/cases/caseRecord";
import { archiveEntry } from "../../state/files/dicomArchive";
import type { StoredFile } from "../../state/files/folders";
import { thumbnailOf, turned } from "../../state/files/pictures";
import type { Interaction } from "../../state/patients/Interaction";
import {
  announceInteraction,
  describeSharedFolder,
  ownInteraction,
  provenInteraction,
} from "../../state/patients/interactions";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { sendDownload, sendFile } from "../../uploads";

/** Who looks at the files: the clinician has a session, the patient a link and a date of birth. */
type Sharing = { interaction: Interaction; isPatient: boolean };

/** What clinician and patient show each other in a video consultation. */
export function sharedFileRoutes(app: FastifyInstance, state: State): void {
  /** The one address for both sides, and for the files of cases. */
  app.get("/consultation/patientFile", (request, reply) => {
    const { folderId, fileId, entry } = texts(request.query, "folderId", "fileId", "entry");
    const { upload, quarterTurns } = isByLink(request.query)
      ? sharedFile(request)
      : viewableFile(request, folderId, fileId);
    // With an entry, that one part of the archive is sent as it is; the quarter turns apply only
    // to a whole upload.
    return sendFile(reply, entry ? archiveEntry(upload, entry) : turned(upload, quarterTurns));
  });

  app.get("/consultation/patientVirtualFileThumbnail", (request, reply) => {
    return sendFile(reply, thumbnailOf(sharedFile(request)));
  });

  app.get("/consultation/patientVirtualFileLink", (request) => {
    return state.downloads.offerFile(sharedFile(request));
  });

  app.get("/consultation/patientFileDownloadForPatient", (request, reply) => {
    // The result is not used. The call is there for its refusals, which come before sendDownload
    // starts.
    sharingOf(request);
    return sendDownload(reply, state, request.query);
  });

  /** Each side has a selection of its own. */
  app.post("/consultation/selectFileInPatientVirtualFolder", (request) => {
    const sharing = sharingOf(request);
    // The file is looked up before the selection changes, so an id that this side may not see is
    // refused and the former selection stays.
    const { record, seenBy } = fileIn(sharing, request.body);
    // Only a clinician's own look counts as seen; a patient's selection or a session with an
    // administrator leaves seenBy alone.
    if (!sharing.isPatient && !request.session.administrator) seenBy.add(sharing.interaction.owner.id);
    return select(sharing, record.id);
  });

  app.post("/consultation/deselectFileInPatientVirtualFolder", (request) => select(sharingOf(request), null));

  app.post("/consultation/deleteFileFromVirtualPatientFolder", (request) => {
    const sharing = sharingOf(request);
    if (sharing.isPatient) throw new Refusal(403, "Only the clinician may delete files.");
    const { interaction } = sharing;
    interaction.folder.remove(fileIn(sharing, request.body));
    announceInteraction(state, interaction);
    return answer(sharing);
  });

  function select(sharing: Sharing, fileId: number | null): { folder: PatientFolderRecord } {
    const { interaction, isPatient } = sharing;
    // The two sides write to different fields: the patient to specialistSelectedFileId, the
    // clinician to selectedFileId. Null clears that side's selection and leaves the other one.
    interaction.folder[isPatient ? "specialistSelectedFileId" : "selectedFileId"] = fileId;
    return answer(sharing);
  }

  function answer({ interaction, isPatient }: Sharing): { folder: PatientFolderRecord } {
    const { owner, folder } = interaction;
    return { folder: isPatient ? describeSharedFolder(state, interaction) : describeFolder(state, owner, folder) };
  }

  function sharedFile(request: FastifyRequest): StoredFile {
    return fileIn(sharingOf(request), request.query);
  }

  function sharingOf(request: FastifyRequest): Sharing {
    const fields = request.method === "GET" ? request.query : request.body;
    const { code, dateOfBirth, folderId } = texts(fields, "code", "dateOfBirth", "folderId");
    const isPatient = isByLink(fields);
    // A link is proven by code and date of birth. Without one, the folder id leads to the
    // interaction; if there is no such folder or interaction, the text "undefined" is passed as
    // the id.
    const interaction = isPatient
      ? provenInteraction(state, code, dateOfBirth)
      : ownInteraction(state, request.session.person, String(state.folders.withId(Number(folderId))?.interaction?.id));
    const { consultationId, id } = interaction.folder;
    // The folder must belong to a consultation. A folder id may be left out, but if given it has
    // to match: for folder 7, "" and "7" pass and "8" is refused.
    const isMeant = consultationId && (!folderId || String(id) === folderId);
    if (!isMeant) throw new Refusal(404, "No files are shared here.");
    return { interaction, isPatient };
  }

  function fileIn({ interaction: { owner, folder }, isPatient }: Sharing, fields: unknown): StoredFile {
    // Visibility is judged as the owner's for both sides, since a patient is no person of the
    // system here. Hidden files are then refused to the patient in addition.
    const file = visibleFile(state, owner, folder, texts(fields, "fileId").fileId);
    if (isPatient && file.record.hidden) throw new Refusal(404, "This file is no longer shared.");
    return file;
  }

  function viewableFile({ session: { person } }: FastifyRequest, folderId: string, fileId: string): StoredFile {
    return visibleFile(state, person, viewableFolder(state, person, folderId), fileId);
  }
}

function isByLink(fields: unknown): boolean {
  const { code, dateOfBirth } = texts(fields, "code", "dateOfBirth");
  // Both fields are needed. A request with a code but no date of birth is treated as the
  // clinician's and depends on the session.
  return code !== "" && dateOfBirth !== "";
}
