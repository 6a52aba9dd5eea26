/*
 * Runs the correspondence list in a browser against a store filled by hand, covering search,
 * paging, the cells of a row, the opened letter and the empty list. The store is read once for
 * each rendering, and what the list dispatches is only recorded, so a click on a page or a search
 * never changes the rows shown.
 */
import { beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { recordActions } from "../../../actions/fixture";
import { UserActions } from "../../../actions/UserActions";
import type { CorrespondenceRecord } from "../../../records/patients/CorrespondenceRecord";
import { storeAfter } from "../../../reducers/fixture";

// This has to come before the import below: the list and its table take `FetchCorrespondence` out
// of the actions as soon as they are loaded, and would otherwise hold the real one. That is why
// `Correspondence` is imported dynamically.
recordActions(UserActions.Actions, "FetchCorrespondence");
const { Correspondence } = await import(".");

/**
 * The patients come in both forms, nested in `patientRecord` for Bell and flat for the others. Fox
 * has a restricted address, and Dunn a date that cannot be read as one.
 */
const ITEMS: CorrespondenceRecord[] = [
  {
    id: 71,
    type: "EMAIL",
    dateCreated: "23/12/2026 2:05 pm",
    patient: { patientRecord: { id: 1, firstName: "Ann", surname: "Bell", fullName: "Ann Bell" } },
    recipients: ["a@nhs.net", "b@nhs.net"],
    body: "The rash\nhas faded",
    readByRecipient: true,
    recipientName: "Dr Cole",
    recipientAddress: "City Hospital, Northmoor",
  },
  {
    id: 74,
    type: "EMAIL",
    patient: { surname: "Fox", fullName: "Fay Fox", address: "9 Elm Road", sensitive: "R" },
    recipients: [],
    ccPatient: true,
  },
  { id: 72, type: "SMS", dateCreated: "soon", patient: { id: 2, surname: "Dunn" }, body: "Please\nring us" },
  { id: 73, type: "SMS", patient: { id: 3, surname: "Eden" }, body: "Thanks", readByRecipient: true },
];

const SENDER = { name: "Dr Helen Marsh", company: "Abbey Lane Surgery", logo: null };

const row = (surname: string) => page.getByRole("row").filter({ hasText: surname.toUpperCase() });
const dialog = () => page.getByRole("dialog");

let asked: unknown[] = [];
beforeEach(async () => {
  asked = [];
  await page.viewport(1280, 800);
});

/** Without `items` the server has not answered yet. */
async function show(items?: CorrespondenceRecord[]) {
  const { getState, dispatch } = storeAfter();
  // An empty list gets the count 0, any other 25, which at 10 to a page makes three pages however
  // few rows are given.
  const answer = items && { items, count: items.length && 25, max: 10, offset: 0, filter: null };
  if (answer) {
    dispatch({ type: "FetchedCorrespondence", args: answer });
    dispatch({ type: "NoteLoad", args: { name: "correspondence", asked: "", load: "loaded" } });
  }
  const record = (action: unknown) => asked.push(action);
  return render(<Correspondence store={getState()} dispatch={record as never} sender={SENDER} />);
}

test("the list is searched from its start, and turned page by page", async () => {
  await show(ITEMS);
  const field = page.getByLabelText("Search correspondences");
  await userEvent.type(field, "943 476{Enter}");
  await userEvent.clear(field);
  await page.getByRole("button", { name: "Search" }).click();
  await page.getByRole("combobox", { name: "Page" }).selectOptions("3");
  // Enter and the button both start at offset 0, and the emptied field asks for the whole list
  // with an empty text. Page 3 begins at offset 20, after two pages of 10.
  expect(asked).toEqual([
    ["FetchCorrespondence", { offset: 0, filter: "943 476" }],
    ["FetchCorrespondence", { offset: 0, filter: "" }],
    ["FetchCorrespondence", { offset: 20 }],
  ]);
});

test("a row tells when it was sent, to whom, and whether a text message was read", async () => {
  await show(ITEMS);
  // Cells that show an icon are read by its label, the others by their text.
  const texts = (surname: string) =>
    row(surname)
      .getByRole("cell")
      .elements()
      .map((cell) => cell.querySelector("[role=img]")?.getAttribute("aria-label") ?? cell.textContent);
  // Six columns give five texts, because the patient's cell is a row header and not a plain cell.
  // The last one is empty although the message was read: only text messages tell that.
  expect(texts("Bell")).toEqual(["Email", "23/12/20262:05 pm", "a@nhs.net, b@nhs.net", "The rash\nhas faded", ""]);
  expect(texts("Dunn")).toMatchObject({ 0: "Text message", 1: " - ", 4: "Not read" });
  expect(texts("Eden")).toMatchObject({ 4: "Read" });
});

test("a letter opens on the clinician's own paper, a text message as it is", async () => {
  await show(ITEMS);
  await row("Bell").click();
  await expect.element(dialog()).toHaveTextContent(/Correspondence ID: 71/);
  const letter = /Dr Helen Marsh.*City Hospital.*Dear Dr Cole,.*RE: Ann Bell.*The rash has faded.*Best regards,/;
  await expect.element(dialog()).toHaveTextContent(letter);
  await dialog().getByRole("button", { name: "Close" }).click();

  // The copy line names the patient, but a restricted address must appear nowhere in the dialog.
  await row("Fox").click();
  await expect.element(dialog()).toHaveTextContent("cc: Fay Fox");
  await expect.element(dialog()).not.toHaveTextContent("9 Elm Road");
  await dialog().getByRole("button", { name: "Close" }).click();

  await row("Dunn").click();
  await expect.element(dialog().getByText("Please ring us")).toBeVisible();
  await expect.element(dialog()).not.toHaveTextContent("Best regards");
  // Opening a letter asks the server for nothing, as the row already holds all of it.
  expect(asked).toEqual([]);
});

test("whoever has married and moved since is named above the letter, which stays as it was sent", async () => {
  const patient = { surname: "Day", fullName: "Ann Day", address: "1 New Street" };
  // The header shows today's name and address, while the letter and its copy line keep those in
  // `patientThen`.
  await show([
    { id: 75, type: "EMAIL", patient, patientThen: { fullName: "Ann Bell", address: "9 Elm Road" }, ccPatient: true },
  ]);
  await row("Day").click();
  await expect.element(dialog()).toHaveTextContent(/DAY.*1 New Street.*RE: Ann Bell.*cc: Ann Bell, 9 Elm Road/);
});

test("without any there is only a hint, once the server has said so", async () => {
  const hint = page.getByText("You have no correspondence.");
  const { unmount } = await show();
  // Waiting for the search field first makes sure that the page is drawn before the hint is found
  // missing.
  await expect.element(page.getByLabelText("Search correspondences")).toBeVisible();
  expect(hint.elements()).toEqual([]);
  await unmount();
  await show([]);
  await expect.element(hint).toBeVisible();
  expect(page.getByRole("table").elements()).toEqual([]);
});
