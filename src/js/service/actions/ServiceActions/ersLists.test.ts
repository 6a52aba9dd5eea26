/*
 * Runs the list actions against a made-up server and checks both what it was asked and what the
 * store then holds. `start` answers a list's address from 25 cases and records the filters it
 * receives, so a test can dispatch an action and read the last filter. Later tests replace single
 * answers to play lost replies, refusals and colleagues who were quicker.
 */
import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import type { ErsListFilter, ErsListPage } from "../../../common/records/cases/ErsLists";
import { loadOf } from "../../../common/reducers/loads";
import type { FilteredErsList } from "../../reducers/service/ersLists";
import { startManager } from "../fixture";
import { ServiceActions } from ".";
import { actionsOf } from "./ersListActions";

const { AbandonErsCase, FetchErsConsultation, ResolveFailedErsConsultation } = ServiceActions.Actions;

const ADDRESSES: [FilteredErsList, string][] = [
  ["failed", "/api/admin/ers/failedConsultation"],
  ["submitted", "/api/admin/ers/submittedErsConsultations"],
  ["resolve", "/api/admin/ers/resolveConsultation"],
];

const [failedList] = ADDRESSES as [(typeof ADDRESSES)[number]];

/** 25 cases of two clinicians. */
function start(list: FilteredErsList, address: string, answers: Record<string, unknown> = {}) {
  // Kept as they arrive, after nulls have been written as empty lists or texts; that is why the
  // tests expect `[]` and "".
  const filters: ErsListFilter[] = [];
  let isBroken = false;
  const manager = startManager({
    [`post ${address}`]({ filter }: { filter: string }) {
      const asked: ErsListFilter = JSON.parse(filter);
      filters.push(asked);
      if (isBroken) return failure(500);
      // Offset 20 gives the 5 cases 20 to 24 and offset 30 gives none, while the count stays 25.
      const items = Array.from({ length: 25 }, (_, id) => ({ id })).slice(asked.offset, asked.offset + asked.max);
      return { ...asked, items, count: 25, clinicians: [{ id: 1 }, { id: 2 }], pathways: [], outcomes: [] };
    },
    ...answers,
  });
  const page = () => manager.getState().get("service").get("ersConsultations").get(list);
  const breakDown = () => {
    isBroken = true;
  };
  return { ...manager, ...actionsOf(list), filters, page, breakDown };
}

test.each(ADDRESSES)("the list %s", async (list, address) => {
  const { dispatch, reset, search, narrow, setFilter, filters } = start(list, address);
  const all = { clinicians: [], pathways: [], outcomes: [] };
  const first = { offset: 0, max: 10, from: "", types: ["TEXT", "CALL", "VIDEO"], ...all };
  await dispatch(reset());
  expect(filters.at(-1)).toMatchObject({ ...first, originParams: first });

  await dispatch(narrow({ clinicians: [2] }));
  // Narrowing keeps what was chosen before: clinician 2 is still sent along with offset 20.
  await dispatch(narrow({ offset: 20 }));
  expect(filters.at(-1)).toMatchObject({ ...first, clinicians: [2], offset: 20 });

  // A new search drops the clinician and goes back to offset 0, so only the date differs from the
  // first filter.
  await dispatch(search({ from: "01/03/2024" }));
  expect(filters.at(-1)).toMatchObject({ ...first, from: "01/03/2024" });

  dispatch(setFilter({ searchKey: "Bell" }));
  // Four requests so far, from a reset, two narrowings and a search; `setFilter` has added none.
  expect(filters).toHaveLength(4);
  await dispatch(reset());
  expect(filters.at(-1)).toMatchObject({ ...first, searchKey: "Bell" });
});

test("a page that is gone gives way to the last one, from which the list goes on", async () => {
  const { dispatch, fetch, narrow, filters, page } = start(...failedList);
  await dispatch(narrow({ offset: 30 }));
  await dispatch(fetch());
  expect(page().get("items").size).toBe(5);
  // Offset 30 comes back empty with a count of 25, so the last page, 20, is asked for at once. The
  // second fetch starts at 20 because the store has taken over the offset of the page shown.
  expect(filters.map(({ offset }) => offset)).toEqual([30, 20, 20]);
});

test("a list that could not be loaded can still be narrowed down otherwise", async () => {
  const { dispatch, getState, narrow, reset, breakDown, page } = start(...failedList);
  await dispatch(reset());
  breakDown();
  await dispatch(narrow({ clinicians: [2] }));
  expect(loadOf(getState(), "ers.failed")).toBe("failed");
  // Rows and count go, but the clinicians of the previous answer stay, as a failed request tells
  // nothing of them.
  expect(page().toJS()).toMatchObject({ items: [], count: undefined, clinicians: [{ id: 1 }, { id: 2 }] });
});

