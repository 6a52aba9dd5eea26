import { expect, test, vi } from "vitest";
import { startReferrer } from "../fixture";
import { PatientListActions } from "../PatientListActions";
import { MessageListActions } from ".";

const { FetchMessages, RetractConsultation } = MessageListActions.Actions;
const { FetchPatient } = PatientListActions.Actions;

const LIST = "get /consultation";
const RECORD = "get /patients/consultations/1";

test.each([
  ["the patient's record", [FetchPatient({ id: 1 })], RECORD],
  ["a case list", [FetchMessages({ period: "outstanding" })], LIST],
  ["a case list that came after the record", [FetchPatient({ id: 1 }), FetchMessages({ period: "outstanding" })], LIST],
])("a case that was retracted from %s is gone there", async (_place, opening, reloaded) => {
  const { dispatch, requests } = startReferrer({
    "post /consultation/retract": { success: true },
    "get /user/stats": {},
    [LIST]: { cases: [{ id: 12 }], count: 1 },
    [RECORD]: { cases: [{ id: 12 }], count: 1, patient: { id: 100, patient: { id: 1 } } },
  });
  for (const open of opening) await dispatch(open);
  requests.length = 0;

  await dispatch(RetractConsultation(12));
  await vi.waitFor(() => expect(requests.map(([name]) => name)).toContain(reloaded));
});
