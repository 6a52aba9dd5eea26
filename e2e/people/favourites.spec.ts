/*
 * A specialist is made a favourite in the card that opens from the inbox, is found under "My
 * Specialists", and is taken off there. The star is one locator for both places, so the test must
 * know which of them is open when it uses it.
 */
import { ReferrerPage } from "../pages/ReferrerPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

test("a specialist becomes a favourite in their card, and leaves the list again", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  const star = page.getByRole("button", { name: "Favourite: Ines Moreau" });

  await signIn(page, "referrer");
  await referrerPage.closeGreeting();
  await referrerPage.area("Inbox").click();
  await referrerPage.rows("Ines Moreau").first().getByTitle("Ines Moreau").click();
  // The star is a toggle, so the test depends on starting with it off; otherwise the click would
  // remove the favourite.
  await expect(star).toHaveAttribute("aria-pressed", "false");
  await star.click();
  await expect(star).toHaveAttribute("aria-pressed", "true");

  await referrerPage.dialog.getByRole("button", { name: "My Specialists" }).click();
  await expect(referrerPage.trail).toContainText("My Specialists");
  await expect(page.getByRole("listitem").filter({ hasText: "Ines Moreau" })).toContainText("Northmoor");
  await star.click();
  await expect(star).toHaveAttribute("aria-pressed", "false");

  await referrerPage.area("Inbox").click();
  // The way back leads through another specialist's card, so the star can't be found in her own.
  await referrerPage.rows("Samuel Osei").first().getByTitle("Samuel Osei").click();
  await referrerPage.dialog.getByRole("button", { name: "My Specialists" }).click();
  // The list is awaited first, because toBeHidden passes at once while nothing is shown yet.
  await expect(referrerPage.trail).toContainText("My Specialists");
  await expect(star).toBeHidden();
});
