/*
 * Asks which days a report covers, in the form that suits how often it is sent: two dates for a
 * single report, a number of days for a daily one, and whole weeks or months for the others. The
 * range is kept in dateRange either as a named period or as a count, and WholeUnits tells the two
 * apart.
 */
import { Radio } from "antd";
import dayjs, { type Dayjs } from "dayjs";
import type { ReactElement } from "react";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { PRESENT, PREVIOUS } from "../../../common/utils/times/getConfigPeriod";
import { CountBox } from "./CountBox";
import { FormSection, type SectionProps } from "./FormSection";
import classes from "./ReportConfig.module.css";
import { ReportDay } from "./ReportDay";
import { LONGEST_PERIOD, MOST, mostDays } from "./reportRules";

type PeriodProps = SectionProps & { hasError: boolean };

/** Stands for any number of them. */
const LAST = 1;

/** The days that the report covers. */
export function ReportingPeriod(props: PeriodProps): ReactElement | null {
  const { dateType } = props.report;
  // Without a type there is no telling which question to ask, so the section is left out.
  if (!dateType) return null;
  const Period = { OneTime: ChosenDays, Days: LastDays, Weeks: WholeWeeks, Months: WholeMonths }[dateType];
  return (
    <FormSection heading="Reporting Period">
      <div>Date Range</div>
      <Period {...props} />
    </FormSection>
  );
}

function ChosenDays({ report, hasError, onEdit }: PeriodProps): ReactElement {
  const { sendDate, fromDate, toDate } = report;
  const field = {
    status: hasError ? ("error" as const) : undefined,
    // The period has to end before the report is sent: with a send date of 15/01/2024, the 14th
    // can be picked and the 15th cannot. Until there is a send date, no day is ruled out.
    disabledDate: (day: Dayjs) => Boolean(sendDate) && !day.isBefore(dayjs(sendDate, SHOWN_DATE, true), "day"),
  };
  return (
    <div className={classes.line}>
      <ReportDay {...field} aria-label="First day" value={fromDate} onChange={(day) => onEdit({ fromDate: day })} />
      to
      <ReportDay {...field} aria-label="Last day" value={toDate} onChange={(day) => onEdit({ toDate: day })} />
      <Hint most={LONGEST_PERIOD} />
    </div>
  );
}

/**
 * The limit shown depends on the cadence, so it changes as the count in the Cadence section is
 * typed.
 */
function LastDays({ report, hasError, onEdit }: PeriodProps): ReactElement {
  return (
    <div className={classes.line}>
      Last
      <CountBox
        aria-label="Last days"
        hasError={hasError}
        value={report.dateRange}
        onChange={(typed) => onEdit({ dateRange: typed })}
      />
      days <Hint most={mostDays(report.cadence)} />
    </div>
  );
}

/**
 * Defined once outside the render, as a component made anew each time would be mounted afresh and
 * the count box would lose focus at each key.
 */
const WholeWeeks = (props: PeriodProps): ReactElement => <WholeUnits {...props} unit="week" most={MOST.Weeks} />;
const WholeMonths = (props: PeriodProps): ReactElement => <WholeUnits {...props} unit="month" most={MOST.Months} />;

function WholeUnits({
  report: { dateRange },
  hasError,
  onEdit,
  unit,
  most,
}: PeriodProps & { unit: "week" | "month"; most: number }): ReactElement {
  const isNamed = dateRange === PREVIOUS || dateRange === PRESENT;
  // An emptied box leaves "", which still counts as a number being typed, so Last stays selected;
  // only null or undefined means that nothing was chosen.
  const isCounted = !isNamed && dateRange !== null && dateRange !== undefined;
  // The group knows one value for all counts: a range of "5" selects Last and shows 5 in the box.
  // A named period locks the box and shows 1 there, and picking Last then stores 1. With nothing
  // chosen the box is open, so typing a number selects Last by itself.
  return (
    <Radio.Group
      className={classes.choices}
      aria-label="Date Range"
      value={isCounted ? LAST : dateRange}
      onChange={({ target }) => onEdit({ dateRange: target.value })}
    >
      <Radio value={PREVIOUS}>Previous {unit}</Radio>
      <Radio value={PRESENT}>This {unit}</Radio>
      <div className={classes.line}>
        <Radio value={LAST}>Last</Radio>
        <CountBox
          aria-label={`Last ${unit}s`}
          hasError={hasError}
          disabled={isNamed}
          value={isNamed ? LAST : dateRange}
          onChange={(typed) => onEdit({ dateRange: typed })}
        />
        {unit}s <Hint most={most} />
      </div>
    </Radio.Group>
  );
}

function Hint({ most }: { most: number }): ReactElement {
  return <span className={classes.hint}>(1 ~ {most})</span>;
}
