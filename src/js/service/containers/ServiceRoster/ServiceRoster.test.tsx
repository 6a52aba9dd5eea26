/*
 * Runs the roster page in a browser against prepared answers, each keyed by method and address,
 * while the date stands still at 5 March 2024. Each test opens the page through `open`, adding or
 * replacing answers and fields of the service, then acts by pointer or key and looks at what is
 * shown. An address therefore checks the request as well: a wrong period or role would not find
 * its answer.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure } from "../../../common/actions/fixture";
import type { RosterBar } from "../../../common/records/services/RosterEntry";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { ADDRESS, CARDIOLOGY, entryOf } from "../../actions/fixture";
import { ServiceActions } from "../../actions/ServiceActions";
import { openPart } from "../fixture";
import { ServiceRoster } from ".";

/**
 * The ids come back in the addresses of the capacity events, which end in the role. The consultant
 * is listed first and is the role shown on opening.
 */
const CONSULTANT = { id: 51, name: "Consultant" };
const REGISTRAR = { id: 52, name: "Registrar" };
const SERVICE: ServiceRecord = {
  ...CARDIOLOGY,
  canRead: true,
  canManageConfiguration: true,
  supportsRealtimeCalls: true,
  roles: [CONSULTANT, REGISTRAR],
  workingDays: ["Mon", "Tues", "Weds"],
};

/**
 * The role is set on the specialist within the entry, since that is where it decides who is shown.
 */
const hired = (id: number, fullname: string, role: typeof CONSULTANT) => {
  const entry = entryOf(id, fullname);
  return { ...entry, specialist: { ...entry.specialist, roles: [role] } };
};
/**
 * One person for each role, in one answer, so a test can tell whether the page keeps the roles
 * apart.
 */
const ROSTER = [hired(1, "Ann Bell", CONSULTANT), hired(2, "Carl Dunn", REGISTRAR)];

/** The roster of a Tuesday, today. */
async function open(answers: Record<string, unknown>, fields: Partial<ServiceRecord> = {}) {
  // Later entries win: a test's own answer replaces the default for the same address, as its
  // fields replace those of the service. The default call at minute 615 is the one at 10:15, as 10
  // * 60 + 15.
  const part = await openPart(ServiceRoster, {
    [`get ${ADDRESS}`]: { department: { ...SERVICE, ...fields } },
    [`get ${ADDRESS}/rosters/05-03-2024/05-03-2024/05-03-2024`]: ROSTER,
    [`get ${ADDRESS}/capacityEvents/05-03-2024/51`]: [{ id: 1, eventMinutes: 615 }],
    ...answers,
  });
  part.dispatch({ type: "SetCurrentView", args: "roster" });
  await part.dispatch(ServiceActions.Actions.FetchService());
}

const button = (name: string) => page.getByRole("button", { name });

beforeEach(async () => {
  // Only `Date` is faked, so the timers that waiting and polling rely on keep running. Noon in UTC
  // is still 5 March in time zones up to twelve hours behind.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date("2024-03-05T12:00Z") });
  await page.viewport(1280, 800);
});
afterEach(() => void vi.useRealTimers());

test("another role has its own people and its own unanswered calls", async () => {
  // The second role's calls fail on purpose: the mark at 10:15 must go although nothing comes to
  // take its place.
  await open({ [`get ${ADDRESS}/capacityEvents/05-03-2024/52`]: failure(500) });
  await expect.element(page.getByText("Ann Bell")).toBeVisible();
  await expect.element(page.getByRole("img", { name: "Call unanswered at 10:15" })).toBeVisible();

  await button("Registrar").click();
  await expect.element(page.getByText("Carl Dunn")).toBeVisible();
  await expect.element(page.getByText("Ann Bell")).not.toBeInTheDocument();
  await expect.element(page.getByText("The unanswered calls could not be loaded.")).toBeVisible();
  await expect.element(page.getByRole("img", { name: /unanswered/ })).not.toBeInTheDocument();
});

