/*
 * Sends actions through the doctor's store and reads the livecall slice to hold two rules of
 * choosing a service: a new choice drops the reason given for the former one, and a full list of
 * services that arrives late doesn't replace the hospitals already offered for the patient.
 */
import { expect, test } from "vitest";
import { storeAfter } from "../fixture";

test("what a referrer expects of a call is forgotten with the choice that it was said for", () => {
  const { tell, getState } = storeAfter(
    { type: "SelectedSpeciality", args: { specialityId: 1 } },
    { type: "UpdateReasonOfCall", args: "Make a referral" },
  );
  const reason = (): string | undefined => getState().getIn(["livecall", "newCall", "reasonOfCall"]);
  expect(reason()).toBe("Make a referral");
  tell({ type: "SelectedSpeciality", args: { specialityId: 2 } });
  expect(reason()).toBeUndefined();
});

test("a late list of all services leaves alone what is open to the patient", () => {
  const general = { id: 1, name: "Cardiology", hospitalName: "General" };
  const infirmary = { id: 2, name: "Neurology", hospitalName: "Infirmary" };
  const { getState } = storeAfter(
    { type: "FetchedHospitalSpecialities", args: { specialities: [general] } },
    { type: "FetchedHospitals" },
    { type: "FetchedAvailableDepartments", args: { specialities: [general, infirmary] } },
  );
  const livecall = getState().get("livecall");
  // Both services reach the general list, while the wizard keeps the single group that
  // FetchedHospitals made of the patient's own services.
  expect(livecall.get("services").size).toBe(2);
  expect(livecall.getIn(["newCall", "hospitals"])?.size).toBe(1);
  expect(livecall.getIn(["newCall", "showSelector"])).toBe(false);
});
