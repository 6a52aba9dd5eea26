import { type APIRequestContext, type Browser, expect, type Page } from "@playwright/test";
import { awaitOtherCall } from "./otherCall";
import { addressOf, PASSWORD } from "./pages/SignInPage";

/** Opens somebody's own page. The way through the sign-in page is a road of its own. */
export async function signIn(page: Page, who: string): Promise<void> {
  await openSession(page.request, who);
  await page.goto("/");
  await awaitOtherCall(page);
}

/** A referrer's page that starts takes the focus to its first field, and closes the menu: this waits for what it fetches then. */
export async function signInAndSettle(page: Page, who: string): Promise<void> {
  const settled = page.waitForResponse("**/consultation/recentlyPatients?*");
  await signIn(page, who);
  await settled;
}

export async function openSession(request: APIRequestContext, who: string): Promise<void> {
  const form = { username: addressOf(who), password: PASSWORD };
  await expect(await request.post("/login/authenticate", { form })).toBeOK();
}

/** Somebody's own page in a browser of their own. */
export async function openBrowser(browser: Browser, baseURL: string | undefined, who: string): Promise<Page> {
  const page = await (await browser.newContext({ baseURL })).newPage();
  await signIn(page, who);
  return page;
}
