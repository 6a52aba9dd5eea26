/*
 * Turns the state that syncStateOf worked out into what the Sync column shows: a button, a short
 * status, an explanation or nothing. It decides nothing about the sync itself and reports clicks
 * through its two callbacks, so the owner of the row does the dispatching.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { InfoTip } from "../../../common/components/controls/InfoTip";
import classes from "./PracticeInbox.module.css";
import type { SyncState } from "./syncState";

type SyncCellProps = {
  state: SyncState;
  /**
   * Gets true for a report that waits for EMIS and false for one that waits for SystmOne.
   */
  onApprove: (isEmisCase: boolean) => void;
  onRetry: () => void;
};

/** Whether a report is in the patient's record of the GP system, and what can be done about it. */
export function SyncCell({ state, onApprove, onRetry }: SyncCellProps): ReactElement | null {
  switch (state) {
    // Both waiting states look the same to the user; only the flag passed on click tells them
    // apart. A case started from both systems can show this button twice in turn, first for EMIS
    // and then for SystmOne.
    case "awaitsEmis":
    case "awaitsSystmOne":
      return (
        <Button
          size="small"
          type="primary"
          icon={<i className="fa fa-cloud-upload" aria-hidden="true" />}
          onClick={() => onApprove(state === "awaitsEmis")}
        >
          Sync to record
        </Button>
      );
    case "synced":
      return (
        <span>
          <i className="fa fa-check" aria-hidden="true" /> Synced
        </span>
      );
    case "inProgress":
      return (
        <span>
          <i className="fa fa-refresh" aria-hidden="true" /> Sync in progress
        </span>
      );
    case "parked":
      return (
        <div>
          <Unable>
            This case was created using an old version of the Vornalix desktop app and cannot be synced to patient's
            record. Please contact your CSU or Vornalix Support to request a software update.
          </Unable>
          <Button size="small" onClick={onRetry}>
            Try Again
          </Button>
        </div>
      );
    case "startedElsewhere":
      return (
        <Unable>
          This case was created outside of the Vornalix desktop app (i.e. on the browser or mobile app) and cannot be
          synced to patient's record. To add the report to the patient's record, please download the file from the
          generic practice inbox and attach it to the patient's record
        </Unable>
      );
    // Null ends here, so the cell stays empty.
    default:
      return null;
  }
}

function Unable({ children }: { children: string }): ReactElement {
  return (
    <span className={classes.unable}>
      Unable to Sync <InfoTip about="Unable to Sync">{children}</InfoTip>
    </span>
  );
}
