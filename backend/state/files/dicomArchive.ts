import { unzipSync } from "fflate";
import type { ImageMetadata } from "../../../src/js/common/records/files/ImageEditing";
import type { Upload } from "../../fields";
import { Refusal } from "../Refusal";

/** A small archive can hold a very large file. */
const MAX_ENTRY_BYTES = 200 * 2 ** 20;

/** What the client has to know of a zip of DICOM files in order to ask for each of them; nothing for other files. */
export function archiveMetadata({ type, bytes }: Upload): ImageMetadata | null {
  if (type !== "application/zip") return null;
  const names: string[] = [];
  read(bytes, (name) => {
    if (/\.dcm$/i.test(name)) names.push(name);
    return false;
  });
  if (names.length === 0) return null;
  const entries = names.map((name, index) => [`entry.${index}`, name]);
  return { dicomzip: "true", entries: String(names.length), ...Object.fromEntries(entries) };
}

/** One of them, as if it had been uploaded by itself. */
export function archiveEntry({ bytes }: Upload, entry: string): Upload {
  const [content] = Object.values(read(bytes, (name, size) => name === entry && size <= MAX_ENTRY_BYTES));
  if (!content) throw new Refusal(404, "There is no such file in this archive.");
  return { name: entry, type: "application/dicom", bytes: Buffer.from(content) };
}

function read(bytes: Buffer, isWanted: (name: string, size: number) => boolean): Record<string, Uint8Array> {
  try {
    return unzipSync(bytes, { filter: ({ name, originalSize }) => isWanted(name, originalSize) });
  } catch {
    return {};
  }
}
