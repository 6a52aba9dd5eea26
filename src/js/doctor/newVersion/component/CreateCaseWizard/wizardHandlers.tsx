import { confirmed } from "../../../../common/actions/confirmed";
import { UIActions } from "../../../../common/actions/UIActions";
import { UserActions } from "../../../../common/actions/UserActions";
import type { Warning } from "../../../../common/actions/UserActions/questions";
import { isClosed } from "../../../../common/actions/unsavedTexts";
import { VoIPActions } from "../../../../common/actions/VoIPActions";
import type { StoreProps } from "../../../../common/immutable-store";
import type { BookedSlot } from "../../../../common/records/calls/SpecialistBooking";
import type { ConsultationOption } from "../../../../common/records/cases/ConsultationOption";
import type {
  HospitalGroup,
  PatientCreation,
  ServiceChoice,
  WizardStep,
} from "../../../../common/records/cases/NewCall";
import type { NewPatientDetails } from "../../../../common/records/patients/NewPatientDetails";
import type { Id } from "../../../../common/records/people/UserRecord";
import type { PathwayOffer } from "../../../../common/records/services/ServiceOffer";
import { isSameId } from "../../../../common/reducers/caseRows";
import type { AnswerChange } from "../../../../common/utils/cases/referralForm";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import type { Persistent } from "../../../../common/utils/store/persistent";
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
  const newCall = store.get("livecall").get("newCall");
  const signpostOutcomeId = newCall.get("signpostOutcomeId");

  return {
    /** The callback hears only of a case that was really given up. */
    async onCancel(wasAsked?: boolean, callback?: () => void): Promise<void> {
      if (await dispatch(actions.Cancel(wasAsked))) callback?.();
    },
    onBack(): void {
      // Its service and way of contact were chosen long ago.
      if (newCall.get("isBookingCall")) dispatch(actions.BackToBookingCalls());
      else if (store.get("ui").get("disableNavigation")) askBeforeLeaving(store, dispatch);
      else if (newCall.get("step") === 8) askBeforeFurtherBooking(dispatch);
      else dispatch(actions.GoBack());
    },
    onSwitchStep(step: WizardStep): void {
      dispatch(actions.SwitchStep(step));
    },

    getNHSNumberDetail(nhsNumber: string, onPdsApiErrorCallback?: () => void): void {
      dispatch(actions.FetchNHSNumberDetailByWizard({ nhsNumber, onPdsApiErrorCallback }));
    },
    onSelectingPatient(patient: { nhsNumber: string }): void {
      dispatch(patients.SelectingPatient(patient));
    },
    onNHSNumberEntered(nhsNumber: string, emisInitiatedCase?: string | null, systemOneInitiatedCase?: boolean): void {
      dispatch(actions.EnteredStepNHSNumber({ nhsNumber, emisInitiatedCase, systemOneInitiatedCase }));
    },
    getPatientDetailsByNHSNumber(search: Parameters<typeof patients.GetPatientDetailsByNHSNumber>[0]): void {
      dispatch(patients.GetPatientDetailsByNHSNumber(search));
    },
    onCreatePatientRecord: (details: NewPatientDetails) => dispatch(patients.CreatePatientRecord(details)),
    togglePatientConsent(consent: { show: boolean; viewMode?: boolean }): void {
      dispatch(actions.TogglePatientConsent(consent));
    },
    acceptPatientConsent(): void {
      dispatch(actions.AcceptPatientConsent());
    },
    onSearchingPatient(): void {
      dispatch(patients.SearchingPatient());
    },
    onSearchPatient(search: Parameters<typeof patients.SearchPatients>[0]): void {
      dispatch(patients.SearchPatients(search));
    },
    onCancelSearchPatient(): void {
      dispatch(patients.CancelSearchPatient());
    },
    onCreatePatientManually(initialValue?: PatientCreation["initialValue"]): void {
      dispatch(actions.ShowPatientCreationModal({ nhsNumber: null, skipSearch: true, initialValue }));
    },

    onSwitchHospitalChoose(isShown: boolean): void {
      dispatch(actions.SwitchHospitalChoose(isShown));
    },
    onSelectedHospital(provider: Persistent<HospitalGroup>): void {
      dispatch(actions.SelectedHospital(provider));
    },
    onFetchSpecialityForm(request: Parameters<typeof actions.FetchSpecialityForm>[0]): void {
      dispatch(actions.FetchSpecialityForm({ ...request, signpostOutcomeId }));
    },
    onSpecialitySelected(choice: ServiceChoice): void {
      dispatch(actions.SelectedSpeciality({ ...choice, signpostOutcomeId }));
    },
    onSelectedSpecialityStraightForMail(choice: ServiceChoice): void {
      dispatch(actions.SelectedSpecialityStraightForMail(choice));
    },
    onShowNavigator(pathway: Persistent<PathwayOffer>): void {
      dispatch(actions.ShowNavigator(pathway));
    },
    onShowTriagehubMap(pathway: Persistent<PathwayOffer>): void {
      dispatch(actions.ShowTriagehubMap(pathway));
    },
    onHideTriagehubMap(): void {
      dispatch(actions.HideTriagehubMap());
    },

    onPreSelectConsultationOption(option: ConsultationOption): void {
      dispatch(actions.PreSelectConsultationOption(option));
    },

    onMakeVoIPCall(): void {
      const pin = newCall.getIn(["pendingCall", "pin"]);
      dispatch(VoIPActions.Actions.MakeVoIPCall({ prompt: `Enter ${pinInGroups(pin)} when prompted` }));
    },
    onInterruptCall(): void {
      dispatch(actions.InterruptCall());
    },
    onBackBookingCalls(): void {
      dispatch(actions.BackToBookingCalls());
    },
    onStartVideoCall(id: Id): void {
      dispatch(actions.StartVideoCall(id));
    },
    getSpecialistBookedTimeInParticularDate: (day: { specialistId: Id; date: string }) =>
      dispatch(actions.SpecialistBookedTimeInParticularDate(day)),
    saveSpecialistBookedTime: (slot: Parameters<typeof actions.SaveSpecialistBookedTime>[0]) =>
      dispatch(actions.SaveSpecialistBookedTime(slot)),
    onSelectedBookingTime(booked: BookedSlot): void {
      dispatch(actions.SelectedBookingTime(booked));
    },
    onSubmitBookingTextConsultation(offer: BookedSlot): void {
      dispatch(actions.SubmitBookingTextConsultation(offer));
    },
    onSwitchWarningDialog(warning: Warning): void {
      dispatch(UserActions.Actions.SwitchWarningDialog(warning));
    },
    async onCallback(phoneNumber: string): Promise<void> {
      const message = `Are you sure you want Vornalix to call ${phoneNumber}?`;
      const isAgreed = await agreedInTime({ dispatch }, null, () => confirmed({ dispatch }, { message }));
      if (isAgreed) dispatch(actions.ConsultByCallback(cleanPhoneNumber(phoneNumber)));
    },

    onFieldsStarted(answers: AnswerChange[]): void {
      dispatch(actions.FieldsStarted(answers));
    },
    onChangeInputFormValue(change: AnswerChange): void {
      dispatch(actions.ChangeInputFormValue(change));
    },
    ...caseFolderHandlers(newCall.get("folder"), dispatch),
    ...previousCasesHandlers(dispatch),
    /** The referrer may confirm only after another case has taken the screen. */
    async onSubmit(submission: Submission): Promise<void> {
      if (isSameId(submission.id, newCall.get("id"))) await dispatch(actions.SubmitTextConsultation(submission));
    },
    onDiscard(isSaved: boolean): void {
      askBeforeDeleting(store, isSaved, dispatch);
    },
  };
}

