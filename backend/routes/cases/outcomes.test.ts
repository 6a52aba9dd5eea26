/*
 * Drives written cases through their routes and checks who receives referrals, reports and copies,
 * what patients can read, and what a referrer can add afterwards. A test usually sends a case as
 * the referrer, answers it as the specialist, and then reads the shared outbox or the returned
 * case record. Some tests change services, organisations or people directly in the demo's state
 * between those steps, so the order of the lines is often the very thing under test. The outbox
 * lists the newest message first, and many expectations depend on that.
 */
import { beforeEach, expect, test } from "vitest";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import { toShownDate } from "../../../src/js/common/utils/times/dates";
import { ADVICE_FORM } from "../../demo/clinicForms";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import type { Case } from "../../state/cases/Case";
import { existingCase } from "../../state/cases/caseAccess";
import { deleteCase } from "../../state/cases/caseDeletion";
import { textReport } from "../../state/cases/caseMails";
import { textForPatient } from "../../state/cases/caseText";
import { type Browser, type Demo, linesOfPdf, startDemoAt } from "../../testing";

/**
 * Both are assigned again before each test, so the helpers below read them when called and not
 * when defined.
 */
let demo: Demo;
let referrer: Browser;

beforeEach(async () => {
  ({ demo, browser: referrer } = await startDemoAt("/doctor?id=1", "referrer"));
});

/**
 * Cases on this pathway are answered inside the system by the specialist. The tests that need a
 * referral mailed out use speciality 5 instead.
 */
const DERMATOLOGY = { specialityId: "1", pathwayId: "11" };

/** A written case, sent. */
async function send(fields: Record<string, string>): Promise<CaseRecord> {
  // The given fields are spread last, so a test can replace the usual practice or patient. The
  // case is first created and then submitted, and the record returned is the one after submission,
  // which already shows where the case went.
  const beginning = { practiceId: "1", nhsNumber: NHS_NUMBERS.usual, ...fields };
  const created = await referrer.post("/consultation/createTextCase", beginning);
  const { id } = created.json.call as CaseRecord;
  return (await referrer.post("/consultation/submitDraft", { id: String(id) })).json.call as CaseRecord;
}

/**
 * Signs the specialist in anew, claims the case and sends the report. The success check sits here
 * so that a refused answer fails at once and not later as a puzzling gap in the outbox. It is also
 * used for second answers and addenda on the same case.
 */
async function answer({ id }: CaseRecord, copies: Record<string, string> = {}): Promise<void> {
  const specialist = await demo.signedIn("specialist", "/specialist?id=1");
  await specialist.post("/consultation/claim", { id: String(id) });
  const answered = await specialist.post("/consultation/summary", {
    id: String(id),
    outcome: "2",
    fields_5130: "Scrapings, please.",
    ...copies,
  });
  expect(answered.json).toEqual({ success: true });
}

/**
 * Holds telephone numbers as well as e-mail addresses, newest first, so index 0 is the latest
 * message.
 */
const receivers = () => demo.state.outbox.list().map(({ to }) => to);

test("a report goes where the referrer wanted it, and nowhere outside the secure domains", async () => {
  const sent = await send({
    ...DERMATOLOGY,
    summaryMailbox: "abbey-lane.reports@vornalix.test",
    summaryDecision: "PatientPractice",
    optionalSummaryDecisions: JSON.stringify([
      { decision: "ReferrerMailbox", email: "referrer@vornalix.test" },
      { decision: "SelectedPractice", email: "someone@elsewhere.test" },
    ]),
    sendReportToPatientViaSms: "true",
  });
  // Arrays must match in length here, so the single entry also proves that the address at
  // elsewhere.test was dropped from the case.
  expect(sent).toMatchObject({
    summaryDecision: "PatientPractice",
    summaryMailbox: "abbey-lane.reports@vornalix.test",
    optionalSummaryDecisions: [{ decision: { name: "ReferrerMailbox" } }],
  });
  const before = receivers().length;
  await answer(sent);
  // Takes what was added since the count: with 2 messages before and 5 now, slice(0, -2) gives the
  // newest 3. With none before, slice(0, 0) would give nothing, so the fallback to undefined takes
  // the whole list.
  const reached = receivers().slice(0, -before || undefined);
  // Sorting makes the order of sending irrelevant. The telephone number comes first because digits
  // and a plus sign sort ahead of letters.
  expect(reached.toSorted()).toEqual([
    sent.patientPhoneNumber,
    "abbey-lane.reports@vornalix.test",
    "referrer@vornalix.test",
  ]);
});

