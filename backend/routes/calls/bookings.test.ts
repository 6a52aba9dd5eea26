/*
 * Follows bookings of a specialist's time from the slot to the report, with three signed-in
 * browsers: a locum and a registrar who refer, and Ines, the specialist. Requests go to the
 * running app, while the same demo's state is read or changed directly to check a result or bring
 * about a situation. The helper book takes a slot; the demo's call steps then let it fall due,
 * ring, grow older and end, and talkAtBookedTime leaves a finished call with a drafted report.
 * Times of day are minutes after midnight, so 540 is 09:00.
 */
import dayjs from "dayjs";
import { loadEnv } from "vite";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { BookingEntry } from "../../../src/js/common/records/calls/BookingEntry";
import type { BookableSpecialist, LiveChatOffer } from "../../../src/js/common/records/calls/SpecialistBooking";
import type { CaseCounters } from "../../../src/js/common/records/cases/CaseCounters";
import type { CaseListAnswer } from "../../../src/js/common/records/cases/CaseListAnswer";
import type { CaseRecord, PreviousConsultations } from "../../../src/js/common/records/cases/CaseRecord";
import type { ConsultationAvailability } from "../../../src/js/common/records/cases/ConsultationAvailability";
import type { DashboardData } from "../../../src/js/common/records/cases/DashboardData";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import { CaseStory } from "../../demo/CaseStory";
import { SERVICES } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import { ADVICE } from "../../demo/serviceParts";
import { isOffered } from "../../state/calls/bookableTimes";
import { followBookings } from "../../state/calls/bookedCalls";
import { callTimes } from "../../state/calls/callTimes";
import { TelephoneLine } from "../../state/calls/TelephoneLine";
import { ageCall } from "../../state/calls/telephoneCalls";
import type { Case } from "../../state/cases/Case";
import { existingCase } from "../../state/cases/caseAccess";
import { caseSteps, type Situation } from "../../state/cases/caseSteps";
import { headlineOf, recentlyClaimed } from "../../state/cases/dashboard";
import { choiceIn } from "../../state/cases/newCase";
import { countedCases } from "../../state/figures/countedCases";
import { serviceKey } from "../../state/people/organisations";
import { timeOn } from "../../state/services/rota";
import { userTopic } from "../../state/topics";
import { type Browser, type Demo, startDemo } from "../../testing";

const CARDIOLOGY = { specialityId: "2", pathwayId: "", triageHubId: "" };
/**
 * A day ahead, so that slots such as 540 still lie in the future at whatever hour the tests run.
 */
const TOMORROW = dayjs().add(1, "day").format("YYYY-MM-DD");

let demo: Demo;
let locum: Browser;
let registrar: Browser;
let ines: Browser;

// The tests change services, rotas and memberships, so each one starts its own demo and signs its
// browsers in anew.
beforeEach(async () => {
  demo = await startDemo();
  locum = await demo.signedIn("locum", "/doctor");
  registrar = await demo.signedIn("registrar", "/doctor");
  ines = await demo.signedIn("smartcard", "/specialist");
});
afterEach(async () => {
  // One test below fakes the date. Without this the tests after it would go on with a clock that
  // is set forward.
  vi.useRealTimers();
  await demo.app.close();
});

/**
 * A function, because the demo does not exist yet when this line is read, and is another one in
 * the next test.
 */
const specialist = () => demoPerson(demo.state, "smartcard");
const UNTOUCHED = { outcomeId: "", answers: () => "" };
/**
 * The same words answer whatever question is asked, so that the draft counts as begun, unlike
 * UNTOUCHED.
 */
const ADVISED = { outcomeId: String(ADVICE.id), answers: () => "Stop the beta blocker." };
const about = { ...CARDIOLOGY, practiceId: "1", nhsNumber: NHS_NUMBERS.usual };

/**
 * Books a slot with Ines, 15 minutes long unless told otherwise: from 540 it lasts to 555. A call
 * or video call needs its consultation first, whose id goes with the slot. For TEXT the slot is
 * taken before there is a case, so the id stays empty and the case follows with a later request.
 * The result joins this id with the fields of the answer, success among them.
 */
async function book(browser: Browser, type: string, from: number, to = from + 15, date = TOMORROW) {
  const created = type === "TEXT" ? undefined : await browser.post("/consultation/create", { ...about, type });
  const id = String((created?.json.call as { id: number } | undefined)?.id ?? "");
  const slot = { date, from: String(from), to: String(to), type, id };
  const specialistId = String(demoPerson(demo.state, "smartcard").id);
  const url = "/consultation/saveSpecialistBookingTimesInParticularDate";
  return { id, ...(await browser.post(url, { ...about, ...slot, specialistId })).json };
}

