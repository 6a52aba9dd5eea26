// No page shows this step. The wizard begins with `doctor/newVersion/component/EnterNHSNumberStepOne`.

import { Divider } from "antd";
import type { MapOf } from "immutable";
import { type ComponentProps, type ReactElement, useRef } from "react";
import { TextLink } from "../../../common/components/controls/TextLink";
import { NHSNumberInput } from "../../../common/components/NHSNumberInput";
import type { StoreProps } from "../../../common/immutable-store";
import type { FoundPatient, NewCall, WizardStep } from "../../../common/records/cases/NewCall";
import type { UserState } from "../../../common/reducers/user";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { ProfileCompletenessPanel } from "../../../specialist/components/Dashboard/ProfileCompletenessPanel";
import { LiveCallActions } from "../../actions/LiveCallActions";
import { PatientStepDrawer } from "../../newVersion/component/PatientStepDrawer";
import { StepIndicator } from "../../newVersion/component/StepIndicator";
import type { DoctorState } from "../../store";
import { PatientConsentConfirmationModal } from "../PatientConsentConfirmationModal";
import { PatientDetailConfirmationModal } from "../PatientDetailConfirmationModal";
import { PatientRecordCreationModal } from "../PatientRecordCreationModal";
import { PatientSearchModal } from "../PatientSearchModal";
import { SummaryMailboxModal } from "../SummaryMailboxModal";
import classes from "./EnterNHSNumberStep.module.css";
import { PracticeName } from "./PracticeName";
import { ServicePanel } from "./ServicePanel";

export { SpecialityIcon } from "./ServicePanel";

/**
 * These types are read off the dialogs themselves, so a change to a dialog's callback shows up as
 * a type error wherever this step is given its handlers.
 */
type CreationProps = ComponentProps<typeof PatientRecordCreationModal>;
type SearchProps = ComponentProps<typeof PatientSearchModal>;
type ConsentProps = ComponentProps<typeof PatientConsentConfirmationModal>;

/**
 * The whole object is spread on to AlternativeMode and StepDialogs, which pick out what they need.
 * A handler added here reaches them without further wiring, except onCancel, which StepDialogs
 * gets in a wrapped form.
 */
type EnterNHSNumberStepProps = StoreProps<DoctorState> & {
  newCall: Persistent<NewCall>;
  user: MapOf<UserState>;
  /**
   * Handed to the dialogs for searching, confirming details and creating a record, not to those
   * for consent and the mailbox.
   */
  busy: boolean;
  onCancel: () => void;
  onSwitchStep: (step: WizardStep) => void;
  /**
   * Called with what the number input reports on a change; onNHSNumberEntered comes later, with
   * the number from the dialog where the patient's details are confirmed.
   */
  getNHSNumberDetail: (nhsNumber: string) => void;
  onNHSNumberEntered: (nhsNumber: string) => void;
  onCreatePatientRecord: CreationProps["onSubmit"];
  getPatientDetailsByNHSNumber: CreationProps["onGetPatientDetailsByNHSNumber"];
  acceptPatientConsent: ConsentProps["accept"];
  togglePatientConsent: ConsentProps["togglePatientConsent"];
  onSearchingPatient: () => void;
  onSearchPatient: SearchProps["onSubmit"];
  /**
   * Separate from onCancel, since giving up a search leaves the number input as it is.
   */
  onCancelSearchPatient: () => void;
  onSelectingPatient: SearchProps["onSelectingPatient"];
  /** With what has been typed in a search. */
  onCreatePatientManually: (typed?: Parameters<NonNullable<SearchProps["onCreate"]>>[0]) => void;
};

