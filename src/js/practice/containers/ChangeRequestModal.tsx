import { Button } from "antd";
import { type FormEvent, type ReactElement, useId } from "react";
import { Dialog, FOCUS_FIRST } from "../../common/components/Dialog";
import { LabelledField } from "../../common/components/LabelledField";
import { TextBox } from "../../common/components/TextBox";
import type { StoreProps } from "../../common/immutable-store";
import { handleFormValidation } from "../../common/utils/handleFormValidation";
import { useUnsavedWork } from "../../common/utils/useUnsavedWork";
import { PracticeActions } from "../actions/PracticeActions";
import type { PracticeDetail } from "../actions/PracticeActions/details";
import type { PracticePageState } from "../store";
import classes from "./ChangeRequestModal.module.css";

const { CancelRequestUpdate, SubmitUpdateRequest, UpdatePracticeChangeRequestFields } = PracticeActions.Actions;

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
  const formId = useId();
  const practice = store.get("practice").get("selected");
  const request = store.get("practice").get("practiceChangeRequest");
  const close = useUnsavedWork(
    () => void dispatch(CancelRequestUpdate()),
    Boolean(request?.size) && { name: "practice details", loss: "Your request has not been sent." },
  );
  function submit(event: FormEvent): void {
    if (handleFormValidation(event)) dispatch(SubmitUpdateRequest());
  }
  return (
    <Dialog
      title="Request a change"
      onDismiss={close}
      footer={
        <>
          <Button onClick={close}>Cancel</Button>
          <Button type="primary" htmlType="submit" form={formId}>
            Send request
          </Button>
        </>
      }
    >
      <form id={formId} className={classes.form} noValidate onSubmit={submit} {...FOCUS_FIRST}>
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
      </form>
    </Dialog>
  );
}
