/*
 * Checks how a case is told while it goes back and forth between referrer and services: its
 * responses, authors, files, recordings and downloaded text. Most tests let a CaseStory play the
 * events directly in the demo's state and then read the case through a signed-in browser, so that
 * the view depends on who asks. Where a right or a refusal matters, the request itself goes
 * through the browser too.
 */
import { beforeEach, expect, test } from "vitest";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import { CaseStory } from "../../demo/CaseStory";
import { choose, picture } from "../../demo/caseParts";
import { SERVICES } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import { ADVICE } from "../../demo/serviceParts";
import type { Case } from "../../state/cases/Case";
import { textOfCase } from "../../state/cases/caseText";
import { INFECTION } from "../../state/files/downloads";
import { type Browser, type Demo, startDemo } from "../../testing";

let demo: Demo;
/**
 * Outlives a single test, but each sign-in replaces the entry with a browser of the new demo.
 */
const browsers = new Map<string, Browser>();

beforeEach(async () => {
  demo = await startDemo();
  for (const who of ["newphone", "referrer", "forgetful", "specialist", "smartcard"]) {
    browsers.set(who, await demo.signedIn(who));
  }
});

/**
 * The cast holds for people who were signed in before; another name gives undefined and fails at
 * its first request.
 */
const as = (who: string) => browsers.get(who) as Browser;

const open = async (who: string, { id }: Case) =>
  (await as(who).get(`/consultation/case/${id}`)).json.call as CaseRecord;

/**
 * The details come last, so a test can replace the service, the patient or the type of the case.
 */
const begin = (details = {}) =>
  new CaseStory(demo.state, Date.now(), "newphone", { to: "rashes", patient: NHS_NUMBERS.usual, ...details });

/** Of each response: its service, its pathway, who wrote it, its outcome and its files. */
const told = ({ responses = [] }: CaseRecord) =>
  responses.map(({ department, pathway, responder, outcome, files }) =>
    [department?.name, pathway?.name, responder?.name, outcome?.name, ...(files ?? []).map(({ name }) => name)].join(
      ", ",
    ),
  );

test("each response belongs to its report, wherever the case has gone since", async () => {
  const story = begin().write("An itchy rash.").send();
  const { consultation } = story;
  expect(await open("newphone", consultation)).toMatchObject({ summary: null, responses: [] });

  story.answer("Emollients.", "Advice given", [picture("Where.svg", "#eee", "#a00")]).ask("And the swollen feet?");
  const first = "Dermatology, Rashes and eczema, Samuel Osei, Advice given, Where.svg";
  expect(told(await open("newphone", consultation)), "an open question has no response").toEqual([first]);

  story.redirect("Not the skin.", "heartFailure");
  const waiting = await open("newphone", consultation);
  expect(waiting).toMatchObject({ department: "Cardiology", clarified: true, replyable: false });
  // The redirect counts as a response of the service that passed the case on. It has no outcome,
  // hence the empty end after the last comma.
  expect(told(waiting)).toEqual([first, "Dermatology, Rashes and eczema, Samuel Osei, "]);
  // The newest entry is the redirect, so there is nothing for the referrer to take back, although
  // their own question stands before it.
  const withdrawn = await as("newphone").post("/consultation/retractLastQuestion", { id: String(consultation.id) });
  expect(withdrawn.json.success, "it was no question of the referrer's").toBe(false);

  story.answer("Furosemide.").amend("Weigh him daily.");
  const closed = await open("newphone", consultation);
  expect(told(closed)).toEqual([
    first,
    "Dermatology, Rashes and eczema, Samuel Osei, ",
    "Cardiology, Heart failure, Ines Moreau, Advice given",
    "Cardiology, Heart failure, Ines Moreau, Advice given",
  ]);
  // The first report is the summary and not in this list. The three entries are the referrer's
  // question, which the redirect answered, then the redirect itself, answered by Cardiology, and
  // the addendum.
  const [question, redirect, addendum] = closed.request?.question ?? [];
  expect(question?.answer?.[0]).toMatchObject({
    fieldValues: [{ value: "Not the skin." }],
    redirectedDepartment: { id: 2, name: "Cardiology" },
  });
  expect(question?.user).toMatchObject({ isDoctor: true, practices: [{ name: expect.any(String) }] });
  expect(redirect?.user).not.toHaveProperty("isDoctor");
  expect(redirect).toMatchObject({ question: "Case redirected to Cardiology", answer: [{ outcome: {} }] });
  expect(redirect?.answer?.[0]).not.toHaveProperty("addendumDate");
  expect(addendum?.answer?.[0]).toMatchObject({ fieldValues: [{ value: "Weigh him daily." }] });
  expect(addendum?.answer?.[0]?.addendumDate).toBeTruthy();

  // The service that passed the case on still reads it, with the files of its report.
  const { folder, responses } = await open("specialist", consultation);
  // Dermatology no longer holds the case, but its file stays open to its specialist, while a
  // person without a part in the case gets 403.
  const [attachment] = responses?.[0]?.files ?? [];
  expect(attachment?.hidden).toBe(false);
  const file = `/consultation/patientFile?folderId=${folder?.id}&fileId=${attachment?.id}`;
  expect((await as("specialist").get(file)).status).toBe(200);
  expect((await as("forgetful").get(file)).status).toBe(403);
});

