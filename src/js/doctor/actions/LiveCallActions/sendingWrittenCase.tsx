import { Button } from "antd";
import type { MapOf } from "immutable";
import { attempt, reportFailure } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { pastLostAnswer, UnclearEnd } from "../../../common/actions/lostAnswers";
import { closeNotice, notify } from "../../../common/actions/notify";
import { pastConflicts } from "../../../common/actions/repeatLater";
import { UIActions } from "../../../common/actions/UIActions";
import {
  caseText,
  hasGone,
  isBeingSubmitted,
  isClosed,
  mustBeKept,
  refuseText,
  whileSubmitting,
} from "../../../common/actions/unsavedTexts";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { NewCall } from "../../../common/records/cases/NewCall";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import type { Id } from "../../../common/records/people/UserRecord";
import type { CommonState } from "../../../common/reducers/CommonState";
import { pageHas } from "../../../common/utils/pages/abilities";
import { openPage } from "../../../common/utils/pages/openPage";
import { pageAddress } from "../../../common/utils/pages/pages";
import { SOUND_SENT } from "../../../common/utils/screen/sounds";
import { failureOf, http, isLost } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { persist, plain } from "../../../common/utils/store/persistent";
import { centred, html } from "../../../common/utils/texts/markup";
import { hostShell } from "../../../platform/hostShell";
import type { DoctorState } from "../../store";
import { claimWizard } from "../caseInWizard";
import { afterLastRequest, forgetWaitingSave, holdWaitingSave, saveSoon } from "../draftSaving";
import { MessageListActions } from "../MessageListActions";
import { missingAnswers } from "../missingAnswers";
import { PatientRecordActions } from "../PatientRecordActions";
import { refreshDraftLists } from "../practiceDrafts";
import { closedText, ifNoLongerOffered, NoLongerOffered, refusalText, WRITTEN, whileOffered } from "../whileOffered";
import { type CaseRequest, draftFields, newCaseFields } from "../writtenCaseFields";
import { LiveCallActions } from ".";
import classes from "./sendingWrittenCase.module.css";

const CONFLICT_DELAY = 1500;
const CLOSE_DELAY = 3000;

/** Before the server has given it an id. */
const NEW_CASE = "your new case";

/** What a button of the written request asks for. */
export type Submission = CaseRequest & {
  id?: Id | null;
  folderId?: Id;
  question?: [];
  fromSecretaryDraft?: boolean;
  unClaimDraftCase?: boolean;
  saveDraft?: boolean;
  sendSecretary?: boolean;
  isAssistant?: boolean;
  sendReportToPatientViaSms?: boolean;
};

type Sent = { call: CaseRecord };

type Submitted = Pick<Submission, "draft" | "fromSecretaryDraft" | "saveDraft" | "requiresDoctorReview"> & {
  call: CaseRecord;
  /** Something else has the screen by now, and keeps it. */
  isLeft?: boolean;
};

