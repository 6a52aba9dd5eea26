import { Button } from "antd";
import dayjs from "dayjs";
import { type FormEvent, type ReactElement, useId, useState } from "react";
import type { NewDeletionRequest } from "../records/CaseDeletionRequest";
import { SHOWN_DATE } from "../utils/dates";
import { handleFormValidation } from "../utils/handleFormValidation";
import { useUnsavedWork } from "../utils/useUnsavedWork";
import { Dialog, FOCUS_FIRST } from "./Dialog";
import { LabelledField } from "./LabelledField";
import { MaskedInput } from "./MaskedInput";
import classes from "./RequestDeleteModal.module.css";
import { TextBox } from "./TextBox";

type RequestDeleteModalProps = {
  submitRequest: (request: NewDeletionRequest) => void;
  cancelRequest: () => void;
};

/** Asks the system's administrators to delete a case. */
export function RequestDeleteModal({ submitRequest, cancelRequest }: RequestDeleteModalProps): ReactElement {
  const formId = useId();
  const [birthday, setBirthday] = useState(() => dayjs().format(SHOWN_DATE));
  const [isTyped, setIsTyped] = useState(false);
  const loss = "Your request has not been sent.";
  const close = useUnsavedWork(cancelRequest, isTyped && { name: "deletion request", loss });

  function submit(event: FormEvent<HTMLFormElement>): void {
    if (!handleFormValidation(event)) return;
    submitRequest(Object.fromEntries(new FormData(event.currentTarget)) as NewDeletionRequest);
  }
  return (
    <Dialog
      title="Request delete case"
      onDismiss={close}
      footer={
        <>
          <Button danger onClick={close}>
            Cancel
          </Button>
          <Button type="primary" htmlType="submit" form={formId}>
            Submit
          </Button>
        </>
      }
    >
      <form
        id={formId}
        className={classes.form}
        noValidate
        onChange={() => setIsTyped(true)}
        onSubmit={submit}
        {...FOCUS_FIRST}
      >
        <LabelledField label="Case ID" required>
          {(id) => <TextBox id={id} name="caseId" required />}
        </LabelledField>
        <LabelledField label="Patient name" required>
          {(id) => <TextBox id={id} name="patientName" required />}
        </LabelledField>
        <LabelledField label="Patient date of birth" required>
          {(id) => (
            <MaskedInput
              id={id}
              name="patientDob"
              mask="99/99/9999"
              placeholder="DD/MM/YYYY"
              required
              value={birthday}
              onChange={({ target }) => setBirthday(target.value)}
            />
          )}
        </LabelledField>
        <LabelledField label="Reason for deletion" required>
          {(id) => <textarea id={id} name="reasonForDeletion" className={classes.reason} required rows={3} />}
        </LabelledField>
      </form>
    </Dialog>
  );
}
