/*
 * Checks where a case's report and the texts to a patient go, mostly through the routes and with
 * CaseStory for the cases themselves. Each test gets a fresh demonstration, a browser signed in as
 * the referrer and the record of a patient at Abbey Lane. The phone tests prove a number by PIN,
 * answer a case and look into the outbox. The mailbox tests change an address or a membership
 * between sending and answering, and compare describeDestination with the mail that went out.
 */
import { beforeEach, expect, test, vi } from "vitest";
import type { SummaryDecision } from "../../../src/js/common/records/cases/ReportDestination";
import type { OrganisationEntry } from "../../../src/js/common/records/people/UserRecord";
import { CaseStory } from "../../demo/CaseStory";
import { ORGANISATIONS } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import { describeDestination } from "../../state/cases/reportDestination";
import type { State } from "../../state/State";
import { type Browser, type Demo, startDemo } from "../../testing";

/**
 * These three are set anew before each test. The helpers below read them when they are called, so
 * signing in as somebody else or choosing another patient changes whom they act for.
 */
let demo: Demo;
let browser: Browser;
let patientRecordId: string;

beforeEach(async () => {
  // The clock alone is faked. It stands still until a test moves it on, while real timers keep
  // running, so that requests can still finish.
  vi.useFakeTimers({ toFake: ["Date"] });
  demo = await startDemo();
  browser = await demo.signedIn("referrer");
  patientRecordId = String(demo.state.patients.withNumber(ORGANISATIONS.abbeyLane, NHS_NUMBERS.withoutPhone)?.id);
  // Vitest runs the returned function after the test, which gives the real clock back.
  return () => vi.useRealTimers();
});

/**
 * Asks for a PIN and returns what is needed to save the number: the challenge from the answer and
 * the code from the outbox. The code is taken from the first entry, so this relies on the newest
 * one standing first and on nothing being sent in between.
 */
async function requestPin(phoneNumber: string) {
  const query = new URLSearchParams({ patientRecordId, phoneNumber });
  const { json } = await browser.get(`/patients/requestPhoneVerificationCode?${query}`);
  return { verification: String(json.challenge), verificationCode: demo.state.outbox.list()[0]?.code ?? "" };
}

/**
 * The given fields come last, after the patient's record id, and the whole answer is returned, so
 * that tests can look at a failure as well as at the patient.
 */
const save = async (fields: Record<string, string>) =>
  (await browser.post("/patients/updateMobilePhoneNumber", { patientRecordId, ...fields })).json;

/**
 * Proves a number in one go with a fresh PIN. The answer goes back to the caller, and the tests
 * that use this for preparation do not look at it.
 */
const prove = async (phoneNumber: string) => save({ phoneNumber, ...(await requestPin(phoneNumber)) });

/** A case of the same patient, who is to get its report as well. */
function sendForPatient(who = "referrer"): CaseStory {
  const about = { patient: NHS_NUMBERS.withoutPhone, to: "rashes" } as const;
  const story = new CaseStory(demo.state, Date.now(), who, about).write("Itches.").send();
  // Set on the case itself, after it was sent but before it is answered, since the answer is what
  // sets off the text.
  story.consultation.destination.sendReportToPatientViaSms = true;
  return story;
}

