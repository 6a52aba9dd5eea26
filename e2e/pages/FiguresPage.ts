import type { Locator, Page } from "@playwright/test";
import { RolePage } from "./RolePage";

/** By their names: what stands beside each of them. */
export type Counts = Record<string, number[]>;

/** What the managers of a service or practice see of its cases: their figures, and the cases behind these. */
export class FiguresPage extends RolePage {
  /** Of the tab that is open. */
  readonly #panel: Locator;

  constructor(page: Page) {
    super(page);
    this.#panel = page.getByRole("tabpanel");
  }

  async openTab(name: "Analytics" | "Case status" | "Data" | "Flow" | "Referrals"): Promise<void> {
    await this.page.getByRole("tab", { name, exact: true }).click();
  }

  /** In the table with this text, without its averages. */
  async counts(text: string): Promise<Counts> {
    const rows = this.#panel.getByRole("table").filter({ hasText: text }).locator(":not(thead) > tr");
    await rows.first().waitFor();
    const texts = await rows.evaluateAll((rows) =>
      rows.map((row) => Array.from((row as HTMLTableRowElement).cells, ({ textContent }) => textContent)),
    );
    const counts = texts.filter(([name]) => !name?.startsWith("Av"));
    return Object.fromEntries(counts.map(([name, ...values]) => [name, values.map(Number.parseFloat)]));
  }

  /** "Completed, Helena Voss": it leads to the cases. */
  count(name: string): Locator {
    return this.#panel.getByRole("button", { name: new RegExp(`^\\d+ ${name}$`) });
  }

  /** Of the list that is open. */
  row(id: string): Locator {
    return this.#panel.getByRole("row").filter({ has: this.page.getByRole("cell", { name: id, exact: true }) });
  }

  /** Its number. */
  async firstCase(): Promise<string> {
    return this.#panel
      .getByRole("cell", { name: /^\d{4}$/ })
      .first()
      .innerText();
  }

  async assign(id: string, specialist: string): Promise<void> {
    await this.row(id).getByRole("button", { name: "Assign" }).click();
    await this.dialog.getByRole("combobox").click();
    await this.page.getByTitle(specialist, { exact: true }).click();
    await this.dialog.getByRole("button", { name: "Yes" }).click();
  }

  /** "dEvedude" and "Cases assigned (7)" */
  async listCases(type: string, state: RegExp): Promise<void> {
    await this.#panel.getByRole("button", { name: type, exact: true }).click();
    await this.#panel.getByRole("radio", { name: state }).check();
  }

  /** All cases of the table, as a file that comes by e-mail. An option stays ticked until it is pressed again. */
  async orderDataset(option: string): Promise<void> {
    await this.page.getByRole("button", { name: "Download full dataset to Excel" }).click();
    await this.page.getByRole("checkbox", { name: option }).click();
    await this.page.getByRole("button", { name: "Send", exact: true }).click();
  }
}
