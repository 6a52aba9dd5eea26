/*
 * Asks for a note on what was done about a case and sends it with the case's id. The text lives in
 * this component until it is sent. Closing is handled in two ways: Cancel goes through the guard
 * for unsaved work, while a resolved case hands onClose to the action.
 */
import { Button } from "antd";
import { type ReactElement, useId, useState } from "react";
import { RequiredFlag } from "../../../common/components/controls/FormField/RequiredFlag";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { TextBox } from "../../../common/components/controls/TextBox";
import { Dialog, FOCUS_FIRST } from "../../../common/components/dialogs/Dialog";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import { ServiceActions } from "../../actions/ServiceActions";
import classes from "./ServiceErsOutbox.module.css";

type ErsResolveCaseModalProps = { id: Id; onClose: () => void; dispatch: Dispatch };

/** For a case that can't be sent: what was done instead. */
export function ErsResolveCaseModal({ id, onClose, dispatch }: ErsResolveCaseModalProps): ReactElement {
  const [ersOutcome, setErsOutcome] = useState("");
  // Ties the advice below the box to the box itself, so that screen readers read it out with the
  // field.
  const adviceId = useId();
  // Spaces alone don't count as a note: they leave the button disabled and the guard off.
  const isWritten = ersOutcome.trim() !== "";
  // The guard gets false until something is written, so an untouched dialog has no loss to report.
  const close = useUnsavedWork(
    onClose,
    isWritten && { name: `e-RS case ${id}`, loss: `Case ${id} has not been resolved.` },
  );
  // Doesn't close the dialog itself. onClose travels with the action as its callback, so the note
  // stays on screen until that is called.
  const resolve = (): void => {
    dispatch(ServiceActions.Actions.ResolveFailedErsConsultation({ id, ersOutcome, callback: onClose }));
  };
  return (
    <Dialog
      title={
        <>
          Resolve case {id}
          <RequiredFlag />
        </>
      }
      footer={
        <>
          <Button className={classes.half} onClick={close}>
            Cancel
          </Button>
          <Button className={classes.half} type="primary" disabled={!isWritten} onClick={resolve}>
            Resolve case
          </Button>
        </>
      }
    >
      <LabelledField label="Action taken">
        {(fieldId) => (
          <TextBox
            {...FOCUS_FIRST}
            id={fieldId}
            required
            aria-describedby={adviceId}
            value={ersOutcome}
            onChange={({ target }) => setErsOutcome(target.value)}
          />
        )}
      </LabelledField>
      <p id={adviceId} className={classes.advice}>
        This note is not shown to the GP, who has to be told what was done instead.
      </p>
    </Dialog>
  );
}
