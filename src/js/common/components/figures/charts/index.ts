export { CategoryChart } from "./CategoryChart";
export { dayPoints } from "./dayPoints";
export type { Series } from "./series";
export { TimeChart } from "./TimeChart";
export type { TimePoint, TimeSeries } from "./TimePlot";
