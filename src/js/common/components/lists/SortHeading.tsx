import type { ReactElement } from "react";
import classes from "./SortHeading.module.css";

type SortHeadingProps = {
  text: string;
  /** False while the table is sorted by another column. */
  order: "asc" | "desc" | false;
  className?: string;
  onClick: () => void;
};

/** A column's heading that sorts the table by it. */
export function SortHeading({ text, order, className, onClick }: SortHeadingProps): ReactElement {
  return (
    <th className={className} aria-sort={order ? (order === "asc" ? "ascending" : "descending") : undefined}>
      <button type="button" className={classes.sort} onClick={onClick}>
        {text}
        {order && <i className={`fa ${order === "asc" ? "fa-arrow-up" : "fa-arrow-down"}`} aria-hidden="true" />}
      </button>
    </th>
  );
}
