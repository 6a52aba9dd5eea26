/*
 * Checks that a referral lookup ends in the same general message whether the server answers with
 * success false or with status 503, so that neither failure passes without a word.
 */
import { expect, test } from "vitest";
import { NOT_COMPLETED } from "../../../common/actions/attempt";
import { failure } from "../../../common/actions/fixture";
import { startReferrer } from "../fixture";
import { LiveCallActions } from ".";

test.each([
  ["is refused", { success: false }],
  ["can't be looked up", failure(503)],
])("a referral whose key %s is said to have failed", async (_why, answer) => {
  const { dispatch, getState } = startReferrer({ "post /consultation/fetchPatientInfo": answer });
  await dispatch(LiveCallActions.Actions.GetPatientInfo("spent"));
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe(NOT_COMPLETED);
});
