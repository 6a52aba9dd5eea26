import { defineConfig } from "@playwright/test";
import { findChromium } from "./scripts/chromium.mjs";

const PORT = Number(process.env.PORT || 8199);

export default defineConfig({
  testDir: "e2e",
  reporter: "list",
  forbidOnly: Boolean(process.env.CI),
  workers: 4,
  use: {
    baseURL: `http://127.0.0.1:${PORT}`,
    locale: "en-GB",
    timezoneId: "Europe/London",
    launchOptions: { executablePath: findChromium() },
  },
  webServer: {
    command: "npm start",
    env: { PORT: String(PORT) },
    port: PORT,
    timeout: 120_000,
  },
});
