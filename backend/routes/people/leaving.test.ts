/*
 * Plays out what becomes of cases, drafts, bookings and notices when a GP, a specialist or a
 * secretary leaves, is absent or comes back. A new demo is started before each test, with an
 * administrator signed in, so nothing carries over but the constants. Cases are set up with
 * CaseStory directly on the demo's state, people then act through the routes in their own
 * browsers, and the results are read from the state and the outbox. Many tests call followLeavers
 * themselves, some after moving a faked clock on, because what it does can depend on how long
 * somebody has been gone. Where only new mails count, an earlier run provides the baseline.
 */
import dayjs from "dayjs";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { InboxListAnswer } from "../../../src/js/common/records/cases/ServiceInbox";
import { CaseStory } from "../../demo/CaseStory";
import { ORGANISATIONS, SERVICES } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import type { Case } from "../../state/cases/Case";
import { tellOfUnattendedCases } from "../../state/cases/unattendedCases";
import type { Interaction } from "../../state/patients/Interaction";
import { receiveSubmission } from "../../state/patients/patientAnswers";
import { followLeavers } from "../../state/people/leavers";
import { userTopic } from "../../state/topics";
import { type Browser, type Demo, startDemo } from "../../testing";

const GRANARY = "/api/admin/practices/6";
/**
 * Both are fixed when the module loads, and the cast is needed because map yields string[] and not
 * a pair.
 */
const [TODAY, TOMORROW] = [0, 1].map((days) => dayjs().add(days, "day").format("YYYY-MM-DD")) as [string, string];

/**
 * Reassigned before each test, so helpers must read these when called and not while the module
 * loads.
 */
let demo: Demo;
let administrator: Browser;

beforeEach(async () => {
  demo = await startDemo();
  administrator = await demo.signedIn("users", "/vornalixAdmin");
});

// Without this, a clock that one test has moved would also set the time for the next one.
afterEach(() => void vi.useRealTimers());

const idOf = (who: string) => demoPerson(demo.state, who).id;

/** Disables the account, or enables it again. */
const toggle = async (who: string) =>
  expect((await administrator.post(`/api/admin/users/${idOf(who)}/status`)).status).toBe(200);

/**
 * The GP, the patient and the service are the same each time, so tests differ only in the type and
 * in whether it is training.
 */
const begin = (type?: Case["type"], training = false) =>
  new CaseStory(demo.state, Date.now(), "granarygp", { patient: "9000003601", to: "diabetes", type, training });

/**
 * Gives the bare status: the tests expect 200 for a draft that she may take or already holds, and
 * 400 for one that is not open to her.
 */
const claim = async (secretary: Browser, { id }: Case) =>
  (await secretary.post(`${GRANARY}/drafts/${id}/secretary`)).status;

/**
 * Asks for the unassigned drafts, so one that a secretary has claimed counts as not waiting. The
 * high maximum keeps a draft from being missed merely because the list is cut short.
 */
async function isWaiting(secretary: Browser, draft: Case): Promise<boolean> {
  const { items } = (await secretary.get(`${GRANARY}/drafts?assigned=false&max=99`)).json as { items: CaseRecord[] };
  return items.some(({ id }) => id === draft.id);
}

