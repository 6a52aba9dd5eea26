import { Checkbox } from "antd";
import dayjs, { type Dayjs } from "dayjs";
import { type ReactElement, useId } from "react";
import { DateField } from "../../../common/components/DateField";
import { type OutcomeParams, PATIENT_FLOW_STATUSES, type PatientFlowStatus } from "../../../common/records/PatientFlow";
import { SHOWN_DATE } from "../../../common/utils/dates";
import { toggled } from "../../../common/utils/toggled";
import { last7Days, referralPeriods } from "../../../practice/containers/PracticeAnalytics/periods";
import { ChoiceButton, StyledButtonGroup } from "../ServiceAnalytics";
import classes from "./ServiceOutcomes.module.css";

type OutcomeFilterProps = { params: OutcomeParams; onUpdate: (changed: Partial<OutcomeParams>) => void };

/** When patients were referred, and how far they are. */
export function OutcomeFilter({ params, onUpdate }: OutcomeFilterProps): ReactElement {
  const { statuses, startDate, endDate } = params;
  const [start, end] = [startDate ?? last7Days.start, endDate ?? last7Days.end];
  const labelId = useId();

  /** The other day comes along rather than stand on the wrong side of this one. */
  const chooseDays = (first: Dayjs | null, last: Dayjs | null, chosen: Dayjs | null): void => {
    if (!first || !last || !chosen) return;
    const days = first.isAfter(last) ? [chosen, chosen] : [first, last];
    const [startDate = null, endDate = null] = days.map((day) => day.format(SHOWN_DATE));
    onUpdate({ startDate, endDate });
  };
  const toggle = (status: PatientFlowStatus): void => {
    const chosen = toggled(statuses, status);
    if (chosen.length > 0) onUpdate({ statuses: chosen });
  };
  const [first, last] = [start, end].map((day) => dayjs(day, SHOWN_DATE, true)) as [Dayjs, Dayjs];
  return (
    <div className={classes.filter}>
      <div className={classes.line}>
        <span id={labelId}>Show cases between: </span>
        <StyledButtonGroup aria-labelledby={labelId} className={classes.periods}>
          {referralPeriods.map((period) => (
            <ChoiceButton
              key={period.label}
              active={period.start === start && period.end === end}
              onClick={() => onUpdate({ startDate: period.start, endDate: period.end })}
            >
              {period.label}
            </ChoiceButton>
          ))}
        </StyledButtonGroup>
        <DateField
          allowClear={false}
          aria-label="First day"
          format="DD-MM-YYYY"
          value={first}
          onChange={(day) => chooseDays(day, last, day)}
        />
        to
        <DateField
          allowClear={false}
          aria-label="Last day"
          format="DD-MM-YYYY"
          value={last}
          onChange={(day) => chooseDays(first, day, day)}
        />
      </div>
      <fieldset className={classes.line}>
        <legend>Filter by status:</legend>
        {PATIENT_FLOW_STATUSES.map((status) => (
          <Checkbox key={status} checked={statuses.includes(status)} onChange={() => toggle(status)}>
            {status}
          </Checkbox>
        ))}
      </fieldset>
    </div>
  );
}
