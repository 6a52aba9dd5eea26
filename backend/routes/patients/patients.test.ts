/*
 * Asks the patient routes as different signed-in people: who may look someone up, what a
 * practice's list shows, how records are made, saved and deleted, and how they follow the national
 * register. The demo is started again before each test, with the referrer signed in at practice 1,
 * because tests change the register, memberships and cases directly in its state. They then read
 * the outcome through the browser. Asking for a practice's available departments with an NHS
 * number is what brings its record up to date with the register, so several tests do that between
 * changing an entry and reading the record.
 */
import { beforeEach, expect, test } from "vitest";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { NewPatientDetails } from "../../../src/js/common/records/patients/NewPatientDetails";
import type { PatientRecord } from "../../../src/js/common/records/patients/PatientRecord";
import type { PdsAnswer, PdsPatient } from "../../../src/js/common/records/patients/PdsPatient";
import { CaseStory } from "../../demo/CaseStory";
import { ORGANISATIONS } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { SKIN_QUESTIONNAIRE } from "../../demo/questionnaires";
import { NHS_NUMBERS } from "../../demo/register";
import { type Browser, type Demo, startDemoAt } from "../../testing";

let demo: Demo;
let browser: Browser;

beforeEach(async () => {
  ({ demo, browser } = await startDemoAt("/doctor?id=1", "referrer"));
});

/**
 * The query goes into the address as it stands, so a row can append further parameters, such as
 * "&dob=19510413".
 */
const lookUp = async (query: string): Promise<PdsAnswer> =>
  (await browser.get(`/pds/getPatientDetailsByNHSNumber?nhsNumber=${query}`)).json;

test.each<[what: string, query: string, answer: PdsAnswer]>([
  [
    "a patient with hyphens in the number",
    "943-476-5919",
    { patient: { firstName: "Margaret", allPhoneNumbers: "07700900301,01632960301" }, changedPatientInfo: [] },
  ],
  ["a patient with another date of birth", `${NHS_NUMBERS.usual}&dob=19510413`, {}],
  ["a number that nobody has", "9000000300&dob=19510412", {}],
  ["an invalidated number", NHS_NUMBERS.invalidated, { invalidated: true, Invalidated: true }],
  [
    "a replaced number",
    NHS_NUMBERS.replaced,
    { patient: { nhsNumber: "9434765927", surname: "Whelan" }, changedPatientInfo: ["nhsNumber"] },
  ],
  ["a deceased patient", NHS_NUMBERS.deceased, { changedPatientInfo: [] }],
  ["a patient whose death is news", NHS_NUMBERS.nowDeceased, { changedPatientInfo: ["dateOfDeath"] }],
  [
    "a changed gender",
    NHS_NUMBERS.genderChanged,
    { changedPatientInfo: ["gender"], changedPatientDetail: { originalGender: "female", newGender: "male" } },
  ],
  ["a sensitive patient", NHS_NUMBERS.sensitive, { patient: { sensitive: "R", address: "" } }],
  ["a test patient", NHS_NUMBERS.test, { patient: { test: true } }],
])("the national look-up knows %s", async (_what, query, answer) => {
  const found = await lookUp(query);
  expect(found).toMatchObject(answer);
  // Matching against {} passes for any object, so the presence of a patient is checked apart. A
  // row expects one if it names a patient or any changedPatientInfo: the deceased patient's row
  // does, the invalidated number's row does not.
  expect("patient" in found).toBe("changedPatientInfo" in answer || "patient" in answer);
});

