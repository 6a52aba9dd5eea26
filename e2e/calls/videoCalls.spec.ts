import type { Locator, Page } from "@playwright/test";
import { ReferrerPage } from "../pages/ReferrerPage";
import { SpecialistPage } from "../pages/SpecialistPage";
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { openBrowser } from "../signIn";
import { expectMovingPicture, FAKE_CAMERA } from "./cameras";

test.use(FAKE_CAMERA);

test("a GP invites to a video call, and both see each other until it is over", async ({ browser, baseURL }) => {
  const gp = new ReferrerPage(await openBrowser(browser, baseURL, "registrar"));
  const samuel = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
  const pages = [gp.page, samuel.page];
  const cameras = await Promise.all(pages.map(watchCameras));

  await new WizardPage(gp.page).choose("Rashes and eczema", "Video call with a specialist now");
  await gp.page.getByRole("button", { name: "Video Call", exact: true }).click();
  await expect(room(gp.page)).toContainText("Please wait while we connect you to an available specialist...");
  await samuel.page.getByRole("alert").getByRole("button", { name: "Accept" }).click();

  for (const page of pages) {
    await expect(room(page).locator("video")).toHaveCount(2);
    await expectMovingPicture(room(page).locator("video").first());
  }
  expect(await Promise.all(cameras.map((live) => live()))).toEqual([2, 2]);

  await room(gp.page).hover();
  await room(gp.page).getByRole("button", { name: "Finish" }).click();
  for (const page of pages) await expect(room(page)).toBeHidden();
  expect(await Promise.all(cameras.map((live) => live()))).toEqual([0, 0]);
});

const room = (page: Page): Locator => page.getByRole("region", { name: "Video call" });

/** Gives a way to count the cameras and microphones that are on. */
async function watchCameras(page: Page): Promise<() => Promise<number>> {
  const tracks = await page.evaluateHandle(() => {
    const opened: MediaStreamTrack[] = [];
    const devices = navigator.mediaDevices;
    const open = devices.getUserMedia.bind(devices);
    devices.getUserMedia = async (constraints) => {
      const stream = await open(constraints);
      opened.push(...stream.getTracks());
      return stream;
    };
    return opened;
  });
  return () => tracks.evaluate((opened) => opened.filter(({ readyState }) => readyState === "live").length);
}