test("a specialist's dashboard lists what is still to come, and marks all days with bookings", async () => {
  const bookings = async () =>
    ((await ines.get("/api/specialist/dashboardData?additionInfo=true")).json as DashboardData).bookings;
  const before = await bookings();
  // Any case of the service will do, as the booking only needs one to point to.
  const consultation = demo.state.cases
    .list()
    .find(({ choice }) => String(choice?.service.id) === CARDIOLOGY.specialityId);
  if (!consultation) throw new Error("There is nothing to book");
  const past = dayjs().subtract(3, "day");
  const specialist = demoPerson(demo.state, "smartcard");
  // Put straight into the state, three days back and a millisecond long, so that it is over by the
  // time the dashboard is read.
  demo.state.bookings.add({ from: past.valueOf(), to: past.valueOf() + 1, specialist, consultation });
  const after = await bookings();
  // The past booking changes nothing in the list, but its day is marked. The days are written with
  // slashes here, not with dashes as in the requests.
  expect(after?.items).toEqual(before?.items);
  expect(after?.dates).toContain(past.format("YYYY/MM/DD"));
});

test("a new booking is told to its specialist's open home page", async () => {
  const pushed: unknown[] = [];
  // Subscribed before the booking is made, since the list holds just what is pushed from then on.
  demo.state.topics.subscribe(userTopic(specialist().id), ({ type }) => pushed.push(type));
  expect(await book(locum, "CALL", 10 * 60)).toMatchObject({ success: true });
  expect(pushed).toContain("message");
});

test("a slot is booked once, and neither side can be in two places", async () => {
  const { json } = await locum.get("/consultation/availableSpecialistsForBook?specialityId=2");
  const [offered] = json.availableSpeciallists as BookableSpecialist[];
  expect(offered?.fullName).toBe("Ines Moreau");
  // Her day tomorrow comes in two parts, which begin at 480 (08:00) and 900 (15:00).
  expect(offered?.availability.filter(({ startDate }) => startDate === TOMORROW)).toMatchObject([
    { dailyMinutesFrom: 480 },
    { dailyMinutesFrom: 900 },
  ]);

  expect(await book(locum, "CALL", 540, 570)).toMatchObject({ success: true, consultationBooking: { type: "CALL" } });
  // After 540 to 570 is taken, 555 would begin in the middle of it. 570 begins just as it ends, so
  // slots may touch. 720, which is noon, is refused although neither of the two bookings made here
  // reaches it.
  for (const [from, isPossible] of [
    [555, false],
    [570, true],
    [720, false],
  ] as const) {
    expect(await book(registrar, "VIDEO", from), `at minute ${from}`).toMatchObject({ success: isPossible });
  }
  const query = `specialistId=${offered?.id}&date=${TOMORROW}`;
  const taken = await locum.get(`/consultation/allSpecialistBookedTimesInParticularDate?${query}`);
  // Shortly before midnight the demonstration's own bookings begin tomorrow, too.
  const bookedTimes = taken.json.bookedTimes as { bookingFrom: number }[];
  // Leaves out what begins before 08:00. The locum is asking, so the registrar's slot is there
  // without being theirs, and the two refused attempts have left nothing behind.
  expect(bookedTimes.filter(({ bookingFrom }) => bookingFrom >= 480)).toEqual([
    { bookingFrom: 540, bookingTo: 570, myBooking: true },
    { bookingFrom: 570, bookingTo: 585, myBooking: false },
  ]);
});

test("a booking is confirmed with all earlier cases of the patient, also those beyond the first page", async () => {
  // Eleven further cases of the patient make sure that there is one at offset 10, which a first
  // page of ten would not show.
  for (let count = 0; count < 11; count++) {
    new CaseStory(demo.state, Date.now(), "locum", { patient: about.nhsNumber, to: "dermatology" }).write("?").send();
  }
  const { id } = await book(locum, "CALL", 540);
  const pages = `/consultation/previousConsultations?practiceId=1&nhsNumber=${about.nhsNumber}&relevantCaseId=${id}`;
  const [oldest] = ((await locum.get(`${pages}&offset=10&max=10`)).json as PreviousConsultations).cases;
  // The case shared is one from beyond that first page, so a list that was cut short would miss
  // the mark checked below.
  await locum.post("/consultation/shareConsultation", { consultationId: id, sharedId: String(oldest?.id) });
  const all = `/consultation/fetchPreviousConsultationsSharedStatus?id=${id}`;
  const { json } = await locum.get(all);
  const { cases, count } = json as PreviousConsultations;
  // The count tells how many there are in all, so an equal length means that none was held back
  // for another page.
  expect(cases).toHaveLength(count);
  expect(cases.filter(({ shared }) => shared).map((each) => each.id)).toEqual([oldest?.id]);
  expect((await ines.get(all)).json, "its specialist sees no others").toMatchObject({ cases: [] });
});

