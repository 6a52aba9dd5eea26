import { execFileSync } from "node:child_process";
import { accessSync, constants } from "node:fs";
import { delimiter, join } from "node:path";

/** Chromium's pages without the window around them, which takes more of a machine than they do. */
const SHELL = "chromium-headless-shell";
const NAMES = [SHELL, "chromium", "chromium-browser", "google-chrome"];

/** The browser that tests run in: `CHROMIUM`, or the first of these names that is on the path. */
export function findChromium() {
  return [process.env.CHROMIUM, ...NAMES.flatMap(placesOf)].find((file) => file && isExecutable(file));
}

const placesOf = (name) => (process.env.PATH ?? "").split(delimiter).map((folder) => join(folder, name));

function isExecutable(file) {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/** For a machine without one, or with a slower one. */
export function installChromium() {
  const found = findChromium();
  if (found && [process.env.CHROMIUM, ...placesOf(SHELL)].includes(found)) return;
  if (process.getuid?.() === 0 && placesOf("apt-get").some(isExecutable)) installShell();
  if (findChromium()) return;
  console.error("Chromium is missing: install your system's package, or name the program in CHROMIUM.");
  process.exit(1);
}

function installShell() {
  const run = (...args) => execFileSync("apt-get", args, { stdio: "inherit" });
  try {
    run("update", "-qq");
    run("install", "-y", "-qq", "--no-install-recommends", SHELL);
  } catch {
    console.warn(`${SHELL} could not be installed: tests go on with what there is.`);
  }
}
