/*
 * Drives the Transfer of Care settings over HTTP as an administrator and checks what then reaches
 * the practice's mailbox. A new demo starts before each test, so saved settings and queued
 * messages do not carry over. The usual path is to save, confirm through the link in the outbox
 * and then report, after which a message stands in the MESH queue. Several tests leave out or swap
 * one of these steps to see that nothing is sent. Settings are read back through the routes, while
 * mails, messages and journal entries come straight from the demo's state.
 */
import { beforeEach, expect, test } from "vitest";
import type { AuditPage } from "../../../src/js/common/records/cases/AuditRecord";
import { CaseStory } from "../../demo/CaseStory";
import { ORGANISATIONS, SERVICES } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import type { Organisation } from "../../state/people/organisations";
import { openMailbox } from "../../state/practices/transferOfCare";
import { type Browser, type Demo, startDemo } from "../../testing";

const { abbeyLane, northmoor, quayside, westmarch } = ORGANISATIONS;
const SETTINGS = { meshMailboxId: "N81901HC001", workflowId: "TOC", notifyEmail: "abbey-lane@nhs.net" };
const ABBEY_LANE = "abbey-lane.reports@vornalix.test";
const OTHER_MAILBOX = { meshMailboxId: "N81906HC001" };

let demo: Demo;
let administrator: Browser;

beforeEach(async () => {
  demo = await startDemo();
  administrator = await demo.signedIn("everything", "/vornalixAdmin");
});

/**
 * Gives back the JSON alone, so a test that needs the status or a header calls the administrator's
 * browser directly.
 */
const post = async (path: string, fields = {}) => (await administrator.post(`/api/admin/${path}`, fields)).json;
const save = (changes = {}) =>
  post("savePracticeToCIntegrationConfig/1/1", { ...SETTINGS, available: "true", ...changes });
const switchGroup = (available: boolean) => post("saveCcgToCIntegrationConfig/1", { available: String(available) });
const stored = async () => (await administrator.get("/api/admin/getPracticeToCIntegrationConfig/1")).json;

/**
 * Follows a confirmation link in a new browser instead of the administrator's. The tests rely on
 * the outbox listing the latest mail first: place 0 is the newest link, and after saves for
 * mailboxes A, B and A again, place 1 is the link for B.
 */
const confirm = (place = 0) => {
  const asked = demo.state.outbox.list().filter(({ link }) => link?.startsWith("/confirm/"));
  return demo.openBrowser().post(asked[place]?.link ?? "");
};

/**
 * Names one mailbox for each queued message, oldest first, so a mailbox that got two messages
 * appears twice.
 */
const mailboxes = () => demo.state.meshQueue.list().map(({ mailbox }) => mailbox);

/**
 * Makes a new case at each call and answers it at once, so what gets queued depends on the
 * settings at that moment.
 */
const report = () =>
  new CaseStory(demo.state, Date.now(), "referrer", { patient: NHS_NUMBERS.usual, to: "rashes" })
    .write("What is this?")
    .send()
    .answer("A harmless mole.");

test("a practice goes from nothing to confirmed, paused and restarted, and a changed mailbox is confirmed anew", async () => {
  // A version comes back even before anything is stored, while config is missing until a save
  // succeeds.
  const own = { ccgId: northmoor.id, practiceId: abbeyLane.id, version: expect.any(Number) };
  expect(await stored()).toEqual(own);
  // A refused save stores nothing: the answer still has no config, and the pause after it finds
  // nothing to act on.
  expect(await save({ meshMailboxId: "NOBODY" })).toEqual({ ...own, success: false, error: "Mailbox error" });
  expect(await post("pausePracticeToCIntegration/1")).toEqual({ ...own, success: false });

  const awaiting = { ...SETTINGS, available: true, mailboxConfirm: false, pause: false };
  // The form claims a confirmed mailbox, but the route reads just the mailbox, the workflow and
  // the address, so mailboxConfirm stays false until the link is followed.
  expect(await save({ mailboxConfirm: "true" })).toMatchObject({ ...own, success: true, config: awaiting });
  expect((await confirm()).status).toBe(200);
  expect(await stored()).toMatchObject({ config: { ...awaiting, mailboxConfirm: true } });

  const paused = { available: false, mailboxConfirm: true, pause: true };
  expect(await post("pausePracticeToCIntegration/1")).toMatchObject({ ...own, success: true, config: paused });
  const restarted = { available: true, mailboxConfirm: true, pause: false };
  expect(await post("restartPracticeToCIntegration/1")).toMatchObject({ ...own, success: true, config: restarted });
  // The confirmation hangs on the mailbox, so another workflowId keeps it.
  expect(await save({ workflowId: "OTHER" })).toMatchObject({ config: restarted });

  expect(await save(OTHER_MAILBOX)).toMatchObject({ config: { available: true, mailboxConfirm: false } });
  // Going back to the first mailbox does not revive its old confirmation, and it makes the link
  // for the mailbox in between stale, hence the 409.
  await save();
  expect((await confirm(1)).status, "the link for the other mailbox").toBe(409);
  expect(await stored()).toMatchObject({ config: { mailboxConfirm: false } });
});

