/*
 * Draws one page of a case list as a table whose columns depend on what the caller lets the user
 * do. Four columns are fixed; the case ID becomes a link when cases can be opened, and a last
 * column with a button appears when they can be claimed. Rows, offset, limit and count come from
 * the list in the store, and paging and retrying both go to the caller's fetch.
 */
import { Button } from "antd";
import { memo, type ReactElement } from "react";
import { TextLink } from "../../../common/components/controls/TextLink";
import type { Column } from "../../../common/components/lists/FilteredCases/CaseTable";
import { PatientCell, PersonCell } from "../../../common/components/lists/FilteredCases/cells";
import { TablePage } from "../../../common/components/lists/FilteredCases/TablePage";
import { DateTimeCell } from "../../../common/components/TableCells";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { Load } from "../../../common/reducers/loads";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { CasePage } from "../../reducers/practice/caseLists";
import { PathwayAtService } from "../PracticeInbox/cells";

type CaseListPageProps = {
  list: Persistent<CasePage>;
  load: Load;
  what: string;
  /** What can be done with a case. */
  onOpen?: (row: CaseRow) => void;
  onClaim?: (row: CaseRow) => void;
  /**
   * Retrying calls this without an offset, paging with one, so the caller has to cope with both.
   */
  onFetch: (offset?: number) => void;
};

/**
 * These columns need no callbacks and can live outside the component, unlike the two that are
 * built from its props.
 */
const COLUMNS: Column<CaseRow>[] = [
  { title: "Patient", cell: (row) => <PatientCell patient={row.get("patient")} /> },
  { title: "Referrer", cell: (row) => <PersonCell person={row.get("doctor")} /> },
  {
    title: "Last updated",
    cell: (row) => <DateTimeCell rowData={{ raw: row }} metadata={{ columnName: "lastUpdated" }} />,
  },
  { title: "Pathway", cell: (row) => <PathwayAtService row={row} /> },
];

/** One of the practice's lists, page by page. It is drawn again only for what has changed: its callbacks are steady. */
export const CaseListPage = memo(function CaseListPage(props: CaseListPageProps): ReactElement {
  const { list, load, what, onOpen, onClaim, onFetch } = props;
  const id: Column<CaseRow> = {
    title: "Case ID",
    // Without a way to open the case the ID is plain text, so no link leads nowhere.
    cell: (row) => (onOpen ? <TextLink onClick={() => onOpen(row)}>{row.get("id")}</TextLink> : row.get("id")),
  };
  const claim: Column<CaseRow> = {
    title: "",
    // The visible text is the same in each row, so the label adds the ID: "Claim case 12" for case
    // 12.
    cell: (row) => (
      <Button size="small" aria-label={`Claim case ${row.get("id")}`} onClick={() => onClaim?.(row)}>
        Claim
      </Button>
    ),
  };
  return (
    <TablePage
      columns={[id, ...COLUMNS, ...(onClaim ? [claim] : [])]}
      rows={list.get("items")}
      what={what}
      load={load}
      onRetry={() => onFetch()}
      offset={list.get("offset")}
      max={list.get("max")}
      count={list.get("count")}
      onFetchAtOffset={onFetch}
    />
  );
});