/** What the link of the latest text shows to a patient, line by line. */
async function readByPatient({ patient }: Case): Promise<string[]> {
  // The first match is the newest text. If there is none, the code becomes an empty string, and
  // the test fails on the lines it expects instead of on a missing link.
  const text = demo.state.outbox.list().find(({ by }) => by === "text");
  const code = text?.link?.split("code=")[1] ?? "";
  const proof = new URLSearchParams({ code, dateOfBirth: toShownDate(patient.details.dateOfBirth ?? "") });
  return linesOfPdf((await demo.app.inject(`/consultation/downloadReportPdf?${proof}`)).rawPayload);
}

/**
 * One answer to the first field of the advice form, in the shape that the routes take as form
 * data. Its wording is what the tests look for in the patient's report.
 */
const REQUEST = { "inputForms[]": JSON.stringify({ id: ADVICE_FORM.fields[0]?.id, value: "Is it ringworm?" }) };

test("a patient reads the request for an opinion as well as the report, but not why the pathway was chosen", async () => {
  const pathwaySelectionReason = "She may be harming herself.";
  const fields = { ...DERMATOLOGY, ...REQUEST, pathwaySelectionReason, sendReportToPatientViaSms: "true" };
  const sent = await send(fields);
  await answer(sent);
  const consultation = demo.state.cases.withId(Number(sent.id)) as Case;
  const lines = await readByPatient(consultation);
  // The s flag lets the dot cross line breaks, so this also fixes the order: the report comes
  // before the request.
  expect(lines.join("\n")).toMatch(/Scrapings, please\..*Is it ringworm\?/s);
  expect(lines.join("\n")).not.toContain(pathwaySelectionReason);
  // The same reason has to appear in the variant made with false. This shows that it was stored
  // with the case and merely withheld from the patient.
  expect(textForPatient(consultation, false), "for clinicians outside").toContain(pathwaySelectionReason);
});

test("a patient whose questionnaire went to another number reads the report there, by the text's own link", async () => {
  // Looks for a demo case whose patient has answered a questionnaire, at the referrer's practice,
  // and for which no choice has been made yet, so that the test can make that choice and submit
  // it.
  const questioned = demo.state.cases
    .list()
    .find(({ questionnaire, patient, choice }) => questionnaire?.answer && patient.practice.id === 1 && !choice);
  if (!questioned) throw new Error("No patient has answered.");
  const { patient, questionnaire } = questioned;
  // Gives the patient's record a number different from the questionnaire's. Were both the same,
  // the test could not tell which of them the report follows.
  patient.details = { ...patient.details, phoneNumber: "07700900999" };
  const fields = { id: String(questioned.id), ...DERMATOLOGY, ...REQUEST, sendReportToPatientViaSms: "true" };
  await referrer.post("/consultation/updateQuestionCase", fields);
  const sent = (await referrer.post("/consultation/submitDraft", { id: fields.id })).json.call as CaseRecord;
  expect(sent.patientPhoneNumber).toBe(questionnaire?.phoneNumber);
  await answer(sent);

  const text = demo.state.outbox.list().find(({ by }) => by === "text");
  expect(text?.to).toBe(questionnaire?.phoneNumber);
  const code = text?.link?.split("code=")[1] ?? "";
  const dateOfBirth = toShownDate(patient.details.dateOfBirth ?? "");
  // A separate browser, so that the code and the date of birth have to open the report without the
  // referrer's session.
  const reader = demo.openBrowser();
  const { json } = await reader.post(`/patients/interactions/${code}`, { dateOfBirth });
  expect(json).toMatchObject({ success: true, type: "download_report", status: "Completed" });
  // Kept as a function because the same link is requested again after the case has been deleted.
  const read = () => reader.get(`/consultation/downloadReportPdf?${new URLSearchParams({ code, dateOfBirth })}`);
  const lines = (await readByPatient(questioned)).join("\n");
  expect(lines).toContain("Scrapings, please.");
  // In the previous test the patient does read the request. Here the patient wrote the
  // questionnaire, and the clinician's question stays out of the report.
  expect(lines, "the clinician's request is not the patient's own").not.toContain("Is it ringworm?");
  expect(demo.state.interactions.withCode(code)?.reportedCase).toBe(questioned);
  const requester = demoPerson(demo.state, "referrer");
  deleteCase(demo.state, requester, questioned, { requester, reason: "It is about another patient." });
  // The code and date of birth are unchanged, so the 404 comes from the deletion alone.
  expect((await read()).status).toBe(404);
});

