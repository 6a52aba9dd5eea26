/*
 * Tests what specialists do with a case once it has reached them: they draft, send and take back
 * answers, pass the case on, add an addendum, call again and attach files. `CaseStory` writes a
 * case straight into the demo's state up to the point that a test needs. From there browsers of
 * different people act over HTTP, with `step` for an action and `open` for the case as that person
 * sees it. Comparing the views of holder, colleague and referrer shows who may know what. Each
 * test starts its own demo, since many of them change services, people or the undo time.
 */
import { beforeEach, expect, test } from "vitest";
import type { CaseListEntry } from "../../../src/js/common/records/cases/CaseRecord";
import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { ReassignmentRule } from "../../../src/js/common/records/services/ServiceTarget";
import { CaseStory } from "../../demo/CaseStory";
import { picture } from "../../demo/caseParts";
import { SERVICES } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import type { Case } from "../../state/cases/Case";
import { deliverQueuedReports } from "../../state/cases/reporting";
import { type Browser, type Demo, startDemo } from "../../testing";

let demo: Demo;
let referrer: Browser;
/** Of dermatology, both of them; and of cardiology. */
let specialist: Browser;
/**
 * Of the same service as `specialist` but not the one who claims the cases, and so the one to show
 * what is kept for the holder.
 */
let colleague: Browser;
let cardiologist: Browser;

beforeEach(async () => {
  demo = await startDemo();
  referrer = await demo.signedIn("newphone", "/doctor");
  specialist = await demo.signedIn("specialist", "/specialist");
  colleague = await demo.signedIn("colleague", "/specialist");
  cardiologist = await demo.signedIn("smartcard", "/specialist");
});

/**
 * `details` comes last, so a test can replace the service or add a type. The story's referrer is
 * the account that `referrer` is signed in with, which makes these cases their own.
 */
const begin = (details = {}) =>
  new CaseStory(demo.state, Date.now(), "newphone", { to: "dermatology", patient: NHS_NUMBERS.usual, ...details });

/**
 * The answer depends on who asks: the same case opened by two browsers may differ in drafts, files
 * and selections.
 */
const open = async (browser: Browser, { id }: Case) =>
  (await browser.get(`/consultation/call?id=${id}`)).json.call as CaseListEntry & { isIntermediateCase?: boolean };

/** Whether it was done, or the status of its refusal. */
async function step(browser: Browser, name: string, { id }: Case, fields = {}): Promise<unknown> {
  const { json, status } = await browser.post(`/consultation/${name}`, { id: String(id), ...fields });
  // `false` and a number mean different things below: with `false` the request was allowed but the
  // case could not take the step, while 403, 406 or 400 is a refusal of the request itself.
  return status === 200 ? json.success : status;
}

/**
 * One text in two shapes: `answer` for a story, and `fields` for a request, where the key is
 * "fields_" followed by the id of the form's field.
 */
const reports = { answer: "Emollients.", fields: { fields_5130: "Emollients." } };
/**
 * The prefix tells which choice is meant: `toCardiology("draft")` gives `draftDepartmentId` "2"
 * and `draftPathwayId` "21".
 */
const toCardiology = (about: string) => ({ [`${about}DepartmentId`]: "2", [`${about}PathwayId`]: "21" });

