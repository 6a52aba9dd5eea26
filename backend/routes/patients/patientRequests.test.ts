/*
 * Runs the request routes through a signed-in browser: a practice asks a patient for photos,
 * videos or answers, and the tests look at the reply, the outbox and the messages pushed to the
 * clinician. Each test starts with beginRequest, whose invite function is bound to the patient and
 * the interaction just made. Links are looked up as the first entry of the outbox, so they must be
 * read before anything else is sent.
 */
import { afterEach, expect, test, vi } from "vitest";
import { ORGANISATIONS } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { SKIN_QUESTIONNAIRE } from "../../demo/questionnaires";
import { userTopic } from "../../state/topics";
import { startDemoAt } from "../../testing";

const { abbeyLane, brookStreet, castleHill, daleEnd } = ORGANISATIONS;
/**
 * The blanks matter: the routes strip them, so the outbox shows this number as 07700900999.
 */
const OTHER_NUMBER = "07700 900 999";
const SKIN = String(SKIN_QUESTIONNAIRE.id);

afterEach(() => vi.useRealTimers());

/** Somebody at work for a practice, with a request for one of its patients. */
async function beginRequest(who: string, practice: { id: number }, nhsNumber: string) {
  const { demo, browser } = await startDemoAt(`/doctor?id=${practice.id}`, who);
  const { json } = await browser.post("/patients/create", { nhsNumber, practiceId: String(practice.id) });
  const patient = json.patient as { id: number; phoneNumber: string; patient: { id: number } };
  // The whole answer is handed back too, because a practice may be refused at this point, and then
  // there is no id or code to go on with.
  const created = await browser.post(`/patients/interactions/photo/${patient.id}`);
  const { id, code } = created.json;
  const invite = (type: string, fields: Record<string, string>) =>
    browser.post(`/patients/interactions/${type}/${patient.id}/${id}`, fields);
  return { demo, browser, patient, created, id, code, invite };
}

test("a request for pictures with questions about each of them opens the older page", async () => {
  const { demo, code, invite } = await beginRequest("referrer", abbeyLane, "9434765870");
  const invitation = { phoneNumber: OTHER_NUMBER, message: "Please send us a photo.", questionnaire: SKIN };
  expect((await invite("questionnaire", { ...invitation, questionnaire: "" })).status).toBe(400);
  // A photo request needs no questionnaire, but one that is named is still checked: form 1 is
  // refused instead of being dropped silently.
  expect((await invite("photo", { ...invitation, questionnaire: "1" })).status).toBe(400);
  const further = { secondaryQuestionnaire: SKIN, secondaryQuestionnaireMode: "PerFile" };
  // The interaction began as a photo and has had two refusals, yet it can still be invited as a
  // video: the route that succeeds sets the type.
  expect((await invite("video", { ...invitation, ...further })).json).toMatchObject({
    type: "video",
    status: "Invited",
  });
  expect(demo.state.outbox.list()[0]).toMatchObject({
    to: "07700900999",
    text: "Amelia Hart: Please send us a photo.",
    link: `/patient.html?code=${code}&older=true`,
  });
});

// The mobile number wins over the mailbox, while the landline, which starts with 01632, leaves the
// link to the mailbox.
test.each([
  [OTHER_NUMBER, "07700900999"],
  ["01632 960 111", "pat@example.test"],
])("of a number %s and a mailbox, the link goes to %s", async (phoneNumber, to) => {
  const { demo, invite } = await beginRequest("referrer", abbeyLane, "9434765870");
  await invite("photo", { phoneNumber, emailAddress: "pat@example.test" });
  expect(demo.state.outbox.list()[0]).toMatchObject({ to });
});

test("a practice that has not booked it asks for no pictures", async () => {
  const { created } = await beginRequest("daleend", daleEnd, "9000000203");
  expect(created.status).toBe(403);
});

test.each([
  ["takes no other number than the one on record", brookStreet, "9000000203", 403],
  ["takes any number", castleHill, "9000000211", 200],
])("a questionnaire practice %s", async (_what, practice, nhsNumber, status) => {
  const { invite, patient } = await beginRequest("partner", practice, nhsNumber);
  // The status in the table is for the foreign number only. The number on record works in both
  // rows, also straight after a refusal.
  expect((await invite("invite", { phoneNumber: OTHER_NUMBER })).status).toBe(status);
  expect((await invite("invite", { phoneNumber: patient.phoneNumber })).status).toBe(200);
});

test("an unanswered questionnaire times out after a week and can be sent again", async () => {
  // Must come before the demo starts, or its timers and dates would be real ones. Only these two
  // are replaced, so other scheduling goes on as usual while requests are awaited.
  vi.useFakeTimers({ toFake: ["setTimeout", "Date"] });
  const { demo, browser, patient, id, invite } = await beginRequest("partner", castleHill, "9000000211");
  const pushed: unknown[] = [];
  demo.state.topics.subscribe(userTopic(demoPerson(demo.state, "partner").id), (message) => {
    if (message.type === "expired" && message.id === id) pushed.push(message);
  });
  const [own] = demo.state.organisations.find(castleHill)?.questionnaireForms ?? [];
  const { json: sent } = await invite("invite", { phoneNumber: OTHER_NUMBER, questionnaire: String(own?.id) });
  expect(sent).toEqual({ caseId: expect.any(Number), patientId: patient.patient.id });
  const resend = () => browser.post(`/patients/interactions/resend/${id}`);
  // While the first link is still open, nothing can be sent again.
  expect((await resend()).status).toBe(400);

  // Seven days are 604,800,000 ms; moving the clock runs the expiry within this call.
  vi.advanceTimersByTime(7 * 24 * 60 * 60_000);
  expect(pushed).toMatchObject([{ id, caseId: sent.caseId }]);
  const links = demo.state.outbox.list().length;
  expect((await resend()).json).toEqual(sent);
  expect(demo.state.outbox.list()).toHaveLength(links + 1);
  // Sending again starts a new week, so the same interaction expires a second time.
  vi.advanceTimersByTime(7 * 24 * 60 * 60_000);
  expect(pushed).toHaveLength(2);

  const entry = demo.state.register.find("9000000211");
  Object.assign(entry ?? {}, { dateOfDeath: "2026-12-01" });
  expect((await resend()).json.message).toBe("The patient has been recorded as deceased.");
  Object.assign(entry ?? {}, { dateOfDeath: undefined });
  await resend();
  // The resend above began a third week. The membership ends before that week does, so the count
  // of pushed messages stays at two.
  demo.state.memberships.retire(demoPerson(demo.state, "partner"), castleHill);
  vi.advanceTimersByTime(7 * 24 * 60 * 60_000);
  expect(pushed, "who has left hears of no patient").toHaveLength(2);
});
