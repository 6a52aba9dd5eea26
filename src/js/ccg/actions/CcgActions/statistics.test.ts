/*
 * Follows the choice of dates and departments from the action to the requests, and the answers
 * back to the store. The expected requests are compared as whole lists, so an extra one, a missing
 * one or another order fails the test. The last test does the same for the report on cases, which
 * ends in a message instead of figures.
 */
import dayjs from "dayjs";
import { expect, test, vi } from "vitest";
import { startCcg } from "../fixture";
import { CcgActions } from ".";

const { Actions } = CcgActions;
/**
 * Hoisted because the factory below runs before the ordinary constants of this module exist.
 */
const notify = vi.hoisted(() => vi.fn());
vi.mock("../../../common/actions/notify", () => ({ notify }));

const [startDate, endDate, ccgStartDate] = ["2021-01-05", "2021-02-28", "2020-04-01"].map((day) => dayjs(day));

// Both groups are given the same three dates. Group 1 starts at startDate, 5 January 2021, but
// group 31 at ccgStartDate, 1 April 2020.
test.each([
  [1, "05/01/2021"],
  [31, "01/04/2020"],
])("the figures of group %i begin on %s", async (id, from) => {
  const address = `/api/admin/ccgs/${id}`;
  const { dispatch, requests, told } = startCcg(
    {
      [`post ${address}/cases/statistics`]: { cases: 3 },
      [`post ${address}/referrer/statistics`]: { referrers: 2 },
      [`get ${address}/cases/statisticsForSpecialists`]: {},
    },
    id,
  );
  await dispatch(Actions.UpdateStatisticsParams({ startDate, endDate, ccgStartDate, departmentId: [5] }));
  // The referrals arrive after the dispatch may have returned, so they are waited for before the
  // rest is checked.
  await vi.waitFor(() => expect(told("FetchedCcgReferrals")).toEqual([{ referrers: 2 }]));
  expect(told("FetchedCcgDashboard")).toEqual([{ cases: 3 }]);
  await dispatch(Actions.FetchCcgDashboardForSpecialist("0"));

  // No practice was chosen, which is sent as null. The request for specialists shares the dates
  // but not the departments: its "0" is sent as an empty departmentId, and the chosen [5] plays no
  // part.
  const choice = { from, to: "28/02/2021", departmentId: [5], practiceToService: null };
  expect(requests).toEqual([
    [`post ${address}/cases/statistics`, choice],
    [`post ${address}/referrer/statistics`, { ...choice, training: false }],
    [`get ${address}/cases/statisticsForSpecialists`, { from, to: "28/02/2021", departmentId: "" }],
  ]);
});

// When the server says no, nothing is shown as fetched and the user is asked to wait; when it says
// yes, its whole answer is passed on.
test.each([{ success: true }, { success: false }])(
  "figures worked out anew are shown once they are there: %j",
  async (answer) => {
    const { dispatch, alert, told } = startCcg({ "post /api/admin/ccgs/1/startRefreshCaseData": answer });
    await dispatch(Actions.StartRefreshCaseData(1));
    expect(told("FetchedDashboardCcg")).toEqual(answer.success ? [answer] : []);
    expect(alert()).toBe(answer.success ? "" : "Calculating latest statistic, please wait.");
  },
);

test("a report is ordered for whole days, and comes by e-mail", async () => {
  const ORDER = "get /api/admin/ccgs/1/cases";
  const { dispatch, requests } = startCcg({ [ORDER]: { success: true } });
  await dispatch(
    Actions.CreateCcgCasesReport({
      id: 1,
      startDate: dayjs("2021-01-05"),
      endDate: dayjs("2021-02-28"),
      departmentId: [5, 6],
      practiceToService: "",
    }),
  );
  // The list of departments is joined into one string, and the dates lose their time of day.
  const query = { from: "05/01/2021", to: "28/02/2021", departmentId: "5,6", practiceToService: "" };
  expect(requests).toEqual([[ORDER, query]]);
  // Exactly one message is expected, and it appears because the server confirmed the order.
  expect(notify.mock.calls).toEqual([["success", expect.stringContaining("You will be notified by e-mail")]]);
});
