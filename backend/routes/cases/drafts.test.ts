/*
 * Exercises the life of a draft through the server's own routes: it is created, saved, read, sent,
 * or deleted again. Browsers signed in as different people, or as one person on two devices, show
 * who may change a draft and whose copy has become stale. Where a route would be a detour, the
 * tests change or inspect `demo.state` directly. `beforeEach` starts the demo again and signs in
 * the referrer, and `createDraft` and `answer` supply the usual requests.
 */
import { beforeEach, expect, test } from "vitest";
import type { CaseRecord, PreviousConsultations } from "../../../src/js/common/records/cases/CaseRecord";
import type { NewCall } from "../../../src/js/common/records/cases/NewCall";
import { CaseStory } from "../../demo/CaseStory";
import { ORGANISATIONS } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import type { Case } from "../../state/cases/Case";
import { type Browser, type Demo, startDemoAt } from "../../testing";

let demo: Demo;
let referrer: Browser;

beforeEach(async () => {
  ({ demo, browser: referrer } = await startDemoAt("/doctor?id=1", "referrer"));
});

const REASON = { pathwaySelectionReason: "It began in the garden." };

/**
 * The form carries each answer as JSON text under one field name. The result is an object, to be
 * spread among the other fields of a request.
 */
const answer = (id: unknown, value: string) => ({ "inputForms[]": JSON.stringify({ id, value }) });

/**
 * `assigned` is spread last, so it can add fields or replace the defaults. The default browser is
 * looked up at the time of the call, after `beforeEach` has set it.
 */
async function createDraft(browser = referrer, assigned = {}): Promise<NewCall> {
  const fields = { practiceId: "1", nhsNumber: NHS_NUMBERS.usual, specialityId: "1", pathwayId: "11", ...assigned };
  const { call } = (await browser.post("/consultation/createTextCase", fields)).json as {
    call: { newCall: NewCall };
  };
  return call.newCall;
}

test("a draft is saved, opened again and sent into the service's shared inbox", async () => {
  const { id, inputForm, step } = await createDraft();
  expect(step).toBeUndefined();
  const question = inputForm?.fields[0]?.id;
  await referrer.post("/consultation/saveDraft", { id: String(id), ...answer(question, "Itching since May") });

  // A function, since the same draft is read again after it was sent, when its status has changed
  // from TERMINATED to CALLED.
  const read = async () => (await referrer.get<NewCall>(`/consultation/readDraft/${id}`)).json;
  expect(await read()).toMatchObject({
    step: 5,
    saveByDraft: false,
    status: "TERMINATED",
    patient: { surname: "Ellison" },
    specialityName: "Dermatology",
    inputForm: { fields: expect.arrayContaining([expect.objectContaining({ value: "Itching since May" })]) },
  });

  const { json } = await referrer.post("/consultation/submitDraft", {
    id: String(id),
    ...answer(question, "Worse now"),
  });
  expect(json.call).toMatchObject({ id, draft: false });
  // The draft is already sent, so this save must be refused, and its text must not reach the
  // specialist either, as the last line of the test checks.
  const late = await referrer.post("/consultation/saveDraft", { id: String(id), ...answer(question, "Too late") });
  expect(late.status).toBe(400);
  expect((await read()).status).toBe("CALLED");

  const specialist = await demo.signedIn("specialist", "/specialist?id=1");
  const { cases } = (await specialist.get("/consultation?unclaimed=true&max=50")).json as { cases: CaseRecord[] };
  const sent = cases.find((each) => each.id === id);
  // The whole record is searched as text, so the check does not depend on where in it the answer
  // stands.
  expect(JSON.stringify(sent)).toContain("Worse now");
  expect(JSON.stringify(sent)).not.toContain("Too late");
});

test("a colleague's draft is nobody else's to change", async () => {
  const { id } = await createDraft();
  // The same browser changes hands: the draft was created as the referrer, and the save that
  // follows is the registrar's.
  await referrer.signIn("registrar");
  expect((await referrer.post("/consultation/saveDraft", { id: String(id) })).status).toBe(403);
});

