/*
 * Drives a demo application through signed-in browsers to pin down how the managers of a practice
 * look after its people, their rights, the services open to them and the log and trail of what was
 * done. A new demo and a manager on the page of practice 6 are set up before each test and shared
 * through two variables. Requests make most of the changes, while some tests write to the demo's
 * state directly or move the clock. Outcomes are read from answers, from the practice's list of
 * people and from the outbox.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { ConfigurationChangePage } from "../../../src/js/common/records/administration/ConfigurationChange";
import type { AuditPage } from "../../../src/js/common/records/cases/AuditRecord";
import type { NewCall } from "../../../src/js/common/records/cases/NewCall";
import type { UserRecord } from "../../../src/js/common/records/people/UserRecord";
import type { AvailableServices } from "../../../src/js/common/records/practices/AvailableServices";
import type { PracticeRecord, PracticeUserEntry } from "../../../src/js/common/records/practices/PracticeRecord";
import { ORGANISATIONS, SERVICES } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { isSent } from "../../state/cases/caseAccess";
import { endLocks } from "../../state/people/accounts";
import { inviteNewcomers } from "../../state/people/newcomers";
import { type Browser, type Demo, mailedCode, startDemo } from "../../testing";

/**
 * The ids 6 and 7 also stand as bare numbers in page addresses and request bodies further down, so
 * they have to change together.
 */
const GRANARY = "/api/admin/practices/6";
const HERON = "/api/admin/practices/7";

/**
 * Both are assigned before each test, so they are still undefined while the tables of test.each
 * are built. Rows that need them have to wrap their use in a function.
 */
let demo: Demo;
let manager: Browser;

beforeEach(async () => {
  demo = await startDemo();
  manager = await demo.signedIn("granary", "/practices?id=6");
});
// Some tests replace the clock; without this the faked date would leak into the tests after them.
afterEach(() => vi.useRealTimers());

/**
 * Looks the person up when called, so it also finds people whom a test has just added, by the part
 * of their address before the @.
 */
const idOf = (who: string) => demoPerson(demo.state, who).id;

async function practiceOf(browser: Browser, path = GRANARY): Promise<PracticeRecord> {
  return (await browser.get(path)).json as PracticeRecord;
}

/**
 * Finds people by their address in both lists, clinicians first. Removed people are still found,
 * with `removed` set, but somebody whose address was changed no longer is under the old name.
 */
async function entryOf(who: string): Promise<PracticeUserEntry | undefined> {
  const { doctors = [], admins = [] } = await practiceOf(manager);
  return [...doctors, ...admins].find(({ email }) => email === `${who}@vornalix.test`);
}

/**
 * The order matters: the first six may see the practice, the last two may not, and the first row
 * below cuts the list there.
 */
const PEOPLE = ["granary", "group", "reception", "figures", "letters", "granarygp", "formergp", "questionnaires"];

// Each request is a function of the browser, so one row can be sent by everybody in PEOPLE. As
// more than one person is allowed in each row, a request has to succeed again after somebody else
// has already sent it to the same demo.
test.each<[what: string, request: (browser: Browser) => Promise<{ status: number }>, allowed: string[]]>([
  ["see the practice", (browser) => browser.get(GRANARY), PEOPLE.slice(0, 6)],
  ["see its services", (browser) => browser.get(`${GRANARY}/specialities`), ["granary", "group", "reception"]],
  ["read its trail", (browser) => browser.post(`${GRANARY}/manager/audits`), ["granary", "group", "reception"]],
  ["read its clinicians' trail", (browser) => browser.post(`${GRANARY}/audits`), ["granary", "group", "reception"]],
  ["read its log", (browser) => browser.postJson(`${GRANARY}/records`), ["granary", "group", "reception"]],
  ["unlock", (browser) => browser.delete(`${GRANARY}/users/${idOf("lockedgp")}/lock`), ["granary", "group"]],
  ["close a service", (browser) => browser.post(`${GRANARY}/services/exclusions/allUser`), ["granary", "group"]],
  [
    "close several at once",
    (browser) => browser.postJson(`${GRANARY}/specialities/exclusions`, {}),
    ["granary", "group"],
  ],
  ["take its logo away", (browser) => browser.delete(`${GRANARY}/logos`), ["granary", "group"]],
  ["look for people", (browser) => browser.get("/api/admin/doctors/public?keyword=x"), ["granary", "group"]],
  ["change its key", (browser) => browser.get(`/referral/6/updateApiKey/${"k".repeat(16)}`), ["granary", "group"]],
])("who may %s", async (_what, request, allowed) => {
  // Everybody signs in to a browser of their own and sends the request side by side. Promise.all
  // keeps the order of PEOPLE, so answers and expectations line up, and a failure shows the name
  // next to the wrong status.
  const answers = PEOPLE.map(async (who) => [who, (await request(await demo.signedIn(who))).status] as const);
  expect(await Promise.all(answers)).toEqual(PEOPLE.map((who) => [who, allowed.includes(who) ? 200 : 403]));
});