// Each row is a way of leaving, and the test body is the same for all: the first element only
// fills the title, the second is run once the cases exist.
test.each([
  ["is disabled", () => toggle("granarygp")],
  [
    "is removed from the practice",
    async () => {
      const manager = await demo.signedIn("granary", "/practices?id=6");
      await manager.post(`${GRANARY}/users/${idOf("granarygp")}/removeFromPractice`);
    },
  ],
  [
    "sees no patients any more",
    async () => {
      // The one key serves two requests: the first gives the GP another role at the practice, the
      // second takes away the association.
      const key = "0/practices/6";
      await administrator.post(`/api/admin/users/${idOf("granarygp")}/admin/${key}`, { "roles[]": "canReport" });
      await administrator.delete(`/api/admin/users/${idOf("granarygp")}/associations/${key}`);
    },
  ],
])("when a GP %s, the secretaries finish the drafts, and the practice reads the answers", async (_, leave) => {
  const written = begin().write("Which insulin?").consultation;
  const unanswered = begin("CALL")
    .call()
    .happens(({ calls }) => calls.leave()).consultation;
  const sent = begin().write("How often?").send();
  const secretary = await demo.signedIn("letters", "/practices?id=6");
  // While the GP is still there, the draft is neither listed for secretaries nor open to a claim,
  // which proves that the later change comes from leaving.
  expect([await isWaiting(secretary, written), await claim(secretary, written)]).toEqual([false, 400]);
  await leave();

  for (const draft of [written, unanswered]) {
    const id = String(draft.id);
    expect([await isWaiting(secretary, draft), await claim(secretary, draft)]).toEqual([true, 200]);
    await secretary.get(`/consultation/readDraft/${id}`);
    // Counted before saving, so that the comparison below shows that saving sends no mail.
    const mails = demo.state.outbox.list().length;
    // She asks to pass the draft on to the doctor, who is gone. The answer still says that it
    // requires secretarial review, and it remains a draft until she submits it.
    const review = { requiresSecretarialReview: "false", requiresDoctorReview: "true" };
    const { json } = await secretary.post("/consultation/saveDraft", { id, ...review });
    expect(json.call).toMatchObject({ draft: true, requiresSecretarialReview: true });
    // It stays with her.
    expect([await isWaiting(secretary, draft), demo.state.outbox.list().length]).toEqual([false, mails]);
    expect((await secretary.post("/consultation/submitDraft", { id })).json.call).toMatchObject({ draft: false });
  }

  // This case was sent before the GP left and is answered only afterwards, so its report has to
  // reach the practice's mailbox.
  sent.answer("Long-acting, once a day");
  const answer = demo.state.outbox.list().filter(({ subject }) => subject === `Report of case ${sent.consultation.id}`);
  expect(answer.map(({ to }) => to)).toContain("granary-road.reports@vornalix.test");
});

test("a practice without a secretary hears once what waits for one, and makes somebody one who finds it", async () => {
  const sendToSecretaries = (assistant?: string) => {
    const about = { patient: "9000003601", to: "diabetes", assistant } as const;
    const { consultation } = new CaseStory(demo.state, Date.now(), "granarypartner", about);
    // With an assistant named, the request for review comes from the assistant, otherwise from the
    // GP who asked.
    consultation.review.want(consultation.assistant ?? consultation.requester, undefined, true);
    return consultation;
  };
  // The second has "letters" as its assistant. She loses the right to manage drafts below but
  // still finds this one among her own, so the mail must not mention it.
  const [sent, putBack] = [sendToSecretaries(), sendToSecretaries("letters")];
  const drafts = [begin().consultation, begin().consultation, sent];
  // A first run sends whatever the demo's initial state gives rise to, and the count after it is
  // the baseline for what is new.
  followLeavers(demo.state);
  const told = demo.state.outbox.list().length;
  for (const who of ["typist", "granarygp"]) await toggle(who);
  // She still prepares cases, and finds her own among her drafts.
  const rights = { canManageDraftCases: false };
  demo.state.memberships.change(demoPerson(demo.state, "letters"), ORGANISATIONS.granaryRoad, { rights });
  followLeavers(demo.state);
  followLeavers(demo.state);
  // The outbox lists the newest first, so cutting the old ones off the end leaves the new: of 8
  // mails with 5 told before, slice(0, -5) keeps the first 3. At least one earlier mail is needed,
  // as slice(0, -0) is empty.
  const news = demo.state.outbox.list().slice(0, -told);
  const mails = news.filter(({ subject }) => subject === "Drafts that nobody sees");
  // followLeavers ran twice above, so a repeated notice would show here as a second entry for the
  // same address.
  expect(mails.map(({ to }) => to).sort()).toEqual(
    ["granary", "granarypartner", "group"].map((who) => `${who}@vornalix.test`),
  );
  for (const { id, requester } of drafts) expect(mails[0]?.text).toContain(`case ${id} of ${requester.fullname}`);
  expect(mails[0]?.text).not.toContain(`case ${putBack.id}`);

  // Once a manager gives reception the right, all three drafts are there to be found and claimed,
  // including the one sent to secretaries on purpose.
  const manager = await demo.signedIn("granary", "/practices?id=6");
  await manager.post(`${GRANARY}/users/${idOf("reception")}/manageDraftCases`, { manageDraftCases: "true" });
  const reception = await demo.signedIn("reception", "/practices?id=6");
  for (const draft of drafts) {
    expect([await isWaiting(reception, draft), await claim(reception, draft)]).toEqual([true, 200]);
  }
});

