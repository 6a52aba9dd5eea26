/*
 * Shows the question held in the user state, with its two answers as actions. The text, the button
 * labels and the flag that parents check before rendering it all live in that state, so the dialog
 * keeps none of its own.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { UserActions } from "../../common/actions/UserActions";
import { Dialog, FOCUS_FIRST } from "../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../common/components/dialogs/DialogTitle";
import type { UserState } from "../../common/reducers/user";
import type { Dispatch } from "../../common/utils/store/buildActions";
import classes from "./WarningDialog.module.css";

const { CloseWarningDialog, WarningDialogConfirm } = UserActions.Actions;

/** A warning that another screen has filled. */
export function WarningDialog({ user, dispatch }: { user: MapOf<UserState>; dispatch: Dispatch }): ReactElement {
  const close = (): void => {
    dispatch(CloseWarningDialog());
  };
  // Dismissing, the title's close and the first button share one path and count as a refusal.
  // Confirming sends no close from here, so the handling of WarningDialogConfirm must also end the
  // dialog. An empty label falls back to No or Yes just as a missing one does.
  return (
    <Dialog
      title={<DialogTitle onClose={close}>Warning</DialogTitle>}
      onDismiss={close}
      footer={
        <>
          <Button danger type="primary" className={classes.choice} {...FOCUS_FIRST} onClick={close}>
            {user.get("warningDialogCancelText") || "No"}
          </Button>
          <Button type="primary" className={classes.choice} onClick={() => dispatch(WarningDialogConfirm())}>
            {user.get("warningDialogConfirmText") || "Yes"}
          </Button>
        </>
      }
    >
      {user.get("warningDialogComponent")}
    </Dialog>
  );
}