test("whoever sees figures alone learns names and nothing more of the people", async () => {
  const { doctors = [] } = await practiceOf(await demo.signedIn("figures"));
  expect(doctors.map(({ fullname }) => fullname)).toContain("Yasmin Qureshi");
  // A `locked` of false would tell something about the account too, so it has to be absent and not
  // merely false.
  expect(doctors.filter(({ email, locked }) => email || locked !== undefined)).toEqual([]);
});

test.each(["figures", "reception"])("the list tells whether %s opens the practice's cases", async (who) => {
  // The flag in the list is compared with what really happens when this person opens a case that
  // was sent from practice 6, so the list and the access check cannot drift apart.
  const sent = demo.state.cases.list().find((each) => isSent(each) && each.patient.practice.id === 6);
  const { status } = await (await demo.signedIn(who)).get(`/consultation/case/${sent?.id}`);
  expect(await entryOf(who)).toMatchObject({ canReadPid: status === 200 });
  // Whatever the answer was before, the right to historical cases has to turn it to true.
  await manager.post(`${GRANARY}/users/${idOf(who)}/manageHistoricalCases`, { manageHistoricalCases: "true" });
  expect(await entryOf(who), "historical cases name their patients").toMatchObject({ canReadPid: true });
});

test("passwords and keys of GP systems stay here", async () => {
  const { text } = await manager.get(GRANARY);
  const { systemConfig, apiKey } = ORGANISATIONS.granaryRoad.settings;
  // The user name has to be there: it proves that the settings of the GP system are part of this
  // answer, without which the two absences below would prove nothing.
  expect(text).toContain(systemConfig.username);
  expect(text).not.toContain(systemConfig.apiPassword);
  expect(text).not.toContain(apiKey);
});

test("levels come and go one by one, and the last one stays", async () => {
  // Changes one right of the same clinician and gives back the status alone.
  const change = async (path: string, fields: Record<string, string>) =>
    (await manager.post(`${GRANARY}/users/${idOf("granarygp")}/${path}`, fields)).status;
  const leaveClinicians = async () => (await manager.delete(`${GRANARY}/doctors/${idOf("granarygp")}`)).status;

  // Being a clinician is the only level held so far, so it cannot be taken away. Sending for
  // clinicians and the reminders are refused as well while no other level is held.
  expect(await leaveClinicians()).toBe(400);
  expect(await change("createDoctorCase", { createDoctorCase: "true" })).toBe(400);
  expect(await change("reminder", { newUserAddedReminder: "true", userLockedAddedReminder: "false" })).toBe(400);
  // With the secretary's level in place, the change refused two steps earlier is accepted.
  expect(await change("manageDraftCases", { manageDraftCases: "true" })).toBe(200);
  expect(await change("createDoctorCase", { createDoctorCase: "true" })).toBe(200);
  // The calls run one after the other. The second takes away a level that is already gone and
  // still succeeds, so repeating the request does no harm.
  expect([await leaveClinicians(), await leaveClinicians()]).toEqual([200, 200]);
  expect(await entryOf("granarygp")).toMatchObject({
    isDoctor: false,
    canManageDraftCases: true,
    isAssistant: true,
    canCreateDoctorCase: true,
  });
  // The administrator's level has to come first: it leaves something to stand on when the
  // secretary's level, by now the only other one, is taken away.
  expect(await change("admin", { access: "true" })).toBe(200);
  expect(await change("manageDraftCases", { manageDraftCases: "false" })).toBe(200);
  expect(await entryOf("granarygp")).toMatchObject({ isManager: true, canWrite: true, isAssistant: false });
});

test("a practice's last administrator stays one", async () => {
  // This person manages practice 7 and tries to leave it in two ways, by removal and by giving up
  // the administrator's level.
  const group = await demo.signedIn("group");
  const own = `${HERON}/users/${idOf("group")}`;
  const leave = async () => (await group.post(`${own}/removeFromPractice`)).status;
  const stepDown = async () => (await group.post(`${own}/admin`, { access: "false" })).status;
  // Not refused as the only level.
  await group.post(`${own}/manageDraftCases`, { manageDraftCases: "true" });
  // Adds a second administrator who has not set up the account yet. Such a newcomer does not
  // count, so both ways out stay refused.
  await group.post(`${HERON}/users`, { ...FORM, administrative: "true" });
  expect([await leave(), await stepDown()]).toEqual([400, 400]);
  await group.post(`${HERON}/users/${idOf("herongp")}/admin`, { access: "true" });
  // The colleague is an administrator by now, but a disabled account does not count either.
  // Stepping down works only once the bar is lifted, which shows that the account and not the
  // level made the difference.
  const colleague = demoPerson(demo.state, "herongp");
  colleague.barred = "accountDisabled";
  expect(await stepDown()).toBe(400);
  colleague.barred = undefined;
  expect(await stepDown()).toBe(200);
});

