/*
 * Exercises what people do with their own account: phone number, photo, profile, invitation,
 * forgotten password, favourites and the organisations they act for. The tests mostly speak to the
 * server through a browser that keeps its session, and reach into the demo's state for what a
 * browser can't see, such as mailed codes, the journal and memberships. Invitation and password
 * links follow one path: read the mailed code, prove a phone number with a PIN, then send the form
 * with that proof.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { OrganisationEntry, UserRecord } from "../../../src/js/common/records/people/UserRecord";
import { canSwitchRole } from "../../../src/js/common/utils/session/canSwitchRole";
import { persist } from "../../../src/js/common/utils/store/persistent";
import { ORGANISATIONS, SERVICES } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { invite } from "../../state/people/newcomers";
import { serviceKey } from "../../state/people/organisations";
import { type Browser, type Demo, mailedCode, provePhone, startDemo } from "../../testing";

let demo: Demo;
let browser: Browser;

// Tests lock accounts, retire links and change memberships, so each one starts from a demo of its
// own.
beforeEach(async () => {
  demo = await startDemo();
  browser = demo.openBrowser();
});

// One test below replaces the clock. Restoring it here works even if that test fails halfway.
afterEach(() => vi.useRealTimers());

/**
 * Takes the head of the outbox, so it relies on the newest message being listed first.
 */
const lastSent = () => demo.state.outbox.list()[0];

test("a number is changed with the PIN that was sent to it, and the person's pages hear of it", async () => {
  await browser.signIn("newphone");
  const { id } = (await browser.get("/user/current")).json.user as { id: number };
  const pushed: unknown[] = [];
  // Subscribed before anything is asked, so the comparison at the end also shows that the refused
  // change pushed nothing.
  demo.state.topics.subscribe(`/topic/users/${id}`, (message) => pushed.push(message));

  const request = "/user/requestPhoneVerificationCode?phoneNumber=07700900999";
  const { challenge } = (await browser.get(request)).json;
  // Asking again at once is refused. The challenge from the first request therefore still belongs
  // to the code that is read from the outbox next.
  expect((await browser.get(request)).status).toBe(409);

  const proof = { verification: String(challenge), verificationCode: lastSent()?.code ?? "" };
  const change = (phoneNumber: string) => browser.post("/user/updateMobilePhoneNumber", { phoneNumber, ...proof });
  // The proof holds for the number the PIN was sent to and for no other. Trying the wrong number
  // first also shows that a refused change doesn't use up the proof.
  expect((await change("07700900998")).json.success).toBe(false);
  expect((await change("07700900999")).json.success).toBe(true);
  expect((await browser.get("/user/current")).json.user).toMatchObject({ phoneNumber: "07700900999" });
  expect(pushed).toEqual([{ type: "settings" }]);
});

test("a photo is a picture, is turned on request, and only those who are signed in see it", async () => {
  await browser.signIn("referrer");
  const save = (type: string) =>
    browser.upload("/user/1/profile", { avatar: new File(["pixels"], "me", { type }), surname: "Hart" });
  // The content is the same in both uploads; the declared type alone decides.
  expect((await save("text/html")).status).toBe(415);
  const { user } = (await save("image/png")).json as { user: { hasAvatar: boolean; version: number } };
  expect(user.hasAvatar).toBe(true);

  // The version is part of the address, which is what allows the photo to be kept by a cache.
  const address = `/user/photo/1/${user.version}`;
  expect((await browser.get(address)).text).toBe("pixels");
  expect((await demo.openBrowser().get(address)).status).toBe(401);
  const lasting = async (url: string) => {
    // Goes to the app directly because the headers are needed, so the session's cookie has to be
    // passed along by hand.
    const { headers } = await demo.app.inject({ url, headers: { cookie: browser.cookie } });
    return headers["cache-control"] !== "no-store";
  };
  expect([await lasting(address), await lasting(`/user/1/photo?version=${user.version}`)]).toEqual([true, true]);
  expect(await lasting("/user/1/photo"), "its address stays the same with another photo").toBe(false);
  await browser.post("/api/user/rotate");
  // The turned photo is delivered as text with a rotation in it, no longer as the bare pixels that
  // were uploaded.
  expect((await browser.get(address)).text).toContain("rotate(90 ");

  // Sending both avatar fields empty is how a photo is taken away.
  const removed = await browser.upload("/user/1/profile", { avatar: "", originalAvatar: "" });
  expect(removed.json.user).toMatchObject({ hasAvatar: false });
});

