/*
 * Checks signing in from the outside: a fresh demonstration and a browser for each test send
 * requests as a client would, and the answers, the mails in the outbox and /user/current show what
 * happened. The browser carries its session from request to request, so the order of the calls
 * within a test matters. Tests about waiting times fake the clock and move it on by hand. A 401
 * from /user/current stands for having no open session.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { Browser } from "../../testing";
import { type Demo, startDemo } from "../../testing";

let demo: Demo;
let browser: Browser;

beforeEach(async () => {
  demo = await startDemo();
  browser = demo.openBrowser();
});

// Tests that fake the clock leave it faked; without this the next ones would start with a standing
// clock.
afterEach(() => void vi.useRealTimers());

/**
 * The newest message stands first in the outbox. With none, or one without a code, the result is
 * an empty text.
 */
const sentCode = () => demo.state.outbox.list()[0]?.code ?? "";
/**
 * Falls back on another code in the rare case that 000000 is the one sent, so the attempt is wrong
 * for certain.
 */
const wrongCode = () => (sentCode() === "000000" ? "111111" : "000000");

// The disabled account is named as such only with the right password; the test below gets
// badCredentials for it with wrong ones.
test.each([
  ["referrer", "wrong", "badCredentials"],
  ["nobody", "vornalix-demo", "badCredentials"],
  ["former", "vornalix-demo", "accountDisabled"],
])("%s with the password %s is refused", async (who, password, code) => {
  expect(await browser.signIn(who, password)).toEqual({ success: false, code });
  expect((await browser.get("/user/current")).status).toBe(401);
});

test.each([
  ["a user's name", "referrer", { success: true }],
  ["a name that nobody has", "nobody", { code: "badCredentials" }],
  ["a disabled user's name", "former", { code: "accountDisabled" }],
])("%s is locked for 15 minutes by five wrong passwords, whatever is tried then", async (_name, who, afterwards) => {
  // Only Date is faked: real timers keep running, so that requests which wait on them still
  // finish.
  vi.useFakeTimers({ toFake: ["Date"] });
  const tryPasswords = async (...passwords: string[]) => {
    const codes: unknown[] = [];
    for (const password of passwords) codes.push((await browser.signIn(who, password)).code);
    return codes;
  };
  expect(await tryPasswords("1", "2", "3", "4", "5")).toEqual(Array(5).fill("badCredentials"));
  expect(await tryPasswords("6", "vornalix-demo")).toEqual(["accountLocked", "accountLocked"]);
  // At 14 minutes the lock still holds. The six tries made then do not prolong it, for one minute
  // later, 15 after the fifth wrong password, the name is free again.
  vi.advanceTimersByTime(14 * 60_000);
  expect(await tryPasswords("7", "8", "9", "10", "11", "vornalix-demo")).toEqual(Array(6).fill("accountLocked"));
  vi.advanceTimersByTime(60_000);
  expect(await browser.signIn(who)).toMatchObject(afterwards);
});

test("the windows of outside services count wrong passwords by the same limit", async () => {
  const identify = async (service: string, password: string) =>
    (await browser.post(`/${service}/popup`, { username: "secretary@vornalix.test", password })).text;
  // One wrong password at the sign-in page and four in the windows make five. After them even the
  // right password is refused in all three places, so the limit belongs to the account and not to
  // the way in.
  await browser.signIn("secretary", "a guess");
  for (const service of ["oauth", "oauth", "cis2", "cis2"]) {
    expect(await identify(service, "a guess")).toContain("not correct");
  }
  for (const password of ["a guess", "vornalix-demo"]) {
    for (const service of ["oauth", "cis2"]) expect(await identify(service, password)).toContain('"accountLocked"');
    expect(await browser.signIn("secretary", password)).toEqual({ success: false, code: "accountLocked" });
  }
});

