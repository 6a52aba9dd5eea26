/*
 * Sends requests to a freshly started demonstration, with the Sec-Fetch headers by which a browser
 * tells who asks and for what. The first table varies the asking site, the second the mode and
 * destination of requests from our own pages. Two further tests compare the guarded addresses with
 * the real routes and check the headers of an answer.
 */
import { expect, test } from "vitest";
import { CHANGING_BY_GET } from "./guard";
import { startDemo } from "./testing";

// No mode or destination is sent here, which the guard takes for a script's call, so the site
// alone decides. "%6c" spells "l": the guard goes by the matched route, not by the spelling.
test.each([
  ["POST", "/user/toggleTrainingMode", "cross-site", 403],
  ["POST", "/user/toggleTrainingMode", "same-site", 403],
  ["POST", "/user/toggleTrainingMode", "same-origin", 200],
  ["POST", "/user/toggleTrainingMode", "none", 200],
  ["GET", "/logout?manual=true", "cross-site", 403],
  ["GET", "/%6cogout?manual=true", "cross-site", 403],
  ["HEAD", "/logout?manual=true", "cross-site", 403],
  ["GET", "/logout?manual=true", "same-origin", 200],
  ["GET", "/user/1/updateSendOnBoardingReminder", "cross-site", 403],
  ["GET", "/api/admin/sendTieMessage/1001/T02/1/true", "cross-site", 403],
  ["GET", "/doctor?id=1", "cross-site", 200],
] as const)("%s %s from %s is answered with %i", async (method, url, site, status) => {
  // Every case starts its own application, because some of them end the session.
  const { app, signedIn } = await startDemo();
  const { cookie } = await signedIn("referrer");
  const { statusCode } = await app.inject({ method, url, headers: { cookie, "sec-fetch-site": site } });
  expect(statusCode).toBe(status);
});

// The site is the same throughout, so a change by GET passes only as a script's call. The
// exception is "/logout/switch", which a page may open as a document but not load as an image.
test.each([
  ["/logout?manual=true", "navigate", "document", 403],
  ["/logout?manual=true", "navigate", "empty", 403],
  ["/logout?manual=true", "cors", "empty", 200],
  ["/logout/switch", "navigate", "document", 302],
  ["/logout/switch", "no-cors", "image", 403],
  ["/referral/1/updateApi%4bey/somebody-elses-key", "navigate", "document", 403],
  ["/referral/1/updateApiKey/a-new-key-of-ours", "cors", "empty", 200],
  ["/practices?id=1", "navigate", "document", 200],
] as const)(
  "%s, asked for by one of our own pages (%s, %s), is answered with %i",
  async (url, mode, destination, status) => {
    const { app, signedIn } = await startDemo();
    const { cookie } = await signedIn("practice", "/practices?id=1");
    const headers = { cookie, "sec-fetch-site": "same-origin", "sec-fetch-mode": mode, "sec-fetch-dest": destination };
    expect((await app.inject({ url, headers })).statusCode).toBe(status);
  },
);

test("every change by GET that is guarded has its route", async () => {
  const { app } = await startDemo();
  // The guard compares route patterns literally, so an entry without a route of exactly that
  // pattern would protect nothing.
  expect(CHANGING_BY_GET.filter((url) => !app.hasRoute({ method: "GET", url }))).toEqual([]);
});

test("the browser keeps no list of patients' cases", async () => {
  const { app, signedIn } = await startDemo();
  const { cookie } = await signedIn("referrer");
  const { headers } = await app.inject({ url: "/consultation?drafts=true", headers: { cookie } });
  expect(headers).toMatchObject({ "cache-control": "no-store", "x-content-type-options": "nosniff" });
});
