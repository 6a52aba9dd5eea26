import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { startAdministrator } from "../../fixture";
import { VornalixAdminActions } from ".";

const notify = vi.hoisted(() => vi.fn());
vi.mock("../../../common/actions/notify", () => ({ notify }));

test.each([
  ["has gone out", { result: {} }, "success", "The ITK3 Message has been resent.", { success: true }],
  ["is refused", { result: { error: "Unknown mailbox" } }, "error", "Unknown mailbox", { success: false }],
  ["gets no word", {}, "error", "Resending ITK3 Message error.", undefined],
  ["fails", failure(500), "error", "Resending ITK3 Message error.", undefined],
] as const)("a message that is sent again and %s says so", async (_what, answer, kind, text, result) => {
  notify.mockClear();
  const { dispatch, requests } = startAdministrator({ "post /api/admin/meshMessage/resend": answer });
  expect(await dispatch(VornalixAdminActions.Actions.ResendMeshMessage({ id: 7 }))).toEqual(result);
  expect(requests).toEqual([["post /api/admin/meshMessage/resend", { id: 7 }]]);
  expect(notify.mock.calls).toEqual([[kind, text, { corner: "topRight" }]]);
});
