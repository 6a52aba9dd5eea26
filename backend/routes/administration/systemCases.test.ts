/*
 * Runs the administrators' case routes against a demo: deletion, requests for it, the lists of
 * deleted cases, and the audit trails. Cases are mostly built directly in the demo's state with
 * `CaseStory`, then deleted and looked up over HTTP by signed-in browsers. Effects that no answer
 * shows, such as mails, bookings, topics and the journal, are read from `demo.state`. The demo is
 * started anew before each test, and the browsers belong to it, so they are signed in after it has
 * started.
 */
import { beforeEach, expect, test } from "vitest";
import type { AuditPage } from "../../../src/js/common/records/cases/AuditRecord";
import type { CaseCounters } from "../../../src/js/common/records/cases/CaseCounters";
import type { DeletedCaseAnswer } from "../../../src/js/common/records/cases/DeletedCase";
import { CaseStory } from "../../demo/CaseStory";
import { HOUR, hoursAgo, picture } from "../../demo/caseParts";
import { SYMPTOMS_FORM } from "../../demo/clinicForms";
import { demoPerson, usernameOf } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import type { Case } from "../../state/cases/Case";
import { userTopic } from "../../state/topics";
import { type Browser, type Demo, startDemo } from "../../testing";

let demo: Demo;
let administrator: Browser;
let referrer: Browser;

beforeEach(async () => {
  demo = await startDemo();
  administrator = await demo.signedIn("deletions");
  referrer = await demo.signedIn("referrer", "/doctor");
});

/**
 * The given fields are spread last and replace the defaults, even by undefined: `{ to: undefined
 * }` begins a case without the service `rashes`.
 */
const begin = (beginning: Partial<ConstructorParameters<typeof CaseStory>[3]> = {}, time = Date.now()) =>
  new CaseStory(demo.state, time, "referrer", { patient: NHS_NUMBERS.usual, to: "rashes", ...beginning });

/**
 * The address starts with a blank on purpose: a deletion must still find its requester.
 * `fromAdmin` isn't sent by default, so the route doesn't ask for a pending request; a test that
 * wants this check passes `"false"`.
 */
const remove = ({ id }: Pick<Case, "id">, fields = {}) =>
  administrator.post("/api/admin/deleteCase", {
    caseId: String(id),
    requestEmail: ` ${usernameOf("practice")}`,
    reasonForDeletion: "About another patient",
    ...fields,
  });

test("a deleted case is out of lists and counters, and everybody concerned hears of it", async () => {
  const gp = await demo.signedIn("granarygp", "/doctor");
  const { consultation } = new CaseStory(demo.state, Date.now(), "granarygp", { patient: "9000003601", to: "diabetes" })
    .write("Which dose?")
    .send()
    .claim();
  const { id, requester } = consultation;
  const waiting = async () => ((await gp.get("/user/stats")).json as CaseCounters).messages?.outstanding;
  // The count is taken before the deletion and compared with the one after it, so the test doesn't
  // depend on how many messages the demo has waiting.
  const before = Number(await waiting());
  const heard: unknown[] = [];
  // Subscribed only after the story is told, so `heard` holds what the deletion itself publishes,
  // in its order.
  demo.state.topics.subscribe(userTopic(requester.id), ({ type }) => heard.push(type));

  expect((await remove(consultation, { requestEmail: usernameOf("granary") })).json).toEqual({ success: true });
  expect([await waiting(), heard]).toEqual([before - 1, ["call", "stats"]]);
  const told = ["granarygp", "roving", "granary"].map(usernameOf);
  const mails = demo.state.outbox.list().filter(({ subject }) => subject === `Case ${id} has been deleted`);
  // The order of the mails doesn't matter, and further recipients are allowed; these three must be
  // among them.
  expect(mails.map(({ to }) => to)).toEqual(expect.arrayContaining(told));

  const { items } = (await administrator.post("/api/admin/deleteCase/audit", { searchKey: String(id) }))
    .json as AuditPage;
  // The array must have exactly one entry. Its user is the administrator who deleted the case;
  // whoever asked for it stands in the payload, apart from the participants.
  expect(items).toMatchObject([
    {
      user: { email: usernameOf("deletions") },
      payload: {
        reasonForDeletion: "About another patient",
        "Email that requested case deletion": usernameOf("granary"),
        caseParticipantsEmails: [usernameOf("granarygp"), usernameOf("roving")].join(";"),
      },
    },
  ]);
  const table = await administrator.get(`/api/admin/deleteCase/auditDownload?from=&to=&searchKey=${id}`);
  expect(table.text).toContain(`"${id}","About another patient"`);
  const manager = await demo.signedIn("granary");
  const eventsFor = async (search: Record<string, string>) => {
    const trail = (await manager.post("/api/admin/practices/6/manager/audits", search)).json as AuditPage;
    return trail.items.map(({ event }) => event);
  };
  const own = { "userIds[]": String(demoPerson(demo.state, "granary").id) };
  expect(await eventsFor({ ...own, searchKey: "delete case" }), "who has asked for it").toContain("delete_case");
  // The two searches below share this person and these dates. The case's number finds the deletion
  // all the same, while the words `delete case` find nothing: a number gets past filters that hold
  // for words.
  const gpThen = { "userIds[]": String(requester.id), from: "01/01/2024", to: "07/01/2024" };
  expect(await eventsFor({ ...gpThen, searchKey: String(id) }), "who has its number").toEqual(["delete_case"]);
  expect(await eventsFor({ ...gpThen, searchKey: "delete case" })).toEqual([]);
});

