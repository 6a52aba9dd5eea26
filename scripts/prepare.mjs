// Installs what the project needs and a fresh machine lacks. Plain JavaScript: there may be no packages yet.
import { execFileSync } from "node:child_process";
import { existsSync, statSync } from "node:fs";

const run = (command, ...args) => execFileSync(command, args, { stdio: "inherit" });

/** npm notes in this file what it installed; an older one than the lock file is out of date. */
const INSTALLED = "node_modules/.package-lock.json";

export function installPackages() {
  const upToDate = existsSync(INSTALLED) && statSync(INSTALLED).mtimeMs >= statSync("package-lock.json").mtimeMs;
  if (!upToDate) run("npm", "ci", "--no-fund", "--no-audit", "--loglevel=error");
}
