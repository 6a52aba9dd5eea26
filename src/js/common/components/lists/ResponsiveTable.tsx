import type { ReactElement, TableHTMLAttributes } from "react";
import { classNames } from "../../utils/screen/styled";
import classes from "./ResponsiveTable.module.css";

/**
 * A compact table that scrolls sideways on a narrow screen. A row of class "selected" is the chosen one, one of class
 * "buttons" holds its actions; "labels" in a cell stand at its right end, or under its text where room is scarce.
 */
export function ResponsiveTable({ className, ...attributes }: TableHTMLAttributes<HTMLTableElement>): ReactElement {
  return (
    <div className={classes.scroller}>
      <table {...attributes} className={classNames(classes.table, className)} />
    </div>
  );
}
