import type { Locator, Page } from "@playwright/test";

/** The steps behind the link in an invitation. */
export class AccountSetUp {
  constructor(private readonly page: Page) {}

  step(title: string): Locator {
    return this.page.getByRole("heading", { name: title });
  }

  async enter(label: string, text: string): Promise<void> {
    await this.page.getByLabel(label).pressSequentially(text);
  }

  async press(button: string): Promise<void> {
    await this.page.getByRole("button", { name: button, exact: true }).click();
  }
}
