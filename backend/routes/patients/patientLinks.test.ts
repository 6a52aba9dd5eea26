/*
 * Tests the patient links through real requests to a demonstration: what a link tells before the
 * date of birth, how answers and pictures reach a case and its readers, and how consultations,
 * ratings and reports behave. A test usually picks a link by its properties with find, acts
 * through the patient's browser, and checks the outcome through a signed-in clinician or directly
 * in demo.state. Since beforeEach replaces both demo and patient, a test may use up links, retire
 * members or delete cases without disturbing the next one.
 */
import { strFromU8 } from "fflate";
import { beforeEach, expect, test } from "vitest";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { ImagePage, PatientFileRecord } from "../../../src/js/common/records/files/PatientFolderRecord";
import type { VirtualConsultation } from "../../../src/js/common/records/patients/PatientInteraction";
import type { User } from "../../../src/js/common/records/people/UserRecord";
import { toShownDate } from "../../../src/js/common/utils/times/dates";
import { SYMPTOMS_FORM } from "../../demo/clinicForms";
import { demoPerson } from "../../demo/people";
import { PICTURE_QUESTIONNAIRE, SKIN_QUESTIONNAIRE } from "../../demo/questionnaires";
import { NHS_NUMBERS } from "../../demo/register";
import type { Case } from "../../state/cases/Case";
import { removeCase } from "../../state/cases/caseDeletion";
import { textForPatient } from "../../state/cases/caseText";
import type { StoredFile } from "../../state/files/folders";
import type { Interaction } from "../../state/patients/Interaction";
import { recordPatient } from "../../state/patients/patientLookUp";
import type { Membership } from "../../state/people/memberships";
import { userTopic } from "../../state/topics";
import { type Browser, type Demo, downloadCase, linesOfPdf, startDemo } from "../../testing";

let demo: Demo;
let patient: Browser;

beforeEach(async () => {
  demo = await startDemo();
  patient = demo.openBrowser();
});

/** The first link of the demonstration that is like this; its address, and the patient's date of birth. */
function find(isMeant: (link: Interaction) => boolean) {
  const link = demo.state.interactions.list().find(isMeant);
  if (!link) throw new Error("The demonstration has no such link.");
  // The routes are sent the date in its shown form, such as 01/02/1903, not as the record keeps
  // it.
  const dateOfBirth = toShownDate(link.patient.details.dateOfBirth ?? "");
  return { link, address: `/patients/interactions/${link.code}`, dateOfBirth };
}

const photo = (name: string) => new File(["x"], name, { type: "image/jpeg" });

/**
 * Names of the form fields for the first three questions, as answersIn in patientLinks.ts reads
 * them: the number of the answer set, then the id of the question. They depend on the order of the
 * questions in SKIN_QUESTIONNAIRE.
 */
const [changed, used, cream] = SKIN_QUESTIONNAIRE.fields.map(({ id }) => `0.fields_${id}`) as [string, string, string];

test("a link tells nothing of its patient before the date of birth, which nobody finds out by trying", async () => {
  expect((await patient.get("/patient.html?code=x")).status).toBe(200);
  expect((await patient.get("/patients/interactions/x")).json).toEqual({ success: false });

  const { link, address, dateOfBirth } = find(({ type, status }) => type === "videoconference" && status === "Engaged");
  const { code, type, status } = link;
  // toEqual allows no further field, so the test fails as soon as this answer says more about the
  // patient.
  expect((await patient.get(address)).json).toEqual({ success: true, code, type, status });

  const wrong = { code, dateOfBirth: "01/02/1903" };
  const asked = `dateOfBirth=${encodeURIComponent(wrong.dateOfBirth)}`;
  // Wrong dates count together for the link, whichever route they are sent to. Five are refused
  // with 403, and the sixth request gets 429 although its date is right. The awaits run one after
  // another, which keeps this order.
  const answers = [
    await patient.post(address, wrong),
    await patient.get(`/patients/interactions/folder/${code}?${asked}`),
    await patient.upload(`${address}/virtualFiles`, { ...wrong, filesCount: "1", file0: photo("Hand.jpg") }),
    await patient.post("/patients/completeVideoCall", wrong),
    await patient.post("/patients/evaluateDoctor", { ...wrong, star: "1", comment: "" }),
    await patient.post(address, { dateOfBirth }),
  ];
  expect(answers.map((answer) => answer.status)).toEqual([403, 403, 403, 403, 403, 429]);
  expect(answers.map(({ text }) => text).join()).not.toContain(link.patient.details.surname);
  // The refused requests have changed nothing: the consultation was neither ended nor given a
  // file.
  expect(link).toMatchObject({ status: "Engaged", folder: { files: [] } });
});

