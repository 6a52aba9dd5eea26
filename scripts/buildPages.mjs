// Plain JavaScript: start.mjs runs before there are any packages.
import { execFileSync } from "node:child_process";

/** Builds the pages as the local back-end serves them, with the demonstration's settings. */
export function buildPages(folder) {
  const options = ["--config", "vite.demo.config.ts", "--outDir", folder, "--emptyOutDir", "--logLevel", "warn"];
  execFileSync(process.execPath, ["node_modules/vite/bin/vite.js", "build", ...options], {
    stdio: "inherit",
    env: { ...process.env, NODE_ENV: "production" },
  });
}
