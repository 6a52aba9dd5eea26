import { notCompleted, reportFailure } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import { whileBusy } from "../../../common/actions/whileBusy";
import type { DraftSummary, ReportOutcome } from "../../../common/records/CaseRecord";
import type { Reassignment } from "../../../common/records/Reassignment";
import type { FieldAnswer, ReferralFormField } from "../../../common/records/ReferralForm";
import type { Id } from "../../../common/records/UserRecord";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { followLink } from "../../../common/utils/history";
import { http } from "../../../common/utils/http";
import { html } from "../../../common/utils/markup";
import { reloadPage } from "../../../common/utils/openPage";
import { path } from "../../../common/utils/path";
import type { Persistent } from "../../../common/utils/persistent";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import type { SpecialistState } from "../../store";
import { currentDraft, sendDraft } from "../draftSaving";

/** One answer on the report's form. */
type FieldChange = Pick<ReferralFormField, "valueField"> & { field: ReferralFormField; value: FieldAnswer };

const NOTICE_SECONDS = 10;

/** The specialist's report while it is written, and as long as it can be taken back. */
export const reportHandlers = {
  QuestionValueChanged: SimpleAction<{ index: number; value: string }>(),
  FieldValueChanged: SimpleAction<FieldChange>(),
  ReferencesValueChanged: SimpleAction<NonNullable<DraftSummary["references"]>>(),
  OutcomeDateChanged: SimpleAction<string | null>(),
  /** `clear`: what was written so far doesn't fit the outcome's form. */
  OutcomeValueChanged: SimpleAction<(ReportOutcome & { clear?: boolean }) | null>(),
  ReassignmentChanged: SimpleAction<Reassignment | null>(),
  CloseFormChange: SimpleAction(),

  /** What follows the save is the caller's; without that it closes the case. */
  async SaveDraftNow(context: HandlerContext, andThen: (() => void) | undefined): Promise<void> {
    const draft = currentDraft(context);
    const proceed = andThen ?? (() => followLink("/"));
    if (draft) {
      if (context.currentState<SpecialistState>().get("livecall").get("cardMode")) {
        localStorage.setItem("lastCardModeCase", String(draft.id));
      }
      context.dispatchMe();
      const save = () => sendDraft(context, draft);
      try {
        await (andThen ? save() : whileBusy(context, save));
      } catch (error) {
        reportFailure(error);
        const message = andThen ? undefined : notCompleted(error);
        if (message) await context.dispatch(UIActions.Actions.ShowAlert(message));
        return;
      }
    }
    proceed();
  },

  /** The server has the report as it was then. */
  SavedDraft: SimpleAction<Persistent<OpenCase>>(),

  PreviewDraft: SimpleAction(),
  QuitPreviewDraft: SimpleAction(),
  CloseDraft: SimpleAction(),
  SubmittedSummary: SimpleAction<Id>(),

  /** The callback hears whether the report could be taken back, and tells the user. */
  async CancelSubmittedSummary(
    context: HandlerContext,
    { id, callback }: { id: Id; callback?: (isCancelled: boolean) => void },
  ): Promise<void> {
    // Under the overlay from the start: a second press would be told that it comes too late.
    const { notification } = await whileBusy(context, () => import("../../../common/toasts"));
    notification.destroy(`undo${id}`);
    context.dispatchMe();
    const undo = () => http.post<{ success?: boolean }>(path`/consultation/undoSummary/${id}`);
    const answer = await whileBusy(context, undo).catch(reportFailure);
    if (answer?.success) {
      notification.success({
        duration: NOTICE_SECONDS,
        title: "The queued submission of this report is cancelled. You may edit this report and submit it again.",
      });
    }
    if (callback) {
      callback(Boolean(answer?.success));
    } else if (answer?.success) {
      followLink(path`/cases/${id}`);
      reloadPage();
    } else {
      const message = "The summary has already been delivered. It's too late to undo the action.";
      await context.dispatch(UIActions.Actions.ShowAlert(html`<div class="text-center">${message}</div>`));
    }
  },
};
