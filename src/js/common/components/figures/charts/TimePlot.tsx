import type { ReactElement } from "react";
import {
  Area,
  CartesianGrid,
  ComposedChart,
  Legend,
  Line,
  ResponsiveContainer,
  Tooltip,
  XAxis,
  YAxis,
  type YAxisProps,
} from "recharts";
import { useMediaQuery } from "../../../utils/screen/useMediaQuery";
import { AXIS, GRID, LEGEND, STILL } from "./look";
import { type Series, writtenValue } from "./series";
import { spreadEvenly } from "./spreadEvenly";

export type TimePoint = {
  /** A number that grows with time. */
  at: number;
  name: string;
};

export type TimeSeries = Series & {
  /** It is a line otherwise. */
  area?: boolean;
  strokeWidth?: number;
  /** Measured on the right, from 0 to 100. */
  percentage?: boolean;
};

export type TimePlotProps = {
  points: readonly TimePoint[];
  series: readonly TimeSeries[];
  /** Each area stands on the one before it. */
  stacked?: boolean;
  /** What the values on the left are. */
  unit?: string;
  /** So many points at most are named, and fewer where they would overlap. */
  mostNamed?: number;
  /** The values of a point show while the pointer is at it. */
  hover?: boolean;
};

const TENS = Array.from({ length: 11 }, (_, index) => index * 10);

const title = (value: string, position: "insideLeft" | "insideRight"): YAxisProps["label"] => ({
  value,
  position,
  angle: -90,
  style: { textAnchor: "middle", fontSize: 11 },
});

export function TimePlot({ points, series, stacked, unit, mostNamed, hover }: TimePlotProps): ReactElement {
  const isNarrow = useMediaQuery("(max-width: 499px)");
  const named = spreadEvenly(points, mostNamed ?? (isNarrow ? 4 : 7));
  const names = new Map(points.map(({ at, name }) => [at, name]));
  const nameOf = (at: unknown): string => names.get(Number(at)) ?? "";
  const data = points.map(({ at }, index) => ({ at, values: series.map(({ values }) => values[index]) }));
  const hasPercentages = series.some(({ percentage }) => percentage);
  return (
    <ResponsiveContainer width="100%" height="100%">
      <ComposedChart
        data={data}
        // With room for the half of the last label, or it is left out.
        margin={{ top: 8, right: hasPercentages ? 0 : 32, bottom: 0, left: 0 }}
        accessibilityLayer={false}
      >
        <CartesianGrid {...GRID} />
        <XAxis
          {...AXIS}
          dataKey="at"
          type="number"
          domain={["dataMin", "dataMax"]}
          ticks={named.map(({ at }) => at)}
          tickFormatter={nameOf}
          interval="equidistantPreserveStart"
        />
        <YAxis {...AXIS} width={unit ? 56 : 40} label={unit && title(unit, "insideLeft")} />
        {hasPercentages && (
          <YAxis
            {...AXIS}
            yAxisId="percentage"
            orientation="right"
            width={56}
            domain={[0, 100]}
            allowDataOverflow
            ticks={TENS}
            label={title("Percentage (%)", "insideRight")}
          />
        )}
        {hover && (
          <Tooltip
            contentStyle={{ fontSize: 12 }}
            labelFormatter={nameOf}
            formatter={(value, name) => {
              const shown = series.find((one) => one.name === name);
              return writtenValue(shown, value);
            }}
            {...STILL}
          />
        )}
        <Legend {...LEGEND} />
        {series.map(({ name, colour, values, area, percentage, strokeWidth = area ? 1 : 2 }, index) => {
          const drawn = {
            dataKey: `values[${index}]`,
            name,
            stroke: colour,
            strokeWidth,
            yAxisId: percentage ? "percentage" : 0,
            connectNulls: true,
            // Alone, it would be a line of no length.
            dot: values.filter((value) => value !== null).length === 1,
            ...STILL,
          };
          return area ? (
            <Area
              key={drawn.dataKey}
              {...drawn}
              fill={colour}
              fillOpacity={0.3}
              legendType="rect"
              stackId={stacked ? "all" : undefined}
            />
          ) : (
            <Line key={drawn.dataKey} {...drawn} legendType="plainline" />
          );
        })}
      </ComposedChart>
    </ResponsiveContainer>
  );
}
