/*
 * Describes the columns the case tables are made of: a title and a function that turns a row into
 * a cell. Most come from column, which reads one plain field, and firstColumns gives the shared
 * beginning. The owner decides which CCG field is read, depending on whether it has a practiceId.
 */
import type { List } from "immutable";
import type { ReactNode } from "react";
import type { AnalyticsCaseRow } from "../../../../common/records/figures/AnalyticsCases";
import type { CaseType } from "../../../../common/records/figures/ConsultationType";
import type { Holding } from "../../../../common/utils/store/holding";
import type { Persistent } from "../../../../common/utils/store/persistent";
import type { CasesOwner } from "./casesOwner";
import { caseTypeLabel, emptyValue } from "./values";

export type Row = Persistent<AnalyticsCaseRow>;

export type CaseColumn = {
  /**
   * Also identifies the column in the user's choice and as a React key, so it must be unique
   * within a table.
   */
  title: string;
  cell: (row: Row) => ReactNode;
  /** Until somebody chooses it. */
  isHidden?: boolean;
  /** A click in it is none on the row. */
  isControl?: boolean;
};

/**
 * The owner's fields are props of their own, so memo compares them one by one instead of a newly
 * built object.
 */
export type CaseTableProps = CasesOwner & { cases: Holding<{ items: List<Row> }>; caseType: CaseType };

/**
 * The names of fields that can be shown as they are. Others, such as callTrail, turn into never
 * and drop out of the union, so column refuses them when compiled.
 */
type ShownField = {
  [Field in keyof AnalyticsCaseRow]-?: AnalyticsCaseRow[Field] extends string | number | null | undefined
    ? Field
    : never;
}[keyof AnalyticsCaseRow];

export const column = (title: string, field: ShownField): CaseColumn => ({
  title,
  cell: (row) => emptyValue(row.get(field)),
});

/** When a case was, whose and what: every table begins with it. */
export const firstColumns = (owner: CasesOwner): CaseColumn[] => [
  column("Case ID", "id"),
  column("Date of Call Initiated", "callInitiatedDate"),
  column("Time of Call Initiated", "callInitiatedTime"),
  column("Local Patient Identifier", "patientId"),
  column("Age of Patient (at time of call)", "age"),
  { title: "Case Type", cell: caseTypeLabel },
  column("Requesting Organisation", "callerPracticeName"),
  column("CCG", "practiceId" in owner ? "parentServiceCcgName" : "parentPracticeCcgName"),
  column("Name of Caller", "callerFullName"),
];
