/*
 * Runs video calls between GPs and a specialist in several browsers and tabs at once, and checks
 * who sees whom, which tab holds the call and whether cameras go off. The tests find the call
 * through the room locator and judge it by its number of videos: two when connected, none in a tab
 * that merely knows of the call. watchCameras adds a count of the devices in use, and expectCallIn
 * repeats the whole check each time the call moves between tabs.
 */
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
  const elsewhere = await openBrowser(browser, baseURL, "specialist");
  const pages = [gp.page, samuel.page];
  // Counting has to be set up before the call begins, since tracks opened earlier would not be
  // recorded.
  const cameras = await Promise.all(pages.map(watchCameras));
  const liveElsewhere = await watchCameras(elsewhere);

  await new WizardPage(gp.page).choose("Rashes and eczema", "Video call with a specialist now");
  await gp.page.getByRole("button", { name: "Video Call", exact: true }).click();
  await expect(room(gp.page)).toContainText("Please wait while we connect you to an available specialist...");
  // His answer arrives, and the server's own is lost: he is in the call, and nothing else is said.
  await samuel.page.route("**/consultation/acceptInvitation", async (route) => {
    await route.fetch();
    await route.abort();
  });
  await samuel.page.getByRole("alert").getByRole("button", { name: "Accept" }).click();

  await expect(samuel.page.getByRole("button", { name: "Accept" })).toBeHidden();
  await expect(samuel.dialog).toBeHidden();
  for (const page of pages) {
    await expect(room(page).locator("video")).toHaveCount(2);
    await expectMovingPicture(room(page).locator("video").first());
  }
  // Two live tracks on each side, one from the camera and one from the microphone. A third would
  // mean that a device had been opened twice.
  expect(await Promise.all(cameras.map((live) => live()))).toEqual([2, 2]);

  // Another computer of his has been open all the time.
  await expect(room(elsewhere)).toContainText("This video call has begun.");
  // This page shows the call but has opened no device, so it counts 0 until "Go on here" is
  // pressed and 2 afterwards.
  expect(await liveElsewhere()).toBe(0);
  await room(elsewhere).getByRole("button", { name: "Go on here" }).click();
  await expect(room(elsewhere).locator("video")).toHaveCount(2);
  expect(await liveElsewhere()).toBe(2);

  await room(gp.page).hover();
  await room(gp.page).getByRole("button", { name: "Finish" }).click();
  for (const page of pages) await expect(room(page)).toBeHidden();
  // Hiding the room is not enough: both pages must also have stopped their tracks, or the camera
  // would stay on after the call.
  expect(await Promise.all(cameras.map((live) => live()))).toEqual([0, 0]);
});

test("a specialist who accepts another video call ends the one that they have left", async ({ browser, baseURL }) => {
  const first = new ReferrerPage(await openBrowser(browser, baseURL, "registrar"));
  const second = new ReferrerPage(await openBrowser(browser, baseURL, "locum"));
  const samuel = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
  // Both rounds go the same way up to "Accept". The first then closes the case, and the second has
  // to settle what happens to the call still running.
  for (const { page } of [first, second]) {
    await new WizardPage(page).choose("Rashes and eczema", "Video call with a specialist now");
    await page.getByRole("button", { name: "Video Call", exact: true }).click();
    await samuel.page.getByRole("alert").getByRole("button", { name: "Accept" }).click();
    // Just the second round gets this question, as the specialist is still in the first call.
    if (page === second.page) await samuel.dialog.getByRole("button", { name: "End and accept" }).click();
    await expect(room(page).locator("video")).toHaveCount(2);
    // Closing the case does not end the call, which is why the next round still has one to end.
    if (page === first.page) await samuel.openCase.getByRole("button", { name: "Close all" }).click();
  }
  await expect(room(first.page)).toBeHidden();
  await expect(room(samuel.page).locator("video")).toHaveCount(2);
  await expect(samuel.openCase).toContainText("Sofia Marin");
});