test("nobody saves another one's profile", async () => {
  await browser.signIn("referrer");
  // Only the surname is sent, so the first name in the answer shows that fields left out are kept.
  // The flag arrives as the text "true" and comes back as a boolean.
  const { user } = (await browser.post("/user/1/profile", { surname: "Hart-Lee", disableAMD: "true", rights: "x" }))
    .json;
  expect(user).toMatchObject({ fullname: "Amelia Hart-Lee", disableAMD: true });
  expect((await browser.post("/user/2/profile", { surname: "Hart" })).status).toBe(403);
});

test("an invitation becomes an account once, with a proven number, and ends the earlier ones and a lock", async () => {
  // Five wrong passwords are enough for a lock. That the newcomer can sign in at the end shows
  // that finishing the invitation lifts it.
  for (let guess = 0; guess < 5; guess += 1) await browser.signIn("newcomer", "a guess");
  // Has to be read before the second invitation goes out, as the same call gives the newer code
  // afterwards.
  const earlier = mailedCode(demo, "newcomer");
  invite(demo.state, demoPerson(demo.state, "newcomer"));
  const code = mailedCode(demo, "newcomer");
  const form = { password: "Long enough 1", question1: "a", answer1: "1", question2: "b", answer2: "2" };
  // Without a proven number the form is refused, but the invitation stays open for the complete
  // attempt below.
  expect((await browser.post(`/welcome/invitations/${code}`, form)).json.error).toBe("phone");

  const proof = await provePhone(demo, browser, code, "07700900777");
  const finish = () => browser.post(`/welcome/invitations/${code}`, { ...form, ...proof });
  expect((await finish()).json).toEqual({ success: true, username: "newcomer@vornalix.test" });
  // The very same form fails the second time, because the code has been used up.
  expect((await finish()).json.success).toBe(false);
  expect((await browser.get(`/welcome/invitations/${earlier}`)).status).toBe(404);

  await browser.signIn("newcomer", form.password);
  expect((await browser.get("/")).location).toBe("/doctor?id=1");
});

test("five wrong answers end the link to a new password; a wrong PIN and a short password don't count", async () => {
  const code = mailedCode(demo, "forgetful");
  const proof = await provePhone(demo, browser, code, demoPerson(demo.state, "forgetful").phoneNumber ?? "");
  // Everything in here is correct. Each attempt spoils one or two fields, and the last one sends
  // it unchanged.
  const right = { ...proof, answer1: "1999", answer2: "Rex", password: "Long enough 1" };
  const reset = async (mistake: Partial<typeof right>) =>
    (await browser.post(`/welcome/password/${code}`, { ...right, ...mistake })).json.error;
  // Six attempts that must not count towards the five. The wrong answer beside the wrong PIN isn't
  // even judged, since the PIN is checked first.
  for (let time = 0; time < 3; time += 1) {
    expect(await reset({ verificationCode: "no PIN", answer1: "2001" })).toBe("phone");
    expect(await reset({ password: "short" })).toContain("at least");
  }
  // Wrong answers to either question add up: two here and two on the next line make four, and the
  // link still works.
  expect([await reset({ answer1: "2001" }), await reset({ answer1: "2002" })]).toEqual(["q1", "q1"]);
  expect([await reset({ answer2: "Tom" }), await reset({ answer2: "Max" })]).toEqual(["q2", "q2"]);
  // The fifth wrong answer ends the link. It comes with a short password and still counts, so
  // answers are judged before the password's length. After that even the correct form is too late.
  expect([await reset({ answer2: "Ben", password: "short" }), await reset({})]).toEqual(["expired", "expired"]);
  expect((await browser.get(`/welcome/invitations/${code}`)).status).toBe(404);
});

test("the set-up's page names whom a manager has invited, and not what somebody has typed who signed up", async () => {
  // Whoever signs up chooses the name freely, so it could carry a message to the owner of the
  // address. The page must leave it out.
  await browser.post("/registration", { firstName: "Ring 0900", surname: "123456", email: "stranger@nhs.net" });
  // Turns the mailed link, which ends in "?code=" and the code, into the address the page asks for
  // its data.
  const named = async (link = "") => (await browser.get(link.replace("?code=", "/invitations/"))).json.fullname;
  expect([await named(lastSent()?.link), await named(`/welcome?code=${mailedCode(demo, "newcomer")}`)]).toEqual([
    undefined,
    "Lena Abbott",
  ]);
});

