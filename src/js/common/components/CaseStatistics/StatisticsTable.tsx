/*
 * Draws a table with one row per person, one column per kind of count, and a total below. Cases
 * that nobody has claimed get a row of their own on top. A count is a button that passes its
 * filter and the row's id to the owner, who fetches the cases and tells through `isShown` which
 * count is active. The table keeps no state of its own.
 */
import { Button } from "antd";
import type { List } from "immutable";
import type { ReactElement } from "react";
import type { CaseStatisticsRow, StatusFilter } from "../../records/figures/CaseStatistics";
import type { Id } from "../../records/people/UserRecord";
import { firstClick } from "../../utils/screen/firstClick";
import type { Persistent } from "../../utils/store/persistent";
import { ResponsiveTable } from "../lists/ResponsiveTable";
import classes from "./CaseStatistics.module.css";

type Row = Persistent<CaseStatisticsRow>;

export type CountColumn = { filter: StatusFilter; title: string; hint?: string };

type StatisticsTableProps = {
  columns: CountColumn[];
  statistics: List<Row>;
  /** What nobody has claimed can only be outstanding. */
  unassigned: Row | undefined;
  /** Its cases are listed. */
  isShown: (filter: StatusFilter, id: Id | null) => boolean;
  /**
   * The id is the row's own, and null stands for the unclaimed cases.
   */
  onShow: (filter: StatusFilter, id: Id | null) => void;
};

/** Each count leads to its cases. */
export function StatisticsTable(props: StatisticsTableProps): ReactElement {
  const { columns, statistics, unassigned, isShown, onShow } = props;
  const countButton = (row: Row, name: string, { filter, title }: CountColumn): ReactElement | undefined => {
    const [id, count] = [row.get("id"), row.get(filter)];
    // A missing count leaves the cell empty, while a count of 0 still gets its button.
    if (count === undefined) return undefined;
    // Sets both the look and `aria-pressed`, so the active count is told to screen readers as
    // well.
    const isActive = isShown(filter, id);
    return (
      <Button
        size="small"
        // Another type would be another element, and take the focus away from whoever has pressed it by key.
        type="link"
        className={isActive ? classes.active : undefined}
        aria-pressed={isActive}
        aria-label={`${count} ${title}, ${name}`}
        onClick={firstClick(() => onShow(filter, id))}
      >
        {count}
      </Button>
    );
  };
  // The unclaimed row joins the outstanding total only, matching the dashes in its other cells.
  // `push` returns a new list, so the `statistics` prop stays as it was.
  const totalOf = (filter: StatusFilter): number => {
    const rows = filter === "outstanding" && unassigned ? statistics.push(unassigned) : statistics;
    // Missing counts add 0: outstanding counts of 2 and 4 with 3 unclaimed give 9, and completed
    // counts of 5 and none give 5.
    return rows.reduce((sum, row) => sum + (row.get(filter) ?? 0), 0);
  };
  return (
    <ResponsiveTable className={classes.table}>
      <thead>
        <tr>
          <th>User</th>
          {columns.map(({ filter, title, hint }) => (
            <th key={filter} title={hint}>
              {title}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {unassigned && (
          <tr>
            <td>&lt;Unassigned&gt;</td>
            {columns.map((column) => (
              <td key={column.filter}>
                {column.filter === "outstanding" ? countButton(unassigned, "unassigned", column) : "-"}
              </td>
            ))}
          </tr>
        )}
        {statistics.map((row) => (
          <tr key={row.get("id")}>
            <td>{row.get("doctor")}</td>
            {columns.map((column) => (
              <td key={column.filter}>{countButton(row, row.get("doctor"), column)}</td>
            ))}
          </tr>
        ))}
      </tbody>
      <tfoot>
        <tr>
          <th scope="row">Total</th>
          {columns.map(({ filter }) => (
            <td key={filter}>{totalOf(filter)}</td>
          ))}
        </tr>
      </tfoot>
    </ResponsiveTable>
  );
}
