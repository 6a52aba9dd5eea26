/*
 * Holds the draft of a roster import from a spreadsheet, from opening the dialog to closing it.
 * Reading a workbook finds the heading row, cuts off what stands above it and resets the choices
 * that depended on the former sheet. Column, date and overwrite choices are then patched into the
 * draft. While the dialog is closed the draft is null, and late changes leave it so.
 */
import type { MapOf } from "immutable";
import type { Id } from "../../../common/records/people/UserRecord";
import type { RosterSheet } from "../../../common/records/services/RosterSheet";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import { isSameName } from "../../../common/utils/texts/searchText";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { ServiceState } from ".";

export type RosterImport = Pick<RosterSheet, "availabilityRules"> & {
  /** The sheet's rows with the headings first, once a workbook was read. */
  data: string[][] | null;
  /** Columns stand by their headings. */
  dateColumn: string | null;
  rosterColumns: string[];
  /** By what the sheet has for the date. */
  firstOnCalls: Record<string, Id>;
  overwrite: boolean;
};

export type RosterImportState = {
  /** While the dialog is open. */
  importRoster: Persistent<RosterImport> | null;
};

export const INITIAL_ROSTER_IMPORT_STATE: RosterImportState = { importRoster: null };

const NEW_IMPORT: RosterImport = {
  data: null,
  dateColumn: null,
  rosterColumns: [],
  firstOnCalls: {},
  availabilityRules: {},
  overwrite: false,
};

/** A title may stand above the headings. */
const TOP_ROWS = 5;
const isDate = (heading: string): boolean => isSameName(heading, "date");

function changed(state: MapOf<ServiceState>, fields: Partial<RosterImport>): MapOf<ServiceState> {
  // persist makes nested values immutable, and toObject then unwraps only the outermost level, so
  // patch gets plain fields with immutable contents. Passing the fields directly would put plain
  // arrays and objects into the draft.
  return state.update("importRoster", (current) => current && patch(current, persist(fields).toObject()));
}

export const rosterImportReactions = {
  ImportingRoster: (state) => state.set("importRoster", persist(NEW_IMPORT)),
  CancelImportingRoster: (state) => state.set("importRoster", null),
  ImportedRosterFromExcel(state, { excel, availabilityRules }) {
    // Only the first five rows are searched, so a cell further down that reads like the heading is
    // not taken for it.
    const headings = excel.slice(0, TOP_ROWS).findIndex((row) => row.some(isDate));
    // With a title in row 0 and the headings in row 1, the data starts at row 1. Without a date
    // heading the index is -1, and Math.max keeps the whole sheet; slice(-1) would leave only its
    // last row.
    const data = excel.slice(Math.max(0, headings));
    // Columns and first on calls refer to the headings and dates of one sheet, so they start
    // afresh, while overwrite is kept. An empty sheet has no data[0] and gives a null dateColumn.
    return changed(state, {
      data,
      dateColumn: data[0]?.find(isDate) ?? null,
      rosterColumns: [],
      firstOnCalls: {},
      availabilityRules,
    });
  },
  SelectRosterExcelColumn: changed,
  SelectIfOverWrite: changed,
  // A second choice for the same date replaces the first, and other dates keep theirs.
  SelectRosterExcelFirstOnCall: (state, { date, specialistId }) =>
    state.update(
      "importRoster",
      (current) => current && patch(current, { firstOnCalls: current.get("firstOnCalls").set(date, specialistId) }),
    ),
} satisfies Reactions<MapOf<ServiceState>, typeof ServiceActions>;
