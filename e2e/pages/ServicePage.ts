import type { Locator, Page } from "@playwright/test";
import { RolePage } from "./RolePage";

/** The service manager's application. */
export class ServicePage extends RolePage {
  /** Within this part of the page, or the dialog that lies over it. */
  async press(name: string, place: Locator | Page = this.page): Promise<void> {
    await place.getByRole("button", { name, exact: true }).click();
  }

  /** One of the service's people, with what can be done about them once the row is chosen. */
  person(name: string): Locator {
    return this.page.getByRole("row").filter({ has: this.page.getByText(name, { exact: true }) });
  }

  async choose(name: string): Promise<void> {
    await this.person(name).getByText(name, { exact: true }).click();
  }

  /** In the dialog for a new account. */
  async enter(label: string, text: string): Promise<void> {
    await this.dialog.getByRole("textbox", { name: label }).fill(text);
  }
}
