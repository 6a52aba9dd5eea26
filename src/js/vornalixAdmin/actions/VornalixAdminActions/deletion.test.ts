import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { startAdministrator } from "../../fixture";
import { VornalixAdminActions } from ".";

const { DeleteCase, ReadReport } = VornalixAdminActions.Actions;

const DELETION = { id: 12, email: "sam@nhs.net", requestEmail: "ann@nhs.net", reasonForDeletion: "Sent twice" };

test.each([
  ["is done", { success: true }, "Case 12 has been deleted.", 1],
  ["is refused", { success: false }, "Case delete failed.", 0],
  ["fails", failure(500), "Case delete failed.", 0],
  ["does not get through", failure(), "Case delete failed.", 0],
  ["comes after another one", failure(409, "case has been deleted"), "Case 12 has been deleted.", 0],
  ["was asked for by nobody known", failure(400, "requester not found"), "Requester not found.", 0],
  [
    "is not wanted any more",
    failure(400, "not requested"),
    "This request has been withdrawn or answered meanwhile.",
    0,
  ],
])("a deletion that %s says so, and only what is done goes on", async (_what, answer, text, followed) => {
  const { dispatch, requests, alert, getState } = startAdministrator({ "post /api/admin/deleteCase": answer });
  const callback = vi.fn();
  await dispatch(DeleteCase({ ...DELETION, fromAdmin: true, callback }));
  const { id: caseId, ...fields } = DELETION;
  expect(requests).toEqual([["post /api/admin/deleteCase", { caseId, ...fields, fromAdmin: true }]]);
  expect([alert(), callback.mock.calls.length]).toEqual([text, followed]);
  // The number of a case is not to be dialled.
  expect(getState().getIn(["ui", "showErrorNumberMingling"])).toBe(false);
});

test.each([
  [404, "", "Case <999> does not exist."],
  [400, "case has been deleted", "Case <999> has been deleted."],
  [500, "", "You do not have the permission to open this report."],
])("a case that can't be read is not offered for deletion: %s %s", async (status, answer, text) => {
  const { dispatch, admin, message } = startAdministrator({
    "get /consultation/searchCase/%3C999%3E": failure(status, answer),
  });
  await dispatch(ReadReport("<999>"));
  expect(message()).toContain(text.replace("<", "&lt;").replace(">", "&gt;"));
  expect(admin().get("selectedReport")).toBeNull();
});
