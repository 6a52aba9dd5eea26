import { Button } from "antd";
import { type FormEvent, type ReactElement, type ReactNode, useId } from "react";
import { handleFormValidation } from "../../utils/typing/handleFormValidation";
import { Dialog, FOCUS_FIRST } from "./Dialog";

type FormDialogProps = {
  title: string;
  /** Of the button that sends the form. */
  submitLabel: string;
  /** That button has the focus at first, and not a field. */
  startsOnSubmit?: boolean;
  className?: string;
  onChange?: () => void;
  /** Every field is in order. */
  onSubmit: (form: HTMLFormElement) => void;
  onDismiss: () => void;
  /** The fields. */
  children: ReactNode;
};

/** A form that lies over the page. */
export function FormDialog(props: FormDialogProps): ReactElement {
  const { title, submitLabel, startsOnSubmit, className, onChange, onSubmit, onDismiss, children } = props;
  const formId = useId();
  const submit = (event: FormEvent<HTMLFormElement>): void => {
    if (handleFormValidation(event)) onSubmit(event.currentTarget);
  };
  return (
    <Dialog
      title={title}
      onDismiss={onDismiss}
      footer={
        <>
          <Button danger onClick={onDismiss}>
            Cancel
          </Button>
          <Button type="primary" htmlType="submit" form={formId} {...(startsOnSubmit && FOCUS_FIRST)}>
            {submitLabel}
          </Button>
        </>
      }
    >
      <form id={formId} className={className} noValidate onChange={onChange} onSubmit={submit} {...FOCUS_FIRST}>
        {children}
      </form>
    </Dialog>
  );
}
