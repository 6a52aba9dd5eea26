/*
 * Checks how conditions between a form's questions survive an edit, which questions may be waited
 * for, and in which order all are asked. Plain fields are wrapped by persist, handed to one
 * function of formConditions, and the outcome is compared as ids or plain values.
 */
import { expect, test } from "vitest";
import type { ReferralFormField } from "../../records/forms/ReferralForm";
import { persist, plain } from "../store/persistent";
import { awaitableFor, inAskingOrder, withLivingConditions } from "./formConditions";

type Given = Partial<ReferralFormField> & { id: ReferralFormField["id"] };

/**
 * The given field is spread last, so its own kind wins over "Text", a kind for which no question
 * is offered as awaited.
 */
const fieldsOf = (...fields: Given[]) =>
  persist<ReferralFormField[]>(fields.map((field) => ({ componentType: "Text", ...field })));
const choice = (id: number, ...options: string[]): Given => ({
  id,
  componentType: "Radios",
  description: options.join("\n"),
});
const idsOf = (fields: ReturnType<typeof fieldsOf>) => fields.map((field) => field.get("id")).toArray();

// A new name is found by place between the options that stayed. With "Never\nNot sure", two
// options are lost before "Not sure" but one is added, so nothing tells which became "Never" and
// the condition falls. "Certainly" replaces "Yes" one for one.
test.each<[what: string, after: Partial<ReferralFormField> | null, condition: string | null]>([
  ["another option gets a new name", { description: "Yes\nNever\nNot sure" }, "Yes"],
  ["its option gets a new name", { description: "Certainly\nNo\nNot sure" }, "Certainly"],
  ["all options get new names", { description: "Oui\nNon\nPeut-être" }, "Oui"],
  ["its option moves", { description: "No\nNot sure\nYes" }, "Yes"],
  ["its option goes", { description: "No\nNot sure" }, null],
  ["its option goes and the next one gets a new name", { description: "Never\nNot sure" }, null],
  ["its option goes and another one comes", { description: "No\nNot sure\nLater" }, null],
  ["its option leaves an empty line", { description: "\nNo\nNot sure" }, null],
  ["the field becomes a list to choose from", { componentType: "Select" }, "Yes"],
  ["the field becomes one of several answers", { componentType: "MultiCheckbox" }, null],
  ["the field goes", null, null],
])("when %s, the question that waits for it is never hidden for good", (_what, after, condition) => {
  const awaited = choice(1, "Yes", "No", "Not sure");
  const waiting = { id: 2, dependentFieldId: "1", dependentValue: "Yes" };
  // The edited fields come first, the earlier ones second. Without `after`, the waiting question
  // stands alone and finds no awaited field.
  const fields = withLivingConditions(
    fieldsOf(...(after ? [{ ...awaited, ...after }] : []), waiting),
    fieldsOf(awaited, waiting),
  );
  // Both keys fall together, as a null condition makes the expected id null too.
  expect(plain<ReferralFormField[]>(fields).at(-1)).toMatchObject({
    dependentFieldId: condition && "1",
    dependentValue: condition,
  });
});

test("fields can't wait for each other in a circle", () => {
  // Ids are noted both as text and as number, since either must match.
  const fields = fieldsOf(
    choice(1, "Yes"),
    { ...choice(2, "Yes"), dependentFieldId: "1" },
    { ...choice(3, "Yes"), dependentFieldId: 2 },
    choice(4, "Yes"),
    { id: 5 },
    // Two that do so already.
    { ...choice(6, "Yes"), dependentFieldId: 7 },
    { ...choice(7, "Yes"), dependentFieldId: 6 },
  );
  const offered = (id: number) => {
    const field = fields.find((one) => one.get("id") === id);
    return field && idsOf(awaitableFor(field, fields));
  };
  // For 1, the fields 2 and 3 drop out because their chains lead back to it. 6 and 7 circle
  // without reaching it and stay on offer; 5 is no choice.
  expect([1, 2, 3].map(offered)).toEqual([
    [4, 6, 7],
    [1, 4, 6, 7],
    [1, 2, 4, 6, 7],
  ]);
});

// In the third case 1 and 2 are held back until 4 is asked, which releases 2 and then 1, before 5
// has its turn.
test.each<[what: string, fields: Given[], order: number[]]>([
  ["questions in a sound order stay", [{ id: 1 }, { id: 2, dependentFieldId: "1" }, { id: 3 }], [1, 2, 3]],
  ["one that waits comes after its awaited one", [{ id: 1, dependentFieldId: "3" }, { id: 2 }, { id: 3 }], [2, 3, 1]],
  [
    "so do those that wait for it in turn",
    [{ id: 1, dependentFieldId: 2 }, { id: 2, dependentFieldId: 4 }, { id: 3 }, { id: 4 }, { id: 5 }],
    [3, 4, 2, 1, 5],
  ],
  ["the closing text is the last", [{ id: 1, componentType: "ThankPageText" }, { id: 2 }], [2, 1]],
  [
    "nothing is lost in a circle",
    [{ id: 1, dependentFieldId: 2 }, { id: 2, dependentFieldId: 1 }, { id: 3 }],
    [3, 1, 2],
  ],
  ["one waits for itself", [{ id: 1, dependentFieldId: 1 }, { id: 2 }], [2, 1]],
])("%s", (_what, fields, order) => {
  expect(idsOf(inAskingOrder(fieldsOf(...fields)))).toEqual(order);
});
