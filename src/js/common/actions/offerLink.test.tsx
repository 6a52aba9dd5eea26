/*
 * Checks both ways through `openOrOffer`: a refused window leads to a link that a click uses up,
 * while the phone application gets the address directly and no link appears.
 */
import { afterEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { openOrOffer } from "./offerLink";

afterEach(() => {
  vi.unstubAllGlobals();
});

const LETTER = { address: "/letter?p=1", target: "_system", ready: "to download the letter." } as const;

test("a window that the browser refuses is offered by a link, which opens it and goes", async () => {
  // `window.open` gives null when a browser blocks the window.
  const openWindow = vi.spyOn(window, "open").mockReturnValue(null);
  await openOrOffer(LETTER);
  const link = page.getByRole("button", { name: "Click here" });
  await expect.element(page.getByText("Click here to download the letter.")).toBeVisible();
  // Forgets the first, refused attempt, so that the calls compared below are those of the click
  // alone.
  openWindow.mockClear();
  await link.click();
  expect(openWindow.mock.calls).toEqual([[LETTER.address, LETTER.target]]);
  await expect.element(link).not.toBeInTheDocument();
});

test("the phone application opens it by itself, without a link", async () => {
  const openInApp = vi.fn();
  vi.stubGlobal("PLATFORM", { phoneShell: { openInApp } });
  await openOrOffer(LETTER);
  expect(openInApp).toHaveBeenCalledExactlyOnceWith(LETTER.address, LETTER.target);
  await expect.element(page.getByText("Click here")).not.toBeInTheDocument();
});
