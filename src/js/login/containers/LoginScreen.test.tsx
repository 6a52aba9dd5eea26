/*
 * Runs the whole sign-in screen in a real browser against scripted server answers. A test hands
 * its answers to openSignIn, acts as a user by label and role, and then checks what is on the
 * page, which requests went out or which page was opened. The groups follow the user's way: the
 * password, the access code, a password kept by the phone, the window of another service and the
 * choice of an organisation. What tests share, such as localStorage and mocks, is put back after
 * each one.
 */
import { beforeEach, describe, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, startWith } from "../../common/actions/fixture";
import { Theme } from "../../common/components/frame/Theme";
import { replacePage } from "../../common/utils/pages/openPage";
import type { Keychain } from "../../platform/keychain";
import { LoginScreen } from "./LoginScreen";

// A real change of page would take the running test away with it. The mocks record the address
// instead.
vi.mock("../../common/utils/pages/openPage", () => ({ openPage: vi.fn(), replacePage: vi.fn(), reloadPage: vi.fn() }));

/**
 * Method and path form the key under which an answer is scripted, and also the name under which a
 * request is recorded.
 */
const SIGN_IN = "post /login/authenticate";
const CODE = "post /login/challenge";
const ORGANISATIONS = "get /user/userOrganisation";

/**
 * Exact, as "Sign In" would otherwise also match "Sign in with NHSMail" and "Sign in with
 * fingerprint".
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const username = page.getByLabelText("E-mail Address");
const password = page.getByLabelText("Password");
const code = page.getByLabelText("Access Code");

/**
 * The answers must be in place before rendering. The list returned holds pairs of name and body
 * and keeps growing, so a test can look at it at any later step.
 */
async function openSignIn(answers: Record<string, unknown>, redirect: string | null = null) {
  const { requests } = startWith(answers);
  await render(
    <Theme>
      <LoginScreen hasError={null} redirect={redirect} enableNHSMailSignIn enableCIS2SignIn />
    </Theme>,
  );
  return requests;
}

/**
 * The capital in the default name matters: the form and localStorage keep it, while the keychain
 * and the path for a new password use small letters.
 */
async function signIn(name = "Ann@vornalix.test"): Promise<void> {
  await username.fill(name);
  await password.fill("secret");
  await button("Sign In").click();
}

/** Answers one request after the other. */
function inTurn(...answers: unknown[]): () => unknown {
  // Takes from the list at each call, so an answer is used once. A request beyond the last one
  // gets undefined.
  return () => answers.shift();
}

beforeEach(async () => {
  await page.viewport(1280, 800);
  // Failures are provoked on purpose here, and their log entries would only clutter the output.
  vi.spyOn(console, "error").mockReturnValue();
  // Vitest runs the returned function after each test. A user name left in localStorage would move
  // the first focus of the next test, and old calls of replacePage would spoil the comparisons of
  // its whole call list.
  return () => {
    localStorage.clear();
    vi.unstubAllGlobals();
    vi.clearAllMocks();
  };
});

test.each([
  ["", username],
  ["ann@vornalix.test", password],
])("whoever comes to the page types on: remembered was %j", async (remembered, field) => {
  // Has to happen before rendering, since the screen reads the remembered name for its first
  // state.
  localStorage.setItem("vornalix_username", remembered);
  await openSignIn({});
  await expect.element(field).toHaveFocus();
});

