/*
 * Renders the availability box and the tiles in a browser, with the clock held at noon, and
 * compares what a specialist can read and press. A session goes through the real user reducer, is
 * rendered with a mocked `dispatch`, and the result is boiled down to lists of texts. As the mock
 * changes no state, the box looks the same after a press, and the tests of presses watch the
 * action creators or the focus instead.
 */
import dayjs from "dayjs";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { DashboardHeadline } from "../../../common/records/cases/DashboardData";
import type { User, UserRecord } from "../../../common/records/people/UserRecord";
import { noteServerTime } from "../../../common/utils/server/serverNow";
import { persist } from "../../../common/utils/store/persistent";
import { SpecialistScheduleActions } from "../../actions/SpecialistScheduleActions";
import * as reducers from "../../reducers/reducers";
import { HeadlineStatistics } from ".";
import { HourMinute } from "./HourMinute";
import { RosterHeadline } from "./RosterHeadline";

const MINUTE = 60_000;
const NOON = dayjs("2026-03-04T12:00");
/**
 * The last millisecond of the day reads "11:59 pm", which is what makes a pause count as one for
 * the day.
 */
const TONIGHT = NOON.endOf("day").valueOf();

const service = (id: number, name: string) => ({ id, name, isSpecialist: true, supportsRealtimeCalls: true });
const [EARS, SKIN] = [service(1, "Ears"), service(2, "Skin")];
/**
 * Differs from the others in one flag, so its absence from the box shows that services without
 * realtime calls are filtered out.
 */
const LETTERS = { ...service(3, "Letters"), supportsRealtimeCalls: false };

type Session = Omit<UserRecord, "user"> & Pick<User, "managingServices" | "disableAMD">;

/**
 * The default order is neither by name nor by id: that Ears comes before Skin in the expected
 * lists proves the sorting.
 */
function userOf({ managingServices = [SKIN, LETTERS, EARS], disableAMD, ...session }: Session) {
  const user = { id: 9, username: "samuel", managingServices, disableAMD };
  return reducers.user(undefined, { type: "UserFetched", args: { user, ...session } });
}

const showBox = (session: Session, rights = { canManageRoster: true, canClaimFirstOnCall: true }) =>
  render(<RosterHeadline user={userOf(session)} {...rights} dispatch={vi.fn()} />);

/** What can be pressed, and what is said besides. */
const shown = (container: Element) => ({
  controls: [...container.querySelectorAll("button, input")].map((control) => {
    // A checkbox tells its state by `checked`, a switch, which is a button, by `aria-checked`.
    // Controls with a label get "+" or "-" in front, plain buttons just their name, and an
    // `aria-label` goes before the text, as with the caret button "Pause calls".
    const { checked, labels } = control as HTMLInputElement;
    const isOn = checked || control.getAttribute("aria-checked") === "true";
    const name = control.getAttribute("aria-label") ?? (control.textContent || labels?.[0]?.textContent?.trim());
    return labels?.length ? `${isOn ? "+" : "-"} ${name}` : name;
  }),
  notes: [...container.querySelectorAll("li small, p")].map((note) => note.textContent?.trim()).filter(Boolean),
});