test("an answer is drafted, sent and taken back by its holder, and shown to nobody else before it is delivered", async () => {
  // The first report is already out and a further question is claimed, so what is drafted below
  // answers that question and not the referral.
  const { consultation } = begin().send().answer(reports.answer).ask("And now?").claim();
  // Kept from before the draft, to compare with what the referrer sees while the answer is queued.
  const waiting = await open(referrer, consultation);
  const draft = { outcomeId: "9", ...reports.fields, ...toCardiology("draft") };
  expect(await step(colleague, "draftanswer", consultation, draft)).toBe(403);
  expect(await step(specialist, "draftanswer", consultation, draft)).toBe(true);
  // `draft` writes the report, which has been sent already, so the case takes nothing more there.
  // The open question has `draftanswer`.
  expect(await step(specialist, "draft", consultation, { outcome: "1", fields_5130: "Late." })).toBe(false);

  const written = {
    user: { name: "Samuel Osei" },
    outcome: { id: 9, redirectService: { department: { name: "Cardiology" } } },
    fieldValues: expect.arrayContaining([expect.objectContaining({ value: "Emollients.", textValue: "Emollients." })]),
    draftRedirectedDepartment: { id: 2 },
    draftRedirectedPathway: { id: 21 },
  };
  const isDrafted = { isIntermediateCase: true, request: { question: [{ answer: [written] }] } };
  expect(await open(specialist, consultation)).toMatchObject(isDrafted);
  // A colleague sees the question itself but no sign that somebody is writing an answer.
  expect((await open(colleague, consultation)).request?.question?.[0]).not.toHaveProperty("answer.0");

  // With an undo time the answer is queued when it is sent, which leaves room to take it back.
  demo.state.undoTime = 30_000;
  const answer = { outcomeId: "9", ...reports.fields, ...toCardiology("reassignment") };
  // Outcome 9 passes the case on, so a pathway without its department is not enough.
  expect(await step(specialist, "answer", consultation, { ...answer, reassignmentDepartmentId: "" })).toBe(406);
  expect(await step(specialist, "answer", consultation, answer)).toBe(true);
  // `toEqual` compares the whole view: not even a changed date may tell the referrer that an
  // answer is waiting.
  expect(await open(referrer, consultation)).toEqual(waiting);
  // Taking it back turns the answer into a draft again, with its outcome and the chosen target
  // still in place.
  expect(await step(specialist, `undoSummary/${consultation.id}`, consultation)).toBe(true);
  expect(await open(specialist, consultation)).toMatchObject({ summaryQueued: false, ...isDrafted });

  await step(specialist, "answer", consultation, answer);
  demo.state.undoTime = 0;
  // The test delivers the queue itself, after setting the undo time to zero, and so does not have
  // to wait.
  deliverQueuedReports(demo.state);
  // The answer that passes the case on closes the first entry, and a second one is opened for
  // cardiology.
  expect(await open(cardiologist, consultation)).toMatchObject({
    department: "Cardiology",
    clarified: true,
    request: {
      question: [{ answer: [{ redirectedDepartment: { name: "Cardiology" } }] }, { question: expect.any(String) }],
    },
  });
});

test("a draft on an outcome's own form keeps 0 and false as they were typed, each in its own slot", async () => {
  const { consultation } = begin().send().claim();
  // The last field is not on the form of outcome 6, so it has to be left out of the draft.
  const draft = { outcome: "6", fields_5203: "0", fields_5204: "false", fields_5130: "Of another form." };
  expect(await step(specialist, "draft", consultation, draft)).toBe(true);
  const { draftSummary, specialistOutcomes = [] } = await open(specialist, consultation);
  // An array here has to match in length too, so two entries also prove that the foreign field was
  // dropped. "0" and "false" would be lost if empty values were told by converting them first.
  expect(draftSummary?.fieldValues).toMatchObject([{ numericValue: "0" }, { booleanValue: "false" }]);
  expect(draftSummary?.template).toEqual(draftSummary?.outcome?.form);
  expect(specialistOutcomes.find(({ id }) => id === 6)?.form).toEqual(draftSummary?.template);
});

/** What the service's manager does to its outcomes; without a change one is deleted. */
function changeOutcomes(changes: Record<number, Partial<OutcomeDefinition> | undefined>): void {
  const { services } = demo.state;
  const service = services.withId(SERVICES.dermatology.id);
  if (!service) throw new Error("There is no such service.");
  const specialistOutcomes = service.specialistOutcomes?.flatMap((outcome) => {
    const id = Number(outcome.id);
    // `in` tells an outcome that is listed without changes from one that is not listed: `{ 6:
    // undefined }` removes outcome 6, as `flatMap` leaves nothing of an empty list, and the others
    // stay as they are.
    return id in changes && !changes[id] ? [] : [{ ...outcome, ...changes[id] }];
  });
  // A new object is saved and the stored one is not edited, so the change goes through `save` like
  // any other.
  services.save({ ...service, specialistOutcomes });
}

