import type { ReactElement, ReactNode } from "react";
import { InfoTip } from "../../../common/components/controls/InfoTip";
import type { ScheduledReportConfig } from "../../../common/records/administration/ScheduledReportConfig";
import classes from "./ReportConfig.module.css";

/** What every part of the form takes. */
export type SectionProps = {
  report: ScheduledReportConfig;
  onEdit: (fields: Partial<ScheduledReportConfig>) => void;
};

type FormSectionProps = { heading: string; tip?: string; children: ReactNode };

/** One of the form's questions, in a box of its own. */
export function FormSection({ heading, tip, children }: FormSectionProps): ReactElement {
  return (
    <section className={classes.section}>
      <div className={classes.heading}>
        <h2>{heading}</h2>
        {tip && <InfoTip about={heading}>{tip}</InfoTip>}
      </div>
      {children}
    </section>
  );
}
