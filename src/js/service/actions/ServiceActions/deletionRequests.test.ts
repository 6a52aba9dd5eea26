/*
 * Follows a request for a deletion from the open form through filing to withdrawal, against a
 * pretended server.
 */
import { expect, test } from "vitest";
import { ADDRESS, startManager } from "../fixture";
import { ServiceActions } from ".";

const { CancelRequest, RequestDeleteCase, SubmitDeleteRequest } = ServiceActions.Actions;

test("a service's request for a deletion is filed, listed and withdrawn", async () => {
  const LIST = `post ${ADDRESS}/delete/request`;
  const [FILED, WITHDRAWN] = [`post ${ADDRESS}/serviceDeleteRequest`, `post ${ADDRESS}/cancelRequest/3`];
  const { dispatch, requests, getState } = startManager({
    [FILED]: { success: true },
    [WITHDRAWN]: { success: true },
    [LIST]: { items: [{ id: 3, caseId: 12, status: "Requesting" }], count: 1 },
  });
  dispatch(RequestDeleteCase(true));
  await dispatch(
    SubmitDeleteRequest({ caseId: "12", patientName: "Ann", patientDob: "01/02/1980", reasonForDeletion: "" }),
  );
  // Filing has closed the form that `RequestDeleteCase(true)` opened, and has filled the list
  // without a separate fetch.
  expect(getState().get("service").get("deleteRequest")).toBe(false);
  expect(getState().get("service").get("requests").get("items").size).toBe(1);
  await dispatch(CancelRequest(3));
  // The list is fetched after the filing and again after the withdrawal; the 3 in the address is
  // the request's id, not the case's 12.
  expect(requests.map(([name]) => name)).toEqual([FILED, LIST, WITHDRAWN, LIST]);
});