test("wrong access codes are counted over new codes and new sign-ins, until time has passed", async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  let { challenge } = await browser.signIn("twostep");
  const enter = async (code: string) => {
    const { json } = await browser.post("/login/challenge", { challenge: String(challenge), code });
    challenge = json.challenge;
    return json;
  };
  const renew = async () => {
    const { status, json } = await browser.post("/login/rechallenge", { method: "mail" });
    // A refused renewal may bring no challenge, and the last one then stays in use.
    challenge = json.challenge ?? challenge;
    return status;
  };
  expect((await browser.get("/user/current")).status).toBe(401);

  // Five tries in all: these three leave 2, the one with a renewed code leaves 1, and the one
  // after a new sign-in leaves 0. From then on the right code fails too, and renewal answers 429.
  for (const left of [4, 3, 2]) expect(await enter(wrongCode())).toMatchObject({ success: false, attempts: left });
  expect(await renew()).toBe(200);
  expect(demo.state.outbox.list()[0]).toMatchObject({ by: "email", to: "twostep@vornalix.test" });
  expect(await enter(wrongCode())).toMatchObject({ attempts: 1 });
  ({ challenge } = await browser.signIn("twostep"));
  expect(await enter(wrongCode())).toMatchObject({ attempts: 0 });
  expect((await enter(sentCode())).success).toBe(false);
  expect(await renew()).toBe(429);

  vi.advanceTimersByTime(10 * 60_000);
  expect(await renew()).toBe(200);
  expect(await enter(sentCode())).toMatchObject({ success: true, role: "doctor" });
  expect((await browser.get("/user/current")).status).toBe(200);
});

test("the NHSMail window signs in whoever needs no access code in this browser", async () => {
  const identify = async (who: string) =>
    (await browser.post("/oauth/popup", { username: `${who}@vornalix.test`, password: "vornalix-demo" })).text;
  expect(await identify("twostep")).toContain('"error":true');
  expect((await browser.get("/user/current")).status).toBe(401);

  const { challenge } = await browser.signIn("twostep");
  // The password step alone is not enough; the code has to be entered once in this browser before
  // the window lets the person in.
  expect(await identify("twostep")).toContain('"error":true');
  await browser.post("/login/challenge", { challenge: String(challenge), code: sentCode() });
  await browser.get("/logout?manual=false");
  expect(await identify("twostep")).toContain('"success":true');
  expect(await identify("referrer")).toContain('"success":true');
  expect((await browser.get("/user/current")).json.user).toMatchObject({ fullname: "Amelia Hart" });
});

test("a trusted device needs no access code until all devices are forgotten", async () => {
  const { challenge } = await browser.signIn("twostep");
  await browser.post("/login/challenge", { challenge: String(challenge), code: sentCode() });
  await browser.post("/login/trustDevice");
  await browser.get("/logout?manual=true");

  expect(await browser.signIn("twostep")).not.toHaveProperty("challenge");
  // Trust belongs to the browser, not to the account: another one is still asked.
  expect(await demo.openBrowser().signIn("twostep")).toHaveProperty("challenge");

  await browser.post("/user/forgetAllDevices");
  await browser.get("/logout?manual=true");
  expect(await browser.signIn("twostep")).toHaveProperty("challenge");
});

test("a locked session opens with the password alone and keeps its organisation", async () => {
  const { challenge } = await browser.signIn("twostep");
  await browser.post("/login/challenge", { challenge: String(challenge), code: sentCode() });
  // Opening this page makes organisation 1 the current one, which the lock must keep.
  await browser.get("/doctor?id=1");
  expect((await browser.get("/user/current")).json).toMatchObject({ justSignedIn: true, currentPracticeId: 1 });

  await browser.get("/logout?manual=false");
  expect((await browser.get("/user/current")).status).toBe(401);
  expect(await browser.signIn("twostep")).not.toHaveProperty("challenge");
  expect((await browser.get("/user/current")).json).toMatchObject({ justSignedIn: false, currentPracticeId: 1 });

  await browser.get("/logout?manual=false");
  await browser.signIn("partner");
  expect((await browser.get("/user/current")).json).not.toHaveProperty("currentPracticeId");
});

