/*
 * Runs the administration of practices against a demo server, through the browsers of signed-in
 * people. Each test starts its own demo with an administrator signed in. Many checks go through
 * save(), which fetches the practice first and sends it back whole with a few changes. The tests
 * then look at the answer, at the list, or straight into demo.state, which also has what the pages
 * don't get, such as a stored password.
 */
import { beforeEach, expect, test } from "vitest";
import type { ConfigurationChangePage } from "../../../src/js/common/records/administration/ConfigurationChange";
import type { UserRecord } from "../../../src/js/common/records/people/UserRecord";
import type {
  AdministeredPractice,
  GpSystemConfig,
  PracticeRecord,
} from "../../../src/js/common/records/practices/PracticeRecord";
import { ORGANISATIONS } from "../../demo/organisations";
import { PRACTICE_FIELDS } from "../../state/administration/practices";
import { type Browser, type Demo, startDemo } from "../../testing";

const PRACTICES = "/api/admin/practices";
const { granaryRoad } = ORGANISATIONS;

let demo: Demo;
let administrator: Browser;

beforeEach(async () => {
  demo = await startDemo();
  administrator = await demo.signedIn("system", "/vornalixAdmin");
});

/**
 * Page 1 asks for offset 8 and so begins with the ninth practice. The keyword goes into the
 * address without encoding, so it has to be plain letters.
 */
async function find(keyword = "", page = 0) {
  const { json } = await administrator.get(`${PRACTICES}?keyword=${keyword}&offset=${8 * page}&max=8`);
  return json as { items: AdministeredPractice[]; count: number };
}

/**
 * Takes the first hit, so a test that renames the practice has to keep "granary" in the new name,
 * as "Granary Lane Surgery" does.
 */
async function granary(): Promise<AdministeredPractice> {
  const [practice] = (await find("granary")).items;
  if (!practice) throw new Error("Granary Road Surgery is gone.");
  return practice;
}

/** What the editor sends, with everything that nobody touched as it came. */
async function save(changes: Record<string, string> = {}, headers = {}) {
  const practice = await granary();
  // A form sends texts: a parentCcg of 1 goes out as "1", and a value that isn't there as an empty
  // text.
  const fields = Object.fromEntries(PRACTICE_FIELDS.map((field) => [field, String(practice[field] ?? "")]));
  // String() would turn this object into "[object Object]", so it goes as JSON and is spread after
  // the fields. The changes come last and win over both.
  const systemConfig = JSON.stringify(practice.systemConfig);
  return administrator.post(`${PRACTICES}/${practice.id}/update`, { ...fields, systemConfig, ...changes }, headers);
}

test("every practice is found by its name, a page at a time, with the groups that it can belong to", async () => {
  const [first, second] = [await find(), await find("", 1)];
  expect(first.items).toHaveLength(8);
  expect(first.count).toBe(demo.state.organisations.practices().length);
  const names = [...first.items, ...second.items].map(({ name }) => name);
  // Fails on a wrong order within or across the two pages, and also when a practice is on both,
  // since the set drops the repeated name.
  expect(names).toEqual([...new Set(names)].sort());
  // The keyword matches within a name, whatever its case.
  expect(await find("RANARY")).toMatchObject({
    count: 1,
    items: [{ parentCcg: 1, ccgs: expect.arrayContaining([{ id: 2, name: "Eastvale ICB" }]) }],
  });
});

test("who administers practices", async () => {
  const requests = (browser: Browser) => [
    browser.get(PRACTICES),
    browser.post(`${PRACTICES}/6/update`, { name: "Mine" }),
    browser.get("/api/admin/hospitals"),
    browser.post("/api/admin/hospitals/1/update", { name: "Mine" }),
  ];
  for (const who of ["granary", "manager", "referrer"]) {
    const answers = await Promise.all(requests(await demo.signedIn(who)));
    // The name is in the list so that a failed comparison tells whose answers these were.
    expect([who, ...answers.map(({ status }) => status)]).toEqual([who, 403, 403, 403, 403]);
  }
  expect((await (await demo.signedIn("admin")).get(PRACTICES)).status).toBe(200);
});

test("what is saved shows on the pages of the practice's people and in its log, and moves it to another group", async () => {
  // Signed in before the save, so the new name and group have to reach a session that is already
  // open.
  const gp = await demo.signedIn("granarygp", "/doctor?id=6");
  const practice = demo.state.organisations.find(granaryRoad);
  // Puts the practice into a second group directly in the state. Saving parentCcg 2 has to replace
  // just the 1, so [1, 31] becomes [2, 31].
  if (practice) practice.ccgIds = [1, 31];
  const { reportEmailAddress } = granaryRoad;
  // The email address differs from the stored one only by the blanks around it, which are cut off.
  // That is why the log below has the name, type and group, but no address.
  const typed = { name: " Granary Lane Surgery ", reportEmailAddress: ` ${reportEmailAddress} ` };
  const saved = await save({ ...typed, parentCcg: "2", demo: "true", testing: "false" });
  expect(saved.json).toMatchObject({ name: "Granary Lane Surgery", reportEmailAddress, parentCcg: 2, demo: true });
  expect(saved.json.ccgs).toEqual((await granary()).ccgs);
  expect(practice?.ccgIds, "another group goes on paying for it").toEqual([2, 31]);

  const { user } = (await gp.get<UserRecord>("/user/current")).json;
  expect(user?.managingPractices?.[0]).toMatchObject({ name: "Granary Lane Surgery" });
  expect(user?.transportOptions?.map(({ ccgName }) => ccgName)).toEqual(["Eastvale ICB"]);
  const log = await (await demo.signedIn("granary")).postJson(`${PRACTICES}/6/records`, { isFetchUsers: true });
  expect((log.json as ConfigurationChangePage).items[0]).toMatchObject({
    name: "Victor Almeida",
    changeDescription: "Practice name: Granary Lane Surgery, Practice type: Demo, Parent CCG: Eastvale ICB",
  });
});

