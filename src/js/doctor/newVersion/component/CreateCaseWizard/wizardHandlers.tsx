/*
 * Turns what the wizard's steps report into dispatched actions, and adds what a step does not
 * know, such as the signpost outcome of the case. Many handlers pass their argument straight on;
 * others choose between actions or first put a question to the user. Three questions are warning
 * dialogs whose callbacks do the work, so nothing is lost before the user confirms. Deleting and
 * leaving a form both check, after the confirmation, whether this page may still touch the draft.
 */
import { confirmed } from "../../../../common/actions/confirmed";
import { UIActions } from "../../../../common/actions/UIActions";
import { UserActions } from "../../../../common/actions/UserActions";
import { isClosed } from "../../../../common/actions/unsavedTexts";
import { VoIPActions } from "../../../../common/actions/VoIPActions";
import type { StoreProps } from "../../../../common/immutable-store";
import type { PatientCreation, ServiceChoice } from "../../../../common/records/cases/NewCall";
import type { Id } from "../../../../common/records/people/UserRecord";
import { isSameId } from "../../../../common/reducers/caseRows";
import type { DeferredAction, Dispatch } from "../../../../common/utils/store/buildActions";
import { analytics } from "../../../../platform/analytics";
import { hostShell } from "../../../../platform/hostShell";
import { agreedInTime } from "../../../actions/agreedInTime";
import { forgetWaitingSave } from "../../../actions/draftSaving";
import { LiveCallActions } from "../../../actions/LiveCallActions";
import type { Submission } from "../../../actions/LiveCallActions/sendingWrittenCase";
import { PatientListActions } from "../../../actions/PatientListActions";
import { refreshDraftLists } from "../../../actions/practiceDrafts";
import { draftFields } from "../../../actions/writtenCaseFields";
import { cleanPhoneNumber } from "../../../components/VornalixCallbackStep/callbackNumbers";
import type { WritingState } from "../../../reducers/livecall/LiveCallState";
import { caseFolderHandlers } from "../../../utils/caseFolderHandlers";
import { pinInGroups } from "../../../utils/pinInGroups";
import { previousCasesHandlers } from "../../../utils/previousCasesHandlers";

