/*
 * Saves one person's details through SaveDoctorProfile against a stubbed server answer, then
 * compares the fields uploaded, the arguments FetchPractice received and the error message left in
 * the store.
 */
import { expect, test, vi } from "vitest";
import { failure, startWith, stubPage } from "./fixture";
import { UserAdminActions } from "./UserAdminActions";

const FIELDS = {
  id: 7,
  firstName: "Ann",
  surname: "Bell",
  introduction: "GP",
  email: "ann.bell@nhs.net",
  professionalId: "",
  professionalIdType: "GMC",
};

const callback = (): void => {};

test.each([
  { answer: {}, told: undefined, read: [[callback]] },
  {
    answer: failure(400, "email is not unique"),
    told: "The e-mail address has already been used by another user",
    // Somebody else may have changed the same person.
    read: [[]],
  },
  {
    answer: failure(403),
    told: expect.stringContaining("Only Vornalix support can change the e-mail address"),
    read: [[]],
  },
  // It may be done all the same.
  { answer: failure(500), told: "Unable to complete your request, please try again", read: [[]] },
])("a practice's manager saves somebody's details and is told: $told", async ({ answer, told, read }) => {
  stubPage("/practices");
  const { dispatch, getState, requests } = startWith({ "upload /api/admin/personnel/7/profile": answer });
  const { PracticeActions } = await import("../../practice/actions/PracticeActions");
  // The action takes FetchPractice from this same object while it runs, so a spy set before the
  // dispatch sees the call.
  const fetchPractice = vi.spyOn(PracticeActions.Actions, "FetchPractice");
  await dispatch(UserAdminActions.Actions.SaveDoctorProfile({ ...FIELDS, callback }));
  // FIELDS holds no callback, so this also proves that the callback is kept out of the upload.
  expect(requests.map(([, fields]) => fields)).toEqual([FIELDS]);
  // An expected [[]] is one call without arguments: after a failure the practice is read again,
  // but the callback is not handed on.
  expect(fetchPractice.mock.calls).toEqual(read);
  expect(getState().getIn(["ui", "showErrorMessage"]) ?? undefined).toEqual(told);
});
