/*
 * Drives the outcomes tab in a real browser, against the server in memory that `openSettings`
 * provides. The tests act through roles and labels as a user would, then compare the edited
 * settings in the store, or the requests that were sent. Between them they cover adding, the
 * mailbox, moving, a pathway's own list, icons, the questions about an outcome, intermediate
 * services and lost eRS links.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { laterAnswer } from "../../../../../common/actions/fixture";
import type { OutcomeDefinition } from "../../../../../common/records/cases/OutcomeDefinition";
import type { ServiceRecord } from "../../../../../common/records/services/ServiceRecord";
import { chooseFiles } from "../../../../../common/utils/files/chooseFiles";
import { ADDRESS } from "../../../../actions/fixture";
import { openSettings } from "../../fixture";

// A browser's file picker can't be operated from a test, so each test says what was chosen through
// this mock.
vi.mock("../../../../../common/utils/files/chooseFiles");

/**
 * The mailbox has a leading blank and an empty part on purpose, to show how the dialog tidies it.
 */
const ADVICE: OutcomeDefinition = {
  id: 1,
  name: "Advice given",
  erocCategory: "10",
  mailbox: " ann@nhs.net, ,bob@nhs.net",
};
const REVIEW: OutcomeDefinition = { id: 2, name: "Review by the GP", erocCategory: "11" };
const REJECTED: OutcomeDefinition = { id: 3, name: "Rejected", erocCategory: "40" };

/**
 * Starts with three outcomes unless `fields` brings its own. `outcomes` and `names` are functions
 * because they have to read the store anew at each call.
 */
async function open(fields: Partial<ServiceRecord> = {}, answers = {}) {
  const specialistOutcomes = [ADVICE, REVIEW, REJECTED];
  const settings = await openSettings("Outcomes", { specialistOutcomes, ...fields }, answers);
  const outcomes = () => settings.edited().specialistOutcomes ?? [];
  return { ...settings, outcomes, names: () => outcomes().map(({ name }) => name) };
}

const item = (name: string) => page.getByRole("listitem", { name, exact: true });
const press = (name: string) => page.getByRole("button", { name, exact: true }).click();
const inDialog = () => page.getByRole("dialog");

/**
 * Opens the named list and picks the option by its title, which has to match exactly.
 */
async function choose(list: string, option: string): Promise<void> {
  await userEvent.click(page.getByRole("combobox", { name: list }));
  await userEvent.click(page.getByTitle(option, { exact: true }));
}

test("a new outcome needs a name that is not too long, and a category; Enter adds it and saves nothing", async () => {
  const { outcomes } = await open({ specialistOutcomes: [] });
  const saveSoon = vi.fn();
  // Listens on the window, where a submit event arrives by bubbling from whichever form it was
  // raised in.
  window.addEventListener("submit", saveSoon);
  await expect.element(page.getByText("No specialist outcomes defined")).toBeVisible();
  const name = page.getByRole("textbox", { name: "Name of new outcome" });
  const category = page.getByRole("combobox", { name: "NHS England EROC outcome" });

  await press("Add outcome");
  await expect.element(name).toHaveAttribute("aria-invalid", "true");
  // Two blanks and 169 letters are 171 characters. The alert shows that the length is taken as
  // typed, although blanks at the ends are not kept.
  await name.fill(`  ${"a".repeat(169)}`);
  await press("Add outcome");
  await expect.element(inDialog()).toHaveTextContent("Name of the outcome must be less than 170 characters");
  await press("OK");
  // This name is no longer marked as wrong; the missing category alone keeps the outcome out.
  await name.fill("a".repeat(170));
  await userEvent.keyboard("{Enter}");
  await expect.element(name).toHaveAttribute("aria-invalid", "false");
  expect(outcomes()).toEqual([]);

  await userEvent.click(category);
  await userEvent.keyboard("{ArrowDown}{Enter}");
  await name.fill(" Seen ");
  await userEvent.keyboard("{Enter}");
  await expect.element(item("Seen")).toHaveTextContent("NHS England EROC outcome: 11 - Return to Referrer");
  // The name has lost its blanks, and the id carries the 13 digits of the time in milliseconds.
  expect(outcomes()).toEqual([{ id: expect.stringMatching(/^newOutcome\d{13}$/), name: "Seen", erocCategory: "11" }]);
  await expect.element(name).toHaveValue("");
  // Enter in the name field must add the outcome without submitting the settings form around it.
  expect(saveSoon).not.toHaveBeenCalled();
});

