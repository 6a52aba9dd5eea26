/*
 * Loads the analytics and feedback scripts from data addresses, so that no network is needed. Each
 * script leaves what it was given on the window, where the test reads it.
 */
import { expect, test, vi } from "vitest";
import { analytics } from "./analytics";
import { feedbackWidget } from "./feedbackWidget";

/** A script of the provider's; what is appended to its address is a comment in it. */
const scriptAddress = (code: string): string => `data:text/javascript,${encodeURIComponent(code)}//`;

test("analytics calls wait for the provider's script and keep their order", async () => {
  // Nothing has been initialised yet, so this call is dropped: it is missing from the list
  // expected below.
  analytics().track("too early");
  analytics().init({
    loaderAddress: scriptAddress(`
      window.calls = [];
      const note = (name) => (...values) => calls.push([name, ...values]);
      window.mixpanel = { init: note("init"), register: note("register"), track: note("track") };`),
    apiAddress: "https://eu.test",
    token: "0123",
  });
  // The script is still loading here; this call and the next are held back until it has run, after
  // init.
  analytics().register({ env: "production" });
  analytics().track("Login");

  await vi.waitFor(() =>
    expect((window as { calls?: unknown }).calls).toEqual([
      ["init", "0123", expect.objectContaining({ api_host: "https://eu.test" })],
      ["register", { env: "production" }],
      ["track", "Login", undefined],
    ]),
  );
});

test("the feedback widget is there once its script has reported, and can be asked for again after a failure", async () => {
  const fields = { title: { value: "Dr Ada Hill", label: "Full Name", required: true } };
  // The failure must not be remembered, or the second load below would be refused as well.
  await expect(feedbackWidget().load("/no/such/widget.js", fields)).rejects.toThrow("could not be reached");

  await feedbackWidget().load(
    scriptAddress("onUsersnapLoad({ init(options) { window.shown = options.fields; } });"),
    fields,
  );
  expect((window as { shown?: unknown }).shown).toEqual(fields);
  expect(window.Usersnap).toBeDefined();
});
