/*
 * Walks an invited person through setting up an account, from the link in their newest e-mail to
 * accepting the terms. The link and the PIN both come from the demo outbox, which is read through
 * the same page.
 */
import type { Locator, Page } from "@playwright/test";
import { newestCode, newestMessage } from "../outbox";

/** The steps behind the link in an invitation. */
export class AccountSetUp {
  constructor(private readonly page: Page) {}

  step(title: string): Locator {
    return this.page.getByRole("heading", { name: title });
  }

  async enter(label: string, text: string): Promise<void> {
    // Types key by key and doesn't clear the field first, so text that is already there stays.
    await this.page.getByLabel(label).pressSequentially(text);
  }

  async press(button: string): Promise<void> {
    await this.page.getByRole("button", { name: button, exact: true }).click();
  }

  /** From the mail to the first page of whoever has a new account. */
  async complete(email: string, phone: string): Promise<void> {
    const { link = "" } = await newestMessage(this.page, email);
    await this.page.goto(link);
    await this.enter("Mobile number", phone);
    await this.press("Send PIN");
    // This notice has to come before the PIN is read: the outbox lookup waits just until some
    // message to the number exists, so an earlier read could return an older one.
    await this.page.getByText("We have sent a PIN by text to your mobile phone.").waitFor();
    await this.enter("PIN", await newestCode(this.page, phone));
    await this.press("Next");
    await this.enter("New password", "Quiet rivers 27");
    await this.enter("Repeat the password", "Quiet rivers 27");
    await this.press("Next");
    await this.enter("First answer", "1999");
    await this.enter("Second answer", "Rex");
    await this.press("Next");
    await this.press("I accept the terms and conditions");
  }
}
