/*
 * Pins down the order in which syncStateOf weighs approvals and statuses, and how boxes of case
 * types translate to types and back. The table builds on three sets of fields, each extending the
 * one before.
 */
import { expect, test } from "vitest";
import type { PracticeInboxEntry } from "../../../common/records/cases/PracticeInbox";
import { persist } from "../../../common/utils/store/persistent";
import { GRANARY_ROAD } from "../../actions/fixture";
import { type SyncState, syncStateOf } from "./syncState";
import { boxesOfTypes, typesOfBoxes } from "./typeList";

const EMIS = { emisInitiatedCase: true };
const BOTH = { ...EMIS, systemOneInitiatedCase: true };
const EMIS_DONE = { ...BOTH, emisReportApproved: true, emisSyncStatus: "Synced" };

// The order of checks shows in pairs: "Parked" matters only after approval, and one system's
// "Synced" outweighs the other's "Parked".
test.each<[Partial<PracticeInboxEntry>, SyncState]>([
  [{ ...EMIS, emisSyncStatus: "Parked" }, "awaitsEmis"],
  [{ ...EMIS, emisReportApproved: true, emisSyncStatus: "Parked" }, "parked"],
  [{ ...EMIS, emisReportApproved: true, emisSyncStatus: "NotSynced" }, "inProgress"],
  [{ ...EMIS, emisSyncStatus: "Synced" }, "synced"],
  [BOTH, "awaitsEmis"],
  [EMIS_DONE, "awaitsSystmOne"],
  [{ ...EMIS_DONE, systemOneReportApproved: true, systemOneSyncStatus: "Parked" }, "synced"],
  [{}, "startedElsewhere"],
])("a report with %j is %s", (fields, state) => {
  const row = persist<PracticeInboxEntry>({ id: 1, type: "TEXT", status: "COMPLETED", ...fields });
  // The release mode lets the row without any fields end as "startedElsewhere"; without one it
  // would give null.
  const practice = persist({ ...GRANARY_ROAD, emisReportMode: "SyncImmediately" });
  expect(syncStateOf(row, practice)).toBe(state);
});

test("one box stands for both names of written cases, and unticks both", () => {
  const types = ["DEVEDUDE", "TEXT", "CALL"];
  expect(new Set(boxesOfTypes(types))).toEqual(new Set(["TEXT", "CALL"]));
  expect(typesOfBoxes(["CALL"], types)).toEqual(["CALL"]);
  // The ticked box keeps the former name "DEVEDUDE" and adds no second "TEXT", while "CALL" is
  // dropped because its box is unticked.
  expect(typesOfBoxes(["TEXT"], ["DEVEDUDE", "CALL"])).toEqual(["DEVEDUDE"]);
  expect(typesOfBoxes(["CALL", "TEXT"], ["CALL"])).toEqual(["CALL", "TEXT"]);
});