describe("the password", () => {
  test("a refusal is no unreachable server, and neither clears what was typed", async () => {
    // The first attempt fails as a request, the second is answered with a refusal. The second
    // click works without typing because both fields keep their values.
    await openSignIn({ [SIGN_IN]: inTurn(failure(), { success: false, code: "badCredentials" }) });
    await signIn();
    await expect.element(page.getByRole("alert")).toHaveTextContent("There was an unexpected error.");
    await button("Sign In").click();
    await expect.element(page.getByRole("alert")).toHaveTextContent("the password is incorrect");
    await expect.element(username).toHaveValue("Ann@vornalix.test");
    await expect.element(password).toHaveValue("secret");
  });

  test("a screen reader tells of a second refusal, though it says the same", async () => {
    await openSignIn({ [SIGN_IN]: { success: false, code: "badCredentials" } });
    await signIn();
    const alert = page.getByRole("alert");
    await expect.element(alert).toHaveTextContent("the password is incorrect");
    // The element itself is remembered, since the text alone could not tell the second alert from
    // the first.
    const first = alert.element();
    await button("Sign In").click();
    // Without the first element exactly one alert must remain. Had the page reused the old
    // element, the list would stay empty and the poll would time out.
    await expect.poll(() => alert.elements().filter((each) => each !== first)).toHaveLength(1);
    expect(alert.element()).toHaveTextContent("the password is incorrect");
  });

  test.each([
    ["a second time only later", 409, "try again in 5 minutes"],
    ["and a failure is told", 500, "Unable to complete your request, please try again"],
  ])("a new one can be asked for from the refusal, %s", async (_case, status, text) => {
    const requests = await openSignIn({
      [SIGN_IN]: { success: false, code: "badCredentials" },
      "get /login/password/Ann%40vornalix.test": failure(status),
    });
    await signIn();
    await button("reset your password").click();
    const prompted = page.getByLabelText("Please enter your username");
    await expect.element(prompted).toHaveValue("Ann@vornalix.test");
    await expect.element(prompted).toHaveFocus();
    // Works without a click because the prompt has the focus and its text is already filled in.
    await userEvent.keyboard("{Enter}");
    await expect.element(page.getByText(text)).toBeVisible();
    // One request for the refused password and one for the new password.
    expect(requests).toHaveLength(2);
  });
});

describe("the access code", () => {
  const CHALLENGED = { success: true, id: 7, challenge: "c1", attempts: 5, anonPhoneNumber: "07*** ***111" };

  test("goes out with its sixth digit, and only the server judges it", async () => {
    // Three codes are judged in turn: a refusal that brings the new challenge c2, a failed
    // request, and a success.
    const requests = await openSignIn({
      [SIGN_IN]: CHALLENGED,
      [CODE]: inTurn({ success: false, challenge: "c2", attempts: 1 }, failure(), { success: true, role: "doctor" }),
      "get /login/ajaxSuccess": { success: false },
    });
    await signIn();
    await expect.element(code).toHaveFocus();
    await userEvent.keyboard("12345");
    // Five digits send nothing: the one request so far is the password's. The sixth digit sends
    // the code without a click.
    expect(requests).toHaveLength(1);
    await userEvent.keyboard("6");
    await expect.element(page.getByText("The access code is invalid. You have 1 attempt left.")).toBeVisible();

    await expect.element(code).toHaveFocus();
    // Typed without clearing anything, so the refusal must have emptied the field.
    await userEvent.keyboard("654321");
    await expect.element(page.getByText("There was an unexpected error.")).toBeVisible();
    // A failed request, unlike a refusal, leaves the code in place. The hyphen is for display
    // only; the bodies below hold plain digits.
    await expect.element(code).toHaveValue("654-321");
    await button("Confirm").click();

    await expect.element(page.getByText("Trust this browser?")).toBeVisible();
    // The slice leaves out the password's request. Each code goes out with the latest challenge,
    // c1 and then c2. After the failed request the page asks whether a session exists after all;
    // the answer is no, so the same code is sent again by hand.
    expect(requests.slice(1)).toEqual([
      [CODE, { challenge: "c1", code: "123456" }],
      [CODE, { challenge: "c2", code: "654321" }],
      ["get /login/ajaxSuccess", undefined],
      [CODE, { challenge: "c2", code: "654321" }],
    ]);
    expect(localStorage.getItem("vornalix_username")).toBe("Ann@vornalix.test");
  });

  test("another one that could not be sent is not waited for", async () => {
    // A real alert would block the page and the test.
    const alert = vi.spyOn(window, "alert").mockReturnValue();
    await openSignIn({ [SIGN_IN]: CHALLENGED, "post /login/rechallenge": failure() });
    await signIn();
    await button("Get the Access Code another way").click();
    await button("Send another code to my mailbox").click();
    await vi.waitFor(() => expect(alert).toHaveBeenCalledOnce());
    // The text still speaks of the phone, so the failed request has not switched the method to
    // mail.
    await expect.element(page.getByText("A 6-digit code has been sent to your phone by text.")).toBeVisible();
  });

  test("another one allows five attempts again", async () => {
    await openSignIn({
      [SIGN_IN]: CHALLENGED,
      [CODE]: { success: false, challenge: "c2", attempts: 0 },
      "post /login/rechallenge": { challenge: "c3" },
    });
    await signIn();
    await code.fill("123456");
    await expect.element(page.getByText("the wrong access code too many times")).toBeVisible();
    await expect.element(code).not.toBeInTheDocument();
    await button("Get the Access Code another way").click();
    await button("Send another code to my mailbox").click();
    await expect.element(page.getByText("Another 6-digit code has been sent to you by mail.")).toBeVisible();
    await expect.element(code).toHaveFocus();
  });
});

