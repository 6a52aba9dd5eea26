/*
 * Follows cases through the hands of specialists, from claim and draft to the delivered report,
 * with a referrer and a colleague looking on. A CaseStory brings a case into the state that a test
 * needs; the steps under test then go over HTTP, and each browser opens the same case to show what
 * its person may see. Waiting is never real: the journal is aged for the time to undo, and the
 * clock is moved for the call-back.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { CaseListEntry, CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import { CaseStory } from "../../demo/CaseStory";
import { SERVICES } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import type { Case } from "../../state/cases/Case";
import { deliverQueuedReports } from "../../state/cases/reporting";
import { describeForSpecialists } from "../../state/cases/specialistRecord";
import { serviceTopic, userTopic } from "../../state/topics";
import { type Browser, type Demo, startDemo } from "../../testing";

/**
 * In milliseconds. It is set on each new demo, so that the test of reports can step up to this
 * limit exactly.
 */
const UNDO_TIME = 30_000;

let demo: Demo;
let referrer: Browser;
let specialist: Browser;
let colleague: Browser;

beforeEach(async () => {
  demo = await startDemo();
  demo.state.undoTime = UNDO_TIME;
  referrer = await demo.signedIn("newphone", "/doctor");
  specialist = await demo.signedIn("specialist", "/specialist");
  colleague = await demo.signedIn("colleague", "/specialist");
});

// One test replaces the clock. Without this, the tests after it would go on with a time that is 19
// minutes ahead.
afterEach(() => void vi.useRealTimers());

/**
 * The details come last, so a test can replace the service or add a type and a booking.
 */
const begin = (details = {}) =>
  new CaseStory(demo.state, Date.now(), "newphone", { to: "dermatology", patient: NHS_NUMBERS.usual, ...details });

/**
 * Books a quarter of an hour (900,000 ms) that starts the given number of hours from now. The
 * request isn't sent yet; that is left to the caller.
 */
function chatIn(hours: number): CaseStory {
  const story = begin();
  const from = Date.now() + hours * 3_600_000;
  const specialist = demoPerson(demo.state, "specialist");
  demo.state.bookings.add({ from, to: from + 900_000, specialist, consultation: story.consultation });
  return story;
}

async function open(browser: Browser, { id }: Case): Promise<CaseListEntry> {
  return (await browser.get(`/consultation/call?id=${id}`)).json.call as CaseListEntry;
}

/** Whether it was done; or how it was refused. */
async function step(browser: Browser, name: string, { id }: Case, fields = {}): Promise<unknown> {
  // A 400 gives its text and other failures their status. A success gives its flag, or the whole
  // body if it has none, as with a claim. Hence the tests can compare one value with true, false,
  // 403 or a sentence.
  const { json, status, text } = await browser.post(`/consultation/${name}`, { id: String(id), ...fields });
  if (status !== 200) return status === 400 ? text : status;
  return json.success ?? json;
}

/**
 * What is sent like this comes back in another form: the outcome as an object with the id 1, the
 * text as one of the fieldValues.
 */
const advice = (text: string) => ({ outcome: "1", fields_5130: text });

test("one of two specialists gets a case, gives it back, and the other one takes it", async () => {
  const { consultation } = begin().write("Itchy?").send();
  // Both topics write into one list: the user's adds the word "message", the service's adds the id
  // of whoever caused the push. Their order is checked as well.
  const heard: unknown[] = [];
  const { id } = demoPerson(demo.state, "specialist");
  demo.state.topics.subscribe(userTopic(id), ({ type }) => void (type === "message" && heard.push(type)));
  demo.state.topics.subscribe(serviceTopic(SERVICES.dermatology.id), ({ originator }) => void heard.push(originator));
  // Empties the list while reading it, so each check sees just what came since the one before.
  const news = () => heard.splice(0);

  expect(await step(specialist, "claim", consultation)).toMatchObject({
    call: { status: "ASSIGNED", specialistId: id },
    twilioToken: expect.any(String),
  });
  expect(news()).toEqual(["message", id]);
  // The three refusals are told apart: a case that somebody else holds, one that is already one's
  // own, and a release by a person who doesn't hold it. None of them pushes any news, as the empty
  // list shows.
  expect(await step(colleague, "claim", consultation)).toBe("case cannot be claimed");
  expect(await step(specialist, "claim", consultation)).toBe("claim the case repeatedly");
  expect(await step(colleague, "release", consultation)).toBe(403);
  expect(news()).toEqual([]);

  await step(specialist, "draft", consultation, advice("Emollients."));
  expect(await step(specialist, "release", consultation, { shouldNotifyResponse: "false" })).toBe(true);
  expect(news()).toEqual(["message", id]);
  // With the release the right to write has ended too. The earlier draft isn't handed on: the
  // colleague's claim below comes without one.
  expect(await step(specialist, "draft", consultation, advice("Too late."))).toBe(false);
  const { call } = (await step(colleague, "claim", consultation)) as { call: CaseListEntry };
  expect(call).not.toHaveProperty("draftSummary");
});

