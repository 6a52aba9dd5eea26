import { expect, test } from "vitest";
import { startDemo } from "./testing";

test.each([
  ["POST", "/user/toggleTrainingMode", "cross-site", 403],
  ["POST", "/user/toggleTrainingMode", "same-site", 403],
  ["POST", "/user/toggleTrainingMode", "same-origin", 200],
  ["POST", "/user/toggleTrainingMode", "none", 200],
  ["GET", "/logout?manual=true", "cross-site", 403],
  ["GET", "/logout?manual=true", "same-origin", 200],
  ["GET", "/user/1/updateSendOnBoardingReminder", "cross-site", 403],
  ["GET", "/api/admin/sendTieMessage/1001/T02/1/true", "cross-site", 403],
  ["GET", "/doctor?id=1", "cross-site", 200],
] as const)("%s %s from %s is answered with %i", async (method, url, site, status) => {
  const { app, signedIn } = await startDemo();
  const { cookie } = await signedIn("referrer");
  const { statusCode } = await app.inject({ method, url, headers: { cookie, "sec-fetch-site": site } });
  expect(statusCode).toBe(status);
});

test("the browser keeps no list of patients' cases", async () => {
  const { app, signedIn } = await startDemo();
  const { cookie } = await signedIn("referrer");
  const { headers } = await app.inject({ url: "/consultation?drafts=true", headers: { cookie } });
  expect(headers).toMatchObject({ "cache-control": "no-store", "x-content-type-options": "nosniff" });
});
