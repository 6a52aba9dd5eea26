/*
 * Follows reports that refer a patient through e-RS from the specialist's form to the referrer,
 * with the release by a clerk in between. Each test plays its people through signed-in browsers
 * against a demo of its own, and reaches into demo.state where time, a service's links or an
 * answer of e-RS have to be arranged. The helpers near the top write a case, sign in by card,
 * release a case and read the lists. A release needs the card's session first, so signInByCard
 * comes before a submit that is meant to succeed.
 */
import { strFromU8 } from "fflate";
import { beforeEach, expect, test } from "vitest";
import type { CaseListEntry } from "../../../src/js/common/records/cases/CaseRecord";
import type { ErsListFilter, ErsListPage } from "../../../src/js/common/records/cases/ErsLists";
import type { SmartCardSession } from "../../../src/js/common/records/people/SmartCardSession";
import type { ErsServiceLink } from "../../../src/js/common/records/services/ServiceRecord";
import { CaseStory } from "../../demo/CaseStory";
import type { ChoiceName } from "../../demo/caseParts";
import { demoPerson } from "../../demo/people";
import type { Case } from "../../state/cases/Case";
import { textOfCase } from "../../state/cases/caseText";
import type { ErsTrouble } from "../../state/cases/EReferrals";
import { deliverQueuedReports } from "../../state/cases/reporting";
import { userTopic } from "../../state/topics";
import { type Browser, type Demo, downloadCase, startDemo } from "../../testing";

/**
 * Forms send the outcome as text, while records tell it as the number 8.
 */
const E_REFERRAL = "8";

let demo: Demo;
let referrer: Browser;
let specialist: Browser;
/** Releases cases to e-RS, and may do nothing else. */
let clerk: Browser;

// Started anew for each test, because absolute counts further down, such as 4 failed or 10
// submitted, include the demo's own cases.
beforeEach(async () => {
  demo = await startDemo();
  referrer = await demo.signedIn("fernhill", "/doctor");
  specialist = await demo.signedIn("haematologist", "/specialist?id=12");
  clerk = await demo.signedIn("releases", "/services?id=12");
});

/**
 * The case is sent but not taken on yet. Tests go on from the story with claim, refer or answer,
 * depending on how far it should have come.
 */
const begin = (patient = "9000003407", to: ChoiceName = "anaemia") =>
  new CaseStory(demo.state, Date.now(), "fernhill", { patient, to }).write("Ferritin 8.").send();

/** The first field of the service's report. */
const advice = (text: string) => ({ [`fields_${demo.state.services.withId(12)?.outputForm?.fields[0]?.id}`]: text });

const open = async (browser: Browser, { id }: Case) =>
  (await browser.get(`/consultation/case/${id}`)).json.call as CaseListEntry;

/**
 * Goes through the whole sign-in. The token does not come in the answer to the prompt but as a
 * message on the user's own topic, so the subscription has to stand before the prompt is posted.
 */
async function signInByCard(browser = clerk, who = "releases"): Promise<void> {
  const token = await new Promise<string>((resolve) => {
    demo.state.topics.subscribe(userTopic(demoPerson(demo.state, who).id), (message) => {
      if (message.type === "smartcard_token_response") resolve(String(message.token));
    });
    // Not awaited, since the message settles the promise and not this answer.
    void browser.post("/api/ers/promptForSmartcardToken");
  });
  const { json } = await browser.post<SmartCardSession>("/api/ers/createProfessionalSession", { token });
  const { id: sessionKey, user } = json;
  // Takes the first permission that the card offers; without one, both fields are sent empty.
  const [{ orgIdentifier = "", businessFunction = "" } = {}] = user.permissions;
  await browser.post("/api/ers/selectProfessionalSession", { token, sessionKey, orgIdentifier, businessFunction });
}

/** The status of the answer in its body. */
async function submit({ id }: Case, browser = clerk): Promise<unknown> {
  // Tells two kinds of failure apart. A route that turns the request away gives text such as "HTTP
  // 403", while a release that fails gives a number such as 401 or 422, which comes inside an
  // answer with HTTP status 200.
  const { status, json } = await browser.post("/api/ers/submitCaseToErs", { id: String(id) });
  return status === 200 ? json.status : `HTTP ${status}`;
}

