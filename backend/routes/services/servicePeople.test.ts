/*
 * Tests who may look after the people of a service and what becomes of those people, by sending
 * requests to a demo as its signed-in persons. A fresh demo and a signed-in manager of service 1
 * are set up before each test, so changes do not leak from one test into the next. Most checks
 * read the service again through the manager and look at a person's entry in its lists. Service 2
 * serves where roles or a view from another service are needed.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { UserRecord } from "../../../src/js/common/records/people/UserRecord";
import type { ServiceRecord, ServiceUserEntry } from "../../../src/js/common/records/services/ServiceRecord";
import { demoPerson } from "../../demo/people";
import { inviteNewcomers } from "../../state/people/newcomers";
import { type Browser, type Demo, mailedCode, provePhone, startDemo } from "../../testing";

const DERMATOLOGY = "/api/admin/hospitals/1/departments/1";
const CARDIOLOGY = "/api/admin/hospitals/1/departments/2";

let demo: Demo;
let manager: Browser;

beforeEach(async () => {
  demo = await startDemo();
  manager = await demo.signedIn("manager", "/services?id=1");
});
// One test fakes the date; without this, the tests after it would run with the shifted clock, even
// if that test failed halfway.
afterEach(() => vi.useRealTimers());

const idOf = (who: string) => demoPerson(demo.state, who).id;

async function serviceOf(browser: Browser, path = DERMATOLOGY): Promise<ServiceRecord> {
  const { json } = await browser.get(`${path}?ignoreMetadata=true&getTemplateKeys=true`);
  return json.department as ServiceRecord;
}

/**
 * Throws when the person is not listed, so a missing entry fails with a name instead of an
 * undefined further on.
 */
async function entryOf(who: string, list: "specialists" | "admins" = "specialists"): Promise<ServiceUserEntry> {
  const entry = (await serviceOf(manager))[list]?.find(({ username }) => username === `${who}@vornalix.test`);
  if (!entry) throw new Error(`The service does not list "${who}".`);
  return entry;
}

const current = async (browser: Browser) => (await browser.get("/user/current")).json as UserRecord;

/**
 * The order matters: slice(0, 7) below takes everybody from manager to specialist and leaves out
 * directorate and referrer.
 */
const PEOPLE = [
  "manager",
  "lead",
  "viewer",
  "analyst",
  "booking",
  "secretary",
  "specialist",
  "directorate",
  "referrer",
];

// The requests are functions because the table is built before beforeEach has started a demo, when
// idOf would find none.
test.each<[what: string, request: (browser: Browser) => Promise<{ status: number }>, allowed: string[]]>([
  ["see the service", (browser) => browser.get(DERMATOLOGY), PEOPLE.slice(0, 7)],
  ["list its clinicians", (browser) => browser.get("/api/admin/service/clinicians/1"), ["manager", "lead", "viewer"]],
  ["list its files", (browser) => browser.get("/api/images?serviceId=1"), ["manager", "lead", "viewer"]],
  ["see its commissioning groups", (browser) => browser.get(`${DERMATOLOGY}/ccgs`), ["manager"]],
  [
    "look for people",
    (browser) => browser.get("/api/admin/personnel/public?keyword=x"),
    ["manager", "lead", "directorate"],
  ],
  ["open a profile", (browser) => browser.get(`/api/admin/personnel/${idOf("locked")}/profile`), ["manager", "lead"]],
  ["unlock", (browser) => browser.delete(`${DERMATOLOGY}/users/${idOf("locked")}/lock`), ["manager", "lead"]],
  [
    "change a title",
    (browser) => browser.post(`${DERMATOLOGY}/specialists/${idOf("locked")}/title`),
    ["manager", "lead"],
  ],
])("who may %s", async (_what, request, allowed) => {
  // All nine people ask at the same time in one demo. Manager and lead both unlock the same
  // account, so the second of them must get 200 for somebody who is no longer locked.
  const answers = PEOPLE.map(async (who) => [who, (await request(await demo.signedIn(who))).status] as const);
  expect(await Promise.all(answers)).toEqual(PEOPLE.map((who) => [who, allowed.includes(who) ? 200 : 403]));
});

const FORM = { firstName: "Ada", surname: "Zöller", introduction: "Registrar", email: "ada.zoller@vornalix.test" };
/**
 * Every switch is off, so a test turns on just what it needs by spreading its own fields after
 * these.
 */
const NOTHING = { specialist: "false", administrative: "false", reporting: "false", pid: "false", invitation: "false" };

