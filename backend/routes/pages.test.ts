/*
 * Checks where people land, which pages they may open and what the page routes put into their
 * answers. Requests go through a browser that keeps its sign-in and doesn't follow redirects, so a
 * test can look at the location itself. A page is recognised by the name its text begins with.
 */
import { beforeEach, expect, test } from "vitest";
import { type Browser, startDemo } from "../testing";

let browser: Browser;

// Each test gets a demo of its own, since signing in and opening pages change the session.
beforeEach(async () => {
  browser = (await startDemo()).openBrowser();
});

test.each([
  ["referrer", "/doctor?id=1"],
  ["specialist", "/specialist?id=1"],
  ["manager", "/services?id=1"],
  ["practice", "/practices?id=1"],
  ["system", "/vornalixAdmin"],
  ["partner", "/doctor"],
])("%s starts at %s", async (who, home) => {
  await browser.signIn(who);
  // First the redirect is checked, then its target is opened, so a home that its owner may not see
  // would fail here.
  expect((await browser.get("/")).location).toBe(home);
  expect((await browser.get(home)).status).toBe(200);
});

test("somebody without an organisation sees the frame, and nobody's sign-in page", async () => {
  expect((await browser.get("/")).text).toMatch(/^index/);
  await browser.signIn("unassigned");
  expect((await browser.get("/")).text).toMatch(/^frame/);
});

test("an organisation is current only for those who work there", async () => {
  await browser.signIn("partner");
  // A refused page must leave the current practice unset. Only the later visit with id 3 sets it,
  // so the order of these requests matters.
  expect((await browser.get("/doctor?id=1")).status).toBe(403);
  expect((await browser.get("/user/current")).json.currentPracticeId).toBeUndefined();
  expect((await browser.get("/doctor?id=3")).text).toMatch(/^doctor/);
  expect((await browser.get("/user/current")).json.currentPracticeId).toBe(3);
  expect((await browser.post("/user/setCurrentManagingService", { departmentId: "1" })).status).toBe(403);
  expect((await browser.get("/vornalixAdmin")).status).toBe(403);
});

test.each([
  ["/doctor?id=1#/patients", '"/doctor?id=1#/patients"'],
  ["//evil.test", "null"],
  ["/\\evil.test", "null"],
  ["https://evil.test", "null"],
  ["/</script><script>", '"/\\u003c/script>\\u003cscript>"'],
])("after signing in, %s leads to %s", async (redirect, start) => {
  const { text } = await browser.get(`/login/auth?redirect=${encodeURIComponent(redirect)}`);
  expect(text).toContain(`LoginApplication(${start}, true, true)`);
});

test("a page opened signed out asks for the sign-in first", async () => {
  expect((await browser.get("/doctor?id=1")).location).toBe("/login/auth?redirect=%2Fdoctor%3Fid%3D1");
});

test("what was sent is a page with links for people, and data for programs", async () => {
  const { app, state } = await startDemo();
  state.outbox.send({ by: "text", to: "07700900123", text: "<b>Open</b> this:", link: "/patient.html?code=x" });
  // Same address, different accept header. The first read must give the page with escaped text,
  // the second the JSON list.
  const read = async (accept: string) => (await app.inject({ url: "/demo/outbox", headers: { accept } })).body;
  const page = await read("text/html,*/*;q=0.8");
  expect(page).toContain("&lt;b&gt;Open&lt;/b&gt; this:");
  expect(page).toContain('href="/patient.html?code=x"');
  expect(JSON.parse(await read("*/*"))[0]).toMatchObject({ to: "07700900123" });
});

test("everybody who can sign in is found without a sign-in, but for the password", async () => {
  const { app, state } = await startDemo();
  const { body } = await app.inject("/demo/people");
  // Collects the usernames that the page lacks, so a failure names them.
  expect(state.people.list().filter(({ username }) => !body.includes(username))).toEqual([]);
  expect(body).not.toContain("vornalix-demo");
});
