/*
 * Checks how cases begin at a practice: looking a patient up, creating, calling, drafting and
 * sending, and the reasons for which each of these is refused. The shared browser is the
 * referrer's session at practice 1 in a demo started before each test; other people sign in where
 * their rights matter. Several tests change demo.state between two requests, because a later step
 * must go by the present state and not by what an earlier one has found.
 */
import { beforeEach, expect, test } from "vitest";
import type { CaseRecord, CaseType } from "../../../src/js/common/records/cases/CaseRecord";
import type { PatientDetailAnswer } from "../../../src/js/common/records/patients/PatientDetailAnswer";
import type { PatientRecord } from "../../../src/js/common/records/patients/PatientRecord";
import { CaseStory } from "../../demo/CaseStory";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import type { Case } from "../../state/cases/Case";
import { type Browser, type Demo, startDemoAt } from "../../testing";

let demo: Demo;
let browser: Browser;

beforeEach(async () => {
  // The parentheses are needed: a statement that begins with a brace would be read as a block and
  // not as an assignment to the two variables.
  ({ demo, browser } = await startDemoAt("/doctor?id=1", "referrer"));
});

const lookUp = async (nhsNumber: string): Promise<PatientDetailAnswer> =>
  (await browser.get(`/consultation/patientDetail?practiceId=1&nhsNumber=${nhsNumber}`)).json as PatientDetailAnswer;

// Only the named fields are compared, so each row states what sets its patient apart. Two rows are
// close to each other: a merged number is refused and names the one to use instead, while a
// replaced number succeeds and reports the change.
test.each<[who: string, nhsNumber: string, answer: Partial<PatientDetailAnswer>]>([
  ["usual", NHS_NUMBERS.usual, { success: true, patient: { registeredPractice: "Abbey Lane Surgery" } }],
  ["awaiting approval", NHS_NUMBERS.awaitingApproval, { success: false, requiresApproval: true }],
  ["in testing", NHS_NUMBERS.inTesting, { success: false, testing: true }],
  ["in demonstration", NHS_NUMBERS.inDemo, { success: false, demo: true }],
  ["unreachable", NHS_NUMBERS.registerUnreachable, { success: false, pdsApiError: true }],
  ["dead", NHS_NUMBERS.deceased, { success: false, deceased: true }],
  ["dead since lately", NHS_NUMBERS.nowDeceased, { success: false, changedPatientInfo: ["dateOfDeath"] }],
  ["incomplete", NHS_NUMBERS.incomplete, { success: false, incomplete: true }],
  ["merged", NHS_NUMBERS.merged, { success: false, superseded: "9434765870" }],
  ["renumbered", NHS_NUMBERS.replaced, { success: true, changedPatientInfo: ["nhsNumber"] }],
  ["invalidated", NHS_NUMBERS.invalidated, { success: false, invalidated: true }],
  ["nobody", "9000000300", { success: false }],
])("a look-up for a case finds somebody %s", async (_who, nhsNumber, answer) => {
  expect(await lookUp(nhsNumber)).toMatchObject(answer);
});

test("training mode knows test patients alone", async () => {
  // Both drafts are made before training begins, since the one for the real patient could not be
  // created afterwards.
  const [real, test] = [NHS_NUMBERS.usual, NHS_NUMBERS.test].map(
    (patient) => new CaseStory(demo.state, Date.now(), "referrer", { patient, to: "rashes" }).consultation,
  );
  // The mode belongs to the person, not to the practice, and is switched on for everybody here.
  for (const person of demo.state.people.list()) person.trainingMode = true;
  expect(await lookUp(NHS_NUMBERS.usual)).toMatchObject({ success: false, trial: true });
  expect(await lookUp(NHS_NUMBERS.test)).toMatchObject({ success: true });
  // The page has found the patient before training began in another one.
  const begin = async (nhsNumber: string) =>
    (await browser.post("/consultation/createTextCase", { practiceId: "1", specialityId: "1", nhsNumber })).json;
  // Creating a case has to repeat the check of the look-up, as the request can come from a page
  // that was opened earlier.
  expect(await begin(NHS_NUMBERS.usual)).toMatchObject({ message: expect.stringContaining("in training mode") });
  expect(await begin(NHS_NUMBERS.test)).toMatchObject({ call: { training: true } });
  // Sending an existing draft again passes neither the look-up nor the creation, so this route
  // must refuse the real patient by itself.
  const resubmit = async (draft: Case | undefined) =>
    (await browser.post("/consultation/resubmit", { id: String(draft?.id) })).json;
  expect(await resubmit(real)).toMatchObject({ message: expect.stringContaining("in training mode") });
  expect(await resubmit(test)).toMatchObject({ success: true });
});

