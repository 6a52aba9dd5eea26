import { reportFailure } from "../../common/actions/attempt";
import { UIActions } from "../../common/actions/UIActions";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { Id } from "../../common/records/people/UserRecord";
import { isSameId } from "../../common/reducers/caseRows";
import { failureOf, http } from "../../common/utils/server/http";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import type { SpecialistState } from "../store";
import { isToBeDialled } from "../utils/isToBeDialled";
import { LiveCallActions } from "./LiveCallActions";
import { refreshLists } from "./refreshLists";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/** Given up, the case may be closed to whoever was to call back. */
const CLOSED = [403, 404];

/** While another call goes on, nobody is told of this one: it would be taken for news of the other. */
export async function refreshCallback(context: Context): Promise<void> {
  if (!isAside(context)) await checkCallback(context);
}

/** After another call, if that was the last one: whoever has given up meanwhile is not dialled. */
export async function returnToCallback(context: Context, isLatest: () => boolean): Promise<void> {
  if (!isAside(context)) return;
  await checkCallback(context);
  if (isLatest()) context.dispatch(LiveCallActions.Actions.ReturnedToCallback());
}

function isAside({ currentState }: Context): boolean {
  return Boolean(currentState<SpecialistState>().get("livecall").get("callbackAside"));
}

/**
 * Whether the referrer still waits for the call that the specialist has claimed. Until it is dialled it is not under
 * way, so the server tells of its end only when it is asked for the case itself.
 */
async function checkCallback(context: Context): Promise<void> {
  const { currentState, dispatch } = context;
  const claimed = () => currentState<SpecialistState>().get("livecall").get("callback")?.get("id");
  const id = claimed();
  if (!id) return;
  try {
    const call = await readCase(id);
    if (!isSameId(claimed(), id)) return;
    const isOwn = call && isSameId(call.specialistId, currentState().get("user").get("id"));
    if (isOwn && isToBeDialled(call)) await dispatch(LiveCallActions.Actions.RefreshedCallback(call));
    else if (!isOwn || call.status !== "ASSIGNED") await endCallback(context, id, isOwn && call.status === "COMPLETED");
  } catch (error) {
    reportFailure(error);
  }
}

async function readCase(id: Id): Promise<CaseRecord | undefined> {
  try {
    return (await http.get<{ call?: CaseRecord }>("/consultation/call", { id }, { tellsRefusal: true })).call;
  } catch (error) {
    if (CLOSED.includes(failureOf(error).status)) return undefined;
    throw error;
  }
}

/** Its dialog closes, with the question whether to give the case back. After a call there is a report to write. */
async function endCallback(context: Context, id: Id, wasCalled = false): Promise<void> {
  const { OpenCompletedCall, RefreshedCallback } = LiveCallActions.Actions;
  const { HideConfirmation, ShowAlert } = UIActions.Actions;
  const { currentState, dispatch } = context;
  if (!isAside(context) && currentState().get("ui").get("showConfirmation")) dispatch(HideConfirmation(false));
  dispatch(RefreshedCallback(null));
  const message = wasCalled ? "The call has ended." : "The referrer no longer waits for your call.";
  dispatch(ShowAlert({ title: "Call Back", message }));
  await (wasCalled ? dispatch(OpenCompletedCall({ id, justCompleted: true })) : refreshLists(context));
}