test("a specialist who wishes it gets each of their reports by e-mail, too", async () => {
  const specialist = await demo.signedIn("specialist");
  const { id } = demoPerson(demo.state, "specialist");
  const { user } = (await specialist.post(`/user/${id}/profile`, { receiveReportByEmail: "true" })).json;
  expect(user).toMatchObject({ receiveReportByEmail: true });
  // No copies are asked for here, so the wish in the profile is what brings the specialist's
  // address in.
  await answer(await send(DERMATOLOGY));
  expect(receivers()[0]).toBe("specialist@vornalix.test");
});

test("each report reaches an address once, and a further one is told as new to whoever has had another", async () => {
  // The two spellings differ only in capitals. The address is named as mailbox, as optional
  // decision and as a copy of the first answer, yet it may get only one mail per report.
  const [to, spelt] = ["abbey-lane.reports@vornalix.test", "Abbey-Lane.Reports@vornalix.test"];
  const sent = await send({
    ...DERMATOLOGY,
    summaryMailbox: to,
    summaryDecision: "ReferrerPractice",
    optionalSummaryDecisions: JSON.stringify([{ decision: "SelectedPractice", email: spelt }]),
    sendReportToPatientViaSms: "true",
  });
  const id = String(sent.id);
  await answer(sent, { "emailAddresses[]": spelt });
  await referrer.post("/consultation/markAsRead", { id });
  // The further question is what lets the specialist answer the same case a second time.
  await referrer.post("/consultation/addAdditionalQuestions", { id, questions: '["And now?"]' });
  await answer(sent, { "emailAddresses[]": "desk@nhs.net" });
  // Leaving out the first letter lets the filter catch both "Report" and "New report".
  const mails = demo.state.outbox.list().filter(({ subject }) => subject?.endsWith(`eport of case ${id}`));
  expect(mails.map((mail) => [mail.to, mail.subject]).toReversed()).toEqual([
    [to, `Report of case ${id}`],
    [to, `New report of case ${id}`],
    ["desk@nhs.net", `Report of case ${id}`],
  ]);
  // The space after the number keeps case 1 from matching case 12. This list is not reversed, so
  // the newer text, which speaks of a new report, comes first.
  const texts = demo.state.outbox.list().filter(({ by, text }) => by === "text" && text.includes(`case ${id} `));
  expect(texts.map(({ text }) => text.includes("new report"))).toEqual([true, false]);
});

