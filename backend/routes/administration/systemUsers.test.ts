/*
 * Plays through the administration of users against a demo server: who may open it, which changes
 * it allows, and what these mean for open sessions, invitations, rotas and the lists that others
 * see. Each test has its own demo, in which `administrator` is signed in as "users", an account
 * that looks after users but can't give rights in the system. Tests that need other rights sign in
 * somebody else. Short names such as "orchardgp" become ids through demoPerson, and userIn() takes
 * the changed user out of an answer.
 */
import { beforeEach, expect, test } from "vitest";
import type { OrganisationUserEntry } from "../../../src/js/common/records/administration/OrganisationUser";
import type { PracticeRecord } from "../../../src/js/common/records/practices/PracticeRecord";
import { demoPerson } from "../../demo/people";
import { type Browser, type Demo, mailedCode, provePhone, startDemo } from "../../testing";

const USERS = "/api/admin/users";

let demo: Demo;
let administrator: Browser;

beforeEach(async () => {
  demo = await startDemo();
  administrator = await demo.signedIn("users", "/vornalixAdmin");
});

const idOf = (who: string) => demoPerson(demo.state, who).id;
/**
 * For example, changeOf("grants", "/status") is the address that turns that account off or on.
 */
const changeOf = (who: string, path = "") => `${USERS}/${idOf(who)}${path}`;
const userIn = ({ json }: { json: Record<string, unknown> }) => json.user as OrganisationUserEntry;

async function found(organisation: string, keyword = ""): Promise<unknown[]> {
  // A hundred rows are asked for, since tests that compare whole lists need them on one page.
  const { json } = await administrator.post(`${USERS}/organisations/${organisation}`, { keyword, max: "100" });
  return (json.users as OrganisationUserEntry[]).map(({ username }) => username?.split("@")[0]);
}

test.each([
  ["everything", 200, 200],
  ["users", 200, 200],
  ["organisations", 200, 403],
  ["deletions", 200, 403],
  ["reporting", 200, 403],
  ["usage", 403, 403],
  ["referrer", 403, 403],
])("%s: the administration %i, its users %i", async (who, page, users) => {
  const browser = await demo.signedIn(who);
  expect((await browser.get("/vornalixAdmin")).status).toBe(page);
  expect((await browser.post(`${USERS}/organisations/1`)).status).toBe(users);
  // Whoever may open the administration is sent there from the start page, even without the right
  // to look after users.
  if (page === 200) expect((await browser.get("/")).location).toBe("/vornalixAdmin");
});

test("whoever looks after users can't make an administrator of themselves, nor become one", async () => {
  // Asks for rights for the "users" account itself; whether that works depends on whose browser
  // sends it.
  const grant = (browser: Browser) =>
    browser.postJson(`/api/admin/admins/${idOf("users")}/systemPermissions`, {
      type: "system",
      permissions: ["ManageSystemUsers", "AdministerSystem"],
    });
  // The current details are read first, so that each save below differs from them just in the
  // fields under test. Otherwise a 403 could come from another field.
  const {
    firstName = "",
    surname = "",
    phoneNumber,
  } = (await administrator.post(`${USERS}/details`, { userId: String(idOf("system")) }))
    .json as Partial<OrganisationUserEntry>;
  const save = (fields: Record<string, string>) =>
    administrator.post(changeOf("system"), {
      ...{ firstName, surname, username: "system@vornalix.test", phoneNumber: phoneNumber ?? "" },
      ...fields,
    });

  expect((await grant(administrator)).status).toBe(403);
  expect((await administrator.post("/login/switch", { username: "system@vornalix.test" })).status).toBe(403);
  expect((await administrator.post(changeOf("system", "/smartcard"))).status).toBe(403);
  // Phone number and address take part in signing in, so they stay closed on an account with more
  // rights. A surname alone can be changed, but not in one save with a new address.
  expect((await save({ phoneNumber: "07700900999" })).status).toBe(403);
  expect((await save({ username: "mine@vornalix.test", surname: "Mine" })).status).toBe(403);
  expect(userIn(await save({ surname: "Almeida-Reis" }))).toMatchObject({ fullname: "Victor Almeida-Reis" });

  // The profile of a service's staff is another way to an address, and it is closed there as well.
  const elsewhere = await demo.signedIn("manager", "/services?id=1");
  const profile = `/api/admin/personnel/${idOf("admin")}/profile`;
  expect((await elsewhere.post(profile, { email: "mine@vornalix.test" })).status).toBe(403);

  // Rights count at once in a session that is already open: the switch that was refused above
  // succeeds below without a new sign-in.
  expect(userIn(await grant(await demo.signedIn("grants")))).toMatchObject({
    isSystemAdmin: true,
    permissions: [{ type: "system", canManageSystemUsers: true, canAdministerSystem: true }],
  });
  expect((await administrator.post("/login/switch", { username: "system@vornalix.test" })).status).toBe(200);
});