test.each(["testing", "demo"] as const)("a practice in %s mode knows test patients alone", async (mode) => {
  const begin = async (nhsNumber: string) =>
    (await browser.post("/consultation/createTextCase", { practiceId: "1", specialityId: "1", nhsNumber })).json;
  const practice = demo.state.organisations.find({ kind: "practice", id: 1 });
  // The mode's name is at once the field of the practice, the flag in the answers and a word of
  // the message. If no practice were found, the change would land on a throwaway object and the
  // next expectation would fail.
  Object.assign(practice ?? {}, { [mode]: true });
  expect((await browser.get("/user/current")).json).toMatchObject({ user: { practices: [{ id: 1, [mode]: true }] } });
  expect(await lookUp(NHS_NUMBERS.usual)).toMatchObject({ success: false, [mode]: true });
  expect(await lookUp(NHS_NUMBERS.test)).toMatchObject({ success: true });
  expect(await begin(NHS_NUMBERS.usual)).toMatchObject({ message: expect.stringContaining(`in ${mode} mode`) });
  expect(await begin(NHS_NUMBERS.test)).toHaveProperty("call");
});

test("an accepted change is news no more", async () => {
  const { patient } = await lookUp(NHS_NUMBERS.genderChanged);
  // Confirming is what ends the news: the same look-up reports no change afterwards.
  await browser.post(`/patients/confirmPatientKeyValueChange/${patient?.id}`);
  expect((await lookUp(NHS_NUMBERS.genderChanged)).changedPatientInfo).toBeUndefined();
});

test("nothing tells where a restricted patient lives or can be reached", async () => {
  const services = `/consultation/availableHospitalDepartments?practiceId=1&nhsNumber=${NHS_NUMBERS.sensitive}`;
  // The patient is part of two answers, that of the look-up and that of the available services,
  // and both must hold back the same things.
  for (const patient of [(await lookUp(NHS_NUMBERS.sensitive)).patient, (await browser.get(services)).json.patient]) {
    // The whole list of keys is compared, not just a few forbidden ones, so a field that is newly
    // added to the patient fails here until somebody decides about it.
    expect(Object.keys(patient ?? {}).sort()).toEqual(
      "dateOfBirth firstName gender id nhsNumber sensitiveCode surname type".split(" "),
    );
  }
});

test("a case tells nobody where a restricted patient is registered, and its report still goes there", async () => {
  const { state } = demo;
  const story = new CaseStory(state, Date.now(), "referrer", { patient: NHS_NUMBERS.usual, to: "rashes" });
  const { consultation } = story.write("Itches.").send();
  const mailbox = "castle-hill.reports@vornalix.test";
  // The mailbox in the destination differs from the one of the practice where the patient gets
  // registered below, so the two can be told apart.
  const destination = { summaryMailbox: "old@nhs.net", summaryDecision: "PatientPractice" } as const;
  consultation.destination = destination;
  Object.assign(state.register.find(NHS_NUMBERS.usual) ?? {}, { practiceId: 3 });
  // Turns the whole answer into text, so that a name or mailbox is found however deep it is
  // nested.
  const read = async (who: string) =>
    JSON.stringify((await (await demo.signedIn(who)).get(`/consultation/case/${consultation.id}`)).json);
  // First the counterpart: as long as the patient isn't restricted, the referrer is told the
  // practice and its mailbox.
  expect(await read("referrer")).toMatch(/Castle Hill.*castle-hill/);

  // The restriction comes after the sending, so it has to work for cases that exist already.
  Object.assign(state.register.find(NHS_NUMBERS.usual) ?? {}, { sensitive: "R" });
  for (const who of ["referrer", "specialist"]) {
    const told = await read(who);
    // Shows that the case itself could be read; an answer with an error would also lack the
    // practice and pass the next check for the wrong reason.
    expect(told).toContain("Itches.");
    // The dot stands for a blank as well as a hyphen, which covers both the practice's name and
    // its mailbox.
    expect(told).not.toMatch(/castle.hill|"patientRegisteredPracticeLocation"/i);
  }
  story.answer("Rest.");
  expect(await read("referrer")).not.toMatch(/castle.hill/i);

  const about = { practiceId: "1", nhsNumber: NHS_NUMBERS.usual, specialityId: "5", pathwayId: "51" };
  // The second case goes to a clinic by mail and to the patient's practice. The reply may name the
  // clinic, which the referrer typed in, but not the practice.
  const outside = { ...about, ...destination, externalHospitalEmails: '["clinic@nhs.net"]' };
  const { id } = (await browser.post("/consultation/createTextCase", outside)).json.call as CaseRecord;
  const { text } = await browser.post("/consultation/submitDraft", { id: String(id) });
  expect(text).toContain("clinic@nhs.net");
  expect(text).not.toMatch(/castle.hill/i);
  // By the end two messages have gone to the practice's mailbox, although no answer has named it
  // since the restriction.
  expect(state.outbox.list().filter(({ to }) => to === mailbox)).toHaveLength(2);
});

