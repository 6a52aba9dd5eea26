/*
 * Follows referrals from a specialist through the booking team's outbox to e-RS and to the GP.
 * Three browsers stay open throughout, and the steps build on one another: the case written in the
 * first step is released in the second and read by the GP later on. The counters on the manager's
 * tabs serve as the check after most actions, so a changed number of stored cases or a changed
 * order of steps alters what is expected further down.
 */
import { ReferrerPage } from "../pages/ReferrerPage";
import { ServicePage } from "../pages/ServicePage";
import { SpecialistPage } from "../pages/SpecialistPage";
import { expect, test } from "../road";
import { openBrowser } from "../signIn";

/** Its referral answers a further question. */
const ANSWERED_TWICE = 1193;

test("a manager releases referrals to e-RS, and what it refuses is tried again or dealt with by hand", async ({
  browser,
  baseURL,
}) => {
  const specialist = new SpecialistPage(await openBrowser(browser, baseURL, "haematologist"));
  const manager = new ServicePage(await openBrowser(browser, baseURL, "releases"));
  const gp = new ReferrerPage(await openBrowser(browser, baseURL, "fernhill"));
  const tab = (name: string | RegExp) => manager.page.getByRole("tab", { name });
  const row = (text: string) => manager.page.getByRole("row").filter({ hasText: text });
  const advice = specialist.openCase.getByRole("textbox", { name: "Advice" });
  const send = specialist.openCase.getByRole("button", { name: "Send to e-RS outbox", exact: true });
  let id = "";

  // Starts the first case on offer, fills in the referral and returns the ID, read from the badge:
  // Case 1184 gives 1184. It does not send; the caller does that, and the specialist's page must
  // show the list with its start buttons when this is called.
  async function writeReferral(text: string): Promise<string> {
    await specialist.page
      .getByRole("button", { name: /^Start case \d+$/ })
      .first()
      .click();
    const [started = ""] = /\d+/.exec(await specialist.badge.innerText()) ?? [];
    await specialist.chooseOutcome("Referral through e-RS");
    await advice.fill(text);
    return started;
  }

  await test.step("a specialist's report waits in the outbox", async () => {
    id = await writeReferral("We would like to see her in our clinic.");
    // The first press just shows the report with what will happen to it; the second press sends it
    // to the outbox.
    await send.click();
    await expect(specialist.openCase).toContainText("once this case is released by the booking team");
    await expect(specialist.openCase).not.toContainText("A copy of this report has been sent to");
    await send.click();
    await expect(specialist.page.getByText("Case sent to eRS outbox")).toBeVisible();
    // The manager's page has been open since before.
    await tab("Outbox (12)").click();
    // The tab still said 12 when it was pressed, and the number is brought up to date by opening
    // it.
    await expect(tab("Outbox (13)")).toBeVisible();
  });

  await test.step("all go out, also the one whose answer is lost", async () => {
    // The 12 that were waiting and the one just written.
    await manager.press("Release all 13 cases to eRs");
    // They go one after the other.
    await expect(manager.dialog.first()).toContainText("Processed 13 cases.", { timeout: 30_000 });
    await expect(manager.dialog).toContainText("2 cases could not be released to eRS.");
    // Refused cases leave the outbox too and are found under the failed ones, so it is empty
    // although two did not go out.
    await expect(tab("Outbox (0)")).toBeVisible();
  });

  await test.step("what was refused goes out after all, or is dealt with by hand", async () => {
    await tab("Failed to send (5)").click();
    await manager.press("Retry release to eRS", row("1184"));
    // The row goes and the counter falls from 5 to 4. The case resolved by hand below then brings
    // it to 3.
    await expect(row("1184")).toBeHidden();
    await expect(tab("Failed to send (4)")).toBeVisible();
    const withoutNumber = row("Piotr Zielinski");
    // No second attempt is offered for this referral, which leaves resolving it by hand.
    await expect(withoutNumber.getByRole("button", { name: "Retry release to eRS" })).toBeHidden();
    await manager.press("Manually resolve a case", withoutNumber);
    await expect(manager.dialog).toContainText("not shown to the GP");
    await manager.enter("Action taken", "Referred by letter.");
    await manager.press("Resolve case", manager.dialog);
    await expect(tab("Failed to send (3)")).toBeVisible();
    await tab("Resolved cases").click();
    await expect(row("Referred by letter.")).toContainText("Piotr Zielinski");
  });

  await test.step("the GP reads the report", async () => {
    await gp.closeGreeting();
    await gp.area("Inbox").click();
    await gp.rows(id).click();
    await expect(gp.dialog.last()).toContainText("We would like to see her in our clinic.");
    // The same sentence was absent from the specialist's view before the release. It may appear
    // once the referral has really gone out.
    await expect(gp.dialog.last()).toContainText("A copy of this report has been sent to");
  });

  await test.step("what is added to a referral keeps its outcome, and announces no second one", async () => {
    // A form carries text, hence the flag as a string.
    const addendum = { id: ANSWERED_TWICE, isAddendum: "true" };
    await expect(await specialist.page.request.post("/consultation/reassignDepartment", { form: addendum })).toBeOK();
    await specialist.page.goto(`#/cases/${ANSWERED_TWICE}`);
    // The outcome of the earlier referral is still chosen when the case is opened for an addition,
    // without anybody choosing it again.
    await expect(specialist.openCase.getByRole("combobox", { name: "Outcome" })).toHaveValue("8");
    await expect(specialist.openCase).not.toContainText("released by the booking team");
    // Back to the list, where the next step looks for a case to start.
    await specialist.page.goto("#/");
  });

  await test.step("a case with the wrong outcome goes back into its specialist's worklist", async () => {
    const wrong = await writeReferral("Iron tablets will do.");
    await send.click();
    await send.click();
    await expect(send).toBeHidden();
    await tab(/^Outbox/).click();
    // It is done, though its answer is lost.
    await manager.page.route("**/api/ers/abandonSubmission", async (route) => {
      // The server carries out the request before the page is told that it failed. Aborting
      // without the fetch would leave the case in the outbox, and the counter would stay at 1.
      await route.fetch();
      await route.abort();
    });
    // Pressed twice in quick succession, this must still end in one question: a single Yes answers
    // it, and no dialog is left afterwards.
    await row(wrong).getByRole("button", { name: "Abandon e-RS submission" }).dblclick();
    await expect(manager.dialog).toContainText(`case ${wrong} to e-RS? It is about `);
    await manager.press("Yes", manager.dialog);
    await expect(tab("Outbox (0)")).toBeVisible();
    await expect(manager.dialog).toBeHidden();
    // Of the worklist, which stands below the shared inbox.
    await specialist.page.getByRole("button").filter({ hasText: "Show more" }).last().click();
    await expect(specialist.complete(wrong)).toBeVisible();
  });
});
