/*
 * One written case passes from a manager to a specialist and on to a colleague, with the manager,
 * the GP and both specialists in browsers of their own. The first specialist's attempt to send is
 * made to fail, so that the case can be moved while their answer is still unsent. From then on the
 * test follows what their page tells them and whether their text survives. The steps share the
 * case's id and the open pages, so they work only in this order.
 */
import { IdleLock } from "../pages/IdleLock";
import { InboxPage } from "../pages/InboxPage";
import { ReferrerPage } from "../pages/ReferrerPage";
import { PASSWORD } from "../pages/SignInPage";
import { SpecialistPage } from "../pages/SpecialistPage";
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { openBrowser, signIn } from "../signIn";

/**
 * In milliseconds: 24 * 60 * 60 * 1000 = 86,400,000.
 */
const DAY = 24 * 60 * 60 * 1000;

test("a manager gives a case to a specialist, and to a colleague while the first one tries to send", async ({
  page,
  browser,
  baseURL,
}) => {
  // Triples the time limit, as the road goes through four sign-ins and a good many pages.
  test.slow();
  const manager = new InboxPage(page);
  const lock = new IdleLock(page);
  let id = "";

  await test.step("the manager has opened the inbox yesterday", async () => {
    // The clock has to be in place before the page loads, or its timers would run on the real one.
    // It starts a day back, so that the leap of one day below ends at about the real time again.
    await page.clock.install({ time: Date.now() - DAY });
    await signIn(page, "inbox");
    await manager.section("Service Shared Inbox").click();
    // Any count will do, such as "Shared inbox (7)". What matters is that the list is loaded
    // before the clock leaps.
    await expect(page.getByRole("tab", { name: /^Shared inbox \(\d+\)$/ })).toBeVisible();
    await page.clock.fastForward(DAY);
    // The leap makes the page's idle timer fall due, so the lock is up and waits for the password
    // while the GP writes.
    await expect(lock.password).toBeFocused();
  });

  await test.step("a GP asks in writing", async () => {
    const gp = new ReferrerPage(await openBrowser(browser, baseURL, "fernhill"));
    await gp.closeGreeting();
    const wizard = new WizardPage(gp.page);
    await wizard.findPatient("9000003407");
    await wizard.chooseService("Northmoor General Hospital", "Haematology");
    await wizard.button("Anaemia and iron").click();
    // Nobody is on call there, so the only way of contact needs no choice.
    await wizard.button("Select and continue").click();
    await gp.page.getByRole("textbox", { name: "Your question" }).fill("Ferritin 900, and no infection.");
    id = await wizard.send();
  });

  await test.step("the manager finds it today, and assigns it", async () => {
    await lock.password.fill(PASSWORD);
    await page.keyboard.press("Enter");
    await manager.find(id);
    await manager.move(id, "Assign", "Ewan Sinclair");
    await expect(manager.row(id)).toBeHidden();
  });

  const ewan = new SpecialistPage(await openBrowser(browser, baseURL, "haematologist"));
  const advice = ewan.openCase.getByRole("textbox", { name: "Advice" });
  const sendResponse = ewan.openCase.getByRole("button", { name: "Send response" });

  await test.step("its specialist begins to answer", async () => {
    await ewan.page.goto(`/specialist#/cases/${id}`);
    await ewan.chooseOutcome("Advice given");
    // The wait begins before the text is filled in, or a quick answer could be missed. Looking for
    // a word of the advice passes over a draft that was saved earlier, say with nothing but the
    // outcome in it.
    const saved = ewan.page.waitForResponse(
      (response) =>
        response.url().endsWith("/draft") && response.request().postData()?.includes("transferrin") === true,
    );
    await advice.fill("Please check the transferrin saturation.");
    await saved;
  });

  await test.step("the line breaks while the answer is sent", async () => {
    // Only the first such request is cut off. The second attempt, in the last step, gets through
    // to the server and has to be turned down there.
    await ewan.page.route("**/consultation/summary", (route) => route.abort(), { times: 1 });
    await sendResponse.click();
    await expect(ewan.dialog).toContainText("disconnected from the network");
    await ewan.dialog.getByRole("button", { name: "OK" }).click();
  });

  await test.step("without another letter they hear that it is a colleague's now, and can read what they wrote", async () => {
    await manager.openList("Worklist");
    await manager.find(id);
    await manager.move(id, "Reassign", "Bilal Hussain");
    await expect(manager.row(id)).toContainText("Bilal Hussain");
    await expect(ewan.dialog).toContainText(`What you write on case ${id} is not saved any more`);
    await ewan.dialog.getByRole("button", { name: "OK" }).click();
    await expect(advice).toHaveValue("Please check the transferrin saturation.");
  });

  await test.step("once the colleague has answered, theirs is not told as sent", async () => {
    const bilal = new SpecialistPage(await openBrowser(browser, baseURL, "anaemia"));
    await bilal.page.goto(`/specialist#/cases/${id}`);
    await bilal.sendAdvice("Please refer to the liver clinic.");
    await sendResponse.click();
    await expect(ewan.dialog).toContainText(`What you write on case ${id} is not saved any more`);
    // Something absent counts as hidden at once, so this check means something only after the
    // dialog has shown that the attempt is over.
    await expect(ewan.page.getByText("Report sent!")).toBeHidden();
    await ewan.dialog.getByRole("button", { name: "OK" }).click();
    await expect(advice).toHaveValue("Please check the transferrin saturation.");
  });
});
