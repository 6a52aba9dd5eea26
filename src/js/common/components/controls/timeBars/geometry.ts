/** All times are in minutes after midnight. */
export type ShownRange = { from: number; to: number };
export type Now = { today: string; minutes: number };
export type SlotTimes = { startTime: number; endTime: number };
export type Grip = "whole" | "start" | "end";

export const QUARTER = 15;
const HOUR = 60;

const between = (least: number, value: number, most: number): number => Math.min(most, Math.max(least, value));
const snap = (minutes: number, step = QUARTER): number => step * Math.round(minutes / step);

/** How far along the grid a time lies, in percent; what is not shown lies at its ends. */
export function placeOf(minutes: number, { from, to }: ShownRange): number {
  return (100 * (between(from, minutes, to) - from)) / (to - from);
}

/** The range cut at every full `step`, so that full hours keep their lines when the range begins between them. */
export function cellsOf({ from, to }: ShownRange, step: number): ShownRange[] {
  const cells: ShownRange[] = [];
  for (let start = from; start < to; ) {
    const end = Math.min(to, (Math.floor(start / step) + 1) * step);
    cells.push({ from: start, to: end });
    start = end;
  }
  return cells;
}

type SlotState = { started: boolean; startMovable: boolean; endMovable: boolean; active: boolean };

/** What can still be changed of a slot that begins on that day. */
export function stateOf(day: string, { startTime, endTime }: SlotTimes, { today, minutes }: Now): SlotState {
  const isToday = day === today;
  const startMovable = day > today || (isToday && startTime > minutes);
  const endMovable = day > today || (isToday && endTime > minutes);
  return {
    started: day < today || (isToday && startTime < minutes),
    startMovable,
    endMovable,
    active: startMovable || endMovable,
  };
}

/**
 * The times of a slot that was dragged, or pulled at one end, by so many minutes; null when they stay as they are.
 * What lies outside the shown range stays there until it is brought in.
 */
export function timesAfter(slot: SlotTimes, grip: Grip, by: number, range: ShownRange): SlotTimes | null {
  const { startTime: from, endTime: to } = slot;
  const earliest = Math.min(from, range.from);
  const latest = Math.max(to, range.to);
  let [startTime, endTime] = [from, to];
  if (by === 0) return null;

  if (grip === "whole") {
    const length = to - from;
    const lastStart = QUARTER * Math.floor((latest - length) / QUARTER);
    startTime = between(earliest, snap(from + by), Math.max(from, lastStart));
    endTime = startTime + length;
  } else if (grip === "start") {
    const start = snap(Math.max(from, range.from) + by);
    startTime = start <= range.from ? earliest : Math.min(start, Math.max(from, to - QUARTER));
  } else {
    const end = snap(Math.min(to, range.to) + by);
    endTime = end >= range.to ? latest : Math.max(end, Math.min(to, from + QUARTER));
  }
  return startTime === from && endTime === to ? null : { startTime, endTime };
}

/** An hour from the place that was pointed at, told as a part of the grid; it ends before the shown range does. */
export function newSlotAt(fraction: number, step: number, { from, to }: ShownRange): SlotTimes {
  const startTime = between(0, snap(from + fraction * (to - from), step), to - step);
  return { startTime, endTime: Math.min(startTime + HOUR, to - 1) };
}
