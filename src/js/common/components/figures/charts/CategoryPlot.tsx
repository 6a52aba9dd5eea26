/*
 * Draws grouped bars with recharts. The series arrive as columns of values and are turned into one
 * row per category, from which each bar reads its own place.
 */
import type { ReactElement } from "react";
import {
  Bar,
  BarChart,
  CartesianGrid,
  Legend,
  ResponsiveContainer,
  XAxis,
  type XAxisTickContentProps,
  YAxis,
} from "recharts";
import classes from "./ChartFrame.module.css";
import { AXIS, GRID, LEGEND, STILL } from "./look";
import type { Series } from "./series";

export type CategoryPlotProps = { categories: readonly string[]; series: readonly Series[] };

const NAME_HEIGHT = 44;

/** Broken where it would run into its neighbours. */
function CategoryName({ x, y, width, payload, visibleTicksCount }: XAxisTickContentProps): ReactElement {
  // Six names on an axis 600 wide get 100 each; the box starts 50 left of the tick, which centres
  // the name under it.
  const room = Number(width) / visibleTicksCount;
  return (
    <foreignObject className={classes.place} x={Number(x) - room / 2} y={y} width={room} height={NAME_HEIGHT}>
      <div className={classes.category}>{payload.value}</div>
    </foreignObject>
  );
}

export function CategoryPlot({ categories, series }: CategoryPlotProps): ReactElement {
  // Series [1, 2] and [3, 4] become rows with values [1, 3] and [2, 4]; the path "values[1]" then
  // reads the second series. The gap is left on both sides of a category: 30 % for one series, 10
  // % for two, so a bar keeps its width.
  const bars = categories.map((category, index) => ({ category, values: series.map(({ values }) => values[index]) }));
  return (
    <ResponsiveContainer width="100%" height="100%">
      <BarChart
        data={bars}
        margin={{ top: 0, right: 8, bottom: 0, left: 0 }}
        // Each bar has 40 % of its category.
        barCategoryGap={`${50 - 20 * series.length}%`}
        barGap={0}
        accessibilityLayer={false}
      >
        <CartesianGrid {...GRID} />
        <XAxis dataKey="category" interval={0} height={NAME_HEIGHT} tick={CategoryName} />
        <YAxis {...AXIS} width="auto" padding={{ top: 50 }} />
        <Legend {...LEGEND} />
        {series.map(({ name, colour }, index) => (
          <Bar key={name} dataKey={`values[${index}]`} name={name} fill={colour} {...STILL} />
        ))}
      </BarChart>
    </ResponsiveContainer>
  );
}
