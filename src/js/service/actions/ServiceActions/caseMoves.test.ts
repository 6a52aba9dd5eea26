import { expect, onTestFinished, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { OUTDATED } from "../../../common/actions/tellOutdated";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { ServiceUserEntry } from "../../../common/records/services/ServiceRecord";
import { persist } from "../../../common/utils/store/persistent";
import { ADDRESS, CARDIOLOGY, startManager } from "../fixture";
import { ServiceActions } from ".";

const {
  AssigningCase,
  FetchedService,
  FetchServiceInboxCases,
  FetchSpecialistCases,
  OpenRequest,
  ReassigningCase,
  ReleaseCase,
  SelectAnalyticsTab,
  SharedAssigningCase,
  WorklistReassigningCase,
} = ServiceActions.Actions;

const LIST = "post /api/admin/getHospitalDepartmentCases/31";
const COUNTS = `get ${ADDRESS}/cases/statistics`;

const specialists = [
  { id: 5, name: "Ann Lee" },
  { id: 7, name: "Carol Young" },
] as ServiceUserEntry[];

function open(answers: Record<string, unknown>, present = specialists) {
  const manager = startManager({ [LIST]: { cases: [], count: 0, pathways: [] }, ...answers });
  manager.dispatch(FetchedService({ department: { ...CARDIOLOGY, specialists: present } }));
  const ui = () => manager.getState().get("ui");
  /** Gives back what the user was asked. */
  async function answer(reply: boolean): Promise<string> {
    await vi.waitFor(() => expect(ui().get("showConfirmation")).toBeTruthy());
    const question = String(ui().get("showConfirmation")?.get("message"));
    await manager.dispatch(UIActions.Actions.HideConfirmation(reply));
    return question;
  }
  async function choose(value: string): Promise<unknown[]> {
    await vi.waitFor(() => expect(ui().get("showPrompt")).toBeTruthy());
    const options = ui().get("showPrompt")?.get("options") ?? [];
    await manager.dispatch(UIActions.Actions.HidePrompt(value));
    return options;
  }
  const request = () => manager.getState().get("service").get("selectedRequest");
  return { ...manager, answer, choose, request };
}

const ANN = { caseId: 12, specialist: { id: 5, name: "Ann Lee" } };
const INBOX = { caseId: 12, specialist: { id: "shared", name: "Shared inbox" } };

test.each([
  [SharedAssigningCase(ANN), "assign", { specialistId: 5 }, "assign case 12 to Ann Lee?", "reassigning", "shared"],
  [
    WorklistReassigningCase(ANN),
    "reassign",
    { specialistId: 5 },
    "redirect case 12 to Ann Lee?",
    "reassigning",
    "worklist",
  ],
  [WorklistReassigningCase(INBOX), "release", {}, "release case 12 to the shared inbox?", "releasing", "worklist"],
] as const)(
  "a move that fails or is refused says so, and the list shows why (%#)",
  async (move, step, to, question, what, listType) => {
    const address = `post /consultation/${step}`;
    const answers: unknown[] = [failure(500), { success: false }];
    const { dispatch, answer, alert, requests } = open({ [address]: () => answers.shift() });
    const declined = dispatch(move);
    expect(await answer(false)).toBe(`Are you sure you want to ${question}`);
    await declined;
    expect(requests).toEqual([]);

    for (const code of [" [CODE:500]", ""]) {
      const done = dispatch(move);
      await answer(true);
      await done;
      expect(alert()).toBe(`There was an error ${what} this case${code}`);
    }
    const expected = [
      [address, { id: 12, ...to }],
      [LIST, expect.objectContaining({ listType })],
    ];
    expect(requests).toEqual([...expected, ...expected]);
  },
);

test("a list that is out of date after a move says so, and leaves the word to a move that failed", async () => {
  const lists: unknown[] = [{ cases: [{ id: 12 }], count: 1, pathways: [] }, failure(500), failure(500)];
  const moves: unknown[] = [{ success: true }, failure(500)];
  const { dispatch, answer, alert } = open({
    [LIST]: () => lists.shift(),
    "post /consultation/assign": () => moves.shift(),
  });
  await dispatch(FetchServiceInboxCases());
  for (const told of [OUTDATED, "There was an error reassigning this case [CODE:500]"]) {
    const done = dispatch(SharedAssigningCase(ANN));
    await answer(true);
    await done;
    expect(alert()).toBe(told);
  }
});

const held = persist<CaseRecord>({ id: 12, type: "TEXT", status: "ASSIGNED", specialist: { id: 5 } });

/** The figures from which a case is moved, and the list behind the count that it was in. */
async function openCounts(holder: number | null, answers: Record<string, unknown>) {
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2026, 4, 15) });
  onTestFinished(() => void vi.useRealTimers());
  const counted = `get ${ADDRESS}/specialists/${holder}/cases/15-04-2026/15-05-2026/outstanding`;
  const manager = open({ [COUNTS]: [], [counted]: { items: [{ id: 13 }], count: 1 }, ...answers });
  await manager.dispatch(SelectAnalyticsTab("cases"));
  await manager.dispatch(FetchSpecialistCases({ doctorId: holder, filter: "outstanding", offset: 0 }));
  manager.requests.length = 0;
  const listed = () => manager.getState().get("service").get("cases")?.get("items").size;
  return { ...manager, counted, listed };
}

