/*
 * Exercises the day row in a browser page, from gesture to posted change. Each test gives show a
 * day and the bars of one specialist; it opens the page part against canned replies, and Row draws
 * the first roster entry from the store. The tests then pull an end, double-click, press keys or
 * delete, and compare what sent() has collected. The replies stay the same after a change, so each
 * later gesture starts again from the bars first given. Only the date is faked, which leaves
 * waiting and autosave in real time.
 */
import type { ReactElement } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import type { StoreProps } from "../../../../common/immutable-store";
import type { RosterBar, RosterEntry } from "../../../../common/records/services/RosterEntry";
import type { ServiceRecord } from "../../../../common/records/services/ServiceRecord";
import { toIsoDate, toShownDate } from "../../../../common/utils/times/dates";
import { ADDRESS, CARDIOLOGY } from "../../../actions/fixture";
import { ServiceActions } from "../../../actions/ServiceActions";
import type { ServicePageState } from "../../../store";
import { openPart } from "../../fixture";
import { callOrderOf } from "./callOrder";
import { SpecialistDayRoster } from "./SpecialistDayRoster";

/** A Monday; it is noon. */
const TODAY = "2024-07-01";

/** Open longer on Tuesdays. */
const SERVICE: ServiceRecord = {
  ...CARDIOLOGY,
  canManageConfiguration: true,
  workingDays: ["Mon", "Tues", "Wed"],
  workingHours: [
    { day: "Mon", workingHourFromMins: 480, workingHourToMins: 1020 },
    { day: "Tues", workingHourFromMins: 480, workingHourToMins: 1200 },
    { day: "Wed", workingHourFromMins: 0, workingHourToMins: 1439 },
  ],
};

/**
 * The texts don't follow the minutes: a bar given only toMins 600 still has "17:00 pm" as its end
 * text. Each bar has id 7 unless told otherwise, the id that the removal route expects.
 */
const barOf = (bar: Partial<RosterBar>): RosterBar => ({
  id: 7,
  fromMins: 540,
  toMins: 1020,
  from: "09:00 am",
  to: "17:00 pm",
  pause: false,
  isLongPause: false,
  ...bar,
});
/**
 * From 13:00 to 14:00. Its own id shows whether a change is saved for the duty, 7, or for the
 * pause, 8.
 */
const LONG_PAUSE = barOf({ id: 8, fromMins: 780, toMins: 840, pause: true, isLongPause: true });

/** The first specialist's, on the chosen day. */
function Row({ store, dispatch }: StoreProps<ServicePageState>): ReactElement | null {
  const state = store.get("service");
  const [service, roster, date] = [
    state.get("selected"),
    state.get("roster"),
    state.getIn(["rosterParams", "selectedDate"]),
  ];
  // Nothing is drawn before a service, an entry and a date are in the store, so show can wait for
  // the group to appear.
  const entry = roster.first();
  if (!service || !entry || !date) return null;
  // Without roles no entry counts as first on call, whatever its firstOnCalls say.
  const order = callOrderOf({ service, roster, shown: roster, day: toIsoDate(date), roles: [] });
  return (
    <div style={{ display: "grid", height: 54, marginTop: 20 }}>
      <SpecialistDayRoster entry={entry} order={order} service={service} roleHours={undefined} dispatch={dispatch} />
    </div>
  );
}

/**
 * The bars are filed under the ISO day, while the store and the addresses take the shown form of
 * the same date, with dashes in the addresses.
 */
async function show(day: string, bars: RosterBar[]) {
  const selectedDate = toShownDate(day);
  const shown = selectedDate.replaceAll("/", "-");
  const entry: RosterEntry = {
    specialist: { id: 5, fullname: "Ann Bell", username: "ann" },
    rosters: { [day]: bars },
    firstOnCalls: [],
    followed: false,
    canManage: true,
    holidays: [],
  };
  // pull turns hours into pixels by the width of the row, so a fixed viewport keeps the distances
  // alike from run to run.
  await page.viewport(1200, 600);
  const opened = await openPart(Row, {
    [`get ${ADDRESS}`]: { department: SERVICE },
    [`get ${ADDRESS}/rosters/01-07-2024/01-07-2024/${shown}`]: [entry],
    [`get ${ADDRESS}/rosters/${shown}/${shown}`]: [entry],
    "post /specialist/createSchedule": { success: true },
    "post /specialist/updateSchedule": { success: true },
    "post /specialist/removeSchedule/7": { success: true },
  });
  opened.dispatch(ServiceActions.Actions.UpdateRosterParams({ selectedDate }));
  await expect.element(page.getByRole("group", { name: "Ann Bell" })).toBeVisible();
  return opened;
}

