import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { UserActions } from "../../actions/UserActions";
import { connectStore, createImmutableStore, type StoreProps } from "../../immutable-store";
import type { UserRecord } from "../../records/UserRecord";
import type { CommonState } from "../../reducers/CommonState";
import * as reducers from "../../reducers/reducers";
import { http } from "../../utils/http";
import { reloadPage } from "../../utils/openPage";
import { noteActivity } from "../../utils/sharedSession";
import { InactivityMonitoringGrid } from ".";
import { useActivity } from "./useActivity";

vi.mock("../../utils/openPage", { spy: true });

const MINUTE = 60_000;
const AMELIA: UserRecord = {
  user: { id: 1, username: "amelia", phoneNumber: "07700900123", smartCardUuid: "card" },
};

let store = createImmutableStore<CommonState>(reducers);
const bootstrapped = vi.fn(async () => {});
const platformAlert = vi.fn();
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
  await vi.advanceTimersByTimeAsync(time);
}

async function resumeWith(text: string): Promise<void> {
  await userEvent.fill(password(), text);
  await userEvent.keyboard("{Enter}");
}

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout", "setInterval", "clearInterval", "Date"] });
  vi.spyOn(http, "get").mockResolvedValue(AMELIA);
  vi.spyOn(http, "post").mockResolvedValue({ success: true });
  vi.mocked(reloadPage).mockImplementation(() => {});
  window.BOOTSTRAPPED_ACTION = () => bootstrapped;
  globalThis.PLATFORM = { keychain };

  store = createImmutableStore<CommonState>(reducers);
  await store.dispatch(UserActions.Actions.UserFetched(AMELIA));
  const Root = connectStore(Frame, store);
  await render(<Root />);
  window._alert = platformAlert;
});

afterEach(() => {
  globalThis.PLATFORM = undefined;
  vi.useRealTimers();
  vi.clearAllMocks();
});

test("locks at the first check after 15 minutes without pointer movement", async () => {
  await wait(10 * MINUTE);
  await userEvent.hover(page.getByText("The page"));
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
  await wait(14 * MINUTE);
  await expect.element(password()).not.toBeInTheDocument();
  await wait(2 * MINUTE);
  await expect.element(password()).toBeVisible();
});

test("stays open during a conversation, unless the machine sleeps", async () => {
  await render(<Conversation />);
  await wait(40 * MINUTE);
  await expect.element(password()).not.toBeInTheDocument();
  vi.setSystemTime(Date.now() + 16 * MINUTE);
  await wait(MINUTE);
  await expect.element(password()).toBeVisible();
});

test("locks at the first movement after the machine has slept", async () => {
  vi.setSystemTime(Date.now() + 16 * MINUTE);
  await userEvent.hover(page.getByText("The page"));
  await expect.element(password()).toBeVisible();
});

describe("a locked page", () => {
  beforeEach(() => wait(16 * MINUTE));

  test("opens with the password, and brings its live channel back", async () => {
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
    await expect.element(password()).toHaveValue("secret");
    expect(keychain.delete.mock.calls.length > 0).toBe(passwordDropped);
  });

  test("is left for the sign-in page when the account needs an access code too", async () => {
    vi.mocked(http.post).mockResolvedValue({ success: true, challenge: "token" });
    await resumeWith("secret");
    await expect.poll(() => platformAlert.mock.lastCall?.[0]).toContain("access code");
    await expect.element(password()).toBeInTheDocument();
    expect(bootstrapped).not.toHaveBeenCalled();
  });

  test.each([
    ["opens for the same person", 1],
    ["starts afresh for anybody else", 2],
  ])("with a Care Identity %s", async (_what, signedInId) => {
    vi.spyOn(window, "open").mockReturnValue({ closed: true, close() {} } as Window);
    vi.mocked(http.get).mockResolvedValue({ user: { ...AMELIA.user, id: signedInId } });
    await userEvent.click(page.getByText("Log in with my Care Identity"));
    const { origin } = window.location;
    window.dispatchEvent(new MessageEvent("message", { origin, data: { json: { success: true } } }));

    const isSamePerson = signedInId === AMELIA.user.id;
    await expect.poll(() => bootstrapped.mock.calls.length + vi.mocked(reloadPage).mock.calls.length).toBe(1);
    expect(bootstrapped).toHaveBeenCalledTimes(isSamePerson ? 1 : 0);
    await expect.poll(() => password().elements()).toHaveLength(isSamePerson ? 0 : 1);
  });
});
