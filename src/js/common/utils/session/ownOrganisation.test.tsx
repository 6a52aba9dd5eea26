/*
 * Opens pages at chosen addresses against a fake server and checks which requests go out, in what
 * order, and which address remains. The session object passed to the helper is mutable: a
 * successful selection changes it, so the next question about the user is answered for the new
 * practice. Another tab is played by writing its practice straight into localStorage, which the
 * page compares with its own before it asks for anything. Each opening replaces the one page that
 * the module remembers but adds one more visibility listener, so the order of the tests matters.
 */
import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from "vitest";
import { failure, startWith } from "../../actions/fixture";
import { fetchCurrentUser } from "../../actions/UserActions/currentUser";
import { selectOrganisation } from "../../actions/UserActions/selectOrganisation";
import type { Id } from "../../records/people/UserRecord";
import { holdWork } from "../typing/unsavedWork";
import { inOwnOrganisation, keepToOrganisation } from "./ownOrganisation";

const ASK = "get /user/current";
const SELECT = "post /user/setCurrentPractice";

const address = window.location.href;
const onReturn = vi.fn();
const tellFromOtherTab = (id: string) => localStorage.setItem("vornalix_currentPracticeId", id);

/** The page at this address, while the session is at work for a practice. */
function open(page: string, session: { id?: Id; selection?: unknown }) {
  // Has to come first: keepToOrganisation reads path and query once, as the page starts.
  window.history.replaceState(null, "", page);
  const { requests } = startWith({
    [ASK]: () => ({ user: { id: 7 }, currentPracticeId: session.id }),
    [SELECT]: ({ practiceId }: { practiceId: Id }) => {
      // A prepared answer leaves session.id as it was, which serves both for refusals and for a
      // server that reports success without changing anything.
      if (session.selection) return session.selection;
      session.id = practiceId;
      return { success: true };
    },
  });
  keepToOrganisation({ select: selectOrganisation, onReturn });
  return { names: () => requests.map(([name]) => name), requests };
}

beforeEach(() => onReturn.mockClear());
afterEach(() => window.history.replaceState(null, "", address));

// Before any other page has been opened here: each goes on listening.
test("what was typed in the phone application is saved before the phone may end it", () => {
  // The visibility listener is added before the phone application is told apart, so saving works
  // there although no page is kept.
  vi.stubGlobal("PLATFORM", { phoneShell: {} });
  onTestFinished(() => void vi.unstubAllGlobals());
  const save = vi.fn(async () => true);
  onTestFinished(holdWork(() => [{ name: "case 5", save }]));
  open("/doctor", {});
  onTestFinished(() => void vi.restoreAllMocks());
  vi.spyOn(document, "hidden", "get").mockReturnValue(true);
  document.dispatchEvent(new Event("visibilitychange"));
  // Checked without awaiting anything: saving has to begin during the event itself.
  expect(save).toHaveBeenCalled();
});

// Columns: the case, the address opened, the session, the requests expected, the address at the
// end. With id=2 in the address and 3 in the session, the first answer says 3, the selection sets
// 2 and the second answer confirms it. If that second answer still says 3, the address gives way
// instead of selecting again.
test.each([
  ["is at work for the practice in the address", "/doctor?id=2#/live", { id: 2 }, [ASK], "/doctor?id=2#/live"],
  ["has turned to another one", "/doctor?id=2#/live", { id: 3 }, [ASK, SELECT, ASK], "/doctor?id=2#/live"],
  [
    "is asked for one that is not the user's",
    "/doctor?id=9",
    { id: 3, selection: failure(403) },
    [ASK, SELECT],
    "/doctor?id=3",
  ],
  ["knows none, and is asked for a wrong one", "/doctor?id=9", { selection: failure(403) }, [ASK, SELECT], "/doctor"],
  ["is asked for none", "/doctor#/live", { id: 3 }, [ASK], "/doctor?id=3#/live"],
  [
    "does not do as it says",
    "/doctor?id=2",
    { id: 3, selection: { success: true } },
    [ASK, SELECT, ASK],
    "/doctor?id=3",
  ],
])("a page starts where the session %s", async (_what, page, session, asked, endsAt) => {
  const { names } = open(page, session);
  await fetchCurrentUser("doctor", true);
  expect(names()).toEqual(asked);
  expect(window.location.href.slice(window.location.origin.length)).toBe(endsAt);
});

test("a server that can't be reached decides nothing", async () => {
  open("/doctor?id=2", { id: 3, selection: failure() });
  await expect(fetchCurrentUser("doctor", true)).rejects.toThrow();
  // The address keeps 2, so a later attempt still aims at the page's own practice.
  expect(window.location.search).toBe("?id=2");
});

test("a commissioning group becomes the session's as its page is asked for", async () => {
  window.history.replaceState(null, "", "/ccgs?id=2");
  let currentManagingCcgId = 3;
  // Only a request for the page itself turns 3 into 2, so a 2 in the result proves that it was
  // sent before the user was last read.
  const openGroup = (): string => {
    currentManagingCcgId = 2;
    return "<!doctype html>";
  };
  startWith({ [ASK]: () => ({ user: { id: 7 }, currentManagingCcgId }), "get /ccgs?id=2": openGroup });
  keepToOrganisation({ select: selectOrganisation, onReturn });
  expect(await fetchCurrentUser("ccg", true)).toMatchObject({ currentManagingCcgId: 2 });
});

describe("once another tab has the session", () => {
  test("what a page asks waits for its own practice, which is selected once", async () => {
    const { requests } = open("/doctor?id=2", { id: 2 });
    await inOwnOrganisation();
    // Opening the page has stored "2" already, so there is nothing to take back.
    expect(requests).toEqual([]);

    tellFromOtherTab("3");
    // Both calls share one pending promise, hence a single selection. It stores "2" again, and the
    // third call below passes straight through.
    await Promise.all([inOwnOrganisation(), inOwnOrganisation()]);
    expect(requests).toEqual([[SELECT, { practiceId: "2" }]]);
    expect(onReturn).toHaveBeenCalledOnce();
    await inOwnOrganisation();
    expect(requests).toHaveLength(1);
  });

  test("a page catches up once after it was hidden, not each time that another one in sight has had the session", async () => {
    open("/doctor?id=2", { id: 2 });
    // The first return calls onReturn, the second finds the page caught up, and the visibility
    // change before the third resets that.
    for (const times of [1, 1, 2]) {
      if (times === 2) document.dispatchEvent(new Event("visibilitychange"));
      tellFromOtherTab("3");
      await inOwnOrganisation();
      expect(onReturn).toHaveBeenCalledTimes(times);
    }
  });

  test("a page in the background leaves it alone until somebody turns to it", async () => {
    const { requests } = open("/doctor?id=2", { id: 2 });
    const hidden = vi.spyOn(document, "hidden", "get").mockReturnValue(true);
    tellFromOtherTab("3");
    const isIn = vi.fn();
    // Not awaited, since it can't settle while the page is hidden.
    inOwnOrganisation().then(isIn);
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(requests).toEqual([]);

    // Restored before the event, because the waiting loop reads document.hidden again once it
    // wakes.
    hidden.mockRestore();
    document.dispatchEvent(new Event("visibilitychange"));
    await expect.poll(() => isIn.mock.calls).toHaveLength(1);
    // The visibility listener asks for the organisation too, but joins the return that is already
    // pending.
    expect(requests).toHaveLength(1);
  });
});