test("a patient's number changes with the PIN that was sent to it, and not with an old one", async () => {
  const phoneNumber = "07700900555";
  const former = await requestPin(phoneNumber);
  // Ten minutes later the first PIN is no longer accepted, though number and code are right.
  vi.advanceTimersByTime(10 * 60_000);
  expect(await save({ phoneNumber, ...former })).toEqual({ success: false });

  const { verification, verificationCode } = await requestPin(phoneNumber);
  // Makes sure that the code differs from the real one: 000000 is used, unless that happens to be
  // the real one, and then 000001.
  const wrong = verificationCode === "000000" ? "000001" : "000000";
  expect(await save({ phoneNumber, verification, verificationCode: wrong })).toEqual({ success: false });
  // The right code does not help with another number than the one it was sent to.
  expect(await save({ phoneNumber: "07700900556", verification, verificationCode })).toEqual({ success: false });
  expect(await save({ phoneNumber, verification, verificationCode })).toMatchObject({
    success: true,
    patient: { phoneNumber },
  });

  // Without a PIN the number that was just proved can be saved again, whereas one that differs in
  // its last digit cannot, nor can an empty one.
  expect((await save({ phoneNumber, verification: "", verificationCode: "" })).success).toBe(true);
  expect((await save({ phoneNumber: "07700900556", verification: "", verificationCode: "" })).success).toBe(false);
  expect((await save({ phoneNumber: "" })).success).toBe(false);
});

test("a report is texted to the parent whose number its own GP had seen or proved last", async () => {
  const [father, mother, grandmother] = ["07700900661", "07700900662", "07700900663"] as const;
  // Answers the case and at once looks up the first text in the outbox. The cases must therefore
  // be answered one after the other, each before the next look-up.
  const reached = (story: CaseStory): string | undefined => {
    story.answer("Rest.");
    return demo.state.outbox.list().find(({ by }) => by === "text")?.to;
  };

  await prove(father);
  // Two cases are sent while the father's number is the last one proved. One is answered before
  // the referrer proves another number, the other one after that.
  const [first, second] = [sendForPatient(), sendForPatient()];
  await browser.signIn("registrar");
  await prove(mother);
  const colleagues = [sendForPatient("registrar"), sendForPatient("registrar")] as const;
  // The mother's number is the newer one by now, but it was the registrar who proved it, so the
  // referrer's case still reaches the father.
  expect([first, colleagues[0]].map(reached)).toEqual([father, mother]);

  await browser.signIn("referrer");
  await prove(grandmother);
  // The second case was sent long before the grandmother's number was proved and reaches her all
  // the same: the number is chosen when the report goes out, not when the case is sent. The
  // registrar's case keeps to the mother.
  expect([second, colleagues[1]].map(reached)).toEqual([grandmother, mother]);
});

test("a completed case names the number that was texted, and none if the patient had died before", async () => {
  const { state } = demo;
  const landline = "01632960661";
  await prove(landline);
  // Both cases are sent under the same conditions. The first is answered before the number
  // changes, the second after the death is entered.
  const [first, second] = [sendForPatient(), sendForPatient()];
  first.answer("Rest.");
  await prove("07700900661");
  const texts = { sendReportToPatientViaSms: true, patientPhoneNumber: landline };
  // The mobile number has been proved since, yet the completed case goes on naming the landline to
  // which its report went.
  expect(describeDestination(state, first.consultation)).toMatchObject(texts);

  Object.assign(state.register.find(NHS_NUMBERS.withoutPhone) ?? {}, { dateOfDeath: "2026-12-01" });
  const none = { sendReportToPatientViaSms: false, patientPhoneNumber: undefined };
  // Checked before and after the answer, because an open case works out its number afresh while a
  // completed one tells what happened.
  expect(describeDestination(state, second.consultation), "before the report").toMatchObject(none);
  second.answer("Rest.");
  expect(describeDestination(state, second.consultation)).toMatchObject(none);
});

test("a report is texted to the landline that the page names, as the register has it by now", async () => {
  const nhsNumber = NHS_NUMBERS.withoutPhone;
  // The second round changes the number in the register once more, which shows that the first one
  // was not kept with the patient. In both rounds the number offered to the page must be the one
  // that is texted.
  for (const landline of ["01632960661", "01632960662"]) {
    Object.assign(demo.state.register.find(nhsNumber) ?? {}, { allPhoneNumbers: landline });
    const offer = await browser.get(`/consultation/availableHospitalDepartments?practiceId=1&nhsNumber=${nhsNumber}`);
    expect(offer.json.patient).toMatchObject({ phoneNumber: landline });
    sendForPatient().answer("Rest.");
    expect(demo.state.outbox.list().find(({ by }) => by === "text")?.to).toBe(landline);
  }
});

