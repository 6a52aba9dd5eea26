/*
 * Both tests begin a `ContactPracticeCall`, answer its prompt for a patient, and look at the
 * confirmation that then stands in the `ui` state.
 */
import { expect, test, vi } from "vitest";
import type { PdsPatient } from "../../records/patients/PdsPatient";
import { startWith } from "../fixture";
import { UIActions } from "../UIActions";
import { UserActions } from ".";

/**
 * The handler imports this module at the click and gets the same object, so a spy set on it here
 * takes effect there.
 */
const { SpecialistDashboardActions } = await import("../../../specialist/actions/SpecialistDashboardActions");

const ANN: PdsPatient = { nhsNumber: "9434765919", firstName: "Ann", address: "12 High Street" };
const practice = { name: "Abbey Lane Surgery", directDialNumber: "01632960111" };

/**
 * The call is not awaited at once, because it ends only when the prompt has its answer. `asked`
 * reads the state anew each time, so a test can look before and after a click.
 */
async function find(patient: PdsPatient | null) {
  const { dispatch, getState } = startWith({}, "specialist");
  const called = dispatch(UserActions.Actions.ContactPracticeCall());
  await dispatch(UIActions.Actions.HideNhsNumberPrompt(patient));
  await called;
  return { getState, asked: () => getState().get("ui").get("showConfirmation") };
}

test("a patient's practice is shown, and nothing that tells where a restricted patient lives", async () => {
  const known = await find({ ...ANN, practice });
  expect(known.asked()?.get("patientTopInfo")).toMatchObject({ practice, address: "12 High Street" });
  const restricted = await find({ ...ANN, practice, sensitive: "R" });
  expect(restricted.asked()?.get("patientTopInfo")).toMatchObject({ address: "** **** ******" });
  expect((await find(null)).asked()).toBeNull();
});

test("where no practice is known, the search by name takes the question's place", async () => {
  const search = vi.fn(async () => {});
  vi.spyOn(SpecialistDashboardActions.Actions, "SwitchShowPracticeSearchModal").mockReturnValue(search);
  const { asked } = await find(ANN);
  expect(asked()?.get("title")).toBe("No practice found");
  asked()?.get("linkMessage")?.onBtnClick();
  // The click hands back no promise to wait for.
  await vi.waitFor(() => expect(search).toHaveBeenCalledOnce());
  expect(asked()).toBeNull();
});