test("beside a draft that was begun at another practice stand the earlier cases of its patient, for those who see patients there", async () => {
  const { state } = demo;
  const { brookStreet, castleHill } = ORGANISATIONS;
  // Called twice for the same patient: the first case is written and sent, the second stays a
  // draft.
  const begin = () => new CaseStory(state, Date.now(), "partner", { patient: "9000000203", to: "rashes" });
  const earlier = begin().write("An itching rash.").send().consultation;
  const draft = begin().consultation;
  const partner = await demo.signedIn("partner", `/doctor?id=${castleHill.id}`);
  const isListed = async (nhsNumber: string) => {
    const query = `practiceId=${castleHill.id}&nhsNumber=${nhsNumber}&relevantCaseId=${draft.id}`;
    const { json } = await partner.get<PreviousConsultations>(`/consultation/previousConsultations?${query}`);
    return json.cases.some(({ id }) => id === earlier.id);
  };
  // The number is written with spaces here and without them above; both must mean the same
  // patient.
  expect(await isListed("900 000 0203")).toBe(true);
  // The draft in the query belongs to the first patient, so a different number must not bring up
  // that patient's cases.
  expect(await isListed(NHS_NUMBERS.usual), "another patient is on the screen by now").toBe(false);
  // Once the partner's membership at Brook Street carries no rights, the same query no longer
  // lists the earlier case.
  state.memberships.add(demoPerson(state, "partner"), brookStreet, {});
  expect(await isListed("900 000 0203")).toBe(false);
});

test("a case is made of what a patient has answered", async () => {
  const answered = demo.state.cases.list().find(({ questionnaire }) => questionnaire?.answer);
  const id = String(answered?.id);
  expect((await referrer.get(`/consultation/readQuestionCase/${id}`)).json).toMatchObject({
    step: 2,
    fromQuestion: true,
  });
  const { json } = await referrer.post("/consultation/updateQuestionCase", { id, specialityId: "1", pathwayId: "11" });
  expect(json.call).toMatchObject({ id: answered?.id, newCall: { id: answered?.id, specialityName: "Dermatology" } });

  // Put in directly, as if it had been ticked for service 1. The next request turns the case to
  // service 2, which must empty the list.
  answered?.sharedCases.add(demo.state.cases.list()[0] as Case);
  const again = await referrer.post("/consultation/updateQuestionCase", { id, specialityId: "2" });
  expect(again.json.call, "what was ticked for another service stays behind").toMatchObject({ sharedCaseIds: [] });
});

