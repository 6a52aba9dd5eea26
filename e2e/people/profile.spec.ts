/*
 * Edits a specialist's profile while some of the saving fails, and checks that nothing entered is
 * lost. The steps share one dialog and depend on their order: the photo is saved by itself, then
 * the rest is refused once, then it is saved and read again after a reload. The failures are made
 * by routes that answer a single request with status 500.
 */
import { RolePage } from "../pages/RolePage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

test("a specialist changes their photo and fills in who they are", async ({ page }) => {
  const dialog = page.getByRole("dialog").filter({ hasText: "User Profile" });
  const cropDialog = page.getByRole("dialog").filter({ hasText: "Crop your profile picture" });
  const biography = dialog.getByRole("textbox", { name: "Personal profile" });
  const registration = dialog.getByLabel("Registration Number");
  const photo = dialog.locator("img");
  // Used at the start and again after the reload. It waits for the biography, so the fields can be
  // read as soon as it returns.
  const open = async (): Promise<void> => {
    await new RolePage(page).userMenu.click();
    await page.getByRole("menuitem", { name: "Edit profile" }).click();
    await expect(biography).toBeVisible();
  };
  const save = dialog.getByRole("button", { name: "Save" });

  await signIn(page, "colleague");
  await open();

  await test.step("a photo is saved at once, and turned", async () => {
    // Typed before the photo is touched and not saved yet. Saving and turning the photo must leave
    // it alone, which the next step checks.
    await registration.fill("7654321");
    // A screenshot of the banner serves as a real PNG, so no picture has to be kept beside the
    // test.
    const buffer = await page.getByRole("banner").screenshot();
    await dialog.getByLabel("Upload an image").setInputFiles({ name: "me.png", mimeType: "image/png", buffer });
    // The first Save of the photo gets the error and the second goes through, as the route is used
    // up. The crop dialog must stay open for that second try.
    await page.route("**/profile", (route) => route.fulfill({ status: 500 }), { times: 1 });
    await cropDialog.getByRole("button", { name: "Save" }).click();
    await page.getByRole("dialog", { name: "Alert" }).getByRole("button", { name: "OK" }).click();
    await cropDialog.getByRole("button", { name: "Save" }).click();
    await expect(photo).toBeVisible();
    await expect(cropDialog).toBeHidden();
    const address = await photo.getAttribute("src");
    await dialog.getByTitle("Turn photo").click();
    // A turned photo must come under a new address, or the browser could go on showing the old
    // one.
    await expect(photo).not.toHaveAttribute("src", String(address));
  });

  await test.step("what could not be saved stays", async () => {
    await dialog.getByTitle("Regulator").click();
    await page.getByRole("menuitem", { name: "NMC" }).click();
    await biography.fill("Skin cancer.");
    // Everything is selected first, so that Bold takes in the whole sentence. The last step looks
    // for all of it inside one strong element.
    await biography.press("ControlOrMeta+a");
    await dialog.getByRole("button", { name: "Bold" }).click();
    await page.route("**/profile", (route) => route.fulfill({ status: 500 }), { times: 1 });
    await save.click();
    await page.getByRole("dialog", { name: "Alert" }).getByRole("button", { name: "OK" }).click();
    await expect(registration).toHaveValue("7654321");
    await expect(biography).toHaveText("Skin cancer.");
  });

  await test.step("a second try saves it all, and leaves the photo as it was turned", async () => {
    const request = page.waitForRequest("**/profile");
    await save.click();
    // The photo has been saved already. Sending it again with the other fields could undo the
    // turn.
    expect((await request).postData()).not.toContain("avatar");
    await expect(dialog).toBeHidden();
    await page.reload();
    await open();
    await expect(registration).toHaveValue("7654321");
    await expect(dialog.getByTitle("Regulator")).toHaveText(/NMC/);
    await expect(biography.locator("strong")).toHaveText("Skin cancer.");
    const answer = await page.request.get(String(await photo.getAttribute("src")));
    // The picture is read as text, in which a quarter turn stands as "rotate(90 ".
    expect(await answer.text()).toContain("rotate(90 ");
  });
});
