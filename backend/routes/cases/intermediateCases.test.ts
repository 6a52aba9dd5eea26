/*
 * Checks over HTTP how the members of a service share its cases: what the inbox, the own and the
 * completed tables show, and how appointments, assignees, claims and releases move a case between
 * them. Each test gets a newly started demo with two sessions, morag and karim, so that a case
 * which leaves one person's table can be looked for in the other's. Tables are read through list
 * and cases altered through change, while CaseStory and demo.state prepare what a test needs
 * beforehand.
 */
import dayjs from "dayjs";
import { beforeEach, expect, test } from "vitest";
import type {
  IntermediateTabAnswer,
  IntermediateTabFilter,
} from "../../../src/js/common/records/cases/IntermediateCases";
import type { ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import { CaseStory } from "../../demo/CaseStory";
import { eastvaleReferrer } from "../../demo/eastvalePatients";
import { SERVICES } from "../../demo/organisations";
import { demoPerson } from "../../demo/people";
import { followLeavers } from "../../state/people/leavers";
import { type Browser, type Demo, startDemo } from "../../testing";

let demo: Demo;
let morag: Browser;
let karim: Browser;

beforeEach(async () => {
  demo = await startDemo();
  // Promise.all keeps the order of the names, whichever sign-in ends first, so morag is the
  // session of "triage" and karim that of "headaches".
  [morag, karim] = await Promise.all(["triage", "headaches"].map((who) => demo.signedIn(who, "/specialist")));
});

/**
 * The filter travels as JSON in the query. Neurology is the default service, and fields are spread
 * after it, so a test could name another one.
 */
async function list(browser: Browser, tab: string, fields: Partial<IntermediateTabFilter> = {}) {
  const filter = JSON.stringify({ departmentId: SERVICES.neurology.id, ...fields });
  const { json } = await browser.get(`/api/specialist/${tab}?filter=${encodeURIComponent(filter)}`);
  return json as IntermediateTabAnswer;
}

/**
 * Sends just the fields it is given: the route leaves alone what isn't in the body, but takes an
 * empty value as an order to clear it.
 */
const change = async (browser: Browser, id: unknown, fields: Record<string, string>) =>
  (await browser.post(`/specialistDashboard/updateConsultation/${id}`, fields)).status;
const idOf = (who: string) => demoPerson(demo.state, who).id;
const day = (offset: number) => dayjs().add(offset, "day").format("DD/MM/YYYY");

// For specialists, null sets no limit, an empty list matches nothing and 0 stands for cases
// without an assignee. The number expected is the count of all matches, not of one page: 9 without
// limits, though a page holds eight. Dates that are only half typed must not narrow the list,
// hence 9 again in the last row.
test.each<[string, Partial<IntermediateTabFilter>, number]>([
  ["everything", { selectedSpecialistIds: null, selectedPathwayIds: null }, 9],
  ["nobody's", { selectedSpecialistIds: [] }, 0],
  ["what nobody has, under any choice of members", { selectedSpecialistIds: [0] }, 6],
  ["a triage hub's", { selectedPathwayIds: ["101_1011"] }, 2],
  ["those without an appointment", { isBooking: false }, 7],
  ["a patient's, by their number", { searchKey: "900 000 3288" }, 1],
  ["a referrer's", { searchKey: "imran sh" }, 4],
  ["those since yesterday", { from: day(-1), to: null }, 4],
  ["those of a time past", { from: day(-30), to: day(-5) }, 1],
  ["everything as long as a date is half typed", { from: "01/01/2___", to: "0_/__/____" }, 9],
])("the shared inbox shows %s", async (_what, filter, count) => {
  expect((await list(morag, "inboxCases", filter)).count).toBe(count);
});

test("a page holds eight cases, the oldest or the urgent ones first", async () => {
  const { items, pathways, specialists } = await list(morag, "inboxCases");
  // The second map builds an array of its own; sort works in place and would otherwise reorder the
  // very list that is being checked.
  expect(items.map(({ postedDate }) => postedDate)).toEqual(items.map(({ postedDate }) => postedDate).sort());
  expect([items.length, pathways.length, specialists.length]).toEqual([8, 3, 3]);
  // Nine cases are in the inbox, so skipping eight leaves one.
  expect((await list(morag, "inboxCases", { offset: 8 })).items).toHaveLength(1);
  const urgent = (await list(morag, "inboxCases", { sortByUrgent: true })).items;
  // Two cases are urgent; the third place shows that the others follow after them.
  expect(urgent.map(({ triageHubUrgent }) => triageHubUrgent).slice(0, 3)).toEqual([true, true, false]);
});

test("a call-back that waits comes first in every order", async () => {
  const patient = "9000003210";
  // Sent just now, this case would stand last among the oldest first, so its first place can only
  // come from the waiting call-back.
  const story = new CaseStory(demo.state, Date.now(), eastvaleReferrer(patient), {
    patient,
    to: "headache",
    type: "CALL",
  }).call(true);
  const { id } = story.consultation;
  const first = async (tab: string, sortByUrgent = false) => (await list(morag, tab, { sortByUrgent })).items[0]?.id;
  expect([await first("inboxCases"), await first("inboxCases", true)]).toEqual([id, id]);
  // Claiming moves the case from the inbox to the own table, where the same precedence has to
  // hold.
  await morag.post("/consultation/claim", { id: String(id) });
  expect([await first("myCases"), await first("myCases", true)]).toEqual([id, id]);
});

test("a case that was sent before the service passed cases on can be assigned, too", async () => {
  const dermatology = "/api/admin/hospitals/1/departments/1";
  const story = new CaseStory(demo.state, Date.now(), "granarygp", { patient: "9000003601", to: "rashes" });
  const { consultation } = story.write("Itchy?").send();
  const lead = await demo.signedIn("lead", "/specialist?id=1");
  const assign = () => change(lead, consultation.id, { assigneeId: String(idOf("specialist")) });
  // Refused because dermatology passes its cases on to nobody yet.
  expect(await assign()).toBe(400);
  const manager = await demo.signedIn("manager", "/services?id=1");
  // Gives the service its list of services to pass cases on to. The case was sent earlier, so the
  // next attempt succeeds only if the route looks at the service as it is now and not as it was at
  // the sending.
  await manager.post(`${dermatology}/updateIntermediateService`, { "serviceIds[]": "2" });
  expect(await assign()).toBe(200);
  expect(consultation.assignee?.id).toBe(idOf("specialist"));
});

test("appointment and assignee are changed one by one, and only the assignee claims the case", async () => {
  // The fallback id of 0 satisfies the types when the search finds nothing; the first change would
  // then fail the test.
  const [{ id } = { id: 0 }] = (await list(morag, "inboxCases", { searchKey: "Yusuf Demir" })).items;
  const find = async (browser: Browser, tab: string) => (await list(browser, tab)).items.find((item) => item.id === id);

  expect(await change(morag, id, { dateAppointment: "2030-02-28" })).toBe(200);
  // Sent as a request of its own, without the appointment, which has to survive it: both values
  // are expected together below.
  expect(await change(morag, id, { assigneeId: String(idOf("headaches")) })).toBe(200);
  const arranged = { dateAppointment: "28/02/2030", assignee: { name: "Karim Nasser" } };
  expect(await find(morag, "inboxCases")).toMatchObject(arranged);
  // An assigned case already stands in the assignee's own table before the claim, while the inbox
  // still shows it to the others.
  expect(await find(karim, "myCases")).toMatchObject(arranged);

  // February has no 30th, so the day is refused although its form is right.
  expect(await change(morag, id, { dateAppointment: "2030-02-30" })).toBe(400);
  // This person doesn't answer for neurology, so the case can't be assigned to them.
  expect(await change(morag, id, { assigneeId: String(idOf("specialist")) })).toBe(400);
  const administrator = await demo.signedIn("users", "/vornalixAdmin");
  // Posting to the status of the account takes away its right to be assigned cases, as the next
  // request shows.
  await administrator.post(`/api/admin/users/${idOf("seizures")}/status`);
  expect(await change(morag, id, { assigneeId: String(idOf("seizures")) })).toBe(400);
  expect((await morag.post("/consultation/claim", { id: String(id) })).text).toBe("case cannot be claimed");
  expect((await karim.post("/consultation/claim", { id: String(id) })).status).toBe(200);
  expect(await find(morag, "inboxCases")).toBeUndefined();

  // An empty date clears the appointment; the assignee isn't in the body and therefore stays.
  expect(await change(karim, id, { dateAppointment: "" })).toBe(200);
  expect(await find(karim, "myCases")).toMatchObject({ dateAppointment: "", assignee: { name: "Karim Nasser" } });
  // Karim holds the case by now. Assigning it to Morag takes it out of his table and puts it
  // straight into hers.
  expect(await change(karim, id, { assigneeId: String(idOf("triage")) })).toBe(200);
  expect(await find(karim, "myCases")).toBeUndefined();
  expect(await find(morag, "myCases")).toMatchObject({ assignee: { name: "Morag Lennox" } });
});

test("whoever holds no case can be removed: what was assigned to them is everybody's again", async () => {
  const neurology = "/api/admin/hospitals/2/departments/10";
  // Managing the members of the service takes an administrator, which Morag becomes here for the
  // requests on its specialists.
  demo.state.memberships.change(demoPerson(demo.state, "triage"), SERVICES.neurology, { roles: { isAdmin: true } });
  const story = (words: string) =>
    new CaseStory(demo.state, Date.now(), eastvaleReferrer("9000003210"), { patient: "9000003210", to: "headache" })
      .write(words)
      .send().consultation;
  // Both cases get assigned to Karim but he claims only the first, which separates holding a case
  // from merely being assigned one.
  const [held, assigned] = [story("Is it the tablets?"), story("Or the screen?")];
  for (const { id } of [held, assigned]) await change(morag, id, { assigneeId: String(idOf("headaches")) });
  await karim.post("/consultation/claim", { id: String(held.id) });
  const remove = async () => (await morag.delete(`${neurology}/specialists/${idOf("headaches")}`)).status;
  const isRemovable = async () => {
    const { department } = (await morag.get<{ department: ServiceRecord }>(neurology)).json;
    return department.specialists?.find(({ id }) => id === idOf("headaches"))?.canRemove;
  };
  // The array is evaluated from left to right, so the flag is read before the removal is tried.
  // After a successful removal Karim would no longer be among the specialists and the flag would
  // be undefined.
  expect([await isRemovable(), await remove()]).toEqual([false, 400]);

  // Goes through all cases of the demo, since any other one that Karim holds would block his
  // removal just as well.
  for (const { id, specialist } of demo.state.cases.list()) {
    if (specialist?.id === idOf("headaches")) await karim.post("/consultation/release", { id: String(id) });
  }
  expect([await isRemovable(), await remove()]).toEqual([true, 200]);
  // Has to run before the claim: a case that is assigned to somebody else can't be claimed, and
  // this case was still assigned to Karim when he was removed.
  followLeavers(demo.state);
  expect((await morag.post("/consultation/claim", { id: String(assigned.id) })).status).toBe(200);
});

test("whoever only administers the service is nobody whom its cases could be assigned to", async () => {
  // A membership with nothing but isAdmin must leave the list of possible assignees at the three
  // names below.
  demo.state.memberships.add(demoPerson(demo.state, "viewer"), SERVICES.neurology, { isAdmin: true });
  const { specialists } = await list(morag, "inboxCases");
  expect(specialists.map(({ name }) => name)).toEqual(["Morag Lennox", "Karim Nasser", "Elin Strand"]);
});

test.each(["TEXT", "CALL"] as const)("a claimed case (%s) goes back, or on to a colleague", async (type) => {
  const patient = "9000003210";
  const story = new CaseStory(demo.state, Date.now(), eastvaleReferrer(patient), { patient, to: "headache", type });
  const { consultation } = type === "CALL" ? story.call(true) : story.write("Is it the tablets?").send();
  const id = String(consultation.id);
  const claim = async (browser: Browser) => (await browser.post("/consultation/claim", { id })).status;
  /** Whom the table names for it, if it shows it at all. */
  const assignees = async (browser: Browser, tab: string) =>
    (await list(browser, tab, { searchKey: id })).items.map(({ assignee }) => assignee?.name);

  expect(await claim(karim)).toBe(200);
  // Assigning a case that he already holds to himself is accepted and changes nothing about who
  // has it.
  expect(await change(karim, id, { assigneeId: String(idOf("headaches")) })).toBe(200);
  expect(await assignees(morag, "inboxCases")).toEqual([]);
  expect(await change(morag, id, { assigneeId: "" })).toBe(403);

  expect((await karim.post("/consultation/draft", { id })).status).toBe(200);
  // An empty assignee gives the claimed case back to the inbox.
  expect(await change(karim, id, { assigneeId: "" })).toBe(200);
  expect(await assignees(karim, "myCases")).toEqual([]);
  // One row without an assignee gives [undefined]; an empty list would mean that the inbox doesn't
  // show the case at all.
  expect(await assignees(morag, "inboxCases")).toEqual([undefined]);

  expect(await claim(karim)).toBe(200);
  // Nobody had asked whether it might go.
  expect(consultation.exchange.draft).toBeDefined();
  // Up to here the draft has outlived the return and Karim's second claim. Now the case goes to
  // Morag, he can't claim it any more, and once she has claimed it the draft is gone.
  expect(await change(karim, id, { assigneeId: String(idOf("triage")) })).toBe(200);
  expect(await assignees(morag, "myCases")).toEqual(["Morag Lennox"]);
  expect(await claim(karim)).toBe(400);
  expect(await claim(morag)).toBe(200);
  expect(consultation.exchange.draft).toBeUndefined();
});

test("a case that was passed on stands under the day on which its referrer has sent it, and its appointment stays", async () => {
  const patient = "9000003210";
  const sent = dayjs().subtract(3, "day").valueOf();
  const story = new CaseStory(demo.state, sent, eastvaleReferrer(patient), { patient, to: "headache" });
  const { consultation } = story.write("Is it the tablets?").send();
  // Kept before the redirection, because the addendum below must be begun for neurology and not
  // for the service that has the case by then.
  const { choice } = consultation;
  await change(morag, consultation.id, { dateAppointment: "2030-02-28" });
  story.at(Date.now()).redirect("See the child.", "behaviour");
  const searchKey = String(consultation.id);
  const filter = { searchKey, from: day(-3), isBooking: true };
  const completed = async (to: string) => (await list(morag, "completedCases", { ...filter, to })).items;
  // The span covers the day of sending alone. The redirection happens today, so a table that went
  // by that day would show no row here.
  const [row] = await completed(day(-3));
  expect(dayjs(row?.postedDate).format("DD/MM/YYYY")).toBe(day(-3));
  expect(consultation.appointment, "at the next service").toBeUndefined();

  story.answer("He may go back to school.");
  // The addendum ends today, and the span now reaches until today. One row with the old
  // appointment is still expected, so neither a second row nor a lost date would pass.
  consultation.exchange.beginAddendum(demoPerson(demo.state, "triage"), choice);
  story.by("triage").answer("And keep a diary.");
  expect((await completed(day(0))).map((each) => each.selectedDateAppointment)).toEqual([row?.selectedDateAppointment]);
  expect(row?.selectedDateAppointment).toBe(dayjs("2030-02-28").valueOf());
});

test("what the service has answered is in its completed cases, and nobody else sees its tables", async () => {
  const { items, outcomesData } = await list(morag, "completedCases");
  expect(items.map(({ completedUser, selectedOutcome }) => [completedUser?.name, selectedOutcome?.name])).toEqual([
    ["Morag Lennox", "Advice given"],
    ["Morag Lennox", "Outpatient appointment"],
  ]);
  expect(outcomesData).toHaveLength(2);
  // A tab whose filter is null isn't listed and comes back as null, so a page can ask for just the
  // tables it needs.
  const filter = { inboxFilter: null, myCasesFilter: null, completedCasesFilter: { departmentId: 10 } };
  const url = `/api/specialist/intermediateServiceData?filter=${encodeURIComponent(JSON.stringify(filter))}`;
  expect((await morag.get(url)).json).toMatchObject({ inboxData: null, completedCasesData: { count: 2 } });
  expect((await (await demo.signedIn("specialist", "/specialist")).get(url)).status).toBe(403);
});
