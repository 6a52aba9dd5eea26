/*
 * Runs the report's actions on a store that holds one open case, with server answers given by
 * method and path. Each test dispatches an edit or an outcome, lets a save take place, and then
 * looks at the requests that went out and at the address, the alert or the case shown. The tests
 * pin down when a draft is sent, when a case closes after it, and when it is read again.
 */
import { expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import type { DeferredAction } from "../../../common/utils/store/buildActions";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { startWithCase } from "../fixture";
import { LiveCallActions } from ".";

const { FieldsStarted, FieldValueChanged, OutcomeValueChanged, ReassignmentChanged, RefreshedLiveCall, SaveDraftNow } =
  LiveCallActions.Actions;

const DRAFT = "post /consultation/draft";
const READ = "get /consultation/call";
const WRITTEN: OpenCase = { id: 5, type: "TEXT", status: "ASSIGNED", specialistId: 9 };
const ADVICE = { field: { id: 1, componentType: "Text" as const }, value: "Benign" };

test("a case closes once its report is saved, and stays with a word when it is not", async () => {
  // The first save takes the 500 and the second the success, so the same text is tried twice.
  // Without the edit before it, the save would close the case and send nothing.
  const answers = [failure(500), { success: true }];
  const { dispatch, alert, location } = startWithCase(WRITTEN, { [DRAFT]: () => answers.shift() });
  dispatch(FieldValueChanged(ADVICE));
  await dispatch(SaveDraftNow());
  expect(alert()).toMatch("Unable to complete your request");
  expect(location.hash).toBe("#/cases/5");
  await dispatch(SaveDraftNow());
  expect(location.hash).toBe("/");
});

test.each<[string, saves: number, DeferredAction<unknown>]>([
  ["nothing was written", 0, FieldsStarted([ADVICE])],
  ["a redirection was chosen", 1, ReassignmentChanged({ id: 5, departmentId: 2 })],
])("a case in which %s is saved %i times as it closes", async (_, saves, edit) => {
  const { dispatch, location, sent } = startWithCase(WRITTEN, { [DRAFT]: { success: true } });
  dispatch(edit);
  await dispatch(SaveDraftNow());
  expect(sent(DRAFT)).toHaveLength(saves);
  expect(location.hash).toBe("/");
});

test("what the fields of a chosen outcome begin with is not saved as the case closes", async () => {
  // Held back, so that the fields start while the outcome's save is still under way. The one draft
  // expected is that save: closing finds nothing unsaved and sends no second.
  const saved = laterAnswer<object>();
  const { dispatch, sent } = startWithCase(WRITTEN, { [DRAFT]: () => saved.answer, [READ]: { call: WRITTEN } });
  const isChosen = dispatch(OutcomeValueChanged({ id: 3 }));
  dispatch(FieldsStarted([ADVICE]));
  saved.give({ success: true });
  await isChosen;
  await dispatch(SaveDraftNow());
  expect(sent(DRAFT)).toHaveLength(1);
});

test("several edits are saved once, some time after the last", async () => {
  vi.useFakeTimers();
  const { dispatch, sent } = startWithCase(WRITTEN, { [DRAFT]: { success: true } });
  for (const value of ["B", "Be", "Ben"]) {
    dispatch(FieldValueChanged({ field: { id: 1, componentType: "Text" }, value }));
    await vi.advanceTimersByTimeAsync(1000);
  }
  // The edits came at 0, 1000 and 2000 ms, and it is now 3000 ms. Each edit starts the wait anew,
  // so nothing has gone out yet; at 4000 ms the last value goes alone.
  expect(sent(DRAFT)).toEqual([]);
  await vi.advanceTimersByTimeAsync(1000);
  vi.useRealTimers();
  expect(sent(DRAFT)).toMatchObject([{ fields_1: "Ben" }]);
});

test("a date goes with the outcome for which it was entered", async () => {
  const [appointment, review, outcomeDate] = [{ id: 3 }, { id: 4 }, "03/04/2030 10:00 am"];
  // As a call the case isn't read again after the save, so the date seen below is what the store
  // itself kept or dropped.
  const call: OpenCase = { ...WRITTEN, type: "CALL", draftSummary: { outcome: appointment, outcomeDate } };
  const { dispatch, shown } = startWithCase(call, { [DRAFT]: { success: true } });
  await dispatch(OutcomeValueChanged(appointment));
  expect(shown()?.getIn(["draftSummary", "outcomeDate"])).toBe(outcomeDate);
  await dispatch(OutcomeValueChanged(review));
  expect(shown()?.getIn(["draftSummary", "outcomeDate"])).toBeNull();
});

test("a written case is read anew with its outcome's form, a video that goes on is not", async () => {
  const outcome = { id: 3, name: "Advice" };
  const { dispatch, sent } = startWithCase(WRITTEN, { [DRAFT]: { success: true }, [READ]: { call: WRITTEN } });
  await dispatch(OutcomeValueChanged(outcome));
  expect(sent(READ)).toHaveLength(1);
  await dispatch(RefreshedLiveCall({ call: { ...WRITTEN, id: 6, type: "VIDEO" } }));
  await dispatch(OutcomeValueChanged(outcome));
  expect(sent(DRAFT)).toMatchObject([
    { id: 5, outcome: 3 },
    { id: 6, outcome: 3 },
  ]);
  // Still the one read of case 5: the outcome of the video, case 6, was saved without a read after
  // it.
  expect(sent(READ)).toHaveLength(1);
});
