/*
 * Tests how the hours of a service, the hours of its roles, days off and the holidays of
 * specialists decide who can be rung or booked, and who may change them. Settings mostly go in
 * through the admin and specialist routes, and their effect is read back as a referrer would see
 * it. Some checks go straight to the demo's state, where a route would hide the difference. Each
 * test has its own demo, with the clock at 10:30 on `TODAY` and a manager signed in.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { BookableSpecialist } from "../../../src/js/common/records/calls/SpecialistBooking";
import type { AvailabilityRule } from "../../../src/js/common/records/services/AvailabilityRule";
import type { ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import { SERVICES } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { hoursOn, WEEK } from "../../demo/serviceParts";
import { holidaysOf } from "../../state/services/availability";
import { specialistsOnCall } from "../../state/services/onCall";
import { type Browser, type Demo, startDemo } from "../../testing";

const CARDIOLOGY = "/api/admin/hospitals/1/departments/2";
/** A Wednesday. */
const TODAY = "2027-03-10";

let demo: Demo;
let manager: Browser;

beforeEach(async () => {
  // A date with a time but no zone is read as local time, so it is 10:30 wherever the tests run.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(`${TODAY}T10:30`) });
  demo = await startDemo();
  manager = await demo.signedIn("directorate", "/services?id=2");
});
afterEach(async () => {
  vi.useRealTimers();
  await demo.app.close();
});

const idOf = (who: string) => demoPerson(demo.state, who).id;
const record = async () => (await manager.get(CARDIOLOGY)).json.department as ServiceRecord;
/**
 * Gives only the status, so that refusals can be compared as well. `departmentId` comes after the
 * settings, so they can't redirect the save to another service.
 */
const save = async (settings: object, by = manager) =>
  (await by.postJson(CARDIOLOGY, { ...settings, departmentId: 2, skipResult: true })).status;

/** The first day on which this referrer can book Ines Moreau. */
async function firstBookable(referrer: Browser): Promise<string | undefined> {
  const { json } = await referrer.get("/consultation/availableSpecialistsForBook?specialityId=2");
  const offered = json.availableSpeciallists as BookableSpecialist[];
  // Undefined if she is not offered at all, or is offered without any time.
  return offered.find(({ id }) => id === idOf("smartcard"))?.availability[0]?.startDate;
}

test("a service closed for today takes no calls at once, nor bookings for it, whoever of its managers says so", async () => {
  const referrer = await demo.signedIn("locum", "/doctor?id=1");
  const takesCalls = async () =>
    (await referrer.post("/consultation/availability", { specialityId: "2" })).json.callAvailable;
  expect([await takesCalls(), await firstBookable(referrer)]).toEqual([true, TODAY]);
  expect(await save({ nonWorkingDays: [{ date: TODAY }] })).toBe(200);
  // Only the 10th was closed, so bookings move on by a single day.
  expect([await takesCalls(), await firstBookable(referrer)]).toEqual([false, "2027-03-11"]);

  for (const who of ["smartcard", "manager", "locum"]) {
    // The name stands on both sides so that a failure tells whose save it was.
    expect([who, await save({ nonWorkingDays: [] }, await demo.signedIn(who))]).toEqual([who, 403]);
  }
  // This right on the membership is all that changes between the 403 above and the 200 below.
  demo.state.memberships.change(demoPerson(demo.state, "smartcard"), SERVICES.cardiology, {
    rights: { canManageConfiguration: true },
  });
  expect(await save({ nonWorkingDays: [] }, await demo.signedIn("smartcard"))).toBe(200);
  // An empty list takes back the day off, and calls are open again at once.
  expect(await takesCalls()).toBe(true);
});

/**
 * Times are minutes since midnight: `slot(540, 720)` lasts from 9:00 to 12:00.
 */
const slot = (from: number, to: number, day?: string) => ({ day, workingHourFromMins: from, workingHourToMins: to });

test("usual hours hold on every weekday, unless they name different ones or are those that were stored", async () => {
  const hours = async () => (await record()).workingHours;
  const stored = await hours();
  // What was read is sent back unchanged, and must not be spread over the week again.
  await save({ workingHours: stored });
  expect(await hours()).toEqual(stored);

  // Only Monday is named here, and the second slot has no day, so both count as usual hours: every
  // day of `WEEK` gets 9:00 to 12:00 and 13:00 to 17:00.
  await save({ workingHours: [slot(540, 720, "Mon"), slot(780, 1020)] });
  expect(await hours()).toEqual(WEEK.flatMap((day) => [slot(540, 720, day), slot(780, 1020, day)]));
  const [monday, others] = [hoursOn(["Mon"], [9, 12]), hoursOn(["Tues", "Fri"], [10, 12])];
  // Monday and the other two days differ, so the slots stay on the days they name and the rest of
  // the week gets none.
  await save({ workingHours: [...monday, ...others] });
  expect(await hours()).toEqual([...monday, ...others]);

  const registrars = { role: { id: 2, name: "Registrar" }, workingDays: ["Sat"], showNonWorkingDays: true };
  // The second role comes without any hours and is not kept. A slot up to minute 1439 comes back
  // as the whole day that `hoursOn` makes of 0 to 24.
  await save({ roleWorkingHours: [{ ...registrars, workingHours: [slot(0, 1439)] }, { role: { id: 3 } }] });
  const [ofRegistrars, ...rest] = (await record()).roleWorkingHours ?? [];
  expect([ofRegistrars?.workingHours, ofRegistrars?.role, rest]).toEqual([hoursOn(WEEK, [0, 24]), registrars.role, []]);
  expect(ofRegistrars).not.toHaveProperty("showNonWorkingDays");
  // Monday's slot alone is spread over the week, which makes seven. Saving those seven again must
  // leave seven, not multiply them.
  await save({ roleWorkingHours: [{ ...ofRegistrars, workingHours: monday }] });
  await save({ roleWorkingHours: (await record()).roleWorkingHours });
  expect((await record()).roleWorkingHours?.[0]?.workingHours).toHaveLength(7);
});

