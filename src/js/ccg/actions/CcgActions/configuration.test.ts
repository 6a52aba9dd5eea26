import { List } from "immutable";
import { expect, test } from "vitest";
import { failure } from "../../../common/actions/fixture";
import type { CcgConfiguration, CcgRecord } from "../../../common/records/administration/CcgRecord";
import type { TransportOptionRecord } from "../../../common/records/patients/TransportOption";
import { persist, plain } from "../../../common/utils/store/persistent";
import { ADDRESS, NORTHMOOR, startCcg } from "../fixture";
import { CcgActions } from ".";

const { ConfigureCcg, FetchedCcg, SaveCcgConfiguration, ShowDashboard, UpdateCcgConfiguration } = CcgActions.Actions;

const HOSPITALS = { "get /api/admin/getAllExternalHospitals": [{ id: 7, name: "Hill Clinic" }] };

// Each row leaves the store without a group that this user may both read and write, so no draft
// may open.
test.each([
  ["before its record came", []],
  ["by somebody who may not read it", [FetchedCcg({ ...NORTHMOOR, canRead: false, transportOptions: [] })]],
  ["by somebody who may only read it", [FetchedCcg({ ...NORTHMOOR, canWrite: false })]],
])("what a group has is never replaced by what was opened %s", async (_when, fetched) => {
  const { dispatch, ccg, requests } = startCcg(HOSPITALS);
  for (const action of fetched) dispatch(action);
  await dispatch(ConfigureCcg());
  expect(ccg().get("config")).toBeNull();
  await dispatch(SaveCcgConfiguration());
  // The hospitals are still fetched, but saving without a draft returns before it asks the server
  // for anything.
  expect(requests.map(([name]) => name)).toEqual(Object.keys(HOSPITALS));
});

test("the whole configuration is saved, and stays open with its changes until the server has taken it", async () => {
  const SAVE = `postJson ${ADDRESS}/config`;
  // The server's answer is read through a function at each request, so the same store can see a
  // failure first and a success later.
  let answer: unknown = failure(500);
  const { dispatch, ccg, requests, alert } = startCcg({ ...HOSPITALS, [SAVE]: () => answer });
  await dispatch(ShowDashboard());
  await dispatch(ConfigureCcg());
  const config = ccg().get("config");
  if (!config) throw new Error("The configuration did not open");
  await dispatch(UpdateCcgConfiguration(config.set("transportOptions", List())));

  await dispatch(SaveCcgConfiguration());
  const sent = { transportOptions: [], enableOtherNhsProvider: true, selectedExternalHospitalIds: [7] };
  // The emptied list is sent as it is: the server's record has not changed since the dialog
  // opened, so the user's removal stands.
  expect(requests.at(-1)).toEqual([SAVE, sent]);
  expect(alert()).toContain("Unable to complete your request");
  // After the failure the draft has no transport options while the group still has its one.
  expect(ccg().get("config")?.get("transportOptions").size).toBe(0);
  expect(ccg().get("selected")?.get("transportOptions").size).toBe(1);

  answer = { ...NORTHMOOR, ...sent };
  await dispatch(SaveCcgConfiguration());
  expect(ccg().get("config")).toBeNull();
  expect(ccg().get("selected")?.get("transportOptions").size).toBe(0);
});

test("what somebody else has changed in a group since its dialog was opened is not undone", async () => {
  const [taxi] = NORTHMOOR.transportOptions as [TransportOptionRecord];
  const ambulance = { ...taxi, id: 5, name: "Ambulance" };
  // Reassigned below to imitate a change by another user between opening the dialog and saving it.
  let latest: CcgRecord = NORTHMOOR;
  const { dispatch, ccg, requests } = startCcg({
    ...HOSPITALS,
    [`get ${ADDRESS}`]: () => latest,
    [`postJson ${ADDRESS}/config`]: NORTHMOOR,
  });
  await dispatch(ShowDashboard());
  await dispatch(ConfigureCcg());
  latest = {
    ...NORTHMOOR,
    transportOptions: [{ ...taxi, phoneNumber: "01632960577" }, ambulance],
    selectedExternalHospitalIds: [7, 8],
  };
  const edited = {
    ...plain<CcgConfiguration>(ccg().get("config")),
    transportOptions: [{ ...taxi, description: "For two" }],
  };
  // The user changes the taxi's description and removes hospital 7, both starting from the record
  // as it was when the dialog opened.
  await dispatch(UpdateCcgConfiguration(persist({ ...edited, selectedExternalHospitalIds: [] } as CcgConfiguration)));
  await dispatch(SaveCcgConfiguration());
  // Both changes to the taxi survive because they touch different fields, and the new ambulance is
  // kept. Of the hospitals, opened as [7], the user took away 7 and somebody else added 8, which
  // leaves [8].
  expect(requests.at(-1)?.[1]).toEqual({
    transportOptions: [{ ...taxi, description: "For two", phoneNumber: "01632960577" }, ambulance],
    enableOtherNhsProvider: true,
    selectedExternalHospitalIds: [8],
  });
});
