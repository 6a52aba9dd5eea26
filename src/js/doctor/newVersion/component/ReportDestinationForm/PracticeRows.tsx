/*
 * Shows up to three tickable rows for the practices a report can go to. The offers, addresses and
 * ticks all come from the result of useDestinations, which the caller spreads into the props, so
 * nothing is kept here. A row appears only when its offer exists, and a fixed offer passes no tick
 * handler, which makes DestinationRow disable the box. In the last row the tick and the chosen
 * practice influence each other through two small handlers.
 */
import type { ReactElement } from "react";
import { trackEvent } from "../../../../common/mixpanel";
import type { PdsPatient } from "../../../../common/records/patients/PdsPatient";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { DestinationRow, MissingNotice } from "./DestinationRow";
import { registeredPracticeAddress } from "./destinations";
import { PracticeSelect } from "./PracticeSelect";
import type { PracticeOption } from "./searchPractices";
import type { useDestinations } from "./useDestinations";

type PracticeRowsProps = ReturnType<typeof useDestinations> & {
  patient?: Persistent<PdsPatient> | null;
  isAssistant: boolean;
};

/** The practices that the report can go to: the referrer's own, the patient's and any other one. */
export function PracticeRows(props: PracticeRowsProps): ReactElement {
  // The offers, the ticks and the addresses are keyed by the same decision names, so a row reads
  // all three under one name.
  const { offered, addresses, ticked, tick, otherPractice, setOtherPractice, patient, isAssistant } = props;
  const own = offered.ReferrerPractice;
  const patients = offered.PatientPractice;
  const other = offered.SelectedPractice;

  // Unticking also forgets the chosen practice, so ticking the box again starts with an empty
  // search field. Only a click on the box is tracked; a tick that follows from choosing a practice
  // is not.
  const checkOther = (checked: boolean): void => {
    tick("SelectedPractice", checked);
    if (!checked) setOtherPractice(null);
    trackEvent("Select Send to another GP practice", { checked });
  };
  const chooseOther = (practice: PracticeOption | null): void => {
    // Null comes from the button that clears the choice. The tick then stays, which leaves the row
    // ticked without a practice until another one is picked.
    setOtherPractice(practice);
    if (practice) tick("SelectedPractice", true);
  };

  return (
    <>
      {own && (
        <DestinationRow
          label={isAssistant ? "Send to practice's inbox:" : "Send to my practice's inbox:"}
          checked={ticked.ReferrerPractice}
          onCheck={own.isFixed ? undefined : (checked) => tick("ReferrerPractice", checked)}
          dimmed={!addresses.ReferrerPractice}
        >
          {addresses.ReferrerPractice || (
            <MissingNotice>
              Your practice does not have a mailbox. Please contact your practice system administrator.
            </MissingNotice>
          )}
        </DestinationRow>
      )}
      {patients && (
        <DestinationRow
          label="Send to the patient's registered GP practice:"
          explanation="This is the patient's registered GP practice according to their record on the NHS Spine."
          checked={ticked.PatientPractice}
          onCheck={patients.isFixed ? undefined : (checked) => tick("PatientPractice", checked)}
          dimmed={!addresses.PatientPractice}
        >
          <PatientsPractice patient={patient} />
        </DestinationRow>
      )}
      {other && (
        <DestinationRow
          label="Send to another GP practice"
          explanation="You can choose to send the specialist report to another GP practice that is registered with Vornalix."
          checked={ticked.SelectedPractice}
          onCheck={other.isFixed ? undefined : checkOther}
        >
          <PracticeSelect practice={otherPractice} onChoose={chooseOther} />
        </DestinationRow>
      )}
    </>
  );
}

/**
 * The name decides first: without a patient or a name only the "unknown" sentence appears. With a
 * name, the missing mailbox is noted below the address, so the notice always refers to a practice
 * that can be seen.
 */
function PatientsPractice({ patient }: Pick<PracticeRowsProps, "patient">): ReactElement {
  const name = patient?.get("registeredPractice");
  if (!patient || !name) return <>The patient's registered practice is unknown.</>;
  return (
    <>
      <div>{name}</div>
      <div>{registeredPracticeAddress(patient)}</div>
      {!patient.get("registeredPracticeMailbox") && (
        <MissingNotice>This patient’s GP Practice is not registered on Vornalix.</MissingNotice>
      )}
    </>
  );
}