test("those who are told of gaps stay until others are chosen, or they leave", async () => {
  const [user, role] = [
    { id: idOf("valves"), fullName: "Ravi Menon" },
    { id: 1, name: "Consultant" },
  ];
  // One person may be listed twice, with a role and without: these are two entries, and both are
  // kept.
  const notifiers = [
    { user, role },
    { user, role: null },
  ];
  await save({
    rosterNotificationType: "SelectedUsers",
    rosterRoleNotifiers: [...notifiers, { user: { id: 1 }, role }],
  });
  // This save names no notifiers, so they stay. The name it sends is not taken over either.
  await save({ name: "Mine", selectedRole: role, canWrite: false });
  const { name, rosterNotificationType, rosterRoleNotifiers } = await record();
  expect([name, rosterNotificationType, rosterRoleNotifiers]).toEqual(["Cardiology", "SelectedUsers", notifiers]);
  // Removing the specialist from the service takes away both of their entries.
  await manager.delete(`${CARDIOLOGY}/specialists/${user.id}`);
  expect((await record()).rosterRoleNotifiers).toEqual([]);
});

// "constructor" and "toString" are names that plain objects inherit, so a careless look-up would
// find something under them. The 30th of February has the form of a date but is none, and minute
// 2000 lies beyond the 1440 of a day.
test.each<[what: string, settings: object]>([
  ["no days", { workingDays: "Mon" }],
  ["an unknown day", { workingDays: ["constructor"] }],
  ["a slot without an end", { workingHours: [{ day: "Mon", workingHourFromMins: 60 }] }],
  ["a slot that ends first", { dayWorkingHours: [slot(600, 540, "Mon")] }],
  ["a slot beyond midnight", { dayWorkingHours: [slot(600, 2000, "Mon")] }],
  ["no date", { nonWorkingDays: [{ date: "2027-02-30" }] }],
  ["a role without an id", { roleWorkingHours: [{ role: "toString" }] }],
  ["notifiers that are none", { rosterRoleNotifiers: [null] }],
])("%s can't be saved", async (_what, settings) => {
  // The whole record is compared afterwards, so a refused save must not have stored a part of it.
  const before = await record();
  expect(await save(settings)).toBe(400);
  expect(await record()).toEqual(before);
});

const rulesOf = async (who: string, by = manager) =>
  ((await by.get(`/specialist/getAvailabilityRule?specialistId=${idOf(who)}`)).json as AvailabilityRule).ruleServices;
/**
 * `ruleServices` is unknown so that malformed lists can be sent, too.
 */
const saveRules = async (who: string, ruleServices: unknown, by = manager) =>
  (await by.postJson("/specialist/updateAvailabilityRule", { ruleServices, specialistId: idOf(who) })).status;

test("nobody is rung or booked on their holidays, or can go on call then", async () => {
  const ines = await demo.signedIn("smartcard", "/specialist?id=2");
  const referrer = await demo.signedIn("locum", "/doctor?id=1");
  const choice = demo.state.services.choose("2", "", "");
  // Works out the list anew on each call, so the same `choice` serves before, during and after the
  // holidays.
  const isRung = () => specialistsOnCall(demo.state, choice).includes(demoPerson(demo.state, "smartcard"));
  expect([isRung(), await firstBookable(referrer)]).toEqual([true, TODAY]);

  const [rule] = await rulesOf("smartcard");
  const hours = [slot(540, 720, "Thurs")];
  // Both ends count: with the 10th and 11th away, the first day to book is the 12th. That is a
  // Friday, which the rule's Thursday hours do not name, so naming one day does not close the
  // others.
  const holidays = [{ startDate: TODAY, endDate: "2027-03-11" }];
  expect(await saveRules("smartcard", [{ ...rule, rule: { dayWorkingHours: hours }, holidays }])).toBe(200);
  expect(await rulesOf("smartcard")).toMatchObject([{ id: 2, rule: { dayWorkingHours: hours }, holidays }]);
  expect([isRung(), await firstBookable(referrer)]).toEqual([false, "2027-03-12"]);
  expect((await ines.get("/user/current")).json.status).toBe("Offline");
  // On holiday she can't put herself on call either; the request is refused.
  expect((await ines.post("/specialist/toggleOnline")).status).toBe(400);

  vi.setSystemTime(new Date("2027-03-12T08:30"));
  // On the morning after, she is rung again without having done anything, and the holidays that
  // are over are no longer listed.
  expect([isRung(), (await rulesOf("smartcard"))[0]?.holidays]).toEqual([true, []]);
  // The list sent back lacks the past holidays, as the route no longer shows them. They must
  // survive that save, so the state itself is asked.
  await saveRules("smartcard", await rulesOf("smartcard"));
  expect(holidaysOf(demo.state, demoPerson(demo.state, "smartcard"), 2)).toEqual(holidays);
});

