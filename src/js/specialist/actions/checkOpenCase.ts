import { reportFailure } from "../../common/actions/attempt";
import { closeText, isBeingSubmitted, isClosed } from "../../common/actions/unsavedTexts";
import type { CaseRecord } from "../../common/records/CaseRecord";
import type { HandlerContext } from "../../common/utils/buildActions";
import { http } from "../../common/utils/http";
import { isInOtherTab } from "../../common/utils/oneTab";
import { isReported } from "../utils/isReported";
import { isColleagues, isLive, isShown, openCase } from "./openCase";

/** Cases have moved. A server may keep nothing of one that has gone, and still call it saved: the page asks. */
export async function checkOpenCase(context: Pick<HandlerContext, "currentState" | "dispatch">): Promise<void> {
  const id = openCase(context)?.get("id");
  const name = `case ${id}` as const;
  const isWrittenOn = (): boolean => {
    const call = openCase(context);
    const isEnded = call?.get("released") || call?.get("submitted") || isBeingSubmitted(name) || isClosed(name);
    // There its writer goes on, and has given it back or sent it.
    return isShown(context, id) && !isLive(context) && !isEnded && !isInOtherTab(name);
  };
  if (!id || !isWrittenOn()) return;
  const options = { tellsRefusal: true };
  const answer = await http.get<{ call?: CaseRecord }>("/consultation/call", { id }, options).catch(reportFailure);
  const call = answer?.call;
  if (!call || !isWrittenOn()) return;
  if (!call.specialistId || isColleagues(context, call) || call.summaryQueued || isReported(call)) {
    closeText(context, name);
  }
}
