/*
 * Shows one page of a patient's earlier cases in a collapsible panel, where they can be selected
 * and their reports opened. The page comes from the parent and is not kept here: turning it
 * dispatches a request, and the new cases arrive as props. Selections and opened reports go back
 * to the parent through the two handlers.
 */
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { CollapsiblePanel } from "../../../common/components/frame/CollapsiblePanel";
import { NoResultFoundComponent } from "../../../common/components/lists/NoResultFoundComponent";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { PreviousConsultations } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import type { UserState } from "../../../common/reducers/user";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { LiveCallActions } from "../../actions/LiveCallActions";
import type { PreviousCasesPath } from "../../actions/LiveCallActions/previousCases";
import { CallList } from "../CallList";

/**
 * Used when asking for a page. The list itself goes by the "max" of the page it was given.
 */
const PAGE_SIZE = 10;

/**
 * Made once, outside the component: made during a render, it would be a new component type each
 * time, and React would mount it afresh.
 */
const NoPreviousCases = NoResultFoundComponent("No previous consultations were found for this patient");

export type PreviousCasesHandlers = {
  /**
   * The path goes along with the id, so the receiver knows which list the case was picked from.
   */
  onSelectPreviousConsultation: (id: Id, shared: boolean, path: PreviousCasesPath) => void;
  onReadReport: (call: CaseRow) => void;
};

type PreviousCasesProps = PreviousCasesHandlers & {
  page: Persistent<PreviousConsultations> | undefined;
  /** Where the page's cases lie. */
  path: PreviousCasesPath;
  user: MapOf<UserState>;
  dispatch: Dispatch;
};

/** The patient's earlier cases, to send along. */
export function PreviousCases(props: PreviousCasesProps): ReactElement | null {
  const { page, path, user, dispatch, onSelectPreviousConsultation, onReadReport } = props;
  // Covers both a page that is not there and a count of zero, so the panel never stands empty
  // under its heading.
  if (!page?.get("count")) return null;
  // The offset counts cases, not pages: the third page is asked for with offset 20 and max 10.
  function turnTo(offset: number): void {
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
        onSelectRow={(call, shared) => onSelectPreviousConsultation(call.get("id"), shared, path)}
        onReadReport={onReadReport}
      />
    </CollapsiblePanel>
  );
}
