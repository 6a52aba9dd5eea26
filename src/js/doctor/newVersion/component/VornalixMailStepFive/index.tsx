/*
 * Shows the written request with its files, earlier cases and clinical record, and guards the ways
 * in which it leaves the screen. The form's submit event runs through finishAndSend and
 * checkAndSend to send, while the button row passes a submission of its own to finishAndHandOn.
 * Both wait for dictation to finish, and both end in submit, which runs onSubmit under the step's
 * processing state. The case is read from newCall, and changed answers are reported through
 * callbacks in the props.
 */
import { type FormEvent, type ReactElement, useId } from "react";
import { finishDictation } from "../../../../common/actions/UserActions/writeTranscript";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import { ScreenHeading } from "../../../../common/components/frame/ScreenHeading";
import type { PatientFolderProps } from "../../../../common/components/PatientFolder";
import type { BookedSlot } from "../../../../common/records/calls/SpecialistBooking";
import type { AnswerChange } from "../../../../common/utils/cases/referralForm";
import { useProcessing } from "../../../../common/utils/screen/useProcessing";
import { isAssistantDoctor } from "../../../../common/utils/session/assistants";
import { plain } from "../../../../common/utils/store/persistent";
import { handleFormValidation } from "../../../../common/utils/typing/handleFormValidation";
import { keepUnsent } from "../../../../common/utils/typing/keepUnsent";
import { mayLeave } from "../../../../common/utils/typing/unsavedWork";
import { analytics } from "../../../../platform/analytics";
import { agreedInTime } from "../../../actions/agreedInTime";
import { claimWizard } from "../../../actions/caseInWizard";
import { LiveCallActions } from "../../../actions/LiveCallActions";
import type { Submission } from "../../../actions/LiveCallActions/sendingWrittenCase";
import { PreviousCases, type PreviousCasesHandlers } from "../../../components/cases/PreviousCases";
import { DoctorAvailableCard } from "../../../components/DoctorAvailableCard";
import { AttachFiles } from "../../../components/files/AttachFiles";
import type { CaseFolderHandlers } from "../../../utils/caseFolderHandlers";
import { attachmentPrompt, imageLabels } from "../../../utils/chosenService";
import { hasProgress } from "../../../utils/hasProgress";
import { hasWantedFiles } from "../../../utils/wantedFiles";
import livecall from "../livecall.module.css";
import { PatientClinicalRecord } from "../PatientClinicalRecord";
import { ReferralFormTextGrid } from "../ReferralFormTextGrid";
import { ButtonRow, type ButtonRowProps } from "./ButtonRow";
import { isTooLargeToSend, sendDespiteFileTypes } from "./checkBeforeSending";
import classes from "./VornalixMailStepFive.module.css";

export { getAttachmentParams, getOutcomes } from "../../../utils/chosenService";
export { hasProgress } from "../../../utils/hasProgress";

/**
 * The props are spread whole onto AttachFiles, PreviousCases and ButtonRow, so this type joins
 * what those take to what the form reports.
 */
type VornalixMailStepFiveProps = ButtonRowProps &
  CaseFolderHandlers &
  PreviousCasesHandlers & {
    store: PatientFolderProps["store"];
    onFieldsStarted: (answers: AnswerChange[]) => void;
    onChangeInputFormValue: (change: AnswerChange) => void;
  };

