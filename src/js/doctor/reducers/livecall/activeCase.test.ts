/*
 * Runs actions through the referrer's store and checks what becomes of the active case. Most tests
 * set up a state with storeAfter, send further actions with tell and read the result through
 * getState. RefreshedLiveCall carries the server's latest word on the case, and null in it means
 * that no case is reported.
 */
import { describe, expect, test } from "vitest";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import { persist } from "../../../common/utils/store/persistent";
import { storeAfter } from "../fixture";
import type { CommentedCase } from "./LiveCallState";

/**
 * A call that still rings and has no specialist; the tests lay their own fields over it.
 */
const CALL: CaseRecord = { id: 70, type: "CALL", status: "CALLED" };

const refreshed = (call: CaseRecord | null) => ({ type: "RefreshedLiveCall", args: { call } }) as const;

describe("a case that the server reports no more", () => {
  // Each row gives a name, the fields laid over CALL and the status expected at the end.
  test.each<[string, Partial<CaseRecord>, CaseRecord["status"]]>([
    ["a call that a specialist took", { status: "ASSIGNED", specialistId: 8 }, "COMPLETED"],
    ["a call that nobody took", {}, "TERMINATED"],
    ["a booked call that its specialist did not take", { specialistId: 8 }, "TERMINATED"],
    ["a call that the server gave up", { status: "HUNGUP" }, "HUNGUP"],
    ["a call-back that was answered", { callback: true, callbackAnswered: true }, "COMPLETED"],
    ["a call-back that was not", { callback: true, specialistId: 8 }, "TERMINATED"],
  ])("%s stays with its end", (_case, fields, status) => {
    // The further call is connected in each row, so its own end is checked along with that of the
    // case.
    const { tell, getState } = storeAfter(refreshed({ ...CALL, ...fields, followupCallStatus: "CONNECTED" }));
    // Told twice, because the end must hold when the server goes on reporting nothing. The booked
    // call shows why: it turns from CALLED to TERMINATED, and the second time its specialist must
    // not make it COMPLETED.
    tell(refreshed(null), refreshed(null));
    const call = getState().getIn(["livecall", "call"]);
    expect(call?.get("status")).toBe(status);
    expect(call?.get("followupCallStatus")).toBe("COMPLETED");
  });
});

test("a call that has ended stays on the screen while another patient's call-back waits", () => {
  const callback: CaseRecord = { ...CALL, id: 60, callback: true };
  const { tell, getState } = storeAfter(refreshed(callback), { type: "Cancel" }, refreshed(CALL));
  const shown = () => [getState().getIn(["livecall", "call", "id"]), getState().getIn(["livecall", "call", "status"])];
  // Call 70 was taken by a specialist, so it ends as COMPLETED. The call-back 60 is still CALLED
  // and may not replace it.
  tell(refreshed({ ...CALL, status: "ASSIGNED", specialistId: 8 }), refreshed(callback));
  expect(shown()).toEqual([70, "COMPLETED"]);
  // Once the call-back is ASSIGNED it no longer waits, and takes the screen.
  tell(refreshed({ ...callback, status: "ASSIGNED" }));
  expect(shown()).toEqual([60, "ASSIGNED"]);
});

test("a case that is answered folds the dialer, which stays open while it rings", () => {
  const { tell, getState } = storeAfter({ type: "Connecting" }, refreshed(CALL));
  expect(getState().getIn(["voip", "opened"])).toBe(true);
  tell(refreshed({ ...CALL, status: "ASSIGNED" }));
  expect(getState().getIn(["voip", "opened"])).toBe(false);
});

test("a case is put aside for as long as other views are shown", () => {
  // Two views in a row: the second finds no active call any more, and must keep the lastCall that
  // the first one set aside.
  const { tell, getState } = storeAfter(
    refreshed(CALL),
    { type: "ShowImages" },
    { type: "FetchedSpecialists", args: { specialists: [], mode: 1 } },
  );
  const slice = () => getState().get("livecall");
  expect([slice().get("livecall"), slice().get("call"), slice().getIn(["lastCall", "id"])]).toEqual([
    false,
    undefined,
    70,
  ]);
  // The next refresh brings the case back and clears lastCall, so it isn't held in both places.
  tell(refreshed(CALL));
  expect([slice().get("livecall"), slice().getIn(["call", "id"]), slice().get("lastCall")]).toEqual([
    true,
    70,
    undefined,
  ]);
});

test("what runs after a comment outlives a refresh of its case, but not a change to another", () => {
  const callback = () => {};
  const comment = (fields: Partial<CommentedCase>) =>
    ({ type: "CommentOutcome", args: persist<CommentedCase>({ ...CALL, ...fields }) }) as const;
  // The second action has the same id but no callback, so the one already held is carried over.
  const { tell, getState } = storeAfter(comment({ postUpdateCallback: callback }), comment({ rating: 4 }));
  expect(getState().getIn(["livecall", "commentCall", "postUpdateCallback"])).toBe(callback);
  // Case 71 brings no callback of its own, and must not run the one meant for case 70.
  tell(comment({ id: 71 }));
  expect(getState().getIn(["livecall", "commentCall", "postUpdateCallback"])).toBeUndefined();
});
