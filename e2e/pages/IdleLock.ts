import type { Locator, Page } from "@playwright/test";

/** Covers a role page that nobody has used for a while. */
export class IdleLock {
  readonly dialog: Locator;
  readonly password: Locator;

  constructor(page: Page) {
    this.dialog = page.getByRole("dialog").filter({ hasText: "Please enter your password to resume the session." });
    this.password = this.dialog.getByLabel("Password");
  }
}
