import { Button } from "antd";
import { type ReactElement, type ReactNode, useEffect, useRef } from "react";
import { LabelledField } from "../../../../common/components/controls/LabelledField";
import { MaskedInput } from "../../../../common/components/controls/MaskedInput";
import { Dialog, FOCUS_FIRST } from "../../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../../common/components/dialogs/DialogTitle";
import { formatNHSNumber } from "../../../../common/utils/cases/formatNHSNumber";
import { focusFirst } from "../../../../common/utils/screen/focusFirst";
import { SHOWN_DATE } from "../../../../common/utils/times/dates";
import classes from "./CreationDialog.module.css";

const TITLES = {
  lookingUp: "Retrieving patient details",
  askingBirthday: "Search patient details",
  byHand: "Enter patient details manually",
  confirming: "Confirm patient details",
} as const;

type Step = keyof typeof TITLES;

type CreationDialogProps = {
  step: Step;
  /** Of the form among the children, which the last button sends. */
  formId: string;
  nhsNumber?: string | null;
  birthday: string;
  typeBirthday: (typed: string) => void;
  busy: boolean;
  /** Nothing has been filled in yet: Escape and a click beside the window close it, too. */
  isEmpty?: boolean;
  onCancel: () => void;
  /** Where the window's cross does something else than "Cancel". */
  onClose?: () => void;
  /** What is shown once the register has been asked, or need not be. */
  children: ReactNode;
};

/** The window in which a patient record is made. */
export function CreationDialog({
  step,
  formId,
  nhsNumber,
  birthday,
  typeBirthday,
  busy,
  isEmpty = false,
  onCancel,
  onClose = onCancel,
  children,
}: CreationDialogProps): ReactElement {
  useFocusOnStep(step);
  const isLookingUp = step === "lookingUp";
  const isAskingBirthday = step === "askingBirthday";
  return (
    <Dialog
      top
      size={isLookingUp || isAskingBirthday ? undefined : "lg"}
      title={<DialogTitle onClose={onClose}>{TITLES[step]}</DialogTitle>}
      // What was filled in is dropped by a button alone.
      onDismiss={step === "byHand" && !isEmpty ? undefined : onClose}
      onlyByKey={!isEmpty}
      footer={
        !isLookingUp && (
          <>
            <Button danger onClick={onCancel}>
              Cancel
            </Button>
            <Button type="primary" htmlType="submit" form={formId} disabled={busy || isAskingBirthday}>
              {busy ? "Please wait..." : step === "confirming" ? "Confirm" : "Next"}
            </Button>
          </>
        )
      }
    >
      {isLookingUp && (
        <div className={classes.waiting}>
          <i className="fa fa-hourglass-half" aria-hidden="true" />
          Please wait while we obtain patient details...
        </div>
      )}
      {isAskingBirthday && (
        <div className={classes.search}>
          <NumberPanel nhsNumber={nhsNumber} />
          <LabelledField label="Patient's date of birth" required>
            {(id) => (
              <MaskedInput
                id={id}
                {...FOCUS_FIRST}
                mask="99/99/9999"
                type="tel"
                autoComplete="off"
                placeholder={SHOWN_DATE}
                required
                value={birthday}
                onChange={(event) => typeBirthday(event.target.value)}
              />
            )}
          </LabelledField>
        </div>
      )}
      {!isLookingUp && !isAskingBirthday && children}
    </Dialog>
  );
}

/** The field that had the focus went with its step. */
function useFocusOnStep(step: Step): void {
  const former = useRef(step);
  useEffect(() => {
    if (former.current !== step) focusFirst();
    former.current = step;
  }, [step]);
}

export function NumberPanel({ nhsNumber }: { nhsNumber?: string | null }): ReactElement {
  return (
    <div className={classes.number}>
      NHS Number: <b>{formatNHSNumber(nhsNumber)}</b>
    </div>
  );
}
