/*
 * Sends a message again and checks the notice shown and the value returned. The first table gives
 * the resend request an answer. The second loses that answer, so that the outcome has to be read
 * from the audit trail.
 */
import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { ToCIntegrationActions } from "../../../common/actions/ToCIntegrationActions";
import type { AuditRecord } from "../../../common/records/cases/AuditRecord";
import { startAdministrator } from "../../fixture";
import { VornalixAdminActions } from ".";

/**
 * `vi.mock` is moved above the imports, so the function it hands out has to be created by
 * `vi.hoisted` to exist by then.
 */
const notify = vi.hoisted(() => vi.fn());
vi.mock("../../../common/actions/notify", () => ({ notify }));

test.each([
  ["has gone out", { result: {} }, "success", "The ITK3 Message has been resent.", { success: true }],
  ["is refused", { result: { error: "Unknown mailbox" } }, "error", "Unknown mailbox", { success: false }],
  ["gets no word", {}, "error", "Resending ITK3 Message error.", undefined],
  ["fails", failure(500), "error", "Resending ITK3 Message error.", undefined],
] as const)("a message that is sent again and %s says so", async (_what, answer, kind, text, result) => {
  // The rows share one mock, and calls of the former row would be counted again.
  notify.mockClear();
  const { dispatch, requests } = startAdministrator({ "post /api/admin/meshMessage/resend": answer });
  expect(await dispatch(VornalixAdminActions.Actions.ResendMeshMessage({ id: 7 }))).toEqual(result);
  // No trail has been loaded here, so the message's case is unknown and nothing but the resend
  // itself is requested.
  expect(requests).toEqual([["post /api/admin/meshMessage/resend", { id: 7 }]]);
  expect(notify.mock.calls).toEqual([[kind, text, { corner: "topRight" }]]);
});

const TRAIL = "post /api/admin/system/tocAuditRecord";
/**
 * The id doubles as the message's id, while `caseId` says whose report the entry is about.
 */
const entry = (id: number, caseId: string): AuditRecord => ({
  ...{ id, level: "info", dateCreated: 0, event: "Report sent over MESH", payload: { caseId } },
  meshMessageId: id,
});

test.each([
  ["has gone out", entry(9, "70"), "success", "The ITK3 Message has been resent.", { success: true }],
  ["has not", entry(9, "71"), "error", "Resending ITK3 Message error.", undefined],
] as const)(
  "a message that is sent again without an answer and %s says so",
  async (_what, added, kind, text, result) => {
    notify.mockClear();
    // Ties message 7 to case 70, which is how the handler learns the case to look for.
    const items = [entry(7, "70")];
    const { dispatch } = startAdministrator({
      [TRAIL]: () => ({ items: [...items], count: items.length }),
      "post /api/admin/meshMessage/resend": () => {
        // The entry is added before the request fails, as if the message had gone out and its
        // answer were lost. An entry for case 70 proves it; one for case 71 belongs to another
        // report and proves nothing.
        items.unshift(added);
        return failure();
      },
    });
    // Has to come first: the handler takes the case from the trail in the store, and without it
    // would not consult the server's trail.
    await dispatch(ToCIntegrationActions.Actions.FetchSystemTocAuditRecord({ offset: 0, max: 10 }));
    expect(await dispatch(VornalixAdminActions.Actions.ResendMeshMessage({ id: 7 }))).toEqual(result);
    expect(notify.mock.calls).toEqual([[kind, text, { corner: "topRight" }]]);
  },
);
