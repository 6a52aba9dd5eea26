/*
 * Uses two browsers to show that a new transport option reaches a page opened before it existed.
 * The GP's browser is opened first and left alone while the commissioner adds, moves and saves the
 * option; then the GP arranges transport without a reload and dials the number entered by the
 * other side.
 */
import { ReferrerPage } from "../pages/ReferrerPage";
import { expect, test } from "../road";
import { openBrowser, signIn } from "../signIn";

test("a commissioning group sets up a transport that its GPs can dial at once", async ({ page, browser, baseURL }) => {
  const gp = await openBrowser(browser, baseURL, "referrer");
  // A locator is looked up anew at each use, so it can be declared before anybody has signed in or
  // opened the dialog.
  const dialog = page.getByRole("dialog", { name: "Edit transport option" });

  await test.step("its manager adds it with a picture, and puts it before another", async () => {
    await signIn(page, "commissioner");
    await page.getByRole("button", { name: "Configure" }).click();
    await page.getByRole("button", { name: "Add a transport option" }).click();
    await dialog.getByRole("textbox", { name: "Large text" }).fill("Tonight");
    await dialog.getByRole("textbox", { name: "Title" }).fill("Night taxi");
    await dialog.getByRole("textbox", { name: "Description" }).fill("For those who can walk to the door.");
    await dialog.getByRole("textbox", { name: "Phone number" }).fill("01632960577");
    // Listening has to start before the click, or the event could pass unseen. Awaiting it here
    // would block, as the click comes later.
    const choosing = page.waitForEvent("filechooser");
    await dialog.getByRole("button", { name: "Thumbnail" }).click();
    // A screenshot yields real PNG bytes, so no picture file has to be kept beside the test.
    await (await choosing).setFiles({ name: "taxi.png", mimeType: "image/png", buffer: await page.screenshot() });
    await dialog.getByRole("button", { name: "OK" }).click();
    // Aims at the bottom entry of the list, where the added option is expected.
    await page.getByRole("button", { name: "Move up" }).last().click();
    await page.getByRole("button", { name: "Save" }).click();
    // Waits for the saving to finish before the GP looks for the option.
    await expect(page.getByRole("dialog")).toBeHidden();
  });

  await test.step("a GP whose page is open finds and dials it", async () => {
    await new ReferrerPage(gp).closeGreeting();
    await gp.getByRole("button", { name: "Arrange transport" }).click();
    await gp
      .getByRole("dialog")
      .getByRole("textbox", { name: /NHS number/i })
      .fill("9434765919");
    await gp.getByRole("button", { name: "Confirm" }).click();
    await gp.getByRole("button", { name: "Night taxi" }).click();
    await gp.getByRole("link", { name: "Please dial 01632960577 VoIP" }).click();
    await expect(gp.getByText("Calling 01632960577")).toBeVisible();
  });
});
