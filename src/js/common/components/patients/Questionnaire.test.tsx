/*
 * Checks in a real browser that a completed questionnaire shows its answers inside the form, and
 * that a second patient's questionnaire put into the same component shows nothing of the first.
 * The fixture joins one set of form fields with the answers given to it, so the tests can leave a
 * field out or answer it twice.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { CompletedQuestionnaire } from "../../records/forms/CompletedQuestionnaire";
import type { FieldAnswer, ReferralFormField } from "../../records/forms/ReferralForm";
import { persist } from "../../utils/store/persistent";
import { Questionnaire } from "./Questionnaire";

const CREAM: ReferralFormField = { id: 1, name: "Cream?", componentType: "Radios", description: "Yes\nNo" };
const WHICH: ReferralFormField = { id: 2, name: "Which?", componentType: "Text", dependentFieldId: 1 };
const SINCE: ReferralFormField = { id: 3, name: "Since?", componentType: "Text", value: "today" };
/**
 * "Which?" depends on the answer "Yes" to "Cream?", while "Since?" brings a value of its own and
 * is never answered here.
 */
const FIELDS = [CREAM, { ...WHICH, dependentValue: "Yes" }, SINCE];

/**
 * The date is written with the day first: 05/03/2024 has to appear as 05 Mar 2024.
 */
const completed = (surname: string, answers: [field: ReferralFormField, value: FieldAnswer][]) =>
  persist<CompletedQuestionnaire>({
    form: { id: 5, name: "Skin", fields: FIELDS },
    fields: answers.map(([field, value]) => ({ field, value })),
    patient: { surname, firstName: "Ann" },
    dateCompleted: "05/03/2024 09:05 pm",
  });

const radio = (name: string) => page.getByRole("radio", { name });

test("answers stand in their form, and never under another patient's name", async () => {
  const onHide = vi.fn();
  // "Which?" is answered twice and the first answer counts, so "Zinc" is expected.
  const first = completed("Hill", [
    [CREAM, "Yes"],
    [WHICH, "Zinc"],
    [WHICH, "None"],
  ]);
  const { rerender } = await render(<Questionnaire questionnaire={first} onHide={onHide} />);
  await expect.element(page.getByText("Completed on 05 Mar 2024 9:05 pm")).toBeVisible();
  await expect.element(radio("Yes")).toBeChecked();
  await expect.element(page.getByText("Zinc")).toBeVisible();
  await expect.element(page.getByText("today")).toBeVisible();

  // Rendered again rather than anew, so state left over from the first patient would show up here.
  await rerender(<Questionnaire questionnaire={completed("Dale", [[CREAM, "No"]])} onHide={onHide} />);
  await expect.element(page.getByText("DALE, Ann")).toBeVisible();
  await expect.element(radio("No")).toBeChecked();
  await expect.element(page.getByText("Zinc")).not.toBeInTheDocument();

  // The component hands onHide to both the dialog and useStepBack; a single Escape must still call
  // it once.
  await expect.element(page.getByRole("button", { name: "Close" })).toHaveFocus();
  await userEvent.keyboard("{Escape}");
  expect(onHide).toHaveBeenCalledOnce();
});