test("'Done' adds the mailbox that was typed last, unless nobody can receive reports there", async () => {
  const { outcomes, sent } = await open();
  await item("Advice given").getByRole("button", { name: "Mailbox that receives the reports" }).click();
  const address = inDialog().getByRole("textbox");
  await address.fill("carl@elsewhere.test");
  // The address isn't valid, so the dialog has to stay open: the next steps go on typing in it.
  await press("Done");
  await expect
    .element(page.getByText("The e-mail address carl@elsewhere.test is not a valid NHS mailbox."))
    .toBeVisible();
  await press("OK");
  await address.fill("carl@nhs.net");
  // Only the timeouts are faked, so that a delayed save can be brought forward below. They still
  // advance with real time, because the page needs them while the test goes on.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"], shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  await userEvent.keyboard("{Enter}");
  await press("Remove bob@nhs.net");
  await address.fill("eve@nhs.net");
  await press("Done");
  await expect.element(inDialog()).not.toBeInTheDocument();
  // Ann was there, Carl came by Enter, Bob was removed, and Eve was still in the field when "Done"
  // was pressed. The empty part and the leading blank are gone.
  expect(outcomes()[0]?.mailbox).toBe("ann@nhs.net,carl@nhs.net,eve@nhs.net");
  // Enter was meant for the dialog, and not for the settings around it, which it would save by then.
  await vi.advanceTimersByTimeAsync(2100);
  expect(sent()).toEqual([]);
});

test("by keyboard an outcome is moved to either end, and stays in hand", async () => {
  const { names } = await open();
  // Focused directly and not clicked, so that everything after this happens by keyboard.
  (item("Review by the GP").getByRole("button", { name: "Move up" }).element() as HTMLElement).focus();
  await userEvent.keyboard("{Enter}");
  await expect.poll(names).toEqual(["Review by the GP", "Advice given", "Rejected"]);
  // At the top there is no way further up, so the focus passes to the other button of the same
  // outcome.
  await expect.element(item("Review by the GP").getByRole("button", { name: "Move down" })).toHaveFocus();
  // Two presses take it from the first place over the second to the third, which only works if the
  // focus follows the outcome as the list is redrawn.
  await userEvent.keyboard("{Enter}");
  await userEvent.keyboard("{Enter}");
  await expect.poll(names).toEqual(["Advice given", "Rejected", "Review by the GP"]);
  await expect.element(item("Review by the GP").getByRole("button", { name: "Move up" })).toHaveFocus();
});

test("a pathway has the service's outcomes until it chooses its own, in its own order", async () => {
  const { edited } = await open({ pathways: [{ id: 1, name: "Murmurs" }] });
  // Undefined as long as the pathway has no list of its own.
  const own = () => edited().pathways?.[0]?.specialistOutcomes?.map(({ id, thisReplyable }) => [id, thisReplyable]);
  await page.getByText("Murmurs").click();
  await expect.element(item("Rejected")).toHaveTextContent("Rejected");
  // Inherited outcomes can only be looked at: not even the icon is a button.
  await expect.element(item("Rejected").getByRole("button")).not.toBeInTheDocument();

  // Chosen in this order, the pathway's list is Rejected, then Advice given; "Move up" below turns
  // it round.
  await choose("Search for outcome to add", "Rejected");
  await choose("Search for outcome to add", "Advice given");
  await expect.element(item("Advice given")).toHaveTextContent("Mailbox: ");
  await expect.element(item("Review by the GP")).not.toBeInTheDocument();
  // The role is enough to find it, because "Reply" is the only switch that a pathway offers.
  await item("Advice given").getByRole("switch").click();
  await item("Advice given").getByRole("button", { name: "Move up" }).click();
  expect(own()).toEqual([
    [1, true],
    [3, undefined],
  ]);
  // With the last of its own outcomes gone the pathway inherits again, which brings back an
  // outcome it had never chosen.
  for (const name of ["Advice given", "Rejected"]) {
    await item(name).getByRole("button", { name: "Remove outcome" }).click();
    await press("Yes");
  }
  await expect.element(item("Review by the GP")).toBeVisible();
});

test("an icon is a small PNG; one that is read while another node is chosen is nobody's", async () => {
  const { outcomes, edited } = await open({ pathways: [{ id: 1, name: "Murmurs" }] });
  const canvas = new OffscreenCanvas(400, 200);
  // The context isn't used, but some browsers refuse to convert a canvas that has never had one.
  canvas.getContext("2d");
  const photo = new File([await canvas.convertToBlob()], "photo.png");
  const chooseIcon = item("Review by the GP").getByRole("button", { name: "Choose an icon" });

  // Has the content of a PDF, so it can't be read as a picture, and the user is told so.
  vi.mocked(chooseFiles).mockResolvedValueOnce([new File(["%PDF"], "letter.pdf")]);
  await chooseIcon.click();
  await expect.element(page.getByText("This picture cannot be read. Please choose another one.")).toBeVisible();
  await press("OK");

  // Lets the test decide when the file arrives, here only after another node has been selected.
  const { answer, give: choosePhoto } = laterAnswer<File[]>();
  vi.mocked(chooseFiles).mockReturnValueOnce(answer);
  await chooseIcon.click();
  await page.getByText("Murmurs").click();
  await expect.element(page.getByRole("combobox", { name: "Search for outcome to add" })).toBeVisible();
  // The photo was meant for an outcome of the service, but by now the pathway is selected.
  choosePhoto([photo]);
  await page.getByRole("tree").getByText("Cardiology").click();
  vi.mocked(chooseFiles).mockResolvedValueOnce([photo]);
  await item("Rejected").getByRole("button", { name: "Choose an icon" }).click();

  // Only the second photo has landed. The outcome for which the late one was chosen still has no
  // icon. Polled, since compressing takes a while; the first 14 characters are enough to tell the
  // format.
  await expect
    .poll(() => outcomes().map(({ icon }) => icon?.slice(0, 14)))
    .toEqual([undefined, undefined, "data:image/png"]);
  // The late photo hasn't given the pathway a list of its own either.
  expect(edited().pathways).toEqual([{ id: 1, name: "Murmurs" }]);
  await item("Rejected").getByRole("button", { name: "Remove icon" }).click();
  // Removing leaves null and not a missing field.
  expect(outcomes()[2]?.icon).toBeNull();
});

