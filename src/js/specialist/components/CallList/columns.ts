/*
 * Chooses the table's columns for one of two lists: cases still outstanding, or cases already
 * answered. Both share the ID column and the block about patient, pathway and referrer, which are
 * built once and placed into either order. The callbacks and the user travel as column metadata to
 * the cells that need them.
 */
import { type Column, column } from "../../../common/components/lists/PagedTable/column";
import {
  DateTimeCell,
  DoctorCell,
  PathwayCell,
  PatientNameCell,
  SpecialistCell,
  TextCell,
  TypeCell,
  TypeWithReportCell,
} from "../../../common/components/TableCells";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { SignedInUser } from "../../../common/utils/session/currentOrganisation";
import { CompletedActionCell, OutStandingActionCell, TimeCell } from "./cells";

export type ColumnOptions = {
  /**
   * Left out, it counts as false and gives the columns of the answered cases.
   */
  isOutstanding?: boolean;
  /** The cases of the whole service say whose they are. */
  includesSpecialist?: boolean;
  /**
   * Like the three callbacks below, used in the answered list only; the outstanding columns ignore
   * it.
   */
  user: SignedInUser;
  onReadReport: (call: CaseRow) => void;
  onCancelSubmission: (call: CaseRow) => void;
  onAddAddendum: (call: CaseRow) => void;
};

/** From left to right. */
export function columnsOf(options: ColumnOptions): Column<CaseRow>[] {
  const { isOutstanding, includesSpecialist, user, onReadReport, onCancelSubmission, onAddAddendum } = options;
  const id = column("id", "ID", "column-id", TextCell, {});
  // Spreading an empty array leaves the specialist column out entirely, so no blank column remains
  // in its place.
  const about = [
    column("patientName", "Patient", "column-patient-name", PatientNameCell, {}),
    column("pathway", "Pathway", "column-pathway", PathwayCell, {}),
    column("doctorName", "Referrer", "column-name", DoctorCell, {}),
    ...(includesSpecialist ? [column("specialistName", "Specialist", "column-name", SpecialistCell, {})] : []),
  ];
  // Outstanding cases show when they were created, answered ones when they were last responded to.
  if (isOutstanding) {
    return [
      column("time", " ", "time", TimeCell, {}),
      id,
      column("type", "Type", "column-type", TypeCell, {}),
      column("dateCreated", "Date", "column-date", DateTimeCell, {}),
      ...about,
      column("outstandingActions", "", "column-action specialist-action", OutStandingActionCell, {}),
    ];
  }
  return [
    id,
    column("typeWithReport", "Report", "column-type-with-report", TypeWithReportCell, {
      ignoreReadFlag: true,
      onReadReport,
      onCancelSubmission,
    }),
    column("dateLastResponded", "Date", "column-date", DateTimeCell, {}),
    ...about,
    column("completedActions", "", "column-action specialist-completed-action", CompletedActionCell, {
      user,
      onAddAddendum,
    }),
  ];
}
