import { mkdtemp, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { chromium } from "@playwright/test";
import { findChromium } from "../chromium.mjs";
import { BARE_PAGE, buildPages, LONG_FORM } from "./buildPages";
import { firstLoadOf, open, timesToPaint, type Visit } from "./measure";
import { servePages } from "./servePages";

const LOADS = 15;
const INPUTS = 40;
const FRAME = 1000 / 60;

const BARE: Visit = { address: BARE_PAGE, shown: ".ant-table-row", who: "referrer" };
const INBOX: Visit = { address: "/doctor?id=1#/consultations/completed", shown: "#root .parent-row", who: "referrer" };
const FORM: Visit = { address: LONG_FORM, shown: "input" };
const PAGES: Record<string, Visit> = {
  "sign-in": { address: "/", shown: "form" },
  invitation: { address: "/welcome", shown: "#root > *" },
  referrer: INBOX,
  "other roles": { address: "/specialist", shown: "header", who: "specialist" },
  "MESH queue": { address: "/sendMesh", shown: "#root > *", who: "system" },
};

const median = (numbers: number[]): number =>
  numbers.sort((a, b) => a - b)[Math.floor(numbers.length / 2)] ?? Number.NaN;

function print(what: string, measured: string, remark = ""): void {
  console.log(`  ${what.padEnd(36)}${measured.padStart(8)}   ${remark}`);
}

const timesBare = (measured: number, bare: number): string => `${(measured / bare).toFixed(2)} times, aim 1.5`;

const folder = await mkdtemp(join(tmpdir(), "vornalix-bench-"));
await buildPages(folder);
await servePages(folder);
const browser = await chromium.launch({ executablePath: findChromium() });

console.log("First load, scripts and styles as compressed by the server");
const bareLoad = await open(browser, BARE, firstLoadOf);
const kilobytes = (bytes: number): string => `${Math.round(bytes / 1000)} kB`;
print("bare page", kilobytes(bareLoad));
for (const [name, visit] of Object.entries(PAGES)) {
  const load = await open(browser, visit, firstLoadOf);
  print(name, kilobytes(load), timesBare(load, bareLoad));
}

console.log(`From navigation to use, median of ${LOADS}`);
const bareTimes: number[] = [];
const inboxTimes: number[] = [];
for (let run = 0; run < LOADS; run++) {
  bareTimes.push(await open(browser, BARE, (_page, time) => time));
  inboxTimes.push(await open(browser, INBOX, (_page, time) => time));
}
print("bare page", `${Math.round(median(bareTimes))} ms`);
print("referrer's inbox", `${Math.round(median(inboxTimes))} ms`, timesBare(median(inboxTimes), median(bareTimes)));

console.log(`From input to paint, median of ${INPUTS}`);
const actionTimes = await open(browser, INBOX, (page) =>
  timesToPaint(page, "click", INPUTS, () => page.locator(".sidebarToggleBtn").click()),
);
print("an action beside a full list", `${median(actionTimes).toFixed(1)} ms`, `aim ${FRAME.toFixed(1)}`);
const keyTimes = await open(browser, FORM, async (page) => {
  await page.getByRole("textbox").nth(10).focus();
  return timesToPaint(page, "keydown", INPUTS, () => page.keyboard.press("a"));
});
print("a key in a form of a hundred fields", `${median(keyTimes).toFixed(1)} ms`, `aim ${FRAME.toFixed(1)}`);

await rm(folder, { recursive: true });
process.exit();