// The statuses tell the refusals apart: 403 for oneself or for people outside one's reach, 404 for
// somebody whom the service does not list, 400 for a change that the state of things forbids, and
// 409 for an address in use. The last row writes "Lead" with a capital, so addresses must be
// compared without regard to case.
test.each<[what: string, request: () => Promise<{ status: number }>, status: number]>([
  ["their own access", () => manager.post(`${DERMATOLOGY}/users/${idOf("manager")}/admin`, { access: "false" }), 403],
  ["their own removal", () => manager.delete(`${DERMATOLOGY}/specialists/${idOf("manager")}`), 403],
  ["another service's people", () => manager.post(`${CARDIOLOGY}/users/${idOf("smartcard")}/admin`), 403],
  ["a stranger's rights", () => manager.post(`${DERMATOLOGY}/users/${idOf("referrer")}/admin`), 404],
  ["a stranger's profile", () => manager.post(`/api/admin/personnel/${idOf("referrer")}/profile`), 403],
  [
    "the removal of whoever holds open cases",
    () => manager.delete(`${DERMATOLOGY}/specialists/${idOf("specialist")}`),
    400,
  ],
  [
    "the invitation of somebody who has a password",
    () => manager.post(`${DERMATOLOGY}/users/${idOf("lead")}/invitation`),
    400,
  ],
  ["an account that would belong nowhere", () => manager.post(`${DERMATOLOGY}/users`, { ...FORM, ...NOTHING }), 400],
  [
    "an address that somebody has",
    () => manager.post(`${DERMATOLOGY}/users`, { ...FORM, specialist: "true", email: "Lead@vornalix.test" }),
    409,
  ],
])("managers are refused %s", async (_what, request, status) => {
  expect((await request()).status).toBe(status);
});

test("managers turn the switches of their own row; that their reports name patients is for another one to say", async () => {
  const change = async (who: string, right: string, fields: Record<string, string>) =>
    (await manager.post(`${DERMATOLOGY}/users/${idOf(who)}/${right}`, fields)).status;
  const switches = ["patientFlow", "configureReferralForms", "manageErsBooking", "manageConfiguration"];
  for (const right of switches) expect(await change("manager", right, { access: "false" })).toBe(200);
  // Two of the four switches come back on. The other two stay off, which is why
  // canConfigureReferralForms is expected to be false below.
  for (const right of ["patientFlow", "manageErsBooking"]) {
    expect(await change("manager", right, { access: "true" })).toBe(200);
  }
  // This right is sent in a field called reporting, not access. It ends on "true", so canReport
  // holds afterwards.
  for (const reporting of ["false", "true"]) expect(await change("manager", "reporting", { reporting })).toBe(200);
  expect(await entryOf("manager", "admins")).toMatchObject({
    canReport: true,
    canManagePatientFlow: true,
    canBookErs: true,
    canConfigureReferralForms: false,
  });

  const lead = await demo.signedIn("lead");
  const own = `${DERMATOLOGY}/users/${idOf("lead")}/manageReportPid`;
  // The lead may change other people's entries, yet is refused this switch on their own row. The
  // same request from the manager succeeds two steps later, so the refusal depends on who asks.
  expect((await lead.post(own, { access: "true" })).status).toBe(403);
  // Accepts false as well as a field that is absent.
  expect((await entryOf("lead")).canGenerateReportWithPID).toBeFalsy();
  expect(await change("lead", "manageReportPid", { access: "true" })).toBe(200);
  expect(await entryOf("lead")).toMatchObject({ canGenerateReportWithPID: true });
});

test("nobody gives a right to forms or configuration that they lack", async () => {
  const lead = await demo.signedIn("lead");
  const give = async (right: string) =>
    (await lead.post(`${DERMATOLOGY}/users/${idOf("locked")}/${right}`, { access: "true" })).status;
  // Promise.all keeps the order of the rights, whichever answer comes first. The lead lacks the
  // first two and is refused; patientFlow shows that the lead can give rights at all.
  expect(await Promise.all(["configureReferralForms", "manageConfiguration", "patientFlow"].map(give))).toEqual([
    403, 403, 200,
  ]);
});

