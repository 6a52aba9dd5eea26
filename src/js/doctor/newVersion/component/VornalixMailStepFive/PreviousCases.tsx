/*
 * Shows the patient's previous consultations in a collapsible list from which cases can be
 * selected or their reports read. The rows and paging figures come from newCall; turning a page
 * dispatches a request, and selections go to the owner through callbacks, so nothing is stored
 * here.
 */
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { CollapsiblePanel } from "../../../../common/components/CollapsiblePanel";
import { NoResultFoundComponent } from "../../../../common/components/NoResultFoundComponent";
import type { CaseRow } from "../../../../common/components/TableCells/rows";
import type { NewCall } from "../../../../common/records/NewCall";
import type { Id } from "../../../../common/records/UserRecord";
import type { UserState } from "../../../../common/reducers/user";
import type { Dispatch } from "../../../../common/utils/buildActions";
import type { Persistent } from "../../../../common/utils/persistent";
import { LiveCallActions } from "../../../actions/LiveCallActions";
import { CallList } from "../../../components/CallList";

/**
 * Tells the selection handler which list the row belongs to. The literal type lets the compiler
 * reject a different path.
 */
const LIST_PATH = ["newCall", "previousConsultations", "cases"] as const;
const PAGE_SIZE = 10;

/**
 * Built once at module level. Creating it during rendering would give React a new component type
 * each time, and it would be mounted afresh.
 */
const NoPreviousCases = NoResultFoundComponent("No previous consultations were found for this patient");

export type PreviousCasesProps = {
  newCall: Persistent<NewCall>;
  user: MapOf<UserState>;
  dispatch: Dispatch;
  onSelectPreviousConsultation: (id: Id, shared: boolean, path: typeof LIST_PATH) => void;
  onReadReport: (call: CaseRow) => void;
};

/** The patient's earlier cases, to send along. */
export function PreviousCases(props: PreviousCasesProps): ReactElement | null {
  const { newCall, user, dispatch, onSelectPreviousConsultation, onReadReport } = props;
  const page = newCall.get("previousConsultations");
  // No page yet and a count of 0 both end here, so the panel's heading does not appear above an
  // empty list.
  if (!page?.get("count")) return null;
  function turnTo(offset: number): void {
    // Passes the list's offset on unchanged and asks for at most 10 cases. Nothing is returned;
    // the list goes on reading its rows from newCall.
    dispatch(LiveCallActions.Actions.PreparePreviousConsultations({ offset, max: PAGE_SIZE }));
  }
  return (
    <CollapsiblePanel header="Attach Previous Cases" collapsible>
      <CallList
        selectable
        items={page.get("cases")}
        offset={page.get("offset")}
        max={page.get("max")}
        count={page.get("count")}
        user={user}
        dispatch={dispatch}
        customNoDataComponent={NoPreviousCases}
        onFetchAtOffset={turnTo}
        onSelectRow={(call, shared) => onSelectPreviousConsultation(call.get("id"), shared, LIST_PATH)}
        onReadReport={onReadReport}
      />
    </CollapsiblePanel>
  );
}