test("a practice that somebody has paused stays so when another one saves settings that were opened before", async () => {
  await save();
  await confirm();
  // Plays a page that was opened before the pause. The pause changes the version, so a save with
  // this one is answered with 412 and the settings as they are now.
  const { version } = await stored();
  await post("pausePracticeToCIntegration/1");
  const address = "/api/admin/savePracticeToCIntegrationConfig/1/1";
  const late = await administrator.post(address, SETTINGS, { "if-match": `"${version}"` });
  expect(late).toMatchObject({ status: 412, json: { config: { available: false, pause: true } } });
  // With the version from the 412 answer the same fields go through, and saving lifts the pause.
  const since = { "if-match": `"${late.json.version}"` };
  expect((await administrator.post(address, SETTINGS, since)).json).toMatchObject({ config: { pause: false } });
});

test("a group has its switch, and no practice", async () => {
  const { json } = await administrator.get("/api/admin/getCcgToCIntegrationConfig/31");
  // Without config the group was never switched, which differs from a stored available of false.
  expect(json).toEqual({ ccgId: 31 });
  expect(await switchGroup(false)).toEqual({ success: true, ccgId: 1, config: { available: false } });
});

test("a report reaches the practice that asked while group and practice want it, and can be sent again", async () => {
  // Answered before the practice has any settings, so it is not kept for later: the queue is still
  // empty after the confirmation.
  report();
  await save();
  await confirm();
  expect(mailboxes()).toEqual([]);
  const story = report();
  const { id } = story.consultation;
  expect(mailboxes()).toEqual([SETTINGS.meshMailboxId]);
  const { items } = (await post("system/tocAuditRecord", { searchKey: String(id) })) as AuditPage;
  expect(items).toMatchObject([{ payload: { caseId: String(id), "MESH mailbox": SETTINGS.meshMailboxId } }]);

  const resend = () => post("meshMessage/resend", { id: String(items[0]?.meshMessageId) });
  expect(await resend()).toEqual({ result: {} });
  // Resending goes by the mailbox in the settings now, not by the one first written to. It is
  // refused until the new mailbox is confirmed, and then goes there.
  await save(OTHER_MAILBOX);
  expect(await resend(), "to a mailbox that nobody has confirmed").toEqual({ result: { error: expect.any(String) } });
  await confirm();
  await resend();
  expect(mailboxes()).toEqual([SETTINGS.meshMailboxId, SETTINGS.meshMailboxId, OTHER_MAILBOX.meshMailboxId]);
  story.amend("Show it to us if it grows.");
  const names = demo.state.meshQueue.list().map(({ subject, file }) => [subject, file.name]);
  const each = (title: string) => [`${title} of case ${id}`, `${title} of case ${id}.pdf`];
  expect(names).toEqual([each("Report"), each("Report"), each("Report"), each("New report")]);
  await switchGroup(false);
  report();
  // With the group off, neither the new report nor the resend gets through. The four messages are
  // the first report, its two resends and the amended report.
  expect(await resend()).toEqual({ result: { error: expect.any(String) } });
  expect(mailboxes()).toHaveLength(4);
});

// Each row holds the end of the test's name, what happens while the report waits, and how many
// messages go out in the end.
test.each([
  ["go out once, when its owner confirms it", async () => {}, 1],
  ["are lost to a practice that gives it up", () => post("disableCcgToCIntegrationConfig/1"), 0],
  ["are lost while its group has it switched off", () => switchGroup(false), 0],
])("reports for a mailbox that is still to be confirmed %s", async (_what, pass, sent) => {
  await save(OTHER_MAILBOX);
  report();
  // Two reports wait, but one loses its case, so a single message is the most that can follow.
  demo.state.cases.remove(report().consultation);
  await pass();
  // Switching the group on again does not bring back reports that were dropped while it was off.
  await switchGroup(true);
  // The mailbox differs from the one in force when the report was written. What still waits goes
  // to the mailbox that is confirmed in the end.
  await save();
  expect(mailboxes()).toEqual([]);
  await confirm();
  // Following the same link again must not send the report a second time.
  await confirm();
  expect(mailboxes()).toEqual(Array(sent).fill(SETTINGS.meshMailboxId));
});