test("answers and pictures complete the case of a questionnaire, and are new to whoever has sent it", async () => {
  const { link, address, dateOfBirth } = find(({ questionnaireCase, isAwaited }) => !!questionnaireCase && isAwaited);
  const clinician = await demo.signedIn("partner", "/doctor?id=2");
  const pushed: unknown[] = [];
  // Subscribed before the patient acts, so that the list holds what the submission has set off.
  demo.state.topics.subscribe(userTopic(demoPerson(demo.state, "partner").id), ({ type }) => pushed.push(type));
  const unread = async () => (await clinician.get("/user/current")).json.unreadFilesCount;
  expect(await unread()).toBe(0);

  await patient.get(address);
  const { json: opened } = await patient.post(address, { dateOfBirth });
  expect(opened).toMatchObject({ status: "Interacted", questionnaire: { id: SKIN_QUESTIONNAIRE.id } });
  const submission = { dateOfBirth, consented: "true", responseCount: "1", [changed]: "It bleeds." };
  // The name of a cream does not go with the answer "No" before it. Both are sent, but the case
  // checked below has exactly two values, so the third answer must have been dropped.
  const withdrawn = { [used]: "No", [cream]: "Hydrocortisone" };
  const send = (fields: Record<string, string | File>) =>
    patient.upload(`${address}/submitQuestionnaire`, { ...submission, ...fields });
  const program = new File(["x"], "Mole.exe", { type: "application/x-msdownload" });
  // One file of a forbidden kind refuses the whole submission, including the acceptable picture
  // before it.
  const refused = await send({ imagesCount: "2", file0: photo("Mole.jpg"), file1: program });
  expect([refused.status, refused.json.message]).toEqual([415, expect.stringContaining("Mole.exe")]);
  // Two pictures are announced and one arrives, which uploadsIn refuses with 400 instead of
  // storing a part.
  expect((await send({ imagesCount: "2", file0: photo("Mole.jpg") })).status).toBe(400);
  expect(await unread(), "of what was refused nothing is kept").toBe(0);
  expect((await send({ imagesCount: "1", file0: photo("Mole.jpg"), ...withdrawn })).status).toBe(200);
  expect((await send({ imagesCount: "1", file0: photo("Mole.jpg") })).status, "a link is used once").toBe(409);

  // Neither the order of the pushes nor additional ones matter here; these three must be among
  // them.
  expect(pushed).toEqual(expect.arrayContaining(["questionnaireCompleted", "newfile", "stats"]));
  const mails = demo.state.outbox.list().filter(({ to }) => to === link.owner.username);
  // The whole list is compared, so a second mail to the owner would fail the test as well.
  expect(mails.map(({ text }) => text)).toEqual([
    `A patient has sent you the answers and files that you had asked for. You find them under "My Files", and as case ${link.questionnaireCase?.id} on the patient's page.`,
  ]);
  const { call } = (await clinician.get(`/consultation/case/${link.questionnaireCase?.id}`)).json as {
    call: CaseRecord;
  };
  const fieldValues = ["It bleeds.", "No"].map((value) => expect.objectContaining({ value }));
  // The case gets the picture and a PDF made from the answers. Consent was given with the
  // submission, yet it is recorded for the picture alone and not for the sheet of answers.
  expect(call).toMatchObject({
    subType: "PatientQuestionnaire",
    questionnaire: {
      status: "Completed",
      questionnaireResponses: [
        {
          fieldValues,
          files: [
            { name: "Mole.jpg", consented: true },
            { name: "Your skin.pdf", consented: false },
          ],
        },
      ],
    },
  });
  // The picture and the PDF of the answers count as one new file each.
  expect(await unread()).toBe(2);
  const { items } = (await clinician.get("/api/images")).json as ImagePage;
  expect(items.map(({ contentType }) => contentType).sort()).toEqual(["application/pdf", "image/jpeg"]);
  expect(await unread(), "the library has shown them").toBe(0);
});