test("a practice's roles are given to its people, and leave with the role", async () => {
  const rolesOf = async () => (await entryOf("granarygp"))?.roles?.map(({ name }) => name);
  // The answer is the practice after the change, which is where the id of the new role comes from.
  const { roles = [] } = (await manager.post(`${GRANARY}/roles`, { name: " Partner " })).json as PracticeRecord;
  const id = String(roles[0]?.id);
  // Names are compared without regard to case, and the blanks around the first one were cut off,
  // so this is the same role again.
  expect((await manager.post(`${GRANARY}/roles`, { name: "partner" })).status).toBe(400);
  await manager.post(`${GRANARY}/doctors/${idOf("granarygp")}/roles`, { "roles[]": id });
  expect(await rolesOf()).toEqual(["Partner"]);
  // Deleting the role also takes it from whoever held it, so nobody is left with a role the
  // practice no longer has.
  await manager.delete(`${GRANARY}/roles/${id}`);
  expect(await rolesOf()).toEqual([]);
});

/**
 * Adds to practice 6 unless the fields name another one, as they are spread last. Without
 * `ifAddUser` the person already has to belong to the practice.
 */
const associate = (fields: object) => manager.postJson("/api/admin/doctors/associate", { "practice-id": 6, ...fields });

test("somebody who has an account joins, leaves and comes back", async () => {
  const gp = await demo.signedIn("herongp", "/doctor?id=7");
  const selected = idOf("herongp");
  // Without `ifAddUser` a person from elsewhere is looked for among the colleagues and not found.
  expect((await associate({ selected, doctorRole: true })).status).toBe(404);
  expect((await associate({ selected, doctorRole: true, ifAddUser: true })).json).toEqual({ success: true });
  // Moves the open session to practice 6, so that the removal below hits somebody who is using
  // that practice at the time.
  await gp.get("/doctor?id=6");

  await manager.post(`${GRANARY}/users/${selected}/removeFromPractice`);
  // The entry stays in the list and keeps its level, marked as removed.
  expect(await entryOf("herongp")).toMatchObject({ removed: true, isDoctor: true });
  // The session that was open goes on, but it has lost its current practice, and only practice 7
  // is left among those managed. The page of practice 6 is refused from then on.
  const { user, currentPracticeId } = (await gp.get("/user/current")).json as UserRecord;
  expect([currentPracticeId, user.managingPractices?.map(({ id }) => id)]).toEqual([undefined, [7]]);
  expect((await gp.get("/doctor?id=6")).status).toBe(403);

  await associate({ selected, administrative: true, ifAddUser: true });
  // Whoever comes back has only the levels given this time: the clinician's level from before the
  // removal is not revived.
  expect(await entryOf("herongp")).toMatchObject({ removed: false, isDoctor: false, isManager: true });
});

test("of somebody who joins a further practice its own managers hear, as long as they can sign in", async () => {
  const { memberships, outbox } = demo.state;
  const { granaryRoad, heronWay } = ORGANISATIONS;
  for (const [who, practice] of [
    ["granary", granaryRoad],
    ["granarypartner", granaryRoad],
    ["group", heronWay],
  ] as const) {
    // The wish to be told belongs to one person at one practice. The third of these people asked
    // for it at the other practice and must hear nothing about this one.
    memberships.change(demoPerson(demo.state, who), practice, { roles: { newUserAddedReminder: true } });
  }
  // Would be told as well if the account were not disabled, so the single address expected below
  // covers both conditions.
  demoPerson(demo.state, "granarypartner").barred = "accountDisabled";
  await associate({ selected: idOf("herongp"), doctorRole: true, ifAddUser: true });
  const told = outbox.list().filter(({ text }) => text.includes("Chidi Eze has joined"));
  expect(told.map(({ to }) => to)).toEqual(["granary@vornalix.test"]);
});

test("an account that waits to be set up joins no further practice", async () => {
  // Both ways of adding somebody give this same body, the one that picks a known account and the
  // form that happens to name its address.
  const unfinished = { success: false, errors: "unFinished" };
  const selected = idOf("invited");
  expect((await associate({ selected, doctorRole: true, ifAddUser: true })).json).toEqual(unfinished);
  const known = await manager.post(`${GRANARY}/users`, { ...FORM, email: "invited@vornalix.test" });
  expect(known.json).toEqual(unfinished);
});

/**
 * Flags are the texts a form sends, not booleans. The constant is used further up too, which works
 * because the tests run only after the whole module has been evaluated. The address is what
 * `idOf("ada.zoller")` and `mailedCode` go by, so it has to keep that first part.
 */
const FORM = { firstName: "Ada", surname: "Zöller", email: "ada.zoller@vornalix.test", doctorRole: "true" };

