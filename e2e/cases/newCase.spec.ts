/*
 * Goes through the wizard for a new case along its different ways: a patient found by number, one
 * entered by hand, a change of patient halfway, and the browser's Back. Two things tell how far it
 * got and what it did: the number or heading of the current step, and wizard.sent, the list of
 * requests as text. Each test signs in for itself and shares nothing with the others but the name
 * of the hospital.
 */
import { ReferrerPage } from "../pages/ReferrerPage";
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

const GENERAL = "Northmoor General Hospital";

test("a case is started for a patient found by number", async ({ page }) => {
  const wizard = new WizardPage(page);
  const referrerPage = new ReferrerPage(page);
  await signIn(page, "referrer");
  await referrerPage.closeGreeting();
  await referrerPage.area("Inbox").click();
  await page.getByRole("button", { name: "Start New Case" }).click();

  await test.step("the field waits for the next number once a patient is turned down", async () => {
    await wizard.nhsNumber.pressSequentially("9434765870");
    await wizard.dialog.getByRole("button", { name: "Cancel" }).click();
    await expect(wizard.nhsNumber).toHaveValue("");
    // pressSequentially() would focus the field by itself, so this line alone shows that the focus
    // came back after Cancel.
    await expect(wizard.nhsNumber).toBeFocused();
  });

  await test.step("the tenth digit looks the patient up", async () => {
    await wizard.nhsNumber.pressSequentially("9434765919");
    await expect(wizard.dialog).toContainText("Margaret ELLISON");
    await wizard.confirmPatient();
  });

  await test.step("the service says how it can be reached", async () => {
    await wizard.chooseService(GENERAL, "Rashes and eczema");
    await expect(wizard.options).toBeVisible();
    await wizard.button("Call Direct").click();
  });

  await test.step("the call is created once it is known where the report goes", async () => {
    await wizard.button("Select and continue").click();
    await expect(wizard.steps).toHaveText("4");
    // The last request has to be the one that creates the case. The folder's number may be any,
    // and the pattern is open at its end, so that further parameters may follow.
    expect(wizard.sent.at(-1)).toMatch(
      /\/create specialityId=1&nhsNumber=9434765919&patientFolderId=\d+&callback=false/,
    );
  });
});

test("whoever types a number at once goes on with that patient, also while the page still learns who they are", async ({
  page,
}) => {
  const wizard = new WizardPage(page);
  // Only the first request for the current user fails. The route has to be there before the
  // sign-in, or that request would slip past it.
  await page.route("**/user/current*", (route) => route.fulfill({ status: 500 }), { times: 1 });
  await signIn(page, "referrer");
  await wizard.nhsNumber.pressSequentially("9434765919");
  await wizard.confirmPatient();
  await expect(wizard.steps).toHaveText("2");
});

test("a case is started for a patient whom the register does not know", async ({ page }) => {
  const wizard = new WizardPage(page);
  await signIn(page, "salaried");
  await wizard.button("Search by patient details.").click();
  // The keys are the names of the fields on the page, so the loops can fill in the search and
  // later the dialog from the same values.
  const details = { "First Name": "Zoe", Surname: "Unheard", "Date of birth": "03/02/1999" };
  for (const [name, value] of Object.entries(details)) await page.getByRole("textbox", { name }).fill(value);
  await wizard.button("Search for patient").click();

  await test.step("the record is made by hand", async () => {
    await wizard.dialog.getByRole("button", { name: "add patient details manually" }).click();
    const values = { ...details, "Post Code": "NM1 1AA" };
    for (const [name, value] of Object.entries(values)) {
      await wizard.dialog.getByRole("textbox", { name, exact: true }).fill(value);
    }
    await wizard.dialog.getByRole("combobox", { name: "Gender" }).selectOption("female");
    await wizard.dialog.getByRole("checkbox").check();
    await wizard.dialog.getByRole("button", { name: "Next" }).click();
  });

  await test.step("the case goes on with it", async () => {
    await wizard.chooseService(GENERAL, "Gastroenterology");
    // getByText() ignores upper and lower case, so this checks the order, surname before first
    // name, and not the capitals.
    await expect(page.getByText("UNHEARD, Zoe")).toBeVisible();
    await expect(wizard.options).toBeVisible();
    await wizard.button("dEvedude").click();
    await expect(wizard.heading("Select where the completed specialist report should be sent")).toBeVisible();
  });
});