test("a booking is read by its own people alone, for as long as there is one", async () => {
  const { id } = await book(locum, "CALL", 540);
  const read = (browser: Browser) => browser.get(`/consultation/readBooking/${id}`);
  expect((await read(locum)).json).toMatchObject({
    date: TOMORROW,
    bookingFrom: 540,
    consultation: { id: Number(id) },
  });
  // With it come the patient's other cases at the practice, which are not for specialists.
  const dials = [locum, registrar, ines].map((browser) => browser.get(`/consultation/read?id=${id}`));
  // The answers stand in the order of the requests: the registrar reading the booking, then the
  // locum, the registrar and Ines reading the case. The locum alone gets 200. Ines may not read
  // the case this way although the booking is with her.
  expect((await Promise.all([read(registrar), ...dials])).map(({ status }) => status)).toEqual([403, 200, 403, 403]);
  // The booking has an id of its own, apart from its consultation's. Cancelling takes the
  // booking's, reading takes the consultation's.
  const { id: bookingId } = (await read(locum)).json;
  expect((await locum.post("/consultation/cancelBooking", { id: String(bookingId) })).json.success).toBe(true);
  expect((await read(locum)).status).toBe(404);
});

test("a booked call rings its specialist alone, by the PIN that came before", async () => {
  const { id } = await book(locum, "CALL", 540);
  expect((await locum.post("/demo/call", { step: "due", id })).status).toBe(200);
  const [mail] = demo.state.outbox.list();
  // Read from the settings of the demo, so that the mail and the page are compared with the number
  // in use there and not with a copy.
  const dialled = loadEnv("", "backend/demo").VITE_DIAL_IN_NUMBER;
  expect(mail).toMatchObject({ to: "locum@vornalix.test", code: expect.stringMatching(/^\d{6}$/) });
  // The space at the end closes the number: without it, case 12 would also be found in a mail
  // about case 123.
  for (const named of [`case ${id} `, `dial ${dialled} `]) expect(mail?.text).toContain(named);
  expect((await locum.get(`/consultation/read?id=${id}`)).json).toMatchObject({
    success: true,
    // The page of the bookings has the number from its settings.
    call: { pin: mail?.code, inboundPhoneNumber: dialled },
  });

  await locum.post("/demo/call", { step: "dial", pin: mail?.code ?? "" });
  const { call } = (await locum.post("/consultation/current", {})).json;
  expect(call).toMatchObject({ id: Number(id), status: "CALLED" });
  expect(call, "it can't be placed again like others").not.toHaveProperty("supportsCall");
  // Hanging up before anybody answers puts the call back to CREATED, so the same PIN can be
  // dialled again within the slot.
  expect((await locum.post("/demo/call", { step: "leave", id })).json.status).toBe("CREATED");
  // Now the line is used without the demo's step: the PIN opens it and the caller hangs up at
  // once. This too must leave the referrer without a current call, and the case ready for the next
  // attempt.
  const line = new TelephoneLine(demo.state, Number(id), () => {});
  line.press(mail?.code ?? "");
  line.hangUp();
  expect((await locum.post("/consultation/current", {})).json.call, "the browser was closed").toBeNull();
  await locum.post("/demo/call", { step: "dial", pin: mail?.code ?? "" });
  expect((await locum.post("/demo/call", { step: "take", id })).json.status).toBe("ASSIGNED");
  // Once she has taken it, the call is the current one of the specialist as well.
  expect((await ines.get("/consultation/current")).json.call).toMatchObject({ id: Number(id) });
});

/** The two have talked for a minute in its time, and the specialist has begun to report. */
async function talkAtBookedTime() {
  demo.state.undoTime = 30_000;
  const { id } = await book(locum, "CALL", 540);
  // Takes one step of the demo's call and gives back the status that the case has afterwards. The
  // minutes matter to the step that ages a call.
  const happens = async (step: string, minutes = "") =>
    (await locum.post("/demo/call", { step, id, minutes })).json.status;
  await happens("due");
  const consultation = existingCase(demo.state, id);
  // Read after the call has fallen due and kept for dial, which uses the same PIN again once the
  // call has ended.
  const { pin = "" } = consultation;
  const fromBrowser = new TelephoneLine(demo.state, consultation.id, () => {});
  // The digits go in one by one, as they would from a keypad. The tests above hand over the whole
  // PIN at once.
  for (const digit of pin) fromBrowser.press(digit);
  await happens("take");
  // Done between taking and ending the call, so this minute counts as talked: it is the 60 seconds
  // that the figures below expect.
  await happens("age", "1");
  await happens("end");
  const situation = { state: demo.state, person: specialist(), consultation };
  // The person of this situation is the specialist, so the draft is hers. Later tests look whether
  // it outlives another ring.
  caseSteps.saveDraft(situation, ADVISED);
  const dial = async () => (await locum.post("/demo/call", { step: "dial", pin })).json.status;
  return { consultation, situation, happens, dial };
}