test("a practice's managers hear once of reports that a GP has left unread, and of later ones that no mailbox takes", async () => {
  // Clears the unread reports that the demo starts with, so that only those written here can cause
  // a notice.
  for (const { exchange } of demo.state.cases.list()) exchange.markAsRead();
  const [unread, later, mailed] = [1, 2, 3].map((number) => begin().write(`Question ${number}`).send());
  followLeavers(demo.state);
  const news = () => {
    const told = demo.state.outbox.list().length;
    // The loop runs once for each letter of the string, five times in all. A notice that any later
    // run repeated would add an entry and fail the comparison.
    for (const _ of "twice") followLeavers(demo.state);
    const mails = demo.state.outbox.list().slice(0, -told);
    // Reduces a mail to its recipient and the cases it names, such as the address followed by
    // "case 41". match gives null when there are none, hence the empty list.
    return mails.map(({ to, text }) => [to, ...(text.match(/case \d+/g) ?? [])]);
  };
  // The expected notices name one case only, so a read report or a training case slipping into the
  // mail would fail the test.
  const toManagers = (story?: CaseStory) =>
    ["granary", "group", "granarypartner"].map((who) => [`${who}@vornalix.test`, `case ${story?.consultation.id}`]);
  begin().write("Read").send().answer("Yes.").read();
  unread?.answer("Twice a day.");
  begin("TEXT", true).write("Training").send().answer("Well done.");
  // All three reports have been answered by now, but as long as the GP is there none of them
  // concerns the managers.
  expect(news()).toEqual([]);
  await toggle("granarygp");
  expect(news().sort()).toEqual(toManagers(unread).sort());

  // The practice still has its mailbox here, so the managers hear nothing. A mail sent by the
  // answer itself is not counted, because news takes its baseline afterwards.
  mailed?.answer("Once a week.");
  expect(news()).toEqual([]);
  const practice = demo.state.organisations.find({ kind: "practice", id: 6 });
  // With no mailbox to take the next report, the managers are the ones to be told of it.
  if (practice) practice.reportEmailAddress = undefined;
  later?.answer("Once a day.");
  expect(news().sort()).toEqual(toManagers(later).sort());
});

test("a referral that was not delivered is told to the managers of a GP who has left as what it is", async () => {
  // Taken from the cases the demo starts with: the first that has an external e-mail marked as not
  // successful.
  const lost = demo.state.cases.list().find(({ exchange }) => exchange.externalEmails.some((each) => !each.success));
  await toggle("referrer");
  followLeavers(demo.state);
  const mails = demo.state.outbox
    .list()
    .filter(({ to, text }) => to.startsWith("practice@") && text.includes(`${lost?.id}`));
  // Exactly one mail may name the case, so it is not announced a second time as an unread report.
  expect(mails.map(({ subject }) => subject)).toEqual(["Referrals that have not arrived"]);
});

