import { extname } from "node:path";
import type { PatientFileRecord } from "../../../src/js/common/records/files/PatientFolderRecord";
import type { Upload } from "../../fields";
import type { Interaction } from "../patients/Interaction";
import type { Patient } from "../patients/patients";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import { archiveMetadata } from "./dicomArchive";

const ACCEPTED_TYPES =
  /^(image\/.+|video\/(mp4|quicktime)|application\/(.*pdf|dicom|zip|rtf|msword|vnd\.(ms-|openxml).+))$/;
const ACCEPTED_ENDINGS = /\.(pdf|docx?|xlsx?|pptx?|rtf|dcm|zip)$/i;

export function mustBeAccepted({ name, type }: Upload): void {
  if (ACCEPTED_TYPES.test(type) || ACCEPTED_ENDINGS.test(name)) return;
  throw new Refusal(415, `Files of this type are not accepted: ${name}`);
}

const VAGUE_TYPES = /^(application\/(octet-stream|x-zip.*))?$/;

/** Windows has a name of its own for archives, and none for scans. */
function withCommonType(upload: Upload): Upload {
  const [, ending] = /\.(dcm|zip)$/i.exec(upload.name) ?? [];
  if (!ending || !VAGUE_TYPES.test(upload.type)) return upload;
  return { ...upload, type: ending.toLowerCase() === "dcm" ? "application/dicom" : "application/zip" };
}

type FileMarks = Pick<
  PatientFileRecord,
  "consented" | "hidden" | "sensitiveFlag" | "hasPid" | "metadata" | "uploadFromDoctor" | "uploadFromPatient"
>;

/** A file with what the client gets to know of it. */
export type StoredFile = {
  upload: Upload;
  record: PatientFileRecord & { id: number; version: number; dateCreated: number };
  uploader?: Person;
  /** The specialists who have opened it, by their ids. */
  readonly seenBy: Set<Person["id"]>;
  quarterTurns: number;
  /** The GP systems that have a copy. */
  readonly copiedTo: Set<string>;
  /** By this name its sender knows it, also when it is sent again. */
  uuid?: string;
};

/** The files of one patient that go with a case. */
export class Folder {
  readonly files: StoredFile[] = [];
  /** With its case: nobody finds its files any more. */
  isDeleted = false;
  selectedFileId: number | null = null;
  specialistSelectedFileId: number | null = null;
  /** The link by which its patient sends and sees these files. */
  interaction?: Interaction;

  constructor(
    readonly id: number,
    readonly patient: Patient,
    /** Who gathers the files for a case to come. */
    readonly gatherer?: Person,
    /** Its files wait to go with a specialist's report. */
    readonly isReply = false,
  ) {}

  /** Of the video consultation that it belongs to; no case takes it. */
  get consultationId(): number | undefined {
    return this.interaction?.type === "videoconference" ? this.interaction.id : undefined;
  }

  file(id: number): StoredFile {
    const file = this.files.find(({ record }) => record.id === id);
    if (!file) throw new Refusal(404, "There is no such file in this folder.");
    return file;
  }

  remove(file: StoredFile): void {
    this.files.splice(this.files.indexOf(file), 1);
    if (this.selectedFileId === file.record.id) this.selectedFileId = null;
    if (this.specialistSelectedFileId === file.record.id) this.specialistSelectedFileId = null;
  }

  /** What a report brings; the folder's own list leaves it out. */
  take(reply: Folder | undefined): StoredFile[] {
    const files = reply?.files.splice(0) ?? [];
    for (const { record } of files) Object.assign(record, { folderId: this.id, hidden: true });
    this.files.push(...files);
    return files;
  }
}

export class Folders {
  readonly #folders: Folder[] = [];
  #lastFileId = 300;

  create(patient: Patient, gatherer?: Person): Folder {
    return this.#add(new Folder(this.#nextId, patient, gatherer));
  }

  createReply(patient: Patient): Folder {
    return this.#add(new Folder(this.#nextId, patient, undefined, true));
  }

  get #nextId(): number {
    return this.#folders.length + 1;
  }

  get #kept(): Folder[] {
    return this.#folders.filter(({ isDeleted }) => !isDeleted);
  }

  #add(folder: Folder): Folder {
    this.#folders.push(folder);
    return folder;
  }

  /** Without those that a patient sees as well. */
  gatheredBy({ id }: Person, patient: Patient): Folder[] {
    const own = this.#kept.filter(({ gatherer, interaction }) => gatherer?.id === id && !interaction);
    return own.filter((folder) => folder.patient.id === patient.id);
  }

  withId(id: number): Folder | undefined {
    return this.#kept.find((folder) => folder.id === id);
  }

  withFile(fileId: number): Folder | undefined {
    return this.#kept.find(({ files }) => files.some(({ record }) => record.id === fileId));
  }

  /** Replies are nobody else's before they are sent. */
  list(): readonly Folder[] {
    return this.#kept.filter(({ isReply }) => !isReply);
  }

  /** A new file, or a copy of one, which keeps what was done to it. */
  store(folder: Folder, source: Upload | StoredFile, marks: FileMarks, uploader?: Person): StoredFile {
    const original = "upload" in source ? source : undefined;
    const upload = withCommonType("upload" in source ? source.upload : source);
    const { name, type, bytes } = upload;
    mustBeAccepted(upload);
    const { metadata = null, ...otherMarks } = { ...marks, ...(original && marksOfCopy(original)) };
    const study = archiveMetadata(upload);
    this.#lastFileId += 1;
    const file: StoredFile = {
      // A copy: several demonstrations in one process begin with the same files.
      upload: { name, type, bytes: Buffer.from(bytes) },
      uploader,
      seenBy: new Set(),
      quarterTurns: original?.quarterTurns ?? 0,
      copiedTo: new Set(),
      record: {
        ...otherMarks,
        metadata: study ? { ...metadata, ...study } : metadata,
        id: this.#lastFileId,
        folderId: folder.id,
        version: 1,
        name,
        fileName: name,
        extension: extname(name),
        contentType: type,
        size: bytes.length,
        dateCreated: Date.now(),
        shared: true,
      },
    };
    folder.files.push(file);
    return file;
  }
}

/** The recording of a video consultation is hidden from all others; its copy is meant for them. */
function marksOfCopy({ record }: StoredFile): FileMarks {
  const { consented, sensitiveFlag, hasPid } = record;
  const { videoConsultationId: _, ...metadata } = record.metadata ?? {};
  return { consented, sensitiveFlag, hasPid, metadata: record.metadata && metadata };
}