// Each row does something to the PDF of the answers and tells whether the specialist can read the
// answers after submission. Sharing keeps them readable. Unsharing or deleting the sheet within a
// draft withholds them, and this lasts even when that draft is given up and another one is
// submitted. Deleting the sheet from the library before the case is turned to a speciality
// withholds nothing.
test.each([
  { change: "consultation/shareFileInPatientFolder", where: "in a draft", isRead: true },
  { change: "consultation/unshareFileInPatientFolder", where: "in a draft", isRead: false },
  { change: "consultation/deleteFileFromPatientFolder", where: "in a draft", isRead: false },
  { change: "api/images/delete", where: "in a draft", isRead: false },
  { change: "api/images/delete", where: "in a draft that is given up", isRead: false },
  { change: "api/images/delete", where: "before there is a case", isRead: true },
])("after $change of their sheet $where, a service reads a patient's answers: $isRead", async (row) => {
  const { change, where, isRead } = row;
  const { link, address, dateOfBirth } = find(({ questionnaireCase, isAwaited }) => !!questionnaireCase && isAwaited);
  const { folder, questionnaireCase } = link;
  const answers = { responseCount: "1", [changed]: "It bleeds.", [used]: "No" };
  await patient.upload(`${address}/submitQuestionnaire`, { dateOfBirth, ...answers });
  // No pictures were sent, so the first file in the folder is the PDF of the answers.
  const [sheet] = folder.files as [StoredFile];
  const told = linesOfPdf(sheet.upload.bytes).join("\n");
  for (const part of [link.patient.fullName, link.patient.nationalNumber, "It bleeds."]) expect(told).toContain(part);

  const { id } = questionnaireCase as Case;
  const clinician = await demo.signedIn("partner", "/doctor?id=2");
  const turnTo = (specialityId: string) =>
    clinician.post("/consultation/updateQuestionCase", { id: String(id), specialityId });
  // In the row "before there is a case" the change comes first, and the draft begins with the
  // later call of turnTo.
  if (where !== "before there is a case") await turnTo("2");
  const fileId = String(sheet.record.id);
  // The file is named both by ids in the address and by fileId in the body, so that one line
  // serves the library route and the folder routes.
  await clinician.post(`/${change}?ids=${fileId}`, { folderId: String(folder.id), fileId });
  if (where === "in a draft that is given up") await clinician.post("/consultation/delete", { id: String(id) });
  // Every row ends at speciality 1: by a change from 2, by a new start after the deletion, or as
  // the first choice.
  await turnTo("1");
  expect((await clinician.post("/consultation/submitDraft", { id: String(id) })).status).toBe(200);

  const specialist = await demo.signedIn("specialist", "/specialist?id=1");
  // The clinician who asked reads the answers in every row; just the specialist depends on the
  // row. The case on the screen and the downloaded Report.txt must agree, hence the same
  // expectation twice.
  for (const [browser, reads] of [[clinician, true] as const, [specialist, isRead] as const]) {
    const { text: history } = await browser.get(`/consultation/case/${id}`);
    const { "Report.txt": report, ...files } = await downloadCase(demo, browser, id);
    expect([history, strFromU8(report as Uint8Array)].map((text) => text.includes("It bleeds."))).toEqual([
      reads,
      reads,
    ]);
    // The specialist gets the sheet together with the answers or neither of them: one file besides
    // the report, or none.
    if (browser === specialist) expect(Object.keys(files)).toHaveLength(isRead ? 1 : 0);
  }
  // The patient's own copy keeps the answers in every row. The copy made for a doctor follows what
  // the specialist may read.
  const copies = [true, false].map((isPatient) => textForPatient(questionnaireCase as Case, isPatient));
  expect(copies.map((text) => text.includes("It bleeds."))).toEqual([true, isRead]);

  // Whoever tidies up among the practice's files takes nothing from those who answer by then.
  await clinician.post(`/api/images/delete?ids=${fileId}`, {});
  expect((await specialist.get(`/consultation/case/${id}`)).text.includes("It bleeds.")).toBe(isRead);
});

