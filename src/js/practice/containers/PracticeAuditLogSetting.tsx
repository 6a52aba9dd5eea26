/*
 * Passes the practice's change log and its loading state from the store to the shared log view,
 * together with the action that fetches a page, and keeps no state itself.
 */
import type { ReactElement } from "react";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import { ChangeLog } from "../../service/components/ChangeLog";
import { PracticeActions } from "../actions/PracticeActions";
import type { PracticePageState } from "../store";

/** What was changed in the practice's settings. */
export function PracticeAuditLogSettings({ store, dispatch }: StoreProps<PracticePageState>): ReactElement {
  return (
    <ChangeLog
      log={store.get("practice").get("changeLog")}
      load={loadOf(store, "changeLog")}
      dispatch={dispatch}
      fetchPage={PracticeActions.Actions.FetchPracticeChangeLog}
    />
  );
}