test("an invitation lasts 90 days; a manager or the newcomer asks for a new one", async () => {
  // Replacing the date alone leaves the timers running, which the requests may need in order to
  // finish.
  vi.useFakeTimers({ toFake: ["Date"] });
  const { id } = demoPerson(demo.state, "newcomer");
  const mailed = () => `/welcome/invitations/${mailedCode(demo, "newcomer")}`;
  // Moves on from the current, possibly already moved date, so the calls add up: 89 days and then
  // 2 make 91, just past the limit.
  const pass = (days: number) => vi.setSystemTime(Date.now() + days * 24 * 60 * 60_000);
  const isOpen = async (link: string) => (await browser.get(link)).status === 200;
  // Kept as functions, so that each request is made when its turn comes and on the clock of that
  // moment.
  const requests = [
    async () => (await demo.signedIn("practice")).post(`/api/admin/practices/1/users/${id}/invitation`),
    () => browser.post("/registration", { email: "newcomer@vornalix.test" }),
  ];
  for (const ask of requests) {
    // In the second round this is the link that the first round's request has produced, so a
    // renewed invitation is shown to run out as well.
    const link = mailed();
    pass(89);
    expect(await isOpen(link)).toBe(true);
    pass(2);
    expect(await isOpen(link)).toBe(false);
    expect((await browser.post(link, { password: "Long enough 1" })).json.error).toContain("ask for a new one");
    await ask();
    expect(lastSent()).toMatchObject({ to: "newcomer@vornalix.test", text: expect.stringContaining("within 90 days") });
    // The code is read afresh here, because the old link stays closed.
    expect(await isOpen(mailed())).toBe(true);
  }
});

test("a new password takes the account's own number and both answers, and ends the sessions and the lock", async () => {
  const elsewhere = await demo.signedIn("forgetful");
  // The right is given before the second sign-in, whose session then acts as another person. A
  // reset has to end that session too, although it shows somebody else's name.
  demoPerson(demo.state, "forgetful").rights = ["canManageSystemUsers"];
  const acting = await demo.signedIn("forgetful");
  await acting.post("/login/switch", { username: "referrer@vornalix.test" });
  for (let guess = 0; guess < 5; guess += 1) await browser.signIn("forgetful", "a guess");
  // The right password doesn't help once the account is locked.
  expect(await browser.signIn("forgetful")).toMatchObject({ code: "accountLocked" });
  const code = mailedCode(demo, "forgetful");
  const { phoneNumber } = (await browser.get(`/welcome/invitations/${code}`)).json;
  // The link accepts the account's own number alone. Otherwise whoever held the link could have
  // the PIN sent to a phone of their choice.
  expect((await browser.get(`/welcome/verifyPhoneNumber/${code}?phoneNumber=07700900777`)).status).toBe(403);

  const proof = await provePhone(demo, browser, code, String(phoneNumber));
  const reset = async (answer1: string, answer2: string) =>
    (await browser.post(`/welcome/password/${code}`, { ...proof, answer1, answer2, password: "Long enough 1" })).json;
  expect(await reset("2001", "Rex")).toEqual({ success: false, error: "q1" });
  expect(await reset("1999", "Tom")).toEqual({ success: false, error: "q2" });
  // Spaces around an answer and its capitals make no difference: " 1999" and "rex " pass for
  // "1999" and "Rex".
  expect(await reset(" 1999", "rex ")).toEqual({ success: true, username: "forgetful@vornalix.test" });
  // A successful reset uses up the link, so the same answers now get "expired".
  expect(await reset("1999", "Rex")).toEqual({ success: false, error: "expired" });
  const noted = demo.state.journal.by(demoPerson(demo.state, "forgetful")).map(({ event }) => event);
  const [refused, done] = ["reset_password_failure", "reset_password_success"];
  // Two wrong answers and one success are noted. The attempt with the expired link leaves no entry
  // of this kind.
  expect(noted.filter((event) => event.startsWith("reset"))).toEqual([refused, refused, done]);

  for (const open of [elsewhere, acting]) expect((await open.get("/user/current")).status).toBe(401);
  expect((await browser.signIn("forgetful")).success).toBe(false);
  expect((await browser.signIn("forgetful", "Long enough 1")).success).toBe(true);
});