test("nothing is saved or sent for a deleted case any more, by its people or by its patient", async () => {
  // Three stages are covered: a draft that was never sent, a case that a specialist has claimed,
  // and one that waits for a patient's questionnaire.
  const { consultation: draft } = begin().write("What is this?");
  const { consultation: claimed } = begin().write("What is this?").send().claim();
  const questionnaire = { id: 0, phoneNumber: "07700900000", form: SYMPTOMS_FORM };
  const { consultation: asked } = begin({ to: undefined, questionnaire });
  const patient = asked.patient;
  const link = demo.state.interactions.begin("questionnaire", asked.requester, patient);
  // Ties the patient's link to the case by hand. Deleting the case must then end the waiting,
  // which `isAwaited` shows at the end of the test.
  link.questionnaireCase = asked;
  link.invite({ questionnaire: SYMPTOMS_FORM });
  // The status is checked here, so that the 404s below can't be blamed on a deletion that failed.
  for (const each of [draft, claimed, asked]) expect((await remove(each)).status).toBe(200);

  const specialist = await demo.signedIn("specialist", "/specialist");
  const folderId = String(draft.folder.id);
  const file = new File(["%PDF"], "Letter.pdf", { type: "application/pdf" });
  const answers = [
    await referrer.post("/consultation/updateDraftText", { id: String(draft.id), post: "true" }),
    await referrer.upload("/consultation/uploadFileToPatientFolder", { folderId, nhsNumber: patient.nhsNumber, file }),
    await specialist.post("/consultation/summary", { id: String(claimed.id) }),
  ];
  expect(answers.map(({ status }) => status)).toEqual([404, 404, 404]);
  expect(link.isAwaited).toBe(false);
});

test("a booked time is free again; a case that people talk about stays", async () => {
  const specialist = demoPerson(demo.state, "specialist");
  const { consultation } = begin();
  const from = Date.now() + HOUR;
  // The booking lasts one hour and starts an hour from now, so it is still ahead when its case is
  // deleted.
  demo.state.bookings.add({ from, to: from + HOUR, specialist, consultation });
  await remove(consultation);
  expect(demo.state.bookings.of(consultation)).toBeUndefined();

  // The same call is tried at three stages: before anybody has claimed it and while it is claimed,
  // the deletion is refused with 400; once it has been hung up, it succeeds.
  const call = begin({ type: "CALL", to: "cardiology" }).call();
  expect((await remove(call.consultation)).status).toBe(400);
  call.claim();
  expect((await remove(call.consultation)).status).toBe(400);
  call.hangUp();
  expect((await remove(call.consultation)).status).toBe(200);
});