test("a new colleague is invited at once or on a day, and managers who wish it hear of them", async () => {
  // Months count from 0, so this is noon on 6 May 2030. Only Date is replaced: real timers keep
  // running, so requests that wait for one do not hang.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2030, 4, 6, 12) });
  manager = await demo.signedIn("granary");
  const reminders = { newUserAddedReminder: "true", userLockedAddedReminder: "true" };
  await manager.post(`${GRANARY}/users/${idOf("granarypartner")}/reminder`, reminders);
  const heard = () => demo.state.outbox.list().filter(({ to }) => to === "granarypartner@vornalix.test").length;
  // Counted after the reminder was switched on, so only mails from here on matter.
  const before = heard();

  const { json } = await manager.post(`${GRANARY}/users`, FORM);
  expect(json).toMatchObject({ fullname: "Ada Zöller", isDoctor: true, subscription: "Pending" });
  expect(mailedCode(demo, "ada.zoller")).not.toBe("");
  // The address belongs to an account already, which is a conflict and adds nobody.
  expect((await manager.post(`${GRANARY}/users`, { ...FORM, email: "referrer@vornalix.test" })).status).toBe(409);

  const later = { ...FORM, email: "later@vornalix.test", invitationDate: "2030-05-08" };
  // 8 May has not begun yet, so the invitation waits and the answer says so in place of the new
  // entry.
  expect((await manager.post(`${GRANARY}/users`, later)).json).toEqual({ inviteLater: true });
  const closed = { ...later, email: "closed@vornalix.test" };
  await manager.post(`${GRANARY}/users`, closed);
  // Disabled after being added but before the day of the invitation, to show that the account is
  // looked at again when the mail is due.
  demoPerson(demo.state, "closed").barred = "accountDisabled";
  const isInvited = ({ email } = later) => demo.state.outbox.list().some(({ to }) => to === email);
  // Two days early: the run must send nothing.
  inviteNewcomers(demo.state);
  expect(isInvited()).toBe(false);
  // Eight in the morning of the day named. The invitation is due from the start of that day, so
  // this run sends the one to `later` and leaves out the disabled account.
  vi.setSystemTime(new Date(2030, 4, 8, 8));
  inviteNewcomers(demo.state);
  expect([isInvited(), isInvited(closed)]).toEqual([true, false]);
  // Three people were added: Ada, `later` and `closed`. The refused address brings no mail, and
  // neither does the day on which the invitations go out.
  expect(heard()).toBe(before + 3);
});

test("newcomers who are removed hear no more of it, and can be added again by either way", async () => {
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2030, 4, 6, 12) });
  manager = await demo.signedIn("granary");
  const mails = () => demo.state.outbox.list().filter(({ to }) => to === FORM.email).length;
  const remove = () => manager.post(`${GRANARY}/users/${idOf("ada.zoller")}/removeFromPractice`);
  const later = { ...FORM, invitationDate: "2030-05-08" };
  await manager.post(`${GRANARY}/users`, later);
  // Sent while the invitation is still waiting; no mail may result from it once the person has
  // been removed.
  await manager.get(`/user/${idOf("ada.zoller")}/updateSendOnBoardingReminder`);
  await remove();
  // The day of the invitation comes after the removal, so nothing may go out.
  vi.setSystemTime(new Date(2030, 4, 8, 8));
  inviteNewcomers(demo.state);
  expect(mails()).toBe(0);

  // Once removed, the person no longer counts as waiting to be set up, so this is not answered
  // with `unFinished`. As the account was never finished, joining sends an invitation at once, the
  // first mail.
  await associate({ selected: idOf("ada.zoller"), administrative: true, ifAddUser: true });
  expect([await entryOf("ada.zoller"), mails()]).toMatchObject([{ removed: false, isManager: true }, 1]);
  await remove();
  // Ten days later a removed person must not be reminded, so the count stays at one.
  vi.setSystemTime(new Date(2030, 4, 18));
  inviteNewcomers(demo.state);
  expect(mails()).toBe(1);
  // The form takes the other way back in. The known address is no conflict here, the name is
  // replaced by the one typed now, and the levels are those of this form alone, so the
  // administrator's level is gone.
  expect((await manager.post(`${GRANARY}/users`, { ...FORM, surname: "Zoller" })).json).toMatchObject({
    fullname: "Ada Zoller",
    isDoctor: true,
    isManager: false,
  });
  expect(mails()).toBe(2);
});

test("an invitation that went to a wrong address opens the account to nobody once that is corrected, and goes out anew", async () => {
  const { id } = (await manager.post(`${GRANARY}/users`, FORM)).json as PracticeUserEntry;
  // Tells whether the page behind an invitation's code can still be opened.
  const isOpen = async (code: string) => (await manager.get(`/welcome/invitations/${code}`)).status === 200;
  // Read before the address changes, as the code is looked up by the address it was mailed to.
  const wrong = mailedCode(demo, "ada.zoller");
  expect(await isOpen(wrong)).toBe(true);
  await manager.post(`/api/admin/personnel/${id}/profile`, { email: "ada.z@vornalix.test" });
  // The old code has to stop working with the correction; otherwise whoever received the
  // misdirected mail could still open the account.
  expect(await isOpen(wrong)).toBe(false);
  expect(await isOpen(mailedCode(demo, "ada.z"))).toBe(true);
});

