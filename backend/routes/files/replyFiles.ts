/*
 * Registers two POST routes that put a file into the folder of a specialist's unfinished reply:
 * one takes a fresh upload, the other reuses a file from the library. Both fetch the folder
 * through ownFolder for the signed-in person and compare patients before they store. A failed
 * check throws a Refusal, so a refused request does not reach the store, and a successful one
 * answers with the folder described after the change.
 */
import type { FastifyInstance } from "fastify";
import type { PatientFolderRecord } from "../../../src/js/common/records/files/PatientFolderRecord";
import { isUpload, jsonIn, texts } from "../../fields";
import { ownFolder, readableCase } from "../../state/cases/caseAccess";
import { describeFolder } from "../../state/cases/caseRecord";
import { replyFolderOf } from "../../state/cases/openedCase";
import { libraryFile } from "../../state/files/fileLibrary";
import type { StoredFile } from "../../state/files/folders";
import { bareNumber } from "../../state/patients/patientLookUp";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

/** What a specialist attaches to a report that is being written. */
export function replyFileRoutes(app: FastifyInstance, state: State): void {
  app.post(
    "/consultation/uploadPatientIntermediateFiles",
    ({ session: { person }, body }): { draftSpecialistFolder: PatientFolderRecord } => {
      const fields = texts(body, "consultationId", "nhsNumber", "consented", "sensitiveFlag", "metadata");
      const consultation = readableCase(state, person, fields.consultationId);
      // Being able to read the case is not enough. A case without a specialist is refused here
      // too, because undefined matches no id.
      if (consultation.specialist?.id !== person.id) throw new Refusal(403, "Another specialist holds the case.");
      if (consultation.stage === "completed") throw new Refusal(400, "The report was sent already.");
      const folder = ownFolder(state, person, String(replyFolderOf(state, consultation).id));
      if (!folder.patient.hasNumber(bareNumber(fields.nhsNumber))) throw anotherPatient();
      const { file } = body as { file?: unknown };
      if (!isUpload(file)) throw new Refusal(400, "There is no file.");
      // Only the exact text "true" sets a flag; "True", "1" or an empty field give false. Metadata
      // for which jsonIn yields nothing is stored as null.
      const marks = {
        consented: fields.consented === "true",
        sensitiveFlag: fields.sensitiveFlag === "true",
        metadata: (jsonIn(fields.metadata) ?? null) as StoredFile["record"]["metadata"],
      };
      state.folders.store(folder, file, marks, person);
      return { draftSpecialistFolder: describeFolder(state, person, folder) };
    },
  );

  /** A copy of what is stored for the same patient already. */
  app.post(
    "/consultation/uploadFileToPatientIntermediateFolder",
    ({ session: { person }, body }): { folder: PatientFolderRecord } => {
      const { folderId, fileId } = texts(body, "folderId", "fileId");
      const folder = ownFolder(state, person, folderId);
      const source = libraryFile(state, person, fileId);
      // A folder that is not for a reply gets the same answer as a missing file, so this route
      // cannot fill the person's other folders.
      if (!folder.isReply || !source) throw new Refusal(404, "There is no such file.");
      if (source.folder.patient.nhsNumber !== folder.patient.nhsNumber) throw anotherPatient();
      state.folders.store(folder, source.file, {}, person);
      return { folder: describeFolder(state, person, folder) };
    },
  );
}

const anotherPatient = () => new Refusal(403, "This file is about another patient.");
