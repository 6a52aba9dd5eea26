/*
 * Stages cases at fixed moments of March 2019 and checks what the reporting routes then say of
 * them, for the service and for the practice. A CaseStory moves a case along step by step and
 * changes demo.state as it goes, while askService and askPractice post to the routes as signed-in
 * people. The figures are worked out from that state on request, so several tests ask, let more
 * happen and ask again to see which numbers move. Each test starts with a demonstration of its
 * own, so nothing carries over.
 */
import { beforeEach, expect, test } from "vitest";
import type { DashboardData } from "../../../src/js/common/records/cases/DashboardData";
import type { AnalyticsCasePage } from "../../../src/js/common/records/figures/AnalyticsCases";
import type {
  OutcomeFlowResult,
  PracticeAnalyticsResult,
  ServiceAnalyticsResult,
} from "../../../src/js/common/records/figures/AnalyticsResult";
import type {
  PracticeReferrerStatistics,
  ServiceReferrerStatistics,
} from "../../../src/js/common/records/figures/ReferrerStatistics";
import { CaseStory } from "../../demo/CaseStory";
import { type ChoiceName, choose } from "../../demo/caseParts";
import { ORGANISATIONS, SERVICES } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import { deliver } from "../../state/cases/reporting";
import { type Browser, type Demo, startDemo } from "../../testing";

const DERMATOLOGY = "/api/admin/hospitals/1/departments/1";
const PRACTICE = ORGANISATIONS.granaryRoad.id;

/** Where the usual patient lives. */
const ORCHARD_ROAD = { lat: 54.9784, lng: -2.1158 };

/**
 * All three are replaced before each test. Stories write into demo.state directly, so a browser
 * kept from an earlier demo would ask about other data.
 */
let demo: Demo;
let analyst: Browser;
let practiceAnalyst: Browser;

beforeEach(async () => {
  demo = await startDemo();
  analyst = await demo.signedIn("analyst", "/services?id=1");
  practiceAnalyst = await demo.signedIn("figures", `/practices?id=${PRACTICE}`);
});

/** A month before the demonstration's own cases; its last day is the first one of summer time. */
const march = (day: number, time: string) => new Date(`2019-03-${String(day).padStart(2, "0")}T${time}Z`).getTime();
/**
 * Day first, as shown to people; askService and askPractice turn the dates round where a route
 * wants ISO. With "false" training cases stay out.
 */
const PERIOD = { from: "01/03/2019", to: "31/03/2019", training: "false" };

/**
 * The fields of CaseStory's fourth argument, all optional, so that a test names only what differs
 * from the usual case.
 */
type Beginning = Partial<ConstructorParameters<typeof CaseStory>[3]> & { to?: ChoiceName };

/**
 * beginning is spread last, so a patient or pathway given there replaces the usual one. The case
 * is not sent yet; write does that for texts.
 */
const begin = (time: number, { type = "TEXT", ...beginning }: Beginning = {}) =>
  new CaseStory(demo.state, time, "granarygp", { patient: "9000003601", to: "rashes", type, ...beginning });
const write = (time: number, beginning?: Beginning) => begin(time, beginning).write("An itching rash.").send();

const idOf = (who: string) => String(demoPerson(demo.state, who).id);
/**
 * "01/03/2019" becomes "2019-03-01".
 */
const isoDate = (shown: string) => shown.split("/").reverse().join("-");

/**
 * Without a path it asks for the general figures, which take ISO dates; with one, such as
 * "outcomes", it uses the service's own routes, which take the shown form. An empty list of people
 * is sent as an empty text, which the routes read as nobody.
 */
async function askService<Answer = ServiceAnalyticsResult>(
  path = "",
  people = ["specialist", "lead"],
  period = PERIOD,
) {
  const specialistIds = people.map(idOf).join();
  const { json } = path
    ? await analyst.post(`${DERMATOLOGY}/${path}/statistics`, { ...period, specialistIds })
    : await analyst.post("/api/admin/statistics/departments/1", {
        ...period,
        from: isoDate(period.from),
        to: isoDate(period.to),
        specialistIds,
      });
  return json as Answer;
}

/**
 * The ISO dates must follow the spread of PERIOD, or the shown ones would be sent and refused.
 */
