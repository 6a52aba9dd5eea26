/*
 * Registers one POST route for each entry of a table, with the entry's key as part of the path. A
 * request becomes a situation of state, person and case, which the entry hands to `caseSteps` with
 * whatever it needs from the body. The answer pairs the step's boolean with the case as it then
 * stands.
 */
import type { FastifyInstance } from "fastify";
import { isUpload, texts, type Upload } from "../../fields";
import { readableCase } from "../../state/cases/caseAccess";
import { describeCase } from "../../state/cases/caseRecord";
import { caseSteps, type Situation } from "../../state/cases/caseSteps";
import { libraryFile } from "../../state/files/fileLibrary";
import type { StoredFile } from "../../state/files/folders";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

/** What the referrer does with a case once it is answered. */
const REQUESTS: Record<string, (situation: Situation, body: unknown) => boolean> = {
  approveEmisReport: (situation) => caseSteps.approveReport(situation, "EMIS"),
  approveSystemReport: (situation) => caseSteps.approveReport(situation, "SystmOne"),
  RetrySyncCase: (situation) => caseSteps.retryRelease(situation),
  attachCommentToCase: (situation, body) => caseSteps.comment(situation, texts(body, "comment").comment),
  attachFileToCase: (situation, body) => caseSteps.attach(situation, fileIn(situation, body)),
  removeOutcomeFile: (situation, body) => caseSteps.detach(situation, texts(body, "fileId").fileId),
};

export function outcomeRoutes(app: FastifyInstance, state: State): void {
  for (const [name, takeStep] of Object.entries(REQUESTS)) {
    app.post(`/consultation/${name}/:id`, ({ session: { person }, params, body }) => {
      const consultation = readableCase(state, person, texts(params, "id").id);
      // The step runs before the case is described, so `call` shows its effect. A step that
      // returns false is still answered normally, with `success: false`.
      const success = takeStep({ state, person, consultation }, body);
      return { success, call: describeCase(state, person, consultation) };
    });
  }
}

/** A new file, or a copy of one that is stored for the same patient. */
function fileIn({ state, person, consultation }: Situation, body: unknown): Upload | StoredFile {
  const { file } = body as { file?: unknown };
  // An upload wins: `fileId` is read only when the body holds none.
  if (isUpload(file)) return file;
  const stored = libraryFile(state, person, texts(body, "fileId").fileId);
  if (!stored) throw new Refusal(404, "There is no such file.");
  // Patients are compared, not folders, so a file from another case of the same patient can be
  // attached.
  if (stored.folder.patient.nhsNumber !== consultation.patient.nhsNumber) {
    throw new Refusal(403, "This file is about another patient.");
  }
  return stored.file;
}
