/*
 * Checks two ways to pick an organisation after signing in: radio tiles for one user, a search box
 * for another. Both end with the confirm button, and the URL that follows shows which application
 * has opened.
 */
import { expect, test } from "@playwright/test";
import { OrganisationChooser } from "./pages/OrganisationChooser";
import { RolePage } from "./pages/RolePage";
import { signIn } from "./signIn";

test("a few organisations are tiles", async ({ page }) => {
  const chooser = new OrganisationChooser(page);
  await signIn(page, "partner");
  await expect(chooser.confirm).toBeDisabled();

  await chooser.tile("Castle Hill Medical Centre").check();
  await chooser.confirm.click();
  await expect(page).toHaveURL(/\/doctor\?id=/);
  await expect(new RolePage(page).header).toContainText("Castle Hill Medical Centre");
});

test("many organisations are found by a search", async ({ page }) => {
  const chooser = new OrganisationChooser(page);

  await test.step("by the name of the hospital", async () => {
    await signIn(page, "admin");
    await chooser.search.fill("northmoor general");
    // An array also checks the number and order of the options: exactly two, Dermatology first.
    await expect(chooser.found).toHaveText([/Dermatology/, /Cardiology/]);
    await chooser.found.filter({ hasText: "Cardiology" }).click();
    await chooser.confirm.click();
    await expect(page).toHaveURL(/\/services\?id=/);
  });

  await test.step("the administration of the system is one of them", async () => {
    // Without its cookies the browser no longer holds the first step's session, so the same user
    // can sign in and choose again.
    await page.context().clearCookies();
    await signIn(page, "admin");
    await chooser.search.fill("vornalix");
    // Enter takes the highlighted option, so no click on the list is needed.
    await page.keyboard.press("Enter");
    await chooser.confirm.click();
    await expect(page).toHaveURL("/vornalixAdmin");
  });
});