async function askPractice(people = ["granarygp", "granarypartner"]) {
  const { json } = await practiceAnalyst.post(`/api/admin/statistics/practices/${PRACTICE}`, {
    ...PERIOD,
    from: isoDate(PERIOD.from),
    to: isoDate(PERIOD.to),
    doctorIds: people.map(idOf).join(),
  });
  return json as PracticeAnalyticsResult;
}

/**
 * Zeros are left out, so a toEqual on the result also proves that nobody else has a figure.
 */
const byName = <Entry extends { doctor: string }>(list: Entry[], figure: keyof Entry) =>
  Object.fromEntries(list.filter((each) => each[figure] !== 0).map((each) => [each.doctor, each[figure]]));

/** One that was answered, one that waits, one for training; a call with an answer, one without, one that was given up. */
function aWeek(): void {
  // The only completed case of the week: sent on the 4th, answered on the 5th, with four stars.
  write(march(4, "10:15:00")).at(march(5, "09:00:00")).claim().answer("Use the cream.").rate(4);
  write(march(6, "10:45:00"));
  write(march(7, "12:00:00"), { training: true });
  const call = () => begin(march(6, "11:00:00"), { type: "CALL" }).call();
  // It rings for 30 seconds and lasts 300, which are the averages expected below. The lead takes
  // it but writes no report, so it stays open.
  call().at(march(6, "11:00:30")).by("lead").claim().at(march(6, "11:05:30")).hangUp();
  // Nobody takes this call, so it is a missed one. The next is broken off by its requester and
  // does not count as missed.
  call().happens(({ calls }) => calls.leave());
  call().happens(({ calls, requester }) => calls.interrupt(requester));
}

test("a service's cases are counted by type, by what became of them and by who dealt with them", async () => {
  aWeek();
  const figures = await askService();
  // The waiting text has no specialist, so it is missing from textConsultationCount but counts as
  // incomplete. Four stars appear as 4 / 5 * 100 = 80 in the monthly series, and one missed call
  // beside one that was taken gives 50.
  expect(figures).toMatchObject({
    ...{ callConsultationCount: 1, callConsultationCompletedCount: 0, callConsultationIncompletedCount: 1 },
    ...{ textConsultationCount: 1, textConsultationCompletedCount: 1, textConsultationIncompletedCount: 1 },
    ...{ averageCallWaitDurationInSecs: 30, averageCallDurationInSecs: 300, averageVideoDurationInSecs: null },
    ...{ callNotConnectedCount: 1, averageRating: 4 },
    monthlyAverageCallWaitDuration: [{ date: "01-03-2019", averageCallWait: 30 }],
    monthlyAverageRating: [{ averageRating: 80 }],
    monthlyAverageUnconnectedCallCount: [{ notConnectedCalls: 50 }],
  });
  expect(byName(figures.casesBySpecialists, "completed")).toEqual({ "Samuel Osei": 1 });
  expect(byName(figures.incompleteCasesBySpecialists, "incomplete")).toEqual({ "<Unassigned>": 1, "Tomas Varga": 1 });
  // The course starts with the first case, on the 4th, not with the period. Completed is a running
  // total and incomplete is what is open that day: 0/1, then 1/0 after the answer, then 1/2 once
  // the second text and the lead's call are open.
  const course = figures.caseStatistics.map(({ completed, incomplete }) => `${completed}/${incomplete}`);
  expect(course.slice(0, 4)).toEqual(["0/1", "1/0", "1/2", "1/2"]);
  expect(figures.casesByHours.find(({ hour }) => hour === 11)).toMatchObject({ count: 3, max: 3 });

  expect(await askService("", ["specialist", "lead"], { ...PERIOD, training: "true" })).toMatchObject({
    textConsultationCount: 0,
    textConsultationIncompletedCount: 1,
  });
});

