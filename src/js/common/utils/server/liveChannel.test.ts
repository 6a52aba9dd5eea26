/*
 * Drives the live channel against a fake STOMP client under fake timers, with a store that holds
 * only the `ui` part. Each client that gets constructed lands in `connections`, and a test plays
 * the server by accepting, refusing, closing or pushing on the latest one. Results are read from
 * the store, from the spies and from the number of open connections. The channel belongs to the
 * module and outlives a test, so it is closed after each.
 */
import type { StompConfig } from "@stomp/stompjs";
import type { MapOf } from "immutable";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createImmutableStore } from "../../immutable-store";
import { type UIState, ui } from "../../reducers/ui";
import { http } from "./http";
import { changeTopics, closeLiveChannel, openLiveChannel } from "./liveChannel";

/** The server's side of each connection that the page ever tried. */
const { connections, FakeClient } = vi.hoisted(() => {
  class FakeClient {
    open = false;
    readonly subscriptions: Record<string, (frame: { body: string }) => void> = {};

    constructor(private readonly config: StompConfig) {
      connections.push(this);
    }

    activate(): void {
      this.open = true;
    }

    /**
     * A client that is closed already stays silent, so dropping a channel that waits to come back
     * does not report a second close.
     */
    deactivate(): void {
      if (this.open) this.close();
    }

    get connected(): boolean {
      return this.open;
    }

    subscribe(topic: string, receive: (frame: { body: string }) => void): void {
      this.subscriptions[topic] = receive;
    }

    unsubscribe(topic: string): void {
      delete this.subscriptions[topic];
    }

    /**
     * `activate` has opened it before; this runs `onConnect`, which in turn fills `subscriptions`.
     */
    accept(): void {
      this.config.onConnect?.({} as never);
    }

    /**
     * The error comes before the close, because the close handler reads the refusal that the error
     * handler has noted.
     */
    refuse(): void {
      this.config.onStompError?.({ headers: {} } as never);
      this.close();
    }

    close(): void {
      this.open = false;
      this.config.onWebSocketClose?.({ code: 1006 });
    }

    push(topic: string, message: object): void {
      this.subscriptions[topic]?.({ body: JSON.stringify(message) });
    }
  }
  const connections: FakeClient[] = [];
  return { connections, FakeClient };
});

// Vitest lifts this above the imports, which is why the class has to come from `vi.hoisted`.
// `TickerStrategy` must exist, since each client's configuration reads a property of it.
vi.mock("@stomp/stompjs", () => ({ Client: FakeClient, TickerStrategy: {} }));
vi.mock("sockjs-client/dist/sockjs.min", () => ({ default: class {} }));

const RECONNECT_DELAY = 30_000;
const TOPIC = "/topic/users/7";

const store = createImmutableStore<{ ui: MapOf<UIState> }>({ ui });
const catchUp = vi.fn(async () => {});
const askForUser = vi.fn(async () => {});
const connected = () => store.getState().getIn(["ui", "connected"]);
const openConnections = () => connections.filter(({ open }) => open);
const latest = () => connections[connections.length - 1] as InstanceType<typeof FakeClient>;

/**
 * The client is built while `openLiveChannel` still runs, so `latest()` is the new one at once.
 * Awaiting `opened` before accepting would hang, as fake time does not reach the three-second
 * limit by itself.
 */
async function openAccepted(handle: (message: never) => void = () => {}): Promise<void> {
  const opened = openLiveChannel(store.dispatch, { [TOPIC]: handle }, askForUser);
  latest().accept();
  await opened;
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("window", { CATCH_UP_ACTION: () => catchUp });
  vi.stubGlobal("navigator", { onLine: true });
  vi.spyOn(console, "log").mockImplementation(() => {});
});