test("a booked call whose line has broken rings its specialist again, who keeps the case whether they answer or not", async () => {
  const minutesTalked = () => headlineOf(demo.state, specialist()).calls?.totalMinutes ?? 0;
  // Noted before the call is made, so that calls which the demo brings along drop out of the
  // difference.
  const minutesBefore = minutesTalked();
  const { consultation, situation, happens, dial } = await talkAtBookedTime();
  const { calls, exchange } = consultation;
  // Held on to from before the second call, to show below that the draft is still there with the
  // same content.
  const { draft } = exchange;
  // Gathers what three places say of the case: the service's figures, the specialist's minutes on
  // the dashboard, and the times of the call itself. A mistake in one of them shows when they are
  // compared together.
  const figures = () => {
    const counted = countedCases(demo.state, SERVICES.cardiology).find((each) => each.consultation === consultation);
    const minutes = minutesTalked() - minutesBefore;
    return { state: counted?.state, isOpen: counted?.isOpen, minutes, ...callTimes(consultation) };
  };
  // One minute was talked, which is 60 seconds, and nobody waited. The case is still open, as its
  // report has not been sent.
  const once = { state: "assigned", isOpen: true, minutes: 1, waited: 0, talked: 60 };

  expect(await dial()).toBe("CALLED");
  expect(calls.ring?.rung.map(({ person }) => person)).toEqual([specialist()]);
  // A call that was held can't be started afresh by its referrer; the ring to its specialist is a
  // different way and stays open.
  expect(calls.restart(consultation.requester, { specialists: [] }, false), "as if nobody had talked").toBe(false);
  expect(figures()).toEqual(once);
  // The first test of a booked call gets CREATED at this step. Here the two have talked already,
  // so the case falls back to COMPLETED and neither its specialist nor her draft is lost.
  expect(await happens("leave")).toBe("COMPLETED");
  expect(consultation).toMatchObject({ specialist: specialist(), awaitsReport: true, exchange: { draft } });
  expect(figures()).toEqual(once);
  expect(caseSteps.followUp(situation), "the specialist can call the browser again").toBe(true);
  // Takes the follow-up back, so that the next dial finds the case as the unanswered ring had left
  // it.
  caseSteps.cancelFollowUp(situation);

  await dial();
  expect(await happens("take")).toBe("ASSIGNED");
  await happens("age", "2");
  expect(await happens("end")).toBe("COMPLETED");
  expect(consultation).toMatchObject({ specialist: specialist(), awaitsReport: true, exchange: { draft } });
  // The second call adds its two minutes to the first: 1 + 2 makes 3, and 60 + 120 makes 180
  // seconds. The state remains that of one assigned case, not of two.
  expect(figures()).toEqual({ ...once, minutes: 3, talked: 180 });
});

// Each step has to report success while the telephone is still ringing, which is why its result is
// checked as well as the case.
test.each<[step: string, take: (situation: Situation) => boolean]>([
  ["send the report", (situation) => caseSteps.queueReport(situation, ADVISED)],
  ["return the case", caseSteps.release],
  ["call the referrer", caseSteps.followUp],
])("a specialist who is rung again can %s instead, and the referrer does not wait in vain", async (_step, take) => {
  const { consultation, situation, dial } = await talkAtBookedTime();
  expect(await dial()).toBe("CALLED");
  expect(take(situation)).toBe(true);
  expect(consultation).toMatchObject({ isRinging: false, stage: "outstanding" });
  // The ring itself has to end, too: a case that merely changed its stage would leave the referrer
  // listening.
  expect(consultation.calls.ring?.ended).toBeDefined();
});

// The steps are functions because this table is built before beforeEach has set the demo that one
// of them reads.
test.each<[what: string, happens: (situation: Situation) => void]>([
  ["its report is sent", (situation) => caseSteps.answer(situation, ADVISED)],
  ["its report is on its way", (situation) => caseSteps.queueReport(situation, ADVISED)],
  ["it is back in the shared inbox", caseSteps.release],
  ["a colleague has it", ({ person, consultation }) => consultation.handTo(demoPerson(demo.state, "lead"), person)],
  ["its specialist calls", caseSteps.followUp],
  ["its time is over", ({ state, consultation }) => ageCall(state, consultation, 15)],
])("a booked call that was held is not rung again once %s", async (_when, happens) => {
  const { consultation, situation, dial } = await talkAtBookedTime();
  // Happens after the first call and before the second dial. In the last row 15 minutes are added
  // to the one already talked, which is more than the slot of 15 minutes has.
  happens(situation);
  // Noted after the step, as some of the steps change the holder or the status themselves. What
  // counts is that dialling changes nothing further.
  const { status, specialist: holder } = consultation;
  await dial();
  expect(consultation).toMatchObject({ status, specialist: holder, isRinging: false });
});