test("an addendum also goes to whoever had a copy of an earlier report, where it is taken and not to its author; outside, whoever was mailed one by hand only hears of it", async () => {
  const { services, organisations } = demo.state;
  const practice = organisations.find({ kind: "practice", id: 1 });
  const service = services.withId(1);
  if (!service || !practice) throw new Error("One of them is missing.");
  // Each outcome gets the mailbox, so it doesn't matter which one the answer chooses.
  const withMailbox = service.specialistOutcomes?.map((outcome) => ({ ...outcome, mailbox: "plans@nhs.net" }));
  services.save({ ...service, specialistOutcomes: withMailbox });
  practice.reportEmailAddress = "reports@surgery.test";
  const sent = await send(DERMATOLOGY);
  await answer(sent, { "emailAddresses[]": "nurses@nhs.net" });
  const colleagues = ["specialist@vornalix.test", "letters@vornalix.test", "practice@vornalix.test"];
  // These are copies mailed by hand by the referrer: to a ward, to the practice's own mailbox
  // outside the secure domains, and to three people who have accounts.
  for (const emailAddress of ["Ward@nhs.net", "reports@surgery.test", ...colleagues]) {
    await referrer.post("/consultation/emailReport", { id: String(sent.id), emailAddress });
  }
  const author = await demo.signedIn("specialist", "/specialist?id=1");
  // This copy is mailed by the specialist, who wrote the report. Unlike the ward, which the
  // referrer mailed, this address later receives the addendum itself.
  await author.post("/consultation/emailReport", { id: String(sent.id), emailAddress: "clinic@nhs.net" });
  // From here on the circumstances of earlier recipients change: one account is barred and another
  // moves to a new address. Addenda have to follow the accounts as they are now, not the addresses
  // first used.
  demoPerson(demo.state, "letters").barred = "accountDisabled";
  demoPerson(demo.state, "practice").moveTo("new.name@nhs.net");
  // The nurses have signed up since, and wait for a place.
  demo.state.people.add("nurses@nhs.net", undefined, {});

  services.save({ ...service, specialistOutcomes: service.specialistOutcomes });
  practice.reportEmailAddress = undefined;
  // Answers and returns only the mails added by that. A mail with the report attached is shown as
  // its bare address, any other with its text, so a mere notice can't pass for a report. Earlier
  // mails exist by now, so before is not zero.
  const reached = async (copies?: Record<string, string>) => {
    const before = receivers().length;
    await answer(sent, copies);
    const mails = demo.state.outbox.list().slice(0, -before);
    return mails.map(({ to, text }) => (text.endsWith("is attached.") ? to : `${to}: ${text}`)).toSorted();
  };
  const { exchange } = existingCase(demo.state, String(sent.id));
  const addTo = () => exchange.beginAddendum(demoPerson(demo.state, "specialist"));
  // Missing are the specialist, who is the author, the barred letters account, and the practice's
  // former mailbox. The person who moved appears under the new address.
  const readers = ["clinic@nhs.net", "new.name@nhs.net", "nurses@nhs.net", "plans@nhs.net"];
  const advice = "Before you act on what you were sent of it, please ask Abbey Lane Surgery or Dermatology.";
  // The second round shows that a notice does not count as having had the report: the ward is
  // again only told, and nobody drops out.
  for (const _time of ["first", "second"]) {
    addTo();
    expect(await reached()).toEqual([...readers, `ward@nhs.net: There is a new report of case ${sent.id}. ${advice}`]);
  }
  addTo();
  // Named as a copy in the answer itself, the ward now gets the report, and no notice beside it.
  expect(await reached({ "emailAddresses[]": "ward@nhs.net" })).toEqual([...readers, "ward@nhs.net"]);

  await referrer.post("/consultation/markAsRead", { id: String(sent.id) });
  await referrer.post("/consultation/addAdditionalQuestions", { id: String(sent.id), questions: '["And now?"]' });
  // An addendum is sent on to earlier readers, but the answer to a further question is not, though
  // the same people had copies.
  expect(await reached(), "the answer to a question").toEqual([]);
});

test("colleagues of a referrer who has left since still get an addendum itself", async () => {
  const sent = await send(DERMATOLOGY);
  await answer(sent);
  const emailAddress = "assistant@vornalix.test";
  await referrer.post("/consultation/emailReport", { id: String(sent.id), emailAddress });
  // The referrer leaves after mailing the copy and before the addendum, so the colleague's claim
  // to it can't depend on the sender still belonging to the practice.
  demo.state.memberships.retire(demoPerson(demo.state, "referrer"), { kind: "practice", id: 1 });
  existingCase(demo.state, String(sent.id)).exchange.beginAddendum(demoPerson(demo.state, "specialist"));
  await answer(sent);
  const mails = demo.state.outbox.list().filter(({ to }) => to === emailAddress);
  // Two mails are expected, the copy sent by hand and the addendum, and both must carry the report
  // instead of a notice.
  expect(mails.map(({ text }) => text.endsWith("is attached."))).toEqual([true, true]);
});

test("a case tells which e-mail accounts got a copy of its latest report, each once, and no telephone", async () => {
  const sent = await send(DERMATOLOGY);
  const id = String(sent.id);
  // This address gets only the first report, so it must be gone from the list once a second one
  // exists.
  await answer(sent, { "emailAddresses[]": "ward@nhs.net" });
  await referrer.post("/consultation/markAsRead", { id });
  await referrer.post("/consultation/addAdditionalQuestions", { id, questions: '["And now?"]' });
  await answer(sent, { "emailAddresses[]": "desk@nhs.net" });
  // The same address in another spelling, by hand this time, must not add a second entry.
  await referrer.post("/consultation/emailReport", { id, emailAddress: "Desk@nhs.net" });
  // The text is passed with the type Email, yet its number still has to stay out of the list of
  // addresses.
  textReport(demo.state, existingCase(demo.state, id), "07700900661", { type: "Email" });
  expect((await referrer.get(`/consultation/case/${id}`)).json.call).toMatchObject({
    ccEmailAddresses: ["desk@nhs.net"],
  });
});