test("an administrator who acts as somebody else comes back to the own session", async () => {
  await browser.signIn("referrer");
  expect((await browser.post("/login/switch", { username: "specialist@vornalix.test" })).status).toBe(403);

  await browser.signIn("system");
  await browser.post("/login/switch", { username: "referrer@vornalix.test" });
  const acting = (await browser.get("/user/current")).json;
  expect(acting.user).toMatchObject({ fullname: "Amelia Hart", switchFromUser: { fullName: "Victor Almeida" } });

  await browser.get("/logout/switch");
  expect((await browser.get("/user/current")).json.user).toMatchObject({ fullname: "Victor Almeida" });

  // Acting as somebody, then locking: the way back must not open the administrator's session,
  // neither from the locked state nor after the other person has signed in with a password.
  await browser.post("/login/switch", { username: "referrer@vornalix.test" });
  await browser.get("/logout?manual=false");
  expect((await browser.get("/logout/switch")).location, "of a locked session too, the way out is a page").toBe("/");
  expect((await browser.get("/user/current")).status, "it leads to no open one").toBe(401);
  await browser.signIn("referrer");
  await browser.get("/logout/switch");
  expect((await browser.get("/user/current")).status, "the person's own password leads to nobody else").toBe(401);
});

test("a smart card signs in its owner, once it is linked to the account", async () => {
  const secretary = { username: "secretary@vornalix.test", password: "vornalix-demo" };
  expect((await browser.post("/cis2/popup", { ...secretary, password: "wrong" })).text).toContain("not correct");
  // The password is right, but no account has this card yet. Using it while signed in links it,
  // and from then on a new browser gets in through the card's window alone.
  expect((await browser.post("/cis2/popup", secretary)).text).toContain('"error":true');
  expect((await browser.get("/login/ajaxSuccess")).json.success).toBe(false);

  await browser.signIn("secretary");
  expect((await browser.post("/cis2/popup", secretary)).text).toContain('"success":true');
  const another = demo.openBrowser();
  await another.post("/cis2/popup", secretary);
  expect((await another.get("/login/ajaxSuccess")).json.success).toBe(true);
});

test("a card that was linked in one demonstration is new to the next", async () => {
  const identify = (someone: Browser) =>
    someone.post("/cis2/popup", { username: "secretary@vornalix.test", password: "vornalix-demo" });
  await browser.signIn("secretary");
  expect((await identify(browser)).text).toContain('"success":true');
  // Links live in the state of one demonstration, so a second start knows none.
  expect((await identify((await startDemo()).openBrowser())).text).toContain('"error":true');
});

test("a mail for a new password goes out once in five minutes, and only to those who exist", async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  const ask = async (who: string) => (await browser.get(`/login/password/${who}%40vornalix.test`)).status;
  const before = demo.state.outbox.list().length;

  // The stranger gets the same answers as the known user, so they do not tell who exists. Only the
  // outbox shows the difference: three requests are answered 200, yet two mails go out.
  expect([await ask("referrer"), await ask("referrer"), await ask("stranger"), await ask("stranger")]).toEqual([
    200, 409, 200, 409,
  ]);
  vi.advanceTimersByTime(5 * 60_000);
  expect(await ask("referrer")).toBe(200);
  expect(demo.state.outbox.list().length - before).toBe(2);
});

test("an invited newcomer who asks for a password gets the invitation again", async () => {
  const ask = async (who: string) => (await browser.get(`/login/password/${who}%40vornalix.test`)).json;
  const { outbox } = demo.state;
  const before = outbox.list().length;
  // Somebody created but not yet invited is answered like a stranger and gets no mail.
  expect(await ask("created"), "whom nobody has invited yet").toEqual(await ask("stranger"));
  expect(outbox.list()).toHaveLength(before);

  expect(await ask("invited")).toEqual({ success: true });
  expect(outbox.list()).toHaveLength(before + 1);
  const [mail] = outbox.list();
  expect(mail).toMatchObject({ to: "invited@vornalix.test", subject: "You are invited to Vornalix" });
  expect(mail?.text).toMatch(/Omar Farouk.*Dermatology.*Cardiology/);
  // The code is taken from the mail's own link, to prove that it leads to the invited person.
  const code = new URLSearchParams(mail?.link?.split("?")[1]).get("code") ?? "";
  expect(demo.state.accountLinks.newcomer(code)).toMatchObject({ fullname: "Omar Farouk" });
});