test("only the people named are counted, and what nobody has taken with each of them", async () => {
  aWeek();
  // The missed call belongs to nobody, so it is counted for the lead although the lead never had
  // it.
  const lead = await askService("", ["lead"]);
  expect(lead).toMatchObject({ callConsultationCount: 1, textConsultationCount: 0, callNotConnectedCount: 1 });
  expect(lead.casesBySpecialists.map(({ doctor }) => doctor)).toEqual(["Tomas Varga"]);
  expect(await askService("", [])).toMatchObject({ callConsultationCount: 0, casesBySpecialists: [] });

  // The practice counts what it sent, taken or not: three calls and two texts, where the service
  // has one of each for the same week.
  expect(await askPractice()).toMatchObject({ callConsultationCount: 3, textConsultationCount: 2 });
  const nobody = await askPractice([]);
  expect(nobody).toMatchObject({ callConsultationCount: 0, textConsultationIncompletedCount: 0, casesByDoctors: [] });
  // The doctors on offer do not depend on who was chosen, and removed ones stay among them.
  const removed = nobody.doctors.filter((each) => each.isDoctor && each.removed);
  expect(removed).not.toEqual([]);
});

test("days are London's, and a case counts as completed in the period in which it was", async () => {
  // Summer time began on the 31st.
  write(march(31, "22:30:00")).at(march(31, "23:30:00")).claim().answer("Use the cream.");
  // In London the case was sent at 23:30 on 31 March and answered at 00:30 on 1 April, so the
  // border between the periods lies between the two steps.
  const april = { ...PERIOD, from: "01/04/2019", to: "30/04/2019" };
  const counts = async (period: typeof PERIOD) => {
    const figures = await askService("", ["specialist"], period);
    const { textConsultationCount, textConsultationCompletedCount, textConsultationIncompletedCount } = figures;
    return [textConsultationCount, textConsultationCompletedCount, textConsultationIncompletedCount];
  };
  // Although asked after the answer, March still shows the case as sent and open; April shows it
  // as completed but not as sent.
  expect([await counts(PERIOD), await counts(april)]).toEqual([
    [1, 0, 1],
    [0, 1, 0],
  ]);
  // A period ends at the midnight after its last day, so one from 1 March to 28 February begins
  // and ends at the same moment and is empty.
  const dayBefore = { ...PERIOD, to: "28/02/2019" };
  expect((await askService("", ["specialist"], dayBefore)).caseStatistics).toEqual([]);
});

test("a case that went on to another service stays with whoever reported on it here", async () => {
  write(march(4, "10:00:00")).at(march(5, "10:00:00")).redirect("For the heart first.", "chestPain");
  const figures = await askService();
  expect(figures).toMatchObject({ textConsultationCompletedCount: 1, textConsultationIncompletedCount: 0 });
  expect(byName(figures.casesBySpecialists, "completed")).toEqual({ "Samuel Osei": 1 });
});

test("stars are for the service whose answer got them, wherever the case has been or goes", async () => {
  // The two stars are given while the case is still with the chest pain service, before it comes
  // here.
  const call = begin(march(6, "11:00:00"), { type: "CALL", to: "chestPain" }).call().claim().hangUp();
  // For the call.
  call.rate(2).redirect("For the skin first.", "rashes").claim().answer("Use the cream.");
  const asked = write(march(4, "10:00:00")).at(march(5, "10:00:00")).answer("Use the cream.").rate(4);
  asked.ask("And her heart?").redirect("For the heart.", "chestPain").claim().answer("All is well.");
  // Here the service only passed the case on; its single star is for the answer given elsewhere.
  const passedOn = write(march(4, "11:00:00")).redirect("For the heart first.", "chestPain").claim().answer("Rest.");
  passedOn.rate(1);

  const { averageRating, monthlyAverageRating } = await askService();
  // Only the 4 remains. With all three ratings the average would be 7 / 3, about 2.3.
  expect([averageRating, monthlyAverageRating]).toEqual([4, [{ averageRating: 80 }]]);
  const cases = { ...PERIOD, caseType: "TEXT", type: "assigned", specialistIds: idOf("specialist") };
  const { items } = (await analyst.post(`${DERMATOLOGY}/cases`, cases)).json as AnalyticsCasePage;
  // A lookup gives undefined for a case without stars and also for one that is not listed; either
  // way no other service's rating shows.
  const ratings = new Map(items.map(({ id, rating }) => [id, rating]));
  expect([call, asked, passedOn].map(({ consultation }) => ratings.get(consultation.id))).toEqual([
    undefined,
    4,
    undefined,
  ]);
});

