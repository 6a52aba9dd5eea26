/*
 * Lets a referrer tick the addresses a report goes to and hands the choice on through `onSelect`.
 * `useDestinations` holds the addresses and ticks, while the component adds the request addresses,
 * the text message and the state of submission. Submitting takes one of two ways: without request
 * addresses `handOn` runs at once. With them the addresses are first verified, then shown for
 * confirmation, and `handOn` runs when the referrer confirms. `handOn` itself stops with an alert
 * if the practice's rules or the patient's number are not met.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import { type FormEvent, type ReactElement, useState } from "react";
import inboxPicture from "../../../../../images/inbox.svg";
import { UIActions } from "../../../../common/actions/UIActions";
import { ExternalEmailsModal } from "../../../../common/components/cases/ExternalEmailsModal";
import { trackEvent } from "../../../../common/mixpanel";
import type { NewCall } from "../../../../common/records/cases/NewCall";
import type { ReportAddress } from "../../../../common/records/cases/ReportDestination";
import type { PdsPatient } from "../../../../common/records/patients/PdsPatient";
import type { ServiceOffer } from "../../../../common/records/services/ServiceOffer";
import { isSameId } from "../../../../common/reducers/caseRows";
import type { UserState } from "../../../../common/reducers/user";
import { isAssistantDoctor } from "../../../../common/utils/session/assistants";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import type { Holding } from "../../../../common/utils/store/holding";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { centred } from "../../../../common/utils/texts/markup";
import { LiveCallActions } from "../../../actions/LiveCallActions";
import type { ReportDestinationChoice } from "../../../actions/LiveCallActions/reportDestination";
import { PatientRecordActions } from "../../../actions/PatientRecordActions";
import type { DoctorState } from "../../../store";
import { DestinationRow } from "./DestinationRow";
import { addressesToConfirm, addressesToSend, lacksPractice, requestAddresses } from "./destinations";
import { PracticeRows } from "./PracticeRows";
import classes from "./ReportDestinationForm.module.css";
import { RequestAddresses } from "./RequestAddresses";
import { TextMessageRow } from "./TextMessageRow";
import { useDestinations } from "./useDestinations";

type ReportDestinationFormProps = {
  patient?: Persistent<PdsPatient> | null;
  user: MapOf<UserState>;
  service?: ServiceOffer;
  /** The service receives its requests by secure e-mail. */
  isExternalHospital?: boolean;
  externalHospitalEmail?: string;
  newCall: Persistent<NewCall>;
  store: Holding<DoctorState>;
  dispatch: Dispatch;
  /** Settled once the choice has led on, or could not. */
  onSelect: (choice: ReportDestinationChoice) => Promise<void>;
};

const NO_PRACTICE = centred("Please select a report destination from the practice's options.");
const NO_NUMBER = centred("Please enter patient's mobile number.");

