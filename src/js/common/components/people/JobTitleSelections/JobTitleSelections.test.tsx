/*
 * Drives the job title and regulator selections in a browser and checks what they report and show.
 * Each test renders a component with a mock `onChange`, acts as a user would, and compares the
 * last report.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { JobTitleSelections } from ".";
import { RegulatorSelections } from "./RegulatorSelections";

const NUMBER = "Professional Registration Number (PRN)";

/**
 * Opens the list, types the option's text into the focused combobox, then clicks the entry. The
 * exact match keeps a longer title that contains the same words from being hit.
 */
const choose = async (list: string, option: string): Promise<void> => {
  await userEvent.click(page.getByRole("combobox", { name: list }));
  await userEvent.keyboard(option);
  await userEvent.click(page.getByTitle(option, { exact: true }));
};

test("where somebody is registered is asked for the titles that need it", async () => {
  const onChange = vi.fn();
  await render(<JobTitleSelections jobTitle="R0050" regulator="GMC" professionalId="12" onChange={onChange} />);
  await page.getByLabelText(NUMBER).fill("123");
  expect(onChange).toHaveBeenLastCalledWith({ jobTitle: "R0050", regulator: "GMC", professionalId: "123" });

  await choose("Job title", "Receptionist");
  await expect.element(page.getByLabelText(NUMBER)).not.toBeInTheDocument();
  await choose("Job title", "Midwife");
  // A new title is reported with regulator and number both empty, whatever was entered for the
  // title before.
  expect(onChange).toHaveBeenLastCalledWith({
    jobTitle: "R0680",
    jobTitleValue: "Midwife",
    regulator: "",
    professionalId: "",
  });
  // The regulator is back at its placeholder, while the number typed earlier outlived the time its
  // field was gone.
  await expect.element(page.getByText("Select a regulator")).toBeVisible();
  await expect.element(page.getByLabelText(NUMBER)).toHaveValue("123");
});

test("a regulator is chosen by its full name, with a number of up to 30 characters", async () => {
  const onChange = vi.fn();
  await render(<RegulatorSelections onChange={onChange} />);
  await userEvent.click(page.getByRole("combobox", { name: "Regulator" }));
  await userEvent.click(page.getByText("General Optical Council"));
  // One character more than the field takes: the 31st is dropped, so the report holds 30.
  await userEvent.type(page.getByLabelText(NUMBER), "1".repeat(31));
  expect(onChange).toHaveBeenLastCalledWith({ regulator: "GOC", professionalId: "1".repeat(30) });
});
