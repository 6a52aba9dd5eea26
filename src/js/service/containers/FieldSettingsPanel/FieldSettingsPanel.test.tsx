/*
 * Runs the whole form designer in a real browser and checks how the settings panel changes the
 * stored form. Each test opens a form through `openField`, works the controls as a user would, and
 * then compares what the controls show with what `field()` reads from the store. Image compression
 * and the file dialog are replaced, so pictures arrive when a test wants them to. Several tests
 * move the focus with a tab, because some values are settled on leaving a control.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { laterAnswer } from "../../../common/actions/fixture";
import { ReferralFormActions } from "../../../common/actions/ReferralFormActions";
import type { ReferralForm, ReferralFormField } from "../../../common/records/forms/ReferralForm";
import { persist } from "../../../common/utils/store/persistent";
import { openForms } from "../ReferralFormsManager/fixture";

/**
 * Vitest moves `vi.mock` calls above the imports. A plain constant would not be initialised yet
 * when the factory below reads it, so it has to be hoisted too.
 */
const scaled = vi.hoisted(() => vi.fn<() => Promise<Blob>>());
vi.mock("../../../platform/imageCompressor", () => ({ compressImage: scaled }));
// The file is chosen at once, so the compression is the one step whose timing a test controls.
vi.mock("../../../common/utils/files/chooseFiles", () => ({ chooseFiles: async () => [new File([], "mole.png")] }));

const { SelectReferralFormField } = ReferralFormActions.Actions;

/**
 * Field 2 waits for field 1, and field 3 is free. Ids are numbers, but `dependentFieldId` holds
 * them as text.
 */
const ASKED: ReferralFormField[] = [
  { id: 1, componentType: "Radios", name: "<p>Is it <b>new</b>?</p>", description: "No\nYes" },
  { id: 2, componentType: "Select", name: "Where?", description: "Arm\nLeg", dependentFieldId: "1" },
  { id: 3, componentType: "Text", name: "Since when?" },
];

/** The first of these fields is selected. */
async function openField(...fields: ReferralFormField[]) {
  // Two tracks make 2 the highest row, which the first test relies on.
  const form: ReferralForm = { id: 7, name: "Lesion", gridTemplateRows: "1fr 1fr", fields };
  const designer = await openForms({ forms: [form] });
  // The store takes a persistent record, so the plain field is converted; undefined clears the
  // selection.
  const select = (field: ReferralFormField | undefined) =>
    designer.dispatch(SelectReferralFormField(field ? persist(field) : null));
  select(fields[0]);
  // `field` reads the form at each call, so it gives the state after the latest action and not
  // that of the opening.
  return { ...designer, select, field: (index = 0) => designer.form()?.fields[index] };
}

/**
 * Reads the option elements of a native select, the "- Please select -" entry included.
 */
const optionsOf = (label: string): (string | null)[] =>
  [...page.getByLabelText(label, { exact: true }).element().querySelectorAll("option")].map((one) => one.textContent);

test("whoever comes to an unplaced field's row places it; what is typed stays as typed until it is left", async () => {
  const { field } = await openField({ id: 1, componentType: "Text" });
  const row = page.getByLabelText("Row", { exact: true });
  await row.click();
  await expect.element(row).toHaveValue(1);
  // Coming to the box puts 1 in it and selects it. The selection is made again in a timeout after
  // a mouse press, hence the polling.
  await expect.poll(() => getSelection()?.toString()).toBe("1");
  await userEvent.keyboard("{Backspace}");
  await expect.element(row).toHaveValue(null);
  await userEvent.keyboard("9");
  await expect.element(row).toHaveValue(9);
  await userEvent.tab();
  // The 9 is limited on leaving: the smaller of 9 and 2 rows is 2.
  await expect.element(row).toHaveValue(2);
  expect(field()).toMatchObject({ row: 2 });
  // Row 2 of 2 is the last, so there is nothing to step to.
  await expect.element(page.getByRole("button", { name: "Next row" })).toBeDisabled();
});

// The bound typed last wins and pulls the other along when they would cross: a minimum of 10 above
// a maximum of 9 makes both 10. A bound that was not set stays undefined.
test.each<[field: Partial<ReferralFormField>, left: string, typed: string, bounds: unknown[]]>([
  [{ componentType: "Number", numericValueMax: 9 }, "Min Value", "10", ["10", "10"]],
  [{ componentType: "Number", numericValueMin: "9" }, "Max Value", "-1", ["-1", "-1"]],
  [{ componentType: "Number" }, "Min Value", "10", ["10", undefined]],
  [{ componentType: "FileUpload", numericValueMax: 2 }, "Minimum Number of Uploadable Files", "3", [3, 3]],
])("with %o, '%s' set to %s leaves room for an answer", async (given, left, typed, bounds) => {
  const { field } = await openField({ id: 1, componentType: "Number", ...given });
  await page.getByLabelText(left).fill(typed);
  await userEvent.tab();
  await userEvent.tab();
  expect([field()?.numericValueMin, field()?.numericValueMax]).toEqual(bounds);
});

test("a bound with a comma is refused until it is mended", async () => {
  const { field } = await openField({ id: 1, componentType: "Number" });
  const highest = page.getByLabelText("Max Value");
  await highest.click();
  await userEvent.keyboard("6,5");
  await userEvent.tab();
  await expect.element(highest).toHaveValue("6,5");
  await expect.element(page.getByRole("alert")).toBeVisible();
  // While the text is refused, the stored bound is an empty string, neither 6 nor 65, though the
  // box keeps "6,5" to be mended.
  expect(field()?.numericValueMax).toBe("");
  await highest.fill("6.5");
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
  expect(field()?.numericValueMax).toBe("6.5");
});

