/*
 * Follows a draft between a GP of practice 6 and the practice's secretaries: handed over, claimed,
 * returned, completed, sent and taken back. Each test starts with one written but unsent draft and
 * two browsers, the GP's and a secretary's. The short helpers act on that draft and mostly return
 * the status, while listsOf tells in which lists somebody finds it. A browser has to read the
 * draft before it saves over another person's change, hence the calls of read between the steps.
 */
import { beforeEach, expect, test } from "vitest";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { NewCall } from "../../../src/js/common/records/cases/NewCall";
import { CaseStory } from "../../demo/CaseStory";
import { picture } from "../../demo/caseParts";
import { ORGANISATIONS } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import type { Case } from "../../state/cases/Case";
import { type Browser, type Demo, startDemo } from "../../testing";

const DRAFTS = "/api/admin/practices/6/drafts";

/**
 * Set anew before each test. The helpers look at draft when they are called, so a test may put
 * another case in its place.
 */
let demo: Demo;
let gp: Browser;
let secretary: Browser;
let draft: Case;

beforeEach(async () => {
  demo = await startDemo();
  gp = await demo.signedIn("granarygp", "/doctor?id=6");
  secretary = await demo.signedIn("letters", "/practices?id=6");
  draft = new CaseStory(demo.state, Date.now(), "granarygp", { patient: "9000003601", to: "diabetes" }).write(
    "Which insulin?",
  ).consultation;
});

/**
 * Claims the draft or gives it back, and returns the status, so that a refusal can be compared
 * like a success.
 */
const step = async (browser: Browser, name: "secretary" | "undoSecretary") =>
  (await browser.post(`${DRAFTS}/${draft.id}/${name}`)).status;
const read = async (browser: Browser) => (await browser.get<NewCall>(`/consultation/readDraft/${draft.id}`)).json;
/**
 * Writes the value into the draft's first field. By default no review by a secretary is asked for;
 * the further fields come last and can override that.
 */
const save = async (browser: Browser, value: string, fields = {}) => {
  const id = draft.fieldValues[0]?.field.id;
  const answer = { "inputForms[]": JSON.stringify({ id, value }), requiresSecretarialReview: "" };
  return (await browser.post("/consultation/saveDraft", { id: String(draft.id), ...answer, ...fields })).status;
};
/**
 * Passes the draft to the secretaries with a changed text. Until this is done, they neither find
 * it nor can claim it.
 */
const handOver = () => save(gp, "Which insulin now?", { requiresSecretarialReview: "true", sendSecretary: "true" });

/** The lists in which a secretary finds the draft. */
async function listsOf(browser: Browser): Promise<string[]> {
  const queries = {
    waiting: "assigned=false",
    own: "assigned=true&mineAssignedDrafts=true&sent=false",
    sent: "sent=true",
  };
  // Each query gives its name or nothing. The results keep the order of the queries, however the
  // answers arrive, so the lists can be compared as they are.
  const found = Object.entries(queries).map(async ([name, query]) => {
    const { items } = (await browser.get(`${DRAFTS}?${query}&max=99`)).json as { items: CaseRecord[] };
    return items.some(({ id }) => id === draft.id) ? [name] : [];
  });
  return (await Promise.all(found)).flat();
}

