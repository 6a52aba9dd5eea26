import type { Locator, Page } from "@playwright/test";
import { RolePage } from "./RolePage";

/** The referrer's application: its work areas, the list that is open and what lies over it. */
export class ReferrerPage extends RolePage {
  /** Where the user is: "Home / Patients". */
  readonly trail: Locator;
  /** On a narrow screen it brings up the work areas. */
  readonly menu: Locator;
  readonly headings: Locator;
  readonly currentArea: Locator;
  readonly #areas: Locator;
  readonly #list: Locator;

  constructor(page: Page) {
    super(page);
    this.trail = page.getByRole("navigation", { name: "Breadcrumb" });
    this.menu = page.getByRole("button", { name: "Menu", exact: true });
    this.#areas = page.getByRole("navigation", { name: "Work areas" });
    this.currentArea = this.#areas.locator("[aria-current]");
    this.#list = page.getByRole("main");
    this.headings = this.#list.getByRole("columnheader");
  }

  /** An entry of the sidebar; it goes by its name and its counter. */
  area(name: string): Locator {
    return this.#areas.getByRole("button", { name });
  }

  /** Of the list that is open: all of them, or those that hold this text. */
  rows(text = ""): Locator {
    return this.#list.getByRole("row").filter({ has: this.#list.page().getByRole("cell"), hasText: text });
  }

  /** After each sign-in the referrer is asked what became of answered cases, if there are any. */
  async closeGreeting(): Promise<void> {
    await this.dialog.getByRole("button", { name: "Close" }).last().click();
  }
}