// The columns are the statuses for a search by details, for the number of a patient in the
// practice's cases, and for a number no practice knows. The manager's 403, 200, 403 means: no
// searching, and only numbers from those cases.
test.each<[who: string, search: number, patientInCases: number, anyPatient: number]>([
  ["assistant", 200, 200, 200],
  ["specialist", 200, 200, 200],
  ["practice", 200, 200, 200],
  ["typist", 200, 200, 200],
  ["reception", 403, 403, 403],
  ["figures", 403, 403, 403],
  ["questionnaires", 403, 403, 403],
  ["manager", 403, 200, 403],
  ["deletions", 403, 200, 403],
  ["uppervale", 403, 403, 403],
  ["unassigned", 403, 403, 403],
])("the national register answers %s with %i, %i and %i", async (who, search, patientInCases, anyPatient) => {
  await browser.signIn(who);
  const ask = async (question: string) => (await browser.get(`/pds/${question}`)).status;
  // Both ways of searching must be open to the same people, hence one expected status for the two.
  expect([await ask("findPatients?surname=Ellison"), await ask("getNHSNumber?surname=Ellison")]).toEqual([
    search,
    search,
  ]);
  const lookUpNumber = (nhsNumber: string) => ask(`getPatientDetailsByNHSNumber?nhsNumber=${nhsNumber}`);
  expect(await lookUpNumber("943-476-5919")).toBe(patientInCases);
  expect(await lookUpNumber(NHS_NUMBERS.unknownToPractices)).toBe(anyPatient);
});

test("who sees a practice's figures can ring the patient of a case there, as its report offers it", async () => {
  await browser.signIn("figures");
  // The same person gets 403 for Margaret Ellison's number in the table above. What opens the
  // look-up here is that the patient has a completed case at the practice whose figures this
  // person sees.
  const reported = demo.state.cases
    .list()
    .find(({ patient, stage }) => patient.practice.id === ORGANISATIONS.granaryRoad.id && stage === "completed");
  expect(await lookUp(String(reported?.patient.nhsNumber))).toMatchObject({ patient: { surname: expect.any(String) } });
});

test("with a practice's services only those who see its patients learn about one of them", async () => {
  const ask = (nhsNumber: string) =>
    browser.get(`/consultation/availableHospitalDepartments?practiceId=1&nhsNumber=${nhsNumber}`);
  expect((await ask(NHS_NUMBERS.usual)).json.patient).toMatchObject({ surname: "Ellison" });
  await browser.signIn("questionnaires");
  // Without a number the same person gets the practice's services, so the refusal concerns the
  // patient and not the route.
  expect([(await ask(NHS_NUMBERS.usual)).status, (await ask("")).status]).toEqual([403, 200]);
});

test("a search by details finds one number, several people or too many", async () => {
  const find = async (query: string) => (await browser.get(`/pds/findPatients?${query}`)).json;
  expect(await find("firstName=priya&surname=Raman&dob=19900621")).toMatchObject({ nhsNumber: "9000000009" });
  // Two people whose surnames share the beginning "Ze" give the fuzzy search more than one hit,
  // and the exact surname just one.
  for (const [nhsNumber, surname] of [
    ["9000000300", "Zeller"],
    ["9000000327", "Zenk"],
  ] as const) {
    demo.state.register.add({ nhsNumber, surname, firstName: "Ada", dateOfBirth: "1970-01-01" });
  }
  expect(await find("surname=Ze&fuzzy=true")).toMatchObject({ patients: [{ surname: "Zeller" }, { surname: "Zenk" }] });
  // The star stands for the rest of a name: "Ad*" fits Ada, and the surname then leaves only one
  // person.
  expect(await find("firstName=Ad*&surname=Zenk")).toMatchObject({ nhsNumber: "9000000327" });
  // A gender alone fits too many people, so the answer says so and lists nobody.
  expect(await find("gender=female")).toEqual({ multiple_matches: true });

  const number = async (query: string) => (await browser.get(`/pds/getNHSNumber?${query}`)).json.nhsNumber;
  // This route takes the date as day, month and year with encoded slashes, 21/06/1990, where the
  // search above took 19900621. One day off, as in the next check, finds no number.
  expect(await number("firstName=Priya&surname=Raman&dob=21%2F06%2F1990")).toBe("9000000009");
  expect(await number("firstName=Priya&surname=Raman&dob=20%2F06%2F1990")).toBeUndefined();
});

