import type { Dayjs } from "dayjs";
import { notCompleted, reportFailure } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import { closeText, hasGone, isBeingSubmitted, isClosed, sendText } from "../../../common/actions/unsavedTexts";
import { whileBusy } from "../../../common/actions/whileBusy";
import type { DraftSummary } from "../../../common/records/cases/CaseRecord";
import type { Reassignment } from "../../../common/records/cases/Reassignment";
import type { FieldAnswer, ReferralFormField } from "../../../common/records/forms/ReferralForm";
import { isInOtherTab } from "../../../common/utils/session/oneTab";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { DATE_TIME_FORMAT } from "../../../common/utils/times/dates";
import { mayLeave } from "../../../common/utils/typing/unsavedWork";
import type { OpenCase, ReferenceOption } from "../../reducers/livecall/LiveCallState";
import type { SpecialistState } from "../../store";
import { currentText, dropAutosave, saveSoon, unsavedText } from "../draftSaving";
import { goHome } from "../goHome";
import { watchScreen } from "../openCase";
import { LiveCallActions } from ".";

/** One answer on the report's form. */
export type FieldChange = Pick<ReferralFormField, "valueField"> & {
  index?: number;
  field: ReferralFormField;
  value: FieldAnswer;
};

/** The specialist's report while it is written. */
export const reportHandlers = {
  QuestionValueChanged: SimpleAction<{ index: number; value: string }>(),

  async FieldValueChanged(context: HandlerContext<FieldChange>, change: FieldChange): Promise<void> {
    context.dispatchMe(change);
    saveSoon(context);
  },

  /** What fields say before anybody has touched them: nothing that has to be saved. */
  FieldsStarted: SimpleAction<FieldChange[]>(),

  ReferencesValueChanged: SimpleAction<NonNullable<DraftSummary["references"]>>(),

  RequestedReferenceOptions: SimpleAction<ReferenceOption[]>(),

  async OutcomeDateChanged(context: HandlerContext<string | null>, date: Dayjs | null): Promise<void> {
    context.dispatchMe(date?.format(DATE_TIME_FORMAT) ?? null);
    await context.dispatch(LiveCallActions.Actions.SaveDraftNow(() => {}));
  },

  ReassignmentChanged: SimpleAction<Reassignment | null>(),

  /** What follows the save is the caller's; without that it closes the case. */
  async SaveDraftNow(context: HandlerContext, andThen: (() => unknown) | undefined): Promise<void> {
    const isScreenKept = watchScreen(context);
    const text = currentText(context);
    const proceed = andThen ?? goHome;
    dropAutosave();
    if (!text || isInOtherTab(text.name)) {
      await proceed();
      return;
    }
    if (isBeingSubmitted(text.name)) {
      // It would take the place of the report that is on its way. Should that be refused, the text is saved then.
      saveSoon(context);
      return;
    }
    if (isClosed(text.name)) {
      if (!andThen && (await mayLeave(text.name))) await proceed();
      return;
    }
    if (context.currentState<SpecialistState>().get("livecall").get("cardMode")) {
      localStorage.setItem("lastCardModeCase", String(text.fields.id));
    }
    if (!andThen && !unsavedText(context)) {
      // It may have been written on since, on another device.
      await proceed();
      return;
    }
    context.dispatchMe();
    const save = async (): Promise<void> => {
      if (!(await sendText(text))) return;
      text.onSaved();
      // A report that was sent meanwhile closes the case itself.
      if (isScreenKept() && !isBeingSubmitted(text.name)) await proceed();
    };
    try {
      await (andThen ? save() : whileBusy(context, save));
    } catch (error) {
      reportFailure(error);
      if (hasGone(error)) {
        closeText(context, text.name);
        return;
      }
      const message = andThen ? undefined : notCompleted(error);
      if (message) await context.dispatch(UIActions.Actions.ShowAlert(message));
    }
  },

  /** The server has the report as it was then. */
  SavedDraft: SimpleAction<Persistent<OpenCase>>(),

  PreviewDraft: SimpleAction(),
  QuitPreviewDraft: SimpleAction(),

  async CloseDraft({ dispatch, dispatchMe }: HandlerContext): Promise<void> {
    dispatchMe();
    const { MessageListActions } = await import("../../../doctor/actions/MessageListActions");
    await dispatch(MessageListActions.Actions.RefreshMessages());
  },
};