test("a case that its referrer has taken back can't be claimed any more, and says so", async () => {
  const { consultation } = begin().write("Itchy?").send();
  expect(await step(referrer, "retract", consultation)).toBe(true);
  expect(await step(specialist, "claim", consultation)).toBe("case cannot be claimed");
});

// The numbers are the promised hours and the hours between posting and the deadline. Without a
// promise it is 72, and a call gets 72 even where 24 are promised. For the Live Chat, the 48 hours
// until the booking and the 24 promised add up to 72; after an early answer, the next question has
// just the 24.
test.each([
  ["a written request, as promised", () => begin().send(), 24, 24],
  ["one without a promise", () => begin().send(), null, 72],
  ["a call, for which nothing is promised", () => begin({ type: "CALL" }).call().claim().hangUp(), 24, 72],
  ["a Live Chat, from the time that was booked", () => chatIn(48).send(), 24, 72],
  ["a question after one that was answered early", () => chatIn(48).send().answer("Yes.").ask("How?"), 24, 24],
])("a case waits for its answer until it is late: %s", (_what, ask, dEvedudeResponseTime, hours) => {
  const { services } = demo.state;
  const service = services.withId(SERVICES.dermatology.id);
  if (!service) throw new Error("There is no such service.");
  services.save({ ...service, dEvedudeResponseTime });
  const { consultation } = ask();
  // The promise is changed after the case was sent. The deadline must still follow the one that
  // held at that time, so the first row expects 24 and not 144.
  services.save({ ...service, dEvedudeResponseTime: 144 });
  const shown = describeForSpecialists(demo.state, demoPerson(demo.state, "specialist"), consultation);
  // Two timestamps in milliseconds are turned into hours. They needn't match to the millisecond:
  // toBeCloseTo accepts a difference below 0.005 hours, which is 18 seconds.
  expect((Number(shown.respondBeforeDate) - Number(shown.postedDate)) / 3_600_000).toBeCloseTo(hours);
});

test("a draft is its holder's alone, and changes nothing for anybody else", async () => {
  const { consultation } = begin().write("Itchy?").send().claim();
  // Kept to be compared as a whole at the end, so that even a changed date or an additional field
  // would be noticed.
  const before = await open(referrer, consultation);
  const draft = { ...advice("Emollients."), outcomeDate: "01/02/2030" };
  expect(await step(specialist, "draft", consultation, draft)).toBe(true);
  // The colleague could hold such a case but doesn't, and gets false. The referrer gets a 403, as
  // drafts aren't for them at all.
  expect(await step(colleague, "draft", consultation, advice("Steroids."))).toBe(false);
  expect(await step(referrer, "draft", consultation, advice("Anything."))).toBe(403);

  expect(await open(specialist, consultation)).toMatchObject({
    draftSummary: { outcome: { id: 1 }, outcomeDate: "01/02/2030", fieldValues: [{ value: "Emollients." }] },
    summary: null,
  });
  expect(await open(colleague, consultation)).not.toHaveProperty("draftSummary");
  expect(await open(referrer, consultation)).toEqual(before);
});

