/*
 * Tests what a practice can see and do with its cases: searching its lists, releasing reports to
 * GP systems, taking cases back, resending questionnaires and having cases deleted. Each test
 * starts a fresh demo with a manager signed in at one practice. Cases are mostly brought into
 * position with `CaseStory` directly in the state, while the behaviour under test is mostly
 * reached by HTTP as one or another person. Expected counts rest on the demo's own cases, so a
 * change to those can break them.
 */
import { beforeEach, expect, test, vi } from "vitest";
import type { AuditPage } from "../../../src/js/common/records/cases/AuditRecord";
import type { CaseDeletionRequest } from "../../../src/js/common/records/cases/CaseDeletionRequest";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type {
  PracticeConsultationFilterAnswer,
  PracticeConsultationsAnswer,
} from "../../../src/js/common/records/cases/PracticeInbox";
import type { ImagePage } from "../../../src/js/common/records/files/PatientFolderRecord";
import { toShownDate } from "../../../src/js/common/utils/times/dates";
import { CaseStory } from "../../demo/CaseStory";
import { HOUR, picture } from "../../demo/caseParts";
import { demoPerson } from "../../demo/people";
import { ADVICE } from "../../demo/serviceParts";
import type { Case, GpSystem } from "../../state/cases/Case";
import { deleteCase } from "../../state/cases/caseDeletion";
import { caseSteps } from "../../state/cases/caseSteps";
import { type Browser, type Demo, startDemo } from "../../testing";

const PRACTICE = "/api/admin/practices/6";

let demo: Demo;
let manager: Browser;

beforeEach(async () => {
  demo = await startDemo();
  manager = await demo.signedIn("granary", "/practices?id=6");
});

/**
 * The names double as prefixes: `inbox` gives `inboxFilter` in the request, and `inboxItems` and
 * `inboxCount` in the answer.
 */
type List = "inbox" | "awaiting" | "deleted";

/**
 * The filter travels as JSON text inside a form field. Only the chosen list's filter is sent, so
 * the answer can be checked for leaving the other lists out.
 */
const ask = (browser: Browser, list: List, filter: object = {}) =>
  browser.post(`${PRACTICE}/practiceConsultations`, {
    [`${list}Filter`]: JSON.stringify(filter),
    refreshPathwayAndOutcome: "true",
  });
const search = async (list: List, filter?: object): Promise<PracticeConsultationsAnswer> =>
  (await ask(manager, list, filter)).json;
/**
 * Finds a case's row by searching for its id; the result is undefined when the list does not hold
 * the case.
 */
const rowOf = async (list: "inbox" | "awaiting", { id }: Case) =>
  (await search(list, { searchKey: String(id) }))[`${list}Items`]?.[0];

/**
 * The case is only begun here: a test that needs more writes, sends and answers it itself. Without
 * `gpSystems` it has no system to be released to.
 */
const begin = (gpSystems: GpSystem[] = []) =>
  new CaseStory(demo.state, Date.now(), "granarygp", { patient: "9000003601", to: "endocrinology", gpSystems });

// An empty selection does not mean the same in each field: no clinicians finds nothing, while no
// synced status finds all 25 cases, as if the field were not filtered. A half-typed date and
// `types: null` do not narrow the list either.
test.each<[string, List, object, number]>([
  ["everything, also while a date is half typed", "inbox", { from: "01/01/2___", types: null }, 25],
  ["nothing when nothing is selected", "inbox", { clinicians: [] }, 0],
  ["written cases by either name", "inbox", { types: ["TEXT"] }, 22],
  ["what went out by e-mail", "inbox", { types: ["EMAIL"] }, 2],
  ["a pathway's, and what has none", "inbox", { pathways: [51] }, 15],
  ["an outcome's, and what has none", "inbox", { outcomes: [3] }, 7],
  ["a former colleague's", "inbox", { searchKey: "ashdown" }, 1],
  ["what is in the patients' records", "inbox", { syncedStatus: ["Synced"] }, 3],
  ["all of them when neither state is ticked any more", "inbox", { syncedStatus: [] }, 25],
  ["questionnaires that patients have not answered", "awaiting", { types: ["PatientQuestionnaire"] }, 2],
  ["these also without any service, as they went to none", "awaiting", { services: [] }, 2],
  ["deleted cases", "deleted", { types: ["TEXT", "CALL", "VIDEO"] }, 3],
])("the practice finds %s", async (_what, list, filter, count) => {
  // A page of two keeps the count apart from the items: a filter that matches 25 cases must report
  // 25 but return two rows, and one that matches none returns no rows.
  const answer = await search(list, { ...filter, max: 2 });
  expect(answer[`${list}Count`]).toBe(count);
  expect(answer[`${list}Items`]).toHaveLength(Math.min(count, 2));
});

