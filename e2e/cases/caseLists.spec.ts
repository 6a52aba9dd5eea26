/*
 * Drives the referrer's case lists in the browser. The first test narrows the inbox by type and by
 * training cases and then pages on; the second rates two cases in a dialog while the first of them
 * drops out under the mouse. For that it holds back the request that refreshes the list, so the
 * rows move at a moment the test chooses. The ratings are read from the requests the page sends,
 * not from the screen.
 */
import { ReferrerPage } from "../pages/ReferrerPage";
import { pressNextSlip } from "../pressNextSlip";
import { expect, test } from "../road";
import { signIn } from "../signIn";

test("the inbox is narrowed down and paged through", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  const newCase = referrerPage.rows("Priya RAMAN");
  const oldVideoCase = referrerPage.rows("Marcus LINDLEY");
  const trainingCase = referrerPage.rows("Test PATIENT");
  const chooseType = (type: string) => page.getByRole("combobox", { name: "Case type" }).selectOption(type);
  await signIn(page, "referrer");
  await referrerPage.closeGreeting();
  await referrerPage.area("Inbox").click();

  await test.step("by the type of case", async () => {
    await expect(newCase).toBeVisible();
    await chooseType("Video");
    await expect(oldVideoCase).toBeVisible();
    await expect(newCase).toBeHidden();
    await chooseType("All types");
    await expect(newCase).toBeVisible();
  });

  await test.step("without training cases, on every page", async () => {
    await expect(trainingCase).toBeVisible();
    await page.getByRole("button", { name: "All cases (including training)" }).click();
    await page.getByRole("menuitem", { name: "Exclude training cases" }).click();
    await expect(trainingCase).toBeHidden();

    // The training case could have moved to the second page instead of leaving the list. The video
    // case is awaited first, since a page that is still loading would also pass the check for a
    // hidden row.
    await page.getByRole("button", { name: "Next" }).click();
    await expect(oldVideoCase).toBeVisible();
    await expect(trainingCase).toBeHidden();
  });
});

test("a rating that was meant for one case goes to no other that slips into its place", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  const rated: string[] = [];
  page.on("request", (sent) => sent.url().endsWith("/rate") && rated.push(sent.postData() ?? ""));
  await signIn(page, "referrer");
  const rows = referrerPage.dialog.getByRole("row").filter({ has: page.getByRole("cell") });
  await expect(rows).toHaveCount(5);
  // The first four characters of a row's text are taken as its case ID, and the expected requests
  // at the end are built from them.
  const [first = "", aimed = ""] = await rows.evaluateAll((all) =>
    all.map((row) => row.textContent?.slice(0, 4) ?? ""),
  );
  const stars = (id: string) => rows.filter({ hasText: id }).getByRole("radio", { name: "4 stars" });

  // The rated case leaves the list while the mouse is on the next one already.
  let letGo = (): void => {};
  const isAimed = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  // The promise's function has run by now, so letGo is the real resolver. Once it is called, held
  // and later requests go through at once.
  await page.route("**/consultation?*missingOutcomes=true*", (route) => isAimed.then(() => route.continue()));
  // Measured before anything moves: this is the spot where the second row stands now and which it
  // leaves when the first row goes.
  const { x, y } = (await stars(aimed).boundingBox()) ?? { x: 0, y: 0 };
  await stars(first).click();
  await expect(page.getByRole("status", { name: "Please wait" })).toBeVisible();
  await page.mouse.move(x + 5, y + 5);
  await pressNextSlip(page);
  letGo();
  await expect(rows.filter({ hasText: first })).toHaveCount(0);
  await stars(aimed).click();
  // Compares the whole list in its order. With the IDs 1201 and 1202, a press that landed on the
  // wrong row would show up as a third entry or as another ID in the second.
  await expect.poll(() => rated).toEqual([`id=${first}&rating=4`, `id=${aimed}&rating=4`]);
});