// Each row brings the kind of help that fits the state of the account: unlocking one that is in
// use, or sending an invitation once more.
test.each([
  ["has an account", "granarygp", (by: Browser, address: string) => by.delete(`${address}/lock`)],
  ["is invited", "invitedgp", (by: Browser, address: string) => by.post(`${address}/invitation`)],
])("of whoever %s and works elsewhere, too, managers change all but the address", async (_what, who, help) => {
  const dermatology = "/api/admin/hospitals/1/departments/1";
  const service = await demo.signedIn("manager", "/services?id=1");
  const id = idOf(who);
  const save = async (by: Browser, fields: Record<string, string>) =>
    (await by.post(`/api/admin/personnel/${id}/profile`, fields)).status;
  const email = "mine@vornalix.test";
  const correction = { firstName: "Jo", surname: "Lee", introduction: "Locum GP", professionalId: "0000301" };

  // From here on the person works in the department as well as in the practice, so neither of the
  // two managers is in charge of every place.
  expect((await service.post(`${dermatology}/specialists/${id}`)).status).toBe(200);
  // Both managers go through the same steps. The first request differs from the second by the
  // address alone, so the address is what causes the refusal.
  for (const [by, place] of [[service, dermatology] as const, [manager, GRANARY] as const]) {
    expect(await save(by, { ...correction, email })).toBe(403);
    expect(await save(by, correction)).toBe(200);
    expect((await help(by, `${place}/users/${id}`)).status).toBe(200);
  }
  expect(await entryOf(who)).toMatchObject({ fullname: "Jo Lee", introduction: "Locum GP", professionalId: "0000301" });
  // Somebody signed in as `users` may change the address that both managers were refused.
  expect(await save(await demo.signedIn("users"), { email })).toBe(200);
});

test("who manages all places where somebody works changes the address, and both mailboxes hear of it", async () => {
  // Makes the person work in practices 6 and 7. The first manager is refused below, while the one
  // signed in as `group`, who looks after both, succeeds.
  await associate({ selected: idOf("herongp"), doctorRole: true, ifAddUser: true });
  const profile = `/api/admin/personnel/${idOf("herongp")}/profile`;
  const email = "chidi.eze@vornalix.test";
  expect((await manager.post(profile, { email })).status).toBe(403);
  expect((await (await demo.signedIn("group")).post(profile, { email })).status).toBe(200);
  // The text names the old and the new address. Sending it to the old mailbox too lets the owner
  // notice a change they did not ask for.
  const told = demo.state.outbox.list().filter(({ text }) => text.includes(`from herongp@vornalix.test to ${email}`));
  expect(told.map(({ to }) => to).toSorted()).toEqual([email, "herongp@vornalix.test"]);
  // The new address is also the name to sign in with from now on.
  expect(await demo.openBrowser().signIn(email)).toMatchObject({ success: true });
});

test("too many wrong passwords lock an account until a manager unlocks it, or for 15 minutes", async () => {
  // The clock stands still from here and moves only when a test sets it, so a lock cannot run out
  // while the test is under way.
  vi.useFakeTimers({ toFake: ["Date"] });
  // Without an argument the right password is used, so `guess()` tells whether the account is
  // open.
  const guess = (password?: string) => demo.openBrowser().signIn("granarygp", password);
  const lock = async () => {
    // Five wrong attempts in a row are what it takes to lock the account. Each is awaited, so they
    // are counted one after the other.
    for (let attempt = 0; attempt < 5; attempt += 1) await guess("a guess");
  };
  await lock();
  // Even the right password is turned away while the lock holds.
  expect(await guess()).toMatchObject({ success: false, code: "accountLocked" });
  await manager.delete(`${GRANARY}/users/${idOf("granarygp")}/lock`);
  expect(await guess()).toMatchObject({ success: true });

  await lock();
  expect((await entryOf("granarygp"))?.locked).toBe(true);
  // 15 * 60,000 is 900,000 milliseconds, exactly the length of the lock, so the end itself already
  // counts as over.
  vi.setSystemTime(Date.now() + 15 * 60_000);
  endLocks(demo.state);
  expect(await guess()).toMatchObject({ success: true });
});

