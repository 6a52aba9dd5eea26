/*
 * Three tests change a service's configuration in one browser and watch the effect in others, each
 * person having a separate session. The first runs as a chain: the manager closes video calls for
 * one pathway, adds an outcome and forbids a reassignment, and then a single case goes from the GP
 * to the specialist and meets all three. The other two set a manager and a deputy against each
 * other on the same tree of pathways. They hold back, fail or drop chosen requests, to show that
 * unsaved text survives and stays with its own node.
 */
import { FAKE_CAMERA } from "../calls/cameras";
import { newestMessage } from "../outbox";
import { ConfigurationPage } from "../pages/ConfigurationPage";
import { SpecialistPage } from "../pages/SpecialistPage";
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { openBrowser } from "../signIn";

// Without a camera nobody is offered a video call.
test.use(FAKE_CAMERA);

test("the next case follows what the manager has set", async ({ browser, baseURL }) => {
  // This triples the timeout, as three people take turns here in five steps that build on each
  // other.
  test.slow();
  const gp = await openBrowser(browser, baseURL, "registrar");
  const wizard = new WizardPage(gp);
  const samuel = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
  const manager = new ConfigurationPage(await openBrowser(browser, baseURL, "manager"));
  await manager.section("Service Configuration").click();
  let id = "";

  await test.step("one pathway offers no video calls any more, the others still do", async () => {
    // A locator is looked up anew at each use, so this one serves for both pathways below.
    const videoCall = wizard.button(/^Video Call/);
    await manager.node("Rashes and eczema").click();
    await manager.open("Communication");
    await manager.settings.getByRole("checkbox", { name: "Video Call", exact: true }).uncheck();
    await manager.save();

    await wizard.findPatient("9434765919");
    await wizard.chooseService("Northmoor General Hospital", "Other");
    await wizard.button("Hair and nails").click();
    // An untouched pathway is looked at first: it shows that the camera is found, so that the
    // disabled button further down can only come from the manager's setting.
    await expect(videoCall).toBeEnabled();
    await wizard.button("Go back").click();
    await wizard.button("Rashes and eczema").click();
    await expect(wizard.options).toBeVisible();
    await expect(videoCall).toBeDisabled();
  });

  await test.step("an outcome is defined, with a form and a mailbox of its own", async () => {
    await manager.node("Dermatology").click();
    await manager.open("Outcomes");
    await manager.settings.getByRole("textbox", { name: "Name of new outcome" }).fill("Phototherapy");
    await manager.chooseFrom("NHS England EROC outcome", "30 - Convert to Referral or Booking");
    await manager.press("Add outcome");
    const outcome = manager.settings.getByRole("listitem", { name: "Phototherapy" });
    // The new outcome's list item is handed over as the place to look in, because other outcomes
    // may carry buttons of the same name.
    await manager.press("Select a form to use for this outcome", outcome);
    await manager.chooseFrom("Answer", "Treatment plan");
    await manager.press("Mailbox that receives the reports", outcome);
    await manager.dialog.getByRole("textbox").fill("phototherapy@nhs.net");
    await manager.press("Done", manager.dialog);
    await manager.save();
  });

  await test.step("specialists may no longer pass cases on to cardiology", async () => {
    await manager.open("Reassignment Rules");
    await manager.page.getByRole("tab", { name: "Default rules", exact: true }).click();
    await manager.press("Show other services");
    const cardiology = manager.page.getByRole("radiogroup", { name: "Cardiology" });
    await cardiology.getByRole("radio", { name: "Cannot reassign" }).check();
    await manager.press("Save changes");
    // The save before this one has said the same.
    await expect(manager.savedNotice).toBeHidden();
    // "Save changes" alone does not bring the notice. It asks in a dialog first, and the rules
    // count as saved once that is confirmed.
    await manager.press("Update rules", manager.dialog);
    await expect(manager.savedNotice).toBeVisible();
  });

  await test.step("a GP's case meets the specialist with all of it", async () => {
    // The wizard still stands at the options of "Rashes and eczema", where the first step left it,
    // so the case is sent on the pathway that has lost its video calls.
    await wizard.button("dEvedude").click();
    await wizard.button("Select and continue").click();
    await gp.getByRole("textbox", { name: "Your question" }).fill("Would light help?");
    // The number is kept outside the step, because the last step looks for it in the mail.
    id = await wizard.send();

    await samuel.page.getByRole("button", { name: "Latest case" }).click();
    // A click on a row that has come just before is not taken for one that was meant.
    await expect(async () => {
      // Both waits have a limit of their own, so that an attempt whose click had no effect ends
      // soon and toPass can make another. An unlimited click could use up the time of the whole
      // test.
      await samuel.start(id).click({ timeout: 5000 });
      await expect(samuel.badge).toBeVisible({ timeout: 5000 });
    }).toPass();
    await samuel.chooseOutcome("Redirect case");
    const services = samuel.dialog.getByRole("combobox", { name: "Select a service to redirect this case" });
    // A service that is still allowed is awaited first. Otherwise the check for Cardiology would
    // also pass on a list that has not been filled yet.
    await expect(services).toContainText("Gastroenterology");
    await expect(services).not.toContainText("Cardiology");
    await manager.press("Cancel", samuel.dialog);
  });

  await test.step("the report is written on the outcome's form, and reaches its mailbox", async () => {
    await samuel.chooseOutcome("Phototherapy");
    await samuel.openCase.getByRole("textbox", { name: "Treatment" }).fill("Narrowband, twice a week.");
    await samuel.openCase.getByRole("radio", { name: "No" }).check();
    await samuel.openCase.getByRole("button", { name: "Send response" }).click();
    await expect(samuel.page.getByText("Report sent!")).toBeVisible();
    // The whole message is turned into text, so the case number is found in whichever field it
    // stands.
    expect(JSON.stringify(await newestMessage(gp, "phototherapy@nhs.net"))).toContain(id);
  });
});

