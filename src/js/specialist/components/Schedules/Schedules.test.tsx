/*
 * Renders the whole panel in a browser against a store built from the real reducers. The panel's
 * dispatch is a mock, though: what the user does ends up as a recorded call and leaves the store
 * as it was. Data therefore enters through store.dispatch, and results are read from the mock or
 * from the screen. A question to the user is a recorded call as well, and its callback is how a
 * test replies.
 */
import dayjs from "dayjs";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { recordActions } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import { connectStore, createImmutableStore } from "../../../common/immutable-store";
import type { ScheduleEntry } from "../../../common/records/services/ScheduleEntry";
import { SpecialistScheduleActions } from "../../actions/SpecialistScheduleActions";
import * as reducers from "../../reducers/reducers";
import type { SpecialistState } from "../../store";

recordActions(UIActions.Actions, "ShowAlert", "ShowConfirmation", "ShowPrompt");
recordActions(SpecialistScheduleActions.Actions, "RemoveSchedule", "SyncSchedule");
/**
 * The panel's module takes its actions out of SpecialistScheduleActions.Actions while it loads.
 * Loaded before the two calls above, as a static import would be, it would hold on to the actions
 * that are not recorded.
 */
const { SpecialistSchedulePanel } = await import(".");

/**
 * The tests run on the real clock. A slot of today might have begun already and could then not be
 * selected, while tomorrow's are selectable at whatever hour the tests run.
 */
const TOMORROW = dayjs().add(1, "day").format("YYYY-MM-DD");

/**
 * Two hours from a full hour. The texts and the minutes must agree, since bars are placed by
 * minutes and named by text: hour 22 gives "22:00" to "24:00" and 1320 to 1440.
 */
const slot = (id: number, hour: number, more: Partial<ScheduleEntry>): ScheduleEntry => ({
  id,
  startDate: TOMORROW,
  endDate: TOMORROW,
  timeFrom: `${hour}:00`,
  timeTo: `${hour + 2}:00`,
  dailyMinutesFrom: hour * 60,
  dailyMinutesTo: (hour + 2) * 60,
  ...more,
});

/**
 * The first slot belongs to Cardiology and is part of a series, the second belongs to Renal, and
 * the two without a department are expected under either service.
 */
const SLOTS = [
  slot(1, 10, { hospitalDepartmentId: 31, scheduledId: 5 }),
  slot(2, 12, { hospitalDepartmentId: 32 }),
  slot(3, 14, {}),
  // In sight, though far from the working hours.
  slot(4, 22, {}),
];

const CARDIOLOGY = { id: 31, name: "Cardiology", freeRoster: true };
const RENAL = { id: 32, name: "Renal", freeRoster: true };

/** Tomorrow's rota of a specialist with these services. */
async function show(...hospitalDepartments: (typeof CARDIOLOGY)[]) {
  await page.viewport(1280, 900);
  const store = createImmutableStore<SpecialistState>(reducers);
  const user = { id: 9, hospitalDepartments };
  // Service 31 is the one shown until a tab is chosen.
  store.dispatch({ type: "UserFetched", args: { user, currentManagingServiceId: 31 } });
  const office = { workingHourFromMins: 540, workingHourToMins: 1020 };
  store.dispatch({ type: "FetchedSchedules", args: { period: "day", weekOf: TOMORROW, schedules: SLOTS, ...office } });
  // A recorded action is a pair of name and argument, so the callback of a question sits in the
  // argument of the last call. Call answer before anything else is dispatched.
  const dispatch = vi.fn();
  const Page = connectStore<SpecialistState>(
    (props) => <SpecialistSchedulePanel store={props.store} dispatch={dispatch} />,
    store,
  );
  await render(<Page />);
  /** To the question that was asked last. */
  const answer = (value: unknown) => dispatch.mock.lastCall?.[0][1].callback(value);
  return { store, dispatch, answer };
}

/**
 * The texts of the bars in document order. The pattern leaves out the toolbar's buttons, whose
 * names hold no full hour.
 */
const slots = () =>
  page
    .getByRole("button", { name: /:00 to / })
    .elements()
    .map((each) => each.textContent);

const button = (name: string) => page.getByRole("button", { name });

test("each service has its own times, beside those for all of them", async () => {
  const { dispatch, answer } = await show(CARDIOLOGY, RENAL);
  expect(slots()).toEqual(["10:00 to 12:00", "14:00 to 16:00", "22:00 to 24:00"]);
  await page.getByRole("tab", { name: "Renal" }).click();
  await vi.waitFor(() => expect(slots()).toEqual(["12:00 to 14:00", "14:00 to 16:00", "22:00 to 24:00"]));

  await button("12:00 to 14:00").click();
  await button("Sync timeslot to all services").click();
  // While the question is open, the other action on the slot has to wait.
  await expect.element(button("Delete timeslot")).toBeDisabled();
  answer(true);
  await vi.waitFor(() => expect(dispatch).toHaveBeenLastCalledWith(["SyncSchedule", { id: 2 }]));
});

test.each<[string | null, unknown]>([
  ["All events", { id: 1 }],
  ["This event", { id: 1, time: expect.any(Number) }],
  [null, undefined],
])("of a series %s can be deleted", async (choice, removed) => {
  const { dispatch, answer } = await show(CARDIOLOGY);
  await button("10:00 to 12:00").click();
  // With a single service there is nothing to copy to, so this stays disabled although a slot is
  // selected.
  await expect.element(button("Sync timeslot")).toBeDisabled();
  await button("Delete timeslot").click();
  answer(choice);
  // Lets the code after the awaited answer run. Waiting for a call would not do, because a
  // dismissed question, answered with null, must lead to none.
  await new Promise((resolve) => setTimeout(resolve));
  // The first call is the question itself.
  expect(dispatch.mock.calls.slice(1)).toEqual(removed ? [[["RemoveSchedule", removed]]] : []);
});

test("a first day that is over is refused, and the former one comes back", async () => {
  const { store, dispatch } = await show(CARDIOLOGY);
  const today = dayjs().format("DD/MM/YYYY");
  // Sent to the store directly, because the panel's own dispatch would not open the form.
  store.dispatch({ type: "ShowScheduleForm" });
  const field = page.getByLabelText("From Date");
  // A half-typed date comes before the full one, which lies in the past and is refused.
  await field.fill("01/0");
  await field.fill("01/02/2024");
  expect(dispatch).toHaveBeenLastCalledWith(["ShowAlert", "Please select a day after yesterday"]);
  await expect.element(field).toHaveValue(today);
  await expect.element(page.getByRole("alert")).toHaveTextContent(`on ${today}.`);
});

test("a rota that a service keeps can only be read", async () => {
  // Cardiology, the service on show, has a free roster. One service without it is enough to lock
  // the whole panel.
  await show(CARDIOLOGY, { ...RENAL, freeRoster: false });
  expect(page.getByRole("link", { name: "Next" }).elements()).toHaveLength(1);
  // Matches part of a name, so it finds the toolbar's buttons and not the bars, which are named by
  // their times.
  expect(button("timeslot").elements()).toEqual([]);
});
