/*
 * Checks what the lists of cases and bookings contain, in which order, and whether the counters
 * agree with them. The date is fixed before the demo starts, so ages, expiries and times of day
 * come out the same in each run, and some tests move it on to see a list change. Cases are built
 * with CaseStory directly in the state and then read over HTTP as the person signed in.
 */
import dayjs from "dayjs";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { BookingEntry } from "../../../src/js/common/records/calls/BookingEntry";
import type { CaseCounters } from "../../../src/js/common/records/cases/CaseCounters";
import type { CaseListAnswer } from "../../../src/js/common/records/cases/CaseListAnswer";
import type { CaseListEntry } from "../../../src/js/common/records/cases/CaseRecord";
import { CaseStory } from "../../demo/CaseStory";
import { DAY, HOUR } from "../../demo/caseParts";
import { NHS_NUMBERS } from "../../demo/register";
import type { State } from "../../state/State";
import { type Browser, type Demo, startDemo } from "../../testing";

let demo: Demo;
let browser: Browser;

/**
 * Months count from 0, so this is 6 January, at 10:00 local time.
 */
const MORNING = new Date(2026, 0, 6, 10, 0);

beforeEach(async () => {
  // Only Date is replaced, so timers still run and awaited requests can finish. It must come
  // before startDemo for the demo to begin at this moment.
  vi.useFakeTimers({ toFake: ["Date"], now: MORNING });
  demo = await startDemo();
  browser = demo.openBrowser();
});
// The replaced Date is global and would otherwise outlast the test.
afterEach(() => vi.useRealTimers());

/** A GP without any cases of their own until now. */
const GP = "newphone";

/** The GP's, one in each state; they go to the dermatologist. */
function addOneOfEach(state: State): Record<string, number> {
  // The details are spread last, so a story can override the defaults, and time is set apart
  // because it is not one of them.
  const begin = (details = {}, time = Date.now()) =>
    new CaseStory(state, time, GP, { to: "rashes", patient: NHS_NUMBERS.usual, ...details });
  // The order of the keys matters: the expected names in the table below are written in it. Most
  // stories begin at the fixed time, but "called" begins a day earlier, which lets the filters by
  // date tell the two calls apart.
  const stories = {
    draft: begin({ assistant: "assistant" }).write("Itchy?"),
    waiting: begin().write("Itchy?").send(),
    claimed: begin().write("Itchy?").send().claim(),
    answered: begin().write("Itchy?").send().answer("Yes."),
    rated: begin().write("Itchy?").send().answer("Yes.").read().rate(4),
    training: begin({ training: true }).write("Itchy?").send().answer("Yes."),
    callBack: begin({ type: "CALL" }).call(true),
    called: begin({ type: "CALL" }, Date.now() - DAY)
      .call()
      .claim()
      .hangUp(),
    video: begin({ type: "VIDEO" }).call().claim().hangUp().answer("Yes."),
  };
  // Keeps just the case's id under each name, so that a list can be compared by names.
  return Object.fromEntries(Object.entries(stories).map(([name, { consultation }]) => [name, consultation.id]));
}

// Names are expected in the order of the stories, not in that of the answer. For example, with the
// end at 2026-01-06-0000 the call back of 10:00 that day is too late, and only "called", from the
// day before, remains.
test.each([
  [GP, "/doctor", "", "answered rated training video"],
  [GP, "/doctor", "training=false", "answered rated video"],
  [GP, "/doctor", "type=VIDEO", "video"],
  [GP, "/doctor", "outstanding=true&type=AllTypes", "waiting claimed called"],
  [GP, "/doctor", "drafts=true", "draft"],
  [GP, "/doctor", "missingOutcomes=true&training=&type=", "answered training video"],
  [GP, "/doctor", "from=2026-01-06-0000&to=2026-01-06-2359&type=CALL", "callBack"],
  [GP, "/doctor", "from=&to=2026-01-06-0000&inProgress=false&type=CALL", "called"],
  [GP, "/doctor", "from=&to=2026-01-10-2359&inProgress=true&type=CALL", "callBack called"],
  ["assistant", "/doctor", "drafts=true", "draft"],
  ["referrer", "/doctor", "outstanding=true", ""],
  ["specialist", "/specialist", "unclaimed=true", "waiting callBack"],
  ["specialist", "/specialist.html?id=1", "outstanding=true", "claimed called"],
  ["specialist", "/specialist", "outstanding=true&global=true", "waiting claimed called"],
  ["specialist", "/specialist", "drafts=true&global=true", ""],
  ["specialist", "/specialist", "outstanding=true&appId=doctor", ""],
  ["smartcard", "/specialist", "outstanding=true&global=true", ""],
])("%s at %s asks for %j and gets: %s", async (who, page, query, expected) => {
  const made = addOneOfEach(demo.state);
  await browser.signIn(who);
  await browser.get(page);
  // The limit is set high so that the cases made here are not cut off by others that the person
  // may have.
  const { cases } = (await browser.get(`/consultation?max=100&${query}`)).json as { cases: { id: number }[] };
  // Goes through the made cases and not the answer, so the demo's own cases in the list do not
  // disturb the comparison.
  const listed = Object.keys(made).filter((name) => cases.some(({ id }) => id === made[name]));
  expect(listed.join(" ")).toBe(expected);
});

