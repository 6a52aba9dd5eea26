import { attempt, isToldByThePage } from "../../../common/actions/attempt";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { pastConflicts } from "../../../common/actions/repeatOnConflict";
import type { Id } from "../../../common/records/UserRecord";
import type { HandlerContext } from "../../../common/utils/buildActions";
import { closeAddress } from "../../../common/utils/history";
import { http } from "../../../common/utils/http";
import { html } from "../../../common/utils/markup";
import { path } from "../../../common/utils/path";
import { draftAddress } from "../../utils/draftAddress";
import { type InPractice, ownPractice } from "../../utils/managedPractice";
import { PracticeActions } from ".";

type Draft = { id: Id };

const CONFLICT_DELAY = 2000;
/** So long somebody waits for a busy server. */
const PATIENCE = 60_000;

const NOT_CLAIMED = html`<div class="text-center">This case has already been claimed by another user.</div>`;
const NOT_RETURNED = "The case could not be returned to the draft cases. Please try again.";

/** A secretary takes over what a clinician has begun, and completes it or hands it back. */
export const draftHandlers = {
  async ClaimDraftCase(context: HandlerContext<InPractice & Draft>, { id }: Draft): Promise<void> {
    const { FetchPracticeDraftCases, OpenDraftCase } = PracticeActions.Actions;
    const practiceId = ownPractice(context);
    const isUntouched = claimMainView.join();
    context.dispatchMe({ practiceId, id });
    const claimed = await attempt(
      context,
      () => http.post(path`/api/admin/practices/${practiceId}/drafts/${id}/secretary`),
      (error) =>
        isToldByThePage(error)
          ? undefined
          : { message: NOT_CLAIMED, callback: () => void context.dispatch(FetchPracticeDraftCases()) },
    );
    if (claimed === undefined) return;
    // Together: whoever has the form is not covered again.
    await Promise.all([isUntouched() && context.dispatch(OpenDraftCase(id)), fetchChangedLists(context)]);
  },

  /** In the form in which clinicians write. */
  async OpenDraftCase(context: HandlerContext<Draft>, id: Id): Promise<void> {
    context.dispatchMe({ id });
    context.updateHistory(draftAddress(id));
    const { LiveCallActions } = await import("../../../doctor/actions/LiveCallActions");
    const isOpen = await context.dispatch(LiveCallActions.Actions.EditDraftConsultation(id));
    if (!isOpen) closeAddress(draftAddress(id));
  },

  /** For the next secretary. */
  async UnClaimDraftCase(context: HandlerContext<InPractice & Draft>, { id }: Draft): Promise<void> {
    const practiceId = ownPractice(context);
    const isUntouched = claimMainView.join();
    context.dispatchMe({ practiceId, id });
    const end = Date.now() + PATIENCE;
    const handBack = () => http.post(path`/api/admin/practices/${practiceId}/drafts/${id}/undoSecretary`);
    const returned = await attempt(
      context,
      async () => {
        const answer = await pastConflicts(handBack, CONFLICT_DELAY, () => Date.now() < end);
        if (answer === undefined) throw new Error("The server stays busy");
        return answer;
      },
      NOT_RETURNED,
    );
    if (returned === undefined) return;
    if (isUntouched()) {
      const { LiveCallActions } = await import("../../../doctor/actions/LiveCallActions");
      await context.dispatch(LiveCallActions.Actions.Cancel(true));
    }
    closeAddress(draftAddress(id));
    await fetchChangedLists(context);
  },
};

/** The draft has gone from one list to another. */
async function fetchChangedLists({ dispatch }: Pick<HandlerContext, "dispatch">): Promise<void> {
  const { FetchPracticeAssignedDraftCases, FetchPracticeUnassignedDraftCases } = PracticeActions.Actions;
  await Promise.all([
    dispatch(FetchPracticeUnassignedDraftCases()),
    dispatch(FetchPracticeAssignedDraftCases({ offset: 0 })),
  ]);
}
