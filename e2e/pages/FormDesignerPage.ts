import { expect, type Locator, type Page } from "@playwright/test";
import { ServicePage } from "./ServicePage";

type Place = { column: number; row: number };

/** Where a manager designs the forms of the service. */
export class FormDesignerPage extends ServicePage {
  /** The open form's. */
  readonly name: Locator;
  readonly selectedForm: Locator;
  readonly fields: Locator;
  readonly saveButton: Locator;

  constructor(page: Page) {
    super(page);
    this.name = page.getByRole("textbox", { name: "Name", exact: true });
    this.selectedForm = page.getByRole("combobox", { name: "Selected Form" });
    this.fields = page.getByRole("button", { name: /^Select the field/ });
    // That of the form; the selected field has one too.
    this.saveButton = page.getByRole("button", { name: "Save", exact: true }).first();
  }

  async open(): Promise<void> {
    await this.section("Referral Form Configuration").click();
  }

  async create(name: string): Promise<void> {
    await this.press("New form");
    await this.dialog.getByRole("textbox").fill(name);
    await this.page.keyboard.press("Enter");
  }

  /** Adds a column or row to the layout that is shown. */
  async addTrack(tracks: "Columns" | "Rows"): Promise<void> {
    await this.press("Add More", this.page.getByRole("group", { name: tracks }));
  }

  /** It is selected then: what is set next is set for it. */
  async addField(type: string, prompt: string): Promise<void> {
    await this.press("Add Field");
    await this.page.getByRole("combobox", { name: "Type" }).selectOption(type);
    await this.setting("Prompt").fill(prompt);
  }

  /** Puts the selected field there in the layout that is shown. */
  async place({ column, row }: Place): Promise<void> {
    await this.page.getByRole("spinbutton", { name: "Column", exact: true }).fill(`${column}`);
    await this.page.getByRole("spinbutton", { name: "Row", exact: true }).fill(`${row}`);
  }

  /** A text of the selected field. */
  setting(name: string): Locator {
    return this.page.getByRole("textbox", { name, exact: true });
  }

  async select(prompt: string): Promise<void> {
    await this.page.getByRole("button", { name: `Select the field ${prompt}` }).click();
  }

  /** One pathway asks with the open form from now on. */
  async useFor(pathway: string): Promise<void> {
    await this.press("Use this form as");
    await this.page.getByRole("menuitem", { name: "Referral form" }).click();
    await this.dialog.getByRole("checkbox", { name: pathway }).check();
    await expect(this.page.getByText("Pathway updated")).toBeVisible();
    await this.dialog.getByRole("button", { name: "Close" }).last().click();
    // The service is fetched again.
    await expect(this.page.getByRole("listitem").filter({ hasText: pathway })).toBeVisible();
  }

  async save(): Promise<void> {
    await this.saveButton.click();
    await this.dialog
      .getByRole("textbox", { name: "Zendesk ticket URL :" })
      .fill("https://help.vornalix.test/tickets/7");
    await this.press("Save", this.dialog);
  }
}
