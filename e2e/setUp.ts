import { randomBytes } from "node:crypto";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { buildPages } from "../scripts/buildPages.mjs";

/** Every run builds the pages as the sources stand, in a folder that no other run touches. */
// biome-ignore lint/style/noDefaultExport: the test runner calls for it
export default function setUp(): () => void {
  const folder = mkdtempSync(join(tmpdir(), "vornalix-pages-"));
  buildPages(folder);
  process.env.BUILT_PAGES = folder;
  if (process.env.LATE_ANSWERS === "new") process.env.LATE_ANSWERS = randomBytes(3).toString("hex");
  const { LATE_ANSWERS } = process.env;
  if (LATE_ANSWERS) console.log(`Answers come late, and again so with LATE_ANSWERS=${LATE_ANSWERS}`);
  return () => rmSync(folder, { recursive: true });
}
