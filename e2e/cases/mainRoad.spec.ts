/*
 * Two browsers, one signed in as a GP and one as a specialist, pass a single case back and forth
 * until the GP has read what was answered. The steps build on each other: each begins with the
 * screens and the server state that the one before has left. In the written road the id that the
 * first step gets from the wizard leads the specialist to the case both times. In the road by
 * telephone a FarEnd moves the call on, while the two pages are watched for what they make of it.
 */
import type { Locator } from "@playwright/test";
import { FarEnd } from "../calls/FarEnd";
import { ReferrerPage } from "../pages/ReferrerPage";
import { SpecialistPage } from "../pages/SpecialistPage";
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { openBrowser } from "../signIn";

/** A form's field in the report that the specialist writes. */
const field = (specialist: SpecialistPage, name: string): Locator => specialist.openCase.getByRole("textbox", { name });

/**
 * The name has to match in full. Without that, "Send" would also find "Send response" and "Preview
 * & Send", since Playwright takes a part of the name as a match.
 */
const button = (place: Locator, name: string): Locator => place.getByRole("button", { name, exact: true });

test("a GP asks in writing, reads the answer, asks again and reads that answer, too", async ({ browser, baseURL }) => {
  const gp = new ReferrerPage(await openBrowser(browser, baseURL, "registrar"));
  const samuel = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
  // A locator is looked up anew at each use, so this one can be made before a dialog is open and
  // later stands for whichever is the last one then.
  const report = gp.dialog.last();
  let id = "";

  await test.step("the request goes to the service's shared inbox", async () => {
    const wizard = await new WizardPage(gp.page).choose("Rashes and eczema", "dEvedude");
    await gp.page.getByRole("textbox", { name: "Your question" }).fill("Itching at night since May");
    id = await wizard.send();
  });

  await test.step("a specialist claims it and sends a report", async () => {
    await samuel.page.getByRole("button", { name: "Latest case" }).click();
    await samuel.start(id).click();
    await expect(samuel.openCase).toContainText("Itching at night since May");
    await samuel.chooseOutcome("Advice given");
    await field(samuel, "Advice").fill("An emollient twice a day.");
    await expect(button(samuel.openCase, "Send response")).toBeEnabled();
    await button(samuel.openCase, "Send response").focus();
    // The key goes down and up in two calls, so that the hint shown while it is held can be
    // checked in between. A press() would let go at once.
    await samuel.page.keyboard.down("Enter");
    await expect(samuel.openCase.getByText("Release to preview")).toBeVisible();
    await samuel.page.keyboard.up("Enter");
    await expect(samuel.openCase.getByText("Outcome: Advice given")).toBeVisible();
    // The way back from the preview must not cost the specialist what they typed, and sending
    // straight from the form has to work afterwards.
    await button(samuel.openCase, "Back").click();
    await expect(field(samuel, "Advice")).toHaveValue("An emollient twice a day.");
    await button(samuel.openCase, "Send response").click();
    await expect(samuel.page.getByText("Report sent!")).toBeVisible();
    await expect(samuel.sharedInbox).toBeVisible();
  });

  await test.step("the GP reads it and has a further question", async () => {
    // The GP's page is not reloaded. The assertion tries again until the page has learned of the
    // report, so the inbox is opened only after that.
    await expect(gp.area("Inbox")).toHaveAccessibleName("Inbox 1");
    await gp.area("Inbox").click();
    await gp.rows("Margaret ELLISON").first().click();
    await expect(report).toContainText("An emollient twice a day.");
    await report.getByRole("button", { name: "Add further clinical information or images in reply" }).click();
    await report.getByRole("textbox").fill("It has spread to both arms.");
    await button(report, "Send").click();
    // The specialist's next step looks for the question on the server, so it has to wait until the
    // reply has closed its dialog.
    await expect(report).toBeHidden();
  });

  await test.step("the specialist answers it, after a look at the page that the GP will read", async () => {
    await samuel.start(id).click();
    await expect(samuel.openCase).toContainText("It has spread to both arms.");
    await samuel.chooseOutcome("Outpatient appointment");
    await field(samuel, "Advice").fill("We would like to see her.");
    // With this outcome the form is sent by another button than with "Advice given" above: it
    // opens the preview, and "Send" there does the rest.
    await button(samuel.openCase, "Preview & Send").click();
    await expect(samuel.openCase.getByText("Outcome: Outpatient appointment")).toBeVisible();
    await button(samuel.openCase, "Send").click();
    await expect(samuel.sharedInbox).toBeVisible();
  });

  await test.step("the GP reads both", async () => {
    // Still 1 and not 2, because the first report stopped counting when it was opened.
    await expect(gp.area("Inbox")).toHaveAccessibleName("Inbox 1");
    await gp.area("Inbox").click();
    await gp.rows("Margaret ELLISON").first().click();
    await expect(report).toContainText("We would like to see her.");
  });
});

test("a GP calls, talks with a specialist and reads the report on it", async ({ browser, baseURL }) => {
  const gp = new ReferrerPage(await openBrowser(browser, baseURL, "registrar"));
  const dev = new SpecialistPage(await openBrowser(browser, baseURL, "oncall"));
  const farEnd = new FarEnd(gp.page.request, "Gastroenterology");
  // This comes before the wizard makes its call, so what it ends can only be a call that was there
  // already.
  await farEnd.doWithCall("end");

  await test.step("the service's telephones ring until the specialist answers", async () => {
    const wizard = await new WizardPage(gp.page).choose("Gastroenterology", "Call Direct");
    await wizard.callDirect();
    await farEnd.doWithCall("take");
  });

  await test.step("the specialist writes while they talk, and sends the report afterwards", async () => {
    await expect(dev.openCase).toContainText("You are in a live call.");
    await dev.chooseOutcome("Advice given");
    await field(dev, "Advice").fill("A calprotectin test first.");
    // Outcome and advice are both filled in, and still nothing can be sent while the call goes on.
    // The click after its end waits until the button is enabled.
    await expect(button(dev.openCase, "Send response")).toBeDisabled();
    // Half of the sentence is typed before the call ends, and the rest goes to the bare keyboard,
    // with no field named. "In a " and "month." come together as "In a month." only if the end of
    // the call neither moves the focus nor replaces the text. A fill() would hide a lost focus.
    await field(dev, "Follow-up").pressSequentially("In a ");
    await farEnd.doWithCall("end");
    await expect(dev.openCase).toContainText("The call has ended.");
    await dev.page.keyboard.type("month.");
    await expect(field(dev, "Follow-up")).toHaveValue("In a month.");
    await button(dev.openCase, "Send response").click();
    await expect(dev.page.getByText("Report sent!")).toBeVisible();
  });

  await test.step("the GP reads it", async () => {
    await gp.page.getByRole("radio", { name: "4 stars" }).click();
    await gp.area("Inbox").click();
    await gp.rows("Margaret ELLISON").first().click();
    await expect(gp.dialog.last()).toContainText("A calprotectin test first.");
  });
});
