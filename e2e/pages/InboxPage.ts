/*
 * Finds cases in the open tab of the inbox and hands them to a specialist. Rows and search are
 * looked up inside the tab panel, so the tab opened last decides what the other methods act on.
 */
import type { Locator, Page } from "@playwright/test";
import { ServicePage } from "./ServicePage";

/** Where a service's managers find its cases, and give them to others. */
export class InboxPage extends ServicePage {
  /** The list that is open. */
  readonly #list: Locator;

  constructor(page: Page) {
    super(page);
    this.#list = page.getByRole("tabpanel");
  }

  async openList(name: string): Promise<void> {
    await this.page.getByRole("tab", { name }).click();
  }

  row(id: string): Locator {
    // The exact name keeps case 12 from also matching the row of case 112.
    return this.#list.getByRole("row").filter({ has: this.page.getByRole("button", { name: id, exact: true }) });
  }

  async find(id: string): Promise<void> {
    await this.#list.getByRole("searchbox").fill(id);
    await this.press("Search", this.#list);
  }

  /** "Assign" or "Reassign" */
  async move(id: string, button: string, specialist: string): Promise<void> {
    await this.press(button, this.row(id));
    await this.dialog.getByRole("combobox").fill(specialist);
    // Picks the option that the typed name has left highlighted.
    await this.page.keyboard.press("Enter");
    await this.press("Confirm", this.dialog);
    await this.press("Yes", this.dialog);
  }
}
