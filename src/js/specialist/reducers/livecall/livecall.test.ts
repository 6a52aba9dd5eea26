/*
 * Runs a specialist's store from the fixture and checks what becomes of the open case when answers
 * are given and when the case is read again. A test starts with a draft, dispatches the
 * specialist's edits, then often a RefreshedLiveCall that stands for news from the server, and
 * compares the resulting state as plain objects. The refreshes are awaited before the state is
 * read. What matters throughout is which side wins: the work in the store or the copy that was
 * served.
 */
import { expect, test } from "vitest";
import type { FieldKind, ReferralForm } from "../../../common/records/forms/ReferralForm";
import { startSpecialist } from "../../actions/fixture";
import { LiveCallActions } from "../../actions/LiveCallActions";
import type { OpenCase } from "./LiveCallState";

const { FieldsStarted, FieldValueChanged, OpenedCompletedCall, RefreshedLiveCall, RequestedReferenceOptions } =
  LiveCallActions.Actions;

/**
 * With two ids the field is a copy: field(7, 1) has id 7 and names field 1 as its original.
 */
const field = (id: number, originalFieldId?: number) => ({ id, originalFieldId, componentType: "Text" as FieldKind });
/**
 * The name goes to the single field, not to the form, so form(1, "Findings") and form(2,
 * "Findings") differ in nothing but their ids.
 */
const form = (id: number, name: string): ReferralForm => ({ id, name: "Report", fields: [{ ...field(id), name }] });

function startWithDraft(draftSummary: OpenCase["draftSummary"]) {
  const page = startSpecialist({ "post /consultation/draft": { success: true } });
  const call: OpenCase = { id: 5, type: "TEXT", status: "ASSIGNED", draftSummary };
  page.dispatch(OpenedCompletedCall({ call }));
  // Reads the state anew at each call, so one test can look at the draft after several dispatches.
  const draft = () => page.getState().get("livecall").get("call")?.get("draftSummary")?.toJS();
  return { ...page, call, draft };
}

test("an answer replaces those to the same field, also where the field was copied", () => {
  const { dispatch, draft } = startWithDraft({ fieldValues: [{ field: field(7, 1), value: "old" }] });
  // Field 1 finds the entry of field 7 through its original and overwrites it, while field 2
  // matches nothing and is appended. Two entries remain, not three.
  dispatch(FieldValueChanged({ field: field(1), value: "new", valueField: "textValue" }));
  dispatch(FieldValueChanged({ field: field(2), value: "more" }));
  expect(draft()?.fieldValues).toMatchObject([{ value: "new", textValue: "new" }, { value: "more" }]);
});

test("what was typed is dropped when the outcome asks for another form, and kept when that is a mere copy", async () => {
  const outcome = (asked: ReferralForm) => ({ id: 3, form: asked });
  const template = form(1, "Findings");
  const { dispatch, call, draft } = startWithDraft({ template, outcome: outcome(template) });
  dispatch(FieldValueChanged({ field: field(1), value: "Benign" }));
  // The served draft has no fieldValues, so an answer that survives the refresh can only have come
  // from the store.
  const served = (asked: ReferralForm) => ({ ...call, draftSummary: { template, outcome: outcome(asked) } });

  await dispatch(RefreshedLiveCall({ call: served(form(2, "Findings")) }));
  expect(draft()?.fieldValues).toMatchObject([{ value: "Benign" }]);
  await dispatch(RefreshedLiveCall({ call: served(form(2, "Diagnosis")) }));
  expect(draft()).toMatchObject({ fieldValues: [], template: { id: 2 } });
});

test("news of a case leaves alone a form whose options and boxes nobody has touched", async () => {
  const urgency = { id: 1, componentType: "Radios" as FieldKind, description: "Routine\nUrgent" };
  const leaflet = { id: 2, componentType: "Checkbox" as FieldKind };
  // Goes by position: the first value answers the radios, the second the checkbox.
  const answers = (...values: string[]) => values.map((value, at) => ({ field: at ? leaflet : urgency, value }));
  const { dispatch, call, getState, draft } = startWithDraft({ fieldValues: answers("", "") });
  // These are the values that a form has before anybody touches it: the first option, and a box
  // without its tick. The served copy has empty strings instead, and that difference must not
  // start the form anew, hence edition 0 below.
  dispatch(FieldsStarted(answers("Routine", "false")));
  await dispatch(RefreshedLiveCall({ call }));
  expect(draft()?.fieldValues).toMatchObject([{ value: "Routine" }, { value: "false" }]);
  expect(getState().get("livecall").get("call")?.get("draftEdition")).toBe(0);
});

test("a redirected case that is read again keeps the destination that was chosen for it", async () => {
  const { dispatch, call, getState } = startWithDraft({ outcome: { id: "reassign", name: "Redirect case" } });
  const destination = { id: 5, departmentId: 8, specialistId: 4 };
  const redirected: OpenCase = { ...call, reassignment: destination };
  dispatch(OpenedCompletedCall({ call: redirected }));
  // This copy of the case has no reassignment, so the destination has to be carried over from the
  // store.
  await dispatch(RefreshedLiveCall({ call }));
  expect(getState().get("livecall").get("call")?.get("reassignment")?.toJS()).toEqual(destination);
});

test("documents that were found for a report are offered once, for as long as its case is open", async () => {
  const { dispatch, call, getState } = startWithDraft({});
  const offered = () => getState().get("livecall").get("call")?.get("referencesOption")?.toJS();
  const [diet, sleep, exercise] = ["Diet", "Sleep", "Exercise"].map((name, index) => ({ id: index + 1, name }));
  dispatch(RequestedReferenceOptions([diet, sleep]));
  // Sleep is found a second time and must not be listed twice.
  dispatch(RequestedReferenceOptions([sleep, exercise]));
  await dispatch(RefreshedLiveCall({ call }));
  expect(offered()).toEqual([diet, sleep, exercise]);
  // Another id means another case, which starts without the options that were collected for the
  // last one.
  await dispatch(RefreshedLiveCall({ call: { ...call, id: 6 } }));
  expect(offered()).toBeUndefined();
});
