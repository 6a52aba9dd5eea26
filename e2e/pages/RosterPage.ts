import type { Locator, Page } from "@playwright/test";
import { ServicePage } from "./ServicePage";

/** Who is on duty for a service, and when: one day of it. */
export class RosterPage extends ServicePage {
  /** "Friday 25 Dec 2026" */
  readonly day: Locator;

  constructor(page: Page) {
    super(page);
    this.day = page.getByRole("heading", { name: /^\w+day \d+ \w+ \d{4}$/ });
  }

  /** It goes by its times: "10:00 am to 16:00 pm". */
  dutyOf(specialist: string): Locator {
    return this.#rowOf(specialist).getByRole("group");
  }

  /** In the call order, such as "First on call"; a press changes it. */
  placeOf(specialist: string): Locator {
    return this.page.getByRole("button", { name: new RegExp(`^${specialist}: `) });
  }

  async drawDuty(specialist: string, start: number): Promise<void> {
    await this.#rowOf(specialist).dblclick({ position: await this.#at(specialist, start) });
  }

  /** By the grip at its right side. */
  async pullDuty(specialist: string, end: number): Promise<void> {
    const duty = this.dutyOf(specialist);
    const { width = 0, height = 0 } = (await duty.boundingBox()) ?? {};
    await duty.dragTo(this.#rowOf(specialist), {
      sourcePosition: { x: width - 3, y: height / 2 },
      targetPosition: await this.#at(specialist, end),
    });
  }

  /** From midnight to midnight. */
  #rowOf(specialist: string): Locator {
    return this.page.getByRole("group", { name: specialist, exact: true });
  }

  async #at(specialist: string, hour: number): Promise<{ x: number; y: number }> {
    const { width = 0, height = 0 } = (await this.#rowOf(specialist).boundingBox()) ?? {};
    return { x: (hour * width) / 24, y: height / 2 };
  }
}
