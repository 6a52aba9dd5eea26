/*
 * Frames whatever choice is passed in as children with the patient's banner and two buttons, and
 * holds none of the choice itself. The caller owns it and says through isReady when the primary
 * button can be pressed. That press runs accept, which puts the optional question first and then
 * reports through onChosen, while Cancel goes straight to onCancel.
 */
import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { CasePatientBanner } from "../../../common/components/patients/CasePatientBanner";
import { PatientInfoHeader } from "../../../common/components/patients/PatientInfoHeader";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { ConfirmationOptions } from "../../../common/records/dialogs";
import { useIsShown } from "../../../common/utils/screen/useIsShown";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { CaseID } from "../SpecialistCallPanel/CaseID";
import classes from "./TargetChoice.module.css";

type TargetDialogProps = {
  title: string;
  call: CaseRecord;
  dispatch: Dispatch;
  okLabel: string;
  /** The choice is complete. */
  isReady: boolean;
  /** Asked before the choice counts. */
  question?: Omit<ConfirmationOptions, "callback">;
  onChosen: () => void;
  onCancel: () => void;
  children: ReactNode;
};

/** Asks where a case goes on to. Only its buttons close it: somebody waits for the answer. */
export function TargetDialog(props: TargetDialogProps): ReactElement {
  const { title, call, dispatch, okLabel, isReady, question, onChosen, onCancel, children } = props;
  // A function and not a value: accept calls it after its wait, when an answer taken at render
  // time could be out of date.
  const isShown = useIsShown();

  async function accept(): Promise<void> {
    // Without a question the choice counts at once. If the question is declined, neither callback
    // runs, so the dialog stays with the choice as it was.
    const isAccepted = !question || (await confirmed({ dispatch }, question));
    // Another case may have taken the screen in the meantime.
    if (isAccepted && isShown()) onChosen();
  }

  return (
    <Dialog
      title={title}
      hideTitle
      footer={
        <>
          <Button onClick={onCancel}>Cancel</Button>
          <Button type="primary" disabled={!isReady} onClick={accept}>
            {okLabel}
          </Button>
        </>
      }
    >
      <CaseID>{title}</CaseID>
      <PatientInfoHeader>
        <CasePatientBanner call={call} dispatch={dispatch} />
      </PatientInfoHeader>
      <div className={classes.body}>{children}</div>
    </Dialog>
  );
}
