/*
 * Finds an executable browser, trying `CHROMIUM` before the folders of the path. A miss is
 * undefined from `findChromium`, for callers that can do without, and an error from
 * `chromiumPath`.
 */
import { accessSync, constants } from "node:fs";
import { delimiter, join } from "node:path";

const NAMES = ["chromium", "chromium-browser", "google-chrome"];

/** The browser that tests run in: `CHROMIUM`, or the first one on the path. */
export function findChromium(): string | undefined {
  // Folders count before names: with `/a:/b`, `/a/google-chrome` is tried before `/b/chromium`.
  const candidates = (process.env.PATH ?? "")
    .split(delimiter)
    .flatMap((folder) => NAMES.map((name) => join(folder, name)));
  return [process.env.CHROMIUM, ...candidates].find((file) => file !== undefined && isExecutable(file));
}

export function chromiumPath(): string {
  const file = findChromium();
  if (!file) throw new Error("No Chromium on the path: install it, or name it in CHROMIUM.");
  return file;
}

function isExecutable(file: string): boolean {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}