test("a role's day off keeps away those who have no other role, and closes only what no other role serves", async () => {
  const [ines, referrer] = [
    await demo.signedIn("smartcard", "/specialist?id=2"),
    await demo.signedIn("locum", "/doctor?id=1"),
  ];
  const [consultant, registrar] = (await record()).roles ?? [];
  // Kept so that it can be sent along unchanged with the consultants' day off.
  const registrars = (await record()).roleWorkingHours?.[0];
  const takesCalls = async (triageHubId: string) =>
    (await referrer.post("/consultation/availability", { specialityId: "2", pathwayId: "21", triageHubId })).json
      .callAvailable;
  const [RAPID_ACCESS, ON_CALL] = ["211", "212"];
  // At 10:30 the on-call hub is closed, as only registrars answer there and their hours are at
  // night.
  expect([await takesCalls(RAPID_ACCESS), await takesCalls(ON_CALL), await firstBookable(referrer)]).toEqual([
    true,
    false,
    TODAY,
  ]);

  // Consultants answer there by day, registrars at night.
  const service = demo.state.services.withId(2);
  // Hub 212 gets all roles of the service. The pathways are copied rather than changed in place,
  // so the new roles take effect through `save`.
  const pathways = service?.pathways?.map((pathway) => ({
    ...pathway,
    triageHubs: pathway.triageHubs?.map((hub) => (hub.id === 212 ? { ...hub, roles: service.roles } : hub)),
  }));
  if (service) demo.state.services.save({ ...service, pathways });
  expect(await takesCalls(ON_CALL)).toBe(true);

  const dayOff = {
    role: consultant,
    workingDays: WEEK,
    workingHours: hoursOn(WEEK, [8, 20]),
    nonWorkingDays: [{ date: TODAY }],
  };
  await save({ roleWorkingHours: [registrars, dayOff] });
  // Consultants are off today, which closes rapid access and moves her first booking to the 11th.
  expect([await takesCalls(RAPID_ACCESS), await firstBookable(referrer)]).toEqual([false, "2027-03-11"]);
  expect((await ines.get("/user/current")).json.status).toBe("Offline");

  demo.state.memberships.change(demoPerson(demo.state, "smartcard"), SERVICES.cardiology, {
    roles: { roleIds: [consultant?.id ?? 0, registrar?.id ?? 0] },
  });
  // As a registrar as well she can be booked today, since bookings are asked for the service as a
  // whole. Rapid access stays closed, because the added role does not serve it.
  expect([await takesCalls(RAPID_ACCESS), await firstBookable(referrer)]).toEqual([false, TODAY]);
  const rung = specialistsOnCall(demo.state, demo.state.services.choose("2", "21", RAPID_ACCESS));
  expect(rung, "also by a page that was open before").toEqual([]);
});

test("managers see and change only what their own services have agreed", async () => {
  // The manager sees a single service of this specialist, number 7.
  const [endocrinology, ...others] = await rulesOf("roving");
  expect([endocrinology?.id, others]).toEqual([7, []]);
  const entry = { rule: { dayWorkingHours: [] }, holidays: [] };
  // An allowed service next to number 6 does not help: the whole list is refused. An empty list is
  // refused, too, for a specialist with whom the manager shares nothing.
  for (const [who, ruleServices, status] of [
    ["roving", [endocrinology, { ...entry, id: 6 }], 403],
    ["specialist", [], 403],
    ["roving", [{ ...entry, id: 7, holidays: [{ startDate: "2027-03-12", endDate: "2027-03-11" }] }], 400],
    ["roving", [{ ...entry, id: 7, rule: "constructor" }], 400],
    ["roving", [{ ...entry, id: 7, rule: { dayWorkingHours: {} } }], 400],
    ["roving", "all", 400],
  ] as const) {
    expect([ruleServices, await saveRules(who, ruleServices)]).toEqual([ruleServices, status]);
  }
  // Specialists who manage nothing get an empty list even about themselves, not a refusal.
  expect(await rulesOf("roving", await demo.signedIn("roving"))).toEqual([]);
  // The id becomes `NaN` as a number, which belongs to nobody.
  expect((await manager.get("/specialist/getAvailabilityRule?specialistId=__proto__")).status).toBe(404);
});
