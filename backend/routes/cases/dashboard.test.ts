/*
 * Checks the numbers and lists on a specialist's dashboard against cases whose times are known to
 * the minute. Stories are set in the past and moved on with at(), and by() changes who acts, so
 * that averages, courses and orders can be told exactly. The results are then read through the
 * routes as the lead specialist. As the demonstration has cases of others, tests that see those
 * compare with a value from before or look only for their own ids.
 */
import { beforeEach, expect, test } from "vitest";
import type { CaseListAnswer } from "../../../src/js/common/records/cases/CaseListAnswer";
import type { CaseListEntry } from "../../../src/js/common/records/cases/CaseRecord";
import type { DashboardData, HistoricalCasesAnswer } from "../../../src/js/common/records/cases/DashboardData";
import { CaseStory } from "../../demo/CaseStory";
import { DAY } from "../../demo/caseParts";
import { demoPerson } from "../../demo/people";
import { type Browser, type Demo, startDemo } from "../../testing";

const MINUTE = 60_000;

let demo: Demo;
let lead: Browser;

/** Who has had no cases yet. */
beforeEach(async () => {
  demo = await startDemo();
  lead = await demo.signedIn("lead", "/specialist?id=1");
});

/**
 * The referrer writes the case, but the specialist's steps are the lead's until a test calls by()
 * with somebody else.
 */
const begin = (time: number, details = {}) =>
  new CaseStory(demo.state, time, "granarygp", { patient: "9000003601", to: "rashes", ...details }).by("lead");

const dashboard = async (period = "Beginning") => {
  const url = `/api/specialist/dashboardData?additionInfo=true&completedCasesPeriod=${period}`;
  return (await lead.get(url)).json as DashboardData;
};

// Claimed after 10 minutes, dialled after 15 and hung up after 20: the 5 minutes of talking count,
// not the 10 since the claim or the 20 since the call was asked for.
test("a specialist's headline counts the minutes in which they talked, and no training", async () => {
  const begun = Date.now() - 3 * DAY;
  const call = begin(begun, { type: "CALL" })
    .call(true)
    .at(begun + 10 * MINUTE)
    .claim()
    .at(begun + 15 * MINUTE)
    .happens(({ calls, specialist }) => specialist !== undefined && calls.dial(specialist))
    .at(begun + 20 * MINUTE)
    .hangUp()
    .answer("Use the cream.");
  expect((await dashboard()).headline?.calls?.totalMinutes).toBe(5);
  // A call-back that is asked for two days later must not stretch the time of the call that is
  // over.
  call.at(begun + 2 * DAY).callBack();
  begin(begun, { training: true }).write("An itching rash.").send().answer("Use the cream.");
  // One training case is answered and one is only claimed, so training would show in both of the
  // counts below.
  begin(begun, { training: true }).write("An itching rash.").send().claim();
  expect((await dashboard()).headline).toMatchObject({
    calls: { totalMinutes: 5 },
    completedCases: { totalCount: 1 },
    outstandingCases: { totalCount: 0 },
  });
});

// A colleague claims the case on the first day. The lead gets it two days later and answers after
// 30 minutes, so the average is 30 and not two days more.
test("a specialist's time for a report begins when the case becomes theirs, not with a colleague's claim", async () => {
  const begun = Date.now() - 3 * DAY;
  const claimedBefore = () => begin(begun).write("An itching rash.").send().by("specialist").claim();
  const later = begun + 2 * DAY;
  const finish = (story: CaseStory) => story.at(later + 30 * MINUTE).answer("Use the cream.");
  finish(claimedBefore().release().at(later).by("lead").claim());
  const average = async () => (await dashboard()).headline?.reports?.avgCompletionInMins;
  expect(await average()).toBe(30);
  // The colleague answers this one and the lead only amends it. If it counted as the lead's
  // report, the average would be far from 30.
  finish(claimedBefore())
    .at(later + DAY / 2)
    .by("lead")
    .amend("Twice a day.");
  expect(await average(), "a colleague's report with an addendum").toBe(30);
});