test("of a draft that was made of a patient's answers for the wrong service, only the answers are left", async () => {
  // No service may be chosen yet, because the test compares the case at the end with what it was
  // before it became a draft.
  const answered = demo.state.cases
    .list()
    .find(({ questionnaire, choice }) => questionnaire?.answer && !choice) as Case;
  // Another case of the same patient, to be attached in both directions further down.
  const earlier = demo.state.cases
    .list()
    .find((each) => each.patient === answered.patient && each !== answered) as Case;
  const id = String(answered.id);
  // Finds the case as the referrer's completed list shows it, or undefined if it is not there. It
  // is called before the turn and after the deletion.
  const completed = async () => {
    const { cases } = (await referrer.get("/consultation?completed=true&max=99")).json as { cases: CaseRecord[] };
    return cases.find((each) => each.id === answered.id);
  };
  // The same request runs twice: first to make the draft, and after the deletion to show that the
  // new draft starts empty.
  const turn = async () =>
    (await referrer.post("/consultation/updateQuestionCase", { id, specialityId: "1", pathwayId: "11", ...REASON }))
      .json.call as CaseRecord & { newCall: NewCall };
  const before = await completed();

  const turned = await turn();
  expect(turned).toMatchObject(REASON);
  const question = turned.newCall.inputForm?.fields[0]?.id;
  await referrer.post("/consultation/saveDraft", {
    id,
    ...answer(question, "Itching since May"),
    requiresSecretarialReview: "true",
  });
  const specialist = demoPerson(demo.state, "smartcard");
  // From here the case gathers what could outlast a deletion: a booking, links both ways, an
  // assignee, an appointment and a claimed review. The booking starts 1e6 ms from now, almost 17
  // minutes, so it still lies ahead when the draft is deleted.
  demo.state.bookings.add({ from: Date.now() + 1e6, to: Date.now() + 2e6, specialist, consultation: answered });
  earlier.sharedCases.add(answered);
  answered.sharedCases.add(earlier);
  answered.send(answered.requester);
  answered.assign(undefined, specialist);
  answered.setAppointment("2027-01-05");
  // Taken back after it was sent and assigned, so the deletion below meets a case that has been
  // through all of that.
  answered.retract(answered.requester);
  answered.review.claim(demoPerson(demo.state, "partner"), undefined, true);

  expect((await referrer.post("/consultation/delete", { id })).json.success).toBe(true);
  // Deleting removes the draft but not the case: the record must equal the one read at the start,
  // with the patient's answers in it.
  expect(await completed()).toEqual(before);
  expect(answered).toMatchObject({ assignee: undefined, appointment: undefined });
  expect(demo.state.bookings.of(answered)).toBeUndefined();
  // The link is cleared on one side only. The new draft below has no shared cases, but the earlier
  // case keeps its own link to these answers.
  expect(earlier.sharedCases, "a colleague's case has them still").toContain(answered);

  const { newCall } = await turn();
  expect(newCall).toMatchObject({ specialityName: "Dermatology", sharedCaseIds: [] });
  expect(JSON.stringify(newCall)).not.toContain("Itching since May");
});

test("a draft that an assistant prepares is its clinician's, who hears that it waits for review", async () => {
  const assistant = await demo.signedIn("assistant", "/doctor?id=1");
  const fields = { practiceId: "1", nhsNumber: NHS_NUMBERS.usual, specialityId: "1", pathwayId: "11" };
  // `who` is the clinician for whom the assistant prepares the draft. The last line of the test
  // names a specialist instead, which is refused with 400.
  const prepare = (who: string) =>
    assistant.post("/consultation/createTextCase", {
      ...fields,
      assignDoctorId: String(demoPerson(demo.state, who).id),
    });
  const { id } = (await prepare("referrer")).json.call as CaseRecord;
  // This flag is what sends the clinician the mail that is checked below.
  const { json } = await assistant.post("/consultation/saveDraft", { id: String(id), requiresDoctorReview: "true" });
  expect(json.call).toMatchObject({ doctor: { name: "Amelia Hart" }, doctorAssistant: { name: "Tom Weaver" } });
  const [mail] = demo.state.outbox.list();
  expect(mail).toMatchObject({ to: "referrer@vornalix.test", subject: `Case ${id} to review` });

  const drafts = (await referrer.get("/consultation?drafts=true&max=50")).json as { cases: CaseRecord[] };
  expect(drafts.cases.map((each) => each.id)).toContain(id);
  // The clinician opens the draft before sending it, since sending over an assistant's unread
  // changes is refused, as the next test shows.
  await referrer.get(`/consultation/readDraft/${id}`);
  expect((await referrer.post("/consultation/submitDraft", { id: String(id) })).json.call).toMatchObject({ id });
  expect((await prepare("specialist")).status).toBe(400);
});

