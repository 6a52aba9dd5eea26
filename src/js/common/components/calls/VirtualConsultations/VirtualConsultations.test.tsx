/*
 * Renders the whole consultations page against a real store state, but with a dispatch that only
 * records. What the components ask for therefore never changes the state; a test plays the
 * server's part itself by feeding in the next answer. Each recorded entry also says whether a
 * dialog was open at that moment, which makes the order of closing and dispatching testable.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { recordActions } from "../../../actions/fixture";
import { UserActions } from "../../../actions/UserActions";
import type { PatientFolderRecord } from "../../../records/files/PatientFolderRecord";
import type { VirtualConsultation } from "../../../records/patients/PatientInteraction";
import { storeAfter } from "../../../reducers/fixture";
import { http } from "../../../utils/server/http";

// The components take these action creators out of UserActions.Actions while their modules load,
// so the recording has to be in place before the import below.
recordActions(UserActions.Actions, "FetchVirtualConsultations", "CreateVirtualConsultationNotes");
const { VirtualConsultations } = await import(".");

/**
 * One number serves as the id of folder, consultation and file, so folders made with different
 * numbers never count as the same one.
 */
const folderOf = (id: number, name: string): PatientFolderRecord => ({
  id,
  consultationId: id,
  selectedFileId: id,
  files: [{ id, name, contentType: "image/jpeg" }],
});

/**
 * Dated by position: three texts get the dates 0, 1 and 2, which keeps their keys apart.
 */
const noted = (...notes: string[]) => notes.map((text, index) => ({ dateCreated: index, notes: text }));

/**
 * Three cases for the notes: several, the first with a line break; a single one; and none at all,
 * there without a folder too.
 */
const ITEMS: VirtualConsultation[] = [
  {
    id: 71,
    patient: { id: 1, surname: "Bell" },
    notes: noted("Rash\nfaded", "Rang", "Wrote"),
    folder: folderOf(1, "shin.jpg"),
  },
  { id: 72, patient: { id: 2, surname: "Cole" }, notes: noted("Well"), folder: folderOf(2, "ear.jpg") },
  { id: 73, patient: { id: 3, surname: "Dunn" } },
];

/** What was asked for: each action with its fields, and whether the notes were still open. */
let asked: unknown[] = [];
beforeEach(async () => {
  asked = [];
  await page.viewport(1280, 800);
});

const dialog = () => page.getByRole("dialog");

/**
 * Fills the store with one page of answers, and with the opened file if there is one, then
 * renders. The function it returns feeds in another answer and renders again with the new state.
 */
async function show(opened = {}) {
  const { getState, dispatch } = storeAfter();
  // A count of 25 at 10 a page makes three pages, though only three rows are delivered.
  const fetched = (filter: string | null) =>
    dispatch({ type: "FetchedVirtualConsultations", args: { items: ITEMS, count: 25, max: 10, offset: 0, filter } });
  fetched(null);
  dispatch({ type: "VCSelectedVCFile", args: opened });
  const record = (action: unknown) => {
    const [name, args] = action as [string, { item?: { get(key: "id"): unknown } }];
    const isOpen = dialog().elements().length > 0;
    // An action about a consultation is noted by the id alone, since the whole record would be
    // tedious to compare. The word "open" is added only when a dialog is in the document.
    asked.push([name, args.item ? args.item.get("id") : args, ...(isOpen ? ["open"] : [])]);
  };
  const list = () => <VirtualConsultations store={getState()} dispatch={record as never} />;
  const { rerender } = await render(list());
  return async (filter: string | null) => {
    fetched(filter);
    await rerender(list());
  };
}

const row = (surname: string) => page.getByRole("row").filter({ hasText: surname.toUpperCase() });

test("the list is searched from its start, and turned page by page", async () => {
  const showFetched = await show();
  const field = page.getByLabelText("Search virtual consultations");
  await userEvent.type(field, "943 476{Enter}");
  await showFetched("943 476");
  await expect.element(field).toHaveValue("943 476");
  // The third page starts at (3 - 1) * 10 = 20.
  await page.getByRole("combobox", { name: "Page" }).selectOptions("3");
  expect(asked).toEqual([
    ["FetchVirtualConsultations", { offset: 0, filter: "943 476" }],
    ["FetchVirtualConsultations", { offset: 20 }],
  ]);
  // An answer without a filter has to empty the field, even though the user typed in it.
  await showFetched(null);
  await expect.element(field).toHaveValue("");
});

test("a row tells how many notes there are, and takes another without being opened", async () => {
  await show();
  for (const [surname, notes] of [
    ["Bell", "Rash faded [3]"],
    ["Cole", "Well"],
    ["Dunn", "-"],
  ] as const) {
    // The line break in Bell's first note counts as a space when texts are matched, and the [3] is
    // the number of her notes.
    await expect.element(row(surname).getByRole("cell").nth(4)).toHaveTextContent(notes);
  }
  // This button lies inside a row that opens on click. Had the click opened the notes, the next
  // steps would find the wrong consultation.
  await row("Bell").getByTitle("Add notes").click();

  await row("Dunn").click();
  await expect.element(dialog()).toHaveTextContent(/Notes is empty.*No files shared/);
  await dialog().getByRole("button", { name: "Add note" }).click();
  // Neither entry ends in "open": the first never had a dialog, and for the second the notes were
  // closed before the action was dispatched.
  expect(asked).toEqual([
    ["CreateVirtualConsultationNotes", 71],
    ["CreateVirtualConsultationNotes", 73],
  ]);
});

test("a file that was left open is not shown with another patient's notes", async () => {
  // The store still has folder 1 open with its lightbox, while Cole's consultation has folder 2.
  await show({ folder: folderOf(1, "shin.jpg"), showLightbox: true });
  await row("Cole").click();
  await expect.element(dialog().getByAltText("ear.jpg")).toBeVisible();
  expect(page.getByAltText("shin.jpg").elements()).toEqual([]);
  // The lightbox must not carry over either, so the notes are the only dialog.
  expect(dialog().elements()).toHaveLength(1);
});

test("the running consultations are asked for whenever they are opened", async () => {
  const running = {
    patient: { fullName: "Ann Bell" },
    inviteDate: "23/12/2026 14:50",
    reOpenLink: "#/videoconsultation/1/74",
  };
  // The first request finds one consultation and later ones find none, so "No records" can only
  // come from asking a second time.
  const request = vi
    .spyOn(http, "postJson")
    .mockResolvedValueOnce({ items: [running] })
    .mockResolvedValue({ items: [] });
  await show();
  const button = page.getByRole("button", { name: "Active Consultations" });
  await button.click();
  const link = dialog().getByRole("link", { name: "Reopen" });
  await expect.element(link).toHaveAttribute("href", running.reOpenLink);
  await link.click();
  await expect.element(dialog()).not.toBeInTheDocument();
  expect(request).toHaveBeenCalledOnce();
  await button.click();
  await expect.element(dialog()).toHaveTextContent("No records");
  // Following the link has changed the hash of the test page, which is put back here.
  window.location.hash = "";
});
