import { quietly } from "../../../common/actions/attempt";
import type { HandlerContext } from "../../../common/utils/buildActions";
import type { RequestFields } from "../../../common/utils/formEncode";
import { http } from "../../../common/utils/http";

type Answer = { result?: { error?: string } };

const NOTICE_SECONDS = 5;

/** Letters that go to practices over the health service's own message exchange. */
export const meshMessageHandlers = {
  /** `message`: what identifies it. Nothing comes back when it is unknown what became of it. */
  async ResendMeshMessage(context: HandlerContext, message: RequestFields): Promise<{ success: boolean } | undefined> {
    context.dispatchMe();
    const answer = await quietly(context, () => http.post<Answer>("/api/admin/meshMessage/resend", message));
    const { notification } = await import("../../../common/toasts");
    const duration = NOTICE_SECONDS;
    if (!answer?.result) {
      notification.error({ duration, title: "Resending ITK3 Message error." });
      return undefined;
    }
    const { error } = answer.result;
    if (error) notification.error({ duration, title: error });
    else notification.success({ duration, title: "The ITK3 Message has been resent." });
    return { success: !error };
  },
};