test("a booked video call is prepared before its time, by its specialist alone", async () => {
  const { consultation } = begin({ type: "VIDEO", booked: true });
  // Nobody claims a booked call before its time, so its specialist is entered in the state
  // directly.
  consultation.specialist = demoPerson(demo.state, "specialist");
  expect(await step(specialist, "draft", consultation, advice("Ask about travel."))).toBe(true);
  expect(await open(specialist, consultation)).toMatchObject({
    draftSummary: { fieldValues: [{ value: "Ask about travel." }] },
  });
  // Before the call this is a 403, whereas a colleague's draft for a claimed written request just
  // answers false.
  expect(await step(colleague, "draft", consultation, advice("Steroids."))).toBe(403);
});

test("what was prepared for a booked call is there when it is answered", async () => {
  const story = begin({ type: "CALL", booked: true });
  const { consultation } = story;
  consultation.specialist = demoPerson(demo.state, "specialist");
  await step(specialist, "draft", consultation, advice("Ask about travel."));
  // The draft was saved before the call began. Claiming the ringing call has to bring it along
  // instead of starting with an empty one.
  story.call();
  expect(await step(specialist, "claim", consultation)).toMatchObject({
    call: { draftSummary: { fieldValues: [{ value: "Ask about travel." }] } },
  });
});

test("a report can be taken back until it is delivered, and the referrer learns only of that", async () => {
  const { consultation } = begin().write("Itchy?").send().claim();
  const waiting = await open(referrer, consultation);
  // Makes the case's journal older and then runs the delivery by hand. The ages add up over
  // several calls: 25,000 and 5,000 ms make the full 30,000.
  const pass = (milliseconds: number) => {
    demo.state.journal.age(consultation, milliseconds);
    deliverQueuedReports(demo.state);
  };

  expect(await step(specialist, "summary", consultation, advice("Emolients."))).toBe(true);
  // While a report is queued, its case is locked: a second report, a draft and a release all
  // answer false and leave the first report as it was.
  expect(await step(specialist, "summary", consultation, advice("Twice."))).toBe(false);
  expect(await step(specialist, "draft", consultation, advice("Later."))).toBe(false);
  expect(await step(specialist, "release", consultation)).toBe(false);
  expect(await open(specialist, consultation)).toMatchObject({
    summaryQueued: true,
    summaryQueuedDate: expect.any(Number),
    summary: null,
  });
  // The referrer sees exactly what they saw before the report was queued, so nothing hints at it.
  expect(await open(referrer, consultation)).toEqual(waiting);

  expect(await step(colleague, `undoSummary/${consultation.id}`, consultation)).toBe(403);
  // Undoing turns the report into a draft again, with its text. The full time then passes to show
  // that nothing is left in the queue.
  expect(await step(specialist, `undoSummary/${consultation.id}`, consultation)).toBe(true);
  pass(UNDO_TIME);
  expect(await open(specialist, consultation)).toMatchObject({
    summaryQueued: false,
    summary: null,
    draftSummary: { fieldValues: [{ value: "Emolients." }] },
  });

  await step(specialist, "summary", consultation, advice("Emollients."));
  // Five seconds short of the limit, the referrer still sees an open case. The next call of pass
  // reaches it, and from then on undoing answers false.
  pass(UNDO_TIME - 5000);
  expect(await open(referrer, consultation)).toMatchObject({ summary: null, status: "ASSIGNED" });
  pass(5000);
  expect(await step(specialist, `undoSummary/${consultation.id}`, consultation)).toBe(false);
  for (const browser of [referrer, specialist]) {
    const delivered = await open(browser, consultation);
    expect(delivered).toMatchObject({ status: "COMPLETED", summary: { fieldValues: [{ value: "Emollients." }] } });
    // After the delivery the field is gone altogether, not merely false.
    expect(delivered).not.toHaveProperty("summaryQueued");
  }
});