test.each([
  ["CALL", "CALL", "you can call again, or write"],
  ["VIDEO", "TEXT", "you can write"],
])(
  "of a booked %s that nobody made its referrer hears, and goes on with whoever has time",
  async (type, draft, next) => {
    const { id } = await book(locum, type, 540);
    const happens = async (step: string, minutes = "") =>
      (await locum.post("/demo/call", { step, id, minutes })).json.status;
    await happens("due");
    // The slot lasts 15 minutes, from 540 to 555. After 13 of them the call can still come about;
    // the next 2 use up the rest, and it is given up.
    expect(await happens("age", "13")).toBe("CREATED");
    expect(await happens("age", "2")).toBe("TERMINATED");
    // Picked by its subject, since the outbox also has the mail from when the call fell due. The
    // comparison fails if there is not exactly one.
    const mails = demo.state.outbox.list().filter(({ subject }) => subject === `Case ${id}: call not answered`);
    expect(mails).toMatchObject([{ to: "locum@vornalix.test", text: expect.stringContaining(next) }]);
    expect((await locum.get(`/consultation/readBooking/${id}`)).status).toBe(404);
    // The booking is gone but its case is not: it is back among the referrer's drafts, a call as a
    // call and a video call as a written case.
    const drafts = await locum.get("/consultation?drafts=true&max=50");
    expect(drafts.json.cases).toContainEqual(expect.objectContaining({ id: Number(id), type: draft }));

    const consultation = demo.state.cases.withId(Number(id));
    // A call may be tried again as nobody has talked. Until it is sent or answered the case
    // remains a draft, so that it is not lost.
    if (draft === "CALL") consultation?.calls.restart(consultation.requester, { specialists: [] }, false);
    expect(consultation?.stage, "while it is tried again").toBe("draft");
    // Sent now, it goes to the whole service. The specialist of the lost booking has no claim to
    // it any more.
    await locum.post("/consultation/submitDraft", { id });
    expect(consultation).toMatchObject({ isUnclaimed: true, specialist: undefined });
  },
);

test("either side opens the room of a booked video call, and its tokens lead to one place", async () => {
  const { id } = await book(locum, "VIDEO", 540);
  expect((await ines.post("/consultation/createBookingVideocall", { id })).json).toEqual({ success: true });
  const inside = await Promise.all(
    [locum, ines].map(async (each) => (await each.get("/consultation/current")).json.call as Record<string, unknown>),
  );
  // Both get a token of the demo's own rooms, whichever of the two opened the call.
  expect(inside.map((call) => [call.videocall, call.twilioVideoToken])).toEqual([
    [true, expect.stringMatching(/^local:/)],
    [true, expect.stringMatching(/^local:/)],
  ]);
  expect((await registrar.get("/demo/room?token=local:else")).status).toBe(403);
  expect((await locum.post("/consultation/finishVideocall", { id })).json).toMatchObject({ success: true });
  const token = String(inside[0]?.twilioVideoToken);
  // This token was given out while the call was on. After the call is finished it no longer lets
  // anybody send into the room.
  expect((await locum.post("/demo/room", { token, from: "a", to: "b", data: "{}" })).status).toBe(403);
});

test.each(["locum", "ines"])(
  "a booked video call is used up, and counted, once both have met, not by %s waiting alone",
  async (who) => {
    // The roles swap between the rows, while the booking is made by the locum in both.
    const [waiting, late] = who === "locum" ? [locum, ines] : [ines, locum];
    const { id } = await book(locum, "VIDEO", 540);
    // Asks for the token at each entry, since the call is finished and started again in between.
    // The connection does nothing; the room just has to know that somebody is there.
    const enter = async (browser: Browser) => {
      const { call } = (await browser.get("/consultation/current")).json;
      const token = String((call as CaseRecord).twilioVideoToken);
      demo.state.videoRooms.enter({ id: token, token, send: () => {}, end: () => {} });
    };
    const finish = async () => (await waiting.post("/consultation/finishVideocall", { id })).json;
    const minutes = async () => {
      const { json } = await ines.get("/api/specialist/dashboardData?additionInfo=true");
      return (json as DashboardData).headline?.calls?.totalMinutes ?? 0;
    };
    const minutesBefore = await minutes();

    await waiting.post("/consultation/startVideocall", { id });
    await enter(waiting);
    // One person alone does not use up the booking: the status goes back to CREATED and the call
    // can be started once more.
    expect(await finish()).toEqual({ success: true, status: "CREATED" });
    expect((await waiting.post("/consultation/startVideocall", { id })).json).toEqual({ success: true });
    await enter(waiting);
    // A minute passes with one person in the room, then five with both. The minute alone counts as
    // waiting if it was the referrer's, and in neither row as talk.
    await locum.post("/demo/call", { step: "age", id, minutes: "1" });
    await enter(late);
    await locum.post("/demo/call", { step: "age", id, minutes: "5" });
    expect(await finish()).toEqual({ success: true, status: "COMPLETED" });
    const consultation = demo.state.cases.withId(Number(id));
    // Only a referrer waits for somebody.
    expect(consultation && callTimes(consultation)).toEqual({ waited: who === "locum" ? 60 : 0, talked: 300 });
    // Five and not six: the dashboard leaves out the minute before the second person came.
    expect(await minutes()).toBe(minutesBefore + 5);
    // A booked call came to her by its time, so it is not listed among the cases she has claimed
    // lately.
    expect(recentlyClaimed(demo.state, demoPerson(demo.state, "smartcard"))).not.toContain(consultation);
  },
);

