// No page shows this dialog. Where a report goes is chosen in `doctor/newVersion/component/ReportDestinationForm`.

import { Button } from "antd";
import type { MapOf } from "immutable";
import { type FormEvent, type ReactElement, useId } from "react";
import { UIActions } from "../../../common/actions/UIActions";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import { PatientInfoInline } from "../../../common/components/patients/PatientBanner/PatientInfoInline";
import { PatientInfoHeader } from "../../../common/components/patients/PatientInfoHeader";
import type { ReportAddress, ReportDelivery, SummaryDecision } from "../../../common/records/cases/ReportDestination";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import type { UserState } from "../../../common/reducers/user";
import { classNames } from "../../../common/utils/screen/styled";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { mapOf, type Persistent } from "../../../common/utils/store/persistent";
import { centred } from "../../../common/utils/texts/markup";
import { DestinationRow, MissingNotice } from "../../newVersion/component/ReportDestinationForm/DestinationRow";
import {
  addressesToSend,
  lacksPractice,
  registeredPracticeAddress,
} from "../../newVersion/component/ReportDestinationForm/destinations";
import { PracticeSelect } from "../../newVersion/component/ReportDestinationForm/PracticeSelect";
import { useDestinations } from "../../newVersion/component/ReportDestinationForm/useDestinations";
import classes from "./SummaryMailboxModal.module.css";

/** Whatever the referrer's practice wants: the report goes to the patient's, or to one that takes its place. */
const SETTING = "PatientPractice";
/**
 * Created once, so that every render passes the same map to useDestinations.
 */
const DELIVERY = mapOf<ReportDelivery>({ reportDeliverySetting: SETTING });

/**
 * Shown when Next is pressed without any practice among the destinations.
 */
const NO_PRACTICE = centred("Please select a report destination from the options above.");

type SummaryMailboxModalProps = {
  patient?: Persistent<PdsPatient> | null;
  user: MapOf<UserState>;
  dispatch: Dispatch;
  /**
   * The mailbox and decision describe the main destination, and optionalSummaryDecisions the
   * further copies. With the patient's practice, another practice and the referrer's email all
   * chosen, the decision is PatientPractice and the list holds the other two.
   */
  onSelect: (choice: { mailbox: string; decision: SummaryDecision; optionalSummaryDecisions: ReportAddress[] }) => void;
  onCancel: () => void;
};

/** Where the specialist's report on this patient goes. */
export function SummaryMailboxModal(props: SummaryMailboxModalProps): ReactElement {
  const { patient, user, dispatch, onSelect, onCancel } = props;
  const formId = useId();
  // Keeps what is ticked, the address of each destination and the other practice chosen. The
  // object is kept whole as well, because addressesToSend works from all of it at submit.
  const destinations = useDestinations({ user, patient, practice: DELIVERY, isExternalHospital: false });
  const { addresses, ticked, tick, otherPractice, setOtherPractice } = destinations;
  // Decides the dialog's title and the role of the other practice: an optional copy if the
  // patient's practice has a mailbox, otherwise its replacement.
  const hasMailbox = Boolean(addresses.PatientPractice);

  const submit = (event: FormEvent): void => {
    // Without this the browser would submit the form itself and load a page.
    event.preventDefault();
    const chosen = addressesToSend(destinations);
    // The order carries meaning: the first address becomes the main destination and the rest
    // become copies. An empty list leaves main undefined.
    const [main, ...further] = chosen;
    // The first check catches an empty list, the second a list that has addresses but no practice,
    // such as the referrer's email alone. Either way the dialog stays open and onSelect is not
    // called.
    if (!main || lacksPractice(SETTING, chosen)) dispatch(UIActions.Actions.ShowAlert(NO_PRACTICE));
    else onSelect({ mailbox: main.email, decision: main.decision, optionalSummaryDecisions: further });
  };

  // Next sits in the footer and reaches the form through its id. Where the patient's practice has
  // no mailbox, the row for another practice gets no onCheck, so its tick cannot be changed. The
  // mailbox line below the selector depends on the chosen practice and not on the tick, so it
  // stays visible after unticking.
  return (
    <Dialog
      title={
        <DialogTitle onClose={onCancel}>
          {hasMailbox
            ? "Specialist report will be sent to patient's registered GP practice"
            : "Specialist report cannot be sent to patient's registered GP practice"}
        </DialogTitle>
      }
      onDismiss={onCancel}
      size="lg"
      footer={
        <>
          <Button danger onClick={onCancel}>
            Cancel
          </Button>
          <Button type="primary" htmlType="submit" form={formId}>
            Next
          </Button>
        </>
      }
    >
      {patient && (
        <PatientInfoHeader>
          <PatientInfoInline patient={patient} dispatch={dispatch} compact />
        </PatientInfoHeader>
      )}
      <form id={formId} className={classes.form} onSubmit={submit}>
        <RegisteredPractice patient={patient} />
        <DestinationRow
          label={
            hasMailbox
              ? "Optionally send a copy of the report to another GP Practice registered on Vornalix"
              : "Send report to another GP practice"
          }
          checked={ticked.SelectedPractice}
          onCheck={hasMailbox ? (checked) => tick("SelectedPractice", checked) : undefined}
        >
          {ticked.SelectedPractice && <PracticeSelect practice={otherPractice} onChoose={setOtherPractice} />}
          {otherPractice && `Practice mailbox: ${otherPractice.mailbox}`}
        </DestinationRow>
        <DestinationRow
          label="Send a copy of the report to my registered email"
          checked={ticked.ReferrerMailbox}
          onCheck={(checked) => tick("ReferrerMailbox", checked)}
        >
          <span className={classes.muted}>({addresses.ReferrerMailbox})</span>
        </DestinationRow>
        <p>You will also receive a copy into your Vornalix mailbox</p>
      </form>
    </Dialog>
  );
}

/**
 * Tells three states apart: a practice with a mailbox is shown with its address, one without a
 * mailbox is muted and explained, and a missing one appears as "Unknown" with a reason of its own.
 * A missing patient is treated like a missing practice.
 */
function RegisteredPractice({ patient }: Pick<SummaryMailboxModalProps, "patient">): ReactElement {
  const name = patient?.get("registeredPractice");
  // Requiring a name here keeps the two notices from appearing together, as the other one is shown
  // when there is no name. An empty name counts as missing.
  const isOffTheSystem = Boolean(name) && !patient?.get("registeredPracticeMailbox");
  return (
    <div>
      <div className={classNames(classes.name, isOffTheSystem && classes.muted)}>{name || "Unknown"}</div>
      {patient && name && <div>{registeredPracticeAddress(patient)}</div>}
      {isOffTheSystem && (
        <MissingNotice>
          Report cannot be sent to the patient's registered practice because it's not yet registered with Vornalix
        </MissingNotice>
      )}
      {!name && (
        <MissingNotice>
          Report cannot be sent to the patient's registered practice because the practice is not recorded on the NHS
          Spine
        </MissingNotice>
      )}
    </div>
  );
}
