/*
 * Takes cases from draft to report and beyond, and checks what referrer, specialist and others
 * then find in lists, counters, opened cases and mails. CaseStory brings a case straight to the
 * stage that a test needs; the step in question then mostly goes through the routes, as a browser
 * would send it. The three numbers of the sidebar are compared after the steps, because a case
 * that moves on has to leave one counter as it enters another. The demonstration and its browsers
 * are shared variables, begun anew before each test.
 */
import { beforeEach, expect, test, vi } from "vitest";
import type { CaseCounters } from "../../../src/js/common/records/cases/CaseCounters";
import type { CaseListEntry } from "../../../src/js/common/records/cases/CaseRecord";
import { CaseStory } from "../../demo/CaseStory";
import { SERVICES } from "../../demo/organisations";
import { NHS_NUMBERS } from "../../demo/register";
import { serviceTopic } from "../../state/topics";
import { type Browser, type Demo, startDemo } from "../../testing";

let demo: Demo;
/** Without any cases but those that a test begins. */
let referrer: Browser;
let specialist: Browser;

// The sign-ins need the new demonstration, so it is started first; no case or notice of one test
// reaches the next.
beforeEach(async () => {
  demo = await startDemo();
  referrer = await demo.signedIn("newphone", "/doctor");
  specialist = await demo.signedIn("specialist", "/specialist");
});

/** A draft to the dermatologist. */
function begin(): CaseStory {
  const about = { to: "rashes", patient: NHS_NUMBERS.usual } as const;
  return new CaseStory(demo.state, Date.now(), "newphone", about).write("Sores near the eye.");
}

async function list(browser: Browser, period: string): Promise<CaseListEntry[]> {
  // The period is the name of a flag in the query. "completed" is none of the flags that the route
  // knows and works because the route falls back to it. The high maximum keeps a case from being
  // missed on a later page.
  return (await browser.get(`/consultation?${period}=true&max=50`)).json.cases as CaseListEntry[];
}

async function open(browser: Browser, { id }: { id: unknown }): Promise<CaseListEntry> {
  // The case comes under "call" in the answer. A refused request has none, so tests of refusals
  // look at the status instead.
  return (await browser.get(`/consultation/case/${id}`)).json.call as CaseListEntry;
}

/** Awaiting response, unread, drafts: what the referrer's sidebar shows. */
async function sidebar(): Promise<(number | undefined)[]> {
  // Training is included here, as it would be without the parameter.
  const { messages } = (await referrer.get("/user/stats?training=true")).json as CaseCounters;
  return [messages?.outstanding, messages?.unread, messages?.drafts];
}