/**
 * Finds a piece by its accessible name, which tells its times as shown, not those of the whole
 * duty.
 */
const bar = (times: RegExp) => page.getByRole("group", { name: times });

/** Along the row, by so many hours. */
async function pull(times: RegExp, end: "start" | "end", hours: number): Promise<void> {
  // An end that can't be moved has no grip, and the error below is what the tests expect for it.
  const grip = bar(times).element().querySelector(`[data-grip=${end}]`);
  const row = bar(times).element().parentElement as HTMLElement;
  if (!grip) throw new Error("This end is fixed");
  const [{ left, top, width }, box] = [row.getBoundingClientRect(), grip.getBoundingClientRect()];
  // Both points are offsets within the row, because the row is the source and the target of the
  // drag.
  const from = { x: box.left + box.width / 2 - left, y: box.bottom - 4 - top };
  // The row stands for 24 hours: if it is 960 pixels wide, 1.5 hours are 60 pixels.
  const to = { ...from, x: from.x + (hours * width) / 24 };
  await userEvent.dragAndDrop(row, row, { sourcePosition: from, targetPosition: to, steps: 5, force: true } as object);
}

// With all timers faked, vi.waitFor and the delayed save would depend on the clock being advanced
// by hand.
beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"] });
  // Without a zone the time is read as local, so it is noon wherever the tests run.
  vi.setSystemTime(new Date(`${TODAY}T12:00`));
});
afterEach(() => void vi.useRealTimers());

// The pause leaves 09:00 to 13:00 and 14:00 to 17:00. Pulling the outer end of either piece saves
// the whole duty under id 7: 1020 + 90 gives 1110, and 540 - 60 gives 480.
test("a duty that a long pause has cut in two is changed and removed as one", async () => {
  const { sent } = await show("2024-07-02", [barOf({}), LONG_PAUSE]);
  await pull(/^14:00 pm to/, "end", 1.5);
  await vi.waitFor(() => expect(sent()).toHaveLength(1));
  await pull(/to 13:00 pm/, "start", -1);
  await vi.waitFor(() => expect(sent()).toHaveLength(2));
  // This end was made by the pause, not by the duty, so there is nothing to pull.
  await expect(pull(/to 13:00 pm/, "end", 1)).rejects.toThrow("fixed");
  const whole = { id: 7, specialistId: 5, day: "2024-07-02" };
  expect(sent().map(([, change]) => change)).toEqual([
    { ...whole, startTime: 540, endTime: 1110 },
    { ...whole, startTime: 480, endTime: 1020 },
  ]);

  // Deleting one piece removes the whole duty, which is why the question names 09:00 to 17:00 and
  // not the piece's own times.
  await page.getByRole("button", { name: "Delete 14:00 pm" }).click();
  await expect.element(page.getByText("the whole time from 09:00 am to 17:00 pm")).toBeVisible();
  await page.getByRole("button", { name: "Yes" }).click();
  await vi.waitFor(() => expect(sent().at(-1)?.[1]).toEqual({ id: 7, time: expect.any(Number) }));
});

// At noon the duty that ended at 10:00 has no end to pull. The other would go from 900 back to
// 300, and stops at 720, which is now.
test("today nothing begins before now, and what is over stays", async () => {
  const { sent } = await show(TODAY, [barOf({ toMins: 600 }), barOf({ id: 9, fromMins: 900, from: "15:00 pm" })]);
  await expect(pull(/^09:00/, "end", 1)).rejects.toThrow("fixed");
  await pull(/^15:00/, "start", -10);
  await vi.waitFor(() => expect(sent()[0]?.[1]).toMatchObject({ id: 9, startTime: 720, endTime: 1020 }));
});

// The piece shown was over at 11:00, an hour ago, but its duty runs until 17:00 and can still be
// deleted.
test("a duty can be taken back from whoever has paused for the rest of it", async () => {
  const { sent } = await show(TODAY, [barOf({}), { ...LONG_PAUSE, fromMins: 660, toMins: 1440 }]);
  await expect(pull(/to 11:00 am/, "end", 1)).rejects.toThrow("fixed");
  await page.getByRole("button", { name: "Delete 09:00 am to 11:00 am" }).click();
  await page.getByRole("button", { name: "Yes" }).click();
  await vi.waitFor(() => expect(sent()).toHaveLength(1));
});

