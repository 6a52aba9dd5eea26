/*
 * Collects the particulars of a case to be deleted and hands them to the caller, which does the
 * sending. Apart from the date of birth the fields hold their own text, and all are read from the
 * form by name when it is submitted. From the first change on, closing has work to lose and tells
 * the guard so.
 */
import dayjs from "dayjs";
import { type ReactElement, useState } from "react";
import type { NewDeletionRequest } from "../records/cases/CaseDeletionRequest";
import { SHOWN_DATE } from "../utils/times/dates";
import { useUnsavedWork } from "../utils/typing/useUnsavedWork";
import { LabelledField } from "./controls/LabelledField";
import { MaskedInput } from "./controls/MaskedInput";
import { TextBox } from "./controls/TextBox";
import { DeletionReason } from "./DeletionReason";
import { FormDialog } from "./dialogs/FormDialog";
import classes from "./RequestDeleteModal.module.css";

type RequestDeleteModalProps = {
  submitRequest: (request: NewDeletionRequest) => void;
  cancelRequest: () => void;
};

/** Asks the system's administrators to delete a case. */
export function RequestDeleteModal({ submitRequest, cancelRequest }: RequestDeleteModalProps): ReactElement {
  // The masked input is controlled, so its text has to live here. It begins as today's date,
  // formatted once by the initialiser and not at each drawing.
  const [birthday, setBirthday] = useState(() => dayjs().format(SHOWN_DATE));
  const [isTyped, setIsTyped] = useState(false);
  const loss = "Your request has not been sent.";
  // Until something is typed the hook is given `false`, as there is no work to name yet.
  const close = useUnsavedWork(cancelRequest, isTyped && { name: "deletion request", loss });

  // The `name` of each control becomes a key of the request, so renaming a field changes what is
  // submitted. The cast checks nothing.
  const submit = (form: HTMLFormElement): void =>
    submitRequest(Object.fromEntries(new FormData(form)) as NewDeletionRequest);
  return (
    <FormDialog
      title="Request delete case"
      submitLabel="Submit"
      className={classes.form}
      onChange={() => setIsTyped(true)}
      onSubmit={submit}
      onDismiss={close}
    >
      <LabelledField label="Case ID" required>
        {(id) => <TextBox id={id} name="caseId" autoComplete="off" required />}
      </LabelledField>
      <LabelledField label="Patient name" required>
        {(id) => <TextBox id={id} name="patientName" autoComplete="off" required />}
      </LabelledField>
      <LabelledField label="Patient date of birth" required>
        {(id) => (
          <MaskedInput
            id={id}
            name="patientDob"
            autoComplete="off"
            mask="99/99/9999"
            placeholder="DD/MM/YYYY"
            required
            value={birthday}
            onChange={({ target }) => setBirthday(target.value)}
          />
        )}
      </LabelledField>
      <DeletionReason label="Reason for deletion" required rows={3} />
    </FormDialog>
  );
}