test("somebody who was created, from the first mail to the own inbox", async () => {
  // Only Date is faked. Real timers go on, so the awaited requests can still finish.
  vi.useFakeTimers({ toFake: ["Date"] });
  const heart = await demo.signedIn("smartcard", "/specialist?id=2");
  // Asks from service 2 whether Ada can be chosen as a target for reassignment, which is expected
  // only once she has set up her account.
  const isOffered = async () => (await heart.get(`${CARDIOLOGY}/reassignments/targets`)).text.includes("Ada Zöller");
  // The password is sent on purpose: the route does not read it, and signing in with it has to
  // fail below. The invitation switch is off, so no invitation date is set yet.
  await manager.post(`${DERMATOLOGY}/users`, { ...FORM, ...NOTHING, specialist: "true", password: "not the password" });
  expect(await entryOf("ada.zoller")).toMatchObject({
    onboarded: false,
    lastInvitationDate: null,
    introduction: "Registrar",
  });
  expect(await isOffered()).toBe(false);
  expect((await demo.openBrowser().signIn("ada.zoller", "not the password")).success).toBe(false);

  const { id } = await entryOf("ada.zoller");
  await manager.post(`${DERMATOLOGY}/users/${id}/invitation`);
  expect((await entryOf("ada.zoller")).lastInvitationDate).toMatch(/^\d\d\/\d\d\/\d{4}$/);
  const first = mailedCode(demo, "ada.zoller");
  // This is a GET that changes something: it turns on the reminders, which inviteNewcomers then
  // sends.
  await manager.get(`/user/${id}/updateSendOnBoardingReminder`);
  inviteNewcomers(demo.state);
  // No time has passed since the invitation, so the reminder is not due and the latest code is
  // still the first.
  expect(mailedCode(demo, "ada.zoller")).toBe(first);
  // Moves the faked date on by 7 days, 604,800,000 ms, after which the next run mails a new code.
  vi.advanceTimersByTime(7 * 24 * 60 * 60_000);
  inviteNewcomers(demo.state);
  expect(mailedCode(demo, "ada.zoller")).not.toBe(first);

  const ada = demo.openBrowser();
  const password = "Long enough 1";
  const setUp = async (phoneNumber: string) => {
    // Uses the code of the first mail although a second has been sent, so a reminder must not make
    // the earlier code useless.
    const proof = await provePhone(demo, ada, first, phoneNumber);
    return (await ada.post(`/welcome/invitations/${first}`, { ...proof, password })).json;
  };
  expect(await setUp("07700900777")).toEqual({ success: true, username: FORM.email });
  await ada.signIn("ada.zoller", password);
  expect((await ada.get("/")).location).toBe("/specialist?id=1");
  expect(await entryOf("ada.zoller")).toMatchObject({ onboarded: true, canRemove: true });
  expect(await isOffered()).toBe(true);
});

test("a right shows with its service, and the last one takes its owner along", async () => {
  const analyst = await demo.signedIn("analyst", "/services?id=1");
  const pushed: unknown[] = [];
  // Collects what is pushed to the analyst's own topic, to be counted after the changes.
  demo.state.topics.subscribe(`/topic/users/${idOf("analyst")}`, (message) => pushed.push(message));
  const { user } = await current(analyst);
  expect(user.managingServices).toMatchObject([{ id: 1, canReport: true }]);
  // The right belongs to the service's entry, not to the user as a whole.
  expect(user.canReport).toBeUndefined();

  const access = (right: string, fields: Record<string, string>) =>
    manager.post(`${DERMATOLOGY}/users/${idOf("analyst")}/${right}`, fields);
  await access("admin", { access: "true" });
  expect(await serviceOf(analyst)).toMatchObject({ canRead: true, canWrite: true, canReport: true });
  await access("admin", { access: "false" });
  // The analyst stays in the list of admins without being one, because the right to report still
  // ties them to the service.
  expect(await entryOf("analyst", "admins")).toMatchObject({ isServiceAdmin: false, canRead: false, canReport: true });
  await access("reporting", { reporting: "false" });
  // Three changes, admin on, admin off and reporting off, give three messages. The check comes
  // before the analyst is added again, which is not part of this count.
  expect(pushed).toEqual(Array(3).fill({ type: "settings" }));
  expect(await current(analyst)).toMatchObject({ user: { managingServices: [] } });
  // With the last right gone, the service is no longer the one that the analyst is working in.
  expect((await current(analyst)).currentManagingServiceId).toBeUndefined();

  await manager.post(`${DERMATOLOGY}/specialists/${idOf("analyst")}`);
  const [service] = (await current(analyst)).user.managingServices ?? [];
  // Coming back as a specialist does not bring back the right to report that was withdrawn before.
  expect([service?.isSpecialist, service?.canReport]).toEqual([true, undefined]);
});