test("a video call stays in the tab where it was accepted until its specialist goes on in another", async ({
  browser,
  baseURL,
}) => {
  const gp = new ReferrerPage(await openBrowser(browser, baseURL, "registrar"));
  const front = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
  // The new tab comes from the same browser context, so it shares cookies and storage with the
  // front one.
  const behind = new SpecialistPage(await openTab(front.page));
  const goOn = (page: Page) => room(page).getByRole("button", { name: "Go on here" });

  // Checks the state of all pages after a move: two videos with a moving picture in the tab that
  // holds the call and at the GP's, and no video in the others. The GP is included because a move
  // must reconnect that side too.
  async function expectCallIn(here: SpecialistPage, ...others: SpecialistPage[]): Promise<void> {
    await expect(room(here.page).locator("video")).toHaveCount(2);
    await expectMovingPicture(room(here.page).locator("video").first());
    await expect(room(gp.page).locator("video")).toHaveCount(2);
    await expectMovingPicture(room(gp.page).locator("video").first());
    for (const { page } of others) {
      await expect(room(page)).toContainText("You joined this video call in another tab.");
      await expect(room(page).locator("video")).toHaveCount(0);
      // Comparing with a list also fixes the number of buttons, so a leftover "Finish" or "Accept"
      // would fail here.
      await expect(room(page).getByRole("button")).toHaveText(["Go on here"]);
    }
  }

  await test.step("accepted in front, with the report written behind", async () => {
    await new WizardPage(gp.page).choose("Rashes and eczema", "Video call with a specialist now");
    await gp.page.getByRole("button", { name: "Video Call", exact: true }).click();
    await front.page.getByRole("alert").getByRole("button", { name: "Accept" }).click();
    await expectCallIn(front, behind);
    await expect(behind.page.getByRole("button", { name: "Accept" })).toBeHidden();
    // Work on the report moves to the tab behind while the call stays in front: the case and the
    // call change tabs independently.
    await behind.chooseOutcome("Advice given");
    await expect(front.openCase).toContainText("You went on with this case in another tab.");
    await expectCallIn(front, behind);
  });

  await test.step("read anew", async () => {
    // A reload drops the page's connection and its devices, yet the tab must take up the call
    // again without being asked.
    await front.page.reload();
    await expectCallIn(front, behind);
  });

  await test.step("taken along", async () => {
    await goOn(behind.page).click();
    await expectCallIn(behind, front);
  });

  await test.step("and taken back from a tab that has gone", async () => {
    // The tab holding the call is closed first, so it can't take part in handing it over. No other
    // tab is passed to the check below, as none is left.
    await behind.page.close();
    await goOn(front.page).click();
    await expectCallIn(front);
  });

  await test.step("rated once", async () => {
    // Opened while the call still runs, so that this tab has seen it and also asks for a rating at
    // the end.
    const other = await openTab(gp.page);
    await expect(goOn(other)).toBeVisible();
    await room(front.page).hover();
    await room(front.page).getByRole("button", { name: "Finish" }).click();
    const stars = (page: Page) => page.getByRole("radio", { name: "4 stars" });
    await expect(stars(other)).toBeVisible();
    // Rating in one tab must withdraw the stars from the other, so that the call can't be rated
    // twice.
    await stars(gp.page).click();
    await expect(stars(other)).toBeHidden();
    await expect(other.getByRole("region", { name: "Feedback" })).toContainText("You have rated it in another tab.");
  });
});

async function openTab(page: Page): Promise<Page> {
  const tab = await page.context().newPage();
  await tab.goto("/");
  return tab;
}

/**
 * May stand below the tests that use it, because their bodies run after the whole module has been
 * evaluated.
 */
const room = (page: Page): Locator => page.getByRole("region", { name: "Video call" });

/** Gives a way to count the cameras and microphones that are on. */
async function watchCameras(page: Page): Promise<() => Promise<number>> {
  // Wraps getUserMedia inside the page and keeps a handle to the array there. A reload would
  // discard both, so counts hold just for the document that was open at this moment.
  const tracks = await page.evaluateHandle(() => {
    const opened: MediaStreamTrack[] = [];
    const devices = navigator.mediaDevices;
    // Bound to its object, because getUserMedia fails when called without it.
    const open = devices.getUserMedia.bind(devices);
    devices.getUserMedia = async (constraints) => {
      const stream = await open(constraints);
      opened.push(...stream.getTracks());
      return stream;
    };
    return opened;
  });
  // Stopped tracks stay in the array but are no longer "live". After two were opened and both
  // stopped, the array still has two entries and the count is 0.
  return () => tracks.evaluate((opened) => opened.filter(({ readyState }) => readyState === "live").length);
}