test("two managers work on the same tree, and every edit stays with its node", async ({ browser, baseURL }) => {
  const nadia = new ConfigurationPage(await openBrowser(browser, baseURL, "manager"));
  const deputy = new ConfigurationPage(await openBrowser(browser, baseURL, "deputy"));
  // The field has the same name at every node, so what it holds depends on the node that is
  // selected in that person's page.
  const prompt = ({ settings }: ConfigurationPage) => settings.getByRole("textbox", { name: "Attachment prompt" });
  for (const manager of [nadia, deputy]) {
    await manager.section("Service Configuration").click();
    await manager.open("Attachments");
  }

  await test.step("one edits the last pathway, which the other moves to the top after an edit of the first", async () => {
    await nadia.node("Other").click();
    // This text stays unsaved through the deputy's edit and move. The next two steps rely on it
    // still being in the field.
    await prompt(nadia).fill("A picture in daylight");
    await deputy.node("Rashes and eczema").click();
    await prompt(deputy).fill("A picture of the rash");
    // A drop one pixel below the upper edge of the first pathway puts the node before it: "Other"
    // goes from last to first.
    await deputy.node("Other").dragTo(deputy.node("Rashes and eczema"), { targetPosition: { x: 20, y: 1 } });
    await expect(deputy.pathways).toHaveText(["Other", "Rashes and eczema", "Suspected skin cancer"]);
    await expect(prompt(deputy)).toHaveValue("A picture of the rash");
  });

  await test.step("a save that fails leaves the edit where it is", async () => {
    // The request is answered here and never gets to the server. With times set to 1 the route is
    // then used up, so the next save goes through.
    await nadia.page.route("**/settings", (route) => route.fulfill({ status: 500 }), { times: 1 });
    // Going to another node sets off a save of the one that is left. As it fails, the heading has
    // to remain at "Other".
    await nadia.node("Rashes and eczema").click();
    await expect(nadia.dialog).toContainText("There was an error saving configuration [500]. Please try again later.");
    await nadia.press("OK", nadia.dialog);
    await expect(nadia.heading).toHaveText("Other");
    await expect(prompt(nadia)).toHaveValue("A picture in daylight");
  });

  await test.step("nothing is typed into a node while it is saved, and the writer goes on where they were", async () => {
    // A promise runs its function at once, so letGo is the real resolver before the route can need
    // it. The empty function only gives the variable a value until then.
    let letGo = (): void => {};
    const isAnswered = new Promise<void>((resolve) => {
      letGo = resolve;
    });
    // The save is held until letGo is called, which keeps the page in the middle of saving while
    // the keys are pressed.
    await nadia.page.route("**/settings", (route) => isAnswered.then(() => route.continue()), { times: 1 });
    // End and Enter add a line break to the text before the save. What is typed during the save is
    // dropped, so the field ends as "A picture in daylight\n", without "lost".
    await prompt(nadia).press("End");
    await nadia.page.keyboard.press("Enter");
    await nadia.press("Save");
    await prompt(nadia).focus();
    await nadia.page.keyboard.type("lost");
    letGo();
    // Nadia has not reloaded, yet after her save she sees the order that the deputy made.
    await expect(nadia.pathways).toHaveText(["Other", "Rashes and eczema", "Suspected skin cancer"]);
    await expect(nadia.heading).toHaveText("Other");
    await expect(prompt(nadia)).toHaveValue("A picture in daylight\n");
  });

  await test.step("both see both edits, each at its own node", async () => {
    // After a reload the texts can only come from what was saved. The third pathway was edited by
    // nobody and shows that neither edit slipped to a neighbour.
    for (const manager of [nadia, deputy]) {
      await manager.page.reload();
      await manager.open("Attachments");
      for (const [name, text] of [
        ["Other", "A picture in daylight\n"],
        ["Rashes and eczema", "A picture of the rash"],
        ["Suspected skin cancer", "Please add pictures of the lesion"],
      ] as const) {
        await manager.node(name).click();
        await expect(prompt(manager)).toHaveValue(text);
      }
    }
  });
});

