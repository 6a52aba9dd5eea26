/*
 * Tests the configuration of a service through its requests: settings, pictures, outcomes, e-RS
 * links, the tree of pathways and triage hubs, and intermediate services. Each test starts a fresh
 * demo with a signed-in manager of service 1. The usual course is to read the service, send a
 * change and read the whole service again, so that unwanted side effects show as well as the
 * wanted change. Pathway 12 and its triage hub 122 stand for the two lower levels of the tree.
 */
import { beforeEach, expect, test } from "vitest";
import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { PathwayRecord, ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import { type Browser, type Demo, startDemo } from "../../testing";

const DERMATOLOGY = "/api/admin/hospitals/1/departments/1";
const CANCER = `${DERMATOLOGY}/pathways/12`;
const CHILDREN = `${CANCER}/triagehubs/122`;

let demo: Demo;
let manager: Browser;

beforeEach(async () => {
  demo = await startDemo();
  manager = await demo.signedIn("manager", "/services?id=1");
});

const service = async () => (await manager.get(DERMATOLOGY)).json.department as ServiceRecord;
const cancer = ({ pathways }: ServiceRecord) => pathways?.find(({ id }) => id === 12) as PathwayRecord;
/**
 * Reads the service anew on each call and picks the node by its path; a path other than the three
 * above gives undefined.
 */
const nodeAt = async (path: string) => {
  const whole = await service();
  const hub = cancer(whole).triageHubs?.find(({ id }) => id === 122);
  return { [DERMATOLOGY]: whole, [CANCER]: cancer(whole), [CHILDREN]: hub }[path];
};

/**
 * Settings go as JSON, so numbers, null and switches keep their types, unlike the form texts of
 * the other changes.
 */
const save = async (path: string, settings: object) => (await manager.postJson(`${path}/settings`, settings)).status;

test("whoever may not configure the service changes nothing of it", async () => {
  // A path without a method is posted. No bodies are sent, so the 403 has to come from the missing
  // right before the content is judged.
  const requests: [path: string, method?: "get" | "delete"][] = [
    [`${DERMATOLOGY}/settings`],
    [`${CANCER}/settings`],
    [`${CHILDREN}/settings`],
    [`${DERMATOLOGY}/pathways`],
    [CANCER, "delete"],
    [`${DERMATOLOGY}/updatePathwaySortOrder`],
    [`${CANCER}/triagehubs`],
    [CHILDREN, "delete"],
    ["/api/admin/pathway/12/updateTriageHubSortOrder"],
    [`${DERMATOLOGY}/updateIntermediateService`],
    [`${DERMATOLOGY}/outcomes/1/updateIntermediateOutcome`],
    [`${DERMATOLOGY}/reassignments`, "get"],
    [`${DERMATOLOGY}/reassignments`],
    [`${DERMATOLOGY}/serviceReassignments`],
    [`${DERMATOLOGY}/resetToDefaultRules/1`],
  ];
  const before = await service();
  for (const who of ["lead", "directorate", "specialist", "referrer"]) {
    const browser = await demo.signedIn(who);
    for (const [path, method = "post"] of requests) {
      // The person and the path stand on both sides so that a failure names them; the status alone
      // would not tell which of the 60 requests went wrong.
      expect([who, path, (await browser[method](path)).status]).toEqual([who, path, 403]);
    }
  }
  // A refusal must also leave no trace, so the whole service is compared, not just the statuses.
  expect(await service()).toEqual(before);
});

// Each row gives the settings that are sent and the changes expected from them. Whatever is in the
// first and not in the second must be ignored, such as the id, the people or the roles of a
// service, or the erocCode of a triage hub. For a pathway, null for imageClassifications is stored
// as an empty list.
test.each<[what: string, path: string, settings: object, changes: object]>([
  [
    "the service's own settings, and nothing that has requests of its own",
    DERMATOLOGY,
    {
      phoneNumber: null,
      snomedNewCase: "371541002",
      sendNewShiftNotification: "true",
      ...{ id: 2, hospitalId: 2, name: "Mine", canBookErs: false, isExternal: true, ccgIds: [], redirects: [] },
      ...{ specialists: [], admins: [], roles: [{ id: 1, name: "All" }], pathways: [], forms: [], inputForm: null },
      ...{ workingDays: [], workingHours: [], nonWorkingDays: [{ date: "2030-01-01" }], intermediateServices: [{}] },
    },
    { phoneNumber: null, snomedNewCase: "371541002", sendNewShiftNotification: "true" },
  ],
  [
    "a pathway, and not its triage hubs",
    CANCER,
    { supportsVideo: false, minimumAttachments: null, imageClassifications: null, triageHubs: [], inputForm: {} },
    { supportsVideo: false, minimumAttachments: null, imageClassifications: [] },
  ],
  [
    "a triage hub",
    CHILDREN,
    { urgent: true, promptForReasonOfCall: false, promptForSelectionReason: true, erocCode: "100" },
    { urgent: true, promptForReasonOfCall: false },
  ],
])("settings change %s", async (_what, path, settings, changes) => {
  const before = await nodeAt(path);
  expect(await save(path, settings)).toBe(200);
  // Compares the entire node with its former self plus the expected changes, so a field that
  // changed unasked fails the test.
  expect(await nodeAt(path)).toEqual({ ...before, ...changes });
});

test("a node that is sent back as it came stays as it is", async () => {
  const before = await service();
  for (const path of [DERMATOLOGY, CANCER, CHILDREN]) expect(await save(path, (await nodeAt(path)) ?? {})).toBe(200);
  // Fields may be added by saving, but none that was there may be lost or altered.
  expect(await service()).toMatchObject(before);
});

// Each refusal must leave the service untouched. " other" clashes with the pathway "Other", so
// names are compared without outer spaces and regardless of case. Pathway 21 is answered with 404
// under this service, although it exists in another one.
test.each<[what: string, path: string, settings: object, status: number]>([
  ["a name in use", CANCER, { name: " other" }, 409],
  ["text for a switch", CANCER, { supportsVideo: "false" }, 400],
  ["half an attachment", DERMATOLOGY, { minimumAttachments: 0.5 }, 400],
  ["an unknown strategy", DERMATOLOGY, { callStrategy: "Loudest" }, 400],
  ["an outcome without a name", DERMATOLOGY, { specialistOutcomes: [{ id: "newOutcome1", name: " " }] }, 400],
  ["an icon that is no picture", DERMATOLOGY, { picture: "data:text/html;base64,PGI+" }, 400],
  ["a pathway of another service", `${DERMATOLOGY}/pathways/21`, { urgent: true }, 404],
  ["a triage hub that is not named", `${CANCER}/triagehubs/`, { urgent: true }, 404],
])("settings refuse %s", async (_what, path, settings, status) => {
  const before = await service();
  expect(await save(path, settings)).toBe(status);
  expect(await service()).toEqual(before);
});

test("pictures as large as a photo are stored, and those of former cases stay", async () => {
  // 3,145,728 bytes become 4,194,304 characters in base64, far above the 1 MiB that Fastify
  // accepts by default, so the route's own bodyLimit is needed. The buffer repeats "photo", which
  // makes the first five characters easy to recognise later.
  const photo = Buffer.alloc(3 * 2 ** 20, "photo");
  const address = `data:image/png;base64,${photo.toString("base64")}`;
  const before = await service();
  const [advice] = before.specialistOutcomes ?? [];
  await save(DERMATOLOGY, { picture: address, specialistOutcomes: [{ ...advice, icon: address }] });
  await save(CANCER, { picture: address });
  await save(CHILDREN, { picture: address });

  const after = await service();
  const [outcome] = after.specialistOutcomes ?? [];
  // typeof null is "object" too, hence the ?. after it; the default covers a node that was not
  // found.
  const fileOf = ({ picture }: Pick<ServiceRecord, "picture"> = {}) => typeof picture === "object" && picture?.id;
  const referrer = await demo.signedIn("referrer");
  // Taken once from the saved service and used again after the pathway's picture is removed, so
  // these addresses keep pointing at the old files.
  const addresses = [
    `hospitalDepartmentPicture?hospitalDepartmentId=1&fileId=${fileOf(after)}`,
    `pathwayPicture?pathwayId=12&fileId=${fileOf(cancer(after))}`,
    `triageHubPicture?triageHubId=122&fileId=${fileOf(cancer(after).triageHubs?.[1])}`,
    `outcomeIcon?outcomeId=${outcome?.id}&fileId=${outcome?.icon}`,
  ];
  const texts = async () =>
    Promise.all(addresses.map(async (each) => (await referrer.get(`/consultation/${each}`)).text.slice(0, 5)));
  expect(await texts()).toEqual(Array(4).fill("photo"));

  await save(CANCER, { picture: null });
  expect(cancer(await service()).picture).toBeNull();
  // The pathway no longer shows a picture, yet the file is still delivered under its old address,
  // as cases from before refer to it.
  expect(await texts()).toEqual(Array(4).fill("photo"));
});

test("pathways and triage hubs list the service's own outcomes and phones, in an order of their own", async () => {
  const { specialistOutcomes = [] } = await service();
  const phones = ["Ward", "Office"].map((name) => ({ name, phoneNumber: "01632 960600", enabled: true }));
  await save(DERMATOLOGY, { batonPhones: phones });
  const [ward, office] = (await service()).batonPhones ?? [];
  const own = (id: number) => specialistOutcomes.find((outcome) => outcome.id === id);
  // Sends the phones in reverse, a changed name for outcome 4 and an outcome 999 that the service
  // does not have. The order and thisReplyable are the pathway's to decide; the name is not, and
  // 999 is dropped.
  await save(CANCER, {
    batonPhones: [office, ward],
    specialistOutcomes: [{ ...own(4), name: "Mine", thisReplyable: true }, own(3), { id: 999, name: "Nobody's" }],
  });

  const mailbox = "review@nhs.net";
  // The service now drops the phone Ward, changes the number of Office and gives outcome 4 a
  // mailbox, without touching the pathway itself.
  await save(DERMATOLOGY, {
    batonPhones: [{ ...office, phoneNumber: "01632 960601" }],
    specialistOutcomes: [own(1), own(3), { ...own(4), mailbox }],
  });
  const listed = cancer(await service());
  expect(listed.batonPhones).toMatchObject([{ id: office?.id, name: "Office", phoneNumber: "01632 960601" }]);
  // Outcome 4 mixes both sources: name and mailbox come from the service, while its place and
  // thisReplyable come from the pathway.
  expect(listed.specialistOutcomes).toMatchObject([
    { id: 4, name: "Review by the GP", thisReplyable: true, mailbox },
    { id: 3, thisReplyable: false },
  ]);

  // The pathway listed outcomes 4 and 3, and the service now keeps outcome 1 alone, so nothing is
  // left of the pathway's list.
  await save(DERMATOLOGY, { specialistOutcomes: [own(1)] });
  expect(cancer(await service()).specialistOutcomes, "the service's list holds again").toEqual([]);
});

test("outcomes keep an e-RS link that was deleted, and refer nobody to another one instead", async () => {
  const referrals = async () =>
    (await service()).specialistOutcomes?.filter(({ isErs }) => isErs).map(({ ersServiceLink }) => ersServiceLink?.id);
  // The outcomes below all share one temporary id and are still stored as three separate ones.
  const outcome = (name: string, id: unknown) => ({ id: "newOutcome1", name, isErs: true, ersServiceLink: { id } });
  const { ersServiceLinks: [first] = [] } = await service();
  // The second link has no id yet and gets one by being saved; the service is read again to learn
  // it. The first link stays the default.
  await save(DERMATOLOGY, { ersServiceLinks: [first, { serviceId: "-", serviceLabel: "Untitled" }] });
  const { ersServiceLinks: [, second] = [] } = await service();
  expect([first?.ifDefault, second?.ifDefault]).toEqual([true, false]);
  await save(DERMATOLOGY, {
    specialistOutcomes: [outcome("One", first?.id), outcome("Any", "ifDefault"), outcome("Two", second?.id)],
  });
  expect(await referrals()).toEqual([first?.id, "ifDefault", second?.id]);

  await save(DERMATOLOGY, { ersServiceLinks: [{ ...first, ifDelete: true }, second] });
  // The outcome "Any" followed the default. When the first link goes, it is fixed to that link's
  // id instead of silently moving on to the second, which becomes the default.
  expect(await referrals()).toEqual([first?.id, first?.id, second?.id]);
  expect((await service()).ersServiceLinks).toMatchObject([{ id: second?.id, ifDefault: true }]);
});

test("pathways and triage hubs are created, moved and deleted", async () => {
  const names = async () => (await service()).pathways?.map(({ name }) => name);
  const create = (path: string, name: string) => manager.post(path, { name, supportsMail: "true" });
  const { json: nails } = await create(`${DERMATOLOGY}/pathways`, " Nails ");
  expect(nails).toMatchObject({ name: "Nails", supportsMail: true, supportsCall: false });
  // "nails" differs from the stored "Nails" in case alone and counts as the same name.
  expect((await create(`${DERMATOLOGY}/pathways`, "nails")).status).toBe(409);

  const move = (path: string, from: number, to: number) => manager.post(path, { from: `${from}`, to: `${to}` });
  // Nails was added at the end, at position 3, and goes to position 1; positions count from 0.
  await move(`${DERMATOLOGY}/updatePathwaySortOrder`, 3, 1);
  expect(await names()).toEqual(["Rashes and eczema", "Nails", "Suspected skin cancer", "Other"]);
  // The target counts after the node has been taken out: without Rashes and eczema, position 2
  // lies between Suspected skin cancer and Other.
  await move(`${DERMATOLOGY}/updatePathwaySortOrder`, 0, 2);
  expect(await names()).toEqual(["Nails", "Suspected skin cancer", "Rashes and eczema", "Other"]);
  // Four pathways have the positions 0 to 3, so 4 is refused rather than taken as the end.
  expect((await move(`${DERMATOLOGY}/updatePathwaySortOrder`, 0, 4)).status).toBe(400);

  const hubs = `${DERMATOLOGY}/pathways/${nails.id}/triagehubs`;
  const { json: fungal } = await create(hubs, "Fungal");
  await create(hubs, "Ingrown");
  // This path names the pathway and no service. From 0 to 1 swaps the two hubs.
  await move(`/api/admin/pathway/${nails.id}/updateTriageHubSortOrder`, 0, 1);
  expect((await service()).pathways?.[0]?.triageHubs?.map(({ name }) => name)).toEqual(["Ingrown", "Fungal"]);
  await manager.delete(`${hubs}/${fungal.id}`);
  expect((await service()).pathways?.[0]?.triageHubs).toHaveLength(1);
  await manager.delete(`${DERMATOLOGY}/pathways/${nails.id}`);
  expect(await names()).toHaveLength(3);
  // The pathway has been deleted, so nothing can be added below it any more.
  expect((await create(hubs, "Late")).status).toBe(404);
});

test("cases are passed on to intermediate services alone, and none is taken off while an outcome needs it", async () => {
  // The ids sent are the complete new list, so leaving one out takes that service off. chosen("3",
  // "4") sends serviceIds[0] as "3" and serviceIds[1] as "4".
  const chosen = (...ids: string[]) =>
    manager.post(
      `${DERMATOLOGY}/updateIntermediateService`,
      Object.fromEntries(ids.map((id, at) => [`serviceIds[${at}]`, id])),
    );
  const redirected = async () => {
    const { specialistOutcomes = [] } = await service();
    const target = ({ redirectService }: OutcomeDefinition) => redirectService?.department.name;
    return specialistOutcomes.filter(target).map((outcome) => [outcome.name, target(outcome)]);
  };
  const before = await redirected();
  expect((await chosen("1")).status, "itself").toBe(400);
  await chosen("3", "4");
  const redirect = (serviceId: string) =>
    manager.post(`${DERMATOLOGY}/outcomes/1/updateIntermediateOutcome`, { serviceId, id: "" });
  // Service 2 has not been chosen as an intermediate service, so no outcome may redirect to it.
  expect((await redirect("2")).status).toBe(400);
  await redirect("4");
  // The new outcome has no lasting id before it is saved, so the redirection points to it by the
  // same temporary id.
  const intermediateOutcome = { serviceId: 3, outcomeId: "newOutcome1" };
  const { specialistOutcomes = [] } = await service();
  await save(DERMATOLOGY, {
    specialistOutcomes: [...specialistOutcomes, { id: "newOutcome1", name: "To children", intermediateOutcome }],
  });
  // In the order of the outcomes: the first one redirected by its own request, then those
  // redirected from the start, then the new one.
  const both = [["Advice given", "Respiratory Medicine"], ...before, ["To children", "Paediatrics"]];
  expect(await redirected()).toEqual(both);

  // Choosing 3 alone would take off service 4, which "Advice given" still needs; the message has
  // to name that outcome and no other.
  const refused = await chosen("3");
  expect([refused.status, refused.json.message]).toEqual([400, expect.stringContaining(': "Advice given". ')]);
  expect((await chosen()).json.message).toContain(': "Advice given", "To children". ');
  // Both refusals must have changed nothing: the redirections stand and the two services are still
  // chosen.
  expect([await redirected(), (await service()).intermediateServices?.length]).toEqual([both, 2]);
  // An empty service id ends the redirection, which frees service 4 to be taken off.
  await redirect("");
  expect((await chosen("3")).status).toBe(200);
  const { specialistOutcomes: kept = [] } = await service();
  // Service 3 is freed in the other way, by deleting the outcome that redirects to it.
  await save(DERMATOLOGY, { specialistOutcomes: kept.filter(({ name }) => name !== "To children") });
  await chosen();
  expect(await service()).toMatchObject({ intermediateServices: [] });
  // The redirections that the demo began with outlast even an empty list of intermediate services.
  expect(await redirected()).toEqual(before);
});