/** The written case is sent, or goes to a colleague as a draft. */
export const sendingWrittenCaseHandlers = {
  async SubmitTextConsultation(context: HandlerContext, submission: Submission): Promise<void> {
    const { SelectedBookingTime, SubmittedTextConsultation } = LiveCallActions.Actions;
    const { currentState, dispatch } = context;
    const { draft, fromSecretaryDraft, saveDraft, requiresDoctorReview } = submission;
    const state = currentState<DoctorState>();
    const { id, inputForm, bookingDetails } = plain<NewCall>(state.getIn(["livecall", "newCall"]));

    // What was asked before there was a case is shown no more.
    const missing = draft ? [] : missingAnswers(inputForm);
    if (missing.length > 0) {
      const names = missing.map(({ cleanedName }) => cleanedName).join(" and ");
      const [verb, ending] = missing.length > 1 ? ["are", "s"] : ["is", ""];
      const message = centred(`The ${names}  ${verb} required field${ending}.`);
      await dispatch(UIActions.Actions.ShowAlert(message));
      return;
    }
    const name = id ? (`case ${id}` as const) : NEW_CASE;
    // A second click, or a key held down, must not send a case twice. Meanwhile another one may follow a call.
    if (isBeingSubmitted(name)) return;
    if (isClosed(name)) {
      // Somebody else's newer text would give way to it.
      if (submission.saveDraft || submission.unClaimDraftCase) {
        await leaveUnsaved(context, submission);
        return;
      }
      refuseText(context, name);
      // Whoever was asked before, and is still here, is asked again before they leave.
      saveSoon(context);
      return;
    }
    const isSameCase = claimWizard.join();
    const saveAfterAll = holdWaitingSave(context);
    let hasPerhapsArrived = false;
    const noteEnd = (error: unknown): never => {
      hasPerhapsArrived = error instanceof UnclearEnd;
      throw error;
    };
    const send = () => (id ? submit(context, id, submission) : create(newCaseFields(state, submission)));
    const answer = await attempt(
      context,
      () => send().catch(noteEnd).catch(ifNoLongerOffered),
      (error) => {
        if (id && !draft && failureOf(error).status === 403) return notAllowed(id);
        return refusalText(error, notSubmitted(draft, failureOf(error).status || 1000));
      },
    );
    if (!answer || answer instanceof NoLongerOffered) {
      saveAfterAll(hasPerhapsArrived);
      if (answer) {
        const message = await closedText(answer.offer);
        await dispatch(UIActions.Actions.ShowAlert({ title: `Case ${id} has not been sent`, message }));
      }
      return;
    }
    dispatch(PatientRecordActions.Actions.UpdateTempPatientPhoneNumber(null));
    if (!id && submission.consultationBookingId && bookingDetails && isSameCase()) {
      dispatch(SelectedBookingTime(bookingDetails));
      dispatch(UIActions.Actions.EnableNavigation());
      return;
    }
    const call = { ...answer.call, draft };
    await dispatch(
      SubmittedTextConsultation({
        call,
        draft,
        fromSecretaryDraft,
        saveDraft,
        requiresDoctorReview,
        isLeft: !isSameCase(),
      }),
    );
  },

  /** Says what has become of the case, and leaves it. */
  async SubmittedTextConsultation(context: HandlerContext, submitted: Submitted): Promise<void> {
    const { Cancel, Open } = LiveCallActions.Actions;
    const { dispatch } = context;
    if (!submitted.isLeft) dispatch(UIActions.Actions.EnableNavigation());
    const opening = pageHas("ownCases") && !submitted.isLeft && dispatch(Open());
    if (submitted.draft) tellOfDraft(context, submitted);
    else {
      SOUND_SENT.play();
      tellOfSending(context, submitted.call).catch(reportFailure);
    }
    setTimeout(() => hostShell()?.postMessage("close"), CLOSE_DELAY);
    if (pageHas("ownCases")) {
      await opening;
      return;
    }
    if (!submitted.isLeft) await dispatch(Cancel(true));
    const { id, requiresSecretarialReview } = submitted.call;
    await refreshDraftLists(context, { id, isKept: Boolean(submitted.draft && requiresSecretarialReview) });
  },

  /** A sent case to be read over the wizard; null closes it. */
  FetchSubmitCall: SimpleAction<CaseRecord | null>(),

  ShowAdmin({ dispatch, updateHistory }: HandlerContext): void {
    dispatch(UIActions.Actions.SetCurrentView("admin"));
    updateHistory("/admin");
  },
};

/** What a colleague has written since stays as it is, and the way leads on as from a draft that was saved. */
async function leaveUnsaved(context: HandlerContext, submission: Submission): Promise<void> {
  const { Cancel, Open } = LiveCallActions.Actions;
  const { dispatch } = context;
  const { id } = submission;
  forgetWaitingSave();
  hostShell()?.postMessage("close");
  if (!pageHas("ownCases")) {
    await dispatch(Cancel(true));
    if (id) await refreshDraftLists(context, { id, isKept: false });
  } else await Promise.all([dispatch(Open()), openDrafts(context, submission)]);
}

/**
 * An assistant goes on from the list that has the draft: the practice's or, without the right to that, their own. What
 * they have left to the secretaries is done with for them.
 */