test("a picture that is ready late is not given to the field that is selected by then", async () => {
  const late = laterAnswer<Blob>();
  // The first compression stays pending until `late.give`; later ones answer at once with "x",
  // which is "eA==" in base64.
  scaled.mockReturnValueOnce(late.answer).mockResolvedValue(new Blob(["x"], { type: "image/jpeg" }));
  const { select, form, field } = await openField(...ASKED);
  const choose = page.getByRole("button", { name: "Choose the desktop picture" });
  await choose.click();
  // The first compression must have begun before the selection moves, or the second press could be
  // the one that gets the pending answer.
  await expect.poll(() => scaled.mock.calls.length).toBe(1);
  select(ASKED[1]);
  late.give(new Blob(["late"]));
  await choose.click();
  await expect.poll(() => field(1)?.pictureDesktop).toEqual({ id: null, data: "data:image/jpeg;base64,eA==" });
  // The late picture is dropped altogether: field 1, for which it was chosen, stays without one
  // too.
  expect(form()?.fields.map((one) => Boolean(one.pictureDesktop))).toEqual([false, true, false]);
});

test("a question waits for another one's answer, and never for one that waits for it", async () => {
  const { select, field } = await openField(...ASKED);
  // Field 2 already waits for field 1, so offering it here would close a circle. The text field
  // isn't offered either.
  expect(optionsOf("Dependent field")).toEqual(["- Please select -"]);
  select(ASKED[2]);
  // The first prompt is stored as HTML, but listed as plain text.
  await expect.poll(() => optionsOf("Dependent field")).toEqual(["- Please select -", "Is it new?", "Where?"]);
  await page.getByLabelText("Dependent field").selectOptions("Where?");
  // Choosing a question also sets its first option as the awaited answer, so the condition is
  // complete at once.
  expect(field(2)).toMatchObject({ dependentFieldId: "2", dependentValue: "Arm" });
  await page.getByLabelText("Dependent value").selectOptions("Leg");
  expect(field(2)?.dependentValue).toBe("Leg");
});

test("a question that can't be asked any more shows what it waits for", async () => {
  // "Perhaps" is not among the options No and Yes, and the question asked comes after the one that
  // waits for it. Both stored values must still be shown.
  const [asked, waiting] = [ASKED[0], { ...ASKED[1], dependentValue: "Perhaps" }] as ReferralFormField[];
  const { field } = await openField(waiting, { ...asked, componentType: "MultiCheckbox" });
  await expect.element(page.getByLabelText("Dependent field")).toHaveValue("1");
  await expect.element(page.getByLabelText("Dependent value")).toHaveValue("Perhaps");
  await page.getByLabelText("Dependent value").selectOptions("No");
  expect(field()?.dependentValue).toBe("No");
});

test("a question follows its option through one change after the other", async () => {
  const waiting = { ...ASKED[1], dependentValue: "Yes" } as ReferralFormField;
  const { field } = await openField(ASKED[0] as ReferralFormField, waiting);
  const options = page.getByLabelText("Options");
  // The first text renames the awaited second line; the second text puts a line above it and so
  // moves it to third place. Each change is settled by leaving the box.
  for (const text of ["No\nYes, it is", "No\nPerhaps\nYes, it is"]) {
    await options.fill(text);
    await userEvent.tab();
  }
  expect(field(1)).toMatchObject({ dependentFieldId: "1", dependentValue: "Yes, it is" });
});

test("rows of a spreadsheet are pasted as options, without one that has no name", async () => {
  const { field } = await openField({ id: 1, componentType: "Select", description: "Arm\n" });
  const options = page.getByLabelText("Options");
  await options.click();
  // Puts the cursor behind the last line break, where a pasted trailing break would add an empty
  // option.
  await userEvent.keyboard("{Control>}{End}{/Control}");
  const clipboardData = new DataTransfer();
  clipboardData.setData("text/plain", "Leg\r\nTrunk\r\n");
  const paste = () =>
    options.element().dispatchEvent(new ClipboardEvent("paste", { clipboardData, bubbles: true, cancelable: true }));
  paste();
  expect(field()?.description).toBe("Arm\nLeg\nTrunk");
  await userEvent.keyboard("{Control>}{Home}{/Control}");
  // With the cursor before "Arm", the handler returns early, as the trailing break is needed to
  // keep "Trunk" and "Arm" apart.
  expect(paste(), "above other options the browser pastes as ever").toBe(true);
});

test("a service's list of types has those for questionnaires only where one is in use", async () => {
  const { select } = await openField({ id: 1, componentType: "ThankPageText" }, { id: 2, componentType: "Date" });
  const type = page.getByLabelText("Type", { exact: true });
  await expect.element(type).toHaveValue("ThankPageText");
  // Of the 14 kinds, two are for practices: 12 remain, and the one in use makes 13.
  expect(optionsOf("Type")).toHaveLength(13);
  select({ id: 2, componentType: "Date" });
  await expect.element(type).toHaveValue("Date");
  expect(optionsOf("Type")).toHaveLength(12);
});

test("a text leaves the reports only when its writer agrees", async () => {
  const { field } = await openField({ id: 1, componentType: "StaticText", name: "Urgent cases: call" });
  const included = page.getByRole("checkbox", { name: "Yes" });
  await included.click();
  await page.getByRole("button", { name: "No", exact: true }).click();
  // Refusing leaves the stored flag alone, so the same box can be pressed again for the second
  // answer.
  await expect.element(included).toBeChecked();
  await included.click();
  await page.getByRole("dialog").getByRole("button", { name: "Yes", exact: true }).click();
  await expect.element(included).not.toBeChecked();
  expect(field()?.hideOnReport).toBe(true);
});