test("a Live Chat takes its slot with the draft, frees it with that, and is booked for both once it is sent", async () => {
  const { json } = await locum.get("/consultation/availableSpecialistsInNextSlot?specialityId=2");
  const [offer] = json.availableSpecialists as LiveChatOffer[];
  expect(offer?.specialist.fullname).toBe("Ines Moreau");
  // There is no case yet, but the slot is already kept for the locum, and the registrar is refused
  // the same time.
  expect(await book(locum, "TEXT", 900)).toMatchObject({ success: true });
  expect(await book(registrar, "TEXT", 900)).toMatchObject({ success: false });

  const count = () => demo.state.bookings.list().length;
  // Counted with the slot already taken. A written case without a draft leaves the number alone,
  // and the Live Chat's draft raises it by one.
  const before = count();
  await locum.post("/consultation/createTextCase", about);
  expect(count(), "an ordinary written case").toBe(before);
  const draft = { ...about, type: "TEXT", draft: "true" };
  const { call } = (await locum.post("/consultation/create", draft)).json;
  const id = String((call as { id: number }).id);
  expect(count()).toBe(before + 1);
  // Deleting the draft gives up its slot as well, which the registrar can then take.
  await locum.post("/consultation/delete", { id });
  expect(await book(registrar, "TEXT", 900)).toMatchObject({ success: true });

  const written = (await registrar.post("/consultation/create", draft)).json.call as { id: number };
  const booking = demo.state.bookings.of(existingCase(demo.state, String(written.id)));
  // Moves the booking itself, not a copy, to begin in one minute, so that a reminder would be due
  // if its case had been sent.
  Object.assign(booking ?? {}, { from: Date.now() + 60_000, to: Date.now() + 120_000 });
  // Gives three answers in a row: whether the registrar's list has the booking, whether Ines's has
  // it, and whether it was reminded of. The follow-up runs first, as it is what sets the reminder.
  const isKnown = async () => {
    followBookings(demo.state);
    const lists = [registrar, ines].map((browser) =>
      browser.get<CaseListAnswer<BookingEntry>>("/consultation?bookings=true&max=50"),
    );
    const isListed = (await Promise.all(lists)).map(({ json }) => json.cases.some(({ id }) => id === booking?.id));
    return [...isListed, booking?.isReminded === true];
  };
  expect(await isKnown()).toEqual([false, false, false]);
  await registrar.post("/consultation/submitDraft", { id: String(written.id) });
  expect(await isKnown()).toEqual([true, true, true]);
  expect((await ines.get(`/consultation/call?id=${written.id}`)).json.call).toMatchObject({
    specialist: { name: "Ines Moreau" },
  });
});

// Each row acts on the case first, and the cancelling comes after it. The steps begin as the
// referrer; those of the specialist replace the person, and run only if sending has succeeded. A
// draft without any answer counts as a mere look, one with advice as a beginning.
test.each<[what: string, happens: (situation: Situation) => void, left: object]>([
  ["is not sent yet stays a draft", () => {}, { stage: "draft" }],
  ["nobody has begun to answer can be retracted again", caseSteps.send, { isUnclaimed: true }],
  [
    "its specialist has only looked at can be retracted again",
    (situation) => caseSteps.send(situation) && caseSteps.saveDraft({ ...situation, person: specialist() }, UNTOUCHED),
    { isUnclaimed: true },
  ],
  [
    "its specialist has begun to answer stays with them",
    (situation) => caseSteps.send(situation) && caseSteps.saveDraft({ ...situation, person: specialist() }, ADVISED),
    { specialist: { fullname: "Ines Moreau" }, exchange: { draft: expect.anything() } },
  ],
  [
    "is answered keeps its report",
    (situation) => caseSteps.send(situation) && caseSteps.answer({ ...situation, person: specialist() }, ADVISED),
    { stage: "completed", exchange: { report: expect.anything() } },
  ],
])("of a Live Chat that is cancelled only the time is given up: a case that %s", async (_what, happens, left) => {
  await book(locum, "TEXT", 900);
  const { call } = (await locum.post("/consultation/create", { ...about, type: "TEXT", draft: "true" })).json;
  const consultation = existingCase(demo.state, String((call as CaseRecord).id));
  // Looked up before the steps, because its id is needed to cancel it and the case no longer leads
  // to it afterwards.
  const booking = demo.state.bookings.of(consultation);
  happens({ state: demo.state, person: consultation.requester, consultation });

  expect((await locum.post("/consultation/cancelBooking", { id: String(booking?.id) })).json).toEqual({
    success: true,
  });
  expect(demo.state.bookings.of(consultation)).toBeUndefined();
  expect(existingCase(demo.state, String(consultation.id))).toMatchObject(left);
});

