/*
 * Lets the user narrow the referred patients by period and by status. It holds no state: what is
 * shown is derived from the params, and each choice goes up through onUpdate with only the fields
 * it changes. The period may be left unchosen, in which case the days depend on the ticked
 * statuses.
 */
import { Checkbox } from "antd";
import dayjs, { type Dayjs } from "dayjs";
import { type ReactElement, useId } from "react";
import { DateField } from "../../../common/components/controls/DateField";
import {
  type OutcomeParams,
  PATIENT_FLOW_STATUSES,
  type PatientFlowStatus,
} from "../../../common/records/cases/PatientFlow";
import { toggled } from "../../../common/utils/store/toggled";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { daysWithin, referralPeriods } from "../../../common/utils/times/periods";
import { referralPeriod } from "../../utils/referralPeriod";
import { ChoiceButton, StyledButtonGroup } from "../ServiceAnalytics";
import classes from "./ServiceOutcomes.module.css";

type OutcomeFilterProps = { params: OutcomeParams; onUpdate: (changed: Partial<OutcomeParams>) => void };

/**
 * Parses strictly: a text that doesn't fit the format exactly gives an invalid day instead of a
 * guessed one.
 */
const dayOf = (shown: string): Dayjs => dayjs(shown, SHOWN_DATE, true);

/** When patients were referred, and how far they are. */
export function OutcomeFilter({ params, onUpdate }: OutcomeFilterProps): ReactElement {
  const { statuses, startDate, endDate } = params;
  const unchosen = referralPeriod(statuses);
  // Days that are null in the params are filled in from the unchosen period, so start and end can
  // be shown and compared in any case.
  const { from: start, to: end } = daysWithin(unchosen, { from: startDate, to: endDate });
  const [first, last] = [dayOf(start), dayOf(end)];
  const labelId = useId();

  /** A day that nobody has chosen goes on following the calendar, and so do those that the list begins with. */
  const choose = (from: string, to: string): void => {
    const isUnchosen = from === unchosen.start && to === unchosen.end;
    // A day that equals the one on show keeps its stored value, which may be null. If 1 to 31
    // March is shown unchosen and the last day is moved to the 20th, only the end is stored and
    // the start remains null.
    const days = { startDate: from === start ? startDate : from, endDate: to === end ? endDate : to };
    onUpdate(isUnchosen ? { startDate: null, endDate: null } : days);
  };
  // The days are compared as text above, so both have to be written in the same format as start
  // and end. With 1 to 10 March on show, picking the 15th as first day passes the 15th twice.
  const chooseDays = (from: Dayjs, to: Dayjs): void => choose(from.format(SHOWN_DATE), to.format(SHOWN_DATE));
  const toggle = (status: PatientFlowStatus): void => {
    const chosen = toggled(statuses, status);
    // Unticking the last status would leave an empty list, so that press is ignored and the box
    // stays ticked.
    if (chosen.length > 0) onUpdate({ statuses: chosen });
  };
  return (
    <div className={classes.filter}>
      <div className={classes.line}>
        <span id={labelId}>Show cases between: </span>
        <StyledButtonGroup aria-labelledby={labelId} className={classes.periods}>
          {referralPeriods.map((period) => (
            <ChoiceButton
              key={period.label}
              active={period.start === start && period.end === end}
              onClick={() => choose(period.start, period.end)}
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
          // The other day comes along rather than stand on the wrong side of this one.
          onChange={(day) => day && chooseDays(day, last.isBefore(day) ? day : last)}
        />
        to
        <DateField
          allowClear={false}
          aria-label="Last day"
          format="DD-MM-YYYY"
          value={last}
          onChange={(day) => day && chooseDays(first.isAfter(day) ? day : first, day)}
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