test("a call counts for who took it, at the service where they did", async () => {
  const talk = (to: ChoiceName, who?: string) => {
    const call = begin(march(6, "11:00:00"), { type: "CALL", to }).call().at(march(6, "11:00:30"));
    return (who ? call.by(who) : call).claim().at(march(6, "11:05:30")).hangUp();
  };
  // Four calls follow: one given back, one given back and then retracted, one sent on to chest
  // pain, and one taken there that comes here afterwards.
  talk("rashes", "lead").release();
  const takenBack = talk("rashes", "lead").release();
  takenBack.happens((consultation) => consultation.retract(consultation.requester));
  const lead = demoPerson(demo.state, "lead");
  const chestPain = { choice: choose(demo.state, "chestPain") };
  talk("rashes", "lead").happens(({ exchange }) => exchange.sendOn(lead, chestPain));
  talk("chestPain").redirect("For the skin first.", "rashes");
  const countsOf = async (...people: string[]) => {
    const figures = await askService("", people);
    const { callConsultationCount, textConsultationCount, callNotConnectedCount, averageCallWaitDurationInSecs } =
      figures;
    const open = byName(figures.incompleteCasesBySpecialists, "incomplete");
    return [callConsultationCount, textConsultationCount, callNotConnectedCount, averageCallWaitDurationInSecs, open];
  };
  // The three calls the lead took here count wherever their cases went. Open are the released case
  // and the one redirected from chest pain, but neither the retracted one nor the one sent on.
  expect(await countsOf("lead")).toEqual([3, 0, 0, 30, { "<Unassigned>": 2 }]);
  takenBack.happens((consultation) => consultation.becomeWritten()).send();
  // Sent again in writing, the retracted case waits here too, so 2 open cases become 3 while its
  // call still counts.
  expect(await countsOf("lead")).toEqual([3, 0, 0, 30, { "<Unassigned>": 3 }]);
  // Without calls there is no average, hence null instead of 0. The call taken at chest pain does
  // not count here.
  expect(await countsOf("specialist")).toEqual([0, 0, 0, null, { "<Unassigned>": 3 }]);
});

test("a call that still rings, or waits to be called back, is none that was missed, nor is it in their list", async () => {
  const call = (isCallback = false) => begin(march(6, "11:00:00"), { type: "CALL" }).call(isCallback);
  const missed = call().happens(({ calls }) => calls.leave()).consultation;
  call();
  call(true);
  const figures = await askService();
  // Neither the ringing call nor the waiting call-back enters the share, so it is 1 of 1, or 100.
  expect(figures).toMatchObject({
    callNotConnectedCount: 1,
    monthlyAverageUnconnectedCallCount: [{ notConnectedCalls: 100 }],
  });
  expect(byName(figures.incompleteCasesBySpecialists, "incomplete")).toEqual({ "<Unassigned>": 1 });
  const asked = { ...PERIOD, caseType: "CALLALL", type: "unassigned", specialistIds: idOf("lead") };
  const { json } = await analyst.post(`${DERMATOLOGY}/cases`, asked);
  expect(json).toMatchObject({ unassignedCount: 1, items: [{ id: missed.id }] });

  // For a call-back nobody was rung who could have missed it.
  call(true).happens(({ calls }) => calls.expireCallback());
  // The expired call-back raises the total to 2, yet the specialist's own number stays at 1.
  const { callNotConnectedCount, notConnectedCasesBySpecialists } = await askService();
  expect([callNotConnectedCount, byName(notConnectedCasesBySpecialists, "notConnected")]).toEqual([
    2,
    { "Samuel Osei": 1 },
  ]);
});

test("a missed call is one also when its referrer has written instead, whoever answers that", async () => {
  const call = begin(march(6, "11:00:00"), { type: "CALL" })
    .call()
    .happens(({ calls }) => calls.leave());
  const { consultation } = call;
  // When people is left out, undefined is passed on and askService falls back on its default. The
  // list is asked for the specialist in either case.
  const missed = async (people?: string[]) => {
    const figures = await askService("", people);
    const asked = { ...PERIOD, caseType: "CALLALL", type: "unassigned", specialistIds: idOf("specialist") };
    const { unassignedCount, items } = (await analyst.post(`${DERMATOLOGY}/cases`, asked)).json as AnalyticsCasePage;
    return [figures.callNotConnectedCount, unassignedCount, items.map(({ id, type }) => [id, type])];
  };
  // The count, the length of the list and its one entry must agree, and the type stays CALL even
  // after the case has become written.
  const once = [1, 1, [[consultation.id, "CALL"]]];
  expect(await missed()).toEqual(once);
  call.happens((each) => each.becomeWritten());
  expect(await missed()).toEqual(once);
  call.write("An itching rash.").send().by("lead").claim().answer("Use the cream.");
  expect(await missed(["specialist"])).toEqual(once);
  expect(await askService()).toMatchObject({ callConsultationCount: 0, textConsultationCount: 1 });
});

