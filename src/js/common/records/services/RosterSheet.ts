import type { Id } from "../people/UserRecord";

/** A workbook's first sheet, as it is shown, and the holidays of those whom it may name. */
export type RosterSheet = {
  /** The headings first, or a title above them. Dates are "DD/MM/YYYY". */
  excel: string[][];
  /** By user names; days as "YYYY/MM/DD", both included. */
  availabilityRules: Record<string, { start: string; end: string }[]>;
};

/** One time on duty out of a sheet. */
export type SheetSchedule = {
  specialistId: Id;
  roleId: Id | null;
  departmentId: Id;
  /** "YYYY-MM-DD". */
  dateFrom: string;
  dateTo: string;
  /** "HH:mm". */
  timeFrom: string;
  timeTo: string;
  force: true;
  firstOnCall: boolean;
};

export type SheetImport = { schedules: SheetSchedule[]; ifOverwrite: boolean; departmentId: Id };
