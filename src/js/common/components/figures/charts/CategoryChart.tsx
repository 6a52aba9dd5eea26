import type { ReactElement } from "react";
import { later } from "../../../utils/pages/later";
import type { CategoryPlotProps } from "./CategoryPlot";
import { ChartFrame } from "./ChartFrame";

const CategoryPlot = later(async () => (await import("./CategoryPlot")).CategoryPlot, { ahead: false });

type CategoryChartProps = CategoryPlotProps & {
  /** What a screen reader calls the chart. */
  name: string;
  height?: number;
  /** A table beside the chart has its numbers. */
  hasTable?: boolean;
};

/** Upright bars: one of each series for every category. */
export function CategoryChart({ name, height = 300, hasTable, ...plot }: CategoryChartProps): ReactElement {
  return (
    <ChartFrame name={name} height={height} figures={!hasTable && { names: plot.categories, series: plot.series }}>
      <CategoryPlot {...plot} />
    </ChartFrame>
  );
}
