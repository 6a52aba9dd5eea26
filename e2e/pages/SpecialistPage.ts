import { expect, type Locator, type Page } from "@playwright/test";
import { RolePage } from "./RolePage";

/** Where a case goes on to, as far as the dialog that is open asks for it. */
type Target = { service: string; pathway?: string; triageHub?: string; recipient?: string; specialist?: string };

/** The specialist's application: what waits on the dashboard, and the case that is open. */
export class SpecialistPage extends RolePage {
  readonly openCase: Locator;
  /** The number of the open case. */
  readonly badge: Locator;
  readonly sharedInbox: Locator;

  constructor(page: Page) {
    super(page);
    this.openCase = page.getByTestId("specialistCallPanel");
    this.badge = this.openCase.getByText(/^Case \d+$/);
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

  /** What comes of the open case. "Redirect case", and outcomes that pass it on, ask where to. */
  async chooseOutcome(name: string): Promise<void> {
    await this.openCase.getByRole("combobox", { name: "Outcome" }).selectOption(name);
  }

  /** With the outcome "Advice given". */
  async sendAdvice(advice: string): Promise<void> {
    await this.chooseOutcome("Advice given");
    await this.openCase.getByRole("textbox", { name: "Advice" }).fill(advice);
    const send = this.openCase.getByRole("button", { name: "Send response", exact: true });
    await send.click();
    await expect(send).toBeHidden();
    // The notice of a report that was sent just before may still be there.
    await expect(this.page.getByText("Report sent!").last()).toBeVisible();
  }

  /** After "Redirect case". */
  async redirect(target: Target): Promise<void> {
    await this.#chooseTarget("Select a service to redirect this case", target);
    await this.dialog.getByRole("button", { name: "Redirect", exact: true }).click();
  }

  /** From the list of completed cases, to a report of the specialist's current service or, given a target, another. */
  async addAddendum(id: number | string, target?: Target): Promise<void> {
    const row = this.page.getByRole("row").filter({ has: this.page.getByRole("cell", { name: `${id}`, exact: true }) });
    await row.getByRole("button", { name: "Edit" }).click();
    if (target) {
      await this.#chooseTarget("Select a service to create addendum", target);
      await this.dialog.getByRole("button", { name: "Create", exact: true }).click();
    }
    await this.dialog.last().getByRole("button", { name: "Yes", exact: true }).click();
  }

  async #chooseTarget(question: string, target: Target): Promise<void> {
    const choices = [
      [question, target.service],
      ["Pathway", target.pathway],
      ["Triage hub", target.triageHub],
      ["Send to", target.recipient],
      ["Select a specialist", target.specialist],
    ] as const;
    for (const [name, choice] of choices) {
      if (choice) await this.dialog.getByRole("combobox", { name, exact: true }).selectOption(choice);
    }
  }
}
