import { expect, type Locator, type Page, type Request } from "@playwright/test";

/** A new case, step by step. */
export class WizardPage {
  readonly steps: Locator;
  readonly nhsNumber: Locator;
  readonly dialog: Locator;
  readonly options: Locator;
  readonly #panel: Locator;
  /** What the server was told of cases, from the first request on. */
  readonly sent: string[] = [];

  constructor(private readonly page: Page) {
    this.#panel = page.getByRole("region", { name: "New case" });
    this.steps = this.#panel.getByRole("list", { name: "Steps" }).locator("[aria-current]");
    this.nhsNumber = this.#panel.getByRole("textbox", { name: "NHS number" });
    this.dialog = page.getByRole("dialog");
    this.options = this.#panel.getByRole("heading", { name: "Choose contact option" });
    page.on("request", (request: Request) => {
      const isOfCase = /\/consultation\/(?!current)/.test(request.url());
      if (isOfCase) this.sent.push(decodeURIComponent(`${request.url()} ${request.postData() ?? ""}`));
    });
  }

  button(name: string | RegExp): Locator {
    return this.#panel.getByRole("button", { name });
  }

  heading(name: string): Locator {
    return this.#panel.getByRole("heading", { name });
  }

  /** Where to turn instead. */
  advice(text: string): Locator {
    return this.#panel.getByText(text);
  }

  /** By the browser's own button, to which a busy page pays no heed. */
  async stepBack(): Promise<void> {
    await expect(this.page.getByRole("status", { name: "Please wait" })).toBeHidden();
    await this.page.goBack();
  }

  async confirmPatient(): Promise<void> {
    await this.dialog.getByRole("button", { name: "Confirm" }).click();
  }

  /** Somebody whom the register knows. */
  async findPatient(nhsNumber: string): Promise<void> {
    await this.nhsNumber.fill(nhsNumber);
    await this.confirmPatient();
  }

  /** From the start to the step of this way of contact, for a patient whom the register knows. */
  async choose(service: string, contact: string): Promise<WizardPage> {
    await this.findPatient("9434765919");
    await this.chooseContact(service, contact);
    return this;
  }

  /** For the patient who is known already. */
  async chooseContact(service: string, contact: string): Promise<void> {
    await this.chooseService("Northmoor General Hospital", service);
    await this.chooseOption(contact);
  }

  /** Of what the service, its pathway or triage hub offers. */
  async chooseOption(contact: string): Promise<void> {
    await expect(this.options).toBeVisible();
    await this.button(contact).click();
    await this.button("Select and continue").click();
  }

  /** From the browser, until the service's telephones ring. */
  async callDirect(): Promise<void> {
    await this.button("Call Direct").click();
    const dialer = this.page.getByRole("dialog", { name: "VoIP Dialer" });
    await expect(dialer).toContainText(/Enter \d{3} \d{3} when prompted/);
    const [pin = ""] = /\d{3} \d{3}/.exec(await dialer.innerText()) ?? [];
    await this.page.keyboard.type(pin.replace(" ", ""));
    await expect(this.page.getByText("We are trying to connect you with an available specialist.")).toBeVisible();
  }

  /** In writing; tells the number that the case has got. */
  async send(): Promise<string> {
    await this.button("Send").click();
    const notice = this.page.getByText(/^The dEvedude case \(ID: \d+\) has been sent\./);
    return /\d+/.exec(await notice.innerText())?.[0] ?? "";
  }

  async chooseService(provider: string, service: string | RegExp): Promise<void> {
    await this.button(provider).click();
    await this.button(service).click();
  }
}