test("what a list can be narrowed to does not shrink with the choice, and other lists are left alone", async () => {
  // The choice of one pathway and of no outcome must not reduce what is offered: both pathways and
  // both outcomes are still there to be ticked. `awaitingItems` is undefined because no filter for
  // that list was sent.
  const { inboxPathways, inboxOutcomes, awaitingItems } = await search("inbox", { pathways: [51], outcomes: [] });
  expect(inboxPathways?.map(({ pathwayName }) => pathwayName).sort()).toEqual(["Cataract", "Diabetes"]);
  expect([inboxOutcomes?.length, awaitingItems]).toEqual([2, undefined]);
  const { json } = await manager.get<PracticeConsultationFilterAnswer>(`${PRACTICE}/practiceConsultationFilter`);
  expect(json.inboxClinicians.map(({ surname }) => surname)).toContain("Ashdown");
});

/**
 * Each request in the table below is tried as each of these people. Those named in its last column
 * must get 200 and the others 403, so a new person here needs a decision in each row.
 */
const PEOPLE = ["granary", "letters", "reception", "figures", "granarygp", "herongp", "inbox"];

test.each<[what: string, request: (browser: Browser) => Promise<{ status: number }>, allowed: string[]]>([
  ["open the inbox", (browser) => ask(browser, "inbox"), ["granary", "letters"]],
  ["narrow it", (browser) => browser.get(`${PRACTICE}/practiceConsultationFilter`), ["granary", "letters"]],
  [
    "see the practice's files",
    (browser) => browser.get("/api/images?app=practice&origin=true&practiceId=6"),
    ["granary", "letters"],
  ],
  ["read historical cases", (browser) => browser.get(`${PRACTICE}/historicalCases`), ["granary"]],
  ["see drafts", (browser) => browser.get(`${PRACTICE}/drafts`), ["letters"]],
  [
    "release a report",
    (browser) => {
      // Each person gets a new answered case, so one person's release cannot influence what the
      // next one is told.
      const { consultation } = begin(["EMIS"]).write("Is this Addison's?").send().answer("No.");
      return browser.post(`/consultation/approveEmisReport/${consultation.id}`);
    },
    ["granary", "letters", "granarygp"],
  ],
  ["follow deletions", (browser) => browser.post(`${PRACTICE}/delete/request`), ["granary", "reception"]],
])("who may %s", async (_what, request, allowed) => {
  // The sign-ins and requests run side by side, but `Promise.all` keeps the order of `PEOPLE`, so
  // the pairs can be compared by position.
  const answers = PEOPLE.map(async (who) => [who, (await request(await demo.signedIn(who))).status]);
  expect(await Promise.all(answers)).toEqual(PEOPLE.map((who) => [who, allowed.includes(who) ? 200 : 403]));
});

test("a case from two GP systems is released to each, and one that is stuck once more", async () => {
  // Only `Date` is replaced. Real timers keep running, so requests can finish while the test
  // decides how late it is.
  vi.useFakeTimers({ toFake: ["Date"] });
  const { consultation } = begin(["EMIS", "SystmOne"]).write("Is this Addison's?").send().answer("No.");
  // The SystmOne release is marked as stuck before anything is approved, so its first attempt ends
  // as Parked while the EMIS one goes through.
  const release = consultation.exchange.releaseTo("SystmOne");
  if (release) release.isStuck = true;
  const states = async () => {
    const row = await rowOf("inbox", consultation);
    return [row?.emisSyncStatus, row?.systemOneSyncStatus];
  };
  const press = async (button: string) =>
    (await manager.post(`/consultation/${button}/${consultation.id}`)).json.success;
  // Six seconds are enough for a release to leave NotSynced. The clock is moved by hand between
  // the steps, so both the state before and the one after can be seen.
  const wait = () => vi.advanceTimersByTime(6000);

  // Nothing has been released yet, so there is nothing to retry and both states are still
  // undefined.
  expect([await press("RetrySyncCase"), await states()]).toEqual([false, [undefined, undefined]]);
  expect([await press("approveEmisReport"), await states()]).toEqual([true, ["NotSynced", undefined]]);
  wait();
  expect([await press("approveSystemReport"), await states()]).toEqual([true, ["Synced", "NotSynced"]]);
  wait();
  expect(await states()).toEqual(["Synced", "Parked"]);
  expect([await press("RetrySyncCase"), await states()]).toEqual([true, ["Synced", "NotSynced"]]);
  wait();
  expect(await states()).toEqual(["Synced", "Synced"]);

  // The trail is narrowed to the manager and this case. It holds three entries, as many as the
  // presses that succeeded: two approvals and one retry.
  const own = { "userIds[]": String(demoPerson(demo.state, "granary").id), searchKey: String(consultation.id) };
  const { items } = (await manager.post(`${PRACTICE}/manager/audits`, own)).json as AuditPage;
  expect(items.map(({ event }) => event)).toEqual(Array(3).fill("app_update_patient_record"));
  vi.useRealTimers();
});

