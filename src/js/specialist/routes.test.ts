/*
 * Checks which actions an address leads to, and in which order. The actions are replaced by
 * recorded ones that give their name and arguments, and dispatch is a mock, so nothing is carried
 * out. One table runs addresses through the real router; the later tests call the dashboard's
 * handler directly, to see how much it fetches and how often.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { recordActions } from "../common/actions/fixture";
import { UIActions } from "../common/actions/UIActions";
import { UserActions } from "../common/actions/UserActions";
import { HistoryRouter } from "../common/utils/pages/history";
import { BootstrapActions } from "./actions/BootstrapActions";
import { CARDIOLOGY, startSpecialist } from "./actions/fixture";
import { LiveCallActions } from "./actions/LiveCallActions";
import { SpecialistDashboardActions } from "./actions/SpecialistDashboardActions";
import { SpecialistScheduleActions } from "./actions/SpecialistScheduleActions";
import { specialistRoutes } from "./routes";

/**
 * Loaded before the tests so that beforeEach can record their actions. The routes import these
 * modules only on demand and then get the same instances.
 */
const { ImageActions } = await import("../common/actions/ImageActions");
const { MessageListActions } = await import("../doctor/actions/MessageListActions");

/**
 * A recorded action: its name and, if it was given any, its arguments.
 */
type Carried = [name: string, args?: unknown];

const DASHBOARD: Carried = ["FetchSpecialistAllData", { incompleteCases: {}, unclaimedCases: {}, additionInfo: {} }];
const view = (name: string): Carried => ["SetCurrentView", name];

const dispatch = vi.fn();

beforeEach(() => {
  // The mock is shared by the whole file, so calls of an earlier test would otherwise be counted
  // in the next.
  dispatch.mockReset();
  recordActions(UIActions.Actions, "SetCurrentView");
  recordActions(UserActions.Actions, "ShowCorrespondence", "ShowVirtualConsultations", "FetchPatientVideoCall");
  recordActions(MessageListActions.Actions, "FetchMessages", "OpenReport");
  recordActions(ImageActions.Actions, "ShowImages");
  recordActions(LiveCallActions.Actions, "Open", "StartCompleteReport");
  recordActions(SpecialistDashboardActions.Actions, "FetchSpecialistAllData", "OpenRotaPanel");
  recordActions(SpecialistScheduleActions.Actions, "FetchSchedules");
});

// The whole list of calls is compared, so order counts and an extra dispatch fails the row. The
// case number must be digits, which is why cases/abc ends up at the dashboard, and an encoded
// slash in an access code arrives decoded.
test.each<[address: string, ...actions: Carried[]]>([
  ["", DASHBOARD, view("dashboard")],
  ["#/cases/abc", DASHBOARD, view("dashboard")],
  ["#/reports/12", DASHBOARD, ["OpenReport", "12"]],
  ["#/dashboard/rota", view("dashboard"), ["OpenRotaPanel"], DASHBOARD],
  ["#/documents/9434765919", view("images"), ["ShowImages", {}]],
  ["#/correspondence", ["ShowCorrespondence"]],
  ["#/virtualconsultations", ["ShowVirtualConsultations"]],
  ["#/unclaimed", view("messagelist"), ["FetchMessages", { period: "unclaimed", offset: 0 }]],
  ["#/consultations/outstanding", view("messagelist"), ["FetchMessages", { period: "outstanding", offset: 0 }]],
  ["#/schedules/day/2024-03-05", ["FetchSchedules", { period: "day", weekOf: "2024-03-05" }]],
  ["#/schedules/day", ["FetchSchedules", { period: "day", weekOf: null }]],
  ["#/schedules/any", ["FetchSchedules", { period: "thisweek", weekOf: null }]],
  ["#/live", ["Open", null]],
  ["#/live/", ["Open", null]],
  ["#/live/a%2Fb", ["Open", "a/b"]],
  ["#/cases/123", ["StartCompleteReport", { id: "123", code: "" }]],
  ["#/cases/123/abc", ["StartCompleteReport", { id: "123", code: "abc" }]],
  ["#/tutorials", view("learningZone")],
  ["#/videoconsultation/5/12", ["FetchPatientVideoCall", { patientRecordId: "5", id: "12" }]],
])("the address %j is understood", async (address, ...actions) => {
  // The router reads a real state but dispatches to the mock, so the state stays as it was at the
  // start.
  const { getState } = startSpecialist({}, address);
  new HistoryRouter(specialistRoutes(), { dispatch, getState });
  // Some handlers import a module before they dispatch, hence the waiting. Each action is wrapped
  // once more because a mock call is a list of arguments.
  await vi.waitFor(() => expect(dispatch.mock.calls).toEqual(actions.map((action) => [action])));
});

test.each([
  ["the cases", {}, { incompleteCases: { ifFetchService: false }, unclaimedCases: {} }],
  ["everything where the service's record says what is shown", { intermediateServices: [{ id: 9 }] }, DASHBOARD[1]],
])("what follows with the live channel is not asked for at the start: only %s", (_what, service, plan) => {
  // Answers true a single time, as on a page that has just started.
  vi.spyOn(BootstrapActions, "isCatchUpDue").mockReturnValueOnce(true);
  const page = startSpecialist({});
  const user = { managingServices: [{ id: CARDIOLOGY, ...service }] };
  // Puts the service's record into the state, where the route looks for intermediate services.
  page.dispatch({ type: "UserFetched", args: { user, currentManagingServiceId: CARDIOLOGY } });
  // A new table has its own pause, so this visit counts as the first one.
  specialistRoutes()["^/$"]?.(dispatch, page.getState(), ["/"]);
  expect(dispatch.mock.calls[0]).toEqual([["FetchSpecialistAllData", plan]]);
});

test("whoever comes back to the dashboard again and again does not fetch it each time", () => {
  vi.useFakeTimers();
  const { getState } = startSpecialist({});
  // One handler serves all the visits, because the time of the last one is remembered in its
  // table.
  const goHome = specialistRoutes()["^/$"];
  // The visits fall at 0, 2000, 4000 and 7000 ms. The third is 4000 ms after the only fetch but
  // just 2000 after the last visit, so it fetches nothing; the fourth comes exactly 3000 after the
  // third, which is enough.
  const fetches = [0, 2000, 2000, 3000].map((pause) => {
    vi.advanceTimersByTime(pause);
    dispatch.mockReset();
    goHome?.(dispatch, getState(), ["/"]);
    // A visit that fetches dispatches twice, the fetch and the view; otherwise there is only the
    // view.
    return dispatch.mock.calls.length === 2;
  });
  // Comes before the assertion, so that a failure does not leave the fake clock to later tests.
  vi.useRealTimers();
  expect(fetches, "a visit in between begins the pause anew").toEqual([true, false, false, true]);
});