test("rights in the system that are given elsewhere stay, and unknown ones are refused", async () => {
  const grants = await demo.signedIn("everything");
  const give = (...permissions: string[]) =>
    grants.postJson(`/api/admin/admins/${idOf("grants")}/systemPermissions`, { type: "system", permissions });
  // GrantPermission can't be given by this route, not even to an account that has it. The next
  // call sends DeleteCase alone, and canGrantPermission is still there afterwards.
  expect((await give("GrantPermission")).status).toBe(400);
  expect(userIn(await give("DeleteCase")).permissions).toEqual([
    { type: "system", canGrantPermission: true, canDeleteCase: true },
  ]);
});

test("whoever is disabled is out at once, also where somebody acts as them or they act as others", async () => {
  // Two sessions are open beforehand: one of a person who gets disabled, and one of somebody who
  // acts as a colleague while their own account gets disabled.
  const open = await demo.signedIn("tannerygp", "/doctor");
  const acting = await demo.signedIn("grants");
  await acting.post("/login/switch", { username: "orchardgp@vornalix.test" });
  expect((await acting.get("/user/current")).status).toBe(200);

  expect(userIn(await administrator.post(changeOf("tannerygp", "/status")))).toMatchObject({ enabled: false });
  await administrator.post(changeOf("grants", "/status"));
  expect((await open.get("/user/current")).status).toBe(401);
  expect((await acting.get("/user/current")).status).toBe(401);
  expect(await open.signIn("tannerygp")).toMatchObject({ success: false, code: "accountDisabled" });

  expect(userIn(await administrator.post(changeOf("tannerygp", "/status")))).toMatchObject({ enabled: true });
  // Turning the account on again doesn't bring the ended session back; it takes a new sign-in.
  expect((await open.get("/user/current")).status).toBe(401);
  expect(await open.signIn("tannerygp")).toMatchObject({ success: true });
  // This is the administrator's own account, which they can't disable.
  expect((await administrator.post(changeOf("users", "/status"))).status).toBe(403);
});

test("somebody always gives rights in the system, and everybody else can be disabled at once", async () => {
  const disable = async (who: string) => (await administrator.post(changeOf(who, "/status"))).status;
  const last = await demo.signedIn("everything");
  const keep = async (...permissions: string[]) =>
    (await last.postJson(`/api/admin/admins/${idOf("everything")}/systemPermissions`, { permissions })).status;

  // After these four, "everything" is the last open account that can give rights. It can neither
  // be disabled nor give up AdministerSystem, but it may take on DeleteCase beside it.
  for (const who of ["system", "grants", "commissioner", "organisations"]) expect(await disable(who)).toBe(200);
  expect(await disable("everything")).toBe(400);
  expect(await keep("ManageSystemUsers")).toBe(400);
  expect(await keep("AdministerSystem", "DeleteCase")).toBe(200);

  // It turns the account on again.
  expect(await disable("grants")).toBe(200);
  // With "grants" back, "everything" may drop its rights and be disabled. That makes "grants" the
  // last one, so now that account can't be disabled.
  expect(await keep()).toBe(200);
  expect(await disable("everything")).toBe(200);
  expect(await disable("grants")).toBe(400);
});

test("nobody writes cases for a colleague whose account is disabled", async () => {
  const secretary = await demo.signedIn("letters");
  // Counts the colleagues for whom the secretary can write, narrowed by the keyword to the one
  // under test.
  const offered = async () => {
    const { json } = await secretary.get("/api/admin/doctors/assistant?practiceId=6&keyword=granarygp");
    return (json.items as unknown[]).length;
  };
  expect(await offered()).toBe(1);
  await administrator.post(changeOf("granarygp", "/status"));
  expect(await offered()).toBe(0);
});

