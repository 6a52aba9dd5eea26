/*
 * Runs `notify` and `closeNotice` in a real browser page and checks what is on screen, for notices
 * in the middle and in a corner.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { closeNotice, notify } from "./notify";

test("a notice stands where it belongs, gives way to the next with its key, and goes in its time", async () => {
  // The width matters: further down, the corner notice has to lie to the right of the middle one.
  await page.viewport(1280, 800);
  await notify("loading", "Preparing", { key: "file" });
  const preparing = page.getByText("Preparing");
  await expect.element(preparing).toBeVisible();
  await notify("info", "Sent", { corner: "topRight", key: "sent", seconds: 0.5 });
  const sent = page.getByText("Sent");
  await expect.element(sent).toBeVisible();
  const left = (text: typeof sent) => text.element().getBoundingClientRect().left;
  expect(left(sent)).toBeGreaterThan(left(preparing));
  await expect.element(sent).not.toBeInTheDocument();

  // The same key as "Preparing", which has no time of its own to end and so goes only because this
  // one replaces it.
  await notify("loading", "Checking", { key: "file" });
  const checking = page.getByText("Checking");
  await expect.element(checking).toBeVisible();
  await expect.element(preparing).not.toBeInTheDocument();
  await closeNotice("file");
  await expect.element(checking).not.toBeInTheDocument();
});

test.each([
  ["corner", "topRight"],
  ["middle", undefined],
] as const)("a notice in the %s that is closed before it has shown leaves nothing behind", async (key, corner) => {
  // With 60 seconds the notice can't run out during the test, so only `closeNotice` can remove it.
  await notify("info", "Brief", { key, corner, seconds: 60 });
  const brief = page.getByText("Brief");
  await expect.element(brief).toBeInTheDocument();
  await closeNotice(key);
  // Cancels each running CSS transition again and again, so that no fade gets to its end: the
  // notice has to leave the page without one.
  const unfaded = setInterval(() => {
    for (const fading of document.getAnimations()) if (fading instanceof CSSTransition) fading.cancel();
  });
  await expect.element(brief).not.toBeInTheDocument();
  clearInterval(unfaded);
});
