/*
 * Plays tutorials as a referrer and as a specialist, and then leaves for another part of the site.
 * Both tests use expectToPlay, which opens a video by its title, sees it run and closes it again.
 * The referrer's test also follows the request for the user guide.
 */
import type { Page } from "@playwright/test";
import { ReferrerPage } from "../pages/ReferrerPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

async function expectToPlay(page: Page, title: string): Promise<void> {
  await page.getByRole("button", { name: title }).click();
  const dialog = page.getByRole("dialog", { name: title });
  const video = dialog.locator("video");
  // play() settles when playback has begun and is rejected when it can't begin, for example
  // because the file is not there.
  await video.evaluate((player: HTMLVideoElement) => player.play());
  // Time that moves on shows that the video is really running. It is polled, as it may still be 0
  // just after the start.
  await expect.poll(() => video.evaluate((player: HTMLVideoElement) => player.currentTime)).toBeGreaterThan(0);
  await dialog.getByRole("button", { name: "Close" }).click();
  await expect(dialog).toBeHidden();
}

test("a referrer watches a tutorial, reads the guide and goes on to the files", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  await signIn(page, "referrer");
  await referrerPage.closeGreeting();
  await page.goto("/doctor?id=1#/learningzone/tutorial");
  await expect(referrerPage.trail).toContainText("Tutorials");
  await expectToPlay(page, "How to start a new case");

  // Listens to the whole context, since the guide may open in a tab that doesn't exist yet. The
  // wait begins before the click, so the request can't be missed.
  const guide = page
    .context()
    .waitForEvent("request", (request) => request.url().endsWith("/learning/gp/GP+User+Guide.pdf"));
  await page.getByRole("button", { name: "User Guides" }).click();
  expect((await (await guide).response())?.headers()["content-type"]).toBe("application/pdf");

  await referrerPage.area("My Files").click();
  await expect(referrerPage.trail).toContainText("My Files");
  // The trail has changed to My Files by now, so the guides must be gone together with the page
  // they belonged to.
  await expect(page.getByRole("button", { name: "User Guides" })).toBeHidden();
});

test("a specialist watches a tutorial and returns to the dashboard", async ({ page }) => {
  await signIn(page, "specialist");
  await page.goto("/specialist?id=1#/tutorials");
  await expectToPlay(page, "How to add a schedule");
  await page.getByRole("button", { name: "Home", exact: true }).click();
  await expect(page.getByText("My worklist")).toBeVisible();
});
