/*
 * Sends requests through the real http module with only fetch replaced, and checks when they
 * leave, wait or fail as the session passes between two people. The page belongs to Amelia
 * throughout; the session changes hands through a noted sign-in or through the answer given when
 * somebody turns to the page. Covers, listeners and the pending question live in modules and
 * outlast a test, so each one begins by signing Amelia in again.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { laterAnswer } from "../../actions/fixture";
import { takeUpSession } from "../../actions/UserActions/currentUser";
import type { Id } from "../../records/people/UserRecord";
import { http } from "../server/http";
import { keepToOrganisation } from "./ownOrganisation";
import { askWhenTurnedTo } from "./ownSession";
import { keepToOnePerson, noteSignIn } from "./sharedSession";

const AMELIA = 1;
const SOFIA = 2;

const whoIsSignedIn = vi.fn<() => Promise<Id | undefined>>();
/**
 * Builds a new Response for each call, as a body can be read only once.
 */
const server = vi.fn(async () => Response.json({ count: 2 }));

/**
 * Returning fires both visibilitychange and focus. The first clears the away mark, so the second
 * asks nothing more.
 */
function leaveAndReturn(): void {
  const hidden = vi.spyOn(document, "hidden", "get").mockReturnValue(true);
  window.dispatchEvent(new Event("blur"));
  document.dispatchEvent(new Event("visibilitychange"));
  hidden.mockRestore();
  document.dispatchEvent(new Event("visibilitychange"));
  window.dispatchEvent(new Event("focus"));
}

/** For whatever could still be on its way. */
const settle = () => vi.advanceTimersByTimeAsync(100);

beforeEach(() => {
  // Date stays real, so advancing the timers doesn't bring the idle lock any closer.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  vi.stubGlobal("fetch", server);
  keepToOnePerson(() => AMELIA);
  noteSignIn({ id: AMELIA });
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.clearAllMocks();
});

// Registered once for all tests: its listeners are never removed, and a second set would ask twice
// for each return.
askWhenTurnedTo(whoIsSignedIn);

test("whoever turns to a page waits for one answer about its session, and not for long", async () => {
  const { answer, give } = laterAnswer<Id>();
  whoIsSignedIn.mockReturnValue(answer);
  leaveAndReturn();
  const first = http.get("/user/stats");
  await settle();
  expect(server).not.toHaveBeenCalled();
  give(AMELIA);
  expect(await first).toEqual({ count: 2 });
  // The question is settled by now, so this request passes without a new one.
  await http.get("/user/stats");
  expect(whoIsSignedIn).toHaveBeenCalledOnce();

  whoIsSignedIn.mockReturnValue(new Promise(() => {}));
  leaveAndReturn();
  const second = http.get("/user/stats");
  // Exactly the patience of ownSession: the timer wins the race against an answer that never
  // comes.
  await vi.advanceTimersByTimeAsync(3000);
  expect(await second).toEqual({ count: 2 });
});

test("in another person's session nothing is sent, and what comes back is not shown", async () => {
  const late = laterAnswer<Response>();
  server.mockReturnValueOnce(late.answer);
  const asked = http.get("/consultation").catch(() => "no answer");
  await settle();
  whoIsSignedIn.mockResolvedValue(SOFIA);
  leaveAndReturn();
  await settle();
  // This answers a request sent in Amelia's session, but arrives in Sofia's, so it must not reach
  // the caller.
  late.give(Response.json({ cases: ["Sofia's"] }));
  const text = http.post("/consultation/save", { text: "Half a letter" }, { keepalive: true });
  await settle();
  expect(server).toHaveBeenCalledOnce();

  noteSignIn({ id: AMELIA });
  expect(await asked).toBe("no answer");
  expect(await text).toEqual({ count: 2 });
  // One call for the consultation and one for the saved text: the read that was dropped is not
  // repeated.
  expect(server).toHaveBeenCalledTimes(2);
});

test("what has waited goes out for the practice in the page's address", async () => {
  const { href } = window.location;
  window.history.replaceState(null, "", "/doctor?id=2");
  onTestFinished(() => window.history.replaceState(null, "", href));
  // The expectation runs at the moment of selection, which proves that the waiting request has not
  // overtaken it.
  const select = vi.fn(async () => expect(server).not.toHaveBeenCalled());
  keepToOrganisation({ select, onReturn: vi.fn() });
  noteSignIn({ id: SOFIA });
  const patients = http.get("/patients");
  await settle();

  takeUpSession(AMELIA);
  // Starting the page stored "2" as the session's practice. Unless taking up the session clears
  // that, the page finds a match and selects nothing.
  await vi.waitFor(() => expect(select).toHaveBeenCalledWith("currentPracticeId", "2"));
  await settle();
  expect(await patients).toEqual({ count: 2 });
});

test("whoever has the session by now does not wait for the former person's page", async () => {
  const { href } = window.location;
  window.history.replaceState(null, "", "/doctor?id=2");
  onTestFinished(() => window.history.replaceState(null, "", href));
  // Never settles, so only a change of cover can end the wait inside the lock.
  const select = vi.fn(() => new Promise(() => {}));
  keepToOrganisation({ select, onReturn: vi.fn() });
  // With ifAvailable the callback gets null at once instead of queueing, and a lock that it does
  // get is released as it returns.
  const isFree = () => navigator.locks.request("vornalix_organisation", { ifAvailable: true }, (lock) => lock !== null);

  noteSignIn({ id: SOFIA });
  localStorage.setItem("vornalix_currentPracticeId", "3");
  document.dispatchEvent(new Event("visibilitychange"));
  await settle();
  // Amelia's page is waiting for its person and has not written its own practice over Sofia's.
  expect(localStorage.getItem("vornalix_currentPracticeId")).toBe("3");

  noteSignIn({ id: AMELIA });
  await expect.poll(() => select.mock.calls).toHaveLength(1);
  expect(await isFree()).toBe(false);
  noteSignIn({ id: SOFIA });
  await expect.poll(isFree).toBe(true);
});
