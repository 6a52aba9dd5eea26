import react from "@vitejs/plugin-react";
import { defineConfig, type Rolldown } from "vite";
import { iconFonts } from "./scripts/iconFonts.ts";
import { pageBuilds } from "./scripts/pageBuilds.ts";
import { pageHead } from "./scripts/pageHead.ts";

const PAGES = {
  signIn: "index",
  others: [
    "doctor",
    "specialist",
    "services",
    "practices",
    "ccgs",
    "frame",
    "welcome",
    "sendMesh",
    "patient",
    "vornalixAdmin",
  ],
};

/** The decoders of medical pictures have a part for servers, which no page needs. */
function onLog(level: Rolldown.LogLevel, log: Rolldown.RolldownLog, report: Rolldown.LogOrStringHandler): void {
  if (!/externalized for browser compatibility.*@cornerstonejs/.test(log.message)) report(level, log);
}

/** On a busy machine every build would remark on its own pace. */
const SILENT = { bundlerTimings: false };

export default defineConfig({
  plugins: [react(), pageHead(), iconFonts(), pageBuilds(PAGES)],
  optimizeDeps: {
    // Bundled for development, it would no longer find its decoders, which lie beside it ...
    exclude: ["@cornerstonejs/dicom-image-loader"],
    // ... and what it needs itself is no module yet.
    include: [
      "@cornerstonejs/codec-charls/decodewasmjs",
      "@cornerstonejs/codec-libjpeg-turbo-8bit/decodewasmjs",
      "@cornerstonejs/codec-openjpeg/decodewasmjs",
      "@cornerstonejs/codec-openjph/wasmjs",
      "dicom-parser",
    ],
  },
  worker: { rolldownOptions: { onLog, checks: SILENT } },
  build: {
    target: ["es2022", "safari15.5"],
    chunkSizeWarningLimit: 2000,
    // A font is fetched once a page shows a letter of it; inlined, every page would carry them all.
    assetsInlineLimit: (file) => (/\.(woff2?|otf)$/.test(file) ? false : undefined),
    rolldownOptions: {
      onLog,
      // An import() also keeps action sets that use each other from importing each other.
      checks: { ...SILENT, ineffectiveDynamicImport: false },
      // The toolkit's packages don't say so themselves: each page would carry its forms for the sake of a button.
      treeshake: { moduleSideEffects: [{ test: /node_modules\/@(rc-component|ant-design)\//, sideEffects: false }] },
    },
  },
});
