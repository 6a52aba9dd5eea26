/*
 * Renders the sidebar with real records and mocked callbacks, and reads back the text of its
 * entries and which of them is marked as current. One builder turns a few overrides into the full
 * props, so each case names only what differs from a referrer with no counts. The mocks and the
 * address are shared by the tests and put back after each one. Since the callbacks do nothing, a
 * test that needs the props to follow a click renders the sidebar again with new ones.
 */
import { afterEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { CaseCounts } from "../../../../common/records/cases/CaseCounters";
import type { CaseRecord } from "../../../../common/records/cases/CaseRecord";
import { INITIAL_USER_STATE } from "../../../../common/reducers/user";
import { mapOf, patch, persist } from "../../../../common/utils/store/persistent";
import { Sidebar } from ".";

/**
 * Whatever is left out falls back to a quiet default in the builder: no counts, no list shown,
 * nothing locked.
 */
type Shown = {
  calls?: CaseCounts;
  messages?: CaseCounts;
  practice?: object;
  user?: object;
  call?: Partial<CaseRecord>;
  period?: string;
  livecall?: boolean;
  due?: boolean;
  refreshing?: boolean;
  disabled?: boolean;
};

const on = {
  dispatch: vi.fn(),
  onNewCall: vi.fn(),
  onSelectLiveCall: vi.fn(),
  onSelectMessagePeriod: vi.fn(),
  onSelectPatient: vi.fn(),
  onClearPatientSearchBox: vi.fn(),
  onShowImages: vi.fn(),
  onShowCorrespondence: vi.fn(),
  onShowVirtualConsultations: vi.fn(),
  onHideSidebar: vi.fn(),
};

/**
 * Both spreads come last, so a case can replace any default, for example set currentPracticeId to
 * null while the practice itself stays in the list.
 */
function sidebar({ calls = {}, messages = {}, practice, user, call, ...shown }: Shown) {
  const practices = [{ id: 3, name: "Abbey Lane", enabledVirtualConsultation: true, ...practice }];
  const signedIn = { practices, currentPracticeId: 3, ...user };
  return (
    <Sidebar
      {...on}
      messagePeriod={shown.period ?? null}
      livecall={shown.livecall ?? false}
      callCounts={mapOf(calls)}
      messageCounts={mapOf(messages)}
      statsRefreshing={shown.refreshing ?? false}
      bookingInform={shown.due ?? false}
      currentCall={call && persist(call as CaseRecord)}
      user={patch(INITIAL_USER_STATE, persist(signedIn).toObject())}
      disabled={shown.disabled ?? false}
    />
  );
}

/**
 * The accessible name takes in the badge, so an entry with a count can be found as "My Bookings
 * 2".
 */
const button = (name: string) => page.getByRole("button", { name });
/**
 * Label and badge are spans and are joined as "Inbox 5". The spinner is an i element, so an entry
 * that is being refreshed reads as its label alone.
 */
const textOf = (entry: Element) => Array.from(entry.querySelectorAll("span"), (part) => part.textContent).join(" ");
const entries = () => Array.from(document.querySelectorAll("nav li"), textOf);
const current = () => Array.from(document.querySelectorAll("nav [aria-current]"), textOf);

// The sidebar reads the address when it mounts, so a hash left behind would mark an entry in the
// next test.
afterEach(() => {
  vi.clearAllMocks();
  window.location.hash = "";
});

/**
 * The two groups add up for the shared entries: 2 unread calls and 3 unread messages give "Inbox
 * 5", while 0 and 0 give "Awaiting response" without a badge.
 */
const COUNTS = {
  calls: { live: 1, unread: 2, outstanding: 0 },
  messages: { unread: 3, outstanding: 0, drafts: 4, bookings: 2 },
};

// The order of the expected texts counts as well. Live calls and bookings keep their numbers
// during a refresh, and a call that was already called back reads "Live Call" again. An assistant
// keeps only the live call and the drafts.
test.each<{ who: string; shown: Shown; expected: string[] }>([
  {
    who: "a referrer before the counters have come",
    shown: {},
    expected: ["Inbox", "Awaiting response", "Drafts", "My Files", "Virtual Consultations", "Patients"],
  },
  {
    who: "a referrer with cases in every state",
    shown: { ...COUNTS, user: { unreadFilesCount: 5, canUseExperimentalFeatures: true } },
    expected: [
      "Live Call 1",
      "Inbox 5",
      "Awaiting response",
      "Drafts 4",
      "My Files 5",
      "Virtual Consultations",
      "Correspondence",
      "Patients",
      "My Bookings 2",
    ],
  },
  {
    who: "a referrer of a practice without virtual consultations, while the counters are fetched",
    shown: { ...COUNTS, refreshing: true, practice: { enabledVirtualConsultation: false } },
    expected: ["Live Call 1", "Inbox", "Awaiting response", "Drafts", "My Files", "Patients", "My Bookings 2"],
  },
  {
    who: "a referrer without a current practice who is called back",
    shown: { calls: { live: 1, callback: 1 }, user: { currentPracticeId: null } },
    expected: [
      "Call Back waiting 1",
      "Inbox",
      "Awaiting response",
      "Drafts",
      "My Files",
      "Virtual Consultations",
      "Patients",
    ],
  },
  {
    who: "an assistant whose call-back was answered",
    shown: { ...COUNTS, practice: { isDoctorAssistant: true }, call: { callback: true, callbackAnswered: true } },
    expected: ["Live Call 1", "Drafts 4"],
  },
])("$who sees $expected", async ({ shown, expected }) => {
  await render(sidebar(shown));
  expect(entries()).toEqual(expected);
});

test("one entry at a time is the current one", async () => {
  // Set before the first render, because the initial mark comes from the address; the longer path
  // still matches by its start.
  window.location.hash = "#/patients/12";
  const { rerender } = await render(sidebar({}));
  expect(current()).toEqual(["Patients"]);

  await button("My Files").click();
  expect(current()).toEqual(["My Files"]);
  expect(on.onShowImages).toHaveBeenCalledOnce();

  // The click alone marks nothing: the entry becomes current when the new period arrives as a
  // prop.
  await button("Inbox").click();
  expect(on.onSelectMessagePeriod).toHaveBeenCalledExactlyOnceWith("completed");
  await rerender(sidebar({ period: "completed" }));
  expect(current()).toEqual(["Inbox"]);

  await button("Patients").click();
  // The click on "Patients" set the mark, but the new-case view takes precedence over it, so just
  // one entry is current.
  await rerender(sidebar({ ...COUNTS, livecall: true }));
  expect(current()).toEqual(["Live Call 1"]);
  // Clicks on entries stop before they reach the surrounding area, which would hide the menu.
  expect(on.onHideSidebar).not.toHaveBeenCalled();
});

test("a booking that is due is marked beside everything but its list", async () => {
  const due = { ...COUNTS, period: "bookings", due: true };
  const { rerender } = await render(sidebar(due));
  // The animation is read from the button's first child, not from the button itself.
  const animation = () =>
    getComputedStyle(button("My Bookings 2").element().firstElementChild as Element).animationName;
  expect(animation()).toBe("none");
  // The period is still "bookings", but with the new-case view in front the entry is no longer
  // current, and so it may blink.
  await rerender(sidebar({ ...due, livecall: true }));
  expect(animation()).not.toBe("none");
});

test("a double click beside the entries doesn't bring back the menu that it closes", async () => {
  await render(sidebar({}));
  // One pixel from the corner of the navigation lies outside the entries, so both clicks reach the
  // free area and only the first may count.
  await page.getByRole("navigation").dblClick({ position: { x: 1, y: 1 } });
  expect(on.onHideSidebar).toHaveBeenCalledOnce();
});

test("while something is being written, only a new case can be started", async () => {
  await render(sidebar({ disabled: true }));
  // A locked entry is marked with aria-disabled, and the forced click skips the wait for an
  // enabled button so that the handler itself is tested.
  await button("Inbox").click({ force: true });
  await button("Patients").click({ force: true });
  expect([on.onSelectMessagePeriod, on.onSelectPatient].flatMap(({ mock }) => mock.calls)).toEqual([]);
  expect(current()).toEqual([]);

  await button("Start New Case").click();
  expect(on.onNewCall).toHaveBeenCalledOnce();
});