test("who works in several places is told with that of the case, also after leaving it", async () => {
  const partner = demoPerson(demo.state, "partner");
  const atHospital = { fullname: partner.fullname, introduction: "GP Partner", company: "Eastvale Royal Infirmary" };
  const { json } = await as("newphone").get("/consultation/availableSpecialistsForBook?specialityId=3");
  expect(json.availableSpeciallists).toEqual([expect.objectContaining(atHospital)]);

  const story = begin().send().claim();
  const { exchange } = story.consultation;
  const referral = { choice: choose(demo.state, "feeding"), specialist: partner };
  // Answers and names the next specialist in one go, so the report is by Samuel Osei while the
  // case is now held by the partner.
  story.happens(() => exchange.answer(demoPerson(demo.state, "specialist"), { fieldValues: [], files: [] }, referral));
  const answeredBefore = { responder: { fullname: "Samuel Osei", company: "Northmoor General Hospital" } };
  const held = await open("newphone", story.consultation);
  expect(held).toMatchObject({ summary: answeredBefore, specialist: atHospital });

  const { consultation } = story.answer("Smaller meals.");
  // Ends the membership after the partner has answered. The case has to go on naming the hospital,
  // both for its specialist and for the author of the answer.
  demo.state.memberships.retire(partner, SERVICES.paediatrics);
  const { summary, specialist, request } = await open("newphone", consultation);
  expect({ summary, specialist }).toMatchObject({ summary: answeredBefore, specialist: atHospital });
  expect(request?.question?.[0]?.answer?.[0]?.user).toMatchObject(atHospital);
});

test("a report keeps the title that its author had; who had none is told with today's", async () => {
  const { profile } = demoPerson(demo.state, "specialist");
  const story = begin().send();
  // Each answer is given under the next title. The first has none of its own and is told with the
  // profile's present one, so the expected order is Consultant, Registrar, Consultant.
  const titles = ["", "Registrar", "Consultant"];
  for (const title of titles) {
    profile.introduction = title;
    story.answer("Emollients.").ask("And then?");
  }
  const { summary, responses, request } = await open("newphone", story.consultation);
  const answers = request?.question?.flatMap(({ answer = [] }) => answer) ?? [];
  const told = [summary?.responder, ...answers.map(({ user }) => user)].map((author) => author?.introduction);
  expect(told).toEqual(["Consultant", "Registrar", "Consultant"]);
  expect(responses?.map(({ responder }) => responder?.introduction)).toEqual(told);
});

