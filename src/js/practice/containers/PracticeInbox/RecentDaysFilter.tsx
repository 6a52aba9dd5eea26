import type { ReactElement } from "react";
import { last30Days } from "../PracticeAnalytics/periods";
import { DateFilter } from "./DateFilter";

type Days = { from: string; to: string };

type RecentDaysFilterProps = {
  /** Null as long as nobody has chosen it. */
  from: string | null;
  to: string | null;
  onChoose: (days: Partial<Days>) => void;
};

/** The last 30 days, unless others are chosen. The day that is not goes on following the calendar. */
export function RecentDaysFilter({ from, to, onChoose }: RecentDaysFilterProps): ReactElement {
  const shown = { from: from ?? last30Days.start, to: to ?? last30Days.end };
  const choose = (days: Days): void =>
    onChoose({ ...(days.from !== shown.from && { from: days.from }), ...(days.to !== shown.to && { to: days.to }) });
  return <DateFilter start={shown.from} end={shown.to} onUpdateDateFilter={choose} />;
}
