// No page shows this dialog. Consent is asked for in `PatientDetailConfirmationModal`.

import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { Checkbox } from "../../common/components/controls/Checkbox";
import { Dialog, FOCUS_FIRST } from "../../common/components/dialogs/Dialog";
import { ConsentInformation, HAS_CONSENTED } from "./patients/ConsentInformation";

/**
 * `cancel` and `accept` matter while consent is being asked; `togglePatientConsent` is called just
 * in `viewMode`.
 */
type PatientConsentConfirmationModalProps = {
  /** Only to read it again. */
  viewMode?: boolean;
  cancel: () => void;
  accept: () => void;
  /**
   * Only ever told to hide: the type admits no other value than `false`.
   */
  togglePatientConsent: (shown: { show: false }) => void;
};

/** What a patient agrees to before a specialist is asked about them. */
export function PatientConsentConfirmationModal({
  viewMode,
  cancel,
  accept,
  togglePatientConsent,
}: PatientConsentConfirmationModalProps): ReactElement {
  // Starts unticked, so Next is disabled until the user ticks the box, and again when the tick is
  // removed. The state is not handed on: that `accept` runs at all is what tells of the consent.
  const [hasConsented, setHasConsented] = useState(false);
  // The dialog gets no `onDismiss`, so the callbacks are reached through the footer's buttons
  // alone.
  return (
    <Dialog
      title="Patient Consent"
      footer={
        viewMode ? (
          <Button {...FOCUS_FIRST} onClick={() => togglePatientConsent({ show: false })}>
            Close
          </Button>
        ) : (
          <>
            <Button danger onClick={cancel}>
              Cancel
            </Button>
            <Button type="primary" {...FOCUS_FIRST} disabled={!hasConsented} onClick={accept}>
              Next
            </Button>
          </>
        )
      }
    >
      <ConsentInformation />
      {!viewMode && (
        <Checkbox checked={hasConsented} onChange={(event) => setHasConsented(event.target.checked)}>
          {HAS_CONSENTED}
        </Checkbox>
      )}
    </Dialog>
  );
}