test("a report goes where its outcome leads on the day on which it is sent", async () => {
  const { consultation: passedOn } = begin().send().claim();
  await step(specialist, "draft", passedOn, { outcome: "9", ...reports.fields, ...toCardiology("draft") });
  const { consultation: answered } = begin().send().claim();
  const paediatrics = { id: SERVICES.paediatrics.id, name: "Paediatrics" };
  // Both cases are claimed by now, and one has a draft towards cardiology. From here on outcome 9
  // leads to paediatrics, and outcome 1 has a mailbox.
  changeOutcomes({ 9: { redirectService: { id: 1, department: paediatrics } }, 1: { mailbox: "new.clinic@nhs.net" } });

  const opened = await open(specialist, passedOn);
  const leadsTo = { id: 9, redirectService: { department: paediatrics } };
  expect(opened.specialistOutcomes).toContainEqual(
    expect.objectContaining({ id: 9, name: opened.draftSummary?.outcome?.name }),
  );
  // The draft shows the outcome as the service has it now, not as it was when the draft was saved.
  expect(opened).toMatchObject({ isIntermediateCase: false, draftSummary: { outcome: leadsTo } });
  expect(opened.draftSummary?.draftRedirectedDepartment, "it is chosen again").toBeUndefined();
  const report = { outcome: "9", ...reports.fields };
  // Cardiology was a valid target when the draft was written, but the outcome no longer leads
  // there.
  expect(await step(specialist, "summary", passedOn, { ...report, ...toCardiology("reassignment") })).toBe(406);
  const target = { reassignmentDepartmentId: String(paediatrics.id) };
  expect(await step(specialist, "summary", passedOn, { ...report, ...target })).toBe(true);
  expect((await open(referrer, passedOn)).department).toBe("Paediatrics");

  expect(await step(specialist, "summary", answered, { outcome: "1", ...reports.fields })).toBe(true);
  // The mailbox was added after this case had been claimed, and still the report is sent to it.
  expect(demo.state.outbox.list().map(({ to }) => to)).toContain("new.clinic@nhs.net");
});

test("a report with an outcome that was deleted needs another one, and loses nothing until then", async () => {
  const { consultation } = begin().send().claim();
  const written = { outcome: "6", fields_5203: "3" };
  await step(specialist, "draft", consultation, written);
  changeOutcomes({ 6: undefined });
  // Saving goes on with the deleted outcome: the 3 becomes a 4, so work on the draft is not
  // blocked.
  await step(specialist, "draft", consultation, { ...written, fields_5203: "4" });

  const { specialistOutcomes, draftSummary } = await open(specialist, consultation);
  expect(specialistOutcomes?.map(({ id }) => id)).not.toContain(6);
  expect(draftSummary).toMatchObject({ outcome: { id: 6 }, fieldValues: [{ value: "4" }] });
  // Sending is where the missing outcome counts. The same report goes out once it has another one.
  expect(await step(specialist, "summary", consultation, { ...written, fields_5204: "true" })).toBe(406);
  expect(await step(specialist, "summary", consultation, { outcome: "1", ...reports.fields })).toBe(true);
});

