/*
 * Deletes the only draft of an account through the list, first answering the question with No and
 * then with Yes, and checks both the row and the counter.
 */
import { ReferrerPage } from "./pages/ReferrerPage";
import { expect, test } from "./road";
import { signIn } from "./signIn";

test("a draft is deleted once that is confirmed", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  await signIn(page, "locum");
  await expect(referrerPage.area("Drafts")).toHaveAccessibleName("Drafts 1");
  await referrerPage.area("Drafts").click();
  // The locator is looked up anew at each use, so it serves before and after the refusal.
  const draft = referrerPage.rows("Sam ROWNTREE");

  await test.step("it stays when the referrer thinks again", async () => {
    await draft.getByRole("button", { name: "Delete" }).click();
    await expect(referrerPage.dialog).toContainText("Are you sure you want to delete this case?");
    await referrerPage.dialog.getByRole("button", { name: "No" }).click();
    await expect(referrerPage.dialog).toBeHidden();
    await expect(draft).toBeVisible();
  });

  await test.step("it goes from the list and from the counter", async () => {
    await draft.getByRole("button", { name: "Delete" }).click();
    await referrerPage.dialog.getByRole("button", { name: "Yes" }).click();
    await expect(page.getByText("You have no cases in draft.")).toBeVisible();
    // "Drafts 1" becomes plain "Drafts": at none the number goes, rather than turning to 0.
    await expect(referrerPage.area("Drafts")).toHaveAccessibleName("Drafts");
  });
});
