/*
 * Drives the inbox handlers through a real store against canned answers, and checks both what was
 * sent and what the store holds afterwards. The cases cover the days a list asks for, what remains
 * after a failed search, how new pathways are ticked, and which counts reach the tabs. `open` puts
 * a department into the store first, because the handlers take the service and its rights from
 * there. Requests are compared in the order in which they were sent.
 */
import { afterEach, expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import type { InboxListFilter } from "../../../common/records/cases/ServiceInbox";
import type { ServiceRecord, ServiceUserEntry } from "../../../common/records/services/ServiceRecord";
import { plain } from "../../../common/utils/store/persistent";
import { last30Days } from "../../../common/utils/times/periods";
import { ADDRESS, CARDIOLOGY, startManager } from "../fixture";
import { ServiceActions } from ".";

const {
  FetchedService,
  FetchServiceInboxCaseCount,
  FetchServiceInboxCases,
  FetchServiceInboxCasesByUpdateFilter,
  FetchServiceInboxCasesByUpdatePage,
  SetServiceInboxSpecialists,
  ShowSharedInbox,
  UpdateServiceInboxFilter,
} = ServiceActions.Actions;

const LIST = "post /api/admin/getHospitalDepartmentCases/31";
const COUNTS = "post /api/admin/getHospitalDepartmentCasesCount/31";
const EMPTY = { cases: [], count: 0, pathways: [] };

const specialists = [
  { id: 5, name: "Ann Lee" },
  { id: 7, name: "Carol Young" },
] as ServiceUserEntry[];

/**
 * `answers` is spread last, so a test can replace the empty list or add an answer for the counts.
 * `rights` goes into the department, which both the server's answer and the store then hold.
 * `sent` leaves out the `get` requests; each entry is a name followed by the body, hence the `[1]`
 * in the tests.
 */
function open(answers: Record<string, unknown> = {}, rights: Partial<ServiceRecord> = {}) {
  const department = { ...CARDIOLOGY, specialists, ...rights };
  const manager = startManager({ [LIST]: EMPTY, [`get ${ADDRESS}`]: { department }, ...answers });
  manager.dispatch(FetchedService({ department }));
  const inbox = () => manager.getState().get("service").get("serviceInbox");
  const sent = () => manager.requests.filter(([name]) => name.startsWith("post"));
  return { ...manager, inbox, sent };
}

// Without this the frozen date of the first test would reach into those after it.
afterEach(() => {
  vi.useRealTimers();
});

test("whoever waits is listed however long, and days that nobody chose follow the calendar", async () => {
  // Only `Date` is faked: timers stay real, so that awaited work still goes on.
  vi.useFakeTimers({ now: new Date("2024-03-31T12:00"), toFake: ["Date"] });
  const rows = { cases: [{ id: 1 }], count: 25, pathways: [] };
  const { dispatch, sent } = open({ [LIST]: rows });
  await dispatch(FetchServiceInboxCases());
  expect(sent().at(-1)?.[1]).toMatchObject({ listType: "shared", from: "01/01/2000", to: "31/03/2024" });
  await dispatch(FetchServiceInboxCases({ listType: "completed" }));
  // Thirty days back from 31 March is 1 March. After midnight the same unchosen period runs from 2
  // March to 1 April, which shows that the days are worked out for each request and not kept from
  // the first.
  expect(sent().at(-1)?.[1]).toMatchObject({ listType: "completed", from: "01/03/2024", to: "31/03/2024" });

  vi.setSystemTime(new Date("2024-04-01T08:00"));
  await dispatch(FetchServiceInboxCasesByUpdatePage({ listType: "completed", offset: 20 }));
  expect(sent().at(-1)?.[1]).toMatchObject({ offset: 20, from: "02/03/2024", to: "01/04/2024" });
  // A search key takes the start back to 2000, since a searched case may be older than thirty
  // days.
  await dispatch(FetchServiceInboxCasesByUpdateFilter({ listType: "completed", searchKey: "4711" }));
  expect(sent().at(-1)?.[1]).toMatchObject({ offset: 0, from: "01/01/2000", to: "01/04/2024" });
  // A day that was chosen wins over the one that the search would give, and the key from the step
  // before still applies.
  await dispatch(FetchServiceInboxCasesByUpdateFilter({ listType: "completed", from: "01/01/2024" }));
  expect(sent().at(-1)?.[1]).toMatchObject({ searchKey: "4711", from: "01/01/2024", to: "01/04/2024" });
});

test("rows of a former search don't stand under one that failed, and its filters remain", async () => {
  const pathways = [{ id: 3, name: "Clots" }];
  // The first request takes the rows, the second the failure. The pathways must outlive it, or the
  // filter would have nothing left to offer.
  const answers: unknown[] = [{ cases: [{ id: 1 }], count: 1, pathways }, failure(500)];
  const { dispatch, inbox } = open({ [LIST]: () => answers.shift() });
  await dispatch(FetchServiceInboxCases({ listType: "worklist" }));
  await dispatch(FetchServiceInboxCasesByUpdateFilter({ listType: "worklist", searchKey: "Bell" }));
  expect(plain(inbox().get("worklist"))).toMatchObject({ cases: [], count: null, pathways, filter: { offset: 0 } });
});

test("a pathway that is new comes ticked for who has left another one out, and that one stays out", async () => {
  // The ids are the positions 0, 1 and 2, so Clots has the id 0, which a mere check for truthiness
  // would lose.
  const [clots, anaemia, myeloma] = ["Clots", "Anaemia", "Myeloma"].map((name, id) => ({ id, name }));
  let pathways = [clots, anaemia];
  const { dispatch, inbox, sent } = open({ [LIST]: () => ({ cases: [{ id: 1 }], count: 25, pathways }) });
  await dispatch(FetchServiceInboxCases());
  await dispatch(FetchServiceInboxCasesByUpdateFilter({ listType: "shared", selectedPathwayIds: [0] }));
  await dispatch(FetchServiceInboxCasesByUpdatePage({ listType: "shared", offset: 20 }));
  pathways = [clots];
  await dispatch(FetchServiceInboxCases());
  pathways = [clots, anaemia, myeloma];
  await dispatch(FetchServiceInboxCases());
  // Six requests come from five dispatches. The last dispatch sends [0], learns of Myeloma and
  // asks again with [0, 2]. Anaemia stays out although the answer before had not listed it at all,
  // so its return must not pass for something new.
  expect(sent().map(([, filter]) => (filter as Filter).selectedPathwayIds)).toEqual([null, [0], [0], [0], [0], [0, 2]]);
  // The repeated request stays on the page that was open instead of going back to the first.
  expect(sent().at(-1)?.[1]).toMatchObject({ offset: 20 });
  expect(plain(inbox().get("shared").get("pathways"))).toEqual(pathways);
});

type Filter = Partial<InboxListFilter>;
const ALL_TABS = { canReport: true, canBookErs: true };
const TEN_OF_EACH = { sharedCount: 10, worklistCount: 10, ersCount: 10 };

test("each tab counts what its list holds, also when another one can't be counted", async () => {
  const count = vi.fn(({ listType }: Filter) => (listType === "worklist" ? failure(500) : TEN_OF_EACH));
  const { dispatch, inbox } = open({ [COUNTS]: count, [LIST]: { ...EMPTY, count: 2 } }, ALL_TABS);
  dispatch(UpdateServiceInboxFilter({ listType: "worklist", searchKey: "Bell" }));
  await dispatch(ShowSharedInbox());
  // The count of a tab may land later than the list, so it is waited for by itself.
  await vi.waitFor(() => expect(inbox().get("ers").get("count")).toBe(10));
  // The open list shows 2, from its own answer, and not the 10 that the counts would give. The
  // failed count leaves null and does not keep ers from its 10.
  expect([inbox().get("shared").get("count"), inbox().get("worklist").get("count")]).toEqual([2, null]);
  // Two calls, none of them for shared, which is open. Each carries the filter of its own list.
  expect(count.mock.calls).toMatchObject([
    [{ listType: "worklist", searchKey: "Bell", from: "01/01/2000" }],
    [{ listType: "ers", from: last30Days.start, ersStatuses: ["Queued", "Submitted", "Failed"] }],
  ]);
});

test("a late count of a list takes nothing from what it has shown since under another filter", async () => {
  const late = laterAnswer();
  const { dispatch, inbox } = open({ [COUNTS]: late.answer, [LIST]: { ...EMPTY, count: 2 } }, ALL_TABS);
  // No list is open yet, so this asks for all three counts, under the filters as they are now.
  const counted = dispatch(FetchServiceInboxCaseCount());
  await dispatch(FetchServiceInboxCasesByUpdateFilter({ listType: "worklist", searchKey: "Bell" }));
  late.give(TEN_OF_EACH);
  await counted;
  // The worklist was loaded with 2 cases while its count was under way, so the late 10 is dropped
  // there. The other two lists were not loaded in between and take theirs.
  expect((["shared", "worklist", "ers"] as const).map((list) => inbox().get(list).get("count"))).toEqual([10, 2, 10]);
});

test("whoever has left the service no longer narrows the worklist", () => {
  const { dispatch, inbox } = open();
  const selected = () => plain<unknown>(inbox().get("worklist").get("filter").get("selectedSpecialistIds"));
  // 7 is a specialist of the department and 99 is not.
  dispatch(UpdateServiceInboxFilter({ listType: "worklist", selectedSpecialistIds: [7, 99] }));
  dispatch(SetServiceInboxSpecialists());
  expect(selected()).toEqual([7]);
  dispatch(FetchedService({ department: { ...CARDIOLOGY, specialists: [] } }));
  dispatch(SetServiceInboxSpecialists());
  // With nobody left the selection is undefined and not an empty list, so it no longer narrows
  // anything.
  expect(selected()).toBeUndefined();
});
