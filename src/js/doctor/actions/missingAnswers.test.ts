/*
 * Checks which values count as an answer and when a field without one is left alone, each time on
 * a form of two fields of which only the second can be missing.
 */
import { expect, test } from "vitest";
import type { ReferralForm, ReferralFormField } from "../../common/records/forms/ReferralForm";
import { missingAnswers } from "./missingAnswers";

const required = (field: Partial<ReferralFormField>) => ({ componentType: "Text", required: true, ...field });

test.each<[what: string, field: Partial<ReferralFormField>, isMissing: boolean]>([
  ["nothing", {}, true],
  ["blanks", { value: " \n" }, true],
  ["false", { value: false }, true],
  ["0", { value: 0 }, false],
  ["a text", { value: "Itching" }, false],
  ["nothing in a field that asks nothing", { componentType: "StaticText" }, false],
  ["nothing where another answer hides the field", { dependentFieldId: 1, dependentValue: "No" }, false],
  ["nothing where another answer shows the field", { dependentFieldId: 1, dependentValue: "Yes" }, true],
])("a required field with %s", (_what, field, isMissing) => {
  // Field 1 is not required and so is never reported; its "Yes" hides field 2 when that depends on
  // "No", and shows it when it depends on "Yes".
  const fields = [{ id: 1, componentType: "Radios", value: "Yes" }, required({ id: 2, ...field })];
  expect(missingAnswers({ fields } as ReferralForm).map(({ id }) => id)).toEqual(isMissing ? [2] : []);
});