test("a specialist's headline counts the bookings that are to come", async () => {
  const { consultation } = begin(Date.now()).write("An itching rash.").send();
  // One booking is a day ago and one a day ahead; only the second is counted.
  for (const from of [Date.now() - DAY, Date.now() + DAY]) {
    const specialist = demoPerson(demo.state, "lead");
    demo.state.bookings.add({ from, to: from + 15 * MINUTE, specialist, consultation });
  }
  expect((await dashboard()).headline?.bookings?.totalCount).toBe(1);
});

// In both cases the one who answers last isn't the one who was rated. By the latest specialist the
// score would be 1, and by both ratings 2.5; the lead's own answer got 4.
test("a specialist's score has the stars for their own answers, whoever has the case since", async () => {
  const answer = (who: string) =>
    begin(Date.now() - DAY)
      .by(who)
      .write("An itching rash.")
      .send()
      .answer("Use the cream.");
  answer("lead").rate(4).ask("For how long?").by("specialist").answer("Two weeks.");
  answer("specialist").rate(1).ask("For how long?").by("lead").answer("Two weeks.");
  expect((await dashboard()).headline?.score?.averageRating).toBe(4);
});

// Each order is tried upwards and downwards. The call-back is 10 minutes old, between cases of 15
// and 5 minutes, so neither direction would put it first by its time alone.
test.each(["latestCase", "dateCreated", "dateUpdated", "urgent"])(
  "a call-back that waits comes first in the shared inbox, and before it is dialled in the worklist, by %s",
  async (sortType) => {
    const now = Date.now();
    const write = (minutesAgo: number) =>
      begin(now - minutesAgo * MINUTE)
        .write("An itching rash.")
        .send();
    write(15).claim();
    write(15);
    const callback = begin(now - 10 * MINUTE, { type: "CALL" }).call(true);
    write(5);
    const { id } = callback.consultation;
    for (const orderType of ["asc", "desc"]) {
      const url = `/api/specialist/dashboardShareInbox?sortType=${sortType}&orderType=${orderType}`;
      const { unclaimedCases } = (await lead.get(url)).json as DashboardData;
      // Another one waits in the demonstration.
      expect(unclaimedCases?.items.slice(0, 2).map((each) => each.id)).toContain(id);
    }
    // Claimed but not dialled yet, it has to come before the older case that was claimed at the
    // start.
    callback.claim();
    const { json } = await lead.get("/api/specialist/dashboardData?incompleteCases=true");
    expect((json as DashboardData).incompleteCases?.items[0]?.id).toBe(id);
  },
);

// Age alone would give longest, urgent, recent and then the call-back, which is the newest. The
// expected order differs from that at the start, so both rules of precedence are put to the test.
test("the worklist has call-backs first, then urgent cases, then the longest wait, over all its pages", async () => {
  const now = Date.now();
  const claimed = (minutesAgo: number, to = "rashes") =>
    begin(now - minutesAgo * MINUTE, { to })
      .write("An itching rash.")
      .send()
      .claim().consultation.id;
  const [recent, longest, urgent] = [claimed(5), claimed(30), claimed(10, "blisters")];
  const callback = begin(now, { type: "CALL" }).call(true).claim().consultation.id;
  const order = [callback, urgent, longest, recent];
  const idsIn = (items: { id: unknown }[] = []) => items.map(({ id }) => id);

  const page = async (offset: number) =>
    (await lead.get<CaseListAnswer<CaseListEntry>>(`/consultation?outstanding=true&max=3&offset=${offset}`)).json.cases;
  // With pages of three the fourth case is on the second page. The order holds only if the whole
  // list is sorted before it is cut.
  expect(idsIn([...(await page(0)), ...(await page(3))])).toEqual(order);
  const { json } = await lead.get<DashboardData>("/api/specialist/dashboardFetchMoreData?fromType=Incomplete");
  expect(idsIn(json.incompleteCases?.items)).toEqual(order);
});

