import { expect, type Locator, type Page } from "@playwright/test";
import { ServicePage } from "./ServicePage";

/** Where a manager sets up the service, its pathways and triage hubs. */
export class ConfigurationPage extends ServicePage {
  readonly tree: Locator;
  readonly pathways: Locator;
  /** The name of the node that is edited. */
  readonly heading: Locator;
  /** The settings of the node that is edited. */
  readonly settings: Locator;
  readonly savedNotice: Locator;

  constructor(page: Page) {
    super(page);
    this.tree = page.getByRole("tree");
    this.pathways = this.tree.getByRole("treeitem").filter({ hasNotText: "Dermatology" });
    this.heading = page.locator("form").getByRole("heading", { level: 2 });
    this.settings = page.getByRole("tabpanel").last();
    // That of the save before may still be there.
    this.savedNotice = page.getByText("Changes saved").last();
  }

  node(name: string): Locator {
    return this.tree.getByText(name, { exact: true });
  }

  async open(tab: string): Promise<void> {
    await this.page.getByRole("tab", { name: tab }).click();
  }

  /** The list may still move to where it fits, away from under a pressed pointer: the click goes to the option itself. */
  async chooseFrom(list: string, option: string): Promise<void> {
    await this.page.getByRole("combobox", { name: list }).click();
    await this.page.getByTitle(option, { exact: true }).dispatchEvent("click");
  }

  async save(): Promise<void> {
    const saved = this.page.waitForResponse(/\/settings$/);
    await this.press("Save");
    await saved;
    await expect(this.savedNotice).toBeVisible();
  }
}