// Here "to" lists who is mailed when the case is passed on, and "messages" counts what the
// practice's mailbox has got by then.
test.each([
  { who: "its referrer alone", hasLeft: false, to: ["referrer@vornalix.test"], messages: 0 },
  { who: "the practice when its referrer has left", hasLeft: true, to: [ABBEY_LANE], messages: 1 },
])("a report that passes the case on by its outcome reaches $who, the final one everybody", async (expected) => {
  const { state } = demo;
  await save();
  await confirm();
  const story = new CaseStory(state, Date.now(), "referrer", { patient: NHS_NUMBERS.usual, to: "dermatology" });
  const { consultation } = story.write("What is this?").send().claim();
  const { choice } = consultation;
  const optionalSummaryDecisions = (["PatientPractice", "ReferrerMailbox", "SelectedPractice"] as const).map(
    (decision) => ({ decision, email: "other.practice@nhs.net" }),
  );
  consultation.destination = { optionalSummaryDecisions };
  // Once the referrer's membership is retired, the practice stands in for the referrer, by mail
  // and by MESH.
  if (expected.hasLeft) state.memberships.retire(consultation.requester, abbeyLane);
  const told = () => {
    // Leaving out the first letter lets the ending match both "Report of case" and "New report of
    // case".
    const mails = state.outbox.list().filter(({ subject }) => subject?.endsWith(`eport of case ${consultation.id}`));
    return mails.map(({ to }) => to).toSorted();
  };

  const specialist = await demo.signedIn("specialist", "/specialist");
  const toCardiology = { outcome: "9", reassignmentDepartmentId: "2", reassignmentPathwayId: "21" };
  const report = { id: String(consultation.id), fields_5130: "Ask a cardiologist.", ...toCardiology };
  const passOn = async () =>
    expect((await specialist.post("/consultation/summary", report)).json).toEqual({ success: true });
  await passOn();
  expect([told(), mailboxes().length]).toEqual([expected.to, expected.messages]);

  story.answer("Furosemide.");
  // Compared as sets, because the three decisions share one address and repeated mails to it do
  // not matter here.
  expect(new Set(told())).toEqual(new Set([ABBEY_LANE, "other.practice@nhs.net", ...expected.to]));
  expect(mailboxes()).toHaveLength(expected.messages + 1);

  const everybody = told().length;
  consultation.exchange.beginAddendum(demoPerson(state, "specialist"), choice);
  await passOn();
  // The total grows by the number of distinct addresses: three while the referrer is there (the
  // practice, the other practice and the referrer), two when the referrer has left.
  expect(told(), "what comes after it waits for nobody").toHaveLength(everybody + new Set(told()).size);
  expect(mailboxes()).toHaveLength(expected.messages + 2);
});

/** In the practice's own settings. */
async function moveTo({ id }: Organisation): Promise<void> {
  // The other details are posted unchanged, so that the group is the one thing that moves.
  const { name, odsCode, address } = abbeyLane;
  const fields = { name, odsCode, address, parentCcg: String(id) };
  expect((await administrator.post("/api/admin/practices/1/update", fields)).status).toBe(200);
}

// The last value in a row tells a group that was switched off from one that has no setting. Both
// stop the reports, but the practice's own step turns on just the one without a setting.
test.each([
  ["setting it up switches a group on that never was", "savePracticeToCIntegrationConfig/31/1", false],
  ["restarting it switches a group on that never was", "restartPracticeToCIntegration/1", false],
  ["restarting it leaves a group off that was switched off", "restartPracticeToCIntegration/1", true],
])("a practice whose reports stop in its new group is told; %s", async (_what, path, isSwitchedOff) => {
  await save();
  await confirm();
  if (isSwitchedOff) await post("saveCcgToCIntegrationConfig/31", { available: "false" });
  await moveTo(westmarch);
  const notices = demo.state.outbox.list().filter(({ to }) => to === SETTINGS.notifyEmail);
  expect(notices.map(({ text }) => text)).toEqual([expect.stringContaining("belongs to Westmarch ICB now")]);
  // This report is lost: after the restart the queue holds 1 message, for the later report, and
  // not 2.
  report();
  expect(mailboxes()).toEqual([]);

  await post("pausePracticeToCIntegration/1");
  expect(await post(path, SETTINGS)).toMatchObject({ success: true, config: { available: true } });
  report();
  expect(mailboxes()).toHaveLength(isSwitchedOff ? 0 : 1);
  // One entry is expected either way: the "on" that came with the practice's step, or the "off"
  // posted above, to which the restart adds nothing.
  const changes = demo.state.journal.at(westmarch, "change_settings").map(({ change }) => change);
  expect(changes).toEqual([`Transfer of Care: ${isSwitchedOff ? "off" : "on"}`]);
});

