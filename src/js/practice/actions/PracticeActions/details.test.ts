/*
 * Edits the fields of a change request, sends it into a refusal, and compares what was sent with
 * what the store keeps.
 */
import { expect, test } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { ADDRESS, GRANARY_ROAD, startPractice } from "../fixture";
import { PracticeActions } from ".";

const { RequestUpdate, ShowAdmin, SubmitUpdateRequest, UpdatePracticeChangeRequestFields } = PracticeActions.Actions;

test("only what differs from the practice's details is asked for, and a refused request stays written", async () => {
  const CHANGE = "post /api/admin/practices/practiceUpdateRequest/6";
  const { dispatch, practice, requests, alert } = startPractice({
    [`get ${ADDRESS}`]: { ...GRANARY_ROAD, odsCode: "N81906" },
    [CHANGE]: failure(400),
  });
  await dispatch(ShowAdmin());
  dispatch(RequestUpdate());
  // The odsCode goes to N8 and back to N81906, which the practice already has, and contactEmail is
  // left empty, so of four edits only the locality remains.
  const edits = [{ odsCode: "N8" }, { locality: "Northmoor" }, { odsCode: "N81906" }, { contactEmail: "" }];
  for (const fields of edits) dispatch(UpdatePracticeChangeRequestFields(fields));
  await dispatch(SubmitUpdateRequest());
  expect(requests.at(-1)).toEqual([CHANGE, { locality: "Northmoor" }]);
  expect(alert()).toContain("Unable to complete your request");
  // The refusal has not emptied the request, so it can be sent again.
  expect(practice().get("practiceChangeRequest")?.toObject()).toEqual({ locality: "Northmoor" });
});
