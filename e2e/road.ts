import { createHash } from "node:crypto";
import { setTimeout } from "node:timers/promises";
import { test as base, type TestInfo } from "@playwright/test";
import dayjs from "dayjs";
import { openDemo } from "../backend/openDemo";
import { builtPages, type PageSource } from "../backend/pageSource";
import { endOtherCalls } from "./otherCall";

export { expect } from "@playwright/test";

/** The folder with the pages of this run. */
export const PAGES = process.env.BUILT_PAGES as string;

/** Services close with the last minute of the day, also those that are always open: no road is to get there. */
const LAST_MINUTES = 3 * 60_000;

/** A road leads through a demonstration of its own: nothing that one changes is met by another. */
export const test = base.extend({
  baseURL: async ({ browser }, use, road) => {
    await passMidnight(road);
    const refusals: string[] = [];
    const onRefusal = (refusal: string): void => void refusals.push(refusal);
    const pages = withLateAnswers({ ...builtPages(PAGES), onRefusal }, process.env.LATE_ANSWERS);
    const demo = await openDemo(pages, 0, 0);
    await use(demo.address);
    try {
      await endOtherCalls();
    } finally {
      // Other people's pages would go on looking for their server, beside all roads that follow.
      await Promise.all(browser.contexts().map((context) => context.close()));
      demo.close();
    }
    base.expect(refusals, "refused by the pages' policy").toEqual([]);
  },
});

/** What begins right before midnight waits for the next day, and has as much time then as any other road. */
async function passMidnight(road: TestInfo): Promise<void> {
  // A timer may ring a moment early.
  const wait = dayjs().add(1, "day").startOf("day").add(1, "second").diff();
  if (wait > LAST_MINUTES) return;
  road.setTimeout(road.timeout + wait);
  await setTimeout(wait);
}

/** Each comes 0.1 to 1 s late, the same one as late as in every run with this seed. */
function withLateAnswers(pages: PageSource, seed: string | undefined): PageSource {
  if (!seed) return pages;
  const counts = new Map<string, number>();
  return {
    ...pages,
    serveAssets(app) {
      app.addHook("preSerialization", async ({ method, url }, _reply, payload) => {
        const count = (counts.get(method + url) ?? 0) + 1;
        counts.set(method + url, count);
        const [share = 0] = createHash("sha256").update(`${seed} ${method} ${url} ${count}`).digest();
        await setTimeout(100 + (900 * share) / 255);
        return payload;
      });
      pages.serveAssets?.(app);
    },
  };
}