test("whoever administers a service looks at its files, and whoever reads its figures opens its cases", async () => {
  const [viewer, analyst] = [await demo.signedIn("viewer"), await demo.signedIn("analyst")];
  const filesOf = async (clinicians: string) => {
    const { json } = await viewer.get(`/api/images?serviceId=1&origin=true&max=100&clinicians=${clinicians}`);
    return json.items as { id: number; folderId: number }[];
  };
  const files = await filesOf("");
  const answered = await filesOf(String(idOf("specialist")));
  expect(answered.length).toBeGreaterThan(0);
  // An empty filter must list strictly more than the files of one clinician. Together with the
  // check above, this shows that the filter neither drops everything nor does nothing.
  expect(files.length).toBeGreaterThan(answered.length);

  for (const { id, folderId } of files) {
    // A file knows its folder alone, so the case is found through the folder in the demo's state.
    const owner = demo.state.cases.list().find(({ folder }) => folder.id === folderId);
    const status = async (browser: Browser, address: string) => (await browser.get(address)).status;
    const file = `folderId=${folderId}&fileId=${id}`;
    const shown = [`/consultation/patientFileThumbnail?${file}`, `/consultation/patientFile?${file}`];
    const report = `/consultation/case/${owner?.id}`;
    const seen = await Promise.all([...shown, report].map((address) => status(viewer, address)));
    // The viewer gets the thumbnail and the file, but not the case that they belong to; the
    // analyst gets the case.
    expect(seen).toEqual([200, 200, 403]);
    expect(await status(analyst, report)).toBe(200);
  }
});

test("whoever is added once more keeps the roles that they have", async () => {
  const directorate = await demo.signedIn("directorate", "/services?id=2");
  // Sends role 2 alone. The Consultant role that she already had must survive, so the roles are
  // merged and not replaced.
  await directorate.post(`${CARDIOLOGY}/specialists/${idOf("smartcard")}`, { "roles[]": "2" });
  const { specialists } = await serviceOf(directorate, CARDIOLOGY);
  const ines = specialists?.find(({ id }) => id === idOf("smartcard"));
  expect(ines?.roles?.map(({ name }) => name)).toEqual(["Consultant", "Registrar"]);
});

test("the first role is everybody's, and one that is removed leaves people, pathways and hubs", async () => {
  // The name is sent with spaces around it and the order as text; they are expected back trimmed
  // and as the number 0.
  const { json } = await manager.post(`${DERMATOLOGY}/roles`, { name: " Dermatologist ", callAssignmentOrder: "0" });
  const { roles, specialists } = json.department as ServiceRecord;
  expect(roles).toMatchObject([{ name: "Dermatologist", callAssignmentOrder: 0 }]);
  // Each specialist is expected to have the whole list of roles, which at this point is the new
  // role alone.
  expect(specialists?.map((each) => each.roles)).toEqual(specialists?.map(() => roles));
  // It is the service's one role while specialists hold it, and its removal is refused.
  expect((await manager.delete(`${DERMATOLOGY}/roles/${roles?.[0]?.id}`)).status).toBe(400);

  const directorate = await demo.signedIn("directorate", "/services?id=2");
  const ines = await demo.signedIn("smartcard", "/specialist?id=2");
  const hasRole = async () => (await current(ines)).user.managingServices?.[0]?.hasSpecialistRole;
  expect(await hasRole()).toBe(true);
  await directorate.delete(`${CARDIOLOGY}/roles/1`);
  const { pathways } = await serviceOf(directorate, CARDIOLOGY);
  // One list for each triage hub of the first pathway: role 1 is gone from them, while Registrar
  // stays where it was.
  expect(pathways?.[0]?.triageHubs?.map((hub) => hub.roles?.map(({ name }) => name))).toEqual([[], ["Registrar"], []]);
  // Role 1 was the one role she had, so its removal leaves her without any.
  expect(await hasRole()).toBe(false);

  const give = (ids: string) =>
    directorate.post(`${CARDIOLOGY}/specialists/${idOf("smartcard")}/roles`, { "roles[]": ids });
  // The requests run one after another. No role at all and the deleted role 1 are both refused;
  // role 2 still exists and is accepted.
  expect([(await give("")).status, (await give("1")).status, (await give("2")).status]).toEqual([400, 400, 200]);
  expect(await hasRole()).toBe(true);
});