test("a save that began before another one is refused with what that one has stored", async () => {
  // The version stands between quotes, as HTTP wants it for an entity tag.
  const since = ({ version }: AdministeredPractice) => ({ "if-match": `"${version}"` });
  const opened = await granary();
  expect((await save({ locality: "Riverside" }, since(opened))).status).toBe(200);
  // save() reads the practice anew, so its fields are up to date; only the version from before the
  // first save makes it late.
  const late = await save({ directDialNumber: "01632960667" }, since(opened));
  expect([late.status, late.json]).toEqual([412, await granary()]);
  expect((await save({ directDialNumber: "01632960667" }, since(await granary()))).status).toBe(200);
});

test("maps lose sight of a practice that has moved", async () => {
  const located = () => demo.state.organisations.find(granaryRoad)?.location;
  await save({ locality: "Riverside" });
  // A new locality keeps the location, while a new address drops it, as it would point to the
  // former place.
  expect(located()).toEqual(granaryRoad.location);
  await save({ address: "1 New Street, Northmoor" });
  expect(located()).toBeUndefined();
});

test("a password that nobody typed anew stays, and another system has none of it", async () => {
  const stored = () => demo.state.organisations.find(granaryRoad)?.settings?.systemConfig;
  const { apiPassword } = granaryRoad.settings.systemConfig;
  // Sends the configuration back as the page got it, without the password. The server has to keep
  // the stored one rather than empty it.
  const answer = await save({ locality: "Riverside" });
  expect(answer.text).not.toContain(apiPassword);
  expect(stored()).toEqual(granaryRoad.settings.systemConfig);

  const typed: GpSystemConfig = { ...granaryRoad.settings.systemConfig, apiPassword: "another" };
  await save({ systemConfig: JSON.stringify(typed) });
  expect(stored()).toMatchObject({ apiPassword: "another" });
  // Nothing of the former configuration may stay beside the new type, its password included.
  await save({ systemConfig: JSON.stringify({ type: "Disabled" }) });
  expect(stored()).toEqual({ type: "Disabled" });
  await save({ systemConfig: "" });
  expect(stored()).toBeNull();
});

test.each<[what: string, change: Partial<GpSystemConfig>]>([
  ["server", { serverAddress: "elsewhere.test" }],
  ["user", { username: "somebody" }],
  ["kind of system", { type: "SystemOne", apiKey: "unchanged", serverAddress: "elsewhere.test" }],
])("with another %s the secrets of a GP system are typed again", async (_what, change) => {
  const stored = () => demo.state.organisations.find(granaryRoad)?.settings?.systemConfig;
  // Begins with what the page shows, which has no password. A stored secret belongs to its server
  // and user, so it isn't carried over to others and the save is refused as a whole.
  const shown = { ...(await granary()).systemConfig, ...change };
  expect(await save({ systemConfig: JSON.stringify(shown) })).toMatchObject({
    status: 400,
    json: { message: expect.stringContaining("again: the stored one is for another server or user") },
  });
  expect(stored()).toEqual(granaryRoad.settings.systemConfig);

  const typed = { ...shown, apiPassword: "another", apiKey: "another" };
  expect((await save({ systemConfig: JSON.stringify(typed) })).status).toBe(200);
  expect(stored()).toEqual(typed);
});

// The first two are typed in lower case, the code with a blank before it, and still clash with the
// other practice. 409 stands for such a clash, 400 for a value that can't be used.
test.each<[what: string, changes: Record<string, string>, status: number]>([
  ["another practice's name", { name: "heron way practice" }, 409],
  ["another practice's ODS code", { odsCode: " n81907" }, 409],
  ["no name", { name: " " }, 400],
  ["no group", { parentCcg: "" }, 400],
  ["an unknown system", { systemConfig: '{"type":"Other"}' }, 400],
])("a practice is not saved with %s", async (_what, changes, status) => {
  const before = await granary();
  // The new locality goes along to show that a refused save stores none of its fields.
  expect((await save({ locality: "Elsewhere", ...changes })).status).toBe(status);
  expect(await granary()).toEqual(before);
});

test("a logo is changed from both sides, and each page gets back what it shows", async () => {
  const picture = new File(["logo"], "logo.png", { type: "image/png" });
  const upload = async (browser: Browser) => (await browser.upload(`${PRACTICES}/6/logos`, { picture })).json;
  const seen = (await upload(administrator)) as AdministeredPractice;
  expect(seen.ccgs).toEqual((await granary()).ccgs);
  expect((await granary()).picture).toEqual(seen.picture);
  // The same path answers the practice's own people with a record that has the doctors, and the
  // administrator with one that has the groups.
  expect(((await upload(await demo.signedIn("granary"))) as PracticeRecord).doctors).not.toEqual([]);
  expect((await administrator.delete(`${PRACTICES}/6/logos`)).json.picture).toBeUndefined();
});
