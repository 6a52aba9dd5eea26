/*
 * Tests the form fields as a form uses them: each is rendered by type, answered in a real browser,
 * and judged by what it reports through onChange and what is left in the box. Answered plays the
 * form by feeding each report back as the new value. The reports gather in one shared mock,
 * cleared before each test and again within a test where the report of the starting answer would
 * be in the way. Comparing the whole list shows repeated and needless reports, too.
 */
import { type ReactElement, useState } from "react";
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { tabToNextField } from "../../../utils/screen/tabToNextField";
import { dropWork, hasToAsk } from "../../../utils/typing/unsavedWork";
import { FormField, type FormFieldProps } from ".";

const onChange = vi.fn();
/**
 * The reported values in their order, the starting answer included.
 */
const reported = (): unknown[] => onChange.mock.calls.map(([value]) => value);

beforeAll(tabToNextField);
beforeEach(() => onChange.mockClear());

/** Hands back what the field reports, as every form does. */
function Answered({ field }: { field: FormFieldProps }): ReactElement {
  // Only the first render takes the value from the field; afterwards the state holds it, so
  // rendering again does not put the first value back.
  const [value, setValue] = useState(field.value);
  const Field = FormField[field.componentType ?? "Text"];
  const keep: FormFieldProps["onChange"] = ({ target }) => {
    onChange(target.value);
    setValue(target.value);
  };
  // The value and onChange come after the spread field, or the field's own value would override
  // what was answered.
  return <Field name="Question" id={7} prefix="form" {...field} value={value} onChange={keep} />;
}

const answer = (field: FormFieldProps) => render(<Answered field={field} />);
const textbox = () => page.getByRole("textbox", { name: "Question" });

// The last column lists the reports made without anybody touching the field; an empty list means
// that it stays silent. Nought counts as an answer, a text of blanks does not. A date that can't
// be read is reported as "", to replace the stored value. Among radio buttons a value equal to the
// first option gives way to a default: "Yes" with the default "No" reports "No".
test.each<[what: string, field: FormFieldProps, start: unknown[]]>([
  ["a text with a value and a default", { value: "mine", defaultValue: "linked" }, ["mine"]],
  ["a text with a default", { value: "", defaultValue: "linked" }, ["linked"]],
  ["a text without either", {}, []],
  ["a text of blanks", { value: "  ", required: true }, []],
  ["a line for a text of several lines", { value: "2 \r\n5 mg\ndaily" }, ["2 5 mg daily"]],
  ["a long text of several lines", { componentType: "LongText", value: "2\n5 mg" }, ["2\n5 mg"]],
  ["a number that is nought", { componentType: "Number", value: 0 }, ["0"]],
  ["a date with a time after it", { componentType: "Date", defaultValue: "2024/3/5 09:30" }, ["2024-03-05"]],
  ["a date that is none", { componentType: "Date", value: "soon" }, [""]],
  ["a tick box answered false as text", { componentType: "Checkbox", value: "false" }, [false]],
  ["a tick box without an answer", { componentType: "Checkbox" }, []],
  ["a confirmation", { componentType: "Confirmation", value: true }, []],
  ["radio buttons without an answer", { componentType: "Radios", description: "Yes\nNo" }, ["Yes"]],
  ["radio buttons with an answer", { componentType: "Radios", description: "Yes\nNo", value: "No" }, ["No"]],
  [
    "radio buttons with the first option and a default",
    { componentType: "Radios", description: "Yes\nNo", value: "Yes", defaultValue: "No" },
    ["No"],
  ],
  ["several options", { componentType: "MultiCheckbox", description: "A\nB\nC", defaultValue: "A\nC" }, ["A\nC"]],
  ["a field that can only be read", { componentType: "Radios", description: "Yes\nNo", readonly: true }, []],
])("%s reports its first answer once", async (_what, field, start) => {
  const { rerender } = await answer(field);
  // The second render would show a field that reports its starting answer again.
  await rerender(<Answered field={field} />);
  expect(reported()).toEqual(start);
});