test("going back to another patient leaves nothing of the first", async ({ page }) => {
  const wizard = new WizardPage(page);
  await signIn(page, "registrar");
  await wizard.findPatient("9434765870");
  await wizard.chooseService(GENERAL, "Cardiology");
  await wizard.button("Heart failure").click();
  // This text, like the patient and the pathway, is what must not turn up again in the second
  // half.
  await wizard.dialog.getByRole("textbox").fill("Ankles swollen since May");
  await wizard.dialog.getByRole("button", { name: "Next" }).click();
  await expect(wizard.steps).toHaveText("3");

  await test.step("back to the first step", async () => {
    // From step 3 to step 1 it takes three presses and not two, since one step can have more than
    // one screen.
    await wizard.button("Go back").click();
    await wizard.button("Go back").click();
    await wizard.button("Go back").click();
    await expect(wizard.steps).toHaveText("1");
  });

  await test.step("and on with somebody else", async () => {
    // The requests made for the first patient rightly carry their number and have to go, or the
    // last check would find them. The array is emptied in place, so that requests added to it
    // later are still seen here.
    wizard.sent.length = 0;
    await wizard.findPatient("9000000041");
    await wizard.chooseService(GENERAL, "Rashes and eczema");
    await wizard.button("Call Back").click();
    await wizard.button("Select and continue").click();
    await expect(wizard.steps).toHaveText("4");
    // This comes before the check for what is absent, which an empty list would pass as well.
    expect(wizard.sent.some((request) => request.includes("9000000041"))).toBe(true);
    expect(wizard.sent.join("\n")).not.toMatch(/9434765870|Ankles|pathwayId=22/);
  });
});

test("the browser's Back leads through a new case as its own button does", async ({ page }) => {
  const wizard = new WizardPage(page);
  const referrerPage = new ReferrerPage(page);
  await signIn(page, "registrar");

  await test.step("from a written request only after the question, which stays", async () => {
    await wizard.choose("Rashes and eczema", "dEvedude");
    await expect(wizard.heading("Complete the form")).toBeVisible();
    // The two words only say what each round is for. The first Back brings up the question, and
    // the second, with the question still open, must neither close it nor leave the form.
    for (const _ of ["asks", "waits for the answer"]) {
      await wizard.stepBack();
      await expect(wizard.dialog).toContainText("This form will be discarded if you go back.");
    }
    await wizard.dialog.getByRole("button", { name: "Go back" }).click();
    await expect(wizard.heading("Select where the completed specialist report should be sent")).toBeVisible();
  });

  await test.step("and on to the patient", async () => {
    // The screens in reverse order, one Back for each. Waiting for the heading keeps the next Back
    // from coming before the page has followed the last.
    for (const heading of ["Select service and pathway", "Select a provider organisation", "Search for the patient"]) {
      await wizard.stepBack();
      await expect(wizard.heading(heading)).toBeVisible();
    }
  });

  await test.step("or to the record from which the case was begun", async () => {
    // A case begun from a record has its patient already, so the wizard starts with the provider.
    // Back from there has to lead to the record and not to the patient search.
    await referrerPage.area("Patients").click();
    await referrerPage.rows("Ivy THORNE").click();
    await page.getByTitle("Start a new case").click();
    await wizard.button("Northmoor General Hospital").click();
    await wizard.stepBack();
    await expect(wizard.heading("Select a provider organisation")).toBeVisible();
    await wizard.stepBack();
    await expect(referrerPage.trail).toContainText("Ivy Thorne");
  });
});
