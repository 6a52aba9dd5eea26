import type { ReactElement } from "react";
import { later } from "../../../utils/pages/later";
import { ChartFrame } from "./ChartFrame";
import type { TimePlotProps } from "./TimePlot";

const TimePlot = later(async () => (await import("./TimePlot")).TimePlot, { ahead: false });

type TimeChartProps = TimePlotProps & {
  /** What a screen reader calls the chart. */
  name: string;
  height?: number;
};

/** Lines and areas over days, or over the hours of a day. */
export function TimeChart({ name, height = 300, ...plot }: TimeChartProps): ReactElement {
  const names = plot.points.map((point) => point.name);
  return (
    <ChartFrame name={name} height={height} hover={plot.hover} figures={{ names, series: plot.series }}>
      <TimePlot {...plot} />
    </ChartFrame>
  );
}