test("a practice lists its own patients, and nobody else's", async () => {
  const list = async (query: string) =>
    (await browser.get(`/patients?practiceId=1&max=100&${query}`)).json as { cases: PatientRecord[]; count: number };
  // The first in ascending order must be the last in descending order, which checks sorting and
  // paging together.
  const [first] = (await list("sort=fullName&order=asc")).cases;
  const { cases, count } = await list("sort=fullName&order=desc&offset=10");
  // The count is of all matches, not of the page: an offset of 10 leaves ten fewer rows than it
  // says. This holds while the practice has at least 10 patients and no more than 110, given the
  // limit of 100.
  expect(cases).toHaveLength(count - 10);
  expect(cases.at(-1)).toEqual(first);
  // The last digit is left out on purpose: part of a number is enough, with hyphens or without a
  // full match.
  expect((await list("keyword=943-476-591")).cases).toMatchObject([{ fullName: "Margaret Ellison" }]);
  // Surname first, a comma and a trailing blank must find the same single patient.
  expect((await list("keyword=Ellison, Margaret ")).cases).toMatchObject([{ fullName: "Margaret Ellison" }]);

  const [elsewhere] = demo.state.patients.of(ORGANISATIONS.brookStreet);
  const status = async (answer: Promise<{ status: number }>) => (await answer).status;
  // Three ways of reaching into another practice: its list is refused, its patient is not found
  // under one's own practice, and saving that patient's record is refused.
  expect(await status(browser.get("/patients?practiceId=2"))).toBe(403);
  expect(await status(browser.get(`/patients/consultations/${elsewhere?.patientId}?practiceId=1`))).toBe(404);
  expect(await status(browser.post("/patients/save", { id: String(elsewhere?.id), surname: "X" }))).toBe(403);
  await browser.signIn("questionnaires");
  expect(await status(browser.get("/patients?practiceId=1"))).toBe(403);
});

test("a patient's record is found by the patient's id and saved by its own", async () => {
  const [patient] = (await browser.get("/patients?practiceId=1&keyword=Ellison")).json.cases as PatientRecord[];
  // A patient carries two ids: the nested one opens the page of consultations, while the outer
  // one, of the practice's record, is what saving and deleting take.
  const open = async (caseType: string) =>
    (await browser.get(`/patients/consultations/${patient?.patient.id}?practiceId=1&caseType=${caseType}`)).json;
  const types = ["AllTypes", "CALL", "VIDEO"];
  // The counts are taken before the call is added, because the demo's patient may have
  // consultations already; only the differences are compared.
  const before = await Promise.all(types.map(open));
  expect(before[0]).toMatchObject({ patient: { nhsNumber: "943-476-5919" } });
  new CaseStory(demo.state, Date.now(), "referrer", {
    type: "CALL",
    to: "cardiology",
    patient: NHS_NUMBERS.usual,
  }).call();
  const more = (await Promise.all(types.map(open))).map(
    ({ count }, index) => Number(count) - Number(before[index]?.count),
  );
  // One telephone call more: it counts among all types and among calls, but not among videos.
  expect(more).toEqual([1, 1, 0]);

  await browser.post("/patients/save", {
    id: String(patient?.id),
    surname: "Ellison-Day",
    interpreterRequired: "false",
  });
  // The form sends text, and "false" has to arrive as the boolean, since a non-empty string would
  // count as true.
  expect((await open("CALL")).patient).toMatchObject({ fullName: "Margaret Ellison-Day", interpreterRequired: false });
  // This record, to which a call was just added, cannot be deleted; one just entered by hand can,
  // as a later test shows.
  expect((await browser.post("/patients/delete", { id: String(patient?.id) })).status).toBe(400);
});

