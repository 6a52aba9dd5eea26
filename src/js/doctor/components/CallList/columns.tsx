/*
 * Builds the column definitions for the lists of cases, pairing each heading and style class with
 * the cell that draws it and the callbacks that cell needs. The callbacks come from one context
 * object and are dealt out to the columns as metadata. Columns fall into two groups, and when
 * dragging is on, the cells of one group are wrapped so that the row can be picked up by them. The
 * keys of the returned object also give the type of the column names that a list may choose from.
 */
import type { List } from "immutable";
import type { ReactElement, ReactNode } from "react";
import { MakeDragable, type RowData } from "../../../common/components/lists/DragableWrap";
import { type Column, column } from "../../../common/components/lists/PagedTable/column";
import type { FavouriteCallbacks } from "../../../common/components/PersonProfile";
import {
  CheckboxCell,
  type ClassifiedCase,
  DateTimeCell,
  DisplayStatusCell,
  DoctorAssistantCell,
  OutcomeCell,
  PatientNameCell,
  type RateCase,
  RatingCell,
  RatingWithClassifyCell,
  SecretaryCell,
  SpecialistCell,
  SpecialistOutcomeCell,
  SpecialityCell,
  TextCell,
  TitleDateTimeCell,
  TypeCell,
  TypeWithReportCell,
} from "../../../common/components/TableCells";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { TransportOptionGroup } from "../../../common/records/patients/TransportOption";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { DrafsActionCell } from "./DrafsActionCell";
import { SyncCell } from "./SyncCell";

/** What the cells work with. */
export type CellContext = FavouriteCallbacks & {
  dispatch: Dispatch;
  transportOptions?: List<Persistent<TransportOptionGroup>> | null;
  /** Cases can be carried to where they are filed for continuing professional development. */
  dragable?: boolean;
  /**
   * Here it only switches off the edit mode of the specialist cell; the choice of columns is made
   * from the list's own options.
   */
  selectable?: boolean;
  onReadReport?: (call: CaseRow) => void;
  onSelectRow?: (call: CaseRow, selected: boolean) => void;
  onRateCase?: RateCase;
  onDorpCPD?: (call: ClassifiedCase) => void;
  onDeleteConsultation?: (id: Id) => void;
  onCommentOutcome?: (call: CaseRow) => void;
  /** Its presence offers transport. */
  onAttachTransportOption?: () => void;
  onApproveEmisReport?: (call: CaseRow) => void;
  onApproveSystemOneReport?: (call: CaseRow) => void;
};

/**
 * Made once at module level: a wrapper created during drawing would be a new component type each
 * time, and React would then mount the cells afresh. It adds no element of its own and gives back
 * the cell it was handed.
 */
const DragableCell = MakeDragable(function CellToCarry({ children }: { rowData: RowData; children: ReactNode }) {
  return children as ReactElement;
});

/** Every column that a list of the referrer's cases can have. */
export function describeColumns(context: CellContext) {
  const { dragable, selectable, onReadReport, onSelectRow, onRateCase, onDorpCPD, onDeleteConsultation } = context;
  const { dispatch, transportOptions, onCommentOutcome, onAttachTransportOption } = context;
  const { isFavouriteSpecialist, updateFavouriteSpecialist, onShowFavourites } = context;
  // The leading space matters, since this is appended to a class name: "column-name" becomes
  // "column-name classify" when dragging is on, and stays as it is otherwise.
  const classify = dragable ? " classify" : "";
  // Shared by the two columns drawn with OutcomeCell. The one for answered cases gets
  // onCommentOutcome on top, the outstanding one has transport alone.
  const transport = { onAttachTransportOption, transportOptions, dispatch };
  // SyncCell knows one callback with a flag, while the context has one for each system; this joins
  // the two. A missing callback makes the approval do nothing.
  const approve = (call: CaseRow, isEmis: boolean): void =>
    isEmis ? context.onApproveEmisReport?.(call) : context.onApproveSystemOneReport?.(call);

  // These cells are never wrapped for dragging, whatever the context says. Among them are the
  // checkbox and the buttons for deleting and approving.
  const fixed = {
    selectable: column("selectable", "", "column-selectable", CheckboxCell, { onSelect: onSelectRow }),
    doctorAssistant: column("doctorAssistant", "Secretary", "column-assistant", DoctorAssistantCell, {}),
    specialistOutcome: column(
      "specialistOutcome",
      "Specialist outcome",
      "column-specialist-outcome",
      SpecialistOutcomeCell,
      {},
    ),
    outcome: column("outcome", "Attach data / transport", "column-outcome", OutcomeCell, {
      onCommentOutcome,
      ...transport,
    }),
    outstandingOutcome: column("outstandingOutcome", "Transport", "column-outcome", OutcomeCell, transport),
    displayStatus: column("displayStatus", "Status", "column-display-status", DisplayStatusCell, {}),
    draftsActions: column("draftsActions", "", "column-action", DrafsActionCell, { onDeleteConsultation, dispatch }),
    sync: column("sync", "Sync", "column-sync", SyncCell, { onApprove: approve }),
  };
  // These cells become handles for the whole row when dragging is on. A new column belongs here if
  // the case should be draggable by it, and in the group above if not.
  const carried = {
    id: column("id", "ID", "column-id", TextCell, {}),
    type: column("type", "Type", "column-type", TypeCell, {}),
    typeWithReport: column("typeWithReport", "Report", "column-type-with-report", TypeWithReportCell, { onReadReport }),
    meaningfulUpdateDate: column("meaningfulUpdateDate", "Last Updated", "column-date", TitleDateTimeCell, {
      titleColumnName: "meaningfulUpdateType",
    }),
    dateCreated: column("dateCreated", "Date", "column-date", DateTimeCell, {}),
    lastUpdated: column("lastUpdated", "Date", "column-date", DateTimeCell, {}),
    dateLastResponded: column("dateLastResponded", "Date", "column-date", DateTimeCell, {}),
    patientName: column("patientName", "Patient", "column-patient-name", PatientNameCell, {}),
    speciality: column("speciality", "Pathway", "column-speciality", SpecialityCell, {}),
    doctorName: column("doctorName", "Specialist", `column-name${classify}`, SpecialistCell, {
      isFavouriteSpecialist,
      updateFavouriteSpecialist,
      onShowFavourites,
      editMode: !selectable,
    }),
    secretary: column("secretary", "With practice secretary?", `column-secretary${classify}`, SecretaryCell, {}),
    rating: column("rating", "Rating", `column-rating${classify}`, dragable ? RatingWithClassifyCell : RatingCell, {
      onRateCase,
      onDorpCPD,
    }),
  };
  // The two groups share no key, so the spread order overwrites nothing. Both branches have the
  // same type, which keeps the set of column names independent of dragging.
  return { ...fixed, ...(dragable ? makeDragable(carried) : carried) };
}

/** The same columns, with cells that can be picked up. */
function makeDragable<Columns extends Record<string, Column<CaseRow>>>(columns: Columns): Columns {
  // Only drawCell is replaced; the rest of each definition is copied unchanged. The original
  // drawCell still draws the content, and the wrapper receives the row as its data. The cast below
  // is needed because Object.fromEntries loses the exact key names.
  const entries = Object.entries(columns).map(([name, { drawCell, ...rest }]) => [
    name,
    { ...rest, drawCell: (raw: CaseRow) => <DragableCell rowData={{ raw }}>{drawCell(raw)}</DragableCell> },
  ]);
  return Object.fromEntries(entries) as Columns;
}
