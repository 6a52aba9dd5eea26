import type { Browser, Page } from "@playwright/test";
import { addressOf, PASSWORD } from "../../e2e/pages/SignInPage";
import { SERVER } from "./servePages";

export type Visit = {
  address: string;
  /** What the page shows once it can be used. */
  shown: string;
  /** Who is signed in, by the first half of the sign-in name. */
  who?: string;
  /** Before the page asks for anything. */
  prepare?: (page: Page) => Promise<void>;
};

const BUSY = "[aria-label='Please wait']";

/** Hands over the page that a browser with an empty cache gets, and the milliseconds until it could be used. */
export async function visit<Measured>(
  browser: Browser,
  { address, shown, who, prepare }: Visit,
  measure: (page: Page, time: number) => Measured | Promise<Measured>,
): Promise<Measured> {
  const context = await browser.newContext({ baseURL: SERVER, viewport: { width: 1280, height: 800 } });
  if (who) {
    await context.request.post("/login/authenticate", { form: { username: addressOf(who), password: PASSWORD } });
    // Whoever has just signed in is greeted with a dialog, once.
    await context.request.get("/user/current");
  }
  const page = await context.newPage();
  await prepare?.(page);
  await page.goto(address, { waitUntil: "commit" });
  const time = await page.waitForFunction(
    ([shown, busy]) => document.querySelector(shown) && !document.querySelector(busy) && performance.now(),
    [shown, BUSY] as const,
  );
  const measured = await measure(page, Number(await time.jsonValue()));
  await context.close();
  return measured;
}

/** Every request takes 40 ms longer, and all of them share 10 Mbit/s. */
export async function overSlowLine(page: Page): Promise<void> {
  const bytesPerSecond = 10_000_000 / 8;
  const browser = await page.context().newCDPSession(page);
  await browser.send("Network.emulateNetworkConditions", {
    offline: false,
    latency: 40,
    downloadThroughput: bytesPerSecond,
    uploadThroughput: bytesPerSecond,
  });
}

/** What is fetched while a page has nothing to do is no part of its first load. */
export async function neverIdle(page: Page): Promise<void> {
  await page.addInitScript(() => {
    window.requestIdleCallback = () => 0;
  });
}

/** The compressed size of the scripts and styles that the page has fetched by the time it comes to rest. */
export async function fetchedBytes(page: Page): Promise<number> {
  await page.waitForLoadState("networkidle");
  return page.evaluate(() =>
    (performance.getEntriesByType("resource") as PerformanceResourceTiming[])
      .filter(({ name }) => /\.(js|css)$/.test(name))
      .reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0),
  );
}

/** The milliseconds from each press of a key, or another event, to the end of the frame that shows what it did. */
export async function timesToPaint(
  page: Page,
  runs: number,
  act: (run: number) => Promise<void>,
  event = "keydown",
): Promise<number[]> {
  // The frames of an animation would hold back the answer to the first one.
  await page.addStyleTag({ content: "* { transition: none !important }" });
  const times = await page.evaluateHandle((event) => {
    const times: number[] = [];
    window.addEventListener(event, ({ timeStamp }) =>
      requestAnimationFrame(() => setTimeout(() => times.push(performance.now() - timeStamp))),
    );
    return times;
  }, event);
  for (let run = 0; run < runs; run++) {
    await act(run);
    // The next one comes at another moment of its frame.
    await page.waitForTimeout(100 + Math.random() * 16);
  }
  return times.jsonValue();
}

type Shown = {
  list: string;
  answer: string;
  runs: number;
  /** It takes several frames: the last one of them counts. */
  inParts?: boolean;
};

/** The milliseconds from the arrival of each answer to the end of the frame that shows what it changes in the list. */
export async function timesToShow(
  page: Page,
  { list, answer, runs, inParts = false }: Shown,
  change: (run: number) => Promise<unknown>,
): Promise<number[]> {
  const times = await page.evaluateHandle(
    ({ list, answer, inParts }) => {
      const times = new Map<number, number>();
      performance.setResourceTimingBufferSize(1000);
      // Named functions would not find their way into the page.
      new MutationObserver(() =>
        requestAnimationFrame(() =>
          setTimeout(() => {
            const answers = performance.getEntriesByType("resource") as PerformanceResourceTiming[];
            const arrived = answers.findLast(({ name }) => name.includes(answer))?.responseEnd;
            if (arrived && (inParts || !times.has(arrived))) times.set(arrived, performance.now() - arrived);
          }),
        ),
      ).observe(document.querySelector(list) ?? document, { childList: true, characterData: true, subtree: true });
      return times;
    },
    { list, answer, inParts },
  );
  for (let run = 0; run < runs; run++) {
    await change(run);
    await page.waitForFunction(({ times, run }) => times.size > run, { times, run });
    if (inParts) await page.waitForTimeout(1000);
  }
  return times.evaluate((times) => [...times.values()]);
}

/** The milliseconds from a click to the end of the frame that first shows what it opens; dialogs then fade in. */
export async function timeToOpen(page: Page, clicked: string, shown: string): Promise<number> {
  // The first press of all fetches the screens that the page did not start with.
  await page.mouse.click(0, 0);
  await page.waitForLoadState("networkidle");
  const time = await page.evaluateHandle((shown) => {
    const opened = new Promise<number>((resolve) => {
      window.addEventListener("click", async ({ timeStamp }) => {
        do await new Promise(requestAnimationFrame);
        while (!document.querySelector(shown));
        setTimeout(() => resolve(performance.now() - timeStamp));
      });
    });
    return { opened };
  }, shown);
  await page.click(clicked);
  return time.evaluate(({ opened }) => opened);
}

/** The longest time in milliseconds for which the page stood still until it had done what the button asks for. */
export async function longestBlock(page: Page, button: string, done: string): Promise<number> {
  const times = await page.evaluateHandle(() => {
    const times = [0];
    new PerformanceObserver((list) => {
      for (const { duration } of list.getEntries()) times.push(duration);
    }).observe({ type: "longtask" });
    return times;
  });
  await page.getByRole("button", { name: button }).click();
  await page.waitForSelector(done);
  // What comes after is part of it: the new picture has to be painted.
  await page.waitForTimeout(1000);
  return Math.max(...(await times.jsonValue()));
}

/** How many frames a second the study in the viewer shows while it plays. */
export async function playedRate(page: Page): Promise<number> {
  await page.getByRole("button", { name: "Play clip" }).click();
  // The first time round, frames are still being decoded.
  await page.waitForTimeout(1000);
  return page.evaluate(async (seconds) => {
    let frames = 0;
    document.querySelector("[data-viewport-uid]")?.addEventListener("CORNERSTONE_IMAGE_RENDERED", () => {
      frames += 1;
    });
    await new Promise((resolve) => setTimeout(resolve, 1000 * seconds));
    return frames / seconds;
  }, 3);
}
