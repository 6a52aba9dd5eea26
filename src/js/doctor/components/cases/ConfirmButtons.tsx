/*
 * Draws the cancel and confirm buttons of a dialog. `busy` locks both and changes the words of the
 * second, while `disabled` locks only the second, which then also gives up its claim to the first
 * focus.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { FOCUS_FIRST } from "../../../common/components/dialogs/Dialog";

type ConfirmButtonsProps = {
  busy?: boolean;
  /** Something is still to be chosen. */
  disabled?: boolean;
  cancelLabel?: string;
  onCancel: () => void;
  onConfirm: () => void;
};

/** The footer of a dialog whose answer starts something. */
export function ConfirmButtons({
  busy = false,
  disabled = false,
  cancelLabel = "Cancel",
  onCancel,
  onConfirm,
}: ConfirmButtonsProps): ReactElement {
  return (
    <>
      <Button danger disabled={busy} onClick={onCancel}>
        {cancelLabel}
      </Button>
      <Button type="primary" {...(!disabled && FOCUS_FIRST)} disabled={busy || disabled} onClick={onConfirm}>
        {busy ? "Please wait..." : "Confirm"}
      </Button>
    </>
  );
}
