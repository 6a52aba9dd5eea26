// Starts the whole demonstration. Plain JavaScript: there may be no packages yet.
import { execFileSync } from "node:child_process";
import { existsSync, readdirSync, statSync } from "node:fs";
import { join } from "node:path";
import { installPackages } from "./prepare.mjs";

const BUILT = "dist/index.html";
const port = Number(process.env.PORT || 8080);
const fromSources = process.argv.includes("--from-sources");

/** A folder changes when a file in it is added or removed. */
function newestChange(path) {
  const file = statSync(path);
  const inside = file.isDirectory() ? readdirSync(path).map((name) => newestChange(join(path, name))) : [];
  return Math.max(file.mtimeMs, ...inside);
}

function buildPages() {
  const sources = readdirSync(".").filter((name) =>
    /^(src|scripts|public|package-lock\.json|vite\.config\.ts|\.env.*|.*\.html)$/.test(name),
  );
  if (existsSync(BUILT) && statSync(BUILT).mtimeMs > Math.max(...sources.map(newestChange))) return;
  execFileSync(process.execPath, ["node_modules/vite/bin/vite.js", "build", "--logLevel", "warn"], {
    stdio: "inherit",
  });
}

try {
  installPackages();
  if (!fromSources) buildPages();
  const { register } = await import("tsx/esm/api");
  register();
  const { serve } = await import("../backend/server.ts");
  await serve({ port, fromSources });
} catch (error) {
  const taken = error.code === "EADDRINUSE";
  console.error(taken ? `Port ${port} is taken: end what runs there, or choose another with PORT=...` : error);
  process.exit(1);
}