test("the counters are those of the lists, and the call in progress is found", async () => {
  const { callBack } = addOneOfEach(demo.state);
  await browser.signIn(GP);
  // Messages and calls are counted apart: of the three outstanding cases, "waiting" and "claimed"
  // are messages and "called" is a call. The two unread messages are "answered" and "training", as
  // "rated" has been read.
  expect((await browser.get("/user/stats?training=true")).json).toEqual({
    calls: { live: 1, callback: 1, outstanding: 1, unread: 1 },
    messages: { outstanding: 2, unread: 2, drafts: 1, bookings: 0 },
  });
  // Without training cases, "answered" is the one unread message left.
  expect((await browser.get("/user/stats?training=false")).json).toMatchObject({ messages: { unread: 1 } });
  expect((await browser.post("/consultation/current")).json.call).toMatchObject({ id: callBack, status: "CALLED" });
});

test("a questionnaire without an answer comes on top of the inbox after 30 days, until it is sent again", async () => {
  await browser.signIn("referrer");
  const list = async (query = "") => (await browser.get<CaseListAnswer<CaseListEntry>>(`/consultation?${query}`)).json;
  const { cases, count } = await list("outstanding=true&max=99");
  // The fallback keeps the destructuring from throwing when no questionnaire has expired; the
  // checks on id below would then fail instead.
  const { id, questionnaire } = cases.find((each) => each.questionnaire?.isExpired) ?? {};
  // Gives how many cases have left the outstanding list since the start, and whether the
  // questionnaire's case leads the inbox. On the way it checks that the counters for calls and
  // messages add up to the length of that list.
  const places = async () => {
    const { calls, messages } = (await browser.get<CaseCounters>("/user/stats")).json;
    const waiting = await list("outstanding=true&max=99");
    expect(waiting.count).toBe((calls?.outstanding ?? 0) + (messages?.outstanding ?? 0));
    return [count - waiting.count, (await list()).cases[0]?.id === id];
  };
  // Its link has expired two days ago.
  vi.setSystemTime(dayjs(MORNING).add(27, "day").toDate());
  expect(await places()).toEqual([0, false]);
  // Two days had passed at the start, so 27 more make 29 and change nothing, while 28 make the
  // full 30: the case leaves the outstanding list and leads the inbox.
  vi.setSystemTime(dayjs(MORNING).add(28, "day").toDate());
  expect(await places()).toEqual([1, true]);
  expect((await browser.post(`/patients/interactions/resend/${questionnaire?.id}`)).json.caseId).toBe(id);
  // Sending it again keeps the same case and puts it back among the outstanding ones.
  expect(await places()).toEqual([0, false]);
});

test("a page of a list goes on where the last one ended", async () => {
  // The drafts lie an hour apart, so no two share a time that would leave their order open.
  for (const hours of [1, 2, 3, 4, 5]) {
    new CaseStory(demo.state, Date.now() - hours * HOUR, GP, { to: "rashes", patient: NHS_NUMBERS.usual });
  }
  await browser.signIn(GP);
  const page = async (offset: number) => {
    const { json } = await browser.get(`/consultation?drafts=true&offset=${offset}&max=2`);
    return (json.cases as { id: number }[]).map(({ id }) => id);
  };
  const pages = [await page(0), await page(2), await page(4)];
  expect(pages.map((ids) => ids.length)).toEqual([2, 2, 1]);
  // Five different ids over three pages mean that no draft was repeated or skipped.
  expect(new Set(pages.flat()).size).toBe(5);
});

test("bookings come by their time, and one that is due is told", async () => {
  await browser.signIn("referrer");
  const bookings = async () => (await browser.get("/consultation?bookings=true&max=20")).json.cases as BookingEntry[];
  const [now, soon, tomorrow] = await bookings();
  // bookingFrom counts minutes from midnight: 598 is 9:58, two minutes before the fixed time, and
  // 610 to 625 is 10:10 to 10:25. The first booking is thus under way and the second still to
  // come.
  expect(now).toMatchObject({ date: "2026-01-06", bookingFrom: 598, consultation: { type: "CALL" } });
  expect(now?.consultation.pin).toMatch(/^\d{6}$/);
  expect(soon).toMatchObject({ date: "2026-01-06", bookingFrom: 610, bookingTo: 625 });
  expect(tomorrow).toMatchObject({ date: "2026-01-07", specialist: { fullname: "Samuel Osei" } });

  const pushed: unknown[] = [];
  // The subscription must precede the request, since the message is pushed while that is being
  // answered.
  demo.state.topics.subscribe("/topic/users/1", (message) => pushed.push(message));
  expect((await browser.get("/consultation/currentBooking")).json).toMatchObject({ id: now?.id });
  expect(pushed).toEqual([{ type: "bookingInform" }]);
  // At noon neither of today's bookings is due any more, and the answer is an empty object rather
  // than an error.
  vi.setSystemTime(dayjs(MORNING).add(2, "hour").toDate());
  expect((await browser.get("/consultation/currentBooking")).json).toEqual({});
});

test("a booking is cancelled before it starts, by its own people", async () => {
  await browser.signIn("referrer");
  const bookings = async () =>
    (await browser.get("/consultation?bookings=true")).json as { cases: BookingEntry[]; count: number };
  const { cases, count } = await bookings();
  const cancel = (booking: BookingEntry | undefined) =>
    browser.post("/consultation/cancelBooking", { id: String(booking?.id) });

  // This booking began at 9:58, so it can no longer be cancelled.
  expect((await cancel(cases[0])).json).toEqual({ success: false, message: "The booking has already started." });
  expect((await cancel(cases[1])).json).toEqual({ success: true });
  // Cancelling twice is not a silent success: the second attempt is refused.
  expect((await cancel(cases[1])).json.success).toBe(false);
  // The count falls by exactly one, so the two refused attempts removed nothing.
  expect((await bookings()).count).toBe(count - 1);

  await browser.signIn("twostep");
  await browser.signIn("newphone");
  // The third booking has neither started nor been cancelled, so the 403 is down to the person who
  // asks.
  expect((await cancel(cases[2])).status).toBe(403);
});
