/*
 * Serves the files in patients' folders: showing and downloading them, and uploading, sharing,
 * selecting or deleting them. A request names a folder, a file or a case by id, and each is looked
 * up through an access function for the signed-in person before anything is done with it. Most
 * changes need ownFolder, while selecting needs just readableFolder. Changes to a folder end in
 * changed, which announces the case's news and describes the folder as it then is, so it has to
 * run after the change.
 */
import type { FastifyInstance } from "fastify";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { PatientFolderRecord } from "../../../src/js/common/records/files/PatientFolderRecord";
import { isUpload, jsonIn, texts } from "../../fields";
import {
  findsFolder,
  ownFolder,
  readableCase,
  readableFolder,
  viewableFolder,
  visibleFile,
} from "../../state/cases/caseAccess";
import { announce } from "../../state/cases/caseNews";
import { describeCase, describeFolder } from "../../state/cases/caseRecord";
import { caseSteps } from "../../state/cases/caseSteps";
import type { Folder, StoredFile } from "../../state/files/folders";
import { thumbnailOf } from "../../state/files/pictures";
import { bareNumber } from "../../state/patients/patientLookUp";
import type { Person } from "../../state/people/people";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { sendDownload, sendFile } from "../../uploads";

type FolderAnswer = { folder: PatientFolderRecord; consultation?: CaseRecord };

