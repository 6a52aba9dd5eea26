import { expect, test } from "vitest";
import { NOT_COMPLETED } from "../../../common/actions/attempt";
import { failure } from "../../../common/actions/fixture";
import { startReferrer } from "../fixture";
import { PatientListActions } from ".";

const { CreatePatientRecord } = PatientListActions.Actions;

const ZOE = { firstName: "Zoe", surname: "Unheard", gender: "female", postalCode: "NM1 1AA" };
const BORN = "1999-02-03";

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
  expect(getState().getIn(["ui", "showErrorMessage"]) ?? null).toBe(number ? null : NOT_COMPLETED);
});

test("whoever has recorded a patient, and can't go on, is not told to do it again", async () => {
  const { dispatch, getState } = startReferrer({
    "post /patients/create": { patient: { patient: { nhsNumber: "P000000042" } } },
    "get /consultation/availableHospitalDepartments": failure(502),
  });
  await dispatch(CreatePatientRecord({ ...ZOE, birthday: BORN }));
  expect(getState().getIn(["ui", "showErrorMessage"])).toContain("The patient record has been created");
});