test("nothing tells where a patient lives who is restricted since the practice saw them", async () => {
  const { state } = demo;
  const about = { patient: NHS_NUMBERS.usual, to: "rashes" } as const;
  const { consultation } = new CaseStory(state, Date.now(), "referrer", about);
  const { id: caseId, patient, requester } = consultation;
  const { id, patientId, nhsNumber, fullName, details } = patient;
  // The booking, the answered questionnaire and the letter below exist so that each place read
  // later has something to show about this patient.
  state.bookings.add({ from: Date.now(), to: Date.now(), specialist: requester, consultation });
  const answered = state.interactions.begin("questionnaire", requester, patient);
  answered.responses.push({ form: SKIN_QUESTIONNAIRE, fieldValues: [] });
  const letter = {
    ...{ patientId: String(id), correspondenceType: "EMAIL", "recipients[]": "clinic@nhs.net", text: "Please come." },
    ...{ recipientName: fullName, recipientAddress: details.address ?? "" },
  };
  await browser.post("/consultation/sendLetter", letter);
  // Addressed to somebody else and with no address, so the patient's home can only get into the
  // outbox through the copy that goes to the patient.
  const copy = { ...letter, recipientName: "Ms Carver", recipientAddress: "", ccPatient: "true" };

  const places = {
    list: () => browser.get("/patients?practiceId=1&keyword=Ellison"),
    page: () => browser.get(`/patients/consultations/${patientId}?practiceId=1`),
    "latest patients": () => browser.get("/consultation/recentlyPatients?practiceId=1&max=100"),
    case: () => browser.get(`/consultation/case/${caseId}`),
    booking: () => browser.get(`/consultation/readBooking/${caseId}`),
    invitation: () => browser.post(`/patients/interactions/photo/${id}`),
    questionnaire: () => browser.get(`/patients/interactions/${answered.id}/questionnaire`),
    "past consultations": () => browser.post("/patients/virtualConsultations", { filter: nhsNumber, max: "10" }),
    "sent letters": () => browser.post("/consultation/correspondence", { filter: nhsNumber, max: "2" }),
    "a letter's copy": async () => {
      await browser.post("/consultation/sendLetter", copy);
      return state.outbox.list()[0];
    },
  };
  // Reads the places one after another in the order written, because the last one sends a letter
  // and then looks at the top of the outbox. By the second round that has added a letter to the
  // patient's list, which is why up to two sent letters are asked for.
  const tellingPlaces = async (): Promise<string[]> => {
    const telling: string[] = [];
    for (const [place, read] of Object.entries(places)) {
      if (/Orchard Road|NM4 2PQ/.test((await read())?.text ?? "")) telling.push(place);
    }
    return telling;
  };
  // Without this the check after it would prove little: each place has to give the address away
  // first, so that its silence later comes from the restriction.
  expect(await tellingPlaces()).toEqual(Object.keys(places));
  // Only the register changes. The practice's record, the case and the letter were all written
  // while the address was still open.
  Object.assign(state.register.find(nhsNumber) ?? {}, { sensitive: "R" });
  expect(await tellingPlaces()).toEqual([]);
});

test("who is restricted under a new name and number keeps also the home from before to themselves", async () => {
  const { state } = demo;
  // The restriction will stand under the new number only, while what the practice holds was filed
  // under the former one.
  const [former, nhsNumber] = [NHS_NUMBERS.usual, "9000000335"];
  const { consultation } = new CaseStory(state, Date.now(), "referrer", { patient: former, to: "rashes" });
  const { id, fullName, details } = consultation.patient;
  const letter = { patientId: String(id), correspondenceType: "EMAIL", "recipients[]": "clinic@nhs.net", text: "Hi." };
  const addressee = { recipientName: fullName, recipientAddress: details.address ?? "" };
  await browser.post("/consultation/sendLetter", { ...letter, ...addressee });
  const entry = state.register.find(former);
  if (!entry) throw new Error("The register knows her.");
  // The old entry keeps its address and points to the new number; the new entry has no address and
  // carries the restriction. Adding an entry under a number that exists already puts it in the
  // place of the old one.
  state.register.add({ ...entry, replacedBy: nhsNumber });
  state.register.add({ ...entry, nhsNumber, surname: "Day", address: "", postalCode: "", sensitive: "R" });

  // Awaited in turn: the draft is read before the departments request has had a chance to update
  // the practice's record, the letters after it.
  const answers = [
    await browser.get(`/consultation/readDraft/${consultation.id}`),
    await browser.get(`/consultation/availableHospitalDepartments?practiceId=1&nhsNumber=${former}`),
    await browser.post("/consultation/correspondence", { filter: former, max: "1" }),
  ];
  for (const { text } of answers) {
    // The name shows that the answer really is about her, so the missing address is not just the
    // effect of a refusal or an empty list.
    expect(text).toContain("Margaret");
    expect(text).not.toMatch(/Orchard Road|NM4 2PQ/);
  }
});

test("whom the practice began a case for was viewed recently, also if none was made", async () => {
  const recent = async () =>
    (await browser.get("/consultation/recentlyPatients?practiceId=1&max=2")).json.patients as PatientRecord[];
  const [latest] = await recent();
  const about = `practiceId=1&nhsNumber=${NHS_NUMBERS.unknownToPractices}`;
  // No case is written or sent here; asking for the departments with a patient's number is enough
  // to count as a view.
  await browser.get(`/consultation/availableHospitalDepartments?${about}`);
  // With a limit of two, the new patient comes first and the one who led the list before moves to
  // second place.
  expect(await recent()).toMatchObject([{ surname: "Brandt" }, { id: latest?.id }]);
});

