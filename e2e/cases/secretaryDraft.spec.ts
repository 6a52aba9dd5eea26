/*
 * Takes one case through five pages opened under different account names: a GP saves it, two
 * secretaries edit it in turn, a specialist answers, and a manager lets the answer into the GP
 * system. The steps share the case number, which the first one reads from a notice, so they have
 * to run in the order given. The small helpers take the page as an argument because the steps move
 * between several of them.
 */
import type { Page } from "@playwright/test";
import { ReferrerPage } from "../pages/ReferrerPage";
import { SpecialistPage } from "../pages/SpecialistPage";
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { openBrowser } from "../signIn";

const question = (page: Page) => page.getByRole("textbox", { name: "Your question" });
/**
 * The text may be any part of the row. An empty one would let every row through, so the case
 * number has to be known before this is used.
 */
const row = (page: Page, text: string) => page.getByRole("row").filter({ hasText: text });
/**
 * Names match by substring unless `exact` is set, so "Claim case 12" would also find the button of
 * case 123.
 */
const press = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();

test("a GP's draft goes through the hands of two secretaries, and the answer into the GP system", async ({
  browser,
  baseURL,
}) => {
  const gp = new ReferrerPage(await openBrowser(browser, baseURL, "granarygp"));
  const secretary = await openBrowser(browser, baseURL, "letters");
  const colleague = await openBrowser(browser, baseURL, "typist");
  const specialist = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
  const manager = await openBrowser(browser, baseURL, "granary");
  let id = "";

  await test.step("the GP begins it in the GP system, and leaves the rest to a secretary", async () => {
    const wizard = new WizardPage(gp.page);
    await gp.page.goto("/doctor?id=6#/emis/newcase/9000003601/4711");
    await gp.closeGreeting();
    await wizard.chooseContact("Rashes and eczema", "dEvedude");
    await question(gp.page).fill("Itching");
    await wizard.button("Send to secretary").click();
    const notice = gp.page.getByText(/^Case \d+ has been saved in Drafts and sent to your secretarial team/);
    // The first run of digits is the case number: "Case 57 has been saved..." gives "57".
    [id = ""] = /\d+/.exec(await notice.innerText()) ?? [];
  });

  await test.step("whoever comes back to a page with drafts finds it there", async () => {
    // This page was opened before the draft existed. The event plays a person who returns to the
    // window, and the row has to come without a reload.
    await colleague.evaluate(() => window.dispatchEvent(new Event("focus")));
    await expect(row(colleague, id)).toBeVisible();
  });

  await test.step("one secretary claims it, and hands it back with what she has typed", async () => {
    await secretary.goto("/practices?id=6#/draftCases");
    await press(secretary, `Claim case ${id}`);
    await question(secretary).fill("Itching at night");
    // A tab of the same context shares the cookies, so both tabs belong to one secretary.
    const secondTab = await secretary.context().newPage();
    await secondTab.goto(secretary.url());
    await expect(question(secondTab)).toHaveValue("Itching at night");
    await press(secondTab, "Return to draft cases");
    await expect(row(secondTab, id)).toBeVisible();
    // The first tab still holds a case that the second has just returned, so going on there has to
    // be refused.
    await press(secretary, "Go on here");
    await expect(secretary.getByRole("dialog")).toContainText("You no longer have this case");
    await press(secretary, "OK");
    await expect(row(secretary, id)).toBeVisible();
  });

  await test.step("another one claims and sends it", async () => {
    // His page has been open since before.
    await colleague.getByRole("tab", { name: /^Unclaimed/ }).click();
    await press(colleague, `Claim case ${id}`);
    await expect(question(colleague)).toHaveValue("Itching at night");
    await question(colleague).fill("Itching at night since May");
    await press(colleague, "Send to service");
    await expect(colleague.getByText(`The dEvedude case (ID: ${id}) has been sent.`)).toBeVisible();
    await expect(colleague.getByRole("tab", { name: "Sent by me (1)" })).toBeVisible();
    await expect(row(colleague, id)).toBeHidden();
  });

  await test.step("the specialist answers", async () => {
    await specialist.page.getByRole("button", { name: "Latest case" }).click();
    await specialist.start(id).click();
    await expect(specialist.openCase).toContainText("Itching at night since May");
    await specialist.chooseOutcome("Advice given");
    await specialist.openCase.getByRole("textbox", { name: "Advice" }).fill("An emollient twice a day.");
    await press(specialist.page, "Send response");
    await expect(specialist.page.getByText("Report sent!")).toBeVisible();
  });

  await test.step("the manager reads the report and lets it into the GP system", async () => {
    await manager.goto("/practices?id=6#/inbox");
    await press(manager, `Unread ${id}`);
    await expect(manager.getByRole("dialog")).toContainText("An emollient twice a day.");
    await manager.keyboard.press("Escape");
    const release = row(manager, id).getByRole("button", { name: "Sync to record" });
    // A pass clicks if the button is still there, then gives the row one second to read "Synced";
    // otherwise the whole block runs again. The check for visibility matters once a click was
    // taken, because the button may then be gone.
    await expect(async () => {
      // A click on a list that has come anew at that moment is not taken.
      if (await release.isVisible()) await release.click();
      await manager.getByRole("tab", { name: /^Shared inbox/ }).click();
      await expect(row(manager, id)).toContainText("Synced", { timeout: 1000 });
    }).toPass();
  });
});
