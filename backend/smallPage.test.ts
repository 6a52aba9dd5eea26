/*
 * Signs in through the outside sign-in popup and compares the script nonces in the pages' security
 * headers with the one in the markup.
 */
import { expect, test } from "vitest";
import { usernameOf } from "./demo/people";
import { startDemo } from "./testing";

test("a small page runs only the script that ends an outside sign-in", async () => {
  const { app } = await startDemo();
  const form = await app.inject("/oauth/popup");
  expect(form.headers["content-security-policy"]).toMatch(/script-src 'self' [^;]*'nonce-.*form-action 'self'/);

  const { headers, body } = await app.inject({
    method: "POST",
    url: "/oauth/popup",
    headers: { "content-type": "application/x-www-form-urlencoded" },
    payload: new URLSearchParams({ username: usernameOf("referrer"), password: "vornalix-demo" }).toString(),
  });
  // Without a match nonce is undefined, and the header would have to contain 'nonce-undefined', so
  // a missing script fails here too.
  const [, nonce] = /<script nonce="([^"]+)">opener/.exec(body) ?? [];
  expect(headers["content-security-policy"]).toContain(`'nonce-${nonce}'`);
});