describe("the password that a phone keeps", () => {
  // Plays the phone's keychain on the object it is given. Since that same object is changed and
  // returned, a test can read from it what was saved or deleted.
  function keepPasswords(kind: "face" | "fingerprint", stored: Record<string, string>): Record<string, string> {
    const keychain: Keychain = {
      isAvailable: async () => kind,
      has: async (key) => key in stored,
      save: async (key, value) => void Object.assign(stored, { [key]: value }),
      verify: async (key) => stored[key] ?? "",
      delete: async (key) => void delete stored[key],
    };
    // Has to be set before the screen opens, and is removed again after each test.
    vi.stubGlobal("PLATFORM", { keychain });
    return stored;
  }

  test("a finger opens it as soon as the name is typed, and only a refusal drops it", async () => {
    const stored = keepPasswords("fingerprint", { "ann@vornalix.test": "kept" });
    // The failed request must leave the kept password alone, as it says nothing about it. The
    // refusal proves it wrong, and it is deleted.
    const requests = await openSignIn({ [SIGN_IN]: inTurn(failure(), { success: false, code: "badCredentials" }) });
    // No button is clicked before the first answer: the complete name alone sends the kept
    // password.
    await username.fill("Ann@vornalix.test");
    await expect.element(page.getByText("There was an unexpected error.")).toBeVisible();
    expect(stored).toEqual({ "ann@vornalix.test": "kept" });
    await button("Sign in with fingerprint").click();
    await expect.element(page.getByText("the password is incorrect")).toBeVisible();
    expect(stored).toEqual({});
    expect(requests).toHaveLength(2);
  });

  test("is offered after a sign-in, and kept on request", async () => {
    const stored = keepPasswords("face", {});
    // The failing list of organisations holds the screen at its last step, where the heading can
    // be seen.
    await openSignIn({ [SIGN_IN]: { success: true, id: 7, role: "doctor" }, [ORGANISATIONS]: failure(500) });
    await signIn();
    await expect.element(page.getByText("Use your Face ID to sign in quickly?")).toBeVisible();
    await button("Yes").click();
    await expect.element(page.getByText("Select Organisation")).toBeVisible();
    // Saved under the name in small letters, though it was typed with a capital.
    expect(stored).toEqual({ "ann@vornalix.test": "secret" });
  });
});

describe("a window of another service", () => {
  const SESSION = "get /login/ajaxSuccess";
  const NHS_MAIL = "Sign in with NHSMail";
  const CARE_IDENTITY = "Log in with my Care Identity";

  /** The window's page has posted this; without it the window could not be opened. */
  async function signInThere(name: string, json?: object): Promise<void> {
    // window.open returns null when a pop-up is blocked. Otherwise an object with close is enough
    // for these tests.
    vi.spyOn(window, "open").mockReturnValue(json ? ({ close() {} } as Window) : null);
    await button(name).click();
    const post = (origin: string, data: object) => window.dispatchEvent(new MessageEvent("message", { origin, data }));
    // Comes first and from a foreign origin. Were it heeded, the text about a locked account would
    // show up in place of the one expected.
    post("https://evil.test", { json: { error: true, code: "accountLocked" } });
    post(window.location.origin, { json });
  }

  // A known code has its own text, an unknown one falls back to the general sentence. In the last
  // case the window reports success, but the session request denies it, and the session counts.
  test.each([
    [NHS_MAIL, { error: true, code: "secret" }, "The sign-in with NHSMail did not succeed."],
    [NHS_MAIL, undefined, "Please allow pop-up windows"],
    [CARE_IDENTITY, { error: true, code: "accountDisabled" }, "Your account is disabled."],
    [CARE_IDENTITY, { success: true }, "The sign-in with your Care Identity did not succeed."],
  ])("%s may fail: %j", async (name, json, text) => {
    await openSignIn({ [SESSION]: { success: false } });
    await signInThere(name, json);
    await expect.element(page.getByRole("alert")).toHaveTextContent(text);
    await expect.element(button("Sign In")).toBeEnabled();
  });

  test("NHSMail leaves the choice of an organisation, a Care Identity leads straight on", async () => {
    // The session names a target page. NHSMail still asks for the organisations, whose failure
    // keeps the choice open with its Close button; the Care Identity goes to the target without
    // asking.
    await openSignIn({ [SESSION]: { success: true, targetUrl: "/doctor?id=1" }, [ORGANISATIONS]: failure(500) });
    await signInThere(NHS_MAIL, { success: true });
    // Leads back to the first panel, so the second sign-in starts on the same screen.
    await button("Close").click();
    await signInThere(CARE_IDENTITY, { success: true });
    await expect.poll(() => vi.mocked(replacePage).mock.calls).toEqual([["/doctor?id=1"]]);
  });
});

