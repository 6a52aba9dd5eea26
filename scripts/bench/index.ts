import { mkdtemp, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { type Browser, chromium, request } from "@playwright/test";
import { heartScan } from "../../backend/demo/files/scans";
import type { Sent } from "../../backend/state/outbox";
import { addStudy } from "../../e2e/addStudy";
import { openSession } from "../../e2e/signIn";
import { findChromium } from "../chromium.mjs";
import { BARE_INBOX, buildPages, LARGE_PHOTO, LONG_FORM } from "./buildPages";
import { lengthenReports } from "./lengthenReports";
import {
  fetchedBytes,
  longestBlock,
  playedRate,
  timesToPaint,
  timesToShow,
  timeToOpen,
  type Visit,
  visit,
} from "./measure";
import { SERVER, servePages } from "./servePages";

const LOADS = 15;
const INPUTS = 50;
const PUSHES = 20;

const AIM = { timesBare: 1.5, milliseconds: 1000 / 60, block: 250, opening: 300, framesPerSecond: 30 };

const bare: Visit = { address: BARE_INBOX, who: "referrer", shown: ".ant-table-row" };
const inbox: Visit = { address: "/doctor?id=1#/consultations/completed", who: "referrer", shown: "main .parent-row" };
const dashboard: Visit = { address: "/specialist?id=1", who: "specialist", shown: "main article" };
const longForm: Visit = { address: LONG_FORM, shown: "input" };
const largePhoto: Visit = { address: LARGE_PHOTO, shown: "button" };
const pages: Record<string, Visit> = {
  "sign-in": { address: "/", shown: "form" },
  referrer: inbox,
  specialist: dashboard,
  "other roles": { address: "/services", who: "manager", shown: "header" },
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

async function reportInboxes(browser: Browser): Promise<void> {
  const times = { bare: [] as number[], referrer: [] as number[], specialist: [] as number[] };
  for (let load = 0; load < LOADS; load++) {
    times.bare.push(await visit(browser, bare, (_page, time) => time));
    times.referrer.push(await visit(browser, inbox, (_page, time) => time));
    times.specialist.push(await visit(browser, dashboard, (_page, time) => time));
  }
  const floor = median(times.bare);
  console.log(`From navigation to a usable inbox, with an empty cache: median of ${LOADS}`);
  print("bare page", `${floor.toFixed()} ms`);
  for (const who of ["referrer", "specialist"] as const) {
    print(who, `${median(times[who]).toFixed()} ms`, besideBare(median(times[who]), floor));
  }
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

async function reportPush(browser: Browser): Promise<void> {
  const colleague = await request.newContext({ baseURL: SERVER });
  await openSession(colleague, "colleague");
  const times = await visit(browser, dashboard, async (page) => {
    const cards = page
      .getByRole("article", { name: /^Case/ })
      .filter({ has: page.getByRole("button", { name: "Start" }) });
    const more = page.getByText("Show more").first();
    while (await more.isVisible()) {
      await more.click();
      await page.waitForTimeout(500);
    }
    const id = /\d+/.exec((await cards.last().getAttribute("aria-label")) ?? "")?.[0] ?? "";
    const steps = ["claim", "release"];
    return timesToShow(page, { list: "main", answer: "/dashboardShareInbox", runs: PUSHES }, (run) =>
      colleague.post(`/consultation/${steps[run % steps.length]}`, { form: { id } }),
    );
  });
  console.log(`From a push's answer to paint: median of ${PUSHES}`);
  const aim = `aim: one frame, ${AIM.milliseconds.toFixed(1)} ms`;
  print("a colleague claims one of all the cases", `${median(times).toFixed(1)} ms`, aim);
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
  await reportInboxes(browser);
  await reportPaints(browser);
  await reportPush(browser);
  await reportOpening(browser);
  await reportPhoto(browser);
  await reportStudy(browser);
  await browser.close();
  server.close();
} finally {
  await rm(folder, { recursive: true });
}