// Switching the setting off stops the mail about a questionnaire, while an answered photo link
// still brings one.
test.each([
  { type: "questionnaire", mails: 0 },
  { type: "photo", mails: 1 },
])("who wants no e-mail about answers gets $mails about a $type", async ({ type, mails }) => {
  const { link, address, dateOfBirth } = find((each) => each.type === type && each.isAwaited);
  const clinician = await demo.signedIn(link.owner.username, "/doctor");
  // Read back from the server each time, so the check covers what was saved and not just what was
  // sent.
  const ticked = async () => ((await clinician.get("/user/current")).json.user as User).sendEmailOnQuestionnaireReturn;
  expect(await ticked()).toBe(true);
  await clinician.post(`/user/${link.owner.id}/profile`, { sendEmailOnQuestionnaireReturn: "false" });
  expect(await ticked()).toBe(false);

  const told = () => demo.state.outbox.list().filter(({ subject }) => subject === "A patient has answered").length;
  // Mails that the demonstration already holds are subtracted, which leaves those caused by this
  // submission.
  const before = told();
  const submission = { dateOfBirth, consented: "true", responseCount: "1", [changed]: "It bleeds.", [used]: "No" };
  const picture = { imagesCount: "1", file0: photo("Mole.jpg") };
  // The two kinds have addresses of their own, though both lead to the same handler, so the same
  // fields can be sent to either.
  const kind = type === "photo" ? "photos" : "submitQuestionnaire";
  expect((await patient.upload(`${address}/${kind}`, { ...submission, ...picture })).status).toBe(200);
  expect(told() - before, "nor does the practice get it instead").toBe(mails);
});

test("each further picture keeps the answers that were given for it", async () => {
  const { link, address, dateOfBirth } = find(({ invitation }) => invitation.secondaryQuestionnaire !== undefined);
  const [trouble] = SYMPTOMS_FORM.fields;
  const [place] = PICTURE_QUESTIONNAIRE.fields;
  // Set 0 answers the main form and goes with file0. Sets 1 and 2 answer the form about further
  // pictures, for file1 and file2.
  const answers = {
    [`0.fields_${trouble?.id}`]: "My hands itch.",
    [`1.fields_${place?.id}`]: "Left thumb",
    [`2.fields_${place?.id}`]: "Right thumb",
  };
  const files = { file0: photo("Both.jpg"), file1: photo("Left.jpg"), file2: photo("Right.jpg") };
  const counts = { responseCount: "3", imagesCount: "3", consented: "false" };
  await patient.upload(`${address}/photos`, { dateOfBirth, ...counts, ...answers, ...files });

  const clinician = await demo.signedIn("referrer", "/doctor");
  // The metadata of a picture names the interaction that holds its answers. Following that id for
  // each picture shows whether the answers were kept apart or mixed up.
  const answerTo = async ({ metadata }: PatientFileRecord) => {
    const id = metadata?.["Vornalix/QuestionnaireId"];
    const { fields } = (await clinician.get(`/patients/interactions/${id}/questionnaire`)).json;
    return (fields as { value: string }[])[0]?.value;
  };
  // Files of other kinds in the folder are left out, so that the three values below line up with
  // the three uploads.
  const pictures = link.folder.files.map(({ record }) => record).filter(({ name }) => name.endsWith(".jpg"));
  expect(await Promise.all(pictures.map(answerTo))).toEqual(["My hands itch.", "Left thumb", "Right thumb"]);
  // Being signed in and having the id is not enough: someone else than the clinician above gets
  // 403.
  const colleague = await demo.signedIn("locum", "/doctor");
  expect((await colleague.get(`/patients/interactions/${link.id}/questionnaire`)).status).toBe(403);
});

// A link that waits for pictures needs somebody to receive them. When the specialist leaves, the
// link no longer opens and an upload gets 409. When the referrer leaves, it still opens and takes
// the picture.
test.each([
  { who: "specialist", opens: false, status: 409 },
  { who: "referrer", opens: true, status: 200 },
])("after a $who has left, the link for their pictures opens: $opens", async ({ who, opens, status }) => {
  const { memberships, interactions } = demo.state;
  const owner = demoPerson(demo.state, who);
  const [{ organisation }] = memberships.of(owner) as [Membership];
  const link = interactions.begin("photo", owner, recordPatient(demo.state, organisation, NHS_NUMBERS.usual, {}));
  link.invite({ phoneNumber: "07700900301" });
  const address = `/patients/interactions/${link.code}`;
  const dateOfBirth = toShownDate(link.patient.details.dateOfBirth ?? "");
  const isOpen = async () => (await patient.get(address)).json.success;
  const send = async () =>
    (await patient.upload(`${address}/photos`, { dateOfBirth, imagesCount: "1", file0: photo("Hand.jpg") })).status;

  // Checked before the membership ends, so that a later failure comes from the leaving and not
  // from the link itself.
  expect(await isOpen()).toBe(true);
  memberships.retire(owner, organisation);
  expect([await isOpen(), await send()]).toEqual([opens, status]);
  // The refused upload has not used up the specialist's link: the same code opens again once the
  // membership is back.
  memberships.add(owner, organisation, { isSpecialist: true });
  expect(await isOpen(), "for a specialist who is back").toBe(true);
});