test("a patient recorded by hand is known to every later request, and recorded once", async () => {
  const details = { practiceId: "1", firstName: "Jo", surname: "Newly", birthday: "1999-02-03", gender: "female" };
  // Sends the same details each time it is called; the second call must find the patient of the
  // first instead of giving out another number.
  const record = async () => (await browser.post("/patients/create", details)).json.patient as { patient: never };
  const { nhsNumber } = (await record()).patient as { nhsNumber: string };
  expect(((await record()).patient as { nhsNumber: string }).nhsNumber).toBe(nhsNumber);

  expect(await lookUp(nhsNumber)).toMatchObject({ success: true, patient: { surname: "Newly", nhsNumber } });
  const { folder } = (await browser.get(`/consultation/createPatientFolder?nhsNumber=${nhsNumber}`)).json;
  const { id } = folder as { id: number };
  const fields = { type: "CALL", specialityId: "1", practiceId: "1", nhsNumber, patientFolderId: String(id) };
  const { call } = (await browser.post("/consultation/create", fields)).json as { call: CaseRecord };
  expect(call).toMatchObject({ status: "CREATED", nhsNumber, patientFolderId: id });
  // Repeating the request with the same folder is refused and doesn't lead to a second case.
  expect((await browser.post("/consultation/create", fields)).status).toBe(400);
});

test("a call waits, is given up and can be placed again; files of another patient or case are not for it", async () => {
  const folderOf = async (nhsNumber: string) =>
    (await browser.get(`/consultation/createPatientFolder?nhsNumber=${nhsNumber}`)).json.folder as { id: number };
  const { id } = await folderOf("9000000009");
  // Asking again gives the same folder as long as nothing is in it.
  expect(await folderOf("9000000009")).toMatchObject({ id });
  const file = new File(["<svg/>"], "Rash.svg", { type: "image/svg+xml" });
  const gathered = { nhsNumber: "9000000009", folderId: String(id), file };
  expect((await browser.upload("/consultation/uploadFileToPatientFolder", gathered)).status).toBe(200);
  // With a file in it, the folder is left to the case it was gathered for, and the next request
  // gets an empty one.
  expect(await folderOf("9000000009"), "the next case begins without files").toMatchObject({ files: [] });
  const about = { type: "CALL", specialityId: "1", practiceId: "1", nhsNumber: NHS_NUMBERS.usual };
  const fields = { ...about, callback: "true", reasonOfCall: "A new rash" };
  // The folder belongs to one patient and the call is about another one. The same fields without
  // the folder succeed next, which shows that the folder was the reason.
  expect((await browser.post("/consultation/create", { ...fields, patientFolderId: String(id) })).status).toBe(400);

  const { call } = (await browser.post("/consultation/create", fields)).json as { call: CaseRecord };
  const current = async () => (await browser.post("/consultation/current")).json.call as CaseRecord | null;
  // With a call-back the call is placed at once and waits as CALLED; without one it starts as
  // CREATED, as the restart below shows.
  expect(await current()).toMatchObject({ id: call.id, status: "CALLED", callback: true });
  expect(demo.state.cases.withId(Number(call.id))?.reasonOfCall).toBe("A new rash");
  await browser.post("/consultation/interrupt", { id: String(call.id) });
  expect(await current()).toBeNull();
  const again = await browser.post("/consultation/restart", { consultationId: String(call.id), callback: "false" });
  // The same case is taken up again under its old id, and the choice about the call-back is made
  // anew.
  expect(again.json.call).toMatchObject({ id: call.id, status: "CREATED", callback: false });
});

