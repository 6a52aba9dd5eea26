import type { Locator } from "@playwright/test";
import { RolePage } from "./RolePage";

/** The practice manager's application. */
export class PracticePage extends RolePage {
  /** A part of the administration, such as "Available services". */
  tab(name: string): Locator {
    return this.page.getByRole("tab", { name, exact: true }).first();
  }

  /** In whichever list of people is open. */
  person(name: string): Locator {
    return this.page.getByRole("row", { name });
  }
}