test("no manager guesses a password by unlocking the account again and again; its owner still gets in by waiting", async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  const guess = (password?: string) => demo.openBrowser().signIn("granarygp", password);
  const answers: number[] = [];
  // Each round is five wrong guesses and one unlocking. Five unlockings are granted, which allows
  // 25 wrong guesses, and the sixth is refused with the account still locked.
  for (let time = 0; time < 6; time += 1) {
    for (let attempt = 0; attempt < 5; attempt += 1) await guess("a guess");
    answers.push((await manager.delete(`${GRANARY}/users/${idOf("granarygp")}/lock`)).status);
  }
  expect(answers).toEqual([200, 200, 200, 200, 200, 400]);
  expect(await guess()).toMatchObject({ code: "accountLocked" });
  // Here the lock ends by the passing of time alone, without a call of `endLocks`, so signing in
  // has to check the time itself.
  vi.setSystemTime(Date.now() + 15 * 60_000);
  expect(await guess()).toMatchObject({ success: true });
});

test("of somebody's details all are saved, or none when one is refused", async () => {
  // A PDF is no picture, so it is refused with 415 although the address and surname sent with it
  // are acceptable.
  const avatar = new File(["%PDF"], "me.pdf", { type: "application/pdf" });
  const path = `/api/admin/personnel/${idOf("granarygp")}/profile`;
  const email = "yasmin@vornalix.test";
  expect((await manager.upload(path, { email, surname: "Khan", avatar })).status).toBe(415);
  expect((await manager.upload(path, { email: "yasmin@elsewhere.test", surname: "Khan" })).status).toBe(400);
  // The surname was valid in both requests and still must not have been saved. As the entry is
  // looked up by the old address, finding it also shows that the address is unchanged.
  expect(await entryOf("granarygp")).toMatchObject({ fullname: "Yasmin Qureshi" });
  expect((await manager.upload(path, { email, surname: "Khan" })).json).toMatchObject({
    username: email,
    surname: "Khan",
  });
});

test("a service that is closed to a clinician is gone from their wizard, what is closed in part stays so", async () => {
  const { granaryRoad } = ORGANISATIONS;
  const userId = idOf("granarygp");
  const { id: departmentId } = SERVICES.haematology;
  // Closes a single pathway of a service to one clinician. It is written straight into the
  // settings, because the requests used below close whole services.
  const partial = { departmentId, userId, pathwayId: 1202 };
  const practice = demo.state.organisations.find(granaryRoad);
  if (practice) practice.settings = { ...practice.settings, exclusions: [partial] };
  // Signs in anew and asks for the services that this person can start a case for at practice 6.
  const offered = async (who: string) => {
    const browser = await demo.signedIn(who);
    const { json } = await browser.get<NewCall>("/consultation/availableDepartments?practiceId=6");
    return json.specialities ?? [];
  };
  // Sends the complete list of services closed to somebody, as `exclusions[0]`, `exclusions[1]`
  // and so on. Called without services it sends an empty form, which opens all whole services
  // again.
  const close = (who: string, ...services: number[]) =>
    manager.post(
      `${GRANARY}/services/exclusions/${who}`,
      Object.fromEntries(services.map((id, index) => [`exclusions[${index}]`, String(id)])),
    );

  await close(String(userId), SERVICES.dermatology.id);
  const [own, others] = [await offered("granarygp"), await offered("granarypartner")];
  // The partner, to whom nothing is closed, sees exactly one service more. Haematology is still
  // offered to the other clinician, with pathway 1202 missing between 1201 and 1203.
  expect(others.length - own.length).toBe(1);
  expect(own.find(({ id }) => id === departmentId)?.pathways?.map(({ id }) => id)).toEqual([1201, 1203]);
  const gp = await demo.signedIn("granarygp", "/doctor?id=6");
  // An existing case of the practice lends the NHS number of a patient, so the request is refused
  // for its service and not for its patient.
  const consultation = demo.state.cases.list().find(({ patient }) => patient.practice.id === granaryRoad.id);
  const { nhsNumber = "" } = consultation?.patient ?? {};
  const begin = { practiceId: "6", nhsNumber, specialityId: String(SERVICES.dermatology.id) };
  expect((await gp.post("/consultation/createTextCase", begin)).status).toBe(403);

  // Opens the service just long enough to begin a draft, then closes it again. The draft must not
  // be sent: the closure is checked on submission too, not only when a case is begun.
  await close(String(userId));
  const { call } = (await gp.post("/consultation/createTextCase", begin)).json as { call: { id: number } };
  await close(String(userId), SERVICES.dermatology.id);
  expect((await gp.post("/consultation/submitDraft", { id: String(call.id) })).status).toBe(403);

  await close(String(userId));
  const { exclusions } = (await manager.get(`${GRANARY}/specialities`)).json as AvailableServices;
  // Opening and closing whole services four times has left the partial closure as it was.
  expect(exclusions).toEqual([partial]);
});

