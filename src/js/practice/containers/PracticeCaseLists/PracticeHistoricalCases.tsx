/*
 * Shows a practice's historical cases, a page at a time, inside the frame that the cases screens
 * share. The rows and the state of their request are both read from the store, and nothing is held
 * here. Opening a row or turning a page goes out as a dispatched action, whose result comes back
 * through the store.
 */
import { type ReactElement, useCallback } from "react";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { StoreProps } from "../../../common/immutable-store";
import { loadOf } from "../../../common/reducers/loads";
import { PracticeActions } from "../../actions/PracticeActions";
import type { PracticePageState } from "../../store";
import { CasesScreen } from "../CasesScreen";
import { CaseListPage } from "./CaseListPage";
import { openCase } from "./openCase";

const { FetchPracticeHistoricalCases } = PracticeActions.Actions;

/** What the practice has taken over from an earlier system. */
export function PracticeHistoricalCases({ store, dispatch }: StoreProps<PracticePageState>): ReactElement {
  // Stays the same function until dispatch changes; openCase decides from the row whether the
  // report or the request opens.
  const open = useCallback((row: CaseRow) => openCase(row, dispatch), [dispatch]);
  // The void drops what dispatch returns, so the list gets no promise or other result to handle.
  const turnTo = useCallback((offset?: number) => void dispatch(FetchPracticeHistoricalCases(offset)), [dispatch]);
  return (
    <CasesScreen store={store} dispatch={dispatch}>
      <DashboardPanel title="Historical cases">
        <CaseListPage
          list={store.get("practice").get("historicalCases")}
          load={loadOf(store, "historicalCases")}
          what="historical cases"
          onOpen={open}
          onFetch={turnTo}
        />
      </DashboardPanel>
    </CasesScreen>
  );
}
