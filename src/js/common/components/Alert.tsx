import { type ReactElement, useEffect } from "react";
import { UIActions } from "../actions/UIActions";
import type { StoreProps } from "../immutable-store";
import type { CommonState } from "../reducers/CommonState";
import { later } from "../utils/pages/later";
import { useIdentityKey } from "../utils/screen/useIdentityKey";

const { ShowErrorModal } = UIActions.Actions;

const AlertDialog = later(async () => (await import("./dialogs/AlertDialog")).AlertDialog);

declare global {
  interface Window {
    /** The platform's own alert, for what must not go through the application's dialog. */
    _alert?: typeof window.alert;
  }
}

/** The application's message dialog; while it is mounted, every plain `alert` of the page opens it. */
export function Alert(props: StoreProps<CommonState>): ReactElement | null {
  const { store, dispatch } = props;
  useEffect(() => {
    const platformAlert = window.alert;
    window._alert = platformAlert.bind(window);
    window.alert = (message?: unknown) => {
      dispatch(ShowErrorModal(String(message ?? "")));
    };
    return () => {
      window.alert = platformAlert;
    };
  }, [dispatch]);

  const ui = store.get("ui");
  // One that takes the place of another is a dialog of its own: a screen reader tells only what opens.
  const key = useIdentityKey(ui.get("showErrorMessage"));
  return ui.get("showErrorModal") && ui.get("showErrorMessage") ? <AlertDialog key={key} {...props} /> : null;
}
