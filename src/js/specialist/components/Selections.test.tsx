/*
 * Renders the three selection controls in a real browser page and checks what each hands to
 * `onChange`. One mock serves all tests and is cleared before each. The props are not updated
 * after a change, so every later step in a test still starts from the values first rendered.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { OutcomeDefinition } from "../../common/records/cases/OutcomeDefinition";
import { persist } from "../../common/utils/store/persistent";
import { OutcomeDateSelection, OutcomeSelection, ReferenceSelection } from "./Selections";

const advice: OutcomeDefinition = { id: 12, name: "Advice only" };
const discharge: OutcomeDefinition = { id: 15, name: "Discharge", dateLabel: "Date of <i>discharge</i>" };
const onChange = vi.fn();

beforeEach(() => onChange.mockClear());

test("an outcome is chosen, or none", async () => {
  // A persistent list is passed here and a plain array in the next test, since the component
  // accepts both kinds of records.
  const options = persist([advice, discharge]);
  await render(<OutcomeSelection outcome={discharge} options={options} required onChange={onChange} />);
  const outcome = page.getByRole("combobox", { name: "Outcome" });
  await expect.element(outcome).toHaveValue("15");

  await outcome.selectOptions("Advice only");
  expect(onChange).toHaveBeenLastCalledWith(options.get(0));
  await outcome.selectOptions("- select an outcome -");
  expect(onChange).toHaveBeenLastCalledWith(undefined);
});

test("the arrow keys lead through the outcomes, and only the one that is confirmed counts", async () => {
  await render(<OutcomeSelection options={[advice, discharge]} onChange={onChange} />);
  (page.getByRole("combobox", { name: "Outcome" }).element() as HTMLElement).focus();
  // Discharge is the last option, two steps below the blank one. Passing over the others must not
  // report them, so the single call comes with Enter.
  await userEvent.keyboard("{ArrowDown}{ArrowDown}{ArrowDown}");
  expect(onChange).not.toHaveBeenCalled();
  await userEvent.keyboard("{Enter}");
  expect(onChange).toHaveBeenCalledExactlyOnceWith(discharge);
});

test("an outcome's date has its own label, and counts as soon as it is typed or picked", async () => {
  // The label carries markup, yet the field's accessible name below is the bare text "Date of
  // discharge".
  await render(<OutcomeDateSelection outcome={discharge} outcomeDate="05/03/2024 02:30 pm" onChange={onChange} />);
  const date = page.getByRole("textbox", { name: "Date of discharge" });
  await expect.element(date).toHaveValue("05/03/2024 02:30 pm");

  // No Enter or blur follows: the typed text alone has to trigger the call.
  await date.fill("06/03/2024 09:05 am");
  expect(onChange).toHaveBeenLastCalledWith(expect.anything(), "06/03/2024 09:05 am");
  await date.click();
  await page.getByTitle("2024-03-08").click();
  // The time is 02:30 pm and not the typed 09:05 am, because the prop still holds the first value
  // and picking a day keeps that value's time.
  expect(onChange).toHaveBeenLastCalledWith(expect.anything(), "08/03/2024 02:30 pm");
});

test("references are found by name, added to the list and cleared", async () => {
  const references = [1, 2, 3].map((id) => ({ id, name: `Leaflet ${id}` }));
  await render(<ReferenceSelection references={references.slice(0, 1)} options={references} onChange={onChange} />);
  await page.getByRole("combobox", { name: "Attach Relevant Documents" }).fill("leaflet 3");
  await page.getByTitle("Leaflet 3").click();
  // The new reference is added after the one already attached, and the whole list is reported, not
  // just the addition.
  expect(onChange).toHaveBeenLastCalledWith([references[0], references[2]]);

  await page.getByRole("button", { name: "Clear" }).click();
  expect(onChange).toHaveBeenLastCalledWith([]);
});
