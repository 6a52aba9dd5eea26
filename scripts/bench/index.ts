import { mkdtemp, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { type Browser, chromium } from "@playwright/test";
import { heartScan } from "../../backend/demo/files/scans";
import type { Sent } from "../../backend/state/outbox";
import { addStudy } from "../../e2e/addStudy";
import { findChromium } from "../chromium.mjs";
import { BARE_INBOX, buildPages, LARGE_PHOTO, LONG_FORM } from "./buildPages";
import { lengthenReports } from "./lengthenReports";
import { fetchedBytes, longestBlock, playedRate, timesToPaint, timeToOpen, type Visit, visit } from "./measure";
import { SERVER, servePages } from "./servePages";

const LOADS = 15;
const INPUTS = 50;

const AIM = { timesBare: 1.5, milliseconds: 1000 / 60, block: 250, opening: 300, framesPerSecond: 30 };

const bare: Visit = { address: BARE_INBOX, who: "referrer", shown: ".ant-table-row" };
const inbox: Visit = { address: "/doctor?id=1#/consultations/completed", who: "referrer", shown: "main .parent-row" };
const longForm: Visit = { address: LONG_FORM, shown: "input" };
const largePhoto: Visit = { address: LARGE_PHOTO, shown: "button" };
const pages: Record<string, Visit> = {
  "sign-in": { address: "/", shown: "form" },
  referrer: inbox,
  "other roles": { address: "/specialist", who: "specialist", shown: "header" },
  "MESH queue": { address: "/sendMesh", who: "system", shown: "#root > *" },
};

/** The account set-up, by the link in somebody's mail. */
async function accountSetUp(): Promise<Visit> {
  const outbox: Sent[] = await (await fetch(`${SERVER}/demo/outbox`)).json();
  return { address: outbox.find(({ link }) => link)?.link ?? "/welcome", shown: "form" };
}

function median(numbers: number[]): number {
  return numbers.sort((a, b) => a - b)[Math.floor(numbers.length / 2)] ?? Number.NaN;
}

function print(what: string, measured: string, remark = ""): void {
  console.log(`  ${what.padEnd(40)}${measured.padStart(8)}   ${remark}`);
}

const besideBare = (measured: number, bare: number): string =>
  `${(measured / bare).toFixed(2)} times the bare page's; aim: ${AIM.timesBare}`;

async function reportFirstLoads(browser: Browser): Promise<void> {
  const kilobytes = (bytes: number): string => `${Math.round(bytes / 1000)} kB`;
  console.log("First load: scripts and styles, compressed");
  const floor = await visit(browser, bare, fetchedBytes);
  print("bare page", kilobytes(floor));
  for (const [name, page] of Object.entries({ ...pages, "account set-up": await accountSetUp() })) {
    const bytes = await visit(browser, page, fetchedBytes);
    print(name, kilobytes(bytes), besideBare(bytes, floor));
  }
}

async function reportInbox(browser: Browser): Promise<void> {
  const times = { bare: [] as number[], inbox: [] as number[] };
  for (let load = 0; load < LOADS; load++) {
    times.bare.push(await visit(browser, bare, (_page, time) => time));
    times.inbox.push(await visit(browser, inbox, (_page, time) => time));
  }
  const floor = median(times.bare);
  console.log(`From navigation to a usable inbox, with an empty cache: median of ${LOADS}`);
  print("bare page", `${floor.toFixed()} ms`);
  print("referrer", `${median(times.inbox).toFixed()} ms`, besideBare(median(times.inbox), floor));
}

async function reportPaints(browser: Browser): Promise<void> {
  const actions = await visit(browser, inbox, async (page) => {
    await page.getByRole("button", { name: "Hide the sidebar" }).focus();
    return timesToPaint(page, INPUTS, () => page.keyboard.press("Enter"));
  });
  const keys = await visit(browser, longForm, async (page) => {
    await page.getByRole("textbox").nth(10).focus();
    return timesToPaint(page, INPUTS, () => page.keyboard.press("a"));
  });
  const aim = `aim: one frame, ${AIM.milliseconds.toFixed(1)} ms`;
  console.log(`From input to paint: median of ${INPUTS}`);
  print("a plain action beside a full list", `${median(actions).toFixed(1)} ms`, aim);
  print("a key in a form of a hundred fields", `${median(keys).toFixed(1)} ms`, aim);
}

async function reportOpening(browser: Browser): Promise<void> {
  const times: number[] = [];
  for (let load = 0; load < LOADS; load++) {
    times.push(
      await visit(browser, { ...inbox, prepare: lengthenReports }, (page) =>
        // The list has brought the whole case: there is no request to leave out.
        timeToOpen(page, inbox.shown, "[role=dialog] tr:nth-child(40)"),
      ),
    );
  }
  console.log(`From a click to an open report: median of ${LOADS}`);
  print("forty answers", `${median(times).toFixed()} ms`, `aim: ${AIM.opening} ms`);
}

async function reportPhoto(browser: Browser): Promise<void> {
  console.log("A photograph of 12 megapixels: the longest time for which the page stands still");
  await visit(browser, largePhoto, async (page) => {
    for (const [button, done] of [
      ["Open", "canvas[height='480']"],
      ["Rotate", "canvas[width='360']"],
      ["Save", "body:not(:has(canvas))"],
    ] as const) {
      print(button, `${(await longestBlock(page, button, done)).toFixed()} ms`, `aim: ${AIM.block} ms at the most`);
    }
  });
}

async function reportStudy(browser: Browser): Promise<void> {
  const rate = await visit(browser, inbox, async (page) => {
    await addStudy(page, heartScan);
    await page.getByRole("button", { name: "My Files" }).click();
    await page
      .getByRole("button", { name: /^Open / })
      .first()
      .click();
    return playedRate(page);
  });
  console.log("A study of twelve frames that plays");
  print("frames a second", rate.toFixed(1), `aim: ${AIM.framesPerSecond}`);
}

const folder = await mkdtemp(join(tmpdir(), "vornalix-bench-"));
try {
  await buildPages(folder);
  const server = await servePages(folder);
  const browser = await chromium.launch({ executablePath: findChromium() });
  await reportFirstLoads(browser);
  await reportInbox(browser);
  await reportPaints(browser);
  await reportOpening(browser);
  await reportPhoto(browser);
  await reportStudy(browser);
  await browser.close();
  server.close();
} finally {
  await rm(folder, { recursive: true });
}