test("a patient leaves the consultation, then rates it", async () => {
  const { link, dateOfBirth } = find(({ type, status }) => type === "videoconference" && status === "Engaged");
  const proof = { code: link.code, dateOfBirth };
  const rate = (star: string) => patient.post("/patients/evaluateDoctor", { ...proof, star, comment: "Kind." });
  // The order matters: a rating gets 409 until completeVideoCall has ended the consultation.
  expect((await rate("5")).status).toBe(409);
  expect((await patient.post("/patients/completeVideoCall", proof)).json).toEqual({ success: true });
  // Six lies just above the range. Its refusal does not spoil the link, as the four after it is
  // accepted.
  expect((await rate("6")).status).toBe(400);
  expect((await rate("4")).json).toEqual({ success: true, evaluateStar: 4 });

  const clinician = await demo.signedIn("referrer", "/doctor");
  const { items } = (await clinician.post("/patients/virtualConsultations")).json;
  const [latest] = items as VirtualConsultation[];
  expect(latest).toMatchObject({ id: link.id, evaluateStar: 4, evaluateComments: "Kind." });
});

// The links for doctors and for specialists share one route, so three types are tested against two
// addresses.
test.each([
  ["download_report", "downloadReportPdf"],
  ["doctor_download_report", "downloadDoctorReportPdf"],
  ["specialist_download_report", "downloadDoctorReportPdf"],
])(
  "the link of the type %s leads to a report, whose date of birth nobody finds out by trying",
  async (wanted, name) => {
    const { link, dateOfBirth } = find(({ type }) => type === wanted);
    const fetchReport = (born: string) => {
      const fields = new URLSearchParams({ code: link.code, attach: "true", dateOfBirth: born });
      return patient.get(`/consultation/${name}?${fields}`);
    };
    // The right date does not count as a try: after it, five wrong ones still get 403 each. Then
    // the tries are used up, and even the right date is answered with 429.
    expect((await fetchReport(dateOfBirth)).text).toMatch(/^%PDF-/);
    for (let tries = 0; tries < 5; tries++) expect((await fetchReport("01/02/1903")).status).toBe(403);
    expect((await fetchReport(dateOfBirth)).status).toBe(429);
  },
);

// No row sends a date of birth, so the session decides. A reader of the case gets the PDF, another
// signed-in person 403, and somebody without a session 401. A link that has no report and a code
// that does not exist are both answered with 404.
test.each([
  { who: "referrer", type: "download_report", address: "downloadReportPdf?attach=true&p=1&", status: 200 },
  { who: "referrer", type: "doctor_download_report", address: "downloadDoctorReportPdf?", status: 200 },
  { who: "forgetful", type: "doctor_download_report", address: "downloadDoctorReportPdf?", status: 403 },
  { who: "nobody", type: "download_report", address: "downloadReportPdf?", status: 401 },
  { who: "referrer", type: "photo", address: "downloadReportPdf?", status: 404 },
  { who: "referrer", type: "unknown", address: "downloadReportPdf?", status: 404 },
])("with the code of a link ($type) $who is answered $status", async ({ who, type, address, status }) => {
  const browser = who === "nobody" ? patient : await demo.signedIn(who, "/doctor");
  const code = type === "unknown" ? "x" : find((link) => link.type === type).link.code;
  const answer = await browser.get(`/consultation/${address}code=${code}`);
  // Comparing the body as well as the status makes sure that a refusal does not carry the report
  // along.
  expect([answer.status, answer.text.startsWith("%PDF-")]).toEqual([status, status === 200]);
});

test("the code of a link to a report ends with its case", async () => {
  const { link } = find(({ type }) => type === "download_report");
  const clinician = await demo.signedIn("referrer", "/doctor");
  const take = async () => (await clinician.get(`/consultation/downloadReportPdf?code=${link.code}`)).status;
  expect(await take()).toBe(200);
  // The link itself is left alone here; it is the removal of its case that turns the same request
  // from 200 to 404.
  removeCase(demo.state, link.reportedCase as Case);
  expect(await take()).toBe(404);
});
