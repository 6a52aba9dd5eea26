/*
 * Runs the managers' inbox of one service against a demo server, with requests sent through
 * signed-in browsers as the pages would send them. Cases are mostly made by telling a CaseStory,
 * which writes straight into the demo's state, and are then listed, moved or opened over HTTP. The
 * checks look at the answers and, where these don't tell enough, at the state or at what is pushed
 * to the service's topic. Each test gets its own demo, so the expected numbers depend on the
 * demo's stock of cases and on what the test itself adds.
 */
import dayjs from "dayjs";
import { beforeEach, expect, test } from "vitest";
import type { AuditPage } from "../../../src/js/common/records/cases/AuditRecord";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { InboxListAnswer } from "../../../src/js/common/records/cases/ServiceInbox";
import { SHOWN_DATE } from "../../../src/js/common/utils/times/dates";
import { CaseStory } from "../../demo/CaseStory";
import { DAY, picture } from "../../demo/caseParts";
import { SERVICES } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { serviceTopic } from "../../state/topics";
import { type Browser, type Demo, startDemo } from "../../testing";

/**
 * Service 12 also stands in the paths of the list and the count and in the search for an unclaimed
 * case. All of them have to name the same service.
 */
const HAEMATOLOGY = "/api/admin/hospitals/1/departments/12";

let demo: Demo;
let manager: Browser;

// Starting afresh keeps the totals below stable: a case that one test adds or moves is never
// counted by another.
beforeEach(async () => {
  demo = await startDemo();
  manager = await demo.signedIn("inbox", "/services?id=12");
});

type Fields = Record<string, string>;

/**
 * Gives the whole answer, so that refusals can be checked by their status. The filter is spread
 * last, so a listType within it replaces the argument; the test of refused lists relies on this.
 */
const ask = (browser: Browser, listType: string, filter: Fields = {}) =>
  browser.post<InboxListAnswer>("/api/admin/getHospitalDepartmentCases/12", { listType, ...filter });
const list = async (listType: string, filter?: Fields) => (await ask(manager, listType, filter)).json;
/** Who holds a case as its manager sees it; undefined when the list has no such case. */
const holderIn = async (listType: string, searchKey: string) => {
  // Searching by the case's number leaves one case or none. A case without a specialist gives
  // "nobody", which keeps it apart from a case that isn't in the list at all.
  const [found] = (await list(listType, { searchKey })).cases;
  return found && (found.specialist?.name ?? "nobody");
};
/**
 * The fields of a request are text, so the numeric id is converted here.
 */
const idOf = (who: string) => String(demoPerson(demo.state, who).id);

function begin(type: "TEXT" | "CALL" = "TEXT"): CaseStory {
  return new CaseStory(demo.state, Date.now(), "fernhill", { patient: "9000003407", to: "anaemia", type });
}

// Each row holds a title, the filter and the number of cases that it leaves. The hours split the
// inbox without a gap: 168 is 7 × 24, and the 12 cases from there on and the 13 up to 167 make up
// the 25 of the first row. That row also shows that an unfinished date and empty selections narrow
// nothing. Cases added to the demo's stock for this service can change these numbers.
test.each<[string, Fields, number]>([
  ["everything, also while a date is half typed", { from: "01/01/2___", types: "", selectedPathwayIds: "" }, 25],
  ["what has waited for a week", { submissionStart: "168" }, 12],
  ["what has waited for less", { submissionEnd: "167" }, 13],
  ["what was written", { "types[]": "DEVEDUDE" }, 25],
  ["calls", { "types[]": "CALL" }, 0],
  ["a pathway's, and what was sent to the service itself", { "selectedPathwayIds[]": "1203" }, 8],
  ["a referrer's", { searchKey: "lydia" }, 25],
  ["a patient's, by their number", { searchKey: "900 000 3407" }, 3],
])("the shared inbox shows %s", async (_what, filter, count) => {
  expect((await list("shared", filter)).count).toBe(count);
});

