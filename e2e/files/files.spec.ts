/*
 * Follows a referrer's files from the drop on a booked case to the library and the viewer. The
 * first test uploads coloured pictures made by dropPictures, with a child's case, a refused file
 * and a broken line on the way, and ends by finding them in My Files. The second opens files that
 * are there from the start and tries to e-mail one. Failures are staged by routes that answer in
 * the server's place, and middle reads a stored picture's colour to show what was really kept.
 */
import type { Locator } from "@playwright/test";
import { ReferrerPage } from "../pages/ReferrerPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";
import { dropPictures } from "./dropPictures";

const UPLOAD = "**/consultation/uploadFileToPatientFolder";

/** The red, green and blue in the middle of a picture, as the server has it. */
const middle = (picture: Locator): Promise<number[]> =>
  picture.evaluate(async (image: HTMLImageElement) => {
    // Without this the picture might not be loaded yet, and the canvas would stay empty.
    await image.decode();
    const context = document.createElement("canvas").getContext("2d");
    // Copies a single pixel: of a picture of 300 by 200 the one at 150, 100. The fourth value read
    // back is its opacity, which slice drops.
    context?.drawImage(image, image.naturalWidth / 2, image.naturalHeight / 2, 1, 1, 0, 0, 1, 1);
    return [...(context?.getImageData(0, 0, 1, 1).data ?? [])].slice(0, 3);
  });

test("files are dropped on a booked case, looked over, drawn on and withheld", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  // The topmost dialog at the moment of use, not a fixed one: a question that opens above the
  // upload is meant by the same name until it closes.
  const dialog = referrerPage.dialog.last();
  const zone = dialog.getByRole("button", { name: "Upload new file" });
  await signIn(page, "referrer");
  await referrerPage.closeGreeting();
  await referrerPage.area("My Bookings").click();

  await test.step("whoever is about to upload files of a child reads what is forbidden", async () => {
    const childs = page.getByRole("article").filter({ hasText: "Chloe BENNETT" });
    await childs.getByRole("button", { name: "Upload Files" }).click();
    await dropPictures(zone, ["red"]);
    await dialog.getByRole("button", { name: "Upload", exact: true }).click();
    await expect(dialog).toContainText("uploading an indecent image of a child is strictly forbidden");
    // Cancelled at the warning, so this red picture isn't uploaded and doesn't count at the end.
    await dialog.getByRole("button", { name: "Cancel" }).click();
    await dialog.getByRole("button", { name: "Close" }).click();
  });

  await page.getByRole("button", { name: "Upload Files" }).first().click();
  await expect(dialog).toContainText("OKAFOR, Thomas");

  // Confirm is the answer to the question that Upload brings up; both are needed before anything
  // is sent.
  async function upload(): Promise<void> {
    await dialog.getByRole("button", { name: "Upload", exact: true }).click();
    await dialog.getByRole("button", { name: "Confirm" }).click();
  }

  await test.step("the file that is refused is named, and keeps none of the others away", async () => {
    let sent = 0;
    await page.route(UPLOAD, (route) => {
      sent += 1;
      // The pictures go out in the order in which they were dropped, so the second is green. Its
      // 415 stands for a type the server won't take, while red and blue pass through.
      return sent === 2 ? route.fulfill({ status: 415 }) : route.continue();
    });
    await dropPictures(zone, ["red", "green", "blue"]);
    await upload();
    await expect(dialog).toContainText("Not uploaded: green.png");
    await dialog.getByRole("button", { name: "OK" }).click();
    await expect(dialog).toContainText("blue.png");
    await expect(dialog).not.toContainText("green.png");
  });

  await test.step("what is drawn on a picture is stored with it, also after a broken line", async () => {
    await dropPictures(zone, ["green"]);
    await dialog.getByRole("button", { name: "green.png" }).click();
    const canvas = dialog.locator("canvas").first();
    // The stroke runs from 100 to 200 at a height of 100. On a canvas shown at the picture's own
    // size it crosses 150, 100, the very pixel that middle reads.
    await canvas.hover({ position: { x: 100, y: 100 } });
    await page.mouse.down();
    await canvas.hover({ position: { x: 200, y: 100 } });
    await page.mouse.up();
    await dialog.getByRole("button", { name: "Save" }).click();
    // The route set last is asked first, so this one breaks the next upload and is then used up.
    // Further attempts reach the earlier route, whose count is past 2 and lets them through.
    await page.route(UPLOAD, (route) => route.abort(), { times: 1 });
    await upload();
    await dialog.getByRole("button", { name: "OK" }).click();
    await dialog.getByRole("button", { name: "Next" }).click();
    await expect(dialog).toContainText("Upload new file");
    await expect(dialog).toContainText("green.png");
    const drawn = dialog.getByRole("button", { name: "green.png" }).locator("img").first();
    await expect(async () => {
      // Black, as far as a JPEG keeps it. It can't be read while the page replaces it.
      expect(Math.max(...(await middle(drawn)))).toBeLessThan(16);
    }).toPass();
  });

  await test.step("the specialist does not see a file that is withheld", async () => {
    // Listening starts before the key is pressed, so that a quick answer isn't missed.
    const shared = page.waitForResponse("**/consultation/unshareFileInPatientFolder");
    // Until the page is no longer busy.
    await dialog.getByRole("button", { name: "Close" }).hover();
    await dialog.getByRole("checkbox").last().press("Space");
    expect((await shared).ok()).toBe(true);
    await dialog.getByRole("button", { name: "Close" }).click();
  });

  await test.step("all of them are among the referrer's own files", async () => {
    await referrerPage.area("My Files").click();
    await expect(page.getByText(/Found \d+ items from \d+ patients/)).toBeVisible();
    // Three of the seven come from this test: red, blue and the green one with its stroke. The
    // withheld file is still among them, since it is hidden from the specialist and not from its
    // owner.
    await expect(page.getByRole("main").getByText("NHS# 943-476-5870")).toHaveCount(7);
  });
});