/** Where the report goes besides the referrer's inbox in the system. */
export function ReportDestinationForm({
  patient,
  user,
  service,
  isExternalHospital = false,
  externalHospitalEmail,
  newCall,
  store,
  dispatch,
  onSelect,
}: ReportDestinationFormProps): ReactElement {
  // `managingPractices` is consulted only when `practices` is null or undefined, so an empty list
  // of practices does not fall back. The result may be undefined, which is why later reads of the
  // practice are optional.
  const practice = (user.get("practices") ?? user.get("managingPractices"))?.find((each) =>
    isSameId(each.get("id"), user.get("currentPracticeId")),
  );
  const isAssistant = isAssistantDoctor(user);
  const destinations = useDestinations({ user, practice, patient, isExternalHospital });
  const { addresses, ticked, tick, otherPractice } = destinations;

  // Worked out once, when the form first appears. Later changes of the service or the call do not
  // replace what the referrer has edited since. Null, as opposed to a list, means that the request
  // needs no addresses, and the form then leaves that section out.
  const [requestEmails, setRequestEmails] = useState(() =>
    isExternalHospital ? requestAddresses(service, externalHospitalEmail, newCall.toObject()) : null,
  );
  // The lower-case copy is what gets verified, confirmed and handed on, while the fields keep the
  // spelling that was typed. Null stays null, because `submit` decides by it which way to take.
  const externalHospitalEmails = requestEmails?.map((address) => address.toLowerCase()) ?? null;

  const offersText = practice?.get("ifShowPatientsSMS") ?? false;
  // The practice's default counts as the first answer even if the row is not shown. `handOn`
  // therefore looks at `offersText` again before it sends anything.
  const [sendsText, setSendsText] = useState(practice?.get("defaultCheckedPatientsSMS"));
  // Both are needed: a call marked as coming from a question but without an id is treated like any
  // other, with the number taken from the patient.
  const isFromQuestion = Boolean(newCall.get("id") && newCall.get("fromQuestion"));
  const savedNumber = store.get("patientRecord").get("patient")?.get("phoneNumber");
  // For a question the number given in the questionnaire is the only source. Otherwise the number
  // in the patient record comes first, and `||` lets an empty one fall through to that of the
  // `patient` passed in.
  const phoneNumber = isFromQuestion
    ? newCall.get("questionnairePhoneNumber")
    : savedNumber || patient?.get("phoneNumber");

  // Null keeps the confirmation closed. An empty list still opens it, since the request addresses
  // need confirming even if no report address does.
  const [toConfirm, setToConfirm] = useState<ReportAddress[] | null>(null);
  const [submitted, setSubmitted] = useState(false);

  // Without a patient there is no record to put a number into, so nothing opens.
  const editNumber = (): void => {
    if (patient) dispatch(PatientRecordActions.Actions.OpenPatientPhoneEditModal({ patient }));
  };
  const checkText = (checked: boolean): void => {
    setSendsText(checked);
    // The editor opens only where a number is missing and can be entered. Unticking never opens
    // it, and for a question the number belongs to the questionnaire.
    if (checked && !phoneNumber && !isFromQuestion) editNumber();
    trackEvent("Select Send to the patient via SMS", { checked });
  };
  // Unlike the checkbox, pressing the row always ticks it and opens the editor even if there is a
  // number already, so this is the way to change one.
  const pressTextRow = (): void => {
    setSendsText(true);
    if (!isFromQuestion) editNumber();
  };
  const checkOwnEmail = (checked: boolean): void => {
    tick("ReferrerMailbox", checked);
    trackEvent("Select Send to my registered email", { checked });
  };

  const handOn = async (): Promise<void> => {
    const { ShowAlert } = UIActions.Actions;
    // Read when the choice is handed on, so ticks are taken as they stand then. The order of this
    // list matters, since its first entry becomes the main address below.
    const chosen = addressesToSend(destinations);
    // Both checks come before `onSelect`, so a refused choice leaves the form open as it was. The
    // practice's rule is tested first, and only one alert appears at a time.
    if (lacksPractice(practice?.get("reportDeliverySetting"), chosen)) return dispatch(ShowAlert(NO_PRACTICE));
    // A question passes without a number, as the referrer has no way to enter one here.
    if (offersText && sendsText && !isFromQuestion && !phoneNumber) return dispatch(ShowAlert(NO_NUMBER));
    // With three addresses chosen, the first gives `mailbox` and `decision`, and the other two go
    // into `optionalSummaryDecisions`. With none chosen, `main` is undefined, and the choice
    // carries an empty mailbox, a null decision and an empty list.
    const [main, ...further] = chosen;
    await onSelect({
      mailbox: main?.email ?? "",
      decision: main?.decision ?? null,
      optionalSummaryDecisions: further,
      // Where it is not offered, it may be the practice's default for a patient whose number nobody can enter.
      sendReportToPatientViaSms: sendsText && (offersText || Boolean(phoneNumber)),
      selectedSendToPracticeId: otherPractice?.value ?? null,
      externalHospitalEmails,
    });
  };
  const checkAddresses = (emails: string[]): Promise<void> =>
    dispatch(
      LiveCallActions.Actions.VerifySecureEmails({
        practiceId: user.get("currentPracticeId") ?? "",
        selectedPracticeId: otherPractice?.value ?? null,
        emails,
        // Opens the confirmation instead of handing anything on. The path ends here until the
        // referrer confirms, and going back leaves the ticks and addresses as they are.
        callback: () => setToConfirm(addressesToConfirm(destinations)),
      }),
    );

  /** What was handed on may come back, and then the form can be sent again. */
  const whileSubmitted = async (work: Promise<void>): Promise<void> => {
    setSubmitted(true);
    // `finally` enables the button again after a failure too, and after an alert in `handOn` that
    // ended the work early.
    await work.finally(() => setSubmitted(false));
  };
  const submit = (event: FormEvent): void => {
    // Keeps the browser from submitting the form itself, which would load the page anew and lose
    // the state.
    event.preventDefault();
    // An empty list of request addresses still counts as a list and goes through verification.
    // Only null leads straight to `handOn`.
    whileSubmitted(externalHospitalEmails ? checkAddresses(externalHospitalEmails) : handOn());
  };
  const confirm = (): void => {
    // Closed first, so that an alert from `handOn` does not appear beneath or beside the
    // confirmation.
    setToConfirm(null);
    whileSubmitted(handOn());
  };

  return (
    <>
      <form className={classes.form} onSubmit={submit}>
        {requestEmails && <RequestAddresses addresses={requestEmails} onChange={setRequestEmails} />}
        <DestinationRow
          checked
          label={isAssistant ? "Send to GP's Vornalix inbox" : "Send to my Vornalix inbox "}
          explanation={
            <>
              All specialist reports once completed on Vornalix will be in {isAssistant ? "GP's" : "your"} Inbox.
              <img className={classes.picture} src={inboxPicture} alt="The inbox is the first entry of the menu." />
            </>
          }
        />
        <PracticeRows {...destinations} patient={patient} isAssistant={isAssistant} />
        <DestinationRow label="Send to my registered email:" checked={ticked.ReferrerMailbox} onCheck={checkOwnEmail}>
          {addresses.ReferrerMailbox}
        </DestinationRow>
        {offersText && (
          <TextMessageRow
            checked={sendsText}
            // Patients without a telephone can be asked about, too.
            onCheck={practice?.get("defaultCheckedPatientsSMS") && phoneNumber ? undefined : checkText}
            onPress={pressTextRow}
            phoneNumber={phoneNumber}
            isFromQuestion={isFromQuestion}
          />
        )}
        <Button type="primary" size="large" htmlType="submit" disabled={submitted}>
          Select and continue
        </Button>
      </form>
      {toConfirm && externalHospitalEmails && (
        <ExternalEmailsModal
          title="Confirm emails"
          cancelLabel="Go back"
          width={650}
          externalHospitalEmails={externalHospitalEmails}
          externalSummaryDecisions={toConfirm}
          onClose={() => setToConfirm(null)}
          onConfirm={confirm}
        />
      )}
    </>
  );
}
