/*
 * Pins down when a form field is shown, given the answers to the other fields. Each row of the
 * table is judged twice, with plain objects and with persisted ones, and both must agree. The last
 * test wraps the fields in recorded answers, where the id and the condition sit one level deeper.
 */
import { describe, expect, test } from "vitest";
import type { FieldAnswer, ReferralFormField } from "../records/forms/ReferralForm";
import { checkIfShowByDependentField } from "./dependentFieldUtil";
import { persist } from "./store/persistent";

const field = (id: number | string, more: Partial<ReferralFormField> = {}): ReferralFormField => ({
  id,
  componentType: "Radios",
  ...more,
});

const followUp = field(7, { dependentFieldId: 3, dependentValue: "Yes" });

describe("a field that depends on another", () => {
  // The first entry with the matching id decides alone: when field 3 has no value, a second "3"
  // with "Yes" is not reached. Numbers are compared as texts, so 2 meets "2", while true stays a
  // boolean and differs from "true". A missing dependentValue and a null answer both count as null
  // and so are equal.
  test.each<[what: string, shown: boolean, item: ReferralFormField, list: ReferralFormField[]]>([
    ["is shown when it depends on nothing", true, field(7, { dependentFieldId: "" }), []],
    ["is shown with the answer it waits for", true, followUp, [field(3, { value: "Yes" })]],
    ["is hidden with another answer", false, followUp, [field(3, { value: "No" })]],
    ["minds upper and lower case", false, followUp, [field(3, { value: "yes" })]],
    ["minds blanks", false, followUp, [field(3, { value: "Yes " })]],
    ["is hidden once the answer is cleared", false, followUp, [field(3, { value: null })]],
    ["is hidden when the other field is missing", false, followUp, [field(4, { value: "Yes" })]],
    ["finds an id held as text", true, field(7, { ...followUp, dependentFieldId: "3" }), [field(3, { value: "Yes" })]],
    ["takes the first of two fields with that id", false, followUp, [field(3), field("3", { value: "Yes" })]],
    ["takes a number for its text", true, field(7, { ...followUp, dependentValue: "2" }), [field(3, { value: 2 })]],
    [
      "takes no tick for its text",
      false,
      field(7, { ...followUp, dependentValue: "true" }),
      [field(3, { value: true })],
    ],
    ["without a value waits for no answer", true, field(7, { dependentFieldId: 3 }), [field(3, { value: null })]],
    [
      "is shown although the other field is itself hidden",
      true,
      followUp,
      [field(1, { value: "No" }), field(3, { value: "Yes", dependentFieldId: 1, dependentValue: "Yes" })],
    ],
  ])("%s", (_what, shown, item, list) => {
    expect(checkIfShowByDependentField(item, list)).toBe(shown);
    expect(checkIfShowByDependentField(persist(item), persist(list))).toBe(shown);
  });

  test("is judged by its field when it comes as a recorded answer", () => {
    // All answers share the id 900, so a match can come only from the id of the field inside, such
    // as 3.
    const answer = (of: ReferralFormField, value: FieldAnswer) => ({ id: 900, field: of, value });
    const item = answer(followUp, "since May");

    expect(checkIfShowByDependentField(item, [item, answer(field(3), "Yes")])).toBe(true);
    expect(checkIfShowByDependentField(item, [item, answer(field(3), "No")])).toBe(false);
    expect(checkIfShowByDependentField(persist(item), persist([answer(field(3), "Yes")]))).toBe(true);
  });
});
