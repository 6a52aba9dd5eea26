import type { CaseRecord } from "../records/cases/CaseRecord";
import type { Id } from "../records/people/UserRecord";
import { isSameId } from "../reducers/caseRows";
import { isInVain } from "../utils/cases/isInVain";
import { http } from "../utils/server/http";
import type { HandlerContext } from "../utils/store/buildActions";
import { saveWork } from "../utils/typing/unsavedWork";
import { attempt, isToldByThePage } from "./attempt";
import { confirmed } from "./confirmed";
import { finishVideo } from "./finishVideo";
import { UIActions } from "./UIActions";
import { fetchCase } from "./whereabouts";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

const CONSULTING =
  "Please end the patient's virtual consultation first. Then you can accept the invitation, if the caller is still waiting.";

/**
 * A specialist is in one call at a time: before they accept another, the one that goes on has to end. Only the server
 * knows of one that they have left, or have open elsewhere. Gives "gone" when nobody waits for them any more.
 */
export async function freeForCall(context: Context, invitedTo: Id): Promise<boolean | "gone"> {
  const { ShowAlert } = UIActions.Actions;
  if (context.currentState().get("user").get("videoConsultation")) {
    await context.dispatch(ShowAlert(CONSULTING));
    return false;
  }
  // While the question stands one call may end, and another begin.
  for (;;) {
    const current = await attempt(context, fetchCurrent, failed("The invitation could not be accepted."));
    if (!current) return false;
    const { call } = current;
    if (!call || isSameId(call.id, invitedTo) || isInVain(call.followupCallStatus)) return true;
    const partner = call.doctor?.name ? ` with ${call.doctor.name}` : "";
    if (call.type !== "VIDEO") {
      const message = `Your telephone call${partner} has to end first. Then you can accept the invitation, if the caller is still waiting.`;
      await context.dispatch(ShowAlert(message));
      return false;
    }
    const message = `Your video call${partner} has not ended. Would you like to end it and accept the invitation?`;
    if (!(await confirmed(context, { message, okLabel: "End and accept", cancelLabel: "Cancel" }))) return false;
    const end = async () => ((await isAwaited(invitedTo)) ? endVideo(call.id) : { isGone: true });
    const ended = await attempt(context, end, failed("The video call could not be ended."));
    if (!ended) return false;
    if ("isGone" in ended) return "gone";
  }
}

const fetchCurrent = () => http.get<{ call: CaseRecord | null }>("/consultation/current", { appId: "specialist" });

/** Nobody's call is to end for a caller who has gone. */
async function isAwaited(id: Id): Promise<boolean> {
  const call = await fetchCase(id);
  return call !== undefined && !call.specialistId;
}

async function endVideo(id: Id): Promise<object> {
  // Of a call that didn't take place nothing can be saved afterwards.
  await saveWork();
  return finishVideo(id);
}

const failed = (what: string) => (error: unknown) => (isToldByThePage(error) ? undefined : `${what} Please try again.`);
