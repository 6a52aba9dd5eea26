import type { Locator, Page } from "@playwright/test";

/** Covers a role page that nobody has used for a while, or whose session is another person's. */
export class IdleLock {
  readonly dialog: Locator;
  readonly password: Locator;

  constructor(page: Page) {
    this.dialog = page.getByRole("dialog").filter({ has: page.getByRole("button", { name: "Resume", exact: true }) });
    this.password = this.dialog.getByLabel("Password");
  }
}