/** Cardiology takes cases for its inbox or for somebody who is not on holiday, gastroenterology for its inbox, paediatrics for somebody. */
test.each([
  ["2", "", true],
  ["2", "smartcard", true],
  ["2", "away", 400],
  ["2", "oncall", 400],
  ["6", "", true],
  ["6", "oncall", 400],
  ["3", "", 400],
  ["3", "partner", true],
  ["10", "", 400],
])("a case that goes on to service %s for %j: %s", async (departmentId, who, expected) => {
  const { consultation } = begin().write("Is it the heart?").send().claim();
  // An empty `who` stays an empty id, which means the service's inbox; otherwise it is the id of
  // that person.
  const specialistId = who && String(demoPerson(demo.state, who).id);
  const target = { departmentId, specialistId, pathwayId: "0", triageHubId: "0" };
  // The colleague does not hold the case. A possible target gives them 403, but an impossible one
  // gives the same 400 as it gives the holder, so the target is checked before the person.
  expect(await step(colleague, "reassignDepartment", consultation, target)).toBe(expected === true ? 403 : 400);
  expect(await step(specialist, "reassignDepartment", consultation, target)).toBe(expected);
  const { departmentId: serviceId, specialistId: holder, inputFormTemplate } = await open(referrer, consultation);
  // After a refusal the case must still be with service 1, where it was sent first.
  expect(String(serviceId)).toBe(expected === true ? departmentId : "1");
  // A case in the inbox has no holder, and its missing id is compared as an empty text.
  if (expected === true) expect(String(holder ?? "")).toBe(specialistId);
  expect(inputFormTemplate?.id, "the referral stays on its own form").toBe(501);
});

test("the targets are told to the service's own specialists", async () => {
  const url = "/api/admin/hospitals/1/departments/1/reassignments/targets";
  const { rules } = (await specialist.get(url)).json as { rules: ReassignmentRule[] };
  // `toEqual` fixes the order and the number of the rules as well as the kinds, which the names
  // check below needs, since it reads the first rule.
  expect(rules.map(({ target, targetDepartment }) => [target, targetDepartment.hospitalName])).toEqual([
    ["All", "Northmoor General Hospital"],
    ["Inbox", "Northmoor General Hospital"],
    ["Specialist", "Eastvale Royal Infirmary"],
  ]);
  const names = rules[0]?.targetDepartment.specialists?.map(({ name }) => name);
  expect(names).toContain("Ines Moreau");
  expect(names, "she is on holiday").not.toContain("Agnes Whitford");
  // The address names the first service, and the cardiologist belongs to another one.
  expect((await cardiologist.get(url)).status).toBe(403);
});

test("a service that has lost all its specialists offers its signposting alone, and no case goes on to it", async () => {
  const { consultation } = begin().send().claim();
  // Both are functions because they are asked twice, before and after cardiology loses its
  // specialists.
  const outcomes = async () => (await open(specialist, consultation)).specialistOutcomes?.map(({ id }) => id);
  const offered = async () => (await referrer.post("/consultation/availability", { specialityId: "2" })).json;
  // The starting point: outcome 9, which leads to cardiology, is on offer, and cardiology can be
  // asked by text.
  expect([await outcomes(), (await offered()).textAvailable]).toEqual([expect.arrayContaining([1, 9]), true]);

  const cardiology = demo.state.services.withId(2);
  if (cardiology) demo.state.services.save({ ...cardiology, signposting: "Ring the heart line." });
  for (const { person, roles } of demo.state.memberships.at(SERVICES.cardiology)) {
    // The memberships stay as they are and the people are barred, so the service has to look at
    // who can still work there and not at how many members it has.
    if (roles.isSpecialist) person.barred = "accountDisabled";
  }
  const { signposting, ...others } = await offered();
  expect(signposting).toBe("Ring the heart line.");
  // Picks the flags that are exactly `true`, so any way of asking that stayed open would show up
  // here by its name.
  expect(Object.keys(others).filter((key) => others[key] === true)).toEqual(["enableSignposting"]);
  expect(await outcomes()).not.toContain(9);
  const answer = { outcomeId: "9", ...reports.fields, ...toCardiology("reassignment") };
  // Leaving the outcome out of the list is not enough: a page opened earlier could still send it,
  // and passing the case on directly is another way to the same service.
  expect(await step(specialist, "answer", consultation, answer)).toBe(406);
  expect(await step(specialist, "reassignDepartment", consultation, { departmentId: "2" })).toBe(400);
});

