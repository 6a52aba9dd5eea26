/*
 * Runs the sign-in entry point in a browser page against canned server answers, and checks which
 * screen appears, which requests go out and where the page navigates. Navigation is mocked, so a
 * test reads the recorded calls and the page stays where it is. Tests of the phone application
 * begin with startApp, which stubs the shell; the others start without it. Before a test the body
 * is reset to an empty root, and afterwards stubs and recorded calls are cleared.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { failure, startWith } from "../common/actions/fixture";
import { openPage, replacePage } from "../common/utils/pages/openPage";
import { SIGN_OUT_ERROR } from "../common/utils/pages/pages";
import { APP_VERSION } from "../common/utils/server/settings";
import { noteSignIn, noteSignOut } from "../common/utils/session/sharedSession";
import { LoginApplication } from "./LoginApplication";

// Vitest hoists this above the imports, so the sign-in code gets the mocks as well. A real
// navigation would take the test's own page away.
vi.mock("../common/utils/pages/openPage", () => ({ openPage: vi.fn(), replacePage: vi.fn(), reloadPage: vi.fn() }));

const SESSION = "get /login/ajaxSuccess";
const VERSION = `post /api/app/versionCheck?version=${APP_VERSION}`;

/** Starts the sign-in inside the phone application. */
function startApp(answers: Record<string, unknown>, shell = { platform: "iOS", version: "18.1" }) {
  // The stub has to be in place before LoginApplication runs, which reads the platform and version
  // as it starts.
  vi.stubGlobal("PLATFORM", { phoneShell: shell });
  const { requests } = startWith(answers);
  LoginApplication(null);
  return requests;
}

beforeEach(() => {
  document.body.innerHTML = `<div id="root"></div>`;
  return () => {
    vi.unstubAllGlobals();
    vi.clearAllMocks();
  };
});

test.each([
  ["15.4", "you are using an unspported version of iOS"],
  ["15.5", "Forgotten your password?"],
])("on iOS %s the page shows: %s", async (version, text) => {
  const requests = startApp({ [SESSION]: { success: false }, [VERSION]: {} }, { platform: "iOS", version });
  await expect.element(page.getByText(text)).toBeVisible();
  // The notice for old systems comes before any request, hence 0. From 15.5 on, the session and
  // the version are both asked for.
  expect(requests).toHaveLength(version === "15.4" ? 0 : 2);
});

test("an outdated application gets no further, even with a session", async () => {
  startApp({ [SESSION]: { success: true }, [VERSION]: { supported: false } });
  await expect.element(page.getByText("You are using an outdated version")).toBeVisible();
  await expect.element(page.getByTitle("Download Vornalix app from Apple App Store")).toBeVisible();
});

test("a session that has its organisation goes straight on", async () => {
  startApp({ [SESSION]: { success: true, isSelectedRole: true, role: "doctor", lastLoginApp: "specialist" } });
  // The start was not awaited, so the call is polled for.
  await expect.poll(() => vi.mocked(openPage).mock.calls).toEqual([["./specialist.html"]]);
  expect(document.getElementById("root")?.childElementCount).toBe(0);
});

// The columns are the end of the title, the answer to the logout, the id of whoever signed in
// afterwards, the requests expected and whether the error is shown.
test.each([
  ["is repeated as soon as the page can be loaded", {}, null, ["get /logout"], false],
  ["is reported when it fails again", failure(), null, ["get /logout"], true],
  ["leaves whoever has signed in since alone", {}, 7, [], false],
  ["is repeated where no storage tells of it", {}, undefined, ["get /logout"], false],
])("a sign-out that failed %s", async (_what, answer, signedIn, asked, isReported) => {
  noteSignOut();
  // Null adds no sign-in and keeps the stored note of the sign-out; undefined also loses that note
  // through the clear below.
  if (signedIn) noteSignIn({ id: signedIn });
  if (signedIn === undefined) localStorage.clear();
  const { href } = window.location;
  window.history.replaceState(null, "", `?${SIGN_OUT_ERROR}`);
  // The address outlives a test, and the next one would find the sign-out error in it.
  onTestFinished(() => window.history.replaceState(null, "", href));
  const { requests } = startWith({ "get /logout": answer });
  await LoginApplication(null);
  await expect.element(page.getByLabelText("E-mail Address")).toBeVisible();
  expect(requests.map(([name]) => name)).toEqual(asked);
  expect(page.getByText("your session may still be open").elements()).toHaveLength(isReported ? 1 : 0);
});

test.each([
  ["no cookies is told so, also after the right password", false],
  ["only the server's cookies gets in", true],
])("whose browser keeps %s", async (_what, success) => {
  vi.spyOn(Document.prototype, "cookie", "get").mockReturnValue("");
  onTestFinished(() => void vi.restoreAllMocks());
  const answer = { success: true, id: 7, role: "doctor", isSelectedRole: true };
  // The password is accepted in both rows; only the session request tells whether the browser kept
  // the server's cookie.
  startWith({ "post /login/authenticate": answer, [SESSION]: { success } });
  LoginApplication("/sendMesh");
  await expect.element(page.getByRole("alert")).toHaveTextContent("Your browser blocks cookies");
  await page.getByLabelText("E-mail Address").fill("ann@vornalix.test");
  await page.getByLabelText("Password").fill("secret");
  await page.getByRole("button", { name: "Sign In", exact: true }).click();
  if (success) {
    await expect.poll(() => vi.mocked(replacePage).mock.calls).toEqual([["/sendMesh"]]);
    return;
  }
  // An enabled button means that the attempt is over. Checked earlier, the missing navigation
  // would prove nothing.
  await expect.element(page.getByRole("button", { name: "Sign In", exact: true })).toBeEnabled();
  expect(replacePage).not.toHaveBeenCalled();
  await expect.element(page.getByRole("alert")).toHaveTextContent("Your browser blocks cookies");
});
