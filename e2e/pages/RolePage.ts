import type { Locator, Page } from "@playwright/test";

/** What surrounds the screens of every role. */
export class RolePage {
  readonly header: Locator;
  readonly dialog: Locator;
  /** The dot that says that the server can't reach the page. */
  readonly connectionLost: Locator;
  readonly userMenu: Locator;
  readonly signOutQuestion: Locator;

  constructor(readonly page: Page) {
    this.header = page.getByRole("banner");
    this.dialog = page.getByRole("dialog");
    this.connectionLost = page.getByRole("status", { name: "Attempting to re-connect to Vornalix..." });
    this.userMenu = page.getByRole("button", { name: "User menu" });
    this.signOutQuestion = page.getByRole("dialog").filter({ hasText: "Are you sure you want to sign out?" });
  }

  /** Leads to a view of the management, such as "Service Administration". */
  section(title: string): Locator {
    return this.header.getByRole("link", { name: title, exact: true });
  }

  async askToSignOut(): Promise<void> {
    await this.userMenu.click();
    await this.page.getByRole("menuitem", { name: "Sign out" }).click();
  }

  async signOut(): Promise<void> {
    await this.askToSignOut();
    await this.signOutQuestion.getByRole("button", { name: "Yes" }).click();
  }
}
