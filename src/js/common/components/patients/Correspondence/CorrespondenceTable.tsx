/*
 * Lays out one page of letters and text messages as a `PagedTable`. Rows and paging figures come
 * from the `page` record; a click on a row goes to `onOpen`, and turning a page dispatches a new
 * fetch.
 */
import { memo, type ReactElement } from "react";
import { UserActions } from "../../../actions/UserActions";
import type { Load } from "../../../reducers/loads";
import type { UserState } from "../../../reducers/user";
import type { Dispatch } from "../../../utils/store/buildActions";
import { PagedTable } from "../../lists/PagedTable";
import { column } from "../../lists/PagedTable/column";
import {
  ClickableTextCell,
  DateTimeCell,
  NoCorrespondenceComponent,
  PatientNameCell,
  ReadStatusCell,
  RecipientsCell,
  TypeCell,
} from "../../TableCells";
import type { SentLetter } from ".";
import classes from "./Correspondence.module.css";

const { FetchCorrespondence } = UserActions.Actions;

type CorrespondenceTableProps = {
  page: UserState["correspondence"];
  load: Load;
  dispatch: Dispatch;
  /**
   * `memo` compares props by identity, so this should be the same function at each rendering; one
   * made inline by the parent would have the table drawn again every time.
   */
  onOpen: (letter: SentLetter) => void;
};

/** One page of what was sent, drawn again only when something in it has changed. */
export const CorrespondenceTable = memo(function CorrespondenceTable(props: CorrespondenceTableProps): ReactElement {
  const { page, load, dispatch, onOpen } = props;
  // The heading "Patient" is more than a label: `PagedTable` finds by it the cells that head the
  // rows, and none of the other headings here would do. Turning a page sends the offset without a
  // filter, whereas a search sends both.
  return (
    <PagedTable
      className={classes.letters}
      columns={[
        column("type", "Type", "column-type", TypeCell, {}),
        column("dateCreated", "Date", "column-date", DateTimeCell, {}),
        column("patientName", "Patient", "column-patient-name", PatientNameCell, {}),
        column("recipients", "Recipients", "column-recipients", RecipientsCell, {}),
        column("body", "Message", "column-message", ClickableTextCell, {}),
        column("readStatus", "", "column-read-status", ReadStatusCell, {}),
      ]}
      load={load}
      what="correspondence"
      rows={page.get("items")}
      offset={page.get("offset")}
      max={page.get("max")}
      count={page.get("count")}
      onRowClick={onOpen}
      onFetchAtOffset={(offset) => dispatch(FetchCorrespondence({ offset }))}
      NoData={NoCorrespondenceComponent}
    />
  );
});
