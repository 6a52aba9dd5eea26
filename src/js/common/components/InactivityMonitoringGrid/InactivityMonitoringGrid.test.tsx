/*
 * Runs the inactivity lock in a real browser against a faked clock, a faked server and a faked
 * keychain. Each test starts with Amelia signed in and her page bootstrapped; it then moves the
 * clock, writes to the storage as another tab would, or changes what the server answers. Whether
 * the page is locked is read from the password field, and whether it came back to life from the
 * number of bootstraps. The variables for store, session and line are shared, and set anew before
 * each test.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { failure, laterAnswer } from "../../actions/fixture";
import { UIActions } from "../../actions/UIActions";
import { connectStore, createImmutableStore, type StoreProps } from "../../immutable-store";
import type { UserRecord } from "../../records/people/UserRecord";
import type { CommonState } from "../../reducers/CommonState";
import * as reducers from "../../reducers/reducers";
import { openPage, reloadPage } from "../../utils/pages/openPage";
import { http } from "../../utils/server/http";
import { keepToOnePerson, noteActivity, noteSignIn } from "../../utils/session/sharedSession";
import { InactivityMonitoringGrid } from ".";
import { useActivity } from "./useActivity";

// The real functions stay in place and are only watched; a test that would leave the page replaces
// them itself.
vi.mock("../../utils/pages/openPage", { spy: true });

const MINUTE = 60_000;
/**
 * The smart card brings the Care Identity button onto her lock.
 */
const AMELIA: UserRecord = {
  user: { id: 1, username: "amelia", fullname: "Amelia Hart", phoneNumber: "07700900123", smartCardUuid: "card" },
};
const SOFIA: UserRecord = { user: { id: 2, username: "sofia", fullname: "Sofia Marin" } };

let store = createImmutableStore<CommonState>(reducers);
/**
 * The faked server reads this and the next variable at each request, so a test can change its
 * answers midway.
 */
let session = AMELIA;
let isLineDead = false;
const bootstrapped = vi.fn();
const platformAlert = vi.fn();
/**
 * Only delete is watched, since the tests ask whether a refused password was dropped.
 */
const keychain = {
  isAvailable: async () => "face" as const,
  has: async () => true,
  verify: async () => "secret",
  save: async () => {},
  delete: vi.fn(async () => {}),
};

function Frame({ store, dispatch }: StoreProps<CommonState>) {
  return (
    <InactivityMonitoringGrid user={store.get("user")} dispatch={dispatch}>
      <p>The page</p>
    </InactivityMonitoringGrid>
  );
}

function Conversation() {
  useActivity(true);
  return null;
}

const password = () => page.getByPlaceholder("Enter password");
const requests = (method: "get" | "post") => vi.mocked(http[method]).mock.calls.map(([address]) => address);

async function wait(time: number): Promise<void> {
  // This moves the faked date along with the timers, and lets promises settle in between.
  await vi.advanceTimersByTimeAsync(time);
}

/** What another tab writes down is heard here, as from any other document of the browser. */
function inOtherTab(work: (storage: Storage) => void): void {
  // A browser doesn't send a storage event to the document that made the change. An empty frame
  // shares the origin, so what is written through it is heard here.
  const otherTab = document.body.appendChild(document.createElement("iframe"));
  if (otherTab.contentWindow) work(otherTab.contentWindow.localStorage);
  otherTab.remove();
}

const signInElsewhere = ({ user }: UserRecord): void =>
  inOtherTab((storage) => {
    storage.setItem("vornalix_person", String(user.id));
    // The date is the faked one, so the activity is fresh by the clock of the test.
    storage.setItem("vornalix_last_activity", String(Date.now()));
  });

async function startPage(): Promise<void> {
  store = createImmutableStore<CommonState>(reducers);
  // The function reads the variable and not one fixed store, so it follows the store of the latest
  // start.
  keepToOnePerson(() => store.getState().getIn(["user", "id"]));
  const Root = connectStore(Frame, store);
  await render(<Root />);
}

async function resumeWith(text: string): Promise<void> {
  await userEvent.fill(password(), text);
  await userEvent.keyboard("{Enter}");
}

beforeEach(async () => {
  // What isn't listed, such as animation frames, goes on in real time.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout", "setInterval", "clearInterval", "Date"] });
  session = AMELIA;
  isLineDead = false;
  vi.spyOn(http, "get").mockImplementation(async (address) => {
    if (isLineDead) throw failure();
    // Any other address, /logout included, is answered with the record of the current person.
    return address === "/login/ajaxSuccess" ? { success: true, id: session.user.id } : session;
  });
  vi.spyOn(http, "post").mockResolvedValue({ success: true });
  vi.mocked(openPage).mockImplementation(() => {});
  window.BOOTSTRAPPED_ACTION = () => async (_dispatch, getState) => {
    // A page of a former test may still get here late. Its state is another object than that of
    // the present store, and it isn't counted.
    const isOfFormerTest = getState() !== store.getState();
    if (!isOfFormerTest) bootstrapped();
  };
  globalThis.PLATFORM = { keychain };
  noteSignIn(AMELIA.user);
  await startPage();
  await store.dispatch(UIActions.Actions.Bootstrap("doctor"));
  // The start itself has bootstrapped once; from here on only what follows a lock is counted.
  bootstrapped.mockClear();
  // The lock prefers this to window.alert, which would halt the test.
  window._alert = platformAlert;
});