const download = (browser: Browser, { id }: Case) => downloadCase(demo, browser, id);

/**
 * A download without Report.txt reads as empty text.
 */
const textOf = async (browser: Browser, consultation: Case) =>
  strFromU8((await download(browser, consultation))["Report.txt"] ?? new Uint8Array());

const resolve = ({ id }: Case, ersOutcome: string) =>
  clerk.post(`/api/admin/ers/resolveFailedErsConsultation/${id}`, { ersOutcome });

/**
 * Reads what still waits. This list takes its options from the query, while the lists below expect
 * a filter as JSON in a form field.
 */
async function outbox(query = "max=50"): Promise<ErsListPage> {
  return (await clerk.get<ErsListPage>(`/api/admin/ers/consultation?${query}`)).json;
}

/**
 * The given filter is spread after the default, so a test can ask for smaller pages than 50.
 */
async function list(path: string, filter: Partial<ErsListFilter> = {}): Promise<ErsListPage> {
  const fields = { filter: JSON.stringify({ max: 50, ...filter }) };
  return (await clerk.post<ErsListPage>(`/api/admin/ers/${path}`, fields)).json;
}

test("a report with a referral reaches its referrer when it is released, once", async () => {
  const { consultation } = begin().claim();
  const id = String(consultation.id);
  const report = { id, outcome: E_REFERRAL, ...advice("We will see her.") };
  await specialist.post("/consultation/draft", report);
  // The s flag lets the pattern run across lines: the drafted advice has to stand before the
  // referrer's own text.
  expect(await textOf(specialist, consultation)).toMatch(/We will see her\..*Ferritin 8\./s);
  expect((await specialist.post("/consultation/summary", report)).json).toEqual({ success: true });

  // The time to take it back is over at once, and there was none.
  deliverQueuedReports(demo.state);
  expect((await specialist.post(`/consultation/undoSummary/${id}`)).json).toEqual({ success: false });
  expect(await open(specialist, consultation)).toMatchObject({ ersStatus: "Queued", summaryQueued: true });
  // The referrer must not learn that a report exists: there is no summary, no draft and no status
  // of a referral, although the specialist sees "Queued".
  const waiting = await open(referrer, consultation);
  expect([waiting.summary, waiting.draftSummary, waiting.ersStatus]).toEqual([null, undefined, undefined]);

  // "Within two weeks" counts from there, whenever it is released.
  const { queued } = consultation.exchange.draft ?? {};
  if (queued) queued.at -= 20 * 24 * 60 * 60_000;
  const written = { outcome: { id: 8 }, fieldValues: [{ value: "We will see her." }] };
  const listed = (await outbox()).items.find((each) => each.id === consultation.id);
  expect(listed).toMatchObject({
    draftSummary: written,
    dateSummarySubmitted: expect.any(String),
    specialist: { name: "Ewan Sinclair" },
    latestOutcome: { name: "Referral through e-RS" },
    ersServiceLink: { serviceId: "7001235" },
  });
  expect(await open(clerk, consultation)).toMatchObject({ draftSummary: written });

  // Without a card the release is turned down with 401 and the case goes on waiting, as the next
  // attempts show.
  expect(await submit(consultation)).toBe(401);
  await signInByCard();
  // The entries are awaited one after the other, so the second release meets a case that was
  // already sent. It answers 200 again, and the single response below shows that nothing was
  // delivered twice.
  expect([await submit(consultation), await submit(consultation)]).toEqual([200, 200]);
  const sent = await open(referrer, consultation);
  expect(sent).toMatchObject({ summary: written, ersStatus: "Submitted", request: { question: [] } });
  expect(sent.responses).toHaveLength(1);
  // This day was listed before the release and lies 20 days back, so these lines would fail if the
  // day of the release were told instead.
  const { dateSummarySubmitted: day } = listed ?? {};
  expect(sent).toMatchObject({ dateSummarySubmitted: day, dateLastResponded: day });
  expect(await textOf(referrer, consultation)).toContain(`${day}\nEwan Sinclair`);
  const [newest] = (await list("submittedErsConsultations")).items;
  expect([newest?.id, newest?.ersReferralUbrn]).toEqual([consultation.id, sent.ersReferralUbrn]);

  // What is added begins with the same outcome, and is delivered without a second referral.
  await specialist.post("/consultation/reassignDepartment", { id, isAddendum: "true" });
  // An addendum goes to the answer route, where the outcome is called outcomeId; the summary route
  // calls it outcome.
  const addendum = { id, outcomeId: E_REFERRAL, ...advice("On Tuesday.") };
  expect((await specialist.post("/consultation/answer", addendum)).json).toEqual({ success: true });
  expect((await open(referrer, consultation)).responses).toHaveLength(2);
});

