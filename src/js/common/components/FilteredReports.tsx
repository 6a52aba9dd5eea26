import { type ReactElement, type ReactNode, useDeferredValue } from "react";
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
  // What is typed into the filter comes first, and is not drawn again with them.
  const reports = useDeferredValue(children);
  return (
    <div className={classes.screen}>
      {heading}
      <div className={classes.columns}>
        <div className={classes.filter}>{filter}</div>
        <div className={classes.reports}>{reports}</div>
      </div>
    </div>
  );
}
