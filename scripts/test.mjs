// Everything that has to hold, on a fresh machine too. Plain JavaScript: there may be no packages yet.
import { installChromium } from "./chromium.mjs";
import { installPackages } from "./prepare.mjs";
import { hasSpoken, run } from "./run.mjs";

try {
  installPackages();
  installChromium();
  run("npm run --silent check");
  run("npx vitest run");
  run("npx playwright test");
} catch (error) {
  if (!hasSpoken(error)) console.error(error);
  process.exit(error.status || 1);
}
