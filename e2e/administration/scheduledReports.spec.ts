/*
 * Takes one scheduled report from set-up to its recorded run. The reporting user creates it for an
 * organisation, tries to send it before the recipient has confirmed, and sends it again
 * afterwards. The same recipient address ties the steps together: it is typed into the form, used
 * to find the mails in the outbox and looked up in the history. Each step needs the state left by
 * the one before.
 */
import type { Page } from "@playwright/test";
import { confirmFromOutbox, newestMessage } from "../outbox";
import { expect, test } from "../road";
import { signIn } from "../signIn";

const RECIPIENT = "ward.office@nhs.net";

test("a scheduled report reaches nobody who has not confirmed it, and shows its run afterwards", async ({
  page,
  browser,
  baseURL,
}) => {
  await signIn(page, "reporting");
  await page.getByRole("tab", { name: "Reports" }).click();

  await test.step("it is set up for a hospital's service", async () => {
    await page.getByRole("button", { name: "Create New Report" }).click();
    // Part of the name is enough to search; the choice itself is made by the full title on the
    // next line.
    await page.getByRole("combobox", { name: "Select Parent ICB" }).fill("northm");
    await page.getByTitle("Northmoor ICB").click();
    await page.getByRole("button", { name: "Confirm" }).click();
    await page.getByRole("combobox", { name: "Select Organisation" }).fill("Dermatology");
    // Without `exact`, a longer title that merely contains the word would match as well.
    await page.getByTitle("Dermatology", { exact: true }).click();
    await page.keyboard.press("Escape");
    await page.getByRole("button", { name: "Confirm" }).click();

    await page.getByRole("radio", { name: "Email" }).check();
    await page.getByRole("textbox", { name: "Email address 1" }).fill(RECIPIENT);
    await page.getByRole("combobox", { name: "Select how often" }).selectOption("Daily");
    await page.getByRole("textbox", { name: "Last days" }).fill("7");
    await page.getByRole("radio", { name: "Complete/incomplete cases", exact: true }).check();
    await page.getByRole("button", { name: "Save" }).click();
    await expect(page.getByText("This reporting job is pending user confirmation.")).toBeVisible();
    await page.getByRole("button", { name: "Close" }).click();
  });

  await test.step("before its recipient confirms it, it is not even sent by hand", async () => {
    await sendNow(page);
    // `sendNow` has already answered "Yes" here, so the refusal comes after the user's own
    // confirmation and not in place of it.
    await expect(page.getByText("Nobody has confirmed this report yet")).toBeVisible();
    await page.getByRole("button", { name: "OK" }).click();
    // A new context has none of the page's cookies, so the reporting user's session isn't carried
    // into it.
    await confirmFromOutbox(page, await browser.newContext({ baseURL }), RECIPIENT);
  });

  await test.step("then it arrives, and its run is told", async () => {
    await sendNow(page);
    await expect(page.getByText("has been sent.")).toBeVisible();
    // An earlier mail to this address may still be the newest just after sending. Polling for the
    // download text makes sure that the link read next belongs to the report.
    await expect.poll(async () => (await newestMessage(page, RECIPIENT)).text).toContain("can be downloaded");
    const { link = "" } = await newestMessage(page, RECIPIENT);
    // The file has to cover the organisation chosen during set-up, not merely exist.
    expect(await (await page.request.get(link)).text()).toContain("Dermatology");
    await page.getByRole("button", { name: "Recent history" }).first().click();
    await expect(page.getByRole("dialog").getByRole("row", { name: RECIPIENT })).toContainText("Success");
  });
});

/** The latest report. */
async function sendNow(page: Page): Promise<void> {
  // Takes the topmost entry, so it relies on the list showing the latest report first.
  await page.getByRole("button", { name: "Send now" }).first().click();
  // Returns once the question is answered, without waiting for an outcome; callers wait for the
  // notice they expect.
  await page.getByRole("button", { name: "Yes" }).click();
}
