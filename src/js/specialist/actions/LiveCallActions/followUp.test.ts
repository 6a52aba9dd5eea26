import { expect, test } from "vitest";
import { UIActions } from "../../../common/actions/UIActions";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { startWithCase } from "../fixture";
import { LiveCallActions } from ".";

const { ConfirmFormChange, InitiateFollowupCall } = LiveCallActions.Actions;

const CURRENT = "get /consultation/current";
const CALL: OpenCase = { id: 5, type: "CALL", status: "COMPLETED", doctor: { id: 3, name: "Dr Hart" } };
const RINGING: OpenCase = { ...CALL, followupCallStatus: "DIALING" };

test("a follow-up call rings once that is confirmed, shows at once, and is not cut by a new form", async () => {
  const { dispatch, getState, shown, sent } = startWithCase(CALL, {
    "post /consultation/initiateFollowupCall": { success: true },
    "post /consultation/changeCaseForm": { success: true },
    [CURRENT]: { call: RINGING },
  });
  const end = dispatch(InitiateFollowupCall(CALL));
  expect(sent(CURRENT)).toEqual([]);
  dispatch(UIActions.Actions.HideConfirmation(true));
  await end;
  expect(shown()?.get("followupCallStatus")).toBe("DIALING");
  await dispatch(ConfirmFormChange({ id: 5 }));
  expect(sent(CURRENT)).toHaveLength(2);
  expect(getState().get("livecall").get("livecall")).toBe(true);
});