test("a specialist whose reports only wait for their release can leave the service, and gets no copy of them", async () => {
  const { id, username, profile } = demoPerson(demo.state, "haematologist");
  profile.receiveReportByEmail = true;
  const { consultation } = begin().claim();
  const report = { id: String(consultation.id), outcome: E_REFERRAL, ...advice("We will see her.") };
  const copies = new URLSearchParams(report);
  // The field is repeated, once with the specialist's own address and once with a clinic's. Only
  // the clinic's may turn up among the mails at the end.
  for (const address of [username, "clinic@nhs.net"]) copies.append("emailAddresses[]", address);
  expect((await specialist.post("/consultation/summary", copies)).json).toEqual({ success: true });

  const manager = await demo.signedIn("inbox", "/services?id=12");
  const remove = async () => (await manager.delete(`/api/admin/hospitals/1/departments/12/specialists/${id}`)).status;
  expect(await remove(), "others still wait for their report").toBe(400);
  // Takes the cases back that the specialist still has to report on. The queued report is not
  // released until after the removal, so it is shown not to stand in the way.
  for (const each of demo.state.cases.list()) each.takeBack();
  expect(await remove()).toBe(200);
  await signInByCard();
  expect(await submit(consultation)).toBe(200);
  const mails = demo.state.outbox.list().filter(({ subject }) => subject === `Report of case ${consultation.id}`);
  expect(mails.map(({ to }) => to)).toEqual(["clinic@nhs.net"]);
});

