import { type BrowserContext, expect, type Page } from "@playwright/test";
import type { Sent } from "../backend/state/outbox";

/** The newest text message or e-mail to somebody, as a person would read it at `/demo/outbox`, once it has been sent. */
export async function newestMessage(page: Page, recipient: string): Promise<Sent> {
  async function find(): Promise<Sent | undefined> {
    const outbox = await page.request.get("/demo/outbox");
    return ((await outbox.json()) as Sent[]).find(({ to }) => to === recipient);
  }
  await expect.poll(find, `a message to ${recipient}`).toBeDefined();
  return (await find()) as Sent;
}

export async function newestCode(page: Page, recipient: string): Promise<string> {
  return (await newestMessage(page, recipient)).code ?? "";
}

/** Somebody without an account says yes to what the newest message asks them. */
export async function confirmFromOutbox(page: Page, elsewhere: BrowserContext, recipient: string): Promise<void> {
  const { link = "" } = await newestMessage(page, recipient);
  const outsider = await elsewhere.newPage();
  await outsider.goto(link);
  await outsider.getByRole("button", { name: "Confirm" }).click();
  await expect(outsider.getByText("This is confirmed.")).toBeVisible();
}