// With a day chosen, the address ends in that day; after the step to April it has the period only,
// until 3 April is chosen.
test("in another month no day is chosen, until one is, by key alone", async () => {
  await open({
    [`get ${ADDRESS}/rosters/01-03-2024/31-03-2024/05-03-2024`]: ROSTER,
    [`get ${ADDRESS}/rosters/01-04-2024/30-04-2024`]: ROSTER,
    [`get ${ADDRESS}/rosters/01-04-2024/30-04-2024/03-04-2024`]: ROSTER,
    [`get ${ADDRESS}/capacityEvents/03-04-2024/51`]: [],
  });
  await expect.element(button("Show month view")).toHaveTextContent("Show month view");
  (button("Show month view").element() as HTMLElement).focus();
  await userEvent.keyboard("{Enter}");
  // The button keeps the focus while its name changes, so it must remain the same element when the
  // month opens.
  await expect.element(button("Hide month view")).toHaveFocus();
  await expect.element(button("Tuesday 5 March")).toHaveAttribute("aria-pressed", "true");
  await button("Next month").click();
  await expect.element(page.getByText("Choose a day to see who is on duty")).toBeVisible();
  await button("Hide month view").click();
  await expect.element(page.getByText("No day is chosen.")).toBeVisible();

  await button("Show month view").click();
  (button("Next month").element() as HTMLElement).focus();
  // Three Tabs from the step button must land on 3 April, a Wednesday, without the pointer being
  // used.
  await userEvent.keyboard("{Tab}{Tab}{Tab}{Enter}");
  await expect.element(page.getByRole("heading", { name: "Wednesday 3 Apr 2024" })).toBeVisible();
  await expect.element(page.getByText("Ann Bell")).toBeVisible();
});

test("a day that could not be loaded shows nobody, and is offered again", async () => {
  // Each request takes the next answer: the first fails, and the one made by "Try again" gets the
  // roster.
  const answers = [failure(500), ROSTER];
  await open({
    [`get ${ADDRESS}/rosters/06-03-2024/06-03-2024/06-03-2024`]: () => answers.shift(),
    [`get ${ADDRESS}/capacityEvents/06-03-2024/51`]: [],
  });
  await button("Next day").click();
  await expect.element(page.getByText("The roster could not be loaded.")).toBeVisible();
  await expect.element(page.getByText("Ann Bell")).not.toBeInTheDocument();
  await button("Try again").click();
  await expect.element(page.getByText("Ann Bell")).toBeVisible();
});

test("whoever is put on duty keeps their place until the pointer has left the roster", async () => {
  // The exact name is needed, as a name otherwise matches any group that contains it.
  const row = (name: string) => page.getByRole("group", { name, exact: true });
  const busy: RosterBar = {
    id: 7,
    fromMins: 960,
    toMins: 1020,
    from: "16:00 pm",
    to: "17:00 pm",
    pause: false,
    isLongPause: false,
  };
  // Both are consultants here, so that both rows are on show and can change places.
  const free = [hired(1, "Ann Bell", CONSULTANT), hired(2, "Carl Dunn", CONSULTANT)];
  const [ann, carl] = free;
  // Both roster addresses read this variable at the time of the request, so what the save puts in
  // it is what the next load returns.
  let roster: unknown = free;
  await open({
    [`get ${ADDRESS}/rosters/05-03-2024/05-03-2024/05-03-2024`]: () => roster,
    [`get ${ADDRESS}/rosters/05-03-2024/05-03-2024`]: () => roster,
    "post /specialist/createSchedule": () => {
      // The page is covered while it saves.
      const { left, top } = row("Carl Dunn").element().getBoundingClientRect();
      // The point lies 5 pixels inside Carl's row, but the event's target is the body, as when
      // something covers the page. This must not count as leaving the roster.
      const place = { bubbles: true, clientX: left + 5, clientY: top + 5 };
      document.body.dispatchEvent(new PointerEvent("pointerover", place));
      roster = [ann, { ...carl, rosters: { "2024-03-05": [busy] } }];
      return { success: true };
    },
  });
  // Compares the rows' top edges on the screen: the smaller one is higher up.
  const isCarlFirst = (): boolean => {
    const [carls, anns] = [row("Carl Dunn"), row("Ann Bell")].map((one) => one.element().getBoundingClientRect().top);
    return Number(carls) < Number(anns);
  };
  await expect.element(row("Carl Dunn")).toBeVisible();
  expect(isCarlFirst()).toBe(false);
  await userEvent.dblClick(row("Carl Dunn"));
  await expect.element(page.getByRole("group", { name: "16:00 pm to 17:00 pm" })).toBeVisible();
  // Carl is on duty by now, but the pointer is still over the roster, so the order must hold. Only
  // the hover over a role button, outside the rows, lets him move up, and polling allows for the
  // time this takes.
  expect(isCarlFirst()).toBe(false);
  await userEvent.hover(button("Registrar"));
  await expect.poll(isCarlFirst).toBe(true);
});

test("a service without live calls has no roster", async () => {
  // The right to write is given so that the missing import button can only be due to the service.
  await open({}, { supportsRealtimeCalls: false, canWrite: true });
  await expect.element(page.getByText("The roster is disabled")).toBeVisible();
  await expect.element(button("Show month view")).not.toBeInTheDocument();
  await expect.element(button("Import Roster")).not.toBeInTheDocument();
});
