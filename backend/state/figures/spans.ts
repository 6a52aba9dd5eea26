import dayjs from "dayjs";
import type { State } from "../State";
import type { Period } from "./countedCases";

/** With its first day, as "DD-MM-YYYY". */
export type Span = Period & { date: string };

/** The days or months of a period, as far as they are in the recorded past. */
export function spansIn({ journal }: State, { from, to }: Period, unit: "day" | "month"): Span[] {
  const first = dayjs(Math.max(from, journal.beginning)).startOf(unit);
  const last = dayjs(Math.min(to - 1, Date.now())).startOf(unit);
  return Array.from({ length: Math.max(0, last.diff(first, unit) + 1) }, (_, index) => {
    const begin = first.add(index, unit);
    return { date: begin.format("DD-MM-YYYY"), from: begin.valueOf(), to: begin.add(1, unit).valueOf() };
  });
}

/** How many of the times lie before the end of each span. */
export function countUntil(spans: Span[], times: number[]): number[] {
  const sorted = times.toSorted((a, b) => a - b);
  let count = 0;
  return spans.map(({ to }) => {
    while (count < sorted.length && Number(sorted[count]) < to) count += 1;
    return count;
  });
}