// The columns are what is typed, what is reported and what the box shows after leaving it. The
// short form "5/3/2024" is no date while it is being typed, hence "" first, and becomes 5 March on
// leaving. A day that does not exist stays in the box for mending, although the answer is already
// empty.
test.each([
  ["typed whole", "05-03-2024", ["2024-03-05"], "05-03-2024"],
  ["with slashes", "05/03/2024", ["2024-03-05"], "05-03-2024"],
  ["with dots", "05.03.2024", ["2024-03-05"], "05-03-2024"],
  ["in short", "5/3/2024", ["", "2024-03-05"], "05-03-2024"],
  ["on a day that does not exist", "31-02-2024", [""], "31-02-2024"],
  ["left empty", "", [""], ""],
])("a date %s", async (_what, typed, reports, left) => {
  await answer({ componentType: "Date", value: "2023-12-31" });
  await expect.element(textbox()).toHaveValue("31-12-2023");
  // The stored date was reported at the start; only what the typing reports is of interest here.
  onChange.mockClear();

  await textbox().fill(typed);
  // Leaving the field is what makes it read a short date and write it out in full.
  await userEvent.tab();
  await expect.element(textbox()).toHaveValue(left);
  expect(reported()).toEqual(reports);
});

test("a day is picked, of the next month too, or taken back", async () => {
  await answer({ componentType: "Date", value: "2024-01-30" });
  onChange.mockClear();
  await textbox().click();
  // The panel for January 2024 also shows the first days of February, as 1 February falls in the
  // same week as the 30th. Each cell has its ISO date as title.
  await page.getByTitle("2024-02-01").click();
  await expect.element(textbox()).toHaveValue("01-02-2024");
  await page.getByRole("button", { name: "Clear" }).click();
  await expect.element(textbox()).toHaveValue("");
  expect(reported()).toEqual(["2024-02-01", ""]);
});

// Trimming concerns the report alone: the box keeps the blanks in both cases.
test.each([
  ["is trimmed where nothing has to be written", false, "  abc  ", "abc"],
  ["stays as it was typed where something has to be", true, "  abc  ", "  abc  "],
])("a text %s", async (_what, required, typed, report) => {
  await answer({ required });
  await textbox().fill(typed);
  await userEvent.tab();
  expect(reported()).toEqual([report]);
  await expect.element(textbox()).toHaveValue(typed);
});

test("a required long text of blanks is no answer", async () => {
  await answer({ componentType: "LongText", required: true, value: "abc" });
  await textbox().fill(" \n ");
  // The first report is the starting answer, the second comes from the blanks, which count as
  // nothing in a required field.
  expect(reported()).toEqual(["abc", ""]);
  await expect.element(textbox()).toBeInvalid();
});

// Stored answers may be text. Taken as a plain condition, "false" would be true and tick the box.
test.each<[FormFieldProps["componentType"], answer: string | boolean, ticked: boolean]>([
  ["Checkbox", "true", true],
  ["Checkbox", "false", false],
  ["Confirmation", true, true],
  ["Confirmation", "false", false],
])("a %s answered %j", async (componentType, value, ticked) => {
  await answer({ componentType, value });
  expect((page.getByRole("checkbox").element() as HTMLInputElement).checked).toBe(ticked);
});

// In the dropdown of several options Enter picks the first one, "Asthma"; the Tab after it adds
// nothing. In the single select Tab alone must not take the option that happens to be highlighted.
test.each([
  ["Select", "{Tab}", []],
  ["MultiDropdown", "{Enter}{Tab}", ["Asthma"]],
] as const)(
  "whoever leaves an open list by Tab has answered nothing by that: %s",
  async (componentType, keys, chosen) => {
    await answer({ componentType, description: "Asthma\nEczema" });
    await page.getByRole("combobox").click();
    // The keys have to wait for the open list, since with a closed one the test would prove
    // nothing.
    await expect.element(page.getByRole("listbox")).toBeInTheDocument();
    await userEvent.keyboard(keys);
    await expect.element(page.getByRole("combobox")).not.toHaveFocus();
    expect(reported()).toEqual(chosen);
  },
);

// The columns are the keys typed, the last report, the number of alerts and the validity. Text
// that is no number is answered as "" and brings an alert. A number outside -5 to 50 is still
// reported, as with "99", and only makes the box invalid. Persian digits and their decimal sign
// are reported as "1.5" while the box keeps them as typed.
test.each([
  ["12", "12", 0, true],
  ["-1.5", "-1.5", 0, true],
  ["۱٫۵", "1.5", 0, true],
  ["1,5", "", 1, false],
  ["2 weeks", "", 1, false],
  ["99", "99", 0, false],
  ["-5.1", "-5.1", 0, false],
])("a number typed as %j stays so, and is answered as %j", async (typed, report, alerts, isValid) => {
  // The limits may come as numbers or as text, so one of each is given.
  await answer({ componentType: "Number", numericValueMin: -5, numericValueMax: "50" });
  await textbox().click();
  await userEvent.keyboard(typed);
  await expect.element(textbox()).toHaveValue(typed);
  // The keys arrive one by one and may each bring a report, so only the last is compared.
  expect(reported().at(-1)).toBe(report);
  expect((textbox().element() as HTMLInputElement).checkValidity()).toBe(isValid);
  await expect.element(page.getByRole("alert")).toHaveLength(alerts);
});