test("what was completed stays in the figures of its day, whatever is asked later", async () => {
  const story = write(march(4, "10:00:00")).at(march(4, "12:00:00")).claim().answer("Use the cream.");
  const countsOf = async (from: string, to: string) => {
    const period = { ...PERIOD, from: `${from}/03/2019`, to: `${to}/03/2019` };
    const figures = await askService("", ["specialist", "lead"], period);
    const done = byName(figures.casesBySpecialists, "completed");
    const open = byName(figures.incompleteCasesBySpecialists, "incomplete");
    const course = figures.caseStatistics.map(({ completed, incomplete }) => `${completed}/${incomplete}`).join(" ");
    return [figures.textConsultationCompletedCount, done, figures.textConsultationIncompletedCount, open, course];
  };
  // How the 4th must look from now on, whatever happens on later days.
  const fourth = [1, { "Samuel Osei": 1 }, 0, {}, "1/0"];
  expect(await countsOf("04", "04")).toEqual(fourth);

  story.at(march(6, "10:00:00")).ask("For how long?");
  expect(await countsOf("04", "04")).toEqual(fourth);
  // The question opens the case again without a specialist, but takes nothing from the completion
  // two days earlier.
  expect(await countsOf("04", "06")).toEqual([1, { "Samuel Osei": 1 }, 1, { "<Unassigned>": 1 }, "1/0 1/0 1/1"]);
  expect(await askPractice()).toMatchObject({ textConsultationCompletedCount: 1, textConsultationIncompletedCount: 1 });

  story.at(march(7, "10:00:00")).by("lead").claim().answer("Two weeks.");
  expect(await countsOf("04", "04")).toEqual(fourth);
  // The running total begins anew with each period: the 6th shows 0/1 although the case had been
  // completed on the 4th.
  expect(await countsOf("06", "07")).toEqual([1, { "Tomas Varga": 1 }, 0, {}, "0/1 1/0"]);
  // One case was completed by two people in turn. Each of them gets 1, but the total and the
  // course count the case once and do not reach 2.
  expect(await countsOf("04", "07")).toEqual([
    ...[1, { "Samuel Osei": 1, "Tomas Varga": 1 }, 0, {}],
    "1/0 1/0 1/1 1/0",
  ]);

  // The practice did not wait for it.
  story.at(march(8, "10:00:00")).beginAddendum().at(march(10, "10:00:00")).answer("Or three.");
  // The 9th lies between the start of the addendum and its answer.
  expect((await askPractice()).caseStatistics.find(({ date }) => date === "09-03-2019")).toMatchObject({
    incomplete: 0,
  });
});

test("a report is its specialist's work of the day on which it was finished, however long its referral takes", async () => {
  // The report is finished on the 4th, but the referral is not delivered until the 6th.
  const story = write(march(4, "10:00:00")).at(march(4, "12:00:00")).claim().refer("We will see her.");
  const figuresOf = async () => {
    const { casesBySpecialists, incompleteCasesBySpecialists, caseStatistics } = await askService();
    const course = caseStatistics.slice(0, 6).map(({ completed, incomplete }) => `${completed}/${incomplete}`);
    return [byName(casesBySpecialists, "completed"), byName(incompleteCasesBySpecialists, "incomplete"), ...course];
  };
  const finished = [{ "Samuel Osei": 1 }, {}, "1/0", "1/0", "1/0", "1/0", "1/0", "1/0"];
  expect(await figuresOf()).toEqual(finished);
  // For the practice the case stays open until delivery, so here the two sides differ on purpose.
  expect(await askPractice()).toMatchObject({ textConsultationIncompletedCount: 1 });
  story.at(march(6, "10:00:00")).happens((consultation) => deliver(demo.state, consultation));
  expect(await figuresOf()).toEqual(finished);
  expect(await askPractice()).toMatchObject({ textConsultationIncompletedCount: 0 });
});