test("a service outside the system gets the case by e-mail, and again when asked", async () => {
  const typed = ["clinic@nhs.net", "ward@nhs.net"];
  // The third entry repeats the first with a capital letter and has to be merged with it, leaving
  // two receivers: the first as TO, the other as ADDITIONAL.
  const spelt = JSON.stringify([...typed, "Clinic@nhs.net"]);
  const external = { specialityId: "5", pathwayId: "51", externalHospitalEmails: spelt };
  const { id, externalHospitalEmails } = await send(external);
  expect(externalHospitalEmails).toMatchObject([
    { email: "clinic@nhs.net", type: "TO", success: true },
    { email: "ward@nhs.net", type: "ADDITIONAL" },
  ]);
  const resend = (resent: unknown) =>
    referrer.post("/consultation/resendExternalCaseEmails", { id: String(resent) }).then(({ json }) => json.success);
  expect(await resend(id)).toBe(true);
  // Two addresses, mailed once on sending and once on resending, make four.
  expect(receivers().filter((to) => typed.includes(to))).toHaveLength(4);
  // A case that is answered inside the system has no outside service to mail, so resending reports
  // no success.
  expect(await resend((await send(DERMATOLOGY)).id)).toBe(false);

  // Has to be read before the next request, which adds a newer mail. It is the resent copy, as the
  // newest comes first.
  const [referral] = demo.state.outbox.list().filter(({ to }) => to === "clinic@nhs.net");
  await referrer.post("/consultation/emailReport", { id: String(id), emailAddress: "harbour-eye.referrals@nhs.net" });
  // Passing the referral on must give the same mail in every field but the receiver and the time.
  expect(demo.state.outbox.list()[0]).toEqual({
    ...referral,
    to: "harbour-eye.referrals@nhs.net",
    at: expect.any(String),
  });
  // The comparison above would also hold if both mails lacked the HTML, so its presence is checked
  // separately.
  expect(referral?.html).toBeTruthy();
});

test("a referral goes to secure addresses and to those that its service has set, wherever they are", async () => {
  const [own, hospitals, elsewhere] = ["desk@eyes.test", "letters@harbour.test", "someone@elsewhere.test"];
  const service = demo.state.services.withId(5);
  const hospital = service && demo.state.services.hospitalOf(service);
  if (!hospital) throw new Error("There is no such service.");
  // The hospital is changed in place, whereas the service is saved as a changed copy. Both
  // addresses lie outside the secure domains and are accepted only because the provider has set
  // them.
  hospital.externalEmail = hospitals;
  demo.state.services.save({ ...service, externalEmailAddresses: [own] });
  const begin = (...typed: string[]) => {
    const about = { practiceId: "1", nhsNumber: NHS_NUMBERS.usual, specialityId: "5", pathwayId: "51" };
    // The unacceptable address is also given as the summary mailbox on each attempt. There it does
    // not cause a refusal, but it must not be mailed either.
    const destination = { summaryMailbox: elsewhere, summaryDecision: "ReferrerPractice" };
    const fields = { ...about, ...destination, externalHospitalEmails: JSON.stringify(typed) };
    return referrer.post("/consultation/createTextCase", fields);
  };
  const verify = async (email: string) =>
    (await referrer.post("/consultation/verifySecureEmails", { practiceId: "1", "emails[]": email })).json.success;

  const count = demo.state.cases.list().length;
  // One unacceptable address among those typed refuses the whole request, and the unchanged count
  // shows that no case was left behind.
  expect((await begin("clinic@nhs.net", elsewhere)).status).toBe(400);
  expect([await verify(elsewhere), demo.state.cases.list().length]).toEqual([false, count]);

  expect([await verify(own), await verify(hospitals)]).toEqual([true, true]);
  const { id } = (await begin("clinic@nhs.net", own, hospitals)).json.call as CaseRecord;
  await referrer.post("/consultation/submitDraft", { id: String(id) });
  expect(receivers()).toEqual(expect.arrayContaining(["clinic@nhs.net", own, hospitals]));
  expect(receivers()).not.toContain(elsewhere);
  const passOn = async (emailAddress: string) =>
    (await referrer.post("/consultation/emailReport", { id: String(id), emailAddress })).status;
  // Passing a case on by hand follows the same rule: the service's own address is taken, the
  // unknown one refused.
  expect([await passOn(own), await passOn(elsewhere)]).toEqual([200, 400]);
});

