import { type ForkOptions, fork } from "node:child_process";
import { once } from "node:events";
import { fileURLToPath } from "node:url";
import { zipSync } from "fflate";
import { packedFiles } from "../files/packedFiles";

/** A year of sixty specialists takes about a tenth of it. */
const MAX_UNPACKED_BYTES = 10 * 2 ** 20;

/** A few bytes can stand for millions of rows: the reader has little time and memory, and takes none of the server's. */
const LIMITS: ForkOptions = { timeout: 10_000, killSignal: "SIGKILL", execArgv: ["--max-old-space-size=128"] };
const READER = fileURLToPath(new URL("./workbookReader.mjs", import.meta.url));

/** The rows of its first sheet; fails for what is no workbook, and for one that takes too much. */
export async function readWorkbook(workbook: Buffer): Promise<unknown[][]> {
  const files = unpacked(workbook);
  const reader = fork(READER, { ...LIMITS, serialization: "advanced", stdio: ["ignore", "ignore", "ignore", "ipc"] });
  const failure = once(reader, "exit").then(() => {
    throw new Error("The workbook could not be read.");
  });
  // A reader that has gone says so by its exit.
  reader.send(files, () => {});
  const [rows] = await Promise.race([once(reader, "message"), failure]);
  return rows;
}

/** The same files, packed anew: the reader meets what was measured here, whatever else the archive says. */
function unpacked(workbook: Buffer): Uint8Array {
  let left = MAX_UNPACKED_BYTES;
  const files = packedFiles(workbook).map(({ name, unpack }) => {
    const content = unpack(left);
    left -= content.length;
    return [name, content];
  });
  return zipSync(Object.fromEntries(files), { level: 0 });
}