test("whoever has tried several passwords before the new one may still mistype it", async () => {
  // Four failures, one short of a lock. If they were still counted after the reset, the mistyped
  // password below would be the fifth and give accountLocked instead of badCredentials.
  for (let guess = 0; guess < 4; guess += 1) await browser.signIn("forgetful", "a guess");
  const code = mailedCode(demo, "forgetful");
  const proof = await provePhone(demo, browser, code, demoPerson(demo.state, "forgetful").phoneNumber ?? "");
  const password = "Long enough 1";
  await browser.post(`/welcome/password/${code}`, { ...proof, answer1: "1999", answer2: "Rex", password });
  expect(await browser.signIn("forgetful", "Long enough 2")).toMatchObject({ code: "badCredentials" });
  expect(await browser.signIn("forgetful", password)).toMatchObject({ success: true });
});

test("whoever works for a practice and a service can go from one to the other", async () => {
  await browser.signIn("referrer");
  // Puts a fresh answer from the server to the function the client itself uses, so the test covers
  // what the record must contain for it.
  const isOffered = async () => canSwitchRole(persist((await browser.get<UserRecord>("/user/current")).json.user));
  expect(await isOffered()).toBe(false);
  const { dermatology } = SERVICES;
  // Added behind the running session's back: the next request sees the new role without another
  // sign-in.
  demo.state.memberships.add(demoPerson(demo.state, "referrer"), serviceKey(dermatology), { isSpecialist: true });
  expect(await isOffered()).toBe(true);
});

test("each page writes in the name of its own organisation, whichever was opened last", async () => {
  await browser.signIn("partner");
  // The practice is opened last, so the specialist's answer below can't come from merely
  // remembering the latest page.
  for (const page of ["/specialist", `/doctor?id=${ORGANISATIONS.castleHill.id}`]) await browser.get(page);
  const company = async (app: string) => (await browser.get<UserRecord>(`/user/current?app=${app}`)).json.user.company;
  expect([await company("doctor"), await company("specialist")]).toEqual([
    ORGANISATIONS.castleHill.name,
    "Eastvale Royal Infirmary",
  ]);
});

test("somebody's favourites are among their own organisations, and are marked wherever these are listed", async () => {
  await browser.signIn("partner");
  const lists = async () => [
    (await browser.get("/user/organisations")).json,
    (await browser.get("/user/current")).json.user as Record<string, unknown>,
  ];
  // Gives the marked names once for each of the two answers, with practices and services taken
  // together. Both answers must agree after every change.
  const marked = async () =>
    (await lists()).map(({ managingPractices, managingServices }) =>
      [managingPractices, managingServices].flatMap((list) =>
        (list as OrganisationEntry[]).filter(({ favourite }) => favourite).map(({ name }) => name),
      ),
    );
  const { id, name } = ORGANISATIONS.castleHill;
  const practice = { id: String(id), type: "practice", favourite: "true" };

  expect((await browser.post("/user/999/favourites", { ...practice, id: "999" })).status).toBe(403);
  // Marking twice is harmless: the name still appears once in each answer.
  for (let press = 0; press < 2; press++) await browser.post(`/user/${id}/favourites`, practice);
  expect(await marked()).toEqual([[name], [name]]);
  await browser.delete(`/user/${id}/favourites?id=${id}&type=practice&favourite=false`);
  expect(await marked()).toEqual([[], []]);
});

test("an address is an organisation's own if it is a colleague's or the practice's mailbox", async () => {
  await browser.signIn("referrer");
  const { abbeyLane, daleEnd } = ORGANISATIONS;
  // Two addresses that belong to the referrer's practice and two that don't. The mailbox in
  // capitals shows that case is ignored.
  for (const [email, status] of [
    [demoPerson(demo.state, "locum").username, 200],
    [abbeyLane.reportEmailAddress.toUpperCase(), 200],
    [demoPerson(demo.state, "forgetful").username, 404],
    [daleEnd.reportEmailAddress, 404],
  ] as const) {
    expect((await browser.post("/user/isOrganisationEmail", { email })).status, email).toBe(status);
  }
});