beforeEach(() => {
  // Timers that are not listed, `setTimeout` among them, stay real, so that waiting for elements
  // and the components' own delays still work.
  vi.useFakeTimers({ now: NOON.valueOf(), toFake: ["Date", "setInterval", "clearInterval"] });
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const ONLINE = { status: "Online", onlineTill: "05:00 pm" };
const FIRST = "- I'm first on call";
const MACHINES = "+ Enable answer machine detection";
/**
 * Seen from noon these are 12:20 pm and 11:59 am.
 */
const [SOON, PAST] = [NOON.valueOf() + 20 * MINUTE, NOON.valueOf() - MINUTE];

// A pause counts while its end is later than now. The one that ended at 11:59 am is ignored, so
// both services are ticked. With Ears paused until 12:20 pm, Skin still rings and the state stays
// "onCall", but each service gets a note of its own. When both are paused the list goes, and if
// both pauses last until 11:59 pm the menu and the note go too. The end of yesterday also reads
// 11:59 pm, yet it is over and must not count as a pause for the day.
test.each<[string, Session, ReturnType<typeof shown>]>([
  ["off call", { status: "Offline" }, { controls: ["Go on call", MACHINES], notes: [] }],
  [
    "on call for one service",
    { ...ONLINE, managingServices: [SKIN, LETTERS] },
    { controls: ["On Call", "Pause calls", FIRST, MACHINES], notes: ["On call until 05:00 pm for Skin"] },
  ],
  [
    "on call for two services, after a pause has run out",
    { ...ONLINE, pauses: [{ id: 1, till: PAST }], disableAMD: true },
    {
      controls: ["On Call", "Pause calls", "+ Ears", "+ Skin", FIRST, "- Enable answer machine detection"],
      notes: ["On call until 05:00 pm"],
    },
  ],
  [
    "one of two services paused",
    { ...ONLINE, pauses: [{ id: 1, till: SOON }] },
    {
      controls: ["On Call", "Pause calls", "- Ears", "+ Skin", FIRST, MACHINES],
      notes: ["On call paused until 12:20 pm", "On call until 05:00 pm"],
    },
  ],
  [
    "everything paused",
    { ...ONLINE, pauses: [EARS, SKIN].map(({ id }) => ({ id, till: SOON })), pausedTill: SOON },
    { controls: ["Paused", "Resume calls", MACHINES], notes: ["On call paused until 12:20 pm"] },
  ],
  [
    "everything paused for the day",
    { ...ONLINE, pauses: [EARS, SKIN].map(({ id }) => ({ id, till: TONIGHT })), pausedTill: TONIGHT },
    { controls: ["On call", MACHINES], notes: [] },
  ],
  [
    "paused until the end of yesterday",
    { ...ONLINE, managingServices: [SKIN], pauses: [{ id: 2, till: TONIGHT - 24 * 60 * MINUTE }] },
    { controls: ["On Call", "Pause calls", FIRST, MACHINES], notes: ["On call until 05:00 pm for Skin"] },
  ],
])("the availability box: %s", async (_state, session, expected) => {
  const { container } = await showBox(session);
  expect(shown(container)).toEqual(expected);
});

test("the box is there only for those who keep a rota and take calls", async () => {
  // The right to claim the first calls is not enough without the right to the rota.
  const { container } = await showBox(ONLINE, { canManageRoster: false, canClaimFirstOnCall: true });
  expect(container.textContent).toBe("");
  expect((await showBox({ ...ONLINE, managingServices: [LETTERS] })).container.textContent).toBe("");
});

test("the box follows the end of a pause by itself, also where the clock is an hour ahead", async () => {
  // The device says 1 pm and the server noon. By the device's clock the pause until 12:20 pm would
  // be over already, so "Paused" appears only if the server's time is used.
  vi.setSystemTime(NOON.valueOf() + 60 * MINUTE);
  noteServerTime(NOON.toDate().toUTCString(), Date.now());
  await showBox({ ...ONLINE, managingServices: [SKIN], pauses: [{ id: 2, till: SOON }], pausedTill: SOON });
  await expect.element(page.getByRole("button", { name: "Paused" })).toBeVisible();
  // Moves the faked date and the intervals together. The server's time is then exactly 12:20 pm,
  // and a pause that ends now is no longer later than now. The user record itself has not changed.
  vi.advanceTimersByTime(20 * MINUTE);
  await expect.element(page.getByRole("button", { name: "On Call" })).toBeVisible();
});

test("one service is paused for the day and resumed; a double click changes one's state once", async () => {
  const { PauseSchedule, GoOnline } = SpecialistScheduleActions.Actions;
  // The spies must be in place before rendering, since the components take the creators out of
  // `Actions` when they render. The real creators stay behind them, so `dispatch` still gets real
  // actions.
  const pause = vi.spyOn(SpecialistScheduleActions.Actions, "PauseSchedule").mockImplementation(PauseSchedule);
  const goOnline = vi.spyOn(SpecialistScheduleActions.Actions, "GoOnline").mockImplementation(GoOnline);
  await showBox({ ...ONLINE, pauses: [{ id: 1, till: SOON }] });
  await page.getByRole("checkbox", { name: "Ears" }).click();
  await page.getByRole("checkbox", { name: "Skin" }).click();
  // Ears was paused, so its click ends the pause with 0 minutes; Skin was ringing and is paused
  // for 24 * 60 = 1440.
  expect(pause.mock.calls).toEqual([
    [{ minutes: 0, departmentId: 1, departmentName: "Ears" }],
    [{ minutes: 1440, isLongPause: true, departmentId: 2, departmentName: "Skin" }],
  ]);
  await page.getByRole("button", { name: "On Call" }).dblClick();
  expect(goOnline).toHaveBeenCalledOnce();
});

test("after a choice in the menu the focus is back on its button, which stays shut", async () => {
  await showBox({ ...ONLINE, managingServices: [SKIN] });
  const button = page.getByRole("button", { name: "Pause calls" });
  await button.click();
  // The key press goes to whatever has the focus, so the test has to wait for the menu item before
  // it presses Enter.
  await expect.element(page.getByRole("menuitem", { name: "Pause for 10 minutes" })).toHaveFocus();
  await userEvent.keyboard("{Enter}");
  await expect.element(button).toHaveFocus();
  await expect.element(page.getByRole("menu")).not.toBeInTheDocument();
});

const FIGURES = {
  completedCases: { totalCount: 100 },
  outstandingCases: { totalCount: 1 },
  calls: { totalMinutes: 0 },
  bookings: { totalCount: 1 },
  reports: { avgCompletionInMins: 125.9 },
  score: { averageRating: 4.5 },
};

// The rating appears from 100 cases on: 4.5 of 5 is 90%, and with 99 it is missing. 125.9 minutes
// are 2 hours and 5.9 minutes, rounded down to 5. No bookings means no tile for them, whereas the
// other figures, when unknown, leave their title and unit.
test.each<[string, DashboardHeadline, string[]]>([
  [
    "with figures",
    FIGURES,
    [
      "Completed Cases 100 cases 4.50 (90%)",
      "Incomplete Cases 1 case",
      "Minutes of Calls 0 minutes",
      "Bookings 1 booking",
      "Time taken to complete report 2hr 5min (avg)",
    ],
  ],
  [
    "too few cases for a rating, and no bookings",
    { ...FIGURES, completedCases: { totalCount: 99 }, bookings: { totalCount: 0 } },
    [
      "Completed Cases 99 cases",
      "Incomplete Cases 1 case",
      "Minutes of Calls 0 minutes",
      "Time taken to complete report 2hr 5min (avg)",
    ],
  ],
  [
    "before they are known",
    {},
    [
      "Completed Cases cases",
      "Incomplete Cases cases",
      "Minutes of Calls minutes",
      "Time taken to complete report (avg)",
    ],
  ],
])("the tiles: %s", async (_state, figures, expected) => {
  // Without the right to the rota the availability box renders nothing, so only the figures' tiles
  // are counted.
  const { container } = await render(
    <HeadlineStatistics data={persist(figures)} user={userOf({})} dispatch={vi.fn()} />,
  );
  const textOf = ({ children }: Element) => [...children].map((line) => line.textContent.trim()).join(" ");
  // The path leads from the row through each column to its link or block, whose children are the
  // lines of the tile. An extra wrapper in the tile would break it.
  expect([...container.querySelectorAll(":scope > div > div > *")].map(textOf)).toEqual(expected);
});

// Parts of a minute are dropped, and null counts as 0 because `Number(null)` is 0. A negative
// number and NaN both fail the test for at least 0 and show nothing.
test.each([
  [60, "1hr 0min"],
  [59.7, "59min"],
  [null, "0min"],
  [-60, ""],
  [Number.NaN, ""],
])("%s minutes", async (minutes, expected) => {
  const { container } = await render(<HourMinute minutes={minutes} />);
  expect(container.textContent).toBe(expected);
});

test("what is said of the first on call covers no other control", async () => {
  await showBox({ ...ONLINE, isFirstOnCall: true });
  // The switch is marked as disabled for assistive technology, and the click is forced so that the
  // test does not wait for it to be enabled.
  await page.getByRole("switch", { name: "I'm first on call" }).click({ force: true });
  const explanation = page.getByRole("tooltip");
  await expect.element(explanation).toBeVisible();
  for (const name of ["On Call", "Pause calls"]) {
    const { bottom } = page.getByRole("button", { name, exact: true }).element().getBoundingClientRect();
    expect(explanation.element().getBoundingClientRect().top).toBeGreaterThanOrEqual(bottom);
  }
  // Not forced, so this click fails if the open explanation lies over the switch.
  await page.getByRole("switch", { name: "Enable answer machine detection" }).click();
});