/** What the wizard's steps report, as the actions that the case goes on with. */
export function wizardHandlers(store: StoreProps<WritingState>["store"], dispatch: Dispatch) {
  const actions = LiveCallActions.Actions;
  const patients = PatientListActions.Actions;
  // Read once for the whole set: `onBack`, `onMakeVoIPCall` and `onSubmit` judge by the case as it
  // stood when the handlers were built, so the factory has to be called again after the store has
  // changed.
  const newCall = store.get("livecall").get("newCall");
  const signpostOutcomeId = newCall.get("signpostOutcomeId");
  /** For an action that takes what its step reports as it is. */
  function handOn<Args, Result>(action: (args: Args) => DeferredAction<Result>) {
    // Hands back the result of `dispatch`, so a step can wait for it. The argument type is
    // inferred from the action, which keeps the props of the steps checked against it.
    return (args: Args) => dispatch(action(args));
  }

  return {
    /** The callback hears only of a case that was really given up. */
    async onCancel(wasAsked?: boolean, callback?: () => void): Promise<void> {
      if (await dispatch(actions.Cancel(wasAsked))) callback?.();
    },
    // The order of the checks decides. A booking call returns to its list whatever else is set,
    // and an open form is asked about before a booking is: at step 8 with `disableNavigation` set,
    // the question is the one about the form.
    onBack(): void {
      // Its service and way of contact were chosen long ago.
      if (newCall.get("isBookingCall")) dispatch(actions.BackToBookingCalls());
      else if (store.get("ui").get("disableNavigation")) askBeforeLeaving(store, dispatch);
      else if (newCall.get("step") === 8) askBeforeFurtherBooking(dispatch);
      else dispatch(actions.GoBack());
    },
    onSwitchStep: handOn(actions.SwitchStep),

    getNHSNumberDetail(nhsNumber: string, onPdsApiErrorCallback?: () => void): void {
      dispatch(actions.FetchNHSNumberDetailByWizard({ nhsNumber, onPdsApiErrorCallback }));
    },
    onSelectingPatient: handOn(patients.SelectingPatient),
    onNHSNumberEntered(nhsNumber: string, emisInitiatedCase?: string | null, systemOneInitiatedCase?: boolean): void {
      dispatch(actions.EnteredStepNHSNumber({ nhsNumber, emisInitiatedCase, systemOneInitiatedCase }));
    },
    getPatientDetailsByNHSNumber: handOn(patients.GetPatientDetailsByNHSNumber),
    onCreatePatientRecord: handOn(patients.CreatePatientRecord),
    togglePatientConsent: handOn(actions.TogglePatientConsent),
    acceptPatientConsent: () => dispatch(actions.AcceptPatientConsent()),
    onSearchingPatient: () => dispatch(patients.SearchingPatient()),
    onSearchPatient: handOn(patients.SearchPatients),
    onCancelSearchPatient: () => dispatch(patients.CancelSearchPatient()),
    onCreatePatientManually(initialValue?: PatientCreation["initialValue"]): void {
      // Nothing has been looked up when a record is begun by hand, so the number is null and the
      // search is skipped.
      dispatch(actions.ShowPatientCreationModal({ nhsNumber: null, skipSearch: true, initialValue }));
    },

    onSwitchHospitalChoose: handOn(actions.SwitchHospitalChoose),
    onSelectedHospital: handOn(actions.SelectedHospital),
    onFetchSpecialityForm(request: Parameters<typeof actions.FetchSpecialityForm>[0]): void {
      // The outcome is put in after the spread, so the one of this case replaces any that the
      // request brings along. The choice of a speciality below follows the same rule.
      dispatch(actions.FetchSpecialityForm({ ...request, signpostOutcomeId }));
    },
    onSpecialitySelected(choice: ServiceChoice): void {
      dispatch(actions.SelectedSpeciality({ ...choice, signpostOutcomeId }));
    },
    onSelectedSpecialityStraightForMail: handOn(actions.SelectedSpecialityStraightForMail),
    onShowNavigator: handOn(actions.ShowNavigator),
    onShowTriagehubMap: handOn(actions.ShowTriagehubMap),
    onHideTriagehubMap: () => dispatch(actions.HideTriagehubMap()),

    onPreSelectConsultationOption: handOn(actions.PreSelectConsultationOption),

    onMakeVoIPCall(): void {
      // `getIn` gives undefined instead of throwing where there is no pending call. The wizard
      // renders steps 4 and 10 only when there is one.
      const pin = newCall.getIn(["pendingCall", "pin"]);
      dispatch(VoIPActions.Actions.MakeVoIPCall({ prompt: `Enter ${pinInGroups(pin)} when prompted` }));
    },
    onInterruptCall: () => dispatch(actions.InterruptCall()),
    onBackBookingCalls: () => dispatch(actions.BackToBookingCalls()),
    onStartVideoCall: handOn(actions.StartVideoCall),
    getSpecialistBookedTimeInParticularDate: handOn(actions.SpecialistBookedTimeInParticularDate),
    saveSpecialistBookedTime: handOn(actions.SaveSpecialistBookedTime),
    onSelectedBookingTime: handOn(actions.SelectedBookingTime),
    onSubmitBookingTextConsultation: handOn(actions.SubmitBookingTextConsultation),
    onSwitchWarningDialog: handOn(UserActions.Actions.SwitchWarningDialog),
    // The question shows the number as it was given, while the action gets what `cleanPhoneNumber`
    // makes of it. Without a yes nothing is dispatched.
    async onCallback(phoneNumber: string): Promise<void> {
      const message = `Are you sure you want Vornalix to call ${phoneNumber}?`;
      const isAgreed = await agreedInTime({ dispatch }, null, () => confirmed({ dispatch }, { message }));
      if (isAgreed) dispatch(actions.ConsultByCallback(cleanPhoneNumber(phoneNumber)));
    },

    onFieldsStarted: handOn(actions.FieldsStarted),
    onChangeInputFormValue: handOn(actions.ChangeInputFormValue),
    ...caseFolderHandlers(newCall.get("folder"), dispatch),
    ...previousCasesHandlers(dispatch),
    /** The referrer may confirm only after another case has taken the screen. */
    async onSubmit(submission: Submission): Promise<void> {
      // The submission carries the id of its own case. If it is for case 41 while `newCall` is
      // case 42, nothing is sent and the promise still resolves.
      if (isSameId(submission.id, newCall.get("id"))) await dispatch(actions.SubmitTextConsultation(submission));
    },
    onDiscard(isSaved: boolean): void {
      askBeforeDeleting(store, isSaved, dispatch);
    },
  };
}

/** Nothing more is saved of what this page shows: deleted from here, it would take a colleague's newer text with it. */
const isRefused = (id: Id | null | undefined): id is Id => Boolean(id) && isClosed(`case ${id}`);

