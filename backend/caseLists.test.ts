/*
 * Asks for lists and counters of cases as different accounts see them, through the HTTP routes and
 * on a demonstration built anew for each test. The query chooses the list, and the signed-in
 * account decides what is in it. The expected numbers are facts of the demonstration's data, so a
 * case added there or taken away moves them.
 */
import dayjs from "dayjs";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { BookingEntry } from "../src/js/common/records/BookingEntry";
import { type Browser, startDemo } from "./testing";

let demo: Awaited<ReturnType<typeof startDemo>>;
let browser: Browser;

/**
 * January, as months count from 0, and local time. 10:00 is minute 600 of the day, against which
 * the booking times below are read.
 */
const MORNING = new Date(2026, 0, 6, 10, 0);

beforeEach(async () => {
  // The clock is set before the demonstration starts, since cases there are dated relative to now.
  // Only `Date` is faked: timers go on running, so a request that waits for one still finishes.
  vi.useFakeTimers({ toFake: ["Date"], now: MORNING });
  demo = await startDemo();
  browser = demo.openBrowser();
});
afterEach(() => vi.useRealTimers());

const count = async (query: string) => (await browser.get(`/consultation?${query}`)).json.count;

// Account, title, query and expected count; the test's name uses the first two. The referrer has
// 25 completed cases with training and 22 without, so three of them are for training.
test.each([
  ["referrer", "completed", "appId=doctor", 25],
  ["referrer", "completed without training cases", "appId=doctor&training=false", 22],
  ["referrer", "completed video calls", "appId=doctor&type=VIDEO", 2],
  ["referrer", "awaiting response", "appId=doctor&outstanding=true&type=AllTypes", 3],
  ["referrer", "drafts", "appId=doctor&drafts=true", 2],
  ["referrer", "bookings", "appId=doctor&bookings=true", 12],
  ["referrer", "without an outcome", "appId=doctor&missingOutcomes=true&training=&type=", 7],
  ["assistant", "drafts that they prepared", "appId=doctor&drafts=true", 1],
  ["specialist", "the shared inbox", "appId=specialist&unclaimed=true", 3],
  ["specialist", "their own worklist", "appId=specialist&outstanding=true", 0],
  ["smartcard", "their own worklist", "appId=specialist&outstanding=true", 1],
  ["smartcard", "all of the service", "appId=specialist&outstanding=true&global=true", 1],
  ["specialist", "no drafts of the referrers", "appId=specialist&drafts=true&global=true", 0],
  ["referrer", "today's calls", "from=2026-01-06-0000&to=2026-01-06-2359&type=CALL", 1],
  ["referrer", "earlier calls", "from=&to=2026-01-06-0000&inProgress=false&type=CALL", 5],
  ["referrer", "calls in progress", "from=&to=2026-01-10-2359&inProgress=true&type=CALL", 1],
])("%s lists %s", async (who, _what, query, expected) => {
  await browser.signIn(who);
  expect(await count(query)).toBe(expected);
});

// One call and two messages outstanding make up the three that the list of those awaiting a
// response gives above.
test("the counters are those of the lists", async () => {
  await browser.signIn("referrer");
  const stats = async (training: boolean) => (await browser.get(`/user/stats?training=${training}`)).json;
  expect(await stats(true)).toEqual({
    calls: { live: 0, callback: 0, outstanding: 1, unread: 1 },
    messages: { outstanding: 2, unread: 3, drafts: 2, bookings: 11 },
  });

  await browser.signIn("partner");
  expect((await stats(false)).calls).toMatchObject({ live: 1, callback: 1 });
  expect((await browser.post("/consultation/current")).json.call).toMatchObject({ status: "CALLED", callback: true });
});

test("a page of a list goes on where the last one ended", async () => {
  await browser.signIn("referrer");
  const page = async (offset: number) => {
    const { cases } = (await browser.get(`/consultation?offset=${offset}&max=10`)).json as { cases: { id: number }[] };
    return cases.map(({ id }) => id);
  };
  const pages = [await page(0), await page(10), await page(20)];
  expect(pages.map((ids) => ids.length)).toEqual([10, 10, 5]);
  // Three pages of the right length could still overlap; 25 different ids among 25 entries show
  // that no case comes twice.
  expect(new Set(pages.flat()).size).toBe(25);
});

test("bookings come by their time, and one that is due is told", async () => {
  await browser.signIn("referrer");
  const bookings = async () => (await browser.get("/consultation?bookings=true&max=20")).json.cases as BookingEntry[];
  const [now, soon, tomorrow] = await bookings();
  // Minutes since midnight: 598 is 09:58, two minutes before the clock of the test, and 610 to 625
  // is 10:10 to 10:25.
  expect(now).toMatchObject({ date: "2026-01-06", bookingFrom: 598, consultation: { type: "CALL" } });
  expect(now?.consultation.pin).toMatch(/^\d{6}$/);
  expect(soon).toMatchObject({ date: "2026-01-06", bookingFrom: 610, bookingTo: 625 });
  expect(tomorrow).toMatchObject({ date: "2026-01-07", specialist: { fullname: "Samuel Osei" } });

  const pushed: unknown[] = [];
  // Subscribed before the request, because the notice is pushed while the current booking is being
  // asked for.
  demo.state.topics.subscribe("/topic/users/1", (message) => pushed.push(message));
  expect((await browser.get("/consultation/currentBooking")).json).toMatchObject({ id: now?.id });
  expect(pushed).toEqual([{ type: "bookingInform" }]);
  vi.setSystemTime(dayjs(MORNING).add(2, "hour").toDate());
  expect((await browser.get("/consultation/currentBooking")).json).toEqual({});
});

test("a booking is cancelled before it starts, by its own people", async () => {
  await browser.signIn("referrer");
  const { cases } = (await browser.get("/consultation?bookings=true")).json as { cases: BookingEntry[] };
  const cancel = (booking: BookingEntry | undefined) =>
    browser.post("/consultation/cancelBooking", { id: String(booking?.id) });

  expect((await cancel(cases[0])).json).toEqual({ success: false, message: "The booking has already started." });
  expect((await cancel(cases[1])).json).toEqual({ success: true });
  expect((await cancel(cases[1])).json.success).toBe(false);
  expect(await count("bookings=true")).toBe(11);

  await browser.signIn("twostep");
  await browser.signIn("newphone");
  // An account that has no part in the booking gets 403, whereas its own people get `success:
  // false` when the step is refused.
  expect((await cancel(cases[2])).status).toBe(403);
});
