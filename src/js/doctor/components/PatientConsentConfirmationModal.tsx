import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { Dialog, FOCUS_FIRST } from "../../common/components/Dialog";
import { Statement } from "../../common/components/Statement";
import classes from "./PatientConsentConfirmationModal.module.css";

type PatientConsentConfirmationModalProps = {
  /** Only to read it again. */
  viewMode?: boolean;
  cancel: () => void;
  accept: () => void;
  togglePatientConsent: (shown: { show: false }) => void;
};

/** What a patient agrees to before a specialist is asked about them. */
export function PatientConsentConfirmationModal({
  viewMode,
  cancel,
  accept,
  togglePatientConsent,
}: PatientConsentConfirmationModalProps): ReactElement {
  const [hasConsented, setHasConsented] = useState(false);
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
      <p className={classes.request}>Please confirm that your patient understands the information below</p>
      <p className={classes.paragraph}>
        Vornalix is a communication system that gives patients quicker access to specialist advice through their GP
        surgery.
      </p>
      <p className={classes.paragraph}>
        Vornalix allows selected information about your health to be viewed by an NHS specialist over a secure link to
        help the specialist provide you with the best possible advice. Vornalix also uses this information to help
        improve the advice provided to you and other patients like you in the future. Calls made through the Vornalix
        system are recorded for quality and audit purposes. Your information is stored securely and confidentially in
        accordance with NHS regulations.
      </p>
      {!viewMode && (
        <Statement checked={hasConsented} onChange={(event) => setHasConsented(event.target.checked)}>
          Tick the box to confirm that your patient has given their consent to using Vornalix.
        </Statement>
      )}
    </Dialog>
  );
}
