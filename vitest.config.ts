import react from "@vitejs/plugin-react";
import { playwright } from "@vitest/browser-playwright";
import { defineConfig } from "vitest/config";
import { chromiumPath } from "./scripts/chromium.ts";

export default defineConfig({
  test: {
    projects: [
      {
        test: { name: "rules", environment: "node", include: ["{src,backend}/**/*.test.ts"] },
      },
      {
        plugins: [react()],
        test: {
          name: "screens",
          include: ["src/**/*.test.tsx"],
          setupFiles: ["test/screens.ts"],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions: { executablePath: chromiumPath() } }),
            instances: [{ browser: "chromium" }],
          },
        },
      },
    ],
  },
});