/** Every step comes to the notice of both, and the counters follow. */
test("a written case goes from the referrer to the specialist and back, twice", async () => {
  const noticed = { referrer: 0, specialist: 0 };
  for (const [who, browser] of Object.entries({ referrer, specialist })) {
    const { user } = (await browser.get("/user/current")).json as { user: { id: number } };
    // Only messages of the type "stats" are counted, as these make a client fetch its counters
    // again.
    demo.state.topics.subscribe(`/topic/users/${user.id}`, ({ type }) => {
      if (type === "stats") noticed[who as keyof typeof noticed] += 1;
    });
  }
  const id = String(begin().consultation.id);
  // Takes a step and tells whether it was done and whether both people were notified meanwhile.
  // The counts are copied before the request, so earlier notices don't matter, and a notice has to
  // be out by the time the answer arrives. A claim answers with the case and not with success,
  // hence the second way to see that it was done.
  const step = async (browser: Browser, name: string, fields = {}) => {
    const before = { ...noticed };
    const { json, text } = await browser.post(`/consultation/${name}`, { id, ...fields });
    const moved = noticed.referrer > before.referrer && noticed.specialist > before.specialist;
    return { done: json.success ?? json.call !== undefined, moved, text };
  };
  const done = expect.objectContaining({ done: true, moved: true });
  // Here moved is false as soon as one of the two has heard nothing; it doesn't prove that neither
  // was told.
  const refused = expect.objectContaining({ done: false, moved: false });
  expect(await sidebar()).toEqual([0, 0, 1]);

  // Field 5110 had another text from begin, so finding this one later shows that the draft was
  // overwritten before it was sent.
  const answer = JSON.stringify({ id: 5110, value: "Sores in the eye." });
  // With post the text is saved and sent in one request, so the case goes from the drafts to those
  // awaiting response: [0, 0, 1] becomes [1, 0, 0].
  expect(await step(referrer, "updateDraftText", { "inputForms[]": answer, post: "true" })).toEqual(done);
  expect(await sidebar()).toEqual([1, 0, 0]);
  expect((await list(specialist, "unclaimed")).find((each) => String(each.id) === id)).toMatchObject({
    request: { fieldValues: [{ value: "Sores in the eye." }] },
  });

  // Nobody has claimed the case yet, and a report needs a specialist who has.
  expect(await step(specialist, "summary", { outcome: "1" })).toEqual(refused);
  expect(await step(specialist, "claim")).toEqual(done);
  // A second claim by the same person is refused, too, with a text that says why.
  expect(await step(specialist, "claim")).toMatchObject({ text: "claim the case repeatedly" });
  // Once claimed, the case is out of the referrer's hands.
  expect(await step(referrer, "retract")).toEqual(refused);

  expect(await step(specialist, "summary", { outcome: "1", fields_5130: "Aciclovir today." })).toEqual(done);
  // The report ends the wait and is unread: the one case moves from the first counter to the
  // second.
  expect(await sidebar()).toEqual([0, 1, 0]);
  const [answered] = await list(referrer, "completed");
  expect(answered).toMatchObject({ summary: { readByRequester: false, outcome: { name: "Advice given" } } });
  expect(answered?.summary?.fieldValues).toMatchObject([{ value: "Aciclovir today." }]);

  const reply = { questions: JSON.stringify(["The eye is red now."]) };
  expect(await step(referrer, "addAdditionalQuestions", reply), "to an unread report").toEqual(refused);
  expect(await step(referrer, "markAsRead")).toEqual(done);
  expect(await sidebar()).toEqual([0, 0, 0]);
  // The case is read but has no rating, so it is still listed as missing an outcome. Rating it
  // below takes it off that list, and a second rating is refused.
  expect(await list(referrer, "missingOutcomes")).toHaveLength(1);
  expect(await step(referrer, "rate", { rating: "4" })).toEqual(done);
  expect(await step(referrer, "rate", { rating: "5" })).toEqual(refused);
  expect(await list(referrer, "missingOutcomes")).toEqual([]);

  expect(await step(referrer, "addAdditionalQuestions", reply)).toEqual(done);
  // One question at a time: the first has to be answered before another can be asked.
  expect(await step(referrer, "addAdditionalQuestions", reply)).toEqual(refused);
  expect(await sidebar()).toEqual([1, 0, 0]);
  const seen = { outcomeId: "3", fields_5130: "We see her today." };
  // The new question has to be claimed like a new case, although the same specialist wrote the
  // report.
  expect(await step(specialist, "answer", seen)).toEqual(refused);
  expect(await step(specialist, "claim")).toEqual(done);
  // A single space doesn't fill a required field. The refusal must leave the question open, as the
  // same answer is accepted next.
  expect(await step(specialist, "answer", { ...seen, fields_5130: " " }), "a required field").toEqual(refused);
  expect(await step(specialist, "answer", seen)).toEqual(done);
  expect(await sidebar()).toEqual([0, 1, 0]);
  expect((await list(referrer, "completed"))[0]).toMatchObject({
    clarified: false,
    request: {
      question: [{ question: "The eye is red now.", answer: [{ outcome: { name: "Outpatient appointment" } }] }],
    },
  });
});

// The status tells the two endings apart: after the retraction the specialist gets 403, as the
// case exists but is no longer theirs to see, and after the deletion even the referrer gets 404.
test("a case that nobody has claimed is retracted, and the service sees it no more", async () => {
  const { id } = begin().send().consultation;
  const address = `/consultation/case/${id}`;
  expect((await specialist.get(address)).status).toBe(200);

  expect((await referrer.post("/consultation/retract", { id: String(id) })).json.success).toBe(true);
  expect((await specialist.get(address)).status).toBe(403);
  // Retracting makes it a draft again, which is what allows it to be deleted or sent anew.
  expect(await list(referrer, "drafts")).toMatchObject([{ id }]);

  expect((await referrer.post("/consultation/delete", { id: String(id) })).json.success).toBe(true);
  expect((await referrer.get(address)).status).toBe(404);
});

