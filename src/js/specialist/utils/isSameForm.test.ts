/*
 * Checks that forms count as the same when only ids and the form's name differ, and as different
 * when the fields change their order or wording.
 */
import { expect, test } from "vitest";
import type { ReferralForm } from "../../common/records/forms/ReferralForm";
import { persist } from "../../common/utils/store/persistent";
import { isSameForm } from "./isSameForm";

/**
 * Two levels of dependent field, with `key` on the inner one alone, so a comparison that cleaned
 * only the first level would fail.
 */
const field = (id: number, name: string, deepId = id) => ({
  id,
  name,
  componentType: "Text",
  dependentField: { id: deepId, name: "Smoker", dependentField: { id: deepId, key: deepId, name: "Adult" } },
});
const form = (id: number, ...fields: object[]) => ({ id, name: `Form ${id}`, fields }) as ReferralForm;

const FORM = form(1, field(1, "Weight"), field(2, "Height"));

test.each([
  ["a copy, with ids of its own throughout", form(2, field(3, "Weight", 8), field(4, "Height", 9)), true],
  ["other fields in their order", form(1, field(2, "Height"), field(1, "Weight")), false],
  ["another question", form(1, field(1, "Weight"), field(2, "Age")), false],
])("%s", (_, other, isSame) => {
  expect(isSameForm(persist(FORM), other)).toBe(isSame);
});