test("a booking counts until its report has come, also before its time is over", async () => {
  // Hides the choice of the same name above: a story names its service and patient in another form
  // than a request does.
  const about = { type: "CALL", to: "cardiology", patient: NHS_NUMBERS.usual } as const;
  // The talk is over but nothing is reported, which is the state in which the booking still has to
  // count.
  const story = new CaseStory(demo.state, Date.now(), "locum", about).call().claim().hangUp();
  const times = { from: Date.now(), to: Date.now() + 60_000 };
  demo.state.bookings.add({ ...times, specialist: specialist(), consultation: story.consultation });
  const count = async () => (await locum.get<CaseCounters>("/user/stats")).json.messages?.bookings;
  // One is the booking just added, the other came with the demo. The report takes away the first
  // although its time runs for another minute.
  expect(await count()).toBe(2);
  story.answer("Stop the beta blocker.");
  expect(await count()).toBe(1);
});

test("a booked video call that both have held before its time is not cancelled any more", async () => {
  const { id } = await book(locum, "VIDEO", 540);
  const consultation = existingCase(demo.state, id);
  const bookingId = String(demo.state.bookings.of(consultation)?.id);
  await locum.post("/consultation/startVideocall", { id });
  // Ends the call on the case itself. The route for finishing would put it back to CREATED as long
  // as one person was there alone, and the booking could still be cancelled.
  consultation.calls.hangUp(consultation.requester);
  expect((await locum.post("/consultation/cancelBooking", { id: bookingId })).json).toEqual({
    success: false,
    message: "The booking has already started.",
  });
  expect(consultation).toMatchObject({ stage: "outstanding" });
  // Cancelling a booking can take its case along, so a refusal must leave the case in the list,
  // waiting for its report.
  expect(demo.state.cases.list()).toContain(consultation);
});

test("a Live Chat that is gone on with later has its time, also when nobody has another", async () => {
  const { people, rota, services } = demo.state;
  const cardiology = services.withId(2);
  // Saved as a changed copy: the service now takes chats but no ordinary written cases, so the
  // chat depends on a free specialist.
  if (cardiology) services.save({ ...cardiology, supportsMail: false, supportsChat: true });
  await book(locum, "TEXT", 900);
  const { call } = (await locum.post("/consultation/create", { ...about, type: "TEXT", draft: "true" })).json;
  const id = String((call as CaseRecord).id);
  // Cleared after the slot was booked, so that no specialist has time left to offer and the
  // booking is the one thing that remains.
  for (const person of people.list()) rota.remove(rota.of(person, ""));
  const canChat = async (asked: object) =>
    (await locum.post("/consultation/availability", { ...CARDIOLOGY, ...asked })).json.chatAvailable;
  // Without the id the service has no time for a chat. With it the draft's own slot answers the
  // question, and the referrer can go on.
  expect([await canChat({}), await canChat({ id })]).toEqual([false, true]);
  expect((await locum.get(`/consultation/readDraft/${id}`)).json).toMatchObject({
    option: "textBooking",
    bookingDetails: { date: TOMORROW, from: 900, to: 915, specialist: { fullname: "Ines Moreau" } },
  });
});

// Each row spoils the booking between the draft and the sending. Three days are 4320 minutes, far
// more than the time until the end of tomorrow's slot.
test.each<[when: string, happens: (consultation: Case) => void]>([
  [
    "whose specialist has left meanwhile",
    () => {
      const { memberships } = demo.state;
      for (const { organisation } of memberships.of(specialist(), "service")) {
        memberships.retire(specialist(), organisation);
      }
    },
  ],
  ["that is sent after its time", (consultation) => ageCall(demo.state, consultation, 3 * 24 * 60)],
])("a Live Chat %s waits for the whole service", async (_when, happens) => {
  await book(locum, "TEXT", 900);
  const { call } = (await locum.post("/consultation/create", { ...about, type: "TEXT", draft: "true" })).json;
  const { id } = call as { id: number };
  const consultation = existingCase(demo.state, String(id));
  happens(consultation);
  expect((await locum.post("/consultation/submitDraft", { id: String(id) })).status).toBe(200);
  // Sending still succeeds, but the case is not tied to the booked specialist: it lies in the
  // shared inbox for whoever has time.
  expect(consultation).toMatchObject({ isUnclaimed: true, specialist: undefined });
});

