/*
 * Checks what happens to a patient record made by hand when a request fails on the way. In the
 * first group the answer to the creation is lost, and the patient list decides whether the record
 * was made. In the second test the record exists but the services fail to load once, and the entry
 * is tried again.
 */
import { expect, test, vi } from "vitest";
import { NOT_COMPLETED } from "../../../common/actions/attempt";
import { failure } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import { startReferrer } from "../fixture";
import { LiveCallActions } from "../LiveCallActions";
import { PatientListActions } from ".";

const { CreatePatientRecord } = PatientListActions.Actions;

const ZOE = { firstName: "Zoe", surname: "Unheard", gender: "female", postalCode: "NM1 1AA" };
const BORN = "1999-02-03";

// Each row overrides fields of the listed patient: a postcode in lower case still matches, while
// another birth date or gender doesn't.
test.each([
  ["is there", { postalCode: "nm1 1aa" }, "P000000042"],
  ["is not there", { dateOfBirth: "1962-07-30" }, undefined],
  ["has only a twin there", { gender: "male" }, undefined],
])("a patient recorded by hand, whose answer is lost, is looked for, and %s", async (_where, known, number) => {
  const listed = { ...ZOE, dateOfBirth: BORN, ...known, id: 42, patient: { id: 5042, nhsNumber: "P000000042" } };
  const { dispatch, getState } = startReferrer({
    "post /patients/create": failure(),
    "get /patients": { cases: [listed], count: 1 },
    "get /consultation/availableHospitalDepartments": { specialities: [] },
  });
  await dispatch(CreatePatientRecord({ ...ZOE, birthday: BORN }));
  expect(getState().getIn(["livecall", "newCall", "nhsNumber"])).toBe(number);
  // Either the number is entered or the error is shown, not both.
  expect(getState().getIn(["ui", "showErrorMessage"]) ?? null).toBe(number ? null : NOT_COMPLETED);
});

test("whoever has recorded a patient goes on with the same record once the services can be had", async () => {
  // Handed out one by one: the first request fails, the second succeeds.
  const services = [failure(502), { specialities: [] }];
  const { dispatch, getState, requests } = startReferrer({
    "post /patients/create": { patient: { patient: { nhsNumber: "P000000042" } } },
    "get /consultation/availableHospitalDepartments": () => services.shift(),
  });
  dispatch(LiveCallActions.Actions.ShowPatientCreationModal({ nhsNumber: null }));
  // Not awaited, because the handler itself waits for the confirmation that is answered further
  // down.
  const isDone = dispatch(CreatePatientRecord({ ...ZOE, birthday: BORN }));
  const question = () => getState().getIn(["ui", "showConfirmation", "message"]);
  await vi.waitFor(() => expect(question()).toContain("The patient record has been created"));
  expect(getState().getIn(["ui", "showErrorModal"])).toBe(false);
  dispatch(UIActions.Actions.HideConfirmation(true));
  await isDone;
  // The services were asked for twice, but the patient was recorded only once.
  expect(requests.filter(([name]) => name === "post /patients/create")).toHaveLength(1);
  expect(services).toEqual([]);
  expect(getState().getIn(["livecall", "newCall", "beganWithPatient"]), "a step back leads to the search").toBe(false);
});