test("a patient who was entered by hand is found only by those who see the practice's patients", async () => {
  const typed = { practiceId: "1", firstName: "Jo", surname: "Newly", birthday: "1999-02-03" };
  const created = (await browser.post("/patients/create", typed)).json.patient as PatientRecord;
  // No NHS number was typed, so the record brings one of its own, and the look-up must know it
  // although the register does not.
  const { nhsNumber = "" } = created.patient;
  expect(await lookUp(nhsNumber)).toMatchObject({ patient: { surname: "Newly", type: "Uncoded" } });
  // The birthday entered was 3 February; a date one day later finds nothing, as with patients from
  // the register.
  expect(await lookUp(`${nhsNumber}&dob=19990204`)).toEqual({});

  const referrer = demoPerson(demo.state, "referrer");
  // The referrer becomes a GP at another practice and stops being one here, so being a doctor
  // somewhere is shown not to be enough.
  demo.state.memberships.add(referrer, ORGANISATIONS.brookStreet, { isDoctor: true });
  demo.state.memberships.change(referrer, ORGANISATIONS.abbeyLane, { roles: { isDoctor: false } });
  expect(await lookUp(nhsNumber), "a GP elsewhere").toEqual({});
});

test("a new record takes what the register knows, and is made once", async () => {
  const create = async (fields: Record<string, string>) =>
    (await browser.post("/patients/create", { practiceId: "1", ...fields })).json.patient as PatientRecord;
  const details = { nhsNumber: NHS_NUMBERS.unknownToPractices, firstName: "Olive", surname: "Brand" };
  const created = await create(details);
  // "Brand" was typed, but the register has "Brandt" under this number, and the register's
  // spelling is kept.
  expect(created).toMatchObject({ surname: "Brandt", patient: { nhsNumber: details.nhsNumber, type: "Verified" } });
  // The same details a second time give back the same record, id included, instead of a duplicate.
  expect(await create(details)).toEqual(created);

  const byHand = await create({ nhsNumber: "", firstName: "Jo", surname: "Newly", birthday: "1999-02-03" });
  expect(byHand).toMatchObject({ fullName: "Jo Newly", dateOfBirth: "1999-02-03", patient: { type: "Uncoded" } });
  // The number is the register's, but the birthday does not fit its owner. The typed surname
  // therefore stays, and the record is not marked as verified.
  const mistaken = await create({ ...details, birthday: "1999-02-03" });
  expect(mistaken, "the number is somebody else's").toMatchObject({ surname: "Brand", patient: { type: "Uncoded" } });
  expect((await browser.post("/patients/create", { practiceId: "1", surname: "" })).status).toBe(400);
  expect((await browser.post("/patients/delete", { id: String(byHand.id) })).json.success).toBe(true);
});

test("who has married and moved has the new name and home also where the practice had the old ones", async () => {
  const { state } = demo;
  const story = new CaseStory(state, Date.now(), "referrer", { patient: NHS_NUMBERS.usual, to: "rashes" });
  const { consultation } = story.write("Itches.").send();
  const moved = {
    surname: "Day",
    dateOfBirth: "1951-04-21",
    address: "1 New Street, Hill HL1 1AA",
    postalCode: "HL1 1AA",
  };
  // The gender changes along with the rest, to show that it is the one detail the practice's
  // record does not take over by itself.
  Object.assign(state.register.find(NHS_NUMBERS.usual) ?? {}, { ...moved, gender: "male" });

  // The case was sent before the move. This request updates the practice's record, and the
  // specialist then has to see the new details in the old case.
  await browser.get(`/consultation/availableHospitalDepartments?practiceId=1&nhsNumber=${NHS_NUMBERS.usual}`);
  const specialist = await demo.signedIn("specialist");
  const read = (await specialist.get(`/consultation/case/${consultation.id}`)).json as { call: CaseRecord };
  // The case shows the date of birth day first, so 1951-04-21 is read back as 21/04/1951.
  expect(read.call.patient?.patientRecord).toMatchObject({ ...moved, dateOfBirth: "21/04/1951", gender: "female" });
  // Name, birthday and home now agree with the register, which leaves the gender as the only
  // reported difference.
  expect((await lookUp(NHS_NUMBERS.usual)).changedPatientInfo).toEqual(["gender"]);
});

