/*
 * Lets a secretary claim a draft, open it, resume it in another tab and hand it back. When the
 * answer to a claim or a return is lost, holdsDraft asks the case itself who has it. Claiming,
 * resuming and returning join claimMainView before they wait; the function they get tells them
 * afterwards whether the screen is still theirs, and without that no form is opened or closed.
 * Once the draft has changed hands, the lists it moved between are fetched again.
 */
import { attempt, isToldByThePage, notCompleted, reportFailure } from "../../../common/actions/attempt";
import { UnclearEnd } from "../../../common/actions/lostAnswers";
import { ifLost, pastFailure } from "../../../common/actions/pastFailure";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { pastConflicts } from "../../../common/actions/repeatLater";
import { UIActions } from "../../../common/actions/UIActions";
import { hasGone } from "../../../common/actions/unsavedTexts";
import { fetchCase } from "../../../common/actions/whereabouts";
import type { Id } from "../../../common/records/people/UserRecord";
import { closeAddress } from "../../../common/utils/pages/history";
import { failureOf, http, isLost } from "../../../common/utils/server/http";
import { mustSucceed } from "../../../common/utils/server/mustSucceed";
import { path } from "../../../common/utils/server/path";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { centred } from "../../../common/utils/texts/markup";
import { draftAddress } from "../../utils/draftAddress";
import { type InPractice, ownPractice } from "../../utils/managedPractice";
import { PracticeActions } from ".";

type Draft = { id: Id };

/**
 * In milliseconds, between two tries at a busy server. With the patience below that makes at most
 * 30 tries.
 */
const CONFLICT_DELAY = 2000;
/** So long somebody waits for a busy server. */
const PATIENCE = 60_000;

const NOT_CLAIMED = centred("This case has already been claimed by another user.");
const NOT_RETURNED = "The case could not be returned to the draft cases. Please try again.";
const PERHAPS_RETURNED =
  "No answer came: the case may have been returned to the draft cases, or not. Please try again once you are connected.";
const NO_LONGER_HELD = "You no longer have this case: it was returned to the draft cases, sent or deleted.";