test("what a patient answers to a GP who has left is told to the practice, and a colleague makes a case of it", async () => {
  // Looks in the demo's initial state for a questionnaire of this GP that the patient has yet to
  // answer.
  const isAsked = ({ owner, isAwaited }: Interaction) => owner.id === idOf("granarygp") && isAwaited;
  const link = demo.state.interactions.list().find(isAsked) as Interaction;
  const id = String(link.questionnaireCase?.id);
  const colleague = await demo.signedIn("granarypartner", "/doctor?id=6");
  const goOn = () => colleague.post("/consultation/updateQuestionCase", { id, specialityId: "1", type: "TEXT" });
  const advice = "Other clinicians can attach them to a new case.";
  // While the GP is there, a colleague is refused, and the refusal says what can be done instead.
  // The same request is repeated below, once the GP has gone, and then succeeds.
  expect(await goOn()).toMatchObject({ status: 403, text: expect.stringContaining(advice) });

  await toggle("granarygp");
  // The patient's answer is handed to the state directly, without a browser. It comes after the
  // account was disabled, since the notice depends on that order.
  receiveSubmission(demo.state, link, { uploads: [], consented: true, answers: [() => "It bleeds."] });
  expect(demo.state.outbox.list()).toContainEqual(
    expect.objectContaining({
      to: "granary-road.reports@vornalix.test",
      text: expect.stringContaining(`Case ${id} is in the practice's inbox`),
    }),
  );
  expect((await goOn()).status).toBe(200);
  const { json } = await colleague.post("/consultation/submitDraft", { id });
  expect(json.call).toMatchObject({ draft: false, doctorName: "Edmund Thorne" });
});

test("the practice hears when nobody has called a GP back who has left, or a specialist asks them for files", async () => {
  const { consultation } = begin("CALL").call(true);
  const held = begin().write("See the files.").send().claim().consultation;
  await toggle("granarygp");
  // The demo's own route ages the call by 30 minutes, so this test needs no faked clock.
  const age = { step: "age", id: String(consultation.id), minutes: "30" };
  expect((await administrator.post("/demo/call", age)).status).toBe(200);
  const mails = demo.state.outbox.list().filter(({ subject }) => subject === `Case ${age.id}: call not answered`);
  expect(mails.map(({ to }) => to)).toEqual(["granary-road.reports@vornalix.test"]);
  // Besides the mail to the practice, the unanswered call has become a draft that the secretaries
  // can find.
  expect(await isWaiting(await demo.signedIn("letters", "/practices?id=6"), consultation)).toBe(true);

  const specialist = await demo.signedIn("roving", "/specialist");
  await specialist.get(`/consultation/requestAccessCode?id=${held.id}`);
  // The first entry is the latest mail, the one that the request just above has caused.
  expect(demo.state.outbox.list()[0]).toMatchObject({
    to: "granary-road.reports@vornalix.test",
    subject: `Access to the files of case ${held.id}`,
  });
});

test("a GP who leaves the practice while talking can still hang up", async () => {
  const { consultation } = begin("CALL").call().claim();
  // The membership ends while the call is in progress, so hanging up has to work without it. The
  // case must then still await the specialist's report.
  demo.state.memberships.retire(consultation.requester, consultation.patient.practice);
  expect((await administrator.post("/demo/call", { step: "end", id: String(consultation.id) })).status).toBe(200);
  expect([consultation.stage, consultation.awaitsReport]).toEqual(["outstanding", true]);
});

test("drafts go back to a GP whose account is enabled again, but for those that a secretary has claimed", async () => {
  const [left, claimed] = [begin().consultation, begin().consultation];
  const secretary = await demo.signedIn("letters", "/practices?id=6");
  await toggle("granarygp");
  await claim(secretary, claimed);
  await toggle("granarygp");
  // The second claim is made by the secretary who already holds the draft. Its 200 shows that the
  // draft stayed hers when the account was enabled again.
  expect([await isWaiting(secretary, left), await claim(secretary, claimed)]).toEqual([false, 200]);
});

test("what a secretary has claimed waits for the others once her account is disabled", async () => {
  const draft = begin().consultation;
  // Puts the draft before the secretaries while its GP is still at work, so the only departure in
  // this test is the secretary's.
  draft.review.want(draft.requester, undefined, true);
  await claim(await demo.signedIn("letters", "/practices?id=6"), draft);
  const colleague = await demo.signedIn("typist", "/practices?id=6");
  expect([await isWaiting(colleague, draft), await claim(colleague, draft)]).toEqual([false, 400]);
  await toggle("letters");
  expect([await isWaiting(colleague, draft), await claim(colleague, draft)]).toEqual([true, 200]);
});

