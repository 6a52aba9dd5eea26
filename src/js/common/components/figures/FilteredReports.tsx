import type { ReactElement, ReactNode } from "react";
import classes from "./FilteredReports.module.css";

type FilteredReportsProps = {
  /** Whose figures they are. */
  heading: ReactNode;
  filter: ReactNode;
  /** The figures. */
  children: ReactNode;
};

/** The screen of an organisation's figures: beside them stands what they are narrowed to. */
export function FilteredReports({ heading, filter, children }: FilteredReportsProps): ReactElement {
  return (
    <div className={classes.screen}>
      {heading}
      <div className={classes.columns}>
        <div className={classes.filter}>{filter}</div>
        <div className={classes.reports}>{children}</div>
      </div>
    </div>
  );
}
