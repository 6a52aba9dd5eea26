/*
 * Measures the built application in Chromium and prints the results with the aims for them. The
 * run builds the pages into a temporary folder, serves them, and reports sizes, load times and,
 * unless the option --loads is given, how fast the pages respond to work. Each report opens its
 * pages through visit, which gives every visit a new browser context, and collects its numbers
 * with a helper from measure. The reports run one after another, since they share the machine and
 * the server. A missed aim is only printed and does not stop the run.
 */
import { mkdtemp, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { type Browser, chromium, request } from "@playwright/test";
import { heartScan } from "../../backend/demo/files/scans";
import type { Sent } from "../../backend/state/outbox";
import { addStudy } from "../../e2e/files/addStudy";
import { openSession } from "../../e2e/signIn";
import { findChromium, installChromium } from "../chromium.mjs";
import { BARE_INBOX, buildPages, LARGE_PHOTO, LONG_FORM } from "./buildPages";
import { growFigures } from "./growFigures";
import { growForm } from "./growForm";
import { growOrganisations } from "./growOrganisations";
import { growRoster } from "./growRoster";
import { growService } from "./growService";
import { lengthenReports } from "./lengthenReports";
import {
  fetchedBytes,
  longestBlock,
  neverIdle,
  overSlowLine,
  playedRate,
  timesToPaint,
  timesToShow,
  timeToOpen,
  type Visit,
  visit,
} from "./measure";
import { SERVER, servePages } from "./servePages";

const LOADS = 9;
const INPUTS = 50;
const PUSHES = 20;
const ANSWERS = 10;

/**
 * The values for bytes and time are factors of what the bare page takes, framesPerSecond is a rate
 * to reach, and the rest are upper limits in milliseconds. 1000 / 60 is about 16.7 ms, one frame
 * at 60 Hz.
 */
const AIM = {
  bytes: 1.25,
  time: 1.5,
  milliseconds: 1000 / 60,
  block: 250,
  opening: 300,
  figures: 300,
  editor: 300,
  framesPerSecond: 30,
};

/**
 * The yardstick: sizes and load times of the other pages are divided by this one's.
 */
const bare: Visit = { address: BARE_INBOX, who: "referrer", shown: ".ant-table-row" };
const inbox: Visit = { address: "/doctor?id=1#/consultations/completed", who: "referrer", shown: "main .parent-row" };
const dashboard: Visit = { address: "/specialist?id=1", who: "specialist", shown: "main article" };
const longForm: Visit = { address: LONG_FORM, shown: "input" };
const configuration: Visit = {
  address: "/services?id=1#/admin/configuration",
  who: "manager",
  shown: "[role=tree]",
  prepare: growService,
};
const designer: Visit = {
  address: "/services?id=1#/admin/forms",
  who: "manager",
  shown: "main [role=tablist]",
  prepare: growForm,
};
const roster: Visit = {
  address: "/services?id=2#/roster",
  who: "directorate",
  shown: "[data-grip=end]",
  prepare: growRoster,
};
const figures: Visit = {
  address: "/services?id=13#/analytics",
  who: "rheumatology.manager@nhs.net",
  shown: "main [role=tabpanel] svg",
  prepare: growFigures,
};
const users: Visit = {
  address: "/vornalixAdmin",
  who: "system",
  shown: "main td button",
  prepare: growOrganisations,
};
const largePhoto: Visit = { address: LARGE_PHOTO, shown: "button" };
const pages: Record<string, Visit> = {
  "sign-in": { address: "/", shown: "form" },
  "referrer, new case": { address: "/doctor?id=1", who: "referrer", shown: "main input" },
  "referrer, completed cases": inbox,
  specialist: dashboard,
  "service manager": { address: "/services?id=1#/admin/users", who: "manager", shown: "main table" },
  "practice manager": { address: "/practices?id=6#/admin", who: "granary", shown: "main table" },
  administration: { address: "/vornalixAdmin", who: "system", shown: "main td button" },
  "MESH queue": { address: "/sendMesh", who: "system", shown: "#root > *" },
};

/** A page for people without an account, by the link that somebody was sent. */
async function linkedPage(address: string): Promise<Visit> {
  // Needs the server to be running. The first sent link that begins with the address wins; if
  // there is none, the plain address is opened.
  const outbox: Sent[] = await (await fetch(`${SERVER}/demo/outbox`)).json();
  return { address: outbox.find(({ link }) => link?.startsWith(address))?.link ?? address, shown: "form" };
}

/**
 * Sorts the given array in place, so the order of measuring is lost. An odd count gives the middle
 * value, an even one the upper of the two middle ones: of 50 values, the 26th. An empty array
 * gives NaN.
 */
function median(numbers: number[]): number {
  return numbers.sort((a, b) => a - b)[Math.floor(numbers.length / 2)] ?? Number.NaN;
}

function print(what: string, measured: string, remark = ""): void {
  console.log(`  ${what.padEnd(40)}${measured.padStart(8)}   ${remark}`);
}

const besideBare = (measured: number, bare: number, aim: number): string =>
  `${(measured / bare).toFixed(2)} times the bare page's; aim: ${aim}`;

async function reportSizes(browser: Browser): Promise<void> {
  const kilobytes = (bytes: number): string => `${Math.round(bytes / 1000)} kB`;
  console.log("First load: scripts and styles, compressed");
  const floor = await visit(browser, bare, fetchedBytes);
  print("bare page", kilobytes(floor));
  const linked = { "account set-up": await linkedPage("/welcome"), patient: await linkedPage("/patient.html") };
  for (const [name, page] of Object.entries({ ...pages, ...linked })) {
    // Stands after the spread, so neverIdle replaces any prepare step that the page has of its
    // own.
    const bytes = await visit(browser, { ...page, prepare: neverIdle }, fetchedBytes);
    print(name, kilobytes(bytes), besideBare(bytes, floor, AIM.bytes));
  }
}

async function reportLoadTimes(browser: Browser, line: string, prepare?: Visit["prepare"]): Promise<void> {
  const visits = Object.entries({ "bare page": bare, ...pages });
  const times = new Map(visits.map(([name]) => [name, [] as number[]]));
  // By turns: whatever else the machine does slows all of them.
  for (let load = 0; load < LOADS; load++) {
    for (const [name, page] of visits) {
      // The time that visit hands over is already the result, so the callback returns it and
      // leaves the page alone.
      times.get(name)?.push(await visit(browser, { ...page, prepare }, (_page, time) => time));
    }
  }
  console.log(`From navigation to a usable page, with an empty cache, ${line}: median of ${LOADS}`);
  const floor = median(times.get("bare page") ?? []);
  for (const [name, taken] of times) {
    const time = median(taken);
    print(name, `${time.toFixed()} ms`, name === "bare page" ? "" : besideBare(time, floor, AIM.time));
  }
}

/**
 * Each block first brings the page to the element that takes the input and only then calls
 * timesToPaint, which starts to listen at that point. The clicks and keys of the preparation are
 * therefore not among the numbers.
 */
async function reportPaints(browser: Browser): Promise<void> {
  const actions = await visit(browser, inbox, async (page) => {
    await page.getByRole("button", { name: "Hide the sidebar" }).focus();
    return timesToPaint(page, INPUTS, () => page.keyboard.press("Enter"));
  });
  const keys = await visit(browser, longForm, async (page) => {
    await page.getByRole("textbox").nth(10).focus();
    return timesToPaint(page, INPUTS, () => page.keyboard.press("a"));
  });
  const settings = await visit(browser, configuration, async (page) => {
    await page.getByRole("textbox", { name: "Contact number" }).focus();
    return timesToPaint(page, INPUTS, () => page.keyboard.press("1"));
  });
  const designs = await visit(browser, designer, async (page) => {
    const fields = page.getByRole("button", { name: /^Select the field/ });
    await fields.nth(1).click();
    await page.getByRole("textbox", { name: "Placeholder", exact: true }).focus();
    return timesToPaint(page, INPUTS, () => page.keyboard.press("a"));
  });
  const pulls = await visit(browser, roster, async (page) => {
    await page.locator(roster.shown).first().hover();
    await page.mouse.down();
    const { x = 0, y = 0 } = (await page.locator(roster.shown).first().boundingBox()) ?? {};
    // The targets alternate, x - 50 in run 0 and x - 100 in run 1, so that every move changes the
    // position while the button stays pressed. The event has to be named, as timesToPaint listens
    // for keydown by default.
    return timesToPaint(page, INPUTS, (run) => page.mouse.move(x - 50 - 50 * (run % 2), y + 5), "pointermove");
  });
  const digits = await visit(browser, figures, async (page) => {
    await page.getByRole("textbox", { name: "First day" }).focus();
    await page.keyboard.press("End");
    return timesToPaint(page, INPUTS, async (run) => {
      // Every other press makes the day whole, and new figures come.
      await page.waitForTimeout(500);
      // Even runs delete the last character and odd ones type a digit: Backspace, 1, Backspace, 3
      // and so on up to 9, then 1 again. The wait comes before the press and so stays out of the
      // measured time.
      await page.keyboard.press(run % 2 ? String(run % 10) : "Backspace");
    });
  });
  const aim = `aim: one frame, ${AIM.milliseconds.toFixed(1)} ms`;
  console.log(`From input to paint: median of ${INPUTS}`);
  print("a plain action beside a full list", `${median(actions).toFixed(1)} ms`, aim);
  print("a key in a form of a hundred fields", `${median(keys).toFixed(1)} ms`, aim);
  print("a key in the settings of one of them", `${median(designs).toFixed(1)} ms`, aim);
  print("a key beside a service of 40 pathways", `${median(settings).toFixed(1)} ms`, aim);
  print("a duty pulled beside forty specialists", `${median(pulls).toFixed(1)} ms`, aim);
  print("a digit of a date beside a year's figures", `${median(digits).toFixed(1)} ms`, aim);
}

async function reportPush(browser: Browser): Promise<void> {
  const colleague = await request.newContext({ baseURL: SERVER });
  await openSession(colleague, "colleague");
  const times = await visit(browser, dashboard, async (page) => {
    // A locator is looked up at each use, so cards.last() further down also sees the cards that
    // were added by then.
    const cards = page
      .getByRole("article", { name: /^Case/ })
      .filter({ has: page.getByRole("button", { name: "Start" }) });
    const more = page.getByText("Show more").first();
    // Opens the list to its end. The pause gives the next cards time to appear, because isVisible
    // answers at once and does not wait for the button.
    while (await more.isVisible()) {
      await more.click();
      await page.waitForTimeout(500);
    }
    // Takes the first run of digits in the label: "Case 12" gives 12. Without digits the id is
    // empty.
    const id = /\d+/.exec((await cards.last().getAttribute("aria-label")) ?? "")?.[0] ?? "";
    const steps = ["claim", "release"];
    // The colleague claims in even runs and releases in odd ones, so one case serves all 20 runs
    // and ends released. The clock starts when the page's own request to /dashboardShareInbox has
    // been answered, not with this post.
    return timesToShow(page, { list: "main", answer: "/dashboardShareInbox", runs: PUSHES }, (run) =>
      colleague.post(`/consultation/${steps[run % steps.length]}`, { form: { id } }),
    );
  });
  console.log(`From a push's answer to paint: median of ${PUSHES}`);
  const aim = `aim: one frame, ${AIM.milliseconds.toFixed(1)} ms`;
  print("a colleague claims one of all the cases", `${median(times).toFixed(1)} ms`, aim);
}

/** The tabs of a service's figures, and where each asks for its own. */
const FIGURES = {
  Analytics: "/statistics/departments/",
  Flow: "/outcomes/statistics",
  Referrals: "/referrer/statistics",
};

async function reportFigures(browser: Browser): Promise<void> {
  console.log(`From an answer with new figures to paint, with 40 people and 200 practices: median of ${ANSWERS}`);
  await visit(browser, figures, async (page) => {
    for (const [tab, answer] of Object.entries(FIGURES)) {
      await page.getByRole("tab", { name: tab }).click();
      // The tab's first answers have to be in before timesToShow begins to watch, or they could be
      // counted as a run.
      await page.waitForLoadState("networkidle");
      // Alternating makes every click a change of period: 3 months in run 0, 6 in run 1, 3 again
      // in run 2.
      const periods = ["Last 3 months", "Last 6 months"];
      const times = await timesToShow(page, { list: "main", answer, runs: ANSWERS, inParts: true }, (run) =>
        page.getByRole("button", { name: periods[run % periods.length] }).click(),
      );
      print(`${tab.toLowerCase()} of a year`, `${median(times).toFixed()} ms`, `aim: ${AIM.figures} ms`);
    }
  });
}

/**
 * Goes round the first five buttons of the table, so two clicks in a row never hit the same one;
 * ten runs use each twice. The clock starts at the answer with the details, not at the click.
 */
async function reportEditor(browser: Browser): Promise<void> {
  const answer = "/api/admin/users/details";
  const times = await visit(browser, users, (page) =>
    timesToShow(page, { list: "main", answer, runs: ANSWERS, inParts: true }, (run) =>
      page
        .locator(users.shown)
        .nth(run % 5)
        .click(),
    ),
  );
  console.log(
    `From the answer with a user to an open editor, with 7,000 practices to choose from: median of ${ANSWERS}`,
  );
  print("account, roles and rights", `${median(times).toFixed()} ms`, `aim: ${AIM.editor} ms`);
}

/**
 * One click is timed per visit, so nine values need nine visits. Waiting for row 40 matches the
 * forty fields that lengthenReports puts in, so a report that is only partly there does not count
 * as open.
 */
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
    // The order matters, as each step works on what the one before left: opening gives a canvas
    // 480 high, rotating one 360 wide, and after saving no canvas remains.
    for (const [button, done] of [
      ["Open", "canvas[height='480']"],
      ["Rotate", "canvas[width='360']"],
      ["Save", "body:not(:has(canvas))"],
    ] as const) {
      print(button, `${(await longestBlock(page, button, done)).toFixed()} ms`, `aim: ${AIM.block} ms at the most`);
    }
  });
}

/**
 * The study has to be added and opened first, because playedRate begins by pressing the viewer's
 * play button.
 */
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

/**
 * Awaited one by one: side by side, the reports would compete for the processor and lengthen each
 * other's times.
 */
async function reportWork(browser: Browser): Promise<void> {
  await reportPaints(browser);
  await reportPush(browser);
  await reportFigures(browser);
  await reportEditor(browser);
  await reportOpening(browser);
  await reportPhoto(browser);
  await reportStudy(browser);
}

// Comes first, as the launch further down needs the browser that findChromium looks up.
installChromium();
const folder = await mkdtemp(join(tmpdir(), "vornalix-bench-"));
try {
  await buildPages(folder);
  const server = await servePages(folder);
  const browser = await chromium.launch({ executablePath: findChromium() });
  await reportSizes(browser);
  await reportLoadTimes(browser, "on this machine");
  await reportLoadTimes(browser, "over a line with 40 ms and 10 Mbit/s", overSlowLine);
  if (!process.argv.includes("--loads")) await reportWork(browser);
  await browser.close();
  server.close();
} finally {
  // Runs after a failure too, so the built pages do not stay behind; a folder with files in it can
  // only be removed with recursive.
  await rm(folder, { recursive: true });
}
