/*
 * Drives the week's row and the day's column with real pointer and key input, and checks which
 * callback gets which times. The clock is fixed at noon on 1 July 2024, a day before the usual
 * slot, so that slot has not begun unless a test says so. The callbacks are mocks that change
 * nothing: after each drag the bar is back at its own times, and the next drag starts from there.
 * The shown range is twelve hours, which drag relies on to turn hours into pixels.
 */
import type {} from "@vitest/browser-playwright";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { cdp, page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { styled } from "../../../../common/utils/screen/styled";
import { DailyScheduleRow } from "./DailyScheduleRow";
import { DayScheduleGrid } from "./DayScheduleGrid";
import type { GridEntry, GridProps } from "./GridProps";
import { HourLegend } from "./HourLegend";

/**
 * Shared by the tests and cleared after each of them, so that counts start at zero.
 */
const callbacks = { onSelect: vi.fn(), onUpdateSchedule: vi.fn(), onCreate: vi.fn() };
/**
 * Receives the clicks that a bar lets through to what lies behind it.
 */
const onClickBehind = vi.fn();
const Screen = styled("div", undefined);

/** Tomorrow from 09:00 to 11:00, unless told otherwise. */
const slotOf = (slot: Partial<GridEntry> = {}): GridEntry => ({
  id: 7,
  startDate: "2024-07-02",
  endDate: "2024-07-02",
  timeFrom: "09:00",
  timeTo: "11:00",
  dailyMinutesFrom: 540,
  dailyMinutesTo: 660,
  selected: false,
  ...slot,
});

/**
 * The grid's own overrides come last and do not reach the legend, which keeps the standard range.
 */
async function show(Grid: typeof DailyScheduleRow, grid: Partial<GridProps> = {}): Promise<void> {
  const workingHours = { workingHourFromMins: 480, workingHourToMins: 1080 };
  const shown = { day: "2024-07-02", slots: [slotOf()], from: 420, to: 1140, serviceId: 3, readOnly: false };
  await page.viewport(900, 800);
  await render(
    <Screen onClick={onClickBehind}>
      <HourLegend {...shown} workingHours={workingHours} />
      <Grid {...shown} workingHours={workingHours} {...callbacks} {...grid} />
    </Screen>,
  );
}

/**
 * Found by the slot's timeTo text, not by its minutes. A test may change the minutes and still
 * find the bar.
 */
const bar = () => page.getByRole("button", { name: "to 11:00" });
/**
 * Null where the bar has no such grip, whatever the cast says.
 */
const gripOf = (end: "start" | "end") =>
  bar().element().parentElement?.querySelector(`[data-grip="${end}"]`) as HTMLElement;
/** What the hours lie on. */
const surface = () => bar().element().parentElement?.parentElement?.previousElementSibling as HTMLElement;

/** Along the grid, by so many of its twelve hours. */
async function drag(element: Element, hours: number): Promise<void> {
  const { left, top, width, height } = surface().getBoundingClientRect();
  const box = element.getBoundingClientRect();
  // A row is much wider than it is high, so the shape of the surface tells which way time runs.
  const isVertical = height > width / 2;
  const from = { x: box.left + box.width / 2 - left, y: box.top + box.height / 2 - top };
  const to = isVertical
    ? { ...from, y: from.y + (hours * height) / 12 }
    : { ...from, x: from.x + (hours * width) / 12 };
  // Both ends are positions on the surface, even if a bar lies over them. Without force, the check
  // for covering elements would stop the drag.
  const options = { sourcePosition: from, targetPosition: to, steps: 5, force: true };
  await userEvent.dragAndDrop(surface(), surface(), options as object);
}

/** Presses the bar, and moves to places so many pixels below, one after the other. */
async function slide(...places: number[]): Promise<void> {
  // The tests' frame is scaled to fit the window.
  const scale = (window.frameElement?.getBoundingClientRect().width ?? innerWidth) / innerWidth;
  const { left, top, width, height } = bar().element().getBoundingClientRect();
  // The place counts from where the bar was pressed, not from the last move: 9 and then 7 ends 7
  // pixels below the start.
  async function mouse(type: "Pressed" | "Moved" | "Released", place = 0): Promise<void> {
    const [x, y] = [(left + width / 2) * scale, (top + height / 2 + place) * scale];
    await cdp().send("Input.dispatchMouseEvent", { type: `mouse${type}`, x, y, button: "left", clickCount: 1 });
  }
  await mouse("Pressed");
  for (const place of places) await mouse("Moved", place);
  await mouse("Released", places.at(-1));
}

beforeEach(() => {
  // Timers stay real, as the browser's input and the waiting depend on them.
  vi.useFakeTimers({ toFake: ["Date"] });
  vi.setSystemTime(new Date("2024-07-01T12:00"));
});
afterEach(() => {
  vi.useRealTimers();
  vi.clearAllMocks();
});

test.each([
  ["week", DailyScheduleRow],
  ["day", DayScheduleGrid],
])("in the %s, a bar is dragged as a whole and pulled at either end", async (_view, Grid) => {
  await show(Grid);
  // Two hours on, 540 to 660 becomes 660 to 780; the length is kept.
  await drag(bar().element(), 2);
  expect(callbacks.onUpdateSchedule.mock.lastCall).toEqual([{ id: 7, startTime: 660, endTime: 780 }]);
  // Counted from the slot's own end again: 660 and 90 minutes make 750, with the start unchanged.
  await drag(gripOf("end"), 1.5);
  expect(callbacks.onUpdateSchedule.mock.lastCall).toEqual([{ id: 7, startTime: 540, endTime: 750 }]);
  await drag(gripOf("start"), -1);
  expect(callbacks.onUpdateSchedule.mock.lastCall).toEqual([{ id: 7, startTime: 480, endTime: 660 }]);

  // A press without any movement is a click: it selects, and the number of updates stays at three.
  await drag(bar().element(), 0);
  expect(callbacks.onUpdateSchedule).toHaveBeenCalledTimes(3);
  expect(callbacks.onSelect).toHaveBeenCalledTimes(1);
  expect(onClickBehind).not.toHaveBeenCalled();
});

test("a hand that slips while it clicks moves nothing, and one that drags can still choose each quarter of an hour", async () => {
  await show(DayScheduleGrid);
  // Seven pixels are still taken as a click.
  await slide(7);
  expect(callbacks.onSelect).toHaveBeenCalledTimes(1);
  expect(callbacks.onUpdateSchedule).not.toHaveBeenCalled();
  // Nine pixels begin a drag. From then on smaller distances count as well, so going back to seven
  // still moves the slot by a quarter of an hour, from 540 to 555.
  await slide(9, 7);
  expect(callbacks.onUpdateSchedule.mock.calls).toEqual([[{ id: 7, startTime: 555, endTime: 675 }]]);
  expect(callbacks.onSelect).toHaveBeenCalledTimes(1);
});

test.each([
  ["week", DailyScheduleRow, "09:05", "10:05"],
  ["day", DayScheduleGrid, "09:00", "10:00"],
])("a double click on a free place of the %s makes an hour there", async (_view, Grid, timeFrom, timeTo) => {
  // Starting at 600, the bar leaves the hour from 09:00 free to be clicked.
  const slots = [slotOf({ dailyMinutesFrom: 600 })];
  await show(Grid, { slots });
  const { width, height } = surface().getBoundingClientRect();
  const along = (time: number): number => (time - 420) / 720;
  // 545 minutes is 09:05, 125 of the 720 shown minutes, or 17.4% along the axis. The other
  // coordinate just has to fall on the surface.
  const position = Grid === DayScheduleGrid ? { x: 5, y: height * along(545) } : { x: width * along(545), y: 5 };
  await userEvent.dblClick(surface(), { position });
  const day = { dateFrom: "2024-07-02", dateTo: "2024-07-02" };
  expect(callbacks.onCreate).toHaveBeenCalledExactlyOnceWith({ ...day, timeFrom, timeTo, hospitalDepartmentId: 3 });
  // A double click on the bar itself creates nothing.
  await userEvent.dblClick(bar());
  // A minute past the row's start of 09:05, and so past the column's 09:00 too: the same double
  // click is now refused.
  vi.setSystemTime(new Date("2024-07-02T09:06"));
  await userEvent.dblClick(surface(), { position });
  expect(callbacks.onCreate).toHaveBeenCalledTimes(1);
});

test("a double click in the last hour makes a slot that ends with the day", async () => {
  await show(DailyScheduleRow, { to: 1440 });
  const { width } = surface().getBoundingClientRect();
  // The range is 1020 minutes long here, and 990 of them after 07:00 is 23:30. A full hour would
  // run past midnight, so the slot is cut off at 23:59.
  await userEvent.dblClick(surface(), { position: { x: width * (990 / 1020), y: 5 } });
  const times = { timeFrom: "23:30", timeTo: "23:59" };
  expect(callbacks.onCreate).toHaveBeenCalledExactlyOnceWith(expect.objectContaining(times));
});

test("a bar is selected by key, and stays where it is on a managed roster", async () => {
  await show(DailyScheduleRow, { readOnly: true });
  await drag(bar().element(), 2);
  await userEvent.dblClick(surface(), { position: { x: 5, y: 5 } });
  expect(callbacks.onUpdateSchedule).not.toHaveBeenCalled();
  expect(callbacks.onCreate).not.toHaveBeenCalled();
  // The drag that moved nothing may have counted as a click, so earlier selections are dropped
  // before the keys are tried.
  callbacks.onSelect.mockClear();

  bar().element().focus();
  await userEvent.keyboard("{Enter}");
  await userEvent.keyboard(" ");
  // Both keys hand over the slot as it was given. It stays unselected in between, because the mock
  // does not change it.
  expect(callbacks.onSelect.mock.calls).toEqual([[slotOf()], [slotOf()]]);
});

test("of a slot that has begun, only the end can be moved", async () => {
  // Runs daily from 1 July, from 09:00 to 13:00, so at noon it is under way. Its name still ends
  // in "to 11:00", which is how bar finds it.
  await show(DailyScheduleRow, { slots: [slotOf({ startDate: "2024-07-01", dailyMinutesTo: 780 })] });
  // The button is disabled, so the click has to be forced. The bar must still keep it from what
  // lies behind.
  await bar().click({ force: true });
  expect(onClickBehind).not.toHaveBeenCalled();
  await drag(bar().element(), 2);
  expect(callbacks.onUpdateSchedule).not.toHaveBeenCalled();
  // An hour added to the end at 780 makes 840, and the start stays at 540.
  await drag(gripOf("end"), 1);
  expect(callbacks.onUpdateSchedule).toHaveBeenCalledExactlyOnceWith({ id: 7, startTime: 540, endTime: 840 });
  expect(gripOf("start")).toBeNull();
  expect(callbacks.onSelect).not.toHaveBeenCalled();
});
