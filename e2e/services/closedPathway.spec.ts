/*
 * A browser test of one race: three people are halfway through using a pathway when its manager
 * closes it. The first step brings each to the point just before sending or calling, the second
 * closes the pathway with a request, and the rest let each go on and read the advice. The pages
 * are not reloaded in between, so they act on what they knew before. The id of the draft leads
 * from the GP to the secretary.
 */
import type { Locator, Page } from "@playwright/test";
import { ReferrerPage } from "../pages/ReferrerPage";
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { openBrowser } from "../signIn";

const WALK_IN = "Send these patients to the walk-in clinic today";
const RASHES = "/api/admin/hospitals/1/departments/1/pathways/11/settings";
const CONTACTS = ["Call", "Video", "CallBack", "Mail", "Booking", "VideoBooking", "Chat"];

const question = (page: Page) => page.getByRole("textbox", { name: "Your question" });
const press = (where: Page | Locator, name: string) => where.getByRole("button", { name, exact: true }).click();

/**
 * Ends with OK, so that the dialog does not lie over the page for the next step.
 */
async function readAdvice(page: Page, title: RegExp): Promise<void> {
  const dialog = page.getByRole("dialog");
  await expect(dialog).toContainText(title);
  await expect(dialog).toContainText(WALK_IN);
  await press(dialog, "OK");
}

test("a pathway closes while people are about to use it", async ({ browser, baseURL }) => {
  test.slow();
  const caller = new WizardPage(await openBrowser(browser, baseURL, "registrar"));
  const writer = new ReferrerPage(await openBrowser(browser, baseURL, "locum"));
  const gp = new ReferrerPage(await openBrowser(browser, baseURL, "granarygp"));
  const secretary = await openBrowser(browser, baseURL, "letters");
  const manager = await openBrowser(browser, baseURL, "manager");
  let id = "";

  await test.step("a GP is about to call, another one writes, and a third leaves a draft to the secretaries", async () => {
    await caller.findPatient("9434765919");
    await caller.chooseService("Northmoor General Hospital", "Rashes and eczema");
    // Only chosen, not yet confirmed: "Select and continue" is pressed after the pathway has
    // closed.
    await caller.button("Call Direct").click();

    await writer.area("Drafts").click();
    await writer.rows("Sam ROWNTREE").click();
    // Typed but not sent, so that the text can be looked for after the refusal.
    await question(writer.page).fill("Cracked heels that bleed");

    await gp.page.goto("/doctor?id=6#/emis/newcase/9000003601/4711");
    await gp.closeGreeting();
    await new WizardPage(gp.page).chooseContact("Rashes and eczema", "dEvedude");
    await question(gp.page).fill("Itching");
    await press(gp.page, "Send to secretary");
    const notice = gp.page.getByText(/^Case \d+ has been saved in Drafts and sent to your secretarial team/);
    // The first run of digits in the notice is the id: "Case 123 has been saved" gives "123".
    // Without a match it stays empty.
    [id = ""] = /\d+/.exec(await notice.innerText()) ?? [];
  });

  await test.step("the manager sends its patients elsewhere", async () => {
    // Turns each contact into a flag that is off: "Call" becomes supportsCall: false, and so on
    // for all seven.
    const none = Object.fromEntries(CONTACTS.map((contact) => [`supports${contact}`, false]));
    const data = { ...none, signposting: `<p>${WALK_IN}</p>` };
    // Checked at once, as the following steps mean nothing if the pathway is still open.
    await expect(await manager.request.post(RASHES, { data })).toBeOK();
  });

  await test.step("nobody is rung, and the caller reads where to turn", async () => {
    await caller.button("Select and continue").click();
    await expect(caller.advice(WALK_IN)).toBeVisible();
    // Looked at only after the advice has appeared, when the press has had its effect. The closing
    // space belongs to the match, so a longer address with the same beginning does not count.
    expect(caller.sent.join()).not.toContain("/consultation/create ");
  });

  await test.step("so does the writer, who keeps the text", async () => {
    await press(writer.page, "Send");
    await readAdvice(writer.page, /Case \d+ has not been sent/);
    await expect(question(writer.page)).toHaveValue("Cracked heels that bleed");
  });

  await test.step("the secretary reads it as soon as she opens the draft, and when she sends it all the same", async () => {
    await secretary.goto("/practices?id=6#/draftCases");
    await press(secretary, `Claim case ${id}`);
    // The advice comes twice for her: here on opening the draft, then again with another title
    // when she sends it.
    await readAdvice(secretary, /Rashes and eczema/);
    await press(secretary, "Send to service");
    await readAdvice(secretary, new RegExp(`Case ${id} has not been sent`));
    await expect(question(secretary)).toHaveValue("Itching");
  });
});
