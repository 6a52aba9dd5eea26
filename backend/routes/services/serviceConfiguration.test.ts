/*
 * Changes a service's settings as its manager and checks what other people then meet: referrers
 * filling in a form, specialists reporting or passing on a case, outside clinics getting mail, and
 * readers of the change log. Cases are made with CaseStory directly in the demo's state, while
 * settings and answers mostly go through the routes. Each test has a demo of its own, with a
 * manager and a specialist of service 1 signed in, so settings saved in one do not reach the next.
 */
import dayjs from "dayjs";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { ConfigurationChangePage } from "../../../src/js/common/records/administration/ConfigurationChange";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { NewCall } from "../../../src/js/common/records/cases/NewCall";
import type { ReassignmentRuleSet } from "../../../src/js/common/records/services/ReassignmentRules";
import type { ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import type { ReassignmentRule } from "../../../src/js/common/records/services/ServiceTarget";
import { CaseStory } from "../../demo/CaseStory";
import type { ChoiceName } from "../../demo/caseParts";
import { demoPerson } from "../../demo/people";
import { NHS_NUMBERS } from "../../demo/register";
import { TREATMENT_FORM } from "../../demo/reportForms";
import type { Service } from "../../state/services/services";
import { type Browser, type Demo, startDemo } from "../../testing";

const DERMATOLOGY = "/api/admin/hospitals/1/departments/1";
const OPHTHALMOLOGY = "/api/admin/hospitals/3/departments/5";

let demo: Demo;
let manager: Browser;
let specialist: Browser;

beforeEach(async () => {
  demo = await startDemo();
  manager = await demo.signedIn("manager", "/services?id=1");
  specialist = await demo.signedIn("specialist", "/specialist?id=1");
});
// Only one of the tests fakes the clock, but it is restored after each, so that a failure halfway
// cannot leave a wrong date to the others.
afterEach(() => void vi.useRealTimers());

const idOf = (who: string) => demoPerson(demo.state, who).id;
/**
 * Returns the story, so that a test can go on with claim() or read the consultation's id. The
 * sender is the same in each case.
 */
const send = (to: ChoiceName, words = "Is this urgent?") =>
  new CaseStory(demo.state, Date.now(), "newphone", { to, patient: NHS_NUMBERS.usual }).write(words).send();
const open = async (browser: Browser, { consultation }: CaseStory) =>
  (await browser.get(`/consultation/call?id=${consultation.id}`)).json.call as CaseRecord;
/**
 * Takes the first match, so it relies on the outbox listing the newest mail first; the tests on
 * outside services send several to one address.
 */
const newestMail = (to: string) => demo.state.outbox.list().find((sent) => sent.to === to);

test("what a manager changes holds for the next case, and a new outcome for those that wait, too", async () => {
  const referrer = await demo.signedIn("referrer", "/doctor");
  const takesVideo = async (pathwayId: string) =>
    (await referrer.post("/consultation/availability", { specialityId: "1", pathwayId, triageHubId: "" })).json
      .videoAvailable;
  // Changed for pathway 11 alone; 13 is asked as well, to show that the setting does not spread to
  // the whole service.
  await manager.postJson(`${DERMATOLOGY}/pathways/11/settings`, { supportsVideo: false });
  expect([await takesVideo("11"), await takesVideo("13")]).toEqual([false, true]);

  // Claimed before the new outcome exists, to compare it later with a case that is sent after the
  // change.
  const earlier = send("rashes").claim();
  const { specialistOutcomes = [], forms = [] } = (await manager.get(DERMATOLOGY)).json.department as ServiceRecord;
  const form = forms.find(({ id }) => id === TREATMENT_FORM.id);
  const mailbox = "plans@nhs.net, nurses@nhs.net";
  const plan = { id: "newOutcome1766560000000", name: "Plan for the nurses", erocCategory: "10", form, mailbox };
  // The list is sent complete, the existing outcomes with the new one at the end. The id in plan
  // is the page's own; the report below uses the one that the case record gives.
  await manager.postJson(`${DERMATOLOGY}/settings`, { specialistOutcomes: [...specialistOutcomes, plan] });

  const next = send("rashes").claim();
  const offered = async (story: CaseStory) =>
    (await open(specialist, story)).specialistOutcomes?.find(({ name }) => name === plan.name);
  const outcome = await offered(next);
  // Two missing outcomes would be equal, too; the check of the form on the next line rules that
  // out.
  expect(await offered(earlier)).toEqual(outcome);
  expect(outcome?.form).toEqual(TREATMENT_FORM);
  // The addresses stay out of the case record, although the report is mailed to them further down.
  expect(outcome, "the service's own affair").not.toHaveProperty("mailbox");

  const answers = { fields_5200: "Emollients.", fields_5201: "No" };
  const report = { id: String(next.consultation.id), outcome: String(outcome?.id), ...answers };
  expect((await specialist.post("/consultation/summary", report)).json.success).toBe(true);
  // One text holds both addresses, separated by a comma, and each gets a mail of its own.
  for (const address of mailbox.split(", ")) {
    expect(newestMail(address)?.subject).toBe(`Report of case ${next.consultation.id}`);
  }
});

test.each([
  ["no form", null],
  ["a form without fields", { id: 600, name: "New", fields: [] }],
])("GPs and specialists have something to write in where a service has %s yet", async (_what, form) => {
  const { services } = demo.state;
  const former = services.withId(1) as Service;
  const pathways = former.pathways?.map((pathway) => ({ ...pathway, inputForm: null, outputForm: null }));
  // The forms of the service and those of its pathways are emptied together, so that no pathway's
  // form can step in for the missing one. A form without fields has to be treated like none at
  // all.
  services.save({ ...former, forms: form ? [form] : [], inputForm: form, outputForm: form, pathways });

  const referrer = await demo.signedIn("referrer", "/doctor");
  const place = { specialityId: "1", pathwayId: "11", triageHubId: "" };
  const { inputForm } = (await referrer.post("/consultation/fetchSelectForm", place)).json as Partial<NewCall>;
  expect(inputForm?.fields).toMatchObject([{ cleanedName: "Your question", required: true }]);

  // The words of the case land in the field that stands in for the missing form.
  const story = send("rashes", "Which cream?").claim();
  const { request, outputFormTemplate, specialistOutcomes } = await open(specialist, story);
  expect(request?.fieldValues).toMatchObject([{ value: "Which cream?" }]);
  const report = async (advice: string) => {
    const about = { id: String(story.consultation.id), outcome: String(specialistOutcomes?.[0]?.id) };
    const answer = { [`fields_${outputFormTemplate?.fields[0]?.id}`]: advice };
    return (await specialist.post("/consultation/summary", { ...about, ...answer })).status;
  };
  // Both reports are for the same case, one after the other: the blank one is refused and leaves
  // the case open, so that the second can still close it.
  expect([await report(""), await report("Emollients.")]).toEqual([400, 200]);
});

test("specialists pass cases on by their own rules, also when none is left, until these are reset", async () => {
  const targets = async (browser: Browser) => {
    const { rules } = (await browser.get(`${DERMATOLOGY}/reassignments/targets`)).json as { rules: ReassignmentRule[] };
    return rules.map(({ target, targetDepartment }) => `${target} ${targetDepartment.name}`);
  };
  // Without a name specialistId is undefined and drops out of the JSON, which makes it a rule of
  // the service and not of one specialist.
  const rule = (targetDepartmentId: number, target: string, who?: string) => ({
    departmentId: 1,
    targetDepartmentId,
    target,
    specialistId: who && idOf(who),
  });
  // Each call replaces the rules under that path, so a call without rules sends an empty list and
  // removes them.
  const save = async (path: string, ...rules: object[]) =>
    (await manager.postJson(`${DERMATOLOGY}/${path}`, { rules })).json as ReassignmentRuleSet;
  // Lists who is marked as having rules of their own. The mark is kept apart from the rules, as it
  // outlives the last of them.
  const followsOwn = async () => {
    const { specialists } = (await manager.get(DERMATOLOGY)).json.department as ServiceRecord;
    return specialists?.filter(({ ifCustomerRule }) => ifCustomerRule).map(({ id }) => id);
  };
  const colleague = await demo.signedIn("colleague", "/specialist?id=1");

  // Of the two rules only the one to Cardiology is kept. Service 5 gets its cases by mail, outside
  // the system, so the rule to it is dropped without an error.
  const saved = await save("reassignments", rule(2, "Inbox", "specialist"), rule(5, "All", "specialist"));
  expect(saved.rules, "no case can be redirected out of the system").toMatchObject([
    { specialist: { id: idOf("specialist") }, targetDepartment: { id: 2, name: "Cardiology" }, target: "Inbox" },
  ]);
  expect(saved.targets[0]).toMatchObject({ id: 1, name: "Dermatology" });
  // A rule for the whole service. It reaches the colleague, who has none of their own, while the
  // specialist keeps to "Inbox Cardiology".
  const { departmentRules } = await save("serviceReassignments", rule(1, "Specialist"));
  expect(departmentRules).toMatchObject([{ targetDepartment: { id: 1 }, target: "Specialist" }]);
  expect([await targets(specialist), await targets(colleague)]).toEqual([
    ["Inbox Cardiology"],
    ["Specialist Dermatology"],
  ]);

  // An empty list of one's own is still one's own: the specialist does not fall back on the
  // service's rule but can pass cases to nobody, so canReassign is false and the attempt gets 400.
  await save("reassignments");
  expect([await targets(specialist), await followsOwn()]).toEqual([[], [idOf("specialist")]]);
  const held = send("rashes").claim();
  expect((await open(specialist, held)).canReassign).toBe(false);
  const toColleague = { id: String(held.consultation.id), departmentId: "1", specialistId: String(idOf("colleague")) };
  const pass = async () => (await specialist.post("/consultation/reassignDepartment", toColleague)).status;
  expect(await pass()).toBe(400);

  // Only the reset removes the mark. The service's rule then applies, and the very request that
  // was refused before succeeds for the case still held.
  await manager.post(`${DERMATOLOGY}/resetToDefaultRules/${idOf("specialist")}`);
  expect([await targets(specialist), await followsOwn()]).toEqual([["Specialist Dermatology"], []]);
  expect(await pass()).toBe(200);
  expect((await open(colleague, held)).specialistId).toBe(idOf("colleague"));
});

test("a service outside the system gets its cases in its own words, with what people typed as text", async () => {
  const eyeCentre = await demo.signedIn("eyecentre", "/services?id=5");
  // The backslashes keep JavaScript from filling in the placeholders, so the server gets them as
  // they stand.
  const template = `<p>\${caseId} \${pathwayName}: \${form} \${unknown}</p>`;
  await eyeCentre.postJson(`${OPHTHALMOLOGY}/pathways/51/settings`, { externalEmailTemplate: template });
  // Typed text is put in as text: its angle brackets are escaped, a placeholder inside it is not
  // filled in, and the line break becomes <br>. So placeholders have to be replaced in a single
  // pass over the template.
  const { consultation } = send("cataract", `<img src=x> \${caseId}\nBoth eyes.`);
  const mail = newestMail("harbour-eye.clinics@nhs.net")?.html ?? "";
  expect(mail).toContain(`<p>${consultation.id} Cataract: `);
  expect(mail).toContain(`&lt;img src=x&gt; \${caseId}<br>Both eyes.`);
  // A placeholder that the server does not know stays visible in the mail.
  expect(mail).toContain(`\${unknown}</p>`);

  // Null takes the service's own words away, and the built-in letter is used again.
  await eyeCentre.postJson(`${OPHTHALMOLOGY}/pathways/51/settings`, { externalEmailTemplate: null });
  send("cataract");
  expect(newestMail("harbour-eye.clinics@nhs.net")?.html).toMatch(/Dear colleague(.|\n)+NHS number 943-476-5919/);
  // The number that add returns identifies the newborn to CaseStory; the mail prints a dash in its
  // place.
  const { nhsNumber: patient } = demo.state.patients.add(consultation.patient.practice, "", { type: "Uncoded" });
  new CaseStory(demo.state, Date.now(), "newphone", { to: "cataract", patient }).write("A newborn.").send();
  expect(newestMail("harbour-eye.clinics@nhs.net")?.html).toContain("NHS number -.");
});

test("a linked document opens for everybody who has its code, however old it is", async () => {
  // Name and type say PDF whatever the text is, so the refusal of "<script>" comes from looking at
  // the contents.
  const upload = (browser: Browser, text: string) =>
    browser.upload("/api/admin/uploadFile", { file: new File([text], "Leaflet.pdf", { type: "application/pdf" }) });
  expect((await upload(specialist, "%PDF-1.7")).status).toBe(403);
  expect((await upload(manager, "<script>")).status).toBe(400);
  const { json } = await upload(manager, "%PDF-1.7 Emollients");
  expect(json).toMatchObject({ name: "Leaflet.pdf", baseUrl: expect.stringMatching(/^http:\/\/localhost/) });
  // Three years on, a browser that never signed in can still open the document: the code in the
  // address is all it needs, and a code that does not exist gives 404.
  vi.useFakeTimers({ now: dayjs().add(3, "year").valueOf(), toFake: ["Date"] });
  const stranger = demo.openBrowser();
  expect((await stranger.get(`/api/admin/downloadFile/${json.securityCode}`)).text).toContain("Emollients");
  expect((await stranger.get("/api/admin/downloadFile/guessed")).status).toBe(404);
});

test("the e-Referral Service tells its codes to whoever has a session, clinic types to providers alone", async () => {
  const deputy = await demo.signedIn("deputy", "/services?id=1");
  // The status is read from the body of the answer, not from the HTTP response.
  const ask = async (codeType: string) =>
    (await deputy.get(`/api/ers/retrieveReferenceData?codeType=${codeType}`)).json as { status: number };
  const both = async () => [(await ask("SPECIALTY")).status, (await ask("CLINIC-TYPE")).status];
  // The role is set on the session itself, found by the value in the deputy's cookie, instead of
  // going through a page that chooses it.
  const session = demo.state.sessions.any(/vornalix_session=([^;]+)/.exec(deputy.cookie)?.[1]);
  if (!session?.person.smartCard) throw new Error("The deputy has no smart card.");
  // Relies on the order of roles on the demo's smart card. Were one missing, the session would get
  // null and the test would fail with 401.
  const [provider, clinician] = session.person.smartCard.roles;

  // A session without a role gets no codes at all. The provider's role gets both kinds; with the
  // clinician's, only the clinic types are refused, with 422 and an error that has a code and a
  // text.
  expect(await both()).toEqual([401, 401]);
  session.ersRole = provider ?? null;
  expect(await both()).toEqual([200, 200]);
  session.ersRole = clinician ?? null;
  expect(await both()).toEqual([200, 422]);
  expect(await ask("CLINIC-TYPE")).toMatchObject({ error: { code: expect.any(String), text: expect.any(String) } });
});

test("each pathway and triage hub has a log of what was changed in it, and so has the service", async () => {
  await manager.postJson(`${DERMATOLOGY}/pathways/12/triagehubs/121/settings`, { name: "Grown-ups" });
  // Pages send all that they show.
  const { department } = (await manager.get(DERMATOLOGY)).json as { department: ServiceRecord };
  // Sends the settings back just as they were read. The logs below have no entry for it, since
  // only what differs is recorded.
  await manager.postJson(`${DERMATOLOGY}/settings`, department);
  const pathway = department.pathways?.find((each) => each.id === 12);
  // The whole pathway is sent, but its log will hold a single line, for the video setting.
  await manager.postJson(`${DERMATOLOGY}/pathways/12/settings`, { ...pathway, supportsVideo: false, signposting: "" });
  const { id } = (await manager.post(`${DERMATOLOGY}/pathways`, { name: "Burns" })).json;
  expect(id).toBeDefined();
  await manager.post(`${DERMATOLOGY}/updatePathwaySortOrder`, { from: "0", to: "1" });
  await manager.postJson(`${DERMATOLOGY}/settings`, { address: "Ward 5" });

  // Nodes are written as pathway/hub, with 0 for none: "12/121" is the hub, "12/0" the pathway
  // itself and "0/0" the service.
  const log = async (nodes: string, search: object = { isFetchUsers: true, userIds: [] }) => {
    const [pathwayId, triageHubId] = nodes.split("/");
    const address = `${DERMATOLOGY}/pathways/${pathwayId}/triagehubs/${triageHubId}/records`;
    const answer = (await manager.postJson(address, { max: 10, offset: 0, ...search })).json as ConfigurationChangePage;
    return answer.items.map(({ changeDescription }) => changeDescription);
  };
  // Each log holds only its own level: the hub's new name is missing from the pathway's, and the
  // pathway's video setting from the service's. The newest entry comes first.
  expect(await log("12/121")).toEqual(["Name: Grown-ups"]);
  expect(await log("12/0")).toEqual(["Supports video: no"]);
  expect(await log("0/0")).toEqual(["Address: Ward 5", "New order of the pathways", "New pathway: Burns"]);
  // An empty userIds, as in the default, does not filter; an id that belongs to nobody leaves no
  // entries.
  expect(await log("0/0", { userIds: [-1] })).toEqual([]);
  expect((await specialist.postJson(`${DERMATOLOGY}/pathways/0/triagehubs/0/records`, {})).status).toBe(403);
});
