/*
 * Runs three fetches against one prepared answer: unfiltered, after a change of filter, and with
 * `skipParams`. It compares what was sent with what the store keeps.
 */
import { expect, test } from "vitest";
import { startAdministrator } from "../../fixture";
import { VornalixAdminActions } from ".";

const { ChangeFilterField, FetchDeletedCase } = VornalixAdminActions.Actions;

test("what is ticked narrows the deleted cases down, and stays ticked where a list comes without it", async () => {
  const address = "post /api/admin/deleteCase/deletedCase";
  const { dispatch, requests, admin } = startAdministrator({ [address]: { items: [], count: 0 } });
  await dispatch(FetchDeletedCase({ offset: 0 }));
  await dispatch(ChangeFilterField({ field: "selectedOutcomeIds", value: [], offset: 0, types: ["CALL"] }));
  await dispatch(FetchDeletedCase({ offset: 0, skipParams: true }));
  const all = { selectedServicesIds: null, selectedOutcomeIds: null, selectedPathwayIds: null };
  expect(requests.map(([, fields]) => fields)).toMatchObject([
    { ...all, types: null, max: 10 },
    { ...all, types: ["CALL"], selectedOutcomeIds: [] },
    { ...all, types: null },
  ]);
  // The empty list from the second step is still there: `skipParams` sent null in its place
  // without touching the store, and the answers brought no choices.
  expect(admin().get("deletedCaseFilter").toJS()).toEqual({ ...all, selectedOutcomeIds: [] });
});
