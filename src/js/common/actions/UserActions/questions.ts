import type { ReactNode } from "react";
import { type HandlerContext, SimpleAction } from "../../utils/buildActions";
import type { UserActions } from ".";

type UserSet = typeof UserActions.Actions;

export type SignatureRequest = { message?: string; component?: ReactNode; callback?: () => void };

export type Warning = { component?: ReactNode; callback?: () => void; confirmText?: string; cancelText?: string };

/** Two dialogs that other screens fill: one asks for a signature, one warns. */
export const questionHandlers = {
  SwitchElectronicSign: SimpleAction<SignatureRequest>(),

  /** The callback may open the dialog again, so the dialog closes first. */
  async ElectronicSignConfirm({ Actions, currentState, dispatch }: HandlerContext): Promise<void> {
    const { CloseElectronicSign }: UserSet = Actions;
    const callback = currentState().getIn(["user", "electronicSignCallBack"]);
    await dispatch(CloseElectronicSign());
    callback?.();
  },

  CloseElectronicSign: SimpleAction(),

  SwitchWarningDialog: SimpleAction<Warning>(),

  async WarningDialogConfirm({ Actions, currentState, dispatch }: HandlerContext): Promise<void> {
    const { CloseWarningDialog }: UserSet = Actions;
    const callback = currentState().getIn(["user", "WarningDialogCallBack"]);
    await dispatch(CloseWarningDialog());
    callback?.();
  },

  CloseWarningDialog: SimpleAction(),
};