test("a report is texted to its own patient, by those who see the practice's patients", async () => {
  // Any case with a report will do, provided that its patient belongs to practice 1. The patient's
  // record then replaces the usual one for the rest of the test.
  const answered = demo.state.cases
    .list()
    .find(({ exchange, patient }) => exchange.report && patient.practice.id === 1);
  patientRecordId = String(answered?.patient.id);
  const phoneNumber = answered?.patient.details.phoneNumber ?? "";
  const send = (fields = {}) =>
    browser.post("/patients/setSendPatientReportBySMS", {
      patientRecordId,
      phoneNumber,
      consultationId: String(answered?.id),
      ...fields,
    });
  expect((await send()).json.success).toBe(true);
  expect(demo.state.outbox.list()[0]).toMatchObject({ by: "text", to: phoneNumber });
  // This patient is of the same practice, so the refusal with 400 comes from the case and the
  // patient not belonging together, not from missing rights.
  const another = demo.state.cases
    .list()
    .find(({ patient }) => patient.practice.id === 1 && patient !== answered?.patient);
  expect((await send({ consultationId: String(another?.id) })).status).toBe(400);

  // Somebody who does not see the practice's patients gets 403 both for sending the report and for
  // asking for a PIN.
  await browser.signIn("forgetful");
  expect((await send()).status).toBe(403);
  const query = new URLSearchParams({ patientRecordId, phoneNumber });
  expect((await browser.get(`/patients/requestPhoneVerificationCode?${query}`)).status).toBe(403);
});

test("a patient who has died since gets no text, whatever it is about", async () => {
  const { state } = demo;
  const begin = () => {
    const about = { patient: NHS_NUMBERS.usual, to: "rashes" } as const;
    return new CaseStory(state, Date.now(), "referrer", about).write("Itches.").send();
  };
  // This case is answered beforehand, as sending a report by hand needs one that exists. No text
  // is asked for here, so none goes out yet.
  const { id: consultationId, patient } = begin().answer("Rest.").consultation;
  const [id, phoneNumber] = [String(patient.id), patient.details.phoneNumber ?? ""];
  // Each round takes one number from the end, first the one with 999 and then the one with 998, so
  // that the second PIN is asked for a number not used before.
  const otherNumbers = ["07700900998", "07700900999"];
  // The keys name the occasions in the results below, so a failure tells which of them did or did
  // not send a text.
  const occasions: Record<string, () => unknown> = {
    "a report": () => {
      const story = begin();
      story.consultation.destination.sendReportToPatientViaSms = true;
      story.answer("Rest.");
    },
    "a report sent by hand": () => {
      const report = { patientRecordId: id, consultationId: String(consultationId), phoneNumber };
      return browser.post("/patients/setSendPatientReportBySMS", report);
    },
    "a PIN": () => {
      const query = new URLSearchParams({ patientRecordId: id, phoneNumber: otherNumbers.pop() ?? "" });
      return browser.get(`/patients/requestPhoneVerificationCode?${query}`);
    },
    "an invitation": async () => {
      const { json } = await browser.post(`/patients/interactions/photo/${id}`);
      await browser.post(`/patients/interactions/photo/${id}/${json.id}`, { phoneNumber });
    },
    "a message": () => {
      const message = {
        patientId: id,
        correspondenceType: "SMS",
        "recipients[]": phoneNumber,
        text: "Please ring us.",
      };
      return browser.post("/consultation/sendLetter", message);
    },
  };
  // Goes through the occasions one by one and returns the names of those after which the outbox
  // holds more texts than before. Run side by side, they would disturb each other's counts.
  const texted = async (): Promise<string[]> => {
    const count = () => state.outbox.list().filter(({ by }) => by === "text").length;
    const reasons: string[] = [];
    for (const [reason, send] of Object.entries(occasions)) {
      const before = count();
      await send();
      if (count() > before) reasons.push(reason);
    }
    return reasons;
  };
  // While the patient lives, each occasion must send a text. Without this first round, the empty
  // list of the second would prove nothing.
  expect(await texted()).toEqual(Object.keys(occasions));
  Object.assign(state.register.find(NHS_NUMBERS.usual) ?? {}, { dateOfDeath: "2026-12-01" });
  expect(await texted()).toEqual([]);
});

