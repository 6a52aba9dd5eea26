/*
 * Checks how an addendum to a reported case begins, with case 5 open and case 7 as the report. A
 * report of the own service leads through a confirmation to the post that creates the addendum;
 * another service's report leads to a choice of services instead. The remaining tests cover a post
 * that fails and a call that arrives while the question is open.
 */
import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import { persist } from "../../../common/utils/store/persistent";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { CARDIOLOGY, startWithCase } from "../fixture";
import { LiveCallActions } from ".";

const { AddAddendum, AddaddendumCase, RefreshedLiveCall } = LiveCallActions.Actions;

const CREATE = "post /consultation/reassignDepartment";
const OPEN: OpenCase = { id: 5, type: "TEXT", status: "ASSIGNED" };
const REPORTED: OpenCase = { id: 7, type: "TEXT", status: "COMPLETED", hospitalId: 2, departmentId: CARDIOLOGY };

/**
 * The question is read from the store at each call, so it is undefined again once the confirmation
 * is closed.
 */
function start(answers: Record<string, unknown>) {
  const page = startWithCase(OPEN, answers);
  const question = () => page.getState().get("ui").get("showConfirmation")?.get("message");
  return { ...page, question };
}

test("an addendum to the own service's report begins once that is confirmed", async () => {
  const { dispatch, location, question, sent } = start({ [CREATE]: { success: true } });
  // Not awaited yet: the handler stands still until the confirmation is answered, and awaiting it
  // here would never end.
  const end = dispatch(AddaddendumCase({ call: persist<OpenCase>({ ...REPORTED, ersStatus: "Submitted" }) }));
  expect(question()).toMatch(/^Please be aware this case has been converted to eRS.*report of case 7\?$/);
  dispatch(UIActions.Actions.HideConfirmation(true));
  await end;
  expect(sent(CREATE)).toMatchObject([{ id: 7, specialistId: 9, addendum: true, isAddendum: true }]);
  expect(location.hash).toBe("/cases/7");
});

// The post fails in each row, and the case read afterwards decides. Only an addendum of specialist
// 9, who is signed in, counts as begun; one of specialist 8 or a case without the mark ends in the
// alert.
test.each([
  ["that no answer tells of is gone on with", { isAddendum: true, specialistId: 9 }, true],
  ["of a colleague is not taken over", { isAddendum: true, specialistId: 8 }, false],
  ["that was not begun can be tried again", {}, false],
])("an addendum %s", async (_, found, isBegun) => {
  const { dispatch, alert, location } = start({
    [CREATE]: failure(),
    "get /consultation/case/7": { call: { ...REPORTED, ...found } },
  });
  await dispatch(AddAddendum({ id: 7 }));
  // A followed link sets the hash without the leading #, while the untouched start address still
  // has it.
  expect(location.hash).toBe(isBegun ? "/cases/7" : "#/cases/5");
  expect(alert()).toBe(isBegun ? "" : "Unable to complete your request, please try again");
});

test("an arriving call closes the question, and nothing comes of it", async () => {
  const { dispatch, question, shown, sent } = start({});
  const end = dispatch(AddaddendumCase({ call: persist(REPORTED) }));
  // Case 6 takes the screen while the question about case 7 is open. That has to settle the
  // waiting handler as a refusal, or the await of its end would hang.
  await dispatch(RefreshedLiveCall({ call: { ...OPEN, id: 6, type: "CALL" } }));
  expect(question()).toBeUndefined();
  await end;
  expect(shown()?.get("id")).toBe(6);
  expect(sent(CREATE)).toEqual([]);
});

test("for another service's report the own one has to be chosen", async () => {
  const rules = [{ id: CARDIOLOGY, name: "Cardiology" }];
  const { dispatch, getState } = start({ "get /api/admin/hospitals/2/call/7/addendum/targets": { rules } });
  // Department 8 differs from the specialist's own service, so the targets are fetched and no
  // confirmation is asked for.
  await dispatch(AddaddendumCase({ call: persist<OpenCase>({ ...REPORTED, departmentId: 8 }) }));
  await vi.waitFor(() =>
    expect(getState().get("livecall").get("addAddendumCase")?.toJS()).toMatchObject({ case: { id: 7 }, rules }),
  );
});