test("a new pathway is there although its answer was lost, and what is typed outlasts its deletion", async ({
  browser,
  baseURL,
}) => {
  const nadia = new ConfigurationPage(await openBrowser(browser, baseURL, "manager"));
  const deputy = new ConfigurationPage(await openBrowser(browser, baseURL, "deputy"));
  await nadia.section("Service Configuration").click();
  await nadia.page.route(
    "**/pathways",
    async (route) => {
      // The request is carried out on the server and its answer thrown away, so the page sees a
      // failure although the pathway exists.
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await nadia.press("New Pathway");
  await nadia.dialog.getByRole("textbox").fill("Hair loss");
  await nadia.press("Done", nadia.dialog);
  await expect(nadia.heading).toHaveText("Hair loss");
  await expect(nadia.dialog).toBeHidden();

  await nadia.open("Attachments");
  const prompt = nadia.settings.getByRole("textbox", { name: "Attachment prompt" });
  await prompt.fill("A picture from above");
  // The deputy opens the tree only now, when the pathway is already stored, and deletes it while
  // Nadia's text for it is unsaved.
  await deputy.section("Service Configuration").click();
  await deputy.node("Hair loss").click();
  await deputy.press("Delete");
  await deputy.press("Yes", deputy.dialog);
  await expect(deputy.node("Hair loss")).toBeHidden();

  await nadia.press("Save");
  await expect(nadia.dialog).toContainText("Somebody else has deleted this pathway.");
  await nadia.press("OK", nadia.dialog);
  await expect(prompt).toHaveValue("A picture from above");
  // The text can no longer be saved, so leaving the node has to be confirmed. Only then does the
  // deleted pathway go from Nadia's tree.
  await nadia.node("Other").click();
  await nadia.press("Leave", nadia.dialog);
  await expect(nadia.heading).toHaveText("Other");
  await expect(nadia.node("Hair loss")).toBeHidden();
});
