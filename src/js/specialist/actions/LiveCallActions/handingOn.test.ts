/*
 * Follows a case from the question where it should go to the choice that answers it, both for a
 * report and for a case picked from a list. In a report the choice is only written down, and
 * nothing is posted; from a list it is posted at once. The tests also cover choices that come too
 * late, name another case, fail on the way or are given up.
 */
import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import type { Reassignment } from "../../../common/records/cases/Reassignment";
import { persist } from "../../../common/utils/store/persistent";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { startWithCase } from "../fixture";
import { LiveCallActions } from ".";

const { ConfirmReassignOutcome, OutcomeValueChanged, ReassignCase, ReassigningCase, RefreshedLiveCall } =
  LiveCallActions.Actions;

/**
 * Made up of the hospital and the department of WRITTEN, which the handler puts into the address.
 */
const TARGETS = "get /api/admin/hospitals/2/departments/31/reassignments/targets";
const REDIRECT = "post /consultation/reassignDepartment";
const WRITTEN: OpenCase = {
  id: 5,
  type: "TEXT",
  status: "ASSIGNED",
  hospitalId: 2,
  departmentId: 31,
  draftSummary: { outcome: { id: 1 } },
};
const CALL: OpenCase = { id: 6, type: "CALL", status: "ASSIGNED", draftSummary: { outcome: { id: 2 } } };
/**
 * Its id is that of WRITTEN, as a choice counts only for the case that the question is about.
 */
const SKIN: Reassignment = { id: 5, departmentId: 8, pathwayId: 0, triageHubId: 0 };

const start = (answers = {}) => startWithCase(WRITTEN, { [TARGETS]: { rules: [] }, ...answers });

/**
 * Each row has the outcome that raises the question, the action that answers it, and the
 * `isIntermediateCase` that the report should then have.
 */
const REDIRECTIONS = [
  ["redirected", { id: "reassign" }, ReassignCase(SKIN), undefined],
  ["passed on by its outcome", { id: 3, redirectOutcome: true }, ConfirmReassignOutcome(SKIN), true],
] as const;

test.each(REDIRECTIONS)("a report says where its case is %s once that is chosen", async (...road) => {
  const [, outcome, choose, isIntermediateCase] = road;
  const { dispatch, shown, sent } = start();
  await dispatch(OutcomeValueChanged(outcome));
  // The outcome alone only asks. The former one, 1, stays until a destination is chosen.
  expect(shown()?.getIn(["draftSummary", "outcome", "id"])).toBe(1);
  await dispatch(choose);
  expect(shown()?.toJS()).toMatchObject({ draftSummary: { outcome: { id: outcome.id } }, reassignment: SKIN });
  expect(shown()?.getIn(["reassignment", "isIntermediateCase"])).toBe(isIntermediateCase);
  expect(sent(REDIRECT)).toEqual([]);
});

test.each(REDIRECTIONS)("where a case is %s is no question any more once a call has come", async (...road) => {
  const [, outcome, choose] = road;
  const { dispatch, getState, shown, sent } = start();
  await dispatch(OutcomeValueChanged(outcome));
  await dispatch(RefreshedLiveCall({ call: CALL }));
  const livecall = getState().get("livecall");
  // The arriving call takes the question away, so the choice below finds none and changes neither
  // case.
  expect([livecall.get("reassigningCase"), livecall.get("reassigningOutcome")]).toEqual([undefined, undefined]);
  await dispatch(choose);
  expect(shown()?.toJS()).toMatchObject({ id: 6, draftSummary: { outcome: { id: 2 } } });
  expect(shown()?.get("reassignment")).toBeUndefined();
  expect(sent(REDIRECT)).toEqual([]);
});

test("a destination that was chosen for another case passes nothing on", async () => {
  const { dispatch, getState, shown, sent } = start({ [REDIRECT]: { success: true } });
  const other = { ...SKIN, id: 7 };
  await dispatch(ReassigningCase({ call: persist(WRITTEN) }));
  await dispatch(ReassignCase(other));
  expect(sent(REDIRECT)).toEqual([]);
  // Ids 7 and 5 differ, so the handler returns before it does anything, and the dialog stays open
  // for case 5.
  expect(getState().get("livecall").get("reassigningCase")?.getIn(["case", "id"])).toBe(5);

  await dispatch(OutcomeValueChanged({ id: 3, redirectOutcome: true }));
  // This one goes through `CancelReassigningOutcome`, which compares the ids too before it hands
  // the choice on; outcome 1 therefore stays.
  await dispatch(ConfirmReassignOutcome(other));
  expect(shown()?.getIn(["draftSummary", "outcome", "id"])).toBe(1);
  expect(shown()?.get("reassignment")).toBeUndefined();
});

test.each([
  ["at once", { success: true }, 31],
  ["though its answer is lost", failure(), 8],
])("from a list a case goes to its new service %s, or its dialog stays", async (_what, answer, found) => {
  // The first attempt is refused in both rows; the second gets the answer of its row.
  const answers = [failure(500), answer];
  const { dispatch, getState, alert, location, sent } = start({
    // While an answer is left, the case is still in department 31. After the second post it is in
    // `found`: 8 is the chosen department, which proves that the lost request went through.
    [REDIRECT]: () => answers.shift(),
    "get /consultation/case/5": () => ({ call: { id: 5, departmentId: answers.length > 0 ? 31 : found } }),
  });
  // Without a callback, as from a list, so that the choice is posted.
  await dispatch(ReassigningCase({ call: persist(WRITTEN) }));
  const asked = () => getState().get("livecall").get("reassigningCase")?.get("case");
  await dispatch(ReassignCase(SKIN));
  expect(alert()).toMatch("Unable to complete your request");
  expect(asked()?.get("id")).toBe(5);
  await dispatch(ReassignCase(SKIN));
  expect(sent(REDIRECT)).toMatchObject([SKIN, SKIN]);
  expect(asked()).toBeNull();
  expect(location.hash).toBe("#/");
});

test("whoever waits hears of a choice that was given up", async () => {
  const callback = vi.fn();
  const { dispatch } = start();
  await dispatch(ReassigningCase({ call: persist(WRITTEN), callback }));
  await dispatch(LiveCallActions.Actions.CancelReassigningCase());
  // Called exactly once, with undefined, which is how a caller can tell giving up from a choice.
  expect(callback.mock.calls).toEqual([[undefined]]);
});