test("the answer to a question waits as well, and is read with its files by those who release it", async () => {
  // The case already has a report and an open question, so what the specialist sends next answers
  // that question and does not become the summary.
  const { consultation } = begin().answer("Iron tablets.").ask("She can't take them.").claim();
  const id = String(consultation.id);
  const file = new File(["<svg/>"], "Plan.svg", { type: "image/svg+xml" });
  const about = { consultationId: id, nhsNumber: "9000003407" };
  await specialist.upload("/consultation/uploadPatientIntermediateFiles", { ...about, file });
  await specialist.post("/consultation/answer", { id, outcomeId: E_REFERRAL, ...advice("An infusion.") });

  const answer = { outcome: { id: 8 }, fieldValues: [{ value: "An infusion." }] };
  const [listed] = (await outbox()).items.filter((each) => each.id === consultation.id);
  expect(listed).toMatchObject({ request: { question: [{ answer: [answer] }] } });
  // The file belongs to a draft, so its folder is found in the clerk's list under
  // draftSpecialistFolder and not in the referrer's view.
  const { id: folderId, files: [plan] = [] } = listed?.draftSpecialistFolder ?? {};
  const look = (browser: Browser) =>
    browser.get(`/consultation/patientFile?folderId=${folderId}&fileId=${plan?.id}`).then(({ status }) => status);
  // The same address serves the clerk, who has to judge the report, and refuses the referrer until
  // the release.
  expect([await look(clerk), await look(referrer)]).toEqual([200, 403]);
  expect(Object.keys(await download(clerk, consultation))).toEqual(["Report.txt", "1 Plan.svg"]);
  expect(await textOf(clerk, consultation)).toContain("An infusion.");
  const forReferrer = await textOf(referrer, consultation);
  expect(forReferrer).not.toContain("An infusion.");
  // For the referrer the question stands on top as unanswered, followed by the older report on
  // iron tablets.
  expect(forReferrer).toMatch(/NHS number .*\n\nShe can't take them\.\n\nAsked on .*, not answered yet\n\n.*Iron/s);
  expect(textOfCase(consultation), "patients read what was answered").not.toContain("She can't take them.");
  expect((await open(referrer, consultation)).request?.question?.[0]?.answer).toBeUndefined();
});

test.each<[what: string, troubles: ErsTrouble[], answers: unknown[]]>([
  ["is refused and tried again", ["rejected", "rejected"], [422, 422, 200]],
  ["meets the end of a session", ["sessionExpired"], [401, 401, 200]],
])("a release that %s", async (_what, troubles, answers) => {
  const { consultation } = begin().refer("We will see her.");
  demo.state.eReferrals.expect(consultation, ...troubles);
  await signInByCard();
  // Each trouble set up with expect meets one release. Two rejections thus give 422 twice. A
  // single expired session gives 401 twice as well, because the second attempt still lacks a
  // session.
  const attempts = [await submit(consultation), await submit(consultation)];
  // Needed in the second row alone: a rejection leaves the card's session usable, so the third
  // attempt can follow directly.
  if (attempts[1] === 401) await signInByCard();
  expect([...attempts, await submit(consultation)]).toEqual(answers);
  const [sent] = (await list("submittedErsConsultations")).items;
  // A rejection is kept with the name of whoever tried, one entry for each, and stays listed after
  // the release has worked. An expired session leaves no entry, so that row expects an empty list.
  const failures = troubles
    .filter((trouble) => trouble === "rejected")
    .map(() => ({ username: "releases@vornalix.test" }));
  expect(sent).toMatchObject({ id: consultation.id, ersSubmissionErrors: failures });
});

test("a referral whose answer was lost is not made again", async () => {
  const { consultation } = begin().refer("We will see her.");
  demo.state.eReferrals.expect(consultation, "answerLost");
  await signInByCard();
  // Goes over a real connection, since the route breaks its answer off by destroying the socket.
  // Port 0 lets the system pick a free one.
  const address = await demo.app.listen({ port: 0, host: "127.0.0.1" });
  const headers = { cookie: clerk.cookie, "content-type": "application/x-www-form-urlencoded" };
  const submission = { method: "POST", headers, body: `id=${consultation.id}` };
  const attempt = async () => (await fetch(`${address}/api/ers/submitCaseToErs`, submission)).json();
  await expect(attempt()).rejects.toThrow("terminated");
  // The referral was noted on the case although its answer got lost. The second attempt has to
  // return this same number, which shows that no other referral was made.
  const { ubrn } = consultation.exchange.ersReferral ?? {};
  expect(await attempt()).toEqual({ status: 200, ubrn });
  await demo.app.close();
});

test("a referral that waits follows its service's link, and one that was made does not", async () => {
  const { consultation } = begin().refer("We will see her.");
  // Saves a copy of the service in which each link points to another serviceId.
  const move = (serviceId: string) => {
    const service = demo.state.services.withId(12);
    if (!service) throw new Error("There is no such service.");
    const ersServiceLinks = service.ersServiceLinks?.map((link) => ({ ...link, serviceId }));
    demo.state.services.save({ ...service, ersServiceLinks });
  };
  move("7009999");
  const listed = (await outbox()).items.find((each) => each.id === consultation.id);
  expect(listed?.ersServiceLink?.serviceId).toBe("7009999");
  await signInByCard();
  await submit(consultation);
  // Changes the link once more after the release. The sent referral has to keep 7009999, the link
  // that was in force when it was made.
  move("7000000");
  expect((await list("submittedErsConsultations")).items[0]?.ersServiceLink?.serviceId).toBe("7009999");
});

test.each<[how: string, change: Partial<ErsServiceLink> | undefined]>([
  ["deleted", undefined],
  ["switched off", { enabled: false }],
  ["not complete", { specialityCode: null }],
])("without a link that works an outcome refers nobody, and can't be chosen: %s", async (_how, change) => {
  const { consultation: referred } = begin().refer("We will see him.");
  await signInByCard();
  await submit(referred);
  const { consultation } = begin().claim();
  const id = String(consultation.id);
  const report = { id, outcome: E_REFERRAL, ...advice("We will see her.") };
  await specialist.post("/consultation/draft", report);
  const service = demo.state.services.withId(12);
  if (!service) throw new Error("The service is missing.");
  // With no change given, each link maps to an empty list and so disappears; otherwise the change
  // is laid over it, as with enabled false.
  const ersServiceLinks = service.ersServiceLinks?.flatMap((link) => (change ? { ...link, ...change } : []));
  demo.state.services.save({ ...service, ersServiceLinks });

  // The draft was saved while the link worked. It keeps its outcome and text, but isErs is now
  // false and the outcome is gone from those on offer.
  const { specialistOutcomes = [], draftSummary } = await open(specialist, consultation);
  expect(specialistOutcomes.map((outcome) => String(outcome.id))).not.toContain(E_REFERRAL);
  expect(draftSummary).toMatchObject({
    outcome: { id: 8, isErs: false },
    fieldValues: [{ value: "We will see her." }],
  });
  expect((await specialist.post("/consultation/summary", report)).status).toBe(406);

  // Who was referred before still is.
  await specialist.post("/consultation/reassignDepartment", { id: String(referred.id), isAddendum: "true" });
  // This case was released before the link broke, so the outcome is still offered for its addendum
  // and accepted.
  const addendum = { id: String(referred.id), outcomeId: E_REFERRAL, ...advice("On Tuesday.") };
  await specialist.post("/consultation/draftanswer", addendum);
  const reopened = await open(specialist, referred);
  expect(reopened.specialistOutcomes?.map((outcome) => String(outcome.id))).toContain(E_REFERRAL);
  expect((await specialist.post("/consultation/answer", addendum)).json).toEqual({ success: true });

  // Leaves the service nothing but outcomes that go through e-RS, which can't be chosen without a
  // working link. The report is then accepted with an empty outcome, though still not with number
  // 8.
  const referrals = service.specialistOutcomes?.filter(({ isErs }) => isErs);
  demo.state.services.save({ ...service, ersServiceLinks, specialistOutcomes: referrals });
  expect((await specialist.post("/consultation/summary", report)).status).toBe(406);
  expect((await open(specialist, consultation)).draftSummary?.outcome, "there is no other").toBeUndefined();
  expect((await specialist.post("/consultation/summary", { ...report, outcome: "" })).json.success).toBe(true);
});

test("what e-RS refuses is dealt with by hand, and what is given up goes back to its specialist", async () => {
  const { consultation } = begin().refer("We will see her.");
  demo.state.eReferrals.expect(consultation, "rejected");
  // Nothing has failed yet, so there is nothing to resolve and the route answers 400.
  expect((await resolve(consultation, "Too early.")).status).toBe(400);
  await signInByCard();
  await submit(consultation);
  // The demo brings failed referrals of its own, which are counted along.
  expect((await outbox()).failedCount).toBe(4);
  // The route trims the text, so a single blank counts as no explanation.
  expect((await resolve(consultation, " ")).status).toBe(400);
  expect((await resolve(consultation, "Referred on paper.")).status).toBe(200);
  // Once settled by hand, the case can't be released any more. Its report reaches the referrer all
  // the same, without a status of e-RS.
  expect(await submit(consultation)).toBe(422);
  expect((await list("resolveConsultation")).items[0]).toMatchObject({ ersOutcome: "Referred on paper." });
  const { summary, ersStatus } = await open(referrer, consultation);
  expect([summary?.outcome?.id, ersStatus]).toEqual([8, undefined]);

  const { consultation: abandoned } = begin().refer("We will see her.");
  await clerk.post("/api/ers/abandonSubmission", { id: String(abandoned.id) });
  // The mail to the specialist is expected at the head of the outbox, right after the referral was
  // given up.
  const [told] = demo.state.outbox.list();
  expect([told?.to, told?.text]).toEqual([abandoned.specialist?.username, expect.stringContaining("another outcome")]);
  expect(await submit(abandoned)).toBe(422);
  expect((await open(referrer, abandoned)).summary).toBeNull();
  // The case is back with its specialist, who can report again. An outcome that refers nobody
  // reaches the referrer without a release.
  const report = { id: String(abandoned.id), outcome: "1", ...advice("Tablets will do.") };
  expect((await specialist.post("/consultation/summary", report)).json).toEqual({ success: true });
  expect((await open(referrer, abandoned)).summary).toMatchObject({ outcome: { name: "Advice given" } });
});

test.each<[what: string, filter: Partial<ErsListFilter>, count: number]>([
  ["everything", { from: "", to: "", submitFrom: "", clinicians: [], pathways: [], outcomes: [] }, 10],
  ["everything, as long as a date is half typed", { submitFrom: "01/0_/____", clinicians: [], types: ["TEXT"] }, 10],
  ["nothing from years ago", { submitTo: "01/01/2020" }, 0],
  ["no calls", { types: ["CALL", "VIDEO"] }, 0],
  ["a pathway's, and what has none", { pathways: [1203] }, 3],
  ["an outcome's", { outcomes: [8] }, 10],
  ["a specialist's, by name", { searchKey: "delgado" }, 3],
])("the list of what was sent shows %s", async (_what, filter, count) => {
  // A page holds two rows at most while count tells all that match: a count of 3 comes with 2
  // items, a count of 0 with none.
  const page = await list("submittedErsConsultations", { ...filter, max: 2 });
  expect([page.count, page.items.length, page.max]).toEqual([count, Math.min(count, 2), 2]);
  // Not narrowed by their own ticks.
  const isNarrowed = filter.pathways ?? filter.outcomes;
  // The choices for ticking cover the whole list even where a filter leaves 3 rows. An empty array
  // is truthy, so the first row of the table is checked here as well.
  if (isNarrowed) expect([page.clinicians?.length, page.pathways?.length, page.outcomes?.length]).toEqual([3, 3, 1]);
});

test("only whoever works a service's referrals finds and sends them, and nothing else is taken for a filter", async () => {
  const { consultation } = begin().refer("We will see her.");
  // None of these four may work the service's referrals, so both lists and all three actions have
  // to answer 403. The name is compared along with the statuses, so that a failure tells whose it
  // was.
  for (const who of ["auditor", "manager", "fernhill", "haematologist"]) {
    const browser = await demo.signedIn(who, "/services?id=12");
    const answers = [
      await browser.get("/api/admin/ers/consultation"),
      await browser.post("/api/admin/ers/failedConsultation", { filter: "{}" }),
      await browser.post("/api/ers/submitCaseToErs", { id: String(consultation.id) }),
      await browser.post(`/api/admin/ers/resolveFailedErsConsultation/${consultation.id}`, { ersOutcome: "Done." }),
      await browser.post("/api/ers/abandonSubmission", { id: String(consultation.id) }),
    ];
    expect([who, ...answers.map(({ status }) => status)]).toEqual([who, 403, 403, 403, 403, 403]);
  }
  // Covers text that is no JSON, JSON that is no record, and records with a value of the wrong
  // type. Each has to be refused with 400, and none read as an empty filter.
  for (const filter of ["", "x", "3", '{"types":"TEXT"}', '{"clinicians":[{}]}', '{"searchKey":[1]}', '{"max":"a"}']) {
    expect([filter, (await clerk.post("/api/admin/ers/failedConsultation", { filter })).status]).toEqual([filter, 400]);
  }
});

test("all that waits is named at once", async () => {
  // The very large max has to be accepted as it is, so that one page holds every id; the items are
  // then plain numbers.
  const { items, count } = await outbox("idOnly=true&max=10000000000");
  expect([items.length, typeof items[0]]).toEqual([count, "number"]);
});

test("urgent cases wait before all others, whether they are still to be sent or were refused", async () => {
  const { consultation: urgent } = begin("9000003407", "leukaemia").refer("We will see her.");
  const { consultation: other } = begin().refer("We will see her.");
  const ids = async (load: Promise<ErsListPage>) => (await load).items.map(({ id }) => id);
  // The urgent case was sent just now and still comes second, behind one from the demo, while the
  // ordinary one goes to the very end.
  const waiting = await ids(outbox());
  // One that has waited longer is urgent, too.
  expect([waiting[1], waiting.at(-1)]).toEqual([urgent.id, other.id]);

  await signInByCard();
  for (const consultation of [urgent, other]) {
    demo.state.eReferrals.expect(consultation, "rejected");
    await submit(consultation);
  }
  // Both were refused in the same order as they were sent, so the places at the two ends come from
  // urgency.
  const refused = await ids(list("failedConsultation"));
  expect([refused[0], refused.at(-1)]).toEqual([urgent.id, other.id]);
});