test("lists come in pages, in the order that was asked for, with all pathways that are on offer", async () => {
  // The page starts behind the last case of this pathway, so it is empty. The three pathways come
  // nevertheless: neither the page nor the chosen pathway narrows what is on offer.
  const { cases, pathways } = await list("shared", { offset: "20", max: "10", "selectedPathwayIds[]": "1201" });
  expect([cases.length, pathways.length]).toEqual([0, 3]);
  const first = async (listType: string, sortBy: string) => (await list(listType, { sortBy })).cases[0];
  expect((await first("shared", "urgent"))?.triageHubUrgent).toBe(true);
  // By dateCreated the shared list starts with its oldest case, by latestCase with its newest.
  // Should the latter be missing, the 0 makes the comparison fail instead of letting it pass.
  const [oldest, latest] = [await first("shared", "dateCreated"), await first("shared", "latestCase")];
  expect(oldest?.postedDate).toBeLessThan(latest?.postedDate ?? 0);
  // The same dateCreated that puts the oldest first in the shared list puts the latest completion
  // first here.
  const completed = (await list("completed", { sortBy: "dateCreated" })).cases.map(
    ({ completedDate }) => completedDate,
  );
  // The sorted copy leaves the received order untouched, so this compares the two. Subtracting a
  // from b sorts downwards.
  expect(completed).toEqual(completed.toSorted((a, b) => Number(b) - Number(a)));
});

test("what was completed is found by the day on which it was, not by the one on which it came", async () => {
  const days = [Date.now() - 2 * DAY, Date.now()].map((time) => dayjs(time).format(SHOWN_DATE));
  const story = new CaseStory(demo.state, Date.now() - 2 * DAY, "fernhill", { patient: "9000003407", to: "anaemia" });
  // The story is sent two days ago, and its clock is set to now before the answer. Its day of
  // arrival and its day of completion therefore differ, which the two searches need.
  const { id } = story.write("How much iron?").send().at(Date.now()).answer("One tablet.").consultation;
  // The same day as start and end covers that whole day. With the case's number as search key, the
  // count can only be 0 or 1.
  const found = days.map(
    async (day = "") => (await list("completed", { from: day, to: day, searchKey: String(id) })).count,
  );
  expect(await Promise.all(found)).toEqual([0, 1]);
});

/**
 * The last three are in no row's list of allowed people below, so they have to get a 403 for every
 * request.
 */
const PEOPLE = ["inbox", "observer", "releases", "auditor", "haematologist", "fernhill", "manager"];
const count = (browser: Browser) =>
  browser.post("/api/admin/getHospitalDepartmentCasesCount/12", { listType: "shared" });
const move = (browser: Browser) =>
  browser.post("/consultation/assign", { id: unclaimed(), specialistId: idOf("clots") });
/**
 * Looks into the state instead of asking for a list, because some of the people who try to move a
 * case may not list any.
 */
const unclaimed = () => {
  const found = demo.state.cases.list().find((each) => each.isUnclaimed && each.choice?.service.id === 12);
  return String(found?.id);
};

// Each row names the people who get a 200; the others must get a 403. The observer may do what the
// inbox's manager may, except for moving cases.
test.each<[what: string, request: (browser: Browser) => Promise<{ status: number }>, allowed: string[]]>([
  ["list the shared inbox", (browser) => ask(browser, "shared"), ["inbox", "observer"]],
  ["list the worklist", (browser) => ask(browser, "worklist"), ["inbox", "observer"]],
  ["list what goes through e-RS", (browser) => ask(browser, "ers"), ["inbox", "observer", "releases"]],
  ["count the cases", count, ["inbox", "observer", "releases"]],
  ["read who moved them", (browser) => browser.post(`${HAEMATOLOGY}/caseAudits`), ["inbox", "observer", "auditor"]],
  ["read who released them", (browser) => browser.post(`${HAEMATOLOGY}/audits`), ["inbox", "observer", "releases"]],
  ["move them", move, ["inbox"]],
])("who may %s", async (_what, request, allowed) => {
  // Everybody asks at the same time. Promise.all keeps the order of PEOPLE, and with the name
  // beside each status a failure shows whom it concerns.
  const answers = PEOPLE.map(async (who) => [who, (await request(await demo.signedIn(who))).status]);
  expect(await Promise.all(answers)).toEqual(PEOPLE.map((who) => [who, allowed.includes(who) ? 200 : 403]));
});

