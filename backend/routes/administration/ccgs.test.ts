/*
 * Exercises a commissioning group's settings over HTTP with two people: the manager saves them,
 * and the referrer's own requests show whether they took effect. Both are signed in to a new
 * demonstration before each test, so no test sees another's changes. Expected refusals are checked
 * by their status, and in places by reading the settings again.
 */
import { beforeEach, expect, test } from "vitest";
import type { CcgConfiguration, CcgRecord } from "../../../src/js/common/records/administration/CcgRecord";
import type { UserRecord } from "../../../src/js/common/records/people/UserRecord";
import type { ServiceOffer } from "../../../src/js/common/records/services/ServiceOffer";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import { type Browser, type Demo, startDemo } from "../../testing";

const NORTHMOOR = "/api/admin/ccgs/1";

let demo: Demo;
let manager: Browser;
let referrer: Browser;

beforeEach(async () => {
  demo = await startDemo();
  manager = await demo.signedIn("admin", "/ccgs?id=1");
  referrer = await demo.signedIn("referrer", "/doctor?id=1");
});

const read = async () => (await manager.get(NORTHMOOR)).json as CcgRecord;
/**
 * Values are `unknown` so that a test can also send what the record's type forbids.
 */
const save = (configuration: Partial<Record<keyof CcgConfiguration, unknown>>) =>
  manager.postJson(`${NORTHMOOR}/config`, configuration);

/**
 * Looks from the referrer's side: true as soon as one department on offer belongs to an external
 * hospital.
 */
async function offersEyeCentre(): Promise<boolean> {
  const address = "/consultation/availableHospitalDepartments?practiceId=1&includeExternalHospital=true";
  const offers = (await referrer.get(address)).json.specialities as ServiceOffer[];
  return offers.some(({ isExternalHospital }) => isExternalHospital);
}

test("a new transport option reaches the referrers, who can choose it at once", async () => {
  const { transportOptions } = await read();
  const [first, ...others] = transportOptions;
  // Null as id marks the option as new; the server's answer carries the id it was given, which the
  // referrer must then see too.
  const option = { ...first, id: null, name: "Taxi", phoneNumber: "01632960599" };
  const saved = (await save({ transportOptions: [option, ...others] })).json as CcgRecord;
  expect(saved.transportOptions.slice(1)).toMatchObject(others);

  const { user } = (await referrer.get<UserRecord>("/user/current")).json;
  const taxi = user?.transportOptions?.[0]?.options[0];
  expect(taxi).toMatchObject({ name: "Taxi", id: saved.transportOptions[0]?.id });
  // The id comes from the referrer's own record, not from the manager's answer, so this proves
  // that the two agree.
  const fields = { practiceId: "1", nhsNumber: NHS_NUMBERS.usual, transportOptionId: String(taxi?.id), caseId: "" };
  expect((await referrer.post("/consultation/arrangeTransport", fields)).status).toBe(200);
});

test("where cases may go outside the system is chosen by its administrators alone", async () => {
  // The first save comes from somebody who may configure the group but not this: it is answered
  // normally, yet hospital 3 stays selected.
  const closed = { enableOtherNhsProvider: true, selectedExternalHospitalIds: [] };
  expect((await save(closed)).json).toMatchObject({ selectedExternalHospitalIds: [3] });
  expect(await offersEyeCentre()).toBe(true);

  // `save` reads `manager` when it is called, so from here on it saves as the commissioner.
  manager = await demo.signedIn("commissioner", "/ccgs?id=1");
  expect((await save(closed)).json).toMatchObject(closed);
  expect(await offersEyeCentre()).toBe(false);
  await save({ selectedExternalHospitalIds: [3] });
  expect(await offersEyeCentre()).toBe(true);
  // Hospital 3 is still selected, so the switch by itself must be enough to withdraw the offer.
  await save({ enableOtherNhsProvider: false });
  expect(await offersEyeCentre()).toBe(false);
});

test("where reports go is set for one practice or for all of the group's", async () => {
  // Reads the referrer's practice afresh at each call, because the record holds the settings as
  // they were when it was fetched.
  const settings = async () => {
    const { user } = (await referrer.get<UserRecord>("/user/current")).json;
    return user?.managingPractices?.[0];
  };
  // Another practice of the group is changed, so the referrer's must keep its former values.
  await manager.post(`${NORTHMOOR}/practices/2`, { reportDeliverySetting: "PatientPractice" });
  expect(await settings()).toMatchObject({ reportDeliverySetting: "PromptMailbox", ifShowPatientsSMS: true });
  const everywhere = { reportDeliverySetting: "PatientPractice", ifShowPatientsSMS: "false" };
  expect((await manager.post(`${NORTHMOOR}/reportDeliverySetting`, everywhere)).json).toMatchObject({ id: 1 });
  expect(await settings()).toMatchObject({ reportDeliverySetting: "PatientPractice", ifShowPatientsSMS: false });

  expect((await manager.post(`${NORTHMOOR}/practices/3`, everywhere)).status, "another group's").toBe(404);
  // A value outside the known ones and a body without a single known setting are both refused with
  // 400, instead of being passed over as if they had been saved.
  expect((await manager.post(`${NORTHMOOR}/practices/1`, { reportDeliverySetting: "Nowhere" })).status).toBe(400);
  expect((await manager.post(`${NORTHMOOR}/practices/1`, { mode: "Live" })).status, "nothing it knows").toBe(400);
  expect((await referrer.post(`${NORTHMOOR}/reportDeliverySetting`, everywhere)).status).toBe(403);
});

test("a picture is a picture, and a text fits its tile", async () => {
  const { transportOptions } = await read();
  const [option] = transportOptions;
  // Each entry spoils one field of a valid option: a picture by address, a name of 41 characters,
  // a description of one space.
  for (const wrong of [{ thumbnail: "https://elsewhere.test/a.png" }, { name: "x".repeat(41) }, { description: " " }]) {
    expect((await save({ transportOptions: [{ ...option, ...wrong }] })).status).toBe(400);
  }
  // The refused saves must have left nothing behind, not even in part.
  expect((await read()).transportOptions).toEqual(transportOptions);
});

test("a group is its own people's to see, and to configure for those who may", async () => {
  expect((await referrer.get(NORTHMOOR)).status).toBe(403);
  expect((await referrer.get("/api/admin/getAllExternalHospitals")).status).toBe(403);
  const { memberships, organisations } = demo.state;
  const group = organisations.find({ kind: "ccg", id: 1 });
  // Added straight to the state, with the right to read alone; if the group weren't found, the
  // next expectation would fail.
  if (group) memberships.add(demoPerson(demo.state, "referrer"), group, {}, { canRead: true });
  expect((await referrer.get(NORTHMOOR)).json).toMatchObject({ name: "Northmoor ICB", canRead: true, canWrite: false });
  expect((await referrer.postJson(`${NORTHMOOR}/config`, { transportOptions: [] })).status).toBe(403);
  // The whole object is compared, so a further field with a value in the answer would fail here.
  expect((await manager.get("/api/admin/getAllExternalHospitals")).json).toContainEqual({
    id: 3,
    name: "Harbour Eye Centre",
  });
});
