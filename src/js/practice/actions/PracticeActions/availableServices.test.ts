/*
 * Takes the configuring of services through one refused and one accepted save, reading the open
 * state from the store and the address and body from the recorded requests.
 */
import { expect, test } from "vitest";
import { NOT_COMPLETED } from "../../../common/actions/attempt";
import { failure } from "../../../common/actions/fixture";
import { ADDRESS, startPractice } from "../fixture";
import { PracticeActions } from ".";

const { SaveAvailableServices, StartConfiguringAvailableServices } = PracticeActions.Actions;

test("services are configured until they are saved; a refusal is told and ends nothing", async () => {
  const SAVE = `postJson ${ADDRESS}/specialities/exclusions`;
  // Taken from the front, one at each save: the first save gets a 500, the second succeeds with
  // the same closures.
  const answers = [failure(500), { success: true }];
  const { dispatch, practice, requests, alert } = startPractice({
    [`get ${ADDRESS}/specialities`]: { departments: [{ id: 1, name: "Dermatology" }], exclusions: [] },
    [SAVE]: () => answers.shift(),
  });
  // Gives 1 while configuring is open, and undefined once the slice has no configuredServices.
  const open = () => practice().get("configuredServices")?.get("departments").size;
  const closures = { exclusions: [1], userIds: [7, 8] };
  await dispatch(StartConfiguringAvailableServices());
  await dispatch(SaveAvailableServices(closures));
  expect([open(), alert()]).toEqual([1, NOT_COMPLETED]);
  await dispatch(SaveAvailableServices(closures));
  expect(open()).toBeUndefined();
  expect(requests.at(-1)).toEqual([SAVE, closures]);
});
