// Installs what the project needs and a fresh machine lacks. Plain JavaScript: there may be no packages yet.
import { existsSync, readFileSync } from "node:fs";
import { inTurn } from "./inTurn.mjs";
import { run } from "./run.mjs";

const packagesOf = (lockFile) => JSON.parse(readFileSync(lockFile, "utf8")).packages;

/** npm notes in a lock file of its own what it installed. */
const INSTALLED = "node_modules/.package-lock.json";

function isInstalled() {
  if (!existsSync(INSTALLED)) return false;
  const installed = packagesOf(INSTALLED);
  return Object.entries(packagesOf("package-lock.json")).every(
    ([folder, { version, optional }]) =>
      folder === "" || optional || (installed[folder]?.version === version && existsSync(`${folder}/package.json`)),
  );
}

export function installPackages() {
  inTurn(() => {
    if (isInstalled()) return;
    run("npm ci --no-fund --no-audit --loglevel=error");
  });
}
