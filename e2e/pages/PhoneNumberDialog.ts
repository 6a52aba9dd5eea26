import type { Locator, Page } from "@playwright/test";

/** Asks for the mobile number of a user who has none. */
export class PhoneNumberDialog {
  readonly dialog: Locator;
  readonly number: Locator;
  readonly code: Locator;

  constructor(page: Page) {
    this.dialog = page.getByRole("dialog", { name: "Verify Your Mobile Phone Number" });
    this.number = this.dialog.getByLabel("Mobile phone number");
    this.code = this.dialog.getByLabel("Verification Code");
  }

  async press(button: string): Promise<void> {
    await this.dialog.getByRole("button", { name: button }).click();
  }
}
