import type { ReactElement } from "react";
import classes from "./ReportEditor.module.css";

export function ReportNote(): ReactElement {
  return (
    <p className={classes.note}>
      Please note: Information sent through Vornalix may be visible to patients once the report is filed into their
      Electronic Medical Record
    </p>
  );
}
