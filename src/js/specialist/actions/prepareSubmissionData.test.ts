/*
 * Opens a case in a started specialist store and checks what the submission builder makes of it.
 * The tests hand in only the parts of a case that matter to them, and `submitted` fills in the
 * rest and returns the finished report. They cover which blank answers make a report incomplete,
 * where an answer is read from, when a date goes along and when a destination has to be named.
 */
import { expect, test } from "vitest";
import type { FieldValue, ReferralFormField } from "../../common/records/forms/ReferralForm";
import type { OpenCase } from "../reducers/livecall/LiveCallState";
import { startSpecialist } from "./fixture";
import { LiveCallActions } from "./LiveCallActions";
import { prepareSubmissionData } from "./prepareSubmissionData";

/**
 * The case goes through the store's own action, so the builder reads it from state and not from
 * the literal. Since `details` is spread last, a test can overwrite the defaults too.
 */
function submitted(details: Partial<OpenCase>) {
  const { dispatch, getState } = startSpecialist({});
  const call: OpenCase = { id: 5, type: "TEXT", status: "ASSIGNED", ...details };
  dispatch(LiveCallActions.Actions.OpenedCompletedCall({ call }));
  return prepareSubmissionData(getState());
}

const answer = (value: FieldValue["value"], field: Partial<ReferralFormField> = {}): FieldValue => ({
  field: { id: 1, componentType: "Text", required: true, ...field },
  value,
});

// The last row hides field 1: it depends on field 2 being "yes", and field 2 says "no", so its
// blank doesn't count. In the "no" row the value is null and the answer comes from `booleanValue`;
// false is an answer, not a blank.
test.each<[string, FieldValue[], boolean]>([
  ["answered", [answer("Benign")], true],
  ["answered with blanks", [answer("  ")], false],
  ["answered with zero", [{ ...answer("0"), numericValue: 0 }], true],
  ["answered with no", [{ ...answer(null), booleanValue: false }], true],
  ["only read", [answer("", { componentType: "StaticText" })], true],
  [
    "hidden by another answer",
    [answer("", { dependentFieldId: 2, dependentValue: "yes" }), answer("no", { id: 2 })],
    true,
  ],
])("a required field that is %s", (_, fieldValues, isComplete) => {
  expect(submitted({ draftSummary: { fieldValues } })?.emptyCheckResult).toBe(isComplete);
  // With an outcome that makes the fields optional, even the rows that were incomplete above have
  // to pass.
  const outcome = { id: 3, fieldOptional: true };
  expect(submitted({ draftSummary: { fieldValues, outcome } })?.emptyCheckResult).toBe(true);
});

// Zero and the empty string are falsy but must be sent as they are. In the date row `booleanValue`
// is a decoy: without `valueField` it would be taken before the date.
test.each<[string, Partial<FieldValue>, FieldValue["value"]]>([
  ["numericValue", { numericValue: 0 }, 0],
  ["dateValue", { dateValue: "2030-01-02", booleanValue: false }, "2030-01-02"],
  ["textValue", { textValue: "", booleanValue: false }, ""],
])("an answer is taken from the place that its field names: %s", (valueField, typed, sent) => {
  const field = { id: 1, componentType: "Text", valueField } as ReferralFormField;
  expect(submitted({ draftSummary: { fieldValues: [{ field, ...typed }] } })?.fields_1).toBe(sent);
});

test("a date goes only with the outcome that asks for it", () => {
  const draft = (promptForDate: boolean) => ({
    draftSummary: { outcome: { id: 3, promptForDate }, outcomeDate: "01/02/2030 09:00 am" },
  });
  expect(submitted(draft(true))?.outcomeDate).toBe("01/02/2030 09:00 am");
  expect(submitted(draft(false))?.outcomeDate).toBeUndefined();
  // The outcome still asks for a date here; the reassignment alone keeps it back.
  expect(submitted({ ...draft(true), reassignment: { departmentId: 8 } })?.outcomeDate).toBeUndefined();
});

test("an outcome that passes the case on needs to know where to; passing it on without one doesn't", () => {
  const outcome = { id: 3, name: "See a colleague", redirectService: { id: 4, department: { id: 8, name: "Skin" } } };
  const specialistOutcomes = [outcome];
  const draft = { specialistOutcomes, draftSummary: { outcome } };
  expect(submitted(draft)?.outcomeCheckResult).toBe(false);
  expect(submitted({ ...draft, reassignment: { departmentId: 8 } })?.outcomeCheckResult).toBe(true);
  expect(submitted({ specialistOutcomes, draftSummary: { outcome: { id: "reassign" } } })?.outcomeCheckResult).toBe(
    true,
  );
});