test("whoever was e-mailed a deleted case's referral or report is told once to ask before they act on it", async () => {
  // Written with capitals here and expected in lower case below, so the spelling of an address
  // must not make it a second recipient.
  const mailbox = "Abbey-Lane.Reports@vornalix.test";
  // This deletes the case itself, so it can be used once for each story, and only after everything
  // that sends mail has happened.
  const warned = async ({ consultation }: CaseStory) => {
    await remove(consultation);
    const mails = demo.state.outbox
      .list()
      .filter(({ subject }) => subject === `Case ${consultation.id} has been deleted`);
    const addresses = mails.map(({ to }) => to);
    // The set drops addresses that differ only in capitals. If it is smaller than the list,
    // somebody was told twice.
    expect(addresses).toHaveLength(new Set(addresses.map((address) => address.toLowerCase())).size);
    // The participants' mails have the same subject. The request to ask the surgery singles out
    // those who were sent a referral or report by e-mail.
    return mails.filter(({ text }) => text.includes("please ask Abbey Lane Surgery")).map(({ to }) => to);
  };

  const reported = begin().write("What is this?").send();
  reported.consultation.destination = { summaryMailbox: mailbox, summaryDecision: "PatientPractice" };
  reported.answer("A harmless mole.");
  // A copy of the report sent by hand counts too: its recipient must be warned along with the
  // mailbox from the case's destination.
  const copy = { id: String(reported.consultation.id), emailAddress: "nurses@nhs.net" };
  await referrer.post("/consultation/emailReport", copy);
  expect((await warned(reported)).toSorted()).toEqual([mailbox.toLowerCase(), "nurses@nhs.net"]);

  const referred = begin({ to: "cataract" }).write("Can this wait?").send();
  expect((await warned(referred)).toSorted()).toEqual(["harbour-eye.clinics@nhs.net", "harbour-eye.referrals@nhs.net"]);
});

test("a deletion without its reason or by request of a stranger is refused, and so is a second one", async () => {
  const { consultation } = begin();
  const refusals = [
    await remove(consultation, { reasonForDeletion: " " }),
    await remove(consultation, { requestEmail: "nobody@nhs.net" }),
    await remove({ id: 1 }),
  ];
  expect(refusals.map(({ status }) => status)).toEqual([400, 400, 404]);
  // This also shows that the first attempt has deleted nothing: the route looks for an earlier
  // deletion before it looks for the requester, so the answer would otherwise be `case has been
  // deleted`.
  expect(refusals[1]?.text).toBe("requester not found");
  await remove(consultation);
  expect((await remove(consultation)).text).toBe("case has been deleted");
  expect((await administrator.get(`/consultation/searchCase/${consultation.id}`)).text).toBe("case has been deleted");
});

test("a request that was rejected or taken back since the list was read deletes nothing", async () => {
  const pending = demo.state.deletionRequests.find(({ status }) => status === "Requesting");
  // Stops with a clear message if the demo has no open request, and lets TypeScript treat
  // `pending` as defined from here on.
  if (!pending) throw new Error("Nobody asks for a deletion.");
  // `"false"` in `fromAdmin` marks the deletion as the acceptance of a request, which makes the
  // route insist that one is still pending.
  const accept = () => remove(pending.consultation, { fromAdmin: "false" });
  await administrator.post(`/api/admin/deleteCase/rejectRequest/${pending.id}`);
  expect((await accept()).text).toBe("not requested");
  // Only the status is put back. The same request then succeeds, so it was the rejection and
  // nothing else that stopped it before.
  pending.status = "Requesting";
  expect((await accept()).json).toEqual({ success: true });
});

