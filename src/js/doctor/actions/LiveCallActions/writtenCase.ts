import { attempt } from "../../../common/actions/attempt";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseRecord } from "../../../common/records/CaseRecord";
import type { NewCall } from "../../../common/records/NewCall";
import type { Id } from "../../../common/records/UserRecord";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { http } from "../../../common/utils/http";
import { html } from "../../../common/utils/markup";
import { path } from "../../../common/utils/path";
import type { AnswerChange } from "../../../common/utils/referralForm";
import { claimWizard } from "../caseInWizard";
import { MessageListActions } from "../MessageListActions";
import { LiveCallActions } from ".";

/** The written request, its draft and its dictated recordings. */
export const writtenCaseHandlers = {
  ConsultByMail: SimpleAction<"text" | "textBooking">(),
  ConsultByMailSingleProgress: SimpleAction<"text">(),
  ConsultingByMail: SimpleAction<"text" | "textBooking">(),
  ChangeInputFormValue: SimpleAction<AnswerChange>(),
  SaveByDraft: SimpleAction(),
  SaveDraftConsultation: SimpleAction<Partial<NewCall>>(),
  DeletedDraft: SimpleAction(),

  /** By its own address: the list of drafts is where the referrer comes back to. */
  async ShowDraftCase({ dispatch }: HandlerContext, id: Id): Promise<void> {
    const { EditDraftConsultation, Open } = LiveCallActions.Actions;
    const { FetchMessages } = MessageListActions.Actions;
    await dispatch(Open());
    const drafts = dispatch(FetchMessages({ period: "drafts", offset: 0 }));
    const isUntouched = claimMainView.join();
    await drafts;
    if (isUntouched()) await dispatch(EditDraftConsultation(id));
  },

  /** Opens a draft again, as long as it has not been sent. */
  async EditDraftConsultation(context: HandlerContext<NewCall>, id: Id): Promise<void> {
    const { DisableBack, DisableNavigation, HideSidebar, ShowAlert } = UIActions.Actions;
    const isLatest = claimWizard();
    const isUntouched = claimMainView();
    const draft = await attempt(context, () => http.get<NewCall>(path`/consultation/readDraft/${id}`));
    if (!draft || !isLatest() || !isUntouched()) return;
    if (draft.status !== "TERMINATED") {
      const message = html`<div class="text-center">The case (ID: ${id}) has already been sent.</div>`;
      await context.dispatch(ShowAlert(message));
      return;
    }
    context.dispatchMe(draft);
    for (const action of [DisableNavigation, DisableBack, HideSidebar]) context.dispatch(action());
  },

  EditQuestionConsultation: SimpleAction<NewCall>(),
  FetchSubmitCall: SimpleAction<CaseRecord | null>(),
  TranscribedRecording: SimpleAction<{ uuid: string }>(),
  RemoveTranscribedRecording: SimpleAction<string>(),
};
