import { afterEach, expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import type { ServiceRecord, ServiceUserEntry } from "../../../common/records/services/ServiceRecord";
import { plain } from "../../../common/utils/store/persistent";
import { ADDRESS, CARDIOLOGY, startManager } from "../fixture";
import { ServiceActions } from ".";

const {
  FetchedService,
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

function open(answers: Record<string, unknown> = {}, rights: Partial<ServiceRecord> = {}) {
  const department = { ...CARDIOLOGY, specialists, ...rights };
  const manager = startManager({ [LIST]: EMPTY, [`get ${ADDRESS}`]: { department }, ...answers });
  manager.dispatch(FetchedService({ department }));
  const inbox = () => manager.getState().get("service").get("serviceInbox");
  const sent = () => manager.requests.filter(([name]) => name.startsWith("post"));
  return { ...manager, inbox, sent };
}

afterEach(() => {
  vi.useRealTimers();
});

test("days that nobody chose follow the calendar, and another filter begins on its first page", async () => {
  vi.useFakeTimers({ now: new Date("2024-03-31T12:00"), toFake: ["Date"] });
  const rows = { cases: [{ id: 1 }], count: 25, pathways: [] };
  const { dispatch, sent } = open({ [LIST]: rows });
  await dispatch(FetchServiceInboxCases());
  expect(sent().at(-1)?.[1]).toMatchObject({ listType: "shared", from: "01/03/2024", to: "31/03/2024" });

  vi.setSystemTime(new Date("2024-04-01T08:00"));
  await dispatch(FetchServiceInboxCasesByUpdatePage({ listType: "shared", offset: 20 }));
  expect(sent().at(-1)?.[1]).toMatchObject({ offset: 20, from: "02/03/2024", to: "01/04/2024" });
  await dispatch(FetchServiceInboxCasesByUpdateFilter({ listType: "shared", from: "01/01/2024" }));
  expect(sent().at(-1)?.[1]).toMatchObject({ offset: 0, from: "01/01/2024", to: "01/04/2024" });
});

test("rows of a former search don't stand under one that failed, and its filters remain", async () => {
  const pathways = [{ id: 3, name: "Clots" }];
  const answers: unknown[] = [{ cases: [{ id: 1 }], count: 1, pathways }, failure(500)];
  const { dispatch, inbox } = open({ [LIST]: () => answers.shift() });
  await dispatch(FetchServiceInboxCases({ listType: "worklist" }));
  await dispatch(FetchServiceInboxCasesByUpdateFilter({ listType: "worklist", searchKey: "Bell" }));
  expect(plain(inbox().get("worklist"))).toMatchObject({ cases: [], count: null, pathways, filter: { offset: 0 } });
});

test("a list that is open has its own count, whenever all are counted", async () => {
  const late = laterAnswer();
  const rights = { canBookErs: true };
  const { dispatch, inbox, sent } = open({ [COUNTS]: late.answer, [LIST]: { ...EMPTY, count: 2 } }, rights);
  const shown = dispatch(ShowSharedInbox());
  await vi.waitFor(() => expect(sent()).toHaveLength(1));
  late.give({ sharedCount: 7, worklistCount: 8, ersCount: 9 });
  await shown;
  await vi.waitFor(() => expect(inbox().get("ers").get("count")).toBe(2));
  expect(inbox().get("worklist").get("count")).toBe(8);
});

test("whoever has left the service no longer narrows the worklist", () => {
  const { dispatch, inbox } = open();
  const selected = () => plain<unknown>(inbox().get("worklist").get("filter").get("selectedSpecialistIds"));
  dispatch(UpdateServiceInboxFilter({ listType: "worklist", selectedSpecialistIds: [7, 99] }));
  dispatch(SetServiceInboxSpecialists());
  expect(selected()).toEqual([7]);
  dispatch(FetchedService({ department: { ...CARDIOLOGY, specialists: [] } }));
  dispatch(SetServiceInboxSpecialists());
  expect(selected()).toBeUndefined();
});
