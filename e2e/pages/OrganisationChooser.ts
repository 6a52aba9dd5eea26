import type { Locator, Page } from "@playwright/test";

/** Comes after the sign-in for whoever works for more than one organisation. */
export class OrganisationChooser {
  readonly search: Locator;
  readonly found: Locator;
  readonly confirm: Locator;

  constructor(private readonly page: Page) {
    this.search = page.getByRole("combobox", { name: "Organisation" });
    this.found = page.locator(".ant-select-item-option");
    this.confirm = page.getByRole("button", { name: "Confirm" });
  }

  tile(organisation: string): Locator {
    return this.page.getByRole("radio", { name: organisation });
  }
}