test("whoever finds a case in a list opens it, with its files, and no other", async () => {
  const { id, folder } = begin().write("Is this purpura?").send().consultation;
  const file = demo.state.folders.store(folder, picture("Shin.svg", "#e6bfa8", "#a8453a"), {});
  const clerk = await demo.signedIn("releases");
  const open = async (browser: Browser, address: string) => (await browser.get(address)).status;
  const record = (caseId: unknown) => `/api/admin/getConsultationByHospitalDepartment/${caseId}`;
  // Behind each browser stand two statuses: first for the case's record, then for its file. They
  // can differ, as the auditor's do.
  for (const [browser, ...answers] of [
    [await demo.signedIn("observer"), 200, 200],
    [clerk, 403, 403],
    // Finds the file itself in the service's library.
    [await demo.signedIn("auditor"), 403, 200],
  ] as const) {
    const picked = `/consultation/patientFile?folderId=${folder.id}&fileId=${file.record.id}`;
    expect([await open(browser, record(id)), await open(browser, picked)]).toEqual(answers);
  }
  // The clerk who was just refused can open a case from the one list that is open to them, so the
  // refusal was about that case and not about the address.
  const [referral] = (await ask(clerk, "ers")).json.cases;
  expect([await open(clerk, record(referral?.id)), await open(clerk, record(9))]).toEqual([200, 404]);
});

test("a manager gives a case to one specialist, then to another, and takes it back", async () => {
  const id = String(begin().write("How much iron?").send().consultation.id);
  const ewan = await demo.signedIn("haematologist", "/specialist?id=12");
  // Gives the outcome if the answer has one, otherwise the status. So false means that a permitted
  // step didn't take place, while 400 or 403 means that the request was refused.
  const give = async (step: "assign" | "reassign", who: string) => {
    const { status, json } = await manager.post(`/consultation/${step}`, { id, specialistId: idOf(who) });
    return json.success ?? status;
  };
  const pushed: unknown[] = [];
  // Subscribed before the first step, so that every push of this test is collected for the count
  // at its end.
  demo.state.topics.subscribe(serviceTopic(SERVICES.haematology.id), ({ originator }) => void pushed.push(originator));

  expect(await give("assign", "specialist")).toBe(400);
  expect(await give("assign", "haematologist")).toBe(true);
  // Clicked twice.
  expect(await give("assign", "haematologist")).toBe(true);
  expect([await holderIn("shared", id), await holderIn("worklist", id)]).toEqual([undefined, "Ewan Sinclair"]);
  // A colleague was quicker.
  expect(await give("assign", "clots")).toBe(false);

  // Saving a draft works for the holder alone, which makes it a probe for whether Ewan still has
  // the case.
  const save = async () => (await ewan.post("/consultation/draft", { id })).json.success;
  expect(await save()).toBe(true);
  expect(await give("reassign", "clots")).toBe(true);
  expect([await holderIn("worklist", id), await save()]).toEqual(["Rosa Delgado", false]);

  expect((await ewan.post("/consultation/release", { id })).status).toBe(403);
  expect((await manager.post("/consultation/release", { id })).json.success).toBe(true);
  expect([await holderIn("shared", id), await holderIn("worklist", id)]).toEqual(["nobody", undefined]);
  // Four of the manager's steps answered true: two assignments, with the second click among them,
  // one reassignment and one release. Refused steps and saved drafts push nothing.
  expect(pushed).toEqual(Array(4).fill(Number(idOf("inbox"))));
});

