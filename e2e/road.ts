import { test as base } from "@playwright/test";
import { openDemo } from "../backend/openDemo";
import { builtPages } from "../backend/pageSource";

export { expect } from "@playwright/test";

/** The folder with the pages of this run. */
export const PAGES = process.env.BUILT_PAGES as string;

/** A road leads through a demonstration of its own: nothing that one changes is met by another. */
export const test = base.extend({
  // biome-ignore lint/correctness/noEmptyPattern: what a fixture needs is read from its pattern
  baseURL: async ({}, use) => {
    const demo = await openDemo(builtPages(PAGES), 0, 0);
    await use(demo.address);
    demo.close();
  },
});
