import dayjs from "dayjs";
import customParseFormat from "dayjs/plugin/customParseFormat";
import type { ReactElement } from "react";
import { Area, AreaChart, CartesianGrid, Legend, ResponsiveContainer, XAxis, YAxis } from "recharts";
import type { DashboardData } from "../../../common/records/DashboardData";

dayjs.extend(customParseFormat);

type CompletedCasesChartProps = Required<NonNullable<DashboardData["completedCases"]>>;

const DAY = "DD-MM-YYYY";

const MOST_DAYS_NAMED = 5;

/** The own line is the wider one: it shows on both sides of the other where they are the same. */
const SERIES = [
  ["mine", "My cases", "var(--accent)", 4],
  ["service", "All service cases", "var(--blue)", 1],
] as const;

/** Days since the service began stand where they fall in time; everything else comes as it is named. */
export function CompletedCasesChart(props: CompletedCasesChartProps): ReactElement {
  const { period, timePeriods, counts, serviceCounts } = props;
  const times = period === "Beginning" && timePeriods.map((day) => dayjs(day, DAY, true).valueOf());
  const points = timePeriods.map((name, index) => ({
    place: times ? times[index] : name,
    mine: counts[index] ?? 0,
    service: serviceCounts[index] ?? 0,
  }));
  return (
    <ResponsiveContainer width="100%" height="100%">
      <AreaChart data={points} margin={{ top: 8, right: 16, bottom: 0, left: -16 }} style={{ pointerEvents: "none" }}>
        <CartesianGrid vertical={false} stroke="var(--line)" />
        {times ? (
          <XAxis
            dataKey="place"
            type="number"
            scale="time"
            domain={["dataMin", "dataMax"]}
            ticks={times.filter((_, index) => index % Math.ceil(times.length / MOST_DAYS_NAMED) === 0)}
            tickFormatter={(time: number) => dayjs(time).format(DAY)}
          />
        ) : (
          // With room for the half of the last label, or it is left out.
          <XAxis dataKey="place" interval="equidistantPreserveStart" padding={{ right: 32 }} />
        )}
        <YAxis allowDecimals={false} />
        <Legend itemSorter={null} />
        {SERIES.map(([key, name, colour, width]) => (
          <Area
            key={key}
            dataKey={key}
            name={name}
            stroke={colour}
            strokeWidth={width}
            fill={colour}
            fillOpacity={0.3}
            dot={false}
            isAnimationActive={false}
          />
        ))}
      </AreaChart>
    </ResponsiveContainer>
  );
}