test("an addendum is begun for any service that has seen the case, and leaves no trace when it is cancelled", async () => {
  // The case goes from dermatology to cardiology and is answered there, so both services have seen
  // it and cardiology has it last.
  const { consultation } = begin().send().redirect("See the heart.", "heartFailure").answer("Furosemide.");
  const before = await open(referrer, consultation);
  const url = `/api/admin/hospitals/1/call/${consultation.id}/addendum/targets`;
  expect((await specialist.get(url)).json.rules).toMatchObject([{ id: SERVICES.dermatology.id }]);

  const addendum = { addendum: "true", isAddendum: "true" };
  // Without a department the addendum is meant for the service that has the case now. The
  // dermatologist has to name their own, as the next request does.
  expect(await step(specialist, "reassignDepartment", consultation, addendum), "cardiology has it").toBe(403);
  const own = { ...addendum, departmentId: "1", pathwayId: "11" };
  expect(await step(specialist, "reassignDepartment", consultation, own)).toBe(true);
  // While dermatology's addendum is open the case is with them. The same request succeeds further
  // down, once that addendum has been cancelled.
  expect(await step(cardiologist, "reassignDepartment", consultation, addendum)).toBe(403);
  const begun = await open(specialist, consultation);
  expect(begun).toMatchObject({ clarified: true, isAddendum: true, department: "Dermatology" });
  // An addendum is kept as one more entry among the questions, marked by its date.
  expect(begun.request?.question?.at(-1)?.addendumDate).toBeTruthy();

  expect(await step(colleague, "cancelAddendum", consultation)).toBe(403);
  expect(await step(specialist, "cancelAddendum", consultation)).toBe(true);
  const {
    lastUpdated: _,
    meaningfulUpdateDate: __,
    meaningfulUpdateType: ___,
    ...after
  } = await open(referrer, consultation);
  // The fields that tell of the last change were taken out above, as these may differ. Whatever
  // else the referrer sees now has to be found unchanged in the earlier view.
  expect(before).toMatchObject(after);

  expect(await step(cardiologist, "reassignDepartment", consultation, addendum)).toBe(true);
  // The field's id is read from the case, as cardiology's report form has fields of its own and
  // 5130 would not fit.
  const [advice] = (await open(cardiologist, consultation)).outputFormTemplate?.fields ?? [];
  const written = { outcomeId: "1", [`fields_${advice?.id}`]: "Weigh him." };
  expect(await step(cardiologist, "answer", consultation, written)).toBe(true);
  expect((await open(referrer, consultation)).request?.question?.at(-1)?.answer?.[0]?.addendumDate).toBeTruthy();
});

