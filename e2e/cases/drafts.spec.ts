import type { Page } from "@playwright/test";
import { ReferrerPage } from "../pages/ReferrerPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

test("a draft is deleted once that is confirmed", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  await signIn(page, "locum");
  await expect(referrerPage.area("Drafts")).toHaveAccessibleName("Drafts 1");
  await referrerPage.area("Drafts").click();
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
    await expect(referrerPage.area("Drafts")).toHaveAccessibleName("Drafts");
  });
});

test("a draft that is open in two tabs is written in the one that had it last", async ({ page, context }) => {
  const question = (tab: Page) => tab.getByRole("textbox", { name: "Your question" });
  const open = async (tab: Page): Promise<void> => {
    await new ReferrerPage(tab).area("Drafts").click();
    await new ReferrerPage(tab).rows("Sam ROWNTREE").click();
  };
  await signIn(page, "locum");
  await open(page);
  await question(page).fill("Cracked heels");
  const other = await context.newPage();
  await other.goto("/");

  await test.step("the second tab finds what was typed a moment ago, and the first can only be read", async () => {
    await open(other);
    await expect(question(other)).toHaveValue("Cracked heels");
    await question(other).fill("Cracked heels that bleed");
    await expect(page.getByText("You went on with this case in another tab.")).toBeVisible();
    await question(page).focus();
    await expect(question(page)).not.toBeFocused();
  });

  await test.step("the first goes on with all that the second has written", async () => {
    await page.getByRole("button", { name: "Go on here" }).click();
    await expect(question(page)).toHaveValue("Cracked heels that bleed");
    await expect(other.getByRole("button", { name: "Go on here" })).toBeVisible();
  });
});
