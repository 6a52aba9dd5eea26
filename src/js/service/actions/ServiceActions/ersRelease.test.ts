/*
 * Plays whole releases to e-RS against a made-up server on fake timers. Each case has its own
 * queue of answers, `submitted` records the order in which cases were sent, `run` reads the
 * progress from the store and `asked` names the requests. `settle` lets pending promises finish
 * without moving the clock, so a run that has got through is still visible; only after another
 * 2000 ms does it close and fetch the lists again.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { OUTDATED } from "../../../common/actions/tellOutdated";
import { UserActions } from "../../../common/actions/UserActions";
import type { ErsListPage } from "../../../common/records/cases/ErsLists";
import type { Id } from "../../../common/records/people/UserRecord";
import { MANAGER, startManager } from "../fixture";
import { ServiceActions } from ".";

const { CancelReleaseErsCases, FetchErsConsultation, FetchedFailedErsConsultation, ReleaseErsCases } =
  ServiceActions.Actions;
const { CancelSmartCardAuthentication, SmartCardAuthenticationCompleted } = UserActions.Actions;

vi.mock("../../../common/actions/notify", () => ({ notify() {} }));

const IN_SESSION = { ...MANAGER, ersSession: { businessFunction: "ANY" } };
const SUBMIT = "post /api/ers/submitCaseToErs";
/** At the second case. */
const LOOK = "get /api/admin/getConsultationByHospitalDepartment/2";
const OUTBOX = "get /api/admin/ers/consultation";
const FAILED = "post /api/admin/ers/failedConsultation";

/** Each case meets its answers one after the other; the last one stays. */
function start(given: Record<number, unknown[]>, answers: Record<string, unknown> = {}) {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const submitted: Id[] = [];
  const page: ErsListPage = { items: [], count: 0, offset: 0, max: 10, failedCount: 1 };
  const manager = startManager(
    {
      [SUBMIT]({ id }: { id: number }) {
        submitted.push(id);
        const left = given[id] ?? [];
        // The last answer is not taken away: with 401 and 200, the second attempt and any later
        // one get 200.
        return left.length > 1 ? left.shift() : left[0];
      },
      // One address serves two requests: bare ids when everything is to be released, and a page of
      // the outbox once the run is over.
      [OUTBOX]: ({ idOnly }: { idOnly: boolean }) =>
        idOnly ? { items: Object.keys(given).map(Number), count: 3 } : page,
      [FAILED]: page,
      "post /api/ers/promptForSmartcardToken": "",
      "post /api/ers/deleteProfessionalSession": "",
      "get /user/current": IN_SESSION,
      ...answers,
    },
    "",
    IN_SESSION,
  );
  const run = () => manager.getState().get("service").get("releaseErsCases")?.toObject();
  const asked = () => manager.requests.map(([name]) => name);
  const settle = () => vi.advanceTimersByTimeAsync(0);
  return { ...manager, submitted, run, asked, settle };
}

test("the whole outbox is sent case by case, and the smart card renews the session without counting twice", async () => {
  const { dispatch, submitted, run, asked, settle } = start({
    1: [{ status: 200 }],
    2: [{ status: 401 }, { status: 200 }],
    3: [{ status: 422 }],
  });
  dispatch(ReleaseErsCases({ cases: null }));
  await settle();
  // Case 2 waits for the smart card after its 401, so only case 1 has been counted.
  expect(run()).toMatchObject({ index: 1, total: 3, errors: 0 });
  // A release during another one is ignored; otherwise case 3 would be sent ahead of its turn.
  dispatch(ReleaseErsCases({ cases: [3] }));
  await settle();
  expect(submitted).toEqual([1, 2]);

  dispatch(SmartCardAuthenticationCompleted({ status: 200 }));
  await settle();
  expect(submitted).toEqual([1, 2, 2, 3]);
  // Case 2 was sent twice, yet the index ends at 3; the 422 of case 3 is the one error.
  expect(run()).toMatchObject({ index: 3, total: 3, errors: 1 });

  await vi.advanceTimersByTimeAsync(2000);
  expect(run()).toBeUndefined();
  expect(asked().at(-1)).toBe(OUTBOX);
});