/** A secretary takes over what a clinician has begun, and completes it or hands it back. */
export const draftHandlers = {
  async ClaimDraftCase(context: HandlerContext<InPractice & Draft>, { id }: Draft): Promise<void> {
    const { FetchPracticeDraftCases, OpenDraftCase } = PracticeActions.Actions;
    const practiceId = ownPractice(context);
    // Joined before the request goes out, so that a view opened while it runs is noticed when the
    // answer comes.
    const isUntouched = claimMainView.join();
    context.dispatchMe({ practiceId, id });
    const claim = () => http.post<unknown>(path`/api/admin/practices/${practiceId}/drafts/${id}/secretary`);
    // A lost answer still counts as a claim if the case names this user as its secretary. A
    // refusal that is neither lost nor told by the page is taken to mean that somebody else was
    // faster; closing that message fetches the lists, where the draft has moved.
    const claimed = await attempt(
      context,
      () =>
        pastFailure(
          claim,
          ifLost(() => holdsDraft(context, id)),
        ),
      (error) =>
        isToldByThePage(error) || isLost(error)
          ? notCompleted(error)
          : { message: NOT_CLAIMED, callback: () => void context.dispatch(FetchPracticeDraftCases()) },
    );
    if (claimed === undefined) return;
    // Together: whoever has the form is not covered again.
    await Promise.all([isUntouched() && context.dispatch(OpenDraftCase(id)), fetchChangedLists(context)]);
  },

  /** In the form in which clinicians write. */
  async OpenDraftCase(context: HandlerContext<Draft>, id: Id): Promise<void> {
    context.dispatchMe({ id });
    // Set before the draft is read, and closed again below if no form opens, so the address
    // doesn't name a draft that isn't on the screen.
    context.updateHistory(draftAddress(id));
    const { LiveCallActions } = await import("../../../doctor/actions/LiveCallActions");
    const isOpen = await context.dispatch(LiveCallActions.Actions.EditDraftConsultation(id));
    if (!isOpen) closeAddress(draftAddress(id));
  },

  /** After another tab had it, where it may have been handed back or sent. Tells whether it is open here now. */
  async ResumeDraftCase(context: HandlerContext<Draft>, id: Id): Promise<boolean> {
    const isUntouched = claimMainView.join();
    context.dispatchMe({ id });
    // The answer is wrapped in an object so that a failed look-up, which gives undefined, can be
    // told from a draft that is no longer held.
    const found = await attempt(context, async () => ({ isHeld: await holdsDraft(context, id) }));
    // After a failed look-up, or when something else has the screen, the address and the lists are
    // left alone.
    if (!found || !isUntouched()) return false;
    if (found.isHeld) {
      const { LiveCallActions } = await import("../../../doctor/actions/LiveCallActions");
      return context.dispatch(LiveCallActions.Actions.EditDraftConsultation(id));
    }
    context.dispatch(UIActions.Actions.ShowAlert(NO_LONGER_HELD));
    await leaveReturned(context, id, isUntouched);
    return false;
  },

  /** For the next secretary. */
  async UnClaimDraftCase(context: HandlerContext<InPractice & Draft>, { id }: Draft): Promise<void> {
    const practiceId = ownPractice(context);
    const isUntouched = claimMainView.join();
    context.dispatchMe({ practiceId, id });
    // Set once before the first try, so the minute covers all tries together and doesn't begin
    // anew with each.
    const end = Date.now() + PATIENCE;
    const address = path`/api/admin/practices/${practiceId}/drafts/${id}/undoSecretary`;
    const handBack = async () => mustSucceed(await http.post(address, {}, { tellsRefusal: true }));
    // Throws the error again if the draft is still held, so that the return counts as failed.
    // Otherwise the empty object stands in for the missing answer, because undefined would be read
    // as a server that stayed busy.
    const noteIfReturned = async (error: unknown) => {
      if (await isStillHeld(context, id, error)) throw error;
      return {};
    };
    // A 403 is told as NOT_RETURNED even where the page would tell it in its own way; it gets this
    // far only if the look-up still found the draft with this user.
    const returned = await attempt(
      context,
      async () => {
        const answer = await pastConflicts(handBack, CONFLICT_DELAY, () => Date.now() < end).catch(noteIfReturned);
        // No answer within the time becomes an error here, so that it is told like a failed return
        // and the form stays open.
        if (answer === undefined) throw new Error("The server stays busy");
        return answer;
      },
      (error) => (failureOf(error).status !== 403 && isToldByThePage(error) ? undefined : NOT_RETURNED),
    );
    if (returned !== undefined) await leaveReturned(context, id, isUntouched);
  },
};

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/** After a failed return. The answer alone may be missing, of this try or of one before, which makes the next one refused. */
async function isStillHeld(context: Context, id: Id, error: unknown): Promise<boolean> {
  // Any other failure is a plain refusal: the draft is taken as still held, without asking.
  if (!isLost(error) && !hasGone(error)) return true;
  reportFailure(error);
  // If the look-up fails as well, neither outcome can be claimed, so the error thrown says that
  // the case may have been returned or not. Both failures are reported first, as neither is passed
  // on.
  return holdsDraft(context, id).catch((reason: unknown) => {
    reportFailure(reason);
    throw new UnclearEnd(PERHAPS_RETURNED);
  });
}

/** Whoever may not even read it has it no more. */
async function holdsDraft({ currentState }: Context, id: Id): Promise<boolean> {
  const call = await fetchCase(id);
  // Both conditions are needed: a terminated case with another secretary, or with none, is not
  // hers, and neither is one that names her but has moved on to another status.
  return call?.status === "TERMINATED" && call.secretary?.id === currentState().get("user").get("id");
}

/** Its form closes, unless something else has the screen by now. */
async function leaveReturned({ dispatch }: Context, id: Id, isUntouched: () => boolean): Promise<void> {
  // Cancel is given no id, so it may run only while the screen is still the one that this work
  // began with.
  if (isUntouched()) {
    const { LiveCallActions } = await import("../../../doctor/actions/LiveCallActions");
    await dispatch(LiveCallActions.Actions.Cancel(true));
  }
  // Done also when the form was left alone, since the address is picked by the draft's id.
  closeAddress(draftAddress(id));
  await fetchChangedLists({ dispatch });
}

/** The draft has gone from one list to another. */
async function fetchChangedLists({ dispatch }: Pick<HandlerContext, "dispatch">): Promise<void> {
  // Sent drafts are not fetched, as neither a claim nor a return touches them. The unassigned list
  // stays on its page, while the assigned one goes back to its first.
  const { FetchPracticeAssignedDraftCases, FetchPracticeUnassignedDraftCases } = PracticeActions.Actions;
  await Promise.all([
    dispatch(FetchPracticeUnassignedDraftCases()),
    dispatch(FetchPracticeAssignedDraftCases({ offset: 0 })),
  ]);
}
