/*
 * Checks that the project's own lint rules judge a file by its place. Samples that must be refused
 * and samples that must pass are written into a temporary folder, Biome runs there with the
 * project's plugins, and the paths it complains of are compared with the first group. Several
 * texts stand in both groups, so that only the path can make the difference.
 */
import { spawnSync } from "node:child_process";
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join, resolve } from "node:path";
import { expect, onTestFinished, test } from "vitest";

const LATE_READING = "export async function save() {\n  await send();\n  return openCase();\n}";
const FROM_AN_APPLICATION = 'import { name } from "../doctor/name";\nname();';
const NEWER_THAN_PHONES = "AbortSignal.timeout(5);";

/**
 * The keys stay in alphabetical order, since the test compares them with a sorted list.
 */
const REFUSED = {
  "src/js/common/actions/other.ts": 'import { toast } from "../toasts";\ntoast();',
  "src/js/common/other.ts": FROM_AN_APPLICATION,
  "src/js/doctor/actions/caseActions/steps.ts": 'import { textHandlers } from "./texts";\ntextHandlers();',
  "src/js/doctor/late.ts": LATE_READING,
  "src/js/doctor/newer.ts": NEWER_THAN_PHONES,
  "src/js/platform/other.ts": "window.alert(1);",
};
const ACCEPTED = {
  "backend/newer.ts": NEWER_THAN_PHONES,
  "src/js/common/actions/notify.ts": 'import { toast } from "../toasts";\ntoast();',
  "src/js/common/records/other.ts": FROM_AN_APPLICATION,
  "src/js/common/toasts.ts": 'import { message } from "antd";\nmessage();',
  "src/js/doctor/actions/caseActions/index.ts": 'import { textHandlers } from "./texts";\ntextHandlers();',
  "src/js/platform/browserBoxes.ts": "window.alert(1);",
  "src/js/service/late.ts": LATE_READING,
};

type Finding = { category: string; location: { path: string } };

/** The files that break a rule of the house, in a clone that lies below folders named like those of the project. */
function findRefused(files: [name: string, text: string][]): string[] {
  const above = mkdtempSync(join(tmpdir(), "vornalix-lint-"));
  onTestFinished(() => rmSync(above, { recursive: true }));
  // A rule that looked for `common/` anywhere in the full path would take every sample for a
  // shared file.
  const clone = join(above, "src/doctor/common/a clone");
  const { plugins }: { plugins: string[] } = JSON.parse(readFileSync("biome.json", "utf8"));
  // Plugins are named relative to the project, so their paths are made absolute before the clone's
  // settings use them.
  const settings = JSON.stringify({ plugins: plugins.map((plugin) => resolve(plugin)) });
  for (const [name, text] of [...files, ["biome.json", settings] as const]) {
    mkdirSync(dirname(join(clone, name)), { recursive: true });
    writeFileSync(join(clone, name), text);
  }
  const biome = [resolve("node_modules/@biomejs/biome/bin/biome"), "lint", "--reporter=json"];
  // Findings can make the command end with an error code, which `spawnSync` doesn't throw for: the
  // report is still read.
  const { stdout } = spawnSync(process.execPath, biome, { cwd: clone, encoding: "utf8" });
  const findings: Finding[] = JSON.parse(stdout).diagnostics;
  // One entry for each finding: a sample that broke two rules would be listed twice and fail the
  // comparison.
  return findings.flatMap(({ category, location }) =>
    category === "plugin" ? [location.path.replaceAll("\\", "/")] : [],
  );
}

// Except on Windows, a backslash is an ordinary character: the second round then puts files such
// as `src\js\doctor\late.ts` straight into the clone, under that whole name.
test.each(["/", "\\"])("the rules of the house know their files, with %s in names", (separator) => {
  const files = Object.entries({ ...REFUSED, ...ACCEPTED });
  const found = findRefused(files.map(([name, text]) => [name.replaceAll("/", separator), text]));
  expect(found.sort()).toEqual(Object.keys(REFUSED));
});
