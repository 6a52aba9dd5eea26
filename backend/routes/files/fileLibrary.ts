/*
 * Lists the files of the patients whom a person sees and carries out what is done with chosen
 * ones, from downloading and mailing to deleting and turning. Ids from a request are looked up for
 * the person who asks, by chosen, fileOf or viewedFile, and the request is refused if a file isn't
 * found for them. Marks on a stored file's record are then set through change, which also raises
 * its version. A download takes two requests: zipLink offers the archive and zipDownload sends it.
 */
import type { FastifyInstance } from "fastify";
import type { ImagePage } from "../../../src/js/common/records/files/PatientFolderRecord";
import { rolePageOf } from "../../askingPage";
import { isUpload, jsonIn, textList, texts, type Upload } from "../../fields";
import { pageIn } from "../../paging";
import {
  CASE_RIGHTS,
  isSpecialistOf,
  isWriter,
  keeperOf,
  seesPatients,
  visibleFile,
} from "../../state/cases/caseAccess";
import { isSecureAddress } from "../../state/cases/caseMails";
import { fileArchive } from "../../state/files/fileArchive";
import {
  describeLibraryFile,
  type LibraryFile,
  libraryFile,
  markAsSeen,
  searchFiles,
  searchServiceFiles,
  textWithFiles,
} from "../../state/files/fileLibrary";
import type { Folder, StoredFile } from "../../state/files/folders";
import { recordPatient } from "../../state/patients/patientLookUp";
import type { Person } from "../../state/people/people";
import { practiceManagedBy } from "../../state/practices/managedPractice";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { serviceManagedBy } from "../../state/services/servicePeople";
import { sendDownload } from "../../uploads";