test("a practice gets referrals and reports at its own mailbox, also outside the secure domains", async () => {
  const own = "reports@surgery.test";
  const practice = demo.state.organisations.find({ kind: "practice", id: 1 });
  if (!practice) throw new Error("There is no such practice.");
  practice.reportEmailAddress = own;
  const destination = { summaryMailbox: own, summaryDecision: "ReferrerPractice" };
  const mails = () => receivers().filter((to) => to === own).length;
  // This pathway leads outside the system, so the practice's mailbox gets its copy when the
  // referral is sent, without any answer.
  await send({ specialityId: "5", pathwayId: "51", ...destination });
  expect(mails()).toBe(1);
  await answer(await send({ ...DERMATOLOGY, ...destination }));
  // Just one more than before: sending the second case mails this mailbox nothing, and its report
  // arrives once.
  expect(mails()).toBe(2);
});

test("a case that was begun long ago goes to the address that the service has now", async () => {
  const fields = { practiceId: "1", nhsNumber: NHS_NUMBERS.usual, specialityId: "5", pathwayId: "52" };
  const { id } = (await referrer.post("/consultation/createTextCase", fields)).json.call as CaseRecord;
  const move = (email: string) => {
    const service = demo.state.services.withId(5);
    if (!service) throw new Error("There is no such service.");
    // The same address is put on each pathway through a saved copy, so the case, begun before, has
    // to look up the service again to learn of it.
    const pathways = service.pathways?.map((pathway) => ({ ...pathway, externalEmailAddresses: [email] }));
    demo.state.services.save({ ...service, pathways });
  };
  move("moved@nhs.net");
  await referrer.post("/consultation/submitDraft", { id: String(id) });
  expect(receivers()).toContain("moved@nhs.net");
  // Moved once more after submission, to show that resending looks the address up afresh instead
  // of repeating the one used before.
  move("moved.again@nhs.net");
  await referrer.post("/consultation/resendExternalCaseEmails", { id: String(id) });
  expect(receivers()[0]).toBe("moved.again@nhs.net");
});

test.each([
  { chosen: "what was offered", typed: (offered: string[]) => offered, reached: ["new@eyes.test", "desk@eyes.test"] },
  { chosen: "one of them", typed: ([, service = ""]: string[]) => [service], reached: ["desk@eyes.test"] },
  {
    chosen: "another and a copy",
    // Only the middle address was offered by the provider. The two typed by hand have no successor
    // and must stay as they are, in their places.
    typed: ([, service = ""]: string[]) => ["dr.lee@nhs.net", service, "ward@nhs.net"],
    reached: ["dr.lee@nhs.net", "desk@eyes.test", "ward@nhs.net"],
  },
])("a referral to $chosen follows its provider to new addresses", async ({ typed, reached }) => {
  const service = demo.state.services.withId(5);
  const hospital = service && demo.state.services.hospitalOf(service);
  if (!hospital) throw new Error("There is no such service.");
  const offered = [hospital.externalEmail ?? "", ...(service.externalEmailAddresses ?? [])];
  const fields = { practiceId: "1", nhsNumber: NHS_NUMBERS.usual, specialityId: "5", pathwayId: "51" };
  const chosen = { ...fields, externalHospitalEmails: JSON.stringify(typed(offered)) };
  const { id } = (await referrer.post("/consultation/createTextCase", chosen)).json.call as CaseRecord;
  // Both addresses change between creating the case and submitting it. The capital letter here is
  // expected back in lower case.
  hospital.externalEmail = "New@eyes.test";
  demo.state.services.save({ ...service, externalEmailAddresses: ["desk@eyes.test"] });
  const { call } = (await referrer.post("/consultation/submitDraft", { id: String(id) })).json;
  expect((call as CaseRecord).externalHospitalEmails?.map(({ email }) => email)).toEqual(reached);
});