test("a reply to a report is offered to those alone who may send it", async () => {
  const { consultation } = begin({ assistant: "assistant" })
    .write("An itchy rash.")
    .send()
    .answer("Emollients.")
    .read();
  // The questions are sent as JSON text within a form field.
  const question = { id: String(consultation.id), questions: '["For how long?"]' };
  browsers.set("assistant", await demo.signedIn("assistant"));
  for (const [who, isOffered] of [
    ["referrer", false],
    ["specialist", false],
    ["newphone", true],
    ["assistant", true],
  ] as const) {
    expect((await open(who, consultation)).replyable, who).toBe(isOffered);
    // Asked only of those who are refused. The referrer's own reply is left out, so that the case
    // is still open to the assistant's question at the end.
    if (!isOffered) expect((await as(who).post("/consultation/addAdditionalQuestions", question)).status).toBe(403);
  }
  expect((await as("assistant").post("/consultation/addAdditionalQuestions", question)).json.success).toBe(true);
});

test("a report that needed no text comes with its empty answers, the first as well as a later one", async () => {
  const story = begin().send();
  const { exchange } = story.consultation;
  const person = demoPerson(demo.state, "specialist");
  // Gives no field values at all, but names the form, from which the two empty answers have to
  // come.
  const answerWithoutText = () => {
    const content = { outcome: ADVICE, form: exchange.outputForm, fieldValues: [], files: [] };
    return story.claim().happens(() => exchange.answer(person, content));
  };
  // The first answer becomes the summary and the second answers the question, so both places where
  // a report is told are covered.
  answerWithoutText().ask("Nothing else?");
  answerWithoutText();
  const { summary, request } = await open("newphone", story.consultation);
  for (const report of [summary, request?.question?.[0]?.answer?.[0]]) {
    expect(report?.fieldValues?.map(({ field, value }) => [field.cleanedName, value])).toEqual([
      ["Advice", ""],
      ["Follow-up", ""],
    ]);
  }
});

test("a report that passes the case on says so in its text, and has its own pathway or none", async () => {
  const { consultation } = begin({ to: "dermatology" }).send().redirect("Not the skin.", "chestPain");
  // The text names the service that wrote the report, then where the case went, and ends with the
  // reason.
  expect(textOfCase(consultation)).toMatch(/\nDermatology\nCase redirected to Cardiology\n.*Not the skin\.$/);
  // The case now has the pathway of its new service. The report was written without one, so its
  // names are empty and not borrowed from the case.
  expect(await open("newphone", consultation)).toMatchObject({
    pathway: "Chest pain",
    responses: [{ pathway: { name: "" }, triageHub: { name: "" } }],
  });
});

test("a recording plays for those who took part, from wherever the player jumps to", async () => {
  // The call and the call back leave two recordings, at index 0 and 1, so index 2 answers 404.
  const { consultation } = begin({ type: "CALL", to: "cardiology" }).call().claim().hangUp().callBack();
  const url = `/consultation/recording/${consultation.id}.mp3?index=`;
  const play = async (who: string, part: number) => (await as(who).get(url + part)).status;
  expect(await Promise.all(["newphone", "smartcard", "referrer", "forgetful"].map((who) => play(who, 1)))).toEqual([
    200, 200, 403, 403,
  ]);
  expect(await play("newphone", 2)).toBe(404);
  const own = await open("newphone", consultation);
  expect([own.hasMaskedRecording, own.recordingFileNames?.length]).toEqual([false, 2]);
  // The referrer may know that there is a recording but not play it, which fits the 403 above.
  expect(await open("referrer", consultation)).toMatchObject({ hasRecording: true, hasMaskedRecording: true });

  const { cookie } = as("newphone");
  // Returns the status, the range told and the number of bytes; without an argument the whole
  // recording is fetched.
  const range = async (asked?: string) => {
    const headers = { cookie, ...(asked && { range: asked }) };
    const answer = await demo.app.inject({ url: `${url}0`, headers });
    return [answer.statusCode, answer.headers["content-range"], answer.rawPayload.length];
  };
  const [, , length] = (await range()) as [number, undefined, number];
  expect(await range("bytes=0-3")).toEqual([206, `bytes 0-3/${length}`, 4]);
  // A range without a start counts from the end: of 1000 bytes, the last 10 are 990 to 999.
  expect(await range("bytes=-10")).toEqual([206, `bytes ${length - 10}-${length - 1}/${length}`, 10]);
  // Bytes count from 0, so one that starts at the length lies just behind the last. The answer is
  // 416 with no content, and tells the length.
  expect(await range(`bytes=${length}-`)).toEqual([416, `bytes */${length}`, 0]);
});

