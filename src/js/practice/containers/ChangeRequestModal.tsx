/*
 * Shows the practice's details in a form and sends the wished changes as a request. Each edit goes
 * through UpdatePracticeChangeRequestFields, and practiceChangeRequest is read back from the store
 * to tell whether anything would be lost on closing. Dismissing leads to CancelRequestUpdate,
 * submitting to SubmitUpdateRequest.
 */
import type { ReactElement } from "react";
import { LabelledField } from "../../common/components/controls/LabelledField";
import { TextBox } from "../../common/components/controls/TextBox";
import { FormDialog } from "../../common/components/dialogs/FormDialog";
import type { StoreProps } from "../../common/immutable-store";
import { useUnsavedWork } from "../../common/utils/typing/useUnsavedWork";
import { PracticeActions } from "../actions/PracticeActions";
import type { PracticeDetail } from "../actions/PracticeActions/details";
import type { PracticePageState } from "../store";
import classes from "./ChangeRequestModal.module.css";

const { CancelRequestUpdate, SubmitUpdateRequest, UpdatePracticeChangeRequestFields } = PracticeActions.Actions;

/**
 * Each name serves three times: to read the present value from the record, as the key of the
 * change, and as React's key.
 */
const FIELDS: { name: PracticeDetail; label: string; type?: "email" | "tel" }[] = [
  { name: "name", label: "Practice name" },
  { name: "odsCode", label: "ODS code" },
  { name: "address", label: "Address" },
  { name: "directDialNumber", label: "Direct dial number", type: "tel" },
  { name: "contactEmail", label: "Contact e-mail", type: "email" },
  { name: "reportEmailAddress", label: "Report destination email", type: "email" },
  { name: "primaryCareNetwork", label: "Primary care network（PCN）" },
  { name: "locality", label: "Locality" },
];

/** The practice's details as they shall be. Somebody else looks at the changes before they are made. */
export function ChangeRequestModal({ store, dispatch }: StoreProps<PracticePageState>): ReactElement {
  const practice = store.get("practice").get("selected");
  const request = store.get("practice").get("practiceChangeRequest");
  // A request that is absent or empty gives false here, so no unsaved work is declared.
  const close = useUnsavedWork(
    () => void dispatch(CancelRequestUpdate()),
    Boolean(request?.size) && { name: "practice details", loss: "Your request has not been sent." },
  );
  // Carries no values, as what was typed has already been dispatched field by field.
  const submit = (): unknown => dispatch(SubmitUpdateRequest());
  // The boxes are uncontrolled: defaultValue counts only when a box is first drawn, so a record
  // that arrives later does not overwrite typed text.
  return (
    <FormDialog
      title="Request a change"
      submitLabel="Send request"
      className={classes.form}
      onSubmit={submit}
      onDismiss={close}
    >
      {FIELDS.map(({ name, label, type }) => (
        <LabelledField key={name} label={label}>
          {(id) => (
            <TextBox
              id={id}
              type={type}
              defaultValue={practice?.get(name)}
              onChange={({ target }) => dispatch(UpdatePracticeChangeRequestFields({ [name]: target.value }))}
            />
          )}
        </LabelledField>
      ))}
    </FormDialog>
  );
}