test("somebody acts as another person for as long as the rights of both allow it", async () => {
  const grants = await demo.signedIn("grants");
  const give = (who: string, ...permissions: string[]) =>
    grants.postJson(`/api/admin/admins/${idOf(who)}/systemPermissions`, { type: "system", permissions });
  // Signs in anew each time, so that both acts have sessions of their own and one can end while
  // the other goes on.
  const actAs = async (who: string) => {
    const acting = await demo.signedIn("users");
    expect((await acting.post("/login/switch", { username: `${who}@vornalix.test` })).status).toBe(200);
    return acting;
  };

  const promoted = await actAs("orchardgp");
  const other = await actAs("referrer");
  await give("orchardgp", "AdministerSystem");
  // The person acted as now has a right in the system that "users" can't take on, so this session
  // ends. The one that acts as "referrer" goes on.
  expect((await promoted.get("/user/current")).status).toBe(401);
  expect((await other.get("/user/current")).status).toBe(200);
  // Sent without permissions, this takes away the right to look after users, and the session that
  // rested on it ends although "referrer" hasn't changed.
  await give("users");
  expect((await other.get("/user/current")).status).toBe(401);
});

test("a new address ends what was sent to the former one, and a card stays one person's while it is not accepted", async () => {
  const save = (who: string, fields: Record<string, string>) => {
    const { username, phoneNumber } = demoPerson(demo.state, who);
    const names = { firstName: "Dominic", surname: "Ferrars" };
    return administrator.post(changeOf(who), { username, phoneNumber: phoneNumber ?? "", ...names, ...fields });
  };
  // %40 is the @ of the address. The mailed link opens until the address is changed, and answers
  // 404 from then on.
  await administrator.get("/login/password/tannerygp%40vornalix.test");
  const link = `/welcome/invitations/${mailedCode(demo, "tannerygp")}`;
  expect((await administrator.get(link)).status).toBe(200);
  expect((await save("tannerygp", { username: "ferrars@vornalix.test" })).status).toBe(200);
  expect((await administrator.get(link)).status).toBe(404);

  // Cards are turned on for both, one of them gets the number, and that one is turned off again.
  // The number stays taken all the same, so the other is refused it.
  for (const who of ["orchardgp", "referrer"]) await administrator.post(changeOf(who, "/smartcard"));
  expect((await save("orchardgp", { smartCardUuid: "555" })).status).toBe(200);
  await administrator.post(changeOf("orchardgp", "/smartcard"));
  expect((await save("referrer", { smartCardUuid: "555" })).status).toBe(400);
});

test("users are found below any node of the tree, by its key or by the short one, and by what is known of them", async () => {
  const { json } = await administrator.get(`${USERS}/structure?isFetchAll=true`);
  expect(json).toMatchObject({ isFetchedAll: true });
  // A group fetched by itself has the same children as in the whole tree, so both ways of loading
  // lead to the same nodes.
  const { children } = (await administrator.get(`${USERS}/structure?ccgId=12`)).json;
  expect(children).toEqual(
    (json.ccgs as { key: string; children: unknown }[]).find(({ key }) => key === "12")?.children,
  );

  const practice = ["tannerygp", "tannerynew", "tannerylocked", "tanneryinvited", "tanneryleaver"];
  // A node finds the people of what lies below it: group 12 has those of practice 11 and others
  // besides, while the practice has just its own.
  expect(await found("12")).toEqual(expect.arrayContaining([...practice, "orchardgp", "uppervale"]));
  expect((await found("12/practices/11")).toSorted()).toEqual(practice.toSorted());
  // The short key has 0 in place of the group, and for a department also in place of the hospital;
  // the last id is enough to find it.
  expect((await found("0/practices/11")).toSorted()).toEqual(practice.toSorted());
  expect(await found("2/hospitals/2/departments/3")).toEqual(await found("0/hospitals/0/departments/3"));
  expect(await found("12/hospitals")).toEqual([]);
  expect(await found("", "sorensen")).toEqual(["unassigned"]);
  const number = demoPerson(demo.state, "orchardgp").phoneNumber ?? "";
  // Both ways of writing a number find the same person: 07700900500, for example, would also be
  // typed as +44 7700900500.
  for (const typed of [number, number.replace(/^0/, "+44 ")]) expect(await found("", typed)).toEqual(["orchardgp"]);
});