// The case is sent to one service, passed on to a second and claimed there before it is retracted,
// so the way back has to undo both the move and the claim.
test("taken back from where it was sent on to, a case is for its first service again, with all its answers", async () => {
  const { consultation } = begin().send().claim();
  const id = String(consultation.id);
  const step = async (browser: Browser, name: string, fields = {}) =>
    (await browser.post(`/consultation/${name}`, { id, ...fields })).json;
  expect(await step(specialist, "reassignDepartment", { departmentId: "2" })).toEqual({ success: true });
  await step(await demo.signedIn("smartcard", "/specialist"), "claim");

  const refresh = vi.fn();
  // Subscribed only now, so that the refreshes from passing on and claiming aren't counted and
  // exactly one is left for the retraction.
  demo.state.topics.subscribe(serviceTopic(SERVICES.cardiology.id), refresh);
  expect(await step(await demo.signedIn("practice"), "retract")).toMatchObject({ success: true });
  expect(refresh, "it is in their lists no more").toHaveBeenCalledOnce();
  const told = demo.state.outbox.list().filter(({ subject }) => subject === `Case ${id} has been retracted`);
  // Two mails have this subject, and both must name the service that the case came back from, not
  // the one it was first sent to.
  expect(told.map(({ text }) => text)).toEqual(Array(2).fill(expect.stringContaining("back from Cardiology.")));

  // The draft has the first service's name, pathway and form again, with the text that was written
  // before the first sending.
  const draft = (await referrer.get(`/consultation/readDraft/${id}`)).json;
  expect(draft).toMatchObject({ specialityName: "Dermatology", pathwayName: "Rashes and eczema" });
  expect(JSON.stringify(draft.inputForm)).toContain("Sores near the eye.");
  // No answers go along with this request, so what is sent is what the draft kept.
  expect(await step(referrer, "updateDraftText", { post: "true" })).toMatchObject({ success: true });
  // The claim works only if the former claims are gone; a refused one would have no "call".
  expect(await step(specialist, "claim"), "nobody else is to deal with it").toHaveProperty("call");
});

// A report that was begun belongs to the question as it was then. If it outlived the retraction,
// the specialist would find advice about one eye in a case that is now about the other.
test("what was begun as an answer ends with the question that is taken back", async () => {
  const story = begin().send().draftAnswer("Aciclovir today.");
  const { consultation } = story;
  // Its manager gives it to the others before.
  consultation.takeBack();
  // This works because the case was given back just before: while a specialist has it, a
  // retraction is refused.
  expect((await referrer.post("/consultation/retract", { id: String(consultation.id) })).json.success).toBe(true);
  story.write("It is the other eye.").send().claim();
  expect(await open(specialist, consultation)).not.toHaveProperty("draftSummary");
});

// Retracting is for cases without a report. A further question makes the case wait again, but the
// report stands, so it must not become a draft.
test("an answered case is not taken back, not even while a further question waits", async () => {
  const story = begin().send().answer("Aciclovir today.");
  const retract = async () =>
    (await referrer.post("/consultation/retract", { id: String(story.consultation.id) })).json.success;
  expect(await retract()).toBe(false);
  story.ask("And now?");
  expect(await retract()).toBe(false);
  expect(await open(referrer, story.consultation)).toMatchObject({ draft: false, clarified: true });
});

// Asking takes the case from its specialist and from the completed cases, since anybody in the
// service may take up the question. Withdrawing it has to restore both.
test("a question that nobody has taken up is withdrawn, and the case is its specialist's again", async () => {
  const { consultation } = begin().send().answer("Aciclovir today.").read();
  // Noted before the question is asked, because the opened case has no specialistId while the
  // question waits.
  const { specialistId } = await open(referrer, consultation);
  const id = String(consultation.id);

  await referrer.post("/consultation/addAdditionalQuestions", { id, questions: '["And now?"]' });
  expect(await open(referrer, consultation)).not.toHaveProperty("specialistId");
  expect(await list(referrer, "completed")).toEqual([]);

  expect((await referrer.post("/consultation/retractLastQuestion", { id })).json.success).toBe(true);
  expect(await list(referrer, "completed")).toMatchObject([{ id: consultation.id, specialistId }]);
  expect((await list(specialist, "completed")).map((each) => each.id)).toContain(consultation.id);
});

// The service gets a new name and loses its form for reports after the case was sent. The case
// must go on with what it was sent with, or the claim and the report below would meet a service
// without a form.
test("a sent case keeps its forms when the service changes, and the service's people keep their rights", async () => {
  const { consultation } = begin().send();
  const former = demo.state.services.withId(SERVICES.dermatology.id);
  // Saved under the same id, so this changes the service and doesn't add one.
  if (former) demo.state.services.save({ ...former, name: "Skin clinic", outputForm: null });

  const id = String(consultation.id);
  await specialist.post("/consultation/claim", { id });
  await specialist.post("/consultation/summary", { id, outcome: "1", fields_5130: "Aciclovir today." });
  expect(await open(referrer, consultation)).toMatchObject({
    department: "Dermatology",
    summary: { fieldValues: [{ value: "Aciclovir today." }], template: { name: "Specialist report" } },
  });
  // The new name shows that the change did take effect and that the specialist still manages the
  // service, while the case goes on saying "Dermatology".
  expect((await specialist.get("/user/organisations")).json.managingServices).toMatchObject([{ name: "Skin clinic" }]);
});

