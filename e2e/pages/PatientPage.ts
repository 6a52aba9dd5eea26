import type { Browser, Locator, Page } from "@playwright/test";
import { newestMessage } from "../outbox";

const PHONE = { width: 390, height: 844 };

/** What a patient's link opens on their phone. */
export class PatientPage {
  readonly heading: Locator;
  readonly notice: Locator;

  constructor(readonly page: Page) {
    this.heading = page.getByRole("heading", { level: 1 });
    this.notice = page.getByRole("alert");
  }

  /** The link in the newest message to this number, in a browser that nobody has signed in with. */
  static async open(browser: Browser, clinician: Page, phoneNumber: string): Promise<PatientPage> {
    const { link } = await newestMessage(clinician, phoneNumber);
    const context = await browser.newContext({ viewport: PHONE, hasTouch: true, isMobile: true });
    const page = await context.newPage();
    await page.goto(String(link));
    return new PatientPage(page);
  }

  async press(name: string): Promise<void> {
    await this.page.getByRole("button", { name, exact: true }).click();
  }

  /** "DD/MM/YYYY" */
  async enterDateOfBirth(date: string): Promise<void> {
    const [day = "", month = "", year = ""] = date.split("/");
    await this.page.getByLabel("Day").fill(day);
    await this.page.getByLabel("Month").fill(month);
    await this.page.getByLabel("Year").fill(year);
    await this.press("Continue");
  }
}
