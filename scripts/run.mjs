// Plain JavaScript: start.mjs runs before there are any packages.
import { execSync } from "node:child_process";

/** By a shell: on Windows npm and npx are scripts, which nothing else finds. */
export function run(command) {
  execSync(command, { stdio: "inherit" });
}

/** A command that failed or was interrupted has said so itself; one that could not even begin has not. */
export const hasSpoken = (error) => Boolean(error.status || error.signal);
