import { beforeEach, expect, test, vi } from "vitest";
import type { OrganisationEntry } from "../../../src/js/common/records/people/UserRecord";
import { ORGANISATIONS } from "../../demo/organisations";
import { NHS_NUMBERS } from "../../demo/register";
import { type Browser, type Demo, startDemo } from "../../testing";

let demo: Demo;
let browser: Browser;
let patientRecordId: string;

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  demo = await startDemo();
  browser = await demo.signedIn("referrer");
  patientRecordId = String(demo.state.patients.withNumber(ORGANISATIONS.abbeyLane, NHS_NUMBERS.withoutPhone)?.id);
  return () => vi.useRealTimers();
});

async function requestPin(phoneNumber: string) {
  const query = new URLSearchParams({ patientRecordId, phoneNumber });
  const { json } = await browser.get(`/patients/requestPhoneVerificationCode?${query}`);
  return { verification: String(json.challenge), verificationCode: demo.state.outbox.list()[0]?.code ?? "" };
}

const save = async (fields: Record<string, string>) =>
  (await browser.post("/patients/updateMobilePhoneNumber", { patientRecordId, ...fields })).json;

test("a patient's number changes with the PIN that was sent to it, and not with an old one", async () => {
  const phoneNumber = "07700900555";
  const former = await requestPin(phoneNumber);
  vi.advanceTimersByTime(10 * 60_000);
  expect(await save({ phoneNumber, ...former })).toEqual({ success: false });

  const { verification, verificationCode } = await requestPin(phoneNumber);
  const wrong = verificationCode === "000000" ? "000001" : "000000";
  expect(await save({ phoneNumber, verification, verificationCode: wrong })).toEqual({ success: false });
  expect(await save({ phoneNumber: "07700900556", verification, verificationCode })).toEqual({ success: false });
  expect(await save({ phoneNumber, verification, verificationCode })).toMatchObject({
    success: true,
    patient: { phoneNumber },
  });

  expect((await save({ phoneNumber, verification: "", verificationCode: "" })).success).toBe(true);
  expect((await save({ phoneNumber: "07700900556", verification: "", verificationCode: "" })).success).toBe(false);
  expect((await save({ phoneNumber: "" })).success).toBe(false);
});

test("a report is texted to its own patient, by those who see the practice's patients", async () => {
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
  const another = demo.state.cases
    .list()
    .find(({ patient }) => patient.practice.id === 1 && patient !== answered?.patient);
  expect((await send({ consultationId: String(another?.id) })).status).toBe(400);

  await browser.signIn("forgetful");
  expect((await send()).status).toBe(403);
  const query = new URLSearchParams({ patientRecordId, phoneNumber });
  expect((await browser.get(`/patients/requestPhoneVerificationCode?${query}`)).status).toBe(403);
});

test("practices are found by name, those with a mailbox alone on request", async () => {
  const find = async (query: string) =>
    (await browser.get<{ name: string }[]>(`/api/reference/organisation/GPPractice?${query}`)).json;
  expect((await find("name=street")).map(({ name }) => name)).toEqual(["Brook Street Practice"]);
  expect(await find("name=street&mailbox=true")).toEqual([]);
  expect(await find("name=dale&mailbox=true")).toMatchObject([{ mailbox: "dale-end.reports@vornalix.test" }]);
});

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