test.each([
  ["when it is released again", "granarygp", "9000003601", undefined],
  ["at once where nobody looks at it before", "herongp", "9000003717", "NotSynced"],
])("an addendum goes into the patient's record, too, %s", (_when, who, patient, status) => {
  // The first release is approved a minute in the past, so that it already counts as Synced when
  // the addendum is begun.
  const before = Date.now() - 60_000;
  const story = new CaseStory(demo.state, before, who, { patient, to: "endocrinology", gpSystems: ["SystmOne"] });
  const { exchange } = story.write("Is this Addison's?").send().answer("No.").consultation;
  exchange.releaseTo("SystmOne")?.approve(before);
  const syncStatus = () => exchange.releaseTo("SystmOne")?.syncStatus;

  story.at(Date.now()).beginAddendum();
  // Beginning an addendum changes nothing yet. Only its answer replaces the status: with undefined
  // where somebody has to release it again, with NotSynced where it goes out at once.
  expect(syncStatus()).toBe("Synced");
  story.answer("It is, after all.");
  expect(syncStatus()).toBe(status);
});

test("a case was submitted when the practice sent it or asked again, not when a specialist passed it on", async () => {
  const hours = (ago: number) => Date.now() - ago * HOUR;
  // The case is sent nine hours ago, redirected eight, answered five, asked again four and
  // redirected three hours ago. The submission time must stay at nine through the first redirect
  // and the answer, then become four and stay there through the second redirect.
  const [sent, asked] = [hours(9), hours(4)];
  const story = new CaseStory(demo.state, sent, "granarygp", { patient: "9000003601", to: "rashes" });
  const { consultation } = story
    .write("What is this?")
    .send()
    .at(hours(8))
    .redirect("Not the skin.", "heartFailure")
    .read();
  const submitted = async (list: "inbox" | "awaiting") => (await rowOf(list, consultation))?.postedDate;
  expect(await submitted("awaiting")).toBe(sent);
  story.at(hours(5)).answer("Furosemide.");
  expect(await submitted("inbox")).toBe(sent);
  story.at(asked).ask("And the rash?").at(hours(3)).redirect("Not the heart.", "rashes").read();
  expect(await submitted("awaiting")).toBe(asked);
});

test("the practice takes a case back from its specialist, but no report that is on its way", async () => {
  const story = begin().write("Stop the steroids?").send().claim();
  const retract = async (browser: Browser, { id }: Case) =>
    (await browser.post("/consultation/retract", { id: String(id) })).json.success;
  // Once a specialist has claimed the case its referrer can no longer take it back, but the
  // practice's manager can.
  expect(await retract(await demo.signedIn("granarygp"), story.consultation)).toBe(false);
  expect(await retract(manager, story.consultation)).toBe(true);
  expect(story.consultation).toMatchObject({ stage: "draft", specialist: undefined });
  const told = () => demo.state.outbox.list().filter(({ subject }) => subject?.endsWith("has been retracted"));
  expect(told().map(({ to }) => to)).toEqual(["roving@vornalix.test", "granarygp@vornalix.test"]);
  // This time the case is only meant for a specialist and not claimed, so the referrer's own
  // attempt succeeds.
  story.send().happens((consultation) => consultation.assign(undefined, demoPerson(demo.state, "roving")));
  expect(await retract(await demo.signedIn("granarygp"), story.consultation)).toBe(true);
  // The outbox lists the latest mail first, so cutting off the last two entries removes those of
  // the first retraction and leaves what the second one sent.
  const since = told().slice(0, -2);
  expect(
    since.map(({ to }) => to),
    "whose it was to be, and nobody of their own step",
  ).toEqual(["roving@vornalix.test"]);

  // With time left for undoing, the report queued below has not gone out when the manager tries to
  // retract. The refusal shows that a waiting report already blocks it.
  demo.state.undoTime = 30_000;
  const report = { outcomeId: String(ADVICE.id), answers: () => "Slowly, over a month." };
  const person = demoPerson(demo.state, "roving");
  story
    .send()
    .claim()
    .happens((consultation) => caseSteps.queueReport({ state: demo.state, person, consultation }, report));
  expect(await retract(manager, story.consultation)).toBe(false);
});

