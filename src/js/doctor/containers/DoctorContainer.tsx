import type { ReactElement } from "react";
import { UIActions } from "../../common/actions/UIActions";
import { Dialogs } from "../../common/components/Dialogs";
import { Loading } from "../../common/components/Loading";
import type { StoreProps } from "../../common/immutable-store";
import type { DoctorState } from "../store";

/** The referrer application's frame. */
export function DoctorContainer({ store, dispatch }: StoreProps<DoctorState>): ReactElement {
  const ui = store.get("ui");
  return (
    <div className="modern">
      <Loading
        show={ui.get("busy")}
        cancellable={ui.get("cancellable")}
        onCancel={() => dispatch(UIActions.Actions.CancelBusy())}
        dispatch={dispatch}
      />
      <Dialogs store={store} dispatch={dispatch} />
    </div>
  );
}