async function openDrafts(
  { currentState, dispatch }: Pick<HandlerContext, "currentState" | "dispatch">,
  { fromSecretaryDraft, saveDraft }: Pick<Submission, "fromSecretaryDraft" | "saveDraft">,
): Promise<void> {
  const { FetchMessages } = MessageListActions.Actions;
  if (!fromSecretaryDraft) return;
  if (currentState().get("user").get("canManageDraftCases")) openPage(practiceDrafts(currentState()));
  else if (saveDraft) await dispatch(FetchMessages({ period: "drafts", offset: 0 }));
}

const practiceDrafts = (state: MapOf<CommonState>): string =>
  `${pageAddress("practices", state.getIn(["user", "currentPracticeId"]) ?? undefined)}#/draftCases`;

const create = (fields: ReturnType<typeof newCaseFields>): Promise<Sent | undefined> =>
  whileSubmitting(NEW_CASE, () => pastBusyServer(() => http.post<Sent>("/consultation/create", fields, OWN_WORDS)));

/** Nothing comes back when its writer has been told already. */
function submit(context: HandlerContext, id: Id, submission: Submission): Promise<Sent | undefined> {
  const state = context.currentState<DoctorState>();
  const newCall = plain<NewCall>(state.getIn(["livecall", "newCall"]));
  const fields = { ...submissionFields(state, submission), id };
  const draft = caseText("/consultation/saveDraft", fields);
  const save = async (): Promise<Sent> => mustBeKept(await http.post<Sent>(draft.address, fields, OWN_WORDS));
  /** Saved a second time, a draft is as it was. */
  const saveAgain = (error: unknown): Promise<Sent | undefined> => {
    if (!isLost(error)) throw error;
    reportFailure(error);
    return pastBusyServer(save);
  };
  if (submission.draft) {
    const request = () => pastBusyServer(save);
    // With those who had the draft before, the case tells nothing of what was added.
    const [isTheirs, wasTheirs] = [submission, newCall].map((each) => Boolean(each.requiresSecretarialReview));
    const isTraceable = !submission.saveDraft && isTheirs !== wasTheirs;
    const find = () => findHandedOn(context, id, submission);
    const handOn = isTraceable ? () => pastLostAnswer(context, draft, request, find) : () => request().catch(saveAgain);
    return whileSubmitting(draft.name, handOn, draft).catch((error: unknown) => {
      if (!hasGone(error)) throw error;
      refuseText(context, draft.name);
      return undefined;
    });
  }
  const text = caseText("/consultation/submitDraft", fields);
  let saved: Promise<unknown> | undefined;
  /** Whoever leaves while the server is busy finds the text in the draft; saved again, it would replace what is newer. */
  const saveMeanwhile = () => {
    saved ??= save().catch(reportFailure);
    return saved;
  };
  const request = () => pastBusyServer(() => http.post<Sent>(text.address, fields, OWN_WORDS), saveMeanwhile);
  // The time of a Live Chat is taken already.
  const send = newCall.bookingDetails ? request : () => whileOffered(WRITTEN, newCall, request);
  /** What can't even be saved is somebody else's by now. Its writer hears so once, and not again from the next save. */
  const tellIfGone = async (error: unknown): Promise<undefined> => {
    const isOpen = error instanceof NoLongerOffered || !hasGone(error);
    if (isOpen || !(await save().then(() => false, hasGone))) throw error;
    refuseText(context, text.name);
  };
  const sendOrFind = () => pastLostAnswer(context, text, send, () => findSent(id)).catch(tellIfGone);
  return whileSubmitting(text.name, sendOrFind, draft);
}

const OWN_WORDS = { tellsRefusal: true };

async function pastBusyServer(
  request: () => Promise<Sent>,
  onConflict?: () => Promise<unknown>,
): Promise<Sent | undefined> {
  const attempted = async (): Promise<Sent> => {
    try {
      return await afterLastRequest(request);
    } catch (error) {
      if (failureOf(error).status === 409) await onConflict?.();
      throw error;
    }
  };
  return pastConflicts(attempted, CONFLICT_DELAY, () => true);
}

async function findSent(id: Id): Promise<Sent | undefined> {
  const sent = await http.get<Sent>(path`/consultation/case/${id}`);
  return sent.call.status === "TERMINATED" ? undefined : sent;
}