afterEach(() => {
  // Comes before the real timers return, because a waiting reconnection was set with a fake one
  // and has to be cleared there.
  closeLiveChannel();
  connections.length = 0;
  catchUp.mockClear();
  askForUser.mockReset();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("comes back 30 seconds after every close, and hands each message over once", async () => {
  const handle = vi.fn();
  await openAccepted(handle);
  expect(connected()).toBeTruthy();

  for (const time of [1, 2]) {
    latest().close();
    expect(connected()).toBe(false);
    vi.advanceTimersByTime(RECONNECT_DELAY - 1);
    expect(openConnections()).toHaveLength(0);
    vi.advanceTimersByTime(1);
    expect(openConnections()).toHaveLength(1);
    // Still one less than the round's number: coming back alone asks for nothing, only the
    // accepted connection does. The very first connection was waited for and does not count.
    expect(catchUp).toHaveBeenCalledTimes(time - 1);
    latest().accept();
    expect(connected()).toBeTruthy();
    expect(catchUp, "asks for what it has missed").toHaveBeenCalledTimes(time);
  }

  // Pushed on every open connection, so a former one left behind would hand the message over
  // twice.
  for (const connection of openConnections()) connection.push(TOPIC, { type: "stats" });
  expect(handle.mock.calls).toEqual([[{ type: "stats" }]]);
});

test("other topics are heard on the same connection, and on each that follows", async () => {
  const handle = vi.fn();
  await openAccepted(handle);
  const topics = { [TOPIC]: handle, "/topic/unclaimed/2": handle };
  // The first call adds a topic and tells so; the second finds the same topics and changes
  // nothing.
  expect([changeTopics(topics), changeTopics(topics)]).toEqual([true, false]);
  expect(connections).toHaveLength(1);
  latest().push("/topic/unclaimed/2", {});
  expect(handle).toHaveBeenCalledOnce();

  expect(changeTopics({ [TOPIC]: handle })).toBe(true);
  // The status topic is subscribed on every connection, whatever topics are given, so it is left
  // out of the comparison.
  const topicsOf = ({ subscriptions }: InstanceType<typeof FakeClient>) =>
    Object.keys(subscriptions).filter((topic) => topic !== "/topic/betterUptimeStatusReport");
  expect(topicsOf(latest())).toEqual([TOPIC]);
  latest().close();
  vi.advanceTimersByTime(RECONNECT_DELAY);
  latest().accept();
  expect(topicsOf(latest())).toEqual([TOPIC]);
});

test("a built page does not log what a message says", async () => {
  vi.stubEnv("DEV", false);
  await openAccepted();
  latest().push(TOPIC, { type: "transcribe", transcript: "A lump in the left breast" });
  // The handler logs before its first `await`, so the environment can be put back right after the
  // push.
  vi.unstubAllEnvs();
  expect(console.log).toHaveBeenCalledWith(expect.any(String), "transcribe");
});

test("a message that nobody can deal with is only reported", async () => {
  const report = vi.spyOn(console, "error").mockReturnValue();
  await openAccepted(async () => {
    throw new Error("no counters");
  });
  latest().push(TOPIC, { type: "stats" });
  await vi.waitFor(() => expect(report).toHaveBeenCalledWith(expect.stringContaining("no counters")));
  expect(connected()).toBeTruthy();
});

// Neither row accepts the connection, so the start can only go on by the close or by the limit of
// 3000 milliseconds.
test.each([
  ["refuses the channel", () => latest().close()],
  ["says nothing", () => vi.advanceTimersByTime(3000)],
])("a server that %s does not hold up the start", async (_what, pass) => {
  const opened = openLiveChannel(store.dispatch, {}, askForUser);
  pass();
  await opened;
  expect(connected()).toBe(false);
});

test.each([
  ["is up", () => {}],
  ["waits to come back", () => latest().close()],
])("a close that the page asks for while it %s is final", async (_when, prepare) => {
  await openAccepted();
  prepare();
  closeLiveChannel();
  // Time enough for ten reconnections, so a timer that was not cleared would show as a second
  // connection.
  vi.advanceTimersByTime(10 * RECONNECT_DELAY);
  expect(connections).toHaveLength(1);
  expect(openConnections()).toHaveLength(0);
});

test.each([
  ["is up", () => {}],
  ["waits to come back", () => latest().close()],
])("opening it again while it %s leaves one channel", async (_when, prepare) => {
  await openAccepted();
  prepare();
  await openAccepted();
  vi.advanceTimersByTime(10 * RECONNECT_DELAY);
  // One for each opening: the replaced channel must not come back, neither from its close nor from
  // a timer already running.
  expect(connections).toHaveLength(2);
  expect(openConnections()).toEqual([latest()]);
  expect(connected()).toBeTruthy();
});

test("a page whose channel is refused finds out whether its session has ended, unless that was told", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  const comeBack = () => vi.advanceTimersByTimeAsync(RECONNECT_DELAY);
  await openAccepted();
  latest().close();
  expect(askForUser, "a cut says nothing about the session").not.toHaveBeenCalled();
  await comeBack();
  // Accepting clears the refusal that a new connection starts with; the error that follows sets it
  // again, so this close does ask.
  latest().accept();
  latest().refuse();
  expect(askForUser).toHaveBeenCalledTimes(1);

  vi.stubGlobal("navigator", { onLine: false });
  await comeBack();
  // This connection was never accepted and so counts as refused, but being offline explains that
  // well enough.
  latest().close();
  expect(askForUser, "offline").toHaveBeenCalledTimes(1);
  vi.stubGlobal("navigator", { onLine: true });

  // After 500 the refused channel asks once more, which makes two; 401 has already told that the
  // session is over, so the count stays at two. Neither status is repeated by `http`, which would
  // wait for a fake timer here.
  for (const [status, requests] of [
    [500, 2],
    [401, 2],
  ] as const) {
    vi.stubGlobal("fetch", async () => new Response("", { status }));
    await expect(http.get("http://server.test/stats")).rejects.toThrow();
    await comeBack();
    latest().close();
    expect(askForUser, `after an answer with ${status}`).toHaveBeenCalledTimes(requests);
  }
  await comeBack();
  // An accepted connection forgets the 401, so the refusal after it asks for the third time.
  latest().accept();
  latest().refuse();
  expect(askForUser, "the next session").toHaveBeenCalledTimes(3);
});

test("shows the alert of the service's status page until it is over", async () => {
  await openAccepted();
  const bar = () => store.getState().getIn(["ui", "showStatusReportBar"]);
  latest().push("/topic/betterUptimeStatusReport", { betterUptimeAlertTitle: "Calls are delayed" });
  expect(bar()).toBe("Calls are delayed");
  // An empty title means that the alert is over, and the bar's state goes from the text back to
  // false.
  latest().push("/topic/betterUptimeStatusReport", { betterUptimeAlertTitle: "" });
  expect(bar()).toBe(false);
});
