import type { ReactElement } from "react";
import type { Period } from "../../../common/utils/times/periods";
import { ChoiceButton, StyledButtonGroup } from "../../../service/containers/ServiceAnalytics/StyledButtonGroup";
import { DateField, DateSelector } from "./DateField";
import classes from "./PeriodFilter.module.css";

type DateRange = { from: string; to: string };

export type PeriodFilterProps = {
  periods: readonly Period[];
  /** As DD/MM/YYYY, also while half typed. */
  start?: string | null;
  end?: string | null;
  /** Hears of every click and every keystroke; the texts may be no dates yet. */
  onUpdateDateFilter: (range: DateRange) => void;
};

/** Chooses a stretch of days: one of the given periods, or any two dates. */
export function PeriodFilter({ periods, start, end, onUpdateDateFilter }: PeriodFilterProps): ReactElement {
  const from = start ?? "";
  const to = end ?? "";
  return (
    // As wide as the row of periods.
    <div className={classes.filter} style={{ width: 100 * periods.length }}>
      <StyledButtonGroup aria-label="Period">
        {periods.map((period) => (
          <ChoiceButton
            key={period.label}
            active={period.start === from && period.end === to}
            onClick={() => onUpdateDateFilter({ from: period.start, to: period.end })}
          >
            {period.label}
          </ChoiceButton>
        ))}
      </StyledButtonGroup>
      <DateSelector>
        <DateField
          aria-label="First day"
          value={from}
          onChange={(event) => onUpdateDateFilter({ from: event.target.value, to })}
        />
        {" to "}
        <DateField
          aria-label="Last day"
          value={to}
          onChange={(event) => onUpdateDateFilter({ from, to: event.target.value })}
        />
      </DateSelector>
    </div>
  );
}
