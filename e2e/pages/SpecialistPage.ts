import type { Locator, Page } from "@playwright/test";
import { RolePage } from "./RolePage";

/** The specialist's application: what waits on the dashboard, and the case that is open. */
export class SpecialistPage extends RolePage {
  readonly dialog: Locator;
  readonly openCase: Locator;
  readonly sharedInbox: Locator;

  constructor(page: Page) {
    super(page);
    this.dialog = page.getByRole("dialog");
    this.openCase = page.getByTestId("specialistCallPanel");
    this.sharedInbox = page.getByRole("heading", { name: /^Shared inbox/ });
  }

  /** Claims a case that waits in the shared inbox. */
  start(id: number | string): Locator {
    return this.page.getByRole("button", { name: `Start case ${id}`, exact: true });
  }

  /** Opens one of the worklist. */
  complete(id: number | string): Locator {
    return this.page.getByRole("link", { name: `Complete case ${id}`, exact: true });
  }
}
