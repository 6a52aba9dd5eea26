/*
 * Starts the manager page against prepared answers and checks which view opens, what gets fetched
 * for it, and how the page recovers from failed or overlapping requests. Tests that depend on an
 * address go through `open`, which adds a router and puts the given rights into the service's
 * record; the others start the page alone and dispatch to it. What happened is read from the
 * recorded requests, the alert, the location and the store. Opening a view runs on after `open`
 * returns, so the tests wait for a sign of progress before they assert or dispatch further.
 */
import { expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../common/actions/fixture";
import type { ServiceRecord } from "../../common/records/services/ServiceRecord";
import { HistoryRouter } from "../../common/utils/pages/history";
import { routes } from "../routes";
import { BootstrapActions } from "./BootstrapActions";
import { ADDRESS, CARDIOLOGY, startManager } from "./fixture";
import { ServiceActions } from "./ServiceActions";

const { FetchService, ShowUserAdmin } = ServiceActions.Actions;

/** The page is opened by somebody with these rights. */
function open(address: string, rights: Partial<ServiceRecord>, answers: Record<string, unknown> = {}) {
  // The test's own answers are spread last and so replace the service's record under the same key.
  // Tests whose first request must fail rely on that, and their `rights` then have no effect.
  const page = startManager({ [`get ${ADDRESS}`]: { department: { ...CARDIOLOGY, ...rights } }, ...answers }, address);
  new HistoryRouter(routes, page);
  return page;
}

const NOTHING = { items: [], count: 0 };
const FIRST_PAGES = {
  "get /api/admin/ers/consultation": NOTHING,
  [`get ${ADDRESS}/outcomes`]: [],
  "post /api/admin/statistics/departments/31": {},
};

// Rows with several rights also fix the order of preference: canRead with canReport opens the
// roster before the analytics, and canReport with canBookErs opens the analytics before the
// referrals.
test.each<[rights: Partial<ServiceRecord>, address: string]>([
  [{ canRead: true, canReport: true }, "#/roster"],
  [{ isSpecialist: true }, "#/roster"],
  [{ canReport: true, canBookErs: true }, "#/analytics"],
  [{ canManagePatientFlow: true }, "#/outcomes"],
  [{ canBookErs: true }, "#/ers"],
])("somebody with %j begins at %s", async (rights, address) => {
  const { location, alert } = open("", rights, FIRST_PAGES);
  await vi.waitFor(() => expect(location.hash).toBe(address));
  expect(alert()).toBe("");
});

test("somebody without any right is told so, and sees no view", async () => {
  const { alert, shown } = open("", {});
  await vi.waitFor(() => expect(alert()).toContain("You do not have any service permission."));
  // openFirstView refuses without calling enterView when no view fits, so none is set in the
  // store.
  expect(shown()).toBeNull();
});

test("a view that the rights don't allow fetches nothing of its own", async () => {
  const { alert, requests } = open("#/files", { canReport: true });
  await vi.waitFor(() => expect(alert()).toContain("Your service permissions do not allow you to view this page."));
  // loadShownView fetches the service and looks at its rights before it turns to the view's own
  // parts. Clinicians and images, which the files view would fetch, are therefore missing from the
  // list.
  expect(requests.map(([name]) => name)).toEqual([`get ${ADDRESS}`]);
});

test("an address leads to cases behind the figures, as far as these are offered", async () => {
  const cases = `post ${ADDRESS}/cases`;
  const { requests, location } = open(
    "#/analytics/data/TEXT/cancelled",
    { canReport: true },
    {
      ...FIRST_PAGES,
      [cases]: { items: [], count: 0 },
    },
  );
  // Of the address, TEXT is taken over as the case type, while "cancelled" gives way to the type
  // "assigned". The location is then cut back to the plain data view.
  await vi.waitFor(() => expect(requests.at(-1)).toMatchObject([cases, { caseType: "TEXT", type: "assigned" }]));
  expect(location.hash).toBe("#/analytics/data");

  // canRead does open the service, but not this view: the record is the only thing asked for, and
  // no figures or cases follow.
  const refused = open("#/analytics/data", { canRead: true });
  await vi.waitFor(() => expect(refused.alert()).toContain("do not allow you"));
  expect(refused.requests.map(([name]) => name)).toEqual([`get ${ADDRESS}`]);
});

test("of two overlapping requests the later answer stays, and whoever asked goes on after it", async () => {
  const [older, newer] = [laterAnswer(), laterAnswer()];
  // Handed out in the order of asking: the first request waits for `older`, the second for
  // `newer`.
  const answers = [older.answer, newer.answer];
  const { dispatch, service } = startManager({ [`get ${ADDRESS}`]: () => answers.shift() });
  const names: unknown[] = [];
  const noteName = () => names.push(service()?.get("name"));
  // Both requests are on their way before either is answered.
  const fetched = [dispatch(FetchService(noteName)), dispatch(FetchService(noteName))];

  newer.give({ department: { ...CARDIOLOGY, canRead: true, name: "new" } });
  // One answer serves both callers: the first one's callback runs with the newer record although
  // its own request is still open.
  await vi.waitFor(() => expect(names).toEqual(["new", "new"]));
  older.give({ department: { ...CARDIOLOGY, canRead: true, name: "old" } });
  // Both dispatches have to settle before the last check, or the late answer might not have been
  // dealt with yet.
  await Promise.all(fetched);
  expect(service()?.get("name")).toBe("new");
});

test.each([
  [500, "Unexpected error returned from server, please try again later."],
  // The page's own handler says what this means.
  [403, ""],
])("a record that can't be brought up to date because of %i stays, and its reader is told", async (status, text) => {
  // ShowUserAdmin uses up the first answer, so the failure meets a record that is already in the
  // store.
  const answers: unknown[] = [{ department: { ...CARDIOLOGY, canRead: true } }, failure(status)];
  const { dispatch, service, alert } = startManager({ [`get ${ADDRESS}`]: () => answers.shift() });
  await dispatch(ShowUserAdmin());
  expect(alert()).toBe("");
  await dispatch(FetchService());
  expect(alert()).toBe(text);
  // A failed refresh leaves the former record in place instead of emptying the page.
  expect(service()?.get("name")).toBe("Cardiology");
});

test("a start that failed is made up for when the page catches up", async () => {
  const answers: unknown[] = [failure(502), { department: { ...CARDIOLOGY, canRead: true } }];
  const { dispatch, service, shown } = open("#/admin/users", {}, { [`get ${ADDRESS}`]: () => answers.shift() });
  // One answer left means that the first request has been made and has taken the 502.
  await vi.waitFor(() => expect(answers).toHaveLength(1));
  expect(service()).toBeNull();

  await dispatch(BootstrapActions.Actions.CatchUp());
  expect(service()?.get("name")).toBe("Cardiology");
  // The view named in the address outlasts the failed start and is open once the record is there.
  expect(shown()).toBe("users");
});

test("catching up brings new figures of the people who were chosen", async () => {
  const figures = "post /api/admin/statistics/departments/31";
  const { dispatch, requests } = open("#/analytics", { canReport: true }, FIRST_PAGES);
  await vi.waitFor(() => expect(requests.at(-1)?.[0]).toBe(figures));
  await dispatch(ServiceActions.Actions.SelectAnalyticsDoctor([77]));
  // Marks the end of the requests so far, so that the slice below holds just what catching up has
  // sent.
  const asked = requests.length;
  await dispatch(BootstrapActions.Actions.CatchUp());
  // Exactly one request, equal to the last one before it: the chosen people are kept, and the
  // service's record is not fetched along with the figures.
  expect(requests.slice(asked)).toEqual([requests[asked - 1]]);
  expect(requests.at(-1)).toMatchObject([figures, { specialistIds: expect.arrayContaining([77]) }]);
});

test("files are fetched with the service that a later try has brought", async () => {
  const answers: unknown[] = [failure(502), { department: { ...CARDIOLOGY, canRead: true } }];
  const { dispatch, requests } = open(
    "#/files",
    {},
    {
      [`get ${ADDRESS}`]: () => answers.shift(),
      "get /api/admin/service/clinicians/31": [],
      "get /api/images": { items: [], count: 0 },
    },
  );
  await vi.waitFor(() => expect(answers).toHaveLength(1));
  await dispatch(BootstrapActions.Actions.CatchUp());
  // Images are asked for after the clinicians have been awaited, so finding them last shows that
  // the files view went through all its steps.
  expect(requests.at(-1)?.[0]).toBe("get /api/images");
});