export function caseFileRoutes(app: FastifyInstance, state: State): void {
  app.get("/consultation/patientFileThumbnail", ({ session: { person }, query }, reply) => {
    return sendFile(reply, thumbnailOf(storedFile(person, query)));
  });

  // Whether the person may see the file is checked here, before the download is offered; the
  // download route passes on only its query.
  app.get("/consultation/patientFileLink", ({ session: { person }, query }) => {
    return state.downloads.offerFile(storedFile(person, query));
  });

  app.get("/consultation/patientFileDownload", ({ query }, reply) => {
    return sendDownload(reply, state, query);
  });

  app.get("/consultation/fetchPatientFolder", ({ session: { person }, query }) => {
    return { folder: describeFolder(state, person, readableFolder(state, person, texts(query, "id").id)) };
  });

  app.get("/consultation/listFolders", ({ session: { person }, query }) => {
    const nhsNumber = bareNumber(texts(query, "nhsNumber").nhsNumber);
    // Folders that carry a consultationId are left out. The patient's number is compared first, so
    // access is worked out only for that patient's folders.
    const folders = state.folders
      .list()
      .filter(({ patient, consultationId }) => patient.hasNumber(nhsNumber) && !consultationId)
      .filter((folder) => findsFolder(state, person, folder));
    return { folders: folders.map((folder) => describeFolder(state, person, folder)) };
  });

  app.post("/consultation/switchConsultationCurrentFolder", ({ session: { person }, body }) => {
    const { consultationId, folderId } = texts(body, "consultationId", "folderId");
    const consultation = readableCase(state, person, consultationId);
    const folder = ownFolder(state, person, folderId);
    // A case may take over a folder only if both are about the same patient, even when the person
    // has access to each.
    if (folder.patient.nhsNumber !== consultation.patient.nhsNumber) throw anotherPatient();
    // The step can decline, which leads to a 400 here and announces nothing.
    const isTaken = caseSteps.takeFolder({ state, person, consultation }, folder);
    if (!isTaken) throw new Refusal(400, "This folder goes with another case.");
    return changed(person, folder);
  });

  app.get("/consultation/issueAccessCode", ({ session: { person }, query }) => {
    const consultation = readableCase(state, person, texts(query, "id").id);
    caseSteps.issueAccessCode({ state, person, consultation });
    return { success: true };
  });

  app.post("/consultation/uploadFileToPatientFolder", ({ session: { person }, body }) => {
    const fields = texts(body, "folderId", "consultationId", "nhsNumber", "fileId", "consented", "hidden");
    const { sensitiveFlag, metadata } = texts(body, "sensitiveFlag", "metadata");
    // Without a folder id the file goes into the case's current folder. That id passes through
    // ownFolder too, so being able to read a case is not enough to add to it.
    const folderId = fields.folderId || String(readableCase(state, person, fields.consultationId).folder.id);
    const folder = ownFolder(state, person, folderId);
    // The number sent along must match the folder's patient, which stops a file from landing with
    // somebody else when the form and the folder disagree.
    if (!folder.patient.hasNumber(bareNumber(fields.nhsNumber))) throw anotherPatient();

    const { file } = body as { file?: unknown };
    // A fileId means a copy of a stored file and wins over an upload in the same request.
    const source = fields.fileId ? storedBefore(person, folder, fields.fileId) : isUpload(file) && file;
    if (!source) throw new Refusal(400, "There is no file.");
    // Whoever says no to teaching means the picture as well as its copy.
    if ("record" in source && fields.consented === "false") source.record.consented = false;
    // The fields arrive as text, so anything but "true" counts as no, and absent metadata is kept
    // as null.
    const marks = {
      consented: fields.consented === "true",
      hidden: fields.hidden === "true",
      sensitiveFlag: sensitiveFlag === "true",
      metadata: (jsonIn(metadata) ?? null) as StoredFile["record"]["metadata"],
    };
    const { record } = state.folders.store(folder, source, marks, person);
    return { ...changed(person, folder), file: record, fileId: record.id };
  });

  addChange("deleteFileFromPatientFolder", ownFolder, (folder, file) => folder.remove(file));
  addChange("shareFileInPatientFolder", ownFolder, (_folder, { record }) => share(record, true));
  addChange("unshareFileInPatientFolder", ownFolder, (_folder, { record }) => share(record, false));

  /** Each side has a selection of its own, and a specialist's is told from a file that was never opened. */
  app.post("/consultation/selectFileInPatientFolder", ({ session: { person, administrator }, body }) => {
    const { fileId, markAsRead } = texts(body, "fileId", "markAsRead");
    const folder = folderIn(readableFolder, person, body);
    const file = visibleFile(state, person, folder, fileId);
    // Overwrites the selection of one side only; the other side's stays as it is.
    folder[selectionOf(person, folder)] = file.record.id;
    // A missing markAsRead counts as yes. An administrator's session leaves no trace, so the file
    // still looks unopened.
    if (markAsRead !== "false" && !administrator) file.seenBy.add(person.id);
    return changed(person, folder);
  });

  app.post("/consultation/deselectFileInPatientFolder", ({ session: { person }, body }) => {
    const folder = folderIn(readableFolder, person, body);
    folder[selectionOf(person, folder)] = null;
    return changed(person, folder);
  });

  // The specialist who holds the case, found by its folder or its reply, has a separate field.
  // Anyone else, or a case without a holder, uses selectedFileId.
  function selectionOf(person: Person, folder: Folder): "specialistSelectedFileId" | "selectedFileId" {
    const holder = (state.cases.withFolder(folder) ?? state.cases.withReply(folder))?.specialist;
    return holder?.id === person.id ? "specialistSelectedFileId" : "selectedFileId";
  }

  // Registers a route that changes one file. The file must be visible to the person as well as lie
  // in a folder that access lets through.
  function addChange(name: string, access: typeof readableFolder, change: (folder: Folder, file: StoredFile) => void) {
    app.post(`/consultation/${name}`, ({ session: { person }, body }) => {
      const folder = folderIn(access, person, body);
      change(folder, visibleFile(state, person, folder, texts(body, "fileId").fileId));
      return changed(person, folder);
    });
  }

  function storedFile(person: Person, query: unknown): StoredFile {
    const { folderId, fileId } = texts(query, "folderId", "fileId");
    return visibleFile(state, person, viewableFolder(state, person, folderId), fileId);
  }

  function folderIn(access: typeof readableFolder, person: Person, body: unknown): Folder {
    const { folderId, consultationId } = texts(body, "folderId", "consultationId");
    const folder = access(state, person, folderId);
    const owner = state.cases.withFolder(folder) ?? state.cases.withReply(folder);
    // The check applies only if a case is named. A folder that belongs to no case then fails as
    // well, since "undefined" matches no id.
    const isAnother = consultationId && String(owner?.id) !== consultationId;
    if (isAnother) throw new Refusal(404, "This is another case's folder.");
    return folder;
  }

  /** A copy stays with its patient. */
  function storedBefore(person: Person, target: Folder, fileId: string): StoredFile {
    const source = state.folders.withFile(Number(fileId));
    if (!source) throw new Refusal(404, "There is no such file.");
    // The source need only be readable, not the person's own, but it must be about the same
    // patient as the target.
    if (source.patient.nhsNumber !== target.patient.nhsNumber) throw anotherPatient();
    return visibleFile(state, person, readableFolder(state, person, String(source.id)), fileId);
  }

  function changed(person: Person, folder: Folder): FolderAnswer {
    // Looks for the case by its folder and not by its reply; if none is found, nothing is
    // announced and consultation stays undefined.
    const owner = state.cases.withFolder(folder);
    if (owner) announce(state, owner, { by: person });
    return {
      folder: describeFolder(state, person, folder),
      consultation: owner && describeCase(state, person, owner),
    };
  }
}

/**
 * The version goes up with each call, even if shared already had that value.
 */
function share(record: StoredFile["record"], shared: boolean): void {
  record.shared = shared;
  record.version += 1;
}

const anotherPatient = () => new Refusal(403, "This file is about another patient.");
