/*
 * A searchable, paged list of organisations from which one is selected. Page, results and
 * selection all come from `found`, and searching, turning pages and selecting go out as callbacks,
 * so the list shows a change only when a new `found` arrives. Before another row is selected,
 * unsaved work on the current one is asked about. `load` decides through Loaded what stands in
 * place of the rows.
 */
import { Input } from "antd";
import type { ReactElement, ReactNode } from "react";
import type { Id } from "../../../records/people/UserRecord";
import { isSameId } from "../../../reducers/caseRows";
import type { Load } from "../../../reducers/loads";
import { rowPresses } from "../../../utils/screen/rowPresses";
import { classNames } from "../../../utils/screen/styled";
import type { Holding } from "../../../utils/store/holding";
import { mayLeave, type WorkName } from "../../../utils/typing/unsavedWork";
import { DashboardPanel } from "../../DashboardPanel";
import { EmptyListNotice } from "../../lists/EmptyListNotice";
import { Loaded } from "../../lists/Loaded";
import { PageButtons } from "../../lists/PagedTable/PageButtons";
import { ResponsiveTable } from "../../lists/ResponsiveTable";
import classes from "./OrganisationSearch.module.css";

type Organisation = Holding<{ id: Id; name: string; removed?: boolean }>;

/** How the slice holds them. */
type Found<Row> = Holding<{
  /**
   * Null while there is no result; the list then has no rows and a count of 0. `count` is the
   * total over all pages, while `items` are the rows shown.
   */
  result: Holding<{ items: Iterable<Row>; count: number }> | null;
  selectedItem: Holding<{ id: Id }> | null;
  /** Counts pages. */
  searchOffset: number;
  /**
   * How many rows a page has. The page buttons divide by it, so it must not be 0.
   */
  searchMax: number;
}>;

type OrganisationSearchProps<Row> = {
  title: string;
  /**
   * Serves as both the placeholder and the accessible name of the search field.
   */
  searchedBy: string;
  /** What the rows are. */
  what: string;
  load: Load;
  found: Found<Row>;
  /** What may be typed about the selected one, and goes with it. */
  work: WorkName;
  /** What a row says besides the name. */
  marks?: (row: Row) => ReactNode;
  onSearch: (keyword: string) => void;
  /**
   * Takes a page counted from 0, not a row offset. Also called with the current page to retry a
   * load.
   */
  onTurnTo: (page: number) => void;
  onSelect: (row: Row) => void;
};

/** All organisations of one kind, by their names. One of them is selected for what stands beside the list. */
export function OrganisationSearch<Row extends Organisation>(props: OrganisationSearchProps<Row>): ReactElement {
  const { title, searchedBy, what, load, found, work, marks, onSearch, onTurnTo, onSelect } = props;
  // `searchOffset` is a page, but PageButtons counts in rows, so it is multiplied on the way in
  // and divided on the way out. With 20 rows a page, page 2 goes in as offset 40, and a press that
  // asks for offset 60 calls `onTurnTo(3)`.
  const [page, max, result] = [found.get("searchOffset"), found.get("searchMax"), found.get("result")];
  const selectedId = found.get("selectedItem")?.get("id");
  // `items` is only known to be iterable, so it is spread into an array for `length` and `map`.
  const rows = [...(result?.get("items") ?? [])];
  async function select(row: Row): Promise<void> {
    // Pressing the selected row again leaves nothing behind, so it passes without the question,
    // and `onSelect` is still called. For another row `mayLeave` has to agree first; if it does
    // not, the selection stays as it is.
    if (isSameId(row.get("id"), selectedId) || (await mayLeave(work))) onSelect(row);
  }
  return (
    <DashboardPanel title={title} collapsible>
      <Input.Search
        className={classes.search}
        placeholder={searchedBy}
        aria-label={searchedBy}
        enterButton="Search"
        onSearch={(keyword) => onSearch(keyword)}
      />
      <Loaded
        load={load}
        what={what}
        onRetry={() => onTurnTo(page)}
        isEmpty={rows.length === 0}
        empty={<EmptyListNotice glyph="warning">{"No\u00a0item\u00a0"}</EmptyListNotice>}
      >
        <ResponsiveTable className={classes.table}>
          <tbody>
            {rows.map((row) => {
              const isSelected = isSameId(row.get("id"), selectedId);
              // Removed organisations stay in the list and can be selected; they differ by class
              // and tooltip. `aria-current` is undefined rather than false, which leaves the
              // attribute out. `tabIndex` lets the keyboard reach a row, which by itself takes no
              // focus.
              return (
                <tr
                  key={row.get("id")}
                  className={classNames(isSelected && "selected", row.get("removed") && classes.removed)}
                  aria-current={isSelected || undefined}
                  title={row.get("removed") ? "Removed" : undefined}
                  tabIndex={0}
                  {...rowPresses(() => select(row))}
                >
                  <td>{row.get("name")}</td>
                  {marks && <td className={classes.marks}>{marks(row)}</td>}
                </tr>
              );
            })}
          </tbody>
        </ResponsiveTable>
      </Loaded>
      <PageButtons
        small
        mostNumbers={10}
        offset={page * max}
        max={max}
        count={result?.get("count") ?? 0}
        onFetchAtOffset={(offset) => onTurnTo(offset / max)}
      />
    </DashboardPanel>
  );
}
