import { beforeEach, expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import type { DashboardData } from "../../../common/records/DashboardData";
import { startSpecialist } from "../fixture";
import { SpecialistDashboardActions } from ".";

const { FetchSpecialistAllData, SwitchAvailabilityRotaPeriod, SwitchCompletedCasesPeriod } =
  SpecialistDashboardActions.Actions;

type Asked = { availabilityWeek: string; completedCasesPeriod: string };
type Answer = ReturnType<typeof laterAnswer<DashboardData | Error>>;

const [FIRST, SECOND, THIRD] = ["04/01/2021", "11/01/2021", "18/01/2021"] as const;

/** Its days name the week that they were asked for. */
const dataOf = ({ availabilityWeek, completedCasesPeriod }: Asked): DashboardData => ({
  rota: { dates: { [availabilityWeek]: [] } },
  completedCases: { timePeriods: [completedCasesPeriod], counts: [1], serviceCounts: [1] },
});

beforeEach(() => {
  vi.useFakeTimers();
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
      if (given instanceof Error) throw given;
      return given;
    },
  });
  const settle = async (index: number, error?: Error): Promise<void> => {
    const { asked, answer } = waiting[index] as (typeof waiting)[number];
    answer.give(error ?? dataOf(asked));
    await vi.advanceTimersByTimeAsync(0);
  };
  const choose = (week: string): void => {
    store.dispatch(SwitchAvailabilityRotaPeriod(week));
    store.dispatch(FetchSpecialistAllData({ additionInfo: {} }));
  };
  const shown = () => {
    const dashboard = store.getState().get("dashboard");
    return [dashboard.get("filter").get("availabilityWeek"), ...dashboard.get("rota").get("dates").keys()];
  };
  choose(FIRST);
  await settle(0);
  return { ...store, settle, choose, shown };
}

test.each<[string, [request: number, error?: Error][], string]>([
  ["the later of two answers", [[1], [2]], THIRD],
  ["an answer that was overtaken", [[2], [1]], THIRD],
  [
    "neither answer",
    [
      [1, failure()],
      [2, failure()],
    ],
    FIRST,
  ],
  ["only the first answer", [[1], [2, failure()]], SECOND],
  ["only the first answer, late", [[2, failure()], [1]], SECOND],
  ["only the second answer", [[1, failure()], [2]], THIRD],
])("after two quick switches the week that is named is the one shown: %s", async (_what, answers, week) => {
  const { settle, choose, shown } = await start();
  choose(SECOND);
  choose(THIRD);
  for (const answer of answers) await settle(...answer);
  expect(shown()).toEqual([week, week]);
});

test("a period that can't be had gives way to the former one", async () => {
  const { dispatch, getState, settle } = await start();
  const chosen = () => getState().get("dashboard").get("filter").get("completedCasesPeriod");
  dispatch(SwitchCompletedCasesPeriod("Beginning"));
  dispatch(FetchSpecialistAllData({ additionInfo: {} }));
  expect(chosen()).toBe("Beginning");
  await settle(1, failure());
  expect(chosen()).toBe("ThisMonth");
});