afterEach(() => {
  globalThis.PLATFORM = undefined;
  vi.useRealTimers();
  // This forgets the calls but not the implementations, which is why the setup gives them anew.
  vi.clearAllMocks();
});

test("locks at the first check after 15 minutes without pointer movement", async () => {
  await wait(10 * MINUTE);
  await userEvent.hover(page.getByText("The page"));
  // The movement came at minute 10, so minute 25 is exactly 15 minutes later and still open. The
  // check at minute 26 locks.
  await wait(15 * MINUTE);
  await expect.element(password()).not.toBeInTheDocument();

  await wait(MINUTE);
  await expect.element(password()).toHaveFocus();
  await expect.element(page.getByText("The page")).not.toBeVisible();
  expect(requests("get")).toContain("/logout");
});

test("stays open while somebody works in another tab", async () => {
  await wait(14 * MINUTE);
  noteActivity();
  // At minute 28 the last activity is 14 minutes old, at minute 30 it is 16.
  await wait(14 * MINUTE);
  await expect.element(password()).not.toBeInTheDocument();
  await wait(2 * MINUTE);
  await expect.element(password()).toBeVisible();
});

test("stays open during a conversation, unless the machine sleeps", async () => {
  await render(<Conversation />);
  await wait(40 * MINUTE);
  await expect.element(password()).not.toBeInTheDocument();
  // The date jumps without any timer being run, as when a machine sleeps. The conversation can't
  // have reported activity for that time.
  vi.setSystemTime(Date.now() + 16 * MINUTE);
  await wait(MINUTE);
  await expect.element(password()).toBeVisible();
});

test("locks at the first movement after the machine has slept", async () => {
  vi.setSystemTime(Date.now() + 16 * MINUTE);
  // No time passes after the jump, so no check by timer can lock the page. The movement has to
  // notice the gap before it counts as activity.
  await userEvent.hover(page.getByText("The page"));
  await expect.element(password()).toBeVisible();
});

describe("a locked page", () => {
  beforeEach(() => wait(16 * MINUTE));

  test("opens with the password, and brings its live channel back", async () => {
    // With only spaces the Resume button is disabled, and the form refuses them as well.
    await resumeWith("  ");
    expect(requests("post")).toEqual([]);

    await resumeWith("secret");
    await expect.element(password()).not.toBeInTheDocument();
    expect(bootstrapped).toHaveBeenCalledTimes(1);
  });

  test.each([
    ["a refusal", () => Promise.resolve({ success: false, code: "badCredentials" }), true],
    ["an unreachable server", () => Promise.reject(new Error("offline")), false],
  ])("stays locked after %s", async (_what, answer, passwordDropped) => {
    vi.mocked(http.post).mockImplementation(answer);
    await resumeWith("secret");
    await expect.poll(() => platformAlert.mock.calls.length).toBe(1);
    // What was typed stays in the field after either failure, ready for another try.
    await expect.element(password()).toHaveValue("secret");
    expect(keychain.delete.mock.calls.length > 0).toBe(passwordDropped);
  });

  test("sends whoever needs an access code to the sign-in page, and waits", async () => {
    // The answer reports success and a challenge together; the challenge has to win, and the page
    // stays locked.
    vi.mocked(http.post).mockResolvedValue({ success: true, challenge: "token" });
    await resumeWith("secret");
    const way = page.getByRole("link", { name: "Sign in" });
    await expect.element(way).toHaveAttribute("target", "_blank");
    // The link isn't followed here: the sign-in in the other tab is enough to open the page.
    signInElsewhere(AMELIA);
    await expect.element(way).not.toBeInTheDocument();
    expect(bootstrapped).toHaveBeenCalledOnce();
  });

  test("opens with a sign-in in another tab, and brings its live channel back", async () => {
    signInElsewhere(AMELIA);
    await expect.element(password()).not.toBeInTheDocument();
    await expect.element(page.getByText("The page")).toBeVisible();
    await expect.poll(() => bootstrapped.mock.calls.length).toBe(1);
  });

  test.each([
    ["opens for the same person", AMELIA],
    ["tells anybody else whose page it is", SOFIA],
  ])("with a Care Identity %s", async (_what, person) => {
    vi.spyOn(window, "open").mockReturnValue({ closed: true, close() {} } as Window);
    // From now on the server names the person whose card was used, who needn't be the one who left
    // the page.
    session = person;
    await userEvent.click(page.getByText("Log in with my Care Identity"));
    const { origin } = window.location;
    // This stands for the message of the sign-in window, which is accepted as coming from the
    // page's own origin.
    window.dispatchEvent(new MessageEvent("message", { origin, data: { json: { success: true } } }));

    if (person === AMELIA) {
      await expect.element(password()).not.toBeInTheDocument();
      await expect.poll(() => bootstrapped.mock.calls.length).toBe(1);
    } else {
      await expect.element(page.getByText("Sofia Marin is signed in now.")).toBeVisible();
      expect(bootstrapped).not.toHaveBeenCalled();
    }
  });
});

