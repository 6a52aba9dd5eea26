import { type ReactElement, useMemo } from "react";
import { CasePatientBanner } from "../../../common/components/CasePatientBanner";
import type { StoreProps } from "../../../common/immutable-store";
import type { CaseRecord } from "../../../common/records/CaseRecord";
import type { SpecialistState } from "../../store";
import { NoCallPanel } from "../NoCallPanel";
import classes from "./SpecialistCallPanel.module.css";

/** The case that the specialist works on. */
export function SpecialistCallPanel({ store, dispatch }: StoreProps<SpecialistState>): ReactElement | null {
  const livecall = store.get("livecall");
  const open = livecall.get("call");
  const call = useMemo(() => open?.toJS() as CaseRecord | undefined, [open]);
  // The dashboard, or the next case, is about to come.
  if (!call) return livecall.get("recentlySubmitted") ? null : <NoCallPanel />;
  return (
    <div data-testid="specialistCallPanel">
      <CasePatientBanner call={call} dispatch={dispatch} />
      <header className={classes.strip}>
        <span className={classes.badge}>Case {call.id}</span>
      </header>
    </div>
  );
}
