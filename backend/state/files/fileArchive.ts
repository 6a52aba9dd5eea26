import { zipSync } from "fflate";
import type { Upload } from "../../fields";

/** What Windows takes for a path, or refuses in a name. */
const REFUSED = /[\\/:*?"<>|\p{Cc}]|[. ]$/gu;

/** Files to keep together, numbered: two may have the same name. `text` stands before them. */
export function fileArchive(
  name: string,
  files: Pick<Upload, "name" | "bytes">[],
  text: Record<string, Uint8Array> = {},
): Upload {
  const entries = files.map((file, index) => [`${index + 1} ${file.name.replace(REFUSED, "-")}`, file.bytes] as const);
  const bytes = Buffer.from(zipSync({ ...text, ...Object.fromEntries(entries) }));
  return { name, type: "application/zip", bytes };
}