test("a call-back is claimed first and dialled later, by the one who holds it", async () => {
  const { consultation } = begin({ type: "CALL" }).call(true);
  const current = async () => (await specialist.get("/consultation/current")).json.call;
  // Dials from a new browser in which nobody is signed in, so the PIN alone has to lead to the
  // case. No status comes back for a PIN that isn't valid.
  const dial = async (pin = "") => (await demo.openBrowser().post("/demo/call", { step: "dial", pin })).json.status;

  const { call } = (await step(specialist, "claim", consultation)) as { call: CaseListEntry };
  expect(call).toMatchObject({ status: "CALLED", callback: true, inboundPhoneNumber: expect.any(String) });
  // Claiming a call-back doesn't start it: there is no current call until the PIN has been
  // dialled.
  expect(await current()).toBeNull();
  expect(await open(colleague, consultation)).not.toHaveProperty("pin");

  expect(await step(specialist, "release", consultation)).toBe(true);
  expect(await dial(call.pin), "its PIN went with it").toBeUndefined();
  await step(colleague, "claim", consultation);
  // Read while the colleague holds the case, as the PIN is shown to the holder alone. It is tried
  // once the case has gone back to the specialist.
  const former = await open(colleague, consultation);
  await step(colleague, "release", consultation);
  await step(specialist, "claim", consultation);
  expect(await dial(former.pin), "a colleague's, who has given the case back").toBeUndefined();
  const { pin, twilioToken } = await open(specialist, consultation);
  expect(twilioToken).toBeTruthy();
  // Only Date is replaced. Faked timers would stand still, and requests that wait for one would
  // never end.
  vi.useFakeTimers({ now: Date.now() + 19 * 60_000, toFake: ["Date"] });
  expect(await dial(pin), "as long as the referrer waits").toBe("ASSIGNED");
  expect(await current()).toMatchObject({ id: consultation.id, callbackAnswered: true });
});

test("the patient's earlier reports are listed as far as the specialist may read them", async () => {
  const skin = begin().write("Itchy?").send().answer("Emollients.").consultation;
  const heart = begin({ to: "cardiology" }).write("Murmur?").send().answer("Harmless.").consultation;
  const { consultation } = begin().write("Still itchy.").send().claim();
  const earlier = async (fields = {}) =>
    (await step(specialist, "relPatientCompletedCallByCallId", consultation, fields)) as {
      completedCases: { id: number }[];
      completedCasesCount: number;
    };
  const all = await earlier();
  expect(all).toMatchObject({ specialistServices: [{ serviceName: "Dermatology" }] });
  // Both earlier cases are the same patient's and are answered. The one from cardiology is left
  // out because the specialist's services contain only dermatology.
  const ids = all.completedCases.map(({ id }) => id);
  expect(ids).toContain(skin.id);
  expect(ids).not.toContain(heart.id);
  // No service has this id, so the selection leaves nothing, and the count follows the selection.
  expect(await earlier({ serviceIds: "-1" })).toMatchObject({ completedCases: [], completedCasesCount: 0 });
});

test("whoever holds a case reads all the earlier ones that came with it, as long as these are sent", async () => {
  const earlier = Array.from({ length: 12 }, () => begin({ to: "cardiology" }).write("Murmur?").send().consultation);
  // The second half goes first, so the order of attaching differs from that of creation; a list
  // sorted by age or number would fail. The first to be attached is the seventh created. It is
  // taken back later, which leaves eleven.
  const [takenBack, ...attached] = [...earlier.slice(6), ...earlier.slice(0, 6)] as [Case, ...Case[]];
  const { consultation } = begin().write("Itchy since the tablets.").send();
  for (const { id: sharedId } of [takenBack, ...attached]) {
    const share = { consultationId: String(consultation.id), sharedId: String(sharedId) };
    expect((await referrer.post("/consultation/shareConsultation", share)).json.success).toBe(true);
  }
  expect(await step(referrer, "retract", takenBack)).toBe(true);
  // Gives undefined where the answer has no earlier cases at all, which is different from an empty
  // list.
  const related = async (browser: Browser) =>
    ((await open(browser, consultation)) as CaseRecord).previousConsultations?.cases.map(({ id }) => id);

  expect(await related(specialist), "not claimed yet").toBeUndefined();
  await step(specialist, "claim", consultation);
  expect(await related(specialist), "as they were attached").toEqual(attached.map(({ id }) => id));
  expect([await related(colleague), await related(referrer)]).toEqual([undefined, undefined]);
});
