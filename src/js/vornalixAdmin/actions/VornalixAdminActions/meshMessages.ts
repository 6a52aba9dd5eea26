/*
 * Sends a message again and tells the user how that went. If the loaded audit trail shows which
 * case the message belongs to, a lost answer can be made up for by an entry about that case;
 * otherwise the request is simply sent. The result distinguishes success, refusal and not knowing.
 */
import { quietly } from "../../../common/actions/attempt";
import { notify } from "../../../common/actions/notify";
import { sendAudited } from "../../../common/actions/sendAudited";
import type { AuditRecord } from "../../../common/records/cases/AuditRecord";
import type { RequestFields } from "../../../common/utils/server/formEncode";
import { http } from "../../../common/utils/server/http";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import type { AdminPageState } from "../../store";

type Answer = { result?: { error?: string } };

/** Letters that go to practices over the health service's own message exchange. */
export const meshMessageHandlers = {
  /** `message`: what identifies it. Nothing comes back when it is unknown what became of it. */
  async ResendMeshMessage(context: HandlerContext, message: RequestFields): Promise<{ success: boolean } | undefined> {
    context.dispatchMe();
    const send = () => http.post<Answer>("/api/admin/meshMessage/resend", message);
    // Undefined unless the trail in the store has an entry with this very id; the comparison is
    // strict, so "7" does not find 7.
    const caseId = caseOf(context, message.id);
    // Goes by the case and not by the message, as an entry for the repeated sending may carry
    // another message id.
    const isMeant = ({ payload }: AuditRecord): boolean => payload.caseId === caseId;
    // `sent` stands in for the lost answer. Its empty result has no error, so it passes the checks
    // below as a success.
    const answer = await quietly(context, () =>
      caseId ? sendAudited(send, { trail: "/api/admin/system/tocAuditRecord", isMeant, sent: { result: {} } }) : send(),
    );
    // An answer without a result is treated like none at all: the caller gets undefined, not a
    // refusal.
    if (!answer?.result) {
      await notify("error", "Resending ITK3 Message error.", { corner: "topRight" });
      return undefined;
    }
    const { error } = answer.result;
    // An empty error text counts as no error here and in the returned value, so the notice and the
    // result agree.
    await notify(error ? "error" : "success", error || "The ITK3 Message has been resent.", { corner: "topRight" });
    return { success: !error };
  },
};

/** Whose report the message in the trail has taken along. */
const caseOf = ({ currentState }: Pick<HandlerContext, "currentState">, messageId: unknown): string | undefined =>
  currentState<AdminPageState>()
    .get("ToCIntegrationConfig")
    .get("audits")
    .get("items")
    .find((audit) => audit.get("meshMessageId") === messageId)
    ?.get("payload")
    .get("caseId");