test("of an assistant and a clinician at one draft, whoever has not read what the other saved is refused", async () => {
  const assistant = await demo.signedIn("assistant", "/doctor?id=1");
  const assignDoctorId = String(demoPerson(demo.state, "referrer").id);
  const { id, inputForm } = await createDraft(assistant, { assignDoctorId });
  const read = () => referrer.get(`/consultation/readDraft/${id}`);
  // Gives back the status alone, as the test is about which of the saves are accepted. `address`
  // lets the same text be submitted instead.
  const save = async (browser: Browser, value: string, address = "saveDraft") => {
    const fields = { id: String(id), ...answer(inputForm?.fields[0]?.id, value) };
    return (await browser.post(`/consultation/${address}`, fields)).status;
  };
  // The order matters: the assistant saves and the referrer reads. The assistant then repeats the
  // same text, which must not make the referrer's copy stale, so the referrer's save still passes.
  expect(await save(assistant, "Itching")).toBe(200);
  await read();
  // Once more, because no answer came.
  expect([await save(assistant, "Itching"), await save(referrer, "Itching. Allergic to aciclovir.")]).toEqual([
    200, 200,
  ]);
  // The assistant has not read the referrer's addition, so both saving and submitting are refused,
  // and the text about the allergy survives.
  expect([await save(assistant, "Itching since May"), await save(assistant, "Itching", "submitDraft")]).toEqual([
    400, 400,
  ]);
  expect(JSON.stringify((await read()).json)).toContain("Allergic to aciclovir.");
});

test("what a GP adds at the phone is not sent without it by the computer, which a new sign-in keeps from nothing", async () => {
  // The same person as `referrer` but in a second browser, so what has been read is told apart by
  // device and not by person.
  const phone = await demo.signedIn("referrer", "/doctor?id=1");
  const { id, inputForm } = await createDraft();
  const read = async (browser: Browser) => (await browser.get(`/consultation/readDraft/${id}`)).text;
  const write = async (browser: Browser, value: string, address = "saveDraft") => {
    const fields = { id: String(id), ...answer(inputForm?.fields[0]?.id, value) };
    return (await browser.post(`/consultation/${address}`, fields)).status;
  };
  await read(phone);
  // A new sign-in must not count as a stale copy: the computer's save right after it is accepted.
  // The phone read the draft before that save, so its own is refused until it reads again.
  await referrer.post("/logout");
  await referrer.signIn("referrer");
  expect([await write(referrer, "Itching"), await write(phone, "Typed before")]).toEqual([200, 400]);
  await read(phone);
  expect(await write(phone, "Itching. Allergic to aciclovir.")).toBe(200);
  // Now the computer is behind, because the phone has saved since. Reading the draft brings it up
  // to date, and the same browser may then submit.
  expect(await write(referrer, "Itching", "submitDraft")).toBe(400);
  expect(await read(referrer)).toContain("Allergic to aciclovir.");
  expect(await write(referrer, "Itching. Allergic to aciclovir.", "submitDraft")).toBe(200);
});

test("a service that is chosen late on another device leaves a questionnaire's draft as it was written meanwhile", async () => {
  const phone = await demo.signedIn("referrer", "/doctor?id=1");
  const answered = demo.state.cases.list().find(({ questionnaire, choice }) => questionnaire?.answer && !choice);
  const id = String(answered?.id);
  // Both devices see the questionnaire before a service is chosen, so the computer's choice below
  // rests on a state that the phone has changed by then.
  for (const browser of [phone, referrer]) await browser.get(`/consultation/readQuestionCase/${id}`);
  const turnTo = (browser: Browser, specialityId: string) =>
    browser.post("/consultation/updateQuestionCase", { id, specialityId });
  const { newCall } = (await turnTo(phone, "1")).json.call as { newCall: NewCall };
  await phone.post("/consultation/saveDraft", { id, ...answer(newCall.inputForm?.fields[0]?.id, "Itching since May") });

  // Refused, since turning to service 2 would replace the draft that the phone has written. After
  // the draft is read, the same request passes.
  expect((await turnTo(referrer, "2")).status).toBe(400);
  const draft = await referrer.get(`/consultation/readDraft/${id}`);
  expect(draft.json).toMatchObject({ specialityName: "Dermatology" });
  expect(draft.text).toContain("Itching since May");
  expect((await turnTo(referrer, "2")).status).toBe(200);
});

