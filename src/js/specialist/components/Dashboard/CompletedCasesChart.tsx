import dayjs from "dayjs";
import type { ReactElement } from "react";
import { Area, AreaChart, CartesianGrid, Legend, ResponsiveContainer, XAxis, YAxis } from "recharts";
import type { DashboardData } from "../../../common/records/DashboardData";

type CompletedCasesChartProps = Required<NonNullable<DashboardData["completedCases"]>>;

const DAY = "DD-MM-YYYY";

const SERIES = [
  ["mine", "My cases", "var(--accent)"],
  ["service", "All service cases", "var(--blue)"],
] as const;

/** Days since the service began stand where they fall in time; everything else comes as it is named. */
export function CompletedCasesChart({ timePeriods, counts, serviceCounts }: CompletedCasesChartProps): ReactElement {
  const days = timePeriods.map((period) => dayjs(period, DAY, true));
  const isTimeAxis = days.length > 0 && days.every((day) => day.isValid());
  const points = timePeriods.map((period, index) => ({
    period: isTimeAxis ? days[index]?.valueOf() : period,
    mine: counts[index] ?? 0,
    service: serviceCounts[index] ?? 0,
  }));
  return (
    <ResponsiveContainer width="100%" height="100%">
      <AreaChart data={points} margin={{ top: 8, right: 16, bottom: 0, left: -16 }} style={{ pointerEvents: "none" }}>
        <CartesianGrid vertical={false} stroke="var(--line)" />
        {isTimeAxis ? (
          <XAxis
            dataKey="period"
            type="number"
            scale="time"
            domain={["dataMin", "dataMax"]}
            tickCount={5}
            tickFormatter={(time: number) => dayjs(time).format(DAY)}
          />
        ) : (
          <XAxis dataKey="period" interval="equidistantPreserveStart" />
        )}
        <YAxis allowDecimals={false} />
        <Legend itemSorter={null} />
        {SERIES.map(([key, name, colour]) => (
          <Area key={key} dataKey={key} name={name} stroke={colour} fill={colour} fillOpacity={0.3} dot={false} />
        ))}
      </AreaChart>
    </ResponsiveContainer>
  );
}
