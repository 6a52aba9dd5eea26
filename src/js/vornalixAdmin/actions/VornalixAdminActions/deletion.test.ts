/*
 * Plays through deleting and reading a case against prepared server answers. The first table pairs
 * the answer to the deletion with the answer to a later lookup of the case, and expects one alert
 * text and a number of callback calls. The second checks which words explain that a case can't be
 * read.
 */
import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { startAdministrator } from "../../fixture";
import { VornalixAdminActions } from ".";

const { DeleteCase, ReadReport } = VornalixAdminActions.Actions;

const DELETION = { id: 12, email: "sam@nhs.net", requestEmail: "ann@nhs.net", reasonForDeletion: "Sent twice" };

/**
 * The lookup finds the case, so a deletion without an answer counts as failed.
 */
const isThere = { call: { id: 12 } };
/**
 * Serves both as an answer to the deletion itself and as an answer to the lookup after it; either
 * way the case counts as deleted.
 */
const isGone = failure(400, "case has been deleted");

test.each<[string, unknown, unknown, string, number]>([
  ["is done", { success: true }, null, "Case 12 has been deleted.", 1],
  ["is refused", { success: false }, null, "Case delete failed.", 0],
  ["fails", failure(500), isThere, "Case delete failed.", 0],
  ["does not get through", failure(), isThere, "Case delete failed.", 0],
  ["is done, though its answer is lost,", failure(), isGone, "Case 12 has been deleted.", 1],
  ["comes after another one", isGone, null, "Case 12 has been deleted.", 1],
  ["was asked for by nobody known", failure(400, "requester not found"), null, "Requester not found.", 0],
  [
    "is not wanted any more",
    failure(400, "not requested"),
    null,
    "This request has been withdrawn or answered meanwhile.",
    1,
  ],
])(
  "a deletion that %s says so, and goes on once there is nothing left to do",
  async (_what, answer, found, text, followed) => {
    // With null no lookup is prepared, as the answer to the deletion settles the row by itself.
    const { dispatch, requests, alert, getState } = startAdministrator({
      "post /api/admin/deleteCase": answer,
      ...(found !== null && { "get /consultation/searchCase/12": found }),
    });
    const callback = vi.fn();
    await dispatch(DeleteCase({ ...DELETION, fromAdmin: true, callback }));
    const { id: caseId, ...fields } = DELETION;
    // The id is sent as `caseId`, and the callback stays out of the request.
    expect(requests[0]).toEqual(["post /api/admin/deleteCase", { caseId, ...fields, fromAdmin: true }]);
    // The callback also runs once for a withdrawn request, although nothing was deleted: there is
    // nothing left to do for it.
    expect([alert(), callback.mock.calls.length]).toEqual([text, followed]);
    // The number of a case is not to be dialled.
    expect(getState().getIn(["ui", "showErrorNumberMingling"])).toBe(false);
  },
);

test.each([
  [404, "", "Case <999> does not exist."],
  [400, "case has been deleted", "Case <999> has been deleted."],
  [400, "", "You do not have the permission to open this report."],
  [500, "", "Unable to complete your request"],
])("a case that can't be read is not offered for deletion: %s %s", async (status, answer, text) => {
  const { dispatch, admin, message } = startAdministrator({
    "get /consultation/searchCase/%3C999%3E": failure(status, answer),
  });
  await dispatch(ReadReport("<999>"));
  // The typed number ends up in markup, so `<999>` has to arrive as `&lt;999&gt;`. Replacing the
  // first bracket of each kind is enough, as no text has more than one pair.
  expect(message()).toContain(text.replace("<", "&lt;").replace(">", "&gt;"));
  expect(admin().get("selectedReport")).toBeNull();
});