test("the course of completed cases keeps each in its day, whatever is asked or passed on later, and no training", async () => {
  const begun = Date.now() - 3 * DAY;
  const last = async () => {
    const { counts, serviceCounts } = (await dashboard()).completedCases ?? {};
    // The last entry is today's and the fourth from the end that of three days ago, when the case
    // is answered. Both are 1 although nothing is completed today, as the course is a running
    // total.
    return [counts?.at(-4), counts?.at(-1), Number(serviceCounts?.at(-1))];
  };
  // The service has completed cases of its own in the demonstration, so its number is compared
  // with the one from before.
  const [, , before = 0] = await last();
  begin(begun, { training: true }).write("An itching rash.").send().answer("Use the cream.");
  const story = begin(begun).write("An itching rash.").send().answer("Use the cream.");
  expect(await last()).toEqual([1, 1, before + 1]);
  // Neither a further question nor passing the case on takes the completed case out of the day it
  // was first answered.
  story.at(begun + DAY).ask("For how long?");
  expect(await last()).toEqual([1, 1, before + 1]);
  story.at(begun + 2 * DAY).redirect("For the heart first.", "chestPain");
  expect(await last()).toEqual([1, 1, before + 1]);
});

test("the latest reports begin with one that was just sent, however old its case is, and it can be taken back", async () => {
  // An hour for taking a report back, so that the one sent 15 minutes ago is also still within it.
  demo.state.undoTime = 60 * MINUTE;
  const now = Date.now();
  const write = (minutesAgo: number) =>
    begin(now - minutesAgo * MINUTE)
      .write("An itching rash.")
      .send();
  const send = async (minutesAgo: number) => {
    // These cases are 600 minutes old, far older than the others; by the age of the case their
    // reports would come last.
    const { consultation } = write(600).claim();
    const { id } = consultation;
    await lead.post("/consultation/summary", { id: String(id), outcome: "1", fields_5130: "Use the cream." });
    // Moves what the journal has about the case back in time, as the route could only send the
    // report now.
    demo.state.journal.age(consultation, minutesAgo * MINUTE);
    return id;
  };
  const answered = [5, 10, 20, 30].map((minutesAgo) => write(minutesAgo).answer("Use the cream.").consultation.id);
  const waiting = await send(15);
  const sent = await send(0);

  const latest = async () => (await dashboard()).recentCompletedCases?.map(({ id }) => id);
  // By the age of the reports this is 5, 10, 15, 20 and 30 minutes. The list has five places, so
  // the new report pushes out the last one, which returns when the new one is taken back.
  const others = [...answered.slice(0, 2), waiting, ...answered.slice(2)];
  expect(await latest()).toEqual([sent, ...others.slice(0, 4)]);
  expect((await lead.post(`/consultation/undoSummary/${sent}`)).json.success).toBe(true);
  expect(await latest()).toEqual(others);
});

// Three cases: one that the lead answered and passed on, one that a colleague did the same with,
// and one whose further question is still open.
test("specialists find a case that they have answered once another service has it, and no other one that is open", async () => {
  const begun = Date.now() - DAY;
  const write = () => begin(begun).write("An itching rash.").send();
  const passedOn = write().redirect("For the heart first.", "chestPain");
  const { id } = passedOn.consultation;
  const colleagues = write().by("specialist").redirect("For the heart first.", "chestPain").consultation.id;
  const asked = write().answer("Use the cream.").ask("For how long?").consultation.id;
  const found = async (type: string) => {
    const { json } = await lead.post("/api/specialist/historicalCases", { keyword: "9000003601", type, max: "100" });
    const { items = [] } = json as HistoricalCasesAnswer;
    expect(
      items.filter((each) => each.respondBeforeDate),
      "late is only what waits for the reader",
    ).toEqual([]);
    const ids = items.map((each) => each.id);
    // Says for each of the three whether it was found, in that order, and leaves out what else the
    // demonstration has for this patient.
    return [id, colleagues, asked].map((each) => ids.includes(each));
  };
  const everywhere = async () => [await found("MyCaseOnly"), await found("AllService")];
  // The first row is for the lead's own cases, the second for the whole service. The colleague's
  // case is only in the second, the open one in neither.
  const expected = [
    [true, false, false],
    [true, true, false],
  ];
  expect(await everywhere()).toEqual(expected);
  // An answer from the other service must not change who finds the case, and the lead can still
  // open it.
  passedOn.by("smartcard").answer("Harmless.");
  expect(await everywhere(), "answered there, too").toEqual(expected);
  expect((await lead.get(`/consultation/call?id=${id}`)).status).toBe(200);
});
