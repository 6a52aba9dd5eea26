/*
 * Tests the life of referral forms over the demo's HTTP routes: who may change them, which
 * requests are refused, and how saving, using, copying, exporting and importing behave. A
 * manager's browser makes most of the changes, and the service is read again afterwards to see
 * what was really stored. Several tests begin a case or an invitation first and change the form
 * later, so the order of their steps is what they are about. Other accounts then show what
 * referrers, specialists and patients get.
 */
import { beforeEach, expect, test } from "vitest";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { NewCall } from "../../../src/js/common/records/cases/NewCall";
import type { ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import type { ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import { CaseStory } from "../../demo/CaseStory";
import { NHS_NUMBERS } from "../../demo/register";
import { type Browser, type Demo, startDemo } from "../../testing";

const DERMATOLOGY = "/api/admin/hospitals/1/departments/1";
const ABBEY_LANE = "/api/admin/practices/1";
/**
 * Sent as the data of a new picture, in place of the id of a stored one.
 */
const PIXEL = "data:image/jpeg;base64,/9j/4AAQ";

/** The demonstration's forms of dermatology. */
const LESION = 501;
const ADVICE = 511;
const TREATMENT = 520;
const PATCH_TEST = 541;

let demo: Demo;
let manager: Browser;

// Both variables are set anew before each test, so a test may change or delete forms without
// tidying up.
beforeEach(async () => {
  demo = await startDemo();
  manager = await demo.signedIn("manager", "/services?id=1");
});

const service = async (path = DERMATOLOGY) => (await manager.get(path)).json.department as ServiceRecord;

/**
 * Throws when the form is missing, so a test stops with the id in the message instead of failing
 * later on undefined.
 */
async function formOf(id: unknown, path = DERMATOLOGY): Promise<ReferralForm> {
  const found = (await service(path)).forms?.find((form) => form.id === id);
  if (!found) throw new Error(`There is no form ${id}.`);
  return found;
}

/**
 * The id goes into the address and the body alike. The loose type lets tests send forms that lack
 * fields or have unknown ones.
 */
const save = (form: { id: unknown; [field: string]: unknown }) =>
  manager.postJson(`${DERMATOLOGY}/forms/${form.id}`, form);

/**
 * Both owner ids are sent empty unless the fields given override them, so a test names only the
 * owner it imports for.
 */
const upload = (browser: Browser, fields: Record<string, string>, text: string) =>
  browser.upload("/api/admin/departments/importForm", {
    ...{ departmentId: "", practiceId: "", ...fields },
    file: new File([text], "form.json", { type: "application/json" }),
  });

test("whoever may not design forms changes none, copies none and takes none away", async () => {
  const before = await service();
  for (const who of ["lead", "directorate", "specialist", "questionnaires"]) {
    const browser = await demo.signedIn(who);
    // The requests run one after the other, and each is valid in form, so that the missing right
    // is what gets them refused.
    const answers = [
      await browser.postJson(`${DERMATOLOGY}/forms`, { name: "New" }),
      await browser.postJson(`${DERMATOLOGY}/specialistForms`, { name: "New" }),
      await browser.postJson(`${DERMATOLOGY}/forms/${ADVICE}`, { name: "New", fields: [] }),
      await browser.postJson(`${DERMATOLOGY}/forms/${ADVICE}/copy`, { toDepartmentId: 2 }),
      await browser.delete(`${DERMATOLOGY}/forms/${PATCH_TEST}`),
      await browser.postJson(`${DERMATOLOGY}/pathways/12/inputForm/${ADVICE}/usage`),
      await browser.delete(`${DERMATOLOGY}/pathways/11/inputForm/${ADVICE}/usage`),
      await upload(browser, { departmentId: "1", name: "New" }, '{"fields":[]}'),
    ];
    // The account's name stands in both lists, so a failure shows for whom a status differed.
    expect([who, ...answers.map(({ status }) => status)]).toEqual([who, ...answers.map(() => 403)]);
    // The export answers 404, not 403, to those without the right.
    expect((await browser.get(`/api/admin/exportReferralForm/${ADVICE}`)).status).toBe(404);
  }
  // The manager may design forms, but only for the own service: the same copy route refuses
  // department 2.
  const toOthers = await manager.postJson(`${DERMATOLOGY}/forms/${ADVICE}/copy`, { toDepartmentId: 2 });
  expect(toOthers.status, "the other service has managers of its own").toBe(403);
  // One comparison after all attempts covers the whole service, so a change that slipped through
  // despite a 403 would show.
  expect(await service()).toEqual(before);
});

// The requests are functions because this table is built before beforeEach has run; manager has no
// value until then.
test.each<[what: string, status: number, request: () => Promise<{ status: number }>]>([
  ["a new form of a name in use", 409, () => manager.postJson(`${DERMATOLOGY}/forms`, { name: " skin LESION " })],
  ["a form without a name", 400, () => manager.postJson(`${DERMATOLOGY}/forms`, { name: " " })],
  ["another form's name", 409, async () => save({ ...(await formOf(ADVICE)), name: "Skin lesion" })],
  ["a save without fields", 400, () => save({ id: ADVICE, name: "Advice request" })],
  ["an unknown kind of field", 400, () => save({ id: ADVICE, name: "A", fields: [{ id: 0.5, componentType: "Map" }] })],
  [
    "a field twice",
    400,
    async () =>
      save({ id: ADVICE, name: "A", fields: (await formOf(ADVICE)).fields.flatMap((field) => [field, field]) }),
  ],
  ["the deletion of a pathway's form", 400, () => manager.delete(`${DERMATOLOGY}/forms/${ADVICE}`)],
  ["the deletion of an outcome's form", 400, () => manager.delete(`${DERMATOLOGY}/forms/${TREATMENT}`)],
  ["the deletion of somebody else's form", 404, () => manager.delete(`${DERMATOLOGY}/forms/10001`)],
  ["a service without a referral form", 400, () => manager.delete(`${DERMATOLOGY}/inputForm/${LESION}/usage`)],
  [
    "a pathway's own questionnaires",
    404,
    () => manager.postJson(`${DERMATOLOGY}/pathways/11/questionnaireForm/${ADVICE}/usage`),
  ],
  [
    "a use by a pathway without an id",
    404,
    () => manager.postJson(`${DERMATOLOGY}/pathways//inputForm/${ADVICE}/usage`),
  ],
  [
    "a use by a triage hub without an id",
    404,
    () => manager.postJson(`${DERMATOLOGY}/pathways/12/triagehubs//inputForm/${ADVICE}/usage`),
  ],
  [
    "the import of a name in use",
    409,
    () => upload(manager, { departmentId: "1", name: "Skin lesion" }, '{"fields":[]}'),
  ],
  [
    "the import of something else",
    400,
    () => upload(manager, { departmentId: "1", name: "Letter" }, "Dear colleague,"),
  ],
])("%s is refused", async (_what, status, request) => {
  const before = await service();
  expect((await request()).status).toBe(status);
  // The status alone would not show a request that was refused halfway, after part of it had been
  // stored.
  expect(await service()).toEqual(before);
});

test("forms that are saved as they came stay as they are, and link to nothing that referrals lack", async () => {
  const { department, templateKeys } = (await manager.get(DERMATOLOGY)).json as {
    department: ServiceRecord;
    templateKeys: string[];
  };
  const { forms = [] } = department;
  // The forms are saved in turn, each exactly as it was read, so any field that saving adds, drops
  // or rewrites shows in the next comparison.
  for (const form of forms) expect((await save(form)).status).toBe(200);
  expect((await service()).forms).toEqual(forms);
  // Questions without a key add nothing to the list, so only real links are compared.
  const links = forms.flatMap(({ fields }) => fields.flatMap(({ thirdPartyDataKey }) => thirdPartyDataKey ?? []));
  expect(templateKeys).toEqual(expect.arrayContaining(links));
  // Without this count the check above would also pass for an empty list of links.
  expect(links).toHaveLength(3);
});

test("a changed form reaches the next case, and drafts keep the one that they were begun on", async () => {
  const referrer = await demo.signedIn("referrer", "/doctor?id=1");
  // Starts a case for the same patient on pathway 11, so two calls differ only in the form that
  // was in force at the time.
  const begin = async () => {
    const fields = { practiceId: "1", nhsNumber: NHS_NUMBERS.usual, specialityId: "1", pathwayId: "11" };
    const { call } = (await referrer.post("/consultation/createTextCase", fields)).json as {
      call: { newCall: NewCall };
    };
    return call.newCall;
  };
  // Each answer becomes a numbered field holding JSON: two answers are sent as inputForms[0] and
  // inputForms[1].
  const send = (id: unknown, ...answers: { id: unknown; value: string }[]) =>
    referrer.post("/consultation/submitDraft", {
      id: String(id),
      ...Object.fromEntries(answers.map((answer, index) => [`inputForms[${index}]`, JSON.stringify(answer)])),
    });
  const former = await formOf(ADVICE);
  const [question, history] = former.fields;
  // Has to be begun before the save below, or there would be no draft on the former form.
  const draft = await begin();

  // Questions that are new get fractional ids from the sender. Saving replaces them with whole
  // numbers, which is checked further down.
  const urgency = { id: 4711.25, name: "<p>Urgent &amp; new?</p>", componentType: "Radios", description: "No\nYes" };
  // The type and the value are wrong on purpose: the type has to come back as "number", and the
  // value must not become part of the form.
  const reason = { id: 17.5, name: "<p>Why?</p>", componentType: "Number", unit: "days", type: "Text", value: 3 };
  // The form is sent with extra properties such as usages, which must not reach the next case.
  const saved = await save({
    ...former,
    ...{ name: "Advice on rashes", changed: true, usages: { formType: "inputForm" }, entityType: "service" },
    fields: [
      { ...question, pictureDesktop: { id: null, data: PIXEL } },
      urgency,
      { ...reason, originalFieldId: question?.id, dependentFieldId: "4711.25", dependentValue: "Yes" },
    ],
  });
  expect(saved.json).toEqual({ success: true });

  const next = await begin();
  const [kept, asked, why] = next.inputForm?.fields ?? [];
  expect(next.inputForm).toMatchObject({ id: ADVICE, name: "Advice on rashes" });
  expect(next.inputForm).not.toHaveProperty("usages");
  // The picture sent as data comes back as a numeric id and nothing more; the rest of the question
  // is unchanged.
  expect(kept).toEqual({ ...question, pictureDesktop: { id: expect.any(Number) } });
  // The cleaned name has lost its tags and its entities are resolved: "<p>Urgent &amp; new?</p>"
  // becomes "Urgent & new?".
  expect(asked).toMatchObject({ cleanedName: "Urgent & new?", valueField: "textValue" });
  // The dependency was sent as the text "4711.25" and has to follow the awaited question to its
  // new id. Left as it was, it would point to no question.
  expect(why).toMatchObject({ valueField: "numericValue", type: "number", dependentFieldId: asked?.id });
  expect([asked?.id, why?.id].every(Number.isInteger)).toBe(true);
  expect(why).not.toHaveProperty("value");
  expect(why, "a copied question has answers of its own").not.toHaveProperty("originalFieldId");
  const stranger = demo.openBrowser();
  const picture = `/consultation/formFieldPicture?fileId=${kept?.pictureDesktop?.id}&formFieldId=${kept?.id}`;
  // This browser has not signed in, so the picture of a question can be fetched without a session.
  expect((await stranger.get(picture)).status).toBe(200);

  // Read after the save, the draft must still hold the whole form as it was before.
  const { inputForm } = (await referrer.get<NewCall>(`/consultation/readDraft/${draft.id}`)).json;
  expect(inputForm).toEqual(former);
  await send(draft.id, { id: history?.id, value: "Since May" });
  await send(next.id, { id: asked?.id, value: "Yes" }, { id: why?.id, value: "3" });
  const specialist = await demo.signedIn("specialist", "/specialist?id=1");
  const read = async (id: unknown) => (await specialist.get(`/consultation/call?id=${id}`)).json.call as CaseRecord;
  // The first draft is answered by a question that the new version of the form has dropped, and
  // the specialist still sees question and answer together.
  expect((await read(draft.id)).request?.fieldValues).toMatchObject([{ field: history, value: "Since May" }]);
  expect((await read(next.id)).request?.fieldValues).toMatchObject([
    { field: { cleanedName: "Urgent & new?" }, value: "Yes" },
    { field: { cleanedName: "Why?", unit: "days" }, value: "3" },
  ]);
});

test("a draft has the answers that were given before it", async () => {
  const question = (id: number) => ({ id, name: "Known?", componentType: "Text", required: true });
  // The ids are provisional, so the form has to be read again below to learn the id that an answer
  // must name.
  await save({ id: PATCH_TEST, name: "Before you ask", fields: [question(0.25), question(0.5)] });
  await manager.postJson(`${DERMATOLOGY}/prescreenForm/${PATCH_TEST}/usage`);
  const [asked] = (await formOf(PATCH_TEST)).fields;
  const referrer = await demo.signedIn("referrer", "/doctor?id=1");
  // The answer travels with the request that creates the case, before any draft exists.
  const { json } = await referrer.post("/consultation/createTextCase", {
    ...{ practiceId: "1", nhsNumber: NHS_NUMBERS.usual, specialityId: "1" },
    "prescreenForms[0]": JSON.stringify({ id: asked?.id, value: "Yes" }),
  });
  const { newCall } = json.call as { newCall: NewCall };
  // The second question is required but unanswered. That does not stop the case from being
  // created; its value is simply undefined.
  expect(newCall.prescreenForm?.fields.map(({ value }) => value)).toEqual(["Yes", undefined]);
});

test("a question without an id gets one, and no other waits for it", async () => {
  // Only the second question brings an id, and neither names a question it depends on.
  const fields = [{ name: "First" }, { id: 0.5, name: "Second" }].map((field) => ({ ...field, componentType: "Text" }));
  await save({ id: PATCH_TEST, name: "Patch test", fields });
  const saved = (await formOf(PATCH_TEST)).fields;
  // A lookup of the missing dependency among the ids could hit the first question, whose id was
  // missing as well. Both must therefore come back without a dependency.
  expect(saved.map(({ id, dependentFieldId }) => [Number.isInteger(id), dependentFieldId])).toEqual([
    [true, undefined],
    [true, undefined],
  ]);
});

test("a report that is being written keeps the form of its outcome", async () => {
  // The story works on the demo's state directly, without requests. The case is claimed before the
  // form changes, which is what ties the report to the former version.
  const { consultation } = new CaseStory(demo.state, Date.now(), "referrer", {
    to: "dermatology",
    patient: NHS_NUMBERS.usual,
  })
    .write("Which cream?")
    .send()
    .claim();
  const treatment = await formOf(TREATMENT);
  const [plan, review] = treatment.fields;
  // Comparing by identity works because review was taken from this very list of fields.
  await save({ ...treatment, fields: treatment.fields.filter((field) => field !== review) });

  const specialist = await demo.signedIn("specialist", "/specialist?id=1");
  const read = async () => (await specialist.get(`/consultation/call?id=${consultation.id}`)).json.call as CaseRecord;
  // The outcome's id is looked up by name in the case as the specialist receives it, and is sent
  // back with the summary.
  const { id } = (await read()).specialistOutcomes?.find(({ name }) => name === "Treatment in the practice") ?? {};
  // The second answer belongs to the question just removed from the form. It has to be accepted
  // and kept all the same.
  const answers = { [`fields_${plan?.id}`]: "Emollients.", [`fields_${review?.id}`]: "No" };
  const fields = { id: String(consultation.id), outcome: String(id), ...answers };
  expect((await specialist.post("/consultation/summary", fields)).json.success).toBe(true);
  expect((await read()).summary?.fieldValues).toMatchObject([{ value: "Emollients." }, { field: review, value: "No" }]);
});

test("a form is put to use for one purpose, and without one of its own a node inherits again", async () => {
  // Lists names in a fixed order: prescreening, the first pathway's input form, the output form of
  // the second pathway's first hub, then the questionnaires. Null stands for a node with no form
  // of its own.
  const used = async () => {
    const { pathways = [], questionnaireForms = [], prescreenForm } = await service();
    const [rashes, cancer] = pathways;
    const forms = [prescreenForm, rashes?.inputForm, cancer?.triageHubs?.[0]?.outputForm, ...questionnaireForms];
    return forms.map((form) => form?.name ?? null);
  };
  // Skips the three single forms and keeps the questionnaires that were there at the start,
  // however many they are.
  const [, , , ...questionnaires] = await used();
  const hub = `${DERMATOLOGY}/pathways/12/triagehubs/121`;
  await manager.postJson(`${DERMATOLOGY}/prescreenForm/${PATCH_TEST}/usage`);
  await manager.postJson(`${DERMATOLOGY}/questionnaireForm/${PATCH_TEST}/usage`);
  await manager.postJson(`${hub}/outputForm/${PATCH_TEST}/usage`);
  // Nobody uses it there: the other one stays.
  await manager.delete(`${DERMATOLOGY}/pathways/11/inputForm/${PATCH_TEST}/usage`);
  const patchTest = "Patch test request";
  // The patch test fills the first and third place and is added behind the former questionnaires.
  // The second place still has its form, since the deletion above named a form not in use there.
  expect(await used()).toEqual([patchTest, "Advice request", patchTest, ...questionnaires, patchTest]);
  // As long as one use remains the form cannot be deleted; the same request succeeds below, once
  // all three are withdrawn.
  expect((await manager.delete(`${DERMATOLOGY}/forms/${PATCH_TEST}`)).status).toBe(400);

  await manager.delete(`${DERMATOLOGY}/prescreenForm/${PATCH_TEST}/usage`);
  await manager.delete(`${DERMATOLOGY}/questionnaireForm/${PATCH_TEST}/usage`);
  await manager.delete(`${hub}/outputForm/${PATCH_TEST}/usage`);
  // This time the form named is the one in use, so the pathway is left without its own.
  await manager.delete(`${DERMATOLOGY}/pathways/11/inputForm/${ADVICE}/usage`);
  expect(await used()).toEqual([null, null, null, ...questionnaires]);
  const choice = { specialityId: "1", pathwayId: "11", triageHubId: "" };
  // The pathway itself now lists null, yet a referrer's choice of it yields the service's form:
  // inheritance happens when the form is fetched.
  expect((await manager.post("/consultation/fetchSelectForm", choice)).json.inputForm).toMatchObject({ id: LESION });
  expect((await manager.delete(`${DERMATOLOGY}/forms/${PATCH_TEST}`)).status).toBe(200);
  expect((await service()).forms?.map(({ id }) => id)).not.toContain(PATCH_TEST);
});

/** What a form asks, apart from all ids; what a question waits for by its place. */
function contentOf({ fields, id: _, name: __, ...tracks }: ReferralForm): unknown {
  // Two copies of a form differ in their ids, so a dependency is compared by position. If the
  // first question has id 31 and the second waits for "31", the second gets awaited 0; a question
  // that waits for none gets undefined.
  const places = new Map(fields.map((field, place) => [String(field.id), place]));
  // Only the presence of a picture is compared, because its id may differ between a form and its
  // copy. What is left of the form in tracks is compared unchanged.
  const asked = fields.map(({ id: _id, originalFieldId: _former, dependentFieldId, ...field }) => ({
    ...field,
    awaited: places.get(String(dependentFieldId)),
    pictureDesktop: Boolean(field.pictureDesktop),
  }));
  return { ...tracks, asked };
}

test("an exported form is imported as the same one, with its pictures, and a copy knows what it came from", async () => {
  const lesion = await formOf(LESION);
  const { text } = await manager.get(`/api/admin/exportReferralForm/${LESION}`);
  // As text editors save it.
  const edited = `\uFEFF${text}`;
  // JSON does not allow the mark at the start of the text, so the import has to be rid of it
  // before parsing.
  const { newForm } = (await upload(manager, { departmentId: "1", name: "Lesion, again" }, edited)).json as {
    newForm: ReferralForm;
  };
  expect(newForm.name).toBe("Lesion, again");
  expect(contentOf(newForm)).toEqual(contentOf(lesion));
  // The answer to the import must match what the service lists afterwards, including the ids given
  // out.
  expect(await formOf(newForm.id)).toEqual(newForm);
  const pictured = newForm.fields.find(({ pictureDesktop }) => pictureDesktop)?.pictureDesktop;
  // Reads the picture by the imported form's own id, which shows that its content came along and
  // not just a reference.
  expect((await manager.get(`/consultation/formFieldPicture?fileId=${pictured?.id}`)).text).toContain("10 mm");

  // The department's id is sent once as text and once as a number, and both have to work.
  await manager.postJson(`${DERMATOLOGY}/forms/${LESION}/copy`, { toDepartmentId: "1" });
  await manager.postJson(`${DERMATOLOGY}/forms/${LESION}/copy`, { toDepartmentId: 1 });
  const copies = (await service()).forms?.slice(-2) ?? [];
  // A copy takes the next free number behind the name: the original counts as the first, so the
  // copies are (2) and (3).
  expect(copies.map(({ name }) => name)).toEqual(["Skin lesion (2)", "Skin lesion (3)"]);
  for (const copy of copies) {
    expect(contentOf(copy)).toEqual(contentOf(lesion));
    // Unlike the import, a copy records for each question the id of the one it was made from, in
    // the same order.
    expect(copy.fields.map(({ originalFieldId }) => originalFieldId)).toEqual(lesion.fields.map(({ id }) => id));
  }
  // Form ids and question ids are pooled, so none may occur twice, even between a form and a
  // question.
  const ids = [lesion, newForm, ...copies].flatMap(({ id, fields }) => [id, ...fields.map((field) => field.id)]);
  expect(new Set(ids).size).toBe(ids.length);
});

test("a practice has questionnaires of its own, and patients keep the one that they were sent", async () => {
  const practiceManager = await demo.signedIn("practice");
  const { json: form } = await practiceManager.postJson(`${ABBEY_LANE}/forms`, { name: "Asthma review" });
  const question = { id: 0.25, name: "<p>Do you cough at night?</p>", componentType: "Checkbox" };
  const closing = { id: 0.5, name: "<p>Thank you.</p>", componentType: "ThankPageText" };
  // Sends the full list of fields, so a question left out of the call is removed from the form.
  const saveForm = (...fields: object[]) =>
    practiceManager.postJson(`${ABBEY_LANE}/forms/${form.id}`, { ...form, entityType: "practice", fields });
  await saveForm(question, closing);
  const use = `${ABBEY_LANE}/questionnaireForm/${form.id}/usage`;
  // Reads the questionnaires the way the practice's staff are offered them, not from the form's
  // own record.
  const offered = async () => {
    const { managingPractices } = (await practiceManager.get("/user/organisations")).json as {
      managingPractices: { questionnaireForms: { name: string }[] }[];
    };
    return managingPractices[0]?.questionnaireForms.map(({ name }) => name);
  };
  const before = await offered();
  expect((await practiceManager.postJson(use)).json).toEqual({ success: true });
  expect(await offered()).toEqual([...(before ?? []), "Asthma review"]);
  // A practice can use a form as a questionnaire only; the input form address does not exist for
  // it.
  expect((await practiceManager.postJson(`${ABBEY_LANE}/inputForm/${form.id}/usage`)).status).toBe(404);
  expect((await practiceManager.delete(`${ABBEY_LANE}/forms/${form.id}`)).status).toBe(400);

  const referrer = await demo.signedIn("referrer", "/doctor?id=1");
  expect((await referrer.postJson(`${ABBEY_LANE}/forms`, { name: "Mine" })).status).toBe(403);
  const { json } = await referrer.post("/patients/create", { nhsNumber: "9434765870", practiceId: "1" });
  const { id: patientId } = json.patient as { id: number };
  // An interaction is begun first, and the questionnaire is then sent within it by its id. The
  // code is kept to find the same interaction in the state later.
  const { id, code } = (await referrer.post(`/patients/interactions/photo/${patientId}`)).json;
  const invitation = { phoneNumber: "07700900999", questionnaire: String(form.id) };
  await referrer.post(`/patients/interactions/questionnaire/${patientId}/${id}`, invitation);
  // The question is removed only after the invitation went out, so the two versions differ.
  await saveForm(closing);
  const sent = demo.state.interactions.withCode(String(code))?.invitation.questionnaire;
  // The invitation still has both fields although the form now has one, so it cannot be reading
  // the current form.
  expect(sent?.fields).toMatchObject([{ fieldKey: "Checkbox" }, { fieldKey: "ThankPageText" }]);

  await practiceManager.delete(use);
  expect(await offered()).toEqual(before);
  // Once the practice no longer uses the form it can be deleted, even though an invitation with it
  // was sent.
  expect((await practiceManager.delete(`${ABBEY_LANE}/forms/${form.id}`)).status).toBe(200);
});
