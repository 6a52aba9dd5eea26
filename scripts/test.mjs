// Everything that has to hold, on a fresh machine too. Plain JavaScript: there may be no packages yet.
import { execFileSync } from "node:child_process";
import { installChromium } from "./chromium.mjs";
import { installPackages } from "./prepare.mjs";

const run = (command, ...args) => execFileSync(command, args, { stdio: "inherit" });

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
