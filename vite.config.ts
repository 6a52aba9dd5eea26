import react from "@vitejs/plugin-react";
import { defineConfig } from "vite";
import { pageHead } from "./scripts/pageHead.ts";

const PAGES = ["index", "doctor", "frame", "welcome", "sendMesh"];

export default defineConfig({
  plugins: [react(), pageHead()],
  build: {
    target: "es2022",
    chunkSizeWarningLimit: 2000,
    // A font is fetched once a page shows a letter of it; inlined, every page would carry them all.
    assetsInlineLimit: (file) => (/\.(woff2?|otf)$/.test(file) ? false : undefined),
    rolldownOptions: {
      input: PAGES.map((page) => `${page}.html`),
      // An import() also keeps action sets that use each other from importing each other.
      checks: { ineffectiveDynamicImport: false },
    },
  },
});
