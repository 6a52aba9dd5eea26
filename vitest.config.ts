import react from "@vitejs/plugin-react";
import { playwright } from "@vitest/browser-playwright";
import { defineConfig } from "vitest/config";
import { findChromium } from "./scripts/chromium.mjs";

/** A camera and a microphone that nobody has to plug in, or to allow. */
const FAKE_DEVICES = ["--use-fake-device-for-media-stream", "--use-fake-ui-for-media-stream"];

/** Only a test that fails waits so long; on a busy machine the usual times are soon over. */
const PATIENCE = {
  testTimeout: 60_000,
  hookTimeout: 60_000,
  expect: { poll: { timeout: 20_000 } },
  setupFiles: ["test/patience.ts"],
};

export default defineConfig({
  test: {
    silent: "passed-only",
    projects: [
      {
        test: { name: "rules", environment: "node", include: ["{src,backend,scripts}/**/*.test.ts"], ...PATIENCE },
      },
      {
        plugins: [react()],
        // Found while a test runs, a package would reload the page under it.
        optimizeDeps: { entries: ["src/**/*.{ts,tsx}", "test/**/*.ts"] },
        test: {
          name: "screens",
          include: ["src/**/*.test.tsx"],
          ...PATIENCE,
          setupFiles: ["test/patience.ts", "test/screens.ts"],
          // The report names it: whatever needs its second try may have met a race that people meet, too.
          retry: 1,
          // After the others: pages that share the machine with them would wait for each other.
          sequence: { groupOrder: 1 },
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({
              launchOptions: { executablePath: findChromium(), args: FAKE_DEVICES },
              contextOptions: { timezoneId: "Europe/London" },
            }),
            instances: [{ browser: "chromium" }],
          },
        },
      },
    ],
  },
});
