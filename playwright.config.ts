import { defineConfig } from "@playwright/test";
import { findChromium } from "./scripts/chromium.mjs";

export default defineConfig({
  testDir: "e2e",
  globalSetup: "./e2e/setUp.ts",
  reporter: "list",
  forbidOnly: Boolean(process.env.CI),
  fullyParallel: true,
  // A page keeps more than one core busy.
  workers: "75%",
  use: {
    locale: "en-GB",
    timezoneId: "Europe/London",
    launchOptions: { executablePath: findChromium() },
  },
});