/** The wizard's fifth step: the request in writing. */
export function VornalixMailStepFive(props: VornalixMailStepFiveProps): ReactElement {
  const { newCall, store, user, dispatch, secretaryMode = false, onSubmit } = props;
  // Given to both the form and ButtonRow, because the row stands outside the form element.
  const formId = useId();
  // The same process function goes to ButtonRow, so work started there shares this state, which
  // makes the form inert.
  const [isProcessing, process] = useProcessing();
  const isAssistant = isAssistantDoctor(user);
  const isLiveChat = newCall.get("option") === "textBooking";
  const inputForm = newCall.get("inputForm");
  // A plain object is needed because the booking is spread as props onto DoctorAvailableCard.
  // Without a booking the card is left out.
  const booked = plain<BookedSlot>(newCall.get("bookingDetails"));

  // Both ways out pass through here, so neither can call onSubmit without the processing state.
  const submit = (submission: Submission): Promise<void> => process(onSubmit(submission));
  function send(): void {
    // The final submission, as opposed to a draft. The booking's id goes along only for a live
    // chat; for another option it is undefined, even if the case holds booking details. Either
    // secretaryMode or the user's own role is enough to mark it as an assistant's.
    submit({
      id: newCall.get("id"),
      folderId: newCall.getIn(["folder", "id"]),
      question: [],
      draft: false,
      requiresDoctorReview: false,
      sendReportToPatientViaSms: newCall.get("sendReportToPatientViaSms"),
      isAssistant: secretaryMode || isAssistant,
      consultationBookingId: isLiveChat ? newCall.getIn(["bookingDetails", "consultationBookingId"]) : undefined,
    });
  }
  // Runs goOn only if finishDictation gives a truthy answer. The result of goOn is awaited too, so
  // the promise that finishAndHandOn returns lasts until its submission has settled.
  async function whenDictated(goOn: () => unknown): Promise<void> {
    if (await finishDictation(dispatch, claimWizard.join())) await goOn();
  }
  // The order matters. Size comes first, so a case that can't be mailed is turned away before its
  // answers are validated; then come the answers, the wanted files and, last, the file types,
  // where the referrer may still choose to go on. Only that last check calls send.
  function checkAndSend(event: FormEvent): void {
    if (isTooLargeToSend(newCall, dispatch)) return;
    if (handleFormValidation(event)) {
      const folderId = newCall.getIn(["folder", "id"]);
      if (hasWantedFiles(newCall, dispatch)) sendDespiteFileTypes(newCall, dispatch, send);
      // A colleague, or the referrer's own phone, may have added them: they are there when "Send" is pressed again.
      else if (folderId) dispatch(LiveCallActions.Actions.GetShareFolder(folderId));
    }
    analytics().track("Send case", { caseId: newCall.get("id") });
  }
  /** What the draft can't hold is told before. */
  const finishAndHandOn = (draft: Submission): Promise<void> =>
    whenDictated(async () => {
      // The submission's own id is used here, not that of newCall. If the referrer doesn't agree,
      // the draft is not submitted and the step stays as it is.
      if (await agreedInTime({ dispatch }, draft.id, () => mayLeave())) await submit(draft);
    });
  function finishAndSend(event: FormEvent): void {
    // This has to happen before anything is awaited: once the handler has returned, the browser
    // would already have submitted the form itself and loaded a page.
    event.preventDefault();
    void whenDictated(() => checkAndSend(event));
  }

  // Where props are spread, the attributes after the spread win: ButtonRow gets finishAndHandOn in
  // place of the caller's onSubmit, so its submissions wait for dictation as well. The grid's key
  // joins the case's id and edition, so a change of either mounts it afresh and drops whatever
  // state it held. With noValidate the browser's own validation stays off, and
  // handleFormValidation has to do that work.
  return (
    <div className={livecall.caseStep}>
      {isLiveChat && booked && (
        <div className={classes.bookedSlot}>
          <DoctorAvailableCard {...booked} booked />
        </div>
      )}
      <ScreenHeading level="h2" className={livecall.caseStepHeading}>
        <MaterialIcon name={isLiveChat ? "question_answer" : "border_color"} />
        {isLiveChat ? "Live Chat" : "Complete the form"}
      </ScreenHeading>
      {secretaryMode && (
        <p className={classes.hint}>
          <i className="fa fa-exclamation-circle" aria-hidden="true" />
          Any changes you make to this case will be saved automatically.
        </p>
      )}
      {/*
       * Only the answers: what lies beside them has fields of its own, in which Enter must not send the case. What is
       * typed while they are on their way would not arrive.
       */}
      <form
        id={formId}
        className={classes.form}
        noValidate
        inert={isProcessing}
        onKeyDown={keepUnsent}
        onSubmit={finishAndSend}
      >
        {inputForm && (
          <ReferralFormTextGrid
            key={`${newCall.get("id")} ${newCall.get("edition")}`}
            form={inputForm}
            thirdFormData={newCall.get("thirdFormData")}
            responsive
            onStart={props.onFieldsStarted}
            onFieldChange={props.onChangeInputFormValue}
            dispatch={dispatch}
            disableSpeechRecognition={secretaryMode}
            disableOcr
          />
        )}
      </form>
      <AttachFiles
        {...props}
        holder={newCall}
        prompt={attachmentPrompt(newCall)}
        imageClassifications={imageLabels(newCall)}
        disabledFeatures={isAssistant}
      />
      <PreviousCases
        {...props}
        page={newCall.get("previousConsultations")}
        path={["newCall", "previousConsultations", "cases"]}
      />
      <PatientClinicalRecord
        patientRecordId={newCall.getIn(["patient", "id"])}
        practiceId={newCall.get("practiceId") ?? user.get("currentPracticeId") ?? undefined}
        checkHospitalDepartmentId={newCall.get("specialityId")}
      />
      <ButtonRow
        {...props}
        onSubmit={finishAndHandOn}
        process={process}
        formId={formId}
        isUploading={hasProgress(store.get("ui").get("progressList"))}
      />
      <p className={classes.note}>
        Please note: Information sent through Vornalix may be visible to patients once the report is filed into their
        Electronic Medical Record
      </p>
    </div>
  );
}