test("an assistant is offered what at least one of the practice's clinicians may choose", async () => {
  const { id } = SERVICES.dermatology;
  const assistant = await demo.signedIn("letters");
  const isOffered = async () => {
    const { json } = await assistant.get<NewCall>("/consultation/availableDepartments?practiceId=6");
    return json.specialities?.some((each) => each.id === id);
  };
  // Taken from the memberships and not from a fixed list, so the test holds for however many
  // clinicians the demo practice has.
  const clinicians = demo.state.memberships.at(ORGANISATIONS.granaryRoad).filter(({ roles }) => roles.isDoctor);
  const last = idOf("granarygp");
  const close = (userIds: number[]) =>
    manager.postJson(`${GRANARY}/specialities/exclusions`, { exclusions: [id], userIds });
  // An empty array vanishes in flatMap, so this closes the service to every clinician but one, and
  // that one keeps it on offer to the assistant.
  await close(clinicians.flatMap(({ person }) => (person.id === last ? [] : person.id)));
  expect(await isOffered()).toBe(true);
  // Names only the last clinician. The closures made for the others stay, so now nobody is left
  // who may choose the service.
  await close([last]);
  expect(await isOffered()).toBe(false);
});

test("what is closed to all clinicians is closed to those who join later, but not what was closed to one", async () => {
  const [gp, partner] = [idOf("granarygp"), idOf("granarypartner")];
  const { dermatology, cardiology } = SERVICES;
  const url = `${GRANARY}/services/exclusions`;
  // Closes cardiology to one clinician only, which must not pass to anybody who joins.
  await manager.post(`${url}/${gp}`, { "exclusions[]": String(cardiology.id) });
  const everybody = { "userIds[0]": String(gp), "userIds[1]": String(partner) };
  const closedTo = async (userId: number) => {
    const { exclusions } = (await manager.get(`${GRANARY}/specialities`)).json as AvailableServices;
    return exclusions.filter((each) => each.userId === userId).map(({ departmentId }) => departmentId);
  };
  const typist = idOf("typist");
  // Works without `ifAddUser`, as the typist is already a colleague and only gains the clinician's
  // level.
  const join = () => associate({ selected: typist, doctorRole: true });
  await join();
  expect(await closedTo(typist)).toEqual([]);
  await manager.delete(`${GRANARY}/doctors/${typist}`);
  // The path says that everybody is meant and the body lists today's clinicians. It is the path
  // that makes the closure hold for later ones, as the typist, not listed here, shows on joining
  // again.
  await manager.post(`${url}/allUser`, { ...everybody, "exclusions[]": String(dermatology.id) });
  await join();
  expect(await closedTo(typist)).toEqual([dermatology.id]);

  // For the people it names, the request replaces the whole list: the typist loses the closure of
  // dermatology and gets that of cardiology. The partner is not named and keeps dermatology
  // closed.
  const closures = { exclusions: [cardiology.id], userIds: [gp, typist] };
  await manager.postJson(`${GRANARY}/specialities/exclusions`, closures);
  expect(await Promise.all([gp, partner, typist].map(closedTo))).toEqual([
    [cardiology.id],
    [dermatology.id],
    [cardiology.id],
  ]);
});

test("the log tells every change, and its search whose", async () => {
  const group = await demo.signedIn("group");
  await group.post(`${GRANARY}/users/${idOf("figures")}/reporting`, { reporting: "false" });
  await manager.post(`${GRANARY}/services/exclusions/${idOf("granarygp")}`, { "exclusions[]": "1" });
  const search = async (query: object) =>
    (await manager.postJson(`${GRANARY}/records`, query)).json as ConfigurationChangePage;

  const { items, users } = await search({ isFetchUsers: true, userIds: [], max: 10, offset: 0 });
  // The newest change comes first, so the second request made above heads the list.
  expect(items.map(({ name, changeDescription }) => `${name}: ${changeDescription}`)).toEqual([
    "Mara Whitlock: Yasmin Qureshi may send cases to all services except Dermatology",
    "Desmond Achebe: Alasdair Munro may no longer see the practice's figures",
  ]);
  // Somebody who has left the practice is still among the people to search by, since their changes
  // stay in the log.
  expect(users?.map(({ fullname }) => fullname)).toContain("Walter Ashdown");
  // No fields at all and an id that nobody has both find nothing. The third search finds the one
  // change made by that person, and the fourth asks in addition for a text that this change does
  // not contain.
  const counts = [{}, { userIds: [-1] }, { userIds: [idOf("group")] }, { userIds: [idOf("group")], searchKey: "mara" }];
  expect((await Promise.all(counts.map(search))).map(({ count }) => count)).toEqual([0, 0, 1, 0]);
});