test("what a specialist has written is there again when a case comes back to them, until somebody has answered", async () => {
  const story = begin().write("Is it the spleen?").send();
  const { consultation } = story;
  const id = String(consultation.id);
  // A release names no specialist; spreading undefined then adds no field.
  const moved = async (step: string, who?: string) =>
    (await manager.post(`/consultation/${step}`, { id, ...(who && { specialistId: idOf(who) }) })).json.success;
  const [ewan, rosa] = [await demo.signedIn("haematologist"), await demo.signedIn("clots")];
  const write = async (browser: Browser, outcomeDate: string) =>
    (await browser.post("/consultation/draft", { id, outcomeDate })).json.success;
  const written = async (browser: Browser) => {
    const { call } = (await browser.get(`/consultation/call?id=${id}`)).json as { call: CaseRecord };
    return call.draftSummary?.outcomeDate;
  };

  expect([await moved("assign", "haematologist"), await write(ewan, "01/02/2030")]).toEqual([true, true]);
  // Drafts are kept for each person. Rosa doesn't see what Ewan wrote, and he no longer gets it
  // himself while she holds the case.
  expect([await moved("reassign", "clots"), await written(rosa), await written(ewan)]).toEqual([
    true,
    undefined,
    undefined,
  ]);
  expect([await write(rosa, "02/03/2030"), await moved("release")]).toEqual([true, true]);
  expect([await written(rosa), await written(ewan)]).toEqual([undefined, undefined]);

  // Ewan's date returns with his claim, although Rosa has written hers in between. Hers returns in
  // the next step, since it was the manager who had taken the case from her.
  expect((await ewan.post("/consultation/claim", { id })).status).toBe(200);
  expect([await written(ewan), await written(rosa)]).toEqual(["01/02/2030", undefined]);
  expect([await moved("reassign", "clots"), await written(rosa)]).toEqual([true, "02/03/2030"]);

  // By their own wish they give it up.
  expect((await rosa.post("/consultation/release", { id })).json.success).toBe(true);
  expect([await moved("assign", "clots"), await written(rosa)]).toEqual([true, undefined]);

  // Once the first question is answered, a kept draft is out of date. Ewan's claim of the second
  // question must not bring back his 01/02/2030.
  story.by("clots").answer("It is.").ask("And the liver?");
  expect((await ewan.post("/consultation/claim", { id })).status).toBe(200);
  expect(consultation.exchange.draft, "it was about the first question").toBeUndefined();
});

test("while people talk, their case stays where it is", async () => {
  const story = begin("CALL").call().claim();
  const id = String(story.consultation.id);
  // The release comes second, because a reassignment needs somebody who holds the case.
  const steps = async () => {
    const moved = await manager.post("/consultation/reassign", { id, specialistId: idOf("clots") });
    return [moved.json.success, (await manager.post("/consultation/release", { id })).json.success];
  };
  expect(await steps()).toEqual([false, false]);
  story.hangUp();
  expect(await steps()).toEqual([true, true]);
});

test("no case is given to somebody whose account is closed", async () => {
  const { consultation } = begin().write("Stop the aspirin?").send();
  // Set in the state after the case was sent. The account itself can still be found, so the 400
  // comes from its being closed.
  demoPerson(demo.state, "clots").barred = "accountDisabled";
  const answer = await manager.post("/consultation/assign", {
    id: String(consultation.id),
    specialistId: idOf("clots"),
  });
  expect([answer.status, consultation.specialist]).toEqual([400, undefined]);
});

test("the audit trail tells who moved a case to whom, and is searched by its number, by people and by days", async () => {
  const { consultation } = begin().write("Stop the aspirin?").send();
  const id = String(consultation.id);
  await manager.post("/consultation/assign", { id, specialistId: idOf("clots") });
  await manager.post("/consultation/release", { id });
  const audits = async (fields: Fields) => (await manager.post<AuditPage>(`${HAEMATOLOGY}/caseAudits`, fields)).json;

  // The count covers all entries that were found, not just the page: two items come, five exist.
  // The newest is first, so the release precedes the assignment.
  const { items, count: found } = await audits({ searchKey: id, max: "2" });
  expect(found).toBe(5);
  expect(items).toMatchObject([
    { event: "specialist_release_case", user: { email: "inbox@vornalix.test" }, payload: { caseId: id } },
    { event: "specialist_redirect_case", payload: { caseId: id, specialist: "Rosa Delgado" } },
  ]);
  // The set folds the entries into their distinct users. It would be empty if nothing were found,
  // so this also proves that there are some.
  const byManager = (await audits({ searchKey: "oyelaran" })).items.map(({ user }) => user?.email);
  expect(new Set(byManager)).toEqual(new Set(["inbox@vornalix.test"]));
  expect((await audits({ searchKey: id, to: "01/01/2020" })).count).toBe(0);
});

// These fields reach the route through the spread in ask. "a week" becomes NaN as a number, which
// fails the check for zero or more.
test.each<Fields>([{ listType: "everything" }, { listType: "shared", sortBy: "name" }, { submissionStart: "a week" }])(
  "a list is refused for %j",
  async (fields) => {
    expect((await ask(manager, "shared", fields)).status).toBe(400);
  },
);
