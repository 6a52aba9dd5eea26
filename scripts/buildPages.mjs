// Plain JavaScript: start.mjs runs before there are any packages.
import { execFileSync } from "node:child_process";

/** Builds the pages as the local back-end serves them, with the demonstration's settings. */
export function buildPages(folder) {
  const options = ["--config", "vite.demo.config.ts", "--outDir", folder, "--emptyOutDir", "--logLevel", "warn"];
  // Each build fills a folder of its own: several may run at once.
  options.push("--bypass-lock");
  execFileSync(process.execPath, ["node_modules/vite/bin/vite.js", "build", ...options], {
    stdio: "inherit",
    env: { ...process.env, NODE_ENV: "production" },
  });
}