test.each([
  ["manager/audits", "userIds"],
  ["user/audits", "userIds"],
  ["audits", "doctorIds"],
])("%s tells what a practice's people did there, and is searched by the event", async (trail, people) => {
  const [secretary, gp] = [String(idOf("letters")), String(idOf("granarygp"))];
  const search = async (fields: Record<string, string>) =>
    ((await manager.post(`${GRANARY}/${trail}`, fields)).json as AuditPage).items;
  // These fields number their entries, while the single one below uses empty brackets; both ways
  // of writing a list are read.
  const both = { [`${people}[0]`]: secretary, [`${people}[1]`]: gp };
  const found = await search({ ...both, searchKey: "sent by SECRETARY" });
  // The search ignores case and matches blanks with the underscores of the event's name. A set is
  // compared because the number of such entries does not matter, only that there is at least one
  // and no other kind.
  expect(new Set(found.map(({ event, user }) => [event, user?.fullname].join()))).toEqual(
    new Set(["case_sent_by_secretary,Bridget Lonergan"]),
  );
  // The clinician sent nothing as a secretary, so both the person and the event have to match.
  // Naming no people at all, as in the last search, finds nothing.
  expect(await search({ [`${people}[]`]: gp, searchKey: "sent by secretary" })).toEqual([]);
  expect(await search({ searchKey: "" })).toEqual([]);
});

test("the trail tells what happened to the accounts of the practice's people, and of nobody else", async () => {
  const [stranger, colleague, former] = ["herongp", "granarygp", "formergp"].map((who) => demoPerson(demo.state, who));
  // Recorded without a practice, as an account belongs to its owner. Which entries show up
  // therefore depends on whether the person belongs, or once belonged, to the practice.
  for (const person of [stranger, colleague, former]) demo.state.journal.record({ event: "account_locked", person });
  const userIds = [stranger, colleague, former].map((person, index) => [`userIds[${index}]`, String(person?.id)]);
  const fields = { ...Object.fromEntries(userIds), searchKey: "locked" };
  const { items } = (await manager.post(`${GRANARY}/manager/audits`, fields)).json as AuditPage;
  // All three were asked for, but the one who never worked here is left out. Sorting makes the
  // check independent of the order of the trail.
  expect(items.map(({ user }) => user?.fullname).sort()).toEqual(["Walter Ashdown", "Yasmin Qureshi"]);
});

test("rights and roles speak of the page's practice", async () => {
  const partner = await demo.signedIn("group");
  // The same person now lacks the right to figures at practice 6 and is a clinician at practice 7
  // only, so the two pages have to give different answers.
  await manager.post(`${GRANARY}/users/${idOf("group")}/reporting`, { reporting: "false" });
  demo.state.memberships.change(demoPerson(demo.state, "group"), ORGANISATIONS.heronWay, { roles: { isDoctor: true } });
  // Opening a page sets the practice the session is in, and the second request answers for that
  // practice. The two must run in this order, and the calls of `seen` one after the other.
  const seen = async (page: string) => {
    await partner.get(page);
    const { user } = (await partner.get("/user/current")).json as UserRecord;
    return [user.canReport, user.isDoctor];
  };
  expect([await seen("/doctor?id=6"), await seen("/practices?id=7")]).toEqual([
    [false, false],
    [true, true],
  ]);
});

// The status tells the reasons apart: 403 for a practice managed by others, 404 for an unknown
// colleague, 415 for the wrong kind of file and 400 for values that cannot be read. `__proto__`
// and `constructor` are names that plain objects inherit, so a careless lookup would find
// something under them.
test.each<[what: string, request: () => Promise<{ status: number }>, status: number]>([
  ["another practice's people", () => manager.post(`${HERON}/users/${idOf("herongp")}/admin`), 403],
  ["a stranger", () => manager.post(`${GRANARY}/users/${idOf("herongp")}/removeFromPractice`), 404],
  ["no answer to yes or no", () => manager.post(`${GRANARY}/users/${idOf("granarygp")}/reporting`), 400],
  ["a record in place of an id", () => associate({ selected: { id: 1 }, doctorRole: true, ifAddUser: true }), 400],
  ["texts in place of flags", () => associate({ selected: 1, doctorRole: "constructor", ifAddUser: true }), 400],
  ["a list in place of a log's search", () => manager.postJson(`${GRANARY}/records`, { userIds: "__proto__" }), 400],
  ["no day", () => manager.post(`${GRANARY}/users`, { ...FORM, invitationDate: "2030-02-31" }), 400],
  ["no service", () => manager.post(`${GRANARY}/services/exclusions/allUser`, { "exclusions[]": "__proto__" }), 400],
  ["services in a text", () => manager.postJson(`${GRANARY}/specialities/exclusions`, { exclusions: "1" }), 400],
  ["no detail", () => manager.post("/api/admin/practices/practiceUpdateRequest/6", { constructor: "x" }), 400],
  [
    "a page for a logo",
    () => manager.upload(`${GRANARY}/logos`, { picture: new File(["<b>"], "logo.html", { type: "text/html" }) }),
    415,
  ],
  ["a short key", () => manager.get("/referral/6/updateApiKey/short"), 400],
  [
    "somebody else's address",
    () => manager.post(`/api/admin/personnel/${idOf("granarygp")}/profile`, { email: "referrer@vornalix.test" }),
    400,
  ],
])("managers are refused %s", async (_what, request, status) => {
  expect((await request()).status).toBe(status);
});
