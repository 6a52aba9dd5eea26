// Everything that has to hold, on a fresh machine too. Plain JavaScript: there may be no packages yet.
import { execFileSync } from "node:child_process";
import { findChromium } from "./chromium.mjs";
import { installPackages } from "./prepare.mjs";

const run = (command, ...args) => execFileSync(command, args, { stdio: "inherit" });

function installChromium() {
  if (findChromium()) return;
  if (process.getuid?.() !== 0) {
    console.error("The tests need Chromium: install your system's package, or name the program in CHROMIUM.");
    process.exit(1);
  }
  run("apt-get", "update", "-qq");
  run("apt-get", "install", "-y", "-qq", "--no-install-recommends", "chromium");
}

try {
  installPackages();
  installChromium();
  run("npm", "run", "--silent", "check");
  run("npx", "vitest", "run");
  run("npx", "playwright", "test");
} catch (error) {
  // What failed has said so itself.
  process.exit(error.status || 1);
}
