// Plain JavaScript: start.mjs runs before there are any packages.
import { mkdirSync, readFileSync, rmSync, statSync, writeFileSync } from "node:fs";
import { uptime } from "node:os";

/** Names the process whose turn it is. */
const TURN = ".cache/turn";

/** Two commands that install or build at once would spoil each other's folders: the second waits, and finds it done. */
export function inTurn(work) {
  mkdirSync(".cache", { recursive: true });
  let isTold = false;
  while (!takeTurn()) {
    if (isTaken() && !isTold) {
      console.log("Another command installs or builds here: this one goes on after it.");
      isTold = true;
    }
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 500);
  }
  // Ctrl-C ends the work itself. Npm then takes back what it has done: until it has, nobody else may begin.
  const awaitEnd = () => {};
  process.on("SIGINT", awaitEnd);
  try {
    return work();
  } finally {
    process.off("SIGINT", awaitEnd);
    rmSync(TURN, { force: true });
  }
}

function takeTurn() {
  try {
    writeFileSync(TURN, String(process.pid), { flag: "wx" });
    return true;
  } catch (error) {
    if (error.code !== "EEXIST") throw error;
    if (!isTaken()) rmSync(TURN, { force: true });
    return false;
  }
}

/** Whoever was interrupted has left the file behind; since a restart its number may be another process's. */
function isTaken() {
  try {
    process.kill(Number(readFileSync(TURN, "utf8")), 0);
    return statSync(TURN).mtimeMs > Date.now() - 1000 * uptime();
  } catch {
    return false;
  }
}
