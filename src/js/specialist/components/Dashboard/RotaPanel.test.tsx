/*
 * Runs the rota panel in a browser against a real store, with the clock set by hand and the
 * dashboard request replaced by a stub. Panel picks the props from the store, so a dispatched
 * action reaches the screen along the same path as in use. One test lets a week run out under an
 * open panel; the other walks through days and weeks and counts the requests.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { StoreProps } from "../../../common/immutable-store";
import { connectStore, createImmutableStore } from "../../../common/immutable-store";
import { loadOf } from "../../../common/reducers/loads";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import * as reducers from "../../reducers/reducers";
import type { SpecialistState } from "../../store";
import { RotaPanel } from "./RotaPanel";

const { FetchedDashboard, OpenRotaPanel, SwitchAvailabilityRotaPeriod } = SpecialistDashboardActions.Actions;

/**
 * Noon on 10 January 2021, as months count from 0. Its week began on Monday the 4th.
 */
const SUNDAY = new Date(2021, 0, 10, 12);

function Panel({ store, dispatch }: StoreProps<SpecialistState>) {
  const dashboard = store.get("dashboard");
  return (
    <RotaPanel
      data={dashboard.get("rota")}
      filter={dashboard.get("filter")}
      load={loadOf(store, "dashboard.additionInfo")}
      dispatch={dispatch}
    />
  );
}

beforeEach(() => {
  // Only Date is faked. Real timers must go on running, or the polling in the assertions and the
  // panel's own updates over time would stand still.
  vi.useFakeTimers({ now: SUNDAY, toFake: ["Date"] });
  return () => vi.useRealTimers();
});

afterEach(() => {
  vi.restoreAllMocks();
});

test("on a Monday the rota of the new week is asked for", async () => {
  // The stub returns a thunk that does nothing, so calls are recorded and no request leaves the
  // test.
  const fetch = vi.spyOn(SpecialistDashboardActions.Actions, "FetchDashboard").mockReturnValue(async () => {});
  const store = createImmutableStore<SpecialistState>(reducers);
  await store.dispatch(FetchedDashboard({ rota: { dates: {}, week: "04/01/2021" } }));
  // The panel asks for a new week by itself only after a finished load, so the load is noted by
  // hand here.
  store.dispatch({ type: "NoteLoad", args: { name: "dashboard.additionInfo", asked: "", load: "loaded" } });
  const Page = connectStore(Panel, store);
  await render(<Page />);
  // Monday the 11th: the week to show moves on, while the data still say 04/01/2021. That mismatch
  // must bring about exactly one request.
  vi.setSystemTime(new Date(2021, 0, 11, 8));
  await expect.poll(() => fetch.mock.calls).toEqual([[expect.objectContaining({ additionInfo: true })]]);
});

test("the rota is read a week at a time; a Sunday belongs to the Monday before", async () => {
  const fetch = vi.spyOn(SpecialistDashboardActions.Actions, "FetchDashboard").mockReturnValue(async () => {});
  const store = createImmutableStore<SpecialistState>(reducers);
  // Starts on Saturday the 9th, so that the 10th is first "Tomorrow" and becomes "Today" when the
  // clock moves on.
  vi.setSystemTime(new Date(2021, 0, 9, 12));
  store.dispatch(SwitchAvailabilityRotaPeriod("04/01/2021"));
  store.dispatch(OpenRotaPanel());
  const Page = connectStore(Panel, store);
  await render(<Page />);
  await expect.element(page.getByText("You haven't added any schedule in this period.")).toBeVisible();

  const dates = { "2021/01/08": [], "2021/01/10": [{ from: "09:00", to: "12:00" }] };
  await store.dispatch(FetchedDashboard({ rota: { dates } }));
  await expect.element(page.getByText("Not on call")).toBeVisible();
  await expect.element(page.getByText("09:00 - 12:00")).toBeVisible();
  await expect.element(page.getByRole("link", { name: "Tomorrow (Sun, 10th Jan 2021)" })).toBeVisible();
  vi.setSystemTime(SUNDAY);
  // On Saturday this day was "Yesterday"; on Sunday it is two days back and shows the bare date.
  // The exact match makes sure that no such word precedes it.
  await expect.element(page.getByRole("link", { name: "Fri, 8th Jan 2021", exact: true })).toBeVisible();
  const today = page.getByRole("link", { name: "Today (Sun, 10th Jan 2021)" });
  await expect.element(today).toHaveAttribute("href", "#/schedules/day/2021-01-10");

  const week = () => store.getState().get("dashboard").get("filter").get("availabilityWeek");
  await expect.element(page.getByRole("button", { name: "Next week" })).toBeVisible();
  await page.getByRole("button", { name: "Previous week" }).click();
  expect(week()).toBe("28/12/2020");
  // Away from the current week the buttons drop the word "week", hence the exact name "Next".
  await page.getByRole("button", { name: "Next", exact: true }).click();
  expect(week()).toBe("04/01/2021");
  await page.getByRole("button", { name: "Next week" }).click();
  await page.getByRole("button", { name: "This week" }).click();
  expect(week()).toBe("04/01/2021");
  // The data now name their week, so moving on to the next one makes them outdated and the panel
  // busy. Before this they carried no week and passed for whichever was shown.
  await store.dispatch(FetchedDashboard({ rota: { dates, week: "04/01/2021" } }));
  await page.getByRole("button", { name: "Next week" }).click();
  await expect.poll(() => document.querySelector("[aria-busy=true]")).not.toBeNull();
  // One request for each of the five presses on a week button, and none besides.
  expect(fetch.mock.calls).toEqual(Array(5).fill([expect.objectContaining({ additionInfo: true })]));
});
