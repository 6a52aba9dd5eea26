/*
 * Tells the user in a dialog that a right is gone, with LossNote as its content. OK dispatches
 * `LostAccess` with null in place of the loss.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { UserActions } from "../../../actions/UserActions";
import type { LostAccess } from "../../../actions/UserActions/lostPlace";
import type { Dispatch } from "../../../utils/store/buildActions";
import { Dialog, FOCUS_FIRST } from "../../dialogs/Dialog";
import { LossNote } from "./LossNote";

export function LostRight({ loss, dispatch }: { loss: LostAccess; dispatch: Dispatch }): ReactElement {
  const close = (): void => {
    dispatch(UserActions.Actions.LostAccess(null));
  };
  // The dialog gets no `onDismiss`, so this component provides no way to close it but OK.
  return (
    <Dialog
      title="Alert"
      footer={
        // With a text to copy, the next key must not close it.
        <Button danger type="primary" {...(!loss.texts && FOCUS_FIRST)} onClick={close}>
          OK
        </Button>
      }
    >
      <LossNote loss={loss} />
    </Dialog>
  );
}