// During an addendum the case is in two places: completed for the referrer, who has a report to
// read, and outstanding for the specialist, who has more to write.
test("while its specialist adds to a report, it stays in the referrer's inbox and is the specialist's work", async () => {
  const story = begin().send().answer("No treatment is needed.").beginAddendum();
  const { id } = story.consultation;
  expect(await sidebar()).toEqual([0, 1, 0]);
  expect(await list(referrer, "completed")).toMatchObject([{ id, summary: { readByRequester: false } }]);
  expect((await list(specialist, "outstanding")).map((each) => each.id)).toContain(id);

  // Reading and rating the first report remain possible while the addendum is being written.
  await referrer.post("/consultation/markAsRead", { id: String(id) });
  expect(await sidebar()).toEqual([0, 0, 0]);
  expect((await referrer.post("/consultation/rate", { id: String(id), rating: "4" })).json.success).toBe(true);
  story.answer("Histology shows a melanoma.");
  expect(await sidebar(), "the addendum is news").toEqual([0, 1, 0]);
  // The client says how many reports it showed. There are two by now, so having seen one leaves
  // the case unread.
  await referrer.post("/consultation/markAsRead", { id: String(id), reports: "1" });
  expect(await sidebar(), "only the report before was on the screen").toEqual([0, 1, 0]);
});

test.each([
  ["an outcome", (story: CaseStory) => story],
  ["an addendum", (story: CaseStory) => story.answer("A rash.").read().beginAddendum()],
])("advice that passes the case on by %s is in the referrer's inbox until it is read", async (_, goOn) => {
  // The case is passed on either as its first answer or as an addendum to a report that was
  // already read; from here on both must behave alike.
  const story = goOn(begin().send());
  const { consultation } = story;
  const { id, patient } = consultation;
  const reports = "abbey-lane.reports@vornalix.test";
  const summaryDecision = "PatientPractice";
  // An address for the practice and a text message to the patient are set, so that the outbox
  // shows who is told at which step.
  consultation.destination = { summaryMailbox: reports, summaryDecision, sendReportToPatientViaSms: true };
  // Keeps just the recipients, and of these only the practice's address and the patient's number.
  const told = () =>
    demo.state.outbox.list().flatMap(({ to }) => ([reports, patient.details.phoneNumber].includes(to) ? to : []));
  const before = told().length;
  // The outbox has its newest entries first, so what was there before is cut off at the end: with
  // three entries and one from before, slice(0, -1) leaves the two new ones. With none before, -0
  // would leave nothing, and undefined takes them all.
  const news = () => told().slice(0, -before || undefined);

  story.redirect("STOP the cream today.", "heartFailure");
  expect(await sidebar()).toEqual([0, 1, 0]);
  // The practice hears of the advice at once, the patient not before the final answer.
  expect(news(), "the patient waits for the answer").toEqual([reports]);
  story.claim();
  // Another service is working on the case already, yet for the referrer the unread advice counts
  // for more: it is listed as completed and not as outstanding.
  expect(await list(referrer, "completed")).toMatchObject([{ id, summary: { readByRequester: false } }]);
  expect(await list(referrer, "outstanding")).toEqual([]);
  expect(await list(referrer, "missingOutcomes"), "the answer is still to come").toEqual([]);

  await referrer.post("/consultation/markAsRead", { id: String(id) });
  // Once the advice is read, the case becomes one that awaits its answer.
  expect(await sidebar()).toEqual([1, 0, 0]);
  story.answer("Furosemide.");
  // The final answer asks for an outcome even before it is read.
  expect(await list(referrer, "missingOutcomes")).toMatchObject([{ id }]);
  expect(await sidebar()).toEqual([0, 1, 0]);
  // Newest first: the patient's message and the practice's mail for the answer, then the
  // practice's mail for the advice.
  expect(news()).toEqual([patient.details.phoneNumber, reports, reports]);
});

