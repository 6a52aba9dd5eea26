import react from "@vitejs/plugin-react";
import { playwright } from "@vitest/browser-playwright";
import { defineConfig } from "vitest/config";
import { findChromium } from "./scripts/chromium.mjs";

/** Only a test that fails waits so long; on a busy machine the usual second is soon over. */
const PATIENCE = { poll: { timeout: 4000 } };

export default defineConfig({
  test: {
    silent: "passed-only",
    projects: [
      {
        test: { name: "rules", environment: "node", include: ["{src,backend}/**/*.test.ts"], expect: PATIENCE },
      },
      {
        plugins: [react()],
        // Found while a test runs, a package would reload the page under it.
        optimizeDeps: { entries: ["src/**/*.{ts,tsx}", "test/**/*.ts"] },
        test: {
          name: "screens",
          include: ["src/**/*.test.tsx"],
          setupFiles: ["test/screens.ts"],
          expect: PATIENCE,
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions: { executablePath: findChromium() } }),
            instances: [{ browser: "chromium" }],
          },
        },
      },
    ],
  },
});