test("practices are found by name, those with a mailbox alone on request", async () => {
  const find = async (query: string) =>
    (await browser.get<{ name: string }[]>(`/api/reference/organisation/GPPractice?${query}`)).json;
  // The search looks within the name and does not mind capitals: street finds Brook Street
  // Practice. The same search with mailbox=true finds nothing, as that practice has no address for
  // reports.
  expect((await find("name=street")).map(({ name }) => name)).toEqual(["Brook Street Practice"]);
  expect(await find("name=street&mailbox=true")).toEqual([]);
  expect(await find("name=dale&mailbox=true")).toMatchObject([{ mailbox: "dale-end.reports@vornalix.test" }]);
});

// Practices 1 and 3 have an address for reports and practice 2 has none. One of the two named
// practices is enough, so 2 passes together with 3 but not alone. The last row has a practice that
// can receive the answer, and fails by the address that is asked.
test.each([
  ["1", "", "clinic@nhs.net", undefined],
  ["2", "", "clinic@nhs.net", "missing practice email"],
  ["2", "3", "clinic@nhs.net", undefined],
  ["1", "", "clinic@example.test", "invalid email"],
])("practice %s with the other one %j asking %s is told %j", async (practiceId, selectedPracticeId, email, message) => {
  const fields = { practiceId, selectedPracticeId, "emails[]": email };
  const { json } = await browser.post("/consultation/verifySecureEmails", fields);
  expect(json).toEqual(message ? { success: false, message } : { success: true });
});

test("the demonstration has a practice for each way of delivering reports", async () => {
  const practices: OrganisationEntry[] = [];
  // The three people are visited in a fixed order and one of them has two practices, which makes
  // four settings. The expected list depends on this order.
  for (const who of ["referrer", "partner", "salaried"]) {
    await browser.signIn(who);
    const { user } = (await browser.get("/user/current")).json as { user: { practices: OrganisationEntry[] } };
    practices.push(...user.practices);
  }
  expect(practices.map(({ reportDeliverySetting }) => reportDeliverySetting)).toEqual([
    "PromptMailbox",
    "ThisPractice",
    "PatientAndThisPractice",
    "PatientPractice",
  ]);
});

/**
 * The address that the case itself holds. It is what remains when a practice no longer has one of
 * its own.
 */
const OLD = "old@nhs.net";
const ABBEY_LANE = "abbey-lane.reports@vornalix.test";

/**
 * Without an address the practice loses the one it had.
 */
function moveMailbox({ organisations }: State, id: number, address?: string): void {
  const practice = organisations.find({ kind: "practice", id });
  if (practice) practice.reportEmailAddress = address;
}

/**
 * Changes the practice in the register's entry and leaves the patient's record at the first
 * practice as it is.
 */
function movePatient({ register }: State, practiceId: number): void {
  const entry = register.find(NHS_NUMBERS.usual);
  if (entry) entry.practiceId = practiceId;
}