// Each row gives the filters that are sent and whether the deleted case must be found. The case
// was sent but never answered, so it has no outcome, and a filter by outcome 3 doesn't leave it
// out. A date that isn't fully typed doesn't narrow the search either.
test.each<[string, Record<string, string>, boolean]>([
  ["everything", {}, true],
  ["a half-typed date", { from: "01/__/____" }, true],
  ["another type", { "types[]": "VIDEO" }, false],
  ["its type and service", { "types[]": "TEXT", "selectedServicesIds[]": "1" }, true],
  ["no service", { "selectedServicesIds[]": "-1" }, false],
  ["another pathway", { "selectedPathwayIds[]": "12" }, false],
  ["an outcome that it never had", { "selectedOutcomeIds[]": "3" }, true],
  ["days before", { to: "01/01/2020" }, false],
])("the administrators look for deleted cases by %s", async (_what, narrowed, isFound) => {
  const { consultation } = begin().write("What is this?").send();
  await remove(consultation);
  // A filter that the row doesn't narrow is sent as an empty text, which the route reads as
  // everything. With `{ "types[]": "VIDEO" }`, for example, the other three names are sent empty
  // and `types` only with its brackets.
  const everything = ["types", "selectedServicesIds", "selectedPathwayIds", "selectedOutcomeIds"]
    .filter((name) => !(`${name}[]` in narrowed))
    .map((name) => [name, ""]);
  // The case's number comes last and limits the search to this one case, whatever else has been
  // deleted in the demo.
  const search = { ...Object.fromEntries(everything), ...narrowed, searchKey: String(consultation.id) };
  const answer = (await administrator.post("/api/admin/deleteCase/deletedCase", search)).json as DeletedCaseAnswer;
  expect(answer.items.map(({ caseId }) => caseId)).toEqual(isFound ? [consultation.id] : []);
  // The services to choose from are expected in every row, even where the filters leave no case.
  expect(answer.filterServices).toContainEqual({ label: "Dermatology", value: 1 });
});

test("a thrown-away draft is no deleted case; one that was deleted can still be looked up with its trail", async () => {
  const { consultation: thrown } = begin();
  const { consultation: deleted } = begin({}, hoursAgo(2)).write("What is this?").send();
  await referrer.post("/consultation/delete", { id: String(thrown.id) });
  await remove(deleted);
  const finder = await demo.signedIn("everything");
  const found = async ({ id }: Case) => (await finder.get(`/consultation/findCaseById/${id}`)).json.call;
  // Compared for equality, so a thrown-away draft gives away nothing but its id and that it is
  // gone. The deleted case keeps its details and is marked as archived instead.
  expect(await found(thrown)).toEqual({ id: thrown.id, deleted: true });
  expect(await found(deleted)).toMatchObject({ id: deleted.id, archived: true, department: "Dermatology" });
  const { json } = await finder.get(`/consultation/findCaseAuditById/${deleted.id}?searchKey=&from=&to=`);
  const { items } = json.audits as AuditPage;
  expect(items.map(({ event }) => event)).toEqual(expect.arrayContaining(["delete_case", "create_case"]));
  const deletion = items.find(({ event }) => event === "delete_case");
  expect(deletion, "there was no report to keep").not.toHaveProperty("deleteCaseId");
  const archive = async ({ id }: Case) =>
    (await finder.get(`/consultation/deletedReportZipDownload?caseId=${id}`)).status;
  // The download works for the deleted case although its trail entry has no `deleteCaseId`; the
  // thrown-away draft has no archive at all.
  expect([await archive(thrown), await archive(deleted)]).toEqual([404, 200]);
});

test("the system's trail tells who came in, who was turned away, and who acts as whom", async () => {
  const browser = demo.openBrowser();
  await browser.signIn("nobody");
  await browser.signIn("former");
  // This sign-in stops at the second step, which leaves `sign_in_challenged`; the wrong code after
  // it leaves `sign_in_challenge_failure`.
  await browser.signIn("twostep");
  await browser.post("/login/challenge", { code: "0" });
  await browser.signIn("everything", "wrong");
  await browser.signIn("everything");
  await browser.post("/login/switch", { username: usernameOf("referrer") });
  const finder = await demo.signedIn("everything");
  const trail = async (search = {}) => {
    // Six entries are asked for, as many as the steps above must have left. Successful sign-ins,
    // including the finder's own, would push others off the page if they were recorded here.
    const { items } = (await finder.post("/api/admin/system/audit", { max: "6", ...search })).json as AuditPage;
    return items.map(({ event, user }) => [event, user?.email]);
  };
  const everything = usernameOf("everything");
  // The newest entry comes first, so this is the reverse of the steps above. A switch is listed
  // under the person who switches, and an unknown username has no user to show.
  expect(await trail()).toEqual([
    ["switch_user", everything],
    ["sign_in_failure", everything],
    ["sign_in_challenge_failure", usernameOf("twostep")],
    ["sign_in_challenged", usernameOf("twostep")],
    ["sign_in_disabled", usernameOf("former")],
    ["sign_in_unknown", undefined],
  ]);
  // The event's name, `switch_user`, doesn't contain this word, so the search must look at more
  // than the name.
  expect(await trail({ searchKey: "switched" })).toEqual([["switch_user", everything]]);
  expect(await trail({ "userIds[]": "-1" })).toEqual([]);
});