describe("the choice of an organisation", () => {
  // Makes three entries: one practice, one service and the administration of the system.
  const CHOICE = {
    canAdministerSystem: true,
    managingPractices: [{ id: 1, name: "Elm Surgery", isDoctor: true }],
    managingServices: [{ id: 2, name: "Cardiology", hospitalName: "Northmoor Hospital" }],
    managingCcgs: [],
  };
  const SIGNED_IN = { [SIGN_IN]: { success: true, id: 7 } };

  test("a long list is searched with the keyboard, also for a part of the system", async () => {
    // Now two practices, one service and the administration make four entries, shown as a search
    // field. The three of the next test are shown as radio buttons.
    const practices = [...CHOICE.managingPractices, { id: 3, name: "Oak Surgery" }];
    await openSignIn({ ...SIGNED_IN, [ORGANISATIONS]: { ...CHOICE, managingPractices: practices } });
    await signIn();
    const search = page.getByRole("combobox", { name: "Organisation" });
    await search.click();
    // Capitals must not matter, and the match is in the hospital's name, not in the entry's own.
    await userEvent.keyboard("NORTHMOOR");
    await expect.element(page.getByText("Cardiology")).toBeVisible();
    await expect.element(page.getByText("Elm Surgery")).not.toBeInTheDocument();
    await search.fill("administration");
    await userEvent.keyboard("{Enter}");
    await button("Confirm").click();
    expect(vi.mocked(replacePage).mock.calls).toEqual([["/vornalixAdmin"]]);
  });

  test("a short list lies open, once the server has answered", async () => {
    // The first answer fails, so the list appears only after "Try again".
    await openSignIn({ ...SIGNED_IN, [ORGANISATIONS]: inTurn(failure(500), CHOICE) });
    await signIn();
    await button("Try again").click();
    await expect.element(button("Confirm")).toBeDisabled();
    await page.getByRole("radio", { name: "Elm Surgery" }).click();
    await button("Confirm").click();
    expect(vi.mocked(replacePage).mock.calls).toEqual([["/doctor?id=1"]]);
  });

  test.each([
    ["straight on with one practice", "/doctor", "/doctor"],
    ["by way of the choice with several services", "/specialist", "/specialist?id=4"],
  ])("whoever asked for a clinician's page gets there %s", async (_way, redirect, reached) => {
    // Two services but still one practice: "/doctor" is settled by itself, "/specialist" is not.
    const managingServices = [...CHOICE.managingServices, { id: 4, name: "Haematology", isSpecialist: true }];
    const choice = { ...CHOICE, canAdministerSystem: false, managingServices };
    await openSignIn({ ...SIGNED_IN, [ORGANISATIONS]: choice }, redirect);
    await signIn();
    // Only the second case passes the form, where the choice adds the id to the address.
    if (reached !== redirect) {
      await page.getByRole("radio", { name: "Haematology" }).click();
      await button("Confirm").click();
    }
    await expect.poll(() => vi.mocked(replacePage).mock.calls).toEqual([[reached]]);
  });

  test("closing it leads back to the password, which has to be typed again", async () => {
    await openSignIn({ ...SIGNED_IN, [ORGANISATIONS]: CHOICE });
    await signIn();
    await button("Cancel").click();
    await expect.element(button("Sign In")).toBeEnabled();
    // LoginScreen empties the password when the choice is closed.
    await expect.element(password).toHaveValue("");
  });
});