test.each<[SummaryDecision, since: string, change: (state: State) => void, address: string]>([
  ["ReferrerPractice", "has a new address", (state) => moveMailbox(state, 1, "new@nhs.net"), "new@nhs.net"],
  ["ReferrerPractice", "has none any more", (state) => moveMailbox(state, 1), OLD],
  ["SelectedPractice", "has a new address", (state) => moveMailbox(state, 4, "new@nhs.net"), "new@nhs.net"],
  ["PatientPractice", "is another one", (state) => movePatient(state, 3), "castle-hill.reports@vornalix.test"],
  ["PatientPractice", "is another one, without an address", (state) => movePatient(state, 2), OLD],
  [
    "ReferrerMailbox",
    "has a new address",
    (state) => Object.assign(demoPerson(state, "referrer"), { username: "married@nhs.net" }),
    "married@nhs.net",
  ],
  [
    "ReferrerMailbox",
    "has left the practice",
    (state) => state.memberships.retire(demoPerson(state, "referrer"), ORGANISATIONS.abbeyLane),
    ABBEY_LANE,
  ],
])("a report for %s, which %s since, goes where the case says", (decision, _, change, address) => {
  const { state } = demo;
  const story = new CaseStory(state, Date.now(), "referrer", { patient: NHS_NUMBERS.usual, to: "rashes" });
  const { consultation } = story.write("Itches.").send();
  const further = [{ decision, email: OLD }];
  // Replaces the whole destination after sending. The selected practice 4 matters for the
  // SelectedPractice row and is simply present in the others.
  consultation.destination = { optionalSummaryDecisions: further, selectedSendToPracticeId: 4 };
  change(state);
  // Taken after the change but before the answer, so that the forecast can be compared with the
  // mail that really goes out.
  const before = describeDestination(state, consultation);
  story.answer("Rest.");
  const mails = state.outbox.list().filter(({ subject }) => subject === `Report of case ${consultation.id}`);
  // The list must hold exactly one address, which also rules out a second copy to the old mailbox.
  expect([mails.map(({ to }) => to), before.summaryMailbox]).toEqual([[address], address]);

  // Once the report is out, further moves must not alter what the case says. Every practice gets
  // another address here, so a look at the present ones would show.
  for (const { id } of state.organisations.practices()) moveMailbox(state, id, "later@nhs.net");
  expect(describeDestination(state, consultation), "where it went").toEqual(before);
});

test.each(["referrer", "assistant"])(
  "a report for the mailbox of the %s who began the case reaches them at their new address",
  async (who) => {
    const { state } = demo;
    const about = { patient: NHS_NUMBERS.usual, to: "rashes", assistant: "assistant" } as const;
    const { consultation } = new CaseStory(state, Date.now(), "referrer", about);
    const { id, username: email } = demoPerson(state, who);
    // The case keeps the address that the person has now. The change that follows is made in the
    // person's profile and does not touch the case.
    consultation.destination = { summaryDecision: "ReferrerMailbox", summaryMailbox: email };
    // The administrator gets a browser of their own, signed in on the administration's page.
    const administrator = await demo.signedIn("users", "/vornalixAdmin");
    await administrator.post(`/api/admin/personnel/${id}/profile`, { email: "married@nhs.net" });
    expect(describeDestination(state, consultation).summaryMailbox).toBe("married@nhs.net");
  },
);

test("a report reaches its referrer at an address that was first given to the assistant, by mistake", () => {
  const { state } = demo;
  const about = { patient: NHS_NUMBERS.usual, to: "rashes", assistant: "assistant" } as const;
  const { consultation } = new CaseStory(state, Date.now(), "referrer", about);
  const { requester, assistant } = consultation;
  const summaryMailbox = "married@nhs.net";
  // The list is built before the first turn, so it still holds the assistant's own address. The
  // first turn gives the assistant the wrong address and the second gives back the right one,
  // which leaves the wrong one in the past alone.
  for (const address of [summaryMailbox, assistant?.username ?? ""]) assistant?.moveTo(address);
  requester.moveTo(summaryMailbox);
  // The address has now belonged to both people of the case. It must lead to the requester, who
  // has it at present, and not to the assistant's address.
  consultation.destination = { summaryDecision: "ReferrerMailbox", summaryMailbox };
  expect(describeDestination(state, consultation).summaryMailbox).toBe(summaryMailbox);
});
