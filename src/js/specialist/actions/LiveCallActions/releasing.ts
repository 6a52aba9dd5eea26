import { attempt } from "../../../common/actions/attempt";
import { ifLost, pastFailure } from "../../../common/actions/pastFailure";
import {
  isBeingSubmitted,
  isClosed,
  keepSending,
  refuseText,
  sendText,
  type WrittenText,
  whileGivenUp,
} from "../../../common/actions/unsavedTexts";
import { fetchCase } from "../../../common/actions/whereabouts";
import { behind, whileBusy } from "../../../common/actions/whileBusy";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { closeAddress } from "../../../common/utils/pages/history";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { dropWork } from "../../../common/utils/typing/unsavedWork";
import { unsavedAnswer } from "../answerSaving";
import { forgetText, unsavedText } from "../draftSaving";
import { goHome } from "../goHome";
import { refreshLists } from "../refreshLists";
import { SpecialistDashboardActions } from "../SpecialistDashboardActions";
import { LiveCallActions } from ".";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/** How a case goes back to the shared inbox. */
export const releasingHandlers = {
  async CancelClaimedCallback(context: HandlerContext<Id>, id: Id): Promise<void> {
    context.dispatchMe(id);
    await whileBusy(context, () => release(context, id, true));
  },

  async ReleaseTextCase(context: HandlerContext<Id>, id: Id): Promise<void> {
    const { ReleasedTextCase, ReleaseTextCaseFailed } = LiveCallActions.Actions;
    context.dispatchMe(id);
    const isReleased = await whileBusy(context, () => release(context, id, true));
    if (isReleased) await context.dispatch(ReleasedTextCase(id));
    else context.dispatch(ReleaseTextCaseFailed());
  },

  async ReleasedTextCase(context: HandlerContext<Id>, id: Id): Promise<void> {
    const { dispatch, dispatchMe } = context;
    dispatchMe(id);
    await dispatch(LiveCallActions.Actions.RefreshLiveCall());
    const { MessageListActions } = await import("../../../doctor/actions/MessageListActions");
    await dispatch(MessageListActions.Actions.FetchMessages({ period: "unclaimed" }));
  },

  ReleaseTextCaseFailed: SimpleAction(),

  /** From the report: the specialist is back at the dashboard before the server has answered. */
  async ReleaseCase(context: HandlerContext<Id>, id: Id): Promise<void> {
    if (isBeingSubmitted(`case ${id}`)) return;
    if (isClosed(`case ${id}`)) {
      // Whoever manages the service as well would take it from the colleague who has it now.
      refuseText(context, `case ${id}`);
      return;
    }
    const unsaved = unsavedText(context);
    const answer = unsavedAnswer();
    context.dispatchMe(id);
    await giveUp(context, id, unsaved, () =>
      answer ? releaseAfter(context, id, answer) : release(context, id, false),
    );
  },

  /** The report stays as it was sent. */
  async CancelAddendum(context: HandlerContext<Id>, id: Id): Promise<void> {
    const cancel = () => http.post<unknown>("/consultation/cancelAddendum", { id });
    const isCancelled = async () => !(await fetchCase(id))?.clarified;
    const unsaved = unsavedText(context);
    context.dispatchMe(id);
    await giveUp(context, id, unsaved, () => toldIfRefused(context, cancel, isCancelled));
  },
};

/** Refused, the case is still the specialist's, and so is the text. */
async function giveUp(
  context: Context,
  id: Id,
  unsaved: WrittenText | null,
  request: () => Promise<boolean>,
): Promise<void> {
  forgetText(id);
  const ended = whileGivenUp(`case ${id}`, request(), unsaved);
  closeAddress(path`/cases/${id}`);
  dropWork();
  goHome();
  context.dispatch(SpecialistDashboardActions.Actions.RemoveCaseFromLocalIncompleteCases(id));
  if (!(await ended) && unsaved) await keepSending(context, unsaved);
}

/** The answer waits for its writer: without its last words they would find an older one. */
async function releaseAfter(context: Context, id: Id, answer: WrittenText): Promise<boolean> {
  const save = () => sendText(answer);
  const isSaved = await toldIfRefused(context, save, async () => false);
  return isSaved && release(context, id, false);
}

function release(context: Context, id: Id, shouldNotifyResponse: boolean): Promise<boolean> {
  const me = context.currentState().get("user").get("id");
  return toldIfRefused(
    context,
    () => http.post<unknown>("/consultation/release", { id, shouldNotifyResponse }),
    async () => !isSameId((await fetchCase(id))?.specialistId, me),
  );
}

/** Tells whether the case was given up, also when no answer says so. If not, the lists have to show it again. */
async function toldIfRefused(
  context: Context,
  request: () => Promise<unknown>,
  isDone: () => Promise<boolean>,
): Promise<boolean> {
  const isGivenUp = await attempt(behind(context), async () => {
    await pastFailure(request, ifLost(isDone));
    return true;
  });
  if (!isGivenUp) refreshLists(context);
  return Boolean(isGivenUp);
}