test("a questionnaire whose time ran out is sent again by the practice, and by nobody else", async () => {
  const { awaitingItems = [] } = await search("awaiting", { types: ["PatientQuestionnaire"] });
  // The list holds two unanswered questionnaires; the one to be sent again is picked by its
  // expired flag.
  const expired = awaitingItems.find(({ questionnaire }) => questionnaire?.isExpired);
  const resend = (browser: Browser) => browser.post(`/patients/interactions/resend/${expired?.questionnaire?.id}`);
  // The answer names the case, which proves that the right questionnaire was resent. The two
  // refusals differ: 400 for one person and 403 for the other.
  expect((await resend(await demo.signedIn("granarypartner"))).json.caseId).toBe(expired?.id);
  expect((await resend(await demo.signedIn("group"))).status).toBe(400);
  expect((await resend(await demo.signedIn("partner"))).status).toBe(403);
});

const SERVICE = "/api/admin/hospitals/1/departments/7";

// The practice and the service file a request at differently built addresses, but list and cancel
// requests under the same endings below their own path. One test can therefore cover both.
test.each([
  ["practice", "granary", PRACTICE, "/api/admin/practices/practiceDeleteRequest/6"],
  ["service", "directorate", SERVICE, `${SERVICE}/serviceDeleteRequest`],
])("a %s asks for a case to be deleted, and is told why that is refused", async (_whose, who, path, address) => {
  const browser = await demo.signedIn(who);
  const { id, patient } = begin().write("Which dose?").send().consultation;
  // The id has a leading space, and the name is in capitals with a doubled and a trailing space,
  // so filing must overlook such differences. `fields` comes last and can replace any of these
  // values. A 400 yields its text, because the refusals can only be told apart by that.
  const file = async (fields = {}) => {
    const { status, text } = await browser.post(address, {
      caseId: ` ${id}`,
      patientName: `${patient.fullName.toUpperCase().replace(" ", "  ")} `,
      patientDob: toShownDate(patient.details.dateOfBirth ?? ""),
      reasonForDeletion: "Sent twice",
      ...fields,
    });
    return status === 400 ? text : status;
  };
  const filed = async () =>
    (await browser.post(`${path}/delete/request`, { searchKey: String(id) })).json.items as CaseDeletionRequest[];
  // The first item is the latest request, so cancelling and rejecting act on the one just filed.
  const cancel = async () => (await browser.post(`${path}/cancelRequest/${(await filed())[0]?.id}`)).status;
  const administrator = await demo.signedIn("system");
  const reject = async () =>
    (await administrator.post(`/api/admin/deleteCase/rejectRequest/${(await filed())[0]?.id}`)).status;
  // The administrator sends back the requester and the reason found in the case's own record, so
  // this works only if filing has put them there.
  const accept = async () => {
    const { call } = (await administrator.get(`/consultation/searchCase/${id}`)).json as { call: CaseRecord };
    const { deleteRequester, deleteReason } = call;
    const fields = { requestEmail: String(deleteRequester), reasonForDeletion: String(deleteReason) };
    return (await administrator.post("/api/admin/deleteCase", { caseId: String(id), ...fields })).json.success;
  };

  expect([await file({ caseId: "9" }), await file({ patientDob: "01/01/2001" })]).toEqual([404, "wrong patient"]);
  // A second request is refused while the first is open. Cancelling closes it, so a second cancel
  // has nothing left to act on, and the same holds for rejecting below.
  expect([await file(), await file(), await cancel(), await cancel()]).toEqual([200, "Requesting", 200, 400]);
  expect([await file(), await reject(), await reject()]).toEqual([200, 200, 400]);
  expect([await file(), await accept()]).toEqual([200, true]);
  // Three requests were filed and closed by cancelling, rejecting and accepting, in that order;
  // the list shows them latest first. Once the case is gone, filing is refused with a text of its
  // own.
  expect([await file(), (await filed()).map(({ status }) => status)]).toEqual([
    "case has been deleted",
    ["Accept", "Reject", "Cancel"],
  ]);
  // It had no report that could be attached.
  expect(demo.state.outbox.list()[0]?.text).toBe(`Case ${id} has been deleted. It was never answered.`);
});