test("chosen rights replace those that can be chosen; without any somebody belongs there only as a clinician", async () => {
  const give = async (who: string, ...rights: string[]) => {
    // Builds the fields of a form's list, such as roles[0]=canReport. Without rights, no such
    // field is sent.
    const fields = Object.fromEntries(rights.map((right, index) => [`roles[${index}]`, right]));
    const user = userIn(await administrator.post(changeOf(who, "/admin/0/practices/11"), fields));
    return { practices: user.practices?.length, rights: user.permissions?.map(({ type, practice, ...held }) => held) };
  };
  expect(await give("orchardgp", "canReport")).toEqual({ practices: 1, rights: [{ canReport: true }] });
  // canWrite takes the place of canReport rather than joining it, and brings canRead along.
  expect(await give("orchardgp", "canWrite")).toEqual({ practices: 1, rights: [{ canWrite: true, canRead: true }] });
  // Without rights this account no longer belongs to practice 11; the one practice that is still
  // counted is another. "tannerygp" has no rights either, but stays there as a clinician.
  expect(await give("orchardgp")).toEqual({ practices: 1, rights: [] });
  expect(await give("tannerygp")).toEqual({ practices: 1, rights: [] });
  expect(await found("12/practices/11")).not.toContain("orchardgp");
  // The group as a whole is no place for which canReport can be given.
  expect((await administrator.post(changeOf("orchardgp", "/admin/12"), { "roles[]": "canReport" })).status).toBe(400);
});

test("whoever works for a practice has a permission level, by which its manager finds them", async () => {
  const manager = await demo.signedIn("tannerygp");
  const give = async (who: string, right: string) =>
    (await administrator.post(changeOf(who, "/admin/0/practices/11"), { "roles[]": right })).status;
  const listed = async (who: string) => {
    const { doctors = [], admins = [] } = (await manager.get("/api/admin/practices/11")).json as PracticeRecord;
    // Entries marked as removed don't count, so somebody who has left isn't taken for listed.
    return [...doctors, ...admins].find(({ id, removed }) => id === idOf(who) && !removed);
  };
  const leaveClinicians = (who: string) => administrator.delete(changeOf(who, "/associations/0/practices/11"));

  // canViewPracticeFiles is no permission level, so it isn't enough for somebody who is no
  // clinician there. The second try fails, too, since it would replace canCreateDoctorCase; the
  // refusal leaves that right in place.
  expect(await give("orchardgp", "canViewPracticeFiles")).toBe(400);
  expect(await listed("orchardgp")).toBeUndefined();
  expect(await give("orchardgp", "canCreateDoctorCase")).toBe(200);
  expect(await give("orchardgp", "canViewPracticeFiles")).toBe(400);
  expect(await listed("orchardgp")).toMatchObject({ canManageDraftCases: true, canCreateDoctorCase: true });

  // Clinicians of the practice may have this right by itself. Once both have left the clinicians,
  // the one whom the manager let report stays listed as a manager, and the other drops out.
  for (const who of ["tannerylocked", "tanneryinvited"]) expect(await give(who, "canViewPracticeFiles")).toBe(200);
  await manager.post(`/api/admin/practices/11/users/${idOf("tanneryinvited")}/reporting`, { reporting: "true" });
  for (const who of ["tannerylocked", "tanneryinvited"]) await leaveClinicians(who);
  expect(await listed("tannerylocked")).toBeUndefined();
  expect(await listed("tanneryinvited")).toMatchObject({ isDoctor: false, isManager: true, canReport: true });
});

test("who was made a service's manager here is one no longer once the service itself says so", async () => {
  const rights = { "roles[0]": "canWrite", "roles[1]": "canReport" };
  const made = userIn(await administrator.post(changeOf("secretary", "/admin/1/hospitals/1/departments/1"), rights));
  expect(made).toMatchObject({ isServiceAdmin: true, permissions: [{ canWrite: true, canRead: true }] });
  const manager = await demo.signedIn("manager", "/services?id=1");
  await manager.post(`/api/admin/hospitals/1/departments/1/users/${idOf("secretary")}/admin`, { access: "false" });
  const { permissions } = (await administrator.post(`${USERS}/details`, { userId: String(idOf("secretary")) })).json;
  // One entry has to be left, without canWrite: the service takes back its manager, but doesn't
  // clear the whole entry.
  expect(permissions).toEqual([expect.not.objectContaining({ canWrite: true })]);
});

