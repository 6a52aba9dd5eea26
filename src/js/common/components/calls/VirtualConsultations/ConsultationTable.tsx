/*
 * Lays out one fetched page of consultations as table columns and turns what the user does there
 * into actions. Rows, offset, page size and count are read from the same page record, so they
 * change together. Turning a page and adding a note are dispatched from here, while a click on a
 * row is handed to the parent, which keeps track of the opened consultation.
 */
import { memo, type ReactElement } from "react";
import { UserActions } from "../../../actions/UserActions";
import type { Load } from "../../../reducers/loads";
import type { UserState } from "../../../reducers/user";
import type { Dispatch } from "../../../utils/store/buildActions";
import { PagedTable } from "../../lists/PagedTable";
import { column } from "../../lists/PagedTable/column";
import {
  DateTimeCell,
  DurationCell,
  EvaluateCell,
  NoVirtualConsultationsComponent,
  PatientNameCell,
  TextCell,
} from "../../TableCells";
import type { ConsultationRow } from ".";
import { ActionsCell, NotesCell } from "./cells";
import classes from "./VirtualConsultations.module.css";

const { CreateVirtualConsultationNotes, FetchVirtualConsultations } = UserActions.Actions;

type ConsultationTableProps = {
  page: UserState["virtualConsultations"];
  load: Load;
  dispatch: Dispatch;
  /**
   * Should keep its identity between renders, as a state setter does: memo compares the props
   * shallowly, and a new function each time would redraw the table each time.
   */
  onOpen: (consultation: ConsultationRow) => void;
};

/** One page of past consultations, drawn again only when something in it has changed. */
export const ConsultationTable = memo(function ConsultationTable(props: ConsultationTableProps): ReactElement {
  const { page, load, dispatch, onOpen } = props;
  // Gets to the button as metadata of the actions column, so the cell needs no dispatch of its
  // own.
  const onAddNotes = (item: ConsultationRow): void => {
    dispatch(CreateVirtualConsultationNotes({ item }));
  };
  // Turning a page sends the offset alone, without the filter: the third page of ten rows each is
  // asked for as offset 20.
  return (
    <PagedTable
      className={classes.consultations}
      columns={[
        column("id", "ID", "column-id", TextCell, {}),
        column("dateCompleted", "Date", "column-date", DateTimeCell, {}),
        column("patientName", "Patient", "column-patient-name", PatientNameCell, {}),
        column("duration", "Duration", "column-duration", DurationCell, {}),
        column("evaluateStar", "Rating", "column-rating", EvaluateCell, {}),
        column("notes", "Notes", "column-notes", NotesCell, {}),
        column("actions", "", "column-action", ActionsCell, { onAddNotes }),
      ]}
      load={load}
      what="virtual consultations"
      rows={page.get("items")}
      offset={page.get("offset")}
      max={page.get("max")}
      count={page.get("count")}
      onRowClick={onOpen}
      onFetchAtOffset={(offset) => dispatch(FetchVirtualConsultations({ offset }))}
      NoData={NoVirtualConsultationsComponent}
    />
  );
});