// `refusal` is the answer to case 2, `refetched` lists the requests that are not submissions, in
// order, and `look` is what the question about case 2 gets in place of Queued.
test.each<[what: string, refusal: Error, sent: Id[], refetched: string[], look?: Error]>([
  ["an error of the server holds up no other case", failure(500), [1, 2, 3], [LOOK]],
  ["nor does a gap", failure(502), [1, 2, 3], [LOOK]],
  ["a server that is away ends the run", failure(503), [1, 2], [LOOK, OUTBOX], failure(503)],
  ["a lost connection ends the run", failure(), [1, 2], [LOOK, OUTBOX]],
  ["a session that is over ends the run, and is not asked for lists", failure(401), [1, 2], []],
  ["a right that is missing ends the run", failure(403), [1, 2], [OUTBOX]],
])("%s", async (_what, refusal, sent, refetched, look) => {
  const cases = { 1: [{ status: 200 }], 2: [refusal], 3: [{ status: 200 }] };
  const { dispatch, submitted, run, alert, asked, settle } = start(cases, {
    [LOOK]: look ?? { call: { ersStatus: "Queued" } },
  });
  dispatch(ReleaseErsCases({ cases: [1, 2, 3] }));
  await settle();
  expect(submitted).toEqual(sent);
  // The rows that send all three cases show no outbox, because the pause at the end has not passed
  // yet.
  expect(asked().filter((name) => name !== SUBMIT)).toEqual(refetched);
  const isOver = sent.length < 3;
  // A run that has stopped is gone from the store, hence undefined; otherwise case 2 is its one
  // error.
  expect(run()?.errors).toBe(isOver ? undefined : 1);
  expect(alert().includes("The release has stopped")).toBe(isOver);
});

test("a case that reaches eRS after the gateway has given up waiting counts as sent", async () => {
  const cases = { 1: [{ status: 200 }], 2: [failure(504)], 3: [{ status: 200 }] };
  const found = ["Queued", "Submitted"];
  // The first look finds the case still queued and the next one finds it submitted, so the 504
  // ends up as a success.
  const { dispatch, run } = start(cases, { [LOOK]: () => ({ call: { ersStatus: found.shift() } }) });
  dispatch(ReleaseErsCases({ cases: [1, 2, 3] }));
  await vi.advanceTimersByTimeAsync(3000);
  expect(run()).toMatchObject({ index: 3, errors: 0 });
});

test.each([
  ["is not given", () => CancelSmartCardAuthentication(), {}],
  [
    "opens a session of which the page does not learn",
    () => SmartCardAuthenticationCompleted({ status: 200 }),
    {
      "get /user/current": failure(502),
    },
  ],
])("a smart card that %s ends the run", async (_what, answer, answers) => {
  const { dispatch, submitted, run, settle } = start({ 1: [{ status: 401 }] }, answers);
  dispatch(ReleaseErsCases({ cases: [1] }));
  await settle();
  expect(run()).toBeDefined();
  await dispatch(answer());
  expect([run(), submitted]).toEqual([undefined, [1]]);
});

test("an outbox that still shows what was sent says that it is out of date", async () => {
  // The fetch at the end of the run gets the 500, while case 1 of the first page is still on show.
  const pages: unknown[] = [{ items: [{ id: 1 }], count: 1, offset: 0, max: 10 }, failure(500)];
  const { dispatch, alert } = start({ 1: [{ status: 200 }] }, { [OUTBOX]: () => pages.shift() });
  await dispatch(FetchErsConsultation({ offset: 0, submitted: false }));
  dispatch(ReleaseErsCases({ cases: [1] }));
  await vi.advanceTimersByTimeAsync(2000);
  expect(alert()).toBe(OUTDATED);
});

test("whoever gives a run up and begins another sends each case once, and no other", async () => {
  const { dispatch, submitted, run, settle } = start({
    1: [new Promise((resolve) => setTimeout(() => resolve({ status: 200 }), 1000))],
    2: [{ status: 200 }],
    3: [{ status: 401 }],
  });
  dispatch(ReleaseErsCases({ cases: [1, 2] }));
  await settle();
  dispatch(CancelReleaseErsCases());
  dispatch(ReleaseErsCases({ cases: [3] }));
  await vi.advanceTimersByTimeAsync(1000);
  // Case 1 was under way when its run was given up. Its answer arrives during the other run, where
  // it neither sends case 2 nor moves the new index from 0.
  expect(submitted).toEqual([1, 3]);
  expect(run()).toMatchObject({ index: 0, total: 1 });

  // The smart card that was asked for may come later.
  dispatch(CancelReleaseErsCases());
  // The callback that waits for this card belongs to a run that is no longer there, so case 3 is
  // not sent again.
  dispatch(SmartCardAuthenticationCompleted({ status: 200 }));
  await settle();
  expect(submitted).toEqual([1, 3]);
});

test("a case that is sent after all leaves the failed ones, whose count is told without a filter before", async () => {
  const { dispatch, asked } = start({ 7: [{ status: 200 }] });
  const entry = { id: 7, type: "TEXT", status: "COMPLETED" } as const;
  // Puts case 7 among the failed ones in the store, which is how the end of the run recognises a
  // retry.
  dispatch(FetchedFailedErsConsultation({ items: [entry], count: 1, offset: 0, max: 10 }));
  dispatch(ReleaseErsCases({ cases: [7] }));
  await vi.advanceTimersByTimeAsync(2000);
  // The outbox comes first because its `failedCount` ignores the filter; the failed list's own
  // count has to arrive last to stay.
  expect(asked()).toEqual([SUBMIT, OUTBOX, FAILED]);
});
