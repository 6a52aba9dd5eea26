import { expect, type Page } from "@playwright/test";

export const PASSWORD = "vornalix-demo";

/** Signs in as a person does, and waits for the page that it leads to. */
export async function signIn(page: Page, who: string): Promise<void> {
  await page.goto("/");
  await page.getByLabel("E-mail Address").fill(`${who}@vornalix.test`);
  await page.getByLabel("Password").fill(PASSWORD);
  await page.getByRole("button", { name: "Sign In", exact: true }).click();
  await expect(page.getByLabel("E-mail Address")).toBeHidden();
}
