/*
 * Follows cases between a referrer and a specialist through the HTTP routes, with one browser
 * signed in for each on the same demonstration. Each test starts from a fresh one, but within a
 * test the steps build on each other: moving one changes the counters and lists that later lines
 * expect.
 */
import { beforeEach, expect, test } from "vitest";
import type { CaseCounters } from "../src/js/common/records/CaseCounters";
import type { CaseListEntry } from "../src/js/common/records/CaseRecord";
import { type Browser, startDemo } from "./testing";

let demo: Awaited<ReturnType<typeof startDemo>>;
let referrer: Browser;
let specialist: Browser;

beforeEach(async () => {
  demo = await startDemo();
  [referrer, specialist] = [demo.openBrowser(), demo.openBrowser()];
  await referrer.signIn("referrer");
  await specialist.signIn("specialist");
});

/**
 * `period` is the name of a query flag: "drafts" asks for `?drafts=true`. The limit of 50 leaves
 * room for a whole list in one answer, so that a search through it can find the case.
 */
async function list(browser: Browser, period: string): Promise<CaseListEntry[]> {
  const appId = browser === specialist ? "specialist" : "doctor";
  const { json } = await browser.get(`/consultation?${period}=true&appId=${appId}&max=50`);
  return json.cases as CaseListEntry[];
}

/** Awaiting response, unread, drafts: what the referrer's sidebar shows. */
async function sidebar(): Promise<(number | undefined)[]> {
  const { messages } = (await referrer.get("/user/stats?training=true")).json as CaseCounters;
  return [messages?.outstanding, messages?.unread, messages?.drafts];
}

/** Every step comes to the notice of both, and the counters follow. */
test("a written case goes from the referrer to the specialist and back, twice", async () => {
  // Counts the `stats` messages pushed to each of the two; other types on the same topic pass
  // uncounted.
  const noticed = { referrer: 0, specialist: 0 };
  for (const [who, browser] of Object.entries({ referrer, specialist })) {
    const { user } = (await browser.get("/user/current")).json as { user: { id: number } };
    demo.state.topics.subscribe(`/topic/users/${user.id}`, ({ type }) => {
      if (type === "stats") noticed[who as keyof typeof noticed] += 1;
    });
  }
  const [draft] = await list(referrer, "drafts");
  const id = String(draft?.id);
  // Posts one step for the case and tells what came of it. Some answers carry `success`, others a
  // `call`, and either can make `done`. `moved` compares with a copy taken before the step and
  // needs a new notice for both people, so false means that at least one of them got none.
  const step = async (browser: Browser, name: string, fields = {}) => {
    const before = { ...noticed };
    const { json, text } = await browser.post(`/consultation/${name}`, { id, ...fields });
    const moved = noticed.referrer > before.referrer && noticed.specialist > before.specialist;
    return { done: json.success ?? json.call !== undefined, moved, text };
  };
  const done = expect.objectContaining({ done: true, moved: true });
  const refused = expect.objectContaining({ done: false, moved: false });
  expect(await sidebar()).toEqual([2, 3, 2]);

  const answer = JSON.stringify({ id: 5110, value: "Sores near the eye." });
  // `post` sends the draft in the same request: drafts go from 2 to 1, and cases awaiting a
  // response from 2 to 3.
  expect(await step(referrer, "updateDraftText", { "inputForms[]": answer, post: "true" })).toEqual(done);
  expect(await sidebar()).toEqual([3, 3, 1]);
  expect((await list(specialist, "unclaimed")).find((each) => String(each.id) === id)).toMatchObject({
    request: { fieldValues: [{ value: "Sores near the eye." }] },
  });

  // A report needs a claim first, and once the case is claimed the referrer can no longer retract
  // it.
  expect(await step(specialist, "summary", { outcome: "1" })).toEqual(refused);
  expect(await step(specialist, "claim")).toEqual(done);
  expect(await step(specialist, "claim")).toMatchObject({ text: "claim the case repeatedly" });
  expect(await step(referrer, "retract")).toEqual(refused);

  // The field's id, 5130, is part of the parameter's name. The report takes the case from awaiting
  // (3 to 2) to unread (3 to 4).
  expect(await step(specialist, "summary", { outcome: "1", fields_5130: "Aciclovir today." })).toEqual(done);
  expect(await sidebar()).toEqual([2, 4, 1]);
  const [answered] = await list(referrer, "completed");
  expect(answered).toMatchObject({ summary: { readByRequester: false, outcome: { name: "Advice given" } } });
  expect(answered?.summary?.fieldValues).toMatchObject([{ value: "Aciclovir today." }]);

  expect(await step(referrer, "markAsRead")).toEqual(done);
  expect(await sidebar()).toEqual([2, 3, 1]);
  // Having been read does not take the case off this list; the rating does, from 8 to 7, and it
  // can be given once.
  expect(await list(referrer, "missingOutcomes")).toHaveLength(8);
  expect(await step(referrer, "rate", { rating: "4" })).toEqual(done);
  expect(await step(referrer, "rate", { rating: "5" })).toEqual(refused);
  expect(await list(referrer, "missingOutcomes")).toHaveLength(7);

  const reply = { questions: JSON.stringify(["The eye is red now."]) };
  // The question puts the case among those awaiting a response again, and a second one is refused
  // while the first is open. The earlier claim does not cover it: the specialist has to claim once
  // more before answering.
  expect(await step(referrer, "addAdditionalQuestions", reply)).toEqual(done);
  expect(await step(referrer, "addAdditionalQuestions", reply)).toEqual(refused);
  expect(await sidebar()).toEqual([3, 3, 1]);
  expect(await step(specialist, "answer", { outcomeId: "3" })).toEqual(refused);
  expect(await step(specialist, "claim")).toEqual(done);
  expect(await step(specialist, "answer", { outcomeId: "3" })).toEqual(done);
  expect(await sidebar()).toEqual([2, 4, 1]);
  expect((await list(referrer, "completed"))[0]).toMatchObject({
    clarified: false,
    request: {
      question: [{ question: "The eye is red now.", answer: [{ outcome: { name: "Outpatient appointment" } }] }],
    },
  });
});

test("a case that nobody has claimed is retracted, and the service sees it no more", async () => {
  const waiting = (await list(referrer, "outstanding")).find(
    ({ type, departmentId }) => type === "TEXT" && departmentId,
  );
  const address = `/consultation/case/${waiting?.id}`;
  expect((await specialist.get(address)).status).toBe(200);

  expect((await referrer.post("/consultation/retract", { id: String(waiting?.id) })).json.success).toBe(true);
  // The case still exists, so the service gets 403; after the deletion below even its referrer
  // gets 404.
  expect((await specialist.get(address)).status).toBe(403);
  expect((await list(referrer, "drafts")).map(({ id }) => id)).toContain(waiting?.id);

  expect((await referrer.post("/consultation/delete", { id: String(waiting?.id) })).json.success).toBe(true);
  expect((await referrer.get(address)).status).toBe(404);
});

// An open question takes the case off the completed list, and withdrawing the question brings it
// back.
test("a question that nobody has taken up is withdrawn, and the report counts again", async () => {
  const answered = (await list(referrer, "completed")).find(({ replyable }) => replyable);
  const id = String(answered?.id);
  const isAnswered = async () => (await list(referrer, "completed")).some((each) => String(each.id) === id);

  await referrer.post("/consultation/addAdditionalQuestions", { id, questions: '["And now?"]' });
  expect(await isAnswered()).toBe(false);
  expect((await referrer.post("/consultation/retractLastQuestion", { id })).json.success).toBe(true);
  expect(await isAnswered()).toBe(true);
});
