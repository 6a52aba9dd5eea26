import react from "@vitejs/plugin-react";
import { playwright } from "@vitest/browser-playwright";
import { normalizePath, type Plugin } from "vite";
import { configDefaults, defineConfig } from "vitest/config";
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

/** Threads, which start sooner than processes, share the clocks of this one: the United Kingdom's, as in the back-end. */
process.env.TZ = "Europe/London";

/** They set clocks of their own, and need a process for it. */
const OTHER_ZONES = "**/*.zones.test.ts";

const ROOT = normalizePath(process.cwd());
const ROOT_IN_ADDRESSES = encodeURI(ROOT);

/**
 * The runner looks for a mocked module from its test's address, where a blank in a folder's name is "%20": it would find
 * none, and the test would meet the module itself.
 */
const mocksBelowBlanks: Plugin = {
  name: "mocks-below-blanks",
  enforce: "pre",
  resolveId(source, importer = "") {
    const [, test] = importer.split(ROOT_IN_ADDRESSES);
    return test && ROOT_IN_ADDRESSES !== ROOT ? this.resolve(source, ROOT + test) : null;
  },
};

export default defineConfig({
  test: {
    silent: "passed-only",
    projects: [
      {
        test: {
          name: "rules",
          include: ["{src,scripts}/**/*.test.ts"],
          exclude: [...configDefaults.exclude, OTHER_ZONES],
          pool: "threads",
          ...PATIENCE,
        },
      },
      {
        // Its modules keep nothing between tests, each of which starts a demonstration: they are loaded once a thread.
        test: {
          name: "rules:backend",
          include: ["backend/**/*.test.ts"],
          pool: "threads",
          isolate: false,
          ...PATIENCE,
        },
      },
      {
        test: { name: "rules:zones", include: [OTHER_ZONES], pool: "forks", ...PATIENCE },
      },
      {
        plugins: [react(), mocksBelowBlanks],
        // Found while a test runs, a package would reload the page under it.
        optimizeDeps: { entries: ["src/**/*.{ts,tsx}", "test/**/*.ts"] },
        test: {
          name: "screens",
          include: ["src/**/*.test.tsx"],
          ...PATIENCE,
          setupFiles: ["test/patience.ts", "test/screens.ts"],
          // After the others: pages that share the machine with them would wait for each other.
          sequence: { groupOrder: 1 },
          // A frame or an answer can be late by chance, among thousands of them. What fails twice is a fault.
          retry: 1,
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
