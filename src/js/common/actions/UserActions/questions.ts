import type { ReactNode } from "react";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { UserActions } from ".";

/** With a callback that gives false, the dialog stays open: what was signed for has not been done. */
export type SignatureRequest = { message?: string; component?: ReactNode; callback?: () => unknown };

export type Warning = { component?: ReactNode; callback?: () => void; confirmText?: string; cancelText?: string };

/** Two dialogs that other screens fill: one asks for a signature, one warns. */
export const questionHandlers = {
  SwitchElectronicSign: SimpleAction<SignatureRequest>(),

  /** The callback may close the dialog itself, or open it for something else. */
  async ElectronicSignConfirm({ currentState, dispatch }: HandlerContext): Promise<void> {
    const { CloseElectronicSign } = UserActions.Actions;
    const asked = () => currentState().getIn(["user", "electronicSignCallBack"]);
    const callback = asked();
    const outcome = await callback?.();
    if (outcome !== false && asked() === callback) await dispatch(CloseElectronicSign());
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