test("a number is refused when it is pasted with a comma, until that is mended", async () => {
  await answer({ componentType: "Number" });
  await textbox().click();
  // The whole text is inserted at once, as by pasting, rather than key by key.
  document.execCommand("insertText", false, "1,500");
  await expect.element(textbox()).toHaveValue("1,500");
  await expect.element(textbox()).toBeInvalid();
  await expect.element(page.getByRole("alert")).toBeVisible();
  // No draft can hold it.
  expect(hasToAsk()).toBe(true);
  await textbox().fill("1500");
  expect(hasToAsk()).toBe(false);
  await expect.element(textbox()).toBeValid();
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
  // The refused text has left no report: the answer was empty before it and stayed so.
  expect(reported()).toEqual(["1500"]);
});

test.each([
  ["Number", "1,5"],
  ["Date", "5/1/27"],
] as const)("what is no %s leaves no complaint behind once it is given up", async (componentType, typed) => {
  await answer({ componentType });
  await textbox().fill(typed);
  await userEvent.keyboard("{Tab}");
  // Counts the elements that show a fault in any of these ways; one that matches several selectors
  // counts once. Either entry leaves two of them, and both must go when the work is dropped.
  const complaints = (): number => document.querySelectorAll("[role=alert], .ant-picker-status-error, :invalid").length;
  await expect.poll(complaints).toBe(2);
  dropWork();
  await expect.element(textbox()).toHaveValue("");
  await expect.poll(complaints).toBe(0);
});

test("text written from outside counts once it is announced, and the form does not write over it", async () => {
  const Field = FormField.LongText;
  // Unlike Answered, this parent does not feed reports back, so the value it passes can differ
  // from what the box holds.
  const holding = (value: string): ReactElement => (
    <Field name="Question" componentType="LongText" value={value} onChange={({ target }) => onChange(target.value)} />
  );
  const { rerender } = await render(holding(""));
  const element = textbox().element() as HTMLTextAreaElement;
  // Setting the value from a script fires no event. The field learns of the text only through the
  // change event dispatched after it.
  element.value = "as dictated";
  element.dispatchEvent(new Event("change", { bubbles: true }));
  expect(reported()).toEqual(["as dictated"]);

  // The form now passes another value, which must not replace the dictated text.
  await rerender(holding("an older draft"));
  await expect.element(textbox()).toHaveValue("as dictated");
});

test("an answer that can only be read", async () => {
  const read = (field: FormFieldProps): ReactElement => <Answered field={{ readonly: true, ...field }} />;
  await render(
    <>
      {read({ componentType: "Number", unit: "kg", value: "72" })}
      {read({ componentType: "Number", unit: "kg" })}
      {read({ componentType: "Text", unit: "kg", value: "heavy" })}
      {read({ componentType: "Date", value: "2024.3.5" })}
      {read({ componentType: "MultiDropdown", value: "A\nC" })}
    </>,
  );
  const boxes = [...document.querySelectorAll(".vornalix-form-field-container")];
  // Each text begins with the label, "Question". The unit follows a number, even a missing one
  // shown as a dash, but not a text. The date is written out, and the chosen options stand in
  // separate elements, so nothing divides them here.
  expect(boxes.map((box) => box.textContent)).toEqual([
    "Question72 kg",
    "Question -  kg",
    "Questionheavy",
    "Question05 Mar 2024",
    "QuestionAC",
  ]);
});

test("a prompt is cleaned, and a link in it leaves the form where it is", async () => {
  // The mock records the address and keeps a real window from opening.
  const open = vi.spyOn(window, "open").mockReturnValue(null);
  // The link has to survive the cleaning while the script attribute of the picture has to go.
  const name = '<a href="https://guide.test/">Guide</a><img src="x" onerror="window.harmed = true">';
  await answer({ name });
  await page.getByRole("link", { name: "Guide" }).click();
  expect(open).toHaveBeenCalledWith("https://guide.test/", "_system");
  expect(document.querySelector("[onerror]")).toBeNull();
});
