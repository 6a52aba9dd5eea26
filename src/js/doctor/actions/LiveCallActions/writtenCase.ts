import { pastConflicts } from "../../../common/actions/repeatLater";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseRecord, PreviousConsultations } from "../../../common/records/cases/CaseRecord";
import type { NewCall } from "../../../common/records/cases/NewCall";
import type { PatientFolderRecord } from "../../../common/records/files/PatientFolderRecord";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { AnswerChange } from "../../../common/utils/cases/referralForm";
import type { RequestFields } from "../../../common/utils/server/formEncode";
import { http, isLost } from "../../../common/utils/server/http";
import { isAssistantDoctor } from "../../../common/utils/session/assistants";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { plain } from "../../../common/utils/store/persistent";
import type { DoctorState } from "../../store";
import { claimWizard } from "../caseInWizard";
import { createOnce } from "../createOnce";
import { afterLastRequest, forgetWaitingSave, noteSaved, saveNow, saveSoon } from "../draftSaving";
import { type CaseRequest, newCaseFields, newCaseWithFolderFields, questionCaseFields } from "../writtenCaseFields";
import { LiveCallActions } from ".";
import { builtCase, holdBuiltCase } from "./builtCase";

const CONFLICT_DELAY = 1500;

const PREVIOUS_CASES = { offset: 0, max: 10 };
const NOT_CREATED = "The form could not be opened, because its draft could not be created. Please try again.";
const PERHAPS_CREATED =
  "No answer came, and the form could not be opened. Its draft may have been created: please look in Drafts before you try again.";

type CreatedText = { call: CaseRecord & { newCall: NewCall } };

type CreatedTextCase = CreatedText & { folder: PatientFolderRecord; previousConsultations: PreviousConsultations };