/** A new case's first step with everything on one page: the patient's number, and the services that are open. */
export function EnterNHSNumberStep(props: EnterNHSNumberStepProps): ReactElement {
  const { newCall, user, store, dispatch, getNHSNumberDetail, onSwitchStep } = props;
  // A handle on the number input, needed because cancelling has to empty the input as well as tell
  // the wizard.
  const numberInput = useRef<{ _onResetClicked: () => void }>(null);

  // Stands in for props.onCancel in StepDialogs, where it is set after the spread and so wins over
  // it. The input is reset first and then the wizard is told; with no input mounted, the second
  // step still happens.
  const cancel = (): void => {
    numberInput.current?._onResetClicked();
    props.onCancel();
  };

  return (
    <>
      <div className={classes.top}>
        <PracticeName user={user} dispatch={dispatch} />
        <div className={classes.profile}>
          <ProfileCompletenessPanel user={user} dispatch={dispatch} />
        </div>
      </div>
      <div className={classes.step}>
        <StepIndicator step={newCall.get("step")} separator onSwitchStep={(step) => onSwitchStep(step as WizardStep)} />
        <h2 className={classes.title}>
          <label htmlFor="nhsNumber">Enter the patient's NHS number</label>
        </h2>
        <NHSNumberInput
          ref={numberInput}
          number={newCall.get("nhsNumber") ?? undefined}
          onNumberChanged={(nhsNumber) => getNHSNumberDetail(nhsNumber)}
        />
        <AlternativeMode {...props} />
      </div>
      <ServicePanel services={store.get("livecall").get("services")} />
      <StepDialogs {...props} onCancel={cancel} />
      <PatientStepDrawer store={store} dispatch={dispatch} />
    </>
  );
}

/** For a patient whose number is not at hand. */
function AlternativeMode({ onSearchingPatient, onCreatePatientManually }: EnterNHSNumberStepProps): ReactElement {
  // The second link calls its handler through an arrow function without arguments. Passed
  // directly, the handler could take a click event for details typed in a search.
  return (
    <>
      <Divider plain>or</Divider>
      <div className={classes.alternatives}>
        <TextLink onClick={onSearchingPatient}>search for patient</TextLink>
        <TextLink onClick={() => onCreatePatientManually()}>enter patient details</TextLink>
      </div>
    </>
  );
}

/**
 * Each dialog depends on a field of its own in newCall, so the store decides what is open, and a
 * handler closes a dialog by having that field changed. The conditions are independent of each
 * other: two set fields show two dialogs.
 */
function StepDialogs(props: EnterNHSNumberStepProps): ReactElement {
  const { newCall, user, store, dispatch, busy, onCancel } = props;
  // Holds the patient that was found, not a mere flag: the dialog shows when it is set and gets it
  // in plain form.
  const patient = newCall.get("showPatientDetailConfirmationModal");
  // Opens the form and supplies its starting values at once. The form's number is passed
  // separately, from the nhsNumber of newCall itself.
  const creation = newCall.get("showPatientCreationModal");
  return (
    <>
      {newCall.get("showPatientSearchModal") && (
        <PatientSearchModal
          busy={busy}
          dispatch={dispatch}
          onSubmit={props.onSearchPatient}
          onSelectingPatient={props.onSelectingPatient}
          onCreate={props.onCreatePatientManually}
          onCancel={props.onCancelSearchPatient}
        />
      )}
      {patient && (
        <PatientDetailConfirmationModal
          patient={plain<FoundPatient>(patient)}
          busy={busy}
          user={user}
          store={store}
          dispatch={dispatch}
          onConfirm={(nhsNumber) => props.onNHSNumberEntered(nhsNumber)}
          onCancel={onCancel}
        />
      )}
      {newCall.get("showPatientConsent") && (
        <PatientConsentConfirmationModal
          viewMode={newCall.get("patientConsentViewMode")}
          cancel={onCancel}
          accept={props.acceptPatientConsent}
          togglePatientConsent={props.togglePatientConsent}
        />
      )}
      {creation && (
        <PatientRecordCreationModal
          nhsNumber={newCall.get("nhsNumber")}
          initialValue={creation}
          busy={busy}
          dispatch={dispatch}
          onSubmit={props.onCreatePatientRecord}
          onGetPatientDetailsByNHSNumber={props.getPatientDetailsByNHSNumber}
          onCancel={onCancel}
        />
      )}
      {newCall.get("requiresSummaryMailbox") && (
        <SummaryMailboxModal
          patient={newCall.get("patient")}
          user={user}
          dispatch={dispatch}
          onSelect={(choice) => dispatch(LiveCallActions.Actions.UpdateSummaryMailbox(choice))}
          onCancel={onCancel}
        />
      )}
    </>
  );
}
