import type { ReactElement } from "react";
import { last30Days, newDays } from "../../../common/utils/periods";
import { DateFilter } from "./DateFilter";

type RecentDaysFilterProps = {
  /** Null as long as nobody has chosen it. */
  from: string | null;
  to: string | null;
  onChoose: (days: { from?: string; to?: string }) => void;
};

/** The last 30 days, unless others are chosen. */
export function RecentDaysFilter({ from, to, onChoose }: RecentDaysFilterProps): ReactElement {
  const shown = { from: from ?? last30Days.start, to: to ?? last30Days.end };
  return <DateFilter start={shown.from} end={shown.to} onUpdateDateFilter={(days) => onChoose(newDays(shown, days))} />;
}
