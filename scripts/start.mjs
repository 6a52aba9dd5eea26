// Starts the whole demonstration. Plain JavaScript: there may be no packages yet.
import { existsSync, readdirSync, renameSync, rmSync, statSync } from "node:fs";
import { join } from "node:path";
import { buildPages } from "./buildPages.mjs";
import { inTurn } from "./inTurn.mjs";
import { installPackages } from "./prepare.mjs";
import { hasSpoken } from "./run.mjs";

/** Of the demonstration alone: dist/ holds what was built for a real server. */
const BUILT = ".cache/demo";
const port = Number(process.env.PORT || 8080);
const fromSources = process.argv.includes("--from-sources");

/** A folder changes when a file in it is added or removed. */
function newestChange(path) {
  const file = statSync(path);
  const inside = file.isDirectory() ? readdirSync(path).map((name) => newestChange(join(path, name))) : [];
  return Math.max(file.mtimeMs, ...inside);
}

function isBuilt() {
  const page = join(BUILT, "index.html");
  const sources = readdirSync(".").filter((name) =>
    /^(src|scripts|public|package-lock\.json|vite\..*|.*\.html)$/.test(name),
  );
  return existsSync(page) && statSync(page).mtimeMs > Math.max(...["backend/demo/.env", ...sources].map(newestChange));
}

/** The pages take their place when all of them are there: nobody finds what an interrupted build has left. */
function build() {
  if (isBuilt()) return;
  const unfinished = `${BUILT}.unfinished`;
  buildPages(unfinished);
  rmSync(BUILT, { recursive: true, force: true });
  renameSync(unfinished, BUILT);
}

try {
  installPackages();
  if (!fromSources) inTurn(build);
  const { register } = await import("tsx/esm/api");
  register();
  const { serve } = await import("../backend/server.ts");
  await serve({ port, built: fromSources ? undefined : BUILT });
} catch (error) {
  const taken = error.code === "EADDRINUSE";
  if (!hasSpoken(error)) {
    console.error(taken ? `Port ${port} is taken: end what runs there, or choose another with PORT=...` : error);
  }
  process.exit(1);
}
