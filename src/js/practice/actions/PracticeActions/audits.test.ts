/*
 * Checks what the practice's trails and its change log ask the server for: which days, which
 * people and which page. The clock is set by hand, since a trail that is given no days takes the
 * current week. Answers that have to change midway come from functions.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { ADDRESS, GRANARY_ROAD, startPractice } from "../fixture";
import { PracticeActions } from ".";

const {
  FetchPracticeAuditTrail,
  FetchPracticeChangeLog,
  FetchPracticeManagerAudit,
  FetchPracticeUserAudit,
  ShowAdmin,
} = PracticeActions.Actions;

const [ANN, BEN, CORA] = [
  { id: 7, fullname: "Ann Bell" },
  { id: 8, fullname: "Ben Carr" },
  { id: 9, fullname: "Cora Dunn" },
];

// A Sunday, one minute before midnight; month 11 is December. Date alone is faked, so that real
// timers go on running and nothing has to be moved along by hand.
beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"], now: new Date(2024, 11, 29, 23, 59) }));
afterEach(() => void vi.useRealTimers());

test("a trail that is left open follows the calendar, and finds whoever joins the practice", async () => {
  const AUDITS = `post ${ADDRESS}/manager/audits`;
  // Ann is both a doctor and an admin, and must still be asked about just once.
  const record = { ...GRANARY_ROAD, doctors: [ANN], admins: [ANN, BEN] };
  const { dispatch, requests } = startPractice({
    [`get ${ADDRESS}`]: () => record,
    [AUDITS]: { items: [], count: 0 },
  });
  await dispatch(ShowAdmin());
  await dispatch(FetchPracticeManagerAudit({ offset: 0 }));

  // Two minutes later it is Monday, and the week becomes 30/12/2024 to 05/01/2025, across the end
  // of the year. Cora is found because the second ShowAdmin reads the changed record.
  vi.setSystemTime(new Date(2024, 11, 30, 0, 1));
  record.admins = [ANN, BEN, CORA];
  await dispatch(ShowAdmin());
  await dispatch(FetchPracticeManagerAudit({ offset: 0, leftOut: [ANN.id] }));
  expect(requests.filter(([name]) => name === AUDITS).map(([, fields]) => fields)).toMatchObject([
    { from: "23/12/2024", to: "29/12/2024", userIds: [ANN.id, BEN.id] },
    { from: "30/12/2024", to: "05/01/2025", userIds: [BEN.id, CORA.id] },
  ]);
});

test("each trail keeps its own page, and asks for the same one again when none is named", async () => {
  const page = (id: number) => ({ items: [{ id }], count: 30 });
  const [MANAGER, USER, FIGURES] = ["/manager/audits", "/user/audits", "/audits"].map((end) => `post ${ADDRESS}${end}`);
  const { dispatch, practice, requests } = startPractice({
    [String(MANAGER)]: page(1),
    [String(USER)]: page(2),
    [String(FIGURES)]: page(3),
  });
  const search = { from: "01/02/2024", to: "29/02/2024", searchKey: "sent", offset: 20, max: 10, userIds: [BEN.id] };
  await dispatch(FetchPracticeManagerAudit({ offset: 0 }));
  await dispatch(FetchPracticeUserAudit(search));
  await dispatch(FetchPracticeAuditTrail(10));
  await dispatch(FetchPracticeAuditTrail());
  // The manager's request, the first, is cut off. The last two are alike: without an offset the
  // trail asks for offset 10 again.
  expect(requests.slice(1)).toMatchObject([
    [USER, search],
    [FIGURES, { offset: 10 }],
    [FIGURES, { offset: 10 }],
  ]);
  // Each of the three holds its own row and its own offset, so none has overwritten another.
  const kept = (["managerAudits", "userAudits", "auditTrail"] as const).map((name) => practice().get(name));
  expect(kept.map((audits) => [audits.get("items").first()?.get("id"), audits.get("offset")])).toEqual([
    [1, 0],
    [2, 20],
    [3, 10],
  ]);
});

test("the change log finds everybody until somebody is left out, also when its first answer has failed", async () => {
  const answers = [failure(500), { items: [], count: 0, users: [ANN, BEN] }];
  const { dispatch, requests } = startPractice({
    // The first answer fails, the second names the people, and later ones name nobody.
    [`postJson ${ADDRESS}/records`]: () => answers.shift() ?? { items: [], count: 0 },
  });
  for (const leftOut of [[], [], [ANN.id], [ANN.id, BEN.id]]) {
    await dispatch(FetchPracticeChangeLog({ offset: 0, leftOut }));
  }
  // The people are asked for until an answer has named them, hence isFetchUsers twice. An empty
  // list finds everybody, so when both are left out -1 goes out instead, an id that neither of
  // them has.
  expect(requests.map(([, fields]) => fields)).toMatchObject([
    { userIds: [], isFetchUsers: true },
    { userIds: [], isFetchUsers: true },
    { userIds: [BEN.id] },
    { userIds: [-1] },
  ]);
});
