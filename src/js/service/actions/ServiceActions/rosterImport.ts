import type { RosterSheet, SheetImport } from "../../../common/records/RosterSheet";
import type { Id } from "../../../common/records/UserRecord";
import { SimpleAction } from "../../../common/utils/buildActions";

/** Many times on duty at once, out of a workbook. */
export const rosterImportHandlers = {
  ImportingRoster: SimpleAction(),
  CancelImportingRoster: SimpleAction(),
  ImportRosterFromExcel: SimpleAction<{ file: File }>(),
  ImportedRosterFromExcel: SimpleAction<RosterSheet>(),
  SelectRosterExcelColumn: SimpleAction<{ dateColumn: string } | { rosterColumns: string[] }>(),
  SelectIfOverWrite: SimpleAction<{ overwrite: boolean }>(),
  SelectRosterExcelFirstOnCall: SimpleAction<{ date: string; specialistId: Id }>(),
  BulkCreateSchedules: SimpleAction<SheetImport>(),
};
