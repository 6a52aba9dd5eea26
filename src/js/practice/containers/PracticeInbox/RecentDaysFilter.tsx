import type { ReactElement } from "react";
import {
  anyTime,
  type ChosenDays,
  daysWithin,
  last30Days,
  newDays,
  type Period,
  periods as usualPeriods,
} from "../../../common/utils/times/periods";
import { PeriodFilter, type PeriodFilterProps } from "../PracticeAnalytics/PeriodFilter";

const PERIODS = [...usualPeriods, anyTime];

type RecentDaysFilterProps = ChosenDays & {
  periods?: readonly Period[];
  /** What the list shows as long as nobody has chosen other days. */
  unchosen?: Period;
  onChoose: (days: ChosenDays) => void;
};

/** Whoever goes back to the days that a list begins with has chosen none: they follow the calendar again. */
export function RecentDaysFilter(props: RecentDaysFilterProps): ReactElement {
  const { periods = PERIODS, unchosen = last30Days, onChoose } = props;
  const shown = daysWithin(unchosen, props);
  const choose: PeriodFilterProps["onUpdateDateFilter"] = (days) => {
    const isUnchosen = days.from === unchosen.start && days.to === unchosen.end;
    onChoose(isUnchosen ? { from: null, to: null } : newDays(shown, days));
  };
  return <PeriodFilter periods={periods} start={shown.from} end={shown.to} onUpdateDateFilter={choose} />;
}