test("who administers a service no longer is told nothing of its rota any more", async () => {
  const [id, address] = [idOf("orchardgp"), changeOf("orchardgp", "/admin/0/hospitals/0/departments/1")];
  const notifiers = () => demo.state.services.withId(1)?.rosterRoleNotifiers;
  await administrator.post(address, { "roles[]": "canWrite" });
  const manager = await demo.signedIn("manager", "/services?id=1");
  const rosterRoleNotifiers = [{ user: { id }, role: null }];
  await manager.postJson("/api/admin/hospitals/1/departments/1", { departmentId: 1, rosterRoleNotifiers });
  expect(notifiers()).toMatchObject([{ user: { id } }]);
  // Sent without roles, this takes the rights away. The service has to drop its notifier in the
  // same step, or somebody who no longer administers it would go on hearing of its rota.
  await administrator.post(address);
  expect(notifiers()).toEqual([]);
});

test("a specialist leaves a service only when no case is left behind, and keeps what they administer", async () => {
  const service = "/associations/0/hospitals/0/departments/1";
  // This specialist would leave cases behind, so the service keeps them.
  expect((await administrator.delete(changeOf("specialist", service))).status).toBe(400);

  const added = userIn(await administrator.post(changeOf("deputy", service)));
  expect(added).toMatchObject({ isSpecialist: true, departments: [{ id: 1 }] });
  const deputy = demoPerson(demo.state, "deputy");
  // An hour put straight into the rota shows that leaving the service clears it, while the right
  // to administer the service stays.
  const hour = { date: "2030-01-02", dailyMinutesFrom: 540, dailyMinutesTo: 600 };
  demo.state.rota.add({ ...hour, specialist: deputy, serviceId: 1 });
  const removed = userIn(await administrator.delete(changeOf("deputy", service)));
  expect(removed).toMatchObject({ isSpecialist: false, isServiceAdmin: true, departments: [] });
  expect(demo.state.rota.of(deputy, "", 1)).toEqual([]);
});

test("a new user is invited, signs in, and sees what was given to them", async () => {
  // The address is mistyped at first: "frehs" becomes "fresh" after the invitation was asked for,
  // and the code is then looked up under the corrected address.
  const account = { username: "frehs@vornalix.test", firstName: "Iris", surname: "Fenn", phoneNumber: "+447700900500" };
  const { id } = userIn(await administrator.post(`${USERS}/`, account));
  expect((await administrator.post(`${USERS}/`, account)).status).toBe(409);
  expect(userIn(await administrator.post(`${USERS}/${id}/invitations`))).toMatchObject({ onboarded: false });
  await administrator.post(`${USERS}/${id}`, { ...account, username: "fresh@vornalix.test" });
  await administrator.post(`${USERS}/${id}/admin/12/practices/12`, { "roles[]": "canReport" });

  const browser = demo.openBrowser();
  const code = mailedCode(demo, "fresh");
  // The account was given +447700900500 and is proved with 07700900500; both mean the same phone.
  const proof = await provePhone(demo, browser, code, "07700900500");
  const answers = { question1: "a", answer1: "1", question2: "b", answer2: "2" };
  await browser.post(`/welcome/invitations/${code}`, { ...proof, ...answers, password: "Long enough 1" });
  await browser.signIn("fresh", "Long enough 1");
  // canReport for practice 12 is the one right given, so the start page leads to that practice,
  // and canWrite is false there.
  expect((await browser.get("/")).location).toBe("/practices?id=12");
  expect((await browser.get("/user/userOrganisation")).json.managingPractices).toMatchObject([
    { id: 12, canReport: true, canWrite: false },
  ]);
});

test("to unlock an account that is open again by now is no failure", async () => {
  const unlock = () => administrator.delete(`/api/admin/unlockSystemUser/${idOf("tannerylocked")}`);
  expect((await unlock()).json).toMatchObject({ success: true, user: { locked: false } });
  expect((await unlock()).json).toMatchObject({ success: true, user: { locked: false } });
});

test("a test call tells the PIN that it reads out, and why it can't be placed", async () => {
  // %2B is an encoded plus: the number comes in as +447700900500, and the call goes out to
  // 07700900500.
  const { json } = await administrator.post(`${USERS}/testcall/%2B447700900500`);
  expect(demo.state.outbox.list()[0]).toMatchObject({ by: "call", to: "07700900500", code: json.pin });
  // 12 can't be texted, which gives an ordinary answer with success false.
  expect((await administrator.post(`${USERS}/testmessage/12`)).json).toMatchObject({ success: false });
});
