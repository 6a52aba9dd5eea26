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
  return () => rmSync(folder, { recursive: true });
}
