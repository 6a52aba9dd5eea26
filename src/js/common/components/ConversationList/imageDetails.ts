import type { CaseRecord } from "../../records/cases/CaseRecord";
import { patientFile, patientFileLink, patientFileThumbnail } from "../../utils/files/fileAddresses";
import type { LightboxItem } from "../files/FilesLightbox";
import type { AttachedFile, ConversationEntry, Exchange } from "./conversation";

/** A file of a conversation, with the question that it is shown under. */
type ConversationFile = LightboxItem & { file: AttachedFile; question: ConversationEntry };

/** A file of the case's folder for the viewer. */
export function imageDetails(
  file: AttachedFile,
  { folder, masked }: Pick<CaseRecord, "folder" | "masked">,
  question: ConversationEntry,
): ConversationFile {
  const { id, name, contentType, metadata, hasPid, sensitiveFlag } = file;
  const isDownloaded = !masked && !contentType?.startsWith("image/");
  return {
    id,
    contentType,
    src: patientFileThumbnail(folder?.id, file),
    streamingSrc: masked ? undefined : patientFile(folder?.id, file),
    downloadLink: isDownloaded ? patientFileLink(folder?.id, file) : undefined,
    caption: `${name} ID: ${id}`,
    metadata,
    hasPid,
    sensitiveFlag,
    file,
    question,
  };
}

/** All files of a conversation as one list, so that the reader can go from one to the next. */
export function filesOf(call: CaseRecord, exchanges: Exchange[]): ConversationFile[] {
  return exchanges.flatMap(({ entry, reply }) => [
    ...(entry.files ?? []).map((file) => imageDetails(file, call, entry)),
    ...(reply?.files ?? []).map((file) => imageDetails(file, { ...call, folder: reply?.folder }, entry)),
  ]);
}