test("a Live Chat is offered for a time that the referrer has, too", async () => {
  const offer = async () => {
    const { json } = await locum.get("/consultation/availableSpecialistsInNextSlot?specialityId=2");
    return (json.availableSpecialists as LiveChatOffer[])[0] as LiveChatOffer;
  };
  const { date, from, to } = await offer();
  const { id } = demoPerson(demo.state, "locum");
  // A booking that the locum has from the demo, here with the same specialist or another, since
  // what matters is the locum's own time.
  const own = demo.state.bookings.list().find(({ consultation }) => consultation.requester.id === id);
  // Puts that booking onto the very time just offered. The next offer has to move on, and taking
  // it succeeds only if it keeps clear of both sides' bookings.
  Object.assign(own ?? {}, { from: timeOn(date, from), to: timeOn(date, to) });
  const next = await offer();
  expect(await book(locum, "TEXT", next.from, next.to, next.date)).toMatchObject({ success: true });
});

test("a Live Chat whose case never comes frees its slot", async () => {
  // Moves the clock on from where it stands, so the steps add up: 25 and then 10 make 35 minutes
  // after the slot was taken.
  const minutes = (count: number) => vi.setSystemTime(Date.now() + count * 60_000);
  // The date alone is faked. With faked timers as well, the requests to the app could wait for
  // ever.
  vi.useFakeTimers({ toFake: ["Date"] });
  expect(await book(locum, "TEXT", 900)).toMatchObject({ success: true });
  minutes(25);
  // After 25 minutes without a case the slot is still kept; after 35 it is free, so the limit lies
  // in between.
  expect(await book(registrar, "TEXT", 900)).toMatchObject({ success: false });
  minutes(10);
  expect(await book(registrar, "TEXT", 900)).toMatchObject({ success: true });
});

test("a service offers what its specialists have time for", async () => {
  const available = async () =>
    (await locum.post("/consultation/availability", about)).json as ConsultationAvailability;
  expect(await available()).toMatchObject({ bookingAvailable: true });
  // Replaces the method on this demo's rota. With no hours for anybody, neither bookings nor chats
  // can be offered.
  demo.state.rota.of = () => [];
  expect(await available()).toMatchObject({ bookingAvailable: false, chatAvailable: false });
});

test("a triage hub's bookings are for its own roles, without those who have the day off", async () => {
  const cardiology = demo.state.services.withId(2);
  const [consultant, registrarRole] = cardiology?.roles ?? [];
  if (!cardiology || !consultant || !registrarRole) throw new Error("The service has no roles.");
  // The same service and patient, narrowed to one triage hub, which asks for roles of its own.
  const clinic = { ...about, pathwayId: "21", triageHubId: "211" };
  const offered = async (choice: typeof about) => {
    const { json } = await locum.get(`/consultation/availableSpecialistsForBook?${new URLSearchParams(choice)}`);
    return (json.availableSpeciallists as BookableSpecialist[]).map(({ id }) => id);
  };
  const person = demoPerson(demo.state, "smartcard");
  // Sets which roles she has at the service; the ids given take the place of those before.
  const give = (...roleIds: Id[]) =>
    demo.state.memberships.change(person, serviceKey(cardiology), { roles: { roleIds } });
  expect(await offered(clinic)).toContain(person.id);

  // With the registrar's role alone she is lost to the hub, but still offered where the whole
  // service is asked.
  give(registrarRole.id);
  expect(await offered(clinic)).not.toContain(person.id);
  expect(await offered(about)).toContain(person.id);

  give(registrarRole.id, consultant.id);
  const nonWorkingDays = [{ date: TOMORROW }];
  // She now has both roles, and the consultant's has tomorrow off. The hub needs that role and
  // refuses 10:00 to 10:15, while the service can still have her by the other.
  demo.state.services.save({ ...cardiology, roleWorkingHours: [{ role: consultant, nonWorkingDays }] });
  const slot = { date: TOMORROW, from: 600, to: 615 };
  const isPossible = (choice: object) => isOffered(demo.state, person, choiceIn(demo.state, choice), slot);
  expect([isPossible(clinic), isPossible(about)]).toEqual([false, true]);
});

test("a slot in summer is told, and kept, by the clocks of the United Kingdom", async () => {
  const { id } = await book(locum, "CALL", 540);
  const booking = demo.state.bookings.list().find(({ consultation }) => String(consultation.id) === id);
  // Months count from 0, so 6 is July. The United Kingdom is then an hour ahead of UTC: 08:30
  // becomes 09:30, which is 9 × 60 + 30 = 570, and the end 585.
  const from = Date.UTC(2027, 6, 1, 8, 30);
  Object.assign(booking ?? {}, { from, to: from + 15 * 60_000 });
  const { json } = await locum.get("/consultation?bookings=true&max=50");
  expect(json.cases).toContainEqual(
    expect.objectContaining({ date: "2027-07-01", bookingFrom: 570, bookingTo: 585, id: booking?.id }),
  );
  // The way back has to give the same moment, or a slot chosen at 09:30 in summer would be kept
  // for another hour.
  expect(timeOn("2027-07-01", 570)).toBe(from);
});
