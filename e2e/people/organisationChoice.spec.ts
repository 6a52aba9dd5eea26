/*
 * Signs in people who belong to several organisations and follows their choice to the page it
 * opens. Each test begins with reachChoice, which stops where the choice has to be made, and ends
 * by confirming. With few organisations the chooser shows tiles; with many it is searched.
 */
import type { Page } from "@playwright/test";
import { OrganisationChooser } from "../pages/OrganisationChooser";
import { RolePage } from "../pages/RolePage";
import { SignInPage } from "../pages/SignInPage";
import { expect, test } from "../road";

/**
 * The person must have more than one organisation, or there may be no choice to stop at. Nothing
 * is chosen here yet.
 */
async function reachChoice(page: Page, who: string): Promise<OrganisationChooser> {
  const signInPage = new SignInPage(page);
  await signInPage.open();
  await signInPage.enter(who);
  return new OrganisationChooser(page);
}

test("a few organisations are tiles", async ({ page }) => {
  const chooser = await reachChoice(page, "partner");
  await expect(chooser.confirm).toBeDisabled();

  await chooser.tile("Castle Hill Medical Centre").check();
  await chooser.confirm.click();
  await expect(page).toHaveURL(/\/doctor\?id=/);
  await expect(new RolePage(page).header).toContainText("Castle Hill Medical Centre");
});

test("many organisations are found by the name of the hospital", async ({ page }) => {
  const chooser = await reachChoice(page, "admin");
  await chooser.search.fill("northmoor general");
  // The search matches the hospital's name in any case of letters. Both services must be listed,
  // Dermatology before Cardiology.
  await expect(chooser.found).toContainText(["Dermatology", "Cardiology"]);
  await expect(page.getByRole("option", { name: "Dermatology, Northmoor General Hospital" })).toBeAttached();
  await chooser.found.filter({ hasText: "Cardiology" }).click();
  // A live region speaks to screen readers and need not be visible, so it is enough that it is in
  // the page.
  await expect(page.locator("[aria-live]", { hasText: "Cardiology, Northmoor General Hospital" })).toBeAttached();
  await chooser.confirm.click();
  await expect(page).toHaveURL(/\/services\?id=/);
});

test("the administration of the system is found among the organisations", async ({ page }) => {
  const chooser = await reachChoice(page, "admin");
  await chooser.search.fill("vornalix");
  await page.keyboard.press("Enter");
  await chooser.confirm.click();
  // A plain address is completed with the base URL and must match as a whole, unlike the patterns
  // above.
  await expect(page).toHaveURL("/vornalixAdmin");
});