/** Of these cases, the ones that anybody at haematology can claim. */
async function inShared(manager: Browser, ...cases: Case[]): Promise<Case[]> {
  const url = "/api/admin/getHospitalDepartmentCases/12";
  // One search per case, by its number. Promise.all keeps the order of the requests, so
  // found[index] belongs to cases[index]: counts of 1, 0 and 1 keep the first and the third case.
  const answers = cases.map((each) =>
    manager.post<InboxListAnswer>(url, { listType: "shared", searchKey: String(each.id) }),
  );
  const found = (await Promise.all(answers)).map(({ json }) => json.count);
  return cases.filter((_, index) => found[index]);
}

test("the cases of a specialist whose account is disabled can be claimed, also those that come back to them later", async () => {
  const ask = (type?: Case["type"]) =>
    new CaseStory(demo.state, Date.now(), "fernhill", { patient: "9000003407", to: "anaemia", type });
  // The five cases differ in how far they have come: an answer drafted, a call to be returned, one
  // assigned but not claimed, a call in progress, and a referral.
  const held = ask().write("Ferritin 8.").send().claim().draftAnswer("Iron").consultation;
  const toCallBack = ask("CALL").call(true).claim().consultation;
  const assigned = ask().write("Ferritin 9.").send().consultation;
  assigned.assign(undefined, demoPerson(demo.state, "haematologist"));
  const talk = ask("CALL").call().claim();
  const referral = ask().write("Ferritin 7.").send().refer("We will see her.").consultation;
  const all = [held, toCallBack, assigned, talk.consultation, referral];

  const manager = await demo.signedIn("inbox", "/services?id=12");
  await toggle("haematologist");
  followLeavers(demo.state);
  // The call in progress and the referral are not open to others yet. They come back only after
  // the steps below, and followLeavers has to run again to release them.
  expect(await inShared(manager, ...all)).toEqual([held, toCallBack, assigned]);

  talk.hangUp();
  const clerk = await demo.signedIn("releases", "/services?id=12");
  await clerk.post("/api/ers/abandonSubmission", { id: String(referral.id) });
  followLeavers(demo.state);
  expect(await inShared(manager, ...all)).toEqual(all);

  // A case cannot be assigned to somebody whose account is disabled. Once it is enabled, the same
  // request succeeds, and the answer drafted earlier is still there.
  const assign = async () =>
    (await manager.post("/consultation/assign", { id: String(held.id), specialistId: String(idOf("haematologist")) }))
      .status;
  expect(await assign()).toBe(400);
  await toggle("haematologist");
  expect(await assign()).toBe(200);
  expect(held.exchange.draft).toBeDefined();
});

/** Ines Moreau is away from cardiology then. */
function takeHoliday(startDate: string, endDate = startDate): void {
  // The list is given whole, so each call replaces the holiday set before. A test ends a holiday
  // by setting one that is long past. Without an end date it lasts a single day.
  const roles = { holidays: [{ startDate, endDate }] };
  demo.state.memberships.change(demoPerson(demo.state, "smartcard"), SERVICES.cardiology, { roles });
}

async function closeCardiology(date: string): Promise<void> {
  const manager = await demo.signedIn("directorate", "/services?id=2");
  const settings = { nonWorkingDays: [{ date }], departmentId: 2, skipResult: true };
  expect((await manager.postJson("/api/admin/hospitals/1/departments/2", settings)).status).toBe(200);
}

/** As when a practice's manager has chosen the wrong level. */
async function makeSecretary(who: string): Promise<void> {
  const manager = await demo.signedIn("practice", "/practices?id=1");
  const place = "/api/admin/practices/1";
  // The right to manage drafts is given first, while the person is still a doctor of the practice;
  // the doctor's entry goes second.
  await manager.post(`${place}/users/${idOf(who)}/manageDraftCases`, { manageDraftCases: "true" });
  expect((await manager.delete(`${place}/doctors/${idOf(who)}`)).status).toBe(200);
}