test("a study and a letter open from the library", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  await signIn(page, "referrer");
  await referrerPage.closeGreeting();
  await referrerPage.area("My Files").click();
  const viewer = referrerPage.dialog.last();

  // Positions count from 0 within the search result, so 2 means the third picture. The click has
  // to wait for the new result, or it would land in the unfiltered list.
  async function openFile(patient: string, position: number): Promise<void> {
    await page.getByRole("textbox", { name: "Keyword" }).fill(patient);
    await page.getByRole("button", { name: "Search", exact: true }).click();
    // Those of several patients say of how many.
    await expect(page.getByText(/^Found \d+ items$/)).toBeVisible();
    await page.getByRole("main").locator("img").nth(position).click();
  }

  await test.step("the study has its frames", async () => {
    await openFile("Thomas Okafor", 2);
    await expect(viewer).toContainText("Frame: 1/12");
    await viewer.getByRole("button", { name: "Close" }).click();
  });

  await test.step("the letter opens once it was looked at for viruses", async () => {
    const letter = page.waitForResponse("**/consultation/patientFileDownload?**");
    await openFile("Priya Raman", 0);
    expect((await letter).headers()["content-type"]).toBe("application/pdf");
    await expect(viewer.getByTitle("Document")).toBeVisible();
  });

  await test.step("it counts as e-mailed once the server itself has said so", async () => {
    // Answers with status 200, as the sign-in page of a public network does. The viewer must not
    // take this for success and has to leave open whether the mail went out.
    await page.route("**/api/images/email?*", (route) => route.fulfill({ body: "<p>Please sign in to the Wi-Fi</p>" }));
    await viewer.getByRole("button", { name: "E-mail this file" }).click();
    await viewer.getByRole("textbox").fill("clinic@nhs.net");
    await viewer.getByRole("button", { name: "Done" }).click();
    await viewer.getByRole("button", { name: "Yes" }).click();
    await expect(viewer).toContainText("it may have been sent, or not");
  });
});
