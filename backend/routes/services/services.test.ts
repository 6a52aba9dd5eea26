/*
 * Tests the consultation routes by way of a browser signed in as a referrer, with a demo of its
 * own for each test. `offers` reads the services offered to practice 1, and `choice` finds names
 * among them and returns the ids that the availability and form requests take. The clock stands at
 * a fixed moment, because what a service offers depends on the time of day and the weekday.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { ServiceOffer } from "../../../src/js/common/records/services/ServiceOffer";
import { type Browser, startDemo } from "../../testing";

let browser: Browser;

/**
 * Months count from zero, so this is 6 January 2026 at 10:00 local time.
 */
const TUESDAY_MORNING = new Date(2026, 0, 6, 10, 0);

beforeEach(async () => {
  // Only `Date` is faked: timers go on running, so a request that waits for one still ends. The
  // clock is set before the demo starts, so the demo begins at that moment, too.
  vi.useFakeTimers({ toFake: ["Date"], now: TUESDAY_MORNING });
  browser = await (await startDemo()).signedIn("referrer");
});
afterEach(() => vi.useRealTimers());

async function offers(query = ""): Promise<ServiceOffer[]> {
  // `query` is appended as it is, so it has to begin with "&".
  const { json } = await browser.get(`/consultation/availableHospitalDepartments?practiceId=1${query}`);
  return json.specialities as ServiceOffer[];
}

/** The ids of a service, pathway and triage hub by their names, as the request sends them. */
async function choice(serviceName: string, pathwayName?: string, triageHubName?: string) {
  // Services outside the system are asked for as well, so that their names can be found, too. A
  // name that is not found raises no error here: the optional chains leave its id, and those below
  // it, without a value.
  const service = (await offers("&includeExternalHospital=true")).find(({ name }) => name === serviceName);
  const pathway = service?.pathways?.find(({ name }) => name === pathwayName);
  const triageHub = pathway?.triageHubs?.find(({ name }) => name === triageHubName);
  const text = (id: unknown) => String(id ?? "");
  return { specialityId: text(service?.id), pathwayId: text(pathway?.id), triageHubId: text(triageHub?.id) };
}

test("a practice is offered services outside the system when it asks for those", async () => {
  const all = await offers("&includeExternalHospital=true");
  const external = all.filter(({ isExternalHospital }) => isExternalHospital);
  expect(external[0]?.externalHospitalEmail).toContain("@");
  // `external` holds the very objects of `all`, so `includes` can compare by identity. The order
  // of the offers has to agree, too.
  expect((await offers()).map(({ id }) => id)).toEqual(
    all.filter((service) => !external.includes(service)).map(({ id }) => id),
  );
  // The referrer does not work for practice 2. This is the other of the two addresses, so the
  // refusal is tested there as well.
  expect((await browser.get("/consultation/availableDepartments?practiceId=2")).status).toBe(403);
});

test("an offer tells the contact options in force, and nothing of the service's own affairs", async () => {
  const dermatology = (await offers("&filterFormData=true")).find(({ name }) => name === "Dermatology");
  const cancer = dermatology?.pathways?.find(({ urgent }) => urgent);
  const children = cancer?.triageHubs?.find(({ name }) => name === "Children");

  expect(children).toMatchObject({ supportsCall: false, supportsChat: false, supportsVideo: true });
  // `toBeNull` fails on undefined, so the field has to be sent even though it holds nothing.
  expect(children?.promptForReasonOfCall).toBeNull();
  expect(dermatology).not.toHaveProperty("specialistOutcomes");
  expect(dermatology).not.toHaveProperty("inputForm");
});

// `choice` holds the names from the service downwards, and `available` just the fields that matter
// to the row, as `toMatchObject` ignores others.
test.each<[when: string, moment: Date, choice: Parameters<typeof choice>, available: object]>([
  ["in its hours", TUESDAY_MORNING, ["Cardiology"], { callAvailable: true, chatAvailable: false, textAvailable: true }],
  ["over lunch", new Date(2026, 0, 6, 13), ["Cardiology"], { callAvailable: false, textAvailable: true }],
  [
    "when its role starts",
    new Date(2026, 0, 6, 19),
    ["Cardiology", "Chest pain", "Registrar on call"],
    { callAvailable: true, textAvailable: false },
  ],
  [
    "when its role is off",
    TUESDAY_MORNING,
    ["Cardiology", "Chest pain", "Registrar on call"],
    { callAvailable: false },
  ],
  [
    "on a non-working day",
    TUESDAY_MORNING,
    ["Respiratory Medicine"],
    { callAvailable: false, callbackAvailable: false },
  ],
  [
    "without any way of contact",
    TUESDAY_MORNING,
    ["Paediatrics", "Behaviour and sleep"],
    { textAvailable: false, enableSignposting: true },
  ],
])("a service %s", async (_when, moment, names, available) => {
  // The browser has signed in by now, so only the requests from here on see the new time.
  vi.setSystemTime(moment);
  const { json } = await browser.post("/consultation/availability", await choice(...names));
  expect(json).toMatchObject(available);
});

test("a choice gets the nearest form, and one that is gone gets none", async () => {
  const forms = async (...names: Parameters<typeof choice>) =>
    (await browser.post("/consultation/fetchSelectForm", await choice(...names))).json;

  expect(await forms("Dermatology", "Suspected skin cancer", "Adults")).toMatchObject({
    inputForm: { name: "Skin lesion" },
    prescreenForm: null,
  });
  expect(await forms("Dermatology", "Rashes and eczema")).toMatchObject({ inputForm: { name: "Advice request" } });
  expect((await forms("Cardiology", "Chest pain", "Rapid access clinic")).prescreenForm).toHaveProperty("fields");

  // The service exists and the pathway does not: the whole choice is refused, instead of falling
  // back to the service's own form.
  const gone = { ...(await choice("Dermatology")), pathwayId: "999" };
  expect((await browser.post("/consultation/fetchSelectForm", gone)).status).toBe(404);
  expect((await browser.post("/consultation/availability", gone)).status).toBe(404);
});

test("a pathway's map comes with the boxes that can be chosen on it", async () => {
  const { specialityId, pathwayId } = await choice("Orthopaedics", "Hip pain");
  const service = (await offers()).find(({ id }) => String(id) === specialityId);
  // If the pathway is not found, `chosen` is empty and `triageHubs` undefined, so the comparison
  // below fails rather than passing on nothing.
  const { map, hotspots = [], triageHubs } = service?.pathways?.find(({ id }) => String(id) === pathwayId) ?? {};
  const chosen = hotspots.flatMap(({ triageHub }) => triageHub ?? []);
  // `sort` compares ids as text, which agrees with their numeric order as long as they have
  // equally many digits. A hub with two boxes would appear twice and fail.
  expect(chosen.map(({ id }) => id).sort()).toEqual(triageHubs?.map(({ id }) => id));

  const { status } = await browser.get(`/consultation/pathwayMap?fileId=${map?.id}&pathwayId=${pathwayId}`);
  expect(status).toBe(200);
  // The same file is asked for under another pathway: a valid file id is not enough without its
  // owner.
  expect((await browser.get(`/consultation/pathwayMap?fileId=${map?.id}&pathwayId=81`)).status).toBe(404);
});