test("a request to delete a draft is answered when its referrer throws the draft away", async () => {
  const { id, patient } = begin().write("Which dose?").consultation;
  const request = { caseId: String(id), patientName: patient.fullName, reasonForDeletion: "Begun twice" };
  const patientDob = toShownDate(patient.details.dateOfBirth ?? "");
  await manager.post("/api/admin/practices/practiceDeleteRequest/6", { ...request, patientDob });
  // No administrator takes part: the referrer's own deletion of the draft must close the open
  // request as accepted.
  await (await demo.signedIn("granarygp", "/doctor")).post("/consultation/delete", { id: String(id) });
  const { items } = (await manager.post(`${PRACTICE}/delete/request`, { searchKey: String(id) })).json;
  expect(items).toMatchObject([{ status: "Accept" }]);
});

test("a draft's files are in the practice's library for those who may open them, and for all once it is sent", async () => {
  const story = begin().write("What is this on her neck?");
  // The file is stored straight into the draft's folder, so it belongs to a case that has not been
  // sent.
  const picked = demo.state.folders.store(story.consultation.folder, picture("Neck.svg", "#e6bfa8", "#a8453a"), {});
  const isListed = async (who: string) => {
    const reader = await demo.signedIn(who, "/practices?id=6");
    const { items } = (await reader.get<ImagePage>("/api/images?practiceId=6&max=99")).json;
    return items.some(({ id }) => id === picked.record.id);
  };
  // The same two people differ in the table of rights above: `letters` may see drafts and
  // `granary` may not. Sending the case removes that difference for its files.
  expect([await isListed("letters"), await isListed("granary")]).toEqual([true, false]);
  story.send();
  expect(await isListed("granary")).toBe(true);
});

test("of a deleted case those who could read it keep the report, and nobody finds its files", async () => {
  const { consultation } = begin().write("Which dose?").send().answer("Half of it.");
  const { id, folder } = consultation;
  const scan = demo.state.folders.store(folder, picture("Neck.svg", "#e6bfa8", "#a8453a"), {});
  const filesOf = async () =>
    ((await manager.get("/api/images?practiceId=6&max=99")).json.items as { id: number }[]).map((each) => each.id);
  // The file must be found before the deletion, or its absence afterwards would prove nothing.
  expect(await filesOf()).toContain(scan.record.id);
  const requester = demoPerson(demo.state, "granary");
  deleteCase(demo.state, demoPerson(demo.state, "system"), consultation, { requester, reason: "Sent twice" });
  const toPractice = demo.state.outbox.list().find(({ to }) => to === consultation.patient.practice.reportEmailAddress);
  expect(toPractice?.text).toContain("A copy of its report is attached.");

  // The inbox no longer counts the case, yet a search for its id still says that it was deleted.
  expect(await search("inbox", { searchKey: String(id) })).toMatchObject({ inboxCount: 0, deletedCaseId: id });
  expect(await filesOf()).not.toContain(scan.record.id);
  // The download names the same requester each time, so only the signed-in reader varies. Somebody
  // who could not read the case gets 404.
  const archive = async (who: string) => {
    const reader = await demo.signedIn(who);
    return (await reader.get(`/consultation/deletedReportZipDownload?caseId=${id}&downloadUser=${requester.id}`))
      .status;
  };
  expect([await archive("granary"), await archive("roving"), await archive("reception")]).toEqual([200, 200, 404]);
  // Both people read the same trail, that of the requester, but the id that leads to the deleted
  // case is given only to the one who could read it.
  const offered = async (who: string) => {
    const own = { "userIds[]": String(requester.id), searchKey: "delete case" };
    const trail = (await (await demo.signedIn(who)).post(`${PRACTICE}/manager/audits`, own)).json as AuditPage;
    return trail.items[0]?.deleteCaseId;
  };
  expect([await offered("granary"), await offered("reception")], "in the trail").toEqual([id, undefined]);
});

// Each row breaks one expectation about the filter's form. `constructor` is a name that plain
// objects inherit, so it must not pass for a known state.
test.each<[string, unknown]>([
  ["no JSON", "{"],
  ["a number", 5],
  ["a text for a list", { types: "TEXT" }],
  ["records for ids", { clinicians: [{}] }],
  ["a number for a text", { searchKey: 5 }],
  ["an unknown state", { syncedStatus: ["constructor"] }],
  ["a place before the first", { offset: -1 }],
])("a filter that is or has %s is refused", async (_what, filter) => {
  // A string goes out as it is. `JSON.stringify` would turn the lone brace into a valid JSON text,
  // and the first row would no longer test broken JSON.
  const inboxFilter = typeof filter === "string" ? filter : JSON.stringify(filter);
  expect((await manager.post(`${PRACTICE}/practiceConsultations`, { inboxFilter })).status).toBe(400);
});