// Without a clinician the case is written in the person's own name, which granarygp may do and
// granary may not. Writing for somebody else depends on both: letters may do so for granarygp but
// typist may not, and granarygp may not for granarypartner.
test.each([
  ["granarygp", undefined, 200],
  ["granarygp", "granarypartner", 403],
  ["letters", "granarygp", 200],
  ["typist", "granarygp", 403],
  ["granary", undefined, 403],
])("%s writes a case for %s: %i", async (who, clinician, status) => {
  const writer = await demo.signedIn(who);
  const fields = { type: "TEXT", practiceId: "6", specialityId: "1", pathwayId: "11", nhsNumber: NHS_NUMBERS.usual };
  // The id "0" says that no clinician was chosen.
  const assignDoctorId = clinician ? String(demoPerson(demo.state, clinician).id) : "0";
  expect((await writer.post("/consultation/create", { ...fields, assignDoctorId })).status).toBe(status);
});

test("what a patient has answered to a secretary becomes no case of the secretary's", async () => {
  const typist = await demo.signedIn("typist");
  const fields = { practiceId: "6", nhsNumber: NHS_NUMBERS.usual };
  const { id, phoneNumber } = (await typist.post("/patients/create", fields)).json.patient as PatientRecord;
  const request = (await typist.post(`/patients/interactions/photo/${id}`)).json;
  const address = `/patients/interactions/invite/${id}/${request.id}`;
  const { caseId } = (await typist.post(address, { phoneNumber: String(phoneNumber) })).json;
  // Returns the answers directly on the case, here an empty list, as the patient would do from
  // their own device.
  demo.state.cases.withId(Number(caseId))?.returnQuestionnaire([]);
  const turned = { id: String(caseId), specialityId: "1", pathwayId: "11" };
  // Everything up to here was open to the typist; only turning the answers into a referral is
  // refused.
  const refused = await typist.post("/consultation/updateQuestionCase", turned);
  expect(refused).toMatchObject({ status: 403, text: expect.stringContaining("Only clinicians refer patients.") });
});

test("a call that was begun goes to no service that the practice has closed since", async () => {
  const begin = async (type: string) => {
    const fields = { type, specialityId: "1", practiceId: "1", nhsNumber: NHS_NUMBERS.usual };
    return String(((await browser.post("/consultation/create", fields)).json.call as CaseRecord).id);
  };
  // Both cases are begun while the practice still allows the service; they are made one after the
  // other.
  const [consultationId, id] = [await begin("CALL"), await begin("VIDEO")];
  const practice = demo.state.organisations.find({ kind: "practice", id: 1 });
  // Closes service 1 for this practice after the cases exist. Restarting a call and sending an
  // invitation both carry on such a case, so each must ask about the exclusion again.
  if (practice) practice.settings = { exclusions: [{ departmentId: 1 }] };
  expect((await browser.post("/consultation/restart", { consultationId })).status).toBe(403);
  expect((await browser.post("/consultation/sendInvitation", { id })).status).toBe(403);
});

