import type { ImageMetadata } from "../../../src/js/common/records/files/ImageEditing";
import type { Upload } from "../../fields";
import { Refusal } from "../Refusal";
import { type PackedFile, packedFiles } from "./packedFiles";

/** A small archive can hold a very large file. */
const MAX_ENTRY_BYTES = 200 * 2 ** 20;

/** Not what a Mac notes beside each file, under a name like its own. */
const SCAN = /(^|\/)(?!\._)[^/]*\.dcm$/i;

/** What the client has to know of a zip of DICOM files in order to ask for each of them; nothing for other files. */
export function archiveMetadata({ type, bytes }: Upload): ImageMetadata | null {
  if (type !== "application/zip") return null;
  const names = filesIn(bytes)
    .map(({ name }) => name)
    .filter((name) => SCAN.test(name));
  if (names.length === 0) return null;
  const entries = names.map((name, index) => [`entry.${index}`, name]);
  return { dicomzip: "true", entries: String(names.length), ...Object.fromEntries(entries) };
}

/** One of them, as if it had been uploaded by itself. */
export function archiveEntry({ bytes }: Upload, entry: string): Upload {
  const file = filesIn(bytes).find(({ name }) => name === entry);
  if (!file) throw new Refusal(404, "There is no such file in this archive.");
  return { name: entry, type: "application/dicom", bytes: contentOf(file) };
}

function filesIn(archive: Buffer): PackedFile[] {
  try {
    return packedFiles(archive);
  } catch {
    return [];
  }
}

function contentOf(file: PackedFile): Buffer {
  try {
    return file.unpack(MAX_ENTRY_BYTES);
  } catch {
    throw new Refusal(404, "This file of the archive can't be read.");
  }
}
