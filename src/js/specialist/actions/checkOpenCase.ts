import { reportFailure } from "../../common/actions/attempt";
import { closeText, hasGone, isBeingSubmitted, isClosed } from "../../common/actions/unsavedTexts";
import { persistence } from "../../common/actions/untilAnswered";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { Id } from "../../common/records/people/UserRecord";
import { isReported } from "../../common/utils/cases/isReported";
import { http } from "../../common/utils/server/http";
import { isInOtherTab } from "../../common/utils/session/oneTab";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { isColleagues, isLive, isShown, openCase } from "./openCase";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

const untilAnswered = persistence();

/** Cases have moved. A server may keep nothing of one that has gone, and still call it saved: the page asks. */
export async function checkOpenCase(context: Context): Promise<void> {
  await untilAnswered(() => closeIfGone(context)).catch(reportFailure);
}

async function closeIfGone(context: Context): Promise<void> {
  const id = openCase(context)?.get("id");
  const name = `case ${id}` as const;
  const isWrittenOn = (): boolean => {
    const call = openCase(context);
    const isEnded = call?.get("released") || call?.get("submitted") || isBeingSubmitted(name) || isClosed(name);
    // There its writer goes on, and has given it back or sent it.
    return isShown(context, id) && !isLive(context) && !isEnded && !isInOtherTab(name);
  };
  if (!id || !isWrittenOn()) return;
  const isTheirs = await isStillTheirs(context, id);
  if (!isTheirs && isWrittenOn()) closeText(context, name);
}

async function isStillTheirs(context: Context, id: Id): Promise<boolean> {
  try {
    const { call } = await http.get<{ call?: CaseRecord }>("/consultation/call", { id }, { tellsRefusal: true });
    if (!call) return true;
    return Boolean(call.specialistId) && !isColleagues(context, call) && !call.summaryQueued && !isReported(call);
  } catch (error) {
    // It is with another service by now, which lets nobody else read it.
    if (hasGone(error)) return false;
    throw error;
  }
}
