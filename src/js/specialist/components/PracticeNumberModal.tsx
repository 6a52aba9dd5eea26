/*
 * Shows the name, address and direct number of one practice in a dialog, from which the number can
 * be called. The practice is handed in ready, so nothing is searched for or loaded here. The
 * dialog does not close itself: the title's button, a dismissal and "Done" all call `onHide`, and
 * the owner has to take it away.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { PracticeNumber, usePreparedPhone } from "../../common/components/calls/PracticeNumber";
import { SupportTip } from "../../common/components/controls/SupportTip";
import { Dialog } from "../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../common/components/dialogs/DialogTitle";
import contact from "../../common/components/patients/PatientContactInfo.module.css";
import type { PracticeContact } from "../../common/records/patients/PdsPatient";
import type { Dispatch } from "../../common/utils/store/buildActions";

/**
 * `practice` is a plain object, read as `practice.name` and not with `get`.
 */
type PracticeNumberModalProps = { practice: PracticeContact; dispatch: Dispatch; onHide: () => void };

/** How to reach a practice that was searched for by its name. */
export function PracticeNumberModal({ practice, dispatch, onHide }: PracticeNumberModalProps): ReactElement {
  // Called when the dialog renders, ahead of any click on the number, which receives the result as
  // `voip`.
  const voip = usePreparedPhone(dispatch);
  return (
    <Dialog
      title={
        <DialogTitle onClose={onHide}>
          <span>
            Contact a practice directly
            <SupportTip />
          </span>
        </DialogTitle>
      }
      onDismiss={onHide}
      footer={
        <Button type="primary" danger onClick={onHide}>
          Done
        </Button>
      }
    >
      <div className={contact.contact}>
        <div className={contact.name}>{practice.name}</div>
        <div className={contact.address}>{practice.address}</div>
        <PracticeNumber className={contact.number} number={practice.directDialNumber} voip={voip} dispatch={dispatch} />
      </div>
    </Dialog>
  );
}
