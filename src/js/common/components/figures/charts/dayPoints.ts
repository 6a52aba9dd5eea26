import dayjs from "dayjs";
import "../../../utils/times/dates";
import type { TimePoint } from "./TimePlot";

/** For days written "DD-MM-YYYY". */
export const dayPoints = (days: Iterable<string>): TimePoint[] =>
  Array.from(days, (name) => ({ name, at: dayjs(name, "DD-MM-YYYY", true).valueOf() }));
