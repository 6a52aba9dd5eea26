import { quietly } from "../../../common/actions/attempt";
import { isLost } from "../../../common/actions/lostAnswers";
import { notify } from "../../../common/actions/notify";
import { pastFailure } from "../../../common/actions/pastFailure";
import type { AuditPage, AuditRecord } from "../../../common/records/cases/AuditRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import type { RequestFields } from "../../../common/utils/server/formEncode";
import { http } from "../../../common/utils/server/http";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { last30Days } from "../../../common/utils/times/periods";
import type { AdminPageState } from "../../store";

type Answer = { result?: { error?: string } };

/** Letters that go to practices over the health service's own message exchange. */
export const meshMessageHandlers = {
  /** `message`: what identifies it. Nothing comes back when it is unknown what became of it. */
  async ResendMeshMessage(context: HandlerContext, message: RequestFields): Promise<{ success: boolean } | undefined> {
    context.dispatchMe();
    const send = () => http.post<Answer>("/api/admin/meshMessage/resend", message);
    const caseId = caseOf(context, message.id);
    const answer = await quietly(context, () => (caseId ? sendOnce(send, caseId) : send()));
    if (!answer?.result) {
      await notify("error", "Resending ITK3 Message error.", { corner: "topRight" });
      return undefined;
    }
    const { error } = answer.result;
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

/** A new entry for the case tells that it was sent, though no answer says so: the practice would get it twice. */
async function sendOnce(send: () => Promise<Answer>, caseId: string): Promise<Answer> {
  const former = idsOf(await latestMessages());
  const isSent = async (): Promise<boolean> =>
    (await latestMessages()).some(({ id, payload }) => payload.caseId === caseId && !former.includes(id));
  return pastFailure(send, async (error) => (isLost(error) && (await isSent()) ? { result: {} } : undefined));
}

const idsOf = (messages: AuditRecord[]): Id[] => messages.map(({ id }) => id);

async function latestMessages(): Promise<AuditRecord[]> {
  const { start: from, end: to } = last30Days;
  const query = { from, to, searchKey: "", offset: 0, max: 10 };
  const { items = [] } = await http.post<Partial<AuditPage>>("/api/admin/system/tocAuditRecord", query);
  return items;
}
