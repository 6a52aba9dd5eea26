import type { ReactElement } from "react";
import { last30Days, newDays, type Period, periods as usualPeriods } from "../../../common/utils/times/periods";
import { PeriodFilter } from "../PracticeAnalytics/PeriodFilter";

type RecentDaysFilterProps = {
  periods?: readonly Period[];
  /** Null as long as nobody has chosen it. */
  from: string | null;
  to: string | null;
  onChoose: (days: { from?: string; to?: string }) => void;
};

/** The last 30 days, unless others are chosen. */
export function RecentDaysFilter(props: RecentDaysFilterProps): ReactElement {
  const { periods = usualPeriods, from, to, onChoose } = props;
  const shown = { from: from ?? last30Days.start, to: to ?? last30Days.end };
  return (
    <PeriodFilter
      periods={periods}
      start={shown.from}
      end={shown.to}
      onUpdateDateFilter={(days) => onChoose(newDays(shown, days))}
    />
  );
}