test("whoever was promised a copy of a referral gets one", async () => {
  const practice = { decision: "ReferrerPractice", email: "abbey-lane.reports@vornalix.test" };
  // The practice's address is both the summary mailbox and an optional decision, yet it must be
  // listed only once.
  const others = [practice, { decision: "ReferrerMailbox", email: "referrer@vornalix.test" }];
  const { externalHospitalEmails } = await send({
    specialityId: "5",
    pathwayId: "51",
    externalHospitalEmails: JSON.stringify(["clinic@nhs.net"]),
    summaryMailbox: practice.email,
    summaryDecision: "PatientPractice",
    optionalSummaryDecisions: JSON.stringify(others),
  });
  expect(externalHospitalEmails?.map(({ email, type }) => [email, type])).toEqual([
    ["clinic@nhs.net", "TO"],
    ["abbey-lane.reports@vornalix.test", "CC"],
    ["referrer@vornalix.test", "CC"],
  ]);
  // The newest three, reversed into the order of sending, match the list on the case, so what the
  // record says was really mailed.
  expect(receivers().slice(0, 3).toReversed()).toEqual(externalHospitalEmails?.map(({ email }) => email));
});

test("the referrer adds a comment and files of the same patient to an outcome", async () => {
  const sent = await send(DERMATOLOGY);
  await answer(sent);
  // Posts to the named route for the sent case and picks out what the tests compare. A refused
  // request may bring no call, and the empty object then leaves the other fields undefined, so
  // that the status can still be checked.
  const change = async (name: string, fields: Record<string, string | File>) => {
    const { status, json } = await referrer.upload(`/consultation/${name}/${sent.id}`, fields);
    const { requesterComment, requesterFiles } = (json.call ?? {}) as CaseRecord;
    return { status, comment: requesterComment, files: requesterFiles?.map(({ name: file }) => file), requesterFiles };
  };
  await change("attachCommentToCase", { comment: "It itches at night." });
  const file = new File(["picture"], "Rash.jpg", { type: "image/jpeg" });
  const { requesterFiles } = await change("attachFileToCase", { file });
  const fileId = String(requesterFiles?.[0]?.id);
  // Attaching by id takes a file that is already stored, and it is added even though it is
  // attached already. The comment made earlier has to survive both uploads.
  expect(await change("attachFileToCase", { fileId })).toMatchObject({
    comment: "It itches at night.",
    files: ["Rash.jpg", "Rash.jpg"],
  });
  // Two entries share the name, and removing by id takes away just one of them.
  expect(await change("removeOutcomeFile", { fileId })).toMatchObject({ files: ["Rash.jpg"] });

  // The other patient belongs to the same practice, so the refusal can only come from the file
  // being another patient's, not from a foreign practice.
  const others = demo.state.folders
    .list()
    .find(({ patient, files }) => patient.practice.id === 1 && patient.nhsNumber !== sent.nhsNumber && files.length);
  const foreign = await change("attachFileToCase", { fileId: String(others?.files[0]?.record.id) });
  expect(foreign.status).toBe(403);
});

test("a report is let into the GP system that its case was started from, and its outcome is recorded", async () => {
  const sent = await send({ ...DERMATOLOGY, emisInitiatedCase: "true" });
  const approve = async (system: string) =>
    (await referrer.post(`/consultation/approve${system}Report/${sent.id}`)).json as {
      success: boolean;
      call: CaseRecord;
    };
  // The case was started from this system, so the missing report is the one thing that stands in
  // the way.
  expect((await approve("Emis")).success, "there is no report yet").toBe(false);
  await answer(sent);
  // Now there is a report, but the case was not started from this other system, which is refused
  // all the same.
  expect((await approve("System")).success).toBe(false);
  expect(await approve("Emis")).toMatchObject({ success: true, call: { emisReportApproved: true } });

  // Asks the list of cases without an outcome whether this one is still on it.
  const lacking = async () => {
    const { cases } = (await referrer.get("/consultation?missingOutcomes=true&max=50")).json;
    return (cases as CaseRecord[]).some(({ id }) => id === sent.id);
  };
  const record = async (outcomeId: unknown) =>
    (await referrer.post("/consultation/updateOutcome", { id: String(sent.id), outcomeId: String(outcomeId) })).json;
  // The elements are awaited from left to right, so the list is read only after the attempt to
  // record. The id 999 is not accepted, and the case stays on the list.
  expect([(await record(999)).success, await lacking()]).toEqual([false, true]);
  expect([(await record(sent.outcomes?.[0]?.id)).success, await lacking()]).toEqual([true, false]);
  const rated = await referrer.post("/consultation/rate", { id: String(sent.id), rating: "5" });
  expect(rated.json.success, "the stars may follow").toBe(true);
});
