/*
 * Checks that `copyText` turns an accepted, a refused and a missing clipboard into true or false.
 * With none, `navigator.clipboard.writeText` throws inside its `try`, which counts as a refusal.
 */
import { afterEach, expect, test, vi } from "vitest";
import { copyText } from "./clipboard";

afterEach(() => {
  vi.unstubAllGlobals();
});

test.each([
  { clipboard: "takes the text", navigator: { clipboard: { writeText: async () => {} } }, copied: true },
  { clipboard: "refuses", navigator: { clipboard: { writeText: () => Promise.reject() } }, copied: false },
  { clipboard: "is missing, as over plain http", navigator: {}, copied: false },
])("a browser's clipboard that $clipboard: $copied", async ({ navigator, copied }) => {
  vi.stubGlobal("navigator", navigator);
  expect(await copyText("9434765919")).toBe(copied);
});
