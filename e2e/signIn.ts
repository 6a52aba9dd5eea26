import { expect, type Page } from "@playwright/test";
import { SignInPage } from "./pages/SignInPage";

/** Signs in as a person does, and waits for the page that it leads to. */
export async function signIn(page: Page, who: string): Promise<void> {
  const signInPage = new SignInPage(page);
  await signInPage.open();
  await signInPage.enter(who);
  await expect(signInPage.emailAddress).toBeHidden();
}