test("a draft is sent without an earlier case that a colleague has taken back since it was attached", async () => {
  const begin = () => new CaseStory(demo.state, Date.now(), "registrar", { patient: NHS_NUMBERS.usual, to: "rashes" });
  // The numbers merely make the map run twice; they are not used. Both cases are sent, and one is
  // taken back once the draft exists.
  const [kept, takenBack] = [0, 1].map(() => begin().write("Itching.").send().consultation) as [Case, Case];
  const { id } = await createDraft();
  takenBack.retract(takenBack.requester);
  const shared = [kept, takenBack].map((each) => ["sharedConsultations[]", String(each.id)]);
  // The field for shared cases occurs twice, which an object with unique keys cannot hold, hence
  // the list of pairs. The case taken back is dropped without refusing the whole request.
  const { json } = await referrer.post(
    "/consultation/submitDraft",
    new URLSearchParams([["id", String(id)], ...shared]),
  );
  expect(json.call).toMatchObject({ id, draft: false, sharedCaseIds: [kept.id] });
});

test("an earlier case that was unticked goes to the service only after a new tick, whatever other pages still send", async () => {
  const phone = await demo.signedIn("referrer", "/doctor?id=1");
  const about = { patient: NHS_NUMBERS.usual, to: "rashes" } as const;
  const earlier = new CaseStory(demo.state, Date.now(), "registrar", about).write("Itching.").send().consultation;
  const { id } = await createDraft();
  // Ticks go through the computer, while the saves below come from the phone.
  const tick = (name: "shareConsultation" | "unshareConsultation") =>
    referrer.post(`/consultation/${name}`, { consultationId: String(id), sharedId: String(earlier.id) });
  // Sends the earlier case along each time, as a page does that was opened while the tick was
  // still set. The answer shows what the server made of it.
  const sharedAfter = async (address: string) => {
    const fields = { id: String(id), "sharedConsultations[]": String(earlier.id) };
    return ((await phone.post(`/consultation/${address}`, fields)).json.call as CaseRecord).sharedCaseIds;
  };

  await tick("shareConsultation");
  // The phone reads while the tick is set, so its later requests carry a tick that the computer
  // has removed in between.
  await phone.get(`/consultation/readDraft/${id}`);
  await tick("unshareConsultation");
  // The phone's stale tick does not bring the case back. A new tick at the computer does, and
  // after another untick even submitting leaves it out.
  expect(await sharedAfter("saveDraft")).toEqual([]);
  await tick("shareConsultation");
  expect(await sharedAfter("saveDraft")).toEqual([earlier.id]);
  await tick("unshareConsultation");
  expect(await sharedAfter("submitDraft")).toEqual([]);
});

// Two addresses can send a draft: `submitDraft` does so by itself, `updateDraftText` when `post`
// is "true". Both must refuse in the same way.
test.each([
  ["submitDraft", {}],
  ["updateDraftText", { post: "true" }],
])("the draft of a patient who has died meanwhile stays one, with what was typed last: %s", async (address, fields) => {
  const { id, inputForm } = await createDraft();
  // The death is recorded after the draft was created, so the refusal has to come from sending and
  // not from creating.
  Object.assign(demo.state.register.find(NHS_NUMBERS.usual) ?? {}, { dateOfDeath: "2026-12-01" });
  const typed = answer(inputForm?.fields[0]?.id, "Itching since May");
  const sent = await referrer.post(`/consultation/${address}`, { id: String(id), ...typed, ...fields });
  expect([sent.status, sent.json.message]).toEqual([400, "The patient has been recorded as deceased."]);
  // The request fails with 400, yet its text is kept: the answer is saved even though the draft is
  // not sent.
  expect(demo.state.cases.withId(Number(id))?.stage).toBe("draft");
  expect((await referrer.get(`/consultation/readDraft/${id}`)).text).toContain("Itching since May");
});
