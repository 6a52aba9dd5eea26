/*
 * Files and withdraws requests to delete a case against prepared answers. The refusals must be
 * told in words that fit them and leave the form open; a filed request must close it and fetch the
 * list again. Where an action fails without a status, the list decides whether the failure is
 * told.
 */
import { expect, test } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { ADDRESS, startPractice } from "../fixture";
import { PracticeActions } from ".";

const { CancelRequest, FetchPracticeDeleteRequest, RequestDeleteCase, SubmitDeleteRequest } = PracticeActions.Actions;

/**
 * The caseId is text here, as the form gives it, while the rows of the list carry the number 12;
 * the two have to be matched all the same.
 */
const REQUEST = { caseId: "12", patientName: "Ann Bell", patientDob: "01/02/1980", reasonForDeletion: "Sent twice" };
const FILED = "post /api/admin/practices/practiceDeleteRequest/6";

// The 404 carries no text; the three refusals with status 400 are told apart by theirs.
test.each([
  { refusal: failure(404), told: "Case 12 does not exist." },
  { refusal: failure(400, "case has been deleted"), told: "Case 12 has been deleted." },
  { refusal: failure(400, "Requesting"), told: "A delete request for case 12 is pending Case." },
  { refusal: failure(400, "another patient"), told: "Please enter the correct patient name and date of birth." },
])("a refused request stays written: $told", async ({ refusal, told }) => {
  const { dispatch, practice, alert } = startPractice({
    [FILED]: refusal,
    [`post ${ADDRESS}/delete/request`]: { items: [], count: 0 },
  });
  // Opened first, so that the last expectation shows a form that stayed open.
  dispatch(RequestDeleteCase(true));
  await dispatch(SubmitDeleteRequest(REQUEST));
  expect(alert()).toContain(told);
  expect(practice().get("deleteRequest")).toBe(true);
});

test("a filed request closes its form, and is looked for on the page that is shown", async () => {
  const list = { items: [{ id: 1, caseId: 12, status: "Requesting" }], count: 30 };
  const { dispatch, practice, requests } = startPractice({
    [FILED]: { success: true },
    [`post ${ADDRESS}/delete/request`]: list,
  });
  // Leaves offset 20 in the slice, where the fetch after filing has to find it, as
  // SubmitDeleteRequest is given no offset.
  await dispatch(FetchPracticeDeleteRequest(20));
  dispatch(RequestDeleteCase(true));
  await dispatch(SubmitDeleteRequest(REQUEST));
  expect(practice().get("deleteRequest")).toBe(false);
  expect(requests.at(-1)).toMatchObject([`post ${ADDRESS}/delete/request`, { offset: 20 }]);
});

test.each([
  { what: "files a request", action: SubmitDeleteRequest(REQUEST), address: FILED, status: "Requesting" },
  { what: "withdraws one", action: CancelRequest(1), address: `post ${ADDRESS}/cancelRequest/1`, status: "Cancel" },
])("whoever $what hears of a failure only if it was not done", async ({ action, address, status }) => {
  let items: object[] = [];
  const { dispatch, alert } = startPractice({
    [address]: failure(),
    // A function, so that each request sees items as they are at that moment.
    [`post ${ADDRESS}/delete/request`]: () => ({ items, count: items.length }),
  });
  // The row already has the status that the action was to bring about, so the failure is not told.
  // With the list emptied below, the same action has left no trace and the failure is told.
  items = [{ id: 1, caseId: 12, status }];
  await dispatch(action);
  expect(alert()).toBe("");
  items = [];
  await dispatch(action);
  expect(alert()).toContain("Unable to complete your request, please try again");
});