/**
 * What the practice has at first, what the register says later, and what the practice types in
 * itself. Each row of the table below ends in one of these three.
 */
const FORMER = { phoneNumber: "07700900301", email: "margaret.ellison@example.test" };
const LATEST = { phoneNumber: "07700900999", email: "new@example.test" };
const OWN = { phoneNumber: "07700900888", email: "own@example.test" };
const { email } = LATEST;

// The register lists phones in one text, separated by commas. From "01632960999,07700900999" the
// mobile is taken although it comes second, and a landline alone does not replace the mobile on
// record.
test.each<[what: string, registered: Partial<PdsPatient>, onRecord: typeof OWN, entered?: typeof OWN]>([
  ["a new mobile phone and mailbox", { allPhoneNumbers: "07700900999", email }, LATEST],
  ["a mobile phone named after a landline", { allPhoneNumbers: "01632960999,07700900999", email }, LATEST],
  ["no landline in place of a mobile phone", { allPhoneNumbers: "01632960999" }, FORMER],
  ["nothing that is missing", { allPhoneNumbers: undefined, email: undefined }, FORMER],
  ["nothing where it has entered its own", { allPhoneNumbers: "07700900999", email }, OWN, OWN],
  ["nothing of a restricted patient", { allPhoneNumbers: "07700900999", email, sensitive: "R" }, FORMER],
])("a practice's record takes over from the register %s", async (_what, registered, onRecord, entered) => {
  const read = async () =>
    ((await browser.get("/patients?practiceId=1&keyword=Ellison")).json.cases as PatientRecord[])[0];
  // Saved before the register changes, so that the practice's own entry is what the update meets.
  if (entered) await browser.post("/patients/save", { id: String((await read())?.id), ...entered });
  // Undefined values are copied as well, so the row with nothing to offer really clears the phone
  // and mailbox in the register's entry.
  Object.assign(demo.state.register.find(NHS_NUMBERS.usual) ?? {}, registered);
  await browser.get(`/consultation/availableHospitalDepartments?practiceId=1&nhsNumber=${NHS_NUMBERS.usual}`);
  expect(await read()).toMatchObject(onRecord);
});

test("what a practice has corrected to the register's own goes on following it", async () => {
  const read = async () =>
    ((await browser.get("/patients?practiceId=1&keyword=Ellison")).json.cases as PatientRecord[])[0];
  // The blanks make this the same number in another spelling. The first round of the loop gives
  // the register that number without them, and from then on the record must count as following the
  // register again.
  await browser.post("/patients/save", { id: String((await read())?.id), ...OWN, phoneNumber: "07700 900 888" });
  // In the first round the register catches up with what was typed; in the second it moves on, and
  // the record has to go with it. Reversing the two would test something else.
  for (const { phoneNumber, email } of [OWN, LATEST]) {
    Object.assign(demo.state.register.find(NHS_NUMBERS.usual) ?? {}, { allPhoneNumbers: phoneNumber, email });
    await browser.get(`/consultation/availableHospitalDepartments?practiceId=1&nhsNumber=${NHS_NUMBERS.usual}`);
    expect(await read()).toMatchObject({ phoneNumber, email });
  }
});