/** The library "My Files", over all patients whom the person sees. */
export function fileLibraryRoutes(app: FastifyInstance, state: State): void {
  const { downloads, outbox } = state;

  app.get("/api/images", (request): ImagePage => {
    const { query } = request;
    const { person, administrator } = request.session;
    const filters = texts(query, "keyword", "from", "to", "consented", "mimeTypes");
    const marks = texts(query, "hidden", "filterConnection", "sensitiveFlag");
    const { origin, practiceId, serviceId, clinicians } = texts(
      query,
      ...(["origin", "practiceId", "serviceId", "clinicians"] as const),
    );
    // Assistants name it on other pages, and mean their own files there.
    const isManaged = practiceId !== "" && rolePageOf(request) === "practices";
    // On the practices page the practice must be one that the person manages. Elsewhere it is only
    // a filter, looked up by kind as well as number because a service may have the same number.
    const practice = isManaged
      ? practiceManagedBy(state, person, practiceId, ...CASE_RIGHTS)
      : state.organisations.find({ kind: "practice", id: Number(practiceId) });
    const service = serviceId ? serviceManagedBy(state, person, serviceId, "canRead") : undefined;
    // Own files are the default: only a service, a managed practice or an origin of "false" leads
    // beyond them.
    const isOwn = !service && !isManaged && origin !== "false";
    const files = service
      ? searchServiceFiles(state, person, service, clinicians, { ...filters, ...marks })
      : searchFiles(state, person, { ...filters, ...marks, isOwn, practice, clinicianId: clinicians });
    const page = pageIn(query)(files);
    // Only the files on the page are marked, so what was found beyond it stays unread. An
    // administrator who acts in someone's name marks nothing.
    if (isOwn && !administrator) markAsSeen(state, person, page);
    // Both counts are of everything that was found, while items holds just the one page.
    return {
      count: files.length,
      patientCount: new Set(files.map(({ folder }) => folder.patient.nhsNumber)).size,
      items: page.map(describeLibraryFile),
    };
  });

  app.get("/api/images/zipLink", ({ session: { person }, query }) => {
    const files = chosen(person, query);
    const uploads = files.map(({ file }) => file.upload);
    // The archive is handed over as a function, so it isn't built before downloads asks for it.
    // The key follows the ids as they were sent: ids 3 and 7 give "zip 3,7".
    return downloads.offer(`zip ${textList(query, "ids").join()}`, uploads, () => archiveOf(files));
  });

  app.get("/api/images/zipDownload", ({ query }, reply) => sendDownload(reply, state, query));

  app.post("/api/images/uploadToConnection", ({ session: { person }, body }) => {
    const { connection, overwrite } = texts(body, "connection", "overwrite");
    const files = chosen(person, body).map(({ file }) => file);
    // A single file that is there already refuses the whole choice, before the virus check and
    // before anything is noted.
    if (overwrite !== "true" && files.some(({ copiedTo }) => copiedTo.has(connection))) {
      throw new Refusal(409, "Some of these files are there already.");
    }
    const uploads = files.map(({ upload }) => upload);
    const virusCheckStatus = downloads.check(`copy ${textList(body, "ids").join()}`, uploads);
    // The copy is noted only once the files are known to be free of viruses. With any other status
    // copiedTo stays as it was, and the page is told the status.
    if (virusCheckStatus === "VirusFree") for (const { copiedTo } of files) copiedTo.add(connection);
    return { virusCheckStatus };
  });

  /** A specialist may be looking at the files of an open case: its own people change them, as long as one is there. */
  function whyClosed(person: Person, folder: Folder): string | undefined {
    // Three things together close a folder: it belongs to a case, the case isn't completed, and
    // the person is none of its writers. Even then there is no objection if keeperOf finds nobody,
    // or the files would stay locked with no one to ask.
    const owner = state.cases.withFolder(folder);
    const isClosed = owner && owner.stage !== "completed" && !isWriter(state, person, owner);
    const keeper = isClosed && keeperOf(state, owner);
    if (!keeper) return undefined;
    return `Case ${owner.id} is still open: please ask ${keeper.fullname} to change its files. None of the chosen files was changed.`;
  }

  /** Or brings back what was deleted. */
  app.post("/api/images/delete", ({ session: { person }, query }) => {
    const files = chosen(person, query);
    // Every file is asked about before the first one changes, so one open case leaves the whole
    // choice untouched. The first reason found is the one that is shown.
    const errors = files.map(({ folder }) => whyClosed(person, folder)).find(Boolean);
    if (errors) return { success: false, errors };
    for (const { file } of files) change(file, { hidden: !file.record.hidden });
    return { success: true };
  });

  app.post("/api/images/makeImagesSensitive", ({ session: { person }, query }) => {
    // The loop starts only after chosen has found every file, so an unknown id means that none is
    // marked.
    for (const { file } of chosen(person, query)) change(file, { sensitiveFlag: true });
    return { success: true };
  });

  app.post("/api/images/email", ({ session: { person }, query, body }) => {
    const files = chosen(person, query);
    const { emailAddress: to } = texts(body, "emailAddress");
    // The page takes 400 for a virus.
    if (!isSecureAddress(to)) throw new Refusal(403, "Patients' files are sent to secure NHS addresses alone.");
    const uploads = files.map(({ file }) => file.upload);
    if (downloads.check("", uploads) === "VirusFound") throw new Refusal(400, "One of the files holds a virus.");
    outbox.send({ by: "email", to, subject: "Patient files", text: textWithFiles(person, files) });
    return { success: true };
  });

  app.post("/api/images/:id/rotate", ({ session: { person }, params }) => {
    const file = viewedFile(person, texts(params, "id").id);
    // The turns run from 0 to 3 and begin again: after 3 comes (3 + 1) % 4 = 0.
    file.quarterTurns = (file.quarterTurns + 1) % 4;
    // The turns are kept beside the record, so this call without marks is there to raise the
    // record's version.
    change(file, {});
    return { success: true };
  });

  app.post("/api/images/:id/makeImageSensitive", ({ session: { person }, params }) => {
    change(viewedFile(person, texts(params, "id").id), { sensitiveFlag: true });
    return { success: true };
  });

  app.post("/consultation/togglePatientFilePid", ({ session: { person }, body }) => {
    // Unlike the two routes above, this one goes through fileOf, so holding a case doesn't open
    // its files here.
    const { file } = fileOf(person, texts(body, "fileId").fileId);
    change(file, { hasPid: !file.record.hasPid });
    return { file: file.record };
  });

  /** For a patient outside any case. What is sent again after a lost answer takes the place of what had arrived. */
  app.post("/consultation/uploadPatientImage", ({ session, body }) => {
    const { person, current } = session;
    const fields = texts(body, "nhsNumber", "consented", "sensitiveFlag", "metadata", "uuid", "appId");
    const { organisations } = state;
    // Specialists may be GPs as well: what they do on their page is done for the service.
    const practiceId = fields.appId === "specialist" ? undefined : current.currentPracticeId;
    // Without a practice the number is NaN, which equals no id, and the search goes on to the
    // service. If the session has both, the practice wins unless the page is the specialist's.
    const practice =
      organisations.find({ kind: "practice", id: Number(practiceId) }) ??
      organisations.find({ kind: "service", id: Number(current.currentManagingServiceId) });
    const upload = (body as { file?: unknown }).file;
    if (!practice || !seesPatients(state, person, practice)) throw new Refusal(403, "You see no patients here.");
    if (!isUpload(upload)) throw new Refusal(400, "There is no file.");
    // The right and the file have been checked by now, so a refused upload records no patient.
    const folder = looseFolder(recordPatient(state, practice, fields.nhsNumber, {}));
    const metadata = (jsonIn(fields.metadata) ?? null) as StoredFile["record"]["metadata"];
    const marks = { consented: fields.consented === "true", sensitiveFlag: fields.sensitiveFlag === "true", metadata };
    const { uuid } = fields;
    // Only the same person's file with the same uuid in this folder is replaced. The search has to
    // come before the new file gets the uuid, or it could find that one instead.
    const former = uuid ? folder.files.find((file) => file.uuid === uuid && file.uploader === person) : undefined;
    const stored = state.folders.store(folder, upload, marks, person);
    stored.uuid = uuid || undefined;
    // The former file goes last, so that it is still there if storing the new one fails.
    if (former) folder.remove(former);
    return { success: true, fileId: stored.record.id };
  });

  /** Files that go with no case have a folder that no case takes. */
  function looseFolder(patient: Folder["patient"]): Folder {
    // The first such folder is used again, so a patient's uploads come together in one place. The
    // search by uuid depends on that, as it looks only in this folder.
    const isLoose = (folder: Folder) =>
      folder.patient.id === patient.id && !folder.gatherer && !state.cases.withFolder(folder);
    return state.folders.list().find(isLoose) ?? state.folders.create(patient);
  }

  function chosen(person: Person, fields: unknown): LibraryFile[] {
    // One id that isn't found refuses the whole request, so callers get either all the files or
    // none, in the order of the ids.
    return textList(fields, "ids").map((id) => fileOf(person, id));
  }

  /** Specialists also turn and flag what came with the cases that they hold, which is in no library of theirs. */
  function viewedFile(person: Person, id: string): StoredFile {
    // An id in no folder, or in one without a case, leaves owner undefined and goes on to fileOf,
    // which looks in the person's library. For a specialist's own case visibleFile decides, so
    // what is kept back from them stays out of reach.
    const folder = state.folders.withFile(Number(id));
    const owner = folder && state.cases.withFolder(folder);
    const isAnswered = owner && isSpecialistOf(state, person, owner);
    return isAnswered ? visibleFile(state, person, folder, id) : fileOf(person, id).file;
  }

  function fileOf(person: Person, id: string): LibraryFile {
    const found = libraryFile(state, person, id);
    // The answer is the same whether the file doesn't exist or isn't the person's to see.
    if (!found) throw new Refusal(404, "There is no such file.");
    return found;
  }
}

function change({ record }: StoredFile, marks: Partial<StoredFile["record"]>): void {
  // The version comes after the marks, so it rises by one with each call, whatever the marks hold
  // and even if they are empty.
  Object.assign(record, marks, { version: record.version + 1 });
}

/** Among those of several patients each one says whose it is. */
function archiveOf(files: LibraryFile[]): Upload {
  // Patients are told apart by NHS number, so several files of one patient keep their plain names.
  const isMixed = new Set(files.map(({ folder }) => folder.patient.nhsNumber)).size > 1;
  const named = files.map((each) => {
    const { name, bytes } = each.file.upload;
    return { name: isMixed ? `${describeLibraryFile(each).name}, ${name}` : name, bytes };
  });
  return fileArchive("Files.zip", named);
}
