/*
 * Reduces the flags and statuses of two GP systems to the one state that a report shows. The
 * checks run from what the user must still do, through what was reached, to why nothing happens,
 * and the first match wins.
 */
import type { PracticeInboxEntry } from "../../../common/records/cases/PracticeInbox";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import type { Persistent } from "../../../common/utils/store/persistent";

type Row = Persistent<PracticeInboxEntry>;

/** How far a report is on its way into the GP system. */
export type SyncState =
  | "awaitsEmis"
  | "awaitsSystmOne"
  | "synced"
  | "inProgress"
  | "parked"
  /** The case was not started from the GP system. */
  | "startedElsewhere"
  | null;

const RELEASES = ["RequiresApproval", "SyncImmediately"];

export function syncStateOf(row: Row, practice: Persistent<PracticeRecord>): SyncState {
  const [isEmis, isSystmOne] = [row.get("emisInitiatedCase"), row.get("systemOneInitiatedCase")];
  const [emis, systmOne] = [row.get("emisSyncStatus"), row.get("systemOneSyncStatus")];
  // A status counts only for a system that the case was started from.
  const isAnywhere = (status: string): boolean =>
    Boolean((isEmis && emis === status) || (isSystmOne && systmOne === status));

  // A missing approval comes before the status: an unapproved EMIS report that is "Parked" still
  // awaits approval, whereas one already "Synced" doesn't.
  if (isEmis && !row.get("emisReportApproved") && emis !== "Synced") return "awaitsEmis";
  if (isSystmOne && !row.get("systemOneReportApproved") && systmOne !== "Synced") return "awaitsSystmOne";
  if (isAnywhere("Synced")) return "synced";
  if (isAnywhere("NotSynced")) return "inProgress";
  if (isAnywhere("Parked")) return "parked";
  const modes = [practice.get("emisReportMode"), practice.get("systemOneReportMode")];
  const isReleasing = modes.some((mode) => mode && RELEASES.includes(mode));
  return isReleasing && !isEmis && !isSystmOne ? "startedElsewhere" : null;
}