test("hours on call are those of the rota, without what lies over each other", async () => {
  const slot = { specialist: demoPerson(demo.state, "lead"), date: "2019-03-05" };
  // 9:00 to 12:00 and 11:00 to 13:30 overlap, so together they make 4.5 hours and not 5.5.
  demo.state.rota.add({ ...slot, dailyMinutesFrom: 9 * 60, dailyMinutesTo: 12 * 60 });
  demo.state.rota.add({ ...slot, dailyMinutesFrom: 11 * 60, dailyMinutesTo: 13 * 60 + 30, serviceId: 1 });
  // An end at 23:59 comes out as midnight, so this is 2 hours and the sum 6.5. The hour for
  // service 2 below is left out.
  demo.state.rota.add({ ...slot, dailyMinutesFrom: 22 * 60, dailyMinutesTo: 24 * 60 - 1 });
  demo.state.rota.add({ ...slot, dailyMinutesFrom: 14 * 60, dailyMinutesTo: 15 * 60, serviceId: 2 });
  write(march(1, "10:00:00"));
  expect(byName((await askService()).rotaBySpecialists, "hours")).toEqual({ "Tomas Varga": 6.5 });
});

test("hours that were worked stay when their series is deleted, and when their specialist leaves", async () => {
  const { memberships, rota } = demo.state;
  const lead = demoPerson(demo.state, "lead");
  // Four days within the period and one far ahead, to tell hours that were worked from those still
  // to come.
  const days = ["2019-03-04", "2019-03-05", "2019-03-06", "2019-03-07", "2030-03-05"];
  const duty = { specialist: lead, dailyMinutesFrom: 9 * 60, dailyMinutesTo: 10 * 60, serviceId: 1 };
  rota.addSeries(days.map((date) => ({ ...duty, date })));
  const hours = async () => byName((await askService()).rotaBySpecialists, "hours")["Tomas Varga"];
  expect(await hours()).toBe(4);

  const manager = await demo.signedIn("manager", "/services?id=1");
  // Deleting from the 4th removes that day and the one in 2030, while the 5th, 6th and 7th remain
  // as worked.
  await manager.post(`/specialist/removeSchedule/${rota.of(lead, "2019-03-04", 1)[0]?.id}`);
  expect(await hours(), "without the day that was chosen").toBe(3);
  expect(rota.of(lead, "2030")).toEqual([]);

  // There must be a future day again, or the last expectation would hold without anything being
  // removed.
  rota.add({ ...duty, date: "2030-03-06" });
  // The same hour without a service; the holiday on the 6th has to take away both entries.
  rota.add({ ...duty, date: "2019-03-06", serviceId: undefined });
  const holidays = [{ startDate: "2019-03-06", endDate: "2019-03-06" }];
  memberships.change(lead, SERVICES.dermatology, { roles: { holidays } });
  expect(await hours(), "without a holiday").toBe(2);
  expect((await manager.delete(`${DERMATOLOGY}/specialists/${lead.id}`)).status).toBe(200);
  expect(await hours()).toBe(2);
  expect(rota.of(lead, "2030")).toEqual([]);
});

test("outcomes are followed by day and pathway, from the day on which they count", async () => {
  const answer = (day: number, to: ChoiceName, outcome: string) =>
    write(march(day, "09:00:00"), { to }).at(march(day, "10:00:00")).claim().answer("Use the cream.", outcome);
  answer(4, "rashes", "Advice given");
  answer(5, "rashes", "Advice given");
  answer(5, "nails", "Advice given");
  answer(5, "nails", "Outpatient appointment");
  const service = demo.state.services.withId(1);
  if (!service) throw new Error("There is no dermatology.");
  // The date is set after the answers were given, so the figures have to apply it when they are
  // asked for.
  const specialistOutcomes = service.specialistOutcomes?.map((outcome) =>
    outcome.name === "Outpatient appointment" ? { ...outcome, effectiveDate: "06/03/2019" } : outcome,
  );
  demo.state.services.save({ ...service, specialistOutcomes });

  const { data, so, pathways } = await askService<OutcomeFlowResult>("outcomes");
  const fifth = data.find(({ date }) => date === "05-03-2019");
  // These are the day's own numbers by pathway, while soc adds up: 1 on the 4th and 2 on the 5th
  // make 3. The outpatient answer came a day before its outcome counts, so it gives 0, yet its
  // name is still listed.
  expect(fifth?.so["Advice given"]).toEqual({ 11: 1, 13: 1 });
  expect(fifth?.soc).toMatchObject({ "Advice given": 3, "Outpatient appointment": 0 });
  expect(so).toContain("Outpatient appointment");
  expect(pathways.map(({ id }) => id)).toEqual([11, 12, 13]);
});

