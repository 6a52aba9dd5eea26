/*
 * Draws three series over the hours in which the service works: total, maximum and average number
 * of cases. The service's opening hours set the axis, and the figures are looked up for each of
 * them. Nothing is drawn until both figures and service are there.
 */
import type { List } from "immutable";
import { memo } from "react";
import { TimeChart } from "../../../common/components/figures/charts";
import type { CasesByHour } from "../../../common/records/figures/ReferrerStatistics";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import type { FiguresService } from "./FiguresService";
import { openHours } from "./openHours";

type CasesByHourChartProps = { data?: List<Persistent<CasesByHour>> | null; service?: FiguresService | null };

/** At what time of the service's working day cases come in. */
export const CasesByHourChart = memo(function CasesByHourChart({ data, service }: CasesByHourChartProps) {
  if (!data || !service) return null;
  const hours = openHours(service);
  const known = new Map(plain<CasesByHour[]>(data).map((entry) => [entry.hour, entry]));
  // An hour without an entry counts as 0: with hours 9 and 10 and an entry of 4 for 9 alone, the
  // values are 4 and 0. Entries outside the working hours are left out.
  const valuesOf = (figure: "count" | "max" | "mean"): number[] => hours.map((hour) => known.get(hour)?.[figure] ?? 0);
  return (
    <TimeChart
      name="Cases received during working hours"
      points={hours.map((hour) => ({ at: hour, name: `${String(hour).padStart(2, "0")}:00` }))}
      mostNamed={24}
      series={[
        { name: "Total no. of cases per hour", colour: "#2b7294", values: valuesOf("count"), area: true },
        { name: "Maximum no. of cases per hour in one working day", colour: "#d93a96", values: valuesOf("max") },
        { name: "Average no. of cases per hour", colour: "#8dbbca", values: valuesOf("mean"), decimals: 1 },
      ]}
    />
  );
});
