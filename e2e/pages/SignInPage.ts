/*
 * Fills in the sign-in form and presses its buttons. A short name is enough to sign in, since the
 * address is completed and the password has a default.
 */
import type { Locator, Page } from "@playwright/test";

export const PASSWORD = "vornalix-demo";

/**
 * "locum" gets the demo domain added, while anything with an @ passes unchanged.
 */
export const addressOf = (who: string) => (who.includes("@") ? who : `${who}@vornalix.test`);

export class SignInPage {
  readonly emailAddress: Locator;
  readonly accessCode: Locator;
  /** What the page says about the last step. */
  readonly notice: Locator;

  constructor(private readonly page: Page) {
    this.emailAddress = page.getByLabel("E-mail Address");
    this.accessCode = page.getByLabel("Access Code");
    this.notice = page.getByRole("alert");
  }

  async open(): Promise<void> {
    await this.page.goto("/");
  }

  /**
   * Returns after the press without waiting for the outcome, so callers check what comes next.
   */
  async enter(who: string, password = PASSWORD): Promise<void> {
    await this.emailAddress.fill(addressOf(who));
    await this.page.getByLabel("Password").fill(password);
    await this.press("Sign In");
  }

  async press(button: string): Promise<void> {
    await this.page.getByRole("button", { name: button, exact: true }).click();
  }
}
