import { expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import type { DeferredAction } from "../../../common/utils/buildActions";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { startSpecialist } from "../fixture";
import { LiveCallActions } from ".";

const {
  OpenedCompletedCall,
  OutcomeDateChanged,
  OutcomeValueChanged,
  PreviewDraft,
  RefreshedLiveCall,
  RefreshLiveCall,
  ReleaseCase,
  Responding,
  SaveDraftNow,
  SubmittedSummary,
} = LiveCallActions.Actions;

const DRAFT = "post /consultation/draft";
const ADVICE = { id: 1, name: "Advice" };
const WRITTEN: OpenCase = {
  id: 5,
  type: "TEXT",
  status: "ASSIGNED",
  specialistId: 9,
  draftSummary: { outcome: ADVICE },
};
const CALL: OpenCase = { id: 6, type: "CALL", status: "ASSIGNED", specialistId: 9, draftSummary: {} };

const QUIET = {
  "get /user/stats": {},
  "get /api/specialist/dashboardData": {},
  "post /consultation/release": { success: true },
  "post /consultation/relPatientCompletedCallByCallId": { completedCases: [] },
};

function startWithCase(call: OpenCase, answers: Record<string, unknown> = {}) {
  const page = startSpecialist({ ...QUIET, ...answers });
  page.dispatch(OpenedCompletedCall({ call }));
  page.dispatch(Responding());
  page.scrollTo.mockClear();
  const shown = () => page.getState().get("livecall").get("call");
  const sent = (address: string) => page.requests.filter(([name]) => name === address).map(([, fields]) => fields);
  return { ...page, shown, sent };
}

test("an arriving call waits until the open case's report is saved, under its own case", async () => {
  const slow = laterAnswer<object>();
  const { dispatch, getState, shown, sent } = startWithCase(WRITTEN, { [DRAFT]: () => slow.answer });
  const arrival = dispatch(RefreshedLiveCall({ call: CALL }));
  expect(sent(DRAFT)).toMatchObject([{ id: 5, outcome: 1 }]);
  expect(shown()?.get("id")).toBe(5);
  // Typed while the save is under way.
  dispatch(OutcomeDateChanged("01/02/2030 09:00 am"));
  slow.give({ success: true });
  await arrival;
  expect(shown()?.get("id")).toBe(6);
  expect(getState().get("ui").get("view")).toBe("call");
  expect(sent(DRAFT)).toMatchObject([{ outcomeDate: undefined }, { id: 5, outcomeDate: "01/02/2030 09:00 am" }]);
});

test.each([
  ["is repeated until the server has it", failure(500), null],
  ["is told with the case's number when it is refused", failure(400), /case 5 could not be saved/],
])("a call is shown though the former report is not saved; that %s", async (_, refusal, told) => {
  vi.useFakeTimers();
  const answers = [refusal, refusal];
  const { dispatch, getState, shown, sent } = startWithCase(WRITTEN, {
    [DRAFT]: () => answers.shift() ?? { success: true },
  });
  await dispatch(RefreshedLiveCall({ call: CALL }));
  expect(shown()?.get("id")).toBe(6);
  dispatch(OutcomeValueChanged({ id: 2, name: "Of the call" }));
  await vi.advanceTimersByTimeAsync(20_000);
  vi.useRealTimers();
  expect(sent(DRAFT)).toHaveLength(told ? 2 : 3);
  for (const body of sent(DRAFT)) expect(body).toMatchObject({ id: 5, outcome: 1 });
  const alert = getState().get("ui").get("showErrorMessage");
  if (told) expect(alert).toMatch(told);
  else expect(alert).toBeNull();
});

test.each<[string, DeferredAction<unknown>]>([
  ["given back", ReleaseCase(5)],
  ["sent", SubmittedSummary(5)],
  ["closed", UIActions.Actions.SetCurrentView("dashboard")],
])("of a case that is %s nothing is saved", async (_, end) => {
  const { dispatch, shown, sent } = startWithCase(WRITTEN);
  await dispatch(end);
  await dispatch(RefreshedLiveCall({ call: CALL }));
  expect(shown()?.get("id")).toBe(6);
  expect(sent(DRAFT)).toEqual([]);
});

test("news of the call that is shown leaves alone who previews the report", async () => {
  const { dispatch, shown, scrollTo } = startWithCase(WRITTEN, { [DRAFT]: { success: true } });
  await dispatch(RefreshedLiveCall({ call: CALL }));
  scrollTo.mockClear();
  dispatch(PreviewDraft());
  await dispatch(RefreshedLiveCall({ call: { ...CALL, doctorName: "Dr Hart" } }));
  expect(shown()?.toJS()).toMatchObject({ doctorName: "Dr Hart", previewing: true, responding: true });
  expect(scrollTo).not.toHaveBeenCalled();
});

test("of two drafts of the call the newer one counts, whole", async () => {
  vi.useFakeTimers();
  const onPhone = { outcome: ADVICE, outcomeDate: "01/02/2030 09:00 am" };
  const slow = laterAnswer<object>();
  const answers = [slow.answer, { call: { ...CALL, draftSummary: onPhone } }];
  const { dispatch, shown } = startWithCase(CALL, {
    [DRAFT]: { success: true },
    "get /consultation/current": () => answers.shift(),
  });
  const draft = () => shown()?.get("draftSummary")?.toJS();

  dispatch(RefreshLiveCall());
  await vi.advanceTimersByTimeAsync(2000);
  const chosen = { id: 2, name: "Referral" };
  dispatch(OutcomeValueChanged(chosen));
  dispatch(OutcomeDateChanged("03/04/2030 10:00 am"));
  await dispatch(SaveDraftNow(() => {}));
  // Read before that was saved.
  slow.give({ call: { ...CALL, draftSummary: { outcome: ADVICE } } });
  await vi.advanceTimersByTimeAsync(0);
  expect(draft()).toMatchObject({ outcome: chosen, outcomeDate: "03/04/2030 10:00 am" });

  dispatch(RefreshLiveCall());
  await vi.advanceTimersByTimeAsync(2000);
  vi.useRealTimers();
  expect(draft()).toEqual(onPhone);
});

test("a call that ends goes on as its report", async () => {
  const ended = { ...CALL, status: "COMPLETED" as const };
  const { dispatch, getState, shown, location } = startWithCase(WRITTEN, {
    [DRAFT]: { success: true },
    "get /consultation/call": { call: ended },
  });
  await dispatch(RefreshedLiveCall({ call: CALL }));
  await dispatch(RefreshedLiveCall({ call: null }));
  expect(getState().get("livecall").toJS()).toMatchObject({ livecall: false, openedCall: true, justCompleted: true });
  expect(shown()?.get("status")).toBe("COMPLETED");
  expect(location.hash).toBe("#/cases/6");
  // It stays there while nothing else is under way.
  await dispatch(RefreshedLiveCall({ call: null }));
  expect(shown()?.get("id")).toBe(6);
});