test.each([
  [
    "as soon as the server hears it",
    "the line is back",
    () => {
      isLineDead = false;
    },
    1,
  ],
  [
    "no more",
    "somebody has signed in",
    async () => {
      // The line stays dead in this case. A further attempt to log out would end the session that
      // has just begun.
      signInElsewhere(AMELIA);
      await expect.element(password()).not.toBeInTheDocument();
    },
    0,
  ],
])("after a lock on a dead line the session is ended %s once %s", async (_when, _what, change, expected) => {
  const logouts = () => requests("get").filter((address) => address === "/logout").length;
  isLineDead = true;
  await wait(16 * MINUTE);
  // More than one request shows that the logout is tried again while it fails.
  await expect.poll(logouts).toBeGreaterThan(1);
  const inVain = logouts();
  await change();
  await wait(MINUTE);
  // Once the line is back, one more request gets through and the attempts end, hence 1. After a
  // sign-in there must be none, hence 0.
  expect(logouts() - inVain).toBe(expected);
});

describe("a page that starts", () => {
  const startLater = async (): Promise<() => void> => {
    const name = laterAnswer<void>();
    // Taken before it is replaced, or the new implementation would call itself.
    const answer = vi.mocked(http.get).getMockImplementation();
    vi.mocked(http.get).mockImplementation(async (address) => {
      await name.answer;
      return answer?.(address);
    });
    await cleanup();
    await startPage();
    // Not awaited: the answers are held back until the returned function is called, so waiting
    // here would never end.
    store.dispatch(UIActions.Actions.Bootstrap("doctor"));
    return () => name.give();
  };

  test("behind the lock shows nothing, and begins once its person has opened it", async () => {
    // The jump comes before the start, so the new page finds the last activity 16 minutes old.
    vi.setSystemTime(Date.now() + 16 * MINUTE);
    const tellName = await startLater();
    await expect.element(page.getByText("The page")).not.toBeVisible();
    const otherWay = page.getByRole("link", { name: "Sign in" });
    await expect.element(otherWay).not.toBeInTheDocument();
    await wait(MINUTE);
    // Without a name there is nobody whose password could be asked for. After a minute the page
    // offers the sign-in page instead.
    await expect.element(otherWay).toBeVisible();
    expect(requests("get")).not.toContain("/logout");

    tellName();
    await expect.element(otherWay).not.toBeInTheDocument();
    await expect.element(password()).toBeVisible();
    expect(bootstrapped).not.toHaveBeenCalled();
    await resumeWith("secret");
    await expect.element(page.getByText("The page")).toBeVisible();
    await expect.poll(() => bootstrapped.mock.calls.length).toBe(1);
  });

  test.each([
    [
      "after a sign-in that no page has seen",
      () => {
        session = { ...AMELIA, justSignedIn: true };
      },
    ],
    [
      "in the phone application",
      () => {
        globalThis.PLATFORM = { phoneShell: { platform: "Android", version: "14" } };
      },
    ],
  ])("%s is open", async (_when, prepare) => {
    vi.setSystemTime(Date.now() + 16 * MINUTE);
    prepare();
    // The name is given at once, so only the lock itself could keep the page from beginning.
    (await startLater())();
    await expect.poll(() => bootstrapped.mock.calls.length).toBe(1);
    await expect.element(page.getByText("The page")).toBeVisible();
    await expect.element(password()).not.toBeInTheDocument();
  });
});

test("somebody else's session covers the page until one of the two decides", async () => {
  session = SOFIA;
  signInElsewhere(SOFIA);
  await expect.element(page.getByText("Sofia Marin is signed in now.")).toBeVisible();
  await expect.element(page.getByText("The page")).not.toBeVisible();
  expect(requests("get"), "Sofia's session goes on").not.toContain("/logout");
  await userEvent.click(page.getByRole("button", { name: "Start anew" }));
  // The faked openPage goes nowhere, so the same page can go on to the other way out.
  expect(openPage).toHaveBeenCalledWith("/");

  session = AMELIA;
  await resumeWith("secret");
  await expect.element(page.getByText("The page")).toBeVisible();
});

test("a sign-out in another tab ends the page, and whoever keeps it for a call finds the lock", async () => {
  // The page isn't really reloaded, as when somebody chooses to stay on it.
  vi.mocked(reloadPage).mockImplementation(() => {});
  inOtherTab((storage) => {
    storage.setItem("vornalix_person", "null");
    storage.setItem("vornalix_last_activity", "0");
  });
  await expect.poll(() => vi.mocked(reloadPage).mock.calls).toHaveLength(1);
  await expect.element(page.getByText("The page")).not.toBeVisible();

  await wait(MINUTE);
  await expect.element(password()).toBeVisible();
  // The check a minute later brings the lock, but doesn't ask for a second reload.
  expect(reloadPage).toHaveBeenCalledOnce();
  await resumeWith("secret");
  await expect.element(page.getByText("The page")).toBeVisible();
});