test("a further call is the specialist's current one from its first ring, and the referrer's once they have answered", async () => {
  // The first call is over before the test begins, as a further call follows one that has taken
  // place.
  const { consultation } = begin({ type: "CALL" }).call().claim().hangUp();
  // Acts out what happens on the line, one event at a time, and gives the state of the further
  // call after it.
  const happens = (name: string) =>
    specialist.post("/demo/call", { step: name, id: String(consultation.id) }).then(({ json }) => json.followUp);
  // Without a current call this is `undefined`, since `call` is null then.
  const current = async (browser = specialist) =>
    ((await browser.get("/consultation/current")).json.call as CaseListEntry | null)?.followupCallStatus;

  expect(await step(colleague, "initiateFollowupCall", consultation)).toBe(403);
  // Three calls in a row on one case, each begun afresh. The words of `turn` are played in their
  // order: "take leave" is one ring taken and the next one not, which gives TERMINATED, and only
  // two takes connect.
  for (const [turn, status] of [
    ["leave", "CANCELLED"],
    ["take leave", "TERMINATED"],
    ["take take", "CONNECTED"],
  ] as const) {
    expect(await step(specialist, "initiateFollowupCall", consultation)).toBe(true);
    expect(await current()).toBe("DIALING");
    for (const each of turn.split(" ")) await happens(each);
    expect(await current()).toBe(status);
    // The two calls that came to nothing must not turn up as the referrer's current call.
    expect(await current(referrer)).toBe(status === "CONNECTED" ? status : undefined);
  }
  expect((await referrer.get("/user/stats")).json.calls).toMatchObject({ live: 1 });
  expect(await step(specialist, "cancelFollowupCall", consultation), "people are talking").toBe(false);
  expect(await happens("end")).toBe("COMPLETED");
  expect(await Promise.all([current(), current(referrer)])).toEqual([undefined, undefined]);
  // One time is for the first call and one for the further call that connected; the two that
  // failed add none.
  expect((await open(specialist, consultation)).recordingFileTimes).toHaveLength(2);
  const { feedback } = consultation;
  // The expected text has the first and the third of these but not the second: "Read" gives way to
  // "Read up.", while the earlier note is kept above a blank line.
  for (const record of ["Ask earlier, and read up.", "Read", "Read up."])
    await step(referrer, "submitRecord", consultation, { record });
  expect(feedback.reflection, "each talk's note stays").toBe("Ask earlier, and read up.\n\nRead up.");

  await step(specialist, "initiateFollowupCall", consultation);
  // Posted without `step`, which would hand back `success` alone: that the answer's `call` is null
  // matters here too.
  const { json } = await specialist.post("/consultation/cancelFollowupCall", { id: String(consultation.id) });
  expect(json).toEqual({ success: true, call: null });
});

test("of two further calls that nobody takes the specialist's current one is that which was begun last", async () => {
  const [older, newer] = [0, 1].map(() => begin({ type: "CALL" }).call().claim().hangUp().consultation) as [Case, Case];
  // The calls are begun in the opposite order to the cases. Choosing by the age of the case would
  // give `newer`, and the test would fail.
  for (const consultation of [newer, older]) {
    await step(specialist, "initiateFollowupCall", consultation);
    await specialist.post("/demo/call", { step: "leave", id: String(consultation.id) });
  }
  expect((await specialist.get("/consultation/current")).json.call).toMatchObject({ id: older.id });
});

test("a reply's files are its author's until the report takes them along", async () => {
  const { consultation } = begin().send().claim();
  const fields = { consultationId: String(consultation.id), nhsNumber: NHS_NUMBERS.usual };
  const attach = (browser: Browser, name: string) =>
    browser.upload("/consultation/uploadPatientIntermediateFiles", {
      ...fields,
      file: new File(["<svg/>"], name, { type: "image/svg+xml" }),
    });
  // The reply is the holder's, so a colleague of the same service cannot add to it.
  expect((await attach(colleague, "Mine.svg")).status).toBe(403);
  await attach(specialist, "Wrong.svg");
  await attach(specialist, "Leaflet.svg");
  const { draftSpecialistFolder: reply } = await open(specialist, consultation);
  const [wrong, leaflet] = reply?.files ?? [];
  // The file's id stays the same throughout, but the folder's is passed in: the leaflet is first
  // read through the reply's folder, and after the report through the case's.
  const file = (browser: Browser, folderId: unknown) =>
    browser.get(`/consultation/patientFile?folderId=${folderId}&fileId=${leaflet?.id}`).then(({ status }) => status);
  // Until the report is sent, its author alone can open the file; having the folder's and the
  // file's ids does not help the others.
  expect(await Promise.all([specialist, colleague, referrer].map((each) => file(each, reply?.id)))).toEqual([
    200, 403, 403,
  ]);
  // `fromIntermediate` goes with the id of the reply's folder, and the answer has to describe that
  // folder, with the leaflet left in it.
  const removed = { ...fields, folderId: String(reply?.id), fileId: String(wrong?.id), fromIntermediate: "true" };
  const { folder } = (await specialist.post("/consultation/deleteFileFromPatientFolder", removed)).json;
  expect(folder).toMatchObject({ id: reply?.id, files: [{ name: "Leaflet.svg" }] });

  await step(specialist, "summary", consultation, { outcome: "1", ...reports.fields });
  const answered = await open(referrer, consultation);
  expect(answered.responses?.[0]?.files).toMatchObject([{ name: "Leaflet.svg" }]);
  // With the report the leaflet has become part of the case's own folder, where the referrer may
  // read it.
  expect(await file(referrer, answered.folder?.id)).toBe(200);
});

