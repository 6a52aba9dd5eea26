/*
 * Drives ReferralFormTextGrid in a real browser. Owner keeps the answers in component state,
 * WrittenCase in a store with the real reducers, and both feed each change back as a new form. The
 * tests fill in a long form at two widths, follow what the referral offers through remounts and a
 * deleted draft, and check which offers a kind of field refuses. Offered answers come through
 * onStart as a list, later ones singly through onFieldChange.
 */
import { type ReactElement, useEffect, useState, useSyncExternalStore } from "react";
import { afterAll, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
// biome-ignore lint/style/noRestrictedImports: the form that a fresh start shows is the one that has to work
import { SKIN_LESION_FORM } from "../../../../../backend/demo/referralForms";
import type { ReferralForm, ReferralFormField } from "../../../common/records/forms/ReferralForm";
import { type AnswerChange, withAnswer } from "../../../common/utils/cases/referralForm";
import { type Persistent, persist } from "../../../common/utils/store/persistent";
import { storeAfter } from "../../reducers/fixture";
import { ReferralFormTextGrid } from "./ReferralFormTextGrid";

/**
 * Fields reach into this by a dotted key such as "clinicalInformation.allergies"; a text field
 * shows the list as "penicillin, latex".
 */
const REFERRAL = persist({ clinicalInformation: { allergies: ["penicillin", "latex"], smoker: null } });

// The viewport outlasts the test that sets it, so a fixed size is restored for whatever runs next
// in the page.
afterAll(() => page.viewport(414, 896));

type OwnerProps = { onChange: (change: AnswerChange) => void; onAnswered: (form: Persistent<ReferralForm>) => void };

/** Keeps the answers, as the case being written does. */
function Owner({ onChange, onAnswered }: OwnerProps): ReactElement {
  const [form, setForm] = useState(() => persist(SKIN_LESION_FORM));
  const keep = (change: AnswerChange): void => {
    onChange(change);
    // The updater form is needed because onStart calls keep several times before a render: built
    // on the rendered form, each change would overwrite the one before.
    setForm((current) => withAnswer(current, change));
  };
  // Reports the form after it has been rendered, so the last call of the mock holds the current
  // answers.
  useEffect(() => onAnswered(form), [form, onAnswered]);
  return (
    <form>
      <ReferralFormTextGrid
        form={form}
        thirdFormData={REFERRAL}
        responsive
        onStart={(answers) => answers.forEach(keep)}
        onFieldChange={keep}
      />
    </form>
  );
}

/** What would be sent, by the field's prompt. */
function answersOf(form: Persistent<ReferralForm>): Record<string, unknown> {
  // A field without a value key is left out altogether, so the expected record also proves that
  // nothing else was answered.
  const answered = form.get("fields").filter((field) => field.has("value"));
  // Where a field names another key in valueField, such as "textValue", the answer has to stand
  // under both.
  for (const field of answered) expect(field.get(field.get("valueField") ?? "value")).toBe(field.get("value"));
  return Object.fromEntries(answered.map((field) => [field.get("cleanedName"), field.get("value")]));
}

/**
 * Asks the browser's own validation; a page without a form counts as incomplete.
 */
const isComplete = (): boolean => document.querySelector("form")?.checkValidity() ?? false;

const choose = async (field: string, ...options: string[]): Promise<void> => {
  await page.getByRole("combobox", { name: field }).click();
  // Several elements can bear the same title, and the last in the document is the one clicked.
  // Escape then leaves the list before the next field is used.
  for (const option of options) await page.getByTitle(option, { exact: true }).last().click();
  await userEvent.keyboard("{Escape}");
};

test.each([
  ["a desktop", 1280],
  ["a phone", 390],
])("a form with every kind of field is filled in on %s", async (_device, width) => {
  await page.viewport(width, 900);
  const onChange = vi.fn();
  const onAnswered = vi.fn();
  render(<Owner onChange={onChange} onAnswered={onAnswered} />);

  await expect.element(page.getByRole("textbox", { name: "Known allergies" })).toHaveValue("penicillin, latex");
  // Nothing has been typed yet, so these three changes come from the start alone.
  expect(onChange.mock.calls.map(([change]) => change.value)).toEqual(["penicillin, latex", "No", false]);

  const text = (name: string) => page.getByRole("textbox", { name });
  await text("Your question").fill("Is this a naevus?");
  await choose("Where is the lesion?", "Trunk");
  // Typed with the day first, it is expected below as "2024-03-05". Tab leaves the field before
  // the next one is used.
  await text("First noticed on").fill("05-03-2024");
  await userEvent.keyboard("{Tab}");
  await choose("Treatment so far", "Topical steroid", "Emollient");
  await text("Longest diameter").fill("12.5");
  // Bleeding is ticked before Itch, yet the answer is expected as "Itch\nBleeding": the order of
  // the clicks must not show.
  await page.getByRole("checkbox", { name: "Bleeding" }).click();
  await page.getByRole("checkbox", { name: "Itch" }).click();
  await text("History").fill("  Two weeks.\nNo change since.\n");
  await page.getByRole("checkbox", { name: /immunosuppressed/ }).click();
  expect(isComplete()).toBe(false);
  await page.getByRole("checkbox", { name: /agrees/ }).click();
  await text("Your own reference").fill("A-17");
  expect(isComplete()).toBe(true);

  // The follow-up question exists only after "Yes". It is then required, so the complete form
  // becomes incomplete until it is filled in.
  await expect.element(text("What has changed?")).not.toBeInTheDocument();
  await page.getByRole("radio", { name: "Yes" }).click();
  expect(isComplete()).toBe(false);
  await text("What has changed?").fill("Darker ");

  expect(isComplete()).toBe(true);
  // The blanks and the line break around History are gone, while "Darker " keeps its blank at the
  // end. Several choices in one field are joined by line breaks.
  expect(answersOf(onAnswered.mock.lastCall?.[0])).toEqual({
    "Your question": "Is this a naevus?",
    "Known allergies": "penicillin, latex",
    "Where is the lesion?": "Trunk",
    "First noticed on": "2024-03-05",
    "Treatment so far": "Topical steroid\nEmollient",
    "Longest diameter": "12.5",
    Symptoms: "Itch\nBleeding",
    "Is it changing?": "Yes",
    "What has changed?": "Darker ",
    History: "Two weeks.\nNo change since.",
    "Immune system": true,
    Consent: true,
    "Your own reference": "A-17",
  });
  for (const told of [/suspected melanoma/, /close-up/, /Thank you/]) {
    await expect.element(page.getByText(told)).toBeVisible();
  }
});

/**
 * "Since" depends on the first field being "Yes". The valueField is added to all three in the map
 * at the end.
 */
const LINKED_FORM: ReferralForm = {
  id: 1,
  name: "Habits",
  fields: [
    { id: 1, name: "Smoker", componentType: "Radios", description: "Yes\nNo", thirdPartyDataKey: "smoker" },
    {
      id: 2,
      name: "Since",
      componentType: "Text",
      dependentFieldId: 1,
      dependentValue: "Yes",
      thirdPartyDataKey: "since",
    },
    { id: 3, name: "Allergies", componentType: "Text", thirdPartyDataKey: "allergies" },
  ].map((field) => ({ ...field, valueField: "textValue" }) as ReferralFormField),
};

/**
 * With "No" for the smoker, "Since" is hidden at first, so its "2019" can show only after "Yes" is
 * chosen.
 */
const HABITS = persist({ smoker: "No", since: "2019", allergies: "latex" });

function WrittenCase({ store }: { store: ReturnType<typeof storeAfter> }): ReactElement | null {
  const { getState, subscribe, tell } = store;
  // The snapshot is the form object from the state itself, which stays the same between changes; a
  // copy made on each call would make React render without end.
  const form = useSyncExternalStore(subscribe, () => getState().getIn(["livecall", "newCall", "inputForm"]));
  const keep = (change: AnswerChange): void => tell({ type: "ChangeInputFormValue", args: change });
  return form ? (
    <ReferralFormTextGrid
      form={form}
      thirdFormData={HABITS}
      responsive
      onStart={(answers) => answers.forEach(keep)}
      onFieldChange={keep}
    />
  ) : null;
}

test("what the referral says is offered once: a preset gives way to it, an answer never", async () => {
  // "Yes" is in the store before the grid is first shown, and it gives way to the referral's "No".
  const store = storeAfter(
    { type: "SelectedSpeciality", args: { inputForm: LINKED_FORM } },
    { type: "ChangeInputFormValue", args: { id: 1, value: "Yes" } },
  );
  const smoker = (answer: string) => page.getByRole("radio", { name: answer });
  const text = (name: string) => page.getByRole("textbox", { name });

  const { rerender } = await render(<WrittenCase store={store} />);
  await expect.element(smoker("No")).toBeChecked();
  await expect.element(text("Allergies")).toHaveValue("latex");
  await text("Allergies").fill("");
  await smoker("Yes").click();
  await expect.element(text("Since")).toHaveValue("2019");
  // An emptied field counts as answered: "2019" must not come back when the field is hidden and
  // shown again.
  await text("Since").fill("");
  await smoker("No").click();
  await smoker("Yes").click();
  await expect.element(text("Since")).toHaveValue("");

  // A new key mounts the component afresh on the same store, so its own state can't be what
  // remembers that the offer was made.
  await rerender(<WrittenCase key="again" store={store} />);
  await expect.element(smoker("Yes")).toBeChecked();
  await expect.element(text("Since")).toHaveValue("");
  await expect.element(text("Allergies")).toHaveValue("");

  // Once the draft is deleted, the referral is offered anew: "No" stands again where "Yes" had
  // been answered.
  store.tell({ type: "DeletedDraft" });
  await rerender(<WrittenCase key="anew" store={store} />);
  await expect.element(smoker("No")).toBeChecked();
});

test("nothing is taken over that its field can't show", async () => {
  const kinds = ["Text", "Number", "Radios", "MultiCheckbox"] as const;
  // The index serves as the id, so kinds[Number(id)] leads from an answer back to its kind of
  // field: 0 is Text, 2 is Radios.
  const fields = kinds.map((componentType, id): ReferralFormField => {
    const description = "None\nLatex";
    return { id, name: componentType, componentType, description, thirdPartyDataKey: "clinicalInformation.allergies" };
  });
  const onStart = vi.fn<(answers: AnswerChange[]) => void>();
  const form = persist<ReferralForm>({ id: 1, name: "Allergies", fields });
  await render(<ReferralFormTextGrid form={form} thirdFormData={REFERRAL} responsive onStart={onStart} />);
  const answers = onStart.mock.lastCall?.[0].map(({ id, value }) => [kinds[Number(id)], value]);
  // Number and MultiCheckbox get no answer at all, though "Latex" is among the options. Radios
  // starts with its own option "None", not with the text of the referral.
  expect(answers).toEqual([
    ["Text", "penicillin, latex"],
    ["Radios", "None"],
  ]);
});