/**
 * The rows of the table below use these while the module loads, so they must be declared above it.
 */
const [GP, SPECIALIST] = ["locum", "smartcard"];
const MINUTE = 60_000;

/** So much later somebody looks again. */
function followAfter(minutes: number): void {
  // Only Date is faked, so timers and requests run as usual. Date.now() may already be moved on,
  // so calls add up: 0, then 9, then 1 ends ten minutes later.
  vi.useFakeTimers({ now: Date.now() + minutes * MINUTE, toFake: ["Date"] });
  followLeavers(demo.state);
}

// The minutes are how long the absence must last before the booking goes. After them come the
// action, those who are mailed, and the state in which the case is left.
test.each([
  ["CALL", 10, "the specialist's account is disabled", () => toggle(SPECIALIST), [GP], "a draft"],
  ["CALL", 10, "the GP's account is disabled", () => toggle(GP), [SPECIALIST], "a draft"],
  ["CALL", 10, "the GP becomes a secretary", () => makeSecretary(GP), [GP, SPECIALIST], "a draft"],
  ["CALL", 10, "the specialist takes a holiday", () => takeHoliday(TODAY, TOMORROW), [GP], "a draft"],
  ["VIDEO", 10, "the service is closed", () => closeCardiology(TOMORROW), [GP], "a draft"],
  ["TEXT", 0, "the specialist's account is disabled", () => toggle(SPECIALIST), [GP], "unclaimed"],
  ["TEXT", 10, "the specialist takes a holiday", () => takeHoliday(TOMORROW), [GP], "unclaimed"],
])("a booking (%s) is cancelled %i minutes after %s", async (type, minutes, _what, happen, told, now) => {
  const gp = await demo.signedIn(GP, "/doctor?id=1");
  const about = { type, practiceId: "1", nhsNumber: NHS_NUMBERS.usual, specialityId: "2" };
  const create = async () => String(((await gp.post("/consultation/create", about)).json.call as CaseRecord).id);
  const book = async (id: string) => {
    // The times are minutes since midnight: 540 is 9 hours, the "09:00" that the mail is searched
    // for, and 555 is a quarter of an hour later.
    const slot = { date: TOMORROW, from: "540", to: "555", specialistId: String(idOf(SPECIALIST)) };
    const url = "/consultation/saveSpecialistBookingTimesInParticularDate";
    expect((await gp.post(url, { ...about, ...slot, id })).json).toMatchObject({ success: true });
    return id;
  };
  const isChat = type === "TEXT";
  // A chat is booked before its case is created, whereas a call needs its case first, because the
  // booking is made with its number.
  if (isChat) await book("");
  const id = isChat ? await create() : await book(await create());
  const consultation = demo.state.cases.withId(Number(id));
  const isBooked = () => demo.state.bookings.list().some((booking) => booking.consultation === consultation);
  // Duties are often deleted only to be drawn anew, and other days are no matter.
  demo.state.rota.remove(demo.state.rota.of(demoPerson(demo.state, SPECIALIST), TOMORROW));
  // A holiday on a day other than that of the booking must leave it alone, and the specialist with
  // it.
  takeHoliday(TODAY);
  followLeavers(demo.state);
  expect([isBooked(), consultation?.specialist?.id]).toEqual([true, idOf(SPECIALIST)]);

  const pushed: unknown[] = [];
  // Subscribed only after the preparations, so what is collected comes from the cancellation and
  // not from booking.
  for (const who of told) demo.state.topics.subscribe(userTopic(idOf(who)), ({ command }) => pushed.push(command));
  await happen();
  // This run is the first to see the absence. A row with 10 minutes must still have its booking
  // after it, a row with 0 must have lost it already.
  followAfter(0);
  expect(isBooked()).toBe(minutes > 0);
  followAfter(minutes);
  expect(pushed, "an open list of bookings is fetched again").toContain("deleteCase");
  expect([isBooked(), consultation?.isUnclaimed ? "unclaimed" : `a ${consultation?.stage}`]).toEqual([false, now]);
  const mails = demo.state.outbox
    .list()
    .filter(({ subject, text }) => subject === "Your booking is cancelled" && text.includes("at 09:00"));
  // Only the actual list is sorted, so the rows must name the recipients in alphabetical order.
  // One entry each also proves that the second run did not mail again.
  expect(mails.map(({ to }) => to).sort()).toEqual(told.map((who) => `${who}@vornalix.test`));
});