/**
 * A closed text does not tell why it was closed, so the message offers the possible reasons and
 * names the case to look for.
 */
const notDeleted = (id: Id): string =>
  `Case ${id} has not been deleted from here: it may have been changed, sent or deleted elsewhere, or somebody else may have it now.`;

/**
 * Asks, and on a yes runs `discard`: the case is given up first, then its draft is deleted or
 * reported as not deleted, and `finish` comes last. A case that was never given an id has no draft
 * to delete and goes straight to `finish`.
 */
function askBeforeDeleting(store: StoreProps<WritingState>["store"], isSaved: boolean, dispatch: Dispatch): void {
  const { Cancel, DeleteDraft } = LiveCallActions.Actions;
  // Read before the question is put, because `discard` needs the id after `Cancel`, when the
  // screen may already have moved on.
  const id = store.get("livecall").get("newCall").get("id");
  const isPracticePage = window.location.pathname.includes("practice");
  // Outside a host shell the message is skipped. The draft lists are refreshed only for a case
  // with an id, and only on a page whose path contains "practice".
  async function finish(): Promise<void> {
    hostShell()?.postMessage("close");
    if (id && isPracticePage) await refreshDraftLists({ dispatch }, { id, isKept: false });
  }
  async function discard(): Promise<void> {
    // Comes before the first `await`, so that the waiting save is dropped before anything else
    // gets a turn.
    if (isSaved) forgetWaitingSave();
    // When the case is not given up after all, this ends here: the draft stays, and `finish` is
    // not run.
    if (!(await dispatch(Cancel(isSaved)))) return;
    // Checked only now, since the text may have been closed while the dialog stood open or
    // `Cancel` was running. The check also narrows `id`, which `notDeleted` needs.
    if (isRefused(id)) dispatch(UIActions.Actions.ShowAlert({ message: notDeleted(id), callback: finish }));
    else if (id) {
      // The fields as this page holds them go along with the id, and `finish` is handed over as
      // the callback instead of being called here.
      dispatch(DeleteDraft({ id, text: draftFields(store), callback: finish }));
      analytics().track("Delete case", { caseId: id });
    } else finish();
  }
  dispatch(
    UserActions.Actions.SwitchWarningDialog({
      component: <p>Are you sure you want to delete this case?</p>,
      confirmText: "Delete",
      cancelText: "Return to form",
      callback: discard,
    }),
  );
}

/** A form is being filled in. What a patient has answered outlives the referrer's form. */
function askBeforeLeaving(store: StoreProps<WritingState>["store"], dispatch: Dispatch): void {
  const { Cancel, DeleteDraft, GoBack } = LiveCallActions.Actions;
  const newCall = store.get("livecall").get("newCall");
  // For a case with `fromQuestion` the id is taken as none, so confirming goes back without the
  // refusal check applying and without `DeleteDraft`.
  const id = newCall.get("fromQuestion") ? null : newCall.get("id");
  const [loss, question] =
    newCall.get("option") === "text"
      ? ["This form will be discarded if you go back.", "Are you sure you want to go back to the previous step?"]
      : ["This form will be cleared if you go back.", "Do you still want to go back?"];
  dispatch(
    UserActions.Actions.SwitchWarningDialog({
      component: (
        <p>
          {loss} {question}
        </p>
      ),
      confirmText: "Go back",
      cancelText: "Return to form",
      callback: () => {
        // Asked at the moment of confirming, as the draft may have been closed while the dialog
        // was open. A refused draft is neither deleted nor taken to the step before.
        if (isRefused(id)) {
          // The draft keeps its files: the step before would begin another case with them.
          dispatch(Cancel(true));
          return;
        }
        // The step changes first, and the deletion needs no callback, because nothing on the
        // screen waits for it. A form that has no id yet has nothing to delete.
        dispatch(GoBack());
        if (id) dispatch(DeleteDraft({ id, text: draftFields(store) }));
      },
    }),
  );
}

/** A booking is no step that can be undone: the way back leads to another one. */
function askBeforeFurtherBooking(dispatch: Dispatch): void {
  dispatch(
    UserActions.Actions.SwitchWarningDialog({
      component: (
        <p>
          Your booking stands: you can cancel it in "My Bookings". If you go back, you begin another one for this
          patient.
        </p>
      ),
      confirmText: "Go back",
      cancelText: "Stay here",
      // Goes back and does no more: the booking is not cancelled, and no draft is deleted as it is
      // in `askBeforeLeaving`.
      callback: () => dispatch(LiveCallActions.Actions.GoBack()),
    }),
  );
}
