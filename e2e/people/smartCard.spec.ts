/*
 * Opens an e-RS session with a smart card and ends it again. One button serves for both, and its
 * aria-pressed state tells which way it stands, so the second step needs the session that the
 * first has opened.
 */
import { expect, test } from "../road";
import { signIn } from "../signIn";

test("a smart card opens a session with the e-Referral Service for one of its roles", async ({ page }) => {
  const session = page.getByRole("button", { name: "e-RS session" });
  const dialog = page.getByRole("dialog", { name: "Smartcard Authentication" });

  await test.step("the card's owner chooses a role", async () => {
    await signIn(page, "smartcard");
    await session.click();
    await expect(dialog).toContainText("Welcome Ines Moreau");
    await dialog.getByRole("combobox", { name: "Role" }).click();
    // Looked up in the whole page and not in the dialog, so the option is found wherever its list
    // is drawn. Several may carry this title, and the first is taken.
    await page.getByTitle("Referring clinician").first().click();
    await expect(page.getByText("You are now authenticated to e-RS.")).toBeVisible();
    await expect(session).toHaveAttribute("aria-pressed", "true");
  });

  await test.step("the same button ends it", async () => {
    await session.click();
    await expect(page.getByText("You are now signed out of e-RS.")).toBeVisible();
    await expect(session).toHaveAttribute("aria-pressed", "false");
  });
});