// Reading is kept apart for the two: the assistant's lets the assistant reply, but only the
// referrer's own takes the report from the unread ones.
test("what an assistant has read is still for the referrer to read, but can be replied to", async () => {
  const about = { to: "rashes", patient: NHS_NUMBERS.usual, assistant: "assistant" } as const;
  const story = new CaseStory(demo.state, Date.now(), "newphone", about)
    .write("Sores.")
    .send()
    .answer("STOP it today.");
  const id = String(story.consultation.id);
  const assistant = await demo.signedIn("assistant", "/doctor");
  const step = async (browser: Browser, name: string, fields = {}) =>
    (await browser.post(`/consultation/${name}`, { id, ...fields })).json.success;
  const reply = { questions: '["And then?"]' };

  expect(await step(assistant, "markAsRead", { reports: "1" })).toBe(true);
  expect(await sidebar()).toEqual([0, 1, 0]);
  expect(await open(specialist, story.consultation)).toMatchObject({ summary: { readByRequester: false } });
  expect(await step(referrer, "addAdditionalQuestions", reply), "to what only the assistant knows").toBe(false);
  story.amend("Take half of it.");
  // The amendment is a second report, so a client that showed one is out of date and has to name
  // two.
  expect(await step(assistant, "markAsRead", { reports: "1" }), "another one has come").toBe(false);
  // A reply needs the latest report to be read by the one who replies.
  expect(await step(assistant, "addAdditionalQuestions", reply)).toBe(false);
  expect(await step(assistant, "markAsRead", { reports: "2" })).toBe(true);
  expect(await sidebar()).toEqual([0, 1, 0]);
  expect(await step(assistant, "addAdditionalQuestions", reply)).toBe(true);
  expect(await sidebar(), "the reply doesn't take the report away").toEqual([0, 1, 0]);
  // Without a number of reports, whatever there is counts as read. Only now does the assistant's
  // question show as awaiting response.
  await step(referrer, "markAsRead");
  expect(await sidebar()).toEqual([1, 0, 0]);

  story.answer("A week.");
  const { requester, patient } = story.consultation;
  // With the referrer gone from the practice, the assistant's reading has to suffice, or the
  // report would stay unread for good.
  demo.state.memberships.retire(requester, patient.practice);
  await step(assistant, "markAsRead");
  expect(story.consultation.exchange.isUnread, "nobody else could read it any more").toBe(false);
});

test("a referral that no e-mail could deliver is counted until its referrer opens it", async () => {
  const about = { to: "cataract", patient: NHS_NUMBERS.usual } as const;
  const { consultation } = new CaseStory(demo.state, Date.now(), "newphone", about).write("Cataracts.").send();
  // This referral goes out by e-mail and awaits no response, so at first it is in none of the
  // counters.
  expect(await sidebar()).toEqual([0, 0, 0]);
  // The failed delivery is entered directly. It counts as something unread, so that the referrer
  // notices it, until the case is opened.
  consultation.exchange.mailOut([{ email: "eyes@nhs.net", type: "TO", status: "Undelivered", success: false }]);
  expect(await sidebar()).toEqual([0, 1, 0]);
  await referrer.post("/consultation/markAsRead", { id: String(consultation.id) });
  expect(await sidebar()).toEqual([0, 0, 0]);
});

// The urgent case is the youngest by far, so its first place can't come from its waiting time.
test("a specialist's home begins with what is urgent, then with what has waited longest", async () => {
  const claimed = (to: "rashes" | "skinCancer", daysAgo: number) => {
    const sent = Date.now() - daysAgo * 24 * 60 * 60_000;
    const story = new CaseStory(demo.state, sent, "newphone", { to, patient: NHS_NUMBERS.usual }).write("?").send();
    // Sent in the past but claimed now, all three within moments; the order of the other two
    // therefore has to come from the time of sending.
    return story.at(Date.now()).claim().consultation.id;
  };
  const [older, newer, urgent] = [claimed("rashes", 40), claimed("rashes", 39), claimed("skinCancer", 1)];
  const { json } = await specialist.get("/api/specialist/dashboardFetchMoreData?fromType=Incomplete");
  const ids = (json.incompleteCases as { items: CaseListEntry[] }).items.map(({ id }) => id);
  // The specialist has other cases in the demonstration, so only the order of these three among
  // them is compared.
  expect(ids.filter((id) => [older, newer, urgent].includes(Number(id)))).toEqual([urgent, older, newer]);
  const home = (await specialist.get("/api/specialist/dashboardData?incompleteCases=true")).json;
  // The home shows the first two of the same order that the longer list has.
  expect((home.incompleteCases as { items: CaseListEntry[] }).items.map(({ id }) => id)).toEqual(ids.slice(0, 2));
});
