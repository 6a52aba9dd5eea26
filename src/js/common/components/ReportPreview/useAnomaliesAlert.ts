import { useEffect } from "react";
import { UIActions } from "../../actions/UIActions";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import type { Dispatch } from "../../utils/store/buildActions";

const ANOMALIES =
  "There are data anomalies on the record which could constitute a clinical risk. The anomalies might apply to either the clinical or the demographic.";

/** For whatever opens a case's report: its reader is told once. */
export function useAnomaliesAlert({ id, patient }: CaseRecord, dispatch: Dispatch): void {
  const isInvalidated = patient?.type === "Invalidated";
  // biome-ignore lint/correctness/useExhaustiveDependencies: again for another case
  useEffect(() => {
    if (isInvalidated) dispatch(UIActions.Actions.ShowAlert(ANOMALIES));
  }, [isInvalidated, id, dispatch]);
}
