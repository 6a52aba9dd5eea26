/*
 * Holds back the dashboard's answers and gives them in a chosen order, to see which week's figures
 * stay when requests overlap. The start helper records each request next to its pending answer,
 * and a test settles them by index. It loads the first week itself, which uses up index 0, so the
 * cases deal with requests 1 and 2. The last test picks no week and moves the clock instead.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import type { DashboardData } from "../../../common/records/cases/DashboardData";
import { loadOf } from "../../../common/reducers/loads";
import { startSpecialist } from "../fixture";
import { SpecialistDashboardActions } from ".";

const { FetchSpecialistAllData, SwitchAvailabilityRotaPeriod } = SpecialistDashboardActions.Actions;

type Asked = { availabilityWeek: string; completedCasesPeriod: string };
type Answer = ReturnType<typeof laterAnswer<DashboardData | Error>>;

/**
 * Mondays one week apart, written day first.
 */
const [FIRST, SECOND, THIRD] = ["04/01/2021", "11/01/2021", "18/01/2021"] as const;

/** Its days name the week that they were asked for. */
const dataOf = ({ availabilityWeek, completedCasesPeriod }: Asked): DashboardData => ({
  rota: { dates: { [availabilityWeek]: [] } },
  completedCases: { timePeriods: [completedCasesPeriod], counts: [1], serviceCounts: [1] },
});

beforeEach(() => {
  vi.useFakeTimers();
  // Vitest runs the returned function after the test, so the faked clock doesn't reach the next
  // one.
  return () => vi.useRealTimers();
});

/** The dashboard with its first week, and requests that are answered when the test says so. */
async function start() {
  const waiting: { asked: Asked; answer: Answer }[] = [];
  const store = startSpecialist({
    "get /api/specialist/dashboardData": async (asked: Asked) => {
      const answer = laterAnswer<DashboardData | Error>();
      waiting.push({ asked, answer });
      const given = await answer.answer;
      // An error is handed over like any other answer and thrown here, so settle serves both
      // outcomes.
      if (given instanceof Error) throw given;
      return given;
    },
  });
  const settle = async (index: number, error?: Error): Promise<void> => {
    const { asked, answer } = waiting[index] as (typeof waiting)[number];
    answer.give(error ?? dataOf(asked));
    // Moving the clock by nothing still lets waiting promises run, so the store has taken this
    // answer before the next is given.
    await vi.advanceTimersByTimeAsync(0);
  };
  const choose = (week: string): void => {
    // The week has to be in the filter first: the fetch is given none and asks for the one it
    // finds there.
    store.dispatch(SwitchAvailabilityRotaPeriod(week));
    store.dispatch(FetchSpecialistAllData({ additionInfo: {} }));
  };
  /** How far the figures are, and which week's stand there. */
  const shown = () => {
    const [day] = store.getState().get("dashboard").get("rota").get("dates").keys();
    return [loadOf(store.getState(), "dashboard.additionInfo"), day];
  };
  choose(FIRST);
  await settle(0);
  return { ...store, settle, choose, shown };
}

// In the third case the second week's answer arrives while the third is awaited and isn't shown;
// then the third fails, so the first week's figures stay, marked as failed.
test.each<[string, [request: number, error?: Error][], ReturnType<Awaited<ReturnType<typeof start>>["shown"]>]>([
  ["two answers", [[1], [2]], ["loaded", THIRD]],
  ["two answers, the later one first", [[2], [1]], ["loaded", THIRD]],
  ["only the first answer", [[1], [2, failure()]], ["failed", FIRST]],
  ["only the second answer", [[1, failure()], [2]], ["loaded", THIRD]],
])("after two quick switches the last week that was chosen counts: %s", async (_what, answers, expected) => {
  const { settle, choose, getState, shown } = await start();
  choose(SECOND);
  choose(THIRD);
  for (const answer of answers) await settle(...answer);
  expect(shown()).toEqual(expected);
  expect(getState().get("dashboard").get("filter").get("availabilityWeek")).toBe(THIRD);
});

test("a week that nobody has chosen follows the day", async () => {
  // Months count from 0, so this is Sunday 10 January, a minute before the next week begins.
  vi.setSystemTime(new Date(2021, 0, 10, 23, 59));
  const { dispatch, requests } = startSpecialist({ "get /api/specialist/dashboardData": {} });
  dispatch(FetchSpecialistAllData({ additionInfo: {} }));
  vi.setSystemTime(new Date(2021, 0, 11));
  dispatch(FetchSpecialistAllData({ additionInfo: {} }));
  expect(requests.map(([, fields]) => (fields as Asked).availabilityWeek)).toEqual([FIRST, SECOND]);
});