/** A manager removes them, and sees to it that they are back. */
const SLIPS = {
  GP: async () => {
    const manager = await demo.signedIn("practice", "/practices?id=1");
    const place = { "practice-id": 1, selected: idOf(GP), doctorRole: true, ifAddUser: true };
    // The steps are returned as functions, not run here, so that the test can let time pass
    // between removal and return.
    return [
      () => manager.post(`/api/admin/practices/1/users/${idOf(GP)}/removeFromPractice`),
      () => manager.postJson("/api/admin/doctors/associate", place),
    ];
  },
  specialist: async () => {
    const manager = await demo.signedIn("directorate", "/services?id=2");
    const entry = `/api/admin/hospitals/1/departments/2/specialists/${idOf(SPECIALIST)}`;
    expect((await manager.delete(entry)).status, "claimed cases are given to others first").toBe(400);
    // The removal is refused as long as the specialist holds claimed cases, so these are taken
    // back before the steps begin.
    for (const each of demo.state.cases.list()) if (each.specialist?.id === idOf(SPECIALIST)) each.takeBack();
    return [() => manager.delete(entry), () => manager.post(entry, { "roles[]": "2" })];
  },
};

test.each(["GP", "specialist"] as const)("a %s who is removed by mistake keeps a booked call", async (who) => {
  const story = new CaseStory(demo.state, Date.now(), GP, {
    patient: NHS_NUMBERS.usual,
    to: "cardiology",
    type: "CALL",
  });
  const { consultation } = story;
  const specialist = demoPerson(demo.state, SPECIALIST);
  consultation.calls.book(consultation.requester, specialist, undefined);
  // The call starts in 180 minutes. The two steps move the clock on by 9 minutes each, so it is
  // still 162 minutes away at the end.
  const from = Date.now() + 180 * MINUTE;
  const { id } = demo.state.bookings.add({ from, to: from + 15 * MINUTE, specialist, consultation });
  for (const step of await SLIPS[who]()) {
    expect((await step()).status).toBe(200);
    // Looks at once and again after 9 minutes, just short of the 10 after which the booking would
    // be cancelled.
    for (const minutes of [0, 9]) followAfter(minutes);
  }
  expect([demo.state.bookings.withId(id)?.specialist, consultation.stage]).toEqual([specialist, "booked"]);
});

// A booking within the hour is not given the ten minutes of grace but goes at once. The exception
// is a chat whose report has been begun; a prepared report does not save a call.
test.each([
  { what: "a call in three hours", type: "CALL", begins: 180, isKept: true },
  { what: "a call within the hour", type: "CALL", begins: 50, isKept: false },
  { what: "the same with a report prepared", type: "CALL", begins: 50, isPrepared: true, isKept: false },
  { what: "a Live Chat within the hour", type: "TEXT", begins: 50, isKept: false },
  { what: "the same with a report begun", type: "TEXT", begins: 50, isPrepared: true, isKept: true },
] as const)("a wrong day off that is soon taken out again: $what", ({ type, begins, isKept, ...given }) => {
  const about = { patient: NHS_NUMBERS.usual, to: "cardiology", type } as const;
  const story = new CaseStory(demo.state, Date.now(), GP, about);
  const specialist = demoPerson(demo.state, SPECIALIST);
  if (type === "TEXT") story.write("Ankles swollen.").send().claim();
  else story.happens(({ calls, requester }) => calls.book(requester, specialist, undefined));
  // Two of the rows have this key and the others lack it altogether, so its presence is tested and
  // not its value.
  if ("isPrepared" in given) story.draftAnswer("Weigh her daily.");
  const from = Date.now() + begins * MINUTE;
  const times = { from, to: from + 15 * MINUTE };
  const { id } = demo.state.bookings.add({ ...times, specialist, consultation: story.consultation });
  // map also passes an index, which this ignores by taking a single parameter.
  const isBookedAfter = (minutes: number) => {
    followAfter(minutes);
    return demo.state.bookings.withId(id) !== undefined;
  };

  takeHoliday(TODAY, TOMORROW);
  expect([0, 9].map(isBookedAfter)).toEqual([isKept, isKept]);
  // A day long past replaces the wrong holiday, which amounts to taking it out.
  takeHoliday("2020-01-01");
  expect(isBookedAfter(5)).toBe(isKept);
  takeHoliday(TODAY, TOMORROW);
  // The grace starts anew with the second holiday: 14 minutes have passed since the first, yet the
  // booking lasts another 9 and goes at the 10th.
  expect([0, 9, 1].map(isBookedAfter)).toEqual([isKept, isKept, false]);
});

