/*
 * Runs the audit trail actions against a stubbed server and checks what they send: the people a
 * trail is narrowed to, the address of its download, and the days it falls back on. Each test
 * starts a manager of its own, so neither state nor recorded requests carry over.
 */
import { expect, test, vi } from "vitest";
import { SERVER_ADDRESS } from "../../../common/utils/server/settings";
import { ADDRESS, startManager } from "../fixture";
import { ServiceActions } from ".";

const {
  DownloadServiceAdminAuditTrail,
  FetchServiceAdminAuditTrail,
  FetchServiceAuditTrail,
  UpdateAnalyticsPeriod,
  UpdateSelectUsers,
} = ServiceActions.Actions;

const TRAIL = `post ${ADDRESS}/adminAudits`;
const [ANN, BEN, CORA] = [{ id: 7 }, { id: 8 }, { id: 9 }];

test("the trail of a service's people finds whoever joins until some are chosen; nobody chosen means all", async () => {
  const users = [ANN, BEN];
  // Copied for each answer, so that Cora, pushed later, appears in the next answer without
  // changing those already given.
  const { dispatch, requests } = startManager({ [TRAIL]: () => ({ items: [], count: 0, users: [...users] }) });
  await dispatch(FetchServiceAdminAuditTrail({ offset: 0 }));
  for (const items of [[BEN.id], [], [ANN.id, BEN.id]]) await dispatch(UpdateSelectUsers({ items, offset: 0 }));
  users.push(CORA);
  await dispatch(FetchServiceAdminAuditTrail({ offset: 0 }));
  await dispatch(UpdateSelectUsers({ items: [ANN.id, BEN.id], offset: 0 }));
  const asked = requests.map(([, fields]) => (fields as { doctorIds: number[] }).doctorIds);
  // In order: opened, Ben ticked, nobody ticked, both ticked, fetched again with Cora, Ann and Ben
  // ticked. Ticking both of two people sends an empty list, so Cora is included when she joins;
  // the same two out of three are sent by id.
  expect(asked).toEqual([[], [BEN.id], [], [], [], [ANN.id, BEN.id]]);
});

test("the trail is kept as a table, with the same people and words", async () => {
  const { dispatch } = startManager({ [TRAIL]: { items: [], count: 0, users: [ANN, BEN] } });
  const opened = vi.fn((_address: string, _target: string) => null);
  Object.assign(window, { open: opened });
  await dispatch(FetchServiceAdminAuditTrail({ offset: 0 }));
  await dispatch(DownloadServiceAdminAuditTrail({ from: "01/02/2026", to: "02/02/2026", searchKey: "Ann & Ben" }));
  const [[address, target] = []] = opened.mock.calls;
  // URL throws on a relative address without a base, hence the fallback for an empty
  // SERVER_ADDRESS.
  const { pathname, searchParams } = new URL(address ?? "", SERVER_ADDRESS || "http://localhost");
  expect([pathname, target]).toEqual([`${ADDRESS}/adminAuditsDownload`, "_system"]);
  // The ampersand comes back inside searchKey, so it was encoded and did not split the query.
  // Nobody is ticked, yet the download names everyone, where the fetch sends an empty list.
  expect([...searchParams]).toEqual([
    ["from", "01/02/2026"],
    ["to", "02/02/2026"],
    ["searchKey", "Ann & Ben"],
    ["doctorIds", "7,8"],
  ]);
});

test("without days of its own a trail is about those of the figures", async () => {
  const address = `post ${ADDRESS}/audits`;
  // The figures need an answer too, because choosing a period fetches them before the trail is
  // asked for.
  const { dispatch, requests } = startManager({ [address]: {}, "post /api/admin/statistics/departments/31": {} });
  await dispatch(UpdateAnalyticsPeriod({ start: "01/02/2026", end: "28/02/2026" }));
  await dispatch(FetchServiceAuditTrail({ offset: 0 }));
  expect(requests.at(-1)).toMatchObject([address, { from: "01/02/2026", to: "28/02/2026", offset: 0, training: null }]);
});
