/*
 * Builds the column descriptions from which the table draws its headings and cells. Stored values
 * become words through the shared tables, and dates through small helpers at the end of the
 * module. Which rows are expanded is decided by the caller: `expandIds` comes in and `onExpand`
 * reports a click, so the columns have to be built anew after a change. Clicks on the row buttons
 * go straight to the handlers passed in.
 */
import { Button } from "antd";
import dayjs from "dayjs";
import type { ReactElement, ReactNode } from "react";
import { InfoTip } from "../../../common/components/controls/InfoTip";
import { RowButton } from "../../../common/components/controls/RowButton";
import { TextLink } from "../../../common/components/controls/TextLink";
import type { Column } from "../../../common/components/lists/FilteredCases/CaseTable";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import type { StoredReport } from "../../reducers/reports";
import { DATE_TYPE, PATIENT_HINT, REPORT_DATA_TYPE } from "../ReportsComponent/reportTypes";
import { ScopeLinks } from "../ScopeLinks";
import { getNextSend } from "./getNextSend";
import classes from "./ReportsPanel.module.css";

export type Row = Persistent<StoredReport>;

/**
 * Editing and sending receive the whole record, while the other handlers get just its id.
 */
export type RowHandlers = {
  onEdit: (report: Row) => void;
  onDelete: (id: Id) => void;
  onSendReport: (report: Row) => void;
  onShowEmails: (id: Id) => void;
  onShowRecord: (id: Id) => void;
};

type Options = RowHandlers & {
  /** Their rows show everything that the reports go over. */
  expandIds: readonly Id[];
  onExpand: (id: Id) => void;
  dispatch: Dispatch;
};

export function columnsOf({ expandIds, onExpand, dispatch, ...handlers }: Options): Column<Row>[] {
  const { onEdit, onDelete, onSendReport, onShowEmails, onShowRecord } = handlers;
  // `includes` compares strictly, so the ids in `expandIds` must have the same type as those in
  // the rows: "4" would not match 4.
  const isExpanded = (row: Row): boolean => expandIds.includes(row.get("id"));
  // The content is rendered in full either way and just the class differs, so expanding a row
  // needs no further data.
  const clipped = (row: Row, content: ReactNode): ReactElement => (
    <div className={isExpanded(row) ? undefined : classes.clipped}>{content}</div>
  );
  // The panel's test picks cells by their position, so a change in this order has to be followed
  // there.
  return [
    {
      title: "All organisations",
      heading: <span className="visually-hidden">All organisations</span>,
      // The button shows nothing but an icon, which is hidden from assistive technology; the label
      // and `aria-expanded` tell its purpose and state instead.
      cell: (row) => (
        <Button
          type="text"
          size="small"
          className={classes.expand}
          aria-label="All organisations"
          aria-expanded={isExpanded(row)}
          icon={<i className={`fa fa-${isExpanded(row) ? "minus" : "plus"}`} aria-hidden="true" />}
          onClick={() => onExpand(row.get("id"))}
        />
      ),
    },
    { title: "ID", cell: (row) => row.get("id") },
    { title: "Authority groups", cell: (row) => clipped(row, groupsOf(row)) },
    {
      title: "Organisation",
      cell: (row) =>
        clipped(
          row,
          <div className={classes.organisations}>
            <ScopeLinks report={row} dispatch={dispatch} />
          </div>,
        ),
    },
    { title: "Frequency", cell: (row) => entryOf(DATE_TYPE, row.get("dateType"))?.frequency },
    { title: "Report type", cell: (row) => entryOf(REPORT_DATA_TYPE, row.get("reportDataType"))?.label },
    { title: "Last report sent", cell: (row) => dayOf(row.get("lastSent")) },
    { title: "Next report", cell: getNextSend },
    {
      title: "Includes PID",
      heading: (
        <>
          Includes PID <InfoTip about="Includes PID">{PATIENT_HINT}</InfoTip>
        </>
      ),
      // A report without this setting reads "No", just like one where it is false.
      cell: (row) => (row.get("includePatient") ? <b className={classes.withPatients}>Yes</b> : "No"),
    },
    {
      title: "Send via",
      heading: (
        <>
          Send via <InfoTip about="Send via">{EMAIL_HINT}</InfoTip>
        </>
      ),
      // For email the word is a link to the recipients, because confirmation is then a matter for
      // each of them; other methods show their stored name as plain text.
      cell: (row) =>
        isByEmail(row) ? (
          <TextLink onClick={() => onShowEmails(row.get("id"))}>Email</TextLink>
        ) : (
          row.get("communicationMethod")
        ),
    },
    { title: "Confirmed", cell: (row) => (isByEmail(row) ? "-" : row.get("confirmed") ? "Yes" : "No") },
    {
      title: "",
      cell: (row) => (
        <div className={classes.actions}>
          <RowButton title="Edit" glyph="pencil" onClick={() => onEdit(row)} />
          <RowButton title="Delete" glyph="trash" onClick={() => onDelete(row.get("id"))} />
          <RowButton title="Send now" glyph="paper-plane" onClick={() => onSendReport(row)} />
          <RowButton title="Recent history" glyph="list" onClick={() => onShowRecord(row.get("id"))} />
        </div>
      ),
    },
  ];
}

const EMAIL_HINT = "“Email” shows which recipients have confirmed the report.";

/**
 * Decides two columns together: an email report gets the link under "Send via" and "-" under
 * "Confirmed", even if its own `confirmed` is true. Other reports show "Yes" or "No" there.
 */
const isByEmail = (row: Row): boolean => row.get("communicationMethod") === "Email";

/**
 * Gives undefined for a missing or unknown value, which leaves the cell empty rather than showing
 * "-". A chosen "Weeks" finds the entry whose `frequency` is "Weekly".
 */
const entryOf = <Entry extends { value: string }>(entries: readonly Entry[], chosen: string | undefined) =>
  entries.find(({ value }) => value === chosen);

/**
 * "2024-01-08T03:00" is shown as "08/01/2024"; a missing or empty time as "-".
 */
const dayOf = (time: string | number | undefined): string => (time ? dayjs(time).format(SHOWN_DATE) : "-");

/**
 * Joins the names in stored order, as in "Northmere, Southmere"; a report without `ccgs` gives
 * undefined and an empty cell.
 */
const groupsOf = (row: Row): string | undefined =>
  row
    .get("ccgs")
    ?.map((ccg) => ccg.get("name"))
    .join(", ");
