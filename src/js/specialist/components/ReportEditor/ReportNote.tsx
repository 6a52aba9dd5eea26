/*
 * Warns the specialist about patients as readers: the general note is shown for each case, the one
 * about a text message only when sendReportToPatientViaSms is set.
 */
import type { ReactElement } from "react";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import classes from "./ReportEditor.module.css";

/** Who else reads what is written. */
export function ReportNote({ call }: { call: CaseRecord }): ReactElement {
  return (
    <>
      {call.sendReportToPatientViaSms && (
        <p className={classes.note}>The patient can read this report, too: a text message tells them of it.</p>
      )}
      <p className={classes.note}>
        Please note: Information sent through Vornalix may be visible to patients once the report is filed into their
        Electronic Medical Record
      </p>
    </>
  );
}