test("what is asked about an outcome is kept as the server reads it", async () => {
  const { outcomes } = await open({
    forms: [{ id: 7, name: "Plan", fields: [] }],
    ersServiceLinks: [{ id: 5, serviceLabel: "Clinic", serviceId: 99 }],
  });
  const ask = (name: string) => item("Rejected").getByRole("button", { name }).click();
  await ask("Effective date in statistics");
  // A date field is filled with year, month and day in that order; the outcome keeps it with the
  // day first, as 05/03/2024.
  await userEvent.fill(inDialog().getByLabelText("Answer"), "2024-03-05");
  await press("Done");
  await ask("Select a form to use for this outcome");
  // Choosing the form already answers the question, so no "Done" follows.
  await choose("Answer", "Plan");
  await ask("Select linked eRS service");
  await choose("Service", "Clinic (99)");
  await press("Done");
  await ask("Edit name and category");
  await inDialog().getByRole("textbox", { name: "Name of outcome" }).fill("  Refused");
  await userEvent.keyboard("{Enter}");

  await expect.element(item("Refused")).toHaveTextContent("from 05/03/2024");
  // The form is kept twice, as a textual `formId` and as an object with just id and name, without
  // its fields. Of the link only the id is kept, and the name is exactly as typed.
  expect(outcomes()[2]).toEqual({
    id: 3,
    name: "  Refused",
    erocCategory: "40",
    effectiveDate: "05/03/2024",
    formId: "7",
    form: { id: 7, name: "Plan" },
    ersServiceLink: { id: 5 },
    isErs: true,
  });
});

test("an outcome goes on to an intermediate service at once, a new one with the settings", async () => {
  const redirect = `post ${ADDRESS}/outcomes/3/updateIntermediateOutcome`;
  // One outcome is already saved and the other has a provisional id, so both ways of storing a
  // redirect are used.
  const { outcomes, sent } = await open(
    {
      specialistOutcomes: [REJECTED, { ...REVIEW, id: "newOutcome1" }],
      intermediateServices: [{ id: 8, name: "Paediatrics", hospitalName: "Northmoor" }],
    },
    { [redirect]: { success: true } },
  );
  for (const name of ["Review by the GP", "Rejected"]) {
    // Switching on opens the dialog; the redirect is stored only by its "Save".
    await item(name)
      .getByRole("switch", { name: /intermediate service$/ })
      .click();
    await choose("Service", "Paediatrics");
    await inDialog().getByRole("button", { name: "Save" }).click();
    await expect.element(inDialog()).not.toBeInTheDocument();
  }
  expect(outcomes()[1]?.intermediateOutcome).toEqual({ serviceId: 8, id: undefined, outcomeId: "newOutcome1" });
  // Exactly two requests, in this order: the settings, then the redirect of outcome 3. The new
  // outcome's redirect has no request of its own.
  expect(sent().map(([name]) => name)).toEqual([`postJson ${ADDRESS}/settings`, redirect]);
});

test("an outcome without its e-RS link says so, until its manager has chosen what it does instead", async () => {
  const clinic = { serviceLabel: "Clinic", serviceId: 99, specialityCode: "C1", clinicTypeCode: "T1" };
  // The outcome refers to link 4, while the service has only link 5.
  const { outcomes } = await open({
    specialistOutcomes: [{ ...REJECTED, isErs: true, ersServiceLink: { id: 4 } }],
    ersServiceLinks: [{ ...clinic, id: 5, enabled: true, ifDefault: true }],
  });
  const ask = () => item("Rejected").getByRole("button", { name: "Select linked eRS service" }).click();
  const withheld = item("Rejected").getByText("Not offered to specialists");
  await ask();
  await expect.element(inDialog()).toHaveTextContent("- Please select -");
  // Nothing was chosen, so the lost link is written back and the outcome stays withheld, even
  // though link 5 is marked as the default.
  await press("Done");
  await expect.element(withheld).toBeVisible();
  expect(outcomes()[0]).toMatchObject({ isErs: true, ersServiceLink: { id: 4 } });
  await ask();
  await choose("Service", "Clinic (99)");
  await press("Done");
  // Link 5 is enabled and complete, so choosing it is enough to have the outcome offered again.
  await expect.element(withheld).not.toBeInTheDocument();
});