test("a file of the referrer's comment is checked, then leaves once, to readers of the case alone", async () => {
  // Holds the content that the check takes for a virus; the picture next to it is harmless.
  const infected = { name: "Bad.pdf", type: "application/pdf", bytes: Buffer.from(INFECTION) };
  const story = begin().send().answer("Scrapings, please.", "More information needed");
  const { consultation } = story.comment("Attached.", [picture("Foot.svg", "#eee", "#a00"), infected]);
  const { summary, requesterFiles: [foot, bad] = [] } = await open("newphone", consultation);
  expect(summary?.outcomeStatus).toBe("Expected");

  const ask = (who: string, what: string, file = foot) =>
    as(who).get(`/consultation/requesterFile${what}?id=${consultation.id}&fileId=${file?.id}`);
  expect((await ask("specialist", "Thumbnail")).status).toBe(200);
  expect((await ask("forgetful", "Thumbnail")).status).toBe(403);
  expect((await ask("forgetful", "Link")).status).toBe(403);

  expect((await ask("newphone", "Link", bad)).json).toEqual({ virusCheckStatus: "VirusFound" });
  // The check is still running for the first two requests. The third brings p, with which the
  // download is fetched.
  expect((await ask("newphone", "Link")).json).toEqual({ virusCheckStatus: "Checking" });
  expect((await ask("newphone", "Link")).json).toEqual({ virusCheckStatus: "Checking" });
  const download = `/consultation/requesterFileDownload?p=${(await ask("newphone", "Link")).json.p}`;
  expect((await as("newphone").get(download)).text).toContain("<svg");
  // The same address works once; the second request finds nothing.
  expect((await as("newphone").get(download)).status).toBe(404);
});

test("a downloaded report tells whose it is, and the newest advice first", () => {
  const story = begin().send().answer("No treatment is needed.").ask("And the histology?");
  const text = textOfCase(story.answer("A melanoma.").amend("Seen in clinic today.").consultation);
  expect(text).toMatch(/^Case \d+: Margaret Ellison\nBorn 12 Apr 1951, NHS number 943-476-5919\n/);
  const advice = text.match(/And the histology|No treatment|A melanoma|Seen in clinic/g);
  // The addendum comes first and the first report last. A question stays directly above its own
  // answer, so the order is not simply reversed.
  expect(advice).toEqual(["Seen in clinic", "And the histology", "A melanoma", "No treatment"]);
});

test("the date that an outcome asks for reaches its referrer, also in a downloaded report", async () => {
  const { consultation } = begin().send().claim();
  // The date is sent as text and has to come back unchanged, under the label that belongs to the
  // outcome.
  const report = { outcome: "3", outcomeDate: "01/02/2030 09:00 am", fields_5130: "We will see her." };
  await as("specialist").post("/consultation/summary", { id: String(consultation.id), ...report });
  const { summary } = await open("newphone", consultation);
  expect(summary).toMatchObject({ outcomeDate: report.outcomeDate, outcome: { dateLabel: "Appointment date" } });
  expect(textOfCase(consultation)).toContain("Outpatient appointment\nAppointment date: 01/02/2030 09:00 am\n");
});
