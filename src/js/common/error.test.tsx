/*
 * Runs the handlers against a request that is answered with 401, and counts the questions put and
 * the actions dispatched. The cases differ in whose page it is and whether the lock covers it.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { UserActions } from "./actions/UserActions";
import { setupErrorHandlers } from "./error";
import type { Id } from "./records/people/UserRecord";
import { http } from "./utils/server/http";
import { keepToOnePerson, lookAround, noteSignIn } from "./utils/session/sharedSession";

const AMELIA = 1;

/**
 * Read through the callback given to `keepToOnePerson`, so a case can still set it after the
 * setup.
 */
let person: Id | undefined;
const confirm = vi.fn(() => true);
const logout = vi.fn();

// `logout` takes the place of `dispatch`. This runs once for the whole file; a second call would
// add a second listener and double the counts.
setupErrorHandlers(logout);

beforeEach(() => {
  vi.spyOn(UserActions.Actions, "Logout").mockReturnValue("Logout" as never);
  vi.stubGlobal("confirm", confirm);
  vi.stubGlobal("fetch", async () => new Response("", { status: 401 }));
  window.alreadyLoggedOut = false;
  keepToOnePerson(() => person);
  noteSignIn({ id: AMELIA });
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.clearAllMocks();
});

test.each([
  ["asks its person, who signs in anew", AMELIA, false, 1, 1],
  ["waits behind the lock for its person's next sign-in", AMELIA, true, 0, 0],
  ["leaves at once if it has started behind the lock", undefined, true, 0, 1],
])("a page without a session %s", async (_what, id, isLocked, questions, exits) => {
  person = id;
  if (isLocked) {
    localStorage.setItem("vornalix_last_activity", "0");
    lookAround();
  }
  await expect(http.get("/user/stats")).rejects.toThrow();
  // Signing out first waits for `mayLeavePage`, so the dispatch can come after the request has
  // already failed.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(confirm).toHaveBeenCalledTimes(questions);
  expect(logout).toHaveBeenCalledTimes(exits);
});