test("a written case is redirected to a colleague, or back to the shared inbox, where its view closes", async () => {
  const { dispatch, answer, choose, requests, request, counted, listed } = await openCounts(5, {
    "post /consultation/reassign": { success: true },
    "post /consultation/release": { success: true },
  });
  dispatch(OpenRequest(held));
  const redirected = dispatch(ReassigningCase(held));
  expect(await choose("7")).toEqual([
    { value: "inbox", label: "Shared inbox" },
    { value: 7, label: "Carol Young" },
  ]);
  await answer(true);
  await redirected;

  const released = dispatch(ReassigningCase(held));
  await choose("inbox");
  await answer(true);
  await released;
  const refreshed = [
    [COUNTS, expect.anything()],
    [counted, expect.anything()],
  ];
  expect(requests).toEqual([
    ["post /consultation/reassign", { id: 12, specialistId: 7 }],
    ...refreshed,
    ["post /consultation/release", { id: 12 }],
    ...refreshed,
  ]);
  expect(request()).toBeNull();
  expect(listed()).toBe(1);
});

test("a case that a colleague has assigned before is gone from those that nobody holds", async () => {
  const { dispatch, answer, choose, alert, listed } = await openCounts(null, {
    "post /consultation/assign": { success: false },
  });
  const assigned = dispatch(AssigningCase(persist<CaseRecord>({ id: 12, type: "CALL", status: "CALLED" })));
  await choose("5");
  await answer(true);
  await assigned;
  expect(alert()).toBe("There was an error reassigning this case");
  expect(listed()).toBe(1);
});

test.each([
  [
    AssigningCase,
    [{ id: 9, name: "Dora Hale", archived: true } as ServiceUserEntry],
    "There are no specialists in this service available to receive this case",
  ],
  [
    ReassigningCase,
    specialists.slice(0, 1),
    "There are no other specialists in this service available to receive this case",
  ],
])("without anybody to move a case to, nothing is asked (%#)", async (action, present, text) => {
  const { dispatch, alert } = open({}, present);
  await dispatch(action(held));
  expect(alert()).toBe(text);
});

test("a case that can't be released stays open", async () => {
  const { dispatch, answer, request } = await openCounts(5, { "post /consultation/release": { success: false } });
  dispatch(OpenRequest(held));
  const released = dispatch(ReleaseCase(held));
  await answer(true);
  await released;
  expect(request()).not.toBeNull();
});