test("a secretary claims a GP's draft, hands it back, and another one completes and sends it", async () => {
  const colleague = await demo.signedIn("typist", "/practices?id=6");
  // Before the handover the draft is in none of the lists, and a claim is refused.
  expect([await listsOf(secretary), await step(secretary, "secretary")]).toEqual([[], 400]);
  await handOver();
  expect(await listsOf(secretary)).toEqual(["waiting"]);
  // Twice: in a second tab.
  expect([await step(secretary, "secretary"), await step(secretary, "secretary")]).toEqual([200, 200]);
  expect([await listsOf(secretary), await listsOf(colleague)]).toEqual([["own"], []]);
  // While one secretary holds the draft, a colleague can neither claim it nor give it back in the
  // other's name. The statuses differ: 400 for the claim, 403 for the return.
  expect([await step(colleague, "secretary"), await step(colleague, "undoSecretary")]).toEqual([400, 403]);
  expect(await step(secretary, "undoSecretary")).toBe(200);
  expect(await step(colleague, "secretary")).toBe(200);

  // The colleague has not opened the draft yet and must do so before the save can count as made
  // from the present text.
  await read(colleague);
  expect(await save(colleague, "Which insulin, and how often?")).toBe(200);
  const file = new File([new Uint8Array(picture("Diary.svg", "#fff", "#333").bytes)], "Diary.svg", {
    type: "image/svg+xml",
  });
  const upload = { folderId: String(draft.folder.id), nhsNumber: "9000003601", file };
  const attach = async (browser: Browser) =>
    (await browser.upload("/consultation/uploadFileToPatientFolder", upload)).status;
  // Files follow the claim: the colleague who holds the draft may add one, the secretary who gave
  // it back may not.
  expect([await attach(colleague), await attach(secretary)]).toEqual([200, 403]);
  // Holding a draft allows completing it, but not deleting it.
  const deletion = await colleague.post("/consultation/delete", { id: String(draft.id) });
  expect(deletion.status).toBe(403);

  const { json } = await colleague.post("/consultation/submitDraft", { id: String(draft.id) });
  expect(json.call).toMatchObject({
    draft: false,
    secretary: { name: "Pavel Horak" },
    doctor: { name: "Yasmin Qureshi" },
  });
  expect(await listsOf(colleague)).toEqual(["sent"]);
  // Sending ends the claim, though the case goes on naming its secretary.
  expect(draft.isUnclaimed).toBe(true);
});

test("a secretary who opens a claimed draft on the GPs' page returns it from there, too", async () => {
  await handOver();
  await step(secretary, "secretary");
  await read(secretary);
  // Saves the text and gives up the claim in one request, while the draft still asks for a
  // secretary.
  const fields = { requiresSecretarialReview: "true", unClaimDraftCase: "true" };
  expect(await save(secretary, "Which insulin, and when?", fields)).toBe(200);
  expect(await listsOf(secretary)).toEqual(["waiting"]);
});

test.each([
  ["have begun for a GP", "granarygp", "letters"],
  ["make of a patient's answers", "letters", undefined],
])("an assistant finds what they %s among the drafts that wait, and nobody else does", async (_what, by, helper) => {
  // The assistant is the secretary's browser under another name, so both rows are about the same
  // person.
  const [assistant, colleague] = [secretary, await demo.signedIn("typist", "/practices?id=6")];
  const story = new CaseStory(demo.state, Date.now(), by, {
    patient: "9000003601",
    to: "diabetes",
    assistant: helper,
  });
  // Takes the place of the draft made before the test, so that the helpers act on this one.
  draft = story.write("Which insulin?").consultation;
  await read(assistant);
  // Kept for later without asking for a secretary's review. That is why the colleague does not see
  // it, while the assistant does.
  const keep = { requiresSecretarialReview: "false", saveDraft: "true" };
  expect(await save(assistant, "Which insulin now?", keep)).toBe(200);
  expect([await listsOf(assistant), await listsOf(colleague)]).toEqual([["waiting"], []]);
  expect([await step(colleague, "secretary"), await step(assistant, "secretary")]).toEqual([400, 200]);
  expect([await listsOf(assistant), await listsOf(colleague)]).toEqual([["own"], []]);
  // Once claimed and given back, it is like any other draft that waits, and the colleague finds
  // it, too.
  await step(assistant, "undoSecretary");
  expect(await listsOf(colleague)).toEqual(["waiting"]);
});

test("of two who write, the one who began from an older text is refused", async () => {
  await handOver();
  await step(secretary, "secretary");
  await read(secretary);
  // The secretary has read the draft since claiming it, the GP has not, so the GP's text is
  // refused and the secretary's is kept.
  expect([await save(gp, "Typed on"), await save(secretary, "Corrected")]).toEqual([400, 200]);
  await read(gp);
  // One reading is enough for several saves in a row: one's own save does not make one's text an
  // older one.
  expect([await save(gp, "Corrected again"), await save(gp, "And again")]).toEqual([200, 200]);
  // The secretary's text is now the older one. The value is checked as well, to show that a
  // refused save leaves nothing behind.
  expect([await save(secretary, "Overwritten"), draft.fieldValues[0]?.value]).toEqual([400, "And again"]);
});

test("what a GP saves for later leaves the secretaries' list, but not the hands of one who is at work on it", async () => {
  const keep = () => save(gp, "Later", { requiresSecretarialReview: "false", saveDraft: "true" });
  await handOver();
  await keep();
  // Nobody had claimed the draft, so the GP's save takes it off the list.
  expect(await listsOf(secretary)).toEqual([]);
  await handOver();
  await step(secretary, "secretary");
  await read(gp);
  await keep();
  // The same save after a claim leaves the draft with its secretary.
  expect(await listsOf(secretary)).toEqual(["own"]);
});