test("a half-written answer waits for its writer while the case is in the shared inbox, and ends with its question", async () => {
  const story = begin().send().claim().answer(reports.answer).ask("And now?").claim();
  const { consultation } = story;
  // Reads the first value of the newest question's answer, and gives `undefined` wherever this
  // person is shown no draft.
  const written = async (browser: Browser) => {
    const { request } = await open(browser, consultation);
    return request?.question?.at(-1)?.answer?.[0]?.fieldValues?.[0]?.value;
  };
  // The order matters: the draft is saved while the specialist still holds the case, and then the
  // case goes back to the inbox. Entries of an array are awaited one after the other.
  const giveBack = async (text: string) => [
    await step(specialist, "draftanswer", consultation, { outcomeId: "1", fields_5130: text }),
    await step(specialist, "release", consultation),
  ];
  expect(await giveBack("Twice a")).toEqual([true, true]);
  // While the case is in the inbox the draft is shown to nobody, not even to its writer.
  expect(await Promise.all([referrer, specialist, colleague].map(written))).toEqual([undefined, undefined, undefined]);
  await step(colleague, "claim", consultation);
  // Holding the case does not open another person's draft. Claiming and releasing it must not
  // delete the draft either, as its writer gets it back below.
  expect(await written(colleague)).toBeUndefined();
  await step(colleague, "release", consultation);
  await step(specialist, "claim", consultation);
  expect(await written(specialist)).toBe("Twice a");

  expect(await giveBack("Twice a day")).toEqual([true, true]);
  expect(await step(referrer, "retractLastQuestion", consultation)).toBe(true);
  // The draft belonged to the question that was withdrawn, so the one asked now has to start empty
  // even for the same writer.
  story.ask("And in winter?");
  await step(specialist, "claim", consultation);
  expect(await written(specialist), "it was about another question").toBeUndefined();
});

test("files are new to each specialist until they have opened them, as far as they can", async () => {
  const story = begin();
  const { consultation } = story;
  for (const name of ["Shared.svg", "Kept back.svg"]) {
    demo.state.folders.store(consultation.folder, picture(name, "#eee", "#a00"), {});
  }
  const [shared, keptBack] = consultation.folder.files;
  // Specialists cannot open a file that is not shared. If it were counted as new, it would stay so
  // for good.
  if (keptBack) keptBack.record.shared = false;
  story.send().claim();
  const unread = async () => (await open(specialist, consultation)).folder?.unreadFileIds;
  expect(await unread()).toEqual([shared?.record.id]);

  const selected = { folderId: String(consultation.folder.id), fileId: String(shared?.record.id) };
  // Selecting a file and having read it are separate: with `markAsRead` "false" the file is
  // selected but stays new.
  await specialist.post("/consultation/selectFileInPatientFolder", { ...selected, markAsRead: "false" });
  expect(await unread()).toHaveLength(1);
  await specialist.post("/consultation/selectFileInPatientFolder", { ...selected, markAsRead: "true" });
  // The specialist's choice has its own field; `selectedFileId` stays null, as the referrer has
  // selected nothing.
  expect((await open(specialist, consultation)).folder).toMatchObject({
    unreadFileIds: [],
    specialistSelectedFileId: shared?.record.id,
    selectedFileId: null,
  });
});