/** To the practice's secretaries, or from one of them to the GP. */
async function findHandedOn(
  { currentState }: Pick<HandlerContext, "currentState">,
  id: Id,
  { requiresSecretarialReview }: Submission,
): Promise<Sent | undefined> {
  const found = await http.get<Sent>(path`/consultation/case/${id}`);
  const isTheirs =
    Boolean(found.call.requiresSecretarialReview) === requiresSecretarialReview &&
    found.call.secretary?.id !== currentState().get("user").get("id");
  return isTheirs ? found : undefined;
}

function submissionFields(state: MapOf<DoctorState>, submission: Submission) {
  const newCall = state.getIn(["livecall", "newCall"]);
  return {
    ...draftFields(state, submission),
    referralId: newCall.get("referralId"),
    requiresDoctorReview: submission.requiresDoctorReview,
    unClaimDraftCase: submission.unClaimDraftCase,
    saveDraft: submission.saveDraft,
    sendSecretary: submission.sendSecretary,
    isAssistant: submission.isAssistant,
    signpostOutcomeId: newCall.get("signpostOutcomeId"),
  };
}

const notSubmitted = (draft: boolean, status: number): string =>
  `There was an issue ${draft ? "saving" : "submitting"} the draft case. Please try again later. [ERR: ${status}]`;

/** A hospital may leave the system, or a practice close a service, after the draft was begun. */
const notAllowed = (id: Id): string =>
  `Case ${id} could not be sent. Either your practice can no longer refer to this service, or the case is no longer yours. You can still copy what you have written.`;

function tellOfDraft(context: HandlerContext, submitted: Submitted): void {
  const { call, requiresDoctorReview, isLeft } = submitted;
  const isOwn = pageHas("ownCases");
  // The GP system may open another patient's case behind the notice.
  const isUntouched = claimWizard.join();
  let done = isOwn ? "saved in Drafts" : "saved to your worklist";
  if (isOwn && call.requiresSecretarialReview) done += " and sent to your secretarial team";
  // It has left a secretary's worklist with that.
  else if (requiresDoctorReview && !call.requiresSecretarialReview) {
    done = `saved in Drafts and ${call.doctor?.name} has been notified to review it`;
  }
  const record: PdsPatient | undefined = call.patient?.patientRecord;
  context.dispatch(
    UIActions.Actions.ShowAlert({
      message: html`<p class="text-center">Case ${call.id} has been ${done}.</p>`,
      patient: record && persist(record),
      callback: () => {
        if (isOwn && !isLeft && isUntouched()) openDrafts(context, submitted).catch(reportFailure);
      },
    }),
  );
}

async function tellOfSending(context: HandlerContext, call: CaseRecord): Promise<void> {
  const { FetchSubmitCall, ResendExternalCaseEmails } = LiveCallActions.Actions;
  const recipient = call.externalHospitalEmails?.find(({ type }) => type === "TO")?.email ?? "";
  if (call.isExternalHospital && call.externalHospitalEmails?.some(({ success }) => success === false)) {
    const message = html`Unable to deliver external case (ID: ${call.id}) to email address (${recipient}).&nbsp;<i class="fa fa-times ${classes.failed}" aria-hidden="true"></i>`;
    const isResent = await confirmed(context, { message, cancelLabel: "OK", okLabel: "Resend" });
    if (isResent) await context.dispatch(ResendExternalCaseEmails({ id: call.id }));
    return;
  }
  if (call.isExternalHospital) {
    const text = `External referral (Case ID: ${call.id}) has been sent to email address (${recipient}).`;
    await notify("success", text, { key: "devedude-email-notification", corner: "topRight" });
    return;
  }
  const key = "devedude-notification";
  function open(): void {
    closeNotice(key);
    context.dispatch(FetchSubmitCall(call));
  }
  await notify("success", `The dEvedude case (ID: ${call.id}) has been sent.`, {
    key,
    corner: "topRight",
    actions: pageHas("ownCases") && (
      <Button size="small" onClick={open}>
        Open
      </Button>
    ),
  });
}
