/*
 * Tests how changes to a hospital reach the people who use its services. Most tests save hospital
 * 2 as an administrator and then look at what a referrer, manager or specialist is offered, with
 * its service Paediatrics as the sign of whether the hospital is still inside the system. The demo
 * is started anew for each test, since the saves change its state.
 */
import { beforeEach, expect, test } from "vitest";
import type { HospitalRecord } from "../../../src/js/common/records/administration/HospitalRecord";
import type { NewCall } from "../../../src/js/common/records/cases/NewCall";
import type { ServiceOffer } from "../../../src/js/common/records/services/ServiceOffer";
import type { ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import { NHS_NUMBERS } from "../../demo/register";
import { type Browser, type Demo, startDemo } from "../../testing";

const HOSPITALS = "/api/admin/hospitals";
/**
 * The usual fields of hospital 2. `save` sends them all and replaces only what a test names, so
 * `save({})` also brings the hospital back to this state.
 */
const INFIRMARY = { name: "Eastvale Royal Infirmary", parentCcg: "2", external: "false" };

let demo: Demo;
let administrator: Browser;
let referrer: Browser;

beforeEach(async () => {
  demo = await startDemo();
  administrator = await demo.signedIn("system", "/vornalixAdmin");
  referrer = await demo.signedIn("referrer", "/doctor?id=1");
});

const save = (fields: Record<string, string>) =>
  administrator.post(`${HOSPITALS}/2/update`, { ...INFIRMARY, ...fields });

/**
 * Asks as the referrer of practice 1. The flag chooses between the offer with external hospitals
 * and the one without.
 */
async function offered(external: boolean): Promise<ServiceOffer[]> {
  const query = `practiceId=1&includeExternalHospital=${external}`;
  return (await referrer.get(`/consultation/availableHospitalDepartments?${query}`)).json
    .specialities as ServiceOffer[];
}

test("hospitals are found by name, with their services and the groups that they can belong to", async () => {
  // The keyword is in lower case and still finds `Eastvale Royal Infirmary`, the only match.
  const { json } = await administrator.get(`${HOSPITALS}?keyword=royal&offset=0&max=8`);
  const [infirmary] = json.items as HospitalRecord[];
  expect(json).toMatchObject({ count: 1, ccgs: expect.arrayContaining([{ id: 2, name: "Eastvale ICB" }]) });
  expect(infirmary?.hospitalDepartment).toContainEqual({ id: 3, name: "Paediatrics" });
  expect(infirmary).toMatchObject({ id: 2, parentCcg: 2 });
});

test("two administrators don't undo each other's changes unseen", async () => {
  // Changes nothing of note but returns the version that the first administrator has open. The
  // next save makes that version outdated.
  const { json: opened } = await save({});
  await save({ name: "Eastvale Clinics" });
  const late = { ...INFIRMARY, external: "true" };
  // `save` sends no `if-match` and so isn't checked for its version. Here the old version is sent
  // in quotes, as an entity tag is written.
  const answer = await administrator.post(`${HOSPITALS}/2/update`, late, { "if-match": `"${opened.version}"` });
  // The answer carries the stored hospital: the other administrator's name is kept, and `external`
  // is still false, so nothing of the late change got in.
  expect([answer.status, answer.json.name, answer.json.external]).toEqual([412, "Eastvale Clinics", false]);
});

test("a hospital that leaves the system takes its services along, where the group allows it", async () => {
  const fields = { practiceId: "1", nhsNumber: NHS_NUMBERS.usual, specialityId: "3", pathwayId: "31" };
  const begun = await referrer.post("/consultation/createTextCase", fields);
  // Begun while the hospital still belongs to the system, so that the test can try to send it
  // after the hospital has left.
  const draft = (begun.json.call as { newCall: NewCall }).newCall;

  const saved = await save({ name: "Eastvale Clinics", external: "true", externalEmail: "eastvale.clinics@nhs.net" });
  expect(saved.json).toMatchObject({ external: true, name: "Eastvale Clinics" });
  expect(
    (await offered(true)).map(({ name }) => name),
    "not chosen by the group",
  ).not.toContain("Paediatrics");
  expect((await referrer.post("/consultation/createTextCase", fields)).status).toBe(403);
  // An external hospital is offered only once the group has selected it. The selection is set
  // directly in the state, for every group.
  for (const ccg of demo.state.organisations.ccgs()) ccg.selectedExternalHospitalIds = [2];
  // The service is back under the hospital's new name and address, but can be reached by mail
  // alone, no longer by call.
  expect((await offered(true)).find(({ name }) => name === "Paediatrics")).toMatchObject({
    isExternalHospital: true,
    hospitalName: "Eastvale Clinics",
    externalHospitalEmail: "eastvale.clinics@nhs.net",
    supportsMail: true,
    supportsCall: false,
  });
  expect((await offered(false)).map(({ name }) => name)).not.toContain("Paediatrics");
  // Allowing the hospital doesn't revive the old draft: each of the three ways to send it on is
  // refused.
  for (const way of ["submitDraft", "resubmit", "updateDraftText"]) {
    const sent = await referrer.post(`/consultation/${way}`, { id: String(draft.id), post: "true" });
    expect(sent.status, "a draft for the inbox that nobody reads any more").toBe(403);
  }

  // Takes the hospital back into the system, and its services return to the ordinary offer.
  await save({});
  expect((await offered(false)).map(({ name }) => name)).toContain("Paediatrics");
});

test("whoever passes cases on to a hospital's service goes by the hospital's new name, too", async () => {
  const manager = await demo.signedIn("manager", "/services?id=1");
  const dermatology = "/api/admin/hospitals/1/departments/1";
  // Service 3 belongs to hospital 2 and is put first. The names are expected in this same order
  // below.
  await manager.post(`${dermatology}/updateIntermediateService`, { "serviceIds[0]": "3", "serviceIds[1]": "2" });
  // Renamed only after the services were linked, so a name copied at that time would show up as
  // the old one.
  await save({ name: "Eastvale Clinics" });
  const { department } = (await manager.get(dermatology)).json as { department: ServiceRecord };
  expect(department.intermediateServices?.map(({ hospitalName }) => hospitalName)).toEqual([
    "Eastvale Clinics",
    "Northmoor General Hospital",
  ]);
});

test("no case is passed on to a service that has left the system", async () => {
  const specialist = await demo.signedIn("specialist");
  const targets = async () => (await specialist.get(`${HOSPITALS}/1/departments/1/reassignments/targets`)).text;
  // Checked before the change too, so that the missing service below is due to the hospital's
  // leaving and not to a list that never had it.
  expect(await targets()).toContain("Paediatrics");
  await save({ external: "true" });
  expect(await targets()).not.toContain("Paediatrics");
});

// The first name differs from `Northmoor General Hospital` only in its capitals and still counts
// as taken.
test.each([
  ["another one's name", { name: "northmoor general hospital" }, 409],
  ["no group", { parentCcg: "" }, 400],
])("a hospital is not saved with %s", async (_what, fields, status) => {
  // `external` is sent along to reveal a partial save: if any of the refused change were stored,
  // Paediatrics could vanish from the offer checked next.
  expect((await save({ external: "true", ...fields })).status).toBe(status);
  expect((await offered(false)).map(({ name }) => name)).toContain("Paediatrics");
});