test.each([
  ["the service's changed form", {}],
  ["a copy of it", { id: 5990, originalFieldId: 5130 }],
])("a report goes on with %s, and keeps what was written", async (_what, identity) => {
  const { consultation } = begin({ to: "skinCancer" }).send().draftAnswer(reports.answer);
  // A copy taken before the service changes, so that the new form can be built from the former
  // one's first field.
  const former = structuredClone(demo.state.services.withId(SERVICES.dermatology.id));
  const first = former?.outputForm?.fields[0];
  if (!former || !first) throw new Error("The service has no form.");
  // In the first row the field keeps its id 5130; in the second it is 5990 and points back through
  // `originalFieldId`. Field 5991 has the same content but another id and must not receive the
  // text: one single value is expected at the end.
  const outputForm = {
    id: 599,
    name: "New",
    fields: [
      { ...first, ...identity },
      { ...first, id: 5991 },
    ],
  };
  demo.state.services.save({ ...former, forms: [outputForm], outputForm });

  const { outputFormTemplate, currentOutputForm } = await open(specialist, consultation);
  // Changing the service's form does not move the case. It stays on the form it was sent with, and
  // `currentOutputForm` tells that there is a newer one.
  expect([outputFormTemplate?.name, currentOutputForm?.name]).toEqual(["Specialist report", "New"]);
  expect(await step(colleague, "changeCaseForm", consultation)).toBe(403);
  expect(await step(specialist, "changeCaseForm", consultation)).toBe(true);
  // The text was written for the former form and has to stand in the new one after the change.
  expect(await open(specialist, consultation)).toMatchObject({
    outputFormTemplate: { name: "New" },
    draftSummary: { template: { name: "New" }, fieldValues: [{ value: reports.answer }] },
  });
});

test.each([
  ["its own form", 1, "Chat"],
  ["the report's newer one, as the other has no field", 0, "New"],
])("a further question is answered on %s, an addendum on the report's", async (_what, fieldCount, expected) => {
  const { services } = demo.state;
  const former = services.withId(SERVICES.dermatology.id);
  const fields = former?.outputForm?.fields.slice(0, 1);
  if (!former || !fields) throw new Error("The service has no form.");
  // With a `fieldCount` of 0 this form has no fields and cannot be answered on, so the report's
  // form has to take its place.
  const chatForm = {
    id: 598,
    name: "Chat",
    fields: fields.slice(0, fieldCount).map((field) => ({ ...field, id: 5980 })),
  };
  const outputForm = { id: 599, name: "New", fields };
  services.save({ ...former, forms: [...(former.forms ?? []), chatForm], chatForm });
  const story = begin().send().claim();
  const { consultation } = story;
  // The report's form is replaced after the claim, so that the case still has the former one and
  // `changeCaseForm` has something to do.
  services.save({ ...former, forms: [chatForm, outputForm], chatForm, outputForm });
  expect(await step(specialist, "changeCaseForm", consultation)).toBe(true);
  const forms = async () => {
    const { outputFormTemplate, currentOutputForm } = await open(specialist, consultation);
    return [outputFormTemplate?.name, currentOutputForm?.name];
  };
  // The chat form exists already but plays no part yet: the first answer is the report.
  expect(await forms()).toEqual(["New", "New"]);

  story.answer(reports.answer).ask("And now?").claim();
  expect(await forms()).toEqual([expected, expected]);
  // Fields of both forms are sent, so either row finds one of its own, and the template of the
  // stored answer shows which form was used.
  const written = { outcomeId: "1", fields_5980: "Weekly.", ...reports.fields };
  expect(await step(specialist, "answer", consultation, written)).toBe(true);
  expect((await open(referrer, consultation)).request?.question?.[0]?.answer?.[0]?.template?.name).toBe(expected);

  await step(specialist, "reassignDepartment", consultation, { addendum: "true", isAddendum: "true" });
  // An addendum adds to the report, so the report's form is current again even where the question
  // before it was answered on the chat form.
  expect((await forms())[1]).toBe("New");
});
