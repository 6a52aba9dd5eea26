/*
 * Offers the kinds of report as radio buttons, each with an explanation beside it, and passes the
 * chosen one up through onEdit. The options come from a fixed list; the report's practices decide
 * which of them can be picked.
 */
import { Radio } from "antd";
import type { ReactElement } from "react";
import { InfoTip } from "../../../common/components/controls/InfoTip";
import { REPORT_DATA_TYPE } from "../ReportsComponent/reportTypes";
import { FormSection, type SectionProps } from "./FormSection";
import classes from "./ReportConfig.module.css";

/** What the report is about. Practices have one about their people alone. */
export function ReportType({ report, onEdit }: SectionProps): ReactElement {
  // An empty list counts as none. With one practice in it, each type but UserReport is disabled; a
  // type disabled in the list itself stays so either way.
  const hasPractices = Boolean(report.practices?.length);
  return (
    <FormSection heading="Report Type">
      <Radio.Group
        className={classes.choices}
        aria-label="Report Type"
        value={report.reportDataType}
        onChange={({ target }) => onEdit({ reportDataType: target.value })}
      >
        {REPORT_DATA_TYPE.map(({ value, label, tooltip, disabled }) => (
          <div key={value} className={classes.type}>
            <Radio value={value} disabled={disabled || (hasPractices && value !== "UserReport")}>
              {label}
            </Radio>
            <InfoTip about={label}>{tooltip}</InfoTip>
          </div>
        ))}
      </Radio.Group>
    </FormSection>
  );
}