/** The written request as it comes into being and is filled in. Its draft is on the server from the beginning. */
export const writtenCaseHandlers = {
  /** One request brings draft, folder and earlier cases. Tells whether the form is open. */
  async ConsultByMailSingleProgress(context: HandlerContext, option: "text" | "textBooking"): Promise<boolean> {
    const { ConsultingByMail, PrepareMyFiles, SubmitInitTextConsultationCase } = LiveCallActions.Actions;
    const isSameCase = claimWizard.join();
    context.dispatchMe();
    const request = { draft: true, requiresSecretarialReview: false };
    const isCreated = await context.dispatch(SubmitInitTextConsultationCase(request));
    if (!isCreated || !isSameCase()) return false;
    await context.dispatch(PrepareMyFiles());
    if (isSameCase()) await context.dispatch(ConsultingByMail(option));
    return true;
  },

  /** The same for a choice that takes written requests only, and after a Live Chat was booked. */
  async ConsultByMail(context: HandlerContext, option: "text" | "textBooking"): Promise<boolean> {
    const {
      ConsultByMailSingleProgress,
      ConsultingByMail,
      PrepareFiles,
      PrepareMyFiles,
      PreparePreviousConsultations,
      SubmitInitTextConsultation,
    } = LiveCallActions.Actions;
    const isSameCase = claimWizard.join();
    context.dispatchMe();
    const state = context.currentState<DoctorState>();
    // An assistant's clinician is named only there; a Live Chat that was booked is not.
    const isForClinician = option === "text" && isAssistantDoctor(state.get("user"));
    // A patient's questionnaire has its id and folder already, and is still to become a case.
    if (state.getIn(["livecall", "newCall", "fromQuestion"]) || isForClinician) {
      return context.dispatch(ConsultByMailSingleProgress(option));
    }
    const latest = holdBuiltCase(context);
    await context.dispatch(PrepareFiles());
    const built = latest();
    if (!built) return false;
    await context.dispatch(PreparePreviousConsultations(PREVIOUS_CASES));
    if (!isSameCase()) return false;
    const request = { draft: true, requiresSecretarialReview: false };
    const isCreated = await context.dispatch(SubmitInitTextConsultation(request));
    if (!isCreated || !isSameCase()) return false;
    if (!built.folder) await context.dispatch(PrepareMyFiles());
    if (!isSameCase()) return false;
    await context.dispatch(ConsultingByMail(option));
    return true;
  },

  /** A choice between radio buttons begins with the first, where there is no answer yet. */
  async ConsultingByMail(
    context: HandlerContext<"text" | "textBooking">,
    option: "text" | "textBooking",
  ): Promise<void> {
    const { currentState, dispatch, dispatchMe } = context;
    const { ChangeInputFormValue } = LiveCallActions.Actions;
    const form = plain<ReferralForm>(currentState<DoctorState>().getIn(["livecall", "newCall", "inputForm"]));
    for (const { id, componentType, description, value } of form?.fields ?? []) {
      const [first] = description?.split("\n") ?? [];
      const isOpen = value === undefined || value === null;
      if (componentType === "Radios" && first && isOpen) dispatch(ChangeInputFormValue({ id, value: first }));
    }
    dispatchMe(option);
    // A new draft is still to hear what its form starts with.
    saveSoon(context);
    dispatch(UIActions.Actions.DisableNavigation());
    window.scrollTo(0, 0);
  },

  /** Saves the draft, or creates it. Tells whether there is one. */
  async SubmitInitTextConsultation(context: HandlerContext, request: CaseRequest): Promise<boolean> {
    const { SaveDraftConsultation } = LiveCallActions.Actions;
    forgetWaitingSave();
    const state = context.currentState<DoctorState>();
    const newCall = state.getIn(["livecall", "newCall"]);
    if (newCall.get("id")) {
      saveSoon(context, request);
      await saveNow();
      return true;
    }
    const fields = newCaseFields(state, request);
    const created = await createDraft<CreatedText>(context, "/consultation/create", fields);
    if (!created) return false;
    // The draft has a folder of its own, also where none could be fetched for it beforehand.
    const folder = newCall.get("folder") ? undefined : created.call.folder;
    await context.dispatch(SaveDraftConsultation({ folder, ...created.call.newCall, saveByDraft: true }));
    return true;
  },

  async SubmitInitTextConsultationCase(context: HandlerContext, request: CaseRequest): Promise<boolean> {
    const state = context.currentState<DoctorState>();
    const [address, fields] = state.getIn(["livecall", "newCall", "id"])
      ? (["/consultation/updateQuestionCase", questionCaseFields(state)] as const)
      : (["/consultation/createTextCase", newCaseWithFolderFields(state, request)] as const);
    const created = await createDraft<CreatedTextCase>(context, address, fields);
    if (created) await context.dispatch(LiveCallActions.Actions.FetchedTextCase(created));
    return created !== undefined;
  },

  async FetchedTextCase({ dispatch }: HandlerContext, created: CreatedTextCase): Promise<void> {
    const { FetchedPrepareFiles, FetchedPreviousConsultations, SaveDraftConsultation } = LiveCallActions.Actions;
    dispatch(FetchedPrepareFiles(created.folder));
    dispatch(FetchedPreviousConsultations(created.previousConsultations));
    await dispatch(SaveDraftConsultation({ ...created.call.newCall, saveByDraft: true }));
  },

  /** What was typed while the draft came into being is still to be saved. */
  SaveDraftConsultation(context: HandlerContext<Partial<NewCall>>, draft: Partial<NewCall>): void {
    context.dispatchMe(draft);
    noteSaved(draft.inputForm);
    saveSoon(context);
  },

  SaveByDraft: SimpleAction(),

  /** What fields say before anybody has touched them: the server may have a newer text by now. */
  FieldsStarted: SimpleAction<AnswerChange[]>(),

  ChangeInputFormValue(context: HandlerContext<AnswerChange>, change: AnswerChange): void {
    context.dispatchMe(change);
    saveSoon(context);
  },
};

/** The server is asked until it has time for this case, or the referrer has left it. */
function createDraft<Answer extends CreatedText>(
  context: Pick<HandlerContext, "currentState" | "dispatch">,
  address: string,
  fields: RequestFields,
): Promise<Answer | undefined> {
  // The time of a Live Chat is taken already.
  const option = builtCase(context).bookingDetails ? null : "text";
  const post = () => http.post<Answer>(address, fields, { tellsRefusal: true });
  const request = async (isSameCase: () => boolean): Promise<Answer | undefined> => {
    const created = await afterLastRequest(() => pastConflicts(post, CONFLICT_DELAY, isSameCase));
    if (!isSameCase()) return undefined;
    if (!created?.call?.newCall?.id) throw new Error("The server names no draft");
    return created;
  };
  return createOnce(context, option, request, (error) => (isLost(error) ? PERHAPS_CREATED : NOT_CREATED));
}
