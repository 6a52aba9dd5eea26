import { beforeEach, expect, test, vi } from "vitest";
import { failure, startWith } from "../../common/actions/fixture";
import { handOverToRolePage } from "./handOverToRolePage";

const assign = vi.fn();
const replace = vi.fn();
const reload = vi.fn();
const alert = vi.fn();
const chooseOrganisation = vi.fn();

/**
 * The part behind "#" is what has to reappear at the end of the addresses that bring none of their
 * own.
 */
const HERE = { href: "http://here/#/patients", hash: "#/patients" };
const IN_THE_APP = { phoneShell: { platform: "Android", version: "16" } };
const RESET = "post /user/resetCurrentPractice";
const LOGOUT = "get /logout";

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("window", { location: { assign, replace, reload, ...HERE }, alert });
  // Vitest runs a function returned from beforeEach after the test, which gives the next one real
  // timers and empty mocks.
  return () => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    vi.clearAllMocks();
  };
});

// "/doctor?id=3" names its practice and opens, while "/doctor" leaves it open and leads to the
// choice. Browsers drop the space and the line break in the last address, so it would still count
// as a script.
test.each([
  ["the place that was asked for", "/doctor?id=3", true, "/doctor?id=3#/patients"],
  ["the choice of an organisation", null, true, "choice"],
  ["the choice of a practice that the address leaves open", "/doctor", true, "choice"],
  ["the server's page", null, false, "/services?id=1#/patients"],
  ["another site's page", "https://sign-in.test/next#done", true, "https://sign-in.test/next#done"],
  ["the user's own page in place of a script", " java\nscript:alert(1)", true, "/"],
])("a browser goes on to %s", async (_what, redirect, canChoose, expected) => {
  handOverToRolePage(
    { role: "doctor", targetUrl: "/services?id=1" },
    { redirect },
    canChoose ? chooseOrganisation : undefined,
  );
  await vi.runAllTimersAsync();
  expect(replace.mock.calls).toEqual(expected === "choice" ? [] : [[expected]]);
  expect(chooseOrganisation).toHaveBeenCalledTimes(expected === "choice" ? 1 : 0);
});

// The last application wins over the role if it is doctor or specialist; "reports" is neither, so
// the role decides. The doctor's page alone needs the reset request first.
test.each([
  [{ role: "specialist", lastLoginApp: "doctor" }, "./doctor.html", [RESET]],
  [{ role: "doctor", lastLoginApp: "specialist" }, "./specialist.html", []],
  [{ role: "doctor", lastLoginApp: "reports" }, "./doctor.html", [RESET]],
  [{ role: "services" }, "./services.html", []],
])("the phone application opens its own page for %j", async (answer, page, expected) => {
  vi.stubGlobal("PLATFORM", IN_THE_APP);
  const { requests } = startWith({ [RESET]: {} });
  handOverToRolePage({ ...answer, targetUrl: "/doctor" }, { redirect: null });
  await vi.runAllTimersAsync();
  expect(requests.map(([name]) => name)).toEqual(expected);
  expect(assign.mock.calls).toEqual([[page]]);
});

test("the phone application signs administrators out again, whatever the server says", async () => {
  vi.stubGlobal("PLATFORM", IN_THE_APP);
  const { requests } = startWith({ [LOGOUT]: failure() });
  // The choice is offered here too, to show that the check for administrators comes before it.
  handOverToRolePage({ role: "admin" }, { redirect: null }, chooseOrganisation);
  await vi.runAllTimersAsync();
  expect(alert).toHaveBeenCalledWith(expect.stringContaining("Administrators and secretaries"));
  expect(requests).toEqual([[LOGOUT, { isApp: true, manual: true }]]);
  expect(reload).toHaveBeenCalled();
  expect(chooseOrganisation).not.toHaveBeenCalled();
});
