/*
 * Asks how often a report goes out and, where the type needs it, on which day. The chosen type
 * decides what is shown next: a count for repeating reports, a calendar date for a single one, a
 * numbered day for weeks and months. Each answer goes up through onEdit, and the values shown come
 * back in the report.
 */
import type { ReactElement } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";
import type { ReportDateType } from "../../../common/records/administration/ScheduledReportConfig";
import { ukTime } from "../../../common/utils/times/ukTime";
import { DATE_TYPE, WEEKS } from "../ReportsComponent/reportTypes";
import { CountBox } from "./CountBox";
import { FormSection, type SectionProps } from "./FormSection";
import classes from "./ReportConfig.module.css";
import { ReportDay } from "./ReportDay";
import { MOST } from "./reportRules";

/**
 * Matches the empty string used while nothing is chosen; being disabled, it can be shown but not
 * picked.
 */
const UNCHOSEN = { value: "", label: "", disabled: true };
/**
 * A select deals in text, so the day numbers become strings here and Number turns them back on the
 * way to sendDay: Tues is "2" in the list and 2 in the report.
 */
const WEEK_DAYS = WEEKS.map(({ value, label }) => ({ value: String(value), label }));
/** Every month has them. */
const MONTH_DAYS = Array.from({ length: 28 }, (_, index) => ({ value: String(index + 1), label: String(index + 1) }));

/** How often the report is sent, and on which day. */
export function Cadence({ report, hasError, onEdit }: SectionProps & { hasError: boolean }): ReactElement {
  const { dateType, cadence, sendDate, sendDay } = report;
  const unit = DATE_TYPE.find(({ value }) => value === dateType)?.unit;
  // Everything that hangs on the type is cleared with it, as the same value would mean something
  // else: sendDay 2 is a Tuesday under Weeks and the second of the month under Months. A repeating
  // type starts at a cadence of 1, a single report has none.
  const choose = (chosen: ReportDateType): void =>
    onEdit({
      dateType: chosen,
      cadence: chosen === "OneTime" ? null : 1,
      sendDate: null,
      fromDate: null,
      toDate: null,
      sendDay: null,
      dateRange: null,
    });
  // Days needs no send day. A single report can only be dated after today, with today taken from
  // UK time.
  return (
    <FormSection heading="Cadence">
      <LabelledField label="Select how often you would like the report to be sent">
        {(id) => (
          <PlainSelect
            id={id}
            className={classes.choice}
            options={[UNCHOSEN, ...DATE_TYPE]}
            value={dateType ?? ""}
            onChange={(chosen) => choose(chosen as ReportDateType)}
          />
        )}
      </LabelledField>
      {dateType && dateType !== "OneTime" && (
        <div className={classes.line}>
          Every
          <CountBox
            aria-label={`Every so many ${unit}`}
            hasError={hasError}
            value={cadence}
            onChange={(typed) => onEdit({ cadence: typed })}
          />
          {unit} (1 ~ {MOST[dateType]})
        </div>
      )}
      {dateType && dateType !== "Days" && (
        <LabelledField label="Send Date">
          {(id) =>
            dateType === "OneTime" ? (
              <ReportDay
                id={id}
                value={sendDate}
                disabledDate={(day) => !day.isAfter(ukTime(), "day")}
                onChange={(day) => onEdit({ sendDate: day })}
              />
            ) : (
              <PlainSelect
                id={id}
                className={classes.choice}
                options={[UNCHOSEN, ...(dateType === "Weeks" ? WEEK_DAYS : MONTH_DAYS)]}
                value={String(sendDay ?? "")}
                onChange={(day) => onEdit({ sendDay: Number(day) })}
              />
            )
          }
        </LabelledField>
      )}
    </FormSection>
  );
}