// The pause ends at 1439 and the duty at 1440, and the duty still counts as covered. Moving its
// start by an hour gives 1140 and leaves the end at 1440.
test("a duty that a pause covers is shown as paused, and can still be changed", async () => {
  const evening = barOf({ fromMins: 1080, toMins: 1440, from: "18:00 pm", to: "00:00 am" });
  const { sent } = await show(TODAY, [evening, { ...LONG_PAUSE, fromMins: 660, toMins: 1439 }]);
  await pull(/^Paused from 18:00 pm/, "start", 1);
  await vi.waitFor(() => expect(sent()[0]?.[1]).toMatchObject({ id: 7, startTime: 1140, endTime: 1440 }));
});

// On this Tuesday the hours end at 20:00, which ends the duty begun at 18:30. One begun at 21:00
// is past them and gets an hour; the last one is cut at 23:59.
test.each([
  ["in the evening", 18.5, "18:30", "20:00"],
  ["after hours", 21, "21:00", "22:00"],
  ["at the very end", 24, "23:55", "23:59"],
])("a double click %s makes a duty that ends by the hours of its day", async (_when, hour, timeFrom, timeTo) => {
  const { sent } = await show("2024-07-02", [barOf({})]);
  // A double click on an existing duty must create nothing: the single post expected below is that
  // of the free place.
  await userEvent.dblClick(bar(/^09:00/));
  const free = bar(/^09:00/).element().parentElement?.firstElementChild as HTMLElement;
  // Hour 24 would fall just outside the element, so the click is kept one pixel inside its right
  // edge.
  const x = Math.min((hour * free.clientWidth) / 24, free.clientWidth - 1);
  await userEvent.dblClick(free, { position: { x, y: 5 } });
  await vi.waitFor(() => expect(sent()).toHaveLength(1));
  expect(sent()[0]?.[1]).toMatchObject({ specialistId: 5, dateFrom: "2024-07-02", timeFrom, timeTo });
});

// The hours differ by weekday: Tuesday gives 08:00 to 20:00 and Wednesday the whole day. Today the
// duty lasts until 12:30, past noon, so the offer begins there.
test.each([
  ["tomorrow", "2024-07-02", [], "08:00", "20:00"],
  ["on a day without closing time", "2024-07-03", [], "00:00", "23:59"],
  ["today", TODAY, [barOf({ fromMins: 540, toMins: 750 })], "12:30", "17:00"],
])(
  "by key somebody is put on duty %s for the hours that are free, once",
  async (_when, day, bars, timeFrom, timeTo) => {
    const { sent } = await show(day, bars);
    (page.getByRole("button", { name: `Put on duty from ${timeFrom} to ${timeTo}` }).element() as HTMLElement).focus();
    // Enter is held for five repeats. The first press moves the focus to the row, so neither the
    // repeats nor the Enter further down reach the next offer.
    await userEvent.keyboard("{Enter>5/}");
    await expect.element(page.getByRole("group", { name: "Ann Bell" })).toHaveFocus();
    await userEvent.keyboard("{Enter}");
    expect(sent().map(([, duty]) => duty)).toEqual([
      expect.objectContaining({ specialistId: 5, dateFrom: day, dateTo: day, timeFrom, timeTo }),
    ]);
  },
);

// The pause puts the two outer ends on different pieces, so "From" and "To" each match one slider.
test("by key an end of a duty is moved by quarters, and saved once the keys rest or go on to the next one", async () => {
  const { sent } = await show("2024-07-02", [barOf({}), LONG_PAUSE]);
  const [from, to] = [page.getByRole("slider", { name: "From" }), page.getByRole("slider", { name: "To" })];
  (from.element() as HTMLElement).focus();
  // Each key counts as a quarter: 540 goes to 525, 510, 495 and back to 510. Nothing may be sent
  // while the keys are still in use.
  await userEvent.keyboard("{ArrowLeft}{ArrowLeft}{ArrowLeft}{ArrowRight}");
  expect(sent()).toEqual([]);
  await vi.waitFor(() => expect(sent()).toHaveLength(1), 5000);
  (to.element() as HTMLElement).focus();
  // The end goes from 1020 to 1035, back, and to 1035 again. Leaving the slider by Shift and Tab
  // saves without waiting for the keys to rest.
  await userEvent.keyboard("{ArrowRight}{ArrowLeft}{ArrowRight}{Shift>}{Tab}{/Shift}");
  await vi.waitFor(() => expect(sent()).toHaveLength(2));
  expect(sent().map(([, change]) => change)).toEqual([
    expect.objectContaining({ startTime: 510, endTime: 1020 }),
    expect.objectContaining({ startTime: 540, endTime: 1035 }),
  ]);
});
