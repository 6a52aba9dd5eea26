/*
 * Follows letters and messages from writing to reading: sending, listing, the link in a text
 * message, the download, and the organisations and logos that belong to them. A practice's
 * referrer is signed in and a patient created before each test. The helpers letter, send and list
 * read those shared variables when called, so a test can change patient or sign in somebody else
 * and go on using them.
 */
import { beforeEach, expect, test } from "vitest";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { CorrespondenceRecord } from "../../../src/js/common/records/patients/CorrespondenceRecord";
import type { PatientRecord } from "../../../src/js/common/records/patients/PatientRecord";
import { NHS_NUMBERS } from "../../demo/register";
import { type Browser, type Demo, linesOfPdf, startDemo } from "../../testing";

let demo: Demo;
let browser: Browser;
let patient: PatientRecord;

const MARKUP = "<b>Tablets</b> (two)";

beforeEach(async () => {
  demo = await startDemo();
  browser = await demo.signedIn("referrer");
  // Creating by number takes the details from the register. The record's id is what letters refer
  // to.
  const { json } = await browser.post("/patients/create", { nhsNumber: NHS_NUMBERS.usual, practiceId: "1" });
  patient = json.patient as PatientRecord;
});

/**
 * A complete, valid letter. The given fields are spread last and replace the defaults, so a test
 * names only what differs.
 */
const letter = (fields = {}): Record<string, string> => ({
  patientId: String(patient.id),
  correspondenceType: "EMAIL",
  "recipients[]": "carver@example.test",
  text: MARKUP,
  recipientName: "Ms Carver",
  recipientAddress: "Housing Office, 2 Market Square",
  recipientDepartment: "",
  ccPatient: "true",
  additionalCc: "",
  ...fields,
});

const send = async (fields = {}) => (await browser.post("/consultation/sendLetter", letter(fields))).json;

/**
 * One page of the list, ten entries from the start unless told otherwise. count is the number of
 * all matches, not of the items returned.
 */
async function list(fields = {}): Promise<{ items: CorrespondenceRecord[]; count: number; filter: string | null }> {
  const { json } = await browser.post("/consultation/correspondence", {
    offset: "0",
    max: "10",
    filter: "",
    ...fields,
  });
  return json as Awaited<ReturnType<typeof list>>;
}

test("a letter begins with whom it is about, and where the patient is registered", () => {
  expect(patient).toMatchObject({
    fullName: "Margaret Ellison",
    email: "margaret.ellison@example.test",
    birthday: "1951-04-12",
    registeredPracticeOdsCode: "N81901",
    patient: { formattedNhsNumber: "943-476-5919" },
  });
});

test("a letter about a newborn names no number that only this system knows, nor does its preview", async () => {
  const newborn = { practiceId: "1", firstName: "Baby", surname: "Jones", birthday: "2026-12-01" };
  // Replaces the shared patient, so the letter sent next is about the newborn.
  patient = (await browser.post("/patients/create", newborn)).json.patient as PatientRecord;
  await send();
  expect(patient.patient.formattedNhsNumber).toBe("-");
  // The line break after the dash is part of the check: nothing may follow it on that line.
  expect(demo.state.outbox.list()[0]?.text).toContain("RE: Baby Jones, 01 Dec 2026, NHS Number: -\n");
});

test("a letter is mailed and listed first", async () => {
  expect(await send()).toEqual({ success: true });
  const [mail] = demo.state.outbox.list();
  expect(mail).toMatchObject({ by: "email", to: "carver@example.test" });
  // The plain text of the mail carries the mark-up as it was typed, without escaping.
  expect(mail?.text).toContain(`NHS Number: 943-476-5919\n\n${MARKUP}\n\nBest regards`);
  expect((await list()).items[0]).toMatchObject({
    type: "EMAIL",
    body: MARKUP,
    recipients: ["carver@example.test"],
    recipientName: "Ms Carver",
    ccPatient: true,
  });
});

test("a letter keeps whom it named, also when they marry and move, until nobody may know where they lived", async () => {
  await send();
  // Taken before the register changes, as the later comparison needs the old address.
  const written = { fullName: "Margaret Ellison", address: patient.address };
  const entry = demo.state.register.find(NHS_NUMBERS.usual);
  if (!entry) throw new Error("The register knows her.");
  // Changes the register's entry in place. Creating the patient again then brings the new details
  // into the record, while the letter must keep the old ones beside them.
  Object.assign(entry, { surname: "Day", address: "1 New Street, Northmoor NM1 1AA" });
  await browser.post("/patients/create", { nhsNumber: NHS_NUMBERS.usual, practiceId: "1" });
  expect((await list()).items[0]).toMatchObject({
    patient: { fullName: "Margaret Day", address: entry.address },
    patientThen: written,
  });

  // Set on the entry alone, without creating the patient again: the next listing must already
  // leave the old details out.
  entry.sensitive = "R";
  expect((await list()).items[0]).not.toHaveProperty("patientThen");
});