test.each<[what: string, dateOfBirth: string, isSame: boolean]>([
  ["goes on under the one that took its place", "1951-04-12", true],
  ["stays under it when the new one is of somebody born on another day", "1951-04-13", false],
])("a record whose NHS number was replaced %s", async (_what, dateOfBirth, isSame) => {
  // A sent case and an open folder are both made under the former number, before the register
  // replaces it.
  const { state } = demo;
  const [former, nhsNumber] = [NHS_NUMBERS.usual, "9000000335"];
  const story = new CaseStory(state, Date.now(), "referrer", { patient: former, to: "rashes" });
  const { consultation } = story.write("Itches.").send();
  const open = (await browser.get(`/consultation/createPatientFolder?nhsNumber=${former}`)).json.folder as {
    id: number;
  };
  const entry = state.register.find(former);
  if (!entry) throw new Error("The register knows her.");
  state.register.add({ ...entry, replacedBy: nhsNumber });
  // The new entry copies the old one except for number, birthday and gender. With 12 April it is
  // the same person; with 13 April the birthday no longer fits.
  state.register.add({ ...entry, nhsNumber, dateOfBirth, gender: "male" });

  // Asking with the new number is the moment at which the practice's record is either renumbered
  // or joined by a second one.
  await browser.get(`/consultation/availableHospitalDepartments?practiceId=1&nhsNumber=${nhsNumber}`);
  const { cases } = (await browser.get(`/consultation/previousConsultations?practiceId=1&nhsNumber=${nhsNumber}`)).json;
  // The case keeps its id and is found under the new number only if the record went along.
  expect((cases as CaseRecord[]).some(({ id }) => id === consultation.id)).toBe(isSame);
  const listed = (await browser.get("/patients?practiceId=1&keyword=Ellison")).json.cases as PatientRecord[];
  // The gender tells the two outcomes apart: a renumbered record takes "male" from the new entry,
  // while one that stays behind keeps "female" beside a new record.
  const renumbered = { gender: "male", patient: { nhsNumber } };
  expect(listed).toMatchObject(
    isSame ? [renumbered] : [{ gender: "female", patient: { nhsNumber: former } }, renumbered],
  );

  const byFormer = await browser.get(`/patients?practiceId=1&keyword=${former}`);
  // The former number leads to the first record listed in both rows, whether that was renumbered
  // or left as it was.
  expect(byFormer.json.cases, "as letters from before name it").toEqual(listed.slice(0, 1));

  const file = new File(["Itches."], "rash.pdf", { type: "application/pdf" });
  // The folder was opened before the replacement, and a page that still names the former number
  // must be accepted in it.
  const fields = { folderId: String(open.id), nhsNumber: former, file };
  expect((await browser.upload("/consultation/uploadFileToPatientFolder", fields)).status, "a page from before").toBe(
    200,
  );
});

// Each row is laid over the details of the first newborn, and name and birthday stay the same
// throughout. Only the spelling differs in the first row: "nm1 1aa" and hyphens against "NM1 1AA"
// and blanks. The others change or leave out one detail, which is enough to make a second child.
test.each<[what: string, typed: Partial<NewPatientDetails>, isSame: boolean]>([
  ["spelt otherwise", { postalCode: "nm1 1aa", unverifiedNhsNumber: "943-476-5919" }, true],
  ["of the other sex", { gender: "male" }, false],
  ["with another home", { postalCode: "NM1 1AB" }, false],
  ["with another NHS number", { unverifiedNhsNumber: "943 476 5870" }, false],
  ["without the NHS number", { unverifiedNhsNumber: "" }, false],
])("a newborn who is typed %s is the one on record or a twin", async (_what, typed, isSame) => {
  const born = { practiceId: "1", firstName: "Baby", surname: "Jones", birthday: "2026-01-02", gender: "female" };
  const first = { ...born, postalCode: "NM1 1AA", unverifiedNhsNumber: "943 476 5919" };
  const create = async (fields: object) =>
    (await browser.post("/patients/create", { ...first, ...fields })).json.patient as PatientRecord;
  // The first call makes the record to compare with, so it has to finish before the second child
  // is typed.
  const known = await create({});
  const second = await create(typed);
  // The typed NHS number is unverified and does not become the record's number, which begins with
  // P instead.
  expect(known.patient.nhsNumber).toMatch(/^P/);
  expect(second.id === known.id).toBe(isSame);
  // The same child comes back as the record already known; a twin has to keep the detail that was
  // typed differently, also where that is an empty number.
  expect(second).toMatchObject(isSame ? known : typed);
});

test("the latest terms come to a request that announces JSON and brings none", async () => {
  // The request is injected straight into the app, so the session's cookie has to be added by
  // hand. By default Fastify answers an empty body announced as JSON with an error, which is why
  // this case needs its own test.
  const headers = { cookie: browser.cookie, "content-type": "application/json; charset=UTF-8" };
  const answer = await demo.app.inject({ method: "POST", url: "/terms/fetchLatestTerm", headers });
  expect(answer.json().term).toContain("first-title");
});
