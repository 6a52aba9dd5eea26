import { join } from "node:path";
import react from "@vitejs/plugin-react";
import { build } from "vite";
import { buildPages as buildDemo } from "../buildPages.mjs";

/** Among the application's own assets, so that the same server sends them the same way. */
const FOLDER = "/assets/bench/";

export const BARE_INBOX = `${FOLDER}bareInbox.html`;
export const LONG_FORM = `${FOLDER}longForm.html`;
export const LARGE_PHOTO = `${FOLDER}largePhoto.html`;

/** Builds the application as it is shipped, and beside it the pages that exist only to be measured. */
export async function buildPages(folder: string): Promise<void> {
  buildDemo(folder);
  // One by one: built together, each would carry what the other needs.
  for (const page of ["bareInbox", "longForm", "largePhoto"]) {
    await build({
      configFile: false,
      logLevel: "warn",
      root: "scripts/bench/pages",
      base: FOLDER,
      plugins: [react()],
      build: {
        target: "es2022",
        outDir: join(folder, FOLDER),
        emptyOutDir: false,
        chunkSizeWarningLimit: 2000,
        rolldownOptions: {
          input: `scripts/bench/pages/${page}.html`,
          checks: { ineffectiveDynamicImport: false },
        },
      },
    });
  }
}