test("of several groups that a practice belongs to, each can stop its reports", async () => {
  await save();
  await confirm();
  const practice = demo.state.organisations.find(abbeyLane);
  if (!practice) throw new Error("The practice is missing.");
  // Group 31 has no setting yet, which does not close the mailbox as long as the other group is
  // on. An explicit "off" in one of them does.
  practice.ccgIds = [northmoor.id, 31];
  expect(openMailbox(demo.state, practice)).toBeDefined();
  await post("saveCcgToCIntegrationConfig/31", { available: "false" });
  expect(openMailbox(demo.state, practice)).toBeUndefined();
});

test("a service with the number of a practice has no part in its mailbox", async () => {
  await save();
  await confirm();
  const mailboxOf = (kind: "practice" | "service") => {
    const found = demo.state.organisations.find({ kind, id: abbeyLane.id });
    return found && openMailbox(demo.state, found)?.meshMailboxId;
  };
  // The two numbers have to be equal, or the lookup by kind would prove nothing.
  expect(SERVICES.dermatology.id).toBe(abbeyLane.id);
  expect([mailboxOf("practice"), mailboxOf("service")]).toEqual([SETTINGS.meshMailboxId, undefined]);
});

test("a test sends a patient's report to the confirmed mailbox of the patient's practice alone", async () => {
  const { id } = report().consultation;
  const send = (fields = {}) => post("sendToCMessage", { ...SETTINGS, practiceId: "1", caseId: String(id), ...fields });
  await save();
  expect(await send()).toMatchObject({ success: false, message: expect.any(String) });
  await confirm();
  expect(await send(OTHER_MAILBOX)).toMatchObject({ success: false });
  const quay = demo.state.tocSettings.get(quayside.id);
  // Quayside's own mailbox is refused too, since the patient belongs to Abbey Lane.
  expect(await send({ practiceId: "8", meshMailboxId: quay?.meshMailboxId })).toMatchObject({ success: false });
  expect(mailboxes()).toEqual([]);
  expect(await send()).toEqual({ success: true });

  // With these values of caseId a test reaches even a mailbox that nobody has confirmed, though it
  // must still be a known one. With the send above that makes three messages.
  for (const caseId of ["", "162314"]) expect(await send({ ...OTHER_MAILBOX, caseId })).toEqual({ success: true });
  expect(await send({ meshMailboxId: "NOBODY" })).toEqual({ success: false, error: "Mailbox error" });
  expect(mailboxes()).toHaveLength(3);
});

test("the audit has pages, and is searched by day and by person", async () => {
  const find = async (fields = {}) =>
    (await post("system/tocAuditRecord", { offset: "0", max: "10", ...fields })) as AuditPage;
  const { items, count } = await find();
  // A new demo already has 14 entries, so after a page of ten the offset of 10 leaves four.
  expect([items.length, count]).toEqual([10, 14]);
  expect((await find({ offset: "10" })).items).toHaveLength(4);
  expect((await find({ to: "01/01/2020" })).count).toBe(0);
  expect((await find({ "userIds[]": "0" })).count).toBe(0);
});

test("a patient is found by all details, or not at all", async () => {
  const person = demo.state.register.find(NHS_NUMBERS.usual);
  const { firstName = "", surname = "", dateOfBirth = "", gender } = person ?? {};
  const find = async (changes = {}) => {
    // The route gets the date without hyphens: 1980-02-01 would go out as 19800201.
    const birthday = dateOfBirth.replaceAll("-", "");
    const query = new URLSearchParams({ firstName, surname, birthday, gender: gender ?? "", ...changes });
    return (await administrator.get(`/patients/profile?${query}`)).json;
  };
  expect(await find()).toMatchObject({ success: true, patient: { nhsNumber: NHS_NUMBERS.usual } });
  expect(await find({ birthday: "19000101" })).toEqual({ success: false });
});

test("who administers the system alone sees and changes any of this", async () => {
  // This account is signed in to the same administration pages, so the 403 answers come from the
  // missing system right and not from a missing session.
  const other = await demo.signedIn("organisations", "/vornalixAdmin");
  const answers = [
    await other.get("/api/admin/getPracticeToCIntegrationConfig/8"),
    await other.get("/patients/profile?surname=a"),
    await other.post("/api/admin/saveCcgToCIntegrationConfig/1", { available: "false" }),
    await other.post("/api/admin/meshMessage/resend", { id: "1" }),
  ];
  expect(answers.map(({ status }) => status)).toEqual([403, 403, 403, 403]);
});