test.each([
  ["without text", { text: " \n" }],
  ["without a recipient", { "recipients[]": "" }],
  ["to no address", { "recipients[]": "carver" }],
  ["to a landline", { correspondenceType: "SMS", "recipients[]": "01632960301" }],
])("a message %s is refused and kept nowhere", async (_, fields) => {
  // Counted before and after in both places, because a refused message must neither be listed nor
  // reach the outbox.
  const before = [(await list()).count, demo.state.outbox.list().length];
  expect(await send(fields)).toEqual({ success: false, message: expect.any(String) });
  expect([(await list()).count, demo.state.outbox.list().length]).toEqual(before);
});

test("a text message tells of the patient, and counts as read, once the button behind its link is pressed", async () => {
  await send({ correspondenceType: "SMS", "recipients[]": "07700900301" });
  const [sent] = demo.state.outbox.list();
  expect(sent?.text).not.toMatch(/Ellison|Tablets/);
  expect((await list()).items[0]).toMatchObject({ type: "SMS", readByRecipient: false });

  // Another browser without a sign-in, as the recipient would have. The first one stays signed in
  // and watches the list.
  const phone = demo.openBrowser();
  const link = sent?.link ?? "";
  expect((await phone.get("/messages/unknown")).status).toBe(404);
  const preview = await phone.get(link);
  expect(preview.text).toContain("Read the message");
  expect(preview.text).not.toMatch(/Ellison|943|Tablets/);
  // Opening the link isn't reading: a GET leaves the mark unset, and only the POST below sets it
  // and shows the content.
  expect((await list()).items[0]).toMatchObject({ readByRecipient: false });

  const { text } = await phone.post(link);
  expect(text).toContain("SUBJECT: Margaret Ellison, 12/04/1951, 943-476-5919");
  // Here the text stands in a page, so its mark-up has to arrive escaped, unlike in the mail.
  expect(text).toContain("&lt;b&gt;Tablets&lt;/b&gt; (two)");
  expect((await list()).items[0]).toMatchObject({ readByRecipient: true });
});

test("a letter is downloaded once, as a file to keep, without the session of the page", async () => {
  // A letter to download needs no recipient, though sending one without is refused.
  const { p } = (await browser.post("/consultation/letterLink", letter({ "recipients[]": "" }))).json;
  // Goes straight to the app and carries no cookie, so p alone has to identify the letter.
  const download = () => demo.app.inject(`/consultation/letterDownload?p=${p}`);
  const { headers, rawPayload } = await download();
  expect(headers["content-disposition"]).toBe("attachment; filename*=UTF-8''Letter.pdf");
  expect(linesOfPdf(rawPayload)).toContain("<b>Tablets</b> (two)");
  // The same link again finds nothing, as the first download used it up.
  expect((await download()).statusCode).toBe(404);
});

test("people write about their own patients and list what they wrote themselves", async () => {
  const { count, items } = await list();
  expect([count > 10, items.length]).toEqual([true, 10]);
  // Holds only while there are at most 20 entries, since a page ends at ten: with 14, the second
  // page has 4. More demo letters would need another calculation.
  expect((await list({ offset: "10" })).items).toHaveLength(count - 10);
  // The number is typed with spaces, though it is shown with hyphens, and must match all the same.
  // The set reduces the hits to their names, so any other patient among them would show.
  const found = await list({ filter: "943 476 5919" });
  expect(new Set(found.items.map((item) => item.patient?.fullName))).toEqual(new Set(["Margaret Ellison"]));

  // The same browser changes to another person. The patient still belongs to the referrer's
  // practice, so both ways of writing are refused with 403.
  await browser.signIn("forgetful");
  expect((await list()).count).toBe(0);
  for (const name of ["sendLetter", "letterLink"]) {
    expect((await browser.post(`/consultation/${name}`, letter())).status).toBe(403);
  }
});

// The search word may be a code or a part of the name, in either case: "n81901" finds the practice
// with N81901. The path limits the kind, so "surgery" finds nothing among trusts.
test.each([
  ["GPPractice?name=n81901", ["Abbey Lane Surgery"]],
  ["Trust?name=eastvale", ["Eastvale Royal NHS Foundation Trust"]],
  ["Trust?name=RN4", ["Northmoor Community NHS Trust"]],
  ["Trust?name=surgery", []],
])("%s finds %j", async (search, names) => {
  const { json } = await browser.get<{ name: string }[]>(`/api/reference/organisation/${search}`);
  expect(json.map(({ name }) => name)).toEqual(names);
});

test("the practice's logo stands on its letters and cases, for whoever is signed in", async () => {
  const { user } = (await browser.get("/user/current")).json as {
    user: { address: string; practices: { id: number; picture?: { id: number } }[] };
  };
  expect(user.address).toBe("3 Abbey Lane, Northmoor NM4 3HG");
  const [practice] = user.practices;
  // Built from the ids the server gave, as the client would do it.
  const address = `/api/admin/practices/${practice?.id}/logos/${practice?.picture?.id}`;
  expect((await browser.get(address)).text).toContain("<svg");
  // The address that worked a line earlier gives 401 to a browser without a sign-in.
  expect((await demo.openBrowser().get(address)).status).toBe(401);

  const [sent] = (await browser.get<{ cases: CaseRecord[] }>("/consultation")).json.cases;
  expect(sent?.doctor?.practice?.picture).toEqual(practice?.picture);
  // The second way to the logo needs only the practice's id, which the case carries.
  expect((await browser.get(`/consultation/practiceLogo/${sent?.practiceId}`)).text).toContain("<svg");
});