test("an hour after a service's last specialist has left, its managers hear of it, and each GP whose cases wait there", async () => {
  const start = Date.now();
  // The minutes count from the start of the test, so calls do not add up as those of followAfter
  // do. The baseline is taken after followLeavers, which leaves only the mails of
  // tellOfUnattendedCases. They are keyed by the recipient's name, so a second mail to the same
  // person would replace the first.
  const after = (minutes: number) => {
    vi.useFakeTimers({ now: start + minutes * 60_000, toFake: ["Date"] });
    followLeavers(demo.state);
    const known = demo.state.outbox.list().length;
    tellOfUnattendedCases(demo.state);
    const news = demo.state.outbox.list().slice(0, -known);
    return Object.fromEntries(news.map(({ to, text }) => [to.split("@")[0], text]));
  };
  const report = begin().write("Which insulin?").send().answer("Long-acting").read();
  const talk = begin("CALL").call().claim();
  const waiting = begin().write("How often?").send().consultation;
  const training = begin("TEXT", true).write("Training").send().consultation;
  const gp = await demo.signedIn("granarygp", "/doctor?id=6");
  // Gives true when the question was accepted and the message of the refusal otherwise, so one
  // comparison covers both.
  const reply = async () => {
    const fields = { id: String(report.consultation.id), questions: '["And now?"]' };
    const { status, json } = await gp.post("/consultation/addAdditionalQuestions", fields);
    return status === 200 ? json.success : json.message;
  };
  // Switches both specialists' accounts, so every second call brings them back.
  const leave = async () => {
    for (const who of ["roving", "diabetes"]) await toggle(who);
  };

  after(0);
  await leave();
  // At 50 minutes the hour is not over, so nobody is mailed, but a further question is refused
  // already.
  expect(after(50)).toEqual({});
  expect(await reply()).toBe("Endocrinology has no specialist who could answer at the moment.");
  await leave();
  expect(after(70), "it was a slip").toEqual({});
  expect(await reply()).toBe(true);

  await leave();
  // One of the practice's managers is disabled too and must therefore be absent from the
  // recipients below.
  await toggle("granarypartner");
  // The specialists left again at minute 70, so 129 is 59 minutes later and 131 is 61. Had the
  // hour run from the first departure, the mails would have come here.
  expect(after(129)).toEqual({});
  const told = after(131);
  expect(Object.keys(told).sort()).toEqual(["directorate", "granary", "granarygp", "group"]);
  for (const { id } of [report.consultation, waiting]) {
    for (const who of ["directorate", "granarygp"]) expect(told[who]).toContain(`- case ${id}`);
  }
  expect(Object.values(told).join()).not.toContain(`case ${training.id}`);
  expect(after(200)).toEqual({});
  // The call was in progress when the others were announced. Now that it waits as well, the
  // service's manager and the GP hear of it, but the practice's managers do not hear again.
  talk.hangUp();
  expect(Object.keys(after(201)).sort(), "what comes back later").toEqual(["directorate", "granarygp"]);
});