test("what a service doesn't offer at present is refused: no case comes of it, and a draft keeps its text", async () => {
  const fields = { specialityId: "12", pathwayId: "1201", practiceId: "1", nhsNumber: NHS_NUMBERS.usual };
  const create = (about: object) => browser.post("/consultation/create", { ...fields, ...about });
  // Compared after the three refusals: a request that is turned down must not leave a half-made
  // case behind.
  const before = demo.state.cases.list().length;
  for (const about of [{ type: "CALL" }, { type: "CALL", callback: "true" }, { type: "VIDEO" }]) {
    expect(await create(about)).toMatchObject({
      status: 400,
      json: { message: "No specialists are currently on call." },
    });
  }
  expect(demo.state.cases.list()).toHaveLength(before);

  // Created while the service still takes written cases, so that the draft exists before that
  // ends.
  const { call } = (await create({ type: "TEXT", draft: "true" })).json as { call: CaseRecord };
  const haematology = demo.state.services.withId(12);
  // Copies the pathways and switches written cases off in all of them, so that no pathway is left
  // which could take the draft.
  const pathways = haematology?.pathways?.map((each) => ({ ...each, supportsMail: false }));
  if (haematology) demo.state.services.save({ ...haematology, pathways });
  // The field's id comes from the form that the draft itself holds, as the answers have to match
  // that form.
  const form = demo.state.cases.withId(Number(call.id))?.choice?.service.inputForm;
  const field = form?.fields?.find(({ componentType }) => componentType === "ExtraLongText");
  const answers = JSON.stringify({ id: field?.id, value: "Pale for weeks." });
  const sent = await browser.post("/consultation/submitDraft", { id: String(call.id), inputForms: answers });
  // Both the sending of the draft and a new written case are refused now.
  expect([sent.status, (await create({ type: "TEXT" })).status]).toEqual([400, 400]);
  const kept = demo.state.cases.withId(Number(call.id));
  // The answers came with the refused request and are stored all the same, so the referrer doesn't
  // lose what was typed.
  expect([kept?.stage, JSON.stringify(kept?.fieldValues)]).toEqual([
    "draft",
    expect.stringContaining("Pale for weeks."),
  ]);
});

test("a service whose specialists all talk has no line free", async () => {
  const busy = await browser.post("/consultation/availability", { specialityId: "6" });
  // The two flags differ: the service does offer calls, yet nobody is free to take one. Service 1
  // below shows the opposite for capacity.
  expect(busy.json).toMatchObject({ callAvailable: true, callCapacityReached: true, averageCallTime: 10 });
  expect((await browser.post("/consultation/availability", { specialityId: "1" })).json.callCapacityReached).toBe(
    false,
  );
});

test("only those who really talk are busy, whatever they have left unfinished", async () => {
  const { state } = demo;
  const begin = (type: CaseType) =>
    new CaseStory(state, Date.now(), "referrer", { type, to: "dermatology", patient: NHS_NUMBERS.usual });
  // Capacity is reached when all specialists of the service talk. In this demo one of them is
  // enough to tip it, so the answer tells whether that person counts as busy.
  const isBusy = async () =>
    (await browser.post("/consultation/availability", { specialityId: "1" })).json.callCapacityReached;
  const specialist = demoPerson(state, "specialist");

  const call = begin("CALL").call();
  // Nobody has taken the call yet, so it keeps no specialist from another one.
  expect(await isBusy(), "while it rings").toBe(false);
  call.claim();
  expect(await isBusy(), "in a call").toBe(true);
  call.hangUp();
  // The case is still open, but only talking counts, not the report that is left to write.
  expect(await isBusy(), "with a report to write").toBe(false);

  // A further call is begun by the specialist, who is therefore busy from the first ring, unlike
  // with the call of the referrer above.
  const ringAgain = () => call.happens(({ calls }) => calls.startFollowUp(specialist));
  const further = (step: "pickUp" | "leave" | "end") => call.happens(({ calls }) => calls.moveFollowUp(step));
  ringAgain();
  expect(await isBusy(), "while a further call rings").toBe(true);
  further("leave");
  expect(await isBusy(), "after a further call that nobody answered").toBe(false);
  ringAgain();
  further("pickUp");
  further("pickUp");

  // The video case is opened and claimed while the further call goes on. The busy answer comes
  // from that call alone, as ending it shows: a claimed room in which nobody is counts for
  // nothing.
  const video = begin("VIDEO").happens(({ calls, requester }) => calls.openRoom(requester, { specialists: [] }));
  const { id } = video.claim().consultation;
  expect(await isBusy(), "in a further call, with an empty room").toBe(true);
  further("end");
  expect(await isBusy(), "with an empty room").toBe(false);
  const token = state.videoRooms.tokenFor(id, specialist.id);
  // The specialist enters with the token for this case and person; send and end do nothing, since
  // only the presence matters here.
  state.videoRooms.enter({ id: "browser", token, send: () => {}, end: () => {} });
  expect(await isBusy(), "in a video call").toBe(true);
  // Leaves under the same id as on entering. The video case isn't finished by this, but with the
  // specialist out of the room the line is free again.
  state.videoRooms.leave(token, "browser");
  expect(await isBusy(), "after a video call that nobody finished").toBe(false);
});
