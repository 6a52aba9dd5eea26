/*
 * Draws a list of numbers as horizontal bars with Recharts. The bars carry no names of their own:
 * the caller lists those beside the chart, in the same order.
 */
import type { ReactElement } from "react";
import { Bar, BarChart, CartesianGrid, Legend, ResponsiveContainer, XAxis, YAxis } from "recharts";
import { AXIS, GRID, LEGEND, STILL } from "../../../common/components/figures/charts/look";

type RankedBarsProps = { label: string; values: readonly number[] };

/** From top to bottom; the axis and the legend take the lowest 50 pixels. */
export function RankedBars({ label, values }: RankedBarsProps): ReactElement {
  // The index serves as the category, so equal values still get a bar each: 7, 8, 20 become places
  // 0, 1, 2. The category axis is kept to one pixel without ticks, as the labels stand outside.
  return (
    <ResponsiveContainer width="100%" height="100%">
      <BarChart
        layout="vertical"
        data={values.map((value, place) => ({ place, value }))}
        margin={{ top: 0, right: 16, bottom: 0, left: 0 }}
        barCategoryGap="30%"
        accessibilityLayer={false}
      >
        <CartesianGrid {...GRID} vertical horizontal={false} />
        <XAxis {...AXIS} type="number" height={26} />
        <YAxis type="category" dataKey="place" width={1} tick={false} tickLine={false} />
        {/* Below the labels, too. */}
        <Legend {...LEGEND} height={24} wrapperStyle={{ left: -150, right: 0, width: "auto" }} />
        <Bar dataKey="value" name={label} fill="var(--blue)" {...STILL} />
      </BarChart>
    </ResponsiveContainer>
  );
}
