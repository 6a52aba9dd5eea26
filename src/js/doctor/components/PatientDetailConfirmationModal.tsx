/*
 * Shows the found patient and hands them on once the user confirms who it is. Depending on the
 * look-up it also asks for consent, and an assistant must choose a clinician before Confirm is
 * enabled. That choice and the staged files live in the store, while the answer about teaching
 * stays here until Confirm writes it onto the files. A patient who has died takes a way of their
 * own, which ends without `onConfirm`.
 */
import { type ReactElement, useState } from "react";
import { Dialog } from "../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../common/components/dialogs/DialogTitle";
import { PatientInfo } from "../../common/components/patients/PatientInfo";
import type { StoreProps } from "../../common/immutable-store";
import type { FoundPatient } from "../../common/records/cases/NewCall";
import type { UserEntry } from "../../common/records/people/UserEntry";
import type { Id } from "../../common/records/people/UserRecord";
import { isMinor } from "../../common/utils/cases/patientDates";
import { isRestricted, shownAddress } from "../../common/utils/cases/shownAddress";
import { later } from "../../common/utils/pages/later";
import { isAssistantDoctor } from "../../common/utils/session/assistants";
import type { SignedInUser } from "../../common/utils/session/currentOrganisation";
import { plain } from "../../common/utils/store/persistent";
import { LiveCallActions } from "../actions/LiveCallActions";
import type { DoctorState } from "../store";
import { ConfirmButtons } from "./cases/ConfirmButtons";
import classes from "./PatientDetailConfirmationModal.module.css";
import { ConsentParagraph } from "./patients/ConsentParagraph";
import { SensitiveTip } from "./patients/SensitiveTip";

export { SensitiveTip };

/**
 * Only assistants need it, so a dynamic import fetches it apart from this dialog.
 */
const ClinicianSelect = later(async () => (await import("./cases/ClinicianSelect")).ClinicianSelect);

const { AcceptPatientKeyValueChangeAndResetSearchResult, ResetSearchResult, SelectDoctorToAssistant, StageFiles } =
  LiveCallActions.Actions;

type PatientDetailConfirmationModalProps = StoreProps<DoctorState> & {
  patient: FoundPatient;
  busy: boolean;
  /** Ask also for consent to pictures and videos, unless the look-up spares the patient that. */
  consent?: boolean;
  /**
   * Decides whether a clinician must be chosen, and gives the practice to choose from.
   */
  user: SignedInUser;
  /** `modifiedPatientId` names the record whose key data has changed. */
  onConfirm: (
    nhsNumber: string,
    emisInitiatedCase: string | null | undefined,
    systemOneInitiatedCase: boolean | undefined,
    modifiedPatientId: Id | null,
  ) => void;
  /**
   * Called also after Confirm, when the patient has died.
   */
  onCancel: () => void;
};

/** Is this the patient whom the case is about? An assistant says here also for which clinician it is. */
export function PatientDetailConfirmationModal({
  patient,
  busy,
  consent,
  user,
  store,
  dispatch,
  onConfirm,
  onCancel,
}: PatientDetailConfirmationModalProps): ReactElement {
  // The look-up has the last word: with `noShowConsent` nothing is asked even if the caller wants
  // it. The dialog's title follows this too.
  const asksConsent = consent && !patient.noShowConsent;
  /** To teaching with the files that the case begins with. */
  const [consented, setConsented] = useState(true);
  const isAssistant = isAssistantDoctor(user);
  // Undefined until a clinician is chosen, which keeps Confirm disabled for an assistant. Other
  // users are not held up by it.
  const clinician = store.get("livecall").getIn(["assistantSearching", "selected"]);

  // Used by the button, the title and dismissal alike, so that each of them also clears the search
  // result.
  const cancel = (): void => {
    dispatch(ResetSearchResult());
    onCancel();
  };
  const confirm = (): void => {
    // A missing id becomes `null`, so one comparison covers both cases below.
    const { id = null, nhsNumber, emisInitiatedCase, systemOneInitiatedCase, changedPatientInfo } = patient;
    // The death is accepted on the record, if there is an id to do so, and the dialog is left as
    // if cancelled: no file is marked and no case goes on.
    if (patient.changedPatientDetail?.deceased) {
      if (id !== null) dispatch(AcceptPatientKeyValueChangeAndResetSearchResult(id));
      onCancel();
    } else {
      // Read now and not at render, so files staged a moment ago are included.
      const staged = store.get("livecall").get("stagedFiles");
      // Marks every file, also with `false`, so that a refusal from an earlier confirmation
      // doesn't stick. It has to precede `onConfirm`, whose caller may go on with these files at
      // once. If consent wasn't asked, the files stay as they are.
      if (asksConsent) dispatch(StageFiles(staged.map((file) => file.set("isTeachingRefused", !consented))));
      // With `["gender"]` changed on record 12 this passes 12; with an empty or missing list it
      // passes `null`.
      onConfirm(nhsNumber, emisInitiatedCase, systemOneInitiatedCase, changedPatientInfo?.length ? id : null);
    }
  };

  // The number is shown only if it is verified, whereas `confirm` hands it on in either case.
  return (
    <Dialog
      title={
        <DialogTitle onClose={cancel}>
          {asksConsent ? "Consent" : "Confirm patient's identity"}
          {isRestricted(patient) && " [SENSITIVE]"}
        </DialogTitle>
      }
      onDismiss={cancel}
      footer={<ConfirmButtons busy={busy} disabled={isAssistant && !clinician} onCancel={cancel} onConfirm={confirm} />}
    >
      <div className={classes.body}>
        <PatientInfo
          firstName={patient.firstName}
          surname={patient.surname}
          dateOfBirth={patient.dateOfBirth}
          nhsNumber={patient.type === "Verified" ? patient.nhsNumber : undefined}
          address={shownAddress(patient)}
          gender={patient.temporaryGender || patient.gender}
        />
        {isRestricted(patient) && <SensitiveTip />}
        {asksConsent && <ConsentParagraph hasNote={isMinor(patient.dateOfBirth)} onChange={setConsented} />}
        {isAssistant && (
          <ClinicianSelect
            practiceId={user?.get("currentPracticeId")}
            selected={plain<UserEntry>(clinician) ?? null}
            dispatch={dispatch}
            onSelect={(chosen) => dispatch(SelectDoctorToAssistant(chosen))}
          />
        )}
      </div>
    </Dialog>
  );
}