/** Nothing more is saved of what this page shows: deleted from here, it would take a colleague's newer text with it. */
const isRefused = (id: Id | null | undefined): id is Id => Boolean(id) && isClosed(`case ${id}`);

const notDeleted = (id: Id): string =>
  `Case ${id} has not been deleted from here: it may have been changed, sent or deleted elsewhere, or somebody else may have it now.`;

function askBeforeDeleting(store: StoreProps<WritingState>["store"], isSaved: boolean, dispatch: Dispatch): void {
  const { Cancel, DeleteDraft } = LiveCallActions.Actions;
  const id = store.get("livecall").get("newCall").get("id");
  const isPracticePage = window.location.pathname.includes("practice");
  async function finish(): Promise<void> {
    hostShell()?.postMessage("close");
    if (id && isPracticePage) await refreshDraftLists({ dispatch }, { id, isKept: false });
  }
  async function discard(): Promise<void> {
    if (isSaved) forgetWaitingSave();
    if (!(await dispatch(Cancel(isSaved)))) return;
    if (isRefused(id)) dispatch(UIActions.Actions.ShowAlert({ message: notDeleted(id), callback: finish }));
    else if (id) {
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
        if (isRefused(id)) {
          // The draft keeps its files: the step before would begin another case with them.
          dispatch(Cancel(true));
          return;
        }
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
      callback: () => dispatch(LiveCallActions.Actions.GoBack()),
    }),
  );
}
