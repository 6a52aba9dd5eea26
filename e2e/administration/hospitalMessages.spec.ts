/*
 * Follows reports to a hospital's integration engine from set-up through confirmation to a pause.
 * The page belongs to the administrator and also reads the demo outbox, while a second browser
 * context answers cases and serves for the confirmation. The steps build on each other: the
 * messages to the engine grow from none to three, so a step can't be moved or run alone.
 */
import type { Page } from "@playwright/test";
import { answerAsSpecialist } from "../cases/answerAsSpecialist";
import { confirmFromOutbox } from "../outbox";
import { expect, test } from "../road";
import { signIn } from "../signIn";

/**
 * Must equal the address and port typed in the first step, joined by a colon. If they drift apart,
 * `messages` finds nothing, and the check for an empty list passes without proving anything.
 */
const ENGINE = "10.20.30.40:2575";

test("a hospital hears of its cases' reports once it has confirmed its address, and not during a pause", async ({
  page,
  browser,
  baseURL,
}) => {
  // A context of its own keeps its cookies apart, so answering as a specialist doesn't replace the
  // administrator's session in `page`.
  const elsewhere = await browser.newContext({ baseURL });
  const answer = (patient: string, advice: string) => answerAsSpecialist(elsewhere.request, patient, advice);
  const save = page.getByRole("button", { name: "Save", exact: true });

  await test.step("an administrator sets its integration engine up", async () => {
    await signIn(page, "everything");
    await page.getByRole("tab", { name: "TiE Integration" }).click();
    await chooseHospital(page, "Northmoor General Hospital");
    await page.getByRole("switch", { name: "On" }).click();
    await page.getByRole("textbox", { name: "Confirmation email" }).fill("it@northmoor.test");
    await page.getByRole("textbox", { name: "IP Address / FQDN" }).fill("10.20.30.40");
    await page.getByRole("textbox", { name: "Port No." }).fill("2575");
    await page.getByRole("button", { name: "Save & Send Confirmation Email" }).click();
    // Waits until the set-up has been taken in, so that the report in the next step is answered
    // after it.
    await expect(page.getByText("Awaiting confirmation")).toBeVisible();
  });

  await test.step("a report waits for the confirmation", async () => {
    await answer("Mei Tanaka", "Emollient twice a day.");
    expect(await messages(page)).toEqual([]);
  });

  await test.step("somebody at the hospital confirms it", async () => {
    await confirmFromOutbox(page, elsewhere, "it@northmoor.test");
    // The report held back in the step before must now leave, and nothing else with it. Sending
    // may lag behind the confirmation, hence the poll.
    await expect.poll(() => messages(page)).toEqual([expect.stringContaining("Emollient twice a day.")]);
  });

  await test.step("the next report leaves as a message", async () => {
    await answer("Dorothy Kemp", "Aciclovir today.");
    // The first report's message is already in the list, so the poll looks at the newest until it
    // is this one.
    await expect.poll(async () => (await messages(page))[0]).toContain("Aciclovir today.");
  });

  await test.step("during a pause reports wait, and leave after it", async () => {
    // The confirmation took place outside this page. Going to another entry and back lets the
    // hospital be opened again, now as confirmed.
    await chooseHospital(page, "The Maltings");
    await chooseHospital(page, "Northmoor General Hospital");
    await expect(page.getByText("Confirmed", { exact: true })).toBeVisible();
    await page.getByRole("switch", { name: "Pause" }).click();
    await save.click();
    await expect(page.getByText("TiE Paused Status has been updated.")).toBeVisible();
    await answer("Grace Mbeki", "Again in a week.");
    // Still the two messages from before the pause; the third report has been answered but not
    // sent.
    expect(await messages(page)).toHaveLength(2);
    await page.getByRole("switch", { name: "Pause" }).click();
    await save.click();
    // Two sent earlier and the one held back make three.
    await expect.poll(() => messages(page)).toHaveLength(3);
  });
});

/**
 * Declared below its use, which works because test bodies run only after the whole file has
 * loaded.
 */
const chooseHospital = (page: Page, name: string) => page.getByRole("treeitem", { name }).click();

/** The newest first. */
async function messages(page: Page): Promise<string[]> {
  // `page.request` shares cookies with the page, so the outbox is read in the administrator's
  // session.
  const outbox = (await (await page.request.get("/demo/outbox")).json()) as { to: string; text: string }[];
  return outbox.filter(({ to }) => to === ENGINE).map(({ text }) => text);
}
