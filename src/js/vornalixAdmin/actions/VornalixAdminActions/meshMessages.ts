import { quietly } from "../../../common/actions/attempt";
import { notify } from "../../../common/actions/notify";
import type { RequestFields } from "../../../common/utils/server/formEncode";
import { http } from "../../../common/utils/server/http";
import type { HandlerContext } from "../../../common/utils/store/buildActions";

type Answer = { result?: { error?: string } };

/** Letters that go to practices over the health service's own message exchange. */
export const meshMessageHandlers = {
  /** `message`: what identifies it. Nothing comes back when it is unknown what became of it. */
  async ResendMeshMessage(context: HandlerContext, message: RequestFields): Promise<{ success: boolean } | undefined> {
    context.dispatchMe();
    const answer = await quietly(context, () => http.post<Answer>("/api/admin/meshMessage/resend", message));
    if (!answer?.result) {
      await notify("error", "Resending ITK3 Message error.", { corner: "topRight" });
      return undefined;
    }
    const { error } = answer.result;
    await notify(error ? "error" : "success", error || "The ITK3 Message has been resent.", { corner: "topRight" });
    return { success: !error };
  },
};