test("managers see where cases come from and go to, and specialists which are their own", async () => {
  aWeek();
  const { casesByPractices, casesByDoctors, casesByLatLngs } = await askService<ServiceReferrerStatistics>("referrer");
  const practice = expect.objectContaining({ name: "Granary Road Surgery", lat: 54.981 });
  // Both texts and all three calls, without the training case.
  expect(casesByPractices).toEqual([{ practice, count: 5 }]);
  expect(casesByDoctors).toEqual([{ doctor: { fullname: "Yasmin Qureshi", practice: expect.any(String) }, count: 5 }]);
  // This street is on no map.
  expect(casesByLatLngs).toEqual([]);

  const asked = { ...PERIOD, doctorIds: idOf("granarygp") };
  const path = `/api/admin/practices/${PRACTICE}/referrer/statistics`;
  const { json } = await practiceAnalyst.post<PracticeReferrerStatistics>(path, asked);
  const { casesByServices, casesBySpecialists } = json;
  const dermatology = expect.objectContaining({ name: "Dermatology", lat: 54.972 });
  expect(casesByServices).toEqual([{ service: dermatology, count: 5 }]);
  // Only two of the five cases were taken by someone; the rest appear under no specialist.
  expect(casesBySpecialists.map(({ doctor, count }) => [doctor.fullname, count])).toEqual([
    ["Samuel Osei", 1],
    ["Tomas Varga", 1],
  ]);

  const lead = await demo.signedIn("lead", "/specialist?id=1");
  const referrals = async () => (await lead.get("/api/specialist/dashboardReferrals")).json as DashboardData;
  const { referralsPersonal, referralsAll } = await referrals();
  expect(referralsPersonal?.casesByPractices).toEqual([{ practice, count: 1 }]);
  expect(referralsAll?.casesByPractices).toContainEqual({ practice, count: 6 });
  expect(referralsAll?.casesByLatLngs).toContainEqual(ORCHARD_ROAD);
  // This marks the register's own entry. If the patient were not found, the mark would go to a
  // throwaway object and the next expectation would fail.
  Object.assign(demo.state.register.find(NHS_NUMBERS.usual) ?? {}, { sensitive: "R" });
  expect((await referrals()).referralsAll?.casesByLatLngs).not.toContainEqual(ORCHARD_ROAD);
});

test("figures are for whoever may report there, and for whole days", async () => {
  const viewer = await demo.signedIn("viewer", "/services?id=1");
  const reception = await demo.signedIn("reception", `/practices?id=${PRACTICE}`);
  const iso = { from: "2019-03-01", to: "2019-03-31" };
  const halfTyped = { from: "01/03/2___", to: "31/03/2019" };
  const requests: [Browser, Browser, url: string, period: Record<string, string>][] = [
    [analyst, viewer, "/api/admin/statistics/departments/1", iso],
    [analyst, viewer, `${DERMATOLOGY}/outcomes/statistics`, PERIOD],
    [analyst, viewer, `${DERMATOLOGY}/referrer/statistics`, PERIOD],
    [practiceAnalyst, reception, `/api/admin/statistics/practices/${PRACTICE}`, iso],
    [practiceAnalyst, reception, `/api/admin/practices/${PRACTICE}/referrer/statistics`, PERIOD],
  ];
  for (const [reporter, other, url, period] of requests) {
    // No people are named, which is no error: the reporter still gets 200. The address is compared
    // along with the statuses so that a failure shows which route it was.
    const answers = [reporter.post(url, period), reporter.post(url, halfTyped), other.post(url, period)];
    expect([url, ...(await Promise.all(answers)).map(({ status }) => status)]).toEqual([url, 200, 400, 403]);
  }
});
