import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import { Dialog } from "../../../../common/components/dialogs/Dialog";

type SettingDialogProps = {
  title: string;
  doneLabel?: string;
  /** Also for Escape, and a click beside the dialog. */
  onCancel: () => void;
  children: ReactNode;
} & ({ onDone: () => void } | { /** Of the form in the dialog that ends it. */ formId: string });

/** Changes a setting when its user is done, and nothing before. */
export function SettingDialog({
  title,
  doneLabel = "Done",
  onCancel,
  children,
  ...end
}: SettingDialogProps): ReactElement {
  return (
    <Dialog
      title={title}
      onDismiss={onCancel}
      footer={
        <>
          <Button onClick={onCancel}>Cancel</Button>
          <Button
            type="primary"
            {...("formId" in end ? { htmlType: "submit", form: end.formId } : { onClick: end.onDone })}
          >
            {doneLabel}
          </Button>
        </>
      }
    >
      {children}
    </Dialog>
  );
}