test("a claimed draft that its GP sends counts as the GP's own, also when it is taken back", async () => {
  await handOver();
  await step(secretary, "secretary");
  await read(gp);
  expect((await gp.post("/consultation/submitDraft", { id: String(draft.id) })).status).toBe(200);
  // It is not among the secretary's sent ones either, because the GP sent it.
  expect(await listsOf(secretary)).toEqual([]);
  await gp.post("/consultation/retract", { id: String(draft.id) });
  // Taking it back makes it a draft again but does not bring the former claim back.
  expect([draft.stage, await listsOf(secretary)]).toEqual(["draft", []]);
});

// The last column holds the lists in which the taker finds the draft afterwards. A secretary gets
// it as their own, whoever sent it; the GP finds it in none of them.
test.each([
  ["a secretary", "typist", "another one", "letters", ["own"]],
  ["a secretary", "typist", "the GP", "granarygp", ["own"]],
  ["the GP, who may complete drafts, too,", "granarygp", "a secretary", "letters", []],
])("%s (%s) who takes back what %s (%s) has sent goes on with it alone", async (_who, who, _whose, sentBy, lists) => {
  const rights = { canManageDraftCases: true };
  // Gives the GP the right to complete drafts. The empty lists of that row then come from the GP
  // being the draft's own, not from a right that is missing.
  if (who === "granarygp") demo.state.memberships.change(draft.requester, ORGANISATIONS.granaryRoad, { rights });
  const taker = await demo.signedIn(who, "/practices?id=6");
  // The secretary must be handed the draft and claim it before sending it. The GP sends it
  // straight away.
  if (sentBy === "letters") {
    await handOver();
    await step(secretary, "secretary");
  }
  const id = String(draft.id);
  const sender = await demo.signedIn(sentBy);
  await read(sender);
  expect((await sender.post("/consultation/submitDraft", { id })).json.call).toMatchObject({ draft: false });
  expect((await taker.post("/consultation/retract", { id })).json.success).toBe(true);
  // The secretary who sent it no longer finds it in any list, as it now belongs to the one who
  // took it back.
  expect([await listsOf(taker), await listsOf(secretary)]).toEqual([lists, []]);
  const told = demo.state.outbox.list().filter(({ subject }) => subject === `Case ${id} has been retracted`);
  // The GP is told when somebody else takes the case back, and gets no message about doing so
  // themselves.
  expect(told.map(({ to }) => to)).toEqual(who === "granarygp" ? [] : ["granarygp@vornalix.test"]);
  await read(gp);
  // The GP can still write in the draft after reading it, also while a secretary holds it.
  expect(await save(gp, "Which insulin, and when?")).toBe(200);
});

test("what a manager takes back who finishes no drafts waits for the secretaries, and for its GP", async () => {
  await read(gp);
  const id = String(draft.id);
  await gp.post("/consultation/submitDraft", { id });
  const manager = await demo.signedIn("granary");
  expect((await manager.post("/consultation/retract", { id })).json.success).toBe(true);
  // The manager does not become its holder, so the draft goes to the list that waits.
  expect(await listsOf(secretary)).toEqual(["waiting"]);
  await read(gp);
  expect(await save(gp, "Which insulin, and when?")).toBe(200);
});

test("a draft waits for the others once its secretary has left, or for its GP alone", async () => {
  await handOver();
  await step(secretary, "secretary");
  // The membership ends while the claim still stands. The draft must not stay with somebody who
  // can no longer work on it.
  demo.state.memberships.retire(demoPerson(demo.state, "letters"), ORGANISATIONS.granaryRoad);
  const colleague = await demo.signedIn("typist");
  expect(await listsOf(colleague)).toEqual(["waiting"]);
  await read(gp);
  await save(gp, "Mine again", { requiresSecretarialReview: "false", saveDraft: "true" });
  // The departed secretary's claim does not hold the draft in the list, so the GP's save for later
  // takes it away from the others.
  expect(await listsOf(colleague)).toEqual([]);
  await handOver();
  // Handed over again, it can be claimed by the colleague in spite of the earlier claim.
  expect(await step(colleague, "secretary")).toBe(200);
});
