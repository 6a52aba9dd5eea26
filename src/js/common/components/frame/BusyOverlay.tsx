import type { ReactElement } from "react";
import { UIActions } from "../../actions/UIActions";
import type { StoreProps } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import { Loading } from "../lists/Loading";

/** What the page waits for. A question or an alert that comes meanwhile can be answered all the same. */
export function BusyOverlay({ store, dispatch }: StoreProps<Pick<CommonState, "ui">>): ReactElement {
  const ui = store.get("ui");
  const asks = ui.get("showConfirmation") || ui.get("showPrompt") || ui.get("showErrorModal");
  return (
    <Loading
      show={ui.get("busy")}
      underDialogs={Boolean(asks)}
      cancellable={ui.get("cancellable")}
      onCancel={() => dispatch(UIActions.Actions.CancelBusy())}
      dispatch={dispatch}
    />
  );
}