test("the system's trail tells who wanted a new password, and who took a report along", async () => {
  const { consultation } = begin().write("What is this?").send();
  await remove(consultation);
  await administrator.get(`/consultation/deletedReportZipDownload?caseId=${consultation.id}`);
  // Asked for by a browser that hasn't signed in; the entry is still listed under the person whose
  // username is in the address.
  await demo.openBrowser().get(`/login/password/${usernameOf("referrer")}`);
  const finder = await demo.signedIn("everything");
  const { items } = (await finder.post("/api/admin/system/audit", { max: "2" })).json as AuditPage;
  expect(items).toMatchObject([
    { event: "reset_password_request", user: { email: usernameOf("referrer") }, payload: {} },
    {
      event: "download_report",
      user: { email: usernameOf("deletions") },
      payload: { caseId: String(consultation.id) },
    },
  ]);
});

test("of a case that they have found, administrators see the files and take the report along; nobody mails that of a deleted one", async () => {
  const finder = await demo.signedIn("everything");
  const { consultation } = begin().write("What is this?").send().answer("A rash.");
  const { id, folder } = consultation;
  const { record } = demo.state.folders.store(folder, picture("Neck.svg", "#e6bfa8", "#a8453a"), {});
  const see = async (browser = finder) =>
    (await browser.get(`/consultation/patientFile?folderId=${folder.id}&fileId=${record.id}`)).status;
  const take = async () => (await finder.get(`/consultation/reportZipLink/${id}`)).status;
  const mail = async () =>
    (await finder.post("/consultation/emailReport", { id: String(id), emailAddress: usernameOf("everything") })).status;
  // The three requests run one after another with the mail last, which is why the journal's last
  // entry below is the mail.
  expect([await see(), await take(), await mail()]).toEqual([200, 200, 200]);
  expect(demo.state.journal.of(consultation).at(-1)).toMatchObject({
    event: "email_report",
    person: demoPerson(demo.state, "everything"),
  });
  await remove(consultation);
  // After the deletion, the administrator still gets the file and the report, but mailing is
  // refused. The referrer, whose case it was, loses the file as well.
  expect([await see(), await take(), await mail()]).toEqual([200, 200, 404]);
  expect(await see(referrer)).toBe(404);
});

const FIND = ["/consultation/findCaseById/1001", "/consultation/findCaseAuditById/1001"];
const READ = ["/consultation/searchCase/1001", "/api/admin/deleteCase/auditDownload"];

test.each([
  ["everything", [...FIND, "/api/admin/system/audit"]],
  ["deletions", [...READ, "/request", "/audit", "/deletedCase"]],
])("an administrator (%s) has the own tabs alone", async (who, allowed) => {
  const browser = await demo.signedIn(who);
  // Only 403 counts as closed. The right is checked before the handler runs, so a 400 or 404 shows
  // that the person got through, and it doesn't matter whether case 1001 exists.
  const isOpen = async (request: Promise<{ status: number }>) => (await request).status !== 403;
  // Each address is compared with the list of allowed ones, so the test fails for a tab that is
  // wrongly open as well as for one that is wrongly closed.
  for (const address of [...FIND, ...READ]) expect(await isOpen(browser.get(address))).toBe(allowed.includes(address));
  for (const list of ["/request", "/audit", "/deletedCase"]) {
    expect(await isOpen(browser.post(`/api/admin/deleteCase${list}`))).toBe(allowed.includes(list));
  }
  expect(await isOpen(browser.post("/api/admin/system/audit"))).toBe(allowed.includes("/api/admin/system/audit"));
});
