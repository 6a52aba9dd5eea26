/*
 * Places an earlier call again through the real handlers and checks where the wizard ends up. The
 * first test changes one server answer at a time and expects either a call at step 4 or, once the
 * alert is closed, an empty wizard at step 1. The second changes the case while a question is open
 * and expects that no request is sent.
 */
import { expect, test } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import { persist } from "../../../common/utils/store/persistent";
import { answerConfirmation, startReferrer } from "../fixture";
import { LiveCallActions } from ".";

const { RefreshedLiveCall, ResumeCall, TryAgain } = LiveCallActions.Actions;

const NOTHING_OPEN = "The specialist service is not accepting any new requests.";

const PATIENT = { nhsNumber: "9434765919" };
const CALL = { id: 40, type: "CALL" as const, status: "HUNGUP" as const, departmentId: 1, patient: PATIENT };

/**
 * Answers with which a call goes through; a row of the table overrides just those it needs to
 * fail.
 */
const OPEN = {
  "get /consultation/availableDepartments": { specialities: [{ id: 1, name: "Cardiology" }], patient: PATIENT },
  "post /consultation/availability": { callAvailable: true },
  "post /consultation/restart": { call: { ...CALL, status: "CREATED", callback: false } },
  "post /consultation/current": { call: null },
  "get /user/stats": {},
};

// In the third row a call back is wanted while only callAvailable is offered, so it ends as if
// nothing were open.
test.each<[when: string, answers: object, callback: boolean, told: string, step: number]>([
  ["the service is open", {}, false, "", 4],
  ["nothing is open", { "post /consultation/availability": {} }, false, NOTHING_OPEN, 1],
  ["only the other kind of call is possible", {}, true, NOTHING_OPEN, 1],
  [
    "the services can't be had",
    { "get /consultation/availableDepartments": failure(500) },
    false,
    "Unable to complete your request",
    1,
  ],
  ["its service has gone", { "post /consultation/availability": failure(400) }, false, "no longer available", 1],
  ["nobody can say", { "post /consultation/availability": failure(503) }, false, "Unable to complete your request", 1],
  ["the call is refused", { "post /consultation/restart": failure(500) }, false, "Unable to complete your request", 1],
])("a call is placed again when %s", async (_when, answers, callback, told, step) => {
  const { dispatch, getState } = startReferrer({ ...OPEN, ...answers });
  await dispatch(RefreshedLiveCall({ call: { ...CALL, callback } }));
  await dispatch(TryAgain());
  expect(String(getState().getIn(["ui", "showErrorMessage"]) ?? "")).toContain(told);
  // The wizard is emptied by the alert's callback, so the alert has to be closed before the step
  // is read.
  if (told) await dispatch(UIActions.Actions.HideErrorModal());
  const newCall = getState().getIn(["livecall", "newCall"]);
  // The tryAgain mark must be gone after success and failure alike, or the wizard would stay
  // blank.
  expect([newCall.get("step"), Boolean(newCall.get("tryAgain"))]).toEqual([step, false]);
});

// In both rows the call has been answered while the question was open. Only another case's answer
// calls for an alert, since case 40 then remains unsent.
test.each([
  ["another patient's", 41, "Case 40 has not been sent"],
  ["it", 40, ""],
])("a call is not placed again once %s has been answered behind the question", async (_whose, id, told) => {
  const store = startReferrer(OPEN);
  const { dispatch, getState, requests } = store;
  // Not awaited yet: it waits for the confirmation that is given below.
  const resumed = dispatch(ResumeCall(persist<CaseRecord>(CALL)));
  await dispatch(RefreshedLiveCall({ call: { ...CALL, id, status: "ASSIGNED" } }));
  await answerConfirmation(store, true);
  await resumed;
  expect(getState().getIn(["livecall", "call", "id"])).toBe(id);
  expect(String(getState().getIn(["ui", "showErrorMessage"]) ?? "")).toContain(told);
  expect(getState().getIn(["ui", "showErrorModal"])).toBe(Boolean(told));
  // The server would have accepted a restart, so the empty list shows that none was tried, even
  // though the question was answered with yes.
  expect(requests).toEqual([]);
});
