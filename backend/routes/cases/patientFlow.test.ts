/*
 * Tests how a service follows the patients referred to it, through the HTTP routes of one
 * department. Each test starts a fresh demo with a signed-in manager, builds cases directly in the
 * demo's state with `CaseStory`, and then reads the counts and lists or moves a patient by
 * request. The tests thus see a change only as the routes report it.
 */
import dayjs from "dayjs";
import { beforeEach, expect, test } from "vitest";
import type {
  OutcomeCaseEntry,
  OutcomeCount,
  PatientFlowStatus,
} from "../../../src/js/common/records/cases/PatientFlow";
import { CaseStory } from "../../demo/CaseStory";
import { hoursAgo } from "../../demo/caseParts";
import type { Case } from "../../state/cases/Case";
import { type Browser, type Demo, startDemo } from "../../testing";

const HAEMATOLOGY = "/api/admin/hospitals/1/departments/12";
const STATUSES: PatientFlowStatus[] = ["Expected", "Arrived", "Admitted", "Discharged", "Transferred"];

let demo: Demo;
let manager: Browser;

beforeEach(async () => {
  demo = await startDemo();
  manager = await demo.signedIn("inbox", "/services?id=12");
});

/**
 * Each call makes a new sent case, begun the given number of hours ago; with 0 it begins now.
 */
const ask = (hours = 0): CaseStory =>
  new CaseStory(demo.state, hoursAgo(hours), "fernhill", { patient: "9000003407", to: "anaemia" })
    .write("Ferritin 8.")
    .send();

const today = dayjs().format("YYYYMMDD");

async function counts(filter: Record<string, string> = {}): Promise<string> {
  const { json } = await manager.get<OutcomeCount[]>(`${HAEMATOLOGY}/outcomes?${new URLSearchParams(filter)}`);
  return json.map(({ outcome, count }) => `${outcome} ${count}`).join(", ");
}

async function patients(filter: Record<string, string>): Promise<OutcomeCaseEntry[]> {
  return (await manager.get<OutcomeCaseEntry[]>(`${HAEMATOLOGY}/outcomes/cases?${new URLSearchParams(filter)}`)).json;
}

async function move({ id }: Case, status: string, browser = manager): Promise<number> {
  return (await browser.post(`${HAEMATOLOGY}/consultations/${id}/status`, { status })).status;
}

test("patients are counted and listed by the outcome with which they were referred, and the day", async () => {
  expect(await counts()).toBe("Day unit 14, Rapid access clinic 7, Admission to the ward 4");
  expect(await counts({ statuses: "Transferred" })).toBe("Day unit 2, Rapid access clinic 1, Admission to the ward 0");
  expect(await counts({ to: "20200101" })).toBe("Day unit 0, Rapid access clinic 0, Admission to the ward 0");
  // Fourteen entries less the ten skipped leave four, though the page could hold ten.
  expect(await patients({ outcome: "Day unit", offset: "10", max: "10" })).toHaveLength(4);

  // The day that counts is that of the referral. This case was asked 500 hours ago but answered
  // now, so it is listed for today; the next was answered 500 hours ago and only amended now, so
  // it is not. Both raise the total, from 14 to 16.
  const { consultation } = ask(500).at(Date.now()).answer("We expect her.", "Day unit");
  const addedTo = ask(500).answer("We expect her.", "Day unit").at(Date.now()).amend("Please bring all tablets.");
  const referred = await patients({ outcome: "Day unit", from: today, to: today, statuses: "Expected" });
  expect(referred[0]).toMatchObject({
    id: consultation.id,
    summary: { outcomeStatus: "Expected", outcome: { id: 11 } },
  });
  expect(referred.map(({ id }) => id)).not.toContain(addedTo.consultation.id);
  expect(await counts()).toContain("Day unit 16");
});

test("a patient is expected, arrives, and leaves in one of three ways; each step can be undone", async () => {
  const { consultation } = ask().answer("We expect her.", "Day unit");
  // Of the 25 pairs tried below, the eight in this table are accepted. Staying in the same status
  // is refused as well, since no row names itself.
  const ways: [now: PatientFlowStatus, next: PatientFlowStatus[]][] = [
    ["Expected", ["Arrived"]],
    ["Arrived", ["Expected", "Admitted", "Discharged", "Transferred"]],
    ["Admitted", ["Arrived"]],
    ["Discharged", ["Arrived"]],
    ["Transferred", ["Arrived"]],
  ];
  const [report] = consultation.exchange.reports;
  for (const [status, next] of ways) {
    for (const wanted of STATUSES) {
      // The starting status is set anew before each attempt, because an accepted move would
      // otherwise change where the next one starts.
      if (report) report.patientStatus = { status, entry: report.entry };
      expect([status, wanted, await move(consultation, wanted)]).toEqual([
        status,
        wanted,
        next.includes(wanted) ? 200 : 400,
      ]);
    }
  }
  // The loop ends with a refused move from Transferred to Transferred, so the patient can still go
  // to Arrived here.
  const before = Date.now();
  await move(consultation, "Arrived");
  const [{ summary } = {}] = await patients({ outcome: "Day unit", from: today, to: today });
  expect(summary?.outcomeStatus).toBe("Arrived");
  expect(summary?.lastStatusUpdated).toBeGreaterThanOrEqual(before);
});

test("an addition with the same outcome leaves a patient where they are, and another referral expects them anew", async () => {
  const story = ask().answer("We expect her.", "Day unit");
  const status = async () =>
    (await patients({ outcome: "Day unit", from: today, to: today }))[0]?.summary?.outcomeStatus;
  // The moves must run one after the other: Discharged can be reached only from Arrived.
  for (const next of ["Arrived", "Discharged"]) await move(story.consultation, next);
  story.beginAddendum().answer("She may bring her tablets.", "Day unit");
  expect(await status()).toBe("Discharged");
  expect(await move(story.consultation, "Arrived")).toBe(200);
  // The amendment alone does not reset the status; the new question and its answer do, even though
  // the outcome is the same.
  story.amend("Iron tablets will do now.").ask("She is pale again.").answer("We expect her tomorrow.", "Day unit");
  expect(await status()).toBe("Expected");
});

test("patients are followed by those alone who may do so at the service", async () => {
  const { consultation } = ask().answer("We expect her.", "Day unit");
  for (const who of ["releases", "auditor", "haematologist", "manager"]) {
    const browser = await demo.signedIn(who, "/services?id=12");
    const lists = [await browser.get(`${HAEMATOLOGY}/outcomes`), await browser.get(`${HAEMATOLOGY}/outcomes/cases`)];
    const answers = [...lists.map(({ status }) => status), await move(consultation, "Arrived", browser)];
    expect([who, ...answers]).toEqual([who, 403, 403, 403]);
  }
  // The last two are names that plain JavaScript objects inherit, so a careless lookup by status
  // would find something for them.
  for (const status of ["", "constructor", "__proto__"]) expect(await move(consultation, status)).toBe(400);
  // This answer names no outcome, so there is no referral whose status could change.
  expect(await move(ask().answer("Iron tablets.").consultation, "Arrived")).toBe(400);
});
