import { defineConfig } from "@playwright/test";
import { findChromium } from "./scripts/chromium.mjs";

export default defineConfig({
  testDir: "e2e",
  globalSetup: "./e2e/setUp.ts",
  reporter: "list",
  forbidOnly: Boolean(process.env.CI),
  fullyParallel: true,
  // A page keeps two or three cores busy: with more of them each road takes longer, and all together as long.
  workers: "50%",
  // Only a road that fails waits so long; on a busy machine the usual times are soon over.
  timeout: 120_000,
  expect: { timeout: 15_000 },
  use: {
    locale: "en-GB",
    timezoneId: "Europe/London",
    // What still moves slips away from under a pressed pointer, and what fades in is pale as long as it does.
    contextOptions: { reducedMotion: "reduce" },
    launchOptions: { executablePath: findChromium() },
  },
});