test("the outbox tells how many have failed, until it can't be reached", async () => {
  // Only the first request finds an answer here; the second gets the 500 and must leave the failed
  // list's count at 7.
  const outbox: Partial<ErsListPage>[] = [{ items: [], count: 0, failedCount: 7 }];
  const { dispatch, page } = start(...failedList, {
    "get /api/admin/ers/consultation": () => outbox.shift() ?? failure(500),
  });
  for (const offset of [0, 10]) {
    await dispatch(FetchErsConsultation({ offset, submitted: false }));
    expect(page().get("count")).toBe(7);
  }
});

const inErs = (ersStatus?: string, fields = {}) => ({ call: { id: 7, type: "TEXT", ersStatus, ...fields } });
const reported = { status: "COMPLETED", summary: {}, specialist: { id: 5, name: "Ann Lee" } };
const noted = (ersOutcome?: string) => ({ items: ersOutcome ? [{ id: 7, ersOutcome }] : [] });

// In order: what the server answers to the resolving, what the resolved list and the case itself
// then show, the alert, and how often the callback runs.
test.each<[string, unknown, { items: unknown[] }, unknown, string, number]>([
  ["is done, though its answer is lost,", failure(), noted("By letter."), inErs(), "", 1],
  [
    "comes after a colleague's",
    failure(400),
    noted("By telephone."),
    inErs(),
    "Case 7 has been resolved already: By telephone.",
    1,
  ],
  [
    "comes after it was sent",
    failure(400),
    noted(),
    inErs("Submitted", reported),
    "Case 7 has been answered by Ann Lee.",
    1,
  ],
  ["fails", failure(500), noted(), inErs("Failed"), "Unable to complete your request, please try again", 0],
])(
  "resolving a failed case that %s says so; its dialog stays only while there is something to resolve",
  async (_what, answer, resolved, found, told, closed) => {
    const { dispatch, filters, alert } = start(...failedList, {
      "post /api/admin/ers/resolveFailedErsConsultation/7": answer,
      "post /api/admin/ers/resolveConsultation": resolved,
      "get /api/admin/getConsultationByHospitalDepartment/7": found,
    });
    const callback = vi.fn();
    // The note ends in a space, while the one saved in the first row doesn't; they match only
    // because the handler trims before it compares.
    await dispatch(ResolveFailedErsConsultation({ id: 7, ersOutcome: "By letter. ", callback }));
    // The failed list is fetched once, whatever the outcome.
    expect([alert(), filters.length, callback.mock.calls.length]).toEqual([told, 1, closed]);
  },
);

test.each([
  ["not", false, [12, 13]],
  ["once it is", true, [13]],
])("a case leaves the outbox %s confirmed", async (_what, isConfirmed, left) => {
  let waiting = [12, 13];
  const { dispatch, getState } = start(...failedList, {
    "post /api/ers/abandonSubmission"({ id }: { id: number }) {
      waiting = waiting.filter((each) => each !== id);
      return {};
    },
    "get /api/admin/ers/consultation": () => ({ items: waiting.map((id) => ({ id })), count: waiting.length }),
  });
  const ui = () => getState().get("ui");
  await dispatch(FetchErsConsultation({ offset: 0, submitted: false }));
  // Not awaited here: it settles only after the dialog has been answered, so awaiting it would
  // hang the test.
  const abandon = dispatch(AbandonErsCase({ id: 12 }));
  await vi.waitFor(() => expect(ui().get("showConfirmation")?.get("message")).toContain("submitting case 12 to e-RS?"));
  await dispatch(UIActions.Actions.HideConfirmation(isConfirmed));
  await abandon;
  const outbox = getState().get("service").get("ersConsultations").get("unsubmitted");
  expect(
    outbox
      .get("items")
      .map((item) => item.get("id"))
      .toJS(),
  ).toEqual(left);
});

// In the first row the look at the case is refused with 403, which counts as a sign that it has
// gone back to its specialist. Queued in the last row means that it still waits, so the first
// failure is told.
test.each<[string, unknown, unknown, string]>([
  ["is done, though its answer is lost,", failure(), failure(403), ""],
  [
    "comes after a colleague released it",
    failure(400),
    inErs("Submitted", reported),
    "Case 7 has already been released to eRS, and the GP has its report.",
  ],
  ["fails", failure(500), inErs("Queued"), "Unable to complete your request, please try again"],
])("an abandonment that %s says so, and the outbox follows", async (_what, answer, found, told) => {
  const { dispatch, getState, requests, alert } = start(...failedList, {
    "post /api/ers/abandonSubmission": answer,
    "get /api/admin/getConsultationByHospitalDepartment/7": found,
    "get /api/admin/ers/consultation": { items: [], count: 0 },
  });
  const abandoned = dispatch(AbandonErsCase({ id: 7 }));
  await vi.waitFor(() => expect(getState().get("ui").get("showConfirmation")).toBeTruthy());
  await dispatch(UIActions.Actions.HideConfirmation(true));
  await abandoned;
  // The outbox is fetched last in each row, after a failure as well as after a success.
  expect([alert(), requests.at(-1)?.[0]]).toEqual([told, "get /api/admin/ers/consultation"]);
});
