import type { ReactNode } from "react";
import { type HandlerContext, SimpleAction } from "../../utils/buildActions";
import { UserActions } from ".";

export type SignatureRequest = { message?: string; component?: ReactNode; callback?: () => void };

export type Warning = { component?: ReactNode; callback?: () => void; confirmText?: string; cancelText?: string };

/** Two dialogs that other screens fill: one asks for a signature, one warns. */
export const questionHandlers = {
  SwitchElectronicSign: SimpleAction<SignatureRequest>(),

  /** The callback may open the dialog again, so the dialog closes first. */
  async ElectronicSignConfirm({ currentState, dispatch }: HandlerContext): Promise<void> {
    const { CloseElectronicSign } = UserActions.Actions;
    const callback = currentState().getIn(["user", "electronicSignCallBack"]);
    await dispatch(CloseElectronicSign());
    callback?.();
  },

  CloseElectronicSign: SimpleAction(),

  SwitchWarningDialog: SimpleAction<Warning>(),

  async WarningDialogConfirm({ currentState, dispatch }: HandlerContext): Promise<void> {
    const { CloseWarningDialog } = UserActions.Actions;
    const callback = currentState().getIn(["user", "WarningDialogCallBack"]);
    await dispatch(CloseWarningDialog());
    callback?.();
  },

  CloseWarningDialog: SimpleAction(),
};
